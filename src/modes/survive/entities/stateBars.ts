/*
 * Draws the bars above units as rounded shapes whose horizontal scale shows a share. The base bar
 * shows health and moves to its unit in `onUpdate`; the player's bar adds experience below it and
 * the level to its left.
 */
import { Container, Label, Shape } from '../../../engine';
import type { SurviveUnitEntityBase } from './SurviveUnitEntityBase';

const HEIGHT = 8;

/** A bar above a unit. */
class StateBar extends Container {
  protected unit: SurviveUnitEntityBase | null = null;
  private readonly fill: Shape;

  constructor(
    private readonly size: number,
    private readonly lift: number,
    color: number,
  ) {
    super();
    this.touchEnabled = this.touchChildren = false;
    // The dark shape is added first to lie behind the fill, and its edge of 2 shows as a frame.
    this.bar(0x2a1c22, 0, 2);
    this.fill = this.bar(color, 0, 0);
  }

  protected bar(color: number, y: number, edge: number): Shape {
    const shape = this.addChild(new Shape());
    shape.graphics
      .beginFill(color)
      .drawRoundRect(-edge, -edge, this.size + 2 * edge, HEIGHT + 2 * edge, HEIGHT, HEIGHT)
      .endFill();
    // The drawing starts at x 0, so scaling shrinks it towards its left end while the full bar
    // stays centred: 84 wide begins at −42.
    shape.x = -this.size / 2;
    shape.y = y;
    return shape;
  }

  init(unit: SurviveUnitEntityBase): void {
    this.unit = unit;
    this.onUpdate();
  }
  refreshHpBar(percent: number): void {
    this.fill.scaleX = Math.max(0, Math.min(1, percent / 100));
  }
  onUpdate(): void {
    if (this.unit) this.setPosition({ x: this.unit.x, y: this.unit.y - this.lift });
  }
}

/** Health of a boss. */
export class SurviveEnemyStateBar extends StateBar {
  constructor() {
    super(130, 130, 0xe0503c);
  }
}

/** Health, experience and level of the player. */
export class SurvivePlayerStateBar extends StateBar {
  private readonly exp: Shape;
  private readonly level = this.addChild(new Label());

  constructor() {
    super(84, 92, 0x7ad65c);
    this.bar(0x2a1c22, HEIGHT + 3, 2);
    this.exp = this.bar(0x62c4f0, HEIGHT + 3, 0);
    Object.assign(this.level, { size: 20, bold: true, textColor: 0xfff4d2, stroke: 4, strokeColor: 0x2a1c22 });
    this.level.setPosition({ x: -72, y: -3 });
  }

  refreshExpBar(percent: number): void {
    this.exp.scaleX = Math.max(0, Math.min(1, percent / 100));
  }
  refreshLv(level: number): void {
    this.level.text = String(level);
    // The right end of the text stays at −50, so more digits grow to the left, away from the bar.
    this.level.x = -50 - this.level.width;
  }
}
