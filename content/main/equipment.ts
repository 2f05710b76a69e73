/** What can be worn: slot → its name and picture. */
export const slots = [
  ['剑', 'sword'],
  ['冠', 'helmet'],
  ['道袍', 'robe'],
  ['束带', 'belt'],
  ['护腕', 'gloves'],
  ['长裤', 'armour'],
  ['云靴', 'boots'],
  ['项链', 'necklace'],
  ['戒指', 'ring'],
  ['玉佩', 'gem_green'],
  ['披风', 'cape'],
  ['法印', 'token'],
] as const;

/** The places that lend their names to what is found there. */
export const stages = ['青石', '流云', '赤霄', '玄冰', '紫电'];

const TYPE = 8;
const NAME = 93_000_000;

/** Its number tells stage and slot. */
export const equipId = (stage: number, slot: number): number => 80_000 + stage * 100 + slot;

const all = stages.flatMap((place, i) =>
  slots.map(([name, icon], j) => ({ id: equipId(i + 1, j + 1), slot: j + 1, name: place + name, icon })),
);

export const equipRows = Object.fromEntries(
  all.map(({ id, slot, icon }) => [
    id,
    { id, name: NAME + id, desc: NAME, icon: `item_${icon}`, quality: 1, type: TYPE, subType: slot, ifShow: 1 },
  ]),
);

export const equipTexts = {
  [NAME]: '从宝箱中得到的装备',
  ...Object.fromEntries(all.map(({ id, name }) => [NAME + id, name])),
};
