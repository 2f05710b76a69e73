import { Group, Image, Label } from '../../engine';
import { TitleItem } from '../../ui/people';

const INK = 0x2f2a24;
const LINE = 25;
const NEXT_LINE = 24;
const ICON = 26;
/** Titles are drawn for windows. */
const TITLE = { width: 180, height: 56, scale: 0.7 };
const PAPER = 0xf6ecd2;

const line = (size: number): Label =>
  Object.assign(new Label(), { size, textColor: PAPER, stroke: 2, strokeColor: INK, wordWrap: false, visible: false });

/** Texts above a character: title, name with icon, and realm. The object's origin is at the bottom. */
export class MapEntityTxt extends Group {
  private readonly nameLabel = line(21);
  private readonly nextLabel = line(20);
  private readonly icon = Object.assign(new Image(), { width: ICON, height: ICON, visible: false });
  private titlePart: TitleItem | undefined;

  constructor() {
    super();
    this.layout = null;
    this.touchEnabled = this.touchChildren = false;
    for (const part of [this.nameLabel, this.nextLabel, this.icon]) this.addChild(part);
  }

  get text(): string {
    return this.nameLabel.text;
  }

  set text(text: string) {
    this.nameLabel.text = text;
    this.arrange();
  }

  /** Sets the line below the name. */
  SetNextText(text: string): void {
    this.nextLabel.text = text;
    this.arrange();
  }

  SetPKNameColor(color: number): void {
    this.nameLabel.textColor = color;
  }

  /** Outline colour of the name. */
  set strokeColor(color: number) {
    this.nameLabel.strokeColor = color;
  }

  /** Sets the icon in front of the name; an empty text removes it. */
  SetNameIcon(source: string): void {
    this.icon.source = source || null;
    this.icon.visible = !!source;
    this.arrange();
  }

  /** Sets the title above the name; 0 removes it. */
  SetTitle(title: number, scale = 1): void {
    if (!this.titlePart && title <= 0) return;
    this.titlePart ??= new TitleItem();
    const { titlePart: item } = this;
    this.addChild(item);
    item.visible = title > 0;
    item.scaleX = item.scaleY = TITLE.scale * scale;
    if (item.data !== title) item.data = title;
    this.arrange();
  }

  private arrange(): void {
    const { nameLabel, nextLabel, icon, titlePart } = this;
    let top = 0;
    let widest = 0;
    for (const [label, height] of [
      [nextLabel, NEXT_LINE],
      [nameLabel, LINE],
    ] as const) {
      label.visible = !!label.text;
      if (!label.visible) continue;
      label.validateNow();
      top -= height;
      Object.assign(label, { x: -label.width / 2, y: top });
      widest = Math.max(widest, label.width);
    }
    Object.assign(icon, { x: nameLabel.x - ICON - 2, y: nameLabel.y - 2 });
    if (titlePart?.visible) {
      const width = TITLE.width * titlePart.scaleX;
      top -= TITLE.height * titlePart.scaleY;
      Object.assign(titlePart, { x: -width / 2, y: top });
      widest = Math.max(widest, width);
    }
    this.width = widest;
    this.height = -top;
  }
}
