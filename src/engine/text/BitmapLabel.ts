/*
 * Shows a text as a row of sprites, one for each character that the font contains. Changes to the
 * text, font, spacing or alignment lead to `#arrange`, which places the sprites, stores the width
 * of the row and then aligns it. A change of the label's size only repeats the alignment. A font
 * given by name may arrive later, and until then the previous one stays in use.
 */
import { Container as Node, Sprite } from 'pixi.js';
import { DisplayObject } from '../display/DisplayObject';
import { Texture, type TextureFrame } from '../display/Texture';

/** A font whose characters are pictures on one texture. The distance to the next character is the width of the source picture. */
export class BitmapFont {
  readonly #glyphs = new Map<string, Texture>();

  constructor(
    readonly texture: Texture,
    frames: Record<string, TextureFrame>,
  ) {
    for (const [char, frame] of Object.entries(frames)) {
      const glyph = new Texture(texture.bitmapData, frame);
      // The glyphs share the bitmap of the font's texture, so disposing of one glyph must not free
      // it for the others.
      glyph.disposeBitmapData = false;
      this.#glyphs.set(char, glyph);
    }
  }

  getTexture(char: string): Texture | undefined {
    return this.#glyphs.get(char);
  }

  get lineHeight(): number {
    let most = 0;
    for (const glyph of this.#glyphs.values()) most = Math.max(most, glyph.height);
    return most;
  }

  dispose(): void {
    for (const glyph of this.#glyphs.values()) glyph.dispose();
    this.texture.dispose();
  }
}

/** Finds a font by its name. Calls `done` immediately, later or never. */
export type FontGetter = (name: string, done: (font: BitmapFont | null) => void) => void;

/** Text in a bitmap font, for example damage numbers. */
export class BitmapLabel extends DisplayObject {
  static getFont: FontGetter = (_name, done) => done(null);

  #wanted: string | BitmapFont | null = null;
  #face: BitmapFont | null = null;
  #content = '';
  #spacing = 0;
  #align: 'left' | 'center' | 'right' = 'left';
  #textWidth = 0;

  constructor(text = '', font: string | BitmapFont | null = null) {
    super(new Node());
    // Set directly, without arranging: there are no glyphs before a font is set, and setting the
    // font arranges the text.
    this.#content = text;
    if (font) this.font = font;
  }

  get font(): string | BitmapFont | null {
    return this.#wanted;
  }

  set font(value: string | BitmapFont | null) {
    if (this.#wanted === value) return;
    this.#wanted = value;
    if (typeof value !== 'string') {
      this.#face = value;
      this.#arrange();
      return;
    }
    BitmapLabel.getFont(value, (font) => {
      // The answer may come after another font was chosen. If `a` is requested, then `b`, a late
      // `a` must not replace `b`.
      if (this.#wanted !== value) return;
      this.#face = font;
      this.#arrange();
    });
  }

  get text(): string {
    return this.#content;
  }

  set text(value: string) {
    const text = String(value ?? '');
    if (this.#content === text) return;
    this.#content = text;
    this.#arrange();
  }

  get letterSpacing(): number {
    return this.#spacing;
  }

  set letterSpacing(value: number) {
    this.#spacing = value;
    this.#arrange();
  }

  get textAlign(): 'left' | 'center' | 'right' {
    return this.#align;
  }

  set textAlign(value: 'left' | 'center' | 'right') {
    this.#align = value;
    this.#arrange();
  }

  #arrange(): void {
    const sprites = this.node.children as Sprite[];
    let used = 0;
    let x = 0;
    for (const char of this.#content) {
      const glyph = this.#face?.getTexture(char);
      if (!glyph) continue;
      // `children` grows with `addChild`, so sprites from earlier texts are used first and new
      // ones are added only when they run out.
      const sprite = sprites[used] ?? this.node.addChild(new Sprite());
      used++;
      sprite.texture = glyph.pixels;
      sprite.position.x = x;
      sprite.visible = true;
      x += glyph.width + this.#spacing;
    }
    for (let i = used; i < sprites.length; i++) sprites[i].visible = false;
    // No spacing follows the last character: three glyphs of width 10 with spacing 2 leave `x` at
    // 36, but the text is 34 wide. A strongly negative spacing gives 0 at least.
    this.#textWidth = Math.max(0, x - (used ? this.#spacing : 0));
    this.#alignText();
    this.invalidateSize();
    this.parent?.childResized(this);
  }

  #alignText(): void {
    const free = this.width - this.#textWidth;
    // For a label of width 100 and a text of 34, `free` is 66, so the origin is -33 for `center`
    // and -66 for `right`. A text wider than the label starts at the left edge with every
    // alignment.
    this.originX = this.#align === 'left' || free <= 0 ? 0 : this.#align === 'center' ? -free / 2 : -free;
    this.applyScale();
  }

  protected override resized(): void {
    super.resized();
    this.#alignText();
  }

  override updateDisplayList(): void {
    this.#alignText();
  }

  protected override get naturalWidth(): number {
    return this.#textWidth;
  }

  protected override get naturalHeight(): number {
    return this.#face?.lineHeight ?? 0;
  }

  override measure(): void {
    this.measuredWidth = this.naturalWidth;
    this.measuredHeight = this.naturalHeight;
  }
}
