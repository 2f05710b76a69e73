import * as core from './core';
import * as net from './net';
import * as popups from './ui/popups';

/** Every class of the game under its written name. A feature joins with one line. */
export const features = { ...core, ...net, ...popups };

export type Features = typeof features;
