/*
 * Moves the player's figure over the board in hops and leaves footprints on the way. `appear`
 * builds the figure and puts it on its tile, then `walk` hops from place to place and reports each
 * landing. Position and jump are separate: `whoGr` travels across the board, while `bodyGr` inside
 * the motion only rises, falls and turns.
 */
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { ObjectPool } from '../../core/pool/ObjectPool';
import type { XY } from '../../core/random/MathUtils';
import { TimerManager } from '../../core/timers/TimerManager';
import { Component, Ease, Tween } from '../../engine';
import { RoleShowSpine } from '../../ui/spine';

const [STANDS, MOVES] = ['m_stand_1', 'm_move_1'];
const SIZE = 0.4;
/** Position of the companion. It stays near, because the board ends beside the outer tiles. */
const COMPANION = { x: -110, y: -180 };
/** Duration of a step in ms, normal and fast. */
const [STEP, QUICK_STEP] = [300, 70];
const HIGH = 26;
const PRINTS = 20 * GameConst.SEC_MILLI_PER_FRAME_60;

export interface BoardFigure extends BoardFigureSkin {}
/** The player's figure that hops across the board, with its footprints. */
export class BoardFigure extends Component {
  /** Footprint fashion; 0 for none. */
  footPrint = 0;
  /**
   * Read at the start of each hop, so a change takes effect with the next one.
   */
  isHurried = false;
  private figure: RoleShowSpine | undefined;
  /**
   * Kept here because the figure loads later: its callback starts whatever action is current by
   * then.
   */
  private action = STANDS;

  appear(at: XY): void {
    const looks = GameModules.FashionModel;
    const figure = new RoleShowSpine();
    this.figure = figure;
    figure.scaleX = figure.scaleY = SIZE;
    Object.assign(figure.spiriteOffset, COMPANION);
    this.bodyGr.addChild(figure);
    figure.setLoadCallBack(() => figure.setAnimtion(0, this.action, true));
    figure.setData(looks.CreteShowDataByInfo(looks.GetShowServerData()));
    this.place(at);
  }

  /**
   * Ends a running hop first, as its tween would otherwise keep moving the group away from the new
   * place.
   */
  place({ x, y }: XY): void {
    Tween.removeTweens(this.whoGr);
    Object.assign(this.whoGr, { x, y });
  }

  set isHidden(value: boolean) {
    this.whoGr.visible = !value;
  }

  /** Hops to each place in order. `landed` is called with the index of each. */
  async walk(places: readonly XY[], landed: (index: number) => void): Promise<void> {
    this.play(MOVES);
    for (const [index, place] of places.entries()) {
      await this.hop(place);
      landed(index);
    }
    this.play(STANDS);
  }

  private hop({ x, y }: XY): Promise<void> {
    const { whoGr, bodyGr, isHurried } = this;
    const time = isHurried ? QUICK_STEP : STEP;
    // Looks right only if the target is further right, so a purely vertical hop faces left.
    bodyGr.scaleX = x > whoGr.x ? 1 : -1;
    Tween.get(bodyGr, { override: true })
      .to({ y: -HIGH }, time / 2, Ease.sineOut)
      .to({ y: 0 }, time / 2, Ease.sineIn);
    // The hop ends with the travel, which lasts as long as rise and fall together: 150 + 150 of
    // 300 ms at normal speed.
    return new Promise((resolve) => {
      Tween.get(whoGr, { override: true }).to({ x, y }, time).call(resolve);
    });
  }

  private play(action: string): void {
    this.action = action;
    if (this.figure?.canPlayAnim) this.figure.setAnimtion(0, action, true);
    // Removed for every action, so standing ends the prints and walking again cannot start a
    // second timer.
    TimerManager.ins().remove(this.leavePrint, this);
    if (action !== MOVES || !this.footPrint) return;
    this.leavePrint();
    TimerManager.ins().doTimer(PRINTS, 0, this.leavePrint, this);
  }

  private leavePrint(): void {
    const print = ObjectPool.pop('FootPrint');
    this.printGr.addChild(print);
    // The print takes its direction from the body, whose negative scale means facing left.
    print.Play(this.footPrint, this.whoGr, this.bodyGr.scaleX < 0, SIZE);
  }

  protected override detached(): void {
    super.detached();
    TimerManager.ins().removeAll(this);
    this.figure?.Dispose();
    this.figure?.removeFromParent();
    this.figure = undefined;
  }
}
