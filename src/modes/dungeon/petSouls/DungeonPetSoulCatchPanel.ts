/*
 * Runs the catching of a dungeon soul against a clock and a limited number of throws. `OnOpen`
 * takes a copy of the attempt, a throw goes to the server through the raid model, and the reply
 * returns as `DUNGEON_CATCH_INFO_UPDATE` to `onNews`. With a result, `onCatchInfoUpdate` stores
 * the new numbers and plays the animation, whose end decides whether the window closes or waits
 * for another throw. Whether the attempt still runs is judged by comparing its `uid` with the one
 * the model is currently catching.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { GameServer } from '../../../net/clock/GameServer';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { CountDownLabel } from '../../../ui/progress';
import { openWindow } from '../../../ui/windows';
import type { CatchResult } from '../messages';
import type { DungeonCatchRecord } from '../scene';
import { DungeonPetSoulBaseCatchPanel } from './DungeonPetSoulBaseCatchPanel';
import { showCaught } from './outcome';
import { CAUGHT, SoulState } from './rules';

const GIVE_UP = 30037031; // 放弃后，这个宠魂不会再让你收服。真的要放弃吗？
const GIVE_UP_RARE = 30036984; // 这是一个稀有的宠魂，真的要放弃吗？
const HURRY = 30037032; // 收服时间快要结束了
/** Keys of both questions before giving up. */
const [SURE, RARE] = ['DungeonGiveUpTip', 'DungeonGiveUpDungeonGiveUpHighQualityTipTip'];
/** Above this quality, giving up a soul needs a confirmation. */
const COMMON = 3;
const [LEFT, NONE_LEFT] = [0x00ff42, 0xff6565];
const [IN_TIME, LATE] = [0x8be06e, 0xff6565];

/** Window for a dungeon soul, with a time limit and a limited number of throws. */
export class DungeonPetSoulCatchPanel extends DungeonPetSoulBaseCatchPanel {
  private petSoulInfo!: DungeonCatchRecord;

  private get model() {
    return GameModules.DungeonRaidModel;
  }

  protected override initUI(): void {
    super.initUI();
    // The window is left through the give-up button, so the shared close button and the escape
    // hint are taken out of the layout.
    for (const part of [this.closeBtn, this.escapeTipGr]) Util.setIncludeInLayoutVisible(part, false);
    this._AddClick(this.giveupBtn, () => this.giveUp());
  }

  protected override OnOpen(attempt: DungeonCatchRecord): void {
    // A copy, because `onCatchInfoUpdate` writes the new count and loyalty into it and the
    // sender's record must stay as it was.
    this.petSoulInfo = { ...attempt };
    this.observe(MessageDef.DUNGEON_CATCH_INFO_UPDATE, this.onNews);
    this.updateContent(true);
    this.initLeftModelSpine();
    this.initRightModel(attempt.petSoulID);
    this.updateTimeLabelTip();
  }

  /** Ends the attempt when the window is closed in any way, so that other players can try. */
  protected override OnClose(): void {
    super.OnClose();
    // A question still on screen would otherwise outlive the window and act on an attempt that has
    // been left.
    for (const question of [SURE, RARE]) UserWarn.ins().takeBack(question);
    const { uid, mapId } = this.petSoulInfo ?? {};
    // The leave message is sent only while the model's current attempt has this `uid`, so closing
    // the window does not end a different one.
    if (this.model.getCatching()?.uid === uid) this.model.sendLeaveCatch(uid, mapId);
  }

  private get quality(): number {
    return GameModules.Config.PetSoulConfig?.[this.petSoulInfo.petSoulID]?.quality ?? 0;
  }

  protected override throwGourd(item: number, jump: boolean): void {
    const { mapId, catchCount, petSoulID } = this.petSoulInfo;
    this.model.sendStartCatch(mapId, catchCount, item, jump, petSoulID);
  }

  /** Gives up the soul after a confirmation. Does nothing during a throw, which may still catch it. */
  private giveUp(): void {
    if (this.isBusy()) return;
    const { uid, mapId } = this.petSoulInfo;
    // With quality 3 the second entry is `false` and one question remains; with quality 4 both are
    // listed.
    const questions = [
      { key: SURE, text: text(GIVE_UP) },
      this.quality > COMMON && { key: RARE, text: text(GIVE_UP_RARE) },
    ];
    askInTurn(questions, () => {
      this.model.sendLeaveCatch(uid, mapId);
      this.CloseSelf();
    });
  }

  private updateContent(isFirst = false): void {
    const { petSoulID, loyalty, maxLoyalty, maxCatchCount, catchCount } = this.petSoulInfo;
    const row = GameModules.Config.PetSoulConfig?.[petSoulID];
    if (!row) return;
    this.showCards(row.quality, isFirst);
    this.updateBar(loyalty, maxLoyalty);
    this.updatePetSoulIcon(row);
    // With 5 throws allowed and 5 used, 0 is left and the number turns red.
    const left = maxCatchCount - catchCount;
    this.sulpCatchLab.text = String(left);
    this.sulpCatchLab.textColor = left > 0 ? LEFT : NONE_LEFT;
  }

  /** Colours the clock red when little time is left, and shows a message once. */
  private updateTimeLabelTip(): void {
    const { time } = this.petSoulInfo;
    this.refreshTimeLabel.SetEndMilliTime(time, CountDownLabel.TIMETEXT_TYPE_MMSS);
    // Milliseconds until the final stretch begins. If 60 s remain and `catchCountdown` is 10,
    // spare is 50 000: the clock starts green, and the timer turns it red after 50 s. At zero or
    // below it is red at once and no message is shown.
    const spare =
      time - GameServer.serverTimeMilli - 1000 * (GameModules.Config.DungeonBaseConfig?.catchCountdown ?? 0);
    this.refreshTimeLabel.textColor = spare > 0 ? IN_TIME : LATE;
    if (spare <= 0) return;
    this.AddTimer(spare, 1, () => {
      tip(HURRY);
      this.refreshTimeLabel.textColor = LATE;
    });
  }

  /**
   * News without a result closes the window only if the model has dropped this attempt. While an
   * animation is showing, the closing is left to the callback at its end, so that the player still
   * sees the outcome.
   */
  private onNews(result?: CatchResult): void {
    this.isThrown = false;
    if (result) this.onCatchInfoUpdate(result);
    // The time is over, or the player was defeated.
    else if (!this.isShowing && this.model.getCatching()?.uid !== this.petSoulInfo.uid) this.CloseSelf();
  }

  onCatchInfoUpdate({ catchCount, loyalty, result, jump, rewards }: CatchResult): void {
    const { petSoulInfo: attempt } = this;
    // Stored before the animation starts, since `refresh` redraws from `petSoulInfo` while it
    // plays.
    Object.assign(attempt, { catchCount, loyalty });
    const isCaught = result >= CAUGHT;
    const state = isCaught ? SoulState.Caught : SoulState.Free;
    const refresh = () => this.updateContent();
    this.playCatchAnim(state, this.rightMapentity, refresh, result + 1, jump, () => {
      this.updateContent();
      // Asked only after the animation, because the attempt may have ended while it was playing.
      const isOver = this.model.getCatching()?.uid !== attempt.uid;
      if (isCaught) showCaught(rewards, attempt.petSoulID);
      else if (catchCount >= attempt.maxCatchCount) openWindow('DungeonPetSoulCatchResultView');
      // A failed throw in a running attempt keeps the window open for the next one.
      if (isCaught || isOver) this.CloseSelf();
    });
  }
}
