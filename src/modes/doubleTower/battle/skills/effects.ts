/*
 * Turns the effect type of a buff into an action on the battle. The `effects` table at the end
 * maps effect types to rules, and a rule works on an `Act`, which bundles the buff with its owner,
 * the chosen target ids and the arguments of the trigger. One-time effects are wrapped by `once`
 * and have no `undo`; continuous ones pair `apply` with `undo`, or are marks that other code
 * reads. Target ids pass through `living` before use, which drops entities that have died or no
 * longer exist. Attribute values are not stored here, because `attributeOf` calculates them on
 * demand.
 */
import { Attr, HEAL, HERO, PERCENT, PURE, SOLDIER } from '../../constants';
import type { Bonus } from '../cards/purse';
import { CalculateDamage, type DamageResult } from '../rules';
import type { Battle } from '../step';
import type { DoubleTowerBaseEntity } from '../units/DoubleTowerBaseEntity';
import type { DoubleTowerSoldierEntity } from '../units/DoubleTowerSoldierEntity';
import { DoubleTowerBaseEntitySnapshotData } from '../units/snapshot';
import { hpFactor } from './attributes';
import type { DoubleTowerBuffBase } from './DoubleTowerBuffBase';
import { draw, living, withListed } from './find';
import { Effect } from './kinds';
import { ScreenEffect_1, ScreenEffect_2, ScreenEffect_3, SummonLightning } from './strikes';
import { SummonAllies, SummonStonePeople } from './summons';
import { Trigger } from './triggers';

/**
 * Everything an effect needs for one run. The owner is the entity that carries the buff, while the
 * caster who gave it is found in `buff.Data.GetCasterData`; the two may differ.
 */
export interface Act {
  battle: Battle;
  buff: DoubleTowerBuffBase;
  owner: DoubleTowerBaseEntity;
  /**
   * Entity ids, not entities: a target may be dead by the time the effect uses it, so resolve them
   * with `living`.
   */
  targets: readonly number[];
  /** Arguments of the trigger. */
  args: readonly unknown[];
}

/**
 * An effect with `undo` must read the same amounts in both methods, because nothing records what
 * `apply` has changed.
 */
export interface EffectRule {
  apply(act: Act): void;
  /** For continuous effects: reverts exactly the changes of `apply`. */
  undo?(act: Act): void;
  /** The buff remains without a duration or trigger, because it has a continuous effect or other code reads it. */
  isLasting?: boolean;
}

const chariotOf = ({ battle, owner }: Act) => battle.entities.GetChariotEntity(owner.GetCamp());
/**
 * Share of a base amount, with the buff's layers included. The scale is the one on which 10,000
 * means the whole: a base of 10 with a value of 10,000 gives 10, with 5,000 it gives 5.
 */
const amountOf = ({ buff }: Act, base: number): number => (base * buff.GetAttrValueWithLayer()) / PERCENT;

/**
 * Gives the listed buffs to entities with as many layers as the current buff has. The caster
 * matters for later effects, since damage and healing of the new buffs start from that caster's
 * attack; by default it is the caster of the current buff.
 */
const hand = (act: Act, entities: readonly DoubleTowerBaseEntity[], caster = act.buff.Data.GetCasterData): void => {
  for (const entity of entities)
    for (const id of act.buff.Data.GetBuffList) entity.AcceptBuff(id, caster, act.buff.GetLayer());
};

/** Base value of damage and healing: the caster's attack, modified by the buff's attribute. */
function strengthOf(buff: DoubleTowerBuffBase, caster: DoubleTowerBaseEntitySnapshotData): number {
  // With an attack of 100, an `Attr.Attack` buff of 50 gives 150, and an `Attr.AttackPercent` buff
  // of 15,000 also gives 150. A buff with another attribute type, or none, uses the plain attack.
  const attack = caster.GetAttr(Attr.Attack);
  const { GetAttrType } = buff.Data;
  if (GetAttrType === Attr.Attack) return attack + buff.GetAttrValueWithLayer();
  return GetAttrType === Attr.AttackPercent ? (attack * buff.GetAttrValueWithLayer()) / PERCENT : attack;
}

// ---- damage

const ImmediateDamage = ({ battle, buff, targets }: Act): void => {
  // The amount comes from the caster data kept in the buff, so the caster entity itself is not
  // looked up here. It is calculated once, and the targets share the same base amount.
  const caster = buff.Data.GetCasterData;
  const amount = strengthOf(buff, caster);
  for (const target of living(battle, targets)) battle.effects.AssignDamageToTargetEntity(caster, target, amount);
};

/** Fire, poison and bleeding cause repeated damage. They never miss and trigger no other buffs. */
const Suffering = ({ battle, buff, owner }: Act): void => {
  // The owner of the buff is the one who suffers, so `targets` is not used. More layers hurt more:
  // an attack of 100 with a value of 500 and two layers causes 100 × 0.1 = 10.
  const caster = buff.Data.GetCasterData;
  const amount = caster.GetAttr(Attr.Attack) * buff.GetAttrFloatValueWithLayer();
  battle.effects.AssignDamageToTargetEntity(caster, owner, amount, true, false, false, false);
};

const ReflectAttackerDamage = ({ battle, buff, owner, args: [attackerId, damage] }: Act): void => {
  // An id of -1 stands for damage without an attacking entity, so there is nobody to reflect it
  // to.
  if (attackerId === -1) return;
  const attacker = battle.entities.GetEntityById(attackerId as number);
  if (!attacker) return;
  // Damage by a hero is reflected to the chariot of his side; other attackers take it themselves.
  const target = attacker.GetType() === HERO ? battle.entities.GetChariotEntity(attacker.GetCamp()) : attacker;
  const snapshot = owner.GetSnapshotData();
  // The owner becomes the source of the reflected damage, and its damage type is replaced by
  // `PURE` whatever type the owner normally deals.
  snapshot.AttrDict[Attr.DamageType] = PURE;
  const amount = (damage as number) * buff.GetAttrFloatValueWithLayer();
  battle.effects.AssignDamageToTarget(snapshot, target.Id, amount, true, false, false);
};

const ExtraImmediateDamageByMaxHp = ({ battle, buff, targets, args }: Act): void => {
  const share = buff.GetAttrFloatValueWithLayer();
  // A share of zero would otherwise still send a damage of 0 to the targets.
  if (!share) return;
  // Entities listed by the trigger are hit as well as the chosen targets, and an id that is in
  // both lists is hit once. The amount differs by target, because it is a share of that target's
  // own maximum HP.
  for (const target of living(battle, withListed(targets, args[0])))
    battle.effects.AssignDamageToTargetEntity(
      buff.Data.GetCasterData,
      target,
      target.GetFinalAttr(Attr.MaxHp) * share,
      false,
      false,
      false,
      false,
    );
};

const HealToDamage = (act: Act): void => {
  const { battle, buff, targets, args } = act;
  // The trigger passes the healed amount and the id of the healer. A heal of zero, or a healer who
  // cannot be found, causes no damage.
  const [healed, healerId] = args as [number?, number?];
  const healer = healerId === undefined ? undefined : battle.entities.GetEntityById(healerId);
  if (!healed || !healer) return;
  // The damage counts as the healer's, not as that of the buff's caster. A heal of 200 with a
  // value of 5,000 deals 100 to the living targets.
  const snapshot = healer.GetSnapshotData();
  const [spine] = buff.Data.GetEffectSpineList;
  for (const target of living(battle, targets)) {
    battle.effects.AssignDamageToTargetEntity(
      snapshot,
      target,
      amountOf(act, healed),
      false,
      true,
      true,
      true,
      undefined,
      true,
    );
    // The animation is optional twice over: the buff may have no spine, and a battle may run
    // without `show`.
    if (spine) battle.show?.effect(spine, target.GetPos(), healer.GetCamp());
  }
};

// ---- healing

const ImmediateHeal = ({ battle, buff, targets }: Act): void => {
  const caster = buff.Data.GetCasterData;
  const amount = strengthOf(buff, caster);
  for (const target of living(battle, targets)) heal(battle, caster, target, amount);
  // Fires once per heal, after all targets were healed, and passes the full list of target ids,
  // including those that `living` dropped. A caster who no longer exists is skipped, although his
  // healing still takes place.
  battle.entities.GetEntityById(caster.Id)?.CheckTriggerBuff(Trigger.HealOther, targets);
};

/** Heals an entity. Its defence does not reduce the amount. */
function heal(
  battle: Battle,
  caster: DoubleTowerBaseEntitySnapshotData,
  target: DoubleTowerBaseEntity,
  amount: number,
): void {
  // `Object.assign` copies only the top level, so `AttrDict` needs its own copy on the next line.
  // Otherwise the damage type `HEAL` would be written into the caster data that the buff keeps
  // using.
  const healer = Object.assign(new DoubleTowerBaseEntitySnapshotData(), caster);
  healer.AttrDict = { ...caster.AttrDict, [Attr.DamageType]: HEAL };
  target.GetHeal(CalculateDamage(battle, healer, target.Id, amount).damage, caster.Id);
}

/** Heals the entities in the trigger's arguments by a share of one of their attributes. */
const healListed =
  (valueOf: (target: DoubleTowerBaseEntity) => number) =>
  ({ battle, buff, owner, args: [listed] }: Act): void => {
    // Triggers that pass no list of ids cause no healing.
    if (!Array.isArray(listed)) return;
    const caster = owner.GetSnapshotData();
    // `valueOf` is read for the target at hand just before its heal. With missing HP as the value,
    // a target at 400 of 1,000 HP and a share of 0.5 gets 600 × 0.5 = 300 as the base amount.
    for (const target of living(battle, listed as number[]))
      heal(battle, caster, target, valueOf(target) * buff.GetAttrFloatValueWithLayer());
  };

const HealByAttackerDamage = (act: Act): void => {
  // A hero passes the healing on to the chariot of his side; other owners heal themselves.
  const healed = act.owner.GetType() === HERO ? chariotOf(act) : act.owner;
  // The second trigger argument is the damage, and a missing one counts as 0. Rounding down means
  // that small hits may heal nothing: a damage of 9 with a value of 1,000 gives 0.9, thus 0, and
  // is skipped.
  const amount = Math.floor(amountOf(act, (act.args[1] as number) ?? 0));
  if (healed && amount > 0) healed.GetHeal(amount, healed.Id);
};

// ---- continuous effects

/** The attributes are calculated on demand. This effect only adapts the current HP to a new maximum. */
const attributeRule: EffectRule = {
  // A maximum HP buff of 1,000 with three layers has the factor 1.3, so 10,000 HP become 13,000.
  // `undo` multiplies by 1 / 1.3 and returns to 10,000. Buffs on other attributes have the factor
  // 1 and leave the HP alone.
  apply: ({ battle, buff, owner }) => scaleHp(owner, hpFactor(battle, buff)),
  undo: ({ battle, buff, owner }) => scaleHp(owner, 1 / hpFactor(battle, buff)),
  isLasting: true,
};
const scaleHp = (owner: DoubleTowerBaseEntity, factor: number): void => {
  // Dead entities and those at 0 HP are left out, so a change of the maximum never touches their
  // HP.
  if (factor !== 1 && !owner.IsDie && owner.GetNowHp() > 0) owner.SetNowHp(owner.GetNowHp() * factor, 0);
};

const halosRule: EffectRule = {
  apply: ({ battle, buff, owner }) => {
    // The owner is registered as the caster of the halo, which is what `BanRandomHalo` later uses
    // to find the halos of a hero.
    for (const halo of buff.Data.GetConfigData.haloList ?? []) battle.halos.AddHalo(owner.GetCamp(), halo, owner.Id);
  },
  undo: ({ battle, buff, owner }) => {
    for (const halo of buff.Data.GetConfigData.haloList ?? []) battle.halos.RemoveHalo(owner.GetCamp(), halo);
  },
  isLasting: true,
};

const easierHalosRule: EffectRule = {
  // The change is a signed sum, so several buffs of this kind add up and `undo` takes back just
  // its own part.
  apply: ({ battle, buff, owner }) =>
    battle.halos.ChangeTriggerConditionOff(owner.GetCamp(), buff.GetAttrValueWithLayer()),
  undo: ({ battle, buff, owner }) =>
    battle.halos.ChangeTriggerConditionOff(owner.GetCamp(), -buff.GetAttrValueWithLayer()),
  isLasting: true,
};

/** Changes a bonus of the side's purse. */
const purseRule = (bonus: Bonus): EffectRule => ({
  apply: ({ battle, buff, owner }) => {
    // Bonuses add up in the purse: a value of 5 with three layers raises the bonus by 15, and
    // `undo` subtracts the same 15. Writing a fixed value instead would wipe out the share of
    // other buffs.
    battle.rewards.purses[owner.GetCamp()][bonus] += buff.GetAttrValueWithLayer();
    // Prices may have changed.
    battle.events.post('DOUBLETOWER_COIN_UPDATE');
  },
  undo: ({ battle, buff, owner }) => {
    battle.rewards.purses[owner.GetCamp()][bonus] -= buff.GetAttrValueWithLayer();
  },
  isLasting: true,
});

/** Gives the owner a number of buff layers that depends on a counted value. */
const layersRule = (count: (act: Act) => number): EffectRule => ({
  apply: (act) => {
    // The count is taken when the rule is applied and becomes the layer number of the listed
    // buffs. `undo` needs no count, because it removes these buffs from the owner altogether.
    const layer = count(act);
    for (const id of act.buff.Data.GetBuffList) act.owner.ChangeBuffLayer(id, layer, act.buff.Data.GetCasterData);
  },
  undo: ({ buff, owner }) => {
    for (const id of buff.Data.GetBuffList) owner.RemoveBuff(id);
  },
  isLasting: true,
});

/** Shows on a hero whether his side has others of an occupation. `attributes` calculates the effect itself. */
const EnhanceAttrFireWhenNoSameOccup = ({ battle, buff, owner }: Act): void => {
  const clip = battle.entities.HaveSameOccipation(owner.GetCamp()) ? 'a_1_1' : 'a_1_2';
  if (owner.GetType() === HERO) owner.model?.SwitchVFX(buff.Data.serializeId, 1, clip);
};

/** A buff without an action, which other code looks for. */
const mark: EffectRule = { apply: () => {}, isLasting: true };

// ---- transferred buffs

const AddBuff = (act: Act): void => {
  const { battle, buff, owner, targets, args } = act;
  // With a parameter of 1 the owner becomes the caster of the new buffs, so their strength follows
  // the owner's attack; otherwise the original caster is kept.
  const caster = buff.Data.GetParam === 1 ? owner.GetSnapshotData() : buff.Data.GetCasterData;
  hand(act, living(battle, withListed(targets, args[0])), caster);
};

/**
 * Like `AddBuff`, but the parameter of the buff is the entity type to accept. Targets of the other
 * side are dropped, even if the trigger lists them.
 */
const AddBuffForTypeEntity = (act: Act): void => {
  const { battle, buff, owner, targets, args } = act;
  hand(
    act,
    living(battle, withListed(targets, args[0])).filter(
      (entity) => entity.GetType() === buff.Data.GetParam && entity.GetCamp() === owner.GetCamp(),
    ),
  );
};

const ProtectChariot = (act: Act): void => {
  const chariot = chariotOf(act);
  const { ProtectChariots } = act.battle.data;
  // `ProtectChariots` belongs to the battle data, not to the buff. A chariot that is already
  // listed gets no further protection, also not from a second buff of this type.
  if (!chariot || ProtectChariots.includes(chariot.Id)) return;
  // The id is entered before the buffs are given, so that anything triggered by accepting them
  // already finds the protection used.
  ProtectChariots.push(chariot.Id);
  hand(act, [chariot]);
};

/**
 * The type check is what makes the cast valid: the callers use members of soldiers, such as
 * `Repel` and `timesShield`.
 */
const soldiersIn = ({ battle, targets }: Act): DoubleTowerSoldierEntity[] =>
  living(battle, targets).filter((entity) => entity.GetType() === SOLDIER) as DoubleTowerSoldierEntity[];

const PurgeControlbuff = (act: Act): void => {
  for (const target of living(act.battle, act.targets))
    for (const buff of target.getBuffManager()?.buffs ?? [])
      if (buff.Data.IsControl) target.RemoveBuff(buff.Data.GetID);
};

// ---- coins and shields

const coins = ({ battle, owner, buff }: Act, times = 1): void =>
  battle.rewards.AddCoin(owner.GetCamp(), buff.GetAttrValueWithLayer() * times, false, false);
/** Gives coins that are found on the battlefield. The player's own coins move to his purse. */
const foundCoins = (act: Act, times?: number): void => {
  // Without a matching hero the amount would be 0, but the coin model would still appear. An
  // undefined `times` passes this check and counts as 1.
  if (times === 0) return;
  coins(act, times);
  if (act.owner.GetCamp() === 1) act.battle.rewards.SpawnCoinModel(act.owner.GetPos());
};
const heroesOf = ({ battle, owner, buff }: Act): number =>
  battle.entities.GetCampOccupationNum(owner.GetCamp(), buff.Data.GetParam ?? 0);

const AddExtraCoins = (act: Act): void => {
  // Adds a share on top of coins that were already paid: for 10 coins, a value of 10,000 gives 10
  // more.
  const extra = amountOf(act, (act.args[0] as number) ?? 0);
  if (extra > 0) act.battle.rewards.AddCoin(act.owner.GetCamp(), extra, false, false);
};

const AddChiyouShield = (act: Act): void => {
  const results = (act.args[1] as DamageResult[] | undefined) ?? [];
  const total = results.reduce((sum, { damage }) => sum + damage, 0);
  // Two heroes of the occupation, a total damage of 300 and a value of 500 add 2 × 300 × 500 /
  // 10,000 = 30. Small results are raised to 1, while no damage at all adds nothing.
  if (total) chariotOf(act)?.chiyouShield?.addValue(Math.max(amountOf(act, heroesOf(act) * total), 1));
};

// ---- halos of the other side

const BanRandomEnemyHalo = ({ battle, buff, owner }: Act): void => {
  BanRandomHalo(battle, buff, owner.GetOppositeCamp());
};

/** Disables the halos of a random hero for a limited time. Returns their ids. */
export function BanRandomHalo(battle: Battle, buff: DoubleTowerBuffBase, camp: 1 | 2): number[] {
  const heroes = battle.entities.GetCampHeroes(camp).filter((hero) => hero.Data.configData.haloOwn === 1);
  // Drawing as many entries as there are heroes puts them in random order. The loop then stops at
  // the first hero who has a halo to ban, so one without any does not use up the effect.
  for (const hero of draw(battle, heroes, heroes.length)) {
    // Temporary halos are skipped, and a halo belongs to a hero if he is its caster.
    const own = [...battle.halos.getHaloByCamp(camp).values()].filter(
      (halo) => halo.casterId === hero.Id && !halo.IsTemp(),
    );
    for (const halo of own) halo.Ban(buff.Data.GetParam ?? 0);
    if (own.length) return own.map((halo) => halo.GetId());
  }
  // No hero had a suitable halo, so nothing was banned.
  return [];
}

const StealRandomEnemyHalo = ({ battle, buff, owner }: Act): void => {
  // Halos whose caster id is -1 belong to no entity and cannot be chosen, nor can temporary ones.
  const halos = [...battle.halos.getHaloByCamp(owner.GetOppositeCamp()).values()].filter(
    (halo) => halo.casterId !== -1 && !halo.IsTemp(),
  );
  const [stolen] = draw(battle, halos, 1);
  if (!stolen) return;
  // The owner's side receives a halo with the same id, cast by the owner and limited by the buff's
  // parameter. This method does not change the entry of the other side.
  const own = battle.halos.AddHalo(owner.GetCamp(), stolen.GetId(), owner.Id, buff.Data.GetParam ?? 0);
  const skills = Object.values(battle.tables.DoubleTowerSkillConfig ?? {});
  // Searches backwards from the halo to a skill: the first skill with a buff whose `haloList`
  // contains the halo becomes its source. If none is found, the halo still works but keeps its
  // `sourceSkillId`.
  const source = skills.find((skill) =>
    skill?.buffList.some((id) => battle.tables.DoubleTowerSkillBuffConfig?.[id]?.haloList?.includes(stolen.GetId())),
  );
  if (own && source) own.sourceSkillId = source.id;
};

/**
 * Such a rule is not lasting, so the buff needs a duration or a trigger to remain.
 */
const once = (apply: (act: Act) => void): EffectRule => ({ apply });

/** Effect type → action of the buff. */
export const effects: Readonly<Record<number, EffectRule | undefined>> = {
  [Effect.Damage]: once(ImmediateDamage),
  [Effect.Attribute]: attributeRule,
  [Effect.Halos]: halosRule,
  [Effect.CoinsPerSecond]: once(coins),
  [Effect.Repel]: once((act) => {
    for (const soldier of soldiersIn(act)) soldier.Repel(act.buff.GetAttrValueWithLayer());
  }),
  [Effect.CoinsPerKill]: purseRule('DieAddCoinNum'),
  [Effect.HandOn]: once(AddBuff),
  [Effect.CoinShareOfKills]: purseRule('DiePerAddCoinNum'),
  [Effect.HealListed]: once(healListed((target) => target.GetMaxHp() - target.GetNowHp())),
  [Effect.Heal]: once(ImmediateHeal),
  [Effect.EasierHalos]: easierHalosRule,
  [Effect.Reflect]: once(ReflectAttackerDamage),
  [Effect.Purge]: once(PurgeControlbuff),
  [Effect.AttributePerEnemyHero]: attributeRule,
  [Effect.AttributePerStar]: attributeRule,
  [Effect.Airdrop]: once(({ battle, owner }) => battle.rewards.SpawnEquipBallonByCamp(owner.GetCamp())),
  [Effect.DamageByMaxHp]: once(ExtraImmediateDamageByMaxHp),
  [Effect.AttributeByLostHp]: attributeRule,
  [Effect.LayersByEnemySoldiers]: layersRule(({ battle, owner }) =>
    battle.entities.GetSoldierCount(owner.GetOppositeCamp()),
  ),
  [Effect.LayersByOccupation]: layersRule(heroesOf),
  [Effect.ProtectChariot]: once(ProtectChariot),
  [Effect.Immune]: mark,
  [Effect.HealByMaxHp]: once(healListed((target) => target.GetFinalAttr(Attr.MaxHp))),
  [Effect.AttributePerEnemySoldier]: mark,
  [Effect.DamagePerOccupation]: mark,
  [Effect.HealToDamage]: once(HealToDamage),
  [Effect.Coins]: once((act) => foundCoins(act)),
  [Effect.CoinsByOccupation]: once((act) => foundCoins(act, heroesOf(act))),
  [Effect.HealByHp]: once(healListed((target) => target.GetNowHp())),
  [Effect.AttributeWithoutTwins]: mark,
  [Effect.TwinsMark]: { apply: EnhanceAttrFireWhenNoSameOccup, isLasting: true },
  [Effect.SetChariotShield]: once((act) => chariotOf(act)?.chiyouShield?.addValue(act.buff.GetAttrValueWithLayer())),
  [Effect.FillChariotShield]: once(AddChiyouShield),
  [Effect.SoldierShield]: once((act) => {
    // `changeValue` takes a difference, so the shield ends at the buff's value instead of growing
    // with repeated use. For a value of 3, a shield at 1 changes by 2 and one at 5 by -2.
    for (const { timesShield } of soldiersIn(act))
      timesShield?.changeValue(act.buff.GetAttrValueWithLayer() - timesShield.value);
  }),
  [Effect.HandOnToType]: once(AddBuffForTypeEntity),
  [Effect.MoreCoins]: once(AddExtraCoins),
  [Effect.AttributeInDanger]: mark,
  [Effect.Stone]: once(SummonStonePeople),
  [Effect.BanHalo]: once(BanRandomEnemyHalo),
  [Effect.HealByHit]: once(HealByAttackerDamage),
  [Effect.StealHalo]: once(StealRandomEnemyHalo),
  [Effect.BetterSale]: purseRule('CardSellExtraCoins'),
  [Effect.CheaperChariot]: purseRule('ChariotUpgradeCostReduce'),
  [Effect.AgainstBurning]: mark,
  [Effect.Fire]: once(Suffering),
  [Effect.Poison]: once(Suffering),
  [Effect.Bleeding]: once(Suffering),
  [Effect.Summon]: once(SummonAllies),
  [Effect.BetterSummons]: mark,
  [Effect.Lightning]: once(SummonLightning),
  [Effect.Strike]: once(ScreenEffect_1),
  [Effect.StrikeByAttack]: once(ScreenEffect_2),
  [Effect.StrikeOrHelp]: once(ScreenEffect_3),
};
