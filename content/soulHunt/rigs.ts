/*
 * Maps the name of each animated figure to a function that builds it, so nothing is drawn until a
 * figure is asked for. The keys serve as the list of names in figures.ts, so a new entry appears
 * there by itself. Names with a race or quality in them come from short number lists.
 */
import { flash } from '../rigs/effects/flashes';
import { smoke } from '../rigs/effects/lasting';
import { banner } from '../rigs/effects/scenes';
import type { Figure } from '../rigs/figure';
import { floater } from '../rigs/floater';
import { souls } from '../rigs/souls';
import { absorbing, gourdLight, soulGourd } from './gourd';

/**
 * Colours of the flash for a caught soul.
 */
const jade = { light: '#c9f0e4', rim: '#3e8e7e', spark: '#f4fff9' };
/**
 * Colours of the flash for a fed soul.
 */
const violet = { light: '#dccdf6', rim: '#8a66b0', spark: '#fbf6ff' };

/** The gourds, and the messages above them. */
export const soulHuntRigs: Record<string, () => Figure> = {
  // Souls of the best quality, for the offer of wishes.
  ...Object.fromEntries(
    [1, 2, 3, 4, 5].map((race) => [
      `sp_shouhun_2${race}0301`,
      () => floater({ ...souls[`sp_shouhun_6407${race}`], size: 0.62 }),
    ]),
  ),
  ...Object.fromEntries([3, 4, 5, 6].map((quality) => [`sp_ui_shouhun_hulu_${quality}`, soulGourd(quality)])),
  sp_ui_shouhun_djglow: gourdLight,
  sp_ui_shouhun_xs: absorbing,
  sp_ui_shouhun_zzcg: () => banner({ text: '收服成功', color: '#a4552a', cloth: '#f0bb4e', glad: true, size: 70 }),
  // Both failure banners pass glad as false and use muted colours.
  sp_ui_shouhun_zzsb: () => banner({ text: '没有收住', color: '#4c5a68', cloth: '#9aa8b4', glad: false, size: 70 }),
  sp_ui_shouhun_hstt: () => banner({ text: '宠魂逃走', color: '#4c4a78', cloth: '#a9a2cf', glad: false, size: 70 }),
  sp_ui_soul_caught: () => flash(jade),
  sp_ui_soul_burst: () => smoke('#efeaff', '#c3b8de'),
  sp_ui_soul_fed: () => flash(violet),
};
