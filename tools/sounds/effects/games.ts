import { drum, glide, rush, softened, wood } from '../instruments';
import {
  boom,
  countdown,
  crackle,
  type Effect,
  gain,
  loop,
  loss,
  metal,
  paper,
  scattered,
  sparkle,
  stone,
  swish,
  triumph,
} from '../materials';
import { strum } from '../voices';
import { room, together } from '../wave';

/** Effects of races and small games. */
export const games: readonly Effect[] = [
  // Horse race: cards, hooves, a whip.
  [
    'horseRace_cardUp horseRace_cardDown',
    -27,
    (i) =>
      together(
        [rush(0.05, i ? [2600, 1500] : [1500, 2900], { attack: 0.2 }), 0, 1],
        [wood(i ? 420 : 560, 0.04), 0.02, 0.5],
      ),
  ],
  ['horseRace_deal', -23, () => scattered(5, 0.4, 3, (_, i) => rush(0.07, [1500, 2600], { attack: 0.2, seed: i + 2 }))],
  [
    'horseRace_gainCard',
    -23,
    () => together([rush(0.08, [1500, 2800], { attack: 0.2 }), 0, 0.6], [gain("5 1'"), 0.05, 1]),
  ],
  ['horseRace_countdown', -21, () => countdown(5)],
  [
    'horseRace_speedUpNormal',
    -22,
    () =>
      together(
        [swish(0.4, 400, 1900), 0, 0.9],
        [strum("1 3 5 1'", { voice: 'lute', gap: 0.05, ring: 0.3 }), 0.05, 0.8],
      ),
  ],
  [
    'horseRace_whipSpeedup',
    -21,
    () =>
      together(
        [swish(0.18, 700, 3200, 0.85), 0, 0.7],
        [rush(0.05, [3400, 1300], { attack: 0.02 }), 0.17, 1.4],
        [strum("3 5 1'", { voice: 'lute', gap: 0.05, ring: 0.3 }), 0.2, 0.6],
      ),
  ],
  [
    'horseRace_slowdown',
    -22,
    () =>
      together([swish(0.4, 1500, 350), 0, 0.7], [strum('5 3 1', { voice: 'lute', gap: 0.09, ring: 0.3 }), 0.05, 0.8]),
  ],

  // Games of the square: blocks, treasures, flight.
  ['wood_select_block wood_set_holder wood_set_block', -25, (i) => wood([640, 480, 340][i], [0.07, 0.11, 0.16][i])],
  ['wood_block_misplacing', -24, () => together([wood(250, 0.14), 0, 1], [wood(210, 0.16), 0.12, 1])],
  [
    'wood_clear_1 wood_clear_2 wood_clear_3',
    -21,
    (i) =>
      together(
        [scattered(5 + 2 * i, 0.3, i + 3, (chance) => wood(420 + 500 * chance, 0.08)), 0, 0.7],
        [gain(['1 3 5', "1 3 5 1'", "1 3 5 1' 3'"][i], 0.07, 'zither'), 0.1, 1],
      ),
  ],
  ['wood_praise', -19, () => triumph('5, 1 3 5', 0.2)],
  ['effect_temple_mlgb_click', -26, () => wood(720, 0.07)],
  [
    'effect_temple_mlgb_remove',
    -21,
    () => together([wood(600, 0.08), 0, 0.7], [wood(750, 0.08), 0.06, 0.7], [sparkle("3 5 1'", 0.06), 0.1, 1]),
  ],
  [
    'effect_temple_mlgb_recall',
    -23,
    () => together([softened(swish(0.25, 1700, 600), 2500), 0, 0.7], [wood(500, 0.08), 0.2, 0.8]),
  ],
  ['effect_temple_mlgb_refresh', -22, () => scattered(12, 0.6, 5, (chance) => wood(480 + 420 * chance, 0.06))],
  ['effect_temple_yjcf_321', -21, () => countdown(3)],
  ['effect_temple_yjcf_tap', -27, () => softened(swish(0.16, 450, 900), 1700)],
  [
    'effect_temple_yjcf_press',
    -30,
    () =>
      loop(0.5, [softened(swish(0.22, 380, 800), 1500), 0.01, 1], [softened(swish(0.22, 340, 700), 1500), 0.26, 0.85]),
  ],
  ['effect_temple_yjcf_prop effect_temple_yjcf_score', -23, (i) => sparkle(i ? "5 1'" : "1 3 5 1'", 0.06)],
  ['effect_temple_yjcf_crash', -20, () => together([stone(85), 0, 1], [loss('5 2 6,', 0.12), 0.08, 0.8])],
  [
    'effect_temple_firework',
    -18.5,
    () =>
      room(
        together(
          [glide(500, 1500, 0.6, { ring: 1.2 }), 0, 0.16],
          [boom(0.7, 9), 0.62, 1],
          [crackle(0.9, 3), 0.85, 0.9],
        ),
        0.5,
        0.7,
      ),
  ],
  [
    'effect_knife_kill',
    -22,
    () => together([wood(300, 0.14), 0, 1], [metal(1900, 0.2), 0, 0.2], [drum(130, 0.12), 0, 0.5]),
  ],
  ['effect_relation_right', -21, () => gain("3 5 1'", 0.09, 'zither')],
  [
    'effect_relation_wrong',
    -23,
    () => together([wood(230, 0.16), 0, 0.8], [strum('2 6,', { gap: 0.14, ring: 0.5 }), 0.04, 0.9]),
  ],
  ['effect_exorcise_throw', -23, () => together([paper(0.12, 7), 0, 0.5], [swish(0.3, 600, 2100, 0.3), 0, 1])],
];
