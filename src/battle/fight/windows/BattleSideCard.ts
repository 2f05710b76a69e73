import { ResDataPath } from '../../../core/resources/ResDataPath';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { Component, Ease, Group, Image, Label, Tween } from '../../../engine';
import type { Changes } from '../../record/types';

/** Largest size of an icon, the distance of icons, and the space for all of them, in px. */
const [ICON, GAP, WIDTH, HEIGHT] = [52, 6, 116, 84];
/** Distance of a skill's name above the icon. */
const ABOVE = 20;
const NAME = { size: 22, bold: true, textColor: 0xffe9a8, stroke: 3, strokeColor: 0x2f2a24, includeInLayout: false };

/** The number of columns in which the icons are largest. */
function largest(count: number): { size: number; columns: number } {
  const sizeIn = (space: number, icons: number): number => Math.floor((space + GAP) / icons) - GAP;
  const choices = Array.from({ length: count }, (_, i) => {
    const columns = i + 1;
    return { columns, size: Math.min(ICON, sizeIn(WIDTH, columns), sizeIn(HEIGHT, Math.ceil(count / columns))) };
  });
  return choices.reduce((best, choice) => (choice.size >= best.size ? choice : best), { size: 0, columns: 1 });
}

export interface BattleSideCard extends BattleSideCardSkin {}
/** One side of a fight: chances, damage dealt, and helpers outside the field. */
export class BattleSideCard extends Component {
  override touchEnabled = false;
  private readonly units = new Map<number, Group>();

  /** `units`: position → item id whose icon represents the helper. */
  setData(attributes: Changes | undefined, units: Readonly<Record<number, number>>): void {
    this.radar.visible = !!attributes;
    if (attributes) this.radar.setData(attributes);
    this.unitGroup.removeChildren();
    this.units.clear();
    const all = Object.entries(units);
    const { size, columns } = largest(all.length);
    for (const [i, [position, id]] of all.entries()) {
      const row = Math.floor(i / columns);
      const inRow = Math.min(columns, all.length - row * columns);
      const left = (WIDTH - inRow * (size + GAP) + GAP) / 2;
      const at = { x: left + (i % columns) * (size + GAP), y: row * (size + GAP) };
      this.addUnit(Number(position), id, size).setPosition(at);
    }
    this.setDamage(0);
  }

  private addUnit(position: number, id: number, size: number): Group {
    const holder = Object.assign(new Group(), { width: size, height: size });
    const picture = new Image(ResDataPath.GetImgByID(id));
    Object.assign(picture, { width: size, height: size, anchorOffsetX: size / 2, anchorOffsetY: size / 2 });
    picture.setPosition({ x: size / 2, y: size / 2 });
    holder.addChild(picture);
    this.unitGroup.addChild(holder);
    this.units.set(Math.abs(position), holder);
    return holder;
  }

  setDamage(damage: number): void {
    this.damageLabel.text = CommonUtils.overLength(Math.abs(damage));
  }

  /** Animates the icon of a helper that acts. The name of his skill rises from it. */
  runIconEff(position: number, speed: number, skill: string): void {
    const holder = this.units.get(Math.abs(position));
    const icon = holder?.getChildAt(0);
    if (!icon) return;
    this.showName(skill, this.unitGroup.x + holder!.x + holder!.width / 2, this.unitGroup.y + holder!.y - ABOVE, speed);
    const to = (scale: number) => ({ scaleX: scale, scaleY: scale });
    Tween.get(icon, { override: true })
      .to(to(0.9), 67 / speed)
      .to(to(1.21), 67 / speed)
      .to(to(1.3), 133 / speed, Ease.sineOut)
      .to(to(0.9), 100 / speed)
      .to(to(1), 100 / speed);
  }

  private showName(name: string, x: number, y: number, speed: number): void {
    const label = Object.assign(new Label(), { text: name, ...NAME, x });
    this.addChild(label);
    label.validateNow();
    label.anchorOffsetX = label.width / 2;
    label.y = y;
    Tween.get(label)
      .to({ y: y - 45, alpha: 0.9 }, 160 / speed, Ease.sineIn)
      .wait(180 / speed)
      .to({ y: y - 65, alpha: 1 }, 180 / speed, Ease.sineIn)
      .to({ y: y - 105, alpha: 0.3 }, 320 / speed, Ease.sineIn)
      .call(() => label.removeFromParent());
  }
}
