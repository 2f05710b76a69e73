import { GameModules } from '../../core/modules/GameModules';
import { Component, Tween } from '../../engine';
import { playOnce } from '../../ui/spine';

const [WHITE, GREY] = [0xffffff, 0x8f8a94];
const CLICK_SOUND = 'effect_temple_mlgb_click_mp3';

export interface SearchTreasureBlock extends SearchTreasureBlockSkin {}
/** A block with the picture of a treasure. The same object is used on the board, next to it and in the queue. */
export class SearchTreasureBlock extends Component {
  id = 0;
  private _isActive = false;

  initEvent(): void {
    this.tintGr.addClickEvent(this.onBlockClick, this);
  }

  setId(id: number): void {
    this.id = id;
  }

  setType(face: number): void {
    this.blockImg.source = `mlgb_bm_cardface_${face}_png`;
  }

  get isActive(): boolean {
    return this._isActive;
  }
  set isActive(value: boolean) {
    this._isActive = value;
    this.tintGr.tint = value ? WHITE : GREY;
    this.tintGr.touchEnabled = value;
  }

  setActive(value: boolean): void {
    this.isActive = value;
  }

  upDateIsActive(): void {
    this.isActive = GameModules.SearchTreasureModel.data?.mainBlocks[this.id]?.coverByNum === 0;
  }

  onBlockClick(): void {
    GameModules.SoundManager?.PlayEffect(CLICK_SOUND);
    GameModules.SearchTreasureModel.handleBlockClick(this.id);
  }

  /** Plays the removal animation. The block can be removed afterwards. */
  async burst(): Promise<void> {
    await new Promise<void>((done) => {
      Tween.get(this.tintGr, { override: true }).to({ scaleX: 0, scaleY: 0 }, 100).call(done);
    });
    await playOnce(this.spEff);
  }
}
