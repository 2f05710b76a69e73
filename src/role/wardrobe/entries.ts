import { GameConst } from '../../core/constants/GameConst';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import type { AttrItemData } from '../../ui/popups/cells/AttrItem';
import type { Stack } from '../../ui/rows';
import { ShowDataKey } from '../../ui/spine';
import type { Attributes } from '../../ui/values/attributes';
import type { ShowInfo } from '../looks/showInfo';
import { ACTIVATED, wearRow } from '../looks/tables';

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/wardrobe/entries': {
      ShopConfig?: Record<number, { cost: Stack[] } | undefined>;
    };
  }
}

/** State of a fashion for the player. */
export type WearState = 'use' | 'normal' | 'lock';

/** Something to wear in a list. */
export interface WearEntry {
  /** −1: no skin. 0: nothing. */
  id: number;
  state: WearState;
  select: boolean;
  showRed: boolean;
  /** The end time in seconds; 0 if it does not expire. */
  endTime: number;
}

const shop = () => GameModules.ShopModel;

/** Starts a short demonstration fight with this look. */
export const showBattle = (info: ShowInfo): void => GameModules.RaidModel?.startFashionBattle?.(info);

export function stateOf(id: number, type: number): WearState {
  const { FashionModel: looks } = GameModules;
  if (!looks.IsFashionActive(id)) return 'lock';
  return looks.getListedSkin(type) === id ? 'use' : 'normal';
}

/** Whether the item is for sale to the player, who can pay for it now without jade. Jade has many uses, so it causes no red dot. */
export function isRed(id: number): boolean {
  const shopId = wearRow(id)?.shopId ?? 0;
  return !!priceOf(id) && !!shop()?.canOfferItem(shopId, 1) && !costOf(id).some((cost) => cost.id === Item.Jade);
}

export const wearEntry = (id: number, type: number, selected: number): WearEntry => ({
  id,
  state: stateOf(id, type),
  select: id === selected,
  showRed: isRed(id),
  endTime: GameModules.FashionModel.GetFashionDuration(id),
});

/** Price in the shop; empty if it is not for sale. */
function costOf(id: number): Stack[] {
  const { ShopConfig } = GameModules.Config;
  return ShopConfig?.[wearRow(id)?.shopId ?? 0]?.cost ?? [];
}

/** The first part of the price, which is shown. Owned fashion can be bought again only if it expires. */
export function priceOf(id: number): Stack | undefined {
  const { FashionModel: looks } = GameModules;
  const isPermanent = looks.IsFashionActive(id) && !looks.GetFashionDuration(id);
  return isPermanent ? undefined : costOf(id)[0];
}

/** Buys the item once if the player can pay for it. */
export function buy(id: number): void {
  const cost = costOf(id);
  if (cost.length && cost.every(({ id, count }) => GameModules.ItemModel.checkItemEnough(id, count)))
    shop()?.sendBuyItem(wearRow(id)!.shopId!, 1, false, () => tip(ACTIVATED));
}

export const isFinest = (id: number): boolean => !!GameModules.Config.FashionBaseConfig?.itemEffect?.includes(id);
export const ownedCount = (entries: readonly { state: WearState }[]): number =>
  entries.filter(({ state }) => state !== 'lock').length;

/** Appearances of an equipment type. Of identical ones only one is listed, preferably an owned one. */
export function equipmentLooks(part: ShowDataKey): number[] {
  const { FashionModel: looks, RoleModel: role } = GameModules;
  const others = looks.getOtherKungfuEquip(role.kungfuId, part, role.subJob);
  const seen = new Set<string>();
  const lookOf = (id: number) => String(wearRow(id)?.appearIds);
  return looks.GetFashionList(GameConst.ShowTypeToFashionType[ShowDataKey[part]], true).flatMap((id) => {
    const look = lookOf(id);
    // Initial clothes of other kung-fu types are listed only if the player has found them.
    if ((others.has(id) && !looks.IsFashionActive(id)) || seen.has(look)) return [];
    seen.add(look);
    // Different appearances can share a picture.
    const icon = GameModules.Config.AssetsConfig?.[wearRow(id)?.itemId ?? id]?.icon ?? '';
    const same = looks.GetSameResEquipList(icon).map((item) => GameModules.Config.AssetsConfig?.[item]?.param ?? 0);
    return [same.findLast((other) => lookOf(other) === look && looks.IsFashionActive(other)) ?? id];
  });
}

/** Attributes for a list of `AttrItem3`, the most important ones first. */
export function attributeEntries(attributes: Attributes = {}): AttrItemData[] {
  const priority = (id: number) => GameModules.Config.AttrConfig?.[id]?.priority ?? id;
  return Object.entries(attributes)
    .map(([id, val]) => ({ id: Number(id), val, isAdd: true, isLight: true, size: 20, canClick: true }))
    .sort((a, b) => priority(a.id) - priority(b.id));
}
