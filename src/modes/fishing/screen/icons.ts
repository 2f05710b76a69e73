import { records } from '../../../core/config/rows';
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import { FishItemPanleType } from '../model/FishConst';
import { FishHelp } from '../model/FishHelp';
import type { FishAttr } from '../rules';

/** A fish, another catch, or the empty slot of a type. */
export interface FishIconData {
  id?: number;
  /** Weight in 1/10000. Hidden if it is 0 or missing. */
  value?: number;
  /** Type of an empty slot. */
  type?: number;
  /** Not caught yet. */
  isLock?: boolean;
  /** True if the player has locked the fish. */
  isManuLock?: boolean;
  notShowName?: boolean;
  notTap?: boolean;
  attr?: FishAttr[];
  skills?: number[];
}

const LIVES_FROM = 30035838; // 垂钓{0}级的渔场里有这类鱼

export interface FishItemIcon extends FishItemIconSkin {}
/** Icon of a fish or another catch. A tap shows its details. */
export class FishItemIcon extends ItemRenderer<FishIconData> {
  private isShowInfo = true;
  private isTurning = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(this.onClickItem, this);
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    this.weightLab.visible = false;
    if (data.id) this.showThing(data.id);
    else if (data.type) this.showPlace(data.type);
    this.nameLab.visible = !!data.id && !data.notShowName;
  }

  private showThing(id: number): void {
    const { value = 0, isLock, isManuLock } = this.data;
    const row = GameModules.Config.AssetsConfig?.[id];
    if (!row) {
      console.log(`id为${id}的道具不存在！`);
      return;
    }
    this.iconImg.source = ResDataPath.GetImgByID(id);
    this.frameImg.source = QualityUtil.getItemQualityFrameBg(row.quality);
    this.lockGr.visible = !!isLock;
    this.lockImg.visible = !!isManuLock;
    this.nameLab.text = text(row.name);
    QualityUtil.setLabelQualityStyle(this.nameLab, row.quality);
    this.weightLab.text = FishHelp.getFishWightDesc(id, value);
    this.weightLab.visible = value > 0;
    this.unusualImg.visible = !!GameModules.Config.FishConfig?.[id]?.isUnusual;
    this.pieceImg.visible = !!GameConst.PieceType[row.type];
  }

  private showPlace(type: number): void {
    this.frameImg.source = QualityUtil.getItemQualityFrameBg(1);
    this.iconImg.source = GameModules.Config.FishTypeConfig?.[type]?.blackIcon ?? '';
    for (const mark of [this.unusualImg, this.lockGr, this.lockImg, this.pieceImg]) mark.visible = false;
  }

  setShowInfo(isShown: boolean): void {
    this.isShowInfo = isShown;
  }

  /** Plays the shaking animation, in step with the other icons. */
  showAnim(): void {
    GameModules.UIAnimModel.addToRotList(this.bodyGr);
    this.isTurning = true;
  }

  hideAnim(): void {
    if (this.isTurning) GameModules.UIAnimModel.removeFromList(this.bodyGr);
    this.isTurning = false;
  }

  protected override get ignoresTaps(): boolean {
    return !this.isShowInfo || !!this.data?.notTap;
  }

  onClickItem(): void {
    const { id, value: count = 0 } = this.data ?? {};
    if (id && !this.ignoresTaps) openWindow('ItemTipsView', { id, count });
  }
}

/** A slot in the fishing window. A tap shows the kept fish, or the scenes with fish of this type. */
export class FishEquipItemIcon extends FishItemIcon {
  override onClickItem(): void {
    const { attr, type } = this.data ?? {};
    if (attr) {
      openWindow('FishInfoPanel', this.data, FishItemPanleType.equip);
      return;
    }
    const { FishConfig, FishSceneConfig } = GameModules.Config;
    const home = records(FishSceneConfig).find(({ fishes }) => fishes.some((id) => FishConfig?.[id]?.type === type));
    if (home) tip(LIVES_FROM, home.cond);
  }
}

/** An entry of the hand-book. */
export class FishIllusEquipItemIcon extends FishItemIcon {
  override onClickItem(): void {
    if (this.data) openWindow('FishInfoPanel', this.data, FishItemPanleType.atlas, this.data.isLock);
  }
}

/** Another player's fish. */
export class FishOtherPlayerEquipItemIcon extends FishItemIcon {
  override onClickItem(): void {
    if (this.data?.attr) openWindow('FishInfoPanel', this.data, FishItemPanleType.otherPlayer, this.data.isLock);
  }
}
