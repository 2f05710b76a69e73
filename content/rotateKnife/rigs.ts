/*
 * Maps effect names to functions that build a figure on demand, with two lasting auras and two
 * short bursts told apart by their colours.
 */
import { flash, hit } from '../rigs/effects/flashes';
import { aura } from '../rigs/effects/lasting';
import type { Figure } from '../rigs/figure';

/** Speed, unbreakable knives, a find, and knives that meet. */
export const knifeEffects: Record<string, () => Figure> = {
  // The rim has the same blue as the knife_speed sign in art.ts.
  sp_ui_xuanzhuandaofeng_cr: () => aura({ light: '#bfeaff', rim: '#4ca8d8', spark: '#ffffff' }),
  sp_ui_xuanzhuandaofeng_bq: () => aura({ light: '#ffe08a', rim: '#f0902c', spark: '#fff3c4' }),
  sp_ui_xuanzhuandaofeng_sq: () => flash({ light: '#fff0b0', rim: '#f0b43c', spark: '#ffffff' }),
  sp_ui_xuanzhuandaofeng_bd: () => hit({ light: '#ffffff', rim: '#e0643c', spark: '#ffe6a0' }),
};
