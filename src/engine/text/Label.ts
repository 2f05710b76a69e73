import { Texture as PixelView, Sprite } from 'pixi.js';
import { DisplayObject } from '../display/DisplayObject';
import { cancelDraw, type Drawn, drawLater } from '../display/drawQueue';
import { Rectangle } from '../display/geometry';
import { Event } from '../events';
import { TouchEvent } from '../input/TouchEvent';
import { type Drawing, giveBackDrawing, takeDrawing } from './drawings';
import { cut, flow, type Line, type Piece, type StyledText } from './flow';
import { textWidth } from './measure';
import { type FullStyle, fontOf, type TextRun, type TextStyle } from './style';

/** Sent by a label when a link is tapped. `data` is the target of the link. */
export class TextEvent extends Event {
  static readonly LINK = 'link';
}

interface XY {
  x: number;
  y: number;
}

/** The largest texture size that all graphics cards support. Longer texts are drawn with a lower resolution. */
const LARGEST = 4096;

const hex = (color: number): string => `#${(color & 0xffffff).toString(16).padStart(6, '0')}`;

/** Text in one or several styles. Lines are wrapped at the width of the label, if it has one. */
export class Label extends DisplayObject implements Drawn {
  /** The default fonts of all labels. */
  static fontFamily = "SimHei,SimSun,Arial,'PingFang SC','Noto Sans CJK SC',sans-serif";

  readonly #style: FullStyle = {
    size: 22,
    textColor: 0x2f2a24,
    stroke: 0,
    strokeColor: 0x000000,
    bold: false,
    italic: false,
    underline: false,
    fontFamily: Label.fontFamily,
  };
  #runs: readonly TextRun[] = [];
  #align: 'left' | 'center' | 'right' = 'left';
  #vertical: 'top' | 'middle' | 'bottom' = 'top';
  #spacing = 0;
  #wrap = true;
  #most = Number.POSITIVE_INFINITY;
  #widest = 0;
  #lines: Line[] = [];
  #textHeight = 0;
  #flowedAt = Number.NaN;
  #drawing: Drawing | undefined;
  #hasLinks = false;
  #window: XY | undefined;

  constructor(text = '') {
    super(new Sprite({ roundPixels: true }));
    if (text) this.text = text;
  }

  get text(): string {
    return this.#runs.map((run) => run.text).join('');
  }

  set text(value: string) {
    const text = value === null || value === undefined ? '' : String(value);
    if (this.#runs.length <= 1 && !this.#runs[0]?.style && (this.#runs[0]?.text ?? '') === text) return;
    this.textFlow = text ? [{ text }] : [];
  }

  /** The text as a list of pieces. Each one contains only the styles that differ from those of the label. */
  get textFlow(): readonly TextRun[] {
    return this.#runs;
  }

  set textFlow(value: readonly TextRun[] | null) {
    this.#runs = value ?? [];
    this.#listenToLinks(this.#runs.some(({ style }) => style?.href !== undefined));
    this.#changed();
  }

  /** Enables touch only while the text contains links. */
  #listenToLinks(links: boolean): void {
    if (this.#hasLinks === links) return;
    this.#hasLinks = this.touchEnabled = links;
    if (links) this.addEventListener(TouchEvent.TAP, this.#tapped, this);
    else this.removeEventListener(TouchEvent.TAP, this.#tapped, this);
  }

  get size(): number {
    return this.#style.size;
  }
  set size(value: number) {
    this.restyle('size', value);
  }
  get textColor(): number {
    return this.#style.textColor;
  }
  set textColor(value: number) {
    this.restyle('textColor', value);
  }
  get stroke(): number {
    return this.#style.stroke;
  }
  set stroke(value: number) {
    this.restyle('stroke', value);
  }
  get strokeColor(): number {
    return this.#style.strokeColor;
  }
  set strokeColor(value: number) {
    this.restyle('strokeColor', value);
  }
  get bold(): boolean {
    return this.#style.bold;
  }
  set bold(value: boolean) {
    this.restyle('bold', value);
  }
  get italic(): boolean {
    return this.#style.italic;
  }
  set italic(value: boolean) {
    this.restyle('italic', value);
  }
  get underline(): boolean {
    return this.#style.underline;
  }
  set underline(value: boolean) {
    this.restyle('underline', value);
  }
  get fontFamily(): string {
    return this.#style.fontFamily;
  }
  set fontFamily(value: string) {
    this.restyle('fontFamily', value);
  }

  private restyle<K extends keyof TextStyle>(key: K, value: FullStyle[K]): void {
    if (this.#style[key] === value) return;
    this.#style[key] = value;
    this.#changed();
  }

  get textAlign(): 'left' | 'center' | 'right' {
    return this.#align;
  }
  set textAlign(value: 'left' | 'center' | 'right') {
    this.#align = value;
    drawLater(this);
  }
  get verticalAlign(): 'top' | 'middle' | 'bottom' {
    return this.#vertical;
  }
  set verticalAlign(value: 'top' | 'middle' | 'bottom') {
    this.#vertical = value;
    drawLater(this);
  }
  get lineSpacing(): number {
    return this.#spacing;
  }
  set lineSpacing(value: number) {
    this.#spacing = value;
    this.#changed();
  }
  /** If false, lines end only at line breaks in the text. */
  get wordWrap(): boolean {
    return this.#wrap;
  }
  set wordWrap(value: boolean) {
    this.#wrap = value;
    this.#changed();
  }
  /** The maximum number of lines. Longer text ends with "…". */
  get maxLines(): number {
    return this.#most;
  }
  set maxLines(value: number) {
    this.#most = value;
    this.#changed();
  }

  get numLines(): number {
    this.#flowText();
    return this.#lines.length;
  }

  /** The maximum width in px. Wider text is scaled down; 0 means no limit. */
  get scaleMaxWidth(): number {
    return this.#widest;
  }
  set scaleMaxWidth(value: number) {
    const limit = Math.max(0, value);
    if (this.#widest === limit) return;
    this.#widest = limit;
    if (limit) this.#shrink();
    else this.scaleX = this.scaleY = 1;
  }

  #shrink(): void {
    if (!this.#widest) return;
    const share = this.#widest / Math.max(this.naturalWidth, this.#widest);
    this.scaleX = this.scaleY = Math.round(share * 1e4) / 1e4;
  }

  #changed(): void {
    this.#flowedAt = Number.NaN;
    this.#shrink();
    drawLater(this);
    this.invalidateSize();
    this.invalidateDisplayList();
    this.parent?.childResized(this);
  }

  /** The width at which lines are wrapped. */
  get #limit(): number {
    if (!this.#wrap && this.#most === Number.POSITIVE_INFINITY) return Number.POSITIVE_INFINITY;
    if (!Number.isNaN(this.layoutWidth)) return this.layoutWidth;
    return Number.isNaN(this.explicitWidth) ? this.maxWidth : this.explicitWidth;
  }

  #flowText(): void {
    const limit = this.#limit;
    if (this.#flowedAt === limit) return;
    this.#flowedAt = limit;
    this.#lines = this.#linesAt(limit);
    this.#textHeight = this.#lines.reduce((sum, line) => sum + line.height, 0);
    drawLater(this);
  }

  #linesAt(limit: number): Line[] {
    if (!this.#runs.length) return [];
    const styled: StyledText[] = this.#runs.map(({ text, style }) => ({
      text,
      style: style && Object.keys(style).length ? { ...this.#style, ...definedOf(style) } : this.#style,
    }));
    const lines = flow(styled, this.#wrap ? limit : Number.POSITIVE_INFINITY, this.#spacing, this.#style.size);
    return this.#most < Number.POSITIVE_INFINITY ? cut(lines, this.#most, limit) : lines;
  }

  protected override get naturalWidth(): number {
    this.#flowText();
    return widthOf(this.#lines);
  }

  protected override get naturalHeight(): number {
    this.#flowText();
    return this.#textHeight;
  }

  /** The measured width does not depend on the width set by the parent, so that a parent with the size of its content can grow. */
  override measure(): void {
    this.measuredWidth = Number.isNaN(this.layoutWidth) ? this.naturalWidth : widthOf(this.#linesAt(this.maxWidth));
    this.measuredHeight = this.naturalHeight;
  }

  /** The width can change the line breaks, and so the height. */
  override setLayoutSize(width: number, height: number): void {
    super.setLayoutSize(width, height);
    drawLater(this);
    if (this.#flowedAt === this.#limit) return;
    const before = this.#textHeight;
    this.#flowText();
    if (this.#textHeight !== before) this.invalidateSize();
  }

  protected override resized(): void {
    super.resized();
    drawLater(this);
  }

  /** The scroll position of the text. If it is set, the text is clipped at the edges of the label. */
  get textScroll(): Readonly<XY> | undefined {
    return this.#window;
  }

  set textScroll(value: Readonly<XY> | undefined) {
    if (value?.x === this.#window?.x && value?.y === this.#window?.y) return;
    this.#window = value && { x: value.x, y: value.y };
    drawLater(this);
  }

  /** The x position of a line with the given width, depending on the alignment. */
  #startOf(width: number): number {
    const free = Math.round(this.width - width);
    const x = this.#align === 'center' ? Math.floor(free / 2) : this.#align === 'right' ? free : 0;
    return this.#window ? Math.max(0, x) - this.#window.x : x;
  }

  get #firstY(): number {
    const free = Math.round(this.height - this.#textHeight);
    const y = this.#vertical === 'middle' ? Math.floor(free / 2) : this.#vertical === 'bottom' ? free : 0;
    return this.#window ? Math.max(0, y) - this.#window.y : y;
  }

  /** The area to draw: the label and any text that extends beyond it. */
  get #drawnArea(): Rectangle {
    const { width, height } = this;
    if (this.#window) return new Rectangle(0, 0, width, height);
    const { naturalWidth } = this;
    const left = Math.min(0, this.#startOf(naturalWidth));
    const top = Math.min(0, this.#firstY);
    return new Rectangle(left, top, Math.max(width, naturalWidth), Math.max(height, this.#textHeight));
  }

  /**
   * Returns the rectangles of the characters between two text indices, one for each line. For a single index, returns the rectangle of a
   * cursor.
   */
  boxesOf(from: number, to = from): Rectangle[] {
    this.#flowText();
    const boxes: Rectangle[] = [];
    for (const [i, line] of this.#lines.entries()) {
      const next = this.#lines[i + 1]?.start ?? Number.POSITIVE_INFINITY;
      if (to < line.start || from >= next) continue;
      const left = placeIn(line, Math.max(from, line.start));
      const right = to < next ? placeIn(line, to) : line.width;
      boxes.push(new Rectangle(this.#startOf(line.width) + left, this.#firstY + line.top, right - left, line.height));
    }
    return boxes.length ? boxes : [new Rectangle(this.#startOf(0), this.#firstY, 0, this.#style.size)];
  }

  /** Returns the text index nearest to a point of the label. */
  indexAt(x: number, y: number): number {
    const line = this.#lineAt(y) ?? this.#lines.at(y < this.#firstY ? 0 : -1);
    return line ? indexIn(line, x - this.#startOf(line.width)) : 0;
  }

  #lineAt(y: number): Line | undefined {
    this.#flowText();
    const inText = y - this.#firstY;
    return this.#lines.find(({ top, height }) => inText >= top && inText < top + height);
  }

  redraw(): void {
    if (!this.stage?.renderer) return;
    this.#flowText();
    if (!this.#lines.length) {
      this.#free();
      return;
    }
    const edge = this.#runs.reduce((most, run) => Math.max(most, run.style?.stroke ?? 0), this.#style.stroke) + 2;
    const area = this.#drawnArea;
    const resolution = Math.min(this.stage.resolution, LARGEST / (Math.max(area.width, area.height) + 2 * edge));
    const width = Math.ceil((area.width + 2 * edge) * resolution);
    const height = Math.ceil((area.height + 2 * edge) * resolution);
    this.originX = edge - area.x;
    this.originY = edge - area.y;
    this.applyScale();
    const lines = this.#lines.map((line) => ({
      pieces: line.pieces,
      left: this.#startOf(line.width),
      baseline: this.#firstY + line.top + line.baseline,
    }));
    const place = [width, height, resolution, this.originX, this.originY];
    const look = lines.reduce((before, line) => before + lookOf(line), place.join());
    if (look === this.#drawing?.look) return;
    const draw = (context: CanvasRenderingContext2D): void => {
      context.setTransform(resolution, 0, 0, resolution, this.originX * resolution, this.originY * resolution);
      context.lineJoin = 'round';
      context.save();
      if (this.#window) {
        // The canvas may be larger than the label.
        context.beginPath();
        context.rect(-edge, -edge, area.width + 2 * edge, area.height + 2 * edge);
        context.clip();
      }
      for (const line of lines) drawLine(context, line);
      context.restore();
    };
    this.#drawing = takeDrawing(look, { width, height, resolution }, draw, this.#drawing);
    (this.node as Sprite).texture = this.#drawing.paper;
  }

  /** Frees the drawn pixels. They are drawn again when the label becomes visible. */
  #free(): void {
    if (!this.#drawing) return;
    (this.node as Sprite).texture = PixelView.EMPTY;
    giveBackDrawing(this.#drawing);
    this.#drawing = undefined;
  }

  protected override attached(): void {
    drawLater(this);
  }

  protected override detached(): void {
    cancelDraw(this);
    this.#free();
  }

  override destroy(): void {
    this.#free();
    super.destroy();
  }

  #tapped(event: TouchEvent): void {
    const { x, y } = this.globalToLocal(event.stageX, event.stageY);
    const line = this.#lineAt(y);
    const left = x - this.#startOf(line?.width ?? 0);
    const href = line?.pieces.find((piece) => left >= piece.x && left < piece.x + piece.width)?.style.href;
    if (href !== undefined) this.dispatchEvent(new TextEvent(TextEvent.LINK, false, false, href));
  }
}

const widthOf = (lines: readonly Line[]): number =>
  Math.ceil(lines.reduce((most, line) => Math.max(most, line.width), 0));

/** A line with its position. */
interface PlacedLine extends Pick<Line, 'pieces'> {
  left: number;
  baseline: number;
}

/** A key that is equal for lines that look the same. */
function lookOf({ pieces, left, baseline }: PlacedLine): string {
  let look = '';
  for (const { text, style, x } of pieces) {
    const { textColor, stroke, strokeColor, underline } = style;
    look += `\n${left + x},${baseline},${textColor},${stroke},${strokeColor},${underline},${fontOf(style)}\n${text}`;
  }
  return look;
}

function drawLine(context: CanvasRenderingContext2D, { pieces, left, baseline }: PlacedLine): void {
  for (const { text, style, x } of pieces) {
    if (!style.stroke) continue;
    context.font = fontOf(style);
    context.strokeStyle = hex(style.strokeColor);
    context.lineWidth = style.stroke * 2;
    context.strokeText(text, left + x, baseline);
  }
  for (const { text, style, x, width } of pieces) {
    context.font = fontOf(style);
    context.fillStyle = hex(style.textColor);
    context.fillText(text, left + x, baseline);
    if (style.underline) context.fillRect(left + x, baseline + style.size * 0.12, width, Math.max(1, style.size / 16));
  }
}

const definedOf = (style: TextStyle): TextStyle =>
  Object.fromEntries(Object.entries(style).filter(([, value]) => value !== undefined));

/** The distance from the start of the line to a text index. */
function placeIn(line: Line, index: number): number {
  const piece = line.pieces.findLast(({ start }) => start <= index);
  return piece ? piece.x + widthUntil(piece, index - piece.start) : 0;
}

const widthUntil = ({ text, style, width }: Piece, length: number): number =>
  length >= text.length ? width : textWidth(text.slice(0, length), fontOf(style));

function indexIn({ pieces, start }: Line, x: number): number {
  const piece = pieces.findLast((p) => p.x <= x) ?? pieces[0];
  if (!piece) return start;
  let index = 0;
  for (const char of piece.text) {
    const middle = (widthUntil(piece, index) + widthUntil(piece, index + char.length)) / 2;
    if (piece.x + middle > x) break;
    index += char.length;
  }
  return piece.start + index;
}
