/** How something that flies is turned. */
export enum FlyType {
  /** Points ahead. */
  Normal = 0,
  /** Stays as it is drawn. */
  Type4 = 4,
  /** Is only mirrored. */
  Anim_Move = 5,
}
