/*
 * Lists the mounts as plain data, three for each of five qualities, along with the sets that join
 * them. Each row of the table becomes a Kind whose id is worked out from its quality and its place
 * in the row list, so the order of the rows is part of the data. The sets name mounts by those
 * finished ids, written out by hand.
 */
import type { MountLooks } from '../rigs/gear/mount';

/**
 * Runs from lowest to highest. The tables for levels and stars use the position in this list as a
 * step, so quality 3 is step 0 and quality 7 is step 4.
 */
export const QUALITIES = [3, 4, 5, 6, 7];

export interface Kind {
  id: number;
  quality: number;
  name: string;
  says: string;
  look: MountLooks;
}

const FIRST = 22_200;
const [GOLD, RED, JADE] = ['#e9b84c', '#c5523f', '#3e8e7e'];

type Row = [name: string, says: string, kind: MountLooks['kind'], color: string, trim: string];

const rows: Record<number, Row[]> = {
  3: [
    ['一叶青舟', '摘一片青叶，便可浮空而行', 'leaf', '#86bf78', GOLD],
    ['青竹剑', '初学御剑，竹剑最稳', 'sword', '#a9cf9a', JADE],
    ['棉花云', '软软一团，飞得不快', 'cloud', '#fdf9ef', GOLD],
  ],
  4: [
    ['赤霞剑', '剑过之处，晚霞犹在', 'sword', '#f0b49c', RED],
    ['碧玉葫芦', '壶中有风，拔塞即起', 'gourd', '#8cc9a4', RED],
    ['秋枫叶', '一叶知秋，随风千里', 'leaf', '#e08a4c', RED],
  ],
  5: [
    ['紫电剑', '雷雨之夜，自匣中飞出', 'sword', '#c3aef0', GOLD],
    ['流霞云', '裁一角黄昏，铺作坐席', 'cloud', '#f8c8c0', RED],
    ['青莲台', '步步生莲，不染尘埃', 'lotus', '#9ad4c4', GOLD],
  ],
  6: [
    ['山河卷', '展卷之间，已过万重山', 'scroll', '#f2e2b8', JADE],
    ['鎏金葫芦', '能纳江海，亦可载人', 'gourd', '#f0bf4a', RED],
    ['寒星剑', '天外寒铁，夜行时星光相随', 'sword', '#a8d6f2', '#4c7fa8'],
  ],
  7: [
    ['九霄祥云', '九天之上，群仙出行所乘', 'cloud', '#ffe9a8', GOLD],
    ['业火红莲', '烈焰为瓣，焚尽前尘', 'lotus', '#f0705a', GOLD],
    ['太虚图', '图中星河流转，一步一天地', 'scroll', '#8f9ae0', GOLD],
  ],
};

/**
 * Places count from 1, so the first mount of quality 3 is 22200 + 30 + 1 = 22231. Moving a row
 * changes ids, and the numbers in bonds do not follow. An eleventh row in one quality would take
 * the id of the next quality's first mount.
 */
export const idOf = (quality: number, place: number): number => FIRST + quality * 10 + place;

/** All mounts, from a leaf to the map of the heavens. */
export const kinds: Kind[] = QUALITIES.flatMap((quality) =>
  rows[quality].map(([name, says, kind, color, trim], i) => ({
    id: idOf(quality, i + 1),
    quality,
    name,
    says,
    look: { kind, color, trim },
  })),
);

/** Sets of mounts, and the attributes for players who have owned all of them. */
export const bonds: { name: string; kinds: number[]; attrs: Record<number, number> }[] = [
  { name: '初上青云', kinds: [22_231, 22_232, 22_233], attrs: { 11: 100 } },
  { name: '一叶知秋', kinds: [22_231, 22_243], attrs: { 13: 100 } },
  { name: '壶中日月', kinds: [22_242, 22_262], attrs: { 11: 200 } },
  { name: '云深何处', kinds: [22_233, 22_252, 22_271], attrs: { 11: 250, 13: 250 } },
  { name: '剑指星辰', kinds: [22_232, 22_241, 22_251, 22_263], attrs: { 12: 400 } },
  { name: '莲开并蒂', kinds: [22_253, 22_272], attrs: { 11: 300, 12: 200 } },
  { name: '卷里乾坤', kinds: [22_261, 22_273], attrs: { 12: 300, 13: 300 } },
];
