/*
 * Shows how a fight ended and offers to share it, upload its log or replay it. OnOpen stores the
 * result, lets updateViewUI fill the parts that depend on victory, and then shows or hides the
 * rest according to the options. Closing the window leads through OnClose to settle, which sends
 * the rewards flying to the bag and calls the closing callback. OnResume settles the earlier
 * result before it shows the next one, and replay empties both beforehand so that they wait for
 * the second showing.
 */
import { type Rows, records } from '../../../core/config/rows';
import { FlyIconAnimHelper } from '../../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { StringUtils } from '../../../core/text/StringUtils';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { keepDark } from '../../../core/view/heldGround';
import { parseMarkup } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { showInColumns } from '../../../ui/columns';
import type { Fighter as Person } from '../../../ui/people/SettlementPlayerIcon';
import { UserWarn } from '../../../ui/popups';
import type { Condition, Stack } from '../../../ui/rows';
import { openWindow, showWayTo } from '../../../ui/windows';
import { GameMap } from '../../map/GameMap';
import type { FightRecord } from '../../record/types';
import { FightType } from '../fightKinds';
import { appearInTurn } from './appearInTurn';

/**
 * Adds the columns used here to the shared table types; it has no effect at run time. ConstConfig
 * is optional, hence the defaults where it is read.
 */
declare module '../../../core/config/rows' {
  interface TableColumns {
    'battle/fight/windows/BattleSettlementView': {
      ConstConfig?: { fightLogLevel?: number; fightLogUpload?: number };
      BeStrongConfig: Rows<{ id: number; system?: number; conditions?: Condition[] }>;
    };
  }
}

/**
 * Rank and damage are compared with undefined, so a 0 is still shown. The sides appear only if
 * leftInfo and rightInfo are both given, and closeCountDown counts only together with isAutoClose.
 */
export interface SettlementOptions {
  fightResult?: FightRecord;
  closeCallBack?: () => void;
  /** The new rank and its change. */
  rank?: number;
  rankChange?: number;
  /** Data of both sides, with their scores. */
  leftInfo?: object;
  rightInfo?: object;
  leftScore?: number;
  rightScore?: number;
  leftAddScore?: number;
  rightAddScore?: number;
  /** The player's damage to a boss. */
  damage?: number;
  /** Whether the fight can be shared, and replayed. */
  isShare?: boolean;
  isCallBack?: boolean;
  /** Hides the suggestions for becoming stronger. */
  isFriendly?: boolean;
  isAutoClose?: boolean;
  closeCountDown?: number;
}

const REWARDS = 30031419; // 获得奖励
const CONSOLATION = 30020203; // 胜败乃兵家常事
const RANK = 30036509; // 当前排名：
const UPLOAD_ASK = 30060019; // 是否将本场战斗上报，帮助我们改进？
const UPLOAD_TITLE = 30060018; // 上报战斗
const UPLOADED = 30060020; // 已上报，感谢支持
const SHARE = 'ShareSelectionView';
/** Key of the counter for uploaded logs. */
const UPLOADS = -39;
const COLUMNS = 5;
/** More suggestions than this are drawn smaller. */
const MOST_WAYS = 8;
/**
 * Milliseconds per frame at thirty a second: 11 frames are about 367 ms, 8 about 267.
 */
const FRAME = 1000 / 30;
/**
 * These types get the same heading animation whether won or lost. Title, sound and suggestions
 * still follow the result.
 */
const DONE_FIGHTS: readonly FightType[] = [FightType.SwordParadise, FightType.DungeonBoss];
const [GOOD, CALM] = [0xf0d882, 0x9da7ad];
const GREEN = 0x00ff00;
/** Opacity of the dark ground above a window, whose texts must not show through. */
const WINDOW_SHADE = 0.88;

/**
 * Merges with the class of the same name, so that the skin's parts, such as confirmBtn, are known
 * to the type checker without being declared as fields.
 */
export interface BattleSettlementView extends BattleSettlementViewSkin {}
/** Result of a fight: rewards after a victory, suggestions for becoming stronger after a defeat. */
export class BattleSettlementView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  /** False for fights of others, which show neither rewards nor suggestions. */
  protected readonly isOwn: boolean = true;
  /**
   * Stays empty for practice and for results without both sides, which also turns off sharing and
   * uploading.
   */
  protected recordId = '';
  protected options: SettlementOptions = {};
  private closeCallback: (() => void) | undefined;
  private rewards: Stack[] = [];
  private isWin = false;

  /** Whether the player may upload the log of a fight to the developers. */
  static checkShowUploadLogBtn(record: string): boolean {
    // A missing limit counts as 0, and since a count of 0 is not below 0, nothing can be uploaded
    // then. With a limit of 3, the button stays until the third upload is counted.
    const { fightLogLevel = 0, fightLogUpload = 0 } = GameModules.Config.ConstConfig ?? {};
    const { level = 0 } = GameModules.PlayerInfoModel.playerInfo ?? {};
    const sent = GameModules.ItemModel.GetItemCount(UPLOADS);
    return !!AppInfo.params.battleLogUpload && !!record && level >= fightLogLevel && sent < fightLogUpload;
  }

  protected override initUI(): void {
    this._AddClick(this.confirmBtn, () => this.CloseSelf());
    this._AddClick(this.shareBtn, this.share);
    this._AddClick(this.uploadBtn, this.upload);
    this._AddClick(this.replayBtn, this.replay);
  }

  /**
   * Runs again on the same window through OnResume, so optional parts are set to shown or hidden
   * on each call and nothing remains from the previous result.
   */
  protected override OnOpen(
    win: boolean | number,
    rewards: Stack[] | null = [],
    given: SettlementOptions | null = null,
  ): void {
    // Parameter defaults replace only undefined; null passes through them and is caught here and
    // at the rewards below.
    const options = given ?? {};
    Object.assign(this, { isWin: !!win, options });
    const { fightResult, closeCallBack, isShare, isCallBack } = options;
    const type = fightResult?.type ?? 0;
    this.closeCallback = closeCallBack;
    this.rewards = rewards ?? [];
    if (!GameModules.RaidMgr.mBattleRaid) this.bg.fillAlpha = WINDOW_SHADE;
    this.observe('CLOSE_BATTLE_SETTLEMENT_VIEW', () => this.CloseSelf());
    this.updateViewUI(!!win, this.rewards, type);
    // Has to come after updateViewUI, which sets the visibility of this group itself and could
    // show it again.
    if (options.isFriendly) Util.setIncludeInLayoutVisible(this.groupPowerUp, false);
    this.showRank(options);
    const hasSides = this.showSides(options, type);
    this.recordId = hasSides && type !== FightType.Practice ? String(fightResult?.recordId ?? '') : '';
    const { damage } = options;
    Util.setIncludeInLayoutVisible(this.groupDamage, damage !== undefined);
    this.damageLabel.text = String(damage ?? '');
    if (isShare && this.recordId) showWayTo(this.shareBtn, SHARE);
    else Util.setIncludeInLayoutVisible(this.shareBtn, false);
    Util.setIncludeInLayoutVisible(
      this.uploadBtn,
      !!GameModules.ShareModel && BattleSettlementView.checkShowUploadLogBtn(this.recordId),
    );
    // The replay reads fightResult without checking it, so the button must not appear when there
    // is none.
    const isReplay = !!isCallBack && !!fightResult && type !== FightType.Practice;
    Util.setIncludeInLayoutVisible(this.replayBtn, isReplay);
    this.closeTip.visible = !!options.isAutoClose;
    if (options.isAutoClose) this.countDown(options.closeCountDown ?? 5);
  }

  updateViewUI(isWin: boolean, rewards: Stack[], type: FightType): void {
    const isDone = DONE_FIGHTS.includes(type);
    this.spViewEff.res = isDone ? 'sp_ui_tiaozhanwancheng' : isWin ? 'sp_ui_zhandoushengli' : 'sp_ui_zhandoushibai';
    // Plays the entrance once and then loops the second animation. The promise is not awaited, so
    // the rest of the window is filled meanwhile.
    void this.spViewEff
      .setAnimation(0, 'a_1', false)
      .waitPlayEnd()
      .then(() => this.spViewEff.setAnimation(0, 'a_2', true));
    this.imgFight.source = isWin ? 'chat_bm_vs' : 'chat_bm_vs2';
    GameModules.SoundManager?.PlayEffect(isWin ? 'effect_dt_victory' : 'effect_dt_defeat');
    this.titleLabel.text = text(isWin ? REWARDS : CONSOLATION);
    this.titleLabel.textColor = isWin ? GOOD : CALM;
    // After a victory the title announces rewards, so it is left out when there are none; after a
    // defeat it is shown in any case, provided the fight is the player's own.
    Util.setIncludeInLayoutVisible(this.titleLabel, this.isOwn && (!isWin || rewards.length > 0));
    const isPractice = type === FightType.Practice;
    Util.setIncludeInLayoutVisible(this.groupReward, rewards.length > 0 && !isPractice);
    const ways = isWin || isPractice || !this.isOwn ? [] : this.waysToGrow();
    Util.setIncludeInLayoutVisible(this.groupPowerUp, ways.length > 0);
    // For practice the reward and suggestion groups are hidden by now, so their lists need no
    // filling.
    if (isPractice) return;
    showInColumns(this.rewardList, rewards, COLUMNS);
    appearInTurn(this.rewardList, 11 * FRAME);
    if (isWin || !this.isOwn) return;
    // Nine suggestions are drawn at 0.8 in five columns, which takes the width of four full ones;
    // eight keep full size in four columns. The scale is also set back to 1, since the window may
    // have been used for a crowded list before.
    const isCrowded = ways.length > MOST_WAYS;
    Object.assign(this.powerUpList, isCrowded ? { scaleX: 0.8, scaleY: 0.8 } : { scaleX: 1, scaleY: 1 });
    showInColumns(this.powerUpList, ways, isCrowded ? COLUMNS : COLUMNS - 1);
    appearInTurn(this.powerUpList, 8 * FRAME);
    // Reached only after a defeat in the player's own fight, practice excluded. If the panel is
    // not registered, nothing happens.
    this.AddTimer(400, 1, () => registry.get('FirstRechargeMainPanel')?.failedPop());
  }

  private waysToGrow(): number[] {
    const { UnlockSystem } = GameModules;
    return records(GameModules.Config.BeStrongConfig)
      .filter(({ system = 0, conditions = [] }) => {
        // A row without a system, or with one of 0 or less, needs no unlocking, but its conditions
        // are still checked.
        const isOpen = system <= 0 || UnlockSystem.isSystemUnlock(system);
        return isOpen && UnlockSystem.checkConditions(conditions);
      })
      .map(({ id }) => id);
  }

  private showRank({ rank, rankChange = 0 }: SettlementOptions): void {
    Util.setIncludeInLayoutVisible(this.groupTitle, rank !== undefined);
    if (rank === undefined) return;
    this.rankLabel.textFlow = parseMarkup(text(RANK) + StringUtils.addColor(String(rank), GREEN));
    // The sign is shown by the arrow alone: -3 gives (3) with the green arrow, 3 gives (3) with
    // the red one, and 0 gives (0) without an arrow.
    this.rankChangeLabel.text = `(${Math.abs(rankChange)})`;
    this.rankArrow.visible = rankChange !== 0;
    this.rankArrow.source = rankChange < 0 ? 'common_bm_jtgreen02' : 'common_bm_jtred02';
  }

  private showSides(options: SettlementOptions, type: FightType): boolean {
    const { leftInfo, rightInfo, leftScore, rightScore, leftAddScore = 0, rightAddScore = 0 } = options;
    const isShown = !!leftInfo && !!rightInfo;
    Util.setIncludeInLayoutVisible(this.groupInfo, isShown);
    if (!isShown) return false;
    this.leftSide.SetData(leftInfo as Person, leftScore || -1, leftAddScore, type);
    this.rightSide.SetData(rightInfo as Person, rightScore || -1, rightAddScore, type);
    return true;
  }

  /**
   * The number is shown before it is lowered, and the window closes on the tick after 0. With 5
   * seconds the texts run from 5 to 0, and it closes about six seconds after opening. While the
   * window is covered, each tick starts the count afresh.
   */
  private countDown(seconds: number): void {
    let left = seconds;
    const tick = () => {
      // The player is reading something above this window.
      if (GameModules.ViewManager.isCovered(this)) left = seconds;
      if (left < 0) this.CloseSelf();
      else this.closeTip.text = `${say('自动关闭')}(${left--})`;
    };
    // The first tick runs at once; otherwise the tip would lack its number for a second.
    tick();
    this.AddTimer(1000, 0, tick);
  }

  // ---- share, replay and upload

  protected share(): void {
    // The window closes only when the share is reported as done; otherwise it stays open for
    // another try.
    const send = (channel: number) =>
      GameModules.ShareModel?.sendShareFight(
        channel,
        this.recordId,
        (isShared: boolean) => isShared && this.CloseSelf(),
      );
    openWindow(SHARE, send, true);
  }

  private upload(): void {
    const sent = () => {
      this.CloseSelf();
      tip(UPLOADED);
    };
    // The log is sent only if the player confirms the question, and the window closes only once
    // sent is called back.
    const send = { func: () => GameModules.ShareModel?.sendReportFight(this.recordId, sent) };
    const title = text(UPLOAD_TITLE);
    UserWarn.ins().showWarnLabel(text(UPLOAD_ASK), send, null, 'normal', { title });
  }

  /** Replays the fight and then shows the result again. Rewards and the closing callback are kept for that second time. */
  private replay(): void {
    // Taken out before the fields are emptied, because the window that opens after the replay
    // needs them.
    const { rewards, isWin, options } = this;
    // Rewards and callback must be gone before CloseSelf. Otherwise settle would fly the rewards
    // and call the callback now, and again after the replay.
    this.rewards = [];
    this.closeCallback = undefined;
    this.CloseSelf();
    // The flag goes into a copy, so the record in options stays unmarked when the result is shown
    // again.
    GameModules.RaidModel.doBattleAction({ ...options.fightResult!, isBackFight: true }, () =>
      openWindow(this.isOwn ? 'BattleSettlementView' : 'ShareSettlementView', isWin, rewards, options),
    );
  }

  /** Another fight ended while this window was open. */
  protected override OnResume(...result: Parameters<BattleSettlementView['OnOpen']>): void {
    // Timers of the earlier result go first: its countdown would otherwise run beside the new one
    // and could close the window too soon.
    TimerManager.ins().removeAll(this);
    // Has to precede OnOpen, which overwrites the rewards and the callback that are still owed for
    // the earlier fight.
    this.settle();
    this.OnOpen(...result);
  }

  protected override OnClose(): void {
    // Without a closing animation, the dark ground disappears at once.
    keepDark(this, () => GameModules.ViewManager.isFollowed(this));
    // The battle is left before settle, so the closing callback already runs outside it.
    GameMap.onExitBattle();
    this.settle();
  }

  private settle(): void {
    FlyIconAnimHelper.flyToBagAnim(this.rewards, this.rewardList);
    const { closeCallback } = this;
    // Cleared before the call, so that a callback which leads back here, for example by closing
    // the window, is not run twice.
    this.closeCallback = undefined;
    closeCallback?.();
  }
}
