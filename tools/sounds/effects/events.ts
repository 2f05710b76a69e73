import { bent, drum, glide, rush, softened, wood } from '../instruments';
import {
  blade,
  boom,
  coins,
  crackle,
  drops,
  type Effect,
  gain,
  gravel,
  loss,
  metal,
  paper,
  scattered,
  sparkle,
  splash,
  stone,
  swish,
  triumph,
} from '../materials';
import { strum } from '../voices';
import { room, together } from '../wave';

/** Effects of limited-time events. */
export const events: readonly Effect[] = [
  // Events.
  ['activity27_draw', -22, () => together([wood(280, 0.18), 0, 1], [drum(95, 0.25), 0, 0.8])],
  ['activity33_bung', -23, () => together([glide(420, 900, 0.06, { ring: 2 }), 0, 1], [drops(2, 6), 0.1, 0.3])],
  ['activity33_gain', -21, () => together([splash(0.7), 0, 0.6], [gain("3 5 1'", 0.08, 'zither'), 0.15, 1])],
  [
    'activity37_open_1 activity37_open_2',
    -20,
    (i) =>
      together(
        [metal(420, 0.5), 0, 0.4],
        [rush(0.5, [400, 1200], { attack: 0.3, width: 1 }), 0, 0.7],
        [sparkle(i ? "1 3 5 6 1' 3'" : '1 3 5'), 0.3, 0.9],
      ),
  ],
  [
    'activity38_light',
    -23,
    () => together([wood(900, 0.04), 0, 0.6], [strum("1'", { voice: 'bells', ring: 1.2 }), 0.02, 0.8]),
  ],
  ['activity38_curtain', -23, () => softened(swish(0.8, 500, 1200, 0.4), 2600)],
  ['activity40_redCard', -18.5, () => together([paper(0.2), 0, 0.3], [sparkle("5 1' 2' 3' 5'", 0.08), 0.1, 1])],
  [
    'activity41_open activity41_openDown',
    -21,
    (i) =>
      i
        ? together([wood(240, 0.2), 0, 1], [drum(100, 0.2), 0, 0.6])
        : together([wood(320, 0.14), 0, 0.8], [swish(0.4, 500, 1700), 0.05, 0.7], [gain("1 5 1'"), 0.25, 0.8]),
  ],
  ['activity43_roll', -22, () => scattered(16, 1.4, 4, (_, i) => drum(105 + 2 * i, 0.12, 0.4))],
  [
    'activity43_shake',
    -21,
    () =>
      together([drum(88, 0.4), 0, 1], [scattered(6, 0.4, 2, (chance) => wood(800 + 300 * chance, 0.04)), 0.05, 0.5]),
  ],
  ['activity43_shakeOpen', -20, () => together([wood(520, 0.08), 0, 0.6], [sparkle("3 5 1' 3'", 0.07), 0.08, 1])],
  [
    'activity44_refresh',
    -19,
    () =>
      room(
        together([bent(drum(62, 1.2), (t) => 1 + 0.5 * Math.sin(t * 9)), 0, 1], [metal(185, 1.4), 0, 0.4]),
        0.5,
        0.7,
      ),
  ],
  [
    'activity44_open_1 activity44_open_2',
    -20,
    (i) =>
      together(
        [crackle(i ? 1 : 0.5, 5), 0, 1],
        [scattered(i ? 8 : 4, i ? 0.9 : 0.4, 6, (_, n) => boom(0.2, n)), 0, 0.4],
      ),
  ],
  ['activity44_attack', -20, () => together([boom(0.6, 7), 0, 1], [blade(), 0, 0.4])],
  [
    'activity49_boxKey',
    -23,
    () => together([metal(1900, 0.12), 0, 0.5], [wood(700, 0.06), 0.12, 0.8], [wood(480, 0.08), 0.2, 1]),
  ],
  [
    'activity49_boxUp',
    -22,
    () => together([swish(0.3, 400, 1300), 0, 0.7], [strum('1 5', { voice: 'lute', gap: 0.1 }), 0.05, 0.8]),
  ],
  ['activity49_boxOpen', -20, () => together([wood(270, 0.18), 0, 0.7], [sparkle("1 3 5 1' 3'"), 0.12, 1])],
  ['activity54_lottery', -21, () => scattered(14, 1.1, 8, (chance) => wood(600 + 500 * chance, 0.06))],
  [
    'activity_game_shell',
    -22,
    () =>
      together(
        [wood(760, 0.07), 0, 0.8],
        [drops(3, 4), 0.08, 0.7],
        [strum("5 1'", { voice: 'chimes', ring: 0.5 }), 0.12, 0.6],
      ),
  ],
  ['activity_game_hideMove', -25, () => softened(rush(0.3, [500, 900], { attack: 0.4, width: 1 }), 1500)],
  ['activity_game_hideSuccess', -20, () => together([drops(3, 8), 0, 0.5], [gain("1 3 5 1'", 0.08, 'zither'), 0.1, 1])],
  ['activity_game_sharkAttack', -20, () => together([splash(1.6), 0, 1], [drum(75, 0.4, 0.6), 0.05, 0.9])],
  [
    'activity_game_sharkDie',
    -20,
    () => together([splash(1.2), 0, 0.8], [glide(420, 140, 0.5, { ring: 2 }), 0, 0.5], [gain("5 1'"), 0.35, 0.6]),
  ],
  ['activity_moneyTreeGain', -20, () => coins(10, 7)],
  ['effect_mooncakeSuccessful', -19, () => triumph("3 5 6 1'", 0.3)],
  ['effect_mooncakeFail', -21, () => loss('5 3 2 5,', 0.14)],
  [
    'effect_normalMooncake_active effect_specialMooncake_active',
    -21,
    (i) => together([wood(420, 0.09), 0, 0.6], [i ? sparkle("1 3 5 1' 3'") : gain('1 3 5'), 0.08, 1]),
  ],
  ['effect_gourdShake', -23, () => scattered(9, 0.55, 3, (chance) => wood(900 + 400 * chance, 0.035))],
  ['effect_gourdDrop', -22, () => together([wood(310, 0.2), 0, 1], [wood(350, 0.12), 0.17, 0.5])],
  ['effect_gourdColourChange', -21, () => sparkle('1 2 3 5 6', 0.05)],
  [
    'Sound_Stonedoor',
    -20,
    () => room(together([softened(gravel(1.1, 5), 900), 0, 1], [stone(70), 1.05, 0.9]), 0.5, 0.6),
  ],
];
