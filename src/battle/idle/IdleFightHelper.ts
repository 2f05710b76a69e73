import { GameModules } from '../../core/modules/GameModules';
import { RandomSure } from '../../core/random/SeededRandom';
import { ShowDataKey } from '../../ui/spine';
import { Act, type MapEntity } from '../entity/MapEntity';
import { GameMap } from '../map/GameMap';
import { createAtkPool } from './attackPool';
import { SkillAtkType, type WeaponRow } from './attackRows';
import { attack, type Pair, type Step } from './blows';
import type { FightGround } from './FightGround';
import { dash, doubleJump } from './moves';
import type { Script } from './script';
import { weaponTypeOf } from './weaponType';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/idle/IdleFightHelper': {
      AppearanceConfig?: Record<number, WeaponRow>;
    };
  }
}

/** Data of a fight sent to all spectators. */
export interface FightRequest {
  /** Attacker and defender. */
  idA: string;
  idB: string;
  atk: number;
  /** Probability of critical hits in percent. */
  critRatio: number;
  /** Number of attacks needed. */
  count: number;
  /** Displayed level of the opponent. */
  lev: number;
  randSeed: number;
  isBoss?: boolean;
}

/** How an attacker approaches his opponent. */
export enum IdleFightMoveType {
  None = 0,
  Run = 1,
  Dash = 2,
  DoubleJump = 3,
}

export enum IdleFightAtkType {
  melee = 0,
  remote = 1,
}

/** A fight with its calculated result. */
export interface IdleFight {
  /** Whether it is the user's own fight. */
  isSelf: boolean;
  attackerHandle: string;
  defenderHandle: string;
  moveType: IdleFightMoveType;
  atkType: IdleFightAtkType;
  totalHp: number;
  damage: number;
  /** Position of the attacker. */
  targetPos: { x: number; y: number };
  level: number;
  fightData: Step[];
}

const DEFAULT_WEAPON = 30401;
/** Additional distance in px for archers. */
const SHOT = 200;
const REACH = 50;
const NEAR = 10;

const ground = (): FightGround | undefined => GameModules.RaidMgr.mMapRaid as FightGround | undefined;

function weaponOf({ m_Info: { roleShowData } }: MapEntity): WeaponRow | undefined {
  const worn = roleShowData?.[ShowDataKey.wuqi] ?? 0;
  const { AppearanceConfig: rows } = GameModules.Config;
  return rows?.[worn > 0 ? worn : DEFAULT_WEAPON];
}

/** Returns a position beside the defender at the distance of the weapon, or closer if there is an obstacle. */
function standBeside(attacker: MapEntity, defender: MapEntity, more: number): { x: number; y: number } {
  const hook = defender.bone('p_atk');
  const reach = (hook ? Math.abs(hook.x - defender.x) : REACH) + more;
  const side = attacker.x > defender.x ? 1 : -1;
  const place = { x: defender.x + side * reach, y: (hook?.y ?? defender.y) + 3 };
  const [from, to] = [GameMap.PosToCell(defender.x, defender.y), GameMap.PosToCell(place.x, place.y)];
  let last: { x: number; y: number } | undefined;
  for (let X = from.X; ; X += side) {
    if (!GameMap.checkWalkable(X, from.Y)) return last ?? { x: attacker.x, y: attacker.y };
    if (X === to.X) return place;
    last = GameMap.CellToPos(X, from.Y);
  }
}

/** The short fights for treasure boxes. Client and server use the same seed, so every player sees the same fight. */
export class IdleFightHelper {
  /** Forces a critical hit for the player's first attack. */
  private static fristCrit = false;

  static createAtkPool = createAtkPool;

  /** Calculates a fight. Returns undefined if one of the fighters does not exist. */
  static CreateRandActionData(request: FightRequest): IdleFight | undefined {
    const { idA, idB, critRatio, count, lev, randSeed, isBoss } = request;
    const random = new RandomSure();
    random.setSeed(randSeed);
    const draw = <T>(list: readonly T[] = []): T => list[Math.floor(random.random(0, list.length))];
    const damage = Math.floor(0.83 * request.atk) + 50;
    // Unused, but later random numbers depend on this draw.
    random.random(0, 100);
    const [attacker, defender] = [ground()?.GetEntity(idA), ground()?.GetEntity(idB)];
    if (!attacker || !defender) return undefined;

    const aprCfg = weaponOf(attacker);
    const held = weaponTypeOf(attacker.m_Info.roleShowData, aprCfg);
    const pools = createAtkPool(aprCfg?.wuqiEffectId);
    const normal = pools.normalAtkPool[held];
    const remote = !!aprCfg?.wuqiEffectId && normal?.[0]?.atkType === SkillAtkType.yuancheng;
    const targetPos = standBeside(attacker, defender, remote && !isBoss ? SHOT : 0);
    const there = Math.hypot(attacker.x - targetPos.x, attacker.y - targetPos.y) < NEAR;

    const own = idA === GameModules.ActorModel.actorID;
    const fightData: Step[] = [];
    let crits = 0;
    for (let done = 0; done < count; done++) {
      let effCfg = draw(normal);
      if (count - done < 2) effCfg = draw(pools.singleAtkPool[held]);
      if (effCfg?.costCount === 2) {
        done++;
        const blow = { damage: -damage, isCrit: false };
        fightData.push({ stepDamage: [blow, { ...blow }], aprCfg, effCfg });
        continue;
      }
      const first = own && !IdleFightHelper.fristCrit;
      const isCrit = Math.floor(random.random(0, 100)) < critRatio || first;
      if (first) IdleFightHelper.fristCrit = true;
      if (isCrit) {
        crits++;
        effCfg = draw(pools.critAtkPool[held]);
      }
      fightData.push({ stepDamage: [{ damage: isCrit ? -2 * damage : -damage, isCrit }], aprCfg, effCfg });
    }
    return {
      isSelf: false,
      attackerHandle: idA,
      defenderHandle: idB,
      moveType: there ? IdleFightMoveType.None : IdleFightMoveType.Dash,
      atkType: remote ? IdleFightAtkType.remote : IdleFightAtkType.melee,
      // Chosen so that exactly the last hit kills.
      totalHp: (count + crits - 1) * damage + Math.floor((random.random(0, 100) / 100) * damage),
      damage,
      targetPos,
      level: lev,
      fightData,
    };
  }

  /** Plays a fight on the map. */
  static PlayMoveToAttack(fight: IdleFight, ended?: () => void): void {
    const map = ground();
    const [attacker, defender] = [map?.GetEntity(fight.attackerHandle), map?.GetEntity(fight.defenderHandle)];
    if (!map || !attacker || !defender) return;
    Object.assign(defender.m_Info, { MaxHp: fight.totalHp, Hp: fight.totalHp });
    const { isSelf } = fight;
    map.createBattleRaid(play({ ground: map, attacker, defender, isSelf }, fight), attacker.GetHandle(), ended);
  }
}

function* play(pair: Pair, { level, totalHp, moveType, targetPos, fightData }: IdleFight): Script {
  const { ground: map, attacker, defender } = pair;
  const face = () => {
    attacker.LookPos(defender.x);
    defender.LookPos(attacker.x);
  };
  for (const who of [defender, attacker]) map.GetMoveTeamByHandle(who.GetHandle())?.StopMove();
  attacker.targetHandle = defender.GetHandle();
  defender.canAttacked = false;
  try {
    face();
    defender.ShowLevel(level);
    defender.SetHpBarValue(totalHp, totalHp);
    // The health bar starts full instead of sliding up from its value in the last fight.
    defender.GetHpBar().setValueNow(totalHp);
    if (moveType === IdleFightMoveType.Dash) yield* dash(attacker, targetPos);
    if (moveType === IdleFightMoveType.DoubleJump) yield* doubleJump(attacker, targetPos);
    face();
    map.GetEnitytFSM(defender.GetHandle())?.SetTarget?.(attacker.GetHandle());
    for (const step of fightData) yield* attack(pair, step);
  } finally {
    // Kill the opponent even if the fight was interrupted, since the server counts it as won.
    map.GetEnitytFSM(defender.GetHandle())?.die?.();
    attacker.targetHandle = '';
    attacker.play(Act.Stand);
  }
}
