import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { TimerManager } from '../../../core/timers/TimerManager';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { LayerManager } from '../../../core/view/LayerManager';
import { Tween } from '../../../engine';
import type { ChatData } from '../../../social/chat';
import { freeLine, MarqueeLine } from '../../../ui/effects/MarqueeLine';

const { TempleLineNum, TempleStartY, TempleVerGap, TempleHoriGap, TempleSpeed } = GameConst;
/** Time in ms without new wishes after which earlier ones are repeated. */
const QUIET = 5000;
/** Additional distance in px from the upper edge, so that the currency and the buttons there stay readable. */
const CONTROLS = 110;
/** Interval in ms for checking for the next wish. */
const LOOKS = 200;
/** Time in seconds after which an unused cell is removed. */
const POOL_CLEAR_TIME = 8;

export interface TempleFireworkDanmakuItem extends TempleFireworkDanmakuItemSkin {}
/** A wish that moves across the screen and ignores touches. */
export class TempleFireworkDanmakuItem extends ItemRenderer<ChatData> {
  lastUseTime = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.touchEnabled = this.touchChildren = false;
  }

  protected override dataChanged(): void {
    this.contentLab.textFlow = [...this.data.textFlow];
    // The width determines the duration.
    this.validateNow();
  }
}

/** A row of wishes. */
export class TempleFireworkDanmakuLine extends MarqueeLine<TempleFireworkDanmakuItem> {}

export interface TempleFireworkDanmakuWin extends TempleFireworkDanmakuWinSkin {}
/** Wishes of players who light fireworks, shown while the square is open. */
export class TempleFireworkDanmakuWin extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Marquee;
  static override VIEW_POP_ANIMATION_SHOW = false;
  private readonly lineList = Array.from(
    { length: TempleLineNum },
    (_, i) => new TempleFireworkDanmakuLine(TempleStartY + CONTROLS + i * TempleVerGap),
  );
  private cellPoolList: TempleFireworkDanmakuItem[] = [];
  /** Time in ms since the last new wish. */
  private quiet = QUIET;

  /** Touches reach the windows below. */
  protected override initUI(): void {
    this.touchEnabled = this.touchChildren = false;
  }

  protected override OnClose(): void {
    this.ClearNotice();
  }

  ShowNotice(): void {
    if (!TimerManager.ins().isExists(this.run, this)) TimerManager.ins().doTimer(LOOKS, 0, this.run, this);
  }

  ClearNotice(): void {
    TimerManager.ins().remove(this.run, this);
    for (const line of this.lineList) for (const cell of [...line.cellList]) this.remove(cell, line);
    this.cellPoolList = [];
  }

  private run(): void {
    const { MarqueeModel: model, ViewManager: views } = GameModules;
    const square = views.getView(registry.get('TempleMainPanel') as never);
    // Otherwise the wishes would cover the other window.
    this.baseGroup.visible = !square || !views.isCovered(square);
    if (!this.baseGroup.visible) return;
    const now = GameModules.GameServer.serverTime;
    this.cellPoolList = this.cellPoolList.filter(({ lastUseTime }) => now - lastUseTime < POOL_CLEAR_TIME);
    this.quiet += LOOKS;
    const isNews = model.templeFireworkDanmakuData.length > 0;
    const line = isNews || this.quiet >= QUIET ? freeLine(this.lineList, this.width, TempleHoriGap) : undefined;
    const wish = line && model.nextDanmaku();
    if (!wish) return;
    this.quiet = 0;
    const cell = this.cellPoolList.pop() ?? new TempleFireworkDanmakuItem();
    this.baseGroup.addChild(cell);
    cell.data = wish;
    cell.setPosition({ x: this.width, y: line.nodeY });
    line.cellList.push(cell);
    const time = ((this.width + cell.width) / TempleSpeed) * 1000;
    Tween.get(cell, { override: true })
      .to({ x: -cell.width }, time)
      .call(() => this.remove(cell, line));
  }

  private remove(cell: TempleFireworkDanmakuItem, line: TempleFireworkDanmakuLine): void {
    Tween.removeTweens(cell);
    line.cellList.splice(line.cellList.indexOf(cell), 1);
    cell.removeFromParent();
    cell.lastUseTime = GameModules.GameServer.serverTime;
    this.cellPoolList.push(cell);
  }
}
