/*
 * Keeps the player's elf state and derives from it what the windows show: order, costs, skills,
 * attributes and summon results. A full push replaces the state; later pushes and replies go
 * through updateElfData, which swaps in a new record with recomputed skills. Requests are sent
 * with askOnce, and replies that change the state write it before events tell the views. Code that
 * reports a change must fetch the old record before calling updateElfData, as the star and weapon
 * handlers do. Until the first full push the state is null and the getters fall back to defaults.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { PushId, type ReplyOf, RequestId } from '../../net/protocol/messages';
import { whenFree } from '../../ui/interruptions';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import { starKinds } from '../../ui/values/stars';
import { openWindow } from '../../ui/windows';
import { GrowthModel } from '../base/GrowthModel';
import { piecesForStars, piecesForWeapon } from './exchange/spare';
import { FIRST_PLAN, placeConditions } from './lineup';
import {
  isTopSkill,
  type RisenElf,
  type SlotSkill,
  type StarUp,
  skillAt,
  slotsOf,
  starUpOf,
  summonResults,
} from './results';
import {
  allAttributes,
  type Elf,
  type ElfInfo,
  type ElfSkill,
  type ElfTables,
  isTopStar,
  kindsOf,
  PLACES,
  qualityOf,
  rowOf,
  skillsOf,
  starAttributes,
  starCosts,
} from './rules';
import { kindsOfQuality } from './summon/draw';
import { growingPlace, placesOf } from './weapon';

declare module '../../core/config/rows' {
  interface TableColumns {
    'growth/elves': ElfTables;
  }
}

/** An elf with its current skills. */
export interface OwnElf extends Elf {
  skillList: ElfSkill[];
}

type Then = (() => void) | undefined;
const tables = (): ElfTables => GameModules.Config;

/** The player's elves: summons, upgrades and the line-up of five. */
export class ElfModel extends GrowthModel {
  protected override readonly slot = 16;
  /**
   * Null until the first full push. The elves differ from those of the server by their added
   * skillList.
   */
  private info: (Omit<ElfInfo, 'elfData'> & { elfData: OwnElf[] }) | null = null;
  private readonly ElfPieceMap = new Map<number, number>();

  constructor() {
    super();
    this.regNetMsg(PushId.elves, this.onElfInfo);
    this.regNetMsg(PushId.elfChange, this.onElfDataUpdate);
  }

  /** Assigns the items of pieces to their elves. */
  protected override Init(): void {
    for (const { id, piece } of kindsOf(tables())) this.ElfPieceMap.set(piece.id, id);
  }

  // ---- pushes

  onElfInfo(info: ElfInfo): void {
    // Undoes the hidePower of sendSummon, so a full push does not leave the power hidden.
    GameModules.RoleModel?.revealPower();
    // Must be set before the loop, since updateElfData returns early without info. Starting from
    // an empty list also drops elves that the new push no longer contains.
    this.info = { ...info, elfData: [] };
    for (const elf of info.elfData) this.updateElfData(elf);
    this.changed(MessageDef.ELF_DATA_UPDATA, MessageDef.ELF_PICK_PANEL_UPDATE);
  }

  onElfDataUpdate({ elfData }: { elfData: Elf[] }): void {
    for (const elf of elfData) this.updateElfData(elf);
    this.changed(MessageDef.ELF_DATA_UPDATA, MessageDef.ELF_PICK_PANEL_UPDATE);
  }

  /** Replaces an elf's record. References to the old one stay unchanged. */
  updateElfData(elf: Elf): void {
    // Changes that arrive before the first full push are dropped.
    if (!this.info) return;
    const list = this.info.elfData;
    // The skills are recomputed on each update, so they follow the star and other fields of the
    // new record.
    const own = { ...elf, skillList: skillsOf(tables(), elf) };
    const at = list.findIndex(({ id }) => id === elf.id);
    if (at < 0) list.push(own);
    else list[at] = own;
  }

  // ---- owned elves

  getInfo(): (Omit<ElfInfo, 'elfData'> & { elfData: OwnElf[] }) | null {
    return this.info;
  }

  getElfDataById(id: number): OwnElf | undefined {
    return this.info?.elfData.find((elf) => elf.id === id);
  }

  getElfSkillListById(id: number): ElfSkill[] | undefined {
    return this.getElfDataById(id)?.skillList;
  }

  getLockElfIds(): number[] {
    return this.GetValidListId().filter((id) => !this.getElfDataById(id));
  }

  getElfIdByPieceId(item: number): number | undefined {
    // Undefined for an item that is not the piece of an elf.
    return this.ElfPieceMap.get(item);
  }

  getElfPieceItem(id: number): Stack | undefined {
    return rowOf(tables(), id)?.piece;
  }

  /** Sorted by quality, then by progress. */
  inOrder(): OwnElf[] {
    const quality = ({ id }: Elf): number => qualityOf(tables(), id);
    // Sorts a copy, because sort works in place and would reorder the stored list. With equal
    // quality and stars the smaller id comes first, so the order is stable between calls.
    return [...(this.info?.elfData ?? [])].sort((a, b) => quality(b) - quality(a) || b.star - a.star || a.id - b.id);
  }

  getInFrontElfById(id: number): OwnElf | undefined {
    return this.beside(id, -1);
  }

  getNextElfById(id: number): OwnElf | undefined {
    return this.beside(id, 1);
  }

  private beside(id: number, by: number): OwnElf | undefined {
    const list = this.inOrder();
    const at = list.findIndex((elf) => elf.id === id);
    // Past either end the index finds nothing: the first elf with −1 reads position −1, which is
    // undefined. There is no wrap-around.
    return at < 0 ? undefined : list[at + by];
  }

  // ---- line-up

  IsElfEquiped(id: number): boolean {
    // Without info the comparison is undefined === id, so the answer is false.
    return PLACES.some((place) => this.info?.setMap[place] === id);
  }

  IsSlotUnlock(slot: number): boolean {
    return GameModules.UnlockSystem.checkConditions(placeConditions(tables(), slot));
  }

  setElfMap(map: Record<number, number> | undefined): void {
    if (!this.info) return;
    // A missing map empties the line-up.
    this.info.setMap = map ?? {};
    dispatch(MessageDef.ELF_PICK_PANEL_UPDATE);
  }

  setElfPlan(plan: number | undefined): void {
    if (!this.info) return;
    // A plan of 0 or undefined becomes the first plan.
    this.info.fightPlan = plan || FIRST_PLAN;
    dispatch(MessageDef.ELF_PICK_PANEL_UPDATE);
  }

  sendElfSet(id: number, slot: number, failed?: Then): void {
    // The reply contains the complete map, not just the changed slot, so it replaces the old one.
    // The preset is set first and is already current when setElfMap announces the change.
    const then = ({ setMap }: { setMap: Record<number, number> }): void => {
      GameModules.PresetModel?.SetPresetElf(setMap);
      this.setElfMap(setMap);
    };
    this.askOnce(RequestId.elfSet, { id, slot }, {}, then, failed);
  }

  sendChangePlan(planId: number): void {
    this.askOnce(RequestId.elfPlan, { planId }, {}, ({ fightPlan }) => {
      GameModules.PresetModel?.SetPresetElfPlan(fightPlan);
      this.setElfPlan(fightPlan);
    });
  }

  // ---- stars

  checkIsMaxStar(id: number): boolean {
    const elf = this.getElfDataById(id);
    // An elf that the player does not own counts as complete, so a caller that needs an upgradable
    // elf need not test for ownership.
    return !elf || isTopStar(tables(), elf);
  }

  getNextStarConsumesById(id: number): Stack[] | null {
    const elf = this.getElfDataById(id);
    // Null both for an elf not owned and when starCosts returns nothing.
    return (elf && starCosts(tables(), elf)) ?? null;
  }

  /** Whether an elf can be upgraded with its own pieces. Universal ones are used only by explicit choice. */
  checkIsUpgrades(id: number, showsTip = false): boolean {
    const costs = this.getNextStarConsumesById(id);
    return !!costs && GameModules.ItemModel.checkItemsEnough(costs, showsTip);
  }

  /**
   * Raises the stars of an elf, or with −1 those of all possible ones. `failed` is called instead of `done` if the request is refused or
   * not answered.
   */
  sendStarUp(id: number, done?: (summary: StarUp | null) => void, failed?: Then): boolean {
    const then = ({ elfData }: { elfData: Elf[] }): void => {
      const summary = this.tellStars(elfData);
      done?.(summary);
    };
    return this.askOnce(RequestId.elfStarUp, { id }, {}, then, failed);
  }

  private tellStars(changed: Elf[]): StarUp | null {
    // The old records must be collected before the next loop replaces them. They stay intact,
    // because updateElfData stores new objects instead of changing the old ones.
    const before = new Map(changed.map(({ id }) => [id, this.getElfDataById(id)]));
    for (const elf of changed) this.updateElfData(elf);
    const [elf] = changed;
    const old = elf && before.get(elf.id);
    // A summary is made only if a single known elf reaches a multiple of skillLevelCond. With a
    // value of 5, star 10 gives one and star 11 does not. Without the config row the divisor is 1,
    // so each star counts.
    const isStep = old && changed.length === 1 && elf.star % (tables().ElfBaseConfig?.skillLevelCond ?? 1) === 0;
    const risen = changed.map((one) => this.risen(one, before.get(one.id)));
    // Depends on the number of changed elves, not on the request: a request with −1 that raises
    // just one elf does not open this window.
    if (risen.length > 1) whenFree(() => openWindow('ElfAllUpgradesShow', risen));
    // Needs the update above: the old skills come from the saved record, the new ones from the
    // stored list.
    const summary = isStep ? starUpOf(old, elf, old.skillList, this.getElfSkillListById(elf.id)!) : null;
    // The summary is null for ordinary steps and for several elves, so listeners must accept null.
    dispatch(MessageDef.ELF_UP_UPDATA, summary);
    this.changed(MessageDef.ELF_PICK_PANEL_UPDATE);
    return summary;
  }

  private risen({ id, star }: Elf, before: Elf | undefined): RisenElf {
    // An elf without an earlier record gets its present star as lastLv too, so it shows no rise.
    return {
      id,
      quality: qualityOf(tables(), id),
      icon: ResDataPath.getOutHead(id),
      lastLv: before?.star ?? star,
      curLv: star,
      isEquip: this.IsElfEquiped(id),
    };
  }

  /** Pieces that are still needed until the last star, and until the whole weapon is complete. */
  culUpPieceCount(id: number): number {
    const elf = this.getElfDataById(id);
    // An elf not owned needs 0 pieces here, not the full amount.
    return elf ? piecesForStars(tables(), elf) : 0;
  }

  culUpWaeponPieceCount(id: number): number {
    const elf = this.getElfDataById(id);
    return elf ? piecesForWeapon(tables(), elf) : 0;
  }

  /** Dismantles pieces that these elves do not need. */
  sendDecompose(ids: number[]): void {
    this.askOnce(RequestId.elfDecompose, { ids }, {}, ({ rewardInfo }) => {
      dispatch(MessageDef.ELF_DECOMPOSE);
      GetRewardView.Open(rewardInfo);
    });
  }

  // ---- skills

  checkIsUpMaxSkillGroup(id: number, group: number): boolean {
    const elf = this.getElfDataById(id);
    // False for an elf not owned, whereas checkIsMaxStar answers true.
    return !!elf && isTopSkill(tables(), elf, group);
  }

  getNextSkillLvId(id: number, group: number): number {
    // The id is passed separately because the elf itself may be undefined. The last argument asks
    // for one level above the current one.
    return skillAt(tables(), this.getElfDataById(id), id, group, 1);
  }

  getCurSkillLvId(id: number, group: number): number {
    return skillAt(tables(), this.getElfDataById(id), id, group);
  }

  // ---- weapon

  getElfAttrDataList(id: number): SlotSkill[] | undefined {
    const elf = this.getElfDataById(id);
    const slots = elf && slotsOf(tables(), elf);
    // An empty list also becomes undefined, so callers have one case to test.
    return slots?.length ? slots : undefined;
  }

  getWeaponInsertAttr(id: number, insert: number): { attrId: number; curAttr: number; nextAttr?: number } | undefined {
    const row = placesOf(tables(), id).find((place) => place.insert === insert);
    // Only the first attribute of the place is used. Integer keys are enumerated in ascending
    // order, so among several it is the one with the lowest id.
    const [attribute] = Object.entries(row?.attrs ?? {});
    if (!row || !attribute) return undefined;
    const [attrId, each] = attribute;
    const level = this.getElfDataById(id)?.weapon[insert] ?? 0;
    // At the top level this is false, and spreading false adds nothing, so nextAttr is missing.
    // With 20 per level and a limit of 5, level 3 gives 60 now and 80 next, level 5 gives 100 and
    // no next value.
    const next = level < row.attrLevel && { nextAttr: each * (level + 1) };
    return { attrId: Number(attrId), curAttr: each * level, ...next };
  }

  /** The next level can be paid. */
  checkNextWaeponConsume(id: number): boolean {
    const elf = this.getElfDataById(id);
    const row = elf && growingPlace(tables(), elf);
    // False also when growingPlace finds no place to raise.
    return !!row && GameModules.ItemModel.checkItemsEnough(row.consumes, false);
  }

  sendWeaponUp(id: number, auto: number, failed?: Then): boolean {
    const then = ({ elfData }: { elfData: Elf }): void => {
      // Read before the update, otherwise old and new levels would be equal and the list of risen
      // places empty.
      const before = this.getElfDataById(id)?.weapon ?? {};
      this.updateElfData(elfData);
      // Places new to the weapon count from 0: levels of 1:2 before and 1:3, 2:1 after give places
      // 1 and 2.
      const risen = Object.keys(elfData.weapon)
        .map(Number)
        .filter((insert) => elfData.weapon[insert] > (before[insert] ?? 0));
      dispatch(MessageDef.ELF_EXCLUSIVE_WEAPON_UP, risen);
      this.changed(MessageDef.RED_POINT_UPDATE);
    };
    return this.askOnce(RequestId.elfWeaponUp, { id, auto }, {}, then, failed);
  }

  // ---- attributes

  getAttrs(): Attributes {
    return allAttributes(tables(), this.info?.elfData ?? []);
  }

  getElfCurAttr(id: number, star: number): Attributes {
    return starAttributes(tables(), id, star);
  }

  getElfUpAttr(id: number, star: number): Record<string, boolean> {
    const now = this.getElfCurAttr(id, star);
    const next = Object.entries(this.getElfCurAttr(id, star + 1));
    // Lists only attributes that grow; one that is new at the next star counts from 0. From 1:100,
    // 2:50 to 1:120, 2:50, 3:10 the result has the keys 1 and 3.
    return Object.fromEntries(next.flatMap(([key, value]) => (value > (now[key] ?? 0) ? [[key, true]] : [])));
  }

  // ---- summons

  override OnDayTimer(): void {
    if (!this.info) return;
    // A count of 0 means that the free summon is available again, as checkTodaySummonFree reads
    // it.
    this.info.dailyFree = 0;
    dispatch(MessageDef.ELF_PICK_PANEL_UPDATE);
  }

  checkTodaySummonFree(): boolean {
    // Without info this is undefined === 0, so no free summon is offered before the data is there.
    return this.info?.dailyFree === 0;
  }

  getCurSummonCount(): number {
    return this.info?.adjustCount ?? 0;
  }

  getSummonPoolUpExp(level: number): number {
    return tables().ElfCallConfig?.[level]?.exp ?? 0;
  }

  getSummonListByQuality(quality: number): number[] {
    return kindsOfQuality(tables(), quality);
  }

  /** `type` 0: one summon, 1: ten. The windows show the result. */
  sendSummon(type: number, failed?: Then): boolean {
    // Taken when sending. By the time the reply is handled, the model may already contain the
    // drawn elves, and none of them would count as new.
    const owned = (this.info?.elfData ?? []).map(({ id }) => id);
    // Shared by a refusal and a request that fails: the power hidden below must be shown again in
    // both cases, before the caller is told.
    const ended = (): void => {
      GameModules.RoleModel?.revealPower();
      failed?.();
    };
    const isSent = this.askOnce(
      RequestId.elfSummon,
      { type },
      null,
      (reply) => {
        // A refusal contains a code in place of the results.
        if (Array.isArray(reply.result)) this.called(reply, owned);
        else ended();
      },
      ended,
    );
    // The push with the new elves arrives before the reply. The power shows when the player has closed the result.
    if (isSent) GameModules.RoleModel?.hidePower();
    return isSent;
  }

  private called(reply: ReplyOf<typeof RequestId.elfSummon>, owned: readonly number[]): void {
    const { result, rewardInfo, callLevel, callExp, dailyFree, adjustCount } = reply;
    for (const elf of rewardInfo.elves ?? []) this.updateElfData(elf);
    // Merges the summon counters into the state and leaves its other fields alone. Without info
    // the values go into a throwaway object.
    Object.assign(this.info ?? {}, { callLevel, callExp, dailyFree, adjustCount });
    const itemOf = (id: number) => GameModules.Config.AssetsConfig?.[id];
    const results = summonResults(result, owned, itemOf, (id) => this.getElfPieceItem(id));
    dispatch(MessageDef.ELF_PICK_PANEL_UPDATE);
    // Sent only after elves and counters are stored, so listeners to the results find the model up
    // to date.
    MessageCenter.ins().dispatchImmediate(MessageDef.ELF_SUMMON_CALLBACK, results);
    this.changed();
  }

  // ---- collection

  GetValidListId(): number[] {
    return kindsOf(tables()).map(({ id }) => id);
  }

  CheckHeroUnlock(id: number): boolean {
    return !!this.getElfDataById(id);
  }

  CheckHeroRewarded(id: number): boolean {
    return !!this.info?.rewarded.includes(id);
  }

  /** Claims all available collection rewards. */
  sendHandbookReward(): void {
    this.askOnce(RequestId.elfBook, {}, {}, ({ rewarded, rewardInfo }) => {
      // Adds to the claimed ids instead of replacing them, so the reply need only name the new
      // ones.
      this.info?.rewarded.push(...rewarded);
      dispatch(MessageDef.ELF_PICK_PANEL_UPDATE);
      GetRewardView.Open(rewardInfo);
    });
  }

  // ---- star pictures

  CreateElfStarDataList(star: number): { res: string }[] {
    return starKinds(star).map((kind) => ({ res: `star_${kind}` }));
  }

  CreateElfFeeDataList(cost: number): { res: string }[] {
    // One picture per unit: a cost of 3 gives three entries, a cost of 0 an empty list.
    return Array.from({ length: cost }, () => ({ res: 'elf_fee' }));
  }
}
