/*
 * Manages mounts from the offer to their end as material for others. New mounts are built with a
 * fresh uid and their passive skills, and enter the player's list through one function that also
 * records the kind and reports new bonds. Offers are finished mounts that wait in a separate list
 * until one is paid for. Which mount is ridden is stored in the equipment presets, so a mount must
 * be checked against these before it is consumed. Requests that cost something take the payment
 * before they change the mount or the counters.
 */
import { mountSkillRule } from '../../content/mounts/skills';
import { Pos } from '../../src/battle/record/positions';
import { CardPrivilege, Item, Share, System } from '../../src/core/ids';
import { dropRecords, putRecord, recordOf } from '../../src/growth/base/records';
import {
  activeBonds,
  canSwallow,
  kindsOf,
  MOST_PASSIVE_LEVEL,
  MOST_STARS,
  type Mount,
  type MountInfo,
  type OfferedMount,
  PASSIVES,
  placePrice,
  qualityOf,
  RARE,
  REFRESH_ADVERT,
  resetReturn,
  riddenAttributes,
  STONE,
  skillOf,
  smeltReturn,
  summonCost,
  swallowedReturn,
  swallowGain,
  topLevel,
  upgradeCost,
} from '../../src/growth/mounts/rules';
import { countAdvert } from '../adverts';
import { privilegeOf } from '../cards';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { pick } from '../core/pick';
import type { Player } from '../core/records';
import { curioPrivilege } from '../curios/owned';
import { choicesOf } from '../equip';
import type { Ally } from '../fights/contenders';
import { give, moveIn, take } from '../items/counts';

declare module '../core/records' {
  interface Player {
    /** The player's mounts. Presets store which one is equipped. */
    mounts: Omit<MountInfo, 'equippedUid' | 'swordBond' | 'gridCount'> & {
      /**
       * The last uid handed out. Zero also means that the first mount has not been given yet.
       */
      newest: number;
      /** Purchased places. */
      places: number;
    };
  }
}

declare module '../equip' {
  interface Choices {
    sword?: number;
  }
}

const MOUNT = 5;
const MOST_ID = 2 ** 31;
const OFFERS = 3;
/** The first mount is given when the system is unlocked. */
const FIRST_QUALITY = 3;
/** Curio privilege: free refreshes. */
const MOUNT_OFFERS = 42;
/** A mount helps in every fourth round. */
const HELPS = 4;
/** Minimum level of all passive skills before the next one is unlocked. */
const AWAKES = 3;

const baseOf = (context: Context) => context.tables.SwordBaseConfig!;
const isOpen = ({ player }: Context): boolean => player.unlock.unlocked.includes(System.Mounts);

// ---- the player's mounts

function own({ player }: Context, uid: unknown): Mount {
  const mount = recordOf(player.mounts.data, whole(uid, 1, MOST_ID));
  if (!mount) throw new Refusal('坐骑不存在');
  return mount;
}

/**
 * A preset without a mount looks up uid 0, which matches nothing because uids start at 1.
 */
const ridden = (player: Player): Mount | undefined => recordOf(player.mounts.data, choicesOf(player).sword ?? 0);

/**
 * Searches all presets, not just the current one. A plan number in except leaves that preset out;
 * the keys are strings and must be converted for the comparison.
 */
const isPlanned = ({ player }: Context, uid: number, except?: number): boolean =>
  Object.entries(player.equip.choices).some(([plan, { sword }]) => sword === uid && Number(plan) !== except);

const bondsOf = (context: Context): number[] => activeBonds(context.tables, context.player.mounts.unlocked);
const placesOf = (context: Context): number =>
  (context.tables.SwordBaseConfig?.gridInitialCount ?? 0) + context.player.mounts.places;

function infoOf(context: Context): MountInfo {
  // Splits off the two fields that are not part of MountInfo; the ridden mount, the bonds and the
  // number of places are worked out anew on each call.
  const { newest: _newest, places: _places, ...info } = context.player.mounts;
  return {
    ...info,
    equippedUid: choicesOf(context.player).sword ?? 0,
    swordBond: bondsOf(context),
    gridCount: placesOf(context),
  };
}

/** Visible mount of a player; 0 for none. */
export function mountOf(player: Player): number {
  if (!player.unlock.unlocked.includes(System.Mounts)) return 0;
  const { skinId } = player.mounts;
  // A skin of -1 shows the kind of the ridden mount; any other value is returned as it is, so 0
  // shows no mount even while one is ridden.
  return skinId === -1 ? (ridden(player)?.id ?? 0) : skinId;
}

// ---- new mounts

/** The better its quality, the more passive skills a mount is born with. */
const bornSkills = (quality: number): number => Math.max(1, quality - 3);

function passive(context: Context, quality: number, taken: readonly { id: number }[], random: () => number) {
  const all = Object.keys(context.tables.SwordPassiveSkillConfig ?? {}).map(Number);
  // Skills that the mount already has are left out. Once every kind is taken, the choice falls
  // back to all of them and a repeat is possible.
  const free = all.filter((id) => !taken.some((skill) => skill.id === id));
  return { id: pick(random, free.length ? free : all), quality, level: 1 };
}

function born(context: Context, id: number, random = context.random): Mount {
  const quality = qualityOf(context.tables, { id });
  // Offers use up uids too, and the counter never goes back, so an offered mount can later join
  // the owned ones without a clash.
  const mount: Mount = { uid: ++context.player.mounts.newest, id, level: 1, star: 0, skills: [], lock: false };
  // Skills are added one by one so that each draw sees the earlier ones. Quality 3 or 4 gives one
  // skill, quality 5 two and quality 7 four.
  while (mount.skills.length < bornSkills(quality)) mount.skills.push(passive(context, quality, mount.skills, random));
  return mount;
}

/** Adds a mount. A new kind may complete a set. */
function keep(context: Context, mount: Mount): Mount {
  const { mounts } = context.player;
  // Must be counted before the kind is added to unlocked, since the comparison below would
  // otherwise find no new bond.
  const before = bondsOf(context).length;
  putRecord(mounts.data, mount);
  // Kinds stay in this list when their mounts are consumed, so bonds and skins outlast the mounts
  // themselves.
  if (!mounts.unlocked.includes(mount.id)) mounts.unlocked.push(mount.id);
  const swordBond = bondsOf(context);
  if (swordBond.length > before) context.push('mountBonds', { swordBond });
  return mount;
}

/** Adds mounts from rewards. Sends those for which there is no room by mail. */
function arrive(context: Context, id: number, count: number): { swords: Mount[] } | undefined {
  // Only places that are still free count as room; the text below belongs to the mail for the
  // rest.
  const room = placesOf(context) - context.player.mounts.data.length;
  const swords = moveIn(context, { id, count }, room, () => keep(context, born(context, id)), {
    title: '坐骑栏已满',
    text: '以下坐骑无处安置，请整理后领取。',
  });
  if (swords) context.push('mounts', { data: swords });
  return swords && { swords };
}

/**
 * The random source is a parameter so that a bot can be built from its own source instead of the
 * context's.
 */
const anyOf = (context: Context, isWanted: (quality: number) => boolean, random = context.random): number =>
  pick(
    random,
    kindsOf(context.tables).filter(({ quality }) => isWanted(quality)),
  ).id;

/** Draws a kind with the probabilities shown to the player. */
function drawKind(context: Context): number {
  // The quality is drawn first, weighted by its rate, and a kind within it afterwards. The number
  // of kinds in a quality therefore does not change how often that quality appears.
  const rates = baseOf(context).callRates!;
  const quality = Number(pick(context.random, Object.keys(rates), (key) => rates[Number(key)]));
  return anyOf(context, (each) => each === quality);
}

/**
 * Skills are rolled here and not at the summon, so the player receives exactly the mount that was
 * offered.
 */
const offered = (context: Context, kinds: readonly number[]): OfferedMount[] => kinds.map((id) => born(context, id));
const someKinds = (context: Context): number[] => Array.from({ length: OFFERS }, () => drawKind(context));

/** Gives the first mount when the system is unlocked, and prepares the first summons. */
function learn(context: Context): boolean {
  const { player } = context;
  // This runs on several occasions; once a uid has been handed out, further calls do nothing and
  // return false.
  if (!isOpen(context) || player.mounts.newest) return false;
  const first = keep(
    context,
    born(
      context,
      anyOf(context, (quality) => quality === FIRST_QUALITY),
    ),
  );
  choicesOf(player).sword = first.uid;
  player.mounts.optionalSwords = offered(context, someKinds(context));
  return true;
}

/** Refreshes the mount. Each refresh counts for the wish and for the privilege, which guarantee a mount after a certain number. */
function refresh(context: Context): void {
  const { mounts } = context.player;
  const kinds = someKinds(context);
  const period = privilegeOf(context, CardPrivilege.RareMounts);
  mounts.bestCounter++;
  // With a period of 10, refreshes 10, 20 and so on are checked, and the second offer is replaced
  // only if no offer is rare already. Without the privilege the counter still runs.
  if (period && mounts.bestCounter % period === 0 && !kinds.some((id) => qualityOf(context.tables, { id }) >= RARE))
    kinds[1] = anyOf(context, (quality) => quality === RARE);
  // Counts only while a wish is set. When the limit is reached the counter restarts, even if the
  // wished kind was drawn by chance. The wish takes the first offer and the privilege the second,
  // so their replacements do not collide.
  if (mounts.wishId && ++mounts.wishCounter >= baseOf(context).callWishCount) {
    mounts.wishCounter = 0;
    if (!kinds.includes(mounts.wishId)) kinds[0] = mounts.wishId;
  }
  // Mounts are built only after all replacements, so no uid is spent on a kind that was replaced.
  mounts.optionalSwords = offered(context, kinds);
}

// ---- upgrades

/** Raises random passive skills. The next skill is unlocked when all others have reached a certain level. */
function raisePassives(context: Context, mount: Mount, levels: number, random = context.random): void {
  const quality = qualityOf(context.tables, mount);
  for (let i = 0; i < levels; i++) {
    const { skills } = mount;
    // Each level either unlocks a skill or raises one. Two skills at levels 3 and 3 lead to a
    // third at level 1, if there is room for it; after that, the old and new skills are raised at
    // random until the new one has caught up to level 3.
    if (skills.length < PASSIVES && skills.every(({ level }) => level >= AWAKES))
      skills.push(passive(context, quality, skills, random));
    else
      pick(
        random,
        skills.filter(({ level }) => level < MOST_PASSIVE_LEVEL),
      ).level++;
  }
}

/** Returns a mount that may be consumed, or refuses. */
function spare(context: Context, uid: unknown): Mount {
  const mount = own(context, uid);
  if (mount.lock) throw new Refusal('坐骑已锁定');
  // No preset is excepted here, so a mount used in any preset cannot be consumed.
  if (isPlanned(context, mount.uid)) throw new Refusal('坐骑正在使用');
  return mount;
}

/**
 * A count of zero becomes an empty list, so no stack of zero stones is passed on.
 */
const stones = (count: number) => (count ? [{ id: STONE, count }] : []);

/** The equipped mount supports the player with its skill, if it has learnt one. */
function allies(context: Context): Ally[] {
  const mount = isOpen(context) ? ridden(context.player) : undefined;
  const skill = mount && skillOf(context.tables, mount);
  if (!skill?.level) return [];
  const { id } = skill;
  // The action id is the skill id times ten, so skill 120 acts with 1200. The rule is spread last,
  // and its fields win over the ones before it.
  return [{ pos: Pos.mount, id: mount!.id, skill: { id, actions: [id * 10], ...mountSkillRule(id) }, every: HELPS }];
}

/** Gives a bot a mount that fits its level. */
function settle(context: Context, chance: () => number): void {
  const { player } = context;
  const tables = context.tables;
  if (!isOpen(context)) return;
  // Quality rises by one every 16 levels: level 40 gives 5, and from level 64 on it stays at 7.
  const best = Math.min(7, FIRST_QUALITY + Math.floor(player.level / 16));
  const mount = keep(
    context,
    born(
      context,
      anyOf(context, (quality) => quality === best, chance),
      chance,
    ),
  );
  // The mount gets about 30 to 80 percent of the player's level. At level 50 with a chance of 0.5
  // this is 1 + floor(27.5) = 28, unless the top level of the quality is lower.
  mount.level = Math.min(topLevel(tables, best), 1 + Math.floor(player.level * (0.3 + chance() * 0.5)));
  mount.star = Math.floor((player.level / 10) * chance());
  // One passive level is added per star. Unlike a swallow, this does not depend on a consumed
  // mount.
  raisePassives(context, mount, mount.star, chance);
  choicesOf(player).sword = mount.uid;
}

/** Mounts: summoned, ridden, upgraded, and fed with others of their kind. */
export const mounts: Feature = {
  prepare(player) {
    const fresh = { data: [], optionalSwords: [], unlocked: [], newest: 0, places: 0, skinId: -1 };
    const counters = { wishId: 0, wishCounter: 0, adFreeCounter: 0, bestCounter: 0 };
    // Stored values win over the defaults, so a player saved without some of these fields gets
    // just the missing ones. The arrays are created anew per call and are not shared between
    // players.
    player.mounts = Object.assign({ ...fresh, ...counters }, player.mounts);
  },
  record(context) {
    // Must come before the info is built, so that a player whose system is already open sees his
    // first mount in it.
    learn(context);
    return { swordInfo: infoOf(context) };
  },
  newDay({ player }) {
    // Only the free refreshes start again each day; the counters for the wish and the rare mount
    // run on.
    player.mounts.adFreeCounter = 0;
    return { adFreeCounter: 0 };
  },
  answered(context, name) {
    if (name === 'unlockSystem' && learn(context)) context.push('mountInfo', infoOf(context));
  },
  details: (context) => (isOpen(context) && ridden(context.player) ? { sword: ridden(context.player) } : {}),
  attributes: (context) => riddenAttributes(context.tables, ridden(context.player), bondsOf(context)),
  shares: { [Share.Mount]: ({ player }, [uid]) => recordOf(player.mounts.data, Number(uid)) },
  allies,
  settle,
  arrivals: { [MOUNT]: arrive },
  gm: {
    /** GM command: gives an upgraded mount: `mount 22271 30 10`. */
    mount(context, id, level = '1', star = '0') {
      const tables = context.tables;
      const mount = born(context, whole(Number(id), 1, MOST_ID));
      mount.level = whole(Number(level), 1, topLevel(tables, qualityOf(tables, mount)));
      mount.star = whole(Number(star), 0, MOST_STARS);
      raisePassives(context, mount, mount.star);
      context.push('mounts', { data: [keep(context, mount)] });
    },
  },
  requests: {
    mountUpgrade(context, fields) {
      const mount = own(context, fields.uid);
      const cost = upgradeCost(context.tables, mount);
      // No cost means that there is no further level.
      if (!cost) throw new Refusal('已达到最高等级');
      take(context, [cost]);
      mount.level++;
      return { data: mount };
    },
    mountSwallow(context, fields) {
      const tables = context.tables;
      const mount = own(context, fields.targetUid);
      // Only the material has to be unlocked and unused; the mount that grows may be locked or
      // ridden.
      const material = spare(context, fields.matUid);
      if (material === mount || material.id !== mount.id) throw new Refusal('只能吞噬同种坐骑');
      if (!canSwallow(tables, mount)) throw new Refusal('已达到最高星级');
      // The gain is worked out from both mounts before the star changes and before the material is
      // dropped.
      const { star, passives } = swallowGain(mount, material);
      mount.star = star;
      raisePassives(context, mount, passives);
      dropRecords(context.player.mounts.data, [material.uid]);
      return { data: mount, rewards: give(context, stones(swallowedReturn(tables, material))) };
    },
    mountReset(context, fields) {
      const tables = context.tables;
      const mount = own(context, fields.uid);
      if (mount.level <= 1) throw new Refusal('尚未升级');
      if (mount.lock) throw new Refusal('坐骑已锁定');
      // The current preset is excepted, so the mount ridden now can be reset, while one used in
      // another preset cannot.
      if (isPlanned(context, mount.uid, context.player.equip.plan)) throw new Refusal('坐骑正在方案中使用');
      const fee = baseOf(context).resetReturnConsume[qualityOf(tables, mount)];
      if (fee) take(context, [fee]);
      // Must be computed while the mount still has its old level, because the next line sets it to
      // 1.
      const back = resetReturn(tables, mount);
      mount.level = 1;
      return { data: mount, rewards: give(context, stones(back)) };
    },
    mountRelease(context, fields) {
      const mount = spare(context, fields.uid);
      const back = smeltReturn(context.tables, mount);
      dropRecords(context.player.mounts.data, [mount.uid]);
      return { uid: mount.uid, rewards: give(context, stones(back)) };
    },
    mountPlace(context) {
      // The price depends on how many places there are already; undefined means that none is left
      // to buy.
      const price = placePrice(context.tables, placesOf(context));
      if (price === undefined) throw new Refusal('坐骑栏已全部开启');
      take(context, [{ id: Item.Jade, count: price }]);
      context.player.mounts.places++;
      return { gridCount: placesOf(context) };
    },
    mountLock(context, fields) {
      const mount = own(context, fields.uid);
      // Only the value true locks; anything else, including a missing field, unlocks.
      mount.lock = fields.lock === true;
      return { data: mount };
    },
    mountRide(context, fields) {
      const { uid } = own(context, fields.uid);
      if (!isOpen(context)) throw new Refusal('尚未开启');
      choicesOf(context.player).sword = uid;
      return { uid };
    },
    mountSummon(context, fields) {
      const { mounts } = context.player;
      const chosen = recordOf(mounts.optionalSwords, whole(fields.uid, 1, MOST_ID));
      if (!chosen || chosen.isTaken) throw new Refusal('这只坐骑已经离开');
      // A summon is refused when there is no room, unlike mounts from rewards, which go to the
      // mail.
      if (mounts.data.length >= placesOf(context)) throw new Refusal('坐骑栏已满，请先整理');
      take(context, [summonCost(context.tables, chosen)]);
      // The copy is made before the offer is marked as taken. Thus the owned mount carries no such
      // mark, and later upgrades do not change the offer.
      const data = keep(context, structuredClone({ ...chosen }));
      chosen.isTaken = true;
      return { data };
    },
    mountRefresh(context, fields) {
      const { mounts } = context.player;
      const { callRefreshConsume, callRefreshFreeCount } = baseOf(context);
      if (!isOpen(context)) throw new Refusal('尚未开启');
      if (fields.free === true) {
        const bonus = curioPrivilege(context, MOUNT_OFFERS);
        // A limit of 5 and a bonus of 1 allow six free refreshes a day. With a bonus, only the
        // first of the day skips the advert.
        if (mounts.adFreeCounter >= callRefreshFreeCount + bonus) throw new Refusal('今日次数已用完');
        // Free refreshes from curios need no advert.
        if (!bonus || mounts.adFreeCounter) countAdvert(context, REFRESH_ADVERT);
        mounts.adFreeCounter++;
      } else take(context, [callRefreshConsume]);
      refresh(context);
      const { optionalSwords, wishCounter, bestCounter, adFreeCounter } = mounts;
      return { optionalSwords, wishCounter, bestCounter, adFreeCounter };
    },
    mountWish(context, fields) {
      const id = whole(fields.id, 1, MOST_ID);
      if (!baseOf(context).callWishList.includes(id)) throw new Refusal('无法许愿');
      // Keep the refresh counter, so that changing the choice does not delay the guaranteed mount.
      context.player.mounts.wishId = id;
      return { wishId: id };
    },
    mountSkin(context, fields) {
      const { mounts } = context.player;
      const id = whole(fields.id, -1, MOST_ID);
      // Checks the kinds ever obtained, not the mounts still owned. The values -1 and 0 need no
      // check, as they stand for the ridden mount and for none.
      if (id > 0 && !mounts.unlocked.includes(id)) throw new Refusal('还没有获得这个外观');
      mounts.skinId = id;
      return { skinId: id };
    },
  },
};
