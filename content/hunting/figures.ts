/** The boss of the guild hunt. */
export const figures = ['taotie'];
