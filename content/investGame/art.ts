import { box, circle, fade, glow, group, oval, type Picture, path, picture, stroke } from '../art/draw';
import { cloud } from '../art/scenes/land';
import { enemies, heroes, stones } from '../soldierDefense/art';

/** Puts a finished picture into another one. */
const put = ({ svg, width, height }: Picture, x: number, y: number, size = 1, turn = 0): string =>
  group(`translate(${x} ${y}) rotate(${turn}) scale(${size}) translate(${-width / 2} ${-height / 2})`, svg);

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

const gleam = path('M16 46 A42 42 0 0 1 96 46 Q56 30 16 46 Z', { fill: '#fff', opacity: 0.28 });

const draw = ({ icon, banner, tones, sign, view }: Scene, i: number): Picture[] => {
  const ground = fade(...tones);
  const clip = `hub${i}`;
  const cut = (shape: string, content: string): string =>
    `<clipPath id="${clip}">${shape}</clipPath><g clip-path="url(#${clip})">${content}</g>`;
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

const sand = fade('#f3d9a6', '#d9b27a');
const dusk = fade('#5a4a86', '#d98a7a', '#f0c07a');
const scenes: readonly Scene[] = [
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
        const [x, y] = [(i * 97) % 600, 220 + ((i * 53) % 80)];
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

const zest = glow('#fff0b0', '#f0a040', 1);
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
