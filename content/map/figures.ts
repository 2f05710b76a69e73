/** The animals of the other maps. */
export const figures = ['deer', 'panda', 'wolf', 'tiger'];
