import { DungeonConst } from '../../src/modes/dungeon/petSouls/gourds';

/** Incenses that call wild souls, from the lowest to the highest quality, and the sand that they leave. */
export const INCENSES = [258, 259, 260];
export const SAND = 27_030;
const gourds = Object.entries(DungeonConst.PetSoul_local_config).map(([quality, gourd]) => ({
  id: gourd!.itemId,
  quality: Number(quality),
  icon: gourd!.icon,
}));
export const GOURDS = gourds.map(({ id }) => id);

const incense = [
  ['引魄香', '在拾魂林点燃，引来5个野生宠魂'],
  ['凝魄香', '在拾魂林点燃，引来6个野生宠魂，更容易遇到稀有的'],
  ['归魄香', '在拾魂林点燃，引来6个野生宠魂，全是史诗以上'],
];

/** Items for hunting souls. */
export const things = [
  ...incense.map(([name, says], i) => ({
    id: INCENSES[i],
    quality: 4 + i,
    icon: `item_soul_incense_${i + 1}`,
    name,
    says,
  })),
  ...['青藤葫芦', '紫玉葫芦', '金纹葫芦', '玄天葫芦'].map((name, i) => ({
    ...gourds[i],
    name,
    says: '收服宠魂的葫芦。品质越高，越容易成功',
  })),
  { id: SAND, quality: 4, icon: 'item_soul_sand', name: '魂砂', says: '宠魂留下的细砂，可合成引魄香与葫芦' },
];
