import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, type ItemTapEvent, parseMarkup } from '../../engine';
import { openDropDown } from '../../ui/popups/lists/dropDown';
import { ClimbingTowerPopupList } from '../../ui/popups/lists/PopupList';
import { askInTurn } from '../../ui/popups/warn/questions';
import { GameUtil } from '../../ui/values/GameUtil';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import type { TowerSkill } from './tables';

const FROM_FLOOR = 30035409; // {0}层
const CHOICES = 30035412; // 还可选择{0}次
const CHOOSE = 30035417; // 选择技能
const REPLACE = 30035418; // 替换技能
const AUTO_ABOUT = 30035421; // 宝塔会按次序替你选择技能，没有喜好的便选品质最高的
const AUTO = 30035422; // 自动选择
const NTH = 30035423; // 第{0}喜好
const NONE = 30030121; // 任意属性
const GIVE_UP = 30032741; // 放弃这次选择吗？
const PLACES = 5;
/** Rate attributes are displayed with the name of the attribute that they increase. */
const [FIRST_RATE, LAST_RATE, RATES] = [51, 54, 50];

interface SkillCell extends Partial<TowerSkill> {
  state: 'normal' | 'lock' | 'empty';
  level?: number;
  dec: string;
  /** The player already has this skill, so it would be upgraded. */
  canUp?: boolean;
}

const nameOf = (attr = 0): string => text(GameModules.Config.AttrConfig?.[attr]?.name ?? 0);

/** Formats a skill's effect: "生命  +8%". */
function describe({ attrs = [] }: Partial<TowerSkill>): string {
  const [first] = attrs;
  return first ? `${nameOf(first.id)}  +${GameUtil.formatAttrValue(first.id, first.value)}` : '';
}

export interface ClimbingTowerSkillIconItem extends ClimbingTowerSkillIconItemSkin {}
/** A skill or an empty slot. */
export class ClimbingTowerSkillIconItem extends ItemRenderer<SkillCell> {
  protected override dataChanged(): void {
    const { state, attrs = [], level, dec, quality, canUp = false } = this.data;
    this.currentState = state;
    this.labLevel.text = level ? `Lv.${level}` : '';
    this.labDec.text = dec;
    this.imgIcon.source = attrs[0] ? `tower_skill_${attrs[0].id}` : null;
    if (quality) this.imgFrame.source = QualityUtil.getSkillQualityFrameBg(quality);
    this.upImg.visible = canUp;
    this.showSelected(false);
  }

  showSelected(isSelected: boolean): void {
    this.imgSelected.visible = isSelected;
  }
}

export interface ClimbingTowerSkillPanel extends ClimbingTowerSkillPanelSkin {}
/** The skills that the player has in this run. */
export class ClimbingTowerSkillPanel extends Component {
  private skillSoltList: SkillCell[] = [];
  private _isShowInfo = true;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.skillList.addEventListener('itemTap', (event: ItemTapEvent) => this.showInfo(event), this);
  }

  override onEnter(): void {
    super.onEnter();
    MessageCenter.ins().addListener(MessageDef.CLIMBING_TOWER_SKILL_SELECT, this.updateInfo, this);
    this.updateInfo();
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
  }

  setShowInfo(isShown: boolean): void {
    this._isShowInfo = isShown;
  }

  updateInfo(): void {
    const { ClimbingTowerModel: model, Config } = GameModules;
    const { attrCount = 0, attrCond = [] } = Config.TowerBaseConfig ?? {};
    this.skillSoltList = Array.from({ length: attrCount }, (_, i): SkillCell => {
      const state = model.getSkillSoltState(i);
      const skill = model.getSkillSoltAttrData(i);
      const dec =
        state === 'normal' ? nameOf(skill?.attrs[0]?.id) : state === 'lock' ? text(FROM_FLOOR, attrCond[i]) : '';
      return { ...skill, state, dec };
    });
    this.skillList.updateData(this.skillSoltList);
  }

  private showInfo({ itemIndex, itemRenderer }: ItemTapEvent): void {
    const skill = this.skillSoltList[itemIndex];
    if (!this._isShowInfo || !skill?.attrs?.length) return;
    openWindow('PopupTipsPanel', nameOf(skill.attrs[0].id), String(skill.level ?? ''), describe(skill), itemRenderer);
  }
}

/** Marks a cell of a list as selected. */
function mark(list: { children: readonly unknown[] }, chosen: number): void {
  for (const [i, cell] of (list.children as ClimbingTowerSkillIconItem[]).entries()) cell.showSelected(i === chosen);
}

export interface ClimbingTowerSkillSelectionMain extends ClimbingTowerSkillSelectionMainSkin {}
/** Window for choosing one of the offered skills. */
export class ClimbingTowerSkillSelectionMain extends BaseEuiView {
  private index = 0;

  private get offers(): TowerSkill[] {
    const { ClimbingTowerModel: model } = GameModules;
    return model.getOptionalSkillList().flatMap((id) => model.getSkillAttrData(id) ?? []);
  }

  protected override initUI(): void {
    this._AddItemClick(this.skillSelectList, ({ itemIndex }: ItemTapEvent) => this.choose(itemIndex));
    this._AddClick(this.cancelBtn, () =>
      askInTurn([{ text: text(GIVE_UP), key: 'ClimbingTowerGiveUpSkill' }], () =>
        GameModules.ClimbingTowerModel.sendSelectSkill(-1, -1),
      ),
    );
    this._AddClick(this.confirmBtn, this.take);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(CHOOSE);
    this.observe(MessageDef.CLIMBING_TOWER_SKILL_SELECT, this.draw);
    this.draw();
  }

  private draw(): void {
    const { ClimbingTowerModel: model } = GameModules;
    if (!this.offers.length) {
      this.CloseSelf();
      return;
    }
    this.skillSelectList.updateData(
      this.offers.map(
        (skill): SkillCell => ({
          ...skill,
          state: 'normal',
          level: 1,
          dec: nameOf(skill.attrs[0]?.id),
          canUp: model.checkHaveSkill(skill.id),
        }),
      ),
    );
    this.validateNow();
    this.countLab.text = text(CHOICES, model.getSkillCount());
    this.choose(0);
  }

  private choose(index: number): void {
    this.index = index;
    mark(this.skillSelectList, index);
    const skill = this.offers[index];
    this.skillNameLab.text = nameOf(skill?.attrs[0]?.id);
    this.skillDecLab.text = skill ? describe(skill) : '';
  }

  private take(): void {
    const { ClimbingTowerModel: model } = GameModules;
    const { index } = this;
    const skill = this.offers[index];
    if (!skill) return;
    const held = model.getIndexById(skill.id);
    if (held >= 0) model.sendSelectSkill(index, held);
    else if (model.checkEmptySlot()) model.sendSelectSkill(index, model.getSkillSlotCount());
    else openWindow('ClimbingTowerReplaceSkillPanel', (slot: number) => model.sendSelectSkill(index, slot));
  }
}

export interface ClimbingTowerReplaceSkillPanel extends ClimbingTowerReplaceSkillPanelSkin {}
/** Window for choosing the skill to be replaced, when all slots are full. */
export class ClimbingTowerReplaceSkillPanel extends BaseEuiView {
  private index = 0;
  private chosen: ((slot: number) => void) | undefined;

  protected override initUI(): void {
    this.attrPanel.setShowInfo(false);
    this._AddItemClick(this.attrPanel.skillList, ({ itemIndex }: ItemTapEvent) => this.choose(itemIndex));
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.confirmBtn, () => {
      this.chosen?.(this.index);
      this.CloseSelf();
    });
  }

  protected override OnOpen(chosen?: (slot: number) => void): void {
    this.chosen = chosen;
    this.commonWin.Title = text(REPLACE);
    this.attrPanel.updateInfo();
    this.validateNow();
    this.choose(0);
  }

  private choose(index: number): void {
    this.index = index;
    mark(this.attrPanel.skillList, index);
  }
}

export interface ClimbingTowerAutoPanel extends ClimbingTowerAutoPanelSkin {}
/** Settings of the automatic choice, with attribute priorities. */
export class ClimbingTowerAutoPanel extends BaseEuiView {
  private get boxes() {
    return [this.checkBox0, this.checkBox1, this.checkBox2, this.checkBox3, this.checkBox4];
  }

  protected override initUI(): void {
    const { ClimbingTowerModel: model } = GameModules;
    const labels = [this.indexLab0, this.indexLab1, this.indexLab2, this.indexLab3, this.indexLab4];
    for (let i = 0; i < PLACES; i++) {
      labels[i].text = text(NTH, i + 1);
      this._AddClick(this.boxes[i], () => this.onCheckBox(i));
    }
    for (const [button, auto] of [
      [this.openBtn, 1],
      [this.closeBtn, 0],
    ] as const)
      this._AddClick(button, () => {
        model.sendSetAutoSelect(auto);
        this.CloseSelf();
      });
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(AUTO);
    this.tip.textFlow = parseMarkup(text(AUTO_ABOUT));
    this.observe(MessageDef.CLIMBING_TOWER_AUTO_SKILL_SELECT, this.draw);
    this.draw();
  }

  private draw(): void {
    const { ClimbingTowerModel: model } = GameModules;
    const isOn = model.towerInfo.autoSelect === 1;
    for (const [i, box] of this.boxes.entries()) {
      const attr = model.getAutoPriority()[i];
      box.label = attr ? nameOf(attr) : text(NONE);
    }
    this.openBtn.visible = !isOn;
    this.closeBtn.visible = isOn;
  }

  /** Sets the attribute of a priority. Each attribute can be used only once. */
  private onCheckBox(place: number): void {
    const { ClimbingTowerModel: model, Config } = GameModules;
    const priority = model.getAutoPriority();
    const free = (Config.TowerBaseConfig?.selectAttr ?? []).filter(
      (id) => ![...priority].some((one, i) => one === id && i !== place),
    );
    const offered = [0, ...free];
    const label = (id: number) =>
      id >= FIRST_RATE && id <= LAST_RATE ? nameOf(id - RATES) : id ? nameOf(id) : text(NONE);
    openDropDown(this.boxes[place], {
      list: new ClimbingTowerPopupList(),
      host: this.baseGroup,
      entries: offered.map((id) => ({ str: label(id) })),
      selected: Math.max(0, offered.indexOf(priority[place])),
      choose: (index) => {
        model.sendSetAutoPriority(priority.map((id, i) => (i === place ? offered[index] : id)));
      },
    });
  }
}
