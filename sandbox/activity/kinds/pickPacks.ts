/*
 * The player's choice for each place of a pack is stored first, and both the purchase check and
 * the extra goods read it back through `chosen`. Operation 0 writes the id of the chosen goods,
 * and `chosen` turns the stored ids into rewards.
 */
import { choiceKey, PICKS, type PickRow } from '../../../src/activity/packs/rules';
import { Refusal } from '../../core/Feature';
import type { Stack } from '../../items/counts';
import type { Kind, Run } from '../Kind';

const packOf = ({ context, row }: Run, shopId: number): PickRow | undefined =>
  context.row('Activity11Config', row.id)?.[shopId];

const chosen = (run: Run, shopId: number): (Stack | undefined)[] =>
  Object.keys(packOf(run, shopId)?.chooseIds ?? {}).map((place) => {
    // A place without a choice stays in the list as undefined, which `checkOffer` needs to notice
    // it.
    const goods = run.progress.records[choiceKey(shopId, Number(place))];
    return goods ? run.context.row('Activity11TypeConfig', goods)?.reward : undefined;
  });

/** Packs whose contents the player chooses in part. `records` stores the choice. */
export const pickPacks: Kind = {
  type: PICKS,
  operate: {
    0(run, key, choice) {
      // The key joins shop and place: 1203 means shop 120, place 3.
      const goods = packOf(run, Math.floor(key / 10))?.chooseIds[key % 10]?.[choice];
      if (!goods) throw new Refusal('没有这个选择');
      run.progress.records[key] = goods;
      return undefined;
    },
  },
  checkOffer(run, shopId) {
    // A pack without places to choose gives an empty list, which passes.
    if (!chosen(run, shopId).every(Boolean)) throw new Refusal('请先选好礼包中的奖励');
  },
  extras: (run, shopId) => chosen(run, shopId).flatMap((reward) => reward ?? []),
};
