import { ShopTab } from '../../src/shop/shop/rows';
import type { Stack } from '../../src/ui/rows';
import { Item } from '../kit';

// biome-ignore lint/suspicious/noExplicitAny: each table has its own rows
type Tables = Record<string, Record<string, any>>;

/** Item → value in jade, for items without a jade price. Looks and rods have the price of similar ones. */
const VALUES: Record<number, number> = {
  [Item.Jade]: 1,
  62: 1, // 星砂
  68: 0.25, // 鳞币
  69: 2, // 水灵珠
  135: 5, // 润竿露
  224: 0.5, // 福贝
  225: 20, // 画境笔
  259: 150, // 凝魄香
  5172: 10, // 金箔
  5903: 300, // 金鳞竿
  5905: 300, // 朱雀鱼竿
  5906: 300, // 白虎鱼竿
  5907: 300, // 青龙鱼竿
  5908: 300, // 旺财鱼竿
  27023: 60, // 金纹葫芦
  28103: 680, // 枫丹霓裳
  40502: 480, // 御风葫芦
  41702: 360, // 叶灵之影
  126911: 600, // 英灵请帖
  130609: 1200, // 聚灵盏
  301007: 320, // 黛墨折扇
  301009: 320, // 紫云法杖
};

const sum = (numbers: number[]): number => numbers.reduce((all, one) => all + one, 0);

/** The price in jade of each item that is sold alone. The prices of the shop come before those of events. */
function jadePrices(shop: Tables[string]): Record<number, number> {
  const prices = { ...VALUES };
  const isRegular = ({ tab }: { tab: number }): boolean => tab === ShopTab.Diamonds;
  const rows = Object.values(shop).filter(({ cost, rewards }) => cost[0]?.id === Item.Jade && rewards.length === 1);
  for (const row of [...rows.filter((offer) => !isRegular(offer)), ...rows.filter(isRegular)])
    prices[row.rewards[0].id] = row.cost[0].count / row.rewards[0].count;
  return prices;
}

/** Calculates the value that packs show, in percent of their price and rounded down to tens. 10 jade cost one yuan. */
export function addRibbons(tables: Tables): void {
  const { ShopConfig, PayConfig, ShopGiftConfig, ShopGiftCondConfig = {}, ActivityShopConfig } = tables;
  const { Activity11Config = {}, Activity13Config = {}, Activity20Config = {} } = tables;
  const prices = jadePrices(ShopConfig);
  const valueOf = ({ id, count }: Stack): number => {
    if (!prices[id]) throw new Error(`${id} is in a pack with a ribbon, but has no value in content/shop/ribbons.ts`);
    return prices[id] * count;
  };
  const costOf = ({ payId, cost }: { payId: number; cost: Stack[] }): number =>
    payId ? 10 * PayConfig[payId].priceR : cost[0].count;
  const ribbon = (values: number[], cost: number): number => Math.floor((10 * sum(values)) / cost) * 10;

  /** Contents that are not in the shop: the days of a week fund, and the cheapest of the things that the player can choose from. */
  function valuesElsewhere(id: number): number[] {
    const [, days = {}] = Object.entries(Activity13Config).find(([week]) => ActivityShopConfig[week]?.[id]) ?? [];
    const picks = Object.values(Activity11Config).find((packs) => packs[id])?.[id].chooseIds ?? {};
    return [
      ...Object.values<{ rewards: Stack[] }>(days).flatMap(({ rewards }) => rewards.map(valueOf)),
      ...Object.values<number[]>(picks).map((ids) =>
        Math.min(...ids.map((choice) => valueOf(tables.Activity11TypeConfig[choice].reward))),
      ),
    ];
  }

  for (const row of Object.values(ShopConfig))
    if (row.showMultiple)
      row.showMultiple = ribbon([...row.rewards.map(valueOf), ...valuesElsewhere(row.id)], costOf(row));
  for (const line of Object.values(Activity20Config).flatMap(Object.values))
    if (line.showMultiple) line.showMultiple = ribbon(line.rewards.map(valueOf), costOf(ShopConfig[line.rechargeId]));
  for (const chain of Object.values(ShopGiftCondConfig)) {
    const steps = Object.values<{ shopId?: number; rewards: Stack[] }>(ShopGiftConfig[chain.id]);
    const paid = steps.flatMap(({ shopId }) => (shopId ? [costOf(ShopConfig[shopId])] : []));
    const values = steps.flatMap(({ rewards }) => rewards.map(valueOf));
    chain.showMultiple = ribbon(values, sum(paid));
  }
}
