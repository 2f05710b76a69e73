import { GameModules } from '../../../core/modules/GameModules';
import { Ease, ItemRenderer, Tween } from '../../../engine';

/** Two who meet, or have met. */
export interface Pairing {
  index: number;
  /** The record of their fight, once it is over. */
  recordId?: string;
  isBattle: boolean;
}

export interface TopArenaPreBtn extends TopArenaPreBtnSkin {}
/** Between two players: their fight is still to come, goes on, or can be seen again. */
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

  /** Blow upon blow. */
  private beat(): void {
    const to = (size: number) => ({ scaleX: size, scaleY: size });
    Tween.get(this.pkSpine, { loop: true }).set(to(0.8)).to(to(1.15), 260, Ease.backOut).to(to(0.8), 340);
  }

  protected override detached(): void {
    super.detached();
    Tween.removeTweens(this.pkSpine);
  }
}
