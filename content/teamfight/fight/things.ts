/*
 * Declares the items of a run and the bonuses of the races as plain data, which tables.ts
 * registers as skills. For each entry, `says` refers to `amounts` by index, and `rules` receives
 * the same amounts in the same order, as the numbers of one level. Tokens and echoes both follow
 * the order of RACES and number a race by its index plus 1, so these lists must stay aligned.
 * Items reach their fighters through `helps` and `about`, not through the rules.
 */
import { Trigger } from '../../../src/modes/teamfight/fight/triggers';
import { Value } from '../../../src/modes/teamfight/fight/values';
import { RACES } from '../../elves/kinds';
import {
  type Ability,
  again,
  atOpening,
  atStart,
  brimByHealth,
  count,
  energy,
  finish,
  improve,
  join,
  raise,
  raiseBy,
  share,
  shieldByHealth,
  soften,
  steadfast,
  swell,
  Who,
} from './rules';

/** An item that helps several fighters of a side. */
export interface Thing extends Ability {
  /**
   * Must equal the name of a picture, such as tf_blade, which gear.ts draws.
   */
  icon: string;
  quality: number;
  /**
   * Goes with the quality in this data: quality 4 costs 2, 5 costs 3 and 6 costs 4, while the
   * weight falls from 100 to 60 to 30.
   */
  cost: number;
  /** The probability of being offered. */
  weight: number;
  /** The number of fighters that it helps, and their race or role. */
  helps: number;
  /**
   * Its meaning depends on `helps`: a role for OfCalling, a race for OfOtherPeople, the attribute
   * to compare for Most. Items for all allies leave it out.
   */
  about?: number;
  /** Applied before the races are counted. */
  isEarly?: boolean;
}

/** An item for each role. */
const tools: Thing[] = [
  {
    name: '百炼刃',
    icon: 'tf_blade',
    says: '己方先锋的攻击提高{0}',
    amounts: [share(20, 32, 50)],
    rules: (more) => [atOpening(raiseBy(Value.Attack, more))],
    quality: 4,
    cost: 2,
    weight: 100,
    helps: Who.OfCalling,
    about: 1,
  },
  {
    name: '玄龟壳',
    icon: 'tf_shell',
    says: '开场时，己方守护获得自身生命{0}的护盾',
    amounts: [share(25, 40, 60)],
    rules: (more) => [atOpening(shieldByHealth(more))],
    quality: 4,
    cost: 2,
    weight: 100,
    helps: Who.OfCalling,
    about: 2,
  },
  {
    name: '星纹笔',
    icon: 'tf_brush',
    says: '己方术法的技能威力提高{0}',
    amounts: [share(20, 32, 50)],
    // SkillPower takes the number as it is. It isn't marked isShare in `attributes`, unlike
    // Critical, whose amounts are multiplied by 100.
    rules: (more) => [atOpening(raise(Value.SkillPower, more))],
    quality: 4,
    cost: 2,
    weight: 100,
    helps: Who.OfCalling,
    about: 3,
  },
  {
    name: '回春壶',
    icon: 'tf_pot',
    says: '开场时，己方治愈获得{0}点能量',
    amounts: [count(30, 50, 85)],
    rules: (more) => [atOpening(energy(more))],
    quality: 4,
    cost: 2,
    weight: 100,
    helps: Who.OfCalling,
    about: 4,
  },
  {
    name: '踏影靴',
    icon: 'tf_boots',
    says: '己方奇袭的速度提高{0}，暴击率提高{1}',
    amounts: [share(12, 18, 28), share(10, 15, 25)],
    // Arguments follow the order of amounts. At level 1 the speed gets 12 and the critical rate 10
    // * 100 = 1000.
    rules: (faster, luckier) => [atOpening(raiseBy(Value.Speed, faster), raise(Value.Critical, luckier * 100))],
    quality: 4,
    cost: 2,
    weight: 100,
    helps: Who.OfCalling,
    about: 5,
  },
];

/**
 * One icon for each race, in the order of RACES. A race beyond the fifth would have no icon.
 */
const TOKENS = ['tf_token_1', 'tf_token_2', 'tf_token_3', 'tf_token_4', 'tf_token_5'];
/** An item for each race: its wearer joins the race during the fight. */
const tokens: Thing[] = RACES.map((race, i) => ({
  name: `${race}令`,
  icon: TOKENS[i],
  says: `开场时，随机{0}名不属于${race}的友方也算作${race}`,
  amounts: [count(1, 2, 3)],
  // Ignores its amount on purpose of the targeting: the count picks how many fighters get the
  // skill, and each of them then joins race i + 1.
  rules: () => [atStart(Who.Self, join(i + 1))],
  quality: 5,
  cost: 3,
  weight: 60,
  helps: Who.OfOtherPeople,
  about: i + 1,
  isEarly: true,
}));

const rarities: Thing[] = [
  {
    name: '聚灵灯',
    icon: 'tf_lamp',
    says: '全体友方每次普通攻击额外获得{0}点能量',
    amounts: [count(3, 5, 8)],
    rules: (more) => [atOpening(swell(more))],
    quality: 5,
    cost: 3,
    weight: 60,
    helps: Who.AllAllies,
  },
  {
    name: '定心珠',
    icon: 'tf_pearl',
    says: '全体友方受到的伤害降低{0}，前3次行动内不会晕眩',
    amounts: [share(4, 7, 11)],
    // Two rules with different spans. The spread copies the opening rule and sets `lasts` to 3 for
    // steadfast() alone, so the softened damage isn't cut to three actions.
    rules: (less) => [atOpening(soften(less)), { ...atOpening(steadfast()), lasts: 3 }],
    quality: 5,
    cost: 3,
    weight: 60,
    helps: Who.AllAllies,
  },
  {
    name: '双生镜',
    icon: 'tf_mirror',
    says: '攻击最高的友方每次行动有{0}几率再攻击一次',
    amounts: [share(45, 70, 100)],
    // The chance reaches 100 at level 3, so the second attack is then certain. Most with Attack
    // gives it to one ally.
    rules: (chance) => [atOpening(again(chance))],
    quality: 6,
    cost: 4,
    weight: 30,
    helps: Who.Most,
    about: Value.Attack,
  },
  {
    name: '断魂铃',
    icon: 'tf_bell',
    says: '友方普通攻击命中后，若目标生命低于{0}，直接斩杀',
    amounts: [share(9, 14, 20)],
    // Acts on the fighter that was hit, not on the wearer, and therefore needs its own trigger
    // instead of atOpening.
    rules: (below) => [{ on: Trigger.AfterAttack, who: Who.Hit, does: [finish(below)] }],
    quality: 6,
    cost: 4,
    weight: 30,
    helps: Who.AllAllies,
  },
  {
    name: '炼器炉',
    icon: 'tf_furnace',
    says: '开场时，随机{0}件法器在本场提升1级，抽中令或炼器炉时无效',
    amounts: [count(1, 2, 4)],
    // The effect concerns the side's items, yet a skill needs a bearer. Most limits it to one
    // fighter, so that it doesn't run once for each ally.
    rules: (things) => [atStart(Who.Self, improve(things))],
    quality: 6,
    cost: 4,
    weight: 30,
    helps: Who.Most,
    about: Value.Hp,
    isEarly: true,
  },
];

/**
 * The position here sets the item id and the skill ids. The first token is at index 5 and so has
 * item id 159_006. Adding at the end keeps the existing ids.
 */
export const equipment: Thing[] = [...tools, ...tokens, ...rarities];

// ---- races

/** The bonus of each race, if two, three or four of its members fight together. */
export const echoes: Ability[] = [
  {
    name: RACES[0],
    says: '花木每次行动后恢复自身{0}的生命，溢出的部分化为护盾',
    amounts: [share(8, 13, 20)],
    // The one echo that works after each action; the other four act at the opening.
    rules: (more) => [{ on: Trigger.AfterAction, who: Who.Self, does: [brimByHealth(more)], lasts: 4 }],
  },
  {
    name: RACES[1],
    says: '炎火的攻击提高{0}',
    amounts: [share(15, 23, 34)],
    rules: (more) => [atOpening(raiseBy(Value.Attack, more))],
  },
  {
    name: RACES[2],
    says: '流泉开场时获得自身生命{0}的护盾',
    amounts: [share(22, 34, 50)],
    rules: (more) => [atOpening(shieldByHealth(more))],
  },
  {
    name: RACES[3],
    says: '星月的速度提高{0}，暴击率提高{1}',
    amounts: [share(10, 15, 22), share(14, 20, 28)],
    // The critical bonus is scaled as for the boots: 14 at level 1 becomes 1400.
    rules: (faster, luckier) => [atOpening(raiseBy(Value.Speed, faster), raise(Value.Critical, luckier * 100))],
  },
  {
    name: RACES[4],
    says: '山石受到的伤害降低{0}',
    amounts: [share(13, 19, 28)],
    rules: (less) => [atOpening(soften(less))],
  },
];
