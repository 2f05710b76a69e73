/*
 * Maps effect names to functions that build projectiles, hits, shields and upgrade effects. Most
 * entries pick a ready-made effect and give it a palette, a shape or a size; the back of the
 * ship's shield is composed here. Nothing is built until an entry is called.
 */
import { cut, quake } from '../rigs/effects/blows';
import type { Colors } from '../rigs/effects/flashes';
import { hit, rise } from '../rigs/effects/flashes';
import { effect, round, sized } from '../rigs/effects/kit';
import { frameGlow, shield } from '../rigs/effects/lasting';
import { halo, ring } from '../rigs/effects/shapes';
import { ball, burst, skillEffects } from '../rigs/effects/skills';
import type { Figure } from '../rigs/figure';
import { wave } from '../rigs/moments';
import { onUnits } from './effects';

const gold: Colors = { light: '#ffe08a', rim: '#f0b43c', spark: '#fff3c4' };
const jade: Colors = { light: '#bfe8a8', rim: '#4f9a5a', spark: '#eafaf2' };
const blue: Colors = { light: '#a9d8f2', rim: '#4c8fc8', spark: '#ffffff' };
const earth: Colors = { light: '#e6cba0', rim: '#a2713c', spark: '#f6e6c8' };

/**
 * Multiplies the size a figure already has instead of replacing it, and leaves the figure itself
 * unchanged. A figure without a size counts as 1, so a factor of 0.7 gives 0.7, while a size of 2
 * would become 1.4.
 */
const sizedBy = (figure: Figure, size: number): Figure => ({ ...figure, size: (figure.size ?? 1) * size });

/**
 * These shapes are drawn around the origin, so scaling or turning them doesn't move them off the
 * centre of the effect.
 */
const stone =
  '<path d="M-34 -8 L-22 -32 L10 -36 L34 -12 L28 22 L-4 34 L-30 20 Z" fill="#b08a5c" stroke="#3a332a" stroke-width="5" stroke-linejoin="round"/><path d="M-22 -32 L10 -36 L4 -10 L-16 -4 Z" fill="#d6b283"/>';
const chip = '<path d="M0 -18 L14 4 L-2 16 L-14 2 Z" fill="#c9a273" stroke="#3a332a" stroke-width="3"/>';
const leaf =
  '<path d="M-22 0 C-8 -18 14 -16 24 0 C14 16 -8 18 -22 0 Z" fill="#7fc064" stroke="#2f5f34" stroke-width="3"/><path d="M-18 0 H18" stroke="#2f5f34" stroke-width="2"/>';

/**
 * Glow and rim pulse over the same two seconds, the rim with a smaller swing and an offset of 0.3,
 * so the two don't swell together.
 */
const backOfShield = (): Figure =>
  effect(
    [
      { name: 'glow', svg: halo('#8fc8ee', 165), steady: true },
      { name: 'rim', svg: ring('#dff2ff', 152, 5), steady: true },
    ],
    {
      a_1: round(2, (turn) => ({
        glow: sized(1 + 0.04 * wave(turn), { alpha: 0.35 + 0.08 * wave(turn) }),
        rim: sized(1 + 0.015 * wave(turn, 0.3), { alpha: 0.6 }),
      })),
    },
  );

/**
 * Projectiles of heroes by element (metal, wood, water, fire, earth), and the effects for entering the ship and for
 * upgrades.
 */
export const towerShots: Record<string, () => Figure> = {
  sp_skill_fly_501: () => sizedBy(skillEffects.flyingBlade(), 0.7),
  // The leaf serves as body and as small piece; 1.9 widens the body from 46 to about 87.
  sp_skill_fly_502: () => sizedBy(ball(`<g transform="scale(1.9)">${leaf}</g>`, leaf, jade), 0.8),
  sp_skill_fly_503: () => sizedBy(skillEffects.iceball(), 0.8),
  sp_skill_fly_504: () => sizedBy(skillEffects.fireball(), 0.8),
  sp_skill_fly_505: () => sizedBy(ball(stone, chip, earth), 0.8),
  // Hits share their last digit with the projectiles above, so 501 flies and strikes in the same
  // element.
  sp_skill_hit_501: () => cut(gold),
  sp_skill_hit_502: () => burst(leaf, jade, 40),
  sp_skill_hit_503: () => skillEffects.iceBurst(),
  sp_skill_hit_504: () => skillEffects.fireBurst(),
  sp_skill_hit_505: () => quake('#e3d3ae', '#8a7450'),
  // The shield of a ship: its front is a bubble, its back a glow.
  sp_dt_chiyou_shield_1: () => onUnits(sizedBy(shield(blue), 1.95)),
  // Uses the same 1.95 as the front, which keeps both halves of the shield at one scale.
  sp_dt_chiyou_shield_2: () => onUnits(sizedBy(backOfShield(), 1.95)),
  sp_dt_times_shield: () => onUnits(sizedBy(shield(jade), 0.32)),
  sp_ui_dt_djkg: () => frameGlow(gold),
  sp_ui_dt_sx: () => rise(gold, '升星'),
  sp_ui_dt_ccyw: () => hit(blue),
};
