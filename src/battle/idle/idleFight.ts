import { RandomSure } from '../../core/random/SeededRandom';
import { Ease, Label, Tween } from '../../engine';
import type { MapEntity } from '../entity/MapEntity';
import { GameMap } from '../map/GameMap';

export interface FightRequest {
  atk: number;
  /** In percent. */
  critRatio: number;
  /** How many blows it takes. */
  count: number;
  /** The server's; everybody who watches sees the same fight. */
  seed: number;
}

export interface Blow {
  damage: number;
  crit: boolean;
}

/** The blows of a fight, and the health with which exactly the last one ends it. */
export function planFight({ atk, critRatio, count, seed }: FightRequest): { blows: Blow[]; totalHp: number } {
  const random = new RandomSure();
  random.setSeed(seed);
  const attack = Math.floor(0.83 * atk) + 50;
  const blows = Array.from({ length: count }, () => {
    const crit = Math.floor(random.random(0, 100)) < critRatio;
    return { damage: crit ? 2 * attack : attack, crit };
  });
  const dealt = blows.reduce((sum, { damage }) => sum + damage, 0);
  return { blows, totalHp: dealt - attack + Math.floor((random.random(0, 100) / 100) * attack) };
}

/** A number that jumps out of somebody who was hit. */
export function showDamage(target: MapEntity, { damage, crit }: Blow, color = crit ? 0xffd05a : 0xffffff): void {
  const label = new Label(`${crit ? '暴击 ' : ''}-${damage}`);
  Object.assign(label, { size: crit ? 36 : 28, bold: true, stroke: 3, strokeColor: 0x5a1d14, wordWrap: false });
  label.textColor = color;
  label.validateNow();
  label.x = target.x - label.width / 2;
  label.y = target.y - 150;
  GameMap.GetMap().effects.addChild(label);
  Tween.get(label)
    .to({ y: label.y - 60 }, 500, Ease.cubicOut)
    .to({ alpha: 0 }, 250)
    .call(() => label.removeFromParent());
}
