import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UIUtils } from '../../core/ui/UIUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Component, Ease, frame, TouchEvent, Tween } from '../../engine';
import { openWindow } from '../../ui/neighbours';
import type { SkeletonAnimation } from '../../ui/spine';
import { OpenBoxAutoSettingModel as automation } from './automation/OpenBoxAutoSettingModel';
import { BoxAnimation, LoopState } from './BoxLoop';

const PIECES_WAIT = 30032723;

export interface BoxLayer extends BoxLayerSkin {}
/** The chest with its buttons: one press is one box, and "auto" goes on by itself. */
export class BoxLayer extends Component {
  private chest: SkeletonAnimation | undefined;
  private opening = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.touchGroup1.addEventListener(TouchEvent.TAP, this.onOpenBox, this);
    this.boxLv.addEventListener(TouchEvent.TAP, () => openWindow('BoxLevelUpView'), this);
    UIUtils.SetClickEffect(this.touchGroup1, this.chestGroup, 0.92);
    this.chest = registry.get('SpineHelper')?.createAsyncSpine('box') ?? undefined;
    if (this.chest) {
      this.chest.scaleX = this.chest.scaleY = 0.5;
      this.chestGroup.removeChildren();
      this.chestGroup.addChild(this.chest);
    }
    this.chest?.setAnimation(0, 'a_9', true);
    this.equipListTip.addEventListener(TouchEvent.TAP, this.onOpenBox, this);
  }

  override onEnter(): void {
    super.onEnter();
    const bus = MessageCenter.ins();
    bus.addListener('ITEM_UPDATE4', this.refresh, this);
    bus.addListener(MessageDef.BOX_INFO_UPDATE, this.refresh, this);
    bus.addListener('AUTO_OPEN_CHANGE', this.refresh, this);
    bus.addListener('ON_CLICK_OPEN_BOX', this.onOpenBox, this);
    bus.addListener(MessageDef.ON_AUTO_BTN, this.onAutoBtn, this);
    bus.addListener('PLAY_BOX_ANI', this.playBoxAni, this);
    bus.addListener('SHOW_EQUIP_WAITING', this.showEquipWaitingTips, this);
    frame.start(this.turn, this);
    this.refresh();
    this.showEquipWaitingTips();
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
    frame.stop(this.turn, this);
    Tween.removeTweens(this.equipListTip);
  }

  /** The ring of the button turns while boxes open by themselves. */
  private turn(): undefined {
    if (automation.isOpen) this.autoGroup.rotation = (this.autoGroup.rotation + 1) % 360;
  }

  /** The lid jumps, once more for each quality above the lowest. */
  private async playBoxAni(kind: BoxAnimation, data?: { quality: number }): Promise<void> {
    if (kind !== BoxAnimation.Opening || this.opening) return;
    this.opening = true;
    const jumps = Array.from({ length: Math.max(0, (data?.quality ?? 1) - 1) }, (_, i) => `a_3${i + 2}`);
    for (const name of ['a_7', ...jumps]) await this.chest?.setAnimation(0, name, false)?.waitPlayEnd();
    this.opening = false;
    this.chest?.setAnimation(0, 'a_9', true);
  }

  /** Pieces wait for the player: the sign jumps until he looks. */
  private showEquipWaitingTips(): void {
    const { loop } = GameModules.BoxLayerModel;
    const waits = loop.waitingPieces > 0 && !automation.isOpen;
    Tween.removeTweens(this.equipListTip);
    this.equipListTip.visible = waits;
    const size = (scale: number) => ({ scaleX: scale, scaleY: scale });
    if (!waits) return;
    Tween.get(this.equipListTip, { loop: true })
      .set(size(1))
      .to(size(0.74), 66, Ease.quadInOut)
      .to(size(1.12), 100, Ease.quadInOut)
      .to(size(1.16), 66)
      .to(size(0.94), 100, Ease.quadInOut)
      .to(size(1), 133, Ease.quadInOut)
      .wait(1000);
  }

  private refresh(): void {
    const { autoConfig, multipleData } = automation;
    const count = multipleData[autoConfig.multipleSelect] ?? 1;
    this.levelLabel.text = `宝箱 Lv.${GameModules.BoxLayerModel.getBoxLevel()}`;
    this.countLabel.text = CommonUtils.overLength(GameModules.ItemModel.GetItemCount(4));
    this.labMult.text = count > 1 ? `×${count}` : '';
    this.autoGroup.visible = automation.isOpen;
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
