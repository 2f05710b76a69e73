import { Attr, CHARIOT, FIELD, PERCENT } from '../../constants';
import { CalculateDamage } from '../rules';
import { HIT_FRAMES, type Point } from '../show';
import type { Battle } from '../step';
import type { DoubleTowerBaseEntity } from '../units/DoubleTowerBaseEntity';
import type { DoubleTowerBuffBase } from './DoubleTowerBuffBase';
import type { Act } from './effects';
import { living, withListed } from './find';

/** Frames at which the bolts of lightning cause damage if the animation does not define them. */
const BOLTS = [HIT_FRAMES, HIT_FRAMES + 6, HIT_FRAMES + 12];

/** Plays the buff's effect at a point and calls `hit` each time its animation hits. Does nothing if the buff has no effect. */
function strikeAt({ battle, buff, owner }: Act, at: Point, hit: () => void, moments = [HIT_FRAMES]): void {
  const [spine] = buff.Data.GetEffectSpineList;
  if (!spine) return;
  const hits = battle.show?.effect(spine, at, owner.GetCamp());
  for (const moment of hits?.length ? hits : moments) battle.timers.doFrame(moment, 1, hit, {});
}

const centre = (): Point => ({
  x: FIELD.width / 2,
  y: (FIELD.spawns[1].y + FIELD.spawns[2].y) / 2,
});
const CreateSpineOnSceneCenter = (act: Act, hit: () => void): void => strikeAt(act, centre(), hit);

export const ChangeDamageByBuff = (amount: number, buff: DoubleTowerBuffBase): number =>
  (amount * buff.GetAttrValueWithLayer()) / PERCENT;

const handOn = (
  battle: Battle,
  buff: DoubleTowerBuffBase,
  ids: readonly number[],
  caster = buff.Data.GetCasterData,
): void => {
  for (const target of living(battle, ids))
    for (const id of buff.Data.GetBuffList) target.AcceptBuff(id, caster, buff.GetLayer());
};

/** Each bolt gives buffs to all enemies around the caster. */
export function SummonLightning(act: Act): void {
  const { battle, buff } = act;
  const { GetCasterData, GetTargetConfigId } = buff.Data;
  const caster = battle.entities.GetEntityById(GetCasterData.Id);
  if (!caster) return;
  const strike = (): void => {
    const request = { camp: caster.GetCamp(), pos: caster.GetPos(), searchId: caster.Id };
    handOn(battle, buff, battle.search.GetSearchTargetIds(GetTargetConfigId, request), GetCasterData);
  };
  strikeAt(act, caster.GetPos(), strike, BOLTS);
}

/** Damages the area around the enemy's chariot, with the owner's strength. */
export function ScreenEffect_1(act: Act): void {
  const { battle, buff, owner, args } = act;
  const chariot = battle.entities.GetChariotEntity(owner.GetOppositeCamp());
  if (!chariot) return;
  const snapshot = owner.GetSnapshotData();
  strikeAt(act, chariot.GetHitPoint(), () => {
    const targets = buff.GetTargets();
    const amount = ChangeDamageByBuff(snapshot.GetAttr(Attr.Attack), buff);
    for (const target of targets) battle.effects.AssignDamageToTarget(snapshot, target, amount);
    handOn(battle, buff, withListed(targets, args[0]));
  });
}

/** Damage that increases with the victim's attack and with the number of own heroes of an occupation. */
function strengthAgainst({ battle, buff, owner }: Act, target: DoubleTowerBaseEntity): number {
  const base =
    target.GetType() === CHARIOT
      ? battle.entities.GetChariotEntity(target.GetCamp()).GetAllHeroTotalAttr(Attr.Attack)
      : target.GetAttr(Attr.Attack);
  return (
    ChangeDamageByBuff(base, buff) * battle.entities.GetCampOccupationNum(owner.GetCamp(), buff.Data.GetParam ?? 0)
  );
}

export function ScreenEffect_2(act: Act): void {
  const { battle, buff, owner } = act;
  const snapshot = owner.GetSnapshotData();
  CreateSpineOnSceneCenter(act, () => {
    for (const target of living(battle, buff.GetTargets()))
      battle.effects.AssignDamageToTargetEntity(snapshot, target, strengthAgainst(act, target));
  });
}

/** Gives buffs to the owner's side and damages the opponent's. */
export function ScreenEffect_3(act: Act): void {
  const { battle, buff, owner } = act;
  const snapshot = owner.GetSnapshotData();
  CreateSpineOnSceneCenter(act, () => {
    for (const target of living(battle, buff.GetTargets())) {
      const amount = strengthAgainst(act, target);
      if (target.GetCamp() !== snapshot.Camp) {
        battle.effects.AssignDamageToTargetEntity(snapshot, target, amount);
        continue;
      }
      const { damage } = CalculateDamage(battle, snapshot, target.Id, amount, false, false);
      for (const id of buff.Data.GetBuffList) target.AcceptBuff(id, snapshot, 1, damage, snapshot.Id);
    }
  });
}
