import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { TimerManager } from '../../core/timers/TimerManager';
import type { Point } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import { RequestId } from '../../net/protocol/messages';
import type { Equip } from '../../role/equip/EquipModel';
import { classOf, type Stack } from '../../ui/neighbours';
import { OpenBoxAutoSettingModel } from './automation/OpenBoxAutoSettingModel';
import { BoxLoop, LoopState } from './BoxLoop';
import { SaleEquipFlyCoin, showRewards } from './flights';
import { CheckSaleWarnWin } from './saleWarning';

/** The player's treasure box. Times are the server's, in seconds; 0 when nothing runs. */
export interface BoxInfo {
  level: number;
  /** Steps that are paid towards the next level. */
  exp: number;
  upgradeFinishTime?: number;
  /** Decides how many boxes can be opened at once. */
  tier?: number;
  tierExp?: number;
  tierUpTime?: number;
  summonCount?: number;
  /** Boxes towards the next boss. */
  summonExp?: number;
  summonFreeCount?: number;
}

/** What a box holds, as the server tells when it is opened. */
export interface OpenInfo {
  items: Stack[];
  count: number;
  lv: number;
  seed: number;
}

interface RewardInfo {
  equips: Equip[];
  items: Stack[];
  /** Gifts beside what was in the box, by their kind. */
  extraReward?: Record<number, { equips: Equip[] }>;
}

export interface BoxRow {
  id: number;
  mapId: number;
  levelUpCost: number[];
  /** The weight of each quality, the lowest first. */
  equipQualityWeight: number[];
  mapBossSummonCost: number;
  mapBossShow: string;
  mapBossDropQuality: number;
}

export interface BoxTierRow {
  id: number;
  count: number;
  tierUpCost: number[];
}

interface Tables {
  BoxConfig: Record<number, BoxRow>;
  BoxTierConfig: Record<number, BoxTierRow>;
  ConstConfig: { mapBossMaxNum: number; mapBossCallCost: number; mapBossFreeNum: number };
}

export const boxTables = (): Partial<Tables> => GameModules.Config as Partial<Tables>;

const powerOf = (equip: Equip | undefined): number => registry.get('EquipModel')?.calPower(equip) ?? 0;

const KEY = 4;
const EQUIPS = 3;
const MORE_AT_ONCE = 16;
const MONTH_CARD = 11_000_002;
const BOX_LEVEL = 4;

/** The treasure box and its loop: what the server knows of them, and the requests. */
export class BoxLayerModel extends BaseSystem {
  readonly loop = new BoxLoop(this);
  private boxInfo: BoxInfo = { level: 1, exp: 0 };
  private openInfo: OpenInfo | undefined;
  /** A box is open and its reward has not been fetched. */
  isOpen = false;
  /** A boss waits or is being fought. */
  isSummonBossFight = false;
  isOpenSpeedUp = false;
  /** Opens without walking to the creature. */
  isFastMode = false;
  /** Boxes can be opened one into the other. */
  isSeriesMode = false;
  isSeriesOpen = false;
  isSeriesMove = false;

  protected override Init(): void {
    TimerManager.ins().doTimer(1000, 0, this.checkTimes, this);
  }

  // ---- the box

  setBoxInofo(info: BoxInfo): void {
    this.boxInfo = info;
    MessageCenter.ins().dispatch(MessageDef.BOX_INFO_UPDATE);
  }

  getBoxInfo = (): BoxInfo => this.boxInfo;
  getBoxLevel = (): number => this.boxInfo.level;

  get row(): BoxRow | undefined {
    return boxTables().BoxConfig?.[this.boxInfo.level];
  }

  setSummonFreeCount(count: number): void {
    this.boxInfo.summonFreeCount = count;
    MessageCenter.ins().dispatch('SUMMON_MAP_BOSS_VIEW_UPDATE');
  }

  private get monthCard(): boolean {
    return !!classOf<{ checkMonthCard?(id: number): boolean }>('RechargeModel')?.checkMonthCard?.(MONTH_CARD);
  }

  /** How many boxes can be opened at once. */
  getAutoNum(): number {
    const count = boxTables().BoxTierConfig?.[this.boxInfo.tier ?? 1]?.count ?? 1;
    const shop = classOf<{ getPrivilegeAddMaxNum?(type: number): number }>('ShopModel');
    return count + (this.monthCard ? (shop?.getPrivilegeAddMaxNum?.(MORE_AT_ONCE) ?? 0) : 0);
  }

  /** Takes over what has changed. A new level brings a new map and new systems. */
  onBoxUpgrade(change: Partial<BoxInfo>): void {
    const before = this.boxInfo.level;
    Object.assign(this.boxInfo, change);
    const bus = MessageCenter.ins();
    bus.dispatch(MessageDef.BOX_INFO_UPDATE);
    if (before === this.boxInfo.level) return;
    GameModules.UnlockSystem.sendConditionSystems(BOX_LEVEL);
    bus.dispatch(MessageDef.BOX_LEVEL_UPDATE);
    bus.dispatch('BOX_LEVEL_PLAY_EFF');
  }

  private checkTimes(): void {
    const { upgradeFinishTime = 0, tierUpTime = 0 } = this.boxInfo;
    const now = GameServer.serverTime;
    if (upgradeFinishTime) MessageCenter.ins().dispatch('CHECK_BOX_LEVEL_UP');
    if ((upgradeFinishTime && upgradeFinishTime <= now) || (tierUpTime && tierUpTime <= now)) this.sendUpgradeCheck();
  }

  private ask(id: number, data: object, done?: () => void): void {
    this.Rpc(id, data, (change: Partial<BoxInfo> & { result?: number }) => {
      const { result, ...changed } = change;
      if (result) return;
      const stage = this.boxInfo.tier;
      this.onBoxUpgrade(changed);
      if (stage !== this.boxInfo.tier) OpenBoxAutoSettingModel.ChangeMaxMultCount();
      done?.();
    });
  }

  sendUpgradeCheck(): void {
    this.ask(RequestId.boxUpgradeCheck, {});
  }

  requestBoxUpGrade(done?: () => void): void {
    this.ask(RequestId.boxLevelUp, {}, done);
  }

  sendBoxTierUp(done?: () => void): void {
    this.ask(RequestId.boxStageUp, {}, done);
  }

  /** Shortens the wait for the next level, or with `tier` for the next stage. */
  sendBoxSkip(count: number, tier = false, done?: () => void): void {
    this.ask(RequestId.boxLevelSkip, { count, tier }, done);
  }

  // ---- the loop

  changeState(state: LoopState): void {
    this.loop.changeState(state);
  }

  isInState(...states: LoopState[]): boolean {
    return this.loop.isIn(...states);
  }

  override OnSocketClose(): void {
    this.loop.reset();
  }

  GetOpenInfo = (): OpenInfo | undefined => this.openInfo;

  checkCanOpenBox(): boolean {
    return GameModules.ItemModel.checkItemEnough(KEY, 1, true);
  }

  SetSelfOpenSpeedUp(on: boolean): void {
    this.isOpenSpeedUp = on;
    GameModules.RaidMgr.mMapRaid?.getMainRole()?.SetSpeedup(on);
  }

  sendOpenBox(index: number, speedUp = false): void {
    const { multipleData, autoConfig } = OpenBoxAutoSettingModel;
    const wanted = Math.max(1, multipleData[autoConfig.multipleSelect] ?? 1);
    const count = Math.min(wanted, GameModules.ItemModel.GetItemCount(KEY));
    const { x = 0, y = 0 } = this.loop.targetEntity ?? {};
    const failed = () => {
      if (OpenBoxAutoSettingModel.isOpen) OpenBoxAutoSettingModel.isOpen = false;
      this.changeState(LoopState.Wait);
    };
    this.Rpc(
      RequestId.openBox,
      { index, speedUp, count, pos: { x, y } },
      (info: OpenInfo) => {
        this.openInfo = info;
        this.isOpen = true;
        this.SetSelfOpenSpeedUp(speedUp);
        this.changeState(LoopState.Open);
        this.gatherForBoss(count);
      },
      failed,
    );
  }

  /** Every box brings the next boss nearer, until as many wait as can be stored. */
  private gatherForBoss(count: number): void {
    const { mapBossMaxNum: most = 0, mapBossCallCost: cost = 1 } = boxTables().ConstConfig ?? {};
    const { summonCount = 0, summonExp = 0 } = this.boxInfo;
    if (summonCount >= most) return;
    const gathered = summonExp + count;
    const bosses = summonCount + Math.floor(gathered / cost);
    Object.assign(this.boxInfo, { summonCount: bosses, summonExp: bosses >= most ? 0 : gathered % cost });
    MessageCenter.ins().dispatch('SUMMON_MAP_BOSS_VIEW_UPDATE');
  }

  getMaxSummonFreeCount(): number {
    return boxTables().ConstConfig?.mapBossFreeNum ?? 0;
  }

  sendSummonBoss(speedUp = false): void {
    const { x = 0, y = 0 } = GameModules.RaidMgr.mMapRaid?.getMainRole() ?? {};
    const { summonCount = 0, summonFreeCount = 0 } = this.boxInfo;
    const request = { speedUp, pos: { x, y }, checkCount: summonFreeCount + summonCount };
    this.Rpc(RequestId.summonBoss, request, (info: OpenInfo & Partial<BoxInfo>) => {
      const { summonCount, summonFreeCount } = info;
      this.openInfo = info;
      this.isOpen = this.isSummonBossFight = true;
      Object.assign(this.boxInfo, { summonCount, summonFreeCount });
      this.SetSelfOpenSpeedUp(speedUp);
      MessageCenter.ins().dispatch('SUMMON_MAP_BOSS_VIEW_UPDATE');
      if (this.isInState(LoopState.Wait)) this.changeState(LoopState.SummonBoss);
    });
  }

  sendOpenBoxSpeedUp(speedUp: boolean): void {
    this.Rpc(RequestId.openBoxSpeedUp, { speedUp }, (reply: { speedUp: boolean }) => {
      if (reply.speedUp && !this.isInState(LoopState.Find, LoopState.Open, LoopState.SummonBoss)) return;
      this.SetSelfOpenSpeedUp(reply.speedUp);
      if (reply.speedUp) this.loop.arriveNow();
    });
  }

  // ---- what was in the box

  sendBoxReward(done: () => void): void {
    this.Rpc(RequestId.boxReward, null, ({ rewardInfo }: { rewardInfo: RewardInfo }) => {
      const { EquipModel: equips } = GameModules;
      this.isOpen = false;
      // Pieces from before still wait for the player.
      if (equips.openEquipList.length > rewardInfo.equips.length && OpenBoxAutoSettingModel.isOpen)
        OpenBoxAutoSettingModel.isOpen = false;
      const extra = rewardInfo.extraReward?.[EQUIPS]?.equips ?? [];
      const isExtra = ({ uid }: Equip) => extra.some((piece) => piece.uid === uid);
      equips.addEquipToOpenList(...rewardInfo.equips.map((piece) => ({ ...piece, isExtra: isExtra(piece) })));
      equips.addEquipToOpenList(...extra.map((piece) => ({ ...piece, isExtra: true })));
      done();
      showRewards(rewardInfo.items);
    });
  }

  /** The pieces that wait for a decision, the greatest gain first. The caller may change the list. */
  get openEquipList(): Equip[] {
    const { EquipModel: equips } = GameModules;
    const gain = (equip: Equip) => powerOf(equip) - powerOf(equips.getMapEquipInfo(equip.type));
    return equips.openEquipList.sort((a, b) => gain(b) - gain(a));
  }

  addSaleList(equips: readonly Equip[]): void {
    this.loop.addSaleList(equips);
  }

  /** Lets the player decide on a piece; one for an empty slot is put on at once. */
  dealSingleEquip(equip: Equip, isEmpty: boolean): void {
    this.loop.dealSingleEquip(equip, isEmpty);
  }

  CheckSaleWarnWin = CheckSaleWarnWin;

  /** Puts a piece on in a plan; `done` gets the one that it replaces. */
  sendEquipReplace(equip: Equip, plan: number, from: Point | undefined, done: (before?: Equip) => void): void {
    const { EquipModel: equips } = GameModules;
    const request = { uid: equip.uid, listId: equips.getEquipFromPlan(equip.uid), mapId: plan };
    this.Rpc(RequestId.equipReplace, request, ({ result, desc }: { result: number; desc?: string }) => {
      if (result === 1) {
        console.log(desc);
        return;
      }
      const before = equips.getMapEquipInfo(equip.type, plan);
      if (before) equips.equipReplace(equip, plan, from);
      else equips.addEquip(equip, plan, from);
      equips.removeOpenListEquip(equip.uid);
      if (before) equips.addEquipToOpenList(before);
      if (before) MessageCenter.ins().dispatchImmediate(MessageDef.EQUIP_REPLACE, before);
      done(before);
      MessageCenter.ins().dispatch(MessageDef.ATTR_CHANGE, 1);
    });
  }

  sendEquipSale(uids: number[], done: (sold: number[]) => void): void {
    this.Rpc(RequestId.equipSale, { uids }, (reply: { uids: number[]; rewardInfo: { items: Stack[] } }) => {
      SaleEquipFlyCoin(reply.rewardInfo.items);
      for (const uid of reply.uids) GameModules.EquipModel.removeOpenListEquip(uid);
      MessageCenter.ins().dispatch(MessageDef.EQUIP_SALE_RESPONSE, reply.uids);
      done(reply.uids);
    });
  }
}
