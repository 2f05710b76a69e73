import { bell, bent, CHIME, drum, lasting, string, wood } from './instruments';
import { leveled, loudness } from './loudness';
import { fade, filtered, highPass, lowPass, mix, noise, room, silence, together, type Wave } from './wave';

/**
 * A piece of music. Melodies are written in Chinese numbered notation:
 *
 *   1 2 3 5 6   tones of the scale, counted from `one` (4 and 7 exist, too)
 *   1' 6,       an octave higher or lower
 *   -           the tone before lasts on
 *   .           silence
 *   /3          slides into the tone from below (strings only)
 *   3*          many fast strokes (strings only)
 *   |           end of a bar, for the reader
 *
 * Spaces separate beats. Tones written together share a beat: `3 56 1'-` are one long tone, two short ones and one long one.
 */
export interface Piece {
  /** Beats per minute. The end becomes slower by itself. */
  tempo: number;
  /** Beats per bar. */
  beats: number;
  /** The pitch of tone 1, such as `D4`. */
  one: string;
  /** Melodies by name. */
  tunes: Readonly<Record<string, string>>;
  /** The low tone of each bar, by the first letter of the melody's name. Tones written together share a bar. */
  roots: Readonly<Record<string, string>>;
  /**
   * Accompaniments of one bar: an instrument (`zither-8` an octave lower) and its tones, which are steps of the five-tone scale above the root: 0 is the root, 3 mostly
   * a fifth, 5 the octave. `drums` have strokes instead: D deep, d light, w and v wood, g gong.
   */
  parts: Readonly<Record<string, string>>;
  /** The sections in their order: a melody, then the instruments that play it (`flute+8` an octave higher) and the accompaniments. */
  play: readonly string[];
}

export interface Tone {
  /** Start and length in beats. */
  at: number;
  length: number;
  sign: string;
  octave: number;
  slides: boolean;
  trembles: boolean;
}

const TONE = /(\/?)([\dA-Za-z.-])(\*?)([',]*)/g;

/** Reads a melody or an accompaniment. */
export function toneList(text: string): Tone[] {
  const tones: Tone[] = [];
  let beat = 0;
  for (const group of text.split(/[\s|]+/).filter(Boolean)) {
    const signs = [...group.matchAll(TONE)];
    for (const [i, [, slide, sign, tremble, marks]] of signs.entries()) {
      const length = 1 / signs.length;
      const at = beat + i * length;
      if (sign === '-') tones[tones.length - 1].length += length;
      else {
        const octave = [...marks].reduce((sum, mark) => sum + (mark === "'" ? 1 : -1), 0);
        tones.push({ at, length, sign, octave, slides: !!slide, trembles: !!tremble });
      }
    }
    beat++;
  }
  return tones;
}

/** Semitones of the tones 1 to 7. */
const MAJOR = [0, 2, 4, 5, 7, 9, 11];
/** The five tones of Chinese scales. */
const FIVE = ['1', '2', '3', '5', '6'];
const NAMES = ['C', 'C#', 'D', 'Eb', 'E', 'F', 'F#', 'G', 'Ab', 'A', 'Bb', 'B'];

/** Semitones above tone 1. */
const semitones = (sign: string, octave: number): number => MAJOR[Number(sign) - 1] + 12 * octave;

/** The tone that is some steps of the five-tone scale above another one, in semitones above tone 1. */
function above(root: Tone, steps: number, octave: number): number {
  const place = Math.max(0, FIVE.indexOf(root.sign)) + steps;
  return semitones(FIVE[place % 5], root.octave + octave + Math.floor(place / 5));
}

/** Frequency of a pitch such as `D4`. */
export function pitch(name: string): number {
  const [, tone, octave] = /^([A-G][b#]?)(\d)$/.exec(name) ?? [];
  return 440 * 2 ** ((NAMES.indexOf(tone) - 9) / 12 + Number(octave) - 4);
}

interface Voice {
  volume: number;
  /** Seconds for which a tone rings on after its end. */
  rings: number;
  make(frequency: number, seconds: number): Wave;
  plucked?: boolean;
}

const FLUTE = { attack: 0.07, release: 0.1, vibrato: 14, speed: 5.1, air: 0.25, scoop: 35 };
const VOICES: Record<string, Voice> = {
  /** A zither with steel strings. */
  zither: {
    volume: 0.75,
    rings: 1.4,
    plucked: true,
    make: (f, s) => string(f, s, { dull: 0.95, ring: 8, nail: 0.12 }),
  },
  /** A lute, shorter and brighter. */
  lute: {
    volume: 0.85,
    rings: 0.4,
    plucked: true,
    make: (f, s) => string(f, s, { dull: 0.75, ring: 2.6, nail: 0.25 }),
  },
  /** An old zither with silk strings, deep and dark. */
  silk: {
    volume: 1,
    rings: 1.2,
    plucked: true,
    make: (f, s) => string(f, s, { dull: 1.35, ring: 8, nail: 0.05 }),
  },
  flute: { volume: 0.34, rings: 0, make: (f, s) => lasting(f, s, { ...FLUTE, partials: [1, 0.42, 0.2, 0.09, 0.04] }) },
  /** A long bamboo flute, soft and low. */
  pipe: {
    volume: 0.42,
    rings: 0,
    make: (f, s) => lasting(f, s, { ...FLUTE, partials: [1, 0.2, 0.1, 0.03], attack: 0.1, air: 0.4 }),
  },
  /** A fiddle with two strings. */
  fiddle: {
    volume: 0.24,
    rings: 0,
    make: (f, s) =>
      lasting(f, s, {
        partials: [1, 0.75, 0.6, 0.3, 0.24, 0.16, 0.1, 0.08, 0.05],
        attack: 0.09,
        release: 0.09,
        vibrato: 20,
        speed: 5.8,
        air: 0.15,
        scoop: 60,
      }),
  },
  /** A mouth organ for long chords. */
  reeds: {
    volume: 0.22,
    rings: 0.1,
    make: (f, s) =>
      lasting(f, s, {
        partials: [1, 0.5, 0.34, 0.16, 0.1, 0.05],
        attack: 0.5,
        release: 0.5,
        vibrato: 3,
        speed: 4,
        air: 0.1,
        scoop: 0,
      }),
  },
  chimes: { volume: 0.4, rings: 1.6, make: (f, s) => bell(f, s, CHIME) },
  bells: { volume: 0.4, rings: 2.4, make: (f, s) => bell(f, s) },
};

/** Plays tones one after another, `gap` seconds apart, for effects. */
export function strum(tones: string, { voice = 'zither', one = 'D4', gap = 0.07, ring = 0.8 } = {}): Wave {
  return together(
    ...toneList(tones)
      .filter(({ sign }) => sign !== '.')
      .map(({ at, length, sign, octave }): [Wave, number, number] => {
        const frequency = pitch(one) * 2 ** (semitones(sign, octave) / 12);
        const { make, plucked, volume } = VOICES[voice];
        return [
          make(frequency, plucked || voice === 'chimes' || voice === 'bells' ? ring : length * gap),
          at * gap,
          volume,
        ];
      }),
  );
}

/** Strokes of the drums, with their volumes. */
const STROKES: Record<string, () => Wave> = {
  D: () => drum(78, 0.55).map((v) => v * 1.5),
  d: () => drum(125, 0.3, 0.3).map((v) => v * 0.9),
  w: () => wood(620, 0.11).map((v) => v * 1.1),
  v: () => wood(880, 0.08).map((v) => v * 0.8),
  g: () => bent(bell(392, 1.1), (t) => 1 + 0.05 * Math.min(1, t / 0.25)).map((v) => v * 0.35),
};

/** Beats over which the end slows down, and by how much. */
const SLOWS = 6;
const SLOWER = 0.55;
/** Seconds after the last tone. */
const ENDS = 2.2;
/** Strokes per second of `3*`. */
const TREMBLE = 11;
/** On strings, tones longer than this many seconds sway, because the left hand presses the string behind the bridge. */
const LONG = 1.2;
const sway = (t: number): number =>
  1 + 0.005 * Math.min(1, Math.max(0, (t - 0.3) / 0.6)) * Math.sin(2 * Math.PI * 4.7 * t);
/** The same hand lifts a tone from the one below. */
const slide = (t: number): number => 2 ** ((-2 / 12) * (1 - Math.min(1, Math.max(0, (t - 0.05) / 0.11))));
/** Average loudness of all music in LUFS. */
export const MUSIC = -23;
/** The highest peak. Effects need the rest. */
const LOUDEST = 0.5;
/** Seconds in which the last tones die away. */
const FADES = 1.2;

/** Reads `flute+8`: an instrument, and the number of octaves by which it plays higher. */
function voiceOf(player: string): [voice: string, octaves: number] {
  const [voice, lift = 0] = player.split(/(?=[+-]8)/);
  return [voice, Number(lift) / 8];
}

export interface Note extends Tone {
  voice: string;
  /** Semitones above tone 1; undefined for drums. */
  height?: number;
  strength: number;
}

/** Returns all notes of a piece, with their times in beats. */
export function notesOf(piece: Piece): { notes: Note[]; beats: number } {
  const notes: Note[] = [];
  let start = 0;
  for (const [i, line] of piece.play.entries()) {
    const [name, players] = line.split(': ');
    const tune = toneList(piece.tunes[name]);
    const length = tune.reduce((sum, tone) => Math.max(sum, tone.at + tone.length), 0);
    const isLast = i === piece.play.length - 1;
    const roots = toneList(piece.roots[name[0]]);
    const add = (tone: Tone, voice: string, height: number | undefined, strength: number): void => {
      if (tone.sign !== '.') notes.push({ ...tone, at: start + tone.at, voice, height, strength });
    };
    for (const player of players.split(' ')) {
      const part = piece.parts[player];
      if (!part) {
        const [voice, octaves] = voiceOf(player);
        for (const tone of tune) {
          // A phrase grows towards its middle.
          const strength = 0.88 + 0.2 * Math.sin((Math.PI * tone.at) / length);
          add(tone, voice, tone.sign === '.' ? undefined : semitones(tone.sign, tone.octave + octaves), strength);
        }
        continue;
      }
      const [instrument, ...bar] = part.split(' ');
      const [voice, octaves] = voiceOf(instrument);
      const pattern = toneList(bar.join(' '));
      for (let from = 0; from < length; from += piece.beats)
        for (const tone of pattern) {
          const at = from + tone.at;
          const ends = isLast && from + piece.beats >= length;
          // The last bar rests on its first tone.
          if (at >= length || (ends && tone.at > 0)) continue;
          const root = roots.findLast((root) => root.at * piece.beats <= at + 0.001)!;
          const height =
            voice === 'drums' || tone.sign === '.' ? undefined : above(root, Number(tone.sign), tone.octave + octaves);
          add({ ...tone, at, length: ends ? piece.beats : tone.length }, voice, height, 0.62);
        }
    }
    start += length;
    // The end: a slow stroke over all strings.
    if (isLast)
      for (const [i, steps] of [3, 5, 8].entries()) {
        const at = start - piece.beats + (i + 1) * 0.16;
        const height = above(roots.at(-1)!, steps, 0);
        notes.push({
          at,
          length: start - at,
          sign: '',
          octave: 0,
          slides: false,
          trembles: false,
          voice: 'zither',
          height,
          strength: 0.4,
        });
      }
  }
  return { notes, beats: start };
}

/** Plays a piece. It always sounds the same. */
export const played = (piece: Piece): Wave => fade(leveled(recorded(piece), MUSIC, loudness, LOUDEST), 0.005, FADES);

export function recorded(piece: Piece): Wave {
  const { notes, beats } = notesOf(piece);
  const beat = 60 / piece.tempo;
  const time = (at: number): number => beat * (at + (SLOWER * Math.max(0, at - beats + SLOWS) ** 2) / (2 * SLOWS));
  const out = silence(time(beats) + ENDS);
  const one = pitch(piece.one);
  const random = noise(piece.tempo * 7 + notes.length);
  const known = new Map<string, Wave>();
  const once = (key: string, make: () => Wave): Wave => known.get(key) ?? known.set(key, make()).get(key)!;

  for (const { at, length, voice, sign, height, strength, slides, trembles } of notes) {
    const inBar = at % piece.beats;
    const accent = inBar < 0.01 ? 1 : at % 1 < 0.01 ? 0.88 : 0.78;
    // Nobody plays exactly on the beat, or every tone equally loud.
    const late = (random() + 1) * 0.006;
    const volume = strength * accent * (1 + random() * 0.09);
    const start = time(at) + late;
    if (height === undefined) {
      mix(out, once(sign, STROKES[sign]), start, volume);
      continue;
    }
    const { make, rings, volume: own, plucked } = VOICES[voice];
    const seconds = Math.round((time(at + length) - time(at)) * 20) / 20;
    const frequency = one * 2 ** (height / 12);
    const sound = once(`${voice} ${height} ${seconds}`, () => make(frequency, seconds + rings));
    if (trembles) {
      const strokes = Math.max(1, Math.round(seconds * TREMBLE));
      const short = once(`${voice} ${height} short`, () => make(frequency, 0.35));
      for (let i = 0; i < strokes; i++) {
        const swell = 0.45 + 0.35 * Math.sin((Math.PI * (i + 0.5)) / strokes);
        mix(out, short, start + (i * seconds) / strokes, volume * own * swell * (i % 2 ? 0.85 : 1));
      }
    } else if (plucked && (slides || seconds > LONG)) {
      const key = `${voice} ${height} ${seconds} ${slides}`;
      mix(
        out,
        once(key, () => bent(sound, slides ? (t) => slide(t) * sway(t) : sway)),
        start,
        volume * own,
      );
    } else mix(out, sound, start, volume * own);
  }
  return filtered(filtered(room(out, 0.5, 1.1), highPass(55)), lowPass(6500));
}
