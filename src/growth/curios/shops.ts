/*
 * Turns config tables into display data for the shops: names, filter entries and the chances per
 * quality. The filter collects its shops from the material types in the rows and asks CuriosModel
 * which are unlocked.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { allRows } from './rules';

declare module '../../core/config/rows' {
  interface TableColumns {
    'growth/curios/shops': { CuriosShopTypeConfig?: Record<number, { name: number } | undefined> };
  }
}

const ALL = 30038318; // 全部
export const ALL_SHOPS = -1;

export const shopName = (shop: number): string => text(GameModules.Config.CuriosShopTypeConfig?.[shop]?.name ?? 0);

/** Shops for the filter: all, none, then the shops from best to worst. */
export function shopNames(): { shop: number; name: string }[] {
  const types = new Set(allRows(GameModules.Config).map(({ materialType }) => materialType));
  // Types of 0 or below are kept without asking the model; positive ones must be unlocked.
  const open = [...types].filter((shop) => shop <= 0 || GameModules.CuriosModel.checkShopIsUnlock(shop));
  return [
    { shop: ALL_SHOPS, name: text(ALL) },
    ...open.sort((a, b) => (b || Infinity) - (a || Infinity)).map((shop) => ({ shop, name: shopName(shop) })),
  ];
}

/** Qualities of a shop with their probabilities, best first. */
export const qualitiesOf = (shop: number): { quality: number; chances: number[] }[] =>
  Object.entries(GameModules.Config.CuriosShopConfig?.[shop]?.rateShow ?? {})
    .map(([quality, chances]) => ({ quality: Number(quality), chances }))
    .sort((a, b) => b.quality - a.quality);
