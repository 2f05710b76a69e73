import { brushed, group, type Picture, path, picture } from '../art/draw';
import { dice } from '../art/scenes/land';

/** Buttons that collapse and expand the lower part of the window. */
export const screenButtons: Picture[] = [
  ...['shouqi:收起', 'zhankai:展开'].map((one) => {
    const [name, word] = one.split(':');
    return picture(`dy_txt_${name}`, 60, 32, [brushed(word, 30, 25, 24, { fill: '#fff' })]);
  }),
];

/** The tide: silhouettes of fish below the rafts. The picture repeats without a gap. */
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
