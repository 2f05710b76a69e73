import * as core from './core';
import * as launcher from './launcher';
import * as net from './net';
import * as popups from './ui/popups';
import * as trade from './ui/trade';
import * as values from './ui/values';
import * as windows from './ui/window';

/** Every class of the game under its written name. A feature joins with one line. */
export const features = { ...launcher, ...core, ...net, ...popups, ...trade, ...values, ...windows };

export type Features = typeof features;
