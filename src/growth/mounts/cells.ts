/*
 * Draws mounts as list tiles, as cards of the summoning offer and as entries of the material list.
 * Both tile classes share one function that turns a cell into a look, so they treat empty, locked
 * and unknown cells alike. The card and the material entry fill their parts in dataChanged and set
 * visibility or greyness for either case, so nothing remains from earlier data.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { GrowthTile, NamedTile, type NamedTileLook } from '../../ui/tiles';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { levelText, nameOf, passiveLooks } from './describe';
import { priceOf } from './price';
import { type Mount, type OfferedMount, qualityOf, summonCost } from './rules';

export interface MountCell {
  /** "unknow": a kind that the player never had; "canUnlock": the next slot that can be bought. */
  state: 'normal' | 'empty' | 'lock' | 'canUnlock' | 'unknow' | 'add';
  /**
   * Only the id is required, so a kind can be shown without a mount that the player owns, as for
   * set members and wishes.
   */
  mountData?: Pick<Mount, 'id'> & Partial<Mount>;
  onSet?: boolean;
  select?: boolean;
  /** Used in a preset. */
  used?: boolean;
  costId?: number;
  costVal?: number;
}

/**
 * A slot for sale is handled first, because the check for missing mount data would drop its price.
 * The states "add" and "lock" have an effect only without mount data.
 */
function lookOf({ state, mountData, onSet, select, used, costId, costVal }: MountCell): NamedTileLook {
  if (state === 'canUnlock')
    return { element: ResDataPath.GetImgByID(costId ?? 0), count: costVal, add: true, name: '' };
  if (!mountData) return { add: state === 'add', locked: state === 'lock', gray: state === 'lock', name: '' };
  const { id, level = 0, star, lock } = mountData;
  // Returns early, so level, stars and marks are left out even if the cell contains them.
  if (state === 'unknow') return { id, gray: true };
  const badge = onSet ? say('骑乘中') : undefined;
  // A cell with only an id has the default level 0 and shows no level text.
  return { id, level: level ? levelText(level) : '', stars: star, badge, selected: select, used, locked: lock };
}

/** A mount in a list or an empty slot. */
export class MountIconItem extends GrowthTile<MountCell> {
  protected override look = lookOf;
}

/** Tile with the mount's name. */
export class MountNamedItem extends NamedTile<MountCell> {
  protected override look = lookOf;
}

export interface MountSummonOptionItem extends MountSummonOptionItemSkin {}
/** A mount that can be summoned. */
export class MountSummonOptionItem extends ItemRenderer<OfferedMount & { isChosen: boolean }> {
  protected override dataChanged(): void {
    const { id, isChosen } = this.data;
    const isSummoned = GameModules.MountModel.isSummoned(this.data);
    const quality = qualityOf(GameModules.Config, { id });
    this.frame.source = `mount_card_${quality}`;
    this.qualityImg.source = ResDataPath.GetQualityIconBg(quality);
    this.nameLab.text = nameOf({ id });
    QualityUtil.setLabelQualityStyle(this.nameLab, quality);
    this.mountShow.SetMountData(id, 0, false);
    // The price is determined from the id alone and hidden once the mount is taken.
    this.costItem.data = priceOf(summonCost(GameModules.Config, { id }));
    this.costItem.visible = !isSummoned;
    this.takenGroup.visible = isSummoned;
    this.selectImg.visible = isChosen;
  }
}

export interface MountSwallowItem extends MountSwallowItemSkin {}
/** A mount that can be absorbed. */
export class MountSwallowItem extends ItemRenderer<Mount> {
  protected override dataChanged(): void {
    const { data: mount } = this;
    this.tile.data = { state: 'normal', mountData: mount };
    this.nameLab.text = nameOf(mount);
    QualityUtil.setLabelQualityStyle(this.nameLab, qualityOf(GameModules.Config, mount));
    this.skillList.updateData(passiveLooks(mount).filter(({ id }) => id > 0));
    // Only greys the button. The tap itself is refused in MountSwallowView, which makes the same
    // preset check.
    UIUtils.setGray(this.selectBtn, !!GameModules.PresetModel?.IsMountUsed(mount.uid));
  }
}
