/*
 * Draws an icon and a banner for each of six scenes, and one item picture. A scene is plain data:
 * names, colours and two SVG strings, which draw clips and frames. Many pieces are finished
 * pictures of other folders; put centres such a picture on a point, so its x and y mean the middle
 * and not a corner. Strings are joined from back to front, since later shapes cover earlier ones.
 */
import { box, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { cloud } from '../art/scenes/land';
import { weapons } from '../exorcise/art';
import { heroPathThings } from '../heroRoad/art';
import { heads } from '../relativeNetwork/art';
import { fighters, knives } from '../rotateKnife/art';
import { enemies, heroes, stones } from '../soldierDefense/art';

/** Puts a finished picture into another one. */
const put = ({ svg, width, height }: Picture, x: number, y: number, size = 1, turn = 0): string =>
  group(`translate(${x} ${y}) rotate(${turn}) scale(${size}) translate(${-width / 2} ${-height / 2})`, svg);

/**
 * The sign lies on a ground that draw paints from the tones. The view gets no ground, so it has to
 * fill its whole area itself and bring the def of the gradient it uses.
 */
interface Scene {
  icon: string;
  banner: string;
  /** Colours of the icon from top to bottom. */
  tones: readonly [string, string];
  /** Drawn in 112 × 112. */
  sign: string;
  /** Drawn in 584 × 300. */
  view: string;
}

/**
 * Light on the upper half of an icon, laid over the sign. Its arc tops out near y 17, inside the
 * clip circle, which begins at y 10.
 */
const gleam = path('M16 46 A42 42 0 0 1 96 46 Q56 30 16 46 Z', { fill: '#fff', opacity: 0.28 });

/**
 * The index goes into the id of the clip path, which keeps the scenes apart. The icon and the
 * banner of one scene share the id; each calls cut once, so neither picture defines it twice.
 */
const draw = ({ icon, banner, tones, sign, view }: Scene, i: number): Picture[] => {
  // The paint refers to the gradient that the def defines, so both have to end up in the same
  // picture.
  const ground = fade(...tones);
  const clip = `hub${i}`;
  const cut = (shape: string, content: string): string =>
    `<clipPath id="${clip}">${shape}</clipPath><g clip-path="url(#${clip})">${content}</g>`;
  // Three discs make the edge of the icon. The shadow reaches down to y 60 + 50 = 110 and the
  // brown disc to 55 + 51 = 106, so a strip of 4 shows below. The brown disc is 2 wider than the
  // cream one, and the clip at radius 45 leaves 4 of the cream as a rim.
  return [
    picture(icon, 112, 112, [
      ground.def,
      circle(56, 60, 50, { fill: '#2a1c3a', opacity: 0.2 }),
      circle(56, 55, 51, { fill: '#a26f1d' }),
      circle(56, 55, 49, { fill: '#fff6dc' }),
      cut(circle(56, 55, 45), box(0, 0, 112, 112, 0, { fill: ground.paint }) + sign + gleam),
    ]),
    picture(banner, 584, 300, [
      cut(box(0, 0, 584, 300, 18), view),
      box(2, 2, 580, 296, 17, { fill: 'none', stroke: '#cdb98f', strokeWidth: 4 }),
    ]),
  ];
};

/**
 * Grounds of the banners, made once and shared by name. A view that fills with the paint of one
 * also starts with its def.
 */
const sand = fade('#f3d9a6', '#d9b27a');
const violet = fade('#5a5592', '#a98cc0', '#e0b8d4');
/**
 * The dots over this ground are spread by remainders instead of random numbers, so each run draws
 * the same picture: dot 5 lies at x 685 % 584 = 101 and y 355 % 300 = 55.
 */
const autumn = fade('#d9a078', '#b87650');
/**
 * The road in front of this ground is one line drawn twice, 34 wide in a dark tone and 24 wide in
 * a light one, which leaves an edge of 5 on both sides. The isles come afterwards and hide its
 * ends and its bend.
 */
const abyss = fade('#7a6ac0', '#4a3a8e');
/**
 * The weapons here fly ahead of coloured streaks. The third streak runs from x 532 to 652 and is
 * cut at the edge of the banner by the clip.
 */
const night = fade('#16204a', '#33427a');

/** Knives in a ring around a fighter. */
const ring = (x: number, y: number, size: number, fighter: number, knife: number, count: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    ...Array.from({ length: count }, (_, i) => group(`rotate(${(i * 360) / count})`, put(knives[knife], 0, -84, 0.8))),
    put(fighters[fighter], 0, 0, 0.95),
  );
/**
 * The origin is the middle of the grass, so things can be put on it by nearly the same
 * coordinates. The rock hangs 112 below that: in the icon, at y 74 and half size, its tip would
 * lie at 130 and is cut off by the clip circle.
 */
const isle = (x: number, y: number, size: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M-84 6 C-74 60 -30 74 -4 112 C24 82 70 56 84 6 Z', { fill: '#8a6a8e' }),
    oval(0, 7, 84, 44, { fill: '#6f9a3e' }),
    oval(0, 0, 84, 44, { fill: '#a6d05c' }),
  );
/**
 * The origin is the middle of the tile. That lets the lines of a net run to the same points, with
 * the tiles drawn afterwards to cover their ends.
 */
const plate = (x: number, y: number, head: number, size = 1): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    box(-48, -48, 96, 96, 18, { fill: '#fffdf8', stroke: '#8f7fc0', strokeWidth: 5 }),
    put(heads[head], 0, 2, 0.94),
  );

const dusk = fade('#5a4a86', '#d98a7a', '#f0c07a');
/**
 * The place in this list gives the number of the clip path and the order of the finished pictures.
 * Where things stand in a row, their coordinates grow with the index: the heroes with i * 58 start
 * at x 60 and reach 234, and i % 2 moves every second one down by 8 so that the row looks less
 * stiff.
 */
const scenes: readonly Scene[] = [
  {
    icon: 'minigame_bt_xianzongmiyun',
    banner: 'minigame_banner_xianzongmiyun',
    tones: ['#8f7fc0', '#c59ac0'],
    sign:
      stroke('M34 40 L78 40 L56 78 Z', '#ffd9a0', 5) +
      plate(32, 42, 1, 0.4) +
      plate(80, 42, 3, 0.4) +
      plate(56, 80, 4, 0.4),
    view:
      violet.def +
      box(0, 0, 584, 300, 0, { fill: violet.paint }) +
      circle(470, 74, 40, { fill: '#fff2dc', opacity: 0.9 }) +
      cloud(120, 90, 0.7, 0.5, '#fdeefa', '#d9b8dc') +
      cloud(430, 270, 1, 0.6, '#fdeefa', '#d9b8dc') +
      stroke('M110 160 L250 80 L400 150 L510 200 M250 80 L250 220 L400 150', '#ffd9a0', 7) +
      [
        [110, 160, 1],
        [250, 80, 0],
        [400, 150, 3],
        [510, 212, 4],
        [250, 226, 2],
      ]
        .map(([x, y, head]) => plate(x, y, head, 0.92))
        .join(''),
  },
  {
    icon: 'minigame_bt_xuanzhuandaofeng',
    banner: 'minigame_banner_xuanzhuandaofeng',
    tones: ['#e0a070', '#a8583a'],
    sign: ring(56, 56, 0.42, 0, 0, 7),
    view:
      autumn.def +
      box(0, 0, 584, 300, 0, { fill: autumn.paint }) +
      Array.from({ length: 18 }, (_, i) =>
        circle((i * 137) % 584, (i * 71) % 300, 7 + (i % 3) * 3, {
          fill: ['#d2482c', '#e8752c', '#f0a03c'][i % 3],
          opacity: 0.7,
        }),
      ).join('') +
      ring(170, 156, 1, 0, 0, 9) +
      ring(446, 140, 0.9, 6, 1, 7),
  },
  {
    icon: 'minigame_bt_heropath',
    banner: 'minigame_banner_heropath',
    tones: ['#8a7ad0', '#4a3a8e'],
    sign: isle(56, 74, 0.5) + put(heroPathThings.sword, 56, 48, 0.8, 20),
    view:
      abyss.def +
      box(0, 0, 584, 300, 0, { fill: abyss.paint }) +
      cloud(300, 60, 0.8, 0.35, '#e6dcff', '#b8a8ec') +
      stroke('M120 200 L300 150 L470 200', '#c8935a', 34) +
      stroke('M120 200 L300 150 L470 200', '#e3b47a', 24, { strokeDasharray: '12 4', strokeLinecap: 'butt' }) +
      isle(110, 200, 1.1) +
      isle(300, 146, 0.9) +
      isle(480, 196, 1.1) +
      put(heroes[5], 104, 162, 1.1) +
      put(heroPathThings.chest, 300, 118, 0.9) +
      put(enemies[1], 482, 150, 1.5),
  },
  {
    icon: 'cywd_bt_chuyaoweidao',
    banner: 'minigame_banner_chuyaoweidao',
    tones: ['#2a3a78', '#121a3c'],
    sign:
      circle(80, 30, 12, { fill: '#fff0c8' }) + put(weapons[2], 42, 58, 0.74, -24) + put(weapons[0], 68, 62, 0.74, 24),
    view:
      night.def +
      box(0, 0, 584, 300, 0, { fill: night.paint }) +
      circle(500, 62, 36, { fill: '#fff0c8' }) +
      path('M0 170 H584 V262 H0 Z', { fill: '#67759f' }) +
      path('M0 170 H584 M0 216 H584 M0 262 H584', { fill: 'none', stroke: '#4a5780', strokeWidth: 5 }) +
      [0, 2, 3].map((enemy, i) => put(enemies[enemy], 60 + i * 84, 186, 1.1)).join('') +
      [1, 0, 3]
        .map(
          (weapon, i) =>
            stroke(`M${400 + i * 66} 214 H${520 + i * 66}`, ['#6ac4ee', '#f0b43c', '#ff8a70'][i], 8, { opacity: 0.6 }) +
            put(weapons[weapon], 360 + i * 74, 214, 0.8, -90),
        )
        .join(''),
  },
  {
    icon: 'minigame_bt_shenbingxiaojing',
    banner: 'minigame_banner_shenbingxiaojiang',
    tones: ['#f6deb0', '#c98a4a'],
    sign:
      path('M0 70 Q56 54 112 70 V112 H0 Z', { fill: '#8f2f28' }) +
      put(heroes[1], 56, 50, 0.86) +
      put(stones[0], 30, 92, 0.36) +
      put(stones[2], 82, 92, 0.36),
    view:
      sand.def +
      box(0, 0, 584, 300, 0, { fill: sand.paint }) +
      path('M-10 120 Q290 60 600 118 V214 Q290 150 -10 212 Z', { fill: '#a2703f' }) +
      path('M-10 130 Q290 70 600 128 V204 Q290 140 -10 202 Z', { fill: '#f6deb0' }) +
      [1, 3, 5, 7].map((hero, i) => put(heroes[hero], 60 + i * 58, 138 - i * 7 + (i % 2) * 8, 1)).join('') +
      enemies.map((enemy, i) => put(enemy, 372 + i * 56, 112 + i * 6 + (i % 2) * 8, 1)).join('') +
      path('M0 228 H584 V300 H0 Z', { fill: '#6d1f1e' }) +
      path('M0 222 H584 V230 H0 Z', { fill: '#d9a441' }) +
      [0, 0, 0, 2, 1, 3, 1].map((stone, i) => put(stones[stone], 50 + i * 81, 266, 0.66)).join(''),
  },
  {
    icon: 'minigame_bt_gecao',
    banner: 'minigame_gecao',
    tones: ['#e58a6a', '#4a7a4a'],
    sign:
      path('M0 66 Q56 52 112 66 V112 H0 Z', { fill: '#3f6b42' }) +
      [14, 34, 56, 78, 98]
        .map((x, i) =>
          stroke(
            `M${x} 104 q-6 -22 -12 -30 M${x} 104 q2 -26 4 -36 M${x} 104 q8 -20 14 -24`,
            i % 2 ? '#a8d070' : '#76ae58',
            5,
          ),
        )
        .join('') +
      path('M24 62 C40 20 84 20 94 44 C78 34 50 40 36 68 Z', {
        fill: '#eef4f6',
        stroke: '#3a2a2a',
        strokeWidth: 4,
        strokeLinejoin: 'round',
      }),
    view:
      dusk.def +
      box(0, 0, 584, 300, 0, { fill: dusk.paint }) +
      circle(430, 130, 46, { fill: '#ffe6a8' }) +
      cloud(140, 70, 0.6, 0.4, '#ffd9c0', '#e8a890') +
      path('M0 170 Q150 130 300 160 T584 150 V300 H0 Z', { fill: '#4a6a56' }) +
      path('M0 204 Q200 176 584 200 V300 H0 Z', { fill: '#3f7a48' }) +
      Array.from({ length: 30 }, (_, i) => {
        // Scatters thirty tufts over the lower part, again without random numbers. Tuft 7 gets x
        // 679 % 600 = 79 and y 220 + 371 % 80 = 271. As 97 and 600 share no factor, no two tufts
        // have the same x.
        const [x, y] = [(i * 97) % 600, 220 + ((i * 53) % 80)];
        // Three blades from one root: each M returns to the root, and the small q counts its
        // points from there.
        return stroke(
          `M${x} ${y} q-6 -16 -12 -22 M${x} ${y} q2 -20 4 -28 M${x} ${y} q8 -14 14 -18`,
          i % 2 ? '#8fc46a' : '#5f9c52',
          4,
        );
      }).join('') +
      [90, 470, 530, 380]
        .map((x, i) =>
          group(
            `translate(${x} ${232 + (i % 2) * 24})`,
            oval(0, 24, 26, 6, { fill: '#1f3a2a', opacity: 0.4 }),
            path('M-24 22 C-30 -20 30 -20 24 22 Z', {
              fill: ['#8a66b0', '#5a8ac0', '#c56a5a', '#8a66b0'][i],
              stroke: '#2f2440',
              strokeWidth: 4,
            }),
            circle(-8, 2, 4, { fill: '#fff' }),
            circle(8, 2, 4, { fill: '#fff' }),
          ),
        )
        .join('') +
      put(heroes[7], 250, 196, 1.5) +
      path('M180 250 A90 50 0 0 1 330 150', {
        fill: 'none',
        stroke: '#fff6d0',
        strokeWidth: 10,
        strokeLinecap: 'round',
        opacity: 0.8,
      }),
  },
];

/**
 * Only the hub of the whirligig is filled with this. Its vanes are one shape in four turns, and
 * turn % 180 is 0 for two opposite ones, so the colours alternate.
 */
const zest = glow('#fff0b0', '#f0a040', 1);
/**
 * flatMap hands the index to draw as its second argument, which the clip ids depend on. The scenes
 * give twelve pictures, and the item follows them.
 */
export const art: Record<string, Picture[]> = {
  hub: [
    ...scenes.flatMap(draw),
    picture('item_zest', 88, 88, [
      zest.def,
      // A whirligig
      stroke('M44 48 L40 84', '#4a2a20', 10),
      stroke('M44 48 L40 82', '#c98a4a', 5),
      ...[0, 90, 180, 270].map((turn) =>
        group(
          `translate(44 38) rotate(${turn})`,
          path('M0 0 C4 -16 8 -30 30 -28 C30 -12 18 -4 0 0 Z', {
            fill: turn % 180 ? '#5ab0a0' : '#ee6a52',
            stroke: '#4a2a20',
            strokeWidth: 3.5,
            strokeLinejoin: 'round',
          }),
        ),
      ),
      circle(44, 38, 6, { fill: zest.paint, stroke: '#4a2a20', strokeWidth: 3 }),
    ]),
  ],
};
