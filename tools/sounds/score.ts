import { bent } from './instruments';
import { leveled, loudness } from './loudness';
import { notesOf, type Piece, pitch } from './notation';
import { STROKES, VOICES } from './voices';
import { fade, filtered, highPass, lowPass, mix, noise, room, silence, type Wave } from './wave';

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
/** Pitch factor of a slide: rises from two semitones below within 0.16 s. */
const slide = (t: number): number => 2 ** ((-2 / 12) * (1 - Math.min(1, Math.max(0, (t - 0.05) / 0.11))));
/** Average loudness of all music in LUFS. */
export const MUSIC = -23;
/** The highest peak. Effects need the rest. */
const LOUDEST = 0.5;
/** Seconds in which the last tones die away. */
const FADES = 1.2;

/** Returns a piece as it was played, at any loudness. */
function recorded(piece: Piece): Wave {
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
    const { kind, make, rings, volume: own } = VOICES[voice];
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
    } else if (kind === 'strings' && (slides || seconds > LONG)) {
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

/** Plays a piece. It always sounds the same. */
export const played = (piece: Piece): Wave => fade(leveled(recorded(piece), MUSIC, loudness, LOUDEST), 0.005, FADES);
