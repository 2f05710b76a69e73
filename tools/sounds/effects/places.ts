import { bell, drum, softened, wood } from '../instruments';
import {
  boom,
  coins,
  drop,
  drops,
  type Effect,
  gain,
  gravel,
  metal,
  paper,
  scattered,
  sparkle,
  splash,
  stone,
  swish,
} from '../materials';
import { strum } from '../voices';
import { room, together } from '../wave';

/** Effects of the homeland, the mine and the waters. */
export const places: readonly Effect[] = [
  // Homeland: wood and paper.
  ['effect_homeland_area', -19, () => together([gravel(0.4), 0, 0.6], [gain("1 3 5 6 1'", 0.08, 'zither'), 0.2, 1])],
  ['effect_homeland_lay', -23, () => together([wood(260, 0.16), 0, 1], [drum(105, 0.14), 0, 0.7])],
  ['effect_homeland_turn', -26, () => together([wood(420, 0.07), 0, 0.8], [wood(520, 0.07), 0.09, 1])],
  [
    'effect_homeland_recycle',
    -24,
    () => together([softened(swish(0.22, 1300, 400), 2200), 0, 0.8], [wood(240, 0.12), 0.16, 0.8]),
  ],
  ['effect_homeland_drawOpen', -21, () => together([paper(0.5, 3), 0, 1], [wood(420, 0.08), 0.45, 0.6])],
  [
    'effect_homeland_drawShow',
    -20,
    () => together([paper(0.15, 5), 0, 0.5], [sparkle("1 3 5 1'", 0.08, 'G4'), 0.08, 1]),
  ],
  [
    'effect_homeland_pray',
    -20,
    () => room(together([bell(392, 2.2), 0, 0.8], [strum("5 1' 2'", { gap: 0.16, ring: 1 }), 0.2, 0.6]), 0.6, 0.8),
  ],

  // Mine and gold miner: stone.
  ['effect_mine_explore hdmz_hit', -23, (i) => together([metal(1500 - 200 * i, 0.12), 0, 0.35], [stone(), 0.01, 1])],
  ['effect_mine_boom hdmz_boom', -18.5, (i) => together([boom(0.9, i + 3), 0, 1], [gravel(0.6, i + 2), 0.15, 0.5])],
  ['effect_mine_rocket', -20, () => together([swish(0.6, 500, 2400, 0.7), 0, 1], [boom(0.6, 8), 0.55, 1])],
  ['hdmz_drop', -23, () => together([swish(0.2, 1200, 500), 0, 0.4], [splash(0.9), 0.15, 1])],
  ['hdmz_gain', -20, () => together([coins(5, 4), 0, 0.6], [gain("3 5 1'"), 0.05, 1])],

  // Fishing: water.
  [
    'fish_paogan',
    -23,
    () => together([swish(0.35, 500, 1700, 0.5), 0, 0.7], [drop(520), 0.5, 1], [drops(2, 2), 0.58, 0.4]),
  ],
  [
    'fish_shougan',
    -23,
    () => together([scattered(9, 0.5, 9, () => wood(980, 0.03)), 0, 0.7], [splash(0.7), 0.35, 0.6]),
  ],
  [
    'fish_xiaoyu fish_dayu',
    -21,
    (i) => together([splash(i ? 1.5 : 0.8), 0, 1], [gain(i ? "1 3 5 1'" : '3 6', 0.08, 'zither'), 0.2, i ? 0.9 : 0.6]),
  ],
  ['fish_jinyulou', -23, () => together([wood(330, 0.1), 0, 0.9], [splash(0.6), 0.03, 0.8])],
  ['fish_shiplog', -24, () => together([paper(0.2, 2), 0, 0.8], [wood(520, 0.06), 0.2, 0.6])],
];
