import { ResDataPath } from '../../../core/resources/ResDataPath';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { Component, Ease, Group, Image, Tween } from '../../../engine';
import type { Changes } from '../../record/types';

const ICON = 52;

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
    for (const [position, id] of Object.entries(units)) this.addUnit(Number(position), id);
    this.setDamage(0);
  }

  private addUnit(position: number, id: number): void {
    const holder = Object.assign(new Group(), { width: ICON, height: ICON });
    const picture = new Image(ResDataPath.GetImgByID(id));
    Object.assign(picture, { width: ICON, height: ICON, anchorOffsetX: ICON / 2, anchorOffsetY: ICON / 2 });
    picture.setPosition({ x: ICON / 2, y: ICON / 2 });
    holder.addChild(picture);
    this.unitGroup.addChild(holder);
    this.units.set(Math.abs(position), holder);
  }

  setDamage(damage: number): void {
    this.damageLabel.text = CommonUtils.overLength(Math.abs(damage));
  }

  /** Animates the icon of a helper that acts. */
  runIconEff(position: number, speed: number): void {
    const icon = this.units.get(Math.abs(position))?.getChildAt(0);
    if (!icon) return;
    const to = (scale: number) => ({ scaleX: scale, scaleY: scale });
    Tween.get(icon, { override: true })
      .to(to(0.9), 67 / speed)
      .to(to(1.21), 67 / speed)
      .to(to(1.3), 133 / speed, Ease.sineOut)
      .to(to(0.9), 100 / speed)
      .to(to(1), 100 / speed);
  }
}
