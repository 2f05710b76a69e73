/*
 * Plays one attack and applies its hits to the defender. The attacker's animation triggers the
 * strikes, and each strike either launches a projectile or lands at once. A landed hit shows its
 * burst first and then, possibly after a delay, changes the health, shows the number and plays the
 * sound. Projectiles and delays run on timers apart from the script, so the defender is looked up
 * again when they end.
 */
import { GameConst } from '../../core/constants/GameConst';
import { DisplayUtils } from '../../core/effects/DisplayUtils';
import { GameModules } from '../../core/modules/GameModules';
import { TimerManager } from '../../core/timers/TimerManager';
import { Util } from '../../core/util/Util';
import { resources } from '../../engine';
import { EffDir } from '../effects/MapEffMgr';
import type { MapEntity } from '../entity/MapEntity';
import { GameMap } from '../map/GameMap';
import { type AttackRow, BecastPos, type WeaponRow } from './attackRows';
import { showDamage } from './damage';
import type { FightGround } from './FightGround';
import { kept, type Script } from './script';
import { playRoleCritSoundEffect } from './shout';

/** Damage of one hit. */
export interface Blow {
  damage: number;
  isCrit: boolean;
}

/** One attack with its hits. */
export interface Step {
  stepDamage: Blow[];
  aprCfg?: WeaponRow;
  effCfg?: AttackRow;
}

/** Attacker and defender. */
export interface Pair {
  ground: FightGround;
  attacker: MapEntity;
  defender: MapEntity;
  /** Whether it is the user's own fight. Others show no damage numbers. */
  isSelf: boolean;
}

interface Place {
  x: number;
  y: number;
}

/** Speed of projectiles in px per ms. */
const FLY_SPEED = 2.5;
const BONES = { [BecastPos.Bottom]: 'p_s', [BecastPos.Center]: 'center', [BecastPos.Top]: 'p_h' };
const DEFAULT_HIT = 'sp_skill_hit_normal_1001';

/**
 * An unlisted position counts as the centre. Without a bone, the point lies 50 px above the
 * character's own position.
 */
const pointOf = (who: MapEntity, kind = BecastPos.Center): Place =>
  who.bone(BONES[kind] ?? BONES[BecastPos.Center]) ?? { x: who.x, y: who.y - 50 };

/** An attack at arm's length, or from afar when something flies. */
export function* attack(pair: Pair, step: Step): Script {
  const { aprCfg, effCfg, stepDamage } = step;
  const { attacker } = pair;
  // The functions below read `effCfg` without checking it, so an attack that lacks either row ends
  // here without a hit.
  if (!aprCfg || !effCfg) {
    console.log('缺少外观配置、技能特效配置！');
    return;
  }
  let landed = 0;
  const strike = () => {
    // If the animation strikes more often than there are hits, the last hit is repeated: with two
    // hits, a third strike uses the second again.
    const blow = stepDamage[landed++] ?? stepDamage.at(-1)!;
    const land = () => hit(pair, step, blow);
    const time = effCfg.flyImg?.file ? shoot(pair, effCfg.flyImg) : 0;
    if (time) TimerManager.ins().doTimer(time, 1, land);
    else land();
  };
  // Waits for the animation but not for projectiles, which may land after the script has ended.
  yield* kept(attacker.playOnce(effCfg.atkAnim, strike));
  // Apply the remaining hits, since an invisible figure reports none.
  while (landed < stepDamage.length) strike();
}

/** Launches a projectile and returns its flight time in ms. */
function shoot({ attacker, defender }: Pair, { file, type, tType, anim }: NonNullable<AttackRow['flyImg']>): number {
  const from = attacker.bone('p_l') ?? pointOf(attacker);
  const to = pointOf(defender, tType);
  // A distance of 500 px takes 200 ms. A distance of 0 gives 0, and the hit then lands at once.
  const time = Math.hypot(to.x - from.x, to.y - from.y) / FLY_SPEED;
  GameModules.MapEffMgr.createMapEff(file, from, to, GameMap.GetMap().mMapEntityView.topLayer, time, anim, type);
  return time;
}

/** Plays the effects of a hit: those of the weapon, or else of the attack. */
function burst({ attacker, defender }: Pair, { aprCfg = {}, effCfg }: Step): void {
  const { becastEff } = effCfg!;
  // A weapon with its own attacks takes the place and files from the attack row, other weapons
  // from `boom`.
  const { type, files } = aprCfg.wuqiEffectId ? (becastEff ?? {}) : (aprCfg.boom ?? {});
  const wanted = files?.[0] || becastEff?.files?.[0] || DEFAULT_HIT;
  const known = resources.has(`${wanted}_png`);
  if (!known) console.log(`缺少武器爆点资源${wanted},用默认资源代替`);
  const direction = attacker.x > defender.x ? EffDir.Left : EffDir.Right;
  const { x, y } = pointOf(defender, type);
  // The offset is divided by the scale because the effect is placed in the defender's own
  // coordinates: at `scaleX` -1, 20 px to the right becomes -20.
  const place = { x: (x - defender.x) / defender.scaleX, y: (y - defender.y) / defender.scaleY };
  const play = (file: string) =>
    GameModules.MapEffMgr.PlayBecastEff(defender.GetHandle(), place, direction, file, becastEff?.anim);
  play(known ? wanted : DEFAULT_HIT);
  const below = files?.[1] && play(files[1]);
  if (below) below.isTargetBottom = true;
}

function hit(pair: Pair, step: Step, blow: Blow): void {
  const { ground, defender } = pair;
  const handle = defender.GetHandle();
  // While a projectile flies, the defender may leave the ground or its handle may pass to another
  // entity.
  if (ground.GetEntity(handle) !== defender) return;
  ground.GetEnitytFSM(handle)?.OnHurt?.();
  burst(pair, step);
  const delay = (step.effCfg!.becastEff?.animDelay?.[0] ?? 0) * GameConst.SEC_MILLI_PER_FRAME;
  const count = () => ground.GetEntity(handle) === defender && PlayHpEff(pair, step, blow);
  if (delay) TimerManager.ins().doTimer(delay, 1, count);
  else count();
}

/** Shows a hit: reduces the health, shows the damage and plays the sound. */
function PlayHpEff({ attacker, defender, isSelf }: Pair, { aprCfg, effCfg }: Step, { damage, isCrit }: Blow): void {
  const { m_Info: info } = defender;
  // Damage is negative, so adding it lowers the health: 361 and -133 give 228.
  info.Hp = (info.Hp ?? 0) + damage;
  defender.SetHpBarValue(info.Hp, info.MaxHp ?? 1);
  defender.flinch(attacker.x, isCrit);
  if (isSelf) {
    const { x, y } = pointOf(defender);
    showDamage({ x, y: y - 20 }, damage, isCrit);
    if (isCrit) {
      if (Util.getCriShakeSetting() > 0) DisplayUtils.shakeIt2(GameMap.GetMap(), 1);
      playRoleCritSoundEffect(attacker);
    }
  }
  if (!attacker.m_Info.isPlaySoundEff) return;
  const key = isCrit ? 'critSoundEff' : 'soundEff';
  // A weapon without its own attacks uses its own sound first and the attack's sound as a
  // fallback.
  const sound = (aprCfg!.wuqiEffectId ? '' : aprCfg![key]) || effCfg![key];
  if (sound) GameModules.SoundManager?.PlayEffect(sound, 1);
}
