/*
 * Runs a match-three board whose removed stones walk onto a lane as heroes against enemies.
 * `begin` creates the lane and the stones; then `eliminate` takes out lines, `refill` closes the
 * gaps, and the end of the falls starts the next pass, until nothing falls and touch opens again.
 * `stones` is the record of the board, and each grid is a copy derived from it. Meanwhile `step`
 * advances the lane, whose callbacks keep the figures in `walkers` up to date, and ends the round
 * when hp runs out.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { type Container, Ease, type Label, type TouchEvent, Tween } from '../../engine';
import { countUp } from '../../ui/progress/countUp';
import { FirstMove } from '../base/miniGames/FirstMove';
import { HubGameView } from '../base/miniGames/HubGameView';
import { HubGame } from '../investGame/games';
import {
  type Cell,
  cellAt,
  findMove,
  freshGrid,
  type Grid,
  hasLine,
  heroTypes,
  isAlive,
  lines,
  neighbour,
  placeOf,
  refill,
  type Swap,
  shuffledCells,
  typeAt,
} from './board';
import { Lane, type Walker } from './lane';
import { SoldierDefenseHero, SoldierDefenseStone } from './pieces';

const [CHAPTER, SCORE] = [30020263, 30020265]; // 第{0}关 / 得分 {0}
/** Minimum movement in px for a swap. */
const SWIPE = 30;
const [RED, WHITE] = [0xff5a4a, 0xffffff];
const BLINK = 100;
/** Place of the first hint, above the board. */
const WORDS_Y = 520;

export interface SoldierDefenseGameView extends SoldierDefenseGameViewSkin {}
/** A match-three game: completed lines of stones become heroes, who fight the enemies on the lane. */
export class SoldierDefenseGameView extends HubGameView {
  protected readonly game = HubGame.SoldierDefense;
  private lane!: Lane;
  private score = 0;
  private stones: (SoldierDefenseStone | null)[][] = [];
  /**
   * Keyed by the lane's own record objects, so a callback finds its figure by identity.
   */
  private readonly walkers = new Map<Walker, SoldierDefenseHero>();
  private canTouch = false;
  private press: { cell: Cell; x: number; y: number } | null = null;

  protected override initUI(): void {
    this._AddClick(this.closeBtn, () => this.askToLeave(() => this.score));
    this.field.SetTouchEvent(
      (event) => this.touched(event),
      (event) => this.dragged(event),
      () => {
        this.press = null;
      },
    );
  }

  protected override begin(grid: Grid = freshGrid(Math.random)): void {
    const base = GameModules.Config.SoldierDefenseBaseConfig!;
    this.lane = new Lane(base, Math.random, {
      born: (walker) => this.born(walker),
      hit: (walker) => this.walkers.get(walker)?.flash(),
      died: (walker) => this.died(walker),
      hurt: () => this.hurt(),
    });
    this.score = 0;
    this.chapterLab.text = text(CHAPTER, this.chapter);
    this.showScore(0);
    this.hpLab.text = String(this.lane.hp);
    this.showLevels();
    this.stones = grid.map((row, i) => row.map((type, col) => this.addStone(type, { row: i, col })));
    this.canTouch = true;
    // A fresh grid has no lines, so this pass removes nothing and only reaches the end of
    // `refill`, which opens the board and may show the first hint.
    if (isAlive(grid)) this.eliminateSoon();
    else this.shuffleBoard();
  }

  protected override OnClose(): void {
    super.OnClose();
    this.stoneGroup.removeChildren();
    this.laneGroup.removeChildren();
    this.walkers.clear();
  }

  // ---- lane

  protected step(ms: number): void {
    this.lane.step(ms / 1000);
    for (const hero of this.walkers.values()) hero.follow();
    // Sorts by the `zIndex` that `follow` has just set, so it has to come after the loop.
    this.laneGroup.sortChildren();
    // The movement tweens change only the position, so the scale is matched to the current `y` in
    // each step.
    for (const stone of this.stoneGroup.children as SoldierDefenseStone[]) stone.rescale();
    if (this.lane.hp > 0) return;
    if (this.hasWon) this.finish(this.score);
    else this.lose(() => this.revive(), this.score);
  }

  private born(walker: Walker): void {
    const hero = new SoldierDefenseHero();
    this.laneGroup.addChild(hero);
    hero.show(walker);
    this.walkers.set(walker, hero);
  }

  private died(walker: Walker): void {
    // The figure plays its burst and removes itself later. Its map entry goes at once, so `step`
    // no longer moves it.
    void this.walkers.get(walker)?.die();
    this.walkers.delete(walker);
  }

  private revive(): void {
    // Hp becomes 5. The enemies are only marked as dead here; the next lane step reports them
    // through `died`.
    this.lane.revive();
    this.hpLab.text = String(this.lane.hp);
  }

  private hurt(): void {
    this.hpLab.text = String(Math.max(0, this.lane.hp));
    const label = Tween.get(this.hpLab, { override: true });
    for (const textColor of [RED, WHITE, RED, WHITE]) label.set({ textColor }).wait(BLINK);
    const heart = Tween.get(this.heartImg, { override: true });
    for (const tint of [RED, WHITE, RED, WHITE]) heart.set({ tint }).wait(BLINK);
    Tween.get(this.redRect, { override: true })
      .to({ alpha: 0.5 }, 200, Ease.cubicOut)
      .to({ alpha: 0 }, 500, Ease.cubicIn);
  }

  // ---- display

  private readonly showScore = (score: number): void => {
    this.scoreLab.textFlow = TextFlowUtils.generateTextFlow(text(SCORE, score));
  };

  private showLevels(): void {
    this.levelList.updateData(heroTypes.map((id) => ({ id, lv: this.lane.growth[id].level })));
  }

  private get hasWon(): boolean {
    // Without a configured goal the chapter can't be won, and the round is lost when hp runs out.
    const goal = GameModules.Config.SoldierDefenseChapterConfig?.[this.chapter]?.victoryScore;
    return goal !== undefined && this.score >= goal;
  }

  private addScore(gain: number): void {
    const before = this.score;
    // The total rises before the label starts counting, so `step` already sees a win if hp runs
    // out during the animation.
    this.score += gain;
    countUp(this.scoreLab as Label, before, this.score, { show: this.showScore }, () => {
      if (this.hasWon) this.finish(this.score);
    });
  }

  private teach({ from, to }: Swap): void {
    this.validateNow();
    const [start, end] = [from, to].map((cell) => {
      const { x, y } = placeOf(cell);
      return this.field.localToGlobal(x, y);
    });
    FirstMove.show(this, this.game, start, end, say('交换相邻的石头，三个连成一线就变成勇士'), WORDS_Y);
  }

  // ---- touch

  private touched(event: TouchEvent): void {
    if (!this.canTouch) return;
    const at = this.field.globalToLocal(event.stageX, event.stageY);
    const cell = cellAt(at);
    if (cell && this.stones[cell.row][cell.col]) this.press = { cell, x: at.x, y: at.y };
  }

  private dragged(event: TouchEvent): void {
    if (!this.press || !this.canTouch) return;
    const at = this.field.globalToLocal(event.stageX, event.stageY);
    const [x, y] = [at.x - this.press.x, at.y - this.press.y];
    // A drag of 40 px right and 10 px down is about 41 px long and gives 76 degrees, so the stone
    // swaps with the next column. `swap` closes touch, so later events of the drag are ignored
    // while the stones move.
    if (Math.hypot(x, y) > SWIPE) this.swap(this.press.cell, neighbour(this.press.cell, x, y));
  }

  // ---- board

  private get grid(): Grid {
    return this.stones.map((row) => row.map((stone) => stone?.type ?? 0));
  }

  private addStone(type: number, cell: Cell): SoldierDefenseStone {
    const stone = new SoldierDefenseStone();
    this.stoneGroup.addChild(stone);
    stone.type = type;
    stone.put(cell);
    return stone;
  }

  private swap(a: Cell, b: Cell, mayReturn = true): void {
    // `neighbour` can return a cell outside the board, which gives undefined here, or at exactly
    // -45 degrees the same cell. Neither starts a swap.
    const [one, other] = [this.stones[a.row]?.[a.col], this.stones[b.row]?.[b.col]];
    if (!one || !other || one === other) return;
    this.canTouch = false;
    this.stoneGroup.addChild(one);
    // The record changes only when both stones have arrived. Without a line the same cells are
    // swapped once more, and `mayReturn` = false stops the stones from going back and forth
    // forever.
    const both = gate(2, () => {
      this.put(one, b);
      this.put(other, a);
      if (hasLine(this.grid)) this.eliminateSoon();
      else if (mayReturn) this.swap(a, b, false);
      else this.canTouch = true;
    });
    one.swapTo(b, both);
    other.swapTo(a, both);
  }

  private put(stone: SoldierDefenseStone, cell: Cell): void {
    Object.assign(stone, { row: cell.row, col: cell.col });
    this.stones[cell.row][cell.col] = stone;
  }

  private eliminateSoon(): void {
    TimerManager.ins().doNext(this.eliminate, this);
  }

  /** Removes all lines. Each stone becomes a hero, unless the game is paused. */
  private eliminate(): void {
    this.canTouch = false;
    const { grid } = this;
    const removed = lines(grid);
    // Counts by type over the whole pass, not by line: two separate lines of type 2 give 6 for
    // each of their stones.
    const counts: Record<number, number> = {};
    for (const cell of removed) counts[typeAt(grid, cell)] = (counts[typeAt(grid, cell)] ?? 0) + 1;
    let gain = 0;
    for (const cell of removed) {
      const stone = this.stones[cell.row][cell.col]!;
      // Three equal stones at power 1 give heroes of level 10 * (3 - 1) = 20 each, so 60 points;
      // five give 40 each, so 200. A hero starts where his stone lies and first heads for the lane
      // end of its column.
      if (this.run.isRunning)
        gain += this.lane.addHero(stone.type, stone, placeOf({ row: 0, col: cell.col }).x, counts[stone.type]);
      endStone(stone);
      this.stones[cell.row][cell.col] = null;
    }
    // Runs after the heroes have left, so a level gained in this pass strengthens only later ones.
    for (const [type, count] of Object.entries(counts)) if (this.lane.addExp(Number(type), count)) this.showLevels();
    if (removed.length) GameModules.SoundManager?.PlayEffect('effect_gem_on_mp3');
    this.refill();
    if (gain) this.addScore(gain);
  }

  private refill(): void {
    const { grid } = this;
    // Changes only the copied grid; the loop below repeats the same moves on `stones`.
    const falls = refill(grid, Math.random);
    if (!falls.length) {
      // A shuffle can also end without a move.
      if (!isAlive(grid)) {
        this.shuffleBoard();
        return;
      }
      this.canTouch = true;
      // A move surely exists: the grid is alive, and the pass before found no lines in it.
      if (FirstMove.isDue(this.game)) this.teach(findMove(grid)!);
      return;
    }
    const arrived = gate(falls.length, () => {
      if (isAlive(this.grid)) this.eliminateSoon();
      else this.shuffleBoard();
    });
    for (const fall of falls) {
      const { from, to, type, isNew } = fall;
      // A new stone starts in row 5 or beyond, where `stones` has no entry, so only old stones are
      // taken from the record. The falls must run in their given order, since a cell left by one
      // stone can be the target of the next.
      const stone = isNew ? this.addStone(type, from) : this.stones[from.row][from.col]!;
      if (!isNew) this.stones[from.row][from.col] = null;
      this.stones[to.row][to.col] = stone;
      stone.fallTo(fall, arrived);
    }
  }

  private shuffleBoard(): void {
    this.canTouch = false;
    // Taken in cell order before the loop overwrites the record. The board must be full here, as
    // `gate` waits for one arrival per stone.
    const stones = this.stones.flat() as SoldierDefenseStone[];
    const arrived = gate(stones.length, () => this.eliminateSoon());
    for (const [i, cell] of shuffledCells(Math.random).entries()) {
      this.stones[cell.row][cell.col] = stones[i];
      stones[i].jumpTo(cell, arrived);
    }
  }
}

/** Returns a function that calls `done` after `count` calls, for parallel animations. */
function gate(count: number, done: () => void): () => void {
  // Reaches 0 just once, so `done` runs once. A count of 0 would never call it, which is why
  // `refill` handles an empty list first.
  let left = count;
  return () => {
    if (!--left) done();
  };
}

function endStone(stone: SoldierDefenseStone): void {
  Tween.removeTweens(stone);
  (stone.parent as Container).removeChild(stone);
}
