/*
 * Defines what the elves can do in a team fight and how strong they are. An ability holds its
 * text, its amounts at three levels and a function that turns the amounts of one level into rules;
 * `addAbility` calls that function per level and writes the rules into the tables. The amounts
 * therefore have to stand in the order of {0} and {1} in the text and of the parameters of
 * `rules`. Separately, `fighterRow` computes the attributes from the role, price, level and
 * balance factor. Abilities and factors are keyed by the elf's name, so a renamed elf needs both
 * keys changed.
 */
import { DamageKind } from '../../../src/modes/teamfight/fight/steps';
import { Trigger } from '../../../src/modes/teamfight/fight/triggers';
import { Value } from '../../../src/modes/teamfight/fight/values';
import { kinds } from '../../elves/kinds';
import { effectOf } from '../show/effects';
import {
  type Ability,
  ambush,
  atStart,
  brim,
  burn,
  CAN_DASH,
  cast,
  chill,
  count,
  dash,
  EVERY,
  energy,
  fly,
  heal,
  hide,
  hit,
  push,
  raise,
  raiseBy,
  share,
  sharpen,
  shield,
  shieldByHealth,
  soften,
  stun,
  swell,
  taunt,
  toOthers,
  Who,
  wound,
} from './rules';

/**
 * `hit` deals magic damage unless told otherwise, so abilities whose text does not say 法术 pass
 * this kind.
 */
const { Blow } = DamageKind;

/** The abilities of each elf, by name: first the skill that costs energy, then the innate one. */
export const abilities: Record<string, Ability[]> = {
  // ---- flowers and trees
  芳菲: [
    {
      name: '百花齐放',
      says: '花开满场，恢复全体友方生命，数值为自身攻击的{0}',
      amounts: [share(95, 104, 116)],
      rules: (power) => [{ ...cast(Who.AllAllies, heal(power)), eff: 'fall', hitEff: 'gift' }],
    },
    {
      name: '护花',
      says: '自身每行动3次，周围2格内的友方获得{0}点能量',
      amounts: [count(12, 16, 22)],
      // This rule is written without `cast`, because it follows the elf's actions instead of the
      // skill and should not get the range condition of `cast`.
      rules: (amount) => [
        { on: Trigger.AfterAction, who: Who.AlliesNear, targetRange: 2, triggerCond: EVERY(3), does: [energy(amount)] },
      ],
    },
  ],
  青萝: [
    {
      name: '缠丝',
      says: '嘲讽周围2格内的敌方，使其2次行动内只能攻击自己，并获得自身生命{0}的护盾',
      amounts: [share(22, 25, 30)],
      // Two rules, as targets and durations differ. The shield lasts 4 actions of the elf, while
      // the taunt lasts 2 actions of the enemies.
      rules: (power) => [
        { ...cast(Who.EnemiesNear, taunt()), targetRange: 2, lasts: 2, eff: 'field' },
        { ...cast(Who.Self, shieldByHealth(power)), lasts: 4, hitEff: 'gift' },
      ],
    },
    {
      name: '新枝',
      says: '护盾破碎时，恢复自身生命，数值为攻击的{0}',
      amounts: [share(120, 140, 170)],
      rules: (power) => [{ on: Trigger.ShieldBroken, who: Who.Self, does: [heal(power)], hitEff: 'gift' }],
    },
  ],
  笋儿: [
    {
      name: '破土',
      says: '对目标造成攻击{0}的伤害，此后自身攻击永久提高{1}',
      amounts: [share(200, 215, 235), share(12, 15, 20)],
      // The raise has no `lasts`, which makes it permanent. `raiseBy` takes a percentage: 12 is
      // stored as 1200.
      rules: (power, more) => [
        { ...cast(Who.Focus, hit(power, Blow)), hitEff: 'hit' },
        cast(Who.Self, raiseBy(Value.Attack, more)),
      ],
    },
  ],
  菌菌: [
    {
      name: '孢子伞',
      says: '恢复3格内两名友方的生命，数值为自身攻击的{0}，溢出的部分化为护盾',
      amounts: [share(130, 145, 165)],
      // The duration is for the shield that `brim` makes of excess healing; the healing itself is
      // immediate.
      rules: (power) => [
        { ...cast(Who.AllyNear, brim(power)), targetRange: 3, many: 2, lasts: 4, eff: 'lob', hitEff: 'gift' },
      ],
    },
  ],

  // ---- fire
  朱明: [
    {
      name: '燎天',
      says: '烧向敌方最密集处，造成攻击{0}的法术伤害，并使其灼烧3次行动，每次行动后损失{1}生命',
      amounts: [share(145, 158, 175), share(4, 5, 6)],
      // Hit and burn share one rule because they have the same targets. The 3 actions matter for
      // the burn, whose 4 percent is stored as 400.
      rules: (power, fire) => [
        {
          ...cast(Who.Crowd, hit(power), burn(fire)),
          lasts: 3,
          eff: 'fall',
          hitEff: 'hit',
          shakeScreen: 1,
        },
      ],
    },
    {
      name: '不熄',
      says: '自己伤害过的敌方倒下时，获得{0}点能量',
      amounts: [count(25, 32, 40)],
      rules: (amount) => [{ on: Trigger.VictimDied, who: Who.Self, does: [energy(amount)] }],
    },
  ],
  灯芯: [
    {
      name: '一点星火',
      says: '闪现到生命比例最低的敌方身旁，造成攻击{0}的法术伤害',
      amounts: [share(230, 250, 280)],
      // The target of the rule is the elf itself, although an enemy is hurt: the leap is the elf's
      // own, and `ambush` carries its range of 10 along.
      rules: (power) => [{ ...cast(Who.Self, ambush(power, 10)), hitEff: 'hit' }],
    },
    {
      name: '明灭',
      says: '技能也可以暴击，暴击率提高{0}',
      amounts: [share(15, 20, 30)],
      // `raise` stores its value as given, unlike `raiseBy`, so the percentage is converted here:
      // 15 becomes 1500, on the scale on which `BUILDS` has 1000.
      rules: (chance) => [atStart(Who.Self, sharpen(), raise(Value.Critical, chance * 100))],
    },
  ],
  烛泪: [
    {
      name: '滚烫',
      says: '对目标造成攻击{0}的法术伤害，并使其灼烧3次行动，每次行动后损失{1}生命',
      amounts: [share(165, 178, 196), share(4, 5, 6)],
      rules: (power, fire) => [{ ...cast(Who.Focus, hit(power), burn(fire)), lasts: 3, eff: 'lob', hitEff: 'hit' }],
    },
  ],
  爆栗: [
    {
      name: '炸壳',
      says: '对身边的敌方造成攻击{0}的伤害，并将其击退1格',
      amounts: [share(150, 160, 175)],
      rules: (power) => [
        {
          ...cast(Who.EnemiesNear, hit(power, Blow), push(1)),
          targetRange: 1,
          eff: 'field',
          hitEff: 'hit',
          shakeScreen: 1,
        },
      ],
    },
    {
      name: '余响',
      says: '倒下时炸开，对身边的敌方造成攻击{0}的伤害',
      amounts: [share(150, 170, 200)],
      // Has its own trigger, so it works without the skill and without energy.
      rules: (power) => [
        { on: Trigger.Death, who: Who.EnemiesNear, targetRange: 1, does: [hit(power, Blow)], hitEff: 'hit' },
      ],
    },
  ],

  // ---- water
  沧溟: [
    {
      name: '北海潮',
      says: '潮水沿一线涌出，造成攻击{0}的法术伤害，并使敌方迟缓2次行动',
      amounts: [share(190, 205, 225)],
      rules: (power) => [
        { ...cast(Who.Line, hit(power), chill()), targetRange: 3, lasts: 2, eff: 'surge', hitEff: 'hit' },
      ],
    },
    {
      name: '潮汐',
      says: '自身每行动3次，周围2格内的友方获得护盾，数值为自身攻击的{0}',
      amounts: [share(70, 80, 95)],
      rules: (power) => [
        {
          on: Trigger.AfterAction,
          who: Who.AlliesNear,
          targetRange: 2,
          triggerCond: EVERY(3),
          does: [shield(power)],
          lasts: 3,
          hitEff: 'gift',
        },
      ],
    },
  ],
  听雨: [
    {
      name: '檐下雨',
      says: '恢复3格内友方的生命，数值为自身攻击的{0}，并使3格内的敌方迟缓2次行动',
      amounts: [share(80, 88, 98)],
      // `cast` demands an enemy in range. The empty `triggerCond`, placed after the spread to
      // override it, frees the second rule from that check.
      rules: (power) => [
        { ...cast(Who.AlliesNear, heal(power)), targetRange: 3, eff: 'fall', hitEff: 'gift' },
        { ...cast(Who.EnemiesNear, chill()), triggerCond: [], targetRange: 3, lasts: 2, hitEff: 'hit' },
      ],
    },
    {
      name: '润物',
      says: '开场时，周围2格内的友方获得{0}点能量',
      amounts: [count(20, 28, 40)],
      // The range has to be added after `atStart`, which sets none; otherwise the default of 0
      // would stay.
      rules: (amount) => [{ ...atStart(Who.AlliesNear, energy(amount)), targetRange: 2 }],
    },
  ],
  露珠: [
    {
      name: '晨露',
      says: '恢复3格内两名友方的生命，数值为自身攻击的{0}',
      amounts: [share(130, 142, 158)],
      rules: (power) => [{ ...cast(Who.AllyNear, heal(power)), targetRange: 3, many: 2, eff: 'fly', hitEff: 'gift' }],
    },
  ],
  泡泡: [
    {
      name: '大泡泡',
      says: '为2格内的两名友方各吹一个泡泡，护盾为自身生命的{0}，持续3次行动（自己含本次）',
      amounts: [share(20, 22, 26)],
      // The duration counts the elf's own current action too, which is why the text mentions it.
      rules: (power) => [
        { ...cast(Who.AllyNear, shieldByHealth(power)), targetRange: 2, many: 2, lasts: 3, hitEff: 'gift' },
      ],
    },
  ],

  // ---- moon and stars
  望舒: [
    {
      name: '月行',
      says: '驾月掠过最多4格，对沿途的敌方造成攻击{0}的伤害',
      amounts: [share(210, 230, 255)],
      // The length of the dash stands in both the effect and the condition, which replaces that of
      // `cast`. Change both together.
      rules: (power) => [{ ...cast(Who.Self, dash(power, 4)), triggerCond: CAN_DASH(4) }],
    },
    {
      name: '朔月',
      says: '开场时隐身2次行动，暴击伤害提高{0}',
      amounts: [share(30, 40, 55)],
      // Kept apart because hiding ends after 2 actions, while the critical damage stays raised. 30
      // percent becomes 3000, beside the base of 5000 in `fighterRow`.
      rules: (more) => [
        { ...atStart(Who.Self, hide()), lasts: 2 },
        atStart(Who.Self, raise(Value.CriticalDamage, more * 100)),
      ],
    },
  ],
  摘星: [
    {
      name: '落星如雨',
      says: '5颗星星落向附近的敌方，每颗造成攻击{0}的法术伤害',
      amounts: [share(54, 59, 65)],
      // The amount is for one star: at the first level, five hits of 54 percent come to 270
      // percent of the attack.
      rules: (power) => [
        {
          ...cast(Who.EnemyNear, hit(power)),
          targetRange: 6,
          many: 5,
          targetSame: 1,
          eff: 'fly',
          hitEff: 'hit',
        },
      ],
    },
    {
      name: '拾遗',
      says: '每次普通攻击额外获得{0}点能量',
      amounts: [count(6, 8, 12)],
      rules: (amount) => [atStart(Who.Self, swell(amount))],
    },
  ],
  流萤: [
    {
      name: '灯影',
      says: '对目标造成攻击{0}的法术伤害',
      amounts: [share(180, 193, 210)],
      rules: (power) => [{ ...cast(Who.Focus, hit(power)), eff: 'lob', hitEff: 'hit' }],
    },
    {
      name: '提灯',
      says: '每次行动前飞到敌方较少的地方，受到的伤害降低{0}',
      amounts: [share(6, 9, 14)],
      // Without a second argument `soften` uses a limit of 101 percent of the health, so it
      // applies at full health too.
      rules: (less) => [atStart(Who.Self, fly(), soften(less))],
    },
  ],
  瞌睡: [
    {
      name: '打哈欠',
      says: '使2格内的一名敌方晕眩1次，自己恢复攻击{0}的生命',
      amounts: [share(90, 105, 125)],
      rules: (power) => [
        { ...cast(Who.EnemyNear, stun()), targetRange: 2, many: 1, eff: 'field', hitEff: 'hit' },
        { ...cast(Who.Self, heal(power)), hitEff: 'gift' },
      ],
    },
  ],

  // ---- mountains and stones
  昆吾: [
    {
      name: '山崩',
      says: '对周围2格内的敌方造成攻击{0}的伤害，并使身前的目标晕眩1次',
      amounts: [share(130, 140, 155)],
      // The hit goes to the targets of the rule, while `toOthers` gives the stun a target of its
      // own. `addRule` stores such an effect in `exEffect`.
      rules: (power) => [
        {
          ...cast(Who.EnemiesNear, hit(power, Blow), toOthers(Who.Focus, stun())),
          targetRange: 2,
          eff: 'field',
          hitEff: 'hit',
          shakeScreen: 1,
        },
      ],
    },
    {
      name: '玉骨',
      says: '生命低于一半时，受到的伤害降低{0}',
      amounts: [share(25, 30, 38)],
      // With 50 as the limit, the reduction of 25 percent is stored as 2500 and the limit as 5000.
      rules: (less) => [atStart(Who.Self, soften(less, 50))],
    },
  ],
  金铎: [
    {
      name: '镇魂',
      says: '全体友方获得护盾，数值为自身生命的{0}，持续3次行动（自己含本次），3格内的敌方2次行动内无法恢复生命',
      amounts: [share(11, 12, 14)],
      rules: (power) => [
        { ...cast(Who.AllAllies, shieldByHealth(power)), lasts: 3, eff: 'call', hitEff: 'gift' },
        { ...cast(Who.EnemiesNear, wound()), triggerCond: [], targetRange: 3, lasts: 2 },
      ],
    },
    {
      name: '安神',
      says: '开场时，身边的友方受到的伤害降低{0}',
      amounts: [share(10, 13, 18)],
      rules: (less) => [{ ...atStart(Who.AlliesNear, soften(less)), targetRange: 1 }],
    },
  ],
  石墩: [
    {
      name: '挡路',
      says: '嘲讽周围2格内的敌方2次行动，自身防御提高{0}，持续3次行动',
      amounts: [count(50, 65, 85)],
      // The text promises 3 actions, but `lasts` is 4, as the action that casts it counts too. The
      // defences rise by plain points, so 50 stays 50.
      rules: (more) => [
        { ...cast(Who.EnemiesNear, taunt()), targetRange: 2, lasts: 2, eff: 'field' },
        {
          ...cast(Who.Self, raise(Value.Defence, more), raise(Value.MagicDefence, more)),
          lasts: 4,
          hitEff: 'gift',
        },
      ],
    },
  ],
  陶陶: [
    {
      name: '歪打正着',
      says: '3次行动内，每次攻击改为打中目标和它身边的敌方，造成攻击{0}的伤害',
      amounts: [share(165, 178, 198)],
      // The cast has no effect of its own. `addRule` stores the blow as a separate row, 100 ids
      // above this one, and adds an effect that refers to it, so ordinary attacks are replaced
      // while this rule is active.
      rules: (power) => [
        {
          ...cast(Who.Self),
          lasts: 4,
          blows: [
            {
              on: Trigger.Attack,
              who: Who.AroundFocus,
              targetRange: 1,
              does: [hit(power, Blow)],
              aniTime: 1,
              hitEff: 'hit',
            },
          ],
        },
      ],
    },
  ],
};

// ---- strength

/** The attributes by first role: health, attack, defences, speed, range, steps, energy for the skill, critical chance. */
const BUILDS: [
  hp: number,
  atk: number,
  def: number,
  mdef: number,
  speed: number,
  range: number,
  move: number,
  energy: number,
  crit: number,
][] = [
  [420, 150, 20, 15, 100, 1, 2, 90, 1000],
  [580, 115, 30, 25, 85, 1, 2, 90, 500],
  [330, 135, 10, 20, 90, 4, 1, 90, 1000],
  [360, 115, 10, 20, 95, 3, 1, 80, 500],
  [370, 155, 15, 15, 120, 1, 3, 90, 2500],
];
/** The strength of a fighter by price, and by level. */
const BY_COST = [1, 1.2, 1.31, 1.43];
/**
 * Indexed by level - 1, so the levels run from 1 to 3.
 */
const LEVELS = [1, 1.6, 2.6];
/** Balance factors for health and attack, determined with many simulated fights (bench/teamFights.ts). */
const FORM: Record<string, number> = {
  芳菲: 1.2,
  青萝: 1.14,
  笋儿: 1.1,
  菌菌: 0.87,
  朱明: 0.81,
  灯芯: 1.1,
  烛泪: 0.87,
  爆栗: 0.91,
  沧溟: 0.94,
  听雨: 1.08,
  露珠: 1.07,
  泡泡: 1.0,
  望舒: 0.95,
  摘星: 0.81,
  流萤: 0.77,
  瞌睡: 0.97,
  昆吾: 1.11,
  金铎: 0.92,
  石墩: 1.28,
  陶陶: 1.28,
};

/** Two of the ordinary elves are slightly stronger and cost more. */
export const costOf = (quality: number, id: number): number => (quality === 4 ? (id % 100) - 2 : quality - 3);

/**
 * Ranges that differ from that of the role.
 */
const REACHES: Record<string, number> = { 流萤: 3 };

/**
 * The id must exist in `kinds`, the level must be 1 to 3 and the cost 1 to 4. Beyond the ends of
 * the lists, health and attack would become NaN.
 */
export const fighterRow = (id: number, level: number) => {
  const { name, race, jobs, quality } = kinds.find((kind) => kind.id === id)!;
  const cost = costOf(quality, id);
  // The first role alone decides the attributes; roles are numbered from 1.
  const [hp, atk, def, mdef, speed, reach, move, full, crit] = BUILDS[jobs[0] - 1];
  // Scales health and attack, not the other attributes. With the first build, cost 2, level 2 and
  // a factor of 1.1, it is 1.2 × 1.6 × 1.1 = 2.112: health 420 becomes 887 and attack 150 becomes
  // 317.
  const force = BY_COST[cost - 1] * LEVELS[level - 1] * (FORM[name] ?? 1);
  // A range of 1 leaves `bullet` out of the row, since spreading false adds no key.
  const range = REACHES[name] ?? reach;
  return {
    id,
    level,
    cost,
    race: [race],
    job: jobs,
    hp: Math.round(hp * force),
    atk: Math.round(atk * force),
    def,
    mdef,
    speed,
    range,
    move,
    energy: full,
    crit,
    critDamage: 5000,
    power: 100,
    ...(range > 1 && { bullet: effectOf(race, 'fly') }),
    hitEff: effectOf(race, 'tap'),
  };
};
