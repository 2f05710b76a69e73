/*
 * Lets the player assemble a team for an errand and start it. The view stores the position of the
 * errand and the selected hero ids; the errand, its row and the heroes are read again when needed.
 * Taps, automatic selection and model updates all lead to updateUI, which first corrects the
 * selection and then redraws the success rate, conditions, places and candidates. Pressing confirm
 * checks the team again before the request is sent.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject, ItemTapEvent } from '../../../engine';
import { NamedTile, type NamedTileLook } from '../../../ui/tiles';
import { percent } from '../../../ui/values/percent';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { elementIcon, levelText } from '../heroes/cells';
import { type Condition, chanceOf, choose, conditionsOf, type Helper, isMet, Refused, refusalOf } from './choosing';
import { helpers } from './team';

const TITLE = 30036116; // 选择英灵
const LEVELS = 30107024; // 级
const UNFIT = 30036122; // 所选英灵不符合委托的要求
const HOPELESS = 30036123; // 成功率太低，再派几位英灵吧
const FULL = 30036124; // 人数已满
const CHOSEN = 30036200; // 自动选择完成
const NOBODY = -1;

const model = () => GameModules.ValhallaFormationModel;
const base = () => GameModules.Config.ValhallaFormationBaseConfig;

export interface CandidateData {
  /** Hero kind; `NOBODY` for an empty place. */
  id: number;
  rate: number;
  lv: number;
  isInDispatch: boolean;
  isSelect: boolean;
}

/**
 * Converts a hero for the tiles. An undefined isBusy counts as free.
 */
const candidate = ({ id, rate, level, isBusy = false }: Helper, isSelect: boolean): CandidateData => ({
  ...{ id, rate, lv: level },
  isInDispatch: isBusy,
  isSelect,
});

/** A candidate or an empty place, with the contribution to the success rate. */
export class ValhallaFormationDispatchItem extends NamedTile<CandidateData> {
  /**
   * The id decides between the two looks, so NOBODY, being negative, gives the tile for an empty
   * place. A busy hero is still listed, but gray and with a badge.
   */
  protected override look = ({ id, rate, lv, isInDispatch, isSelect }: CandidateData): NamedTileLook =>
    id > 0
      ? {
          id,
          level: levelText(lv),
          element: elementIcon(id),
          chosen: isSelect,
          gray: isInDispatch,
          badge: isInDispatch ? say('派遣中') : '',
          name: `+${percent(rate)}`,
        }
      : { add: true, name: say('待选') };
}

interface ConditionData {
  accept: boolean;
  element?: number;
  quality?: number;
  level?: number;
}

export interface ValhallaFormationDispatchType extends ValhallaFormationDispatchTypeSkin {}
/** Condition for the heroes of an errand. */
export class ValhallaFormationDispatchType extends ItemRenderer<ConditionData> {
  protected override dataChanged(): void {
    const { accept, element, quality, level } = this.data;
    // An element comes before a quality if both are set. A condition with just a level has no
    // picture, so the icon leaves the layout and the label shows the number.
    const picture = element
      ? ResDataPath.GetElementIcon(element)
      : quality
        ? ResDataPath.GetQualityIconBg(quality)
        : '';
    this.icon.source = picture;
    Util.setIncludeInLayoutVisible(this.icon, !!picture);
    this.nameLab.text = quality ? QualityUtil.getQualityName(quality) : level ? level + text(LEVELS) : '';
    Util.setIncludeInLayoutVisible(this.nameLab, !!this.nameLab.text);
    Util.setIncludeInLayoutVisible(this.imgCompelet, accept);
    // A condition that is met gets both the mark and the gray style.
    Util.setGray(this.content, accept);
  }
}

/**
 * Looks the ids up among the current heroes first, so ids that no longer belong to one don't help
 * to meet the condition.
 */
const isAccepted = (ids: readonly number[], condition: Condition): boolean =>
  isMet(
    condition,
    helpers().filter(({ id }) => ids.includes(id)),
  );

export interface ValhallaFormationDispatchView extends ValhallaFormationDispatchViewSkin {}
/** Selection of heroes for an errand. */
export class ValhallaFormationDispatchView extends BaseEuiView {
  /**
   * Position of the errand. NOBODY means that none was found.
   */
  private taskPos = NOBODY;
  /** Selected hero kinds, in order of selection. */
  private selectIds: number[] = [];

  static override openCheck(showTip: unknown = true): boolean {
    // An explicit false suppresses the tip; any other argument leaves it on. Without a model the
    // window can't be opened.
    return !!model()?.isUnlockFormation(showTip !== false);
  }

  /**
   * Element 0 stands for no requirement and is accepted even with an empty team.
   */
  static checkAcceptType = (ids: readonly number[], element: number): boolean =>
    element === 0 || isAccepted(ids, { element });
  static checkAcceptQuality = (ids: readonly number[], quality: number): boolean => isAccepted(ids, { quality });
  static checkAcceptLevel = (ids: readonly number[], level: number): boolean => isAccepted(ids, { level });

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddItemClick(this.heroList, ({ item }: ItemTapEvent) => this.tapHero(item as CandidateData));
    this._AddItemClick(this.memberList, ({ item }: ItemTapEvent) => this.remove((item as CandidateData).id));
    this._AddClick(this.btnAutoSet, this.chooseByItself);
    this._AddClick(this.btnConfirm, this.send);
  }

  /** Without a position, opens the first errand that has not started. */
  protected override OnOpen(pos = NOBODY): void {
    this.commonWin.Title = text(TITLE);
    this.taskPos =
      pos >= 0
        ? pos
        : (model()
            .getTaskList()
            .find(({ members }) => !members.length)?.pos ?? NOBODY);
    this.selectIds = [];
    this.observe(MessageDef.VALHALLA_FORMATION_TASK_UPDATE, this.updateUI);
    this.observe(MessageDef.VALHALLA_INFO_UPDATE, this.updateUI);
    // The tip explains why the window closes again: the updateUI call that follows finds no errand
    // and closes it.
    if (!this.errand) tip(say('所有委托都已经有人去了'));
    this.updateUI();
  }

  /** The errand with its table row, if it has not started. */
  private get errand() {
    // Evaluated on every access, so a method reads it once and works with that result. It is
    // undefined for an unknown position, a missing table row or an errand that already has
    // members.
    const task = model().getTaskDataByPos(this.taskPos);
    const row = task && GameModules.Config.ValhallaFormationTaskConfig?.[task.id];
    return task && row && !task.members.length ? { task, row } : undefined;
  }

  private updateUI(): void {
    const { errand } = this;
    // The errand has started meanwhile.
    if (!errand) {
      this.CloseSelf();
      return;
    }
    const { task, row } = errand;
    const heroes = helpers();
    // Remove heroes that no longer exist. Another errand may also allow fewer.
    this.selectIds = this.selectIds.filter((id) => heroes.some((hero) => hero.id === id)).slice(0, row.heroNum);
    // The lookup can't fail, because the selection was just reduced to heroes in this list. The
    // team keeps the order of selection.
    const team = this.selectIds.map((id) => heroes.find((hero) => hero.id === id)!);
    const rate = chanceOf(row, team);
    // Shows a copy of the task with the selected heroes as its members, so the preview doesn't
    // write the selection into the task itself.
    this.makeItem.data = {
      task: { ...task, members: this.selectIds, rate },
      canRefresh: false,
      canDispatch: false,
      successRate: rate,
    };
    const conditions = conditionsOf(row);
    Util.setIncludeInLayoutVisible(this.conditionGroup, conditions.length > 0);
    this.conditionList.updateData(conditions.map((one): ConditionData => ({ ...one, accept: isMet(one, team) })));
    const empty: CandidateData = { id: NOBODY, rate: 0, lv: 0, isInDispatch: false, isSelect: false };
    // Fills one tile for each place. With heroNum 3 and two selected heroes, the third tile is the
    // empty one.
    this.memberList.updateData(
      Array.from({ length: row.heroNum }, (_, i) => (team[i] ? candidate(team[i], false) : empty)),
    );
    // Free heroes come first, then higher contribution, quality, level and id. A busy hero with
    // the best rate therefore still stands behind every free one. The id settles ties, so the
    // order doesn't jump between redraws.
    heroes.sort(
      (a, b) =>
        Number(!!a.isBusy) - Number(!!b.isBusy) ||
        b.rate - a.rate ||
        b.quality - a.quality ||
        b.level - a.level ||
        b.id - a.id,
    );
    this.heroList.updateData(heroes.map((hero) => candidate(hero, this.selectIds.includes(hero.id))));
    Util.setIncludeInLayoutVisible(this.emptyLab, !heroes.length);
  }

  /**
   * A tap adds a hero or removes one already selected. Removal is tested before the limit, so it
   * also works with a full team. Busy heroes are ignored.
   */
  private tapHero({ id, isInDispatch }: CandidateData): void {
    const { errand, selectIds } = this;
    if (!errand || isInDispatch) return;
    if (selectIds.includes(id)) this.remove(id);
    else if (selectIds.length >= errand.row.heroNum) tip(FULL);
    else {
      // This is the same array as the field, so the redraw sees the added id.
      selectIds.push(id);
      this.updateUI();
    }
  }

  /**
   * Tapping an empty place passes NOBODY, which matches no selected id, so the selection stays the
   * same.
   */
  private remove(id: number): void {
    this.selectIds = this.selectIds.filter((one) => one !== id);
    this.updateUI();
  }

  private chooseByItself(): void {
    const { errand } = this;
    if (!errand) return;
    // Passes the current selection along and replaces it with the result.
    this.selectIds = choose(errand.row, helpers(), this.selectIds);
    tip(CHOSEN);
    this.updateUI();
  }

  private send(): void {
    const { errand, selectIds } = this;
    if (!errand) return;
    // Built from the current heroes for the check, while the request sends the ids in their order
    // of selection.
    const team = helpers().filter(({ id }) => selectIds.includes(id));
    // Without the contribution of heroes in the tables, only the server knows the probability.
    const least = base()?.taskQuality ? (base()?.minTaskSuccess ?? 0) : 0;
    const refused = refusalOf(errand.row, team, least);
    // Any reason other than Hopeless is reported as an unmet requirement. The request is sent when
    // there is no reason at all.
    if (refused) tip(refused === Refused.Hopeless ? HOPELESS : UNFIT);
    else model().sendTaskStart(errand.task.pos, selectIds);
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.btnAutoSet, 2: this.btnConfirm };
  }
}
