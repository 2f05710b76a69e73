/*
 * Holds the talent presets as the server last sent them and answers questions about points, active
 * talents and attributes. Requests change nothing by themselves: the reply carries a whole preset
 * or the new preset id, which is stored and then announced through `plansChanged`. The tree is
 * built from the tables on first use and kept, independent of the presets. Until the first push
 * `nowPlanId` matches no preset, so the current preset is null and the getters fall back to empty
 * values.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { PushId, RequestId } from '../../net/protocol/messages';
import type { Attributes } from '../../ui/values/attributes';
import { GrowthModel } from '../base/GrowthModel';
import {
  type FateInfo,
  type FatePlan,
  type FateTables,
  mostPoints,
  pointsAt,
  pointsIn,
  type TalentRow,
  talentAttributes,
  talents,
} from './rules';

declare module '../../core/config/rows' {
  interface TableColumns {
    'growth/fate': FateTables;
  }
}

/** Currency id that represents the remaining talent points. */
const POINT = 99;

type Tree = Record<number, Record<number, TalentRow[]>>;

const tables = () => GameModules.Config;

/** The player's talents: a tree, and two presets of active talents. */
export class FateModel extends GrowthModel {
  protected override readonly slot = 11;
  /** −1 until the server has sent it. */
  nowPlanId = -1;
  /**
   * By preset id. An entry is replaced as a whole, never changed in place.
   */
  private plans: Record<number, FatePlan> = {};
  private tree: Tree | undefined;
  /**
   * Talent id → ids of the talents that name it as a predecessor. Filled as a side effect of
   * `parseFateSkillConfig`, so it is empty until the tree has been built.
   */
  private children: Record<number, number[]> = {};

  constructor() {
    super();
    this.regNetMsg(PushId.fate, this.initData);
    MessageCenter.ins().addListener(MessageDef.ROLE_INFO_PANEL_CHANGEKUNGFU, this.kungfuChanged, this);
  }

  /** Some talents depend on the kung-fu. */
  private kungfuChanged(): void {
    // Without a preset there are no active talents whose effect could differ.
    if (this.getNowFateInfo()) this.changed(MessageDef.FATE_TALENT_UPDATE);
  }

  initData({ plans, planId }: FateInfo): void {
    this.plans = Object.fromEntries(plans.map((plan) => [plan.id, plan]));
    this.nowPlanId = planId;
    this.plansChanged();
  }

  /**
   * Must run only once per model, which `??=` in the getters ensures: a second run would append
   * the same ids to `children` again.
   */
  private parseFateSkillConfig(): Tree {
    const tree: Tree = {};
    // Sorted by id, so the talents within a row, and the children of a talent, are in ascending
    // order.
    for (const talent of talents(tables()).sort((a, b) => a.id - b.id)) {
      const rows = tree[talent.round] ?? {};
      tree[talent.round] = { ...rows, [talent.row]: [...(rows[talent.row] ?? []), talent] };
      // A talent with the predecessors 1 and 2 is entered under both of them.
      for (const id of talent.pre) this.children[id] = [...(this.children[id] ?? []), talent.id];
    }
    return tree;
  }

  // ---- plans

  getFateInfoByPlanId(plan: number | undefined): FatePlan | null {
    // An undefined plan is looked up as −1, which gives null like an unknown id.
    return this.plans[plan ?? -1] ?? null;
  }

  getNowFateInfo(): FatePlan | null {
    return this.getFateInfoByPlanId(this.nowPlanId);
  }

  checkSkillActivation(talent: number): boolean {
    return !!this.getNowFateInfo()?.skills.includes(talent);
  }

  /** Called after a change of the equipment preset. */
  setPlan(plan: number): void {
    // An unknown id is ignored, so `nowPlanId` does not point to a missing preset.
    if (!this.plans[plan]) return;
    this.nowPlanId = plan;
    this.plansChanged();
  }

  /** Whether there are active talents to reset. */
  isCanReset(): boolean {
    return !!this.getNowFateInfo()?.skills.length;
  }

  // ---- points

  getTalentPoint(): number {
    return pointsAt(tables(), GameModules.PlayerInfoModel?.playerInfo?.level ?? 0);
  }

  getCostPointById(plan: number): number {
    return pointsIn(tables(), this.getFateInfoByPlanId(plan)?.skills);
  }

  getNowLeftTalentPoint(): number {
    // Stays at 0 even if the active talents cost more than the current level grants.
    return Math.max(0, this.getTalentPoint() - this.getCostPointById(this.nowPlanId));
  }

  /** By round, starting with 0. */
  getMaxTalentPoint(round: number): number {
    return mostPoints(tables(), round + 1);
  }

  // ---- the tree

  getSkillTree(round: number): Record<number, TalentRow[]> {
    this.tree ??= this.parseFateSkillConfig();
    return this.tree[round] ?? {};
  }

  getSkillAllChildById(talent: number): number[] {
    this.tree ??= this.parseFateSkillConfig();
    return this.children[talent] ?? [];
  }

  /** The lowest row with an active talent. */
  getSkillListMaxRow(): number {
    // A talent without a row in the tables counts as row 1, and so does an empty or missing
    // preset.
    const rows = this.getNowFateInfo()?.skills.map((id) => tables().FateSkillConfig?.[id]?.row ?? 1) ?? [];
    return Math.max(1, ...rows);
  }

  // ---- attributes

  static getAttrsBySkillInfos(talents: readonly number[], kungfu: number): Attributes {
    return talentAttributes(tables(), talents, kungfu);
  }

  getAllAttrs(): Attributes {
    return FateModel.getAttrsBySkillInfos(this.getNowFateInfo()?.skills ?? [], GameModules.RoleModel.kungfuId);
  }

  // ---- requests

  private replaced(plan: FatePlan, talent?: number): void {
    this.plans[plan.id] = plan;
    this.plansChanged(talent);
  }

  /** The remaining points are shown like an item. `talent` was just activated. */
  private plansChanged(talent?: number): void {
    // Listeners get the id only for a fresh activation, which the panel uses to play its
    // animation. Pushes, resets and switches send none.
    if (talent) dispatch(MessageDef.FATE_TALENT_UPDATE, talent);
    else dispatch(MessageDef.FATE_TALENT_UPDATE);
    dispatch(`${MessageDef.ITEM_UPDATE}${POINT}`);
    this.changed();
  }

  sendChoose(plan: number, talent: number): void {
    this.askOnce(RequestId.fateChoose, { id: plan, skill: talent }, {}, (reply) => this.replaced(reply.plan, talent));
  }

  sendReset(plan: number): void {
    this.askOnce(RequestId.fateReset, { id: plan }, {}, (reply) => this.replaced(reply.plan));
  }

  sendSwitchPlan(plan: number): void {
    this.askOnce(RequestId.fateSwitch, { id: plan }, {}, ({ planId }) => {
      // The preset model gets the id first, since `setPlan` notifies the listeners at once.
      GameModules.PresetModel?.SetPresetFate(planId);
      this.setPlan(planId);
    });
  }
}
