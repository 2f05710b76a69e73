/*
 * Builds a horse, seen from the side and facing right, as a jointed figure with drawn parts and
 * timed movements. A movement gives a small set of changes to the resting stance, and `poseOf`
 * turns the result into angles and shifts for the joints. Joints and movements are the same for
 * all horses, and the looks affect only the drawing. The clip names come from `raceClips`, which
 * the rider uses too, so that one name fits both figures. The ground is at y = 0, and heights are
 * negative.
 */
import { circle, group, oval, type Picture, picture } from '../art/draw';
import type { Clip, Figure, Joint, Part, Pose } from '../rigs/figure';
import { hooksFor } from '../rigs/hooks';
import { darker, INK, lighter, line, round, shade, solid } from '../rigs/ink';
import { pulse, through, wave } from '../rigs/moments';

/**
 * The looks change colours and thickness but no joint, so each horse can use the same clips.
 * `cloth` colours the bridle as well as the saddle cloth.
 */
export interface HorseLooks {
  coat: string;
  mane: string;
  hoof: string;
  cloth: string;
  /** Thickness of the body; 1 is normal. */
  build: number;
  /** Long hair over the hooves. */
  feathers?: boolean;
  /** A white blaze on the face. */
  blaze?: boolean;
}

/**
 * The common `seat` is dropped because the horse has its own below, fixed to the body, so that a
 * rider there follows its bounce and pitch. Keeping both would give two joints one name.
 */
const hooks = hooksFor(190, 150).filter(({ name }) => name !== 'seat');
/**
 * Shared by the joints of mane and tail. `poseOf` sets no angle for the mane, so apart from
 * following the neck it moves only through this.
 */
const hair = { stiff: 120, damp: 7, hang: 0.15, air: 10 };
/**
 * The x of each leg, used for its joints, its drawing and its lift in `poseOf`, so a change here
 * moves all three together. The far legs stand 12 further right than the near ones, which keeps
 * them visible.
 */
const legs = { nearFront: 34, farFront: 46, nearBack: -48, farBack: -36 };
type Leg = keyof typeof legs;

/**
 * All positions are measured from the origin of the figure and not from the parent: `tail2` starts
 * at -92, -78, exactly the tip of `tail1`. The legs hang from `all` instead of `body`, so a
 * pitching body does not swing them around, and `poseOf` has to move them along itself.
 */
const joints: readonly Joint[] = [
  ...hooks,
  { name: 'all', x: 0, y: 0 },
  { name: 'sp_smoke', parent: 'all', x: -70, y: -8 },
  { name: 'sp_tx', parent: 'all', x: 0, y: -70 },
  { name: 'body', parent: 'all', x: -4, y: -76, tip: [20, -76] },
  { name: 'seat', parent: 'body', x: -10, y: -100 },
  { name: 'neck', parent: 'body', x: 40, y: -84, tip: [66, -128] },
  { name: 'head', parent: 'neck', x: 64, y: -126, tip: [104, -112] },
  { name: 'tongue', parent: 'head', x: 100, y: -98, tip: [124, -96] },
  { name: 'eyes', parent: 'head', x: 78, y: -126 },
  { name: 'lids', parent: 'head', x: 78, y: -126 },
  { name: 'mane1', parent: 'neck', x: 52, y: -132, tip: [20, -120], sway: hair },
  { name: 'mane2', parent: 'neck', x: 36, y: -106, tip: [2, -100], sway: hair },
  { name: 'tail1', parent: 'body', x: -62, y: -88, tip: [-92, -78], sway: hair },
  { name: 'tail2', parent: 'tail1', x: -92, y: -78, tip: [-118, -52], sway: hair },
  ...Object.entries(legs).flatMap(([name, x]): Joint[] => [
    { name, parent: 'all', x, y: -62, tip: [x, -32] },
    { name: `${name}Low`, parent: name, x, y: -31, tip: [x, -3] },
  ]),
];

/**
 * The order of the list is the order of painting: far legs before the body, near legs after it,
 * and the tongue before the head, which covers its root. Parts marked `hidden` are shown by a pose
 * and are left out of the portrait.
 */
function parts({ coat, mane, hoof, cloth, build, feathers, blaze }: HorseLooks): Part[] {
  const light = lighter(coat, 0.4);
  // One shape spans the upper and the lower joint, so the leg bends at the knee without a seam.
  // `dim` darkens fur, hoof and long hair alike, which sets the far legs back.
  const leg = (name: Leg, dim: number): Part => {
    const x = legs[name];
    const fur = darker(coat, dim);
    // Half the width of the leg at the top and below the knee. The strong horse, with a build of
    // 1.22, gets about 15.9 and 8.5.
    const [top, low] = [13 * build, 7 * build];
    return {
      name,
      on: [name, `${name}Low`],
      svg: solid(
        `M${x - top} -66 C${x - top} -46 ${x - low} -40 ${x - low} -30 L${x - low} -10 Q${x - low - 4} -2 ${x - low} 0 H${x + low + 6} Q${x + low + 6} -8 ${x + low} -12 L${x + low} -30 C${x + low} -42 ${x + top} -48 ${x + top} -66`,
        fur,
        `<path d="M${x - 24} -9 h48 v14 h-48 Z" fill="${darker(hoof, dim)}"/>` +
          (feathers
            ? `<path d="M${x - 24} -24 Q${x} -16 ${x + 24} -24 V-8 H${x - 24} Z" fill="${darker(light, dim)}"/>`
            : ''),
        3.2,
      ),
    };
  };
  // Only the lower outline of the body moves with the build. At x = -14 it lies at -48 for a build
  // of 1 and at about -40.5 for 1.22. The back stays in place, so saddle and seat fit every horse.
  const belly = 34 * build;
  return [
    {
      name: 'tail',
      on: ['body', 'tail1', 'tail2'],
      svg: solid(
        'M-56 -98 C-84 -106 -112 -92 -128 -64 C-130 -54 -128 -44 -122 -38 C-118 -50 -112 -56 -104 -58 C-108 -50 -106 -44 -102 -42 C-92 -62 -76 -74 -54 -78 Z',
        mane,
        line('M-62 -90 C-86 -94 -104 -80 -116 -60', lighter(mane, 0.35), 4),
      ),
    },
    leg('farBack', 0.2),
    leg('farFront', 0.2),
    {
      name: 'neck',
      on: ['body', 'neck', 'head'],
      svg: solid(
        'M14 -92 C30 -108 40 -136 56 -146 C70 -150 82 -140 82 -124 C72 -108 66 -84 54 -64 Z',
        coat,
        shade('M40 -60 C58 -84 66 -104 76 -118 L92 -110 L70 -50 Z', 0.1),
      ),
    },
    {
      name: 'body',
      on: 'body',
      svg: solid(
        `M-68 -78 C-70 -104 -48 -110 -26 -104 C-6 -100 14 -104 32 -106 C54 -104 62 -84 56 -68 C48 ${-76 + belly} 8 ${-80 + belly} -14 ${-82 + belly} C-40 ${-76 + belly} -64 ${-84 + belly} -68 -78 Z`,
        coat,
        oval(-4, -78 + belly, 50, 14, { fill: light }) + shade('M-80 -110 h22 C-66 -80 -56 -56 -40 -40 h-40 Z'),
      ),
    },
    {
      name: 'cloth',
      on: 'body',
      svg:
        solid(
          'M-34 -106 Q-10 -100 16 -106 L20 -72 Q-8 -62 -36 -72 Z',
          cloth,
          line('M-38 -77 Q-8 -67 22 -77', '#f6da92', 5),
          3.2,
        ) + solid('M-30 -108 Q-10 -100 12 -108 Q8 -98 -10 -97 Q-26 -98 -30 -108 Z', '#8a5a33', '', 3),
    },
    leg('nearBack', 0),
    leg('nearFront', 0),
    {
      name: 'mane',
      on: ['neck', 'mane1', 'mane2'],
      svg: solid(
        'M70 -152 C52 -160 36 -148 26 -136 C16 -138 6 -130 2 -122 C10 -122 14 -118 16 -114 C6 -114 -4 -106 -6 -96 C6 -98 20 -94 30 -88 C44 -100 50 -126 68 -140 Z',
        mane,
        line('M58 -148 C40 -146 34 -128 20 -118 M40 -120 C32 -106 18 -102 6 -102', lighter(mane, 0.35), 3.6),
      ),
    },
    {
      name: 'tongue',
      on: ['head', 'tongue'],
      hidden: true,
      svg: solid(
        'M90 -104 Q112 -108 132 -100 Q142 -94 132 -88 Q110 -86 92 -94 Z',
        '#f0808c',
        line('M98 -98 Q116 -99 128 -95', '#c5526a', 2.6),
        3,
      ),
    },
    {
      name: 'head',
      on: 'head',
      svg:
        solid(
          'M58 -146 C56 -160 60 -168 66 -172 C74 -164 76 -154 74 -144 Z',
          coat,
          '<path d="M63 -148 C62 -158 64 -163 67 -166 C70 -158 71 -152 70 -146 Z" fill="#f3b8a8"/>',
          3,
        ) +
        solid(
          'M50 -130 C52 -148 68 -152 82 -146 C96 -140 112 -128 120 -114 C124 -104 118 -94 106 -94 C92 -92 78 -98 68 -104 C58 -110 50 -118 50 -130 Z',
          coat,
          `<path d="M100 -136 C120 -126 130 -106 118 -90 L96 -88 C94 -104 96 -118 100 -136 Z" fill="${light}"/>` +
            (blaze ? '<path d="M76 -150 Q98 -138 112 -120 L106 -116 Q92 -132 72 -142 Z" fill="#fffaf0"/>' : '') +
            oval(62, -112, 9, 6, { fill: '#f0806c', opacity: 0.35 }),
        ) +
        oval(113, -110, 2.6, 3.6, { fill: INK }) +
        line('M102 -98 Q110 -96 115 -101', INK, 3),
    },
    {
      name: 'eyes',
      on: 'eyes',
      svg:
        oval(80, -124, 7, 9.5, { fill: INK }) +
        circle(82.6, -128, 2.8, { fill: '#fff' }) +
        circle(78, -119, 1.4, { fill: '#fff', opacity: 0.8 }),
    },
    { name: 'lids', on: 'lids', hidden: true, svg: line('M72 -122 Q80 -115 88 -122', INK, 4) },
    {
      name: 'bridle',
      on: 'head',
      svg:
        line('M58 -144 Q70 -120 64 -104 M96 -140 Q92 -116 96 -96 M66 -112 Q82 -112 95 -106', cloth, 4.4) +
        solid(round(95, -106, 4), '#f0c04a', '', 2.4),
    },
  ];
}

/**
 * The neutral stance, from which loops and single acts start. `eyes` runs from 0, closed, to 1,
 * open, and `stretch` is the height as a share of the normal one.
 */
const rest = {
  x: 0,
  y: 0,
  pitch: 0,
  neck: 0,
  nod: 0,
  eyes: 1,
  tongue: 0,
  tail: 0,
  stretch: 1,
  /** Angles of the legs (negative: forwards), and bend of each knee. */
  nearFront: 0,
  farFront: 0,
  nearBack: 0,
  farBack: 0,
  nearFrontLow: 0,
  farFrontLow: 0,
  nearBackLow: 0,
  farBackLow: 0,
};
/**
 * Taken from `rest`, so a new value needs its neutral setting there, and it has no effect until
 * `poseOf` uses it.
 */
type Stance = typeof rest;
type Change = Partial<Stance>;

function poseOf(s: Stance): Pose {
  // The legs are not children of the body, so each one is raised or lowered to where the pitch
  // takes its root. At a pitch of 20 the slope is 0.342: the near front leg sinks by 34 * 0.342 =
  // 11.6 and the near back leg rises by 16.4.
  const slope = Math.sin((s.pitch * Math.PI) / 180);
  // The lower joint gets only its bend, because it already follows the upper one. Shifting it too
  // would pull the leg apart.
  const leg = (name: Leg): Pose => ({
    [name]: { turn: s[name], x: s.x, y: s.y + slope * legs[name] },
    [`${name}Low`]: { turn: s[`${name}Low`] },
  });
  // Eyes and lids swap at one limit, so exactly one of them is visible, even while a value between
  // 0 and 1 passes through.
  const isAwake = s.eyes > 0.5;
  // The width goes against the height to keep the volume: a stretch of 0.94 widens the horse by
  // about 3%. The neck takes back half of the pitch, so the head stays steadier than the body. The
  // tongue never gets narrower than 0.05, which keeps its scale above zero.
  return {
    all: { high: s.stretch, wide: 1 / Math.sqrt(s.stretch) },
    body: { x: s.x, y: s.y, turn: s.pitch },
    neck: { turn: s.neck - s.pitch * 0.5 },
    head: { turn: s.nod },
    eyes: { alpha: isAwake ? 1 : 0 },
    lids: { alpha: isAwake ? 0 : 1 },
    tongue: { alpha: s.tongue > 0 ? 1 : 0, wide: Math.max(0.05, s.tongue), turn: 4 * s.tongue },
    tail1: { turn: s.tail },
    tail2: { turn: s.tail * 0.6 },
    ...leg('nearFront'),
    ...leg('farFront'),
    ...leg('nearBack'),
    ...leg('farBack'),
  };
}

/**
 * `stance` receives the share of the loop that has passed, not seconds. It must give the same at 0
 * and at 1, or the horse jumps at each repeat.
 */
const loop = (seconds: number, stance: (turn: number) => Change, wind = 0): Clip => ({
  seconds,
  loop: true,
  wind,
  // The changes come after `rest` to override it, and values they don't name stay neutral.
  pose: (time) => poseOf({ ...rest, ...stance(time / seconds) }),
});
const act = (seconds: number, moments: readonly (readonly [number, Change])[], wind = 0): Clip => {
  // Prepared once for the clip, so each frame only reads the stance at its time.
  const stance = through(rest, seconds, moments);
  return { seconds, wind, pose: (time) => poseOf(stance(time)) };
};

/** A leg of a gallop. It swings back on the ground, and comes forward with a bent knee. */
const stride = (name: Leg, turn: number, wide: number, bend: number): Change => {
  // The legs run ahead by up to 0.58, so the sum can pass 1, while the limits of the knee bend
  // below lie within one turn. A turn of 0.7 + 0.46 = 1.16 becomes 0.16.
  const at = turn - Math.floor(turn);
  return { [name]: wide * wave(at), [`${name}Low`]: bend * pulse(at, 0.28, 0.82) };
};

/**
 * The front pair starts at 0 and 0.14 and the back pair at 0.46 and 0.58, so the pairs work nearly
 * half a turn apart. The back legs swing a little less: 42 becomes about 38.6.
 */
const gallop = (turn: number, wide: number): Change => ({
  y: -7 - 7 * wave(turn, 0.1),
  pitch: 5 * wave(turn, 0.32),
  neck: 14 + 6 * wave(turn, 0.5),
  nod: -6 + 4 * wave(turn, 0.6),
  tail: 18,
  ...stride('nearFront', turn, wide, 70),
  ...stride('farFront', turn + 0.14, wide, 70),
  ...stride('nearBack', turn + 0.46, wide * 0.92, 58),
  ...stride('farBack', turn + 0.58, wide * 0.92, 58),
});

/**
 * The base of standing, pawing and tossing, which spread it first and then replace single values.
 * The tail swings at double pace, a whole number, so that the loop still closes. The blink takes
 * 0.07 of the loop, about 0.17 seconds when standing.
 */
const breathe = (turn: number): Change => ({
  stretch: 1 + 0.012 * wave(turn),
  neck: 2 * wave(turn, 0.1),
  nod: 3 * wave(turn, 0.2),
  tail: 10 * wave(turn * 2),
  eyes: 1 - pulse(turn, 0.66, 0.73),
});

/**
 * Used for two moments of the jump. The second keeps the height, the neck and the thighs of the
 * back legs and replaces the rest, so a change of those here affects both.
 */
const leap: Change = {
  y: -52,
  pitch: -14,
  neck: 8,
  nearFront: -58,
  farFront: -46,
  nearFrontLow: 70,
  farFrontLow: 60,
  nearBack: 48,
  farBack: 40,
};

/**
 * Apart from `paw`, the lengths equal those of the rider's moves, so the two stay in step, and a
 * new length must be set in both places. `fast` replaces the waves of neck and head by fixed
 * angles, which holds the head still.
 */
const moves = {
  stand: loop(2.4, breathe),
  // Paws the ground.
  paw: loop(2, (turn) => ({
    ...breathe(turn),
    nod: 8,
    nearFront: -26 * pulse(turn, 0.2, 0.5),
    nearFrontLow: 50 * pulse(turn, 0.15, 0.5),
  })),
  // Tosses its head.
  toss: loop(2.2, (turn) => ({
    ...breathe(turn),
    neck: -16 * pulse(turn, 0.3, 0.6) + 6 * pulse(turn, 0.55, 0.8),
    nod: -14 * pulse(turn, 0.35, 0.65),
  })),
  run: loop(0.44, (turn) => gallop(turn, 42), 160),
  fast: loop(0.32, (turn) => ({ ...gallop(turn, 52), neck: 24, nod: -14 }), 320),
  jump: act(
    0.9,
    [
      [0.1, { y: 6, pitch: 8, nearFront: -20, farFront: -14, nearBack: -20, farBack: -14 }],
      [0.34, leap],
      [
        0.56,
        {
          ...leap,
          pitch: 8,
          nearFront: -30,
          farFront: -22,
          nearFrontLow: 10,
          farFrontLow: 10,
          nearBackLow: 60,
          farBackLow: 50,
        },
      ],
      [0.74, { y: 6, pitch: 10, nearFront: 20, farFront: 10, nearBack: 20, nearBackLow: 50, stretch: 0.94 }],
    ],
    160,
  ),
  trip: act(
    1.1,
    [
      [
        0.12,
        {
          y: 12,
          pitch: 20,
          neck: 26,
          eyes: 0,
          nearFront: 36,
          farFront: -52,
          nearFrontLow: 60,
          nearBack: 30,
          farBack: -20,
          tail: 40,
        },
      ],
      [
        0.34,
        {
          y: 18,
          x: 10,
          pitch: 24,
          neck: 34,
          nod: 10,
          eyes: 0,
          nearFront: 50,
          farFront: 44,
          nearFrontLow: 80,
          farFrontLow: 80,
          nearBack: -34,
          farBack: 36,
        },
      ],
      [0.6, { y: 4, pitch: -8, neck: -12, eyes: 0, nearFront: -40, farFront: 20, nearBack: 20, farBack: -26 }],
      [0.84, { y: -4, neck: 10, nearFront: -20, farFront: 30, nearBack: 30, farBack: -20 }],
    ],
    80,
  ),
};

const withTongue = (clip: Clip, tongue: (time: number) => number): Clip => ({
  ...clip,
  // The order matters: the pose of the clip has a hidden tongue of its own, which this entry must
  // replace.
  pose: (time) => ({ ...clip.pose(time), ...tonguePose(tongue(time)) }),
});
/**
 * `out` goes from 0, hidden, to 1, fully out at 1.4 times the drawn length. Halfway gives 0.7 and
 * a turn of 2.5.
 */
const tonguePose = (out: number): Pose => ({
  tongue: { alpha: out > 0 ? 1 : 0, wide: Math.max(0.05, 1.4 * out), turn: 5 * out },
});
const { stand, paw, toss, run, fast, jump, trip } = moves;
/**
 * The legs keep running. Only the repeat is off, because the tongue goes out or in just once.
 */
const still = { ...run, loop: false };

/**
 * Gives horse and rider the same clip names, and the type demands every move from both. The three
 * tongue clips are, in order, the start, the part that can repeat, and the end.
 */
export const raceClips = <Move>(clips: Record<keyof typeof moves, Move>, tongue: [Move, Move, Move]) => ({
  m_stand_1: clips.stand,
  m_stand_2: clips.paw,
  m_stand_3: clips.toss,
  m_move_1: clips.run,
  m_move_2: clips.fast,
  m_move_3_1: tongue[0],
  m_move_3_2: tongue[1],
  m_move_3_3: tongue[2],
  jump: clips.jump,
  trip: clips.trip,
});

/**
 * The three tongue clips join without a jump: the first ends at 1, the second holds 1, and the
 * last goes from 1 back to 0. `seat` must be named among the hooks again because it was filtered
 * out of the common ones.
 */
export const horse = (looks: HorseLooks): Figure => ({
  joints,
  parts: parts(looks),
  clips: raceClips({ stand, paw, toss, run, fast, jump, trip }, [
    withTongue(still, (time) => time / still.seconds),
    withTongue(run, () => 1),
    withTongue(still, (time) => 1 - time / still.seconds),
  ]),
  hooks: [...hooks.map(({ name }) => name), 'seat', 'sp_smoke', 'sp_tx'],
  fine: 1.3,
});

/** Colours of the fast, the average and the strong horse. */
export const horseLooks: readonly HorseLooks[] = [
  { coat: '#f7f1e4', mane: '#8fb4dc', hoof: '#5a6a80', cloth: '#3f7fb4', build: 0.86, blaze: true },
  { coat: '#c9683f', mane: '#4a2c24', hoof: '#3f2c28', cloth: '#e0a030', build: 1, blaze: true },
  { coat: '#6d5a58', mane: '#2f2a30', hoof: '#e6d6b8', cloth: '#3e8e7e', build: 1.22, feathers: true },
];

/** Picture of a standing horse. */
export const portrait = (name: string, looks: HorseLooks): Picture =>
  picture(
    name,
    280,
    200,
    group(
      'translate(136 186)',
      ...parts(looks)
        .filter(({ hidden }) => !hidden)
        .map(({ svg }) => svg),
    ),
  );
