/*
 * Builds a table of short synthesised sounds in which each entry joins one or more effect names,
 * separated by spaces, a loudness level and a function that makes the sound. An entry with several
 * names shares one function, which tells them apart by the index it gets, so the order of the
 * names matters. Layers go to `together` as sound, start in seconds and weight. The shop entries
 * and the plain and critical hits are generated from records and spread into the list. Loading the
 * module only builds the table, since each sound is made when its function is called.
 */
import { bell, bent, CHIME, drum, glide, rush, softened, wood } from '../instruments';
import {
  blade,
  coins,
  crackle,
  drops,
  type Effect,
  footfall,
  gain,
  HITS,
  heavy,
  heavyBlade,
  loop,
  loss,
  magic,
  metal,
  paper,
  scattered,
  sparkle,
  swish,
  thunder,
  triumph,
} from '../materials';
import { strum } from '../voices';
import { room, together } from '../wave';

/** The voices of the shops in the market street: wood, porcelain, glass and bronze. */
const SHOPS: Record<string, { voice: string; one: string }> = {
  stall: { voice: 'lute', one: 'G4' },
  antiques: { voice: 'zither', one: 'D4' },
  wonders: { voice: 'chimes', one: 'G5' },
  tower: { voice: 'bells', one: 'D5' },
};
/**
 * Turns each shop into its own set of effects and flattens the sets into one list. The record key
 * becomes part of the effect names, so renaming `stall` would rename `effect_stall_enter` and its
 * siblings, and a new shop gets the full set at once. The `Effect[]` return type makes the
 * literals check as tuples rather than loose arrays. This constant must stay above `daily`, which
 * spreads it while the module loads.
 */
const shopSounds = Object.entries(SHOPS).flatMap(([shop, sound]): Effect[] => {
  // Plays a tune in the shop's own voice and pitch, so the same digits sound different in each
  // shop: `1` is G4 on the lute of the stall but D5 on the bells of the tower. `gap` and `ring`
  // come after the spread, so they would win over fields of the same name in `SHOPS`. Callers that
  // give no gap get 0.08 seconds between notes.
  const play = (tones: string, gap = 0.08) => room(strum(tones, { ...sound, gap, ring: 0.6 }), 0.4, 0.4);
  // Draws that turn out great, and double ones, are louder at −20 than the entrance at −24. The
  // two great names share one function: index 0 gives the tune from `1` up to `1'`, index 1 the
  // higher one from `3` up to `3'`. In `draw` and `anew` the paper starts first and the notes
  // follow 0.12 and 0.25 seconds later.
  return [
    [`effect_${shop}_enter`, -24, () => play('5 3', 0.13)],
    [`effect_${shop}_draw`, -22, () => together([paper(0.2), 0, 0.4], [play('1 3 5'), 0.12, 1])],
    [`effect_${shop}_great1 effect_${shop}_great2`, -20, (i) => play(i ? "3 5 6 1' 3'" : "1 3 5 6 1'", 0.07)],
    [`effect_${shop}_twice`, -20, () => play("1 5 1 5 1'", 0.1)],
    [`effect_${shop}_anew`, -23, () => together([paper(0.35, 4), 0, 0.7], [play('5 2'), 0.25, 0.8])],
  ];
});

/** What players hear every day: windows, steps, blows, loot, growth and shops. */
export const daily: readonly Effect[] = [
  // Windows and buttons.
  ['effect_btn_click_1', -27, () => together([wood(760, 0.06), 0, 1], [wood(1150, 0.03), 0.012, 0.3])],
  [
    'Sound_iconopen',
    -28,
    () => together([swish(0.16, 700, 1600), 0, 0.5], [strum("5 1'", { gap: 0.05, ring: 0.3 }), 0.03, 1]),
  ],
  [
    'effect_popup_anniversary',
    -21,
    () => together([paper(0.25), 0, 0.5], [gain("5 1' 3' 5'", 0.08, 'zither'), 0.15, 1]),
  ],
  [
    'effect_open',
    -21,
    () => together([wood(300, 0.14), 0, 0.5], [swish(0.3, 500, 2200), 0.03, 0.4], [sparkle("1 3 5 1'"), 0.16, 1]),
  ],
  ['effect_rotate', -25, () => scattered(7, 0.6, 2, () => wood(620, 0.05))],
  ['effect_getRewards', -20, () => together([coins(5), 0, 0.35], [gain("1 3 5 1'", 0.07, 'zither'), 0.04, 1])],

  // The home map: steps, blows, loot.
  ['effect_move_1', -32, () => loop(0.58, [footfall(1, 3), 0.02, 1], [footfall(1.12, 8), 0.31, 0.85])],
  ['effect_dash_1_2', -26, () => swish(0.28, 500, 1900, 0.25)],
  ['effect_hit_1 effect_attack_1_d effect_heropath_hit', -22, (i) => blade(1 + 0.1 * i)],
  // Cuts and thrusts.
  ['effect_attack_1_a effect_attack_1_b', -22, (i) => blade(i ? 1.35 : 0.75)],
  ['effect_attack_crit_1 effect_attack_crit_2', -18.5, (i) => heavyBlade(i ? 1.35 : 0.75, i + 2)],
  ...Object.entries(HITS).flatMap(([what, hit]): Effect[] => [
    [`effect_hit_${what}`, -22, hit],
    [`effect_hit_${what}_crit`, -18.5, () => heavy(hit())],
  ]),
  ['effect_itemPickup', -27, () => strum('3 6', { voice: 'lute', gap: 0.05, ring: 0.25, one: 'D5' })],
  ['effect_itme_drop', -22, () => sparkle("5 1' 3'", 0.07)],
  [
    'effect_equip',
    -23,
    () =>
      together(
        [softened(swish(0.12, 600, 1100), 2500), 0, 0.6],
        [metal(1500, 0.25), 0.07, 0.5],
        [metal(1150, 0.3), 0.14, 0.6],
      ),
  ],
  ['effect_player', -22, () => room(strum('5 6 - -', { voice: 'flute', gap: 0.13 }), 0.5, 0.5)],
  ['effect_skill_common', -23, () => together([magic(500, 2000, 0.35), 0, 1], [sparkle("1 5 1'"), 0.18, 0.5])],
  [
    'effect_fire_hit',
    -25,
    () => together([rush(0.3, [500, 1100], { attack: 0.1, width: 1 }), 0, 1], [crackle(0.3), 0.04, 0.9]),
  ],
  ['effect_thunder', -18, thunder],

  // Growth.
  ['common_levelup_1', -21, () => gain("2 5 6 - 2'", 0.07, 'zither')],
  ['common_levelup_2', -18, () => triumph()],
  ['effect_realmWin', -17, () => together([room(metal(196, 2), 0.5, 0.8), 0, 0.4], [triumph("1 3 5 1' 3'"), 0.1, 1])],
  [
    // The cry of a fighter who has reached the next realm: a call for each school, deep or high.
    'stage_role_10 stage_role_11 stage_role_20 stage_role_21 stage_role_30 stage_role_31 stage_role_40 stage_role_41',
    -19,
    (i) => {
      // The eight names stand in pairs, so shifting the index right by one gives the pair: 0 and 1
      // give 0, 6 and 7 give 3. For `stage_role_31` the index is 5, which picks `3 6 5 - -`. A
      // comma lowers a note by an octave. Reordering the names would hand the calls to other
      // roles.
      const call = ['5, 1 3 - -', '1 5 6 - -', '3 6 5 - -', '6, 2 5 - -'][i >> 1];
      // Runs parallel to the calls above and must keep the same order and length; a fifth pair of
      // names would get undefined from both lists. The second and fourth pairs share the flute, so
      // only their tunes tell them apart.
      const voice = ['fiddle', 'flute', 'pipe', 'flute'][i >> 1];
      // The lowest bit of the index sets the pitch of `1`: even names get G4, odd ones D5, a fifth
      // higher. `stage_role_31`, at index 5, thus calls on the pipe from D5. The drum opens at 0
      // and the call enters 0.05 seconds later; `room` wraps the finished mix, so both ring in the
      // same space.
      return room(
        together([strum(call, { voice, gap: 0.15, one: i % 2 ? 'D5' : 'G4' }), 0.05, 1], [drum(85, 0.5), 0, 0.5]),
        0.6,
        0.8,
      );
    },
  ],
  [
    'effect_formation_enchant',
    -21,
    () => together([magic(300, 1500, 0.5), 0, 0.7], [sparkle("1 5 2' 5'", 0.08), 0.25, 0.8]),
  ],
  [
    'effect_landGrowup',
    -23,
    () =>
      together(
        [paper(0.3, 6), 0, 0.35],
        [glide(260, 620, 0.3, { ring: 2 }), 0, 0.5],
        [strum("5 1'", { voice: 'lute' }), 0.2, 0.8],
      ),
  ],
  [
    'effect_alchemy',
    -23,
    () => together([drops(7, 5), 0, 1], [crackle(0.7, 4), 0, 0.4], [strum("1'", { voice: 'bells' }), 0.6, 0.5]),
  ],
  [
    'effect_artifactForge',
    -21,
    () =>
      room(
        together(
          [metal(900, 0.4), 0, 0.7],
          [metal(900, 0.4), 0.24, 0.8],
          [metal(1180, 0.9), 0.48, 1],
          [drum(110, 0.2), 0.48, 0.6],
        ),
        0.4,
        0.5,
      ),
  ],
  [
    'effect_fate_unlock',
    -20,
    () => together([wood(420, 0.1), 0, 0.7], [metal(1700, 0.2), 0.05, 0.3], [gain('5, 1 3 5'), 0.14, 1]),
  ],
  ['effect_gem_on', -24, () => together([bell(1560, 0.3, CHIME), 0, 1], [wood(900, 0.05), 0, 0.5])],
  ['effect_gem_full', -19, () => sparkle("1 2 3 5 6 1' 2' 3'", 0.06)],
  [
    'blood_come',
    -20,
    () =>
      together(
        [bent(drum(75, 0.9), (t) => 1 + t), 0, 1],
        [strum('6, 3 - - -', { voice: 'pipe', one: 'G4', gap: 0.14 }), 0.1, 0.8],
      ),
  ],
  ['pet_gain', -22, () => gain("3 5 1'", 0.08)],
  [
    'pet_egg',
    -22,
    () =>
      together(
        [crackle(0.35, 9), 0, 1],
        [wood(680, 0.1), 0.3, 0.5],
        [glide(1300, 1900, 0.09), 0.5, 0.25],
        [glide(1400, 2100, 0.1), 0.64, 0.25],
      ),
  ],
  ['petSoul_star_success petSoul_catch_success', -19, (i) => triumph(i ? "1 5 1' 3'" : "5, 1 5 1'", 0.3)],
  ['petSoul_star_fail petSoul_catch_fail', -21, (i) => loss(i ? '3 2 6,' : '5 3 1 6,')],
  ['petSoul_in_gourd', -21, () => together([magic(400, 2400, 0.5), 0, 1], [wood(340, 0.15), 0.5, 1])],
  ['petSoul_summon_show', -20, () => together([magic(250, 1400, 0.7), 0, 1], [drum(80, 0.5), 0.55, 0.7])],
  ['petSoul_summon_disappear', -22, () => magic(1600, 260, 0.6)],
  ['elf_callRotate', -23, () => together([magic(400, 1100, 0.9), 0, 0.8], [sparkle("1 3 5 1 3 5 1' 3'", 0.1), 0, 0.6])],
  ['elf_callOpen', -19, () => together([swish(0.3, 600, 2500), 0, 0.4], [sparkle("5 1' 3' 5'", 0.08), 0.15, 1])],
  [
    'orb_call_1 orb_call_2',
    -20,
    (i) =>
      together([magic(300, 1900, i ? 0.45 : 0.8), 0, 1], [sparkle(i ? "1 3 5 1' 3'" : "1 5 1'"), i ? 0.3 : 0.55, 0.8]),
  ],
  [
    'effect_valhalla_25summon',
    -18,
    () =>
      together([scattered(9, 1, 3, (_, i) => drum(85 + 4 * i, 0.2)), 0, 0.6], [triumph("1 3 5 1' 3'", 0.4), 0.95, 1]),
  ],
  [
    'effect_valhalla_legend',
    -17,
    () => together([room(metal(165, 2.2), 0.5, 0.8), 0, 0.6], [triumph("6, 1 3 6 1'", 0.5), 0.35, 1]),
  ],

  // Shops and the auction.
  ...shopSounds,
  ['effect_curios_drawGet', -20, () => together([coins(3, 2), 0, 0.3], [sparkle("3 5 1' 3'", 0.07), 0.05, 1])],
  [
    'auction_come',
    -19,
    () =>
      room(
        bent(metal(262, 1.6), (t) => 1 + 0.04 * Math.min(1, t * 4)),
        0.5,
        0.6,
      ),
  ],
  [
    'auction_sell_1 auction_sell_2',
    -20,
    (i) =>
      room(
        together([wood(380, 0.2), 0, 1], [wood(i ? 300 : 380, 0.25), 0.28, 1], [drum(120, 0.2), i ? 0.28 : 0, 0.4]),
        0.5,
        0.4,
      ),
  ],
];
