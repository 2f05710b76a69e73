import { beforeReply } from '../../core/modules/awaited';
import { TimerManager } from '../../core/timers/TimerManager';
import { type Container, type DisplayObject, Event, type Scroller, type Stage, TouchEvent } from '../../engine';

/** What a cell shows. */
type DataOf<Card> = Card extends { data: infer Data } ? Data : undefined;

export interface CardDragOptions<Card, Place> {
  /** Returns the card at a point of the stage. `cellAt` does this for cells. */
  cardAt(x: number, y: number): Card | undefined;
  /** Creates the copy that follows the finger, centred below it. */
  copy(card: Card): DisplayObject;
  /** Returns the target at a point where the card can be dropped. */
  placeAt(x: number, y: number, card: Card): Place | undefined;
  /** Called when a card is picked up and when it is released. Use this to highlight targets, and to hide the original in between. */
  lift?(card: Card, lifted: boolean): void;
  /** The server decides about the result. The card stays where it was dropped until the reply is drawn. */
  waits?: boolean;
  /** Hides the original while the card is moved, and until the reply if the card waits for it. */
  hide?(card: Card, hidden: boolean): void;
  /** Called when the finger enters another target or leaves all of them. */
  over?(place: Place | undefined, card: Card): void;
  /**
   * Called when the card is released. `place` is undefined outside all targets. `held` is the cell's data from when it was picked up: the
   * list may have been redrawn since, so that the cell shows something else.
   */
  drop(card: Card, place: Place | undefined, held: DataOf<Card>): void;
  /** The scroller of the cards. While it can scroll, dragging starts after a short hold or with a swipe out of the row. */
  scroller?: Scroller;
}

const THRESHOLD = 5;
const HOLD = 400;
/** Maximum time in ms that a dropped card waits for the reply. */
const PATIENCE = 1000;
/** Frames after which the cells show the reply, however long a frame takes. */
const DRAWN = 4;
/** Tangent of the angle from which a swipe counts as leaving the row. */
const STEEP = Math.tan(Math.PI / 6);
/** Scrollers have their depth in the display tree as priority. A card decides before them. */
const BEFORE_SCROLLERS = 1000;

interface Press<Card, Place> {
  card: Card;
  finger: number;
  x: number;
  y: number;
  copy?: DisplayObject;
  place?: Place;
  held?: DataOf<Card>;
}

/** Creates a function that finds the first cell at a point of the stage. */
export const cellAt =
  <Cell extends DisplayObject>(cells: () => Iterable<Cell>) =>
  (x: number, y: number): Cell | undefined => {
    for (const cell of cells()) {
      const at = cell.globalToLocal(x, y);
      if (cell.visible && at.x >= 0 && at.y >= 0 && at.x < cell.width && at.y < cell.height) return cell;
    }
    return undefined;
  };

/** Drag and drop of cards. A short tap remains a tap. */
export class CardDrag<Card, Place = Card> {
  private press: Press<Card, Place> | undefined;
  private stage: Stage | null = null;
  /** True while the drag takes over the touch. The cancel event sent to other listeners must not end the drag. */
  private taking = false;

  /** `ground` receives the touches, and the copy is shown on top of it. */
  constructor(
    private readonly ground: Container,
    private readonly options: CardDragOptions<Card, Place>,
  ) {
    ground.addEventListener(TouchEvent.BEGIN, this.begin, this, true);
    ground.addEventListener(Event.REMOVED_FROM_STAGE, this.cancel, this);
  }

  private get isInRow(): boolean {
    const { scroller } = this.options;
    return !!scroller && (scroller.canScrollH || scroller.canScrollV);
  }

  private begin({ touchPointID: finger, stageX: x, stageY: y }: TouchEvent): void {
    const card = this.press ? undefined : this.options.cardAt(x, y);
    if (card === undefined) return;
    this.press = { card, finger, x, y };
    this.stage = this.ground.stage;
    this.stage?.addEventListener(TouchEvent.MOVE, this.move, this, false, BEFORE_SCROLLERS);
    this.stage?.addEventListener(TouchEvent.END, this.end, this);
    this.stage?.addEventListener(TouchEvent.CANCEL, this.lost, this);
    if (this.isInRow) TimerManager.ins().doTimer(HOLD, 1, () => this.lift(x, y), this);
  }

  private move({ touchPointID, stageX: x, stageY: y }: TouchEvent): void {
    const { press } = this;
    if (press?.finger !== touchPointID) return;
    if (!press.copy) {
      const [dx, dy] = [Math.abs(x - press.x), Math.abs(y - press.y)];
      if (Math.max(dx, dy) < THRESHOLD) return;
      if (this.isInRow && dy < dx * STEEP) this.stop();
      else this.lift(x, y);
    } else this.follow(x, y);
  }

  private lift(x: number, y: number): void {
    const { press, stage, ground, options } = this;
    if (!press || press.copy || !stage) return;
    this.taking = true;
    const taken = stage.touches.take(press.finger, ground);
    this.taking = false;
    if (!taken) {
      this.stop();
      return;
    }
    TimerManager.ins().removeAll(this);
    press.copy = options.copy(press.card);
    press.held = (press.card as { data?: DataOf<Card> }).data;
    options.lift?.(press.card, true);
    options.hide?.(press.card, true);
    press.copy.touchEnabled = false;
    press.copy.includeInLayout = false;
    ground.addChild(press.copy);
    this.follow(x, y);
  }

  private follow(x: number, y: number): void {
    const { card, copy, place } = this.press!;
    const at = this.ground.globalToLocal(x, y);
    copy!.x = at.x - (copy!.width / 2 - copy!.anchorOffsetX) * copy!.scaleX;
    copy!.y = at.y - (copy!.height / 2 - copy!.anchorOffsetY) * copy!.scaleY;
    const below = this.options.placeAt(x, y, card);
    if (below === place) return;
    this.press!.place = below;
    this.options.over?.(below, card);
  }

  private end({ touchPointID, stageX, stageY }: TouchEvent): void {
    if (this.press?.finger !== touchPointID) return;
    if (this.press.copy) this.follow(stageX, stageY);
    const { card, copy, place, held } = this.press;
    this.stop();
    if (!copy) return;
    this.options.drop(card, place, held!);
    if (this.options.waits) this.stay(card, copy);
  }

  /** Shows the copy again until the reply to what the drop has sent is drawn. */
  private stay(card: Card, copy: DisplayObject): void {
    const { ground, options } = this;
    let isWaiting = true;
    const back = (): void => {
      if (!isWaiting) return;
      isWaiting = false;
      TimerManager.ins().remove(back, copy);
      options.hide?.(card, false);
      TimerManager.ins().doFrame(DRAWN, 1, () => copy.removeFromParent(), copy);
    };
    if (!ground.stage || !beforeReply(back)) return;
    TimerManager.ins().doTimer(PATIENCE, 1, back, copy);
    options.hide?.(card, true);
    ground.addChild(copy);
  }

  private lost({ touchPointID }: TouchEvent): void {
    if (!this.taking && this.press?.finger === touchPointID) this.stop();
  }

  /** Cancels the drag. The card returns to its place. */
  cancel(): void {
    if (this.press) this.stop();
  }

  private stop(): void {
    const { card, copy, place } = this.press!;
    this.press = undefined;
    TimerManager.ins().removeAll(this);
    this.stage?.removeEventListener(TouchEvent.MOVE, this.move, this);
    this.stage?.removeEventListener(TouchEvent.END, this.end, this);
    this.stage?.removeEventListener(TouchEvent.CANCEL, this.lost, this);
    if (!copy) return;
    copy.removeFromParent();
    if (place !== undefined) this.options.over?.(undefined, card);
    this.options.lift?.(card, false);
    this.options.hide?.(card, false);
  }
}
