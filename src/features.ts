import * as core from './core';
import * as net from './net';

/** Every class of the game under its written name. A feature joins with one line. */
export const features = { ...core, ...net };

export type Features = typeof features;
