/*
 * Builds a flying mount in one of six shapes, with a trail behind it and a shadow on the ground.
 * The kind selects a function that returns two drawings, which mount places on a skeleton common
 * to all kinds. Two hovering clips, one calm and one fast, are handed out under the names of the
 * rider's clips, so that rider and mount can be played by the same name. Heights are written
 * relative to DECK, which keeps drawings, joints and seat together if the deck is moved.
 */
import { circle, oval } from '../../art/draw';
import type { Clip, Figure, Joint, Part } from '../figure';
import { darker, INK, line, shade, shine, solid } from '../ink';
import { wave } from '../moments';
import { personClips } from '../person/clips';

/**
 * The trim colour has no effect on cloud and leaf, which are drawn from the main colour alone.
 */
export interface MountLooks {
  kind: 'sword' | 'cloud' | 'gourd' | 'leaf' | 'lotus' | 'scroll';
  color: string;
  trim: string;
}

/** The height of the rider's feet. */
const DECK = -58;

/**
 * The shadow's joint p_s stands alone on the ground, so it doesn't bob with the mount. Both seats
 * are children of "all" at its own pivot, so a tilt turns the rider about the feet without
 * shifting them sideways.
 */
const joints: readonly Joint[] = [
  { name: 'p_s', x: 0, y: 0 },
  { name: 'all', x: 0, y: DECK },
  { name: 'seat', parent: 'all', x: 0, y: DECK },
  { name: 'seat_nv', parent: 'all', x: 0, y: DECK },
  { name: 'p_smoke', parent: 'all', x: -110, y: DECK + 20 },
  { name: 'trail', parent: 'all', x: -86, y: DECK + 8, tip: [-140, DECK + 12], sway: { stiff: 80, damp: 5, hang: 0 } },
];

/**
 * Each function returns the body first and the trail second, as separate strings, because the
 * trail has to bend on its own bone. The record type requires an entry for each kind.
 */
const DRAWINGS: Record<MountLooks['kind'], (looks: MountLooks) => [body: string, trail: string]> = {
  // Blade, guard and grip overlap and are stacked in this order, so the guard hides the blunt end
  // of the blade. The ribbon that trails behind has a fixed red, whatever the looks are.
  sword: ({ color, trim }) => [
    solid(
      `M-70 ${DECK - 2} H84 Q116 ${DECK + 4} 134 ${DECK + 9} Q116 ${DECK + 14} 84 ${DECK + 20} H-70 Z`,
      color,
      shine(`M-80 ${DECK - 4} H140 V${DECK + 6} H-80 Z`, 0.5) + line(`M-60 ${DECK + 11} H104`, darker(color, 0.2), 2.4),
    ) +
      solid(`M-80 ${DECK - 12} q12 10 12 21 q0 11 -12 21 q-6 -10 -6 -21 q0 -11 6 -21 Z`, trim) +
      solid(
        `M-118 ${DECK + 3} h36 v12 h-36 q-7 -6 0 -12 Z`,
        '#5a4636',
        line(`M-110 ${DECK + 2} v14 M-102 ${DECK + 2} v14 M-94 ${DECK + 2} v14`, '#e9b84c', 2.4),
      ),
    solid(
      `M-116 ${DECK + 8} C-136 ${DECK + 4} -148 ${DECK + 14} -166 ${DECK + 10} L-160 ${DECK + 22} C-144 ${DECK + 26} -134 ${DECK + 18} -116 ${DECK + 16} Z`,
      '#c5523f',
      '',
      3,
    ),
  ],
  // The trail takes the body's colour, so that it reads as a wisp of the same cloud.
  cloud: ({ color }) => [
    solid(
      `M-84 ${DECK + 26} C-112 ${DECK + 22} -108 ${DECK - 2} -82 ${DECK + 2} C-78 ${DECK - 20} -44 ${DECK - 18} -36 ${DECK - 4} C-18 ${DECK - 14} 14 ${DECK - 16} 24 ${DECK - 2} C40 ${DECK - 18} 76 ${DECK - 14} 78 ${DECK + 4} C108 ${DECK + 2} 108 ${DECK + 28} 82 ${DECK + 28} C60 ${DECK + 46} 20 ${DECK + 38} 4 ${DECK + 34} C-24 ${DECK + 46} -64 ${DECK + 42} -84 ${DECK + 26} Z`,
      color,
      shade(`M-120 ${DECK + 18} Q0 ${DECK + 30} 120 ${DECK + 14} V${DECK + 60} H-120 Z`, 0.12) +
        line(`M-64 ${DECK + 12} q10 -12 22 -2 M34 ${DECK + 12} q12 -12 24 -2`, darker(color, 0.16), 4),
    ),
    solid(
      `M-96 ${DECK + 20} C-126 ${DECK + 10} -146 ${DECK + 26} -160 ${DECK + 18} C-152 ${DECK + 40} -118 ${DECK + 38} -94 ${DECK + 30} Z`,
      color,
      '',
      3,
    ),
  ],
  // The trim colours both the band around the waist and the trailing ribbon, while the stopper is
  // always brown.
  gourd: ({ color, trim }) => [
    solid(
      `M-92 ${DECK + 16} C-96 ${DECK - 8} -60 ${DECK - 10} -28 ${DECK - 4} C-12 ${DECK + 2} 6 ${DECK + 2} 20 ${DECK - 2} C56 ${DECK - 10} 92 ${DECK - 2} 92 ${DECK + 20} C92 ${DECK + 46} 54 ${DECK + 50} 24 ${DECK + 42} C8 ${DECK + 36} -10 ${DECK + 38} -26 ${DECK + 40} C-62 ${DECK + 46} -90 ${DECK + 40} -92 ${DECK + 16} Z`,
      color,
      shade(`M-110 ${DECK + 24} Q0 ${DECK + 34} 110 ${DECK + 20} V${DECK + 70} H-110 Z`) +
        shine(`M-70 ${DECK} Q-50 ${DECK - 4} -34 ${DECK + 2} L-36 ${DECK + 7} Q-54 ${DECK + 2} -70 ${DECK + 6} Z`, 0.5),
    ) +
      solid(`M-7 ${DECK} q8 20 0 38 h-12 q8 -18 0 -38 Z`, trim, '', 3) +
      solid(`M90 ${DECK + 12} h16 v14 h-16 Z`, '#8a5a33', '', 3),
    solid(
      `M-90 ${DECK + 14} C-112 ${DECK + 4} -126 ${DECK + 16} -146 ${DECK + 8} L-138 ${DECK + 24} C-122 ${DECK + 28} -108 ${DECK + 20} -90 ${DECK + 24} Z`,
      trim,
      '',
      3,
    ),
  ],
  // The trail is the stalk, an open line without an area to fill. Its outline comes from drawing
  // it twice: ink 10 wide below, colour 5 wide above, which leaves 2.5 of ink on each side.
  leaf: ({ color }) => [
    solid(
      `M-104 ${DECK + 2} C-60 ${DECK - 14} 40 ${DECK - 14} 122 ${DECK - 6} C92 ${DECK + 34} -40 ${DECK + 44} -104 ${DECK + 2} Z`,
      color,
      shade(`M-110 ${DECK + 14} Q0 ${DECK + 26} 110 ${DECK + 10} V${DECK + 60} H-110 Z`) +
        line(
          `M-98 ${DECK + 3} Q10 ${DECK + 14} 116 ${DECK - 4} M-40 ${DECK + 8} L-30 ${DECK - 8} M0 ${DECK + 10} L14 ${DECK - 9} M40 ${DECK + 7} L56 ${DECK - 8}`,
          darker(color, 0.22),
          3.4,
        ),
    ) +
      oval(78, DECK - 4, 8, 5, { fill: '#fff', opacity: 0.75 }) +
      circle(75, DECK - 5, 2, { fill: '#fff' }),
    line(`M-102 ${DECK + 3} C-122 ${DECK - 2} -128 ${DECK - 18} -142 ${DECK - 20}`, INK, 10) +
      line(`M-102 ${DECK + 3} C-122 ${DECK - 2} -128 ${DECK - 18} -142 ${DECK - 20}`, darker(color, 0.1), 5),
  ],
  // Built in layers: dark petals at the back, the disc the rider stands on, then the bright petals
  // in front of it.
  lotus: ({ color, trim }) => {
    // A petal that is symmetrical about x, with its base at DECK + 42. High counts upwards from
    // the deck, so 20 puts the tip at -78, and a negative value keeps it below the deck.
    const petal = (x: number, wide: number, high: number, tone: string): string =>
      solid(
        `M${x} ${DECK + 42} C${x - wide} ${DECK + 38} ${x - wide} ${DECK + 12} ${x} ${DECK - high} C${x + wide} ${DECK + 12} ${x + wide} ${DECK + 38} ${x} ${DECK + 42} Z`,
        tone,
        '',
        3,
      );
    const back = [-78, -40, 0, 40, 78].map((x) => petal(x, 34, 20, darker(color, 0.14))).join('');
    // Listed from the outside inwards, so that the inner petals overlap the outer ones. Only the
    // outermost pair rises above the deck, by 10; the others end 2 below it and leave the disc in
    // view.
    const front = [-96, 96, -58, 58, -20, 20].map((x) => petal(x, 32, Math.abs(x) > 90 ? 10 : -2, color)).join('');
    return [
      back +
        solid(`M-84 ${DECK + 2} Q0 ${DECK - 12} 84 ${DECK + 2} Q0 ${DECK + 16} -84 ${DECK + 2} Z`, trim, '', 3) +
        front +
        shine(
          `M-60 ${DECK + 16} Q-50 ${DECK + 8} -38 ${DECK + 14} L-42 ${DECK + 20} Q-50 ${DECK + 16} -56 ${DECK + 22} Z`,
          0.5,
        ),
      solid(
        `M-100 ${DECK + 22} C-124 ${DECK + 12} -140 ${DECK + 24} -156 ${DECK + 16} C-146 ${DECK + 36} -122 ${DECK + 38} -98 ${DECK + 32} Z`,
        trim,
        '',
        3,
      ),
    ];
  },
  // The rollers come after the sheet and cover its two ends.
  scroll: ({ color, trim }) => [
    solid(
      `M-96 ${DECK} Q-40 ${DECK - 10} 10 ${DECK} T104 ${DECK - 2} L98 ${DECK + 24} Q50 ${DECK + 34} 4 ${DECK + 24} T-100 ${DECK + 26} Z`,
      color,
      line(
        `M-76 ${DECK + 16} l16 -10 l14 8 l18 -12 l20 14 M24 ${DECK + 15} l14 -8 l16 9 l12 -6 l12 7`,
        darker(color, 0.34),
        3,
      ) +
        shine(
          `M-96 ${DECK} Q-40 ${DECK - 10} 10 ${DECK} T104 ${DECK - 2} L103 ${DECK + 3} Q50 ${DECK + 11} 8 ${DECK + 5} T-97 ${DECK + 5} Z`,
          0.45,
        ),
    ) +
      solid(`M-112 ${DECK - 10} h20 v46 h-20 q-8 -23 0 -46 Z`, trim, shine(`M-110 ${DECK - 6} h5 v38 h-5 Z`, 0.4)) +
      solid(`M98 ${DECK - 12} h20 q8 23 0 46 h-20 Z`, trim, shine(`M102 ${DECK - 8} h5 v38 h-5 Z`, 0.4)),
    solid(
      `M-112 ${DECK + 8} C-130 ${DECK + 2} -144 ${DECK + 14} -162 ${DECK + 8} L-156 ${DECK + 20} C-142 ${DECK + 26} -128 ${DECK + 18} -112 ${DECK + 18} Z`,
      '#c5523f',
      '',
      3,
    ),
  ],
};

/**
 * One rise and fall for each loop. The tilt runs with an offset of 0.2, so it doesn't peak
 * together with the height. Only "all" is posed: the seats go along as its children, and the trail
 * is left to its sway and the wind.
 */
const hover = (seconds: number, high: number, tilt: number, wind = 0): Clip => ({
  seconds,
  loop: true,
  wind,
  pose: (time) => ({ all: { y: high * wave(time / seconds), turn: tilt + 1.8 * wave(time / seconds, 0.2) } }),
});

const standing = hover(2.2, 5, 0);
/**
 * Quicker, tipped by 4 degrees, and with wind that streams the trail backwards.
 */
const flying = hover(1.2, 4, 4, 240);

/** A flying mount. The rider is attached to the bone "seat". */
export function mount(looks: MountLooks): Figure {
  const [body, trail] = DRAWINGS[looks.kind](looks);
  // The trail lies below the body, which hides the place where they join.
  const parts: Part[] = [
    { name: 'shadow', on: 'p_s', svg: oval(0, 2, 92, 11, { fill: '#2a1c3a', opacity: 0.15 }) },
    { name: 'trail', on: ['all', 'trail'], svg: trail },
    { name: 'mount', on: 'all', svg: body },
  ];
  // A name that contains "move" or "dash" gets the flying clip, and any other the standing one.
  // Names that occur twice do no harm, since both entries would hold the same clip. The length is
  // that of the hover, not of the rider's clip.
  const names = [...Object.keys(personClips), 'stand', 'move', 'a_1', 'a_2'];
  return {
    joints,
    parts,
    clips: Object.fromEntries(names.map((name) => [name, /move|dash/.test(name) ? flying : standing])),
    hooks: ['p_s', 'seat', 'seat_nv', 'p_smoke'],
    looksLeft: true,
  };
}
