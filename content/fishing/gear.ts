import { RodAttr, SPARE_GEAR } from '../../src/modes/fishing/gear/growth';
import { BASIC_BAIT } from '../../src/modes/fishing/rules';
import type { BaitRow, GearGradeRow, RaftRow, RodRow, WashAttrRow } from '../../src/modes/fishing/tables';
import { Card } from '../../src/shop/shop/rows';
import { byId, items, numbered, stack, words } from '../kit';

export const [ROD, RAFT] = [5901, 6201];
/** Rod that is available while the fishing card is active. */
const CARD_ROD = 5904;
/** Materials for upgrading rods and rafts. */
export const [SCALE_COIN, PEARL] = [68, 69];
const [OF_COIN, OF_PEARL] = [1, 8];
/** Shop entry of each rod and raft that is for sale. The golden rod 5903 costs money; 5904 comes with the fishing card; 5905 to 5908 are gifts of the fishing contest. */
export const SOLD: Record<number, number> = {
  5902: 1_005_902,
  5903: 3_000_001,
  5904: Card.Fishing,
  5905: 11_000_101,
  5906: 11_000_102,
  5907: 11_000_106,
  5908: 11_000_107,
  6205: 1_006_205,
  6209: 1_006_209,
};

/** Shown for baits that the player cannot buy now. */
const SALE = words('可用鳞币购买，每日限量');
const baits: readonly { row: BaitRow; called: string; says: string; quality: number }[] = [
  { row: { id: BASIC_BAIT, type: 1, showType: 1, luck: 0 }, called: '蚯蚓', says: '随处可挖，永远用不完', quality: 2 },
  {
    row: { id: 5502, type: 1, showType: 1, luck: 0.25, desc: SALE },
    called: '香米团',
    says: '掺了桂花的米团，好鱼也爱吃',
    quality: 3,
  },
  {
    row: { id: 5503, type: 1, showType: 1, luck: 0.55, desc: SALE },
    called: '蜜饵',
    says: '甜香顺水漂出很远',
    quality: 4,
  },
  {
    row: { id: 5504, type: 2, showType: 1, luck: 1, showEff: 'sp_ui_fish_er_5504', desc: SALE },
    called: '灵虫',
    says: '会发光的虫子，引来水底的稀罕物',
    quality: 6,
  },
  {
    row: { id: 5505, type: 2, showType: 1, luck: 1.6, showEff: 'sp_ui_fish_er_5505', desc: SALE },
    called: '龙涎饵',
    says: '连传说中的鱼也忍不住张口',
    quality: 7,
  },
];

/** Rods and rafts that the player can own. */
const rods: readonly { row: RodRow; called: string; says: string; quality: number }[] = (
  [
    [ROD, '青竹竿', '一根顺手的竹竿，陪你走过每一片水', 2],
    [5902, '紫藤竿', '藤条缠柄，握着不滑手', 4],
    [5903, '金鳞竿', '卖鱼时鱼贩会多给几枚鳞币', 6],
    [CARD_ROD, '沧浪竿', '持有垂钓卡期间可以使用，卡到期后收回', 5],
    [5905, '朱雀鱼竿', '竿身赤红，收线时如羽翼展开', 6],
    [5906, '白虎鱼竿', '竿身有虎纹，抛竿声如低啸', 6],
    [5907, '青龙鱼竿', '竿梢似龙须，随水波轻摆', 6],
    [5908, '旺财鱼竿', '系着铜钱的鱼竿，图个好彩头', 6],
  ] as const
).map(([id, called, says, quality]) => ({
  row: {
    id,
    desc: words(says),
    shopId: SOLD[id] ?? 0,
    appearId: id,
    ...(id === CARD_ROD && { isPrivilege: 1 as const }),
  },
  called,
  says,
  quality,
}));
const rafts: readonly { row: RaftRow; called: string; says: string; quality: number }[] = (
  [
    [RAFT, '竹筏', '几根竹子扎成的小筏', 2],
    [6205, '莲舟', '每日榜文中会出现六星的委托', 6],
    [6209, '云槎', '雅兴更多，也恢复得更快', 7],
  ] as const
).map(([id, called, says, quality]) => ({
  row: {
    id,
    desc: words(says),
    shopId: SOLD[id] ?? 0,
    appearId: id,
    ...(id === 6209 && { attrs: { 20: 2000, 21: 2000 } }),
  },
  called,
  says,
  quality,
}));

/** Name of the skeleton of a rod or raft. */
const figureOf = (id: number): string => `sp_ui_fish_${id}`;
export const gearFigures: readonly string[] = [
  ...[...rods, ...rafts].map(({ row }) => figureOf(row.id)),
  ...baits.flatMap(({ row }) => row.showEff ?? []),
];

const GRADES = 10;
/** Upgrade grades of rods or rafts, starting with 1. `fishing` contains the fishing attributes of each grade. */
const grades = (
  coin: number,
  price: number,
  fishing: readonly [attribute: RodAttr, value: number],
  step: readonly [attribute: number, value: number][],
) =>
  numbered<GearGradeRow>(
    Array.from({ length: GRADES }, (_, i) => ({
      level: 10,
      exp: 3 + i,
      levelUpCost: stack(coin, price * (1 + i)),
      gradeUpCost: stack(coin, price * 10 * (1 + i)),
      attrs: { [fishing[0]]: fishing[1] * i },
      fullLevelAttrs: Object.fromEntries(step.map(([id, value]) => [id, value * 10 * i * (1 + i / 10)])),
      levelUpAttrs: Object.fromEntries(step.map(([id, value]) => [id, value * (1 + i / 5)])),
    })),
  );

/** Attributes from washing, with their value per level. */
const washes: Record<RodAttr, readonly [called: string, says: string, worth: number]> = {
  [RodAttr.SeaGod]: ['海神之佑', '鱼篓中所有鱼的属性都会提高', 80],
  [RodAttr.Steady]: ['稳竿', '上钩的鱼更难逃脱', 900],
  [RodAttr.Heavy]: ['引大鱼', '钓到的鱼更重，属性随之提高', 120],
  [RodAttr.Lucky]: ['鱼眼', '品质更好的鱼更常上钩', 600],
  [RodAttr.Trade]: ['鱼市行家', '卖鱼时得到更多鳞币', 250],
};
const PERCENT = 2;
/** Names and number formats of the gear attributes. */
export const gearAttributes = Object.fromEntries(
  Object.entries(washes).map(([id, [called]]) => [id, { name: words(called), type: PERCENT }]),
);

export const gearTables = {
  FishWashAttrDescConfig: Object.fromEntries(
    Object.entries(washes).map(([id, [called, says, worth]]): [string, WashAttrRow] => [
      id,
      { name: words(called), desc: words(says), type: PERCENT, isWash: 1, worth },
    ]),
  ),
  ...items([
    ...baits.map(({ row, ...bait }) => ({ id: row.id, icon: `bait_${row.id}_png`, ...bait })),
    ...[...rods, ...rafts].map(({ row: { id }, says, ...gear }) => ({
      id,
      icon: `gear_${id}_png`,
      ...gear,
      // Packs with these rods can be bought in each run of their event.
      says: id > CARD_ROD && id < RAFT ? `${says}。再次获得时，化为${SPARE_GEAR.count}鳞币` : says,
    })),
  ]),
  AppearanceConfig: Object.fromEntries([
    ...[...rods, ...rafts].map(({ row }) => [row.appearId, { picture: '', appearance: figureOf(row.id) }]),
  ]),
  FishBaitConfig: byId<BaitRow>(baits.map(({ row }) => row)),
  FishRodConfig: byId<RodRow>(rods.map(({ row }) => row)),
  FishRaftConfig: byId<RaftRow>(rafts.map(({ row }) => row)),
  FishRodGradeConfig: grades(
    SCALE_COIN,
    OF_COIN * 20,
    [RodAttr.Lucky, 500],
    [
      [2, 3],
      [3, 4],
    ],
  ),
  FishRaftGradeConfig: grades(
    PEARL,
    OF_PEARL / 4,
    [RodAttr.SeaGod, 100],
    [
      [1, 20],
      [4, 1],
    ],
  ),
};
