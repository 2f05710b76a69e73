/*
 * Sends a projectile effect across the field in the way its row's type selects. `send` looks the
 * way up in `ways`; each way first orients the effect with `turn` or `mirror`, then lets `glide`
 * or `once` animate it and take it off its parent. The effect must already stand at `from`,
 * because the tweens start from its current position.
 */
import { Tween } from '../../engine';
import type { SkeletonAnimation } from '../../ui/spine';
import { FlyType } from '../effects/FlyType';
import { BattleCtrl } from './BattleCtrl';
import type { EffectRow } from './SkillHelp';

export interface Place {
  x: number;
  y: number;
}

interface Flight {
  effect: SkeletonAnimation;
  from: Place;
  to: Place;
  row: NonNullable<EffectRow['flyImg']>;
  /** Flight duration in ms. */
  time: number;
}

const WIDTH = 720;
/** Distance in px beyond the field at which missed projectiles are removed. */
const BEYOND = 500;

/**
 * A shot from x 600 to x 100 at one height gets 180 degrees, which would leave the picture upside
 * down; negating scaleY rights it.
 */
const turn = ({ effect, from, to }: Flight): void => {
  effect.rotation = (Math.atan2(to.y - from.y, to.x - from.x) * 180) / Math.PI;
  if (to.x < from.x) effect.scaleY *= -1;
};
const mirror = ({ effect, from, to }: Flight): void => {
  if (to.x < from.x) effect.scaleX *= -1;
};

function once({ effect, row }: Flight): void {
  void effect
    .setAnimation(0, row.anim ?? 'a_1', false)
    .waitPlayEnd()
    .then(() => effect.removeFromParent());
}

function glide({ effect, row }: Flight, to: Place, time: number): void {
  effect.setAnimation(0, row.anim ?? 'a_1', true);
  Tween.get(effect)
    .to({ x: to.x, y: to.y }, time)
    .call(() => effect.removeFromParent());
}

const ways: Partial<Record<FlyType, (flight: Flight) => void>> = {
  [FlyType.Normal](flight) {
    turn(flight);
    glide(flight, flight.to, flight.time);
  },
  [FlyType.Ray](flight) {
    const { effect, from, to } = flight;
    turn(flight);
    effect.scaleX = Math.hypot(to.x - from.x, to.y - from.y) / BattleCtrl.RAY_WIDTH;
    once(flight);
  },
  [FlyType.Anim_Play_One](flight) {
    mirror(flight);
    once(flight);
    // Removal waits for the animation in `once`, not for this tween, so an animation shorter than
    // `time` ends the flight early.
    Tween.get(flight.effect).to({ x: flight.to.x, y: flight.to.y }, flight.time);
  },
  [FlyType.NotMove](flight) {
    turn(flight);
    once(flight);
  },
  [FlyType.Anim_Move](flight) {
    const { effect, from, to, row, time } = flight;
    const { offY = 0, moveDis = BEYOND } = row;
    mirror(flight);
    effect.y += offY;
    const x = to.x < from.x ? -moveDis : WIDTH + moveDis;
    // From x 200 towards x 520 with the default distance, x is 1220 and share is 1020 / 320 =
    // 3.19, so 320 ms become 1020 ms and the speed stays that of a flight to the target.
    const share = (x - from.x) / (to.x - from.x || 1);
    glide(flight, { x, y: effect.y + (to.y - effect.y) * share }, time * share);
  },
};

/** Moves an effect on the field from one position to another. */
export function send(flight: Flight): void {
  const { type = FlyType.Normal } = flight.row;
  const way = ways[type];
  if (way) way(flight);
  else {
    console.log(`未实现的飞行类型：${type}`);
    flight.effect.removeFromParent();
  }
}
