import { GameModules } from '../../../core/modules/GameModules';
import { Ease, ItemRenderer, Tween } from '../../../engine';

/** Two opponents in the bracket. */
export interface Pairing {
  index: number;
  /** The record of the fight, if it has ended. */
  recordId?: string;
  isBattle: boolean;
}

export interface TopArenaPreBtn extends TopArenaPreBtnSkin {}
/** Button between two opponents: shows whether their fight is pending or running, or replays it. */
export class TopArenaPreBtn extends ItemRenderer<Pairing | null> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnCallBack.addClickEvent(() => {
      if (this.data?.recordId) GameModules.TopArenaModel.sendPlayBacks(this.data.recordId, true);
    });
  }

  protected override dataChanged(): void {
    const { data } = this;
    this.currentState = data ? (data.recordId ? 'callBack' : 'pk') : 'empty';
    this.imgPk.visible = !data?.isBattle;
    this.pkSpine.visible = !!data?.isBattle;
    Tween.removeTweens(this.pkSpine);
    if (data?.isBattle) this.beat();
  }

  /** Pulsing animation during a fight. */
  private beat(): void {
    const to = (size: number) => ({ scaleX: size, scaleY: size });
    Tween.get(this.pkSpine, { loop: true }).set(to(0.8)).to(to(1.15), 260, Ease.backOut).to(to(0.8), 340);
  }

  protected override detached(): void {
    super.detached();
    Tween.removeTweens(this.pkSpine);
  }
}
