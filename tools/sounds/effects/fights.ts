/*
 * Lists battle sounds as entries of names, loudness level and a function that makes the sound on
 * demand. Where an entry holds several names, the function receives the position of the wanted
 * name and uses it to choose a tune, a pitch or a whole recipe; the shots of the tower keep a list
 * of functions and run just the chosen one, so their order must match the names. Most recipes
 * layer drums, metal or wood under a tune, with start times in seconds and weights that set the
 * balance inside the mix. Frequent shots sit near −30, while victories rise to −17.
 */
import { bell, bent, CHIME, drum, glide, rush, softened, wood } from '../instruments';
import {
  blade,
  boom,
  coins,
  type Effect,
  gain,
  loop,
  loss,
  magic,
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

/** Effects of fights, dungeons and wars. */
export const fights: readonly Effect[] = [
  // Fights.
  [
    'effect_dt_victory',
    -17,
    () => together([triumph("1 3 5 1' 3'", 0.2), 0, 1], [drum(90, 0.4), 0.18, 0.7], [drum(90, 0.4), 0.36, 0.8]),
  ],
  [
    'effect_dt_defeat',
    -19,
    () =>
      room(
        together(
          [loss('3 2 1 6,', 0.24), 0, 1],
          [strum('3 - 2 - 6, - - - -', { voice: 'fiddle', gap: 0.13, one: 'D4' }), 0.1, 0.6],
        ),
        0.5,
        0.8,
      ),
  ],
  [
    'effect_tf_battleStart',
    -18,
    () =>
      room(
        together(
          [scattered(10, 0.8, 4, () => drum(95, 0.18)), 0, 0.7],
          [drum(72, 0.7), 0.85, 1.2],
          [metal(290, 1.2), 0.85, 0.3],
        ),
        0.5,
        0.6,
      ),
  ],
  [
    'effect_tf_match effect_dt_mached',
    -19,
    (i) => together([drum(90, 0.4), 0, 0.8], [drum(90, 0.4), 0.16, 0.9], [gain(i ? "5 1' 3'" : "1 5 1'", 0.1), 0.3, 1]),
  ],
  [
    'effect_tf_setHero effect_dt_heroEnter',
    -23,
    (i) => together([stone(i ? 110 : 95), 0, 1], [strum(i ? '5' : '1', { voice: 'lute', ring: 0.4 }), 0.04, 0.6]),
  ],
  // While an opponent is searched, the drum on the screen beats once a second.
  [
    'effect_dt_matching',
    -24,
    () => loop(1, [drum(86, 0.5), 0.01, 1], [drum(120, 0.25), 0.5, 0.5], [drum(120, 0.25), 0.75, 0.6]),
  ],
  // Shots of the tower's heroes, many at a time: arrow, fan, spark, flame, stone.
  [
    'effect_dt_cast_1 effect_dt_cast_2 effect_dt_cast_3 effect_dt_cast_4 effect_dt_cast_5',
    -30,
    (i) =>
      [
        () => together([strum('1', { voice: 'lute', ring: 0.1 }), 0, 0.5], [swish(0.15, 1800, 900, 0.1), 0, 1]),
        () => swish(0.2, 600, 1300),
        () => strum("5' 1'", { voice: 'chimes', gap: 0.03, ring: 0.2 }),
        () => rush(0.25, [900, 400], { attack: 0.15, width: 1 }),
        () => drum(120, 0.16, 0.5),
      ][i](),
  ],
  [
    'effect_dt_shipLevelUp effect_dt_unLock',
    -19,
    (i) => together([wood(260, 0.2), 0, 0.8], [triumph(i ? "1 5 1'" : '5, 1 3 5', 0.2), 0.08, 1]),
  ],
  [
    'effect_dt_shipBoom',
    -18,
    () => together([boom(1, 2), 0, 1], [scattered(6, 0.4, 5, (chance) => wood(240 + 200 * chance, 0.1)), 0.1, 0.5]),
  ],
  [
    'synthTower_attack',
    -28,
    () => together([strum('5', { voice: 'lute', ring: 0.12 }), 0, 0.6], [swish(0.12, 1500, 700, 0.1), 0, 0.8]),
  ],
  [
    'synthTower_bloodminus synthTower_lose',
    -21,
    (i) => (i ? loss('3 1 6,', 0.11) : together([stone(80), 0, 1], [strum('2 6,', { gap: 0.12 }), 0.06, 0.7])),
  ],
  ['synthTower_blood', -21, () => gain('1 5 6', 0.09, 'zither')],
  ['attack_artifact_douxiao', -22, () => together([metal(640, 0.35), 0, 0.8], [drum(130, 0.18, 0.6), 0, 0.8])],
  ['attack_artifact_douxiao_crit', -18.5, () => together([metal(480, 0.8), 0, 0.7], [boom(0.6, 4), 0, 1])],

  // Dungeon and rivals' land.
  ['effect_dungeon_inout', -22, () => together([magic(1200, 300, 0.6), 0, 1], [drum(70, 0.4), 0.4, 0.5])],
  [
    'effect_dungeon_boxopen',
    -20,
    () =>
      together(
        [wood(260, 0.2), 0, 0.7],
        [metal(1300, 0.2), 0.05, 0.25],
        [coins(4, 3), 0.25, 0.3],
        [gain("1 5 1'"), 0.2, 1],
      ),
  ],
  [
    'effect_dungeon_bossrefresh',
    -18,
    () =>
      room(
        together(
          [bent(metal(147, 2), (t) => 1 + 0.05 * Math.min(1, t * 3)), 0, 0.7],
          [drum(60, 0.8), 0, 1],
          [drum(60, 0.8), 0.45, 1],
        ),
        0.5,
        0.8,
      ),
  ],
  ['effect_dungeon_safezoneInout', -25, () => strum('1 5', { voice: 'bells', gap: 0.12, ring: 0.9 })],
  [
    'effect_crossRival_bag',
    -23,
    () => together([paper(0.16, 8), 0, 0.5], [softened(swish(0.2, 400, 800), 1500), 0, 1]),
  ],
  ['effect_crossRival_transfer', -21, () => together([magic(300, 2200, 0.7), 0, 1], [sparkle("5 1' 5'"), 0.5, 0.5])],
  [
    'effect_crossRival_line',
    -23,
    () => together([glide(300, 600, 0.5, { ring: 1.5, second: 0.4 }), 0, 0.5], [swish(0.5, 900, 1700), 0, 0.4]),
  ],
  ['effect_crossRival_useProp', -22, () => together([wood(500, 0.08), 0, 0.6], [magic(600, 1800, 0.35), 0.04, 1])],
  [
    'effect_crossRival_coreDie',
    -18,
    () =>
      together(
        [boom(1.1, 6), 0, 1],
        [scattered(8, 0.6, 6, (chance) => bell(1100 + 1200 * chance, 0.25, CHIME)), 0.1, 0.4],
      ),
  ],

  // Island war: an army sets out with two beats of the drum and the horn of its school.
  [
    'bgm_role_10_wdbh bgm_role_11_wdbh bgm_role_20_wdbh bgm_role_21_wdbh bgm_role_30_wdbh bgm_role_31_wdbh bgm_role_40_wdbh bgm_role_41_wdbh',
    -20,
    (i) => {
      // The names come in pairs that share a horn signal, and shifting the index right by one
      // finds the pair. For `bgm_role_21_wdbh` the index is 3, so the pair is 1 and the signal is
      // `5, 3 - -`, rising from the low fifth to the third. Names and signals must therefore stay
      // in the same order: a name inserted in the middle would shift each later role to a wrong
      // signal or pitch, and a ninth name would find no signal at all, since index 8 gives 4, past
      // the end of the list.
      const horn = ['1 5 - -', '5, 3 - -', '6, 6 - -', '2 6 - -'][i >> 1];
      // The drum beats at 0 and 0.22 seconds, and the horn enters at 0.3, just after the second
      // beat, so the signal answers the drum instead of covering it. With a gap of 0.28 its second
      // note falls at about 0.58. The weight of 2.6 against 1 lifts the reeds over the drums
      // within the mix. The lowest bit of the index sets the pitch of `1`: D4 for even names, G4
      // for odd ones, so index 3 plays a fourth higher than index 2 with the same tune. `room`
      // goes around the whole mix, giving drums and horn one shared echo.
      return room(
        together(
          [drum(78, 0.4), 0, 1],
          [drum(78, 0.4), 0.22, 1],
          [strum(horn, { voice: 'reeds', gap: 0.28, one: i % 2 ? 'G4' : 'D4' }), 0.3, 2.6],
        ),
        0.5,
        0.6,
      );
    },
  ],
  [
    'effect_wdbh_duizhan',
    -20,
    () => together([blade(), 0, 1], [metal(1020, 0.4), 0.14, 0.3], [drum(84, 0.4), 0.3, 0.8]),
  ],
  ['effect_wdbh_blzm', -22, () => scattered(6, 0.55, 7, (_, i) => drum(i % 2 ? 130 : 100, 0.16))],
  [
    'effect_wdbh_upgrade',
    -19,
    () => together([wood(300, 0.14), 0, 0.9], [wood(360, 0.14), 0.16, 0.9], [gain("1 3 5 1'"), 0.3, 1]),
  ],
  ['effect_topArena_promotion', -17, () => triumph("5, 1 5 1' 3'", 0.3)],
];
