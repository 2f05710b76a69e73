/*
 * Runs a shell game: a crab slips under one of three shells, the shells swap places, and the
 * player picks one. `play` carries out the hiding and the shuffle as a chain of awaited tweens,
 * then opens the choice through `canSelect`. `select` lifts the shell and leaves its report in
 * `callback`, which is sent after a short reveal or when the page closes. `turn` ties these waits
 * together: `stop` raises it, and code that resumes with an older number gives up.
 */
import { say } from '../../../core/text/say';
import { Component, Ease, Tween } from '../../../engine';
import { GamePage } from './GamePage';
import { shuffle } from './rules';

const ITEM_SPACE = 200;
const RESTS = 100;
/**
 * Time in ms that the lifted shell stays in view before the result is sent.
 */
const REVEAL = 300;
/** Offset of the crab below a shell, and its start position. */
const [CRAB_X, CRAB_Y, CRAB_HOME] = [60, 120, -90];
/**
 * Result numbers passed to `playGame`; 0 means the crab was found.
 */
const [RIGHT, WRONG] = [0, 1];

/**
 * Positions 0, 1 and 2 give x = -250, -50 and 150, all at y = -50.
 */
const placeOf = (position: number): { x: number; y: number } => ({ x: (position - 1) * ITEM_SPACE - 50, y: -50 });

export interface VortexFishSeekGameItem extends VortexFishSeekGameItemSkin {}
/** A shell with the crab that may hide below it. */
export class VortexFishSeekGameItem extends Component {
  isTarge = false;

  rest(): void {
    this.spCrab.visible = false;
    this.spShell.setAnimation(0, 'a_1', true);
  }

  async lift(): Promise<void> {
    // Set at the moment of lifting, so an empty shell reveals nothing.
    this.spCrab.visible = this.isTarge;
    this.spCrab.setAnimation(0, 'a_1', true);
    await this.spShell.setAnimation(0, 'a_2').waitPlayEnd();
  }
}

export interface VortexFishSeekGamePanel extends VortexFishSeekGamePanelSkin {}
/** Mini game: find the crab below one of three shuffled shells. */
export class VortexFishSeekGamePanel extends GamePage {
  static override NAME = () => say('贝壳藏蟹');
  protected game = 2;
  mWindowHelpId = 71;
  private isPlaying = false;
  private canSelect = false;
  /** Pending report of the chosen shell. Also sent when the page closes. */
  private callback: (() => void) | null = null;
  /** Number of the current play. Animations of earlier plays stop. */
  private turn = 0;

  private get items(): VortexFishSeekGameItem[] {
    return [this.item0, this.item1, this.item2] as VortexFishSeekGameItem[];
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.startBtn, () => void this.play());
    for (const item of this.items) this._AddClick(item, () => void this.select(item));
  }

  protected override OnOpen(): void {
    super.OnOpen();
    this.resetGame();
  }

  protected override OnClose(): void {
    // Reports first, so a choice made just before closing still counts. `stop` then raises `turn`,
    // so a failed reply to that report no longer resets the game.
    this.report();
    this.stop();
  }

  protected finished(): void {
    this.resetGame();
  }

  private stop(): void {
    this.turn++;
    for (const part of [this.crabSp, ...this.items]) Tween.removeTweens(part);
  }

  resetGame(): void {
    // Without activity data the page keeps its current state.
    if (!this.mActivityData) return;
    this.stop();
    // Drops an unsent report, so that a choice from the old play cannot be counted in the new one.
    this.callback = null;
    this.isPlaying = this.canSelect = false;
    for (const [i, item] of this.items.entries()) {
      Object.assign(item, placeOf(i));
      item.rest();
    }
    Object.assign(this.crabSp, { x: 0, y: CRAB_HOME, scaleX: 1, scaleY: 1, visible: true });
    this.crabSp.setAnimation(0, 'a_1', true);
    this.startBtn.enabled = true;
    this.showLeft();
  }

  // ---- shuffling

  private async play(): Promise<void> {
    if (this.isPlaying || !this.plays) return;
    this.isPlaying = true;
    this.startBtn.enabled = false;
    const { turn, items, crabSp: crab } = this;
    // Checked after each wait below, because the page may have closed or a reset may have begun
    // another play in the meantime.
    const goesOn = (): boolean => turn === this.turn && this.m_IsOpen;
    const hider = Math.floor(3 * Math.random());
    for (const [i, item] of items.entries()) item.isTarge = i === hider;
    await this.wait(200);
    if (!goesOn()) return;
    // Read before the shuffle, while the chosen shell is still at its starting place.
    const { x, y } = items[hider];
    crab.setAnimation(0, 'a_2', true);
    await ended(
      Tween.get(crab, { override: true })
        .to({ x: x + CRAB_X, y: y + CRAB_Y, scaleX: 0.9, scaleY: 0.9 }, 1000)
        .wait(200),
    );
    if (!goesOn()) return;
    crab.visible = false;
    const rows = shuffle();
    // Row 0 is the starting order, so the loop begins at 1 and makes nine swaps.
    for (let row = 1; row < rows.length; row++) {
      this.sound('activity_game_hideMove');
      // Swaps get faster: with ten rows, the first takes 100 + 200 * 0.9 = 280 ms and the last 120
      // ms.
      const ms = 100 + 200 * (1 - row / rows.length);
      // `rows[row][i]` is the new position of shell `i`. The shell that is not swapped also gets a
      // tween, but it stays where it is.
      await Promise.all(items.map((item, i) => this.move(item, rows[row][i], ms)));
      if (!goesOn()) return;
    }
    this.isPlaying = false;
    // Opened only after the last swap, so a tap during the shuffle has no effect.
    this.canSelect = true;
  }

  private wait(ms: number): Promise<void> {
    return new Promise((done) => {
      this.AddTimer(ms, 1, () => done());
    });
  }

  /** Moves a shell along a curve, so that two shells do not overlap on the way. */
  private move(item: VortexFishSeekGameItem, position: number, ms: number): Promise<void> {
    const [start, end] = [{ x: item.x, y: item.y }, placeOf(position)];
    // The sign of the direction sends the two shells to opposite sides. Going from x = -250 to -50
    // gives a bend of 100 and a path that dips 50 px below the row halfway; the shell coming back
    // gets -100 and passes 50 px above. Rounding keeps a tiny difference in x from counting as a
    // move.
    const bend = Math.sign(Math.round(end.x - start.x)) * (ITEM_SPACE / 2);
    const control = bend ? { x: (start.x + end.x) / 2, y: start.y + bend } : end;
    const path = {
      // Gives the tween its start value of 0. The setter then receives the progress from 0 to 1
      // and places the shell on a quadratic Bézier curve.
      get way() {
        return 0;
      },
      set way(t: number) {
        const on = (axis: 'x' | 'y') =>
          (1 - t) ** 2 * start[axis] + 2 * t * (1 - t) * control[axis] + t ** 2 * end[axis];
        Object.assign(item, { x: on('x'), y: on('y') });
      },
    };
    const tween = Tween.get(path).to({ way: 1 }, ms, Ease.linear).wait(RESTS);
    const { turn } = this;
    return ended(tween).then(() => {
      if (turn === this.turn) Object.assign(item, end);
    });
  }

  // ---- choosing a shell

  private async select(item: VortexFishSeekGameItem): Promise<void> {
    if (this.isPlaying || !this.canSelect) return;
    this.canSelect = false;
    const { turn } = this;
    // Stored instead of sent, so the result goes out after the reveal, yet is not lost if the page
    // closes first.
    this.callback = () =>
      this.mActivityData?.playGame(this.game, item.isTarge ? RIGHT : WRONG, undefined, () => {
        if (this.m_IsOpen && turn === this.turn) this.resetGame();
      });
    this.sound('activity_game_shell');
    await item.lift();
    // A changed turn means that the page was closed or reset during the lift, so the reveal and
    // its timer no longer apply.
    if (turn !== this.turn) return;
    if (item.isTarge) {
      item.spCrab.setAnimation(0, 'a_3', true);
      this.sound('activity_game_hideSuccess');
    }
    this.AddTimer(REVEAL, 1, this.report);
  }

  private report(): void {
    const { callback } = this;
    // Cleared before the call, so the timer and `OnClose` cannot both send the same choice.
    this.callback = null;
    callback?.();
  }
}

/**
 * Adds its callback at the end of the tween's chain, so the promise also covers the waits queued
 * before it. If the tween is removed first, the promise stays pending and the code awaiting it
 * does not resume.
 */
const ended = (tween: Tween): Promise<void> =>
  new Promise((done) => {
    tween.call(() => done());
  });
