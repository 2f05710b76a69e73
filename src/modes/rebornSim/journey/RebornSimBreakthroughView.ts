/*
 * Shows whether a breakthrough succeeded, fades the matching group in and, on success, unfolds the
 * realm change with the attributes gained. The opener passes the outcome, the stage before the
 * attempt and the event id; the last two travel on as data to the attribute part, which reads
 * names and rewards from the config. Closing the window runs the opener's callback, and that is
 * how control returns to the journey.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Tween } from '../../../engine';
import { playIn } from '../../../ui/spine';
import { attrName, signed } from '../parts/attributes';
import { GainKind } from '../tables';

/**
 * Durations are counted in frames at 30 per second: 20 frames fade for about 667 ms and 8 frames
 * grow for about 267 ms.
 */
const FRAME = 1000 / 30;
const [FADE, GROW] = [20 * FRAME, 8 * FRAME];

export interface RebornSimBreakthroughView extends RebornSimBreakthroughViewSkin {}
/** Result of a breakthrough. */
export class RebornSimBreakthroughView extends BaseEuiView {
  private _win = false;
  private _stage = 1;
  private _eventId = 0;
  private confirmed: (() => void) | undefined;

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
  }

  /**
   * The stage must be the one before the attempt, because the realm reached is shown as stage + 1.
   */
  protected override OnOpen(win: boolean, stage: number, eventId: number, confirmed?: () => void): void {
    Object.assign(this, { _win: win, _stage: stage, _eventId: eventId });
    this.confirmed = confirmed;
    this.currentState = this._win ? 'success' : 'fail';
    const group = this._win ? this.success : this.fail;
    // The group starts transparent on each opening, so the fade also works when the window is
    // opened again.
    group.alpha = 0;
    Tween.get(group).to({ alpha: 1 }, FADE);
    // Only a success has a realm change to show, so a failure leaves the attribute part without
    // new data.
    if (this._win) {
      this.attrChange.data = { stage: this._stage, eventId: this._eventId };
      this.attrChange.scaleX = 0;
      Tween.get(this.attrChange).to({ scaleX: 1 }, GROW);
    }
    for (const effect of [this.sp0, this.sp1]) playIn(effect);
  }

  /**
   * The callback runs however the window is closed, not only after a tap on the background. The
   * tweens are removed first, so that none goes on changing parts of a closed window.
   */
  protected override OnClose(): void {
    for (const part of [this.success, this.fail, this.attrChange]) Tween.removeTweens(part);
    this.confirmed?.();
  }
}

export interface RebornSimAttrsChange extends RebornSimAttrsChangeSkin {}
/** Realms before and after a breakthrough, and the changed attributes. */
export class RebornSimAttrsChange extends ItemRenderer<{ stage: number; eventId: number }> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { stage, eventId } = this.data;
    const { RebornSimRealmConfig: realms, RebornSimEventConfig: events } = GameModules.Config;
    this.realmStart.text = text(realms?.[stage]?.name ?? 0);
    this.realmEnd.text = text(realms?.[stage + 1]?.name ?? 0);
    // Rewards are triples of kind, id and value. Only attribute rewards are kept, and an unknown
    // event gives an empty list.
    const gains = events?.[eventId]?.rewards.filter(([kind]) => kind === GainKind.Attribute) ?? [];
    this.attrList.updateData(gains.map(([, attrId, value]) => ({ attrId, value })));
  }
}

export interface RebornSimAttrChangeCell extends RebornSimAttrChangeCellSkin {}
export class RebornSimAttrChangeCell extends ItemRenderer<{ attrId: number; value: number }> {
  protected override dataChanged(): void {
    if (!this.data) return;
    this.nameLab.text = attrName(this.data.attrId);
    this.valueLab.text = signed(this.data.value);
  }
}
