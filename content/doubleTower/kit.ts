import { Effect } from '../../src/modes/doubleTower/battle/skills/kinds';
import { Attr, DoubleTowerSkillConst } from '../../src/modes/doubleTower/constants';
import type { BuffRow, HaloRow, SkillRow, SkillTargetRow } from '../../src/modes/doubleTower/tables';

// Helpers to define the skills of heroes, and to convert them to the tables of the battle.

const { TargetType, TargetActionType, TriggerTimeType, HaloConditionType, SkillType } = DoubleTowerSkillConst;
export const On = TriggerTimeType;
export { Attr, Effect };

/** 100 % in the tables. */
export const WHOLE = 10_000;
export const SECOND = 60;

const { Self, Hero, Chariot, AirSoldier, LandSoldier, summon } = TargetType;
const SOLDIERS = [AirSoldier, LandSoldier, summon];

type TargetRow = SkillTargetRow & { id: number };

const target = (id: number, targetType: number[], enemy: number, more: Partial<TargetRow> = {}): TargetRow => ({
  id,
  targetType,
  enemy,
  ...more,
});
const near = (rangeSize: number, numLimit = 0): Partial<TargetRow> => ({ rangeType: 1, rangeSize, numLimit });
const { We, enemy: Foe } = TargetActionType;

/** Targets of skills and buffs. */
export const targets = {
  self: target(1, [Self], TargetActionType.Self),
  ourChariot: target(2, [Chariot], We),
  theirChariot: target(3, [Chariot], Foe),
  ourHeroes: target(4, [Hero], We),
  theirHeroes: target(5, [Hero], Foe),
  ourSoldiers: target(6, SOLDIERS, We),
  theirSoldiers: target(7, SOLDIERS, Foe),
  ourSummons: target(8, [summon], We),
  everyFoe: target(9, [...SOLDIERS, Chariot], Foe),
  aim: target(11, [...SOLDIERS, Chariot], Foe, near(4, 1)),
  twoNear: target(12, [...SOLDIERS, Chariot], Foe, near(260, 2)),
  threeNear: target(13, [...SOLDIERS, Chariot], Foe, near(300, 3)),
  fourNear: target(14, [...SOLDIERS, Chariot], Foe, near(340, 4)),
  blast: target(15, [...SOLDIERS, Chariot], Foe, near(110)),
  bigBlast: target(16, [...SOLDIERS, Chariot], Foe, near(160)),
  someFoe: target(17, [...SOLDIERS, Chariot], Foe, { numLimit: 1 }),
  everybody: target(18, [...SOLDIERS, Chariot], TargetActionType.All),
  // Targets of summoned units: the nearest enemies in front of them, on the ground or in the air.
  front: target(21, [...SOLDIERS, Chariot], Foe, near(130, 1)),
  shot: target(22, [...SOLDIERS, Chariot], Foe, near(260, 1)),
  around: target(23, [...SOLDIERS, Chariot], Foe, near(130, 3)),
  ourFront: target(24, SOLDIERS, We, near(200, 3)),
};
export type Target = keyof typeof targets;

/** One effect of a skill: a row of `DoubleTowerSkillBuffConfig`, with the buffs that it triggers. */
export interface Deed {
  kind: Effect;
  on?: number;
  /** Class of the attacker, for `On.OnHit`. */
  by?: number;
  /** Targets of the effect. Default: its owner. */
  to?: Target;
  attr?: number;
  value?: number;
  param?: number;
  params?: number[];
  gives?: Deed[];
  summons?: [unit: number, count: number, atOnce: 0 | 1];
  /** Duration in seconds. */
  lasts?: number;
  every?: number;
  /** Cooldown in seconds. */
  rests?: number;
  isControl?: boolean;
  layers?: number;
  /** Animations played by the effect. */
  shows?: string[];
  /** Row in `DoubleTowerVFXConfig` that is shown on the owner while the buff is active. */
  looks?: number;
  halo?: HaloDeed;
}

export interface HaloDeed {
  /** Number and class of the heroes that the halo requires. */
  needs?: [count: number, occupation: number];
  /** Targets of the halo. Default: all heroes of the side. */
  to?: Target;
  gives: Deed[];
}

export interface Skill {
  says: string;
  /** Selection of the targets: `targetSelection` of `DoubleTowerSkillConfig`. */
  way?: number;
  to?: Target;
  flies?: string;
  hits?: string;
  deeds: Deed[];
}

export interface Built {
  skills: SkillRow[];
  buffs: BuffRow[];
  halos: HaloRow[];
}

/** Adds a skill with its buffs and halos, whose ids start at ten times the skill's id. */
export function build(into: Built, id: number, skillType: number, icon: string, skill: Skill, element = 1): void {
  let next = id * 10;
  const addBuff = ({ kind, to, gives = [], halo, lasts, every, summons, ...deed }: Deed): number => {
    const buff = next++;
    const haloList = halo && [addHalo(halo)];
    into.buffs.push({
      id: buff,
      effectType: kind,
      triggerTime: deed.on,
      triggerParam: deed.by,
      attrType: deed.attr,
      attrValue: deed.value,
      param: deed.param,
      param2: deed.params,
      buffList: gives.map(addBuff),
      target: to && targets[to].id,
      summon: summons,
      time: lasts && Math.round(lasts * SECOND),
      interval: every && Math.round(every * SECOND),
      cd: deed.rests && Math.round(deed.rests * SECOND),
      isControl: deed.isControl ? 1 : undefined,
      maxLayer: deed.layers,
      haloList,
      effectSpineList: deed.shows,
      buffVFX: deed.looks,
    });
    return buff;
  };
  const addHalo = ({ needs, to, gives }: HaloDeed): number => {
    const halo = next++;
    into.halos.push({
      id: halo,
      conditionType: needs ? HaloConditionType.PlayerOccupationCount : HaloConditionType.None,
      conditionValues: needs,
      buffList: gives.map(addBuff),
      target: to && targets[to].id,
    });
    return halo;
  };
  into.skills.push({
    id,
    skillType,
    targetSelection: skill.way ?? 0,
    target: targets[skill.to ?? 'self'].id,
    buffList: skill.deeds.map(addBuff),
    flyingObjectEffect: skill.flies ? { name: skill.flies + element, scale: 0.6, showType: 2 } : undefined,
    hitEffect: skill.hits ? { name: skill.hits + element, scale: 0.6 } : undefined,
    skillIcon: icon,
    skillIconAppear: skillType === SkillType.active ? 0 : 1,
  });
}
