/*
 * Offers further cells for items and pictures. Some extend `ItemIcon` and override single steps:
 * the state for an entrance animation, the red dot in the bag, the stage label in dungeons. The
 * others are cells with skins of their own that pass their record on to an inner icon or set a
 * picture directly. In each of them, assigning `data` leads to `dataChanged`, which must also undo
 * what a reused cell showed before.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, Tween } from '../../engine';
import type { AssetsRow } from '../rows';
import { QualityUtil } from '../values/QualityUtil';
import { openWindow } from '../windows';
import { ItemIcon, type ItemIconData } from './ItemIcon';

/**
 * Length of one frame in ms at 30 frames per second. Four of them are about 133 ms.
 */
const FRAME = 1000 / 30;

/** Item icon with an entrance animation when its list opens. */
export class ItemIconAni extends ItemIcon {
  /**
   * `dataChanged` of the base class also ends here, so each icon shows the light, whatever its
   * record says. The record keeps its state, and the icon does not shake.
   */
  override setState(): void {
    this.showState('receive');
  }

  /**
   * Call it before `startAni`, which grows the group from this small scale.
   */
  initAni(): void {
    this.group.visible = false;
    this.group.scaleX = this.group.scaleY = 0.13;
  }

  /**
   * Grows past the full size, shrinks below it and settles at 1, in about 533 ms. `override`
   * replaces an entrance that is still running. `done` is called only if the tween reaches its
   * end, so not after `endAni`.
   */
  startAni(done?: () => void): void {
    const to = (scale: number) => ({ scaleX: scale, scaleY: scale });
    this.group.visible = true;
    Tween.get(this.group, { override: true })
      .to(to(1.08), 4 * FRAME, Ease.quadInOut)
      .to(to(1.13), 100, Ease.linear)
      .to(to(0.89), 100, Ease.quadInOut)
      .to(to(1), 200, Ease.quadInOut)
      .call(() => done?.());
  }

  endAni(): void {
    Tween.removeTweens(this.group);
    this.group.visible = true;
    this.group.scaleX = this.group.scaleY = 1;
  }
}

export interface ItemIcon2 extends ItemIcon2Skin {}
/** Item icon with name and description. */
export class ItemIcon2 extends ItemRenderer<ItemIconData> {
  protected override dataChanged(): void {
    // Comes before the check, so the inner icon gets the new record even if the item is unknown.
    // Name and description then stay as they were.
    this.icon.data = this.data;
    const item = GameModules.Config.AssetsConfig?.[this.data?.id];
    if (!item) return;
    this.nameLabel.text = text(item.name);
    QualityUtil.setLabelQualityStyle(this.nameLabel, item.quality);
    this.descLabel.textFlow = Util.generateTextFlowByLangId(item.desc);
  }
}

/** Item icon in the bag. A red dot marks usable items. */
export class BagItemIcon extends ItemIcon {
  /**
   * Nothing in the class clears it, so a blocked cell stays without a dot when it is reused for
   * another item.
   */
  private _isBlockRedPoint = false;

  protected override dataChanged(): void {
    UIUtils.InitRedPointSize(this);
    super.dataChanged();
    // A reused cell would otherwise go on listening for its previous item. This has to come before
    // the new listener is added, because it removes all listeners of the cell.
    MessageCenter.ins().removeAll(this);
    const useful = !!GameModules.Config.AssetsConfig?.[this.data?.id]?.useType;
    if (!useful) UIUtils.ShowRedPoint(this, false);
    else {
      MessageCenter.ins().addListener(`ITEM_UPDATE${this.data.id}`, this.isShowRedPoint, this);
      // The message reports only later changes, so the dot is set once for the current amount.
      this.isShowRedPoint();
    }
  }

  isShowRedPoint(): void {
    const shown = !this._isBlockRedPoint && !!GameModules.ItemModel?.CheckItemCanUse(this.data.id);
    UIUtils.ShowRedPoint(this, shown, { top: 5, right: 5 });
  }

  blockRedPoint(): void {
    this._isBlockRedPoint = true;
    UIUtils.ShowRedPoint(this, false);
  }
}

export class DungeonRewardItemIcon extends ItemIcon {
  protected override refreshStage({ id }: AssetsRow): void {
    // The hundreds digit is the stage: 123456 leaves 456, which gives 4. Ids up to 99, and those
    // with a 0 there such as 5012, show no label.
    const stage = id > 99 ? Math.floor((id % 1000) / 100) : 0;
    this.stageLab.visible = stage > 0;
    if (stage > 0) this.stageLab.text = stage + text(30020216); // 阶
  }
}

export interface ItemIconDetail extends ItemIconDetailSkin {}
/** Only the item's picture. */
export class ItemIconDetail extends ItemRenderer<ItemIconData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(this.tapped, this);
  }

  protected override dataChanged(): void {
    const { id } = this.data;
    // An unknown id leaves the previous picture in place.
    if (GameModules.Config.AssetsConfig?.[id]) this.icon.source = ResDataPath.GetImgByID(id);
    else console.error(`id为${id}的道具不存在！`);
  }

  protected override get ignoresTaps(): boolean {
    return !this.data || !!this.data.blockClick;
  }

  private tapped(): void {
    if (this.ignoresTaps) return;
    const { id, count = 0, isOwner = false, param } = this.data;
    openWindow('ItemTipsView', { id, count, isOwner, param }, this);
  }
}

export interface ItemIconSelect extends ItemIconSelectSkin {}
export class ItemIconSelect extends ItemRenderer<ItemIconData & { isSelect?: boolean }> {
  protected override dataChanged(): void {
    // The inner icon shares the record, so states that it sets are written there too.
    this.itemIcon.data = this.data;
    this.imgSelected.visible = !!this.data.isSelect;
  }
}

export interface ImageBase extends ImageSkin {}
/** List cell with a single picture. */
export class ImageBase extends ItemRenderer<string> {
  constructor() {
    super();
    // Named explicitly, because three classes here share this skin.
    this.skinName = 'ImageSkin';
  }

  protected override dataChanged(): void {
    this.image.source = this.data;
  }
}

export interface SingleImgItem extends ImageSkin {}
export class SingleImgItem extends ItemRenderer<{ res: string }> {
  constructor() {
    super();
    this.skinName = 'ImageSkin';
  }

  protected override dataChanged(): void {
    this.image.source = this.data.res;
  }
}

export interface ImageFixedSize extends ImageSkin {}
export class ImageFixedSize extends ItemRenderer<{ res: string; width: number; height: number }> {
  constructor() {
    super();
    this.skinName = 'ImageSkin';
  }

  protected override dataChanged(): void {
    this.image.source = this.data.res;
    // Sets the size of the cell itself; how the picture fills it is up to the skin.
    this.width = this.data.width;
    this.height = this.data.height;
  }
}
