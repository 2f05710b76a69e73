import { words } from '../kit';
import { clothesId, styles } from '../looks/clothes';

/** Equipment slots with their names and pictures. */
export const slots = [
  ['剑', 'sword'],
  ['冠', 'helmet'],
  ['道袍', 'robe'],
  ['束带', 'belt'],
  ['护腕', 'gloves'],
  ['披风', 'cape'],
  ['云靴', 'boots'],
  ['项链', 'necklace'],
  ['长裤', 'trousers'],
  ['戒指', 'ring'],
  ['玉佩', 'gem_green'],
  ['法印', 'token'],
] as const;

/** The stages whose names are part of the equipment names. */
export const stages = ['青石', '流云', '赤霄', '玄冰', '紫电'];

const TYPE = 3;
/** Slots that are visible on the figure → kind of clothes. */
const looks: Record<number, number> = { 1: 301, 2: 302, 3: 303, 9: 309 };
const QUALITIES = 7;

/** The id contains quality, stage and slot. */
export const equipId = (stage: number, slot: number, quality = 1): number =>
  79_000 + quality * 1000 + stage * 100 + slot;

const all = stages.flatMap((place, i) =>
  slots.map(([name, icon], j) => ({ stage: i + 1, slot: j + 1, name: place + name, icon })),
);

export const equipRows = Object.fromEntries(
  Array.from({ length: QUALITIES }, (_, i) => i + 1).flatMap((quality) =>
    all.map(({ stage, slot, name, icon }) => {
      const id = equipId(stage, slot, quality);
      const look = looks[slot];
      const param = look && stage > 1 ? clothesId(look, (stage - 1) % styles.length) : 0;
      return [
        id,
        {
          id,
          name: words(name),
          desc: words('从宝箱中得到的装备'),
          icon: `item_${icon}`,
          quality,
          type: TYPE,
          subType: slot,
          param,
          ifShow: 1,
        },
      ];
    }),
  ),
);
