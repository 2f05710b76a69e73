/*
 * Switches, renames and assigns presets, and predicts the attributes that a preset would give. The
 * data itself lies in EquipModel: the active index, the map of sets, the names and the plans for
 * game modes. Requests change that data in their reply and then dispatch events for the windows,
 * while the SetPreset functions record a choice in the active set without a request. For a
 * prediction, getEffectiveSet fills the gaps of a set, getPresetModelAttr replaces the attributes
 * slot by slot, and getPlanAttr adds them up.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { type Operation, registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { RequestId } from '../../net/protocol/messages';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import { GameUtil } from '../../ui/values/GameUtil';
import type { SetInfo } from '../equip/EquipModel';
import { curiosProgress } from './curiosProgress';

/** The systems that unlock the second and third preset. */
const PLAN_SYSTEMS: Record<number, number> = { 1: 123, 2: 124 };

/** Selection of a preset → the model that applies it. The order matters. */
const TAKERS: readonly (readonly [choice: keyof SetInfo, ...taker: Operation])[] = [
  ['formation', 'FormationModel', 'setEquippedId'],
  ['sword', 'MountModel', 'setEquippedUid'],
  ['spirit', 'SpiritModel', 'setEquippedUid'],
  ['artifact', 'ArtifactModel', 'setEquipedMap'],
  ['valhalla', 'ValhallaModel', 'setValhallaPlan'],
  ['bloodline', 'BloodlineModel', 'setWearUid'],
  ['elf', 'ElfModel', 'setElfMap'],
  ['elfPlan', 'ElfModel', 'setElfPlan'],
  ['fate', 'FateModel', 'setPlan'],
  ['orb', 'ArtifactModel', 'setOrbEquipedMap'],
];

/** Presets: complete sets of equipment and selections, between which the player can switch. */
export class PresetModel extends BaseSystem {
  GetCurPlan(): number {
    return GameModules.EquipModel.getPresetIdx();
  }

  GetPlanName(plan: number): string {
    // An empty name counts as none and gives the default, numbered from 1: plan 0 passes 1.
    return GameModules.EquipModel.info.planNames[plan] || say('方案{0}', plan + 1);
  }

  IsPlanUnlock(plan: number): boolean {
    // Plan 0 has no entry and is open from the start; plan 1 depends on system 123.
    return !PLAN_SYSTEMS[plan] || GameModules.UnlockSystem.isSystemUnlock(PLAN_SYSTEMS[plan]);
  }

  GetSetInfoByPlan(plan: number): SetInfo | undefined {
    return GameModules.EquipModel.getSetInfoMap()[plan];
  }

  /** Selections of a preset. Those that the player has never made come from the current preset. */
  getEffectiveSet(plan: number): SetInfo | undefined {
    const chosen = this.GetSetInfoByPlan(plan);
    // The later spread wins. With {sword: 3, spirit: 5} in the current preset and {sword: 7} here,
    // the result is {sword: 7, spirit: 5}. A preset without a stored set gives undefined instead.
    return chosen && { ...this.GetSetInfoByPlan(this.GetCurPlan()), ...chosen };
  }

  /** Id of a game mode in the table of presets; 0 if it has no preset of its own. */
  GetBattleId(system: number): number {
    // If several rows name the system, the last one counts.
    return records(GameModules.Config.RaidPresetConfig).findLast((mode) => mode.system === system)?.id ?? 0;
  }

  /** The preset that is used in a game mode. */
  GetBattleUsePlan(presetId: number): number {
    return GameModules.EquipModel.info.battlePlans[presetId] ?? 0;
  }

  // ---- requests

  sendChangeMainPlan(plan: number): void {
    this.ask(RequestId.changeMainPlan, { index: plan }, null, ({ index, setInfo }) => {
      // Comes first, because GetCurPlan reads this index and the listeners called below compare
      // their plan with it.
      GameModules.EquipModel.setPresetIdx(index);
      // Without a set in the reply, the stored one stays and the models are not given new
      // selections.
      if (setInfo) {
        GameModules.EquipModel.getSetInfoMap()[index] = setInfo;
        for (const [choice, ...taker] of TAKERS) GameModules.call(...taker, setInfo[choice]);
      }
      // The event below updates all attributes.
      GameModules.CuriosModel?.countAgain();
      const bus = MessageCenter.ins();
      // Dispatched after the models have taken their selections, since listeners such as
      // PresetSwitchPanel compute from them.
      for (const event of [
        MessageDef.EQUIP_INFO_UPDATE,
        MessageDef.CLOSE_EQUIP_REPLACE_VIEW,
        MessageDef.SHOW_EQUIP_WAITING,
        MessageDef.PRESET_VIEW_UPDATE,
        MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW,
        MessageDef.ATTR_CHANGE,
      ])
        bus.dispatch(event);
    });
  }

  sendChangeBattlePlan(presetId: number, plan: number): void {
    this.Rpc(RequestId.changeBattlePlan, { presetId, plan }, () => {
      GameModules.EquipModel.info.battlePlans[presetId] = plan;
      dispatch(MessageDef.PRESET_VIEW_UPDATE);
    });
  }

  sendPlanRename(name: string): void {
    this.ask(RequestId.planRename, { name }, null, (reply) => {
      // The request carries no plan number; the reply tells which plan was renamed.
      GameModules.EquipModel.info.planNames[reply.plan] = reply.name;
      dispatch(MessageDef.PRESET_VIEW_UPDATE);
    });
  }

  // ---- store the player's changes in the active preset

  private choose(change: Partial<SetInfo>): void {
    const { EquipModel, FateModel, ValhallaModel } = GameModules;
    const plan = this.GetCurPlan();
    // The server may have sent nothing about this preset.
    const fate = Math.max(0, FateModel?.nowPlanId ?? 0);
    const valhalla = Math.max(0, ValhallaModel?.GetCurrentPlanId() ?? 0);
    // Later parts win: the defaults for fate and valhalla fill gaps, stored choices override them,
    // and the change overrides both. The set is replaced by a new object, so references fetched
    // earlier keep the old values.
    EquipModel.getSetInfoMap()[plan] = { fate, valhalla, ...this.GetSetInfoByPlan(plan), ...change };
  }

  SetPresetFormation = (formation: number): void => this.choose({ formation });
  SetPresetMount = (sword: number): void => this.choose({ sword });
  SetPresetSpirit = (spirit: number): void => this.choose({ spirit });
  SetPresetFate = (fate: number): void => this.choose({ fate });
  SetPresetBloodline = (bloodline: number): void => this.choose({ bloodline });
  /**
   * Replaces the whole map, so the caller must pass the unchanged entries too.
   */
  SetPresetElf = (elf: Record<number, number>): void => this.choose({ elf });
  SetPresetElfPlan = (elfPlan: number): void => this.choose({ elfPlan });
  SetPresetValhalla = (valhalla: number): void => this.choose({ valhalla });
  SetPresetArtifact = (artifact: Record<number, number>): void => this.choose({ artifact });

  // ---- usage by presets

  private isChosen(test: (set: SetInfo) => boolean, except?: number): boolean {
    // The keys arrive as strings, hence Number(plan) before the comparison with except.
    const sets = Object.entries(GameModules.EquipModel.getSetInfoMap());
    return sets.some(([plan, set]) => Number(plan) !== except && test(set));
  }

  /**
   * Looks at the stored sets, so a mount that a preset merely inherits through getEffectiveSet
   * does not count for it.
   */
  IsMountUsed = (uid: number): boolean => this.isChosen(({ sword }) => sword === uid);
  IsMountUsedExceptCurPlan = (uid: number): boolean => this.isChosen(({ sword }) => sword === uid, this.GetCurPlan());
  IsArtifactUsed = (uid: number): boolean =>
    this.isChosen(({ artifact }) => Object.values(artifact ?? {}).includes(uid));
  IsBloodLineUsed = (uid: number): boolean => this.isChosen(({ bloodline }) => bloodline === uid);

  // ---- attributes

  /** Attributes by growth system if the player used a preset. */
  getPresetModelAttr(plan: number): Record<number, Attributes> | undefined {
    const set = this.getEffectiveSet(plan);
    if (!set) return undefined;
    // Starts from the attributes the player has now. A slot for which a model returns nothing
    // keeps them, and so do slots not named below.
    const slots = GameModules.RoleModel.getModelAttr();
    const replace = (slot: number, attributes: Attributes | null | undefined) => {
      if (attributes) slots[slot] = attributes;
    };
    const {
      FormationModel,
      SpiritModel,
      MountModel,
      ArtifactModel,
      ValhallaModel,
      BloodlineModel,
      CuriosModel,
      FateModel,
    } = GameModules;
    replace(1, GameModules.EquipModel.getPresetAttr(plan));
    const wings = FormationModel?.formationInfo;
    // Undefined, 0 and negative ids mean no choice, so idOr(0, 21001) gives 21001.
    const idOr = (id: number | undefined, worn: number) => (id && id > 0 ? id : worn);
    if (wings)
      replace(3, FormationModel.getAttrByInfo({ ...wings, equippedId: idOr(set.formation, wings.equippedId) }));
    replace(2, MountModel?.GetAttrByUid(set.sword));
    const spirit = SpiritModel?.GetInfo();
    if (spirit) replace(9, SpiritModel.GetAttrByInfo({ ...spirit, id: idOr(set.spirit, spirit.id) }));
    if (ArtifactModel) {
      // Keeps the slots but swaps their orbs. With slots 1 and 2 and the choice {1: 40}, the ids
      // become 40 and -1.
      const orbs = (ArtifactModel.orbs?.orbInfo?.slotData ?? []).map((slot) => ({
        ...slot,
        orbId: set.orb?.[slot.index] ?? -1,
      }));
      const worn: Attributes = ArtifactModel.getArtifactAttr(set.artifact?.[1], set.artifact?.[2]);
      replace(8, GameUtil.attrAddition(worn, ArtifactModel.orbs?.getOrbAttrMap(orbs) ?? {}));
    }
    replace(13, ValhallaModel?.getPlanDataAttr(ValhallaModel.GetPlanById(set.valhalla)));
    replace(14, BloodlineModel?.getAttrByUid(set.bloodline));
    replace(
      15,
      CuriosModel?.getCuriosAttrMap((task: number) => curiosProgress(task, set)),
    );
    const fate = FateModel?.getFateInfoByPlanId(set.fate);
    if (fate) replace(11, registry.get('FateModel')?.getAttrsBySkillInfos(fate.skills, GameModules.RoleModel.kungfuId));
    return slots;
  }

  /** Total attributes of a preset, including increased ones. */
  getPlanAttr(plan: number): Attributes {
    const { RoleModel: role } = GameModules;
    const slots = Object.values(this.getPresetModelAttr(plan) ?? {});
    // attrModify runs once, on the finished sum. Without a stored set there are no slots, and the
    // sum is just the empty attribute list.
    return role.attrModify(slots.reduce((sum, part) => addAttributes(sum, part), role.getEmptyAttrList()));
  }
}
