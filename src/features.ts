import * as core from './core';
import * as launcher from './launcher';
import * as login from './login';
import * as net from './net';
import * as currency from './ui/currency';
import * as items from './ui/items';
import * as popups from './ui/popups';
import * as trade from './ui/trade';
import * as values from './ui/values';
import * as windows from './ui/window';

/** Every class of the game under its written name. A feature joins with one line. */
export const features = {
  ...launcher,
  ...core,
  ...net,
  ...login,
  ...currency,
  ...items,
  ...popups,
  ...trade,
  ...values,
  ...windows,
};

export type Features = typeof features;
