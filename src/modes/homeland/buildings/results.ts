/*
 * Shows the results of building upgrades in the homeland. One popup compares the yield and
 * capacity of a production building before and after its new level. Another lists decorations with
 * their old and new stars; its rows carry just an id and two star numbers, and starLines works out
 * the values from them. The texts and values are computed when a view opens or a row gets its
 * data.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { playShowcase, Showcase, type ShowcaseData } from '../../../ui/popups/showcase/Showcase';
import { starList } from '../rules';
import { rowOf } from './costs';
import { type BuildingLine, starLines } from './starTable';

const RAISED = 30107023; // {0}升级了
const YIELD = 30107053; // 产量
const PER_HOUR = 30107056; // {0}/时
const ROOM = 30107054; // 容量
const LEVEL = 30030033; // 级
/** Height of the list in px for one building and for several. */
const [ONE, SEVERAL] = [440, 760];

/** Shown when a production building has reached a new level. */
export class HomelandBuildingLvUpView extends Showcase<[id: number, level: number]> {
  protected override describe(id: number, level: number): ShowcaseData {
    const rows = GameModules.Config.HomelandBuildngResourceConfig?.[id];
    // The level passed in is the one just reached, so for level 4 the rows 3 and 4 are compared. A
    // missing row counts as 0 in both lines.
    const [before, now] = [rows?.[level - 1], rows?.[level]];
    // The configured count is multiplied by 12 for the text, so a count of 5 is shown as 60.
    const yieldOf = (row: typeof now) => text(PER_HOUR, 12 * (row?.material.count ?? 0));
    return {
      title: text(RAISED, ResDataPath.GetItemNameById(id)),
      picture: rowOf(id)?.icon,
      scale: rowOf(id)?.scale,
      name: ResDataPath.GetItemNameById(id),
      quality: rowOf(id)?.qualityId,
      note: `${level}${text(LEVEL)}`,
      lines: [
        { id: 0, val: 0, name: text(YIELD), strVal: yieldOf(before), strVal2: yieldOf(now) },
        {
          ...{ id: 0, val: 0, name: text(ROOM) },
          strVal: String(before?.materialMax ?? 0),
          strVal2: String(now?.materialMax ?? 0),
        },
      ],
    };
  }
}

export interface HomelandBuildingStarUpAttr extends HomelandBuildingStarUpAttrSkin {}
/** A value before and after the upgrade. */
export class HomelandBuildingStarUpAttr extends ItemRenderer<BuildingLine> {
  protected override dataChanged(): void {
    this.nameLab.text = this.data.name;
    this.leftLab.text = this.data.left ?? '';
    this.rightLab.text = this.data.right ?? '';
  }
}

/** The number of stars of a decoration before and after an upgrade. */
export interface StarGain {
  id: number;
  leftLv: number;
  rightLv: number;
}

export interface HomelandBuildingStarUpItem extends HomelandBuildingStarUpItemSkin {}
export class HomelandBuildingStarUpItem extends ItemRenderer<StarGain> {
  protected override dataChanged(): void {
    const { id, leftLv, rightLv } = this.data;
    this.card.data = { id, lv: -1, star: -1, lock: false };
    this.leftStars.updateData(starList(leftLv));
    this.rightStars.updateData(starList(rightLv));
    // Both star numbers are passed, so the lines get a right value as well as a left one.
    this.attrList.updateData(starLines(id, leftLv, rightLv));
  }
}

export interface HomelandBuildingStarUpView extends HomelandBuildingStarUpViewSkin {}
/** Shown when decorations have got stars. The best one comes first. */
export class HomelandBuildingStarUpView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override initUI(): void {
    this._AddClick(this.bgRect, this.CloseSelf);
  }

  protected override OnOpen(gains: readonly StarGain[] = []): void {
    // A building without a row counts as quality 0 and goes to the end.
    const quality = ({ id }: StarGain): number => rowOf(id)?.qualityId ?? 0;
    this.scroller.height = gains.length > 1 ? SEVERAL : ONE;
    // Sorts a copy, because sort works in place and the gains belong to the caller. Entries of
    // equal quality keep their order.
    this.list.updateData([...gains].sort((a, b) => quality(b) - quality(a)));
    playShowcase([this.titleSp], this.titleGr, this.scroller);
  }

  /**
   * Builds the list again from the gains passed on resuming; without them it becomes empty.
   */
  protected override OnResume(gains: readonly StarGain[] = []): void {
    this.OnOpen(gains);
  }
}
