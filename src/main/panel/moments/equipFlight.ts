/*
 * Builds an icon for the piece, centres it on its start and tweens it to its target, both
 * converted to the layer's own coordinates. With a `pace` it pulses on arrival and leaves a flash
 * behind; without one it just vanishes. Both ways end in `done`, as does a missing icon class, so
 * the caller can continue there.
 */
import { registry } from '../../../core/modules/registry';
import { type Container, Ease, type Point, Tween } from '../../../engine';
import type { Equip } from '../../../role/equip/EquipModel';

const [PACE, PULSE] = [400, 150];
const size = (scale: number) => ({ scaleX: scale, scaleY: scale });

/** Animates a piece of equipment to its slot, or without a `pace` to a preset. Positions are in stage coordinates. */
export function flyEquip(
  equip: Equip,
  from: Point,
  to: Point,
  layer: Container,
  done: () => void,
  pace?: number,
): void {
  const Icon = registry.get('EquipListItem');
  if (!Icon) {
    done();
    return;
  }
  const icon = new Icon();
  icon.data = { equip };
  // Lays the icon out at once, since the anchor in its middle needs its size.
  icon.validateNow();
  icon.anchorOffsetX = icon.width / 2;
  icon.anchorOffsetY = icon.height / 2;
  const [start, end] = [from, to].map(({ x, y }) => layer.globalToLocal(x, y));
  Object.assign(icon, size(0.75), { x: start.x, y: start.y, touchEnabled: false });
  layer.addChild(icon);
  const land = () => {
    icon.removeFromParent();
    done();
    const flash = registry.get('SpineHelper')?.createAsyncSpine('sp_ui_zhuangbei');
    if (!flash) return;
    flash.setPosition(end);
    layer.addChild(flash);
    void flash
      .setAnimation(0, 'a_1', false)
      .waitPlayEnd()
      .then(() => flash.removeFromParent());
  };
  // With a `pace` of 2, the flight takes 200 ms and each pulse 75 ms, so `done` runs after 350 ms.
  const flight = Tween.get(icon).to({ x: end.x, y: end.y, ...size(0.6) }, PACE / (pace ?? 1), Ease.sineInOut);
  if (pace) {
    const pulse = PULSE / pace;
    flight.to(size(1.2), pulse, Ease.sineInOut).to(size(1), pulse, Ease.sineInOut).call(land);
  } else
    flight.call(() => {
      icon.removeFromParent();
      done();
    });
}
