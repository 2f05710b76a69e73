import { GameConst } from '../../../core/constants/GameConst';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type DisplayObject, parseMarkup, Tween } from '../../../engine';
import type { SkillItemData } from '../../skills/kinds';
import { playIn, type SkeletonAnimation, showSubject } from '../../spine';
import { type AttrStepData, AttrStepItem } from '../../values/AttrStepItem';
import { QualityUtil } from '../../values/QualityUtil';
import { AttrItem } from '../cells/AttrItem';

/** Content of a showcase. Missing parts take no space. */
export interface ShowcaseData {
  title: string;
  /** Appearance id or file of the figure, or a component such as `mountFigure`; `picture` is the alternative. */
  figure?: number | string | DisplayObject;
  /** Animation of the figure, if not the idle one. */
  action?: string;
  picture?: string;
  scale?: number;
  name?: string;
  quality?: number;
  /** Small icon beside the name, such as the element. */
  mark?: string;
  /** Number of stars beside the name. */
  stars?: number;
  /** Text below the name, such as the level. */
  note?: string;
  /** Description of a skill, with rich text markup. */
  desc?: string;
  skills?: SkillItemData[];
  /** Attributes, or their increase. */
  lines?: AttrStepData[];
  /** Called by the share button. */
  share?: () => void;
}

const FRAME = GameConst.SEC_MILLI_PER_FRAME;
const [FIRST, SECOND, FADE] = [8 * FRAME, 14 * FRAME, 6 * FRAME];

/** Delay in ms before the first skill appears, and between skills. */
const [SKILLS_WAIT, SKILL_DELAY] = [400, 150];

/** Plays the title effects, then shows the groups one after another. */
export function playShowcase(titles: readonly SkeletonAnimation[], ...groups: DisplayObject[]): void {
  for (const title of titles) playIn(title);
  for (const [i, group] of groups.entries())
    Tween.get(group, { override: true })
      .set({ alpha: 0.05 })
      .wait(i ? SECOND : FIRST)
      .to({ alpha: 1 }, FADE);
}

export interface Showcase extends ShowcaseSkin {}

/** Presents a rare new possession or an upgrade. A tap anywhere closes it. */
export abstract class Showcase<Args extends unknown[] = unknown[]> extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  private share: (() => void) | undefined;

  /** Return undefined to close the window, if there is nothing to show. */
  protected abstract describe(...args: Args): ShowcaseData | undefined;

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
    this._AddClick(this.shareBtn, () => this.share?.());
  }

  protected override OnOpen(...args: Args): void {
    const data = this.describe(...args);
    if (!data) {
      this.CloseSelf();
      return;
    }
    this.show(data);
    playShowcase([this.titleSp], this.subjectGroup, this.panelGroup);
  }

  protected override OnResume(...args: Args): void {
    this.OnOpen(...args);
  }

  protected show(data: ShowcaseData): void {
    const { title, figure, action, picture = '', scale = 1, name = '', quality = 0, mark = '', stars = 0 } = data;
    const { note = '', desc = '', skills = [], lines = [] } = data;
    const shows = Util.setIncludeInLayoutVisible;
    this.titleLab.text = title;
    this.share = data.share;
    this.shareBtn.visible = !!data.share;
    const subject = showSubject(this.figure, figure, action);
    subject.scaleX = subject.scaleY = this.icon.scaleX = this.icon.scaleY = scale;
    this.icon.source = picture;
    this.nameLab.text = name;
    if (quality) QualityUtil.setLabelQualityStyle(this.nameLab, quality);
    this.qualityImg.source = quality ? ResDataPath.GetQualityIconBg(quality) : '';
    shows(this.qualityImg, quality > 0);
    this.markImg.source = mark;
    shows(this.markImg, !!mark);
    this.starRow.star = stars;
    shows(this.starRow, stars > 0);
    this.noteLab.textFlow = parseMarkup(note);
    shows(this.noteLab, !!note);
    this.descLab.textFlow = parseMarkup(desc);
    shows(this.descLab, !!desc);
    this.skillList.updateData(skills);
    shows(this.skillList, skills.length > 0);
    const isStep = lines.some(({ val2, strVal2 }) => val2 !== undefined || strVal2 !== undefined);
    this.lineList.itemRenderer = isStep ? AttrStepItem : AttrItem;
    this.lineList.updateData(isStep ? lines : lines.map((line) => ({ ...line, isAdd: true })));
    shows(this.lineList, lines.length > 0);
    shows(this.subjectGroup, !!(figure || picture || name));
    shows(this.panelGroup, !!(desc || skills.length || lines.length));
    this.validateNow();
    this.skillList.initStartAni(SKILL_DELAY);
    Tween.get(this.skillList, { override: true })
      .wait(SKILLS_WAIT)
      .call(() => this.skillList.playStartAni());
  }
}
