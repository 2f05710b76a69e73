/*
 * Computes the game's sound effects from synthetic instruments instead of recordings. Small
 * helpers build materials such as paper, stone or water, further ones build musical gestures such
 * as a gain or a loss, and the table at the end combines both. Most layering goes through
 * `together`, whose parts are a sound, its start in seconds and its volume. Loading the module
 * computes no sound: each table entry holds a function, which receives the place of a name in the
 * entry's space-separated list. Reordering the names in an entry therefore changes which sound
 * each name gets.
 */
import { bell, bent, CHIME, drum, glide, rush, softened, wood } from './instruments';
import { strum } from './score';
import { fade, mix, noise, room, silence, together, type Wave } from './wave';

// ---- materials

/** Air that is cut, from one pitch to another. */
const swish = (seconds: number, from: number, to: number, attack = 0.35): Wave =>
  rush(seconds, [from, to], { attack, width: 0.8 });

/** Several small sounds at irregular times. */
function scattered(count: number, seconds: number, seed: number, make: (chance: number, i: number) => Wave): Wave {
  // The count is part of the seed, so two clusters with the same seed but different counts draw
  // different numbers. The generator is private to this call, so the clusters do not influence
  // each other.
  const random = noise(seed * 7919 + count);
  // Three numbers are drawn for each sound, in a fixed order: its chance, its start and its
  // volume. One more draw anywhere in this callback would shift the numbers of everything after it
  // and change each effect built on `scattered`.
  return together(
    ...Array.from({ length: count }, (_, i): [Wave, number, number] => {
      // The drawn number is moved from the range −1 to 1 into 0 to 1 before `make` gets it. The
      // index is passed as well, for clusters that change steadily instead of by chance:
      // `activity43_roll` uses it to raise its 16 drum beats from 105 to 135.
      const sound = make((random() + 1) / 2, i);
      // Each sound has its own slot of `seconds / count` and starts somewhere in the first half of
      // it, so the starts stay in order and never coincide. With 5 sounds in 0.3 s a slot is 0.06
      // s, and the second sound starts between 0.06 and 0.09 s. The volume lies between 0.4 and 1.
      // `seconds` limits the starts only: a sound may ring on beyond it.
      return [sound, ((i + 0.5 * ((random() + 1) / 2)) * seconds) / count, 0.7 + 0.3 * random()];
    }),
  );
}

/**
 * The span grows with the count, so more coins last longer instead of falling faster: 5 coins
 * start within 0.3 s, 10 within 0.6 s. Each is pitched between 2300 and 3400 and rings for 0.22,
 * much longer than its slot of 0.06 s, so neighbouring coins overlap.
 */
const coins = (count: number, seed = 1): Wave =>
  scattered(count, count * 0.06, seed, (chance) => bell(2300 + 1100 * chance, 0.22, CHIME));
/**
 * Here the length is given and the count follows from it, about 28 rustles a second rounded up:
 * half a second has 14. Each starts between 1800 and 3400 and ends at 2400, so some rise and
 * others fall. Adding the index to the seed gives neighbouring rustles different noise.
 */
const paper = (seconds: number, seed = 1): Wave =>
  scattered(Math.ceil(seconds * 28), seconds, seed, (chance, i) =>
    rush(0.03 + 0.04 * chance, [1800 + 1600 * chance, 2400], { attack: 0.1, width: 0.9, seed: seed + i }),
  );
/**
 * Denser and lower than `paper`, about 34 grains a second. Each grain lasts 0.05 s and falls from
 * between 400 and 1100 to 350, so it never rises. The 0.16 s used by `stone` come to 5.44 grains,
 * rounded up to 6.
 */
const gravel = (seconds: number, seed = 1): Wave =>
  scattered(Math.ceil(seconds * 34), seconds, seed, (chance, i) =>
    rush(0.05, [400 + 700 * chance, 350], { attack: 0.05, width: 0.7, seed: seed + i }),
  );
/**
 * Sparser than `paper` and `gravel`, with 22 snaps a second, each only 0.015 to 0.035 s long. As a
 * slot is about 0.045 s, there are gaps between the snaps, which keeps them apart as single
 * cracks. No width is passed, so the default of `rush` applies.
 */
const crackle = (seconds: number, seed = 1): Wave =>
  scattered(Math.ceil(seconds * 22), seconds, seed, (chance, i) =>
    rush(0.015 + 0.02 * chance, [1400 + 1800 * chance, 900], { attack: 0.05, seed: seed + i }),
  );
/**
 * The end is a multiple of the start, so a drop rises by the same musical interval at any pitch:
 * 520 goes to 936, 480 to 864. The time stays at 0.1 s.
 */
const drop = (frequency: number): Wave => glide(frequency, frequency * 1.8, 0.1, { ring: 4 });
/**
 * Allows 0.11 s for each drop, slightly more than the 0.1 s glide of `drop`. The drops begin
 * between 480 and 900. As with `coins`, a higher count makes the sound longer, not denser.
 */
const drops = (count: number, seed = 1): Wave =>
  scattered(count, count * 0.11, seed, (chance) => drop(480 + 420 * chance));
/**
 * A bigger splash is both longer and deeper, because the size multiplies the time and divides the
 * pitches. Size 1.5 gives 0.525 s from about 867 to 400, size 0.8 gives 0.28 s from 1625 to 750.
 * The size must be above zero. The four drops that follow are the same for every size.
 */
const splash = (size: number): Wave =>
  together(
    [rush(0.35 * size, [1300 / size, 600 / size], { attack: 0.06, width: 0.9 }), 0, 1],
    [drops(4, 3), 0.08, 0.8],
  );
/**
 * The frequency changes the drum only; the gravel on top is the same in every stone. The drum part
 * gives neither start nor volume and relies on the defaults of `together`.
 */
const stone = (frequency = 95): Wave => together([drum(frequency, 0.28, 0.7)], [gravel(0.16), 0.01, 0.5]);
/**
 * The table takes the place of `CHIME`, which coins and gems pass to the same `bell`, so a blade
 * and a coin differ in timbre and not just in pitch. `ring` is what separates the uses: 0.12 for
 * the tap of a pick, 2 and more for a gong. Every metallic sound in the table of effects depends
 * on these rows.
 */
const metal = (frequency: number, ring = 0.5): Wave =>
  bell(frequency, ring, [
    [1, 1, 1],
    [1.48, 0.7, 0.7],
    [2.13, 0.6, 0.5],
    [2.9, 0.35, 0.3],
    [3.7, 0.2, 0.2],
  ]);
/**
 * The size scales the two lengths but not the pitches, so a small boom is shorter, not higher:
 * size 0.55 has a drum of 0.44 and a rush of 0.55 s. The seed reaches only the rush, and callers
 * pass different ones so that their explosions are not the same noise. The result already has its
 * `room`, so callers that add another apply it twice.
 */
const boom = (size = 1, seed = 1): Wave =>
  room(
    together(
      [drum(62, 0.8 * size, 0.6), 0, 1],
      [softened(rush(size, [700, 110], { attack: 0.01, width: 1, seed }), 1400), 0, 1.6],
    ),
    0.5,
    0.6,
  );
/**
 * Three layers that start one after the other and overlap: a sharp crack of 0.12 s, the boom from
 * 0.05 s, and a low rumble from 0.2 s that lasts 1.6 s. The rumble therefore carries the sound to
 * about 1.8 s, before the room is added.
 */
const thunder = (): Wave =>
  room(
    together(
      [rush(0.12, [2600, 900], { attack: 0.02, width: 1 }), 0, 0.9],
      [boom(0.9, 5), 0.05, 1],
      [softened(rush(1.6, [260, 90], { attack: 0.2, width: 1, seed: 3 }), 500), 0.2, 1.6],
    ),
    0.6,
    0.9,
  );

/** A blade through the air that meets something. */
const blade = (i: number): Wave =>
  together(
    [swish(0.13, 900 + 150 * i, 2900, 0.7), 0, 1],
    [metal(1250 + 170 * i, 0.22), 0.08, 0.12],
    [drum(150 - 8 * i, 0.16, 0.8), 0.085, 0.7],
  );
/**
 * Adds weight to the same cut instead of replacing it. The boom and the second metal start at 0.09
 * s, just after the drum of `blade` at 0.085 s, so all of them are heard as one impact. Moving the
 * hit in `blade` means moving these two as well. The index also picks the seed of the boom, 2 to 4
 * for the three names that use it.
 */
const heavyBlade = (i: number): Wave =>
  together([blade(i), 0, 1], [boom(0.55, i + 2), 0.09, 0.9], [metal(820 + 90 * i, 0.5), 0.09, 0.16]);

// ---- what happens

/** Gains rise, losses fall. */
const gain = (tones = "1 3 5 1'", gap = 0.065, voice = 'lute'): Wave =>
  room(strum(tones, { voice, gap, ring: 0.5 }), 0.5, 0.5);
/**
 * The drum comes at three gaps, which is where the fourth tone starts: at 0.45 s with the
 * defaults. It does not follow the number of tones. In a phrase of three, such as '3 2 6,', it
 * falls one gap after the last tone and closes the phrase.
 */
const loss = (tones = '5 3 2 6,', gap = 0.15): Wave =>
  room(together([strum(tones, { gap, ring: 0.7, one: 'D4' }), 0, 1], [drum(80, 0.4), gap * 3, 0.3]), 0.5, 0.5);
/** Something precious appears. */
const sparkle = (tones = "1 3 5 6 1' 3'", gap = 0.05, one = 'D5'): Wave =>
  room(strum(tones, { voice: 'chimes', gap, ring: 0.9, one }), 0.7, 0.7);
/**
 * The starts are fixed and do not follow the length of `tones`. They suit five tones: at a gap of
 * 0.09 s the fifth starts at 0.38 s, just before the flute at 0.42 s and the sparkle at 0.45 s. A
 * shorter phrase leaves a small pause there, and a much longer one would run into both. `more` is
 * the volume of the sparkle, from 0.16 up to 0.5 for the rarest moments.
 */
const triumph = (tones = "5, 1 3 5 1'", more = 0.16): Wave =>
  room(
    together(
      [drum(90, 0.45), 0, 0.8],
      [strum(tones, { voice: 'lute', gap: 0.09, ring: 0.9 }), 0.02, 1],
      [strum("1' - - - - -", { voice: 'flute', gap: 0.14 }), 0.42, 0.8],
      [sparkle(), 0.45, more],
    ),
    0.5,
    0.7,
  );
/**
 * The glide runs at half the pitches of the swish, an octave below, and very softly, so that the
 * moving air gets a hint of a tone. `magic(500, 2000, 0.35)` glides from 250 to 1000. Both take
 * the same time. Callers let it fall by giving the higher pitch first, as when something
 * disappears.
 */
const magic = (from: number, to: number, seconds: number): Wave =>
  room(
    together([swish(seconds, from, to), 0, 0.8], [glide(from / 2, to / 2, seconds, { ring: 2 }), 0, 0.14]),
    0.6,
    0.5,
  );
/**
 * `countdown` places one at each whole second from 0. `countdown(5)` ticks at 0, 1, 2, 3 and 4 s,
 * and a silent second laid from 4 s brings its length to 5 s, since the last tick alone would end
 * it just after 4 s.
 */
const tick = (): Wave => wood(1050, 0.09);
/** Ticks once a second, for a countdown that is a single sound. */
const countdown = (seconds: number): Wave =>
  together(...Array.from({ length: seconds }, (_, i): [Wave, number] => [tick(), i]), [silence(1), seconds - 1]);
/** Repeats without a gap: nothing sounds beyond its end. */
function loop(seconds: number, ...parts: [Wave, number, number][]): Wave {
  // The length is set before any part is added, while `together` has to make room for its parts. A
  // loop needs this, as the tail of a drum would otherwise lengthen the sound and delay the next
  // beat. In `effect_dt_matching` the last beat starts at 0.75 s and is 0.25 long, which just fits
  // into its second.
  const out = silence(seconds);
  // `mix` adds to `out` in place; its result is not used. Start and volume are required for each
  // part here, unlike in `together`.
  for (const [sound, at, volume] of parts) mix(out, sound, at, volume);
  // The sound is brought to silence at both ends, because a jump in level at the seam would click
  // at each repeat. The parts of the loops start at 0.01 s or later, after the first 0.002, so the
  // fade does not blunt their attack.
  return fade(out, 0.002, 0.02);
}
/**
 * The pitch scales the start of the rush and the drum, but the rush always ends at 260. Pitch 1.12
 * gives about 582 and 118 instead of 520 and 105. `effect_move_1` takes two steps that differ in
 * pitch, seed and volume, so the loop sounds like a left and a right foot and not like one foot
 * twice.
 */
const footfall = (pitch: number, seed: number): Wave =>
  together(
    [softened(rush(0.09, [520 * pitch, 260], { attack: 0.12, width: 1, seed }), 1100), 0, 1],
    [drum(105 * pitch, 0.07, 0), 0, 0.25],
  );

/** The voices of the shops in the market street: wood, porcelain, glass and bronze. */
const SHOPS: Record<string, { voice: string; one: string }> = {
  stall: { voice: 'lute', one: 'G4' },
  antiques: { voice: 'zither', one: 'D4' },
  wonders: { voice: 'chimes', one: 'G5' },
  tower: { voice: 'bells', one: 'D5' },
};
/**
 * Gives every shop the same five entries, so four shops yield 20 entries with 24 names. They are
 * spread into `effects` further down, so this constant has to be defined before that table. A new
 * shop needs only a row in `SHOPS`.
 */
const shopSounds = Object.entries(SHOPS).flatMap(([shop, sound]): Effect[] => {
  // All shops play the same phrases; `sound` supplies the instrument and the base note that tell
  // them apart. The ring of 0.6 is fixed, and only the gap can be chosen for each phrase.
  const play = (tones: string, gap = 0.08) => room(strum(tones, { ...sound, gap, ring: 0.6 }), 0.4, 0.4);
  // The names are built from the keys of `SHOPS`, so renaming a key renames six sounds. The two
  // "great" names share one entry: place 0 gets the phrase from 1 to 1', place 1 the one that
  // starts and ends higher. In "draw" the tones begin at 0.12 s, while the paper of 0.2 s is still
  // rustling.
  return [
    [`effect_${shop}_enter`, -24, () => play('5 3', 0.13)],
    [`effect_${shop}_draw`, -22, () => together([paper(0.2), 0, 0.4], [play('1 3 5'), 0.12, 1])],
    [`effect_${shop}_great1 effect_${shop}_great2`, -20, (i) => play(i ? "3 5 6 1' 3'" : "1 3 5 6 1'", 0.07)],
    [`effect_${shop}_twice`, -20, () => play("1 5 1 5 1'", 0.1)],
    [`effect_${shop}_anew`, -23, () => together([paper(0.35, 4), 0, 0.7], [play('5 2'), 0.25, 0.8])],
  ];
});

/** Names of similar effects, their loudness in LUFS, and the sound. `i` is the place of the name in the list. */
export type Effect = [names: string, level: number, make: (i: number) => Wave];

/** What is heard most often is softest: steps −32, buttons −27, hits −22, rewards −20, rare great moments −17. */
export const effects: readonly Effect[] = [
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
  ['effect_hit_1 effect_attack_1_a effect_attack_1_b effect_attack_1_d effect_heropath_hit', -22, blade],
  ['effect_hit_crit_1 effect_attack_crit_1 effect_attack_crit_2', -18.5, heavyBlade],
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
  ['common_levelup_1', -21, () => gain("1 3 5 1'", 0.07, 'zither')],
  ['common_levelup_2', -18, () => triumph()],
  ['effect_realmWin', -17, () => together([room(metal(196, 2), 0.5, 0.8), 0, 0.4], [triumph("1 3 5 1' 3'"), 0.1, 1])],
  [
    // The cry of a fighter who has reached the next realm: a call for each school, deep or high.
    'stage_role_10 stage_role_11 stage_role_20 stage_role_21 stage_role_30 stage_role_31 stage_role_40 stage_role_41',
    -19,
    (i) => {
      // The eight names come in pairs, and `i >> 1` turns the place into the number of the pair:
      // `stage_role_30` and `stage_role_31` are places 4 and 5, and both get the call at 2. The
      // calls and the voices have to stay in the order of the names.
      const call = ['5, 1 3 - -', '1 5 6 - -', '3 6 5 - -', '6, 2 5 - -'][i >> 1];
      // The flute serves the second and the fourth pair, which are then told apart by their calls
      // alone.
      const voice = ['fiddle', 'flute', 'pipe', 'flute'][i >> 1];
      // The remainder picks the base note within a pair: names ending in 0 are at even places and
      // get the deep G4, those ending in 1 the high D5. The drum starts first, although it is
      // listed second, and the call sets in 0.05 s later.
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
      // Uses the same pairing as the cries of the fighters: places 6 and 7, `bgm_role_40_wdbh` and
      // `bgm_role_41_wdbh`, both get '2 6 - -'. The order of the names decides here too which
      // school has which horn.
      const horn = ['1 5 - -', '5, 3 - -', '6, 6 - -', '2 6 - -'][i >> 1];
      // The horn enters at 0.3 s, shortly after the second beat at 0.22 s, and its volume of 2.6
      // lifts it well above the drums. These volumes only weigh the parts against each other; the
      // loudness of the whole is the −20 of the entry. Odd places get the higher base note again,
      // but here it is G4 over D4, lower than in the cries.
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
    () => together([blade(1), 0, 1], [metal(1020, 0.4), 0.14, 0.3], [drum(84, 0.4), 0.3, 0.8]),
  ],
  ['effect_wdbh_blzm', -22, () => scattered(6, 0.55, 7, (_, i) => drum(i % 2 ? 130 : 100, 0.16))],
  [
    'effect_wdbh_upgrade',
    -19,
    () => together([wood(300, 0.14), 0, 0.9], [wood(360, 0.14), 0.16, 0.9], [gain("1 3 5 1'"), 0.3, 1]),
  ],
  ['effect_topArena_promotion', -17, () => triumph("5, 1 5 1' 3'", 0.3)],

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
  ['activity44_attack', -20, () => together([boom(0.6, 7), 0, 1], [blade(0), 0, 0.4])],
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
