interface FramePlacement {
  /** The frame's width relative to the avatar's. */
  scale: number
  /** The point of the frame's image above the avatar's centre, as fractions of its width and height. */
  centerX: number
  centerY: number
}

const folder = '/profile-cosmetics/shop/frames'
const centred = (scale: number): FramePlacement => ({ scale, centerX: 0.5, centerY: 0.5 })

/** The placement of each frame around an avatar, by its image path in user records. */
export const avatarFrameArt: Readonly<Record<string, FramePlacement>> = {
  [`${folder}/common-01.png`]: centred(1.3996),
  [`${folder}/common-02.png`]: centred(1.4027),
  [`${folder}/common-03.png`]: centred(1.4122),
  [`${folder}/common-04.png`]: centred(1.4058),
  [`${folder}/common-05.png`]: centred(1.4153),
  [`${folder}/rare-01.png`]: centred(1.1853),
  [`${folder}/rare-02.png`]: centred(1.309),
  [`${folder}/rare-03.png`]: centred(1.1875),
  [`${folder}/rare-04.png`]: centred(1.2901),
  [`${folder}/rare-05.png`]: centred(1.2416),
  [`${folder}/epic-01.png`]: centred(1.378),
  [`${folder}/epic-02.png`]: centred(1.3872),
  [`${folder}/epic-03.png`]: centred(1.2616),
  [`${folder}/epic-04.png`]: centred(1.3571),
  [`${folder}/epic-05.png`]: centred(1.42),
  [`${folder}/mythical-01.png`]: centred(1.3256),
  [`${folder}/mythical-02.png`]: centred(1.375),
  [`${folder}/mythical-03.png`]: centred(1.2641),
  [`${folder}/mythical-04.png`]: centred(1.2928),
  [`${folder}/mythical-05.png`]: centred(1.3256),
  [`${folder}/secret-01.png`]: centred(1.3811),
  [`${folder}/secret-02.png`]: centred(1.7131),
  [`${folder}/secret-03.png`]: centred(1.3312),
  [`${folder}/secret-04.png`]: {
    scale: 1.3443954007595955,
    centerX: 0.5542345929630785,
    centerY: 0.5230220766009864,
  },
  [`${folder}/secret-05.png`]: centred(1.4684),
}

export function framePlacement(frame: string): FramePlacement {
  const known = Object.hasOwn(avatarFrameArt, frame) ? avatarFrameArt[frame] : undefined
  return known ?? centred(1)
}

/** How far a frame extends beyond the avatar, on the side where it extends further. */
const overhang = (scale: number, centre: number) => scale * Math.max(centre, 1 - centre) - 0.5
const frames = Object.values(avatarFrameArt)

/** The space for the widest frame on each side, relative to the avatar's width: `--frame-outset`. */
export const avatarFrameOutset = Math.max(
  0,
  ...frames.map(({ scale, centerX }) => overhang(scale, centerX)),
)

/** The side of a square that fits an avatar with any frame, relative to the avatar's width: `--frame-envelope`. */
export const avatarFrameEnvelope =
  1 +
  2 * Math.max(avatarFrameOutset, ...frames.map(({ scale, centerY }) => overhang(scale, centerY)))
