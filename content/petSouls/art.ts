/*
 * Draws the souls, their skill icons and the small marks of their windows. For each soul, drawing
 * takes the visible parts of its figure, which small scales down to an icon and card sets before
 * rings of light. Skill icons, labels and flames each have one function that takes colours and a
 * word, and soulArt calls them over short strings, one character per picture. The names carry
 * positions from these strings, and the tables and skills refer to them, so the order of
 * characters matters.
 */
import { box, brushed, circle, fade, group, oval, type Picture, path, picture } from '../art/draw';
import { figureFor } from '../rigs';
import { kinds } from './kinds';

const SIZE = 88;
const [WIDE, HIGH] = [176, 168];

/** The light colour of each element. */
const LIGHTS = ['#f2d98a', '#a4d69a', '#9ccdf0', '#f6b08a', '#dcc49a'];
/**
 * In the same order as LIGHTS: metal, wood, water, fire, earth. The skill icons fade from the
 * light colour to this one.
 */
const DEEP = ['#a2741d', '#3e7a4e', '#2f5f8f', '#a8402f', '#7a5a34'];

/**
 * Leaves out hidden parts and the one named shade. The rest keep their order, so parts that
 * overlap still cover each other correctly.
 */
const drawing = (figure: string): string[] =>
  figureFor(figure)
    .parts.filter(({ name, hidden }) => !hidden && name !== 'shade')
    .map(({ svg }) => svg);

/**
 * The moves apply from right to left: the figure's point -14, -84 is brought to the origin, halved
 * in scale around it, and then put in the middle of the icon at 44, 44.
 */
const small = (id: number): string =>
  group(`translate(${SIZE / 2} ${SIZE / 2}) scale(0.5) translate(14 84)`, ...drawing(`sp_shouhun_${id}`));

/** The card shows the soul with its own light. */
function card(id: number, race: number): Picture {
  // Here race counts from 1, as in kinds, hence the -1. In skill it counts from 0.
  const air = fade('#fffdf2', LIGHTS[race - 1]);
  // The largest ring comes first and the smaller ones lie on it. Their opacity rises from 0.16 to
  // 0.36, so the light is strongest in the middle.
  const rings = [78, 62, 44].map((r, i) =>
    circle(WIDE / 2, HIGH / 2, r, { fill: LIGHTS[race - 1], opacity: 0.16 + i * 0.1 }),
  );
  // The name must match halfImage in the table of souls. The figure's point 2, -80 lands in the
  // middle of the card.
  return picture(`soul_card_${id}`, WIDE, HIGH, [
    air.def,
    box(0, 0, WIDE, HIGH, 12, { fill: air.paint }),
    ...rings,
    group(`translate(${WIDE / 2} ${HIGH / 2}) scale(0.94) translate(-2 80)`, ...drawing(`sp_shouhun_${id}`)),
  ]);
}

/** The background of a shared soul in the chat. */
function banner(): Picture {
  // The rings sit at x 352 of 460, which leaves the left side plain.
  const air = fade('#8a78b8', '#cfe0ea');
  return picture('chat_banner_jingpo', 460, 160, [
    air.def,
    box(0, 0, 460, 160, 14, { fill: air.paint }),
    ...[72, 56].map((r, i) => circle(352, 80, r, { fill: '#fffbe6', opacity: 0.18 + i * 0.12 })),
  ]);
}

const skill = (name: string, word: string, race: number): Picture => {
  // Here race is a plain index from 0 to 4. Lists longer than five must wrap it, as the ten gift
  // icons do with i % 5; an index of 5 would find no colour.
  const air = fade(LIGHTS[race], DEEP[race]);
  // The word is drawn twice: a dark copy, 2 to the right and 2 down, then the light one over it.
  // The first works as a shadow.
  return picture(name, SIZE, SIZE, [
    air.def,
    circle(SIZE / 2, SIZE / 2, 41, { fill: air.paint, stroke: '#2a2f3a', strokeWidth: 3 }),
    brushed(word, 46, 62, 46, { fill: '#2a2f3a', opacity: 0.5 }),
    brushed(word, 44, 60, 46, { fill: '#fffaf0' }),
  ]);
};

/**
 * Shared by ratings, attributes and the marks of skills. The four names ending in zhu, bei, sheng
 * and yi are built again in the tables from the mark of a skill.
 */
const label = (name: string, word: string, color: string): Picture =>
  picture(name, 32, 32, [
    circle(16, 16, 14, { fill: color, stroke: '#fffaf0', strokeWidth: 2 }),
    brushed(word, 16, 23, 19, { fill: '#fffaf0' }),
  ]);

/**
 * The burning and the unlit flame share this outline and differ only in their two colours. The
 * inner flame is drawn last, or the outer one would hide it.
 */
const fire = (name: string, outer: string, inner: string): Picture =>
  picture(name, 96, 110, [
    oval(48, 100, 34, 9, { fill: '#5a4636' }),
    path(
      'M48 8 C60 34 84 46 78 76 C74 96 60 102 48 102 C34 102 20 94 18 74 C16 56 30 50 32 34 C40 40 42 46 42 52 C50 42 52 26 48 8 Z',
      {
        fill: outer,
        stroke: '#2a2f3a',
        strokeWidth: 3,
      },
    ),
    path('M50 52 C58 66 66 70 62 84 C60 94 54 97 48 97 C40 97 33 92 34 82 C35 72 48 70 50 52 Z', { fill: inner }),
  ]);

/** Pictures of souls and their skills. */
export const soulArt: Picture[] = [
  ...kinds.flatMap(({ id, race }) => [picture(`soul_${id}`, SIZE, SIZE, small(id)), card(id, race)]),
  ...[...'戈棘漪燎崩'].map((word, i) => skill(`skill_soul_${i + 1}`, word, i)),
  ...[...'虹春海浴厚'].map((word, i) => skill(`skill_soul_awake_${i + 1}`, word, i)),
  ...[...'金木水火土'].map((word, i) => skill(`skill_soul_life_${i + 1}`, word, i)),
  ...[...'聚通'].map((word, i) => skill(`skill_soul_star_${i + 1}`, word, i * 2)),
  ...[...'锐怒势吐饮养坚守血破'].map((word, i) => skill(`skill_soul_gift_${i + 1}`, word, i % 5)),
  // The ratings of washed values, from ordinary to divine.
  ...[...'凡灵宝仙神'].map((word, i) =>
    label(`xmzjm_icon_xing0${i + 3}`, word, ['#4c7fa8', '#8a66b0', '#a98a1f', '#c8741f', '#c5523f'][i]),
  ),
  ...[...'血锋甲怒护'].map((word, i) =>
    label(`soul_attr_${i + 1}`, word, ['#c5523f', '#dba544', '#4c7fa8', '#d9742e', '#5b9a4a'][i]),
  ),
  // The round frame of a soul, by quality.
  ...['#4c7fa8', '#8a66b0', '#d3a83e', '#d9742e', '#c5523f'].map((color, i) =>
    picture(`jp_yp_bm_frame_${i + 3}`, 112, 112, [
      circle(56, 56, 51, { fill: '#fffaf0', stroke: '#2a2f3a', strokeWidth: 3 }),
      circle(56, 56, 46, { fill: 'none', stroke: color, strokeWidth: 7 }),
    ]),
  ),
  fire('soul_fire', '#e2793c', '#ffe9a0'),
  fire('soul_fire_off', '#8f8678', '#b9b2a4'),
  label('jingpo_bm_biaoqian_zhu', '主', '#c5523f'),
  label('jingpo_bm_biaoqian_bei', '被', '#4c7fa8'),
  label('jingpo_bm_biaoqian_sheng', '生', '#5b9a4a'),
  label('jingpo_bm_biaoqian_yi', '异', '#8a66b0'),
  label('jingpo_bm_tishi', '极', '#c5523f'),
  label('jingpo_bm_tishi2', '优', '#dba544'),
  label('jingpo_bm_jian', '主', '#3e8e7e'),
  banner(),
];
