import { circle, fade, group, type Picture, path, picture, stroke } from './draw';
import { itemDrawing } from './items';

const KUNGFU = [
  ['剑宗', 'sword', '#cfe6f5', '#6fa3c7'],
  ['羽扇', 'fan', '#dcefe0', '#6aa58d'],
  ['长弓', 'bow', '#fbe3c4', '#d59a55'],
  ['法杖', 'staff', '#ead9f5', '#9a78bd'],
] as const;

/** The badge of a way of fighting, and its name on a hanging scroll. */
const ways = KUNGFU.flatMap(([name, thing, light, dark], i) => {
  const ground = fade(light, dark);
  const badge = (suffix: string): Picture =>
    picture(`ui_mg_bm_${i + 1}${suffix}`, 100, 100, [
      ground.def,
      circle(50, 50, 46, { fill: ground.paint, stroke: '#fff8e6', strokeWidth: 5 }),
      circle(50, 50, 48, { fill: 'none', stroke: '#a26f1d', strokeWidth: 2 }),
      group('translate(15 15) scale(0.8)', itemDrawing(thing)),
    ]);
  const letters = [...name].map(
    (sign, row) =>
      `<text x="36" y="${64 + row * 52}" font-size="44" font-weight="bold" text-anchor="middle" fill="#2f2a24">${sign}</text>`,
  );
  const scroll = picture(`kungfu_name_${i + 1}`, 72, 172, [
    path('M8 14H64V158H8Z', { fill: '#fcf7ea', stroke: '#cdb98f', strokeWidth: 3 }),
    stroke('M4 12H68M4 160H68', '#8a5a34', 9),
    ...letters,
  ]);
  return [badge(''), badge('_s'), scroll];
});

const sign = (male: boolean, color: string): string =>
  male
    ? stroke('M50 38 L64 24 M52 24 H64 V36', color, 7) +
      circle(38, 50, 17, { fill: 'none', stroke: color, strokeWidth: 7 })
    : stroke('M44 54 V76 M33 66 H55', color, 7) + circle(44, 36, 17, { fill: 'none', stroke: color, strokeWidth: 7 });

const gender = (name: string, male: boolean, chosen: boolean): Picture => {
  const tone = male ? '#4c7fa8' : '#c5607a';
  return picture(`creat_bm_gender_${name}_${chosen ? 1 : 2}`, 88, 88, [
    circle(44, 44, 40, { fill: chosen ? tone : '#fcf7ea', stroke: chosen ? '#fff8e6' : '#cdb98f', strokeWidth: 5 }),
    sign(male, chosen ? '#ffffff' : tone),
  ]);
};

export const roles: Picture[] = [
  ...ways,
  ...[true, false].flatMap((chosen) => [gender('male', true, chosen), gender('female', false, chosen)]),
];
