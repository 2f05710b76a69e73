/*
 * Builds the skills and talents of heroes as plain data, made of deeds plus the sentence that
 * describes them. Callers pass shares such as 0.2; rate converts them to whole numbers on the
 * scale of WHOLE, while percent prints them. Active attacks come from the attack factory, which
 * appends optional marks like burning to the first hit. Talents go through the skill helper, and
 * lasting gifts to soldiers are wrapped once more by toSoldiers. Nothing here keeps state.
 */
import { CHARIOT, SOLDIER } from '../../src/modes/doubleTower/constants';
import { percent } from '../kit/shares';
import { JOB_NAMES } from './jobs';
import { Attr, type Deed, Effect, On, type Skill, type Target, WHOLE } from './kit';

// Skills of heroes. Each function returns a skill with its description, so that both always match.

const rate = (share: number): number => Math.round(share * WHOLE);

/**
 * The record is partial, and an attribute without a name would appear as "undefined" in a
 * description without a type error. Add the name before using a new attribute in a talent.
 */
const NAMES: Partial<Record<Attr, string>> = {
  [Attr.AttackPercent]: '攻击',
  [Attr.AttackSpeedPercent]: '攻击速度',
  [Attr.Crit]: '暴击率',
  [Attr.CritDamage]: '暴击伤害',
  [Attr.DamageIncrease]: '造成的伤害',
  [Attr.LifeSteal]: '伤害转化为战船生命的比例',
  [Attr.HealPower]: '治疗效果',
  [Attr.ArmorPenetration]: '破甲',
  [Attr.MagicPenetration]: '法术穿透',
  [Attr.CritOnSlowed]: '对减速敌人的暴击率',
  [Attr.HpPercent]: '生命',
  [Attr.MoveSpeedPercent]: '移动速度',
  [Attr.DamageReduction]: '伤害减免',
};

/**
 * Damage as a share of the attacker's attack.
 */
const hit = (share: number): Deed => ({ kind: Effect.Damage, attr: Attr.AttackPercent, value: rate(share) });
/**
 * Numbers for the looks field of a deed.
 */
const [FIRE, POISON, BLEEDING, SLOW, STUN, SHIELD] = [1, 2, 3, 4, 5, 6];

/**
 * An additional effect of an attack, together with its part of the sentence.
 */
export interface Mark {
  deed: Deed;
  /**
   * Starts with a comma, because it is appended to the sentence about the hit.
   */
  says: string;
}
/** Further hits strengthen a fire or poison up to this number of times. */
const LAYERS = 3;
/** Effects that an attack leaves on its targets. */
export const burns = (share: number, lasts = 4): Mark => ({
  deed: { kind: Effect.Fire, value: rate(share), lasts, every: 1, layers: LAYERS, looks: FIRE },
  says: `，并灼烧${lasts}秒，每秒造成攻击${percent(share)}的伤害，可叠加${LAYERS}层`,
});
/**
 * Lasts longer than fire by default, 6 seconds instead of 4, and stacks up to the same number of
 * layers.
 */
export const poisons = (share: number, lasts = 6): Mark => ({
  deed: { kind: Effect.Poison, value: rate(share), lasts, every: 1, layers: LAYERS, looks: POISON },
  says: `，并使其中毒${lasts}秒，每秒损失相当于攻击${percent(share)}的生命，可叠加${LAYERS}层`,
});
/**
 * Unlike fire and poison, it has no layers, and its sentence promises none.
 */
export const bleeds = (share: number, lasts = 4): Mark => ({
  deed: { kind: Effect.Bleeding, value: rate(share), lasts, every: 1, looks: BLEEDING },
  says: `，并使其流血${lasts}秒，每秒造成攻击${percent(share)}的伤害`,
});
/**
 * The deed needs a negative value, while the sentence names the positive share.
 */
export const slows = (share: number, lasts = 3): Mark => ({
  deed: {
    kind: Effect.Attribute,
    attr: Attr.MoveSpeedPercent,
    value: -rate(share),
    lasts,
    isControl: true,
    looks: SLOW,
  },
  says: `，并减速${percent(share)}，持续${lasts}秒`,
});
/**
 * Works like slows, but on attack speed, and borrows the look of a stun.
 */
export const hampers = (share: number, lasts = 3): Mark => ({
  deed: {
    kind: Effect.Attribute,
    attr: Attr.AttackSpeedPercent,
    value: -rate(share),
    lasts,
    isControl: true,
    looks: STUN,
  },
  says: `，并使其攻击速度降低${percent(share)}，持续${lasts}秒`,
});
/**
 * The distance goes into the deed alone; the sentence doesn't mention it.
 */
export const repels = (far: number): Mark => ({
  deed: { kind: Effect.Repel, value: far },
  says: '，并将其击退',
});

/**
 * An attack takes its share of damage and any number of marks, including none.
 */
type Attack = (share: number, ...marks: Mark[]) => Skill;
/**
 * Fixes the way and the target first and returns a function for the numbers. For shot(1.2,
 * burns(0.3)) the deeds are the hit and then the fire, and the sentence names them in the same
 * order. Marks carry no target of their own; it is set once for the skill.
 */
const attack =
  (way: number, to: Target, whom: string): Attack =>
  (share, ...marks) => ({
    says: `对${whom}造成攻击${percent(share)}的伤害${marks.map(({ says }) => says).join('')}`,
    way,
    to,
    flies: 'sp_skill_fly_50',
    hits: 'sp_skill_hit_50',
    deeds: [hit(share), ...marks.map(({ deed }) => deed)],
  });

/**
 * In this group, the last argument is wording only. Nothing checks that it fits the target beside
 * it, so change the two together.
 */
export const shot = attack(1, 'aim', '最近的敌人');
/**
 * This attack and the next two differ only in the number of targets.
 */
export const twoShots = attack(2, 'twoNear', '附近两名敌人');
export const threeShots = attack(2, 'threeNear', '附近三名敌人');
export const fourShots = attack(2, 'fourNear', '附近四名敌人');
export const bomb = attack(5, 'blast', '最近的敌人及其身边的人');
export const bigBomb = attack(5, 'bigBlast', '最近的敌人及其周围一大片敌人');
export const spearThrust = attack(3, 'self', '人数最多的一路上的所有敌人');
export const rain = attack(7, 'theirSoldiers', '所有敌军');
export const sweep = attack(8, 'everyFoe', '敌军和敌方战船');

/** Heals the ship and damages an enemy at the same time. */
export const mend = (heal: number, share: number): Skill => ({
  says: `为战船恢复相当于攻击${percent(heal)}的生命，并对一名敌人造成攻击${percent(share)}的伤害`,
  deeds: [
    { kind: Effect.Heal, to: 'ourChariot', attr: Attr.AttackPercent, value: rate(heal) },
    { kind: Effect.Damage, to: 'someFoe', attr: Attr.AttackPercent, value: rate(share) },
  ],
});
/**
 * The count stands directly before the name, so the name has to bring its own measure word.
 */
export const calls = (unit: number, name: string, count: number, atOnce: 0 | 1 = 1): Skill => ({
  says: `召唤${count}${name}助战`,
  deeds: [{ kind: Effect.Summon, summons: [unit, count, atOnce], shows: ['sp_dt_summon'] }],
});

// ---- talents

const skill = (says: string, ...deeds: Deed[]): Skill => ({ says, deeds });

/**
 * The simplest talent: one attribute with neither trigger nor limit.
 */
export const own = (attr: Attr, share: number): Skill =>
  skill(`${NAMES[attr]}提高${percent(share)}`, { kind: Effect.Attribute, attr, value: rate(share) });
/**
 * Works through a halo without needs, so no particular crew is required; the next function adds
 * that requirement.
 */
export const allHave = (attr: Attr, share: number): Skill =>
  skill(`全体英灵的${NAMES[attr]}提高${percent(share)}`, {
    kind: Effect.Halos,
    halo: { gives: [{ kind: Effect.Attribute, attr, value: rate(share) }] },
  });
/** Strengthens all heroes as soon as enough of one class are on the ship. */
export const together = (job: number, count: number, attr: Attr, share: number): Skill =>
  skill(`船上有${count}名${JOB_NAMES[job]}时，全体英灵的${NAMES[attr]}提高${percent(share)}`, {
    kind: Effect.Halos,
    halo: { needs: [count, job], gives: [{ kind: Effect.Attribute, attr, value: rate(share) }] },
  });
/**
 * The value counts once per hero: a share of 0.05 against four heroes gives 20%.
 */
export const perFoeHero = (attr: Attr, share: number): Skill =>
  skill(`对方船上每有一名英灵，${NAMES[attr]}提高${percent(share)}`, {
    kind: Effect.AttributePerEnemyHero,
    attr,
    value: rate(share),
  });
export const perStar = (attr: Attr, share: number): Skill =>
  skill(`其他英灵每有一星，${NAMES[attr]}提高${percent(share)}`, {
    kind: Effect.AttributePerStar,
    attr,
    value: rate(share),
  });
/** Maximum loss of HP, in percent, that counts. */
const MOST_WOUNDS = 60;
/**
 * The value applies per percent of lost HP. With a share of 0.01 the sentence promises at most
 * 60%, which matches param.
 */
export const byWounds = (attr: Attr, share: number): Skill =>
  skill(`战船每损失1%生命，${NAMES[attr]}提高${percent(share)}，最多提高${percent(share * MOST_WOUNDS)}`, {
    kind: Effect.AttributeByLostHp,
    attr,
    value: rate(share),
    param: MOST_WOUNDS,
  });
/**
 * Here param limits the number of soldiers counted, not the bonus: 0.02 with a limit of 10 ends at
 * 20%.
 */
export const perFoeSoldier = (attr: Attr, share: number, most: number): Skill =>
  skill(`场上每有一名敌军，${NAMES[attr]}提高${percent(share)}，最多计${most}名`, {
    kind: Effect.AttributePerEnemySoldier,
    attr,
    value: rate(share),
    param: most,
  });
/**
 * The 50 in param is the "half" of the sentence.
 */
export const inDanger = (attr: Attr, share: number): Skill =>
  skill(`战船生命不足一半时，${NAMES[attr]}提高${percent(share)}`, {
    kind: Effect.AttributeInDanger,
    attr,
    value: rate(share),
    param: 50,
  });
/**
 * Two deeds work together: the first gives the share, the second holds the factor for a crew
 * without repeated classes. With 0.1 and 3 the sentence promises 10%, or 30% for such a crew. The
 * factor is a plain number and doesn't go through rate.
 */
export const unique = (attr: Attr, share: number, times: number): Skill =>
  skill(
    `${NAMES[attr]}提高${percent(share)}；船上英灵的职业各不相同时，提高${percent(share * times)}`,
    { kind: Effect.AttributeWithoutTwins, attr, value: rate(share) },
    { kind: Effect.TwinsMark, value: times, looks: 7, every: 0.5 },
  );
/**
 * The limit sits in the layers of the inner deed: 0.03 with at most 10 layers gives 30%. The
 * attribute is fixed, so the sentence names it directly.
 */
export const layersByFoes = (share: number, most: number): Skill =>
  skill(`场上每有一名敌军，暴击率提高${percent(share)}，最多计${most}名`, {
    kind: Effect.LayersByEnemySoldiers,
    every: 1,
    gives: [{ kind: Effect.Attribute, attr: Attr.Crit, value: rate(share), layers: most }],
  });
/**
 * Six layers are the limit, so a share of 0.05 can reach 30%.
 */
export const layersByJob = (job: number, share: number): Skill =>
  skill(`船上每有一名${JOB_NAMES[job]}，攻击提高${percent(share)}`, {
    kind: Effect.LayersByOccupation,
    param: job,
    every: 1,
    gives: [{ kind: Effect.Attribute, attr: Attr.AttackPercent, value: rate(share), layers: 6 }],
  });

/**
 * Coins are plain amounts and skip rate, unlike the shares below.
 */
export const earns = (coins: number, every: number): Skill =>
  skill(`每${every}秒获得${coins}枚银币`, { kind: Effect.CoinsPerSecond, value: coins, every });
export const killCoins = (coins: number): Skill =>
  skill(`击倒敌军时，多得${coins}枚银币`, { kind: Effect.CoinsPerKill, value: coins });
/**
 * A share of the coins from a kill, where killCoins adds a fixed amount.
 */
export const killShare = (share: number): Skill =>
  skill(`击倒敌军得到的银币增加${percent(share)}`, { kind: Effect.CoinShareOfKills, value: rate(share) });
export const finds = (coins: number, every: number): Skill =>
  skill(`每${every}秒在战场上发现${coins}枚银币`, { kind: Effect.Coins, value: coins, every });
/**
 * Coins are counted per hero of the class: 2 coins with three such heroes make 6 each time.
 */
export const findsWith = (job: number, coins: number, every: number): Skill =>
  skill(`每${every}秒，船上每有一名${JOB_NAMES[job]}，获得${coins}枚银币`, {
    kind: Effect.CoinsByOccupation,
    param: job,
    value: coins,
    every,
  });
/**
 * Triggered by receiving coins, not by a clock.
 */
export const moreCoins = (share: number): Skill =>
  skill(`获得银币时，再多得${percent(share)}`, { kind: Effect.MoreCoins, on: On.OnAddCoin, value: rate(share) });
export const sells = (coins: number): Skill =>
  skill(`出售英灵时，多得${coins}枚银币`, { kind: Effect.BetterSale, value: coins });
/**
 * The saving is given as a positive number.
 */
export const builds = (coins: number): Skill =>
  skill(`升级战船少花${coins}枚银币`, { kind: Effect.CheaperChariot, value: coins });
export const dropsBox = (every: number): Skill => skill(`每${every}秒召来一只宝箱`, { kind: Effect.Airdrop, every });
/**
 * Concerns requirements like those in together: a halo that needs three heroes is content with
 * two.
 */
export const easier = (): Skill => skill('己方光环所需的英灵少一名', { kind: Effect.EasierHalos, value: 1 });

/**
 * Hands the given deeds to soldiers when they enter the field. The deeds belong in gives; at the
 * top level they would be effects of the talent itself and not of the soldier.
 */
const toSoldiers = (says: string, ...gives: Deed[]): Skill =>
  skill(says, { kind: Effect.HandOnToType, on: On.OnEntityBorn, param: SOLDIER, gives });
export const soldiersHave = (attr: Attr, share: number): Skill =>
  toSoldiers(`我军出战时，${NAMES[attr]}提高${percent(share)}`, { kind: Effect.Attribute, attr, value: rate(share) });
/**
 * The inner deed has its own trigger: the outer one fires when a soldier appears, this one when
 * that soldier is hit.
 */
export const soldiersReflect = (share: number): Skill =>
  toSoldiers(`我军受伤时，反弹${percent(share)}的伤害`, { kind: Effect.Reflect, on: On.OnHit, value: rate(share) });
/**
 * The pause in rests is the "once per second" of the sentence.
 */
export const soldiersRecover = (share: number): Skill =>
  toSoldiers(`我军受伤时，恢复所受伤害的${percent(share)}，每秒最多一次`, {
    kind: Effect.HealByHit,
    on: On.OnHit,
    value: rate(share),
    rests: 1,
  });
/**
 * Counts blocked attacks, so the value is not a share.
 */
export const soldiersShielded = (hits: number): Skill =>
  toSoldiers(`我军出战时，可抵挡${hits}次攻击`, { kind: Effect.SoldierShield, value: hits });
/**
 * Nested in two steps: the soldier receives a deed at birth, and that deed strikes those around it
 * when the soldier falls.
 */
export const soldiersBlast = (share: number): Skill =>
  toSoldiers(`我军倒下时，对身边的敌人造成攻击${percent(share)}的伤害`, {
    kind: Effect.HandOn,
    on: On.OnOwnerDie,
    to: 'around',
    gives: [hit(share)],
  });
export const frees = (every: number): Skill =>
  skill(`每${every}秒为我军解除减速和晕眩`, { kind: Effect.Purge, to: 'ourSoldiers', every });

/**
 * The duration belongs to the inner immunity, while the outer deed just waits for the fatal blow.
 */
export const protects = (lasts: number): Skill =>
  skill(`战船首次受到致命伤害时，${lasts}秒内不受伤害`, {
    kind: Effect.ProtectChariot,
    on: On.OnSelfChariotSufferedFatalDamage,
    gives: [{ kind: Effect.Immune, lasts, looks: SHIELD }],
  });
/**
 * A fixed number of points, independent of attack.
 */
export const shieldsShip = (value: number): Skill =>
  skill(`登船时，战船获得${value}点护盾`, { kind: Effect.SetChariotShield, value });
/**
 * The share adds up per hero: 0.05 with four of the class turns 20% of the damage into shield.
 */
export const fillsShield = (job: number, share: number): Skill =>
  skill(`造成伤害时，船上每有一名${JOB_NAMES[job]}，便将伤害的${percent(share)}转为战船护盾`, {
    kind: Effect.FillChariotShield,
    on: On.OnCauseImmediateDamage,
    param: job,
    value: rate(share),
  });
/**
 * The same healing as in mend, but repeated by a clock.
 */
export const healsShip = (share: number, every: number): Skill =>
  skill(`每${every}秒为战船恢复相当于攻击${percent(share)}的生命`, {
    kind: Effect.Heal,
    to: 'ourChariot',
    attr: Attr.AttackPercent,
    value: rate(share),
    every,
  });
/** Three talents that increase the side's healing. */
export const healsByMost = (share: number): Skill =>
  skill(`治疗时，再恢复目标生命上限的${percent(share)}`, {
    kind: Effect.HealByMaxHp,
    on: On.HealOther,
    value: rate(share),
  });
/**
 * For a target with 400 of 1000 HP and a share of 0.1, healsByMost adds 100, this one 60 and
 * healsByRest 40.
 */
export const healsWounded = (share: number): Skill =>
  skill(`治疗时，再恢复目标已损失生命的${percent(share)}`, {
    kind: Effect.HealListed,
    on: On.HealOther,
    value: rate(share),
  });
export const healsByRest = (share: number): Skill =>
  skill(`治疗时，再恢复目标当前生命的${percent(share)}`, {
    kind: Effect.HealByHp,
    on: On.HealOther,
    value: rate(share),
  });
/**
 * The damage is measured by the healing received, not by attack.
 */
export const healHurts = (share: number): Skill =>
  skill(`战船受到治疗时，将治疗量的${percent(share)}变为对一名敌人的伤害`, {
    kind: Effect.HealToDamage,
    on: On.OnSelfChariotGetHeal,
    to: 'someFoe',
    value: rate(share),
  });

/**
 * The pause in rests keeps fast attackers from adding this damage with each hit.
 */
export const byMaxHp = (share: number): Skill =>
  skill(`命中时，追加敌军生命上限${percent(share)}的伤害，每秒最多一次`, {
    kind: Effect.DamageByMaxHp,
    on: On.OnCauseImmediateDamage,
    value: rate(share),
    rests: 1,
  });
/**
 * Grows with the crew: 0.01 with three heroes of the class adds 3% of maximum HP.
 */
export const perJobHit = (job: number, share: number): Skill =>
  skill(`命中时，船上每有一名${JOB_NAMES[job]}，追加敌人生命上限${percent(share)}的伤害`, {
    kind: Effect.DamagePerOccupation,
    param: job,
    value: rate(share),
  });
export const againstMarked = (share: number): Skill =>
  skill(`对灼烧或中毒的敌人，伤害提高${percent(share)}`, { kind: Effect.AgainstBurning, value: rate(share) });
/**
 * Uses only the deed of the mark. Its phrase begins with a comma and wouldn't fit here, so the
 * caller describes the effect in what. The 2 seconds are written out in the sentence and must
 * match rests.
 */
export const spreads = (mark: Mark, what: string): Skill =>
  skill(`攻击时，使命中的敌人${what}，每2秒最多一次`, {
    kind: Effect.HandOn,
    on: On.OnCauseImmediateDamage,
    to: 'aim',
    rests: 2,
    gives: [mark.deed],
  });
/**
 * The 10 stands in both the sentence and the layers; a share of 0.05 ends at 50%.
 */
export const revenge = (share: number): Skill =>
  skill(`每击倒一名敌军，攻击提高${percent(share)}，最多叠加10层`, {
    kind: Effect.HandOn,
    on: On.OnEnemyDie,
    gives: [{ kind: Effect.Attribute, attr: Attr.AttackPercent, value: rate(share), layers: 10 }],
  });

export const thunder = (share: number, every: number): Skill =>
  skill(`每${every}秒降下三道雷电，每道对所有敌人造成攻击${percent(share)}的伤害`, {
    kind: Effect.Lightning,
    to: 'everyFoe',
    every,
    shows: ['sp_dt_lightning'],
    gives: [hit(share)],
  });
/**
 * Aims at the ship alone, where thunder hits all foes.
 */
export const cannonade = (share: number, every: number): Skill =>
  skill(`每${every}秒炮击敌方战船，对其造成攻击${percent(share)}的伤害`, {
    kind: Effect.Strike,
    to: 'theirChariot',
    value: rate(share),
    every,
    shows: ['sp_dt_strike_1'],
  });
export const turnsForce = (job: number, share: number, every: number): Skill =>
  skill(`每${every}秒，船上每有一名${JOB_NAMES[job]}，便对所有敌人造成其自身攻击${percent(share)}的伤害`, {
    kind: Effect.StrikeByAttack,
    to: 'everyFoe',
    param: job,
    value: rate(share),
    every,
    shows: ['sp_dt_strike_2'],
  });
/**
 * The share affects the value of the deed, but not the help for the own side, which is a fixed
 * attack bonus for 6 seconds. That bonus is a raw number and doesn't pass through rate.
 */
export const tide = (job: number, share: number, every: number): Skill =>
  skill(`每${every}秒掀起大潮：船上每有一名${JOB_NAMES[job]}，潮水便强一分，伤敌军而助我军`, {
    kind: Effect.StrikeOrHelp,
    to: 'everybody',
    param: job,
    value: rate(share),
    every,
    shows: ['sp_dt_strike_3'],
    gives: [{ kind: Effect.Attribute, attr: Attr.AttackPercent, value: 3000, lasts: 6 }],
  });

/**
 * The four params are told apart by position alone: chance, inherited share, then two fixed
 * values. The stone deed is given to soldiers at birth and waits for their fall.
 */
export const petrifies = (chance: number, share: number): Skill =>
  skill(`召唤物倒下时，有${percent(chance)}几率留下石像继续战斗，继承其${percent(share)}的攻击和生命`, {
    kind: Effect.HandOnToType,
    on: On.OnEntityBorn,
    param: SOLDIER,
    gives: [{ kind: Effect.Stone, on: On.OnOwnerDie, params: [rate(chance), rate(share), 500, 500] }],
  });
/**
 * Here param holds the seconds times 60, so 3 seconds become 180, while every remains in seconds.
 */
export const silences = (lasts: number, every: number): Skill =>
  skill(`每${every}秒压制对方一名英灵的光环，持续${lasts}秒`, { kind: Effect.BanHalo, param: lasts * 60, every });
export const steals = (lasts: number, every: number): Skill =>
  skill(`每${every}秒借走对方一个光环，持续${lasts}秒`, { kind: Effect.StealHalo, param: lasts * 60, every });
/**
 * Hands the attribute to the ship instead of keeping it on the hero.
 */
export const shipHas = (attr: Attr, share: number): Skill =>
  skill(`战船的${NAMES[attr]}提高${percent(share)}`, {
    kind: Effect.HandOnToType,
    to: 'ourChariot',
    param: CHARIOT,
    gives: [{ kind: Effect.Attribute, attr, value: rate(share) }],
  });
/**
 * One deed carries three changes: param the additional helpers, params the longer life as seconds
 * times 60, and value the attack bonus.
 */
export const callsBetter = (count: number, lasts: number, share: number): Skill =>
  skill(`多召唤${count}名助战者，存在时间延长${lasts}秒，攻击提高${percent(share)}`, {
    kind: Effect.BetterSummons,
    param: count,
    params: [lasts * 60],
    attr: Attr.AttackPercent,
    value: rate(share),
  });
