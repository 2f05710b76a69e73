import { brushed, circle, group, type Picture, path, picture } from '../art/draw';
import { cord, filled, form, GOLD, PAPER, pen, RED, WOOD } from '../art/forms';
import { dice } from '../art/scenes/land';

const SIZE = 88;
const thing = (name: string, ...drawn: string[]): Picture => picture(name, SIZE, SIZE, drawn);

const fishShape = 'M14 44 C26 22 54 22 66 42 L80 28 V62 L66 48 C54 66 26 66 14 44 Z';

/** The buttons of the fishing screen. */
export const screenButtons: Picture[] = [
  thing(
    'fishing_btn_rod',
    cord('M14 74 L62 16', WOOD, 7),
    cord('M14 74 L28 57', '#7f4a32', 10),
    pen('M62 16 C74 24 72 44 70 56', '#3a332a', 2.6),
    form('M70 54 C78 54 78 68 70 68 C62 68 62 54 70 54 Z', RED),
  ),
  thing(
    'fishing_btn_book',
    form('M12 18 C26 12 38 14 44 22 C50 14 62 12 76 18 V70 C62 64 50 66 44 74 C38 66 26 64 12 70 Z', PAPER),
    pen('M44 22 V72'),
    path(fishShape, { fill: '#4fa6a0', transform: 'translate(12 30) scale(.36)' }),
    path(fishShape, { fill: '#e08a5c', transform: 'translate(46 30) scale(.36)' }),
  ),
  thing(
    'fishing_btn_orders',
    form('M16 14 H72 V72 H16 Z', '#c98f56'),
    filled('M24 20 H64 V66 H24 Z', PAPER),
    pen('M32 32 H56 M32 44 H56 M32 56 H48'),
    circle(44, 17, 5, { fill: RED }),
  ),
  thing(
    'fishing_btn_purse',
    form('M30 26 C14 40 10 60 20 72 H68 C78 60 74 40 58 26 Z', '#b9654a'),
    cord('M28 27 H60', GOLD, 6),
    form('M32 24 C26 14 38 16 44 12 C50 16 62 14 56 24 Z', '#c9785c'),
    group('translate(29 34) scale(.36)', path(fishShape, { fill: GOLD })),
  ),
  thing(
    'fishing_btn_card',
    form('M12 22 H76 V68 H12 Z', '#4fa6a0'),
    filled('M12 22 H76 V34 H12 Z', GOLD),
    path(fishShape, { fill: PAPER, transform: 'translate(16 26) scale(.6)' }),
  ),
  ...['shouqi:收起', 'zhankai:展开'].map((one) => {
    const [name, word] = one.split(':');
    return picture(`dy_txt_${name}`, 60, 32, [
      brushed(word, 30, 25, 24, { fill: '#fff', stroke: '#1d3b42', strokeWidth: 3, paintOrder: 'stroke' }),
    ]);
  }),
];

/** The tide: dark shapes that pass under the rafts. The picture joins itself at its ends. */
export const school: Picture = {
  name: 'yuqun',
  width: 1200,
  height: 560,
  svg: `<svg xmlns="http://www.w3.org/2000/svg" width="1200" height="560" viewBox="0 0 1200 560">${Array.from(
    { length: 22 },
    (_, i) => {
      const random = dice(31 + 17 * i);
      const [x, y, size] = [70 + i * 49, 40 + random() * 480, 0.6 + random() * 0.9];
      return group(
        `translate(${x.toFixed(0)} ${y.toFixed(0)}) scale(${size.toFixed(2)})`,
        path('M-46 0 C-24 -17 16 -18 42 0 C16 18 -24 17 -46 0 Z M-38 0 L-66 -15 L-58 0 L-66 15 Z', {
          fill: '#0c2c46',
          opacity: 0.42,
        }),
      );
    },
  ).join('')}</svg>`,
};
