/** Rotation and range of a flying effect. */
export enum FlyType {
  /** Points in its direction of flight. */
  Normal = 0,
  /** Stretches from the attacker to the target. */
  Ray = 1,
  /** Plays once, and ends with its animation. */
  Anim_Play_One = 2,
  /** Stays at its starting point. */
  NotMove = 3,
  /** Is not rotated. */
  Type4 = 4,
  /** Is only mirrored. In a fight it flies past its target. */
  Anim_Move = 5,
}
