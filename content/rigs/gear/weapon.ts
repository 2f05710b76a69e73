/*
 * Draws a hand weapon of one of nine kinds and gives it clips to match those of the person who
 * holds it. In those clips the weapon itself stays still, and only the tassel of a sword or spear
 * can swing. A few names are replaced by a clip that displays the weapon upright on its own. The
 * clips are shared by all weapons; the drawing and the tassel depend on the looks.
 */
import { circle } from '../../art/draw';
import type { Clip, Figure, Part } from '../figure';
import { darker, INK, lighter, line, round, shine, solid } from '../ink';
import { wave } from '../moments';
import { personClips } from '../person/clips';

/**
 * The colour names fit the sword best. For the staff, blade colours the orb; for the bow, the
 * limbs; for the fan, hilt is the band along the rim. The torch ignores blade, as its flame has
 * fixed colours.
 */
export interface WeaponLooks {
  kind: 'sword' | 'saber' | 'spear' | 'staff' | 'bow' | 'fan' | 'gloves' | 'shovel' | 'torch';
  blade: string;
  hilt: string;
}

/** The weapon is held at 0, 0 and points forwards. */
const DRAWINGS: Record<WeaponLooks['kind'], (looks: WeaponLooks) => string> = {
  // The origin is inside the grip, between pommel and guard, so the weapon turns about the hand.
  // Later pieces cover earlier ones: the guard hides the start of the blade.
  sword: ({ blade, hilt }) =>
    solid(
      'M14 -7 H104 Q120 -4 128 0 Q120 4 104 7 H14 Z',
      blade,
      shine('M14 -7 H130 V-1 H14 Z', 0.55) + line('M20 1 H112', darker(blade, 0.2), 2),
      3.2,
    ) +
    solid('M8 -17 Q16 -8 16 0 Q16 8 8 17 Q4 8 4 0 Q4 -8 8 -17 Z', '#e9b84c', '', 3) +
    solid('M-18 -4.500 H6 V4.500 H-18 Z', hilt, line('M-12 -6 V6 M-6 -6 V6 M0 -6 V6', darker(hilt), 2), 3) +
    solid(round(-20, 0, 5.5), '#e9b84c', '', 2.8),
  saber: ({ blade, hilt }) =>
    solid(
      'M12 -7 C50 -12 96 -22 126 -24 C118 -6 96 10 62 13 C40 14 24 12 12 9 Z',
      blade,
      shine('M12 -8 C50 -13 96 -24 130 -26 L120 -18 C90 -12 50 -4 12 -2 Z', 0.55),
      3.2,
    ) +
    solid('M4 -14 h9 v28 h-9 Z', '#e9b84c', '', 3) +
    solid('M-22 -5 H6 V5 H-22 Q-28 0 -22 -5 Z', hilt, line('M-15 -6 V6 M-8 -6 V6 M-1 -6 V6', darker(hilt), 2), 3),
  spear: ({ blade, hilt }) =>
    solid('M-60 -3.500 H96 V3.500 H-60 Z', hilt, '', 3) +
    solid('M94 -12 Q126 -8 142 0 Q126 8 94 12 Q102 0 94 -12 Z', blade, shine('M94 -12 H144 V-1 H94 Z', 0.5), 3.2) +
    solid('M84 -7 h12 v14 h-12 Z', '#c5523f', '', 3),
  // The five ribs are one line turned by -40 to 40 degrees about 4, 0, the point where the fan's
  // edges meet. The round pin is drawn last and covers that point.
  fan: ({ blade, hilt }) =>
    solid(
      'M4 0 L58 -62 Q92 -34 92 0 Q92 34 58 62 Z',
      blade,
      `${[-40, -20, 0, 20, 40]
        .map(
          (turn) =>
            `<path d="M4 0 H100" stroke="${darker(blade, 0.22)}" stroke-width="2.4" transform="rotate(${turn} 4 0)"/>`,
        )
        .join('')}<path d="M58 -62 Q92 -34 92 0 Q92 34 58 62 L52 54 Q80 28 80 0 Q80 -28 52 -54 Z" fill="${hilt}"/>`,
      3.2,
    ) + solid(round(2, 0, 6), '#e9b84c', '', 2.8),
  staff: ({ blade, hilt }) =>
    solid('M-74 -4 H92 V4 H-74 Z', hilt, line('M-66 -2 H86', '#ffffff66', 2), 3) +
    solid('M88 -9 C100 -26 128 -22 130 0 C128 22 100 26 88 9 Z', '#e9b84c', '', 3) +
    solid(round(110, 0, 9), blade, shine('M98 -10 H112 V0 H98 Z', 0.6), 2.8) +
    solid('M-80 -6.5 h10 v13 h-10 Z', '#e9b84c', '', 2.8),
  // The string comes first, so that limbs and grip lie over it. The arrow is part of the drawing
  // and therefore visible in all clips.
  bow: ({ blade, hilt }) =>
    line('M-22 -84 L-22 84', '#fffaf0', 2.4) +
    solid(
      'M-26 -90 C-10 -74 2 -46 8 -14 H16 C12 -52 0 -80 -20 -94 Z M-26 90 C-10 74 2 46 8 14 H16 C12 52 0 80 -20 94 Z',
      blade,
      '',
      3.2,
    ) +
    solid('M3 -17 h14 v34 h-14 Z', hilt, line('M2 -8 h16 M2 0 h16 M2 8 h16', darker(hilt), 2), 3) +
    line('M-22 0 H84', '#8a5a33', 4) +
    solid('M82 -7 L102 0 L82 7 Z', '#dfe8ee', '', 2.8),
  gloves: ({ blade, hilt }) =>
    solid(
      'M-12 -13 H8 Q17 -12 16 0 Q17 12 8 13 H-12 Z',
      blade,
      line('M10 -7 H2 M11 0 H2 M10 7 H2', darker(blade), 2.6),
      3.2,
    ) + solid('M-19 -14 h9 v28 h-9 Z', hilt, '', 3),
  shovel: ({ blade, hilt }) =>
    solid('M-40 -3.500 H62 V3.500 H-40 Z', hilt, '', 3) +
    solid('M60 -16 H86 Q108 -10 112 0 Q108 10 86 16 H60 Z', blade, shine('M60 -16 H114 V-4 H60 Z', 0.4), 3.2) +
    solid('M-48 -11 h9 v22 h-9 Z', hilt, '', 3),
  // Unlike the others, it is drawn upright, with the flame above the hand.
  torch: ({ hilt }) =>
    solid('M-6 -26 h12 v40 q-6 4 -12 0 Z', hilt, '', 3) +
    solid(
      'M0 -76 C18 -58 20 -44 14 -32 Q0 -22 -14 -32 C-22 -46 -8 -50 0 -76 Z',
      '#f2a03d',
      `<path d="M1 -58 C10 -46 10 -38 6 -32 Q0 -28 -6 -32 C-10 -40 -2 -44 1 -58 Z" fill="#ffe28a"/>`,
      3,
    ),
};

/**
 * An empty pose leaves each bone at rest. The clip still keeps its length, so it lasts as long as
 * that of the person.
 */
const still = (seconds: number): Clip => ({ seconds, loop: true, pose: () => ({}) });

/** If it is shown alone, the weapon is upright and sways. */
const shown: Clip = {
  seconds: 2,
  loop: true,
  // A turn of -90 makes the forward-pointing weapon point up, and the sway goes 5 degrees around
  // that. The shift of -60 lifts it off the ground line.
  pose: (time) => ({ all: { turn: -90 + 5 * wave(time / 2), y: -60 + 6 * wave(time / 2, 0.2) } }),
};

/**
 * The order matters: the names below replace any still clip of the same name that was copied from
 * the person.
 */
const clips = {
  ...Object.fromEntries(Object.entries(personClips).map(([name, { seconds }]) => [name, still(seconds)])),
  stand: shown,
  m_stand: shown,
  a_1: shown,
  a_2: shown,
};

export const weapon = (looks: WeaponLooks): Figure => {
  const parts: Part[] = [{ name: 'weapon', on: 'all', svg: DRAWINGS[looks.kind](looks) }];
  // Added after the weapon, so the tassel hangs in front of it. It is bent between "all" and its
  // own bone, which keeps the knot at the hilt while the end swings.
  if (looks.kind === 'sword' || looks.kind === 'spear')
    parts.push({
      name: 'tassel',
      on: ['all', 'tassel'],
      svg:
        line('M-22 2 L-26 14', '#c5523f', 3) +
        solid('M-30 12 h8 l3 22 q-7 4 -14 0 Z', '#c5523f', line('M-26 16 V34', darker('#c5523f'), 2), 2.6) +
        circle(-26, 12, 3.4, { fill: lighter('#e9b84c', 0.2), stroke: INK, strokeWidth: 2 }),
    });
  // The tassel's joint exists for each kind, even where no part uses it, so the skeleton is the
  // same for all weapons.
  return {
    joints: [
      { name: 'all', x: 0, y: 0 },
      { name: 'tassel', parent: 'all', x: -24, y: 2, tip: [-26, 34], sway: { stiff: 60, damp: 4, hang: 0 } },
    ],
    parts,
    clips,
    looksLeft: true,
  };
};
