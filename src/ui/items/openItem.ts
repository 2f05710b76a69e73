import { GameModules } from '../../core/modules/GameModules';
import { type ClassName, registry } from '../../core/modules/registry';
import type { DisplayObject } from '../../engine';
import type { AssetsRow } from '../rows';
import { isOpen, openWindow } from '../windows';
import { type ItemIconData, ItemType } from './ItemIcon';

type Target = [window: string, ...args: unknown[]];

/** Fashion types that are shown on a separate figure. */
const WORN_ALONE = [101, 102, 103, 104, 200];
const BUNDLES = [104, 106];

/** The page about an item in its collection book. Null if the book has no page for it, undefined if the item belongs to no book. */
function handbookPage(id: number, item: AssetsRow): Target | null | undefined {
  const { ArtifactModel } = GameModules;
  switch (item.type) {
    case ItemType.Mount:
      return ['MountHandbookDetailView', id];
    case ItemType.ValhallaHero:
      return ['ValhallaHandBookDetailView', id, null, true];
    case ItemType.Pet:
      return ['PetHandbookDetailView', id];
    case ItemType.Bloodline:
      return ['BloodlineHandBookDetailView', id];
    case ItemType.Curio:
      return ['CuriosInfoMainWin', id];
    case ItemType.TeamFightHero:
      return ['TeamFightHeroInfoPanel', [id], 0];
    case ItemType.ArtifactOrb:
      return ['ArtifactOrbIllusInfoPanel', ArtifactModel?.orbs?.getEmpatyOrbDataById(id)];
    case ItemType.SpecialSword: {
      const sword = GameModules.Config.SpecialSwordConfig?.[id];
      return sword ? ['MountHandbookDetailView', sword.showId] : null;
    }
    case ItemType.Building:
      return ['HomelandBuildingDetailView', item.param, null, true];
    default:
      return undefined;
  }
}

/** The most detailed window about an item, for its owner or for another player. */
export function windowFor(
  { id, count, isOwner, param, notShowGetWat }: ItemIconData,
  item: AssetsRow,
  icon: unknown,
): Target | null {
  if (item.type === ItemType.Appearance && item.useType === 105) return ['FashionInfoView', id];
  if (item.type === ItemType.Fashion) {
    const alone = WORN_ALONE.includes(GameModules.Config.FashionConfig?.[id]?.type ?? 0);
    return [alone ? 'FashionInfoView1' : 'FashionInfoView', id];
  }
  const page = isOwner ? undefined : handbookPage(id, item);
  if (page !== undefined) return page;
  const special = GameModules.Config.SpecialEquipConfig?.[id];
  if (special) {
    const { lv, attrs } = special;
    return ['EquipDataPanel', { uid: 0, id, type: item.subType, quailty: item.quality, lv, attrs }, false];
  }
  const tips = { id, count, isOwner, param, notShowGetWat };
  const use = GameModules.Config.AssetsUseConfig?.[id]?.type ?? 0;
  const beside: Target = ['ItemTipsView', tips, icon];
  if (![101, 102, 104, 106, 107, 108].includes(use)) return beside;
  if (!isOwner) {
    if (BUNDLES.includes(use)) return ['ArtifactItemUseView', tips, true];
    return use === 102 || use === 108 || isOpen('ItemPreviewView') ? beside : ['ItemPreviewView', tips];
  }
  if (item.itemWay?.length !== 0) return ['ItemTipsView', tips, false];
  if (BUNDLES.includes(use)) return ['ArtifactItemUseView', tips];
  if (use === 108) return ['QiXiTalkItemUseView'];
  return (use === 102 ? item.price : item.type === 43) ? beside : ['ItemUseView', tips, false];
}

/** Opens the details of an item. If the feature with its collection book has been removed, opens the normal item tips. */
export function openItem(data: ItemIconData, item: AssetsRow, icon: DisplayObject): void {
  const target = windowFor(data, item, icon);
  if (!target) return;
  const isBuilt = !!registry.get(target[0] as ClassName);
  if (isBuilt) openWindow(...target);
  else openWindow('ItemTipsView', { id: data.id, count: data.count ?? 0 }, icon);
}
