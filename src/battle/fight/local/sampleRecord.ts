/*
 * Builds a fixed fight record of three rounds after an opening round 0. The hits, the health of
 * both sides and the damage totals are written separately and have to agree: the monster's 40334
 * health is used up by 15500 + 15500 + 9334, and its death is nested in the last of these hits.
 */
import { say } from '../../../core/text/say';
import { EntityType } from '../../entity/BattleEntityData';
import { cast, change, death, hit, round } from '../../record/events';
import { Pos } from '../../record/positions';
import { Attr, BuffEffectKind, type Changes, EventType, type FightRecord } from '../../record/types';
import { FightType } from '../fightKinds';

const [OWN_HP, MONSTER_HP] = [163_384, 40_334];
const [KUNGFU, MONSTER] = [6, 100_309];
const PET_SKILL = 2101;

/**
 * An attack of 15000 gives a defence of 3750 and a speed of 1500. A chance of 1200 fills 101 to
 * 106 with 1200 to 1700 in steps of 100, and 151 to 156 with 1200 each.
 */
const attributes = (hp: number, attack: number, chance: number): Changes => ({
  [Attr.Hp]: hp,
  [Attr.Attack]: attack,
  [Attr.Defence]: Math.round(attack / 4),
  [Attr.Speed]: Math.round(attack / 10),
  ...Object.fromEntries(
    [101, 102, 103, 104, 105, 106].flatMap((id, i) => [
      [id, chance + i * 100],
      [id + 50, chance],
    ]),
  ),
});

/** Sample record for testing the replay: a player and his pet defeat a monster. */
export function logData(): FightRecord {
  // The target is the mirrored position -from, which suits 1 and -1; the pet's hit on -1 is
  // therefore built separately below.
  const blow = (from: number, damage: number, kind = 0) =>
    cast(from > 0 ? 5010 : 2001, from > 0 ? 50_100 : 20_010, from, -from, [
      [hit(from, -from, kind, { [Attr.Hp]: -damage })],
    ]);
  const { pet } = Pos;
  const last = cast(PET_SKILL, PET_SKILL * 10, pet, -1, [[hit(pet, -1, 1, { [Attr.Hp]: -9334 }, [[death(-1)]])]]);
  // Appends a second behaviour to the first event group of the same cast, with two changes that
  // name the pet and position 1.
  last.es?.[0].push({
    typ: EventType.SkillBehavior,
    i: PET_SKILL * 10,
    c: pet,
    t: 1,
    es: [
      [{ typ: EventType.BuffEffect, c: pet, t: 1, as: [BuffEffectKind.State], vs: { [Attr.Hp]: 1200 } }],
      [change(pet, 1, { [Attr.Hp]: 800 })],
    ],
  });
  // The damage totals repeat the sums of the events: 31000 is 2 * 15500, 9334 is the pet's hit,
  // and 9300 is 3100 + 6200.
  return {
    type: FightType.Chapter,
    win: 1,
    entitys: [
      {
        pos: 1,
        id: KUNGFU,
        type: EntityType.Actor,
        maxHp: OWN_HP,
        vars: { [Attr.Hp]: OWN_HP, [Attr.Energy]: 0 },
        parts: { [pet]: 501, [Pos.artifact]: 701 },
        showInfo: {
          dbid: '',
          serverId: 0,
          serverName: '',
          name: say('云游人'),
          level: 61,
          power: 98_765,
          kungfuId: KUNGFU,
          subJob: 0,
          petId: 501,
          petSoulId: -1,
          artifactId: 701,
          fate: 0,
          foreverCard: 0,
          equipMap: {},
          fashionMap: {},
          valhallaSkills: [],
          playerInfo: { avatar: 0, level: 61, dbid: '', name: say('云游人') },
        },
      },
      {
        pos: -1,
        id: MONSTER,
        type: EntityType.Monster,
        maxHp: MONSTER_HP,
        vars: { [Attr.Hp]: MONSTER_HP, [Attr.Energy]: 0 },
      },
    ],
    events: [
      round(0),
      round(1, [[blow(1, 15_500)], [blow(-1, 3100)]]),
      round(2, [[blow(1, 15_500)], [blow(-1, 6200, 1)]]),
      round(3, [[last]]),
    ],
    damage: { 1: 31_000, [pet]: 9334, '-1': 9300 },
    atkAttr: attributes(OWN_HP, 15_000, 1200),
    defAttr: attributes(MONSTER_HP, 4000, 600),
  };
}
