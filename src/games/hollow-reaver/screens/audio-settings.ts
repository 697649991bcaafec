/*
 * Connects the sound controls on the page with the sound player and the saved settings. A click or
 * slider move changes the shared save object in place, passes the result to the player, refreshes
 * the controls of that kind everywhere on the page and publishes the save. The overall switch and
 * the two channels are independent: turning sound off leaves volumes and mutes as they were.
 */
import type { HollowReaverSave } from '@/shared/contracts/hollow-reaver.contract'
import { publishSave } from '../bridge/saves'
import { guardGameAction } from '../error-handling'
import { audioLevel, type Sound } from '../sound/audio'
import { AUDIO_DEFAULTS } from '../sound/audio-config'
import { element } from './dom'

type Channel = 'music' | 'effects'
const channels: Channel[] = ['music', 'effects']
/**
 * In the accusative, to complete the button labels built in showChannel.
 */
const objects = { music: 'музыку', effects: 'звуковые эффекты' }
/**
 * The literal types let these names index the save directly.
 */
const volumeOf = { music: 'musicVolume', effects: 'effectsVolume' } as const
const muteOf = { music: 'musicMuted', effects: 'effectsMuted' } as const

/** The sound switch and volume sliders, which pause and settings share. */
export class AudioSettings {
  private readonly sound: Sound
  private readonly saved: HollowReaverSave

  constructor(sound: Sound, saved: HollowReaverSave) {
    this.sound = sound
    this.saved = saved
    // The copies must be in the page before wireChannel runs, since it finds sliders and buttons
    // by selector.
    const controls = element('audioControls', HTMLTemplateElement).content
    for (const place of document.querySelectorAll('[data-audio-controls]')) {
      place.replaceChildren(controls.cloneNode(true))
    }
    for (const channel of channels) this.wireChannel(channel)
    const toggle = guardGameAction(() => this.toggleSound())
    for (const button of document.querySelectorAll('[data-sound], #soundTop')) {
      button.addEventListener('click', toggle)
    }
    sound.enabled = saved.sound
    // Applies the loaded values without publishing them, as nothing has changed yet.
    this.applyVolumes()
    this.showSwitch()
  }

  private wireChannel(channel: Channel): void {
    for (const slider of this.sliders(channel)) {
      slider.addEventListener(
        'input',
        guardGameAction(() => this.setVolume(channel, slider.valueAsNumber / 100)),
      )
    }
    for (const button of this.all(`[data-audio-mute="${channel}"]`)) {
      button.addEventListener(
        'click',
        guardGameAction(() => this.toggleMute(channel)),
      )
    }
  }

  private all(selector: string): NodeListOf<HTMLElement> {
    return document.querySelectorAll<HTMLElement>(selector)
  }

  private sliders(channel: Channel): NodeListOf<HTMLInputElement> {
    return document.querySelectorAll<HTMLInputElement>(`[data-volume="${channel}"]`)
  }

  /**
   * A volume of 0 counts as muted even when the flag is off, so the button agrees with what is
   * heard.
   */
  private isMuted(channel: Channel): boolean {
    return this.saved[muteOf[channel]] || this.saved[volumeOf[channel]] === 0
  }

  private setVolume(channel: Channel, volume: number): void {
    this.saved[volumeOf[channel]] = audioLevel(volume)
    // Moving the slider above 0 also unmutes. At 0 the flag stays as it was.
    if (volume > 0) this.saved[muteOf[channel]] = false
    this.updateAudio()
  }

  private toggleMute(channel: Channel): void {
    // Flips the state shown to the player, not the stored flag. With the flag off and a volume of
    // 0, a click therefore unmutes.
    const muted = !this.isMuted(channel)
    const volume = volumeOf[channel]
    this.saved[muteOf[channel]] = muted
    // Without this, unmuting at volume 0 would stay silent. Any other volume survives muting and
    // comes back unchanged.
    if (!muted && this.saved[volume] === 0) this.saved[volume] = AUDIO_DEFAULTS[volume]
    this.updateAudio()
    this.sound.unlock()
  }

  private updateAudio(): void {
    this.applyVolumes()
    publishSave(this.saved)
  }

  private applyVolumes(): void {
    // Muting sends 0 to the player only; the saved volume is kept.
    const { musicMuted, musicVolume, effectsMuted, effectsVolume } = this.saved
    this.sound.setVolumes(
      musicMuted ? 0 : audioLevel(musicVolume),
      effectsMuted ? 0 : audioLevel(effectsVolume),
    )
    for (const channel of channels) this.showChannel(channel)
  }

  toggleSound(): void {
    const enabled = !this.sound.enabled
    this.sound.enabled = enabled
    this.saved.sound = enabled
    if (enabled) {
      // Done within the click, because browsers tie the start of audio to a user action.
      this.sound.unlock()
      this.sound.play('ui')
    }
    this.showSwitch()
    publishSave(this.saved)
  }

  private showSwitch(): void {
    const { enabled } = this.sound
    for (const button of this.all('[data-sound]')) {
      button.textContent = `Звук: ${enabled ? 'вкл.' : 'выкл.'}`
    }
    const top = element('soundTop')
    top.ariaLabel = enabled ? 'Выключить звук' : 'Включить звук'
    top.querySelector('use')?.setAttribute('href', enabled ? '#icon-sound' : '#icon-sound-off')
  }

  private showChannel(channel: Channel): void {
    // Setting a slider's value from code fires no input event, so this refresh can't call
    // setVolume again.
    const percent = Math.round(this.saved[volumeOf[channel]] * 100)
    const muted = this.isMuted(channel)
    for (const slider of this.sliders(channel)) {
      slider.value = String(percent)
      slider.ariaValueText = `${percent} процентов${muted ? ', выключено' : ''}`
    }
    for (const output of this.all(`[data-volume-output="${channel}"]`)) {
      output.textContent = `${percent}%`
    }
    for (const button of this.all(`[data-audio-mute="${channel}"]`)) {
      button.textContent = muted ? 'ВЫКЛ.' : 'ВКЛ.'
      // Pressed means muted. The text shows the current state, while the label names what a click
      // will do.
      button.ariaPressed = String(muted)
      button.ariaLabel = `${muted ? 'Включить' : 'Выключить'} ${objects[channel]}`
    }
  }
}
