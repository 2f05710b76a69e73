/*
 * Holds the player's souls and everything tied to them: unaccepted wash results, claimed
 * collection rewards, souls sent out, wishes and the current summon. Server pushes and replies
 * replace this state, and messages then tell the windows to read it again. Calculations are
 * delegated to the rules and stopping modules, which receive the configuration tables as
 * arguments. Washing is the part most sensitive to order, because a wash, its confirmation and the
 * automatic mode exclude or wait for one another through shared flags.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { XY } from '../../core/random/MathUtils';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import type { Wording } from '../../core/text/words';
import { text, tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { AutoRepeat } from '../../core/util/AutoRepeat';
import { storage } from '../../engine';
import { PushId, type ReplyOf, RequestId } from '../../net/protocol/messages';
import { whenFree } from '../../ui/interruptions';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import { openWindow } from '../../ui/windows';
import { GrowthModel } from '../base/GrowthModel';
import { rowOf as petRow } from '../pets/rules';
import { PetSoulConst } from './consts';
import type { AllSouls, CatchReply, SentSouls, SentSummon, SoulInfo, SummonedSoul, Wishes } from './messages';
import type { Materials, PetSoul, PetSoulTables, SkillCell, WashResult } from './rules';
import * as rules from './rules';
import * as stopping from './stopping';

declare module '../../core/config/rows' {
  interface TableColumns {
    'growth/petSouls': PetSoulTables;
  }
}

/**
 * Serves as the pet uid of a soul that no pet carries, and as the item argument of a wash started
 * by the automatic mode.
 */
const NONE = -1;
const PAUSE = 1200;
const FREE = 0;

enum Tip {
  Bound = 30108094, // 宠魂已附于这只灵宠
  TopStar = 30108058, // 已至最高星级
  FewPoints = 30108030, // 成功率太低，请再放入一些灵材
  PillLimit = 30108029, // 已达服用上限
}

export interface WashWarning {
  type: string;
  langId: Wording;
}

/** Shop offer with the privilege of wishing for souls. */
const WISH_OFFER = 11_000_021;

const tables = (): rules.AllTables => GameModules.Config;
/**
 * Server data for summoned souls has no quality, so it is added from the table. A soul without a
 * row gets 0.
 */
const withQuality = (soul: SentSummon): SummonedSoul => ({
  ...soul,
  quality: rules.soulRow(tables(), soul.id)?.quality ?? 0,
});
/**
 * Contains user and server, so several accounts or servers on one device keep separate settings.
 */
const settingKey = (): string => `PetSoulAutoWash_${UserInfo.UserID}_${UserInfo.ServerID}`;

/** The souls that the player's pets carry. */
export class PetSoulModel extends GrowthModel {
  /**
   * Mirrors whether `run` is active and is set by its changed callback. Use setAutoWashState to
   * switch the mode, since writing here would not start or stop the repetition.
   */
  static IsAutoWash = false;
  /** Display constants, also used by other features. */
  static readonly Const = PetSoulConst;
  static readonly AutoWashMarkCountList1 = stopping.MAIN_COUNTS;
  static readonly AutoWashMarkCountList2 = stopping.ALL_COUNTS;
  static readonly AutoWashMarkTypeList = stopping.MARK_TYPES;

  protected override readonly slot = 19;
  /** The soul shown in the window. */
  petSoulId = 0;

  private readonly souls = new Map<number, PetSoul>();
  /**
   * Wash results not yet accepted, by soul id. The soul itself keeps its old properties until the
   * result is confirmed.
   */
  private readonly caches = new Map<number, WashResult>();
  private claimed = new Set<number>();
  private loyalty: Record<number, number> = {};
  private sent: SentSouls = { dispatch: {}, count: 0 };
  /**
   * Null until the full push arrives. Getters return neutral values until then, and handlers that
   * would alter it do nothing or skip that step.
   */
  private _info: (Omit<SoulInfo, 'summon'> & { summon: SummonedSoul[] }) | null = null;
  private setting: stopping.AutoWashSetting | null = null;

  constructor() {
    super();
    this.regNetMsg(PushId.petSouls, this.onSouls);
    // A partial update: listed souls are added or replaced, and the others stay as they are.
    this.regNetMsg(PushId.petSoulChange, ({ souls }) => {
      for (const soul of souls) this.souls.set(soul.id, soul);
      this.changed(MessageDef.PET_SOUL_DATA_UPDATE);
    });
    this.regNetMsg(PushId.petSoulSent, this.onSent);
    this.regNetMsg(PushId.petSoulWishes, this.onWishes);
  }

  /**
   * A complete snapshot, so earlier souls and results are cleared first and cannot survive it. The
   * rest pattern gathers the remaining fields for onSent.
   */
  private onSouls({ souls, caches, claimed, loyalty, info, ...sent }: AllSouls): void {
    this.souls.clear();
    for (const soul of souls) this.souls.set(soul.id, soul);
    this.caches.clear();
    for (const cache of caches) this.caches.set(cache.id, cache);
    this.claimed = new Set(claimed);
    // Copied because later summons and catches write single values into it.
    this.loyalty = { ...loyalty };
    this._info = { ...info, summon: info.summon.map(withQuality) };
    // Must follow the assignment of _info, from which it reads the new end time.
    this.watchSummon();
    this.onSent(sent);
    this.changed(MessageDef.PET_SOUL_DATA_UPDATE, MessageDef.PET_SOUL_ATLAS_UPDATE, MessageDef.PET_SOUL_WISH_UPDATE);
  }

  private onSent(sent: SentSouls): void {
    this.sent = sent;
    dispatch(MessageDef.PET_SOUL_DISPATCH_UPDATE);
    dispatch(MessageDef.PET_SOUL_CACHE_REWARD_COUNT_UPDATE);
  }

  /**
   * The default also applies when a caller passes undefined explicitly, as the catch reply may, so
   * a missing maximum keeps the known one.
   */
  private onWishes({ wishId, wishCount, wishCountMax = this._info?.wishCountMax }: Wishes): void {
    if (!this._info) return;
    Object.assign(this._info, { wishId, wishCount, wishCountMax });
    dispatch(MessageDef.PET_SOUL_WISH_UPDATE);
  }

  override OnDayTimer(): void {
    if (!this._info) return;
    // Marks today's gift as not yet taken, which lets hasGift become true again.
    this._info.dailyReward = 0;
    dispatch(MessageDef.PET_SOUL_DAILY_REWARD_UPDATE);
  }

  override OnSocketClose(): void {
    // The reply to a pending wash may never come after a disconnect. If the id stayed set,
    // cs_petSoul_wash would keep returning early.
    this.washing = 0;
    this.setAutoWashState(false);
  }

  // ---- owned souls

  getPetSouls(): PetSoul[] {
    return [...this.souls.values()];
  }

  getPetSoulData(id: number): PetSoul | null {
    return this.souls.get(id) ?? null;
  }

  checkHavePetSoul(id: number): boolean {
    return this.souls.has(id);
  }

  getPetSoulIdByPetUid(uid: number): number {
    // The check for a positive uid matters because free souls store -1: looking up -1 would
    // otherwise find any free soul. Returns 0 when nothing matches.
    return (uid > 0 && this.getPetSouls().find(({ petUid }) => petUid === uid)?.id) || 0;
  }

  /** Frees the soul of a lost pet. The caller updates the attributes of pets and souls together. */
  unbindPetSoulByPetUid(uid: number): void {
    const soul = this.getPetSoulData(this.getPetSoulIdByPetUid(uid));
    if (!soul) return;
    // Stores a changed copy, so code still holding the earlier object, such as a pending wash,
    // sees no change in it.
    this.souls.set(soul.id, { ...soul, petUid: NONE });
    dispatch(MessageDef.PET_SOUL_DATA_UPDATE);
  }

  getDispatch(): Record<number, number> {
    return this.sent.dispatch;
  }

  get cacheRewardCount(): number {
    return this.sent.count;
  }

  /** Whether the collection reward of a soul was claimed. */
  checkAtlas(id: number): boolean {
    return this.claimed.has(id);
  }

  /** The collection reward of a soul if it can be claimed. */
  getAtlasReward(id: number): Stack | undefined {
    // Needs an owned soul with an unclaimed reward, and gives the first entry of the reward list.
    return this.souls.has(id) && !this.claimed.has(id) ? rules.soulRow(tables(), id)?.atlasReward[0] : undefined;
  }

  static checkShowRedPoint = (): boolean => {
    const { PetSoulModel: model } = GameModules;
    return model.getPetSouls().some(({ id }) => !!model.getAtlasReward(id));
  };

  // ---- values from the tables

  getUpgradeConfig = (quality: number, star: number) => rules.starRow(tables(), quality, star);
  getAttrsByData = (soul: PetSoul) => rules.soulAttributes(tables(), soul);
  getStarSkillAttrs = (id: number, star: number): Attributes => rules.starSkillRates(tables(), id, star);
  getPetSoulMaxStar = (id: number): number => rules.maxStar(tables(), id);
  getMaxSpecial = (quality: number): number => rules.maxSpecial(tables(), quality);
  getMaxLvLifeSkill = (life: number, quality: number, special: number): number =>
    rules.maxLifeSkill(tables(), life, quality, special);
  getLifeSkillCfg = (life: number) => tables().PetSoulLifeSkillConfig?.[life];
  getScoreByData = (soul: PetSoul): number => rules.scoreOf(tables(), soul);
  getScoreRateByData = (soul: PetSoul): number => rules.scoreRate(tables(), soul);
  getScoreQualityIdx = stopping.gradeOf;
  getMarkTypeByRate = rules.markOf;
  getMaxPetSoulDataByData = (soul: PetSoul): PetSoul => rules.fullyGrown(tables(), soul);
  getSkillDataListByData = (soul: PetSoul, isWashing: boolean): SkillCell[] =>
    rules.skillCells(tables(), soul, isWashing);
  getStartUpItemsScore = (id: number, items: Materials): number => rules.materialsScore(tables(), id, items);

  getSkillDescByIdAndAttrs(id: number, attributes: Attributes | null | undefined): string {
    const row = tables().PetSoulSkillDescribeConfig?.[id];
    // An unknown skill gives an empty description, and missing attributes are treated as an empty
    // set.
    return row ? text(row.describe, ...rules.skillNumbers(row, attributes ?? {})) : '';
  }

  getAttrs(): Attributes {
    const places = GameModules.PetModel?.getPetEquips() ?? [];
    // Turns a pet's uid into its deployed place, or -1 if it is not deployed. With places [7, 0,
    // 9], uid 9 gives 2 and uid 5 gives -1.
    return rules.roleAttributes(tables(), this.getPetSouls(), (uid) => places.indexOf(uid));
  }

  getUpgradeConfigAttrs = (): Attributes => rules.starAttributes(tables(), this.getPetSouls());
  getCoercionValue = (): number => rules.coercionOf(tables(), this.getPetSouls());
  getExtraPetLevels = (): number => rules.extraPetLevels(tables(), this.getPetSouls());
  getCoercionStage = (): number => rules.stageOf(tables(), this.getCoercionValue());

  // ---- carrying and sending out

  /** Uid of the first pet whose element fits one of the souls, deployed pets first; otherwise of the main pet. */
  get petForSouls(): number {
    const { PetModel: pets } = GameModules;
    const elements = this.getPetSouls().map(({ id }) => rules.soulRow(tables(), id)?.races);
    const fits = (uid: number): boolean =>
      elements.includes(petRow(GameModules.Config, pets.getPetDataByUid(uid))?.type);
    const deployed = pets.getPetEquips();
    // Uids that are not positive are skipped before their pet is looked up. For deployed [0, 12,
    // 15], where 12 does not fit and 15 does, the result is 15. If nothing fits, the first place
    // is returned as it is, even if it is empty.
    return [...deployed, ...pets.getPetComposes()].find((uid) => uid > 0 && fits(uid)) ?? deployed[0];
  }

  cs_pet_soul_set(petUid: number, id: number): void {
    this.askPerRow(RequestId.petSoulSet, { uid: petUid, id }, {}, (reply) => {
      // The old soul is released before the new one is bound. Should both ids be the same, the
      // second write wins and the soul stays bound; the reverse order would leave it free.
      const old = this.souls.get(reply.oldId);
      if (old) this.souls.set(old.id, { ...old, petUid: NONE });
      const soul = this.souls.get(reply.id);
      if (soul) this.souls.set(soul.id, { ...soul, petUid: reply.uid });
      tip(Tip.Bound);
      dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
      this.changed(MessageDef.PET_SOUL_SET, MessageDef.PET_EQUIP_RED_UPDATE);
    });
  }

  cs_pet_soul_dispatch(types: number[], ids: number[], onDone?: () => void): void {
    this.askOnce(RequestId.petSoulSend, { types, ids }, {}, (sent) => {
      this.onSent(sent);
      onDone?.();
    });
  }

  cs_pet_soul_claim_dispatch_reward(): void {
    this.askOnce(RequestId.petSoulGathered, {}, {}, ({ rewardInfo }) => {
      // Only the count is reset. The souls that were sent out stay in the copied state.
      this.onSent({ ...this.sent, count: 0 });
      GetRewardView.Open(rewardInfo);
    });
  }

  cs_pet_soul_daily_reward(onDone?: () => void): void {
    this.askOnce(RequestId.petSoulDaily, {}, {}, ({ rewardInfo }) => {
      // Remembers the claim until the next OnDayTimer or full push.
      if (this._info) this._info.dailyReward = 1;
      dispatch(MessageDef.PET_SOUL_DAILY_REWARD_UPDATE);
      GetRewardView.Open(rewardInfo);
      onDone?.();
    });
  }

  cs_pet_soul_atlas_reward(id: number): void {
    this.askOnce(RequestId.petSoulBook, { id }, {}, ({ claimed, rewardInfo }) => {
      // Uses the ids from the reply and not the requested one, since a request can cover several
      // souls at once.
      for (const each of claimed) this.claimed.add(each);
      dispatch(MessageDef.PET_SOUL_ATLAS_UPDATE);
      GetRewardView.Open(rewardInfo);
    });
  }

  // ---- washing

  getWashCost(id: number, support: number, withSupport: boolean): ReturnType<typeof rules.washCost> {
    const soul = this.getPetSoulData(id);
    return soul ? rules.washCost(tables(), soul, support, withSupport) : [];
  }

  getPetSoulCahce(id: number): WashResult | null {
    return this.caches.get(id) ?? null;
  }

  getDataByCache(result: WashResult): PetSoul {
    // The soul must be owned, because the lookup is not checked here. Callers in this class test
    // for the soul or have just received it.
    return rules.withResult(this.souls.get(result.id)!, result);
  }

  /** Soul with a pending wash; 0 for none. */
  private washing = 0;

  get isWashing(): boolean {
    return this.washing > 0;
  }

  cs_petSoul_wash(id: number, item: number): void {
    // The soul as it was before the request. The reply handler compares it with the new data and
    // passes it on to checkAutoWash.
    const kept = this.getPetSoulData(id);
    // One wash or confirmation at a time: a second wash could overwrite a result that is still
    // being accepted.
    if (!kept || this.washing || this.keeping) return;
    if (!GameModules.ItemModel.checkItemsEnough(this.getWashCost(id, item, true))) {
      this.setAutoWashState(false);
      return;
    }
    // Set before the request goes out, so further calls are refused until the reply or failure
    // clears it.
    this.washing = id;
    this.ask(
      RequestId.petSoulWash,
      { id, item },
      {},
      ({ data, cache }) => {
        // Cleared first, because checkAutoWash at the end of this handler may start the next wash,
        // which would be refused while this is set.
        this.washing = 0;
        const before = this.caches.get(id);
        // The previous result's attributes must be worked out before the soul and its cache are
        // replaced below. They travel with the message as the starting values, or null if there
        // was no earlier result.
        const start = before ? this.getAttrsByData(this.getDataByCache(before)).attrs : null;
        this.souls.set(id, data);
        // A reply without a result also removes the older one, so a stale result cannot be offered
        // for acceptance.
        if (cache) this.caches.set(id, cache);
        else this.caches.delete(id);
        dispatch(MessageDef.PET_SOUL_WASH_UPDATE, id, start);
        // Applies just to the first step above zero: a change from 0 to 1 opens the window, a
        // change from 1 to 2 does not. The window waits until nothing else interrupts and receives
        // the soul from before the wash.
        if (kept.special <= 0 && data.special > 0) {
          whenFree(() => openWindow('PetSoulInfoWashSpecialResultPanel', kept));
          this.changed();
        }
        // Comes last, when the maps hold the new state and another wash is allowed again.
        this.checkAutoWash(kept, cache);
      },
      () => {
        this.washing = 0;
        this.setAutoWashState(false);
      },
    );
  }

  /**
   * True while a confirmation is pending. Both washing and confirming refuse to start during that
   * time.
   */
  private keeping = false;

  /** Accepts the new result. Does nothing while a washing request is pending. */
  cs_pet_soul_wash_confirm(id: number): void {
    if (this.washing || this.keeping) return;
    this.keeping = true;
    this.askOnce(
      RequestId.petSoulKeep,
      { id },
      {},
      ({ data }) => {
        // Must be reset before the wash at the end of this handler, which would otherwise return
        // without doing anything.
        this.keeping = false;
        this.caches.delete(id);
        this.take(data);
        // Automatic washing was waiting for this reply.
        if (PetSoulModel.IsAutoWash) this.cs_petSoul_wash(this.autoId, NONE);
      },
      () => {
        this.keeping = false;
        this.setAutoWashState(false);
      },
    );
  }

  private take(soul: PetSoul): void {
    this.souls.set(soul.id, soul);
    this.changed(MessageDef.PET_SOUL_DATA_UPDATE);
  }

  /** Valuable properties of the pending result that another wash would discard. */
  checkWashWarningTip(id: number): WashWarning[] {
    const cache = this.getPetSoulCahce(id);
    const soul = this.getPetSoulData(id);
    if (!cache || !soul) return [];
    // Strictly lower, so a result with an equal score gives no warning.
    const isBetter = this.getScoreByData(soul) < this.getScoreByData(this.getDataByCache(cache));
    // Several warnings can apply together and are returned in this order.
    return [
      ...(cache.special > 1 ? [{ type: 'PetSoulWashSpecialTip', langId: 30108076 }] : []), // 这次洗练出现了最高异化，继续洗练会将它覆盖。仍要继续吗？
      ...(isBetter ? [{ type: 'PetSoulWashTip', langId: 30108062 }] : []), // 这次洗练的结果评分更高，继续洗练会将它覆盖。仍要继续吗？
      ...(cache.passive.length >= rules.MOST_PASSIVE ? [{ type: 'PetSoulWashPassiveSkillTip', langId: 30108084 }] : []), // 这次洗练领悟了5个被动技能，继续洗练会将它覆盖。仍要继续吗？
    ];
  }

  /** Valuable properties of the current soul that accepting the result would discard. */
  checkWashSaveWarningTip(id: number): WashWarning[] {
    const cache = this.getPetSoulCahce(id);
    const soul = this.getPetSoulData(id);
    if (!cache || !soul) return [];
    // The mirror image of the check above: here the current soul has to score strictly higher than
    // the result.
    const isWorse = this.getScoreByData(soul) > this.getScoreByData(this.getDataByCache(cache));
    return [
      ...(cache.special < soul.special
        ? [{ type: 'PetSoulSaveSpecialTip', langId: () => say('保留后，异化等级会降低。仍要保留吗？') }]
        : []),
      ...(isWorse ? [{ type: 'PetSoulSaveTip', langId: () => say('保留后，评分会降低。仍要保留吗？') }] : []),
      ...(cache.passive.length < soul.passive.length
        ? [{ type: 'PetSoulSaveSkillTip', langId: () => say('保留后，被动技能会减少。仍要保留吗？') }]
        : []),
    ];
  }

  // ---- automatic washing

  get autoWashSetting(): stopping.AutoWashSetting | null {
    return this.setting;
  }

  initAutoWashSetting(): void {
    // Storage is read only while no setting is loaded, so calling this again does not discard
    // changes that were not saved yet.
    this.setting ??= stopping.readSetting(storage.getItem(settingKey()));
  }

  saveAutoWashSetting(): void {
    if (this.setting) storage.setItem(settingKey(), JSON.stringify(this.setting));
  }

  /** The soul for automatic washing. */
  private autoId = 0;
  /**
   * The `done` callback of the current round. checkAutoWash reports through it whether the result
   * was wanted.
   */
  private washed: ((isWanted: boolean) => void) | undefined;

  /**
   * One round goes from begin to a wash request, then through its reply to checkAutoWash, which
   * passes its verdict to `washed`. A wanted result ends the repetition, and otherwise another
   * round follows after the pause.
   */
  private readonly run = new AutoRepeat<boolean>({
    begin: (done, stop) => {
      // The window now shows another soul.
      if (this.petSoulId !== this.autoId) {
        stop();
        return;
      }
      // Stored before the wash is requested. If one is already pending, the call below returns
      // early and that wash's reply uses this callback.
      this.washed = done;
      // If a wash is already pending, use it as the first one, since another wash could discard its result.
      this.cs_petSoul_wash(this.autoId, NONE);
    },
    isEnough: (isWanted) => isWanted,
    pause: PAUSE,
    changed: (isRunning) => {
      PetSoulModel.IsAutoWash = isRunning;
      dispatch(MessageDef.PET_SOUL_AUTO_WASH_STATE_UPDATE);
    },
  });

  setAutoWashState(on: boolean): void {
    if (!on) {
      // The flag and the message follow from the changed callback, so they are not handled here.
      this.run.stop();
      return;
    }
    // The setting has to be loaded before the first result, because checkAutoWash relies on it
    // being present.
    this.initAutoWashSetting();
    // Fixed for the whole run, while petSoulId follows the window. begin compares the two to
    // notice a switch.
    this.autoId = this.petSoulId;
    this.run.start();
  }

  /** Called after each wash: stops the automatic mode if a target is met. */
  checkAutoWash(kept: PetSoul, result: WashResult | undefined): void {
    if (!PetSoulModel.IsAutoWash) return;
    // A wash of another soul can still be pending when the mode starts, and begin's own request
    // was then refused. If autoId is 5 and the reply is for soul 3, the wash of 5 is sent now. A
    // reply without a result leaves nothing to judge, so the mode stops.
    if (kept.id !== this.autoId) this.cs_petSoul_wash(this.autoId, NONE);
    else if (!result) this.setAutoWashState(false);
    else this.washed?.(stopping.isWanted(tables(), this.setting!, kept, result));
  }

  // ---- stars

  getStarUpSelectDataList(id: number, items: Materials) {
    const { PetSoulUpgradeMaterialConfig: rows, PetSoulBaseConfig: base } = tables();
    const race = rules.soulRow(tables(), id)?.races;
    // Items without a material row are dropped. Those matching the soul's element come first, and
    // the table's sort value decides within both groups.
    const chosen = Object.entries(items)
      .map(([item, count]) => ({ row: rows?.[item], count }))
      .flatMap(({ row, count }) => (row ? [{ row, count, isSameEle: row.element === race }] : []))
      .sort((a, b) => Number(b.isSameEle) - Number(a.isSameEle) || a.row.sort - b.row.sort)
      .map(({ row, count, isSameEle }) => ({ id: row.id, count, isSameEle, isSelected: false }));
    // Empty slots fill the list up to the configured number: 5 slots with 2 materials give 3
    // entries with id 0. The lower bound prevents a negative length if more materials were chosen.
    const free = Math.max(0, (base?.maxUpgradeSlotCount ?? 0) - chosen.length);
    return [
      ...chosen,
      ...Array.from({ length: free }, () => ({ id: 0, count: 0, isSameEle: false, isSelected: false })),
    ];
  }

  getOneKeyStarUpSelectItems(id: number): Materials {
    const soul = this.getPetSoulData(id);
    return soul ? rules.bestMaterials(tables(), soul, (item) => GameModules.ItemModel.GetItemCount(item)) : {};
  }

  /** Returns whether the request was sent. `failed` runs after a timeout. */
  cs_pet_soul_star_up(
    id: number,
    items: Materials,
    onDone?: (reply: { data: PetSoul; result: number; rewardInfo?: RewardInfo }) => void,
    failed?: () => void,
  ): boolean {
    const soul = this.getPetSoulData(id);
    const { ItemModel } = GameModules;
    if (!soul) return false;
    if (soul.star >= this.getPetSoulMaxStar(id)) {
      tip(Tip.TopStar);
      return false;
    }
    // Keys of the materials object are strings, hence the conversion. Checking stops at the first
    // item that is short.
    if (!Object.entries(items).every(([item, count]) => ItemModel.checkItemEnough(Number(item), count, true)))
      return false;
    // Without a base configuration the minimum is 0.
    if (rules.starChance(tables(), soul, items) < (tables().PetSoulBaseConfig?.upgradeMinRequire ?? 0)) {
      tip(Tip.FewPoints);
      return false;
    }
    return this.askOnce(
      RequestId.petSoulStarUp,
      { id, items },
      null,
      (reply) => {
        // A refusal contains only a code.
        if (!reply.data) {
          failed?.();
          return;
        }
        // The soul is stored and announced before onDone runs, so the callback already reads the
        // new state.
        this.souls.set(id, reply.data);
        this.changed(MessageDef.PET_SOUL_STAR_UPDATE);
        onDone?.(reply);
      },
      failed,
    );
  }

  // ---- pills

  cs_pet_soul_use_drug(id: number, itemId: number, count: number): void {
    const soul = this.getPetSoulData(id);
    const pill = tables().PetSoulPillConfig?.[itemId];
    if (!PetSoulConst.UpgradeSwitch || !soul || !pill) return;
    // Two limits apply, one for this pill and one for all pills together, and reaching either of
    // them blocks the request.
    const isFull =
      (soul.attrDrugUse[itemId] ?? 0) >= rules.pillLimit(tables(), soul, pill) ||
      rules.pillsTaken(soul) >= rules.allPillsLimit(tables(), soul);
    if (isFull) tip(Tip.PillLimit);
    else if (GameModules.ItemModel.checkItemEnough(itemId, count, true))
      this.askOnce(RequestId.petSoulPill, { id, itemId, count }, {}, ({ data }) => this.take(data));
  }

  cs_pet_soul_reset_drug(id: number): void {
    const soul = this.getPetSoulData(id);
    const cost = tables().PetSoulBaseConfig?.resetConsume;
    // With no pills taken there is nothing to undo, so neither the cost check nor the request is
    // made.
    if (!soul || !cost || !rules.pillsTaken(soul)) return;
    if (!GameModules.ItemModel.checkItemEnough(cost.id, cost.count, true)) return;
    this.askOnce(RequestId.petSoulPillReset, { id }, {}, ({ data, rewardInfo }) => {
      this.take(data);
      if (rewardInfo) GetRewardView.Open(rewardInfo);
    });
  }

  // ---- hunting ground

  getSummonInfoData(): SummonedSoul[] {
    return this._info?.summon ?? [];
  }

  getSummonPetSoulData(pos: number): SummonedSoul | null {
    return this.getSummonInfoData().find((soul) => soul.pos === pos) ?? null;
  }

  getSummonEndTime(): number {
    return this._info?.summonEndTime ?? 0;
  }

  havePetSoulNotCatchPetSoul(): boolean {
    // Needs both remaining time and at least one summoned soul still in the FREE state. After the
    // end time the list may still hold souls, but they no longer count.
    return (
      this.getSummonEndTime() > GameModules.GameServer.serverTimeMilli &&
      this.getSummonInfoData().some(({ state }) => state === FREE)
    );
  }

  getLoyalty(id: number): number {
    return this.loyalty[id] ?? 0;
  }

  getWishId(quality: number): number {
    return this._info?.wishId[quality] ?? 0;
  }

  getWishCount(quality: number): number {
    return this._info?.wishCount[quality] ?? 0;
  }

  getWishCountMax(): number {
    // When the server has given no maximum, the shop offer decides: any number of purchases gives
    // 1, none gives 0.
    return this._info?.wishCountMax ?? Number(GameModules.RechargeModel.getBuyCount(WISH_OFFER) > 0);
  }

  getDailyReward(): number {
    return this._info?.dailyReward ?? 0;
  }

  /** Whether one of the souls that were sent out brings today's gift. */
  hasGift(): boolean {
    // Requires loaded data, a gift not yet taken today and at least one place holding a soul,
    // since ids of 0 or less count as empty.
    return !!this._info && !this.getDailyReward() && Object.values(this.getDispatch()).some((id) => id > 0);
  }

  private watchSummon(): void {
    const timers = TimerManager.ins();
    // Removing the old timer first keeps a single one running, as this is called again for every
    // snapshot and summon. If the end has already passed, no timer starts and no message is sent.
    timers.remove(this.summonEnds, this);
    const left = this.getSummonEndTime() - GameModules.GameServer.serverTimeMilli;
    if (left > 0) timers.doTimer(left, 1, this.summonEnds, this);
  }

  private summonEnds(): void {
    // The timer can fire slightly early, because it does not use the server clock.
    if (this.getSummonEndTime() > GameModules.GameServer.serverTimeMilli) this.watchSummon();
    else dispatch(MessageDef.PET_SOUL_SUMMON_TIME_OUT);
  }

  /** `failed` is called if no souls appear. Returns false if another summon is pending. */
  cs_pet_soul_summon(id: number, trans: number, failed?: () => void): boolean {
    const done = ({ summon, loyalty, summonEndTime }: ReplyOf<typeof RequestId.petSoulSummon>): void => {
      if (this._info) Object.assign(this._info, { summon: summon.map(withQuality), summonEndTime });
      // Merges the values, so souls missing from the reply keep their loyalty. Object keys are
      // strings and are converted back to ids.
      for (const [soul, value] of Object.entries(loyalty)) this.loyalty[Number(soul)] = value;
      this.watchSummon();
      dispatch(MessageDef.PET_SOUL_SUMMON_UPDATE);
    };
    return this.askOnce(RequestId.petSoulSummon, { id, trans }, {}, done, failed);
  }

  /** `failed` runs when nothing was thrown. */
  cs_pet_soul_catch(pos: number, id: number, jump: boolean, failed?: () => void): void {
    const done = (reply: CatchReply<SentSummon>): void => {
      const { catchData, loyalty, wishId, wishCount, wishCountMax } = reply;
      // A refusal contains only a code.
      if (!catchData) {
        failed?.();
        return;
      }
      const target = withQuality(catchData);
      this.loyalty[target.id] = loyalty;
      // Replaces the entry at the same position in a new array, leaving lists handed out earlier
      // unchanged.
      if (this._info) this._info.summon = this._info.summon.map((soul) => (soul.pos === target.pos ? target : soul));
      dispatch(MessageDef.PET_SOUL_SUMMON_CATCH_UPDATE, { ...reply, catchData: target, jump });
      // Runs only if the reply carries both wish fields, so a catch without them leaves the stored
      // wishes untouched.
      if (wishId && wishCount) this.onWishes({ wishId, wishCount, wishCountMax });
    };
    // A false return means that no request was sent and no reply will come, so the caller is told
    // at once.
    if (!this.askOnce(RequestId.petSoulCatch, { pos, id }, null, done, failed)) failed?.();
  }

  /** Called when the map is ready. From now on the player sees others there. */
  sendEnterWood(place: XY): void {
    this.Rpc(RequestId.petSoulWood, place);
  }

  cs_pet_soul_set_wish(ids: number[]): void {
    this.askOnce(RequestId.petSoulWish, { ids }, {}, this.onWishes);
  }
}
