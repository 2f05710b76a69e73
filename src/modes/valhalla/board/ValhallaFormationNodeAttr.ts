/*
 * Shows one line of a knot's description and chooses its skin state from the kind of line. New
 * data goes to one of three show methods, which all set the labels through write, and afterwards
 * the highlight for the change is played. Taps are handled apart from this: only entry lines
 * react, and the window they open depends on whether the line has an entry.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Ease, Tween } from '../../../engine';
import { percent } from '../../../ui/values/percent';
import { openWindow } from '../../../ui/windows';
import { KnotLine, type KnotLineData } from '../boards/describe';

const HAS_EXTRA = 30036150; // 强脉加成
const NO_EXTRA = 30036151; // 强脉，洗练可得
const TOO_LOW = 30036182; // 史诗品质起可有强脉
const MUST = 30036180; // 史诗品质起必带词条
const OTHER = 30036181; // 几率词条
/** Kind of change that a line highlights. */
enum Shine {
  Drawn = 1,
  Has = 2,
  Lost = 3,
}
const [GAIN, LOSS] = [0xffe08a, 0xd98a7c];
const FADES = 600;

export interface ValhallaFormationNodeAttr extends ValhallaFormationNodeAttrSkin {}
/** A property of a knot: its share, the additional share, or an entry (possibly empty). Tapping an entry shows its details. */
export class ValhallaFormationNodeAttr extends ItemRenderer<KnotLineData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(this.tell, this);
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data) return;
    if (data.attrType === KnotLine.Base) this.showBase(data);
    else if (data.attrType === KnotLine.Extra) this.showExtra(data);
    else this.showEntry(data);
    this.playShine(data.shine ?? 0);
  }

  private write(state: string, value: string, tip: string): void {
    this.currentState = state;
    this.valueLab.text = value;
    this.tipLab.text = tip;
    Util.setIncludeInLayoutVisible(this.valueLab, !!value);
  }

  /**
   * Without an Interval, the empty default keeps the destructuring from throwing.
   */
  private showBase({ baseValue, Interval: [least, most] = [] }: KnotLineData): void {
    this.write('normal', percent(baseValue), `(${percent(least)} - ${percent(most)})`);
  }

  private showExtra({ quality, isExtra, extraValue }: KnotLineData): void {
    // With an extraQuality of 4, a knot of quality 3 gets the hint without a value, and one of
    // quality 4 shows its extra share. A missing config counts as 0.
    if (quality < (GameModules.Config.ValhallaFormationBaseConfig?.extraQuality ?? 0))
      this.write('extra1', '', text(TOO_LOW));
    else this.write(isExtra ? 'extra2' : 'extra1', percent(extraValue), text(isExtra ? HAS_EXTRA : NO_EXTRA));
  }

  private showEntry({ hasSpecial, entryName = '', must }: KnotLineData): void {
    if (hasSpecial) this.write('special2', entryName, '');
    else this.write('special1', '', text(must ? MUST : OTHER));
    // An entry without a name gets no help button, although hasSpecial has already put the line
    // into 'special2'.
    this.btnSpecialHelp.visible = !!hasSpecial && !!entryName;
  }

  private playShine(shine: number): void {
    // New data can arrive in the middle of a fade, so the old tween is stopped and its start
    // values are restored before another effect begins.
    Tween.removeTweens(this.shineRect);
    this.shineRect.alpha = 0;
    this.lineGroup.scaleY = 1;
    if (shine === Shine.Drawn) UIUtils.drawShutter(this.lineGroup);
    // Relies on the order of the enum: 0 and Drawn end here, while Has and Lost go on to the
    // coloured fade.
    if (shine < Shine.Has) return;
    this.shineRect.fillColor = shine === Shine.Has ? GAIN : LOSS;
    Tween.get(this.shineRect).set({ alpha: 0.9 }).to({ alpha: 0 }, FADES, Ease.sineOut);
  }

  private tell(): void {
    const { attrType, hasSpecial, formationId, nodeId, isTemp } = this.data;
    if (attrType !== KnotLine.Entry) return;
    if (!hasSpecial) {
      openWindow('ValhallaFormationSkillShowView');
      return;
    }
    const model = GameModules.ValhallaFormationModel;
    // For a temporary line the knot is looked up by formation alone, so nodeId plays no part.
    const knot = isTemp ? model.getNodeDataByFormationId(formationId) : model.getNodeData(formationId, nodeId);
    openWindow(
      'ValhallaFormationCurEntriesShow',
      this,
      (knot?.entries ?? []).map(({ id }) => id),
    );
  }
}
