/*
 * Paints two tall backgrounds per season, an open valley and a garden seen through a round gate,
 * and cuts a small card out of the spring valley. Both painters take their colours from a
 * landscape and hand a list of shapes to scene, which adds the margins and the size. Later shapes
 * cover earlier ones, so the lists run from the sky to the foreground. scatter computes its
 * positions from the index instead of using random numbers.
 */
import { box, circle, fade, glow, group, type Picture, path, picture } from '../art/draw';
import { type Landscape, landscapes } from './landscapes';

/** The scenes are drawn for 720 × 1280 px. `MORE` px above and below them show on tall phones. */
const [WIDE, HIGH, MORE] = [720, 1280, 60];
/**
 * The lowest visible y, 1340, in the coordinates of the drawings. Shapes that stop at 1280 would
 * leave a gap on tall phones.
 */
const BOTTOM = HIGH + MORE;

/**
 * Moves the content down by 60 in a picture 1400 high, so drawings keep 0 as the top of the normal
 * screen and may use y from -60 to 1340.
 */
const scene = (name: string, content: string[]): Picture =>
  picture(name, WIDE, HIGH + 2 * MORE, [group(`translate(0 ${MORE})`, ...content)]);

/** Fixed positions, so that the picture is the same in every build. */
const scatter = (count: number, place: (i: number, a: number, b: number) => string): string =>
  Array.from({ length: count }, (_, i) => place(i, (i * 61.8) % 100, (i * i * 7.31 + 11) % 100)).join('');

/**
 * Expects just the upper edge, from x = 0 to x = 720. The shape is then closed down to the bottom,
 * so each nearer hill hides the foot of the one behind it.
 */
const hill = (d: string, fill: string): string => path(`${d} V${BOTTOM} H0 Z`, { fill });

const cloud = (x: number, y: number, size: number, opacity: number): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path('M0 40 C-26 40 -28 10 -2 10 C0 -16 44 -20 54 2 C70 -18 112 -10 110 14 C140 8 146 40 118 40 Z', {
      fill: '#ffffff',
      opacity,
    }),
  );

/** A bent trunk with blossoms, leaves or snow. */
const tree = (x: number, y: number, size: number, colors: Landscape['flowers']): string =>
  group(
    `translate(${x} ${y}) scale(${size})`,
    path(
      'M-16 0 C-10 -70 -34 -110 -70 -160 L-56 -170 C-30 -130 -8 -120 0 -96 C6 -140 30 -170 66 -190 L76 -178 C34 -150 18 -100 20 0 Z',
      {
        fill: '#7a5540',
      },
    ),
    ...[
      [-86, -190, 62, 0],
      [70, -214, 70, 0],
      [-14, -236, 78, 1],
      [-60, -150, 40, 1],
      [104, -170, 44, 1],
      [-30, -262, 44, 2],
      [52, -250, 40, 2],
      [-104, -214, 32, 2],
    ].map(([cx, cy, r, tone]) => circle(cx, cy, r, { fill: colors[tone] })),
  );

/**
 * a and b lie between 0 and 100: a × 7.2 covers the width of 720, and b picks a height between
 * from and to. The radii repeat as 3, 4.6 and 6.2, in step with the three colours.
 */
const flowers = (from: number, to: number, colors: Landscape['flowers']): string =>
  scatter(60, (i, a, b) =>
    circle(a * 7.2, from + (b / 100) * (to - from), 3 + (i % 3) * 1.6, {
      fill: colors[i % 3],
      opacity: 0.9,
    }),
  );

/** Hills with a stream between them. */
function valley(look: Landscape, number: number): Picture {
  // The trees stand before the near meadow in the list, so its edge covers the ends of their
  // trunks. The stream follows the meadow because it flows across it.
  const { hills, trees } = look;
  const sky = fade(...look.sky);
  const sun = glow('#fffbe6', '#fff0c0');
  const near = fade(...look.meadow);
  return scene(`crhd_rk_bg1_${number}`, [
    sky.def,
    sun.def,
    near.def,
    box(0, -MORE, WIDE, HIGH + 2 * MORE, 0, { fill: sky.paint }),
    circle(540, 210, 200, { fill: sun.paint }),
    circle(540, 210, 54, { fill: '#fffbe6' }),
    cloud(40, 130, 1.5, 0.75),
    cloud(470, 300, 1.1, 0.6),
    hill('M0 520 Q120 360 260 450 Q400 320 560 440 Q660 390 720 450', hills[0]),
    hill('M0 620 Q170 500 330 590 Q520 500 720 600', hills[1]),
    tree(90, 690, 0.8, trees[0]),
    tree(640, 680, 0.95, trees[1]),
    hill('M0 690 Q220 620 400 680 Q580 640 720 690', near.paint),
    path(
      'M392 660 C350 740 470 790 400 880 C340 960 470 1030 380 1340 H560 C600 1060 470 980 500 890 C540 790 420 740 430 660 Z',
      {
        fill: look.stream,
        opacity: 0.9,
      },
    ),
    flowers(720, 1330, look.flowers),
  ]);
}

/** A garden behind a round gate, with the large bud. */
function garden({ garden: colors, trees }: Landscape, number: number): Picture {
  // The view is clipped to a radius of 326 inside a disc of 346, which leaves a frame 20 wide. The
  // floor comes after the gate and hides its lowest part. Of the flowers, odd ones fall between x
  // = 0 and 200 and even ones between 520 and 720, which keeps the middle free for the path and
  // the bud.
  const sky = fade(...colors.sky);
  const wall = fade(...colors.wall);
  const floor = fade(...colors.floor);
  const light = glow('#ffffff', '#fff4d2');
  return scene(`crhd_sgbh_bg1_${number}`, [
    sky.def,
    wall.def,
    floor.def,
    light.def,
    box(0, -MORE, WIDE, HIGH + 2 * MORE, 0, { fill: wall.paint }),
    `<clipPath id="season_gate">${circle(360, 560, 326)}</clipPath>`,
    circle(360, 560, 346, { fill: '#7a9c8c' }),
    `<g clip-path="url(#season_gate)">${[
      box(0, 200, WIDE, 720, 0, { fill: sky.paint }),
      circle(360, 470, 260, { fill: light.paint }),
      hill('M0 690 Q180 600 330 670 Q520 600 720 690', colors.hills[0]),
      tree(110, 800, 1.1, trees[0]),
      tree(620, 800, 1.15, trees[0]),
      hill('M0 780 Q360 720 720 780', colors.hills[1]),
    ].join('')}</g>`,
    path(`M0 70 H${WIDE} V112 H0 Z`, { fill: '#6f8f83' }),
    scatter(15, (i) => path(`M${i * 50 - 4} 112 a25 22 0 0 0 50 0 Z`, { fill: i % 2 ? '#5f7f74' : '#6f8f83' })),
    hill('M0 890 Q360 840 720 890', floor.paint),
    path('M250 866 Q360 850 470 866 L600 1340 H120 Z', { fill: colors.path[0] }),
    scatter(9, (i) =>
      path(`M${250 - i * 13} ${900 + i * 44} Q360 ${884 + i * 44} ${470 + i * 13} ${900 + i * 44}`, {
        fill: 'none',
        stroke: colors.path[1],
        strokeWidth: 4,
      }),
    ),
    scatter(40, (i, a, b) =>
      circle((i % 2 ? 0 : 520) + a * 2, 930 + b * 3.3, 4 + (i % 3) * 2, {
        fill: colors.flowers[i % 3],
      }),
    ),
  ]);
}

/** A small version of the spring valley, as the background of the player's card. */
function card(): Picture {
  // Reuses the finished SVG text and replaces its size and view. The pattern depends on the exact
  // width and height that scene produces: if WIDE, HIGH or MORE changes, nothing matches and the
  // card keeps the whole tall picture. The new view of 720 by 514 has nearly the proportions of
  // 560 by 400. It starts at 350 in the picture, which is y = 290 in the drawing because of the
  // margin.
  const whole = valley(landscapes[0], 1);
  const svg = whole.svg.replace(
    /width="720" height="1400" viewBox="[^"]*"/,
    'width="560" height="400" viewBox="0 350 720 514"',
  );
  return { name: 'season_card', width: 560, height: 400, svg };
}

/** Each scene is loaded when it is shown. */
export const scenes: Record<string, Picture[]> = Object.fromEntries(
  landscapes.flatMap((look, i) => [
    [`seasonValley${i + 1}`, [valley(look, i + 1)]],
    [`seasonGarden${i + 1}`, [garden(look, i + 1)]],
  ]),
);
export const cardArt = card();
