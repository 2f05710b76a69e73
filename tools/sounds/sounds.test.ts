/*
 * Checks the sounds by rendering them and measuring the samples, and checks the scores by reading
 * their notation, without playing anything out loud. The first two tests compare names and count
 * beats; the later ones work on waves from `strum`, `played`, `rush`, `drum` or `soundFor`.
 * Measurements rest on a few small helpers, mostly ratios of energy before and after a filter, so
 * that loudness does not matter. Several tests collect all faults in a list and compare it with an
 * empty one, so that one run shows every fault.
 */
import { expect, it } from 'vitest';
import { gather } from '../build/gather';
import { namedInCode } from '../build/named';
import { effects } from './effects';
import { drum, rush } from './instruments';
import { loudness, peakLoudness } from './loudness';
import { HITS } from './materials';
import { notesOf, type Piece, semitones, toneList } from './notation';
import { pieces } from './pieces';
import { MUSIC, played } from './score';
import { fileOf, hasOwnSound, soundFor } from './sounds';
import { strum } from './voices';
import { filtered, highPass, lowPass, RATE, type Wave } from './wave';

/**
 * A sum, not an average: it grows with the length, so only compare values that come from waves of
 * the same length.
 */
const energy = (wave: Wave): number => wave.reduce((sum, value) => sum + value * value, 0);
const peak = (wave: Wave): number => wave.reduce((most, value) => Math.max(most, Math.abs(value)), 0);

/** Distances in semitones that sound rough at the beginning of a bar: seconds, sevenths and the tritone. */
const ROUGH = [1, 2, 6, 10, 11];

/** Seconds that a piece lasts, without the last echo. */
const length = (piece: Piece): number => (notesOf(piece).beats * 60) / piece.tempo;

it('the game has a sound for each name that code and tables use', async () => {
  const { sounds, tables } = await gather();
  const wanted = new Set([...sounds, ...namedInCode().sounds].map(fileOf));
  // Takes the name without its ending from each quoted string that ends in `_mp3`, so
  // `"bgm_mine_mp3"` gives `bgm_mine`. Without any match, `match` returns null, hence the empty
  // list.
  const inTables = JSON.stringify(tables).match(/(?<=")\w+(?=_mp3")/g) ?? [];
  expect(inTables.filter((file) => !wanted.has(file))).toEqual([]);
  expect(
    [...wanted].filter((file) => !hasOwnSound(file)),
    'add them to tools/sounds/effects',
  ).toEqual([]);
  // One effect entry can hold several names with spaces between them. A name that is both an
  // effect and a piece counts as twice, because `soundFor` would play only the piece.
  const made = [...effects.flatMap(([names]) => names.split(' ')), ...Object.keys(pieces)];
  expect(
    made.filter((file, i) => !wanted.has(file) || made.indexOf(file) !== i),
    'unused or twice',
  ).toEqual([]);
});

it('the music is written without mistakes', () => {
  const faults: string[] = [];
  for (const [name, piece] of Object.entries(pieces)) {
    const bars = (text: string) => text.split('|').map((bar) => bar.trim().split(/\s+/).length);
    for (const [tune, text] of Object.entries(piece.tunes)) {
      if (bars(text).some((beats) => beats !== piece.beats))
        faults.push(`${name}: the bars of ${tune} differ in length`);
      // Roots are looked up by the first letter of the tune's name, so tunes that share this
      // letter share their roots. Here each sign stands for a whole bar: `1 3 2 5,` fits a tune of
      // four bars.
      if (bars(piece.roots[tune[0]]).reduce((sum, roots) => sum + roots, 0) !== bars(text).length)
        faults.push(`${name}: ${tune} needs a root for each bar`);
      const roots = toneList(piece.roots[tune[0]]);
      for (const { at, length, sign } of toneList(text)) {
        if (at % piece.beats || length < 1 || sign === '.') continue;
        // Roots are counted in bars and tones in beats. With 4 beats, the root at 2 begins at beat
        // 8, which is bar 3.
        const root = roots.findLast((one) => one.at * piece.beats <= at)!;
        // The tune is taken one octave above the root, because `%` keeps the sign and a negative
        // distance would never be found in `ROUGH`.
        const distance = (semitones(sign, 1) - semitones(root.sign, 0)) % 12;
        if (ROUGH.includes(distance))
          faults.push(`${name}: ${tune} rubs against its root in bar ${at / piece.beats + 1}`);
      }
      if (!piece.play.some((line) => line.startsWith(`${tune}: `))) faults.push(`${name}: nobody plays ${tune}`);
    }
    for (const part of Object.keys(piece.parts))
      if (!piece.play.some((line) => line.split(' ').includes(part))) faults.push(`${name}: nobody plays ${part}`);
    if (/[047]/.test(Object.values(piece.roots).join())) faults.push(`${name}: a root is none of the five tones`);
    // The first two pieces that a player hears are part of the first download.
    const isFirst = name === 'bgm_loading_1' || name === 'mapBgm001';
    // Time at an even tempo: 80 beats at tempo 58 last about 83 s. The slower ending in `played`
    // adds a little more.
    const seconds = length(piece);
    if (seconds < 35 || seconds > (isFirst ? 42 : 90)) faults.push(`${name} lasts ${seconds.toFixed()} s`);
  }
  expect(faults).toEqual([]);
});

it('tones are in tune', () => {
  for (const voice of ['zither', 'lute', 'silk', 'flute', 'pipe', 'fiddle', 'reeds', 'chimes'])
    for (const [one, frequency] of [
      ['A3', 220],
      ['E5', 659.26],
    ] as const) {
      // Ten beats of 0.15 s give blown voices the same 1.5 s that `ring` gives to strings and
      // bronze. The part measured below lies in the middle, away from the attack and the end.
      const wave = strum('1 - - - - - - - - -', { voice, one, gap: 0.15, ring: 1.5 });
      // The sum of all waves that end where they began is largest at the true pitch.
      const part = wave.subarray(0.5 * RATE, RATE);
      const strength = (cents: number): number => {
        const turn = (2 * Math.PI * frequency * 2 ** (cents / 1200)) / RATE;
        let [re, im] = [0, 0];
        for (const [i, value] of part.entries()) {
          // This window falls to zero at both ends, so that the cut edges do not blur the pitch.
          const window = 1 - Math.cos((2 * Math.PI * i) / part.length);
          re += value * window * Math.cos(turn * i);
          im += value * window * Math.sin(turn * i);
        }
        return Math.hypot(re, im);
      };
      // Tries −15 to 15 cents in steps of 3, so the best one may be at most one step off.
      const tried = Array.from({ length: 11 }, (_, i) => 3 * (i - 5));
      const best = tried.reduce((a, b) => (strength(b) > strength(a) ? b : a));
      expect(Math.abs(best), `${voice} ${one}: cents`).toBeLessThanOrEqual(3);
    }
});

it('music is as loud everywhere, does not crackle or rumble, has no gaps, and ends in silence', () => {
  for (const name of ['bgm_loading_1', 'bgm_mine', 'bgm_battle']) {
    const wave = played(pieces[name]);
    expect(loudness(wave), name).toBeCloseTo(MUSIC, 0);
    expect(peak(wave), name).toBeLessThan(0.62);
    expect(energy(filtered(filtered(wave, lowPass(35)), lowPass(35))) / energy(wave), name).toBeLessThan(0.01);
    expect(Math.abs(wave.at(-1)!), name).toBeLessThan(0.001);
    const second = (at: number) => wave.subarray(at * RATE, (at + 1) * RATE);
    // The last tone dies away.
    const seconds = Math.floor(length(pieces[name]) - 4);
    // Looks at whole seconds only, and leaves out the last four.
    const quietest = Math.min(...Array.from({ length: seconds }, (_, at) => peak(second(at))));
    expect(quietest, `${name}: the quietest second`).toBeGreaterThan(0.01);
  }
});

it('air and water sound at their pitch, and do not hiss', () => {
  // Twice the highest pitch is 11000 Hz, just below half of `RATE`. Higher pitches cannot be
  // tested this way.
  for (const pitch of [300, 1200, 3400, 5500]) {
    const wave = rush(0.5, [pitch, pitch]);
    const above = energy(filtered(wave, highPass(2 * pitch))) / energy(wave);
    expect(above, `${pitch} Hz: share of higher tones`).toBeLessThan(0.4);
    expect(peak(wave), `${pitch} Hz`).toBeLessThan(2);
  }
});

it('hits by different weapons can be told apart', () => {
  const limits = [200, 500, 1000, 2000, 4000];
  const hits = ['attack_1_a', 'attack_1_b', ...Object.keys(HITS).map((what) => `hit_${what}`)].map((name) => {
    const wave = soundFor(`effect_${name}`);
    // Shares add up from the bottom, so a hit whose energy lies in a higher band differs at each
    // limit in between. Differences of 0.05 at all five limits make 0.25, which is still too
    // alike.
    return { name, shares: limits.map((limit) => energy(filtered(wave, lowPass(limit))) / energy(wave)) };
  });
  const alike = hits.flatMap((a, i) =>
    hits.slice(i + 1).flatMap((b) => {
      const apart = a.shares.reduce((sum, share, k) => sum + Math.abs(share - b.shares[k]), 0);
      return apart < 0.3 ? `${a.name} and ${b.name}: ${apart.toFixed(2)}` : [];
    }),
  );
  expect(alike).toEqual([]);
});

it('drums can be heard on a phone, whose loudspeaker plays nothing deep', () => {
  for (const pitch of [78, 125]) {
    const wave = drum(pitch, 0.4);
    const onPhone = filtered(filtered(wave, highPass(500)), highPass(500));
    expect(peakLoudness(onPhone) - peakLoudness(wave), `${pitch} Hz`).toBeGreaterThan(-15);
  }
});

it('what is heard often is softer than what is rare, and each build makes the same sound', () => {
  const order = ['effect_move_1', 'effect_btn_click_1', 'effect_hit_arrow', 'effect_hit_arrow_crit', 'effect_realmWin'];
  const levels = order.map((name) => peakLoudness(soundFor(name)));
  // Sorts a copy, because `sort` changes its array, and by number, because the default order
  // compares text.
  expect(levels).toEqual([...levels].sort((a, b) => a - b));
  expect(soundFor('effect_getRewards')).toEqual(soundFor('effect_getRewards'));
});
