import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { Util } from '../../core/util/Util';
import { storage } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import { PushId, RequestId } from '../../net/protocol/messages';
import { afterFight, whenFree } from '../../ui/interruptions';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import { GrowthModel } from '../base/GrowthModel';
import { boxesAt, boxOrder, openable, reorderBoxes } from './boxes';
import { CuriosNewCardPanel } from './CuriosNewCardPanel';
import type { CuriosNews, ShopCache, SummonReply } from './messages';
import { fishOf, progress } from './progress';
import { type CurioProp, propOf } from './props';
import {
  activeStep,
  allPrivileges,
  allRows,
  type Curio,
  type CurioRow,
  type CurioTables,
  curiosAttributes,
  echoAttributes,
  echoPrivileges,
  levelCost,
  neededPieces,
  passives,
  payFor,
  possibleAttributes,
  privilegesOf,
  RESOURCE,
  rowOf,
  starCost,
  taskTimes,
} from './rules';

declare module '../../core/config/rows' {
  interface TableColumns {
    'growth/curios': CurioTables;
  }
}

const SYSTEM = 220;
const ORDER_KEY = 'BOX_INDEX_LIST_KEY';
/** Privileges from curios: free bosses, and free mount refreshes. */
export const [FREE_BOSSES, MOUNT_OFFERS] = [41, 42];

const TRADES = [RequestId.curioSummon, RequestId.curioEye, RequestId.curioPass];

type Then = (() => void) | undefined;
/** Result of a purchase, and which of its curios are new. */
export type Summoned = SummonReply & { fresh: ReadonlySet<number> };

/** The player's curios, their effects, and the market. */
export class CuriosModel extends GrowthModel {
  protected override readonly slot = 15;
  /** By shop: index of its next line of text. */
  readonly recordPlayIdx: Record<number, number> = {};

  private info: CuriosNews | undefined;
  private readonly owned = new Map<number, Curio>();
  private readonly caches = new Map<number, ShopCache>();
  private privileges: Attributes = {};
  /** Task counts and fish attributes at the last calculation of the attributes, for detecting changes. */
  private counted = '';
  /** By set: highest step already announced to the player. */
  private readonly steps: Record<number, number> = {};

  constructor() {
    super();
    this.regNetMsg(PushId.curios, this.onNews);
    this.regNetMsg(PushId.curioGained, this.onGained);
  }

  private onNews(news: CuriosNews): void {
    this.info = news;
    this.owned.clear();
    this.caches.clear();
    for (const curio of news.curiosData) if (rowOf(GameModules.Config, curio.id)) this.owned.set(curio.id, curio);
    for (const cache of news.shopCache) this.caches.set(cache.shopId, cache);
    this.updateBoxTime();
    this.calPrivilegeMap();
    this.checkResonanceActive(true);
    this.changed(MessageDef.CURIOS_INFO_UPDATE);
  }

  /** Handles a new curio. After a purchase in the market, the reply already contains it, so this waits for the reply first. */
  private onGained({ curiosData }: { curiosData: Curio }): void {
    TimerManager.ins().doFrame(2, 1, () => {
      if (!this.info || this.isHave(curiosData.id) || !rowOf(GameModules.Config, curiosData.id)) return;
      // Rewards of a fight arrive before the player has seen it.
      afterFight(() => CuriosNewCardPanel.OrderShow({ id: curiosData.id, count: 1 }));
      this.put(curiosData);
    });
  }

  /** Stores the new state of a curio. */
  private put(curio: Curio): void {
    this.owned.set(curio.id, curio);
    this.calPrivilegeMap();
    dispatch(MessageDef.CURIOS_PROP_UPDATE, curio.id);
    this.changed();
    this.checkResonanceActive(false);
  }

  // ---- owned curios

  /** Undefined until the server has sent it. */
  get curiosData(): CuriosNews | undefined {
    return this.info;
  }

  isHave(id: number): boolean {
    return this.owned.has(id);
  }

  /** A curio of the player. */
  getProp(id: number): CurioProp | undefined {
    const curio = this.owned.get(id);
    return curio && propOf(GameModules.Config, curio, true);
  }

  /** Initial state of a curio that the player does not own. */
  getEmptyProp(id: number, row?: CurioRow): CurioProp | undefined {
    return propOf(GameModules.Config, { id, level: 0, star: 0 }, false, row);
  }

  /** Returns the player's curio, or its initial state if he does not own it. */
  find(id: number): CurioProp | undefined {
    return this.getProp(id) ?? this.getEmptyProp(id);
  }

  /** All curios that the player may see. */
  getShownProps(): CurioProp[] {
    const { UnlockSystem: unlock } = GameModules;
    const isShown = ({ materialType, conditions }: CurioRow) =>
      (materialType <= 0 || this.checkShopIsUnlock(materialType)) &&
      (!conditions?.length || unlock.checkConditions(conditions));
    return allRows(GameModules.Config).flatMap((row) => (isShown(row) && this.find(row.id)) || []);
  }

  checkShopIsUnlock(shop: number, showTip = false): boolean {
    const { UnlockSystem: unlock, Config } = GameModules;
    const conditions = Config.CuriosShopConfig?.[shop]?.conditions;
    const isOpen = unlock.checkConditions(conditions);
    if (!isOpen && showTip) tip(conditions ? unlock.getConditionsTip(conditions) : say('这家铺子还没有开张'));
    return isOpen;
  }

  // ---- costs

  readonly held = (id: number): number => GameModules.ItemModel.GetItemCount(id);

  /** Payment of a curio's costs after substitution. */
  payFor({ config }: CurioProp, costs: readonly Stack[]): ReturnType<typeof payFor> {
    return payFor(GameModules.Config, config, costs, this.held);
  }

  checkCanLevelUp(prop: CurioProp): boolean {
    const costs = prop.isHave && levelCost(GameModules.Config, prop.config, prop.level);
    return !!costs && this.payFor(prop, costs).enough;
  }

  checkCanLevelUpStar(prop: CurioProp): boolean {
    const costs = prop.isHave && starCost(GameModules.Config, prop.config, prop.star);
    return !!costs && this.payFor(prop, costs).enough;
  }

  checkCanCompose({ isHave, composeNum, config }: CurioProp): boolean {
    return !isHave && this.held(config.pieceID) >= composeNum;
  }

  /** The number of fragments that a curio still needs. */
  culUpPieceCount(id: number): number {
    return this.info ? neededPieces(GameModules.Config, id, this.owned.get(id)) : 0;
  }

  /** Fragments that no curio needs. */
  getSparePieces(): { id: number; pieceId: number; count: number; quality: number }[] {
    return allRows(GameModules.Config).flatMap(({ id, pieceID, quality }) => {
      const count = this.held(pieceID) - this.culUpPieceCount(id);
      return this.info && this.held(pieceID) && count > 0 ? [{ id, pieceId: pieceID, count, quality }] : [];
    });
  }

  // ---- effects

  getTaskEffectNum(task: number): number {
    return taskTimes(GameModules.Config, task, progress);
  }

  readonly times = (task: number): number => this.getTaskEffectNum(task);

  /** `times` can be replaced to calculate the attributes for a preset. */
  getCuriosAttrMap(times: (task: number) => number = this.times): Attributes {
    return curiosAttributes(GameModules.Config, [...this.owned.values()], times, fishOf);
  }

  getAttrs(): Attributes {
    return this.getCuriosAttrMap();
  }

  getCuriosAttrTypeList(): Record<number, 1> {
    return Object.fromEntries(possibleAttributes(GameModules.Config).map((id) => [id, 1]));
  }

  /** Updates the attributes if a value counted by tasks has changed. */
  taskCheck(): void {
    if (this.countAgain()) dispatch(MessageDef.ATTR_CHANGE, this.slot);
  }

  /** Returns whether a value counted by tasks has changed since the last call. The caller then updates the attributes. */
  countAgain(): boolean {
    const rows = [...this.owned.keys()].flatMap((id) => rowOf(GameModules.Config, id) ?? []);
    const now = JSON.stringify([
      rows.map(({ passiveTask }) => passiveTask && this.getTaskEffectNum(passiveTask)),
      rows.flatMap((row) => (row.isPrivilege ? [] : passives(row).map(({ id }) => fishOf(id)))),
    ]);
    const isNew = now !== this.counted;
    this.counted = now;
    return isNew;
  }

  calPrivilegeMap(): void {
    this.privileges = allPrivileges(GameModules.Config, [...this.owned.values()]);
  }

  /** Privilege value of a single curio. */
  getPrivilegeAttrValue(id: number): number {
    const all = Object.values(privilegesOf(GameModules.Config, this.owned.get(id)));
    return all.reduce((sum, value) => sum + value, 0);
  }

  getMountFreeRefreshCount(): number {
    return this.privileges[MOUNT_OFFERS] ?? 0;
  }

  get curiosPilMapBossCount(): number {
    return this.privileges[FREE_BOSSES] ?? 0;
  }

  /** The active step of a set. */
  stepOf(suit: readonly number[], steps: Record<number, unknown> | undefined): number {
    return activeStep(suit, steps, (id) => this.owned.get(id));
  }

  /** Current total of all set bonuses. */
  getEchoTotals(): { attrs: Attributes; privileges: Attributes } {
    const owned = (id: number) => this.owned.get(id);
    return {
      attrs: echoAttributes(GameModules.Config, owned),
      privileges: echoPrivileges(GameModules.Config, owned),
    };
  }

  /** Announces newly reached set bonuses. */
  checkResonanceActive(isSilent: boolean): void {
    for (const row of Object.values(GameModules.Config.CuriosEchoConfig ?? {})) {
      if (!row) continue;
      const { id, suit, addAttrs, addPrivilege } = row;
      const step = Math.max(this.stepOf(suit, addAttrs), this.stepOf(suit, addPrivilege));
      if (!isSilent && step > (this.steps[id] ?? -1)) GameModules.UserTips.showResonanceTip(SYSTEM, id, [step]);
      this.steps[id] = step;
    }
  }

  // ---- upgrades

  private readonly grown = ({ curio }: { curio: Curio }): void => this.put(curio);

  sendUpgraph(id: number, failed?: Then): void {
    this.askOnce(RequestId.curioLevelUp, { id }, {}, this.grown, failed);
  }

  sendStarUpgraph(id: number, failed?: Then): void {
    this.askOnce(RequestId.curioStarUp, { id }, {}, this.grown, failed);
  }

  sendCompose(id: number): void {
    this.askPerRow(RequestId.curioCompose, { id }, {}, (reply) => {
      whenFree(() => CuriosNewCardPanel.OrderShow({ id, count: 1 }));
      this.grown(reply);
    });
  }

  sendDecompose(ids: number[]): void {
    this.askOnce(RequestId.curioDecompose, { ids }, {}, ({ rewardInfo }) => {
      dispatch(MessageDef.CURIOS_DECOMPOSE);
      GetRewardView.Open(rewardInfo);
    });
  }

  // ---- free boxes

  /** The number of available boxes, and the time of the next one. */
  get boxes(): { ready: number; next: number } {
    const { CuriosBaseConfig: base } = GameModules.Config;
    return this.info && base ? boxesAt(this.info, base, GameServer.serverTimeMilli) : { ready: 0, next: 0 };
  }

  /** Number of boxes that can still be opened. */
  get openableBoxes(): number {
    const { CuriosBaseConfig: base } = GameModules.Config;
    return base ? openable(this.boxes.ready, base, this.held(RESOURCE)) : 0;
  }

  /** The positions of the boxes in the street, in the order in which they appear. */
  getBoxIndexList(): number[] {
    return boxOrder(
      storage.getItem(Util.getUserSerialInfo() + ORDER_KEY),
      GameModules.Config.CuriosBaseConfig?.freeResStockLim ?? 0,
    );
  }

  updateBoxTime(): void {
    const { next } = this.boxes;
    TimerManager.ins().remove(this.boxCame, this);
    if (next) TimerManager.ins().doTimer(Math.max(1, next * 1000 - GameServer.serverTimeMilli), 1, this.boxCame, this);
  }

  private boxCame(): void {
    dispatch(MessageDef.CURIOS_BOX_UPDATE);
    this.updateBoxTime();
  }

  /** Opens all boxes for which the bag has space, the tapped one first. */
  sendBoxReward(tapped: number): void {
    const count = this.openableBoxes;
    this.askOnce(RequestId.curioBoxes, {}, {}, ({ reward, resCount, resLastTime }) => {
      if (this.info) Object.assign(this.info, { resCount, resLastTime });
      const order = reorderBoxes(this.getBoxIndexList(), tapped, count);
      storage.setItem(Util.getUserSerialInfo() + ORDER_KEY, order.join());
      GetRewardView.Open(reward);
      this.updateBoxTime();
      dispatch(MessageDef.CURIOS_BOX_UPDATE);
    });
  }

  // ---- the shops of the market

  /** Whether a request that changes the cabinets waits for its reply. */
  get isTrading(): boolean {
    return TRADES.some((request) => !GameModules.RepeatRpcBlockModel.checkRpc(request));
  }

  getShopCache(shop: number): ShopCache {
    const { cacheList, ...cache } = this.caches.get(shop) ?? { shopId: shop, maxQuality: 0 };
    // Servers may send an empty list before a reveal.
    return cacheList?.length ? { ...cache, cacheList } : cache;
  }

  /** Buys the contents of a cabinet; with `isAuto`, all three are put into the shop's bag. */
  sendSummon(shopId: number, index: number, isAuto: boolean, done: (news: Summoned) => void, failed?: Then): boolean {
    const fields = { shopId, index, cache: isAuto ? 1 : 0 } as const;
    return this.askOnce(
      RequestId.curioSummon,
      fields,
      null,
      (reply) => {
        const { xray, cacheRewardCount, cache, reward, result } = reply;
        // A refusal contains a code in place of the goods.
        if (!Array.isArray(result)) {
          failed?.();
          return;
        }
        if (this.info) Object.assign(this.info, { xray, cacheRewardCount });
        this.caches.set(reply.shopId, cache);
        const fresh = new Set<number>();
        if (isAuto) this.info?.cacheRewards.push(...result.flat());
        else
          for (const { id } of reward.items ?? []) {
            if (!rowOf(GameModules.Config, id) || this.isHave(id)) continue;
            fresh.add(id);
            this.put({ id, level: 0, star: 0 });
          }
        done({ ...reply, fresh });
        dispatch(MessageDef.CURIOS_EYE_UPDATE);
        dispatch(MessageDef.CURIOS_SUMMON_UPDATE);
      },
      failed,
    );
  }

  /** Reveals the content of the closed cabinets. */
  sendUseEye(shopId: number, done: (cache: ShopCache) => void, failed?: Then): void {
    this.askOnce(
      RequestId.curioEye,
      { shopId },
      {},
      ({ xray, cache }) => {
        if (this.info) this.info.xray = xray;
        this.caches.set(shopId, cache);
        done(cache);
        dispatch(MessageDef.CURIOS_EYE_UPDATE);
      },
      failed,
    );
  }

  /** Replaces revealed cabinets by new ones. */
  sendpass(shopId: number, done: () => void, failed?: Then): void {
    this.askOnce(
      RequestId.curioPass,
      { shopId },
      {},
      ({ cache }) => {
        this.caches.set(shopId, cache);
        done();
        dispatch(MessageDef.CURIOS_EYE_UPDATE);
      },
      failed,
    );
  }

  /** Takes the contents of the shop's bag. With `decompose`, surplus fragments are dismantled immediately. */
  sendTakeBag(decompose: boolean, done?: (reward: RewardInfo) => void): void {
    this.askOnce(RequestId.curioBag, { decompose }, {}, ({ rewardInfo }) => {
      if (this.info) Object.assign(this.info, { cacheRewardCount: 0, cacheRewards: [] });
      dispatch(MessageDef.CURIOS_AUTO_BAG_DECOMPOSE);
      GetRewardView.Open(rewardInfo);
      done?.(rewardInfo);
    });
  }
}
