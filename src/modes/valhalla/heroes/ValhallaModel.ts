import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { FlyIconAnimHelper } from '../../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import type { DisplayObject } from '../../../engine';
import { PushId, RequestId } from '../../../net/protocol/messages';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import type { Stack } from '../../../ui/rows';
import { bestRate, newPool, type PoolTables, poolRow, wishes } from '../summon/pools';
import {
  canAscend,
  canEat,
  canReset,
  covered,
  feeds,
  levelCosts,
  levelUpCosts,
  resetCosts,
  resetReturns,
  resetRow,
} from './growing';
import type { HeroNews, SummonedHero } from './messages';
import { remove } from './plans';
import { type Hero, type HeroRow, type PoolState, rowOf, type ValhallaInfo, valuesOf } from './rules';
import { ValhallaPlans } from './ValhallaPlans';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'modes/valhalla': PoolTables;
  }
}

const WAS_RESET = 30036093; // 英灵已重置
/** How long the effect of a promotion is not covered by the window with the refunds, in ms. */
const PROMOTION_EFFECT = 2000;
const tables = () => GameModules.Config;
const held = (id: number): number => GameModules.ItemModel.GetItemCount(id);

const asMap = (stacks: readonly Stack[]): Record<number, number> =>
  Object.fromEntries(stacks.map(({ id, count }) => [id, count]));

const asStacks = (map: Readonly<Record<number, number>>): Stack[] =>
  Object.entries(map).map(([id, count]) => ({ id: Number(id), count }));

/** Valhalla: hero cards, their upgrades and line-ups, and the summoning pools. */
export class ValhallaModel extends ValhallaPlans {
  protected override readonly slot = 13;
  /** Cards whose red dot the player has already seen. */
  private readonly starUpRedMap: Record<number, boolean> = {};
  private readonly levelUpRedMap: Record<number, boolean> = {};

  constructor() {
    super();
    this.regNetMsg(PushId.valhalla, this.updateInfo);
    this.regNetMsg(PushId.valhallaChange, this.onValhallaUpdate);
  }

  /** Replaces all data, at each login and when the system is unlocked. */
  private updateInfo(info: ValhallaInfo): void {
    this.info = info;
    this.wantedSkills = undefined;
    this.powers = new WeakMap();
    dispatch(MessageDef.VALHALLA_CHANGE_PLAN);
    dispatch(MessageDef.VALHALLA_HANDBOOK_UPDATE);
    this.heroesChanged();
  }

  private onValhallaUpdate({ valhalla = [], planInfo = [], removed = [], unlockedIds = [] }: HeroNews): void {
    if (!this.info) return;
    remove(this.info, removed);
    for (const hero of valhalla) this.updateValhallaData(hero);
    for (const plan of planInfo) this.updatePlanData(plan);
    for (const id of unlockedIds) this.UnlockHero(id);
    dispatch(MessageDef.VALHALLA_SLOT_UPDATE);
    this.heroesChanged();
  }

  // ---- upgrades

  /** Costs of the next level; empty at the maximum for the hero's stars. */
  GetLevelUpCost(uid: number): Stack[] {
    const hero = this.GetValhallaData(uid);
    return hero ? levelUpCosts(tables(), hero, held) : [];
  }

  /** Whether a card can be upgraded. With `seen`, false for cards whose red dot was already seen. */
  CheckCanLevelUp(uid: number, seen = true): boolean {
    const hero = this.GetValhallaData(uid);
    if (!hero || (seen && this.levelUpRedMap[uid])) return false;
    const costs = levelCosts(tables(), hero);
    return costs.length > 0 && covered(tables(), costs, held).enough;
  }

  CheckCanStarUp(uid: number, seen = true): boolean {
    const hero = this.GetValhallaData(uid);
    if (!hero || !canEat(tables(), hero) || (seen && this.starUpRedMap[uid])) return false;
    return this.getValhallaList().some((other) => feeds(hero, other) && !this.IsHeroEquiped(other.uid));
  }

  CheckCanStageUp = (uid: number, isSomeDay = false): boolean =>
    canAscend(tables(), this.GetValhallaData(uid), isSomeDay);

  SetLevelUpRed(uid: number, seen: boolean): void {
    this.levelUpRedMap[uid] = seen;
  }

  SetStarUpRed(uid: number, seen: boolean): void {
    this.starUpRedMap[uid] = seen;
  }

  getResetConfig(uid: number): ReturnType<typeof resetRow> | null {
    const hero = this.GetValhallaData(uid);
    return (hero && resetRow(tables(), hero)) ?? null;
  }

  canResetValhalla(uid: number): boolean {
    const hero = this.GetValhallaData(uid);
    return !!hero && canReset(tables(), hero);
  }

  calculateResetCost(uid: number): Record<number, number> {
    const hero = this.GetValhallaData(uid);
    return hero ? asMap(resetCosts(tables(), hero)) : {};
  }

  getResetReturn(uid: number): Record<number, number> {
    const hero = this.GetValhallaData(uid);
    return hero ? asMap(resetReturns(tables(), hero)) : {};
  }

  /** The costs after substitution. */
  convertCost(costs: Readonly<Record<number, number>>): Record<number, number> {
    return asMap(covered(tables(), asStacks(costs), held).costs);
  }

  // Consumed cards can be part of a plan. The player must have confirmed those listed in `equipped`; others are refused.

  /** Called after cards were consumed to upgrade another one. */
  private grew(used: readonly number[], data: Hero, isPromoted = false): void {
    if (this.info) remove(this.info, used);
    this.updateValhallaData(data);
    // Immediately, since the details must know of a promotion before another event makes them show the new figure.
    MessageCenter.ins().dispatchImmediate(MessageDef.VALHALLA_DETAIL_UPDATE, data.uid, true, isPromoted);
    this.changed(MessageDef.VALHALLA_INFO_UPDATE);
    dispatch(MessageDef.VALHALLA_SLOT_UPDATE);
  }

  private tookCard({ data }: { data: Hero }): void {
    this.updateValhallaData(data);
    this.changed(MessageDef.VALHALLA_INFO_UPDATE);
    dispatch(MessageDef.VALHALLA_DETAIL_UPDATE, data.uid, false);
  }

  sendHeroLock(uid: number, lock: boolean): void {
    this.ask(RequestId.valhallaLock, { uid, lock }, {}, this.tookCard);
  }

  /** Upgrades by one level at a time, since the next price is known only after the reply. */
  sendLevelUp(uid: number): boolean {
    return this.askOnce(RequestId.valhallaLevelUp, { uid }, {}, this.tookCard);
  }

  sendStarUp(targetUid: number, costs: number[], from?: DisplayObject, equipped: number[] = []): boolean {
    return this.askOnce(RequestId.valhallaStarUp, { targetUid, costs, equipped }, {}, (reply) => {
      const { items = [] } = reply.rewards;
      if (!from?.stage) GetRewardView.Fly(reply.rewards);
      else if (items.length) FlyIconAnimHelper.flyToBagAnim(items, from);
      this.grew(reply.costs, reply.data);
    });
  }

  /** Promotion, and star upgrades of legendary heroes. */
  sendEnhance(uid: number, self: number[], others: number[], stand: number, equipped: number[] = []): boolean {
    const before = this.GetValhallaData(uid)?.id;
    const fields = { uid, self, others, stand, equipped };
    return this.askOnce(RequestId.valhallaEnhance, fields, {}, ({ data, plan, rewards }) => {
      this.grew([...self, ...others], data, data.id !== before);
      if (plan) this.updatePlanData(plan);
      if (!rewards?.items?.length) return;
      if (data.id === before) GetRewardView.Open(rewards);
      else TimerManager.ins().doTimer(PROMOTION_EFFECT, 1, () => void GetRewardView.Open(rewards), this);
    });
  }

  sendValhallaReset(uid: number, done?: (rewards: RewardInfo) => void): void {
    this.askOnce(RequestId.valhallaReset, { uid }, {}, ({ data, rewardInfo }) => {
      tip(WAS_RESET);
      for (const hero of data) this.updateValhallaData(hero);
      done?.(rewardInfo);
      this.heroesChanged();
    });
  }

  sendValhallaDecompose(costs: number[], equipped: number[] = []): void {
    this.askOnce(RequestId.valhallaDecompose, { costs, equipped }, {}, (reply) => {
      if (this.info) remove(this.info, reply.costs);
      dispatch(MessageDef.VALHALLA_SLOT_UPDATE);
      this.changed(MessageDef.VALHALLA_INFO_UPDATE, MessageDef.VALHALLA_DECOMPOSE);
      GetRewardView.Open(reply.rewards);
    });
  }

  // ---- summoning

  private poolOf(pool: number): PoolState {
    return this.info?.pools[pool] ?? newPool();
  }

  setPoolData(pools: Readonly<Record<number, PoolState>>): void {
    if (this.info) this.info.pools = { ...this.info.pools, ...pools };
  }

  /** Probability in 1/10000 that the next hero has the best quality. */
  getSummonRateShow(pool: number): number {
    const row = poolRow(tables(), pool);
    return row ? bestRate(row, this.poolOf(pool).count) : 0;
  }

  /** Number of heroes since the last one of the best quality. */
  getSummonCount = (pool: number): number => this.poolOf(pool).count;
  checkPoolWishIsSelected = (pool: number): boolean => this.getCurWishList(pool).length > 0;

  getCurWishList(pool: number): number[] {
    const row = poolRow(tables(), pool);
    return row ? wishes(tables(), row, this.poolOf(pool).wish) : [];
  }

  getWishMapByQualityList(qualities: readonly number[]): Record<number, HeroRow[]> {
    const kinds = valuesOf<HeroRow>(tables().ValhallaConfig).filter(
      ({ quality, special }) => !special && qualities.includes(quality),
    );
    return Object.fromEntries(
      [...new Set(kinds.map(({ type }) => type))].map((type) => [type, kinds.filter((row) => row.type === type)]),
    );
  }

  /** Returns false while another summon is pending. `failed` runs after a refusal or timeout. */
  sendValhallaSummon(pool: number, count: number, decomposeQuality: number, failed?: () => void): boolean {
    const done = ({
      rewards,
      summonResult,
      poolData,
    }: {
      rewards: { valhalla: Hero[]; items: Stack[] };
      summonResult: SummonedHero[];
      poolData: Record<number, PoolState>;
    }): void => {
      for (const hero of rewards.valhalla) this.updateValhallaData(hero);
      const results = summonResult.map((result) => {
        if (rowOf(tables(), result.id)) this.UnlockHero(result.id);
        return { ...result, isNew: this.isNewValhallaMap.delete(result.id) };
      });
      this.setPoolData(poolData);
      dispatch(MessageDef.VALHALLA_INFO_UPDATE);
      // If the player has left the pools meanwhile, show the result in another window.
      if (registry.get('ValhallaSummonPanel')?.isAnimation)
        MessageCenter.ins().dispatchImmediate(MessageDef.VALHALLA_SUMMON_WIN, results, rewards.items);
      else GetRewardView.Open(rewards);
    };
    const isSent = this.askOnce(RequestId.valhallaSummon, { pool, count, decomposeQuality }, {}, done, failed);
    if (isSent) this.isNewValhallaMap.clear();
    return isSent;
  }

  sendValhallaSummonWishList(pool: number, heroIds: number[], done?: () => void): void {
    this.askOnce(RequestId.valhallaWish, { pool, heroIds }, {}, ({ poolData }) => {
      this.setPoolData(poolData);
      dispatch(MessageDef.VALHALLA_INFO_UPDATE);
      done?.();
    });
  }
}
