/*
 * Turns buff effects into new units on the battlefield. One entry point spawns units for the
 * owner's hero through battle timers matched to the attack animation, and the other lets summoned
 * units leave a copy at their position. Both end in `battle.entities.SpawnSummon`. The exported
 * bonus readers add up what the `BetterSummons` buffs of an entity contribute, and give 0 or an
 * empty result for an undefined entity.
 */
import { AIR, AIR_ROUTE, LEFT_ROUTE, PERCENT, RIGHT_ROUTE, UNDECIDED } from '../../constants';
import type { DoubleTowerBaseEntity } from '../units/DoubleTowerBaseEntity';
import type { DoubleTowerHeroEntity } from '../units/DoubleTowerHeroEntity';
import type { DoubleTowerSummonEntity } from '../units/DoubleTowerSummonEntity';
import type { Act } from './effects';
import { heroOf, living } from './find';
import { Effect } from './kinds';

/**
 * Third value of the summon parameters. With 1 all units spawn in the same frame, with 0 they are
 * spread over repeated attack animations.
 */
const [ONE_BY_ONE, AT_ONCE] = [0, 1];
/** Ids of the stone copies of summoned units. */
const [STONE_LAND, STONE_AIR] = [558, 559];

// Bonuses for summoned units from the buffs of the summoning entity.
const bonuses = (entity: DoubleTowerBaseEntity | undefined) =>
  entity?.GetBuffListByEffectType(Effect.BetterSummons) ?? [];

export const GetExtraSummonNum = (entity: DoubleTowerBaseEntity | undefined): number =>
  bonuses(entity).reduce((sum, { Data }) => sum + (Data.GetParam ?? 0), 0);
export const GetExtraSummonLifeTime = (entity: DoubleTowerBaseEntity | undefined): number =>
  bonuses(entity).reduce((sum, { Data }) => sum + (Data.GetParam2[0] ?? 0), 0);
export const GetExtraSummonBuffs = (entity: DoubleTowerBaseEntity | undefined): number[] =>
  bonuses(entity).flatMap(({ Data }) => Data.GetBuffList);
/**
 * Values for the same attribute are added, so two buffs with 10 and 5 give 15. Buffs without an
 * attribute type are left out.
 */
export function GetExtraSummonAttrs(entity: DoubleTowerBaseEntity | undefined): Record<number, number> {
  const attributes: Record<number, number> = {};
  for (const buff of bonuses(entity)) {
    const { GetAttrType } = buff.Data;
    if (GetAttrType) attributes[GetAttrType] = (attributes[GetAttrType] ?? 0) + buff.GetAttrValueWithLayer();
  }
  return attributes;
}

/** Summons units in front of the owner's chariot, all at once or one after the other. */
export function SummonAllies(act: Act): void {
  const { battle, buff, owner } = act;
  const [unit, number, mode] = buff.Data.GetSummonParams ?? [0, 0, AT_ONCE];
  const row = battle.tables.DoubleTowerNPCSummonConfig?.[unit];
  const hero = heroOf(battle, owner.Id);
  const chariot = battle.entities.GetChariotEntity(owner.GetCamp());
  const [spine] = buff.Data.GetEffectSpineList;
  if (!row || !hero || !chariot || !spine) return;
  // Drawn once per call, so all units of the call share the route. For ground units, a random 0
  // means left and anything else right.
  const lane = row.posType === AIR ? AIR_ROUTE : battle.data.Random(0, 2) ? RIGHT_ROUTE : LEFT_ROUTE;
  // True stands for the right route. The air route has no side, so an odd `sit` gives true there.
  hero.updateAttackDir(lane === AIR_ROUTE ? hero.getHeroData().sit % 2 === 1 : lane === RIGHT_ROUTE);
  const count = number + GetExtraSummonNum(hero);
  // Read now and not inside `spawn`, so units that appear later still get the hero's values from
  // the moment of the call.
  const master = hero.GetSnapshotData();
  const attributes = GetExtraSummonAttrs(hero);
  const buffs = GetExtraSummonBuffs(hero);
  const extraLife = GetExtraSummonLifeTime(hero);
  const spawn = (): void => {
    const at = chariot.getSpawnSoliderPos(lane, row.posType);
    const summon = battle.entities.SpawnSummon(hero.GetPos(), unit, master, at, attributes, buffs, lane, extraLife);
    if (summon) battle.show?.effect(spine, summon.GetPos(), 1, 0.5);
  };
  if (mode === AT_ONCE) SummonByOneToOne(act, hero, count, spawn);
  else if (mode === ONE_BY_ONE) SummonByOneToMany(act, hero, count, spawn);
}

const speedOf = (hero: DoubleTowerHeroEntity): number => hero.SkillCtrl?.GetSpellSpeedMultiple() ?? 1;

function SummonByOneToOne({ battle }: Act, hero: DoubleTowerHeroEntity, count: number, spawn: () => void): void {
  // With `onAttack` 7 and a speed of 1 the units appear after 14 frames, with a speed of 2 after
  // 7.
  battle.timers.doFrame((2 * hero.ShowConfig.onAttack) / speedOf(hero), 1, () => times(count, spawn), {});
}

/** The hero's attack animation continues until all units are summoned. */
function SummonByOneToMany({ battle }: Act, hero: DoubleTowerHeroEntity, count: number, spawn: () => void): void {
  const { timers } = battle;
  const speed = speedOf(hero);
  // With `onAttack` 7, `attackEnd` 16, a speed of 1 and three units, spawns come at frames 14, 46
  // and 78, animation restarts at 32 and 64, and the end at 96.
  const [first, next] = [(2 * hero.ShowConfig.onAttack) / speed, (2 * hero.ShowConfig.attackEnd) / speed];
  hero.isForceAttacking = true;
  for (let i = 0; i < count; i++) {
    // Checked when the timer fires, because the hero may have died since it was set.
    timers.doFrame(first + i * next, 1, () => !hero.IsDie && battle.data.BattleResult === UNDECIDED && spawn(), {});
    if (i) timers.doFrame(i * next, 1, () => !hero.IsDie && hero.model?.SetAttackAnimation(speed), {});
  }
  const end = (): void => {
    if (hero.IsDie) return;
    hero.isForceAttacking = false;
    hero.rest();
  };
  timers.doFrame(count * next, 1, end, {});
}

const times = (count: number, run: () => void): void => {
  for (let i = 0; i < count; i++) run();
};

/** A summoned unit may leave a stone copy. Probability and strength increase with the number of halos of its side. */
export function SummonStonePeople({ battle, buff, targets }: Act): void {
  const { GetCasterData, GetID } = buff.Data;
  const caster = battle.entities.GetEntityById(GetCasterData.Id);
  if (!caster) return;
  for (const target of living(battle, targets)) {
    if (!('IsSummon' in target) || !target.IsSummon) continue;
    const summon = target as DoubleTowerSummonEntity;
    // Each of the four values is the sum over all stone buffs of the unit. Without such a buff
    // they are all 0.
    const [chance, share, morePerHalo, strongerPerHalo] = [0, 1, 2, 3].map((at) =>
      summon.GetBuffListByEffectType(Effect.Stone).reduce((sum, { Data }) => sum + (Data.GetParam2[at] ?? 0), 0),
    );
    const halos = battle.halos.countHalo(caster.GetCamp());
    // A chance of 20 plus 5 for each of 3 halos needs a roll below 35.
    if (battle.data.Random(0, PERCENT) >= chance + halos * morePerHalo) continue;
    const at = summon.GetPos();
    // The copy keeps the master data and route of the unit. It gets no extra attributes or buffs,
    // only the longer life from the caster's bonuses.
    battle.entities.SpawnSummon(
      at,
      summon.moveType === AIR ? STONE_AIR : STONE_LAND,
      summon.Data.masterData,
      at,
      {},
      [],
      summon.Data.route,
      GetExtraSummonLifeTime(caster),
      summon.Data,
      share + halos * strongerPerHalo,
      [GetID],
    );
  }
}
