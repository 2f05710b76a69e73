/*
 * Previews a preset with its figure, equipment, system icons, main attributes and power, and
 * switches to it on request. The field plan holds the previewed preset, which can differ from the
 * worn one; choosing from the list changes this field and redraws, while switchPlan asks the
 * server for the real change. The reply in PresetModel dispatches events, and the listeners set in
 * OnOpen redraw the affected parts. Windows of the systems open just while the worn preset is
 * shown.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { type ClassName, registry } from '../../core/modules/registry';
import { tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseView } from '../../core/view/BaseView';
import { type Button, Component, type DisplayObject } from '../../engine';
import type { PopupUnlockList2 } from '../../ui/popups/lists/PopupList';
import { RoleShowSpine, showStanding } from '../../ui/spine';
import { GameUtil } from '../../ui/values/GameUtil';
import { isOpen, openWindow, showWayTo } from '../../ui/windows';
import { keyAttributes } from '../attributes/keyAttributes';
import type { EquipListItem } from '../equip/EquipListItem';
import { EQUIP_ORDER } from '../others/card';
import { openPlanList } from './planList';
import { lookOfPlan } from './planLook';

const NAME = 30096000; // 方案
const OTHER_PLAN = 30096005; // 请先切换到这套方案
const FIGHTING = 30096004; // 正在战斗，暂时不能切换方案
const UNSETTLED = 30032737; // 正在战斗，请稍候
const NOT_YET = 30032617; // 暂未开放，敬请期待
const MOST_NAME = 5;
/** States of the loop that opens boxes. */
const [SETTLE, FIND, OPEN, EQUIP, BOSS] = [2, 4, 5, 6, 7];

const FISHING = 'FishMainPanel';
/** Button → window that it opens. */
const SYSTEMS: Record<string, ClassName> = {
  formationBtn: 'FormationMainWin',
  mountBtn: 'MountMainWin',
  fateBtn: 'FateGemPanel',
  petBtn: 'PetMainView',
  spiritBtn: 'SpiritMainView',
  artifactBtn: 'ArtifactMainWin',
  fishBtn: FISHING,
  valhallaBtn: 'ValhallaIMainWin',
  bloodlineBtn: 'BloodlineMainWin',
  curIosBtn: 'CuriosMainWin',
  elfBtn: 'ElfMainView',
};

/** Buttons of systems that are the same in all presets. They have a mark. */
const COMMON = ['fateBtn', 'petBtn', 'fishBtn', 'curIosBtn'];

export interface PresetSwitchPanel extends PresetSwitchPanelSkin {}
/** Preview of a preset: appearance and power. */
export class PresetSwitchPanel extends BaseView {
  static override readonly NAME = NAME;
  private plan = 0;
  private role: RoleShowSpine | undefined;
  /** The last opened list of presets. */
  private plans: PopupUnlockList2 | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    for (const [name, window] of Object.entries(SYSTEMS))
      this._AddClick(this.buttonOf(name), () => this.openSystem(window));
    for (const name of COMMON) {
      const mark = new Component();
      mark.skinName = 'PresetCommonMarkSkin';
      // Touch is off so that taps on the mark reach the button under it.
      Object.assign(mark, { right: 0, top: -4, touchEnabled: false, touchChildren: false });
      this.buttonOf(name).addChild(mark);
    }
    this._AddClick(this.talentBtn, () => this.openSystem('FateNewTalentPanel'));
    this._AddClick(this.buttons.lockBtn1, () => tip(NOT_YET));
    this._AddClick(this.buttons.lockBtn2, () => tip(NOT_YET));
    this.slots.forEach((slot, i) => {
      this._AddClick(slot, () => {
        // Looked up at the tap, so it follows the plan shown at that moment; tapping an empty slot
        // does nothing.
        const equip = GameModules.EquipModel.getMapEquipInfo(EQUIP_ORDER[i], this.plan);
        if (equip) openWindow('EquipDataPanel', equip);
      });
    });
    this._AddClick(this.planBtn, () => {
      // Kept because GetGuideTarget looks for an entry in this list.
      this.plans = openPlanList(this.planBtn, this, this.plan, (plan) => {
        this.plan = plan;
        this.refresh();
      });
    });
    this._AddClick(this.switchBtn, this.switchPlan);
    this._AddClick(this.renameBtn, () => {
      const { PresetModel: presets } = GameModules;
      // sendPlanRename takes no plan number, which fits because refresh shows the button just for
      // the worn preset.
      const rename = (name: string) => presets.sendPlanRename(name);
      openWindow('PresetRenameView', this.plan, presets.GetPlanName(this.plan), MOST_NAME, rename);
    });
    this._AddClick(this.detailBtn, () =>
      openWindow('ShowTotalAttrView', GameModules.PresetModel.getPlanAttr(this.plan)),
    );
  }

  protected override OnOpen(): void {
    // Each opening starts from the worn preset, whatever was previewed before.
    this.plan = GameModules.PresetModel.GetCurPlan() ?? 0;
    this.buttons.updateRoleBtn(false);
    this.buttons.setShowState(true, false);
    this.buttons.arrowBtn.visible = false;
    // Pet souls belong to no plan. Without them, two rows are enough.
    UIUtils.setIncludeInLayoutVisible(this.buttons.petSoulBtn, false);
    // A switch of presets dispatches all four events observed here, so the redrawing runs several
    // times in a row and must be repeatable.
    this.observe(MessageDef.PRESET_VIEW_UPDATE, this.refresh);
    this.observe(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW, this.refresh);
    this.observe(MessageDef.EQUIP_INFO_UPDATE, this.showEquipment);
    // Another bloodline, for example, changes only the attributes, not the appearance. So this event updates the icons too.
    this.observe(MessageDef.ATTR_CHANGE, () => {
      this.showSystems();
      this.showAttributes();
    });
    this.refresh();
  }

  protected override OnClose(): void {
    this.role?.Dispose();
    this.role?.removeFromParent();
    // Cleared so that showFigure builds a new figure at the next opening and a late load callback
    // finds nothing to animate.
    this.role = undefined;
  }

  private buttonOf(name: string): Button {
    // The cast hides a wrong name from the compiler: a key of SYSTEMS or an entry of COMMON must
    // be a button in this.buttons.
    return (this.buttons as unknown as Record<string, Button>)[name];
  }

  private get slots(): EquipListItem[] {
    // Left column first, then right. This order must match EQUIP_ORDER, since the position in this
    // list picks the type of equipment.
    return [...this.leftSlots.children, ...this.rightSlots.children] as EquipListItem[];
  }

  private refresh(): void {
    const { PresetModel: presets } = GameModules;
    const isWorn = this.plan === presets.GetCurPlan();
    this.planBtn.label = presets.GetPlanName(this.plan);
    this.switchBtn.visible = !isWorn;
    this.renameBtn.visible = isWorn;
    this.showEquipment();
    this.showFigure();
    this.showSystems();
    this.showAttributes();
  }

  private showEquipment(): void {
    this.slots.forEach((slot, i) => {
      const equip = GameModules.EquipModel.getMapEquipInfo(EQUIP_ORDER[i], this.plan);
      if (equip) slot.setData(equip, true);
      else slot.SetEmpty(EQUIP_ORDER[i]);
    });
  }

  private showFigure(): void {
    const { FashionModel: looks } = GameModules;
    const info = lookOfPlan(this.plan);
    const pet = looks.getShowPetIdPlayer(info);
    this.currentState = pet > 0 ? 'pet' : 'single';
    if (pet > 0) showStanding(this.pet, looks.getPetOrPetSoulShowRes(pet, looks.getPetSoulIdByShowInfo(info)));
    const isGoose = looks.getShowInfoSuit(info).suitId === GameConst.GOOSE_SP_SUIT_ID;
    // Created once and reused by later refreshes, which just load new data into it.
    if (!this.role) {
      this.role = new RoleShowSpine();
      // Beside the head, there is room for the companion between the figure and the slots.
      Object.assign(this.role.spiriteOffset, { x: -84, y: -230 });
      this.roleGroup.addChild(this.role);
    }
    // Set before setData, which can start the loading. The panel may be closed by the time it
    // ends, hence the optional access.
    this.role.setLoadCallBack(() => this.role?.setAnimtion(0, isGoose ? 'm_stand_back_1' : 'm_stand_1', true));
    this.role.setData(looks.CreteShowDataByInfo(info));
  }

  private showSystems(): void {
    // The effective set, so a system not yet chosen for this preset shows the icon from the
    // current one, in line with the predicted power.
    const set = GameModules.PresetModel.getEffectiveSet(this.plan);
    for (const [name, window] of Object.entries(SYSTEMS)) showWayTo(this.buttonOf(name), window);
    this.talentBtn.visible = !!registry.get('FateNewTalentPanel')?.openCheck(false);
    registry.get('FormationIconRule')?.setIcon?.(this.buttonOf('formationBtn'), set?.formation ?? -1);
    registry.get('SpiritIconRule')?.setIcon?.(this.buttonOf('spiritBtn'), set?.spirit ?? -1);
    registry.get('MountIconRule')?.setIcon?.(this.buttonOf('mountBtn'), set?.sword ?? 0);
    registry.get('ArtifactIconRule')?.setIcon?.(this.buttonOf('artifactBtn'), set?.artifact?.[1]);
    registry.get('BloodlineIconRule')?.setIcon?.(this.buttonOf('bloodlineBtn'), set?.bloodline ?? 0);
    // Pets are shared by the presets, so this icon does not depend on plan.
    registry.get('PetIconRule')?.setIcon?.(this.buttonOf('petBtn'), GameModules.PetModel?.getPetEquips()[0]);
  }

  private showAttributes(): void {
    const attributes = GameModules.PresetModel.getPlanAttr(this.plan);
    this.attrList.updateData(keyAttributes(attributes));
    this.powerCell.setValue(GameUtil.calPowerByAttr(attributes));
  }

  private openSystem(window: ClassName): void {
    // Applies to the shared systems too: while another preset is previewed, their buttons give
    // just this tip.
    if (this.plan !== GameModules.PresetModel.GetCurPlan()) tip(OTHER_PLAN);
    // Return to the fishing place.
    else if (window === FISHING) registry.get('FishIconRule')?.tapExecute();
    else openWindow(window);
  }

  private switchPlan(): void {
    const { BoxLayerModel: box, PresetModel: presets } = GameModules;
    const automation = registry.get('OpenBoxAutoSettingModel');
    const isBusy = isOpen('EquipReplaceView') || isOpen('EquipMatrixView') || box.isInState(FIND, OPEN, BOSS);
    // Unhandled equipment blocks the switch unless boxes open by themselves. With two pieces in
    // openEquipList and automation off, the player gets UNSETTLED; with it on and no blocking
    // state, the request goes out.
    const isWaiting = !automation?.isOpen && (box.openEquipList.length > 0 || box.isOpen);
    // Tested first, so an open EquipReplaceView gives this message even if equipment is waiting as
    // well.
    if (isBusy) tip(FIGHTING);
    else if (box.isInState(EQUIP, SETTLE) || isWaiting) tip(UNSETTLED);
    else presets.sendChangeMainPlan(this.plan);
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    // The second entry can be pointed at only while the list is on the stage; otherwise the guide
    // gets undefined for 2.
    const second = this.plans?.stage ? this.plans.popupList.getElementAt(1) : undefined;
    return { 1: this.planBtn, 2: second, 3: this.switchBtn, 4: this.renameBtn };
  }
}
