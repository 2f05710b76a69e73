import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { FlyIconAnimHelper } from '../../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { tip } from '../../../core/text/words';
import type { DisplayObject } from '../../../engine';
import { GrowthModel } from '../../../growth/base/GrowthModel';
import { putRecord, recordOf } from '../../../growth/base/records';
import { PushId, RequestId } from '../../../net/protocol/messages';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import type { Stack } from '../../../ui/rows';
import type { Attributes } from '../../../ui/values/attributes';
import { GameUtil } from '../../../ui/values/GameUtil';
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
import {
  type CarriedSkill,
  carried,
  fitting,
  isPlanned,
  planOf,
  remove,
  skillsOf,
  slotConditions,
  slotCount,
  slotOf,
} from './plans';
import {
  bestAttributes,
  bondsOf,
  cardAttributes,
  elementOf,
  type Hero,
  type HeroRow,
  LEGEND,
  NOBODY,
  type Plan,
  type PoolState,
  planAttributes,
  qualityOf,
  rowOf,
  type ValhallaInfo,
  valuesOf,
} from './rules';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'modes/valhalla': PoolTables;
  }
}

const NO_PLACE = 30036023; // 没有空着的阵位了
const NOBODY_FITS = 30036061; // 没有可以上阵的英灵了
const WAS_RESET = 30036093; // 英灵已重置
const FIRST_PLAN = 0;

const tables = () => GameModules.Config;
const held = (id: number): number => GameModules.ItemModel.GetItemCount(id);
const asMap = (stacks: readonly Stack[]): Record<number, number> =>
  Object.fromEntries(stacks.map(({ id, count }) => [id, count]));
const asStacks = (map: Readonly<Record<number, number>>): Stack[] =>
  Object.entries(map).map(([id, count]) => ({ id: Number(id), count }));

/** Valhalla: hero cards, their upgrades and line-ups, and the summoning pools. */
export class ValhallaModel extends GrowthModel {
  protected override readonly slot = 13;
  private info: ValhallaInfo | null = null;
  /** Cards are immutable, so they can be used as cache keys. */
  private powers = new WeakMap<Hero, number>();
  /** Cards whose red dot the player has already seen. */
  private readonly starUpRedMap: Record<number, boolean> = {};
  private readonly levelUpRedMap: Record<number, boolean> = {};
  /** The last requested skills, until the reply arrives. Further changes are based on them. */
  private wantedSkills: number[] | undefined;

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

  private heroesChanged(): void {
    this.changed(MessageDef.VALHALLA_INFO_UPDATE, MessageDef.VALHALLA_DETAIL_UPDATE);
  }

  // ---- cards

  getBaseInfo(): ValhallaInfo | null {
    return this.info;
  }

  getValhallaList(): Hero[] {
    return this.info?.valhalla ?? [];
  }

  GetAllHero(): Hero[] {
    return this.getValhallaList();
  }

  GetValhallaData(uid: number): Hero | null {
    return recordOf(this.getValhallaList(), uid) ?? null;
  }

  isHaveById(id: number): boolean {
    return this.getValhallaList().some((hero) => hero.id === id);
  }

  /** The uid of the highest card of a kind; 0 if there is none. */
  getMaxLvCardUIdByHeroId(id: number): number {
    const own = this.getValhallaList().filter((hero) => hero.id === id);
    return (
      own.reduce<Hero | undefined>((best, hero) => (best && best.level >= hero.level ? best : hero), undefined)?.uid ??
      0
    );
  }

  private powerOf(hero: Hero): number {
    const known = this.powers.get(hero) ?? GameUtil.calPowerByAttr(cardAttributes(tables(), hero));
    this.powers.set(hero, known);
    return known;
  }

  /** Strongest first. */
  GetSortAllHero(): Hero[] {
    const quality = (hero: Hero): number => qualityOf(tables(), hero.id);
    return this.getValhallaList().sort(
      (a, b) =>
        this.powerOf(b) - this.powerOf(a) ||
        quality(b) - quality(a) ||
        b.star - a.star ||
        b.level - a.level ||
        a.id - b.id,
    );
  }

  /** The cards of an element, the strongest first; 0 for all. */
  GetSiftUidList(element: number): number[] {
    return this.GetSortAllHero().flatMap(({ uid, id }) =>
      !element || elementOf(tables(), id) === element ? [uid] : [],
    );
  }

  GetSlotUidList(): number[] {
    return Object.values(this.GetCurrentPlanData()?.equippedMap ?? {});
  }

  CreateCardAttrMap(uid: number): Attributes {
    const hero = this.GetValhallaData(uid);
    return hero ? cardAttributes(tables(), hero) : {};
  }

  CreateCardMaxAttrMap(id: number, star: number): Attributes {
    return bestAttributes(tables(), id, star);
  }

  /** Legendary heroes show an animated figure on their card. */
  IsCardFaceShowSpine(id: number, _star?: number): boolean {
    return qualityOf(tables(), id) >= LEGEND;
  }

  getAttrs(): Attributes {
    return this.getPlanDataAttr(this.GetCurrentPlanData());
  }

  getPlanDataAttr(plan: Plan | null | undefined): Attributes {
    return planAttributes(tables(), this.getValhallaList(), plan);
  }

  /** Whether there is no room for `count` more heroes. */
  checkBagIsFull(count: number): boolean {
    return this.getValhallaList().length + count > (tables().ValhallaBaseConfig?.countLimit ?? 0);
  }

  private updateValhallaData(hero: Hero): void {
    if (this.info) putRecord(this.info.valhalla, hero);
  }

  /** Replaces the preset by a changed copy, so that references to the old one stay unchanged. */
  private updatePlanData(plan: Plan): void {
    if (!this.info) return;
    this.info.planInfo = [...this.info.planInfo.filter(({ id }) => id !== plan.id), plan].sort((a, b) => a.id - b.id);
  }

  // ---- presets and their slots

  GetCurrentPlanId(): number {
    return this.info?.curPlan ?? NOBODY;
  }

  GetCurrentPlanData(): Plan | null {
    return this.GetPlanById(this.GetCurrentPlanId());
  }

  GetPlanById(id: number | undefined): Plan | null {
    return (this.info && id !== undefined && planOf(this.info, id)) || null;
  }

  /** −1 returns the current plan. */
  private planFor(id: number): Plan | null {
    return this.GetPlanById(id < 0 ? Math.max(FIRST_PLAN, this.GetCurrentPlanId()) : id);
  }

  /** A plan is there as soon as it is bought. */
  IsPlanUnlock(id: number): boolean {
    return !!this.GetPlanById(id);
  }

  /** Selects another preset. Called when the player changes his complete set. */
  setValhallaPlan(id: number): void {
    if (!this.info || this.info.curPlan === id) return;
    this.info.curPlan = id;
    this.wantedSkills = undefined;
    dispatch(MessageDef.VALHALLA_CHANGE_PLAN);
    this.changed();
  }

  GetMaxSlotCount(): number {
    return slotCount(tables());
  }

  IsSlotUnlock(slot: number): boolean {
    return GameModules.UnlockSystem.checkConditions(slotConditions(tables(), slot));
  }

  IsSlotInNextUnlock(slot: number): boolean {
    return !this.IsSlotUnlock(slot) && (slot === 0 || this.IsSlotUnlock(slot - 1));
  }

  GetSlotIdxToHero(slot: number): number {
    return this.GetCurrentPlanData()?.equippedMap[slot] ?? NOBODY;
  }

  GetHeroToSlotIdx(uid: number): number {
    return slotOf(this.GetCurrentPlanData(), uid);
  }

  /** Uids of all cards used in plans. */
  getEquippedUids(): Set<number> {
    return new Set(this.info?.planInfo.flatMap(({ equippedMap }) => Object.values(equippedMap)));
  }

  /** Used in any plan. Consuming such a card needs a confirmation. */
  IsHeroEquiped(uid: number): boolean {
    return !!this.info && isPlanned(this.info, uid);
  }

  IsEuqipFull(): boolean {
    return !!this.info && !this.GetEmptyLostIds().length;
  }

  /** Unlocked slots without a hero. */
  GetEmptyLostIds(planId = NOBODY): number[] {
    const taken = this.planFor(planId)?.equippedMap ?? {};
    return Array.from({ length: this.GetMaxSlotCount() }, (_, slot) => slot).filter(
      (slot) => taken[slot] === undefined && this.IsSlotUnlock(slot),
    );
  }

  GetIdleHeroUids(element: number, planId = NOBODY): number[] {
    const taken = new Set(Object.values(this.planFor(planId)?.equippedMap ?? {}));
    return this.GetSiftUidList(element).filter((uid) => !taken.has(uid));
  }

  CheckEquipSameId(uids: readonly number[], planId = NOBODY): number[] {
    return fitting(tables(), this.getValhallaList(), this.planFor(planId) ?? undefined, uids);
  }

  /** Fills free slots with the best remaining heroes. */
  private autoEquip(element: number, planId: number): { slots: number[]; uids: number[] } {
    return {
      slots: this.GetEmptyLostIds(planId),
      uids: this.CheckEquipSameId(this.GetIdleHeroUids(element, planId), planId),
    };
  }

  CheckCanAutoPick(element: number, planId = NOBODY): boolean {
    const { slots, uids } = this.autoEquip(element, planId);
    return slots.length > 0 && uids.length > 0;
  }

  // ---- additional skills

  getEquipSkillHeroIds(): number[] {
    return [...(this.wantedSkills ?? this.GetCurrentPlanData()?.skillHeroIds ?? [])];
  }

  getOptionalSkills(element = 0): CarriedSkill[] {
    return skillsOf(tables(), this.getValhallaList(), this.GetCurrentPlanData(), element);
  }

  /** Skills used in fights. Skips those whose hero is no longer in the line-up. */
  getCarriedSkills(): CarriedSkill[] {
    return carried(tables(), this.getValhallaList(), this.GetCurrentPlanData());
  }

  getSkillBondMap(): Record<number, number> {
    return bondsOf(tables(), this.getEquipSkillHeroIds());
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

  CheckCanStageUp(uid: number, isSomeDay = false): boolean {
    return canAscend(tables(), this.GetValhallaData(uid), isSomeDay);
  }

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

  // ---- pools and wishes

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
  getSummonCount(pool: number): number {
    return this.poolOf(pool).count;
  }

  checkPoolWishIsSelected(pool: number): boolean {
    return this.getCurWishList(pool).length > 0;
  }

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

  // ---- collection

  GetValidListId(): number[] {
    return valuesOf<HeroRow>(tables().ValhallaConfig).map(({ id }) => id);
  }

  CheckHeroUnlock(id: number): boolean {
    return !!this.info?.unlockedIds.includes(id);
  }

  CheckHeroRewarded(id: number): boolean {
    return !!this.info?.rewardedIds.includes(id);
  }

  UnlockHero(id: number): void {
    if (this.info && !this.CheckHeroUnlock(id)) this.info.unlockedIds.push(id);
  }

  // ---- requests: line-up

  private tookPlan({ data }: { data: Plan }): void {
    const before = this.GetPlanById(data.id);
    this.updatePlanData(data);
    const slots = Array.from({ length: this.GetMaxSlotCount() }, (_, slot) => slot);
    this.changed(MessageDef.VALHALLA_DETAIL_UPDATE);
    dispatch(
      MessageDef.VALHALLA_SLOT_UPDATE,
      slots.filter((slot) => !before || before.equippedMap[slot] !== data.equippedMap[slot]),
    );
    dispatch(MessageDef.VALHALLA_SKILL_EQUIP);
  }

  /** `failed` is called if nothing has changed, so that the window can restore its display. */
  sendValhallaEquip(uids: number[], slots: number[], plan: number, failed?: () => void): void {
    this.ask(RequestId.valhallaEquip, { uids, slots, plan: Math.max(FIRST_PLAN, plan) }, {}, this.tookPlan, failed);
  }

  sendHeroEquip(uid: number, slot: number, plan = this.GetCurrentPlanId(), failed?: () => void): void {
    this.sendValhallaEquip([uid], [slot], plan, failed);
  }

  sendAutoEquip(element: number, planId = NOBODY): void {
    const { slots, uids } = this.autoEquip(element, planId);
    const count = Math.min(slots.length, uids.length);
    if (!slots.length) tip(NO_PLACE);
    else if (!count) tip(NOBODY_FITS);
    else
      this.sendValhallaEquip(
        uids.slice(0, count),
        slots.slice(0, count),
        planId < 0 ? this.GetCurrentPlanId() : planId,
      );
  }

  sendAllTakeOff(): void {
    this.askOnce(RequestId.valhallaTakeOff, { plan: Math.max(FIRST_PLAN, this.GetCurrentPlanId()) }, {}, this.tookPlan);
  }

  sendChangePlan(plan: number): void {
    this.askOnce(RequestId.valhallaPlan, { plan }, {}, ({ curPlan }) => {
      GameModules.PresetModel?.SetPresetValhalla(curPlan);
      this.setValhallaPlan(curPlan);
    });
  }

  sendValhallaSkillEquip(heroIds: number[]): void {
    const answered = (): void => {
      if (this.wantedSkills === heroIds) this.wantedSkills = undefined;
      this.changed(MessageDef.VALHALLA_SKILL_EQUIP);
    };
    this.wantedSkills = heroIds;
    dispatch(MessageDef.VALHALLA_SKILL_EQUIP);
    const done = ({ data }: { data: Plan }): void => {
      this.updatePlanData(data);
      answered();
    };
    this.ask(RequestId.valhallaSkills, { heroIds }, {}, done, answered);
  }

  // ---- requests: upgrades
  // Consumed cards can be part of a plan. The player must have confirmed those listed in `equipped`; others are refused.

  /** Called after cards were consumed to upgrade another one. */
  private grew(used: readonly number[], data: Hero, isPromoted = false): void {
    if (this.info) remove(this.info, used);
    this.updateValhallaData(data);
    this.changed(MessageDef.VALHALLA_INFO_UPDATE);
    dispatch(MessageDef.VALHALLA_SLOT_UPDATE);
    dispatch(MessageDef.VALHALLA_DETAIL_UPDATE, data.uid, true, isPromoted);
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
      if (items.length && from?.stage) FlyIconAnimHelper.flyToBagAnim(items, from);
      this.grew(reply.costs, reply.data);
    });
  }

  /** Promotion, and star upgrades of legendary heroes. */
  sendEnhance(uid: number, self: number[], others: number[], stand: number, equipped: number[] = []): boolean {
    const before = this.GetValhallaData(uid)?.id;
    const fields = { uid, self, others, stand, equipped };
    return this.askOnce(RequestId.valhallaEnhance, fields, {}, ({ data, plan, rewards }) => {
      this.UnlockHero(data.id);
      this.grew([...self, ...others], data, data.id !== before);
      if (plan) this.updatePlanData(plan);
      if (rewards.items?.length) GetRewardView.Open(rewards);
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

  // ---- requests: summoning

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
        const isNew = !!rowOf(tables(), result.id) && !this.CheckHeroUnlock(result.id);
        if (isNew) this.UnlockHero(result.id);
        return { ...result, isNew };
      });
      this.setPoolData(poolData);
      dispatch(MessageDef.VALHALLA_INFO_UPDATE);
      // If the player has left the pools meanwhile, show the result in another window.
      if (registry.get('ValhallaSummonPanel')?.isAnimation)
        MessageCenter.ins().dispatchImmediate(MessageDef.VALHALLA_SUMMON_WIN, results, rewards.items);
      else GetRewardView.Open(rewards);
    };
    return this.askOnce(RequestId.valhallaSummon, { pool, count, decomposeQuality }, {}, done, failed);
  }

  sendValhallaSummonWishList(pool: number, heroIds: number[], done?: () => void): void {
    this.askOnce(RequestId.valhallaWish, { pool, heroIds }, {}, ({ poolData }) => {
      this.setPoolData(poolData);
      dispatch(MessageDef.VALHALLA_INFO_UPDATE);
      done?.();
    });
  }

  sendAtlasReward(id: number): void {
    this.askOnce(RequestId.valhallaBook, { id }, {}, ({ rewardedIds, rewardInfo }) => {
      this.info?.rewardedIds.push(...rewardedIds);
      dispatch(MessageDef.VALHALLA_HANDBOOK_UPDATE);
      GetRewardView.Open(rewardInfo);
    });
  }
}
