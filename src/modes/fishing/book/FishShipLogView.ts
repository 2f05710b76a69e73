/*
 * Shows one ship's log at a time and turns its progress into a picture that is unmasked step by
 * step. The static selectId names the log, and its row is looked up in the config whenever it is
 * needed. Choosing a log runs draw, which resets the picture, marks the scene as seen and calls
 * updateViewUI; progress on the same log runs updateViewUI alone. A press only sends a request,
 * and the display moves when FISH_SHIP_LOG_UPDATE reaches stepDone. The static red-dot checks need
 * no open view.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { DateUtils } from '../../../core/dates/DateUtils';
import { Share, System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { WindowHelpId } from '../../../core/view/BaseEuiView';
import { BaseView } from '../../../core/view/BaseView';
import { Tween } from '../../../engine';
import { RequestId } from '../../../net/protocol/messages';
import { CostType } from '../../../ui/currency/CostItem';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupScrollList2 } from '../../../ui/popups/lists/PopupList';
import { rewardState } from '../../../ui/progress/MilestoneBar';
import { glow, playOnce } from '../../../ui/spine';
import { repeatUpgrade } from '../../../ui/touch';
import { openWindow } from '../../../ui/windows';
import type { ShipLogRow } from '../tables';

const NAME = 30035891; // 航行日志
const PROGRESS = 30035881; // 已补全 {0}/{1}
const DONE_AT = 30035887; // 补全于{0}
const TELLS = 30035889; // 《{0}》记着前人在{1}见到的奇景。垂钓时捞到的残页，会让画面一点点清晰。
const HOLD_HINT = 30035903; // 按住按钮可以连续补全
/** Milliseconds between two steps while the button is held. */
const PERIOD = 300;
const TAPS_BEFORE_HINT = 3;
const FADE = 300;
const SOUNDS = 5084;
const [STEP, COMPLETE] = ['fish_shiplog_mp3', 'effect_gem_full_mp3'];

const logs = (): ShipLogRow[] => records(GameModules.Config.FishShipLogRewardConfig);
const pointsOf = ({ rewards }: ShipLogRow): number[] => Object.keys(rewards).map(Number);
/**
 * The key holds the scene and not the log, so viewing one log also counts as having seen its
 * siblings.
 */
const seenKey = (scene: number): string => `FishShipLog_${scene}`;
/**
 * Names the mask that remains after a number of reached thresholds. With three thresholds, 0, 1
 * and 2 give the masks ending in _0, _1 and _2, while 3 gives an empty name because nothing is
 * left to cover.
 */
const maskAfter = (row: ShipLogRow, reached: number): string =>
  reached < pointsOf(row).length ? `dy_bm_hhrzmask_${reached}` : '';

export interface FishShipLogView extends FishShipLogViewSkin {}
/** Tab with the ship's logs. Each reward threshold uncovers more of a log's picture. */
export class FishShipLogView extends BaseView {
  static override NAME = NAME;
  /** Id of the log that is shown. Kept when the window closes. */
  static selectId = -1;
  /** Number of reached rewards when the picture was last drawn. */
  private reached = -1;
  /**
   * Successful single taps in a row. A held step or a failed press sets it back to 0.
   */
  private taps = 0;

  /**
   * Two reasons light the dot. An unclaimed reward does so for as long as it waits; a possible
   * upgrade does so only until the log's scene has a login record, which draw sets.
   */
  static checkShowRedPointById(id: number): boolean {
    const { FishingModel: model, TemporaryRecordsModel: seen } = GameModules;
    const row = GameModules.Config.FishShipLogRewardConfig?.[id];
    if (!row) return false;
    const exp = model.getShipLogExpById(id);
    // With thresholds 10 and 30, progress 20 and the first reward claimed, nothing matches: 10 is
    // received and 30 is not reached.
    if (pointsOf(row).some((point) => point <= exp && !model.checkShipLogIsReceived(id, point))) return true;
    return model.checkShipLogIsCanUp(id) && !seen.checkLoginRecord(seenKey(row.scene));
  }

  static checkShowRedPointBySceneId = (scene: number): boolean =>
    logs().some((row) => row.scene === scene && FishShipLogView.checkShowRedPointById(row.id));

  static checkShowRedPoint(): boolean {
    const { UnlockSystem: unlock } = GameModules;
    // Both systems have to be unlocked, since the logs are a part of fishing with an unlock of
    // their own.
    const isOpen = unlock.isSystemUnlock(System.Fishing) && unlock.isSystemUnlock(System.ShipLog);
    return isOpen && logs().some(({ id }) => FishShipLogView.checkShowRedPointById(id));
  }

  /** Whether the player can claim a reward or reveal more of a log, also if he has seen it already. */
  private static isWaiting(id: number): boolean {
    // The second check ignores the login record, so a possible upgrade still counts after the
    // scene has been viewed.
    return FishShipLogView.checkShowRedPointById(id) || GameModules.FishingModel.checkShipLogIsCanUp(id);
  }

  /**
   * Undefined while selectId is -1 or names no row; callers have to handle that.
   */
  private get row(): ShipLogRow | undefined {
    return GameModules.Config.FishShipLogRewardConfig?.[FishShipLogView.selectId];
  }

  /** All logs of the displayed scene. */
  private get siblings(): ShipLogRow[] {
    return logs().filter(({ scene }) => scene === this.row?.scene);
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    repeatUpgrade(this.upBtn, RequestId.shipLogUp, PERIOD, (_button, isHeld) => this.press(isHeld));
    this._AddClick(this.sceneBtn, this.chooseScene);
    this._AddClick(this.leftBtn, () => this.turn(-1));
    this._AddClick(this.rightBtn, () => this.turn(1));
    this._AddClick(this.shareBtn, this.share);
  }

  protected override OnOpen(): void {
    // Covers the first opening and a remembered id that is no longer in the config. With no logs
    // at all the id is -1, and draw returns early.
    if (!this.row) FishShipLogView.selectId = logs()[0]?.id ?? -1;
    // Leads to the log with the red dot, before its scene counts as seen.
    const isRed = ({ id }: ShipLogRow): boolean => FishShipLogView.checkShowRedPointById(id);
    // A remembered log that has a red dot itself is kept. Otherwise the first red log of any scene
    // wins, and without one the selection stays as it was.
    if (this.row && !isRed(this.row)) FishShipLogView.selectId = (logs().find(isRed) ?? this.row).id;
    this.observe(MessageDef.FISH_SHIP_LOG_UPDATE, this.stepDone);
    this.draw();
    void GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
  }

  protected override playerChanged(): void {
    this.updateViewUI(false);
  }

  private select(id: number): void {
    FishShipLogView.selectId = id;
    this.draw();
  }

  private turn(by: number): void {
    const all = this.siblings;
    // Beyond either end the index finds nothing, so the selection stays. From the first log, -1
    // looks up index -1, which is undefined.
    const next = all[all.findIndex(({ id }) => id === FishShipLogView.selectId) + by];
    if (next) this.select(next.id);
  }

  // ---- what is shown

  private draw(): void {
    const { row } = this;
    if (!row) return;
    // The record is set before the dispatch, so that red dots recomputed by listeners already
    // count this scene as seen.
    GameModules.TemporaryRecordsModel.setLoginRecord(seenKey(row.scene), true);
    dispatch(MessageDef.RED_POINT_UPDATE);
    const all = this.siblings;
    // indexOf compares by reference, so the rows from records() must be the same objects as those
    // from the direct config lookup.
    const at = all.indexOf(row);
    this.leftBtn.visible = at > 0;
    this.rightBtn.visible = at < all.length - 1;
    this.sceneBtn.label = this.sceneName(row.scene);
    this.pictureImg.source = row.banner;
    this.titleImg.source = row.bannerName;
    this.purse.data = { itemId: row.cost.id };
    this.upCost.data = { costType: CostType.Prop, costId: row.cost.id, costCount: row.cost.count };
    // Forgets the count of the log shown before. updateViewUI stores the new one without a fade,
    // because it is called with false.
    this.reached = -1;
    // A fade still running for the previous log would otherwise go on over the new picture.
    Tween.removeTweens(this.fadingImg);
    this.fadingImg.visible = this.doneEff.visible = false;
    this.updateViewUI(false);
    const { bar } = this.pointBar;
    bar.setValueNow(bar.value);
  }

  private sceneName = (scene: number): string => text(GameModules.Config.FishSceneConfig?.[scene]?.name ?? 0);

  private updateViewUI(isAnimated: boolean): void {
    const { row } = this;
    if (!row) return;
    const { FishingModel: model } = GameModules;
    const { id } = row;
    const [exp, most, time] = [
      model.getShipLogExpById(id),
      model.getShipLogMaxExpById(id),
      model.getShipLogFinishTime(id),
    ];
    const isDone = exp >= most;
    const points = pointsOf(row);
    // Counts the thresholds passed. With thresholds 10, 30 and 60 and progress 35 it is 2, so the
    // mask ending in _2 is shown.
    const reached = points.filter((point) => point <= exp).length;
    this.pointBar.show(
      exp,
      points.map((score) => ({
        score,
        rewards: row.rewards[score],
        state: rewardState(score <= exp, model.checkShipLogIsReceived(id, score)),
      })),
      { claim: () => model.sendShipLogReward(id) },
    );
    this.progressLab.textFlow = Util.generateTextFlowByLangId(PROGRESS, exp, most);
    this.currentState = isDone ? 'done' : 'reading';
    this.maskImg.source = maskAfter(row, reached);
    // Has to run before this.reached is overwritten, since the old count names the mask to fade.
    // Going from 1 to 2, the lasting mask is already _2 while _1 fades out. Progress between two
    // thresholds leaves the count unchanged and starts no fade.
    if (isAnimated && reached > this.reached) this.uncover(maskAfter(row, this.reached));
    this.reached = reached;
    this.descLab.textFlow = Util.generateTextFlowByLangId(TELLS, text(row.name), this.sceneName(row.scene));
    // A finish time of 0 means that there is no completion date to show.
    this.timeLab.visible = time > 0;
    // The time is in milliseconds and the formatter takes seconds, so 1,999 becomes 1.
    this.timeLab.text = text(DONE_AT, DateUtils.getFormatBySecond(Math.floor(time / 1000), DateUtils.TIME_FORMAT_24));
    UIUtils.ShowRedPoint(this.upBtn, !isDone && model.checkShipLogIsCanUp(id));
    UIUtils.ShowRedPoint(this.sceneBtn, FishShipLogView.checkShowRedPoint());
    const all = this.siblings;
    const at = all.indexOf(row);
    // Uses isWaiting, because draw has just marked this scene as seen and the siblings share its
    // key. With the plain red-dot check, the arrows would no longer point to logs that can be
    // upgraded.
    const isRed = (some: ShipLogRow[]): boolean => some.some((one) => FishShipLogView.isWaiting(one.id));
    UIUtils.ShowRedPoint(this.leftBtn, isRed(all.slice(0, at)));
    UIUtils.ShowRedPoint(this.rightBtn, isRed(all.slice(at + 1)));
  }

  /** Fades out the mask over the newly uncovered part of the picture. */
  private uncover(mask: string): void {
    this.fadingImg.source = mask;
    this.fadingImg.visible = !!mask;
    // The override replaces a fade that is still running, so quick steps while the button is held
    // don't pile up. Alpha is set to 1 first because an earlier fade leaves it at 0.
    Tween.get(this.fadingImg, { override: true }).set({ alpha: 1 }).to({ alpha: 0 }, FADE).set({ visible: false });
    GameModules.SoundManager?.PlayEffect(STEP);
  }

  /**
   * Without the argument the message counts as an ordinary step. The glow and the redraw follow in
   * both cases, and only completion adds the picture's effect, the sound and the fade-in of the
   * group.
   */
  private stepDone(isComplete?: boolean): void {
    if (isComplete) {
      const effect = this.row?.bannerEff;
      if (effect) {
        this.doneEff.res = effect;
        void playOnce(this.doneEff);
      }
      GameModules.SoundManager?.PlayEffect(COMPLETE);
      Tween.get(this.doneGroup, { override: true }).set({ alpha: 0 }).to({ alpha: 1 }, 500);
    }
    void glow(this.barEff);
    this.updateViewUI(true);
  }

  // ---- what the player does

  /** Returns true to stop the long press. */
  private press(isHeld: boolean): boolean {
    const isDone = this.readOn();
    // Three successful single taps in a row count 1, 2, 3 and bring up the hint, after which the
    // count starts again. Holding the button resets it, as that player already knows the gesture.
    this.taps = isHeld || !isDone ? 0 : this.taps + 1;
    if (this.taps === TAPS_BEFORE_HINT) {
      this.taps = 0;
      tip(HOLD_HINT);
    }
    return !isDone;
  }

  /**
   * Sends one upgrade step and tells whether it was sent. It refuses a finished log before looking
   * at the cost, so a complete log doesn't run the item check.
   */
  private readOn(): boolean {
    const { row } = this;
    const { FishingModel: model, ItemModel: items } = GameModules;
    if (!row || model.getShipLogExpById(row.id) >= model.getShipLogMaxExpById(row.id)) return false;
    if (!items.checkItemEnough(row.cost.id, row.cost.count)) return false;
    model.sendShipLogUpgrade(row.id, 1);
    return true;
  }

  private chooseScene(): void {
    // The Set drops the duplicates that arise because several logs share a scene. The comparator
    // sorts by number; the default sort would put 10 before 2.
    const scenes = [...new Set(logs().map(({ scene }) => scene))].sort((a, b) => a - b);
    openDropDown(this.sceneBtn, {
      list: new PopupScrollList2(),
      host: this,
      entries: scenes.map((scene) => ({
        str: this.sceneName(scene),
        isRedPoint: FishShipLogView.checkShowRedPointBySceneId(scene),
        isActivity: GameModules.Config.FishSceneConfig?.[scene]?.isActivity === 1,
      })),
      selected: Math.max(0, scenes.indexOf(this.row?.scene ?? 0)),
      choose: (index) => {
        const own = logs().filter(({ scene }) => scene === scenes[index]);
        // Prefers a log with a red dot over the scene's first. The scenes were collected from the
        // logs themselves, so own has at least one entry.
        this.select((own.find(({ id }) => FishShipLogView.checkShowRedPointById(id)) ?? own[0]).id);
      },
    });
  }

  private share(): void {
    const id = FishShipLogView.selectId;
    const { FishingModel: model } = GameModules;
    // Only a completed log can be shared.
    if (model.getShipLogExpById(id) < model.getShipLogMaxExpById(id)) return;
    openWindow('ShareSelectionView', (channel: number) =>
      GameModules.ShareModel.sendShareData(Share.ShipLog, [id], channel),
    );
  }
}
WindowHelpId(106)(FishShipLogView);
