/** Components of the game that skins can name. */
export const skinClasses = {};

export type SkinClasses = typeof skinClasses;
