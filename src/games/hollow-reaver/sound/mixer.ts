/** A playing sound. */
export interface Voice {
  source: AudioBufferSourceNode
  gain: GainNode
  priority: number
}

// Stopping a sound abruptly would cause a click.
const fade = 0.015

/** Plays several clips at once through one gain node, whose volume the player sets. */
export class Mixer {
  readonly context = new AudioContext({ latencyHint: 'interactive' })
  readonly voices = new Set<Voice>()
  private readonly effectsBus = this.context.createGain()

  constructor() {
    const compressor = this.context.createDynamicsCompressor()
    // Well above the threshold, 4 dB more input adds about 1 dB of output, so overlapping effects
    // do not pile up as loudly.
    compressor.threshold.value = -12
    compressor.ratio.value = 4
    this.effectsBus.connect(compressor).connect(this.context.destination)
  }

  setLevel(level: number): void {
    this.effectsBus.gain.setTargetAtTime(level, this.context.currentTime, fade)
  }

  play(buffer: AudioBuffer, level: number, priority = 0): Voice {
    const source = this.context.createBufferSource()
    const gain = this.context.createGain()
    const voice = { source, gain, priority }
    source.buffer = buffer
    gain.gain.value = level
    source.connect(gain).connect(this.effectsBus)
    source.addEventListener('ended', () => {
      // Also runs after stop, where the voice is already gone and the delete does nothing.
      this.voices.delete(voice)
      source.disconnect()
      gain.disconnect()
    })
    this.voices.add(voice)
    source.start()
    return voice
  }

  stop(voice: Voice): void {
    const now = this.context.currentTime
    // Pins the current gain as the start of the ramp; without it the fade would count from an
    // earlier event and could jump.
    voice.gain.gain.setValueAtTime(voice.gain.gain.value, now)
    voice.gain.gain.linearRampToValueAtTime(0, now + fade)
    voice.source.stop(now + fade)
    // Removed before the fade ends, so it no longer takes up a place among the voices.
    this.voices.delete(voice)
  }

  stopAll(): void {
    for (const voice of this.voices) this.stop(voice)
  }
}
