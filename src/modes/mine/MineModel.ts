/*
 * Holds the state of the player's shaft, sends the level, dig, event and box requests, and merges
 * their replies into that state. sendStartLevel has to load a level before sendDigBlock can work;
 * dug then updates the blocks, rebuilds both maps, claims plain finds and notifies listeners. In
 * automatic mode doAutoDig asks nextStep what to do and sends it, and a timer starts the following
 * step. Rewards that cannot be shown at once wait in found, levelRewards and digRewards until
 * showCacheEventResults.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { CardPrivilege, System } from '../../core/ids';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import type { DisplayObject } from '../../engine';
import { PushId, RequestId } from '../../net/protocol/messages';
import { getPrivilegeAddMaxNum } from '../../shop/shop/privileges';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { joinedRewards, type RewardInfo, rewardList } from '../../ui/popups/rewards/rewardList';
import { openWindow } from '../../ui/windows';
import { choice, eventStep, nextStep, type Shaft, type Step, targetIn } from './automation';
import type { DealResult, DigFields, DigReply } from './messages';
import {
  AUTO,
  BELOW,
  BOMB,
  bombed,
  bottomOf,
  type Cell,
  COLUMNS,
  calls,
  ENERGY,
  type Grid,
  gridOf,
  isOpen,
  isPlain,
  type MineBlock,
  type MineEvent,
  type MineInfo,
  type MineLevel,
  ROCKET,
  topOf,
} from './rules';
import { EventKind, type MineBase, type MineEventRow, type MineLevelRow } from './tables';

const USELESS = 30035217; // 这里用不上
const STOPPED = 30035214; // 自动挖掘已停止
const NO_BOX = 30035228; // 还没有攒下宝箱

/** Delays of automatic digging in ms: between digs while the window is closed, after a level, and before a retry. */
const [UNSEEN, NEXT_LEVEL, RETRY] = [1200, 5000, 2000];
const MOST_FAILURES = 3;

/** Functions of the open mine window that the model calls. */
export interface MineScreen {
  setGlobalMaskState(isOn: boolean): void;
  /** Selects the default tool and hides the marker. */
  resetTool(): void;
  levelFinishAni_1(done: () => void): void;
  levelFinishAni_2(): void;
  CloseSelf(): void;
}

/**
 * An event from a dig; the rewards are added once its claim has been answered.
 */
type Found = { event: MineEvent } & Partial<DealResult>;
/**
 * Indexed by column, then by meter. The meters are record keys, so a column need not begin at 0.
 */
export type BlockMap = Record<number, MineBlock>[];

const automation = () => registry.get('OpenBoxAutoSettingModel')!.autoConfig;
const countOf = (item: number): number => GameModules.ItemModel.GetItemCount(item);
const rowOf = (id: number): MineEventRow | undefined => GameModules.Config.MineEventConfig?.[id];
/** Whether the player can still buy one of the pedlar's goods today. */
function isOnSale(shopId: number): boolean {
  // A missing row or a limit of 0 means unlimited. With a limit of 2, the goods stay on sale at a
  // buy count of 0 or 1.
  const { limit = 0 } = GameModules.Config.ShopConfig?.[shopId] ?? {};
  return limit <= 0 || (GameModules.RechargeModel?.getBuyCount(shopId) ?? 0) < limit;
}
const base = (): MineBase => GameModules.Config.MineBaseConfig!;

/** Data of the player's shaft. The server decides the result of each dig. Automatic digging continues while the window is closed. */
export class MineModel extends BaseSystem {
  static readonly Base_Block_Size = 80;
  static readonly Bottom_Reserve_Meter = 5;
  static readonly Top_Reserve_Meter = 5;
  static readonly Visible_Block_Meter_Count = 16;
  static readonly Visible_Block_Col_Count = COLUMNS;
  static readonly Camera_Block_Meter_count = BELOW;
  static readonly Mine_Dig_Item_List: readonly number[] = [ROCKET, ENERGY, BOMB];
  static readonly Mine_Event_Type_List: readonly EventKind[] = [EventKind.Box, EventKind.Battle];
  static readonly Mine_Event_Reward_Type_List: readonly EventKind[] = [1, 2, 3, 4];

  /** Automatic digging has stopped while the window was closed. */
  isAutoFinish = false;
  /** Number of level changes during automatic digging whose animation is still running. */
  autoDelayCnt = 0;

  /**
   * Comes with the login push, so the level number and the events can be read before the level
   * itself is loaded.
   */
  private _mineInfo: MineInfo | undefined;
  private _levelData: MineLevel | undefined;
  private panelMap: BlockMap = [];
  private grid: Grid = [];
  private preGrid: Grid = [];
  private _preMeter = 0;
  private _maxMeter = 0;
  private _preMaxMeter = 0;
  private _isAutoDig = false;
  private _bindPanel: MineScreen | null = null;
  private isDigging = false;
  /**
   * Failures in a row. A successful dig, a finished level or switching automatic digging sets it
   * back to 0.
   */
  private failures = 0;
  /** Ids of events with a pending request. */
  private readonly asked = new Set<number>();
  /**
   * Finds by event uid whose rewards are held back until showCacheEventResults.
   */
  private readonly found = new Map<number, Found>();
  /**
   * Number of defeats by event uid. eventStep reads it to give up an opponent after three.
   */
  private readonly lost = new Map<number, number>();
  /**
   * Rewards of levels that were finished while no window was bound.
   */
  private levelRewards: RewardInfo[] = [];
  /**
   * Rewards that came with digs, and those of events and fights that were not shown when their
   * reply arrived.
   */
  private digRewards: RewardInfo[] = [];

  constructor() {
    super();
    this.regNetMsg(PushId.mine, this.onMineInfo);
  }

  /** Called at each login. Reloads the level if it is in use, because it may have changed. */
  onMineInfo(info: MineInfo): void {
    this._mineInfo = info;
    // Has to be read before the next line clears _levelData, on which it depends.
    const isNeeded = !!this._levelData && (this._isAutoDig || !!this._bindPanel);
    // Until the new level arrives, sendDigBlock refuses and doAutoDig does nothing, so no dig is
    // based on old blocks.
    this._levelData = undefined;
    if (isNeeded)
      this.sendStartLevel(() => {
        dispatch('Mine_Level_Finish_Update');
        if (this._isAutoDig) this.delayAutoDig(RETRY);
      });
    dispatch('Mine_Info_Update');
    dispatch('Mine_Dig_Event_Update');
  }

  override OnSocketClose(): void {
    // A request cut off by the lost connection may get no reply. Without this reset, isDigging
    // would block further digs and asked would block its events.
    this.isDigging = false;
    this.asked.clear();
  }

  // ---- data

  getMeter = (): number => this._mineInfo?.meter ?? 0;
  getPreMeter = (): number => this._preMeter;
  getMaxMeter = (): number => this._maxMeter;
  getPreMaxMeter = (): number => this._preMaxMeter;
  getLevelId = (): number => this._mineInfo?.levelId ?? 0;
  getCircleId = (): number => this._mineInfo?.circleId ?? 0;
  getLevelConfig = (): MineLevelRow | undefined => GameModules.Config.MineLevelConfig?.[this.getLevelId()];
  getConfigMaxMeter = (): number => this.getLevelConfig()?.topMeter ?? 0;
  getBlocks = (): readonly MineBlock[] => this._levelData?.blocks ?? [];
  getEvents = (): readonly MineEvent[] => this._mineInfo?.events ?? [];
  getFinish = (): boolean => !!this._levelData?.finish;
  getBoxCounter = (): number => this._mineInfo?.boxCounter ?? 0;
  getBoxRewardCount = (): number => this._mineInfo?.boxRewardCount ?? 0;
  getPanelBlockDataMap = (): BlockMap => this.panelMap;
  getTestDataMap = (): Grid => this.grid;
  getPreTestDataMap = (): Grid => this.preGrid;
  getAutoDig = (): boolean => this._isAutoDig;
  getPanel = (): MineScreen | null => this._bindPanel;
  hasLevel = (): boolean => !!this._levelData;
  /** A dig request is waiting for its reply. */
  isBusy = (): boolean => this.isDigging;

  getPlayerPos(): Cell {
    const { playerCol: col = 0, playerMeter: meter = 0 } = this._levelData ?? {};
    return { col, meter };
  }

  /** Ids of the goods that a pedlar sells. */
  getGoods(uid: number): readonly number[] {
    const event = this.getEvents().find((one) => one.uid === uid);
    // The server's list for this pedlar comes first, then the goods in the event's config row,
    // then an empty list.
    return this._levelData?.shopGoods[uid] ?? rowOf(event?.id ?? 0)?.goods ?? [];
  }

  getMaxEnergy(): number {
    return getPrivilegeAddMaxNum(
      CardPrivilege.MineEnergyLimit,
      GameModules.Config.AssetsRefreshConfig?.[ENERGY]?.countMax ?? 0,
    );
  }

  /** Boxes, shops and fights that the player can still use. */
  checkEnableEvents(): MineEvent[] {
    // Plain events are left out because claimPlain collects them without the player. A shop counts
    // as long as at least one of its goods is on sale.
    return this.getEvents().filter(({ uid, id, useTime }) => {
      const row = rowOf(id);
      if (!row || isPlain(row) || !isOpen(row, useTime)) return false;
      return row.type !== EventKind.Shop || this.getGoods(uid).some(isOnSale);
    });
  }

  setPanel(panel: MineScreen | null): void {
    this._bindPanel = panel;
  }

  // ---- levels

  /** Opens the mine if it is unlocked, unless the player has left the window with the tapped button before the reply. */
  tryStartLevel(button?: DisplayObject): void {
    if (!GameModules.UnlockSystem.isSystemUnlockTip(System.Mine)) return;
    // A button that was removed from the stage has a null stage, which prevents the opening.
    // Without a button the value is undefined, so the window opens.
    const open = (): unknown => button?.stage !== null && openWindow('MineMainPanel');
    this.sendStartLevel(() => GameModules.ViewManager.jump(open));
  }

  sendStartLevel(done?: () => void, failed?: () => void): void {
    const started = (level: MineLevel): void => {
      const { events, levelId, meter, cycle, circleId, boxCounter, boxRewardCount } = level;
      // The counters now exist in two objects, _mineInfo and _levelData. That is why dug, dealt
      // and sendClaimBoxReward write to both.
      this._mineInfo = { events, levelId, meter, cycle, circleId, boxCounter, boxRewardCount };
      this._levelData = level;
      // Previous and current meter start out equal, so a change of level does not look like a
      // climb.
      this._preMeter = meter;
      // Has to run before handleTestDataMap, which builds the grid up to the _maxMeter found here.
      this.handlePanelBlockData();
      this.handleTestDataMap();
      // Claim the rewards whose earlier request was lost.
      this.claimPlain(events.filter(({ uid }) => !this.found.has(uid) && !this.asked.has(uid)));
      dispatch('Mine_Dig_Event_Update');
      done?.();
    };
    this.askOnce(RequestId.mineStart, {}, {}, started, failed);
  }

  sendLevelFinish(path: Cell[]): void {
    const left = ({ rewardInfo }: { rewardInfo: RewardInfo }): void => {
      this.failures = 0;
      const panel = this._bindPanel;
      const leave = (): void => {
        // Read again instead of using panel, because the window may have closed while the reward
        // popup was open.
        const screen = this._bindPanel;
        if (screen) screen.levelFinishAni_1(() => this.startNextLevel());
        else this.startNextLevel();
      };
      if (!panel) {
        this.levelRewards.push(rewardInfo);
        this.startNextLevel();
      } else if (this._isAutoDig) {
        GetRewardView.Open(rewardInfo);
        // Automatic digging does not wait for the popup to close: leave runs at once. The counter
        // goes down again when the next level has begun.
        this.autoDelayCnt++;
        leave();
      } else if (rewardList(rewardInfo).length) GetRewardView.Open(rewardInfo, leave);
      else leave();
    };
    // Locks the window while the request runs. After a refusal, failed unlocks it.
    this._bindPanel?.setGlobalMaskState(true);
    this.askOnce(RequestId.mineFinish, { path }, {}, left, () => this.failed());
  }

  private startNextLevel(): void {
    const began = (): void => {
      // Sent without delay, so the listeners know the new level before levelFinishAni_2 starts.
      MessageCenter.ins().dispatchImmediate('Mine_Level_Finish_Update');
      // This also runs after levels that did not raise the counter, such as those finished by
      // hand, so it is kept from falling below 0.
      this.autoDelayCnt = Math.max(0, this.autoDelayCnt - 1);
      this._bindPanel?.levelFinishAni_2();
      if (this._isAutoDig) this.delayAutoDig(NEXT_LEVEL);
    };
    // The old level is finished and no new one could be loaded, so there is nothing left to dig
    // and the window closes.
    const refused = (): void => {
      this.autoDelayCnt = 0;
      this.stopAutoDig();
      this._bindPanel?.CloseSelf();
    };
    this.sendStartLevel(began, refused);
  }

  /** Sorts the blocks by column and meter, and fills the gaps with empty records. */
  handlePanelBlockData(): void {
    // A level must be loaded; the callers set or check _levelData first.
    const level = this._levelData!;
    const rows = GameModules.Config.MineBlockConfig!;
    const bottom = bottomOf(level);
    // Only logs. The blocks are filtered and mapped below in the same way as otherwise.
    if (bottom < level.meter - BELOW) console.warn('MineModel => 检测到玩家位置异常，强行解除位置限制');
    // Removing blocks shifts the positions in the list, which is why dug builds its index of uids
    // anew for each reply.
    level.blocks = level.blocks.filter(({ meter }) => meter >= bottom - BELOW);
    this._preMaxMeter = this._maxMeter;
    this._maxMeter = topOf(rows, level.blocks);
    this.panelMap = Array.from({ length: COLUMNS }, () => ({}));
    // A block whose column lies outside the map is skipped here but stays in level.blocks.
    for (const block of level.blocks) if (this.panelMap[block.col]) this.panelMap[block.col][block.meter] = block;
    // Real blocks stay as they are, since only missing meters are filled. With a bottom of 10 and
    // a maximum of 14, each column has an entry for every meter from 10 to 14. The fillers have
    // uid 0 and are not added to level.blocks, from which the grid is built.
    for (const [col, column] of this.panelMap.entries())
      for (let meter = bottom; meter <= this._maxMeter; meter++)
        column[meter] ??= { uid: 0, id: 0, status: 1, meter, col, digCount: 0, eventId: 0 };
  }

  handleTestDataMap(): void {
    const level = this._levelData!;
    this.preGrid = this.grid;
    this.grid = gridOf(GameModules.Config.MineBlockConfig!, level.blocks, bottomOf(level), this._maxMeter);
  }

  // ---- digging

  checkItemUseable(itemId: number, meter: number, col: number): boolean {
    // AUTO is paid with energy, so the energy stock is checked for it. Ids of 0 or below need no
    // stock.
    const item = itemId === AUTO ? ENERGY : itemId;
    if (item > 0 && !GameModules.ItemModel.checkItemEnough(item, 1)) return false;
    // A rocket is refused once the exit is visible and at most one meter is left: with a maximum
    // of 50, from meter 49 on. A bomb is refused where it would hit nothing.
    const isUseless =
      (itemId === ROCKET && this.getFinish() && this.getMeter() + 1 >= this._maxMeter) ||
      (itemId === BOMB && !bombed(this.grid, base(), { meter, col }).length);
    if (isUseless) tip(USELESS);
    return !isUseless;
  }

  /** Sends a dig. Returns false if the request was not sent. */
  sendDigBlock(meter: number, col: number, itemId: number, path: Cell[]): boolean {
    if (this.isDigging || !this._levelData) return false;
    if (!this.checkItemUseable(itemId, meter, col)) {
      this._bindPanel?.resetTool();
      return false;
    }
    const request = { meter, col, itemId, path };
    // Set before sending, so a second call is turned away until dug, failed or OnSocketClose
    // clears it.
    this.isDigging = true;
    this._bindPanel?.setGlobalMaskState(true);
    this.ask(
      RequestId.mineDig,
      request,
      {},
      (reply) => this.dug(request, reply),
      () => this.failed(),
    );
    return true;
  }

  private dug(request: DigFields, reply: DigReply): void {
    this.isDigging = false;
    this.failures = 0;
    const { _mineInfo: info, _levelData: level } = this;
    // A login has dropped the level meanwhile. It is loaded again with the result of this dig.
    if (!info || !level) {
      // Under automatic digging the window stays locked; after a dig by hand it is unlocked.
      this._bindPanel?.setGlobalMaskState(this._isAutoDig);
      return;
    }
    const { meter, playerMeter, playerCol, finish } = reply;
    // If the reply leaves out a counter, the current value is kept.
    const { boxCounter = info.boxCounter, boxRewardCount = info.boxRewardCount } = reply;
    // Has to come before the assignment below, which overwrites info.meter.
    this._preMeter = info.meter;
    Object.assign(info, { meter, boxCounter, boxRewardCount });
    Object.assign(level, { meter, playerMeter, playerCol, finish, boxCounter, boxRewardCount });
    Object.assign(level.shopGoods, reply.shopGoods);
    // A new array, so a list that getEvents returned earlier does not change under its reader. The
    // events must be in it before their claims are answered, because updateEvent replaces entries
    // but adds none.
    info.events = [...info.events, ...reply.events];
    // Maps each known uid to its position. If the list holds uids 7 and 9 and the reply brings 9
    // and 12, position 1 is replaced and 12 is appended.
    const places = new Map(level.blocks.map(({ uid }, i) => [uid, i]));
    const [updated, added]: MineBlock[][] = [[], []];
    for (const block of reply.blockMap) {
      const place = places.get(block.uid);
      if (place === undefined) {
        level.blocks.push(block);
        added.push(block);
      } else {
        level.blocks[place] = block;
        updated.push(block);
      }
    }
    this.handleCacheEvents(reply.events);
    this.handlePanelBlockData();
    this.handleTestDataMap();
    if (reply.rewardInfo) this.digRewards.push(reply.rewardInfo);
    if (this._isAutoDig) {
      this.tryAutoHandleEvent();
      // With a window bound no timer is set here, so the next step has to be started from outside
      // through delayAutoDig or doAutoDig.
      if (!this._bindPanel) this.delayAutoDig(UNSEEN);
    }
    // Comes last, so that listeners read blocks, grid and events that already include this dig.
    dispatch('Mine_Dig_Block_Update', reply, updated, added, request);
  }

  /** Called after a refusal or a lost connection. Unlocks the window; automatic digging reloads the level and tries again. */
  private failed(): void {
    this.isDigging = false;
    this._bindPanel?.setGlobalMaskState(false);
    this._bindPanel?.resetTool();
    if (!this._isAutoDig) return;
    // Reloading the level does not reset the counter. Two failures in a row lead to a retry, and
    // the third ends the automatic digging.
    if (++this.failures >= MOST_FAILURES) this.stopAutoDig();
    else
      this.sendStartLevel(
        () => this.delayAutoDig(RETRY),
        () => this.stopAutoDig(),
      );
  }

  // ---- events and rewards

  handleCacheEvents(events: readonly MineEvent[]): void {
    const known = events.filter(({ id }) => rowOf(id));
    // Entered before the claim is sent, because dealt uses this entry to recognise the finds of a
    // dig and hold back their rewards.
    for (const event of known) this.found.set(event.uid, { event });
    const isClaimed = this.claimPlain(known);
    // If something was claimed, the answer to that request sends this update, whether it succeeds
    // or fails.
    if (!isClaimed && known.some(({ id }) => calls(rowOf(id)!))) dispatch('Mine_Dig_Event_Update');
  }

  private claimPlain(events: readonly MineEvent[]): boolean {
    // The row is checked here as well, because sendStartLevel passes events that were not filtered
    // by config.
    const isNew = ({ id, useTime }: MineEvent): boolean => useTime === 0 && !!rowOf(id) && isPlain(rowOf(id)!);
    const uids = events.filter(isNew).map(({ uid }) => uid);
    if (uids.length)
      this.sendDalEvent(
        uids,
        uids.map(() => 0),
      );
    return uids.length > 0;
  }

  sendDalEvent(uids: number[], choices: number[]): void {
    // One pending uid holds back the whole batch: while 5 is pending, a call for 5 and 6 sends
    // nothing.
    if (uids.some((uid) => this.asked.has(uid))) return;
    for (const uid of uids) this.asked.add(uid);
    const release = (): void => {
      for (const uid of uids) this.asked.delete(uid);
    };
    this.ask(
      RequestId.mineEvent,
      { uids, choices },
      {},
      (reply) => {
        // Released before dealt notifies the listeners, so they can already send the next request
        // for the same event.
        release();
        this.dealt(reply);
      },
      () => {
        release();
        dispatch('Mine_Dig_Event_Update');
      },
    );
  }

  private dealt({ dealResult, ...counters }: { dealResult: DealResult[]; boxCounter: number; boxRewardCount: number }) {
    Object.assign(this._mineInfo!, counters);
    if (this._levelData) Object.assign(this._levelData, counters);
    // Relic rewards go to a window of their own, and all others are joined in one popup.
    const [shared, own]: RewardInfo[][] = [[], []];
    for (const result of dealResult) {
      const { event, rewards, fightResult } = result;
      this.updateEvent(event);
      const row = rowOf(event.id);
      if (!row) continue;
      if (this.found.has(event.uid)) {
        // A fight is shown when it ends; what was found is shown with the dig.
        if (fightResult) this.found.delete(event.uid);
        else {
          const { rewards: before } = this.found.get(event.uid)!;
          // The first reply becomes the entry itself. If the event already has rewards, the new
          // ones are joined to them, so nothing collected earlier is lost.
          this.found.set(event.uid, before ? { event, rewards: joinedRewards([before, rewards]) } : result);
          continue;
        }
      }
      // Fights come first because fought handles their rewards itself. Without a window other
      // rewards are kept for later, relics included.
      if (fightResult) this.fought(result);
      else if (rewards && !this._bindPanel) this.digRewards.push(rewards);
      else if (rewards) (row.type === EventKind.Relic ? own : shared).push(rewards);
    }
    this.showRewards(shared, own);
    dispatch('Mine_Dig_Event_Update');
  }

  private fought({ event: { uid }, rewards, fightResult }: DealResult): void {
    if (!fightResult!.win) this.lost.set(uid, (this.lost.get(uid) ?? 0) + 1);
    // Automatic digging is not interrupted by the display of a fight; its rewards are collected
    // instead.
    if (this._isAutoDig) {
      if (rewards) this.digRewards.push(rewards);
      return;
    }
    GameModules.RaidModel.showCountedFight(fightResult!, (win) =>
      openWindow('BattleSettlementView', win, rewards?.items, { fightResult }),
    );
  }

  updateEvent(event: MineEvent): void {
    const info = this._mineInfo!;
    // Replaces the entry with the same uid. If there is none, the list keeps its content.
    info.events = info.events.map((one) => (one.uid === event.uid ? event : one));
  }

  private showRewards(shared: RewardInfo[], own: RewardInfo[]): void {
    if (shared.length) GetRewardView.Open(joinedRewards(shared));
    if (own.length) registry.get('MineEventGetRewardPanel')?.Open(joinedRewards(own));
  }

  /** Shows the rewards collected since the last call. */
  showCacheEventResults(): void {
    const results = [...this.found.values()];
    // Once the map is empty, a later reply for one of these events is no longer held back, and
    // dealt handles its rewards directly.
    this.found.clear();
    const kindOf = ({ event }: Found) => rowOf(event.id)?.type;
    // Selects the relic rewards for true and all others for false. Finds without rewards, such as
    // an unopened box, are left out.
    const rewardsOf = (isOwn: boolean) =>
      results.flatMap((one) => (one.rewards && (kindOf(one) === EventKind.Relic) === isOwn ? [one.rewards] : []));
    const calling = results.some((one) => MineModel.Mine_Event_Type_List.includes(kindOf(one)!));
    // Opens the list of events if these finds include a box or a fight, the player digs by hand
    // and some event can still be used.
    if (calling && !this._isAutoDig && this.checkEnableEvents().length) openWindow('MineEventMainPanel');
    this.showRewards([...rewardsOf(false), ...this.levelRewards, ...this.digRewards], rewardsOf(true));
    this.levelRewards = [];
    this.digRewards = [];
  }

  sendClaimBoxReward(): void {
    if (this.getBoxRewardCount() <= 0) {
      tip(NO_BOX);
      return;
    }
    this.askOnce(RequestId.mineBox, {}, {}, ({ rewards, ...counters }) => {
      Object.assign(this._mineInfo!, counters);
      if (this._levelData) Object.assign(this._levelData, counters);
      GetRewardView.Open(rewards);
      dispatch('Mine_Claim_Box_Reward_Update');
    });
  }

  // ---- automatic digging

  setAutoDig(isOn: boolean): void {
    // Without a change nothing happens, so a repeated call neither starts another timer nor resets
    // the failures.
    if (isOn === this._isAutoDig) return;
    this._isAutoDig = isOn;
    this.failures = 0;
    if (isOn) this.delayAutoDig(0);
    else TimerManager.ins().remove(this.doAutoDig, this);
    dispatch('Mine_AutoDig_Update');
  }

  delayAutoDig(ms: number): void {
    // The timer fires once per call, so digging continues only if each step leads to another call.
    // A delay of 0 becomes 1 ms.
    TimerManager.ins().doTimer(Math.max(1, ms), 1, this.doAutoDig, this);
  }

  /** Stops automatic digging. If the window is closed, the icon shows a hint. */
  private stopAutoDig(): void {
    // Several failure paths end here. The check makes sure that the hint appears only for a run
    // that was still on.
    if (!this._isAutoDig) return;
    this.setAutoDig(false);
    if (this._bindPanel) return;
    this.isAutoFinish = true;
    dispatch('Mine_AutoDig_Tip_State_Update', true);
  }

  private view(): Shaft {
    return {
      grid: this.grid,
      player: this.getPlayerPos(),
      meter: this.getMeter(),
      top: this._maxMeter,
      levelTop: this.getConfigMaxMeter(),
      finish: this.getFinish(),
    };
  }

  getAutoDigPos = (): Cell | undefined => targetIn(this.view());

  /** Index of the tool in the item bar: 0 rocket, 1 energy, 2 bomb. */
  checkItemSelectIdx(): number {
    // When digging by hand, energy is the default tool.
    if (!this._isAutoDig) return 1;
    return choice(countOf, automation(), base(), this.getConfigMaxMeter() - this.getMeter());
  }

  doAutoDig(): void {
    // If a dig is running, its reply continues the automatic digging.
    if (!this._isAutoDig || this.isDigging || !this._levelData) return;
    const step: Step = nextStep(this.view(), countOf, automation(), base());
    if (step.kind === 'leave') this.sendLevelFinish(step.path);
    else if (step.kind === 'dig') {
      const { target, itemId, path } = step;
      // A dig that was not sent gets no reply, and so nothing would start the next step. The run
      // is therefore ended with a message.
      if (!this.sendDigBlock(target.meter, target.col, itemId, path)) this.stopWithTip();
    } else if (step.lacksEnergy) {
      // In the background, a purchase window would cover another feature. The entrance shows that the digging has ended.
      GameModules.ItemModel.checkItemEnough(ENERGY, base().autoPowerCost, !!this._bindPanel, 1, 0, 0, false);
      this.stopAutoDig();
    } else this.stopWithTip();
  }

  private stopWithTip(): void {
    this.stopAutoDig();
    tip(STOPPED);
  }

  tryAutoHandleEvent(): void {
    // Pending events are left out. Otherwise eventStep could choose one of them again,
    // sendDalEvent would drop it, and an event further down the list would have to wait.
    const events = this.getEvents().filter(({ uid }) => !this.asked.has(uid));
    const step = eventStep(events, this.lost, GameModules.Config.MineEventConfig ?? {}, countOf, automation());
    // Handles one event per call; the next one gets its turn after a later dig.
    if (step) this.sendDalEvent([step.uid], [step.choice]);
  }
}
