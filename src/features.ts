import * as core from './core';

/** Every class of the game under its written name. A feature joins with one line. */
export const features = { ...core };

export type Features = typeof features;
