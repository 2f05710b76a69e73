/*
 * Builds the windows for the elements of a board: a preview of a locked one and a list for
 * switching. Both turn the board's config rows into cell data with `elementsOf`, and the cells
 * look up the matching skills with `skillsWith`. A press in the switching list sends a request and
 * changes nothing locally. The window closes when the message about the updated element arrives.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type DisplayObject, parseMarkup } from '../../../engine';
import { valuesOf } from '../boards/rules';
import { skillsWith } from './skills';

/** Text ids. Those of the elements follow the first. */
const ELEMENT = 30020191;
const NO_ELEMENT = 30036217; // 无
const NAMED = 30036216; // {0}系
const OPENS_AT = 30036215; // 前面各阵总等级达到{0}级后开启
const CHANGE = 30036130; // 切换五行
const CHANGES = 30036176; // 切换五行后，技能节点会换成对应的技能，随时可以换回

const model = () => GameModules.ValhallaFormationModel;
/**
 * The board number is copied into each row, because a cell receives just its own row and needs the
 * board for its skills and its request.
 */
const elementsOf = (formation: number): ElementData[] =>
  valuesOf(GameModules.Config.ValhallaFormationConfig?.[formation]).map(({ type, introduce }) => ({
    formation,
    type,
    introduce,
  }));

interface ElementData {
  formation: number;
  type: number;
  introduce: number;
}

export interface ValhallaFormationSkillGroupInfoCell extends ValhallaFormationSkillGroupInfoCellSkin {}
/** Skills of a board with a certain element. */
export class ValhallaFormationSkillGroupInfoCell extends ItemRenderer<ElementData> {
  protected override dataChanged(): void {
    const { formation, type } = this.data;
    // Element 0 has its own text; others are counted from `ELEMENT`, so type 3 reads text
    // 30020194.
    this.nameLab.text = text(NAMED, text(type ? ELEMENT + type : NO_ELEMENT));
    this.skillList.updateData(skillsWith(formation, type));
  }
}

export interface ValhallaFormationSkillGroupInfo extends ValhallaFormationSkillGroupInfoSkin {}
/** Preview of a locked board, with its unlock condition. */
export class ValhallaFormationSkillGroupInfo extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override OnOpen(formation: number): void {
    const base = GameModules.Config.ValhallaFormationBaseConfig;
    const level = base?.formationUnlock[formation];
    this.commonWin.Title = text(base?.formationName[formation] ?? 0);
    // An unlock level that is missing or 0 leaves the tip blank and hides it on the next line.
    this.labTip.text = level ? text(OPENS_AT, level) : '';
    Util.setIncludeInLayoutVisible(this.labTip, !!level);
    this.list.updateData(elementsOf(formation));
  }
}

export interface ValhallaFormationElementChangeCell extends ValhallaFormationElementChangeCellSkin {}
/** An element that can be selected for a board. */
export class ValhallaFormationElementChangeCell extends ItemRenderer<ElementData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnChange.addClickEvent(() => {
      // The row is read at the press, since this handler is added once while the cell may later
      // show another row.
      const { formation, type } = this.data;
      model().sendFormationSwitchElement(formation, type);
    });
  }

  protected override dataChanged(): void {
    const { formation, type, introduce } = this.data;
    const isNow = model().getFormationElement(formation) === type;
    this.imgGg.source = `hk_lz_sxqh_banner${type}_png`;
    // Type 0 takes title picture 6, although its banner above is numbered 0.
    this.imgTitle.source = `hk_lz_txt_bt${type || 6}_png`;
    this.labTip.textFlow = parseMarkup(text(introduce));
    // The element in use shows the mark in place of the button, so it cannot be requested again.
    this.btnChange.visible = !isNow;
    this.imgSelect.visible = isNow;
    this.skillList.updateData(skillsWith(formation, type));
  }
}

export interface ValhallaFormationElementChangeView extends ValhallaFormationElementChangeViewSkin {}
/** Changes the element of a board, and with it the skills. */
export class ValhallaFormationElementChangeView extends BaseEuiView {
  static override openCheck(showTip: unknown = true): boolean {
    // Tips are turned off by a literal `false` alone; 0 or null still count as true.
    return model().isUnlockFormation(showTip !== false);
  }

  protected override OnOpen(formation = 1): void {
    this.observe(MessageDef.VALHALLA_FORMATION_ELEMENT_UPDATE, this.CloseSelf);
    this.commonWin.Title = text(CHANGE);
    this.labTip.text = text(CHANGES);
    this.list.updateData(elementsOf(formation));
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    const [first, second] = this.list.children as ValhallaFormationElementChangeCell[];
    // Keys are guide steps: the first skill of the first cell, then the button of the second. With
    // fewer cells the value is undefined.
    return { 1: first?.skillList.children[0], 2: second?.btnChange };
  }
}
