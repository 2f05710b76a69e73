import { fade, hiss, leveled, mix, noise, pluck, room, silence, tone, type Wave } from './synth';

/** A minor pentatonic scale. All melodies use it, so that any two sounds fit together. */
const SCALE = [220, 261.63, 293.66, 329.63, 392];
const note = (step: number): number => SCALE[((step % 5) + 5) % 5] * 2 ** Math.floor(step / 5);

function hash(name: string): number {
  let value = 2166136261;
  for (const char of name) value = Math.imul(value ^ char.charCodeAt(0), 16777619);
  return value >>> 0;
}

/** A melody of plucked strings above long low notes, which can be repeated without a gap. */
function music(seed: number, { beat = 0.42, bars = 12, low = 0 } = {}): Wave {
  const random = noise(seed);
  const out = silence(bars * 4 * beat);
  let step = 5;
  for (let bar = 0; bar < bars; bar++) {
    const root = [0, 3, 1, 4, 2, 0][Math.floor(bar / 2) % 6] + low;
    mix(out, pluck(note(root - 5), 3, seed + bar, 0.42), bar * 4 * beat, 0.9, true);
    mix(out, pluck(note(root - 3), 2.4, seed + bar + 1, 0.45), (bar * 4 + 2) * beat, 0.5, true);
    for (let half = 0; half < 8; half++) {
      const strong = half % 4 === 0;
      if (!strong && random() > 0.25) continue;
      step = Math.max(3, Math.min(12, step + Math.round(random() * 2.4)));
      const late = Math.abs(random()) * 0.012;
      mix(
        out,
        pluck(note(step), 1.8, seed + half * 31 + bar),
        (bar * 4 + half / 2) * beat + late,
        strong ? 0.7 : 0.5,
        true,
      );
    }
  }
  return room(out, 0.22, true);
}

const arpeggio = (steps: number[], gap: number, length: number): Wave => {
  const out = silence(gap * steps.length + length);
  for (const [i, step] of steps.entries()) mix(out, tone(note(step), note(step), length, { decay: 6 }), i * gap, 0.8);
  return room(out);
};

const over = (...parts: [Wave, number, number][]): Wave => {
  const out = silence(Math.max(...parts.map(([wave, at]) => at + wave.length / 22050)));
  for (const [wave, at, volume] of parts) mix(out, wave, at, volume);
  return out;
};

/** A few plucked notes, starting at a pitch. Longer ones have more reverb. The seed selects the notes. */
function jingle(seed: number, low: number, ring: number): Wave {
  const runs = [
    [0, 2, 4],
    [4, 2, 5],
    [0, 4, 7, 9],
    [2, 0, 3],
    [5, 7, 4],
  ];
  const run = runs[seed % runs.length];
  const out = silence(run.length * 0.09 + ring);
  for (const [i, step] of run.entries()) mix(out, pluck(note(low + step), ring, seed + i, 0.5), i * 0.09, 0.8);
  return room(out);
}

/** The sound for each kind of name. The first matching pattern is used. */
const KINDS: [RegExp, (seed: number) => Wave, number][] = [
  // An army sets out: two beats of a drum and a horn.
  [
    /_wdbh$/,
    (s) => over([tone(130, 55, 0.22), 0, 1], [tone(130, 55, 0.22), 0.2, 1], [jingle(s, 0, 0.5), 0.4, 0.8]),
    0.6,
  ],
  [/^bgm.*(battle|fight|boss|war)/, (seed) => music(seed, { beat: 0.26, bars: 16, low: -5 }), 0.7],
  [/_revealCard/, (seed) => music(seed, { beat: 0.24, bars: 16, low: -5 }), 0.6],
  [/^bgm_doubleTower/, (seed) => music(seed, { beat: 0.24, bars: 16, low: -3 }), 0.55],
  [/bgm|music/i, (seed) => music(seed), 0.6],
  // Heroes of the tower: a thump on the deck, and soft shots, since many are heard at a time.
  [/_heroEnter/, (s) => over([tone(190, 80, 0.2), 0, 0.9], [jingle(s, 9, 0.4), 0.06, 0.8]), 0.6],
  [/_cast_1/, (s) => over([hiss(0.16, 0.9, 0.5, 6, s), 0, 1], [tone(900, 1300, 0.08), 0, 0.2]), 0.22],
  [/_cast_2/, (s) => hiss(0.22, 0.3, 0.7, 3, s), 0.22],
  [/_cast_3/, () => arpeggio([15, 17], 0.03, 0.16), 0.2],
  [/_cast_4/, (s) => over([hiss(0.3, 0.6, 0.2, 4, s), 0, 1], [tone(260, 120, 0.2), 0, 0.4]), 0.24],
  [/_cast_5/, () => tone(170, 80, 0.18, { decay: 8 }), 0.28],
  [/_cardUp/, () => pluck(note(14), 0.1, 3, 0.5), 0.45],
  [/_cardDown/, () => pluck(note(8), 0.1, 3, 0.5), 0.4],
  [/_deal/, (s) => over([hiss(0.14, 0.4, 0.9, 3, s), 0, 0.7], [arpeggio([10, 12, 15], 0.04, 0.4), 0.06, 1]), 0.6],
  [
    /_speedUp|_whip/,
    (s) => over([hiss(0.4, 0.2, 0.8, 3, s), 0, 0.8], [tone(240, 720, 0.3, { decay: 4 }), 0, 0.6]),
    0.5,
  ],
  // A rocket whistles, bursts and crackles.
  [
    /_firework/,
    (s) =>
      room(
        over(
          [tone(500, 1500, 0.6, { decay: 2 }), 0, 0.25],
          [hiss(0.9, 0.7, 0.04, 5, s), 0.62, 1],
          [tone(140, 45, 0.5), 0.62, 0.7],
          [hiss(0.8, 0.3, 0.7, 3, s + 1), 0.95, 0.35],
        ),
      ),
    0.7,
  ],
  [/_slowdown/, () => tone(420, 150, 0.4, { decay: 4 }), 0.5],
  [/_gainCard/, () => arpeggio([12, 15, 17], 0.05, 0.35), 0.55],
  // The shops of the market street, from the lowest to the highest.
  [/_stall_/, (s) => jingle(s, 8, 0.35), 0.5],
  [/_antiques_/, (s) => jingle(s, 2, 0.3), 0.6],
  [/_wonders_/, (s) => over([hiss(0.5, 0.05, 0.4, 3, s), 0, 0.4], [jingle(s, 11, 0.7), 0.08, 1]), 0.5],
  [/_tower_/, (s) => over([jingle(s, 13, 1), 0, 1], [tone(note(3), note(3), 0.9, { decay: 4 }), 0, 0.5]), 0.5],
  [
    /crit|thunder|[bB]oom|explo/,
    (s) => room(over([hiss(0.7, 0.6, 0.03, 6, s), 0, 1], [tone(150, 40, 0.6), 0.02, 0.9])),
    0.9,
  ],
  [
    /attack|atk|hit|sword|cut|knife/,
    (s) => over([hiss(0.24, 0.9, 0.2, 7, s), 0, 1], [tone(320, 90, 0.16), 0.06, 0.5]),
    0.7,
  ],
  [/hurt|die|fail|lose/, () => tone(260, 110, 0.45, { decay: 5 }), 0.6],
  [/win|victory|level_?up|success|unlock|upgrade|breakthrough/i, () => arpeggio([5, 7, 8, 10], 0.09, 0.7), 0.7],
  [/reward|gold|coin|money|buy|sell/i, () => arpeggio([12, 14], 0.06, 0.35), 0.6],
  [/popup|tip|window|page|iconopen/, () => arpeggio([7, 10], 0.05, 0.25), 0.3],
  [/open|box|chest/, () => over([hiss(0.12, 0.3, 0.8, 3), 0, 0.5], [arpeggio([7, 9, 12], 0.05, 0.5), 0.08, 1]), 0.7],
  [/rotate|wind|fly|jump|move|cloud/, (s) => hiss(0.45, 0.05, 0.5, 3, s), 0.5],
  [/countdown|tick|clock/, () => tone(880, 870, 0.08, { decay: 5 }), 0.5],
  [/water|fish|alchemy|drink/, () => over([tone(300, 620, 0.12), 0, 1], [tone(360, 760, 0.1), 0.13, 0.7]), 0.5],
  [/btn|click|tap|tab|select/, () => over([pluck(note(10), 0.12, 3, 0.5), 0, 1], [hiss(0.02, 0.9, 0.3), 0, 0.4]), 0.45],
];

/** Returns the sound for a name: one of the kinds above, or a short bell with a pitch that depends on the name. */
export function soundFor(name: string): Wave {
  const seed = hash(name);
  for (const [words, make, volume] of KINDS) if (words.test(name)) return leveled(make(seed), volume);
  return leveled(fade(tone(note(5 + (seed % 8)), note(5 + (seed % 8)), 0.4, { decay: 6 }), 0.002, 0.1), 0.5);
}
