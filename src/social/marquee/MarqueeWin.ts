/*
 * Takes messages from the queue of MarqueeModel and lets them cross the screen on several lines at
 * constant speed. ShowNotice starts a frame timer whose callback puts at most one message per
 * frame on a free line. A tween then moves the cell and finally hands it to remove, which returns
 * it to the pool. The cell lists of the lines are the shared state: they tell when the timer can
 * stop and which cells ClearNotice has to take away.
 */
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { ObjectPool } from '../../core/pool/ObjectPool';
import { TimerManager } from '../../core/timers/TimerManager';
import { LayerManager } from '../../core/view/LayerManager';
import { Component, Tween } from '../../engine';
import { freeLine, MarqueeLine } from '../../ui/effects/MarqueeLine';
import { SpineHelper } from '../../ui/spine';
import { isOpen } from '../../ui/windows';
import { isLoveMessage } from './kinds';
import type { MarqueeCell } from './MarqueeCell';

/** Distance in px that a love message moves before its effect starts. */
const FIRST_LOOK = 100;
const EFFECT = 'sp_ui_zhujiemian_sevenpmd';
/** Windows above which love messages are not shown. */
const SERIOUS = ['DoubleTowerBattleLayer', 'IslandMapPanel', 'CrossRivalMainView', 'TeamFightBattlePanel'] as const;

export interface MarqueeWin extends MarqueeWinSkin {}
/** Messages that move across the screen from right to left. Touches pass through, except on links. */
export class MarqueeWin extends Component {
  private readonly lineList = Array.from(
    { length: GameConst.MqrqueeLineNum },
    (_, i) => new MarqueeLine<MarqueeCell>(GameConst.MarqueeStartY + i * GameConst.MqrqueeVerGap),
  );

  constructor() {
    super();
    this.percentWidth = this.percentHeight = 100;
    this.touchThrough = true;
  }

  /** Shows messages until the queue is empty. */
  ShowNotice(): void {
    LayerManager.UI_Marquee.addChild(this);
    if (!TimerManager.ins().isExists(this.run, this)) TimerManager.ins().doFrame(1, 0, this.run, this);
  }

  /**
   * Loops over a copy of each cell list, because remove shortens the list itself. The model's
   * queue is not touched here.
   */
  ClearNotice(): void {
    for (const line of this.lineList) for (const cell of [...line.cellList]) this.remove(cell, line);
    ObjectPool.clearClass('MarqueeCell');
  }

  /**
   * While blocked, messages wait in the queue and the group is hidden, but cells already on their
   * way keep moving. With an empty queue the timer still runs until the last cell has left, so
   * that the visibility keeps following the model.
   */
  private run(): void {
    const { MarqueeModel: model } = GameModules;
    this.baseGroup.visible = !model.isBlocked;
    if (!model.marqueeData.length) {
      if (this.lineList.every(({ cellList }) => !cellList.length)) TimerManager.ins().remove(this.run, this);
      return;
    }
    if (model.isBlocked) return;
    const line = freeLine(this.lineList, this.width);
    if (!line) return;
    const cell = ObjectPool.pop('MarqueeCell');
    this.baseGroup.addChild(cell);
    // The data has to be set before move, which reads it to choose the kind of movement.
    cell.setData(model.marqueeData.shift()!);
    line.cellList.push(cell);
    cell.x = this.width;
    cell.y = line.nodeY;
    this.move(cell, line);
  }

  /**
   * With a width of 720 and a cell of 200, the way is 920 px. A love message covers 100 px to x =
   * 620, starts the effect, and covers the other 820 px to x = -200, so both kinds take equally
   * long.
   */
  private move(cell: MarqueeCell, line: MarqueeLine<MarqueeCell>): void {
    const timeFor = (way: number): number => (way / GameConst.MarqueeSpeed) * 1000;
    const way = this.width + cell.width;
    const tween = Tween.get(cell, { override: true });
    if (isLoveMessage(cell.data))
      tween
        .to({ x: this.width - FIRST_LOOK }, timeFor(FIRST_LOOK))
        .call(() => void this.playEffect())
        .to({ x: -cell.width }, timeFor(way - FIRST_LOOK));
    else tween.to({ x: -cell.width }, timeFor(way));
    tween.call(() => this.remove(cell, line));
  }

  /**
   * The cell must be in the list of this line: for a missing one indexOf gives -1, and splice
   * would take out the last cell instead.
   */
  private remove(cell: MarqueeCell, line: MarqueeLine<MarqueeCell>): void {
    Tween.removeTweens(cell);
    line.cellList.splice(line.cellList.indexOf(cell), 1);
    cell.removeFromParent();
    ObjectPool.push(cell);
  }

  private async playEffect(): Promise<void> {
    if (SERIOUS.some((name) => isOpen(name))) return;
    const hearts = SpineHelper.createAsyncSpine(EFFECT);
    if (!hearts) return;
    Object.assign(hearts, { horizontalCenter: 0, verticalCenter: 0 });
    this.baseGroup.addChild(hearts);
    await hearts.setAnimation(0, 'a_1', false).waitPlayEnd();
    hearts.removeFromParent();
  }
}
