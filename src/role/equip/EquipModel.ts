import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { tip } from '../../core/text/words';
import type { Point } from '../../engine';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import { GameUtil } from '../../ui/values/GameUtil';

/** A piece of equipment. */
export interface Equip {
  uid: number;
  /** Item id. */
  id: number;
  /** Slot from 1 to 12. */
  type: number;
  quailty: number;
  lv: number;
  attrs: Attributes;
  /** Additional reward, not from the box itself. */
  isExtra?: boolean;
}

/** Selection of a preset in each growth system. Where the player has not chosen yet, the current one applies. */
export interface SetInfo {
  formation?: number;
  sword?: number;
  spirit?: number;
  /** By slot. The first one is the main artifact. */
  artifact?: Record<number, number>;
  orb?: Record<number, number>;
  /** Line-up; the first one is 0. */
  valhalla: number;
  bloodline?: number;
  elf?: Record<number, unknown>;
  elfPlan?: number;
  fate: number;
}

type Worn = Record<number, Equip | undefined>;

export interface EquipInfo {
  /** By preset, then by slot. */
  equipMap: Record<number, Worn>;
  /** Current preset. */
  index: number;
  setInfo: Record<number, SetInfo>;
  /** Equipment about which the player must decide, by list. */
  openListMap: Record<number, Equip[]>;
  planNames: Record<number, string>;
  battlePlans: Record<number, number>;
}

/** A caught fish. Each attribute counts from a certain level on. */
interface Fish {
  type: number;
  attrs: { type: number; value: number; level: number }[];
}

export const EQUIP_SLOTS = 12;
const OCCUPIED = 30032700; // 该部位已穿戴装备
const EMPTY = 30032701; // 该部位没有可替换的装备

const NOTHING = (): EquipInfo => ({
  equipMap: {},
  index: 0,
  setInfo: {},
  openListMap: {},
  planNames: {},
  battlePlans: {},
});

/** Increase of power if something fills a place with the given current attributes. */
function powerIn(place: Attributes, added: Attributes): number {
  const { RoleModel: role } = GameModules;
  const without = addAttributes(role.getAllAttr(false), place, -1);
  const power = (attributes: Attributes) => GameUtil.calPowerByAttr(role.attrModify({ ...attributes }));
  return power(addAttributes({ ...without }, added)) - power(without);
}

/** Attributes of a fish, including the effects of the player's card, rod and raft. */
const attributesOf = (fish: Fish | undefined): Attributes =>
  (fish && GameModules.FishingModel?.getOneFishAttr(fish)) ?? {};

/** Equipment in up to three presets, and undecided pieces from boxes. */
export class EquipModel extends BaseSystem {
  info = NOTHING();

  initData(info: EquipInfo): void {
    this.info = { ...NOTHING(), ...info };
    dispatch(MessageDef.EQUIP_INFO_UPDATE);
  }

  // ---- presets

  getPresetIdx(): number {
    return this.info.index;
  }

  setPresetIdx(plan: number): void {
    this.info.index = plan;
  }

  getSetInfoMap(): Record<number, SetInfo> {
    return this.info.setInfo;
  }

  getEquipMapByPlan(plan: number): Worn {
    this.info.equipMap[plan] ??= {};
    return this.info.equipMap[plan];
  }

  getMapEquipInfo(type: number, plan = this.getPresetIdx()): Equip | undefined {
    return this.getEquipMapByPlan(plan)[type];
  }

  isHaveEquip(type: number): boolean {
    return !!this.getMapEquipInfo(type);
  }

  getAttrs(): Attributes {
    return this.getPresetAttr(this.getPresetIdx());
  }

  getPresetAttr(plan: number): Attributes {
    return Object.values(this.getEquipMapByPlan(plan)).reduce<Attributes>(
      (sum, equip) => addAttributes(sum, equip?.attrs),
      {},
    );
  }

  // ---- power

  static getAttr(equip: Equip | null | undefined): Attributes {
    return equip?.attrs ?? {};
  }

  /** The power of a piece itself; with `delta`, the increase compared with an empty slot. */
  static calPower(equip: Equip | null | undefined, delta = false): number {
    if (!equip) return 0;
    if (!delta) return GameUtil.calPowerByAttr(equip.attrs);
    return powerIn(EquipModel.getAttr(GameModules.EquipModel.getMapEquipInfo(equip.type)), equip.attrs);
  }

  /** Like `calPower`, for a caught fish. */
  static fishcCalPower(fish: Fish | null | undefined): number {
    if (!fish) return 0;
    const kept: Fish | undefined = GameModules.FishingModel?.getFishInfoByType(fish.type);
    return powerIn(attributesOf(kept), attributesOf(fish));
  }

  /** Change of power if a piece replaces the equipped one. */
  gainOf(equip: Equip): number {
    return EquipModel.calPower(equip, true) - EquipModel.calPower(this.getMapEquipInfo(equip.type), true);
  }

  // ---- equipping

  /** Equips a piece in an empty slot. */
  addEquip(equip: Equip, plan: number, from?: Point): boolean {
    if (this.getMapEquipInfo(equip.type, plan)) {
      tip(OCCUPIED);
      return false;
    }
    this.wear(equip, plan, from);
    return true;
  }

  /** Equips a piece and returns the replaced one. */
  equipReplace(equip: Equip, plan: number, from?: Point): Equip | undefined {
    const before = this.getMapEquipInfo(equip.type, plan);
    if (before) this.wear(equip, plan, from);
    else tip(EMPTY);
    return before;
  }

  private wear(equip: Equip, plan: number, from?: Point): void {
    const before = this.getMapEquipInfo(equip.type, plan);
    this.getEquipMapByPlan(plan)[equip.type] = equip;
    const bus = MessageCenter.ins();
    const hasLook = (piece?: Equip) => !!piece && !!GameModules.Config.AssetsConfig?.[piece.id]?.param;
    if (hasLook(before) || hasLook(equip)) bus.dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
    const landed = () => bus.dispatch(MessageDef.EQUIP_INFO_UPDATE);
    // The flying animation needs the main screen.
    if (from && registry.get('MainPanelHelper')?.isShow())
      bus.dispatch(MessageDef.PLAY_FLY_EQUIP_ANIM, equip, from, plan !== this.getPresetIdx(), landed);
    else landed();
  }

  // ---- undecided pieces

  /** All undecided pieces. */
  get openEquipList(): Equip[] {
    return Object.values(this.info.openListMap).flat();
  }

  /** New pieces join the newest list. */
  addEquipToOpenList(...equips: Equip[]): void {
    const known = new Set(this.openEquipList.map(({ uid }) => uid));
    const newest = Math.max(1, ...Object.keys(this.info.openListMap).map(Number));
    this.info.openListMap[newest] ??= [];
    this.info.openListMap[newest].push(...equips.filter(({ uid }) => !known.has(uid)));
  }

  removeOpenListEquip(uid: number): boolean {
    let removed = false;
    for (const [id, list] of Object.entries(this.info.openListMap)) {
      const left = list.filter((equip) => equip.uid !== uid);
      removed ||= left.length < list.length;
      this.info.openListMap[Number(id)] = left;
    }
    return removed;
  }

  /** The list that contains a piece. */
  getEquipFromPlan(uid: number): number | undefined {
    const found = Object.entries(this.info.openListMap).find(([, list]) => list.some((equip) => equip.uid === uid));
    return found && Number(found[0]);
  }
}
