/** Creatures of the farther grounds. */
export const figures = ['deer', 'panda', 'wolf', 'tiger'];
