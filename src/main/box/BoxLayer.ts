import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UIUtils } from '../../core/ui/UIUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Component, type DisplayObject, TouchEvent } from '../../engine';
import { openWindow } from '../../ui/neighbours';
import { LoopState } from './BoxLoop';
import { OpenBoxAutoSettingModel as automation } from './OpenBoxAutoSettingModel';

const PIECES_WAIT = 30032723;

interface Chest extends DisplayObject {
  setAnimation(track: number, name: string, loop: boolean): unknown;
}

export interface BoxLayer extends BoxLayerSkin {}
/** The chest with its buttons: one press is one box, and "auto" goes on by itself. */
export class BoxLayer extends Component {
  private chest: Chest | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.touchGroup1.addEventListener(TouchEvent.TAP, this.onOpenBox, this);
    this.autoBtn.addEventListener(TouchEvent.TAP, this.onAutoBtn, this);
    this.boxLv.addEventListener(TouchEvent.TAP, () => openWindow('BoxLevelUpView'), this);
    UIUtils.SetClickEffect(this.touchGroup1, this.chestGroup, 0.92);
    this.chest = registry.get('SpineHelper')?.createAsyncSpine('box') ?? undefined;
    if (this.chest) {
      this.chest.scaleX = this.chest.scaleY = 0.5;
      this.chestGroup.removeChildren();
      this.chestGroup.addChild(this.chest);
    }
    this.chest?.setAnimation(0, 'a_1', true);
  }

  override onEnter(): void {
    super.onEnter();
    const bus = MessageCenter.ins();
    bus.addListener('ITEM_UPDATE4', this.refresh, this);
    bus.addListener(MessageDef.BOX_INFO_UPDATE, this.refresh, this);
    bus.addListener('AUTO_OPEN_CHANGE', this.refresh, this);
    bus.addListener('ON_CLICK_OPEN_BOX', this.onOpenBox, this);
    this.refresh();
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
  }

  private refresh(): void {
    const { autoConfig, multipleData } = automation;
    const count = multipleData[autoConfig.multipleSelect] ?? 1;
    this.levelLabel.text = `宝箱 Lv.${GameModules.BoxLayerModel.getBoxLevel()}`;
    this.countLabel.text = CommonUtils.overLength(GameModules.ItemModel.GetItemCount(4));
    this.labMult.text = count > 1 ? `×${count}` : '';
    this.autoBtn.label = automation.isOpen ? '停止' : '自动';
  }

  /** One press is one box; another one while it is being opened makes haste. */
  onOpenBox(): void {
    const { BoxLayerModel: model } = GameModules;
    if (automation.isOpen) automation.isOpen = false;
    else if (!model.isInState(LoopState.Find, LoopState.Open, LoopState.SummonBoss)) model.changeState(LoopState.Find);
    else if (model.isSeriesMode && model.isOpenSpeedUp) model.isSeriesOpen = true;
    else if (!model.isOpenSpeedUp) model.sendOpenBoxSpeedUp(true);
  }

  private onAutoBtn(): void {
    const { BoxLayerModel: model, EquipModel: equips, UserTips } = GameModules;
    if (automation.isOpen) automation.isOpen = false;
    else if (equips.openEquipList.length || model.isOpen) UserTips?.showTipsByLangId(PIECES_WAIT);
    else
      openWindow('AutoOpenBoxPanel', () => {
        automation.isOpen = true;
        model.changeState(LoopState.Find);
      });
  }
}
