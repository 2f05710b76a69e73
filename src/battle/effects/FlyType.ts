/** How something that flies is turned, and how far it goes. */
export enum FlyType {
  /** Points ahead. */
  Normal = 0,
  /** Is stretched from one to the other. */
  Ray = 1,
  /** Plays once, and ends with its animation. */
  Anim_Play_One = 2,
  /** Stays where it begins. */
  NotMove = 3,
  /** Stays as it is drawn. */
  Type4 = 4,
  /** Is only mirrored. In a fight it goes on beyond its target. */
  Anim_Move = 5,
}
