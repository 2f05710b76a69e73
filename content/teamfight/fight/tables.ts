/*
 * Turns the elves, items and race bonuses into the numbered config rows of the team fight. Loading
 * the module passes each ability, item and echo and the frenzy through addAbility, which returns
 * one skill id per level. The ids go into the hero, item and echo rows, while the shared `rows`
 * object becomes the skill, buff and effect tables. Registration has to come first, because
 * `anger` looks its skills up in rows.skills. Ids are computed from list positions, so reordering
 * items or echoes renumbers them.
 */
import { Trigger } from '../../../src/modes/teamfight/fight/triggers';
import { Value } from '../../../src/modes/teamfight/fight/values';
import { kinds, RACES } from '../../elves/kinds';
import { words } from '../../kit';
import { fromLevel } from '../../systems';
import { abilities, fighterRow } from './fighters';
import { type Ability, type Amount, addAbility, type Rule, raise, rows, Who, wound } from './rules';
import { echoes, equipment, type Thing } from './things';

/** The item ids of things. They exist only during a run. */
export const thingId = (at: number): number => 159_001 + at;
/**
 * First skill id of each block. The highest elf base with two abilities is 10_000 + 999 * 20 + 10
 * = 29_990, so it stays below the item block.
 */
const [SKILLS, THING_SKILLS, ECHO_SKILLS, FRENZY] = [10_000, 30_000, 40_000, 50_000];
/**
 * Levels count from 1, so arrays are read with level - 1 and an amount needs a value for each of
 * the three.
 */
const LEVELS = [1, 2, 3];

// ---- abilities

/** The description with its numbers, for one level or for all. */
const filled = ({ says, amounts }: Ability, level?: number): string =>
  says.replace(/\{(\d)\}/g, (_, at) => {
    // A mark holds a single digit, the index into amounts. A mark without a matching amount throws
    // here.
    const { levels, isShare } = amounts[Number(at)];
    // Levels 20, 32 and 50 with isShare give 20%/32%/50% when no level is passed, and 32% for
    // level 2.
    return (level ? [levels[level - 1]] : levels).map((value) => `${value}${isShare ? '%' : ''}`).join('/');
  });

/**
 * Ties an ability to the skill ids and word ids registered for it. Elves and items share this
 * shape, so dataShow can handle both.
 */
export interface Told {
  ability: Ability;
  /** The ids of its skill at each level. The first one is shown. */
  skills: number[];
  name: number;
  /**
   * Registered with marks such as {0} still in it. The values travel separately, in PlHolder of
   * the same row.
   */
  text: number;
}

/** Every ability with its numbers, by elf. */
export const abilitiesByElf = new Map<number, Told[]>(
  kinds.map(({ id, name, race }) => [
    id,
    abilities[name].map((ability, slot) => {
      // Each elf has 20 ids, 10 for each ability: an elf id ending in 012 gets 10_250 for its
      // second ability. A third ability would run into the next elf's ids, and two elves with the
      // same last three digits would collide.
      const skills = addAbility(SKILLS + (id % 1000) * 20 + slot * 10, ability, race);
      return { ability, skills, name: words(ability.name), text: words(ability.says) };
    }),
  ]),
);

/** The number of fighters that an item helps at a level, if it is limited. */
const helped = ({ helps, amounts }: Thing, level: number): number => {
  // Tokens keep their number of fighters in the first amount, so 1, 2, 3 means two fighters at
  // level 2.
  if (helps === Who.OfOtherPeople) return amounts[0].levels[level - 1];
  // Most picks a single fighter. The 0 for other targets means that there is no limit.
  return helps === Who.Most ? 1 : 0;
};

/**
 * Stays parallel to equipment, because the item rows read toldThings[at]. Each item has 10 skill
 * ids, and the second number of targetParam falls back to 0 for items without `about`.
 */
export const toldThings: Told[] = equipment.map((thing, at) => ({
  ability: thing,
  skills: addAbility(THING_SKILLS + at * 10, thing, 1, (level) => ({
    active: thing.isEarly ? 101 : 1,
    getTarget: thing.helps,
    targetParam: [helped(thing, level), thing.about ?? 0],
  })),
  name: words(thing.name),
  text: words(thing.says),
}));

/**
 * Races are numbered from 1 in the order of echoes, so the first echo targets race 1. The leading
 * 0 leaves the number of fighters unlimited.
 */
const echoSkills = echoes.map((echo, at) =>
  addAbility(ECHO_SKILLS + at * 10, echo, at + 1, () => ({
    active: 1,
    getTarget: Who.OfPeople,
    targetParam: [0, at + 1],
  })),
);

/** Whether the ability costs energy. */
const isSkill = ({ rules, amounts }: Ability): boolean =>
  rules(...amounts.map(({ levels: [first] }) => first)).some(({ on }) => on === Trigger.Skill);
/**
 * Hands over the raw values of all levels. `rate` is 1 if they are percentages.
 */
const shown = ({ levels, isShare }: Amount) => ({ params: levels, type: 0, rate: isShare ? 1 : 0 });
/**
 * The row is keyed by the skill id of level 1 alone. isSkill also builds the rules from the
 * amounts of level 1, so the trigger of a rule must not change with the level.
 */
const dataShow = ({ ability, skills: [id], name, text }: Told) => [
  id,
  { id, name, text, skillType: isSkill(ability) ? 1 : 0, PlHolder: ability.amounts.map(shown) },
];

// ---- frenzy in long fights

/** First round without healing. */
const LAST = 50;
/** All fighters deal more damage, and the fight is shown faster. */
const angry: Ability = {
  name: '狂热',
  says: '',
  amounts: [{ levels: [30, 50, 80], isShare: true }],
  // The bonus is scaled by 100, so 30 becomes 3000. Only the third level, 80, exceeds LAST and
  // adds wound(); 30 and 50 raise the damage alone.
  rules: (more): Rule[] => [
    {
      on: Trigger.AfterAction,
      who: Who.Self,
      does: [raise(Value.DamageBonus, more * 100), ...(more > LAST ? [wound()] : [])],
      triggerTotalCnt: 1,
    },
  ],
};
/**
 * One buff id for each frenzy level, taken from the first buff of its skill. This works only after
 * addAbility has put the skill into rows.
 */
const anger = addAbility(FRENZY, angry).map((skill) => rows.skills[skill].buff[0].id);
/**
 * Pairs an action count with a frenzy level by position: 14 gets the first buff at speed 1.4, 42
 * the third at 2.5. A fourth row would need a fourth level in `angry`, or its buff would be
 * undefined.
 */
const excited = [
  [14, 1.4],
  [28, 1.9],
  [42, 2.5],
].map(([action, speed], i) => [action, { buff: anger[i], speed }]);

// ---- attributes

/** The attributes that the player sees, in this order. `isShare`: shown in percent. */
export const attributes: { id: Value; name: string; isShown?: boolean; byStars?: boolean; isShare?: boolean }[] = [
  { id: Value.Hp, name: '生命', isShown: true, byStars: true },
  { id: Value.Attack, name: '攻击', isShown: true, byStars: true },
  { id: Value.Defence, name: '物理防御', isShown: true },
  { id: Value.MagicDefence, name: '法术防御', isShown: true },
  { id: Value.Speed, name: '速度', isShown: true },
  { id: Value.Range, name: '攻击距离', isShown: true },
  { id: Value.Move, name: '移动距离' },
  { id: Value.Energy, name: '当前能量' },
  { id: Value.FullEnergy, name: '技能能量', isShown: true },
  { id: Value.Critical, name: '暴击率', isShown: true, isShare: true },
  { id: Value.Shield, name: '护盾' },
  { id: Value.LifeSteal, name: '吸血', isShare: true },
  { id: Value.BlowSteal, name: '物理吸血', isShare: true },
  { id: Value.MagicSteal, name: '法术吸血', isShare: true },
  { id: Value.CriticalResistance, name: '抗暴击', isShare: true },
  { id: Value.SkillPower, name: '技能威力' },
  { id: Value.DamageBonus, name: '伤害加成', isShare: true },
  { id: Value.Reductions, name: '伤害减免', isShare: true },
  { id: Value.CriticalDamage, name: '暴击伤害', isShare: true },
];

/**
 * Builds an object with the keys 1, 2 and 3, not an array from 0.
 */
const byLevel = <Row>(make: (level: number) => Row): Record<number, Row> =>
  Object.fromEntries(LEVELS.map((level) => [level, make(level)]));

/**
 * Heroes and items are keyed by id and then by level, so each level row picks skills[level - 1].
 * An item's description lists all its levels, as in 20%/32%/50%, while an echo has a text for each
 * level. An echo of level 1 needs two fighters and one of level 3 needs four, hence level + 1.
 * Echoes get no row in TeamFightDataShowConfig, which joins only elves and items.
 */
export const tables = {
  TeamFightHeroConfig: Object.fromEntries(
    kinds.map(({ id, name }) => [
      id,
      byLevel((level) => ({
        ...fighterRow(id, level),
        name: words(name),
        skill: abilitiesByElf.get(id)!.map(({ skills }) => skills[level - 1]),
        spRes: `sp_yaoling_${id}`,
        iconRes: `head_${id}`,
        iconRes2: `head_${id}`,
        hitSound: 'effect_hit_1_mp3',
      })),
    ]),
  ),
  TeamFightEquipConfig: Object.fromEntries(
    equipment.map(({ icon, quality, cost, weight }, at) => [
      thingId(at),
      byLevel((level) => ({
        id: thingId(at),
        level,
        quality,
        cost,
        weight,
        iconRes: icon,
        skill: [toldThings[at].skills[level - 1]],
      })),
    ]),
  ),
  AssetsConfig: Object.fromEntries(
    equipment.map((thing, at) => [
      thingId(at),
      {
        id: thingId(at),
        name: words(thing.name),
        desc: words(filled(thing)),
        icon: thing.icon,
        quality: thing.quality,
        type: 1,
        ifShow: 0,
      },
    ]),
  ),
  TeamFightSkillConfig: rows.skills,
  TeamFightBuffConfig: rows.buffs,
  TeamFightBuffEffectConfig: rows.effects,
  TeamFightDataShowConfig: Object.fromEntries([...[...abilitiesByElf.values()].flat(), ...toldThings].map(dataShow)),
  TeamFightAttributionConfig: Object.fromEntries(
    attributes.map(({ id, isShown, byStars, isShare, name }) => [
      id,
      { id, name: words(name), isShow: isShown ? 1 : 0, effectType: byStars ? 1 : 0, type: isShare ? 2 : 1 },
    ]),
  ),
  TeamFightRaceConfig: Object.fromEntries(
    echoes.map((_, at) => [at + 1, { id: at + 1, name: words(RACES[at]), icon: `yaoling_bm_race_${at + 1}` }]),
  ),
  TeamFightRaceEchoConfig: Object.fromEntries(
    echoes.map((echo, at) => [
      at + 1,
      byLevel((level) => ({
        level,
        needNum: level + 1,
        skill: [echoSkills[at][level - 1]],
        battleText: words(filled(echo, level)),
        handleText: words(`${level + 1}名：${filled(echo, level)}`),
      })),
    ]),
  ),
  TeamFightBaseConfig: {
    speedBarLength: 1000,
    attMana: 26,
    combatTimeLimit: 100,
    combatTimeExcited: Object.fromEntries(excited),
    skipConditions: fromLevel(45),
    quickConditions: fromLevel(36),
  },
};
