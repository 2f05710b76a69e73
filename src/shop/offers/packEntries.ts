/*
 * Creates the icons that lead to limited packs, one for all packs and one for each of several
 * tags. A shared factory builds each rule, which asks the shop model again whenever it is
 * evaluated. While packs exist, the icon counts down to the earliest end, then has the model
 * refreshed and sends a message so that the icons can follow.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { type EntryClass, entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { inReview, table } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';
import * as firstRecharge from './first/entries';

// Limited packs. The tag of a pack is the feature that it helps with.

interface Pack {
  id: number;
  /** In seconds. */
  expireTime: number;
}

/**
 * Refreshes the model first, so expired packs do not count. A pack carries no tag itself, so it is
 * looked up in ShopConfig by id. Before the shop model exists, the list is empty.
 */
function packs(tag?: number): Pack[] {
  GameModules.ShopModel?.updatePopupPackInfos();
  const all: Pack[] = GameModules.ShopModel?.getLimitPacks() ?? [];
  return tag ? all.filter(({ id }) => table('ShopConfig')[id]?.tag === tag) : all;
}

/** Creates the icon rule for the packs with a tag. The icon is hidden while a one-time offer for the same feature is available. */
const limitPack = (tag?: number, instead?: { checkShowIcon(): unknown }): EntryClass =>
  entry({
    window: 'LimitPackageView',
    // The result is the number of matching packs, so 0 hides the icon.
    shown: () => !inReview() && !instead?.checkShowIcon() && packs(tag).length,
    red: () => false,
    draw(rule) {
      // For packs ending at 500 and 300 this is 300, counted to as 300000 ms. Without packs it
      // would be Infinity, so drawing relies on the icon being shown only while there are some.
      const end = Math.min(...packs(tag).map(({ expireTime }) => expireTime));
      rule.countTo(end * 1000, () => {
        GameModules.ShopModel.updatePopupPackInfos();
        dispatch(MessageDef.LIMIT_RULEICON_UPDATE);
      });
    },
    // Hands over all packs, not just those of this icon; the tag only tells the window which one
    // was requested.
    tap: () => openWindow('LimitPackageView', packs(), undefined, tag),
  });

export const LimitPackageIconRule = Type()(limitPack());
export const FormationLimitPackageIconRule = limitPack(1);
/**
 * With a second argument, the icon gives way as long as the other rule wants to be shown.
 */
export const MountLimitPackageIconRule = limitPack(2, firstRecharge.MountFirstChargeIconRule);
export const PetLimitPackageIconRule = limitPack(4, firstRecharge.PetFirstChargeIconRule);
export const ArtifactLimitPackageIconRule = limitPack(5);
export const ForgeLimitPackageIconRule = limitPack(6);
export const GemLimitPackageIconRule = limitPack(7, firstRecharge.GemFirstChargeIconRule);
export const SpiritsLimitPackageIconRule = limitPack(8);
export const FishLimitPackageIconRule = limitPack(9);
export const ValhallaLimitPackageIconRule = limitPack(10);
export const BloodlineRefiningLimitPackageIconRule = limitPack(11);
export const LandLimitPackageIconRule = limitPack(12, firstRecharge.LandFirstChargeIconRule);
export const CuriosLimitPackageIconRule = limitPack(14, firstRecharge.CuriosFirstChargeIconRule);
export const ElfLimitPackageIconRule = limitPack(15);
export const ArtifactOrbLimitPackageIconRule = limitPack(16);
export const HomelandLimitPackageIconRule = limitPack(17);
export const ValhallaFormationLimitPackageIconRule = limitPack(18);
export const PetSoulLimitPackageIconRule = limitPack(19);
