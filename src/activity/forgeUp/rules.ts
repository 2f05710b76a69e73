export const FORGE_UP = 57;
