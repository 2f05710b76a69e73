/*
 * Lets the cheers of spectators run across the race. An event puts a cheer into a queue and starts
 * a timer; a tick moves at most one cheer from the queue to a free row, and a tween carries it to
 * the left. Finished cells go to a pool for reuse. Leaving the stage stops listener, timer and
 * tweens, and empties both queue and pool.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils } from '../../../core/random/MathUtils';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, Tween } from '../../../engine';
import { HorseRaceMessageDef } from '../events';
import type { RoomPlayer } from '../messages';
import { nameOf } from '../riders';

const WORDS = 20075308; // {0}为{1}喊道：{2}
/** Positions of the rows in px. */
const ROWS = [185, 240, 295];
/** Speed in px per second. */
const SPEED = 120;
/** Minimum time in ms between two comments. */
const PAUSE = 500;
interface Cheer {
  senderName: string;
  receiverName: string;
  text: string;
}

export interface HorseRaceDanmakuItem extends HorseRaceDanmakuItemSkin {}
export class HorseRaceDanmakuItem extends ItemRenderer<Cheer> {
  protected override dataChanged(): void {
    const { senderName, receiverName, text: said } = this.data;
    this.showLab.text = text(WORDS, senderName, receiverName, said);
  }
}

/** Cheers of the spectators, which move over the race from right to left. They ignore touches. */
export class HorseRaceCheers extends Component {
  private readonly waiting: Cheer[] = [];
  private readonly free: HorseRaceDanmakuItem[] = [];

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
  }

  protected override attached(): void {
    super.attached();
    MessageCenter.ins().addListener(HorseRaceMessageDef.HORSE_RACE_ON_BULLET_CHAT, this.onBulletChat, this);
  }

  protected override detached(): void {
    super.detached();
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
    // A tween left running would later put its removed cell back into the pool.
    for (const cell of [...this.children]) Tween.removeTweens(cell);
    this.removeChildren();
    this.waiting.length = this.free.length = 0;
  }

  private onBulletChat({ info, id, index }: { index: number; id: number; info?: RoomPlayer }): void {
    const receiver = GameModules.HorseRaceModel.getPlayerInfoByIndex(index);
    this.waiting.push({ senderName: info?.name ?? '', receiverName: nameOf(receiver), text: text(id) });
    // One timer serves the whole queue, so further cheers must not start another. The first cheer
    // appears one pause after it arrives.
    if (!TimerManager.ins().isExists(this.spawn, this)) TimerManager.ins().doTimer(PAUSE, 0, this.spawn, this);
  }

  private spawn(): void {
    if (!this.waiting.length) {
      TimerManager.ins().remove(this.spawn, this);
      return;
    }
    // Comments enter at the right edge. A row is free when its last one has left that edge.
    const { children, width: edge } = this;
    // A cell 100 px wide blocks its row until it has moved 100 px, about 833 ms at 120 px per
    // second.
    const y = MathUtils.randomArray(
      ROWS.filter((row) => !children.some((one) => one.y === row && one.x + one.width > edge)),
    );
    // With no free row the cheer stays in the queue, and the next tick tries again.
    if (!y) return;
    const cell = this.free.pop() ?? new HorseRaceDanmakuItem();
    cell.data = this.waiting.shift()!;
    this.addChild(cell);
    // The width has to be up to date here, as the tween's target and duration use it.
    cell.validateNow();
    Object.assign(cell, { x: edge, y });
    // For a layer of 720 px and a cell of 120 px the way is 840 px and takes 7000 ms.
    Tween.get(cell, { override: true })
      .to({ x: -cell.width }, (1000 * (edge + cell.width)) / SPEED)
      .call(() => {
        cell.removeFromParent();
        this.free.push(cell);
      });
  }
}
