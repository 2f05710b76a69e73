/*
 * Lets a designer build a piece from pipes and props by touch, sliders, text fields or pasted
 * text. Two Entries lists, one for each kind, keep the records and their views side by side, and
 * each has its own selection. Input changes the records directly; showFields then redraws the
 * views and writes the stored values back into the fields. The mapDrag box decides whether a
 * finger moves the map or a single record.
 */
import type { XY } from '../../../core/random/MathUtils';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import {
  ColorMatrixFilter,
  type DisplayObject,
  Event,
  KeyEvent,
  type TextInput,
  type TouchEvent,
} from '../../../engine';
import { FlappyManCollectionView, FlappyManPipeView } from '../screens/FlappyManMainView';
import type { Pipe, Prop } from '../tables';
import { fromText, pipesToText, propsToText } from './pieceText';

const KEY_F = 70;
/**
 * SPACING is the distance between pipes and GAP their opening, both used when a field holds no
 * number. WIDTH is the least distance to a neighbour that the slider allows.
 */
const [SPACING, GAP, WIDTH] = [450, 450, 130];
const PROP = 1;
/** Movement in px up to which a touch is a tap. */
const STILL = 5;
/** Initial height of new pipes: the middle of the smallest screen. */
const MIDDLE = 640;
/**
 * Room in px that the slider gives a pipe with no successor.
 */
const LAST_WAY = 1000;

/**
 * Keeps red and alpha and reduces green and blue to a fifth, which marks the selected view.
 */
const red = (): ColorMatrixFilter =>
  new ColorMatrixFilter([1, 0, 0, 0, 0, 0, 0.2, 0, 0, 0, 0, 0, 0.2, 0, 0, 0, 0, 0, 1, 0]);
/** Returns the number in a text field, or undefined if there is none. */
const numberIn = ({ text }: TextInput): number | undefined =>
  text.trim() && Number.isFinite(Number(text)) ? Number(text) : undefined;

/** Records with their views. One of them can be selected. */
class Entries<Item extends XY, View extends DisplayObject & { show(item: Item): void }> {
  /**
   * Items and views always have the same length and order; an index is valid for both.
   */
  items: Item[] = [];
  views: View[] = [];
  /**
   * Index of the selected record, or -1 for none.
   */
  selected = -1;

  constructor(
    private readonly make: () => View,
    private readonly layer: { addChild(view: View): unknown },
  ) {}

  get current(): Item | undefined {
    return this.items[this.selected];
  }
  /**
   * Does not adjust the selection, so a new record must go behind the selected one, as InsertPipe
   * and appending do.
   */
  insert(item: Item, at = this.items.length): void {
    const view = this.make();
    this.items.splice(at, 0, item);
    this.views.splice(at, 0, view);
    this.layer.addChild(view);
    view.touchEnabled = true;
    view.show(item);
  }
  remove(at = this.selected): void {
    // Also covers a selection of -1, so the delete button does nothing when no record is selected.
    if (!this.items[at]) return;
    this.items.splice(at, 1);
    this.views.splice(at, 1)[0].removeFromParent();
    // The indices behind the removed record have shifted, so the selection is dropped instead of
    // pointing to another record.
    this.select(-1);
  }
  clear(): void {
    while (this.items.length) this.remove(this.items.length - 1);
  }
  /**
   * Takes over the given objects themselves; later edits change them.
   */
  replace(items: readonly Item[]): void {
    this.clear();
    for (const item of items) this.insert(item);
  }
  select(index: number): void {
    // Limits the index at the top only: 9 becomes 3 with four records, and any index becomes -1 in
    // an empty list.
    this.selected = Math.min(index, this.items.length - 1);
    for (const [i, view] of this.views.entries()) view.filters = i === this.selected ? [red()] : [];
  }
  refresh(): void {
    for (const [i, view] of this.views.entries()) view.show(this.items[i]);
  }
  indexOf(target: DisplayObject): number {
    // The touched object may be a part inside a view, so the search climbs through its parents
    // until a view of this list is found.
    for (let part: DisplayObject | null = target; part; part = part.parent) {
      const index = this.views.indexOf(part as View);
      if (index >= 0) return index;
    }
    return -1;
  }
}

/**
 * Merges with the class of the same name, which gives it the typed parts of the skin without
 * declaring them as fields.
 */
export interface FlappyManEditorView extends FlappyManEditorViewSkin {}
/** Editor for designers: arranges the pipes and props of a piece, and copies them in the format of the tables. */
export class FlappyManEditorView extends BaseEuiView {
  static override IS_FULL = true;
  /**
   * Always the opposite of the mapDrag box: a ticked box holds the map still and lets records be
   * dragged.
   */
  private isMapDraggable = true;
  private pipeEditor!: Entries<Pipe, FlappyManPipeView>;
  private propEditor!: Entries<Prop, FlappyManCollectionView>;
  /**
   * Last position of the finger on the stage; null while nothing is touched.
   */
  private finger: XY | null = null;
  /**
   * The record being dragged. It is the list's own object, so moving it changes the list.
   */
  private held: XY | null = null;

  protected override initUI(): void {
    this.pipeEditor = new Entries<Pipe, FlappyManPipeView>(() => new FlappyManPipeView(), this.pipes);
    this.propEditor = new Entries<Prop, FlappyManCollectionView>(() => new FlappyManCollectionView(), this.collections);
    const taps: [DisplayObject, () => void][] = [
      [this.genPipeBtn, () => this.Generate()],
      [this.deletePipeBtn, () => this.Delete()],
      [this.InsertBtn, () => this.InsertPipe()],
      [this.genCollectionBtn, () => this.addProp()],
      [this.deleteCollBtn, () => this.propEditor.remove()],
      [this.clearAll, () => this.clear()],
      [this.pipeToJsonBtn, () => this.copy(pipesToText(this.pipeEditor.items))],
      [this.collToJsonBtn, () => this.copy(propsToText(this.propEditor.items))],
      [this.ImportBtn, () => this.showImport(true)],
      [this.checkBtn, () => this.ImportCfg()],
      [this.cancelBtn, () => this.showImport(false)],
      [this.backToGameBtn, () => this.CloseSelf()],
    ];
    for (const [button, act] of taps)
      this._AddClick(button, () => {
        act();
        this.showFields();
      });
    this._AddChange(this.mapDrag, () => {
      this.isMapDraggable = !this.mapDrag.selected;
    });
    // Fields take effect when they lose focus, so half-typed numbers are not applied.
    for (const field of [
      this.nextDis,
      this.defaultInterval,
      this.Interval,
      this.pipePosX,
      this.pipePosY,
      this.pipeType,
      this.pipeSelectId,
    ])
      field.addEventListener(Event.FOCUS_OUT, this.applyPipeFields, this);
    for (const field of [this.collKind, this.collPosX, this.collPosY, this.collSelectId])
      field.addEventListener(Event.FOCUS_OUT, this.applyPropFields, this);
    for (const slider of [this.posXSlider, this.posYSlider]) this._AddChange(slider, this.slide);
    this.touchMove.SetTouchEvent(
      (event) => this.touch(event),
      (event) => this.drag(event),
      (event, isTap) => {
        this.finger = this.held = null;
        // With a movable map, the choice waits for the release, so that dragging across a pipe
        // does not select it. Otherwise touch has already chosen.
        if (this.isMapDraggable && isTap) this.choose(event);
      },
      STILL,
      1,
    );
  }

  protected override OnOpen(): void {
    // These defaults must be in place before Generate, which reads them for the first pipe.
    this.nextDis.text = String(SPACING);
    this.defaultInterval.text = String(GAP);
    this.stage!.addEventListener(KeyEvent.DOWN, this.onKey, this);
    this.showImport(false);
    this.Generate();
    this.showFields();
  }

  private onKey({ keyCode }: { keyCode: number }): void {
    if (keyCode !== KEY_F) return;
    this.mapDrag.selected = !this.mapDrag.selected;
    // Set here as well, so that the result does not depend on whether changing the box by code
    // raises its change event.
    this.isMapDraggable = !this.mapDrag.selected;
  }

  // ---- fingers

  private touch(event: TouchEvent): void {
    this.finger = { x: event.stageX, y: event.stageY };
    if (!this.isMapDraggable) this.held = this.choose(event);
  }

  /** Selects what is at the finger. While the map can be dragged, another tap deselects it. */
  private choose(event: TouchEvent): XY | null {
    const target = this.main.hitTest(event.stageX, event.stageY);
    if (!target) return null;
    const [pipe, prop] = [this.pipeEditor.indexOf(target), this.propEditor.indexOf(target)];
    // While the map is held still, a touch never deselects, because the touched record is about to
    // be dragged. Pipe and prop have separate selections, so one of each can be selected together.
    if (pipe >= 0) this.pipeEditor.select(this.isMapDraggable && pipe === this.pipeEditor.selected ? -1 : pipe);
    if (prop >= 0) this.propEditor.select(this.isMapDraggable && prop === this.propEditor.selected ? -1 : prop);
    this.showFields();
    // Returns the record that was hit, or null if nothing was hit or the tap has just deselected
    // it.
    return (prop >= 0 ? this.propEditor.current : pipe >= 0 ? this.pipeEditor.current : null) ?? null;
  }

  private drag({ stageX, stageY }: TouchEvent): void {
    if (!this.finger) return;
    const [dx, dy] = [stageX - this.finger.x, stageY - this.finger.y];
    // Each move is measured from the previous one, so the finger's position has to be updated
    // every time.
    this.finger = { x: stageX, y: stageY };
    if (this.isMapDraggable) this.main.x += dx;
    else if (this.held) {
      this.held.x += dx;
      this.held.y += dy;
      this.showFields();
    }
  }

  // ---- pipes

  private get spacing(): number {
    return numberIn(this.nextDis) ?? SPACING;
  }

  Generate(): void {
    const last = this.pipeEditor.items.at(-1);
    // With a spacing of 450, the pipes stand at 0, 450, 900 and so on; an empty list starts at 0.
    const x = last ? last.x + this.spacing : 0;
    this.pipeEditor.insert({ type: 0, dis: numberIn(this.defaultInterval) ?? GAP, x, y: MIDDLE });
  }

  /** Deletes the selected pipe and moves the following ones forward. */
  Delete(): void {
    const { items, selected } = this.pipeEditor;
    const [pipe, next] = [items[selected], items[selected + 1]];
    if (!pipe) return;
    const way = next ? next.x - pipe.x : 0;
    // With pipes at 0, 450 and 900, deleting the middle one moves the last to 450. This must
    // precede the removal, which clears the selection.
    for (const later of items.slice(selected + 1)) later.x -= way;
    this.pipeEditor.remove();
  }

  /** Adds a pipe after the selected one and moves the following ones back. */
  InsertPipe(): void {
    const { items, selected, current } = this.pipeEditor;
    if (!current) return;
    // With pipes at 0, 450 and 900, a spacing of 450 and the first one selected, the others move
    // to 900 and 1350 and the new one takes 450.
    for (const later of items.slice(selected + 1)) later.x += this.spacing;
    this.pipeEditor.insert({ type: 0, dis: GAP, x: current.x + this.spacing, y: MIDDLE }, selected + 1);
  }

  private applyPipeFields(): void {
    const { current, selected } = this.pipeEditor;
    // The values go to the pipe selected so far; only afterwards may the index field choose
    // another one.
    if (current) {
      const [x, y] = [numberIn(this.pipePosX), numberIn(this.pipePosY)];
      // A position counts only if both numbers are readable, and x is kept from going below 0.
      if (x !== undefined && y !== undefined) Object.assign(current, { x: Math.max(0, x), y });
      current.dis = numberIn(this.Interval) ?? current.dis;
      const type = numberIn(this.pipeType);
      if (type === 0 || type === 1) current.type = type;
    }
    const index = numberIn(this.pipeSelectId);
    // A negative index selects the first pipe, and one that is too large the last.
    if (index !== undefined && index !== selected) this.pipeEditor.select(Math.max(0, index));
    // Writes the stored values back, which also replaces input that was not accepted.
    this.showFields();
  }

  private slide(): void {
    const { current } = this.pipeEditor;
    if (!current) return;
    Object.assign(current, { x: this.posXSlider.value, y: this.posYSlider.value });
    this.showFields();
  }

  // ---- props

  private addProp(): void {
    // Places the prop at the centre of the visible part: with a width of 640 and the map moved to
    // -900, x is 320 + 900 = 1220.
    this.propEditor.insert({ type: PROP, x: this.width / 2 - this.main.x, y: this.height / 2 });
  }

  private applyPropFields(): void {
    const { current, selected } = this.propEditor;
    if (current) {
      current.type = numberIn(this.collKind) ?? current.type;
      const [x, y] = [numberIn(this.collPosX), numberIn(this.collPosY)];
      if (x !== undefined && y !== undefined) Object.assign(current, { x, y });
    }
    const index = numberIn(this.collSelectId);
    if (index !== undefined && index !== selected) this.propEditor.select(Math.max(0, index));
    this.showFields();
  }

  // ---- display

  private showFields(): void {
    const { pipeEditor, propEditor } = this;
    pipeEditor.refresh();
    propEditor.refresh();
    this.pipeCount.text = say('水管数量：{0}', pipeEditor.items.length);
    this.collCount.text = say('道具数量：{0}', propEditor.items.length);
    const [pipe, prop] = [pipeEditor.current, propEditor.current];
    const show = (field: { text: string }, value: number | undefined): void => {
      field.text = value === undefined ? '' : String(value);
    };
    show(this.Interval, pipe?.dis);
    show(this.pipePosX, pipe?.x);
    show(this.pipePosY, pipe?.y);
    show(this.pipeType, pipe?.type);
    // Tests the pipe and not the index, so that index 0 is shown and the field is empty only
    // without a selection.
    show(this.pipeSelectId, pipe && pipeEditor.selected);
    show(this.collKind, prop?.type);
    show(this.collPosX, prop?.x);
    show(this.collPosY, prop?.y);
    show(this.collSelectId, prop && propEditor.selected);
    const before = pipeEditor.items[pipeEditor.selected - 1];
    const after = pipeEditor.items[pipeEditor.selected + 1];
    // Between neighbours at 450 and 1350 and with a WIDTH of 130, the slider runs from 580 to
    // 1220; without the second neighbour, it runs to 1580.
    const least = before ? before.x + WIDTH : 0;
    const most = after ? after.x - WIDTH : least + LAST_WAY;
    show(this.posXMin, pipe && least);
    show(this.posXMax, pipe && most);
    show(this.posYMin, 0);
    show(this.posYMax, this.height);
    if (!pipe) return;
    // The value comes last, so that it meets the limits of this pipe and not those of the one
    // selected before.
    Object.assign(this.posXSlider, { minimum: least, maximum: most, value: pipe.x });
    Object.assign(this.posYSlider, { minimum: 0, maximum: this.height, value: pipe.y });
  }

  // ---- text

  private clear(): void {
    this.propEditor.clear();
    this.pipeEditor.clear();
  }

  private copy(text: string): void {
    void Util.copyToClipboard(text);
    // The text is also printed, so it can be taken from the console if the clipboard refuses it.
    console.log('FlappyManPieceConfig');
    console.log(text);
  }

  private showImport(on: boolean): void {
    this.inputCfg.visible = on;
    // Empties both inputs on opening and on closing, so no old text is imported again.
    this.pipeInput.text = this.collInput.text = '';
  }

  /** Replaces the lists with the pasted texts. */
  ImportCfg(): void {
    const read = <Item>(text: string, replace: (items: Item[]) => void): void => {
      // A blank input leaves its list alone, so pipes and props can be imported separately.
      // Unreadable text also keeps the list and shows a tip.
      if (!text.trim()) return;
      const items = fromText(text);
      if (items) replace(items as Item[]);
      else tip(() => say('内容的格式不正确'));
    };
    read<Pipe>(this.pipeInput.text, (pipes) => this.pipeEditor.replace(pipes));
    read<Prop>(this.collInput.text, (props) => this.propEditor.replace(props));
    // Has to follow both reads, since it empties the inputs.
    this.showImport(false);
  }

  protected override OnClose(): void {
    this.stage?.removeEventListener(KeyEvent.DOWN, this.onKey, this);
    // Without this, the next OnOpen would append its first pipe to the old ones.
    this.clear();
  }
}
