import { chain } from '../../core/effects/chain';
import { Component, Ease, TouchEvent, Tween } from '../../engine';
import { GROUND, StairsItem, type StairsPlace } from './StairsItem';
import { StairsRunner } from './StairsRunner';

const TILE = 997;
/** Position of the four steps in a background tile, from bottom to top. */
const STEPS = [
  [500, 560],
  [160, 300],
  [500, 49],
  [160, -184],
] as const;
/** Number of step cells. They are reused in a circle while scrolling. */
const RING = 12;
/** Width of the page for which the positions are given. On wider pages, the land and the distances are stretched, but not the figures. */
const WIDTH = 720;
/** Centres of the three best. */
const SUMMIT = [360, 122, 598] as const;
/** Position of the lowest visible step, and number of visible steps. */
const FOOT = 1800;
const SHOWN = 7;
/** Offset of a figure's feet on a step. */
const FEET = { anchorOffsetX: 160, anchorOffsetY: GROUND };
/** Duration of the scroll animation after a climb, in frames. */
const GLIDE = 18;
/** Height in px from a figure's feet to the end of the buttons one step below. */
const BELOW_FEET = 490;

/** Height of a step above the first one, in px. */
export const heightOf = (step: number): number =>
  Math.floor(step / STEPS.length) * TILE + STEPS[0][1] - STEPS[step % STEPS.length][1];

export interface Staircase extends StaircaseSkin {}
/**
 * A ladder shown as an endless staircase: the top three above, the reachable opponents below. Steps and background are reused while
 * scrolling. `from` is the lowest visible step; store it to restore the position later.
 */
export class Staircase extends Component {
  private lowest = 1;
  private stretch = 1;
  private readonly items: StairsItem[] = [];
  private runner: StairsRunner | undefined;
  /** Ends the current climbing animation. */
  private endClimb: (() => void) | undefined;
  /** Step on which the player stands after the climb. The redrawn ladder must show him there. */
  private arrived: number | undefined;

  get from(): number {
    return this.lowest;
  }

  set from(step: number) {
    this.lowest = step;
    if (this.items.length) this.layOut();
  }

  get isClimbing(): boolean {
    return !!this.endClimb;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    for (let i = 0; i < RING; i++) this.items.push(this.steps.addChild(Object.assign(new StairsItem(), FEET)));
    this.scroller.throwSpeed = 0.2;
    // A touch stops the running scroll animation.
    this.scroller.addEventListener(TouchEvent.BEGIN, () => Tween.removeTweens(this.content), this, true);
    this.skipGroup.addClickEvent(() => this.endClimb?.());
    this.layOut();
    // All steps are empty until `show` is called.
    this.show([], []);
  }

  private itemAt = (step: number): StairsItem => this.items[step % RING];

  private get leaders(): StairsItem[] {
    return [this.leader1, this.leader2, this.leader3];
  }

  /** `leaders` are the best three. The others are sorted from best to worst. */
  show(leaders: readonly StairsPlace[], others: readonly StairsPlace[]): void {
    const shown = others.slice(0, SHOWN);
    const own = shown.findIndex(({ isSelf }) => isSelf);
    if (this.arrived !== undefined && own >= 0) this.from = (this.arrived + RING - (SHOWN - 1 - own)) % RING;
    for (const [i, item] of this.leaders.entries()) {
      item.visible = !!leaders[i];
      if (leaders[i]) item.data = leaders[i];
    }
    for (const item of this.items) item.visible = false;
    for (const [i, place] of shown.entries()) {
      const step = this.from + SHOWN - 1 - i;
      const item = this.itemAt(step);
      item.visible = true;
      item.data = { ...place, looksLeft: step % 2 === 0 };
    }
  }

  /** The visible cells whose places pass the test. */
  cellsOf(is: (place: StairsPlace) => boolean): StairsItem[] {
    return [...this.leaders, ...this.items].filter(({ visible, data }) => visible && data && is(data));
  }

  cellOf(is: (place: StairsPlace) => boolean): StairsItem | undefined {
    return this.cellsOf(is)[0];
  }

  /** Position of a figure's feet on the ground. */
  private feetOf(item: StairsItem): { x: number; y: number } {
    if (item.parent === this.steps) return { x: item.x, y: this.steps.y + item.y };
    return { x: item.x + FEET.anchorOffsetX * item.scaleX, y: item.y + GROUND * item.scaleY };
  }

  /** Scroll position at which a figure stands slightly below the middle. On short phones, the buttons one step below still fit. */
  private scrollFor(y: number): number {
    const { height, maxScrollV } = this.scroller;
    return Math.max(0, Math.min(maxScrollV, y - Math.min(0.55 * height, height - BELOW_FEET)));
  }

  /** Scrolls to the player's own step. */
  scrollToSelf(): void {
    const scroll = (): void => {
      const own = this.cellOf(({ isSelf }) => isSelf);
      if (own) chain(this.content, [[48, { scrollV: this.scrollFor(this.feetOf(own).y) }, Ease.cubicInOut]]);
    };
    chain(this.content, [[24]]).call(scroll);
  }

  override updateDisplayList(width: number, height: number): void {
    super.updateDisplayList(width, height);
    if (this.stretch === width / WIDTH) return;
    this.stretch = width / WIDTH;
    this.layOut();
  }

  private layOut(): void {
    for (const [i, item] of this.leaders.entries())
      item.x = SUMMIT[i] * this.stretch - FEET.anchorOffsetX * item.scaleX;
    const first = Math.floor(this.from / STEPS.length);
    for (const [i, tile] of [this.tile0, this.tile1, this.tile2, this.tile3].entries()) tile.y = (1 - first - i) * TILE;
    for (let step = first * STEPS.length; step < first * STEPS.length + RING; step++) {
      const [x, y] = STEPS[step % STEPS.length];
      Object.assign(this.itemAt(step), { x: x * this.stretch, y: y - Math.floor(step / STEPS.length) * TILE });
    }
    this.steps.y = this.land.y = FOOT + heightOf(this.from);
  }

  // ---- climbing animation

  /**
   * Animation after a won fight: the player runs up to the step and throws its holder off. `redraw` updates the ladder afterwards. A tap
   * skips the animation.
   */
  async climb(rank: number, redraw: () => void): Promise<void> {
    if (this.isClimbing) this.stopClimb();
    const own = this.cellOf(({ isSelf }) => isSelf);
    const target = this.cellOf((place) => place.rank === rank);
    const way = own && target && this.wayBetween(own, target);
    if (!way) {
      redraw();
      return;
    }
    for (const item of [...this.leaders, ...this.items]) item.buttonGroup.visible = false;
    this.skipGroup.visible = true;
    let finish: (() => void) | undefined;
    const finished = new Promise<void>((end) => {
      finish = this.endClimb = end;
    });
    await Promise.race([finished, this.perform(own, target, way)]);
    // The window was closed, or another climbing animation has started.
    if (this.endClimb !== finish) return;
    this.stopClimb();
    const before = this.feetOf(target).y;
    this.arrived = this.items.indexOf(target);
    redraw();
    this.arrived = undefined;
    this.glide(before);
  }

  /** Returns the steps between two ranks, or undefined if one of them is not visible or the target is not higher. */
  private wayBetween(own: StairsItem, target: StairsItem): StairsItem[] | undefined {
    const stairs = Array.from({ length: SHOWN }, (_, i) => this.itemAt(this.from + i)).filter(({ visible }) => visible);
    const begins = stairs.indexOf(own);
    const ends = stairs.indexOf(target);
    return begins >= 0 && ends > begins ? stairs.slice(begins + 1, ends + 1) : undefined;
  }

  private async perform(own: StairsItem, target: StairsItem, way: readonly StairsItem[]): Promise<void> {
    const runner = new StairsRunner();
    this.runner = runner;
    this.stairsStage.addChild(runner);
    const isAway = (): boolean => this.runner !== runner;
    await runner.begin(this.feetOf(own), way[0].x < own.x);
    own.figureGroup.visible = false;
    await runner.gather();
    for (const item of way) {
      if (isAway()) return;
      const { x, y } = this.feetOf(item);
      const isLast = item === target;
      const beside = isLast ? (x > runner.x ? -100 : 100) : 0;
      chain(this.content, [[9, { scrollV: this.scrollFor(y) }, Ease.sineInOut]]);
      await runner.dash({ x: x + beside, y });
    }
    if (isAway()) return;
    const { x, y } = this.feetOf(target);
    await runner.strike({ x, y });
    if (isAway()) return;
    await Promise.all([target.fall(x > runner.x), runner.arrive({ x, y })]);
  }

  private stopClimb(): void {
    this.endClimb = undefined;
    this.skipGroup.visible = false;
    this.runner?.quit();
    this.runner = undefined;
    Tween.removeTweens(this.content);
    for (const { figureGroup } of this.items) Object.assign(figureGroup, { visible: true });
  }

  /** Scrolls until the opponents above the player are visible. */
  private glide(before: number): void {
    const own = this.cellOf(({ isSelf }) => isSelf);
    if (!own) return;
    const after = this.feetOf(own).y;
    const { y } = this.steps;
    if (own.parent === this.steps)
      for (const part of [this.steps, this.land]) {
        part.y = y + before - after;
        chain(part, [[GLIDE, { y }, Ease.cubicInOut]]);
      }
    chain(this.content, [[GLIDE, { scrollV: this.scrollFor(after) }, Ease.cubicInOut]]);
  }

  protected override detached(): void {
    super.detached();
    this.stopClimb();
    for (const part of [this.steps, this.land, this.content]) Tween.removeTweens(part);
  }
}
