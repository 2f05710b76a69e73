import * as feedback from './feedback';
import * as labels from './labels';
import * as looks from './looks';
import * as redDots from './redDots';
import * as scrolling from './scrolling';
import * as shapes from './shapes';

/** Helpers that windows use on components. */
export const UIUtils = { ...redDots, ...scrolling, ...feedback, ...labels, ...shapes, ...looks };
