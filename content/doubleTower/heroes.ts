/*
 * Turns a compact table of fighters into full battle rows for the heroes. For each kind, the
 * hero's name picks his rest time and three skills from the table, and his weapon decides his
 * class. The skills go through build together with one shared collection, and the hero's row
 * refers to them by ids computed with the same formula. All of this happens once, when the module
 * loads.
 */
import { MAGIC, PHYSICAL, PURE } from '../../src/modes/doubleTower/constants';
import { words } from '../kit';
import { type Kind, kinds } from '../valhalla/kinds';
import {
  againstMarked,
  allHave,
  bigBomb,
  bleeds,
  bomb,
  builds,
  burns,
  byMaxHp,
  byWounds,
  calls,
  callsBetter,
  cannonade,
  dropsBox,
  earns,
  easier,
  fillsShield,
  finds,
  findsWith,
  fourShots,
  frees,
  hampers,
  healHurts,
  healsByMost,
  healsByRest,
  healsShip,
  healsWounded,
  inDanger,
  killCoins,
  killShare,
  layersByFoes,
  layersByJob,
  mend,
  moreCoins,
  own,
  perFoeHero,
  perFoeSoldier,
  perJobHit,
  perStar,
  petrifies,
  poisons,
  protects,
  rain,
  repels,
  revenge,
  sells,
  shieldsShip,
  shipHas,
  shot,
  silences,
  slows,
  soldiersBlast,
  soldiersHave,
  soldiersRecover,
  soldiersReflect,
  soldiersShielded,
  spearThrust,
  spreads,
  steals,
  sweep,
  threeShots,
  thunder,
  tide,
  together,
  turnsForce,
  twoShots,
  unique,
} from './deeds';
import { Attr, type Built, build, Effect, type Skill } from './kit';
import { units } from './units';
import { worth } from './worth';

/** A hero's class depends on his weapon: vanguard, guard, mage, healer or assassin. */
const JOBS: Partial<Record<Kind['look']['weapon']['kind'], number>> = {
  spear: 1,
  saber: 2,
  fan: 3,
  staff: 4,
  sword: 5,
  bow: 5,
};
/**
 * These numbers must match the values in JOBS, because damageOf compares them with a class taken
 * from there. The fighters table also passes them to deeds that concern one class.
 */
const [LEAD, GUARD, MAGE, HEALER, RAIDER] = [1, 2, 3, 4, 5];
const {
  AttackPercent,
  AttackSpeedPercent,
  Crit,
  CritDamage,
  CritOnSlowed,
  DamageIncrease,
  HealPower,
  HpPercent,
  LifeSteal,
} = Attr;

/** Seconds between two attacks, then skill, talent and the talent that the highest star awakens. */
type Fighter = readonly [rests: number, attack: Skill, talent: Skill, awakening: Skill];

/**
 * Helpers for the heroes who summon: their skills name the helper by its id.
 */
const { tiger, wolf, paperBird, vine } = units;

/**
 * The keys must equal the names in kinds. The type accepts any string, so a hero without an entry
 * is noticed only at load, when unpacking his missing row throws.
 */
const fighters: Readonly<Record<string, Fighter>> = {
  // Metal
  阿铜: [1.2, shot(1.1), earns(3, 10), killCoins(1)],
  老秦: [1.6, bomb(0.9), soldiersHave(AttackPercent, 0.15), builds(10)],
  霜刃: [0.9, shot(0.85, bleeds(0.08)), own(Crit, 0.12), own(CritDamage, 0.5)],
  铮叔: [1.6, threeShots(0.6), allHave(AttackSpeedPercent, 0.06), together(MAGE, 2, AttackPercent, 0.12)],
  寒锋: [1.1, shot(1.05), byMaxHp(0.002), revenge(0.03)],
  金缕: [1.5, twoShots(0.75), shieldsShip(800), fillsShield(MAGE, 0.04)],
  破阵: [2, spearThrust(0.85), together(LEAD, 2, AttackPercent, 0.15), cannonade(2.5, 12)],
  素商: [1, shot(0.95), unique(AttackPercent, 0.12, 2), layersByFoes(0.03, 10)],
  无名: [0.8, shot(0.75), own(AttackPercent, 0.15), perFoeHero(AttackPercent, 0.06)],
  天罡破阵: [2, spearThrust(0.9, repels(24)), perStar(AttackPercent, 0.025), cannonade(3, 10)],
  // Wood
  采采: [1.4, mend(0.5, 0.8), healsByMost(0.0015), earns(3, 10)],
  老柯: [4, calls(wolf.id, '名木人', 1), own(AttackPercent, 0.12), petrifies(0.2, 0.5)],
  青囊: [1.6, twoShots(0.5, poisons(0.1)), frees(6), againstMarked(0.2)],
  竹君: [8, calls(paperBird.id, '只竹鹤', 1), callsBetter(1, 5, 0.1), finds(6, 15)],
  飞花: [1.2, twoShots(0.65), own(Crit, 0.1), perFoeSoldier(AttackPercent, 0.03, 8)],
  百草: [1.5, mend(0.7, 0.8), healsWounded(0.003), healHurts(0.6)],
  长林: [9, calls(vine.id, '株古树', 2, 0), layersByJob(HEALER, 0.06), petrifies(0.3, 0.6)],
  蘅芷: [1.8, rain(0.38, poisons(0.05)), together(MAGE, 2, DamageIncrease, 0.12), againstMarked(0.25)],
  折柳: [1, shot(0.9, slows(0.25)), own(CritOnSlowed, 0.25), spreads(hampers(0.2), '攻击速度降低20%，持续3秒')],
  青帝长林: [6, calls(tiger.id, '头林兽', 2, 0), healsShip(1, 5), petrifies(0.35, 0.6)],
  // Water
  小篙: [1.2, shot(1, repels(16)), finds(4, 12), sells(5)],
  网娘: [1.4, twoShots(0.65, slows(0.3)), killShare(0.2), findsWith(HEALER, 2, 12)],
  听潮: [1.8, spearThrust(0.75, slows(0.2)), own(AttackPercent, 0.12), inDanger(AttackSpeedPercent, 0.3)],
  采珠: [1.1, shot(1), moreCoins(0.1), own(CritDamage, 0.4)],
  镇澜: [1.6, mend(0.6, 0.9), protects(4), shipHas(HpPercent, 0.1)],
  流觞: [1.5, threeShots(0.55), allHave(DamageIncrease, 0.05), steals(8, 16)],
  沧舟: [1.8, bigBomb(0.85), together(GUARD, 2, AttackSpeedPercent, 0.15), tide(GUARD, 0.4, 14)],
  凝雪: [1.8, fourShots(0.48, slows(0.35)), own(CritOnSlowed, 0.2), silences(6, 14)],
  望归: [1.6, rain(0.4, slows(0.2)), byWounds(AttackPercent, 0.006), healsShip(0.8, 6)],
  沧海神舟: [1.8, bigBomb(0.95), easier(), tide(GUARD, 0.5, 12)],
  // Fire
  灶哥: [1.3, shot(0.85, burns(0.1)), earns(4, 12), soldiersHave(HpPercent, 0.12)],
  红绸: [1.5, twoShots(0.55, burns(0.08)), allHave(AttackPercent, 0.05), dropsBox(40)],
  陶然: [1.8, bomb(0.75, burns(0.08)), builds(8), againstMarked(0.2)],
  烽娘: [1.8, spearThrust(0.75), soldiersBlast(0.6), together(LEAD, 2, AttackSpeedPercent, 0.12)],
  赤羽: [1.2, shot(0.85, burns(0.12)), own(Crit, 0.1), againstMarked(0.25)],
  知音: [1.6, threeShots(0.5, burns(0.05)), together(MAGE, 2, Crit, 0.1), turnsForce(MAGE, 0.3, 12)],
  炎翎: [1.8, spearThrust(0.7, burns(0.08)), own(AttackPercent, 0.15), turnsForce(LEAD, 0.35, 12)],
  燧安: [1.6, bomb(0.7, burns(0.1)), thunder(0.24, 10), allHave(AttackPercent, 0.06)],
  阿灯: [1.4, mend(0.6, 0.9), healsByRest(0.003), perStar(HealPower, 0.02)],
  凤羽炎翎: [2, sweep(0.42, burns(0.06)), byWounds(AttackPercent, 0.008), thunder(0.34, 9)],
  // Earth
  石头: [1.3, shot(1.05), soldiersShielded(1), shieldsShip(600)],
  麦嫂: [1.4, mend(0.5, 0.9), killCoins(1), healsByMost(0.005)],
  城生: [1.8, spearThrust(0.75), soldiersReflect(0.3), protects(3)],
  井公: [1.6, bomb(0.85, slows(0.2)), finds(5, 15), findsWith(HEALER, 2, 10)],
  磐公: [1.8, bomb(0.95), shieldsShip(900), fillsShield(GUARD, 0.04)],
  驼铃: [1.5, twoShots(0.75), moreCoins(0.1), sells(6)],
  镇岳: [2, bigBomb(0.85, hampers(0.2)), soldiersShielded(1), together(GUARD, 2, AttackPercent, 0.15)],
  坤仪: [1.8, rain(0.4), own(LifeSteal, 0.08), soldiersRecover(0.3)],
  归雁: [0.9, shot(0.85), perJobHit(RAIDER, 0.002), together(RAIDER, 2, Crit, 0.12)],
  不动镇岳: [2, bigBomb(0.95, repels(30)), soldiersReflect(0.4), perJobHit(GUARD, 0.002)],
};

/** Damage type. Legends ignore armour and magic resistance. */
const damageOf = ({ quality }: Kind, job: number): number =>
  quality === 9 ? PURE : job === MAGE || job === HEALER ? MAGIC : PHYSICAL;

/** Short description of what a hero does in fights. */
function roleOf({ deeds: [first], to }: Skill): string {
  // Only the first deed counts, and healing and summoning are tested before the target. A healer
  // is therefore described as one, whatever his skill aims at.
  if (first.kind === Effect.Heal) return '治疗战船';
  if (first.kind === Effect.Summon) return '召唤助战';
  // Any target other than 'aim' counts as an attack on a group.
  return to === 'aim' ? '单体输出' : '群体输出';
}

/**
 * Filled step by step by the build calls below, so it is empty until the heroes are mapped.
 */
const built: Built = { skills: [], buffs: [], halos: [] };
const SKILLS = { active: 1, passive: 2, maxStarPassive: 3 };
/**
 * The lists starParam and starSellPrice have one entry per star, so a change here needs a change
 * there.
 */
const MOST_STARS = 3;

/** Battle data of all heroes. The ids of a hero's skills are his id with one more digit. */
export const heroes = kinds.map((kind) => {
  const { id, quality, element, place, look, name } = kind;
  const [rests, attack, talent, awakening] = fighters[name];
  // The class is looked up without a fallback, and the exclamation mark silences the compiler, so
  // each weapon that a hero carries needs an entry in JOBS.
  const occupation = JOBS[look.weapon.kind]!;
  const icon = (line: number): string => `hero_skill_${element}${line}`;
  // The last digit tells the skills apart: a hero with id 101 gets 1011 for the attack, 1012 for
  // the talent and 1013 for the awakening. The row below repeats these formulas, so both places
  // must change together.
  build(built, id * 10 + 1, SKILLS.active, icon(1), attack, element);
  build(built, id * 10 + 2, SKILLS.passive, icon(1), talent, element);
  build(built, id * 10 + 3, SKILLS.maxStarPassive, icon(2), awakening, element);
  // Rest times become whole numbers, 1.2 seconds giving 72. The star values are scaled by the
  // hero's worth: a worth of 1.1 gives 11000, 16500 and 24200. The flag haloOwn is 1 if any deed
  // of the talent or awakening has a halo, and the attack is not looked at. The role text, in
  // contrast, comes from the attack alone.
  return {
    id,
    quality,
    // A legendary hero shares the group of his ordinary form, because only one of the two can take part.
    group:
      quality === 9 ? kinds.find((other) => other.element === element && other.quality === 7 && place === 1)!.id : id,
    occupation,
    damageType: damageOf(kind, occupation),
    attackSpeed: Math.round(rests * 60),
    trajectorySpeed: 9,
    starParam: [10_000, 15_000, 22_000].map((share) => Math.round(share * worth[name])),
    weight: [100, 220, 260, 0],
    occupationSuggest: [occupation],
    skill: id * 10 + 1,
    starPassiveSkill1: id * 10 + 2,
    starPassiveSkill2: id * 10 + 3,
    maxStar: MOST_STARS,
    modelId: id,
    skillSound: `effect_dt_cast_${element}`,
    starSellPrice: [8, 20, 45],
    haloOwn: Number([talent, awakening].some(({ deeds }) => deeds.some(({ halo }) => halo))),
    skillDesc: words(attack.says),
    passiveDesc: words(talent.says),
    passiveDesc2: words(awakening.says),
    heroDesc: words(roleOf(attack)),
  };
});
/**
 * Stands after the mapping of the heroes, which has by then added their skills to it.
 */
export { built };
