/*
 * Draws the glowing crescent that follows a blade during attacks. TRAILS lists for each attack
 * when crescents appear, and clipOf turns each list into a clip as long as the person's clip of
 * the same name. That name must exist in personClips, or building the figure fails.
 */
import type { Clip, Figure, Joint, Part } from '../figure';
import { pulse } from '../moments';
import { personClips } from '../person/clips';

/** The trail of a blade: when it shows, how it is turned, and how large. */
type Trail = readonly [time: number, turn: number, size?: number];

/**
 * A list may hold up to three trails, one for each joint. A negative size flips the crescent for a
 * stroke in the other direction.
 */
const TRAILS: Record<string, readonly Trail[]> = {
  m_attack_1_a: [[0.22, 0]],
  m_attack_2_a: [[0.2, -70, -1]],
  m_attack_3_a: [
    [0.28, 10],
    [0.46, 20, 1.1],
  ],
  m_attack_4_a: [[0.2, -30, 0.8]],
  m_attack_6_a: [[0.28, -10, 1.25]],
  m_attack_7_a: [
    [0.32, -60],
    [0.44, 60],
    [0.56, 180],
  ],
  m_attack_8_a: [[0.42, -20, 1.2]],
  m_attack_1_b: [[0.16, -20, 0.6]],
  m_attack_2_b: [[0.17, -20, 0.6]],
  m_attack_3_b: [
    [0.22, 30, 0.7],
    [0.42, 30, 0.8],
  ],
  m_attack_4_b: [[0.23, -70, -0.8]],
};
const SECONDS = 0.2;

/**
 * Three joints in one place let trails overlap in time: m_attack_7_a starts one every 0.12 s, and
 * each lasts 0.2 s.
 */
const joints: readonly Joint[] = [0, 1, 2].map((i) => ({ name: `trail${i}`, x: 40, y: -104 }));

function clipOf(seconds: number, trails: readonly Trail[]): Clip {
  return {
    seconds,
    pose: (time) =>
      Object.fromEntries(
        trails.map(([from, turn, size = 1], i) => {
          // Halfway, 0.1 s after the start, share is 0.5: the turn has advanced by 12 degrees and
          // the width is 0.86 + 0.11 = 0.97 of the size. Only the growth is clamped.
          const share = (time - from) / SECONDS;
          const wide = Math.abs(size) * (0.86 + 0.22 * Math.max(0, Math.min(1, share)));
          return [
            `trail${i}`,
            {
              alpha: pulse(time, from - 0.03, from + SECONDS),
              turn: turn + 24 * share,
              wide,
              high: wide * Math.sign(size),
            },
          ];
        }),
      ),
  };
}

/** The bright trail of a weapon. */
export function slash(color: string): Figure {
  const crescent =
    `<linearGradient id="trail" x1="0" y1="0" x2="0" y2="1"><stop offset="0" stop-color="${color}" stop-opacity="0"/><stop offset=".7" stop-color="${color}" stop-opacity=".85"/><stop offset="1" stop-color="#fff"/></linearGradient>` +
    '<path d="M-24 -228 C70 -234 146 -168 150 -92 C152 -54 142 -26 126 -6 C128 -70 94 -150 -24 -228 Z" fill="url(#trail)"/>';
  const parts: Part[] = joints.map(({ name }) => ({ name, on: name, svg: crescent, hidden: true }));
  return {
    joints,
    parts,
    clips: Object.fromEntries(
      Object.entries(TRAILS).map(([name, trails]) => [name, clipOf(personClips[name].seconds, trails)]),
    ),
    looksLeft: true,
  };
}
