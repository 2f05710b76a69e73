/*
 * Keeps a player's heroes, line-ups and summoning pools, and answers the requests that change
 * them. Handlers first look up records with `own`, `planFor` or `spare`, which refuse bad input,
 * then take the costs, and only then change or create heroes. Game rules such as costs, limits and
 * fitting come from the imported modules; the code here applies their results to
 * `player.valhalla`. The line-up in use is stored outside it, among the player's choices, and is
 * joined in by `infoOf`. Through the feature hooks, the current line-up also supplies attributes
 * and additional fighters.
 */
import { heroSkillRule } from '../../content/valhalla/skills';
import { Pos } from '../../src/battle/record/positions';
import { System } from '../../src/core/ids';
import { putRecord, recordOf } from '../../src/growth/base/records';
import { heroSkillLevels } from '../../src/modes/valhalla/boards/strength';
import {
  canAscend,
  canEat,
  canReset,
  canTakeApart,
  covered,
  feeds,
  legendCosts,
  legendStep,
  levelCosts,
  partsOf,
  pays,
  resetCosts,
  spentOn,
  starsFrom,
} from '../../src/modes/valhalla/heroes/growing';
import {
  type CarriedSkill,
  carried,
  changeKind,
  fitting,
  isPlanned,
  newPlan,
  placed,
  planOf,
  raisedSkill,
  remove,
  skillsOf,
  slotConditions,
  slotCount,
  slotOf,
  withNews,
  withoutLost,
} from '../../src/modes/valhalla/heroes/plans';
import {
  ASCENT,
  HERO,
  type Hero,
  levelLimit,
  NOBODY,
  type Plan,
  type PoolState,
  planAttributes,
  qualityOf,
  rowOf,
  type ValhallaInfo,
  valuesOf,
} from '../../src/modes/valhalla/heroes/rules';
import {
  bestOf,
  drawHero,
  HEROES,
  kindsOf,
  MANY,
  newPool,
  poolRow,
  SPARED,
  summonCosts,
  turnsInto,
  wishes,
} from '../../src/modes/valhalla/summon/pools';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { ids, list, whole } from '../core/fields';
import { step } from '../core/step';
import { choicesOf } from '../equip';
import type { Ally } from '../fights/contenders';
import { countOf, give, moveIn, type Stack, take } from '../items/counts';
import { conditionsHold } from '../unlock';

declare module '../core/records' {
  interface Player {
    /** The player's heroes. Presets store which line-up is used. */
    valhalla: Omit<ValhallaInfo, 'curPlan'> & { newest: number };
  }
}

declare module '../equip' {
  interface Choices {
    /** Index of the line-up. */
    valhalla: number;
  }
}

const MOST_ID = 2 ** 31;
/**
 * Line-up ids start here and are given in order, since each later one gets the length of the list
 * as its id.
 */
const FIRST_PLAN = 0;
/** The shop entry for another preset. */
const PLAN = 1202;
/** Quality and number of the initial heroes. */
const [FIRST_QUALITY, FIRST_COUNT] = [4, 3];
/** Additional skills act in turn, starting in the second round. */
const [TURN, BEGINS] = [4, 2];
/**
 * Sent to `valhallaBook` in place of a hero id to collect every open reward at once.
 */
const ALL = -1;

const isOpen = ({ player }: Context): boolean => player.unlock.unlocked.includes(System.Valhalla);
const currentOf = ({ player }: Context): number => choicesOf(player).valhalla;

/**
 * Builds the client's view from the stored state: `newest` is dropped and `curPlan` is added from
 * the player's choices.
 */
function infoOf(context: Context): ValhallaInfo {
  const { newest: _newest, ...info } = context.player.valhalla;
  return { ...info, curPlan: currentOf(context) };
}

/**
 * Callers that need a different system unlocked, such as `ASCENT` for resetting, pass its id.
 */
function checkOpen(context: Context, system: number = System.Valhalla): void {
  if (!context.player.unlock.unlocked.includes(system)) throw new Refusal('尚未开启');
}

// ---- the player's heroes

function own({ player }: Context, uid: unknown): Hero {
  // Looks only among this player's own heroes, so a uid that belongs to someone else is refused
  // like one that is gone.
  const hero = recordOf(player.valhalla.valhalla, whole(uid, 1, MOST_ID));
  if (!hero) throw new Refusal('这名英灵已经不在了');
  return hero;
}

/**
 * Gives the rule functions a way to ask for item counts without knowing the context.
 */
const held = (context: Context) => (id: number) => countOf(context, id);

function know({ player }: Context, id: number): void {
  // The check keeps each id in the list once, which `valhallaBook` relies on to give a reward once
  // per kind.
  if (!player.valhalla.unlockedIds.includes(id)) player.valhalla.unlockedIds.push(id);
}

/** Number of free places for heroes. */
export const heroRoom = ({ player, tables }: Context): number =>
  (tables.ValhallaBaseConfig?.countLimit ?? 0) - player.valhalla.valhalla.length;

/**
 * Takes the next `uid` from the counter, so a number is not reused after its hero has been
 * consumed. Values in `grown` replace the defaults of level 1 and the lowest star. It does not
 * check for room; callers that must respect the limit look at `heroRoom` first.
 */
function create(context: Context, id: number, grown: Partial<Hero> = {}): Hero {
  const { valhalla } = context.player;
  const star = rowOf(context.tables, id)?.minStar ?? 0;
  const hero: Hero = { uid: ++valhalla.newest, id, level: 1, star, lock: false, attrUpgrades: null, ...grown };
  putRecord(valhalla.valhalla, hero);
  know(context, id);
  return hero;
}

/** Adds heroes from rewards. Sends those for which there is no room by mail. */
function arrive(context: Context, id: number, count: number): { valhalla: Hero[] } | undefined {
  const valhalla = moveIn(context, { id, count }, heroRoom(context), () => create(context, id), {
    title: '英灵殿已满',
    text: '以下英灵无处落脚，请整理后领取。',
  });
  // Without a list of heroes from `moveIn`, nothing is pushed and the result is undefined.
  if (valhalla) context.push('valhallaChange', { valhalla, unlockedIds: [id] });
  return valhalla && { valhalla };
}

/** Creates the first line-up when the system is unlocked, with a hero in it. */
function begin(context: Context): boolean {
  const { valhalla } = context.player;
  const tables = context.tables;
  // A line-up in the list shows that this has already run, so the function can be called at each
  // entry and after each unlock. It returns true only when it has just set things up.
  if (!isOpen(context) || !tables.ValhallaBaseConfig || valhalla.planInfo.length) return false;
  valhalla.planInfo.push(newPlan(tables, FIRST_PLAN));
  for (const id of kindsOf(tables, FIRST_QUALITY).slice(0, FIRST_COUNT)) create(context, id);
  return true;
}

/** Heroes to be consumed. Refuses locked ones, and those in a line-up unless the player has confirmed it. */
function spare(context: Context, wanted: unknown, equipped: unknown): Hero[] {
  // `equipped` lists the uids whose use the player has confirmed although they stand in a line-up.
  const asked = new Set(ids(equipped ?? []));
  // A hero that no longer exists is refused here. All checks finish before the caller removes
  // anything, so one bad uid stops the whole request.
  const heroes = ids(wanted).map((uid) => own(context, uid));
  for (const { uid, lock } of heroes) {
    if (lock) throw new Refusal('已锁定的英灵不能用作材料');
    if (isPlanned(context.player.valhalla, uid) && !asked.has(uid)) throw new Refusal('上阵中的英灵不能用作材料');
  }
  return heroes;
}

/**
 * Callers must have checked the heroes with `spare`, as nothing is tested here. The uids are
 * returned so that the answer can name the consumed heroes.
 */
function useUp({ player }: Context, heroes: readonly Hero[]): number[] {
  const uids = heroes.map(({ uid }) => uid);
  remove(player.valhalla, uids);
  return uids;
}

/** Pays the costs and replaces missing crystals with others, as the client has shown. */
function pay(context: Context, costs: readonly Stack[]): void {
  // `covered` works out the final list of costs from what the player holds, and exactly that list
  // is taken.
  take(context, covered(context.tables, costs, held(context)).costs);
}

/** Replaces a hero's record by a changed copy, so that references to the old one stay unchanged. */
function change({ player }: Context, hero: Hero, changes: Partial<Hero>): Hero {
  // Later entries win, so `changes` overrides the old values. Callers still holding `hero` see its
  // former level, star and id, and `valhallaEnhance` depends on that.
  const changed = { ...hero, ...changes };
  putRecord(player.valhalla.valhalla, changed);
  return changed;
}

function poolOf({ player }: Context, pool: number): PoolState {
  const { pools } = player.valhalla;
  // The state is created on first use and the stored object itself is returned, so callers can
  // write to its `count` and `wish` directly.
  pools[pool] ??= newPool();
  return pools[pool];
}

// ---- plans

function planFor({ player }: Context, id: unknown): Plan {
  const plan = planOf(player.valhalla, whole(id, FIRST_PLAN, MOST_ID));
  if (!plan) throw new Refusal('这套阵容尚未开启');
  return plan;
}

/**
 * Swaps the plan in by its id, leaving the order of the list as it was. The result has the form in
 * which the requests answer.
 */
function keep({ player }: Context, plan: Plan): { data: Plan } {
  player.valhalla.planInfo = player.valhalla.planInfo.map((one) => (one.id === plan.id ? plan : one));
  return { data: plan };
}

/**
 * Applies the moves one after another to a working plan and stores it only at the end. A refusal
 * halfway therefore leaves the saved line-up unchanged. Each move is judged against the plan as
 * the earlier moves left it, so their order matters.
 */
function equip(context: Context, before: Plan, uids: readonly number[], slots: readonly unknown[]): { data: Plan } {
  const tables = context.tables;
  const heroes = context.player.valhalla.valhalla;
  let plan = before;
  for (const [i, uid] of uids.entries()) {
    // `NOBODY` as the slot means that the hero is taken off.
    const slot = whole(slots[i], NOBODY, slotCount(tables) - 1);
    const hero = own(context, uid);
    if (slot !== NOBODY && !conditionsHold(context, slotConditions(tables, slot))) throw new Refusal('阵位尚未开启');
    // Ignore the hero that is being replaced when checking for duplicates.
    const { [slot]: _other, ...left } = plan.equippedMap;
    // A hero that already stands in the plan only changes its slot. That adds no further copy, so
    // the check with `fitting` is skipped.
    const isThere = slotOf(plan, uid) !== NOBODY;
    if (slot !== NOBODY && !isThere && !fitting(tables, heroes, { ...plan, equippedMap: left }, [uid]).length)
      throw new Refusal('同一位英灵不能再多了');
    plan = placed(plan, hero.uid, slot);
  }
  // Compares the plans before and after all moves, so a hero that only went from slot 1 to slot 2
  // counts neither as gone nor as new.
  const gone = Object.values(before.equippedMap).filter((uid) => slotOf(plan, uid) === NOBODY);
  // The skill rules work with kinds rather than single heroes, so uids are turned into ids. Those
  // without a record are dropped.
  const kinds = gone.flatMap((uid) => recordOf(heroes, uid)?.id ?? []);
  const came = Object.values(plan.equippedMap).filter((uid) => slotOf(before, uid) === NOBODY);
  const news = came.flatMap((uid) => recordOf(heroes, uid)?.id ?? []);
  // Lost kinds are handled first and new ones second, so that `withNews` works on the plan that
  // `withoutLost` returns.
  return keep(context, withNews(tables, heroes, withoutLost(heroes, plan, kinds), news));
}

/**
 * Returns undefined for a missing plan, where `planFor` refuses. The hooks use it because they
 * also run for players who have no line-up yet.
 */
const current = ({ player }: Context, plan: number): Plan | undefined => planOf(player.valhalla, plan);

/** The additional skills, at the levels reached through the boards. */
function skillsAlong(context: Context): CarriedSkill[] {
  if (!isOpen(context)) return [];
  const { valhalla, boards } = context.player;
  const tables = context.tables;
  const raised = heroSkillLevels(context.tables, boards);
  // A skill carried at level 2 whose element has 3 levels from the boards is looked up at level 5.
  // If there is no such skill, the carried one is kept.
  return carried(tables, valhalla.valhalla, current(context, currentOf(context))).map((one) => ({
    ...one,
    skill: raisedSkill(tables, one.id, one.level + (raised[one.element] ?? 0)) ?? one.skill,
  }));
}

/** The heroes' skills act one after another in a fight. */
function allies(context: Context): Ally[] {
  // The index sets both position and first turn. The first skill acts in rounds 2, 6 and 10, the
  // second in rounds 3, 7 and 11.
  return skillsAlong(context).map(({ id, skill }, i) => ({
    pos: Pos.valhalla + i,
    id,
    skill: { id: skill, actions: [skill * 10], ...heroSkillRule(skill) },
    every: TURN,
    first: BEGINS + i,
  }));
}

/** Gives a bot heroes that fit its level, and equips the best. */
function settle(context: Context, chance: () => number): void {
  const { player } = context;
  const tables = context.tables;
  // Does nothing for a bot whose system is closed or that already has a line-up, so heroes are not
  // added twice.
  if (!begin(context)) return;
  const open = Array.from({ length: slotCount(tables) }, (_, slot) => slot).filter((slot) =>
    conditionsHold(context, slotConditions(tables, slot)),
  );
  // The best quality rises by one every 12 levels: 4 at level 25, 5 at level 37, and 7 from level
  // 61 on.
  const best = Math.min(7, 4 + Math.floor((player.level - 25) / 12));
  const uids = open.map(() => {
    // Each hero is up to two qualities below the best, but not below 3. With a best of 5, the draw
    // is among 3, 4 and 5.
    const kinds = kindsOf(tables, Math.max(3, best - Math.floor(chance() * 3)));
    const id = kinds[Math.floor(chance() * kinds.length)];
    // At player level 45, the hero's level lies between 1 and 20.
    return create(context, id, {
      level: 1 + Math.floor(chance() * (player.level - 25)),
      star: Math.floor(chance() * 3),
    });
  });
  const [plan] = player.valhalla.planInfo;
  // One hero was made for each open slot, but not all of them may be allowed together. Only those
  // that `fitting` returns are placed, filling the open slots from the first.
  const standing = fitting(
    tables,
    player.valhalla.valhalla,
    plan,
    uids.map(({ uid }) => uid),
  );
  const lined = { ...plan, equippedMap: Object.fromEntries(standing.map((uid, i) => [open[i], uid])) };
  // Sorted with the highest quality first, so that the best skills get the limited skill slots.
  // Slots left over are set to `NOBODY`.
  const known = skillsOf(tables, player.valhalla.valhalla, lined).sort((a, b) => b.quality - a.quality);
  keep(context, { ...lined, skillHeroIds: plan.skillHeroIds.map((_, i) => known[i]?.id ?? NOBODY) });
}

/** Heroes of the past: summoned, upgraded, and used to strengthen the player. */
export const valhalla: Feature = {
  prepare(player) {
    player.valhalla ??= { valhalla: [], planInfo: [], unlockedIds: [], rewardedIds: [], pools: {}, newest: 0 };
  },
  entered(context) {
    // Runs before the push so that a line-up created at this moment is already part of what the
    // client receives.
    begin(context);
    context.push('valhalla', infoOf(context));
  },
  answered(context, name) {
    // Any system may have been unlocked by the request, or none. `begin` returns true only if this
    // one is now open and was not set up before.
    if (name === 'unlockSystem' && begin(context)) context.push('valhalla', infoOf(context));
  },
  bought(context, { shopId, count }) {
    if (shopId !== PLAN) return;
    const { planInfo } = context.player.valhalla;
    const tables = context.tables;
    // The length of the list grows with each pass and serves as the next id: with ids 0 and 1
    // present, the next plan gets 2. Buying stops adding plans at the configured limit.
    for (let i = 0; i < count && planInfo.length < (tables.ValhallaBaseConfig?.planCountLimit ?? 0); i++)
      planInfo.push(newPlan(tables, planInfo.length));
    context.push('valhallaChange', { planInfo });
  },
  attributes: (context) =>
    planAttributes(context.tables, context.player.valhalla.valhalla, current(context, currentOf(context))),
  details(context) {
    if (!isOpen(context)) return {};
    // The plan may be undefined here, and it is passed on to `planAttributes` like that.
    const plan = current(context, currentOf(context));
    const heroes = context.player.valhalla.valhalla;
    const skillShowInfo = skillsAlong(context).map(({ id, skill }) => ({ skillId: skill, heroId: id }));
    return { valhalla: { skillShowInfo, totalAttr: planAttributes(context.tables, heroes, plan) } };
  },
  fightLooks(context) {
    const skills = skillsAlong(context);
    return { valhallaSkills: skills.map(({ skill, quality }) => ({ skillId: skill, quality })) };
  },
  allies,
  settle,
  arrivals: { [HERO]: arrive },
  gm: {
    /** GM command: gives an upgraded hero: `hero 126171 70 5`. */
    hero(context, id, level = '1', star = '0') {
      const tables = context.tables;
      const row = rowOf(tables, whole(Number(id), 1, MOST_ID));
      if (!row || heroRoom(context) < 1) throw new Refusal('没有这位英灵，或英灵殿已满');
      // Command arguments arrive as text and are converted first. The star is checked before the
      // level because the level limit depends on it.
      const stars = whole(Number(star), row.minStar, row.maxStar);
      const grown = { level: whole(Number(level), 1, levelLimit(tables, row.quality, stars)), star: stars };
      context.push('valhallaChange', { valhalla: [create(context, row.id, grown)], unlockedIds: [row.id] });
    },
    /** GM command: gives `count` heroes of all kinds, to test a full list. */
    heroes(context, count = '10') {
      const tables = context.tables;
      const kinds = valuesOf(tables.ValhallaConfig);
      // The free room caps the number, since `create` itself does not.
      const many = Math.min(whole(Number(count), 1, 1000), heroRoom(context));
      for (let i = 0; i < many; i++) {
        const { id, quality } = kinds[Math.floor(context.random() * kinds.length)];
        const level = 1 + Math.floor(context.random() * 40);
        const star = Math.floor(context.random() * 6);
        // A random level of up to 40 may be too high for the quality and star drawn, so it is cut
        // to their limit.
        create(context, id, { level: Math.min(level, levelLimit(tables, quality, star)), star });
      }
      context.push('valhalla', infoOf(context));
    },
  },
  requests: {
    valhallaEquip(context, fields) {
      checkOpen(context);
      const uids = ids(fields.uids);
      const slots = list(fields.slots, uids.length);
      // The two lists belong together by index, so a missing slot would leave a hero without a
      // target.
      if (slots.length !== uids.length) throw new Refusal('参数错误');
      return equip(context, planFor(context, fields.plan), uids, slots);
    },
    valhallaTakeOff(context, fields) {
      const plan = planFor(context, fields.plan);
      const uids = Object.values(plan.equippedMap);
      // Taking off is a move of every hero to `NOBODY`, so the skills of the lost heroes are
      // handled in the same way as in `valhallaEquip`.
      return equip(
        context,
        plan,
        uids,
        uids.map(() => NOBODY),
      );
    },
    valhallaPlan(context, fields) {
      // Looking up the plan first makes sure that the stored choice names one the player has.
      const { id } = planFor(context, fields.plan);
      choicesOf(context.player).valhalla = id;
      return { curPlan: id };
    },
    valhallaSkills(context, fields) {
      const plan = planFor(context, currentOf(context));
      const wanted = list(fields.heroIds, plan.skillHeroIds.length).map((id) => whole(id, NOBODY, MOST_ID));
      const known = skillsOf(context.tables, context.player.valhalla.valhalla, plan).map(({ id }) => id);
      // A removed hero leaves an empty slot. The others keep their slots.
      const skillHeroIds = plan.skillHeroIds.map((_, i) => {
        // An id counts only at its first place and only if the line-up offers its skill. If 7 and
        // 9 are known, [7, 7, 9] becomes 7, `NOBODY`, 9.
        const id = wanted[i] ?? NOBODY;
        return known.includes(id) && wanted.indexOf(id) === i ? id : NOBODY;
      });
      return keep(context, { ...plan, skillHeroIds });
    },
    valhallaLock(context, fields) {
      // Only a real `true` locks the hero; any other value, or none, unlocks it.
      return { data: change(context, own(context, fields.uid), { lock: fields.lock === true }) };
    },
    valhallaLevelUp(context, fields) {
      const hero = own(context, fields.uid);
      const costs = levelCosts(context.tables, hero);
      // An empty cost list means that there is no further level, not that the next one is free.
      if (!costs.length) throw new Refusal('已达等级上限');
      pay(context, costs);
      return { data: change(context, hero, { level: hero.level + 1 }) };
    },
    valhallaStarUp(context, fields) {
      const tables = context.tables;
      const hero = own(context, fields.targetUid);
      const used = spare(context, fields.costs, fields.equipped);
      if (!used.length || !canEat(tables, hero) || !used.every((one) => feeds(hero, one)))
        throw new Refusal('所选英灵不能用于升星');
      // Adds what each consumed hero is worth to the present star. The sum may exceed the limit
      // and is cut below: 2 + 1 + 2 with a `maxStar` of 4 gives 4.
      const stars = used.reduce((sum, one) => sum + starsFrom(tables, one), hero.star);
      const costs = useUp(context, used);
      const data = change(context, hero, { star: Math.min(stars, rowOf(tables, hero.id)!.maxStar) });
      return {
        result: 0,
        costs,
        data,
        rewards: give(
          context,
          used.flatMap((one) => spentOn(tables, one)),
        ),
      };
    },
    valhallaDecompose(context, fields) {
      const tables = context.tables;
      const used = spare(context, fields.costs, fields.equipped);
      if (!used.length || !used.every((one) => canTakeApart(tables, one))) throw new Refusal('所选英灵不能分解');
      // `used` still holds the removed records, so the parts can be worked out after `useUp`.
      return { costs: useUp(context, used), rewards: give(context, partsOf(tables, used)) };
    },
    valhallaReset(context, fields) {
      checkOpen(context, ASCENT);
      const tables = context.tables;
      const hero = own(context, fields.uid);
      if (!canReset(tables, hero)) throw new Refusal('这名英灵不能重置');
      // The hero comes back once more for each star, and each copy needs a place. With 3 stars it
      // becomes four heroes, itself included, so 3 free places are required.
      if (hero.star > heroRoom(context)) throw new Refusal('英灵殿已满，请先整理');
      pay(context, resetCosts(tables, hero));
      const rewardInfo = give(context, spentOn(tables, hero));
      const copies = Array.from({ length: hero.star }, () => create(context, hero.id));
      // The hero keeps its `uid`, while the copies get new ones from `create`.
      return { data: [change(context, hero, { level: 1, star: 0 }), ...copies], rewardInfo };
    },
    valhallaEnhance(context, fields) {
      checkOpen(context, ASCENT);
      const tables = context.tables;
      const hero = own(context, fields.uid);
      const [self, others] = [fields.self, fields.others].map((some) => spare(context, some, fields.equipped));
      const seals = whole(fields.stand, 0, 99);
      const cards = { self, others, seals };
      // Without this test, one hero named in both lists could count as two cards.
      const isTwice = self.some((one) => others.includes(one));
      return step(context, {
        allowed: !isTwice && pays(tables, hero, cards),
        costs: legendCosts(legendStep(tables, hero) ?? { costs: [], mainCosts: 0, randomCosts: 0 }, seals),
        change() {
          useUp(context, [...self, ...others]);
          // Before the ascent, the step adds one star. At the ascent, the hero turns into the kind
          // named by `promoteId` and starts again at level 1 with no stars.
          if (!canAscend(tables, hero))
            return { data: change(context, hero, { star: hero.star + 1 }), rewards: { items: [] } };
          const data = change(context, hero, { id: rowOf(tables, hero.id)!.promoteId, level: 1, star: 0 });
          know(context, data.id);
          // `hero` is still the old record, so its `id` is the former kind that the line-ups must
          // exchange for the new one.
          changeKind(tables, context.player.valhalla, data, hero.id);
          context.push('valhallaChange', { planInfo: context.player.valhalla.planInfo });
          const plan = current(context, currentOf(context));
          // Again taken from the old record, whose level and star show what had been spent before
          // the ascent.
          return { data, plan, rewards: give(context, spentOn(tables, hero)) };
        },
      });
    },
    valhallaSummon(context, fields) {
      checkOpen(context);
      const tables = context.tables;
      const { valhalla } = context.player;
      const pool = whole(fields.pool, 1, 99);
      const row = poolRow(tables, pool);
      const times = whole(fields.count, 1, MANY);
      const upTo = whole(fields.decomposeQuality, 0, 9);
      if (!row || !SPARED.includes(upTo)) throw new Refusal('没有这个召唤池');
      // Room is required for every hero of the summon, even if some turn into items, because the
      // results are not known before paying.
      if (heroRoom(context) < times * HEROES) throw new Refusal('英灵殿已满，请先整理');
      take(context, summonCosts(row, times, held(context)));
      const state = poolOf(context, pool);
      const [heroes, items]: [Hero[], Stack[]] = [[], []];
      const summonResult = Array.from({ length: times * HEROES }, () => {
        const id = drawHero(tables, row, state, context.random);
        // Counts the draws since the last hero of the pool's best quality: 8 becomes 9 after
        // another miss and 0 after a hit. It is updated after each draw, so the next draw in the
        // same summon sees the new value.
        state.count = qualityOf(tables, id) === bestOf(row) ? 0 : state.count + 1;
        // Whether the hero is new must be asked before `create`, which adds the id to
        // `unlockedIds`. A second copy in the same summon is thus no longer new.
        const part = turnsInto(tables, id, !valhalla.unlockedIds.includes(id), upTo);
        if (part) items.push(part);
        else heroes.push(create(context, id));
        return { id, count: 1 };
      });
      const rewards = { ...give(context, items), valhalla: heroes };
      return { summonResult, rewards, poolData: { [pool]: state } };
    },
    valhallaWish(context, fields) {
      const tables = context.tables;
      const pool = whole(fields.pool, 1, 99);
      const row = poolRow(tables, pool);
      if (!row) throw new Refusal('没有这个召唤池');
      const state = poolOf(context, pool);
      // The wish is stored as `wishes` returns it, and the answer shows the client that result
      // rather than the ids it sent.
      state.wish = wishes(tables, row, ids(fields.heroIds, 50));
      return { poolData: { [pool]: state } };
    },
    valhallaBook(context, fields) {
      const { valhalla } = context.player;
      const id = whole(fields.id, ALL, MOST_ID);
      // Keeps the kinds the player has ever had and not yet been rewarded for, even if no such
      // hero is left.
      const rewardedIds = valhalla.unlockedIds.filter(
        (one) => (id === ALL || one === id) && !valhalla.rewardedIds.includes(one),
      );
      if (!rewardedIds.length) throw new Refusal('没有可以领取的奖励');
      valhalla.rewardedIds.push(...rewardedIds);
      // A kind without an `atlasReward` adds no gift but is still marked as rewarded.
      const gifts = rewardedIds.flatMap((one) => rowOf(context.tables, one)?.atlasReward ?? []);
      return { rewardedIds, rewardInfo: give(context, gifts) };
    },
  },
};
