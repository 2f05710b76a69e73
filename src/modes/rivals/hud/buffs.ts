/*
 * Draws the active effects as icons for the status bar and as a list with descriptions. Both kinds
 * of row take their look from the configuration by effId and share countDown for the time. When a
 * countdown ends, a message makes the status bar and an open detail panel read the effects from
 * the room model again; the rows themselves remove nothing from the lists.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type DisplayObject, parseMarkup } from '../../../engine';
import { CountDownLabel } from '../../../ui/progress';
import { RivalEffect } from '../constants';

interface Effect {
  /** Key of `CrossRivalEffectConfig`. */
  effId: number;
  /** End in ms, number of charges for `RivalEffect.Explode`, or 0 for unlimited effects. */
  time: number;
  callback?: () => void;
}

const [GOOD, GOOD_EDGE] = [0xd6f2ff, 0x324879];
const [BAD, BAD_EDGE] = [0xfdd0d1, 0x8b1617];
const rowOf = (id: number) => GameModules.Config.CrossRivalEffectConfig?.[id];

/** Shows the remaining time of an effect. */
function countDown(label: CountDownLabel, { effId, time, callback }: Effect): void {
  // For Explode, time is a number of charges and must not be read as an end time; 0 would be an
  // end long past.
  label.visible = time > 0 && effId !== RivalEffect.Explode;
  if (!label.visible) return;
  label.SetEndTime(time / 1000, CountDownLabel.TIMETEXT_TYPE_ONLYSS);
  // The effect's own callback runs before the message, so whatever it changes is in place when the
  // lists are read again.
  label.SetCallbackFunc(() => {
    label.visible = false;
    callback?.();
    dispatch(MessageDef.CROSS_RIVAL_BUFF_UPDATE);
  });
}

export interface CrossRivalBuffItem extends CrossRivalBuffItemSkin {}
export class CrossRivalBuffItem extends ItemRenderer<Effect> {
  protected override dataChanged(): void {
    const row = rowOf(this.data.effId);
    // Without a row, icon and colours stay as they were, but the countdown is still set.
    if (row) {
      const isGood = row.color === 1;
      this.iconImg.source = row.res;
      this.timeLab.textColor = isGood ? GOOD : BAD;
      this.timeLab.SetStrokeColor(isGood ? GOOD_EDGE : BAD_EDGE);
    }
    countDown(this.timeLab, this.data);
  }
}

export interface CrossRivalBuffDetailItem extends CrossRivalBuffDetailItemSkin {}
export class CrossRivalBuffDetailItem extends ItemRenderer<Effect> {
  protected override dataChanged(): void {
    const { effId, time } = this.data;
    const row = rowOf(effId);
    this.iconImg.source = row?.res ?? '';
    // Charges appear behind the name, as countDown hides the label for them: a time of 3 adds ×3.
    this.nameLab.text = text(row?.name ?? 0) + (effId === RivalEffect.Explode ? ` ×${time}` : '');
    this.descLab.textFlow = parseMarkup(text(row?.desc ?? 0));
    countDown(this.timeLab, this.data);
  }
}

export interface CrossRivalBuffDetailShowPanel extends CrossRivalBuffDetailShowPanelSkin {}
/** List of the active effects with their descriptions. */
export class CrossRivalBuffDetailShowPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.groupContent;
    this._AddClick(this.groupAll, this.CloseSelf);
  }

  protected override OnOpen(target?: DisplayObject): void {
    this.observe(MessageDef.CROSS_RIVAL_SELF_INFO_UPDATE, () => this.updateUI());
    this.observe(MessageDef.CROSS_RIVAL_BUFF_UPDATE, () => this.updateUI());
    this.updateUI();
    // Without a target that has a parent, the content keeps the place it already has.
    if (!target?.parent) return;
    this.atEachSize(() => {
      // Converts the middle of the target's left edge through global coordinates into the parent's
      // system, then adds half the height. Without scaling, the content is thus placed at the
      // target's lower left corner: a height of 60 gives 30 + 30.
      const at = target.localToGlobal(0, target.height / 2);
      const { x, y } = this.groupContent.parent!.globalToLocal(at.x, at.y);
      Object.assign(this.groupContent, { x, y: y + target.height / 2 });
    });
  }

  private updateUI(): void {
    const effects = GameModules.CrossRivalRoomModel.GetCurEffectData();
    this.list.updateData(effects);
    this.emptyLab.visible = !effects.length;
  }
}
