import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { storage } from '../../engine';
import { PushId, type ReplyOf, RequestId } from '../../net/protocol/messages';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Attributes } from '../../ui/values/attributes';
import { CHESTS, FESTIVAL } from './events/rows';
import type { AlchemyInfo, ChestResult, EventResult } from './messages';
import { describeConditions, describePill } from './pills';
import { type AlchemyTables, type FormulaRow, formulas, levelBonus, outcomesOf, Stop } from './rules';

declare module '../../core/config/rows' {
  interface TableColumns {
    'growth/alchemy': AlchemyTables;
  }
}

/** The result of several attempts at once. */
export interface Tries {
  /** Number of attempts, and of failures. */
  count: number;
  failed: number;
  /** `Stop`: reason for an early end; 0 for none. */
  stop: number;
  rewardInfo?: RewardInfo;
}

/** The player's alchemy: level, formulas and requests. */
export class AlchemyModel extends BaseSystem {
  private info: AlchemyInfo = { lv: 1, exp: 0 };
  /** Number from the server's daily reset. */
  dayCount = 0;
  private eventResult: EventResult | null = null;
  private chestResult: ChestResult | null = null;
  /** Functions that show the result of an attempt, by event type. They also run if the player has left the page. */
  private readonly awaited = new Map<number, () => void>();

  constructor() {
    super();
    this.regNetMsg(PushId.alchemyLevel, this.onLvUpdate);
    this.regNetMsg(PushId.alchemyEvent, this.onActivityAlchemyReward);
    this.regNetMsg(PushId.alchemyChests, this.onActivityAlchemyAnotherReward);
  }

  initData(info: AlchemyInfo): void {
    this.info = info;
    dispatch(MessageDef.Alchemy_Level_Update);
  }

  setDayCount(count = 0): void {
    this.dayCount = count;
  }

  private onLvUpdate(info: AlchemyInfo): void {
    this.initData(info);
    // Curios may ask for a level.
    GameModules.CuriosModel?.taskCheck();
  }

  getLv(): number {
    return this.info.lv;
  }

  getExp(): number {
    return this.info.exp;
  }

  // ---- derived from the tables

  getTypeFormulaCfgMap(): Map<number, FormulaRow[]> {
    const groups = new Map<number, FormulaRow[]>();
    for (const formula of formulas(GameModules.Config))
      groups.set(formula.type, [...(groups.get(formula.type) ?? []), formula]);
    return groups;
  }

  getRoleAddRate(stage: number): number {
    return levelBonus(GameModules.Config, this.getLv(), stage);
  }

  /** Permanent attributes from pills. */
  getAlchemyAttrMap(): Attributes {
    return GameModules.ItemModel.getAttrs();
  }

  getPillDesc = describePill;
  getPillConditionsDesc = describeConditions;

  // ---- setting for automatic brewing by formula, stored on the device

  private autoKey = (formula: number): string => `${Util.getUserSerialInfo()}AlchemyAuto${formula}`;

  /** NaN until the player has made a choice. */
  getAutoGenerateLocalStorage(formula: number): number {
    return Number.parseInt(storage.getItem(this.autoKey(formula)) || '', 10);
  }

  setAutoGenerateLocalStorage(formula: number, flag: number): void {
    storage.setItem(this.autoKey(formula), String(flag));
  }

  // ---- requests

  /**
   * `failed` is called instead of `done` if the request is refused or not answered. Returns false if another request is still running.
   * `wish` is the quality that ends an automatic run.
   */
  sendGenerate(id: number, count: number, done?: (tries: Tries) => void, failed?: () => void, wish = 0): boolean {
    const answered = ({ result, rewardInfo }: { result: number; rewardInfo?: RewardInfo }): void => {
      const stop = this.isGranted(id, wish, rewardInfo) ? Stop.Wish : 0;
      // If every attempt failed, the reply may contain no rewards.
      if (rewardInfo || result === count) this.made({ count, failed: result, stop, rewardInfo }, done);
      else failed?.();
    };
    return this.askOnce(RequestId.alchemyMake, { id, count }, null, answered, failed);
  }

  private made(tries: Tries, done?: (tries: Tries) => void): void {
    dispatch(MessageDef.Alchemy_Generate_Update);
    done?.(tries);
  }

  /** Brews repeatedly; only for formulas with `isAuto`. Stops at a pill of the quality `wish` or better. */
  sendAutoGenerate(
    id: number,
    count: number,
    auto: number,
    done?: (tries: Tries) => void,
    failed?: () => void,
    wish = 0,
  ): boolean {
    const fields = { id, count, auto, wish };
    const answered = ({
      count = 0,
      failed: failures = 0,
      result,
      rewardInfo,
    }: ReplyOf<typeof RequestId.alchemyAuto>): void => {
      if (!count && result && !Stop[result]) {
        failed?.();
        return;
      }
      // Not every server ends the run by itself.
      const stop = result || (this.isGranted(id, wish, rewardInfo) && Stop.Wish) || (count ? 0 : Stop.Materials);
      this.made({ count, failed: failures, stop, rewardInfo }, done);
    };
    return this.askOnce(RequestId.alchemyAuto, fields, null, answered, failed);
  }

  /** Whether there is a pill of this quality or better. */
  private isGranted(formula: number, wish: number, { items = [] }: RewardInfo = {}): boolean {
    if (!wish) return false;
    const row = GameModules.Config.AlchemyFormulaConfig?.[formula];
    const wished = row ? outcomesOf(row).filter(([quality]) => quality >= wish) : [];
    return wished.some(([, pill]) => items.some(({ id }) => id === pill.id));
  }

  // ---- event results, which arrive before or after the reply to the request

  private onActivityAlchemyReward(result: EventResult): void {
    this.eventResult = result;
    dispatch(MessageDef.Alchemy_Activity_Update);
    this.brewed(FESTIVAL);
  }

  private onActivityAlchemyAnotherReward(result: ChestResult): void {
    this.chestResult = result;
    dispatch(MessageDef.Alchemy_Activity_New_Update);
    this.brewed(CHESTS);
  }

  private brewed(event: number): void {
    const show = this.awaited.get(event);
    this.awaited.delete(event);
    show?.();
  }

  getCacheActivityRewardData(): EventResult | null {
    return this.eventResult;
  }

  getCacheActivityNewRewardData(): ChestResult | null {
    return this.chestResult;
  }

  /** Call this after a request to an event of this type. `show` runs when the server has sent the result. */
  awaitResult(event: number, show: () => void): void {
    if (event === FESTIVAL) this.eventResult = null;
    else this.chestResult = null;
    this.awaited.set(event, show);
  }
}
