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
   * Accompaniments of one bar: an instrument (`zither-8` an octave lower) and its tones, which are steps of the five-tone scale above the
   * root: 0 is the root, 3 mostly a fifth, 5 the octave. `drums` have strokes instead: D deep, d light, w and v wood, g gong.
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
export const semitones = (sign: string, octave: number): number => MAJOR[Number(sign) - 1] + 12 * octave;

/** The tone that is some steps of the five-tone scale above another one, in semitones above tone 1. */
function above(root: Tone, steps: number, octave: number): number {
  const place = FIVE.indexOf(root.sign) + steps;
  return semitones(FIVE[place % 5], root.octave + octave + Math.floor(place / 5));
}

/** Frequency of a pitch such as `D4`. */
export function pitch(name: string): number {
  const [, tone, octave] = /^([A-G][b#]?)(\d)$/.exec(name) ?? [];
  return 440 * 2 ** ((NAMES.indexOf(tone) - 9) / 12 + Number(octave) - 4);
}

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
        notes.push({ ...roots[0], at, length: start - at, voice: 'zither', height, strength: 0.4 });
      }
  }
  return { notes, beats: start };
}
