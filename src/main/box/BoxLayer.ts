/*
 * Shows the treasure chest with its labels and turns taps into steps of the opening loop that
 * BoxLayerModel drives. Taps start a search, ask for more speed or switch automatic opening, and
 * the loop answers with messages that play chest animations or show waiting equipment. Message
 * listeners and the frame callback live from onEnter to onExit. The visibility of the equipment
 * sign also serves as the memory of what was last shown.
 */
import { type BusListener, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Util } from '../../core/util/Util';
import { Component, frame, Tween } from '../../engine';
import { openWindow } from '../../ui/windows';
import { OpenBoxAutoSettingModel as automation } from './automation/OpenBoxAutoSettingModel';
import { Chest, type Gift } from './Chest';
import { letCountsGo } from './flights';
import { BoxAnimation, LoopState } from './states';

const LEVEL = 30020021; // {0}级
const TIMES = 30020168; // ×{0}
/** Figure above the chest while equipment is waiting. */
const HERALD = 'sp_spirit_24001';

/**
 * Merges with the class below, so that skin parts such as chestGroup are typed without field
 * declarations.
 */
export interface BoxLayer extends BoxLayerSkin {}
/** The treasure box with its buttons. One button opens a box, another one starts automatic opening. */
export class BoxLayer extends Component {
  private chest!: Chest;
  private _canClickHeroSpine = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    const press = () => this.onOpenBox();
    // Passed as a function because the loop switches isStandState between 0 and 1 each time it
    // enters Wait.
    this.chest = new Chest(this.chestGroup, this.heroSpine, () => !!GameModules.BoxLayerModel.isStandState);
    this.touchGroup1.addClickEvent(press, this);
    this.equipListTip.addClickEvent(press, this);
    this.heroSpine.addClickEvent(this.onHeroSpine, this);
    this.boxLv.addClickEvent(() => openWindow('BoxLevelUpView'));
    UIUtils.SetClickEffect(this.touchGroup1, this.chestGroup, 0.92);
    this.spEff.setAnimation(0, 'a_1', false);
  }

  override onEnter(): void {
    super.onEnter();
    const events: [name: string, react: BusListener][] = [
      [`${MessageDef.ITEM_UPDATE}${Item.BoxKey}`, this.refresh],
      [MessageDef.BOX_INFO_UPDATE, this.refresh],
      ['AUTO_OPEN_CHANGE', this.refresh],
      [MessageDef.ON_CLICK_OPEN_BOX, this.onOpenBox],
      [MessageDef.ON_AUTO_BTN, this.onAutoBtn],
      [MessageDef.PLAY_BOX_ANI, this.playBoxAni],
      [MessageDef.SET_CLICK_HEROSPINE, this.setClickHeroSpine],
      [MessageDef.PLAY_CLICK_FIGHT_BUTTON_EFF, this.playButtonEff],
      [MessageDef.SHOW_EQUIP_WAITING, this.showEquipWaitingTips],
      [MessageDef.EQUIP_SALE_RESPONSE, this.showEquipWaitingTips],
    ];
    // Registering with this as owner lets onExit drop the whole list by one removeAll, so a new
    // entry needs no cleanup of its own.
    for (const [name, react] of events) MessageCenter.ins().addListener(name, react, this);
    GameModules.RedManager?.bindRedTreeNode(RedTrees.BoxLevelTree, 'BoxLevel', this.boxLv);
    frame.start(this.turn, this);
    this.refresh();
    // Pieces may have waited since the last login.
    this.equipListTip.visible = false;
    // The sign was just hidden, so waiting pieces count as a change here and the figure and bounce
    // start again. If none wait, this call returns early.
    this.showEquipWaitingTips();
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
    GameModules.RedManager?.unbindRedTreeNode(RedTrees.BoxLevelTree, 'BoxLevel', this.boxLv);
    frame.stop(this.turn, this);
    Tween.removeTweens(this.equipListTip);
    // BoxPieces holds the counters while it requests a reward or a sale. Leaving releases them
    // without waiting for the reply.
    letCountsGo();
  }

  // ---- display

  /** The ring of the button turns while boxes open by themselves. */
  private turn(): undefined {
    if (automation.isOpen) this.autoGroup.rotation = (this.autoGroup.rotation + 1) % 360;
  }

  private playBoxAni(kind: BoxAnimation, gift?: Gift, done?: () => void): void {
    void this.chest.play(kind, gift, done);
  }

  private playButtonEff(): void {
    this.spEff.setAnimation(0, 'a_2', false)?.add('a_1', 0);
  }

  private refresh(): void {
    const { BoxLayerModel: model } = GameModules;
    const count = model.boxesAtOnce;
    this.levelLabel.text = text(LEVEL, model.getBoxLevel());
    this.countLabel.text = CommonUtils.overLength(GameModules.ItemModel.GetItemCount(Item.BoxKey));
    this.labMult.text = count > 1 ? text(TIMES, count) : '';
    this.autoGroup.visible = automation.isOpen;
    this.autoBtn.label = automation.isOpen ? say('停止') : say('自动');
  }

  /** Shows a figure and a bouncing sign on the chest while equipment is waiting. */
  private showEquipWaitingTips(): void {
    // Two waiting pieces give true by hand, but false during automatic opening.
    const waits = GameModules.BoxLayerModel.loop.waitingPieces > 0 && !automation.isOpen;
    // The loop sends SHOW_EQUIP_WAITING at each entry into Wait. Without this check, the figure
    // and the bounce would restart every time.
    if (waits === this.equipListTip.visible) return;
    Tween.removeTweens(this.equipListTip);
    this.equipListTip.visible = waits;
    this._canClickHeroSpine = waits;
    if (!waits) {
      this.chest.close();
      return;
    }
    this.playBoxAni(BoxAnimation.Figure, { spineName: HERALD });
    Util.playBubbleTipAnim(this.equipListTip);
  }

  // ---- player input

  /** False until the player's figure is on the map. */
  private get canAct(): boolean {
    return !!GameModules.RaidMgr.mMapRaid?.getMainRole()?.isLoaded;
  }

  /** A tap opens boxes. Another tap meanwhile speeds it up. */
  onOpenBox(): void {
    const { BoxLayerModel: model, GuideUtil, GameServer } = GameModules;
    if (GuideUtil) GuideUtil.boxGuideCheckTime = GameServer.serverTimeMilli;
    if (!this.canAct) return;
    // During automatic opening a tap only clears the flag. The loop state stays, and the loop
    // reads the flag when it decides how to go on.
    if (automation.isOpen) {
      automation.isOpen = false;
      return;
    }
    this.playButtonEff();
    // From Wait, Equip or Settle a tap starts Find, which itself turns to Equip if loot or pieces
    // come first outside series mode. During an opening, series mode at full speed sets
    // isSeriesOpen, which claim() uses up to go straight to the next box. Otherwise speed is
    // requested once, unless the fight has yet to begin.
    if (!model.isInState(LoopState.Find, LoopState.Open, LoopState.SummonBoss)) model.changeState(LoopState.Find);
    else if (model.isSeriesMode && model.isOpenSpeedUp) model.isSeriesOpen = true;
    else if (!model.isOpenSpeedUp && !this.isWaitingForFight) model.sendOpenBoxSpeedUp(true);
  }

  /** True if the box is open and the player's figure has not turned to the monster yet. */
  private get isWaitingForFight(): boolean {
    const { BoxLayerModel: model, RaidMgr } = GameModules;
    // Find is left out, so a tap while walking may still request speed, and the reply then ends
    // the walk through arriveNow.
    return model.isInState(LoopState.Open, LoopState.SummonBoss) && !RaidMgr.mMapRaid?.getMainRole()?.targetHandle;
  }

  private onAutoBtn(): void {
    const { BoxLayerModel: model } = GameModules;
    if (!this.canAct) return;
    if (automation.isOpen) automation.isOpen = false;
    else if (!model.loop.askToWait())
      openWindow('AutoOpenBoxPanel', () => {
        // Set the flag before changing state, because find() reads it: when off, waiting pieces
        // would lead to Equip instead of a monster.
        automation.isOpen = true;
        model.changeState(LoopState.Find);
      });
  }

  private setClickHeroSpine(canClick: boolean): void {
    this._canClickHeroSpine = canClick;
  }

  private onHeroSpine(): void {
    const { BoxLayerModel: model } = GameModules;
    // The list is read at the tap, so pieces handled since are left out, and an empty list opens
    // nothing.
    if (this._canClickHeroSpine) model.openEquipReplaceView(model.waitingEquips);
  }
}
