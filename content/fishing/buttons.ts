import { brushed, group, type Picture, path, picture } from '../art/draw';
import { dice } from '../art/scenes/land';

/** Buttons that collapse and expand the lower part of the window. */
export const screenButtons: Picture[] = [
  ...['shouqi:收起', 'zhankai:展开'].map((one) => {
    const [name, word] = one.split(':');
    return picture(`dy_txt_${name}`, 60, 32, [brushed(word, 30, 25, 24, { fill: '#fff' })]);
  }),
];

const [WIDTH, HEIGHT, FISHES] = [720, 430, 18];
const random = dice(31);
/** Silhouettes of fish, evenly spread. Those that are farther away look smaller. */
const swimming = Array.from({ length: FISHES }, (_, i) => {
  const x = (i * WIDTH) / FISHES - 40 * random();
  const y = 24 + ((i * 7 + 2) % FISHES) * 21 + 16 * random();
  return group(
    `translate(${x.toFixed(0)} ${y.toFixed(0)}) scale(${(0.45 + (0.75 * y) / HEIGHT).toFixed(2)})`,
    path('M-46 0 C-24 -17 16 -18 42 0 C16 18 -24 17 -46 0 Z M-38 0 L-66 15 L-58 0 L-66 -15 Z', {
      fill: '#0c2c46',
      opacity: 0.42,
    }),
  );
}).join('');
/** The tide: a school of fish below the rafts. The picture repeats without a gap, so fish at its edge are at both ends. */
export const school: Picture = {
  name: 'yuqun',
  width: WIDTH,
  height: HEIGHT,
  svg: `<svg xmlns="http://www.w3.org/2000/svg" width="${WIDTH}" height="${HEIGHT}" viewBox="0 0 ${WIDTH} ${HEIGHT}">${swimming}${group(`translate(${WIDTH} 0)`, swimming)}</svg>`,
};
