/*
 * Holds the player's orbs and slots as the server pushes them, answers questions about them, and
 * sends the requests that alter them. A full push replaces orbInfo and a change push merges into
 * it; both then signal the change and run the callbacks parked in afterChange. Placing an orb and
 * raising its stars check on reply whether the new state is already here, and park their signal if
 * it is not. Until the first push, the lists of orbs and slots read as empty.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { PushId, type PushOf, RequestId } from '../../../net/protocol/messages';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { Attributes } from '../../../ui/values/attributes';
import { GrowthModel } from '../../base/GrowthModel';
import { awakeLines } from './describe';
import {
  activeBonds,
  canStep,
  type Kin,
  kinOf,
  levelCost,
  type Orb,
  type OrbInfo,
  type OrbSlot,
  type OrbTables,
  orbAttributes,
  orbQuality,
  orbRow,
  slotLevels,
  spareCopies,
  unownedOrb,
} from './rules';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'growth/artifacts/orbs': OrbTables;
  }
}

type Then = (() => void) | undefined;
/**
 * Reads the config on each call, not once when the module loads.
 */
const tables = (): OrbTables => GameModules.Config;
/**
 * Lowest quality that isFullCard accepts: 7 passes, 6 does not.
 */
const FULL = 7;
const NOT_YET = 30035054; // 任一法宝达到{0}级后开启
const MISSING = 30032712; // {0}不足

/** The player's orbs. Their attributes are added to those of the artifacts. */
export class OrbModel extends GrowthModel {
  protected override readonly slot = 8;
  /** Null until the server has sent it. */
  orbInfo: OrbInfo | null = null;
  /** Run after the next change, if the server sends it after its reply. */
  private afterChange: (() => void)[] = [];

  constructor() {
    super();
    this.regNetMsg(PushId.orbs, this.initInfo);
    this.regNetMsg(PushId.orbChange, this.onChange);
  }

  /** Replaces all data, at login and after a reconnection. */
  private initInfo(info: OrbInfo): void {
    const isKnown = (id: number) => !!orbRow(tables(), id);
    // Orbs without a table row are dropped, and a slot that holds one counts as empty (-1),
    // because names, quality and attributes are all looked up through that row.
    this.orbInfo = {
      ...info,
      orbData: info.orbData.filter(({ id }) => isKnown(id)),
      slotData: info.slotData.map((slot) => ({ ...slot, orbId: isKnown(slot.orbId) ? slot.orbId : -1 })),
    };
    this.changed(MessageDef.ARTIFACT_ORB_INFO_UPDATE, MessageDef.ARTIFACT_ORB_MAIN_SLOT_UPDATE);
    this.announce();
  }

  /**
   * Merges a partial update. Fields that are absent leave their part as it was, and a change that
   * comes before the full data is ignored.
   */
  private onChange({ orbData = [], slotData, summonLevel, plans = {} }: PushOf<typeof PushId.orbChange>): void {
    const info = this.orbInfo;
    if (!info) return;
    for (const orb of orbData) {
      // A known orb is replaced at its position and a new one goes to the end, so the order of the
      // list stays stable. Nothing is removed here.
      const at = info.orbData.findIndex(({ id }) => id === orb.id);
      if (at < 0) info.orbData.push(orb);
      else info.orbData[at] = orb;
    }
    if (slotData) {
      // Later entries win, but a Map keeps the position of the first insertion. With slots 0, 1, 2
      // and an update for 1, the result is still 0, 1, 2 with new data in the middle. isOpen and
      // others read slots by position and rely on this.
      const slots = new Map([...info.slotData, ...slotData].map((slot) => [slot.index, slot]));
      info.slotData = [...slots.values()];
      this.keepInPreset();
    }
    if (summonLevel) info.summonLevel = summonLevel;
    const sets = GameModules.EquipModel.getSetInfoMap();
    // Runs after keepInPreset, so a plan sent by the server overrides the copy made from the
    // slots. Plans that EquipModel does not have are skipped.
    for (const [plan, orb] of Object.entries(plans)) if (sets[Number(plan)]) sets[Number(plan)].orb = orb;
    this.changed(MessageDef.ARTIFACT_ORB_MAIN_SLOT_UPDATE);
    this.announce();
  }

  private announce(): void {
    // splice(0) empties the list before the first callback runs, so each one runs once, and a
    // callback added meanwhile waits for the next change.
    for (const tell of this.afterChange.splice(0)) tell();
  }

  /**
   * Copies the filled slots into the selected preset. Empty slots are left out: orb 12 in slot 0
   * and -1 in slot 1 give { 0: 12 }, which setOrbEquipedMap turns back into 12 and -1.
   */
  private keepInPreset(): void {
    const { PresetModel: presets } = GameModules;
    const set = presets?.GetSetInfoByPlan(presets.GetCurPlan());
    const filled = this.slots.filter(({ orbId }) => orbId > 0);
    if (set) set.orb = Object.fromEntries(filled.map(({ index, orbId }) => [index, orbId]));
  }

  /** Called when another preset was selected. `orbs`: slot → orb. */
  setOrbEquipedMap(orbs: Record<number, number>): void {
    const info = this.orbInfo;
    if (!info) return;
    info.slotData = info.slotData.map((slot) => ({ ...slot, orbId: orbs[slot.index] ?? -1 }));
    this.changed(MessageDef.ARTIFACT_ORB_MAIN_SLOT_UPDATE);
  }

  // ---- owned orbs

  get all(): readonly Orb[] {
    return this.orbInfo?.orbData ?? [];
  }

  get slots(): readonly OrbSlot[] {
    return this.orbInfo?.slotData ?? [];
  }

  orbOf(id: number | undefined): Orb | undefined {
    return this.all.find((orb) => orb.id === id);
  }

  slotOf(id: number): OrbSlot | undefined {
    return this.slots.find(({ orbId }) => orbId === id);
  }

  isOpen(index: number): boolean {
    // The index is a position in the list, so the slots must lie in the order of their own index,
    // starting at 0.
    const slot = this.slots[index];
    return !!slot && GameModules.ArtifactModel.getArtifactMaxLevel() >= slot.unlockLv;
  }

  /** The data of an orb that the player does not own. */
  getEmpatyOrbDataById = unownedOrb;

  getTypeNameByPosType(type: number | undefined): string {
    return text(tables().OrbBaseConfig?.posTypeName?.[type ?? 0] ?? 0);
  }

  getpreTypeNameByType(type: number): string {
    return text(tables().OrbBaseConfig?.preTypeName[type] ?? 0);
  }

  isHaveFreeOrb(): boolean {
    return this.all.some(({ id }) => !this.slotOf(id));
  }

  isHaveExceedOrb(): boolean {
    return this.all.some((orb) => spareCopies(tables(), orb) > 0);
  }

  /** Whether an orb is rare enough for a full-screen animation. */
  isFullCard(id: number): boolean {
    return !!orbRow(tables(), id) && orbQuality(tables(), id) >= FULL;
  }

  getSlotPreTypeMap(): Record<number, Kin> {
    return kinOf(tables(), this.all, this.slots);
  }

  /** Types of orbs whose bond is active. */
  get bondTypes(): number[] {
    return activeBonds(tables(), this.getSlotPreTypeMap()).map(({ type }) => type);
  }

  /** With `showTip`, tells the player what is missing. */
  isSlotCanLevel(index: number, showTip = false): boolean {
    const slot = this.slots[index];
    // At the highest level there is no cost, so the answer is false. Only the item check gets
    // showTip; a closed or finished slot fails without a tip.
    const costs = slot && slot.level < slotLevels(tables()) ? levelCost(tables(), slot.level) : undefined;
    return !!costs && this.isOpen(index) && GameModules.ItemModel.checkItemsEnough(costs, showTip);
  }

  /**
   * Whether the orb or the slot can be upgraded. Orbs outside the slots get their stars in a window that opens from a filled slot, so the
   * first one also shows their dot.
   */
  slotCalls(index: number): boolean {
    const { orbId } = this.slots[index] ?? {};
    const orb = this.orbOf(orbId);
    if (!this.isOpen(index)) return false;
    if (!orb) return this.isHaveFreeOrb();
    const isFirst = this.slots.find(({ orbId }) => this.orbOf(orbId))?.index === index;
    // With slot 0 empty and 1 and 2 filled, an unplaced orb that can step marks only slot 1, while
    // the orb in slot 2 marks only slot 2.
    const waits = (one: Orb) => canStep(tables(), one) && (one === orb || (isFirst && !this.slotOf(one.id)));
    return this.isSlotCanLevel(index) || this.all.some(waits);
  }

  getOrbAttrMap(places: readonly Pick<OrbSlot, 'orbId' | 'level'>[]): Attributes {
    return this.orbInfo ? orbAttributes(tables(), this.all, places) : {};
  }

  // ---- requests; `failed` runs after a refusal, error or timeout

  sendArtiOrbChange(slot: number, newSlot: number, failed?: Then): boolean {
    return this.askOnce(
      RequestId.orbSwap,
      { slot, newSlot },
      {},
      (swapped) => {
        const { slotData = [] } = this.orbInfo ?? {};
        // The reply names the orb that each of the two slots now holds. It is written straight
        // into the slots, and this must precede keepInPreset, which reads them.
        for (const [index, orbId] of [
          [swapped.slot, swapped.id],
          [swapped.newSlot, swapped.newId],
        ])
          if (slotData[index]) slotData[index].orbId = orbId;
        this.keepInPreset();
        dispatch(MessageDef.ARTIFACT_ORB_CHANGE, slot, newSlot);
        this.changed();
      },
      failed,
    );
  }

  sendArtiOrbSet(id: number, slot: number): void {
    if (!this.isOpen(slot)) {
      tip(NOT_YET, this.slots[slot]?.unlockLv ?? 0);
      return;
    }
    // Taken before the request, since the listeners get the bonds that were active before the orb
    // was placed.
    const before = this.bondTypes;
    this.askOnce(RequestId.orbSet, { id, slot }, {}, () => {
      GameModules.SoundManager?.PlayEffect('effect_equip_mp3');
      const tell = (): void => dispatch(MessageDef.ARTIFACT_ORB_SET, slot, before);
      // The change push can come before or after the reply. If the slot does not hold the orb yet,
      // the signal waits, or listeners would read the old slot.
      if (this.slots[slot]?.orbId === id) tell();
      else this.afterChange.push(tell);
    });
  }

  sendOrbLevelUp(slot: number, level: number): void {
    this.askOnce(RequestId.orbLevelUp, { slot, level }, {}, () => dispatch(MessageDef.ARTIFACT_ORB_LEVEL_UP, slot));
  }

  /** Feeds an orb its copies. */
  sendOrbStarUp(id: number): void {
    // Values from before the request. onChange swaps in a new orb object, so these stay old and
    // can be compared later. An orb that is not owned has no copies and ends in the tip.
    const { star = 0, exp = 0, subCount = 0, spAttrs = [] } = this.orbOf(id) ?? {};
    if (subCount <= 0) tip(MISSING, text(GameModules.Config.AssetsConfig?.[id]?.name ?? 0));
    else
      this.askOnce(RequestId.orbStarUp, { id, star, exp }, {}, () => {
        const tell = (): void => {
          const orb = this.orbOf(id);
          // More awakened attributes than before means that this step woke one; the last line is
          // passed on, otherwise undefined.
          const woken = orb && orb.spAttrs.length > spAttrs.length ? awakeLines(orb).at(-1) : undefined;
          dispatch(MessageDef.ARTIFACT_ORB_STAR_UP, id, woken);
        };
        // Feeding uses up copies, so an unchanged subCount means that the push has not arrived
        // yet.
        if (this.orbOf(id)?.subCount === subCount) this.afterChange.push(tell);
        else tell();
      });
  }

  /** `count` is the number of lamps to use. */
  sendArtifactSummon(count: number, failed?: Then): boolean {
    return this.askOnce(
      RequestId.orbSummon,
      { count },
      {},
      ({ results, back }) => dispatch(MessageDef.ARTIFACT_ORB_SUMMON_AIM, results, back),
      failed,
    );
  }

  sendOrbDecompose(ids: number[]): void {
    this.askOnce(RequestId.orbDecompose, { ids }, {}, ({ rewardInfo }) => {
      GetRewardView.Open(rewardInfo);
      dispatch(MessageDef.ARTIFACT_ORB_DECOMPOSE);
    });
  }

  sendArtifactAtlas(id: number): void {
    this.askPerRow(RequestId.orbAtlas, { id }, {}, () => dispatch(MessageDef.ARTIFACT_ORB_ATLAS));
  }
}
