/*
 * Shows the rod's current attributes beside the newly washed ones and lets the player wash again,
 * keep the result or wash automatically. A wash request is answered by a refine message, which
 * redraws both lists and passes the new result to the automatic run. That run is switched by the
 * shared isOpen flag: its setter sends a message, and the window starts or stops repeating in
 * response. Closing the window clears the flag and ends the run.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { AutoRepeat } from '../../../core/util/AutoRepeat';
import { Util } from '../../../core/util/Util';
import { BaseEuiView, WindowHelpId } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { frame, type List } from '../../../engine';
import { RequestId } from '../../../net/protocol/messages';
import { CostType } from '../../../ui/currency/CostItem';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import { playOnce } from '../../../ui/spine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import type { FishAttr } from '../rules';
import { FishWashAutoPanel } from './FishWashAutoPanel';
import { FishWashAutoSettingModel } from './FishWashAutoSettingModel';
import { askBeforeKeeping, askBeforeWash, isPrecious } from './losses';
import { shareText } from './words';

const DEW = 135;
const TITLE = 30035856; // 洗竿
const SEEN = 'FishWash';
const PAUSE = 1000;
/** Time in ms after a new result in which taps on the keep button are ignored, since they were meant for the previous result. */
const READING = 500;

/**
 * Step carried by the refine message. It selects which list is animated, and only Reveal counts as
 * a new result.
 */
enum Effect {
  None = 0,
  Reveal = 1,
  Adopted = 2,
}

const price = () => GameModules.Config.FishBaseConfig?.washCost;
/**
 * Without a configured price the answer is false, so washing is refused and not treated as free.
 */
const canPay = (showTip: boolean): boolean => {
  const cost = price();
  return !!cost && GameModules.ItemModel.checkItemEnough(cost.id, cost.count, showTip);
};

export interface FishRodWashPanel extends FishRodWashPanelSkin {}
/** Washing gives the rod new random attributes, which the player accepts or replaces by another wash. */
export class FishRodWashPanel extends BaseEuiView {
  /** Passes each result to the automatic washing. */
  private washed: ((result: readonly FishAttr[]) => void) | undefined;
  /** Time of the last result. */
  private found = -READING;
  /** Automatic washing. It stops when the window closes or a wanted result is found. */
  private readonly washing = new AutoRepeat<readonly FishAttr[]>({
    // One round of the run. The callback is stored because the result arrives later, through the
    // observer set up in OnOpen. If the price cannot be paid, the run stops and nothing is sent.
    begin: (done, stop) => {
      this.washed = done;
      // If a wash is already pending, its result counts as the first one.
      if (canPay(true)) GameModules.FishingModel.sendRodRefine(stop);
      else stop();
    },
    isEnough: (list) => FishWashAutoSettingModel.checkStopCondition(list, true),
    pause: PAUSE,
    changed: (isRunning) => {
      // Keeps the flag in step when the run ends by itself. Clearing the flag sends a message that
      // calls stop again, so the check is needed to end that circle and to show the stop tip just
      // once.
      if (!isRunning && FishWashAutoSettingModel.isOpen) FishWashAutoSettingModel.isOpen = false;
    },
  });

  static override openCheck(showTip: unknown = true): boolean {
    // Only a literal false silences the tip; any other argument, or none, leaves it on.
    return GameModules.UnlockSystem.isSystemUnlockTip(System.FishingRodRerolls, showTip !== false);
  }

  static checkQualityTip = isPrecious;

  static checkFishRodRed(): boolean {
    const isOpen = GameModules.UnlockSystem.isSystemUnlock(System.FishingRodRerolls);
    // The price is checked silently here. The record is the one that OnOpen writes, so opening the
    // window affects this mark.
    return isOpen && canPay(false) && GameModules.TemporaryRecordsModel.checkWeekDayRecord(SEEN);
  }

  protected override initUI(): void {
    const { FishingModel: model } = GameModules;
    this.popAniTarget = this.commonWin;
    this._AddClick(this.washBtn, () => {
      if (canPay(true)) askBeforeWash(() => model.sendRodRefine(() => this.washing.stop()));
    });
    this._AddClick(this.keepBtn, () => {
      // Keeping is refused while a wash request is blocked as still running, since its answer
      // would replace the result on screen. With a result at 10000 ms, a tap at 10300 is ignored
      // and one at 10500 goes through.
      const isWashing = !GameModules.RepeatRpcBlockModel.checkRpc(RequestId.rodWash);
      if (isWashing || frame.now() - this.found < READING) return;
      askBeforeKeeping(() => model.sendRodSwitchAttr());
    });
    const stop = (): void => {
      FishWashAutoSettingModel.isOpen = false;
    };
    // The same button ends a run or opens the settings; the run itself is started from the
    // settings window.
    this._AddClick(this.autoBtn, () => {
      if (FishWashAutoSettingModel.isOpen) stop();
      else openWindow(FishWashAutoPanel);
    });
    this._AddClick(this.stopBtn, stop);
    this._AddClick(this.catcher, stop);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.commonWin.currencyItemList.updateData([{ itemId: DEW }]);
    const cost = price();
    if (cost) this.washCost.data = { costType: CostType.Prop, costId: cost.id, costCount: cost.count };
    this.observe(MessageDef.FISH_ROB_REFINE_UPDATE, (step: Effect) => {
      this.updateAttr(step);
      // Adopting a result must neither restart the reading time nor reach the automatic run, so
      // only a reveal goes further. The lists are already redrawn at this point.
      if (step !== Effect.Reveal) return;
      this.found = frame.now();
      this.washed?.(GameModules.FishingModel.getRobTempAttrs());
    });
    this.observe(MessageDef.FISH_WASH_AUTO_SETTING_UPDATE, this.updateAuto);
    this.updateAttr();
    // Brings the buttons into line with the flag at opening, before any message has arrived.
    this.updateAuto();
    frame.start(this.turn, this);
    GameModules.TemporaryRecordsModel.setWeekDayRecord(SEEN);
  }

  protected override OnClose(): void {
    frame.stop(this.turn, this);
    // The flag is checked first because setting it to false shows a tip even when nothing was
    // running.
    if (FishWashAutoSettingModel.isOpen) FishWashAutoSettingModel.isOpen = false;
    this.washing.stop();
  }

  private turn(): void {
    // Turns one degree per call and wraps from 359 to 0; the wheel rests where it is when the run
    // ends.
    if (FishWashAutoSettingModel.isOpen) this.wheel.rotation = (this.wheel.rotation + 1) % 360;
  }

  private updateAttr(step: Effect = Effect.None): void {
    const { FishingModel: model } = GameModules;
    const fill = (list: List, attrs: readonly FishAttr[], aniType: Effect): void => {
      // Each attribute is copied before the animation step is added, so the model's own objects
      // stay unchanged.
      list.updateData(attrs.map((attr) => ({ ...attr, aniType })));
    };
    const [own, found] = [model.getRobAttrs(), model.getRobTempAttrs()];
    // Each list reacts to one step only: Adopted animates the current attributes, Reveal the new
    // ones. A redraw without a step animates neither.
    fill(this.ownList, own, step === Effect.Adopted ? step : Effect.None);
    fill(this.foundList, found, step === Effect.Reveal ? step : Effect.None);
    this.ownNone.visible = !own.length;
    this.foundNone.visible = !found.length;
    Util.setIncludeInLayoutVisible(this.keepBtn, found.length > 0);
  }

  private updateAuto(): void {
    const { isOpen } = FishWashAutoSettingModel;
    // While a run is active, the catcher is shown as well, and a tap on it stops the run.
    this.stopBtn.visible = this.catcher.visible = isOpen;
    this.washBtn.visible = !isOpen;
    if (isOpen) this.washing.start();
    else this.washing.stop();
  }
}
WindowHelpId(68)(FishRodWashPanel);

export interface FishRodWashAttrItem extends FishRodWashAttrItemSkin {}
/** An attribute of a rod. Its colour depends on its quality. */
export class FishRodWashAttrItem extends ItemRenderer<FishAttr & { aniType: Effect }> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(() => {
      const row = GameModules.Config.FishWashAttrDescConfig?.[this.data?.type];
      if (row) CommonDescPop.show({ descText: text(row.desc), bindNode: this });
    });
  }

  protected override dataChanged(): void {
    const { type, value, level, aniType } = this.data;
    const row = GameModules.Config.FishWashAttrDescConfig?.[type];
    this.content.visible = !!row;
    // An attribute type without a table row is hidden, and its old texts are left as they were.
    if (!row) return;
    this.nameLab.text = text(row.name);
    this.valueLab.text = shareText(row.type, value, 2);
    QualityUtil.setLabelQualityStyle(this.valueLab, level);
    if (aniType === Effect.Reveal) UIUtils.drawShutter(this.content);
    if (aniType === Effect.Adopted) void playOnce(this.effect);
  }
}
