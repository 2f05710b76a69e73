import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UIUtils } from '../../core/ui/UIUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Component, type DisplayObject, TouchEvent } from '../../engine';
import { LoopState } from './BoxLayerModel';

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
    const loop = GameModules.BoxLayerModel;
    this.levelLabel.text = `宝箱 Lv.${loop.getBoxLevel()}`;
    this.countLabel.text = CommonUtils.overLength(GameModules.ItemModel.GetItemCount(4));
    this.autoBtn.label = loop.auto ? '停止' : '自动';
  }

  onOpenBox(): void {
    const loop = GameModules.BoxLayerModel;
    if (loop.auto) loop.auto = false;
    else if (!loop.isInState(LoopState.Find) && !loop.isInState(LoopState.Open)) loop.changeState(LoopState.Find);
  }

  private onAutoBtn(): void {
    GameModules.BoxLayerModel.auto = !GameModules.BoxLayerModel.auto;
  }
}
