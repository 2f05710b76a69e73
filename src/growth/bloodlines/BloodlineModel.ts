/*
 * Holds the player's bloodlines as sent by the server, completes them with table values and sends
 * all requests that change them. Records are completed in place by `parseBloodlineData`, so views
 * read derived fields such as `tierLv` directly, and these must be derived again after each
 * change. Replies look up their record by uid, change it, and then notify views through messages
 * and callbacks. Changes of attributes also pass through `noteTier`, which keeps the highest tier
 * ever reached. Until `initInfo` has run there is no data, and the getters answer with empty
 * lists, 0 or false.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { PushId, RequestId } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import { GrowthModel } from '../base/GrowthModel';
import { dropRecords, putRecord, recordOf } from '../base/records';
import {
  type Bloodline,
  type BloodlineInfo,
  type BloodlineSkillInfo,
  type BloodlineTables,
  composeCounts,
  progressOf,
  type Refined,
  rowOf,
  skillsAt,
  slotsOf,
  type TierProgress,
  topQuality,
  wornAttributes,
} from './rules';

declare module '../../core/config/rows' {
  interface TableColumns {
    'growth/bloodlines': BloodlineTables;
  }
}

export interface RefinedData extends Refined {
  /** Index in the server's list. */
  serverIndex?: number;
}

/** A bloodline with derived values from the tables. */
export interface BloodlineData extends Bloodline {
  /**
   * Entries carry their `serverIndex`, because requests and replies use that index and not the
   * position in this list.
   */
  refineList: RefinedData[];
  quality: number;
  element: number;
  /**
   * Number of slots for the quality; places from this index on are closed.
   */
  refineMaxLevel: number;
  /** Number of bloodlines for merging; undefined if merging is not possible. */
  maxComposeNum?: number;
  minComposeNum?: number;
  swapCost: number;
  swapCostCount: number;
  permuteCost: Stack[];
  /** Equipped. */
  isOutbound: boolean;
  /**
   * Stored result of `getProgressData`, like the two scores below. It does not follow changes of
   * `refineList` by itself; `parseStarAttr` must run again.
   */
  tierLv: number;
  starScore: number;
  nextScore: number;
}

type Then = (() => void) | undefined;
/** Receives the changed bloodline, and whether the attempt succeeded. */
type Became = (main: BloodlineData | null, isDone: boolean) => void;
/** Payment for a swap: other bloodlines, or items. */
export const [BY_BLOODLINES, BY_ITEMS] = [0, 1];

/** The player's bloodlines, of which one is equipped. */
export class BloodlineModel extends GrowthModel {
  protected override readonly slot = 14;
  private info: BloodlineInfo | undefined;

  constructor() {
    super();
    this.regNetMsg(PushId.bloodlineInfo, this.initInfo);
    this.regNetMsg(PushId.bloodlines, this.addBloodline);
  }

  /** Replaces all data, at login and after a reconnection. */
  initInfo(info: BloodlineInfo): void {
    // Must be set before the records are parsed, since `isOutbound` is derived from the `wearUid`
    // in it.
    this.info = info;
    for (const bloodline of info.bloodlines) this.parseBloodlineData(bloodline);
    // The first bloodline is equipped automatically, so store it in the preset too.
    if (info.wearUid) GameModules.PresetModel?.SetPresetBloodline(info.wearUid);
    this.changed(
      MessageDef.BLOODLINE_INFO_UPDATE,
      MessageDef.BLOODLINE_REFINING_WEAR_UPDATE,
      MessageDef.BLOODLINE_HANDBOOK_UPDATE,
    );
  }

  addBloodline({ bloodlines }: { bloodlines: Bloodline[] }): void {
    // A push that arrives before the complete data is dropped, as there is no list to add to.
    if (!this.info) return;
    for (const bloodline of bloodlines) {
      // Parsed before it is stored, so that the list holds completed records only.
      putRecord(this.info.bloodlines, this.parseBloodlineData(bloodline));
      this.unlockHandBook(bloodline.id);
    }
    dispatch(MessageDef.BLOODLINE_INFO_UPDATE);
  }

  // ---- owned bloodlines

  get bloodlineInfo(): BloodlineInfo | undefined {
    return this.info;
  }

  /** Highest existing quality. */
  get MAX_QUELITY(): number {
    return topQuality(GameModules.Config);
  }

  getBloodlineList(): BloodlineData[] {
    // The cast holds because `initInfo` and `addBloodline` complete each record in place. Before
    // the data arrives the result is a new empty array.
    return (this.info?.bloodlines ?? []) as BloodlineData[];
  }

  getBloodlineDataByUid(uid: number): BloodlineData | null {
    return recordOf(this.getBloodlineList(), uid) ?? null;
  }

  isHaveById(id: number): boolean {
    return this.getBloodlineList().some((bloodline) => bloodline.id === id);
  }

  getCurWearUId(): number {
    return this.info?.wearUid ?? 0;
  }

  getMaxTier(): number {
    return this.info?.maxTier ?? 0;
  }

  getCurWishId(quality: number): number {
    // Gives 0 if no wish is set for the quality.
    return this.info?.wish[quality] ?? 0;
  }

  checkBloodlineUnlock(id: number): boolean {
    return !!this.info?.unlocked.includes(id);
  }

  checkBloodlineRewarded(id: number): boolean {
    return !!this.info?.rewarded.includes(id);
  }

  unlockHandBook(id: number): void {
    // A kind that is already unlocked causes neither a second entry nor another message.
    if (!this.info || this.checkBloodlineUnlock(id)) return;
    this.info.unlocked.push(id);
    dispatch(MessageDef.BLOODLINE_HANDBOOK_UPDATE);
  }

  /** Whether a bloodline is equipped or used in a preset, so that it must not be consumed. */
  isKept(uid: number): boolean {
    // Without a preset model only the equipped bloodline counts as kept.
    return uid === this.getCurWearUId() || !!GameModules.PresetModel?.IsBloodLineUsed(uid);
  }

  // ---- derived from the tables

  /** Completes a record in place: an owned one, a reward, or another player's. */
  parseBloodlineData<Record extends Bloodline>(bloodline: Record): Record & BloodlineData {
    const tables = GameModules.Config;
    const row = rowOf(tables, bloodline);
    // A kind without a table row is returned without derived values.
    if (row) {
      const { quality, type: element, swapCost, swapCostCount, permuteCost } = row;
      // If merging is not possible both counts become undefined, which also clears the values of a
      // former quality when a bloodline has changed its kind.
      const [minComposeNum, maxComposeNum] = composeCounts(tables, quality) ?? [];
      // The test for a positive uid matters for `isOutbound`: with nothing equipped
      // `getCurWearUId` gives 0, and a record with uid 0 would otherwise count as equipped.
      Object.assign(bloodline, {
        quality,
        element,
        refineMaxLevel: slotsOf(tables, quality),
        minComposeNum,
        maxComposeNum,
        swapCost,
        swapCostCount,
        permuteCost,
        isOutbound: bloodline.uid > 0 && bloodline.uid === this.getCurWearUId(),
      });
      // Numbers the attributes by their present position, so the list must be in the server's
      // order when this runs.
      bloodline.refineList.forEach((refined: RefinedData, place) => {
        refined.serverIndex = place;
      });
      this.parseStarAttr(bloodline);
    }
    return bloodline as Record & BloodlineData;
  }

  parseStarAttr(bloodline: Bloodline): void {
    const { curTier, curScore, rightScore } = this.getProgressData(bloodline);
    // The progress uses other names than the record: `curTier` becomes `tierLv`, `curScore`
    // becomes `starScore` and `rightScore` becomes `nextScore`.
    Object.assign(bloodline, { tierLv: curTier, starScore: curScore, nextScore: rightScore });
  }

  getProgressData(bloodline: Bloodline): TierProgress {
    return progressOf(GameModules.Config, bloodline);
  }

  /** Keeps the attributes in the server's order. */
  adjustRefineAttrIndex(list: RefinedData[]): void {
    // Sorts the given list itself, not a copy. An entry without an index counts as 0.
    list.sort((a, b) => (a.serverIndex ?? 0) - (b.serverIndex ?? 0));
  }

  getBloodlineSkillListInfoByIdAndTier(id: number, tier: number): BloodlineSkillInfo[] {
    return skillsAt(GameModules.Config, id, tier);
  }

  /** Attributes if the player equipped it. Presets without a selection use the current one. */
  getAttrByUid(uid = this.getCurWearUId()): Attributes {
    // The highest tier is passed on even if the uid is unknown and the bloodline is null. The
    // default uid replaces only undefined; an explicit 0 is looked up as it is.
    return wornAttributes(GameModules.Config, this.getMaxTier(), this.getBloodlineDataByUid(uid));
  }

  getAttrs(): Attributes {
    return this.getAttrByUid();
  }

  // ---- requests

  removeBloodlineByUid(uid: number): void {
    dropRecords(this.getBloodlineList(), [uid]);
  }

  /** Updates tiers and, if relevant, the player's power after a change of attributes. */
  private refined(
    bloodline: BloodlineData,
    change: () => void,
  ): { lastTierData: TierProgress; curTierData: TierProgress } {
    // Must be read before `change`, which edits the same record; afterwards the former tier could
    // no longer be derived. Views receive both states with the message.
    const lastTierData = this.getProgressData(bloodline);
    change();
    this.parseStarAttr(bloodline);
    return { lastTierData, curTierData: this.getProgressData(bloodline) };
  }

  /** The bonus for the highest tier applies even if this bloodline is not equipped. */
  private tellStrength(bloodline: BloodlineData): void {
    const isWorn = bloodline.uid === this.getCurWearUId();
    // Called in a statement of its own, because inside the condition an equipped bloodline would
    // skip it and its new tier would not be recorded.
    const hasRisen = this.noteTier(bloodline);
    if (!isWorn && !hasRisen) return;
    this.changed(MessageDef.BLOODLINE_ATTR_UPDATE);
  }

  private noteTier({ tierLv }: BloodlineData): boolean {
    // The highest tier only rises: at 3 a bloodline of tier 3 changes nothing, one of tier 4 sets
    // it to 4 and gives true.
    if (!this.info || tierLv <= this.info.maxTier) return false;
    this.info.maxTier = tierLv;
    return true;
  }

  /** `failed` is called instead of `done` if the request is refused or not answered. Returns false if another request is still running. */
  sendRefining(uid: number, done?: Then, failed?: Then): boolean {
    const then = ({ attr, luck }: { attr: Refined; luck: number }): void => {
      // Looked up when the reply arrives, since the record may have been replaced or removed while
      // the request was running.
      const bloodline = this.getBloodlineDataByUid(uid);
      if (!bloodline) return;
      // Taken before the push, so it is the index of the new attribute: with 3 attributes the
      // fourth gets place 3 and `serverIndex` 3.
      const place = bloodline.refineList.length;
      const change = this.refined(bloodline, () => {
        bloodline.refineList.push({ ...attr, serverIndex: place });
        bloodline.luck = luck;
      });
      dispatch(MessageDef.BLOODLINE_REFINING_ADD_UPDATE, change, place, uid);
      this.tellStrength(bloodline);
      done?.();
    };
    return this.askOnce(RequestId.bloodlineRefine, { uid }, {}, then, failed);
  }

  sendBackRefining(uid: number, useDiamond: number, done?: Then, failed?: Then): boolean {
    const then = ({ refineList }: { refineList: Refined[] }): void => {
      const bloodline = this.getBloodlineDataByUid(uid);
      if (!bloodline) return;
      const change = this.refined(bloodline, () => {
        bloodline.refineList = refineList;
        // The new list comes without `serverIndex`, so the record is parsed again to number it.
        this.parseBloodlineData(bloodline);
      });
      dispatch(MessageDef.BLOODLINE_REFINING_BACK_UPDATE, change, uid);
      this.tellStrength(bloodline);
      done?.();
    };
    return this.askOnce(RequestId.bloodlineBack, { uid, useDiamond }, {}, then, failed);
  }

  sendRefineLock(uid: number, index: number, lock: number, done?: Then): void {
    this.ask(RequestId.bloodlineLock, { uid, index, lock }, {}, (reply) => {
      const bloodline = this.getBloodlineDataByUid(uid);
      // The reply names the server's index, so the attribute is searched by it and not taken by
      // position.
      const refined = bloodline?.refineList.find(({ serverIndex }) => serverIndex === reply.index);
      if (!bloodline || !refined) return;
      refined.lock = reply.lock;
      this.adjustRefineAttrIndex(bloodline.refineList);
      dispatch(MessageDef.BLOODLINE_REFINING_LOCK_UPDATE, reply.index, reply.lock);
      done?.();
    });
  }

  /** `place` is an index of the list, or its length for a new attribute. */
  sendSpecialRefining(uid: number, place: number, done?: Then, failed?: Then): boolean {
    // Translates the position in the list to the server's index. If the attribute at place 0 has
    // `serverIndex` 2, 2 is sent; for a new attribute after 4 others no entry exists and place 4
    // itself is sent.
    const index = this.getBloodlineDataByUid(uid)?.refineList[place]?.serverIndex ?? place;
    const then = (reply: { attr: Refined; index: number }): void => {
      const bloodline = this.getBloodlineDataByUid(uid);
      if (!bloodline) return;
      const { refineList: list } = bloodline;
      const known = list.findIndex(({ serverIndex }) => serverIndex === reply.index);
      // An index not yet in the list means a new attribute, which is appended; otherwise the entry
      // at its present position is replaced.
      const at = known < 0 ? list.length : known;
      const change = this.refined(bloodline, () => {
        // The entry is replaced as a whole, so its index must be set again for later requests.
        list[at] = { ...reply.attr, serverIndex: reply.index };
      });
      dispatch(MessageDef.BLOODLINE_SPECIAL_REFINING_UPDATE, uid, at, change);
      this.tellStrength(bloodline);
      done?.();
    };
    return this.askOnce(RequestId.bloodlineSpecial, { uid, index }, {}, then, failed);
  }

  /** Called when the main bloodline has changed its kind. Removes the consumed ones. */
  private becomes(mainUid: number, id: number | undefined, subUids: readonly number[]): BloodlineData | null {
    const main = this.getBloodlineDataByUid(mainUid);
    // Without an id, as after an unsuccessful merge, the main bloodline stays as it is, but the
    // others are still removed below.
    if (main && id) {
      main.id = id;
      this.parseBloodlineData(main);
      // The result is not needed here, because both callers call `changed` in any case.
      this.noteTier(main);
      this.unlockHandBook(id);
    }
    for (const uid of subUids) this.removeBloodlineByUid(uid);
    return main;
  }

  sendCompose(mainUid: number, subUids: readonly number[], done?: Became, failed?: Then): boolean {
    const then = ({ result, id }: { result: number; id?: number }): void => {
      // A result above 1 without an id means refusal: nothing is consumed and `failed` is called.
      // Result 0 with id 7 turns the main bloodline into kind 7. Result 1 without an id is an
      // unsuccessful attempt: the others are consumed and `done` receives false.
      if (!id && result > 1) {
        failed?.();
        return;
      }
      const isDone = result === 0;
      const main = this.becomes(mainUid, isDone ? id : undefined, subUids);
      // The data is already up to date here, but views have not yet been told of the merge; the
      // messages follow after the callback.
      done?.(main, isDone);
      dispatch(MessageDef.BLOODLINE_REFINING_COMPOSE_UPDATE, isDone, main);
      this.changed();
      dispatch(MessageDef.BLOODLINE_INFO_UPDATE);
    };
    const fields = { mainId: mainUid, subIds: [...subUids] };
    return this.askOnce(RequestId.bloodlineCompose, fields, null, then, failed);
  }

  sendSwap(
    type: number,
    id: number,
    mainUid: number,
    subUids: readonly number[],
    done?: Became,
    failed?: Then,
  ): boolean {
    const then = (reply: { id: number }): void => {
      const main = this.becomes(mainUid, reply.id, subUids);
      // A swap has no unsuccessful outcome in its reply, so the second argument is fixed.
      done?.(main, true);
      dispatch(MessageDef.BLOODLINE_REFINING_SWAP_UPDATE, main);
      this.changed();
      dispatch(MessageDef.BLOODLINE_INFO_UPDATE);
    };
    return this.askOnce(RequestId.bloodlineSwap, { type, id, mainId: mainUid, subIds: [...subUids] }, {}, then, failed);
  }

  sendWear(uid: number): void {
    this.askOnce(RequestId.bloodlineWear, { uid }, {}, (reply) => {
      // Preset and equipped uid both follow the uid in the reply, not the requested one, so they
      // cannot differ.
      GameModules.PresetModel?.SetPresetBloodline(reply.uid);
      this.setWearUid(reply.uid);
    });
  }

  /** Also called after a change of the preset. */
  setWearUid(uid: number): void {
    if (!this.info) return;
    this.info.wearUid = uid;
    // `isOutbound` is stored in each record, so all are updated; otherwise the bloodline equipped
    // before would keep its mark.
    for (const bloodline of this.getBloodlineList()) bloodline.isOutbound = bloodline.uid === uid;
    this.changed(MessageDef.BLOODLINE_REFINING_WEAR_UPDATE);
  }

  sendSetWish(quality: number, id: number): void {
    this.ask(RequestId.bloodlineWish, { quality, id }, {}, (reply) => {
      if (this.info) this.info.wish[reply.quality] = reply.id;
      dispatch(MessageDef.BLOODLINE_WISH_UPDATE);
    });
  }

  /** Claims all available collection rewards. */
  sendPicReward(): void {
    this.askOnce(RequestId.bloodlineBook, {}, {}, ({ rewarded, rewardInfo }) => {
      // Entered before the message, so that views asking `checkBloodlineRewarded` no longer find
      // these rewards waiting.
      this.info?.rewarded.push(...rewarded);
      dispatch(MessageDef.BLOODLINE_HANDBOOK_UPDATE);
      GetRewardView.Open(rewardInfo);
    });
  }
}
