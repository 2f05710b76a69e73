import { CanvasSource, Texture as PixelView, Sprite } from 'pixi.js';
import { borrowCanvas, returnCanvas } from '../display/canvas';
import { DisplayObject } from '../display/DisplayObject';
import { type Drawn, drawLater } from '../display/drawQueue';
import { Event } from '../events';
import { TouchEvent } from '../input/TouchEvent';
import { cut, flow, type Line, type StyledText } from './flow';
import { type FullStyle, fontOf, type TextRun, type TextStyle } from './style';

/** Sent by a label when a link in it is tapped; `data` is what stands in the link. */
export class TextEvent extends Event {
  static readonly LINK = 'link';
}

const hex = (color: number): string => `#${(color & 0xffffff).toString(16).padStart(6, '0')}`;

/** Text of one or several styles. It breaks lines at its width; without a width it is as wide as its text. */
export class Label extends DisplayObject implements Drawn {
  /** The fonts that every label starts with. */
  static fontFamily = 'SimHei,SimSun,Arial';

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
  #pixels: PixelView | undefined;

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

  /** Stretches of text, each with the style in which it differs from the label's own. */
  get textFlow(): readonly TextRun[] {
    return this.#runs;
  }

  set textFlow(value: readonly TextRun[] | null) {
    this.#runs = value ?? [];
    const links = this.#runs.some((run) => run.style?.href !== undefined);
    if (links && !this.#hasLinks) {
      this.touchEnabled = true;
      this.addEventListener(TouchEvent.TAP, this.#tapped, this);
    }
    this.#hasLinks ||= links;
    this.#changed();
  }

  #hasLinks = false;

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
  /** False: the text stays in one line, however long. */
  get wordWrap(): boolean {
    return this.#wrap;
  }
  set wordWrap(value: boolean) {
    this.#wrap = value;
    this.#changed();
  }
  /** More lines than this end with "…". */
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

  /** Text that is wider than this is drawn smaller; 0 sets no limit. */
  get scaleMaxWidth(): number {
    return this.#widest;
  }
  set scaleMaxWidth(value: number) {
    if (this.#widest === value) return;
    this.#widest = value;
    this.#shrink();
  }

  #shrink(): void {
    if (this.#widest <= 0) return;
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

  /** The width at which lines break. */
  get #limit(): number {
    if (!this.#wrap && this.#most === Number.POSITIVE_INFINITY) return Number.POSITIVE_INFINITY;
    if (!Number.isNaN(this.layoutWidth)) return this.layoutWidth;
    return Number.isNaN(this.explicitWidth) ? this.maxWidth : this.explicitWidth;
  }

  #flowText(): void {
    const limit = this.#limit;
    if (this.#flowedAt === limit) return;
    this.#flowedAt = limit;
    const styled: StyledText[] = this.#runs.map(({ text, style }) => ({
      text,
      style: style && Object.keys(style).length ? { ...this.#style, ...definedOf(style) } : this.#style,
    }));
    const lines = flow(styled, this.#wrap ? limit : Number.POSITIVE_INFINITY, this.#spacing, this.#style.size);
    this.#lines = this.#runs.length ? cut(lines, this.#wrap ? this.#most : 1, limit) : [];
    this.#textHeight = this.#lines.reduce((sum, line) => sum + line.height, 0);
    drawLater(this);
  }

  protected override get naturalWidth(): number {
    this.#flowText();
    return Math.ceil(this.#lines.reduce((most, line) => Math.max(most, line.width), 0));
  }

  protected override get naturalHeight(): number {
    this.#flowText();
    return this.#textHeight;
  }

  override measure(): void {
    this.measuredWidth = this.naturalWidth;
    this.measuredHeight = this.naturalHeight;
  }

  /** A given width can break the text anew, and then the height is another. */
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

  #lineX(line: Line): number {
    const free = this.width - line.width;
    return this.#align === 'center' ? free / 2 : this.#align === 'right' ? free : 0;
  }

  get #firstY(): number {
    const free = this.height - this.#textHeight;
    return this.#vertical === 'middle' ? free / 2 : this.#vertical === 'bottom' ? free : 0;
  }

  /** Where a character stands, for a caret: the place before the character with this index. */
  placeOf(index: number): { x: number; y: number; height: number } {
    this.#flowText();
    let left = index;
    let y = this.#firstY;
    for (const [row, line] of this.#lines.entries()) {
      for (const piece of line.pieces) {
        if (left <= piece.text.length) {
          const x = this.#lineX(line) + piece.x + this.#widthOf(piece.text.slice(0, left), piece.style);
          return { x, y, height: line.height };
        }
        left -= piece.text.length;
      }
      if (row === this.#lines.length - 1) return { x: this.#lineX(line) + line.width, y, height: line.height };
      y += line.height;
    }
    return { x: this.#align === 'center' ? this.width / 2 : 0, y, height: this.#style.size };
  }

  #widthOf(text: string, style: FullStyle): number {
    return text ? flow([{ text, style }], Number.POSITIVE_INFINITY)[0].width : 0;
  }

  redraw(): void {
    if (!this.stage?.renderer) return;
    this.#flowText();
    const sprite = this.node as Sprite;
    const edge = this.#runs.reduce((most, run) => Math.max(most, run.style?.stroke ?? 0), this.#style.stroke) + 2;
    const { resolution } = this.stage;
    const width = Math.ceil((Math.max(this.width, this.naturalWidth) + 2 * edge) * resolution);
    const height = Math.ceil((Math.max(this.height, this.#textHeight) + 2 * edge) * resolution);
    if (!this.#lines.length) {
      this.#free();
      return;
    }
    const canvas = (this.#pixels?.source.resource as HTMLCanvasElement | undefined) ?? borrowCanvas(width, height);
    if (canvas.width !== width || canvas.height !== height) {
      canvas.width = width;
      canvas.height = height;
    }
    const context = canvas.getContext('2d')!;
    context.setTransform(resolution, 0, 0, resolution, edge * resolution, edge * resolution);
    context.clearRect(-edge, -edge, width, height);
    context.lineJoin = 'round';
    let y = this.#firstY;
    for (const line of this.#lines) {
      this.#drawLine(context, line, this.#lineX(line), y + line.baseline);
      y += line.height;
    }
    if (this.#pixels) {
      this.#pixels.source.resize(width / resolution, height / resolution, resolution);
      this.#pixels.source.update();
    } else {
      this.#pixels = new PixelView({ source: new CanvasSource({ resource: canvas, resolution }), dynamic: true });
      sprite.texture = this.#pixels;
    }
    this.originX = this.originY = edge;
    this.applyScale();
  }

  #drawLine(context: CanvasRenderingContext2D, line: Line, left: number, baseline: number): void {
    for (const { text, style, x } of line.pieces) {
      if (!style.stroke) continue;
      context.font = fontOf(style);
      context.strokeStyle = hex(style.strokeColor);
      context.lineWidth = style.stroke * 2;
      context.strokeText(text, left + x, baseline);
    }
    for (const { text, style, x, width } of line.pieces) {
      context.font = fontOf(style);
      context.fillStyle = hex(style.textColor);
      context.fillText(text, left + x, baseline);
      if (style.underline)
        context.fillRect(left + x, baseline + style.size * 0.12, width, Math.max(1, style.size / 16));
    }
  }

  /** Gives the drawn pixels back; they are drawn again when the label is next seen. */
  #free(): void {
    if (!this.#pixels) return;
    (this.node as Sprite).texture = PixelView.EMPTY;
    const canvas = this.#pixels.source.resource as HTMLCanvasElement;
    this.#pixels.destroy(true);
    returnCanvas(canvas);
    this.#pixels = undefined;
  }

  protected override attached(): void {
    drawLater(this);
  }

  protected override detached(): void {
    this.#free();
  }

  override destroy(): void {
    this.#free();
    super.destroy();
  }

  #tapped(event: TouchEvent): void {
    const p = this.globalToLocal(event.stageX, event.stageY);
    let y = this.#firstY;
    for (const line of this.#lines) {
      if (p.y >= y && p.y < y + line.height) {
        const x = p.x - this.#lineX(line);
        const href = line.pieces.find((piece) => x >= piece.x && x < piece.x + piece.width)?.style.href;
        if (href !== undefined) this.dispatchEvent(new TextEvent(TextEvent.LINK, false, false, href));
        return;
      }
      y += line.height;
    }
  }
}

const definedOf = (style: TextStyle): TextStyle =>
  Object.fromEntries(Object.entries(style).filter(([, value]) => value !== undefined));
