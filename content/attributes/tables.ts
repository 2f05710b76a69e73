import type { AttrRow } from '../../src/ui/rows';
import { words } from '../kit';
import { names } from './names';

/** The groups in which attributes are listed. */
enum Group {
  Base = 1,
  Chances = 3,
  Guards = 4,
  Special = 5,
}

const RATE_WORTH = 0.3;

const row = (id: number, type: Group, more: Partial<AttrRow>): AttrRow => ({
  id,
  name: words(names[id][0]),
  desc: words(names[id][1]),
  shortDesc: words(names[id][1]),
  type,
  ifShow: 1,
  priority: id,
  ...more,
});

const worth: Record<number, number> = { 1: 1, 2: 6, 3: 4, 4: 8 };
const rate = { isRate: 1, power: RATE_WORTH };

const groupOf = (id: number): Group => {
  if (id <= 4) return Group.Base;
  if (id > 150) return Group.Guards;
  return id > 100 ? Group.Chances : Group.Special;
};

/** Rates are in 1/10000. The attributes 11 to 14 raise the four basic ones in percent. */
const rows = Object.keys(names).map((key) => {
  const id = Number(key);
  if (worth[id]) return row(id, Group.Base, { power: worth[id] });
  if (id >= 11 && id <= 14) return row(id, Group.Special, { isRate: 1, linkId: [id - 10] });
  return row(id, groupOf(id), rate);
});

/** The frame and the number of stars for each equipment quality. */
const qualities = Array.from({ length: 41 }, (_, i) => i + 1).map((id) => {
  const beyond = id - 10;
  return [id, { id, qualityBg: beyond < 0 ? id : 9 + Math.floor(beyond / 8), starNum: beyond < 0 ? 0 : beyond % 8 }];
});

export const tables = {
  AttrConfig: Object.fromEntries(rows.map((attribute) => [attribute.id, attribute])),
  QualityConfig: Object.fromEntries(qualities),
};
