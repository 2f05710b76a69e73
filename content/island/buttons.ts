/*
 * Builds the round buttons and small marks of the map as SVG pictures. Drawings made for a shared
 * 88 × 88 area are either set on a coloured disc by button or just scaled down by mark; swords is
 * used both ways. They are strings built once at load, so one drawing can go into several
 * pictures.
 */
import { circle, fade, group, type Picture, picture, stroke } from '../art/draw';
import { itemDrawing } from '../art/items';
import { INK, round, shine, solid } from '../rigs/ink';

type Tones = readonly [light: string, deep: string];
const sea: Tones = ['#d9f4f4', '#8fcfd6'];
const sand: Tones = ['#fdf0cc', '#ecc878'];
const rose: Tones = ['#fde3d8', '#ef9f86'];
const leaf: Tones = ['#e2f5d4', '#a2cf86'];

/** A disc with a drawing that is made for an area of 88 × 88. */
export const button = (name: string, tones: Tones, drawing: string, size = 0.62): Picture => {
  // The disc refers to this fade through its paint, so the def has to be in the same picture.
  const ground = fade(...tones);
  // Point 44,44 of the drawing lands on the disc's centre at 48,46 whatever the size: at 0.62 the
  // shift is 48 - 27.28 = 20.72 across and 18.72 down. The rings come last and cover what reaches
  // the rim.
  return picture(name, 96, 96, [
    ground.def,
    circle(48, 51, 43, { fill: '#14323a', opacity: 0.3 }),
    circle(48, 46, 43, { fill: ground.paint }),
    group(`translate(${48 - 44 * size} ${46 - 44 * size}) scale(${size})`, drawing),
    circle(48, 46, 42, { fill: 'none', stroke: '#fff8e0', strokeWidth: 4.5 }),
    circle(48, 46, 44.5, { fill: 'none', stroke: '#3d5a5e', strokeWidth: 2 }),
  ]);
};

const blade =
  solid('M40 -2 L44 -12 L48 -2 V56 H40 Z', '#e6eef2', shine('M40 -2 L44 -12 V56 H40 Z', 0.6), 3.4) +
  solid('M28 56 H60 V64 H28 Z', '#ecb94e', '', 3.4) +
  solid('M40 64 H48 V84 H40 Z', '#8a4a34', '', 3.4);
/**
 * Both turns are about 44,44, the middle of the area, so two upright blades become a cross.
 */
export const swords = group('rotate(42 44 44)', blade) + group('rotate(-42 44 44)', blade);
const shield = solid(
  'M44 2 L80 14 V42 C80 64 64 78 44 86 C24 78 8 64 8 42 V14 Z',
  '#5aa9e6',
  shine('M44 2 V86 C24 78 8 64 8 42 V14 Z', 0.35) + stroke('M44 18 V66 M24 36 H64', '#fff3c0', 8),
  4,
);
const tent =
  solid('M44 10 L86 78 H2 Z', '#f2d9a0', shine('M44 10 L2 78 H26 Z', 0.4), 4) +
  solid('M44 36 L60 78 H28 Z', '#7a4a2e', '', 3.6) +
  stroke('M44 12 V-6', INK, 4) +
  solid('M44 -8 L66 -2 L44 6 Z', '#e0503c', '', 3);
export const place =
  solid(
    'M44 88 C22 58 14 46 14 30 C14 -10 74 -10 74 30 C74 46 66 58 44 88 Z',
    '#e5553f',
    shine(round(32, 16, 10, 8), 0.5),
    4,
  ) + solid(round(44, 30, 13, 13), '#ffffff', '', 3.4);
/**
 * The figure at 44 comes last to cover the inner shoulders of the other two. Its head is centred
 * at 44 + 4 = 48, theirs at 44 - 6 = 38.
 */
const people = [20, 68, 44]
  .map(
    (x, i) =>
      solid(`M${x - 22} 84 C${x - 22} 56 ${x + 22} 56 ${x + 22} 84 Z`, ['#5aa884', '#d9815a', '#4a86b8'][i], '', 3.6) +
      solid(round(x, 44 - (i === 2 ? -4 : 6), 14, 14), '#f8d9b6', '', 3.6),
  )
  .join('');
const plus = solid(
  'M34 6 H54 V34 H82 V54 H54 V82 H34 V54 H6 V34 H34 Z',
  '#57b06a',
  shine('M34 6 H44 V82 H34 Z', 0.3),
  4,
);
/**
 * The middle step spans 30 to 58 and overlaps its neighbours by 2, so it must follow them to hide
 * their inner edges.
 */
const podium =
  solid('M4 52 H32 V84 H4 Z', '#d5dde0', '', 3.6) +
  solid('M56 60 H84 V84 H56 Z', '#d9985a', '', 3.6) +
  solid('M30 32 H58 V84 H30 Z', '#f2bf3c', '', 3.6) +
  solid('M44 -2 L49 9 L61 10 L52 18 L55 30 L44 23 L33 30 L36 18 L27 10 L39 9 Z', '#ffdc66', '', 3);

/**
 * 88 × 0.72 = 63.36, so a drawing of the usual area just fits into 64.
 */
const mark = (name: string, drawing: string): Picture => picture(name, 64, 64, group('scale(0.72)', drawing));

const BIG = 0.7;
/** Buttons on the map and on its screen. */
export const buttons: Picture[] = [
  button('wdbh_zjm_btn_big_jinggong', rose, swords, BIG),
  button('wdbh_zjm_btn_big_fangshou', sea, shield, BIG),
  button('wdbh_zjm_btn_big_jiasu', sand, itemDrawing('boots'), BIG),
  picture('wdbh_zjm_bm_jinzhi', 96, 96, [
    circle(48, 48, 36, { fill: '#f4f0e8', opacity: 0.75 }),
    circle(48, 48, 34, { fill: 'none', stroke: '#c8503e', strokeWidth: 10 }),
    stroke('M25 25 L71 71', '#c8503e', 10),
  ]),
  // State of a player in the queues of a building.
  mark('wdbh_dl_icon_xunluzhong', itemDrawing('boots')),
  mark('wdbh_dl_icon_zhandouzhong', swords),
  button('wdbh_btn_task', sand, itemDrawing('scroll')),
  button('wdbh_btn_shop', leaf, itemDrawing('ore')),
  button('wdbh_btn_pack', rose, itemDrawing('gift')),
  button('wdbh_btn_rank', sea, podium),
  button('wdbh_btn_report', sand, itemDrawing('book')),
  button('wdbh_btn_self', leaf, place),
  button('wdbh_btn_camp', rose, itemDrawing('flag')),
  button('wdbh_btn_team', sea, people),
  button('wdbh_btn_barracks', sand, itemDrawing('helmet')),
  button('wdbh_btn_refill', leaf, plus, 0.5),
  button('wdbh_btn_home', sea, tent),
];
