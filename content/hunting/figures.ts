/** Whom a guild hunts. */
export const figures = ['taotie'];
