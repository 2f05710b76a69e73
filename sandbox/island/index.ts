/*
 * Connects the island war to the server through hooks for logins, purchases and world ticks,
 * handlers for client requests, and a GM command that jumps to a stage. A request first resolves
 * the player's fighter through `ownOf` or one of the stricter helpers built on it, then checks its
 * input and changes the shared `War` object. Handlers that charge an item do so after their
 * checks, so a refused request costs nothing. Many handlers end with `tellNews`; `tickWorld` calls
 * it too, and also moves teams, bot purchases and delayed bot answers forward.
 */
import { IslandItem, Stage } from '../../src/modes/island/constants';
import { momentAt } from '../../src/modes/island/course';
import type { IslandPlayerRank } from '../../src/modes/island/messages';
import { isWay } from '../../src/modes/island/territory';
import { anybody } from '../bots/people';
import { heardFrom, lineOf } from '../chat';
import type { Context, WorldContext } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { amount, fieldsOf, ids, list, text, whole } from '../core/fields';
import type { Player } from '../core/records';
import { countOf, give, take } from '../items/counts';
import { entryOf } from '../ladders';
import { buyTogether, letBotsBuy } from './cooperation';
import {
  byCredit,
  campsByScore,
  collectOre,
  followersOf,
  followOf,
  followWar,
  friendOf,
  here,
  infoOf,
  isInTeam,
  join,
  type Live,
  live,
  mayEnter,
  oreFor,
  takeCreditRewards,
  takeShipRewards,
  tellCourse,
  tellCredit,
  tellNews,
  tellTalk,
} from './live';
import type { Fighter } from './records';
import type { War } from './war';

/**
 * Largest signed 32-bit integer, used as the upper bound for building ids in requests.
 */
const MOST_ID = 2 ** 31 - 1;
/** Number of ranks in the list, and on the podium. */
const [SHOWN, PODIUM] = [50, 3];
/**
 * Number of fighters per camp who may set targets and the place of rebirth.
 */
const COMMANDERS = 3;
/** Troops in a supply box, in full loads. */
const BOX_LOADS = 0.5;
/** Duration of a call for help in ms. */
const CALL_LASTS = 60_000;
/** Minimum number of minutes left in a stage after the GM command, by stage. */
const LEFT: Record<number, number> = { [Stage.Preparation]: 2, [Stage.Fight]: 40, [Stage.Over]: 2 };
/**
 * Values of `islandBuildId` in a chat line that name no building: a call for wood, and plain talk.
 * Positive values are building ids.
 */
const [WOOD, NOTHING] = [-1, 0];
/**
 * Number of wood records a camp's ship may hold; `islandWood` refuses the next one.
 */
const MOST_WOOD = 50;
/** Minimum time in ms between two calls of a player for help or for wood. The client waits longer. */
const CALL_PAUSE = 8000;
/** Number of stored chat lines. */
const MOST_TALK = 100;
/** Price of a place in a team, paid when the captain accepts. */
const PLACE = { id: IslandItem.FollowToken, count: 1 };
/** Time in ms after which a captain who has lost the connection loses his team. */
const PATIENCE = 60_000;
/** Chance per second that a bot asks to follow a player on the map. */
const ASKS = 1 / 90;

/**
 * What a request handler works on. `war` is `known.war` and `fighter` is his live record in it, so
 * writing to them changes the state that all players share.
 */
interface Own {
  known: Live;
  war: War;
  fighter: Fighter;
}

/** The player's state in the war. */
function ownOf(context: Context): Own {
  const known = live(context);
  const fighter = known && join(context, known);
  if (!known || !fighter) throw new Refusal('海岛争夺尚未开始');
  return { known, war: known.war, fighter };
}
/** Like `ownOf`, but refuses the request outside the fighting stage. */
function fightingOf(context: Context): Own {
  // A fighter whose `building` is 0 or unset has no place on the map, so actions that start from a
  // building are refused here once for all callers.
  const own = ownOf(context);
  if (own.known.moment.stage !== Stage.Fight) throw new Refusal('战斗阶段才能这样做');
  if (!own.fighter.building) throw new Refusal('你的阵营已经出局');
  return own;
}

/**
 * People come before bots, and higher levels first within each group. People of levels 20 and 35
 * with bots of levels 90 and 60 give 35, 20, then the bot of 90. The list is worked out anew at
 * each use, so a change in the camp can replace a commander.
 */
const commandersOf = (war: War, camp: number): Fighter[] =>
  war
    .membersOf(camp)
    .sort((a, b) => Number(a.isBot) - Number(b.isBot) || b.level - a.level)
    .slice(0, COMMANDERS);
function commanding(context: Context): Own {
  const own = fightingOf(context);
  if (!commandersOf(own.war, own.fighter.camp).includes(own.fighter)) throw new Refusal('只有统领可以下令');
  return own;
}

/** Starts a march along the path sent by the client. */
function march({ war }: Own, fighter: Fighter, sent: unknown): void {
  // The path leaves out the starting building, which is put in front of it when the march begins.
  // Its last id is the goal.
  const path = ids(sent, 900);
  const to = path[path.length - 1];
  const site = war.site(to);
  if (fighter.move || war.isFighting(fighter)) throw new Refusal('现在不能行军');
  if (fighter.restores) throw new Refusal('兵力不足，请先补充兵力');
  if (!site || to === fighter.building) throw new Refusal('不能前往这里');
  // Protection after a conquest concerns other camps; the owner may still march in.
  if (site.camp !== fighter.camp && war.isSafe(site)) throw new Refusal('这里刚刚易主，暂时不能进攻');
  const { building: from, camp } = fighter;
  // The client's path is not taken as it comes: the route must hold on the server's map for this
  // camp, from where the fighter stands now.
  if (!isWay(war.ground, war.territory, path, { camp, from, to })) throw new Refusal('没有可以通行的道路');
  war.march(fighter, [from, ...path]);
}

function attack({ war }: Own, fighter: Fighter, wanted: { targetId: string | null; monsterId: number | null }): void {
  const refusal = war.refusal(fighter, wanted);
  if (refusal) {
    // The client may have missed a change, so it is told again within a second.
    war.news.queues.add(fighter.building);
    throw new Refusal(refusal);
  }
  // Passes on exactly one kind of target. A `targetId` wins, and only without one does `monsterId`
  // count.
  const { targetId, monsterId } = wanted;
  war.attack(fighter, targetId ? { targetId, monsterId: null } : { targetId: null, monsterId: monsterId! });
}

/**
 * Stores the computed pool together with the time it holds for. The two belong together: the reply
 * states a value and the moment from which it is counted on.
 */
const poolOf = ({ war, fighter }: Own) => {
  fighter.pool = war.poolOf(fighter);
  fighter.poolSince = war.state.now;
  return { resumeStartTime: fighter.poolSince, poolValue: fighter.pool };
};

// ---- teams

function tellTeam(context: WorldContext, known: Live, ids: readonly (string | undefined)[]): void {
  // Undefined ids are allowed, such as the captain of somebody without a team, and match nobody.
  for (const player of here(context, known))
    if (ids.includes(player.id))
      context.tell([player], 'islandFollowers', followOf(known.war, known.war.find(player.id)!));
}
function follow(context: Context, { known, war }: Own, follower: Fighter, captain: Fighter): void {
  // The token comes from the follower, who need not be the sender of the request: in
  // `islandAccept` the context belongs to the captain. Bots have no items and join for free.
  if (!follower.isBot) take(context.of(context.server.players.get(follower.id)!), [PLACE]);
  follower.captain = captain.id;
  // He can follow one captain only, so his applications to all others lapse.
  for (const { applicants } of war.people) if (applicants) delete applicants[follower.id];
  tellTeam(context, known, [follower.id, captain.id]);
  war.news.queues.add(follower.building);
}
/**
 * Equality already counts as full: with a limit of 5, a fifth follower closes the team. Callers
 * therefore ask before they add one.
 */
const isFull = ({ tables }: WorldContext, war: War, id: string): boolean =>
  followersOf(war, id).length >= tables.IslandBaseConfig!.teamFollowLimit;

/**
 * Resolves a fighter whom the sender may command. An unknown id fails the same comparison as
 * somebody else's follower. In the result `fighter` is the captain and `follower` the one to act
 * on.
 */
function followerOf(context: Context, targetId: unknown): Own & { follower: Fighter } {
  const own = fightingOf(context);
  const follower = own.war.find(text(targetId, 24));
  if (follower?.captain !== own.fighter.id) throw new Refusal('他没有跟随你');
  return { ...own, follower };
}

/** Whether a captain still leads his team. */
function leads({ now }: WorldContext, { war, away }: Live, players: readonly Player[], id: string): boolean {
  // A captain who has left the war loses the team at once. A bot, or a captain among `players`,
  // keeps it. Both cases clear the timer, so a later absence starts from zero.
  const captain = war.find(id);
  if (!captain || captain.isBot || players.some((player) => player.id === id)) {
    away.delete(id);
    return !!captain;
  }
  // The first tick without him starts the timer and later ones keep its start. Absent since
  // 10,000, he leads until just before 70,000.
  const since = away.get(id) ?? now;
  away.set(id, since);
  return now < since + PATIENCE;
}

/** Frees followers whose captain is gone. Sometimes a bot asks to follow a player. */
function moveTeams(context: WorldContext, known: Live): void {
  const { war, looking } = known;
  const players = here(context, known);
  // `leads` also writes the timers in `away`. Followers of one captain share his entry, so they
  // are freed in the same tick.
  const freed = war.people.filter(({ captain }) => captain && !leads(context, known, players, captain));
  for (const one of freed) one.captain = undefined;
  const freedIds = freed.map(({ id }) => id);
  if (freedIds.length) tellTeam(context, known, freedIds);
  // Teams lose absent captains in every stage, but bots apply only during the fight.
  if (known.moment.stage !== Stage.Fight) return;
  for (const player of players) {
    const fighter = war.find(player.id)!;
    fighter.applicants ??= {};
    const hasApplicants = Object.keys(fighter.applicants).length > 0;
    // A bot asks only a player who has the map open, has no application waiting and follows
    // nobody. The random draw comes last, so it is made for eligible players alone.
    if (!looking.has(player.id) || hasApplicants || fighter.captain || context.random() >= ASKS) continue;
    const bot = war.membersOf(fighter.camp).find((one) => one.isBot && !isInTeam(war, one));
    if (!bot || isFull(context, war, player.id)) continue;
    // 0 marks an application as unread, and `islandTeams` sets it to 1. The bot joins only when
    // the player accepts.
    fighter.applicants[bot.id] = 0;
    context.tell([player], 'islandApplicant', { newApproval: { player: friendOf(context, bot), isRead: 0 } });
  }
}

// ---- chat

function say(
  context: WorldContext,
  known: Live,
  speaker: string,
  line: { content: string; building: number; cross: boolean },
) {
  const { war } = known;
  const camp = war.find(speaker)!.camp;
  // Reaches the speaker's camp, or every camp for a cross line. The speaker himself is left out.
  const whom = here(context, known).filter(
    (player) => player.id !== speaker && (line.cross || war.find(player.id)!.camp === camp),
  );
  const { time, summary } = lineOf(context, anybody(context.server, speaker)!, line.content);
  const info = { content: line.content, time, summary: { ...summary!, camp }, islandBuildId: line.building };
  context.tell(whom, 'islandChatLine', { info, cross: line.cross });
  // Camp 0 marks a line meant for all camps. Beyond 100 lines the oldest drop out. `hasCalled`
  // reads this list, so calls must be stored here for the pause between them to work.
  war.state.talk = [...(war.state.talk ?? []), { camp: line.cross ? 0 : camp, info }].slice(-MOST_TALK);
}

/** Whether the player has just called for help, or for wood. */
const hasCalled = ({ player, now }: Context, { state }: War, isWood: boolean): boolean =>
  !!state.talk?.some(
    ({ info: { islandBuildId = 0, summary, time } }) =>
      islandBuildId &&
      (islandBuildId === WOOD) === isWood &&
      summary?.dbid === player.id &&
      now - (time ?? 0) < CALL_PAUSE,
  );

/** Makes two free bots of the camp promise help. */
function callForHelp(context: Context, { known, war, fighter }: Own, building: number): void {
  // One call per camp: a new one replaces the last. Until it expires, bots of the camp weigh this
  // building higher when they choose a goal.
  war.camp(fighter.camp).call = { building, until: context.now + CALL_LASTS };
  const helpers = war.membersOf(fighter.camp).filter((one) => one.isBot && !one.move && !war.isFighting(one));
  // The first helper gets `thinksAt` after 2 seconds and speaks after 4, the second after 4 and 8.
  // With fewer free bots, fewer answers are queued. `tickWorld` speaks them when due.
  ['这就来！', '撑住，我在路上'].forEach((words, i) => {
    const helper = helpers[i];
    if (!helper) return;
    helper.thinksAt = context.now + 2000 * (i + 1);
    known.answers.push({ at: context.now + 4000 * (i + 1), from: helper.id, words });
  });
}

/** Island war: four camps fight for buildings on a map of hexagons, one hour per war. */
export const island: Feature = {
  prepare(player) {
    // Fills in the record once and keeps an existing one. `ship` is the level up to which ship
    // rewards are counted as taken, so it starts at 1.
    player.island ??= { war: '', camp: 0, claimed: [], ore: {}, ship: 1, leftover: 0, track: 0 };
  },
  entered(context) {
    const known = mayEnter(context) ? live(context) : undefined;
    const info = known && join(context, known) && infoOf(context, known);
    // After a login the player is not looking at the map until `islandEnter` says so, even if an
    // earlier session left an entry.
    known?.looking.delete(context.player.id);
    if (!known || !info) return;
    const fighter = known.war.find(context.player.id)!;
    context.push('islandInfo', info);
    // The player's army may have earned credit while he was offline.
    tellCredit(context, fighter);
    known.war.repeatDefeat(fighter);
    tellNews(context, known);
    tellTalk(context, known);
  },
  answered(context, name) {
    // Unlocking may open the island in the middle of a session, so the player then gets what a
    // login would have sent.
    if (name === 'unlockSystem' && mayEnter(context)) island.entered!(context);
  },
  removed(context) {
    live(context)?.war.leave(context.player.id);
  },
  seasons: followWar,
  tickWorld(context) {
    // A world in which no connected player may enter skips the whole tick, including the call to
    // `live`.
    if (!context.playing.some((player) => mayEnter({ player }))) return;
    const known = live(context);
    if (!known) return;
    tellCourse(context, known);
    moveTeams(context, known);
    if (known.moment.stage === Stage.Fight) letBotsBuy(context, known);
    tellNews(context, known);
    // Due answers leave the queue before they are spoken, so none is said twice. A bot that has
    // left the war since then stays silent.
    const due = known.answers.filter(({ at }) => at <= context.now);
    known.answers = known.answers.filter((one) => !due.includes(one));
    for (const { from, words } of due)
      if (known.war.find(from)) say(context, known, from, { content: words, building: NOTHING, cross: false });
  },
  bought(context, { shopId, count }) {
    // Other purchases stop here without touching the war. An island pack counts for the buyer's
    // camp only if he has a fighter.
    const known = context.tables.IslandBaseConfig?.islandBoxPack.includes(shopId) ? live(context) : undefined;
    const fighter = known && join(context, known);
    if (fighter) buyTogether(context, known, fighter.camp, count);
  },
  requests: {
    islandEnter(context) {
      const { known, war, fighter } = ownOf(context);
      // 0 means that the map is open with no building selected; `islandBuilding` replaces it with
      // the id of the one he views.
      known.looking.set(context.player.id, 0);
      fighter.hasCome = true;
      tellNews(context, known);
      const marches = war.people.flatMap((one) => war.marchOf(one) ?? []);
      return {
        movePlayers: Object.fromEntries(marches.map((one) => [one.dbid, one])),
        buildings: Object.fromEntries(war.sites.map((site) => [site.id, war.recordOf(site)])),
        building: fighter.building,
      };
    },
    islandLeave(context) {
      live(context)?.looking.delete(context.player.id);
      return {};
    },
    islandMove(context, { path }) {
      const own = fightingOf(context);
      if (own.fighter.captain) throw new Refusal('你正在跟随队长，不能自行行军');
      march(own, own.fighter, path);
      tellNews(context, own.known);
      return {};
    },
    islandHaste(context) {
      const { known, war, fighter } = fightingOf(context);
      if (!fighter.move) throw new Refusal('没有在行军');
      // Taken only after the march is confirmed, so a late click costs nothing.
      take(context, [context.tables.IslandBaseConfig!.speedUpCost]);
      war.hasten(fighter);
      tellNews(context, known);
      return {};
    },
    islandBuilding(context, { id }) {
      const { known, war } = ownOf(context);
      const site = war.site(whole(id, 1, MOST_ID));
      if (!site) throw new Refusal('没有这座建筑');
      // Remembers the building only for players with the map open. Setting it for others would
      // count them as viewers, to whom bots may apply.
      if (known.looking.has(context.player.id)) known.looking.set(context.player.id, site.id);
      return { detailInfo: war.detailOf(site) };
    },
    islandAttack(context, fields) {
      const { targetId, monsterId } = fields;
      const own = fightingOf(context);
      const wanted = {
        targetId: targetId ? text(targetId, 24) : null,
        monsterId: targetId ? null : whole(monsterId, 1, 1000),
      };
      // In automatic mode any enemy is fine: the one shown to the client may be gone. Without another enemy the client
      // gets the current state.
      const isLate = fields.isAuto === true && !!own.war.refusal(own.fighter, wanted);
      // A refused automatic attack switches to whatever enemy the war offers now, possibly none. A
      // manual one keeps its target, so `attack` reports the refusal.
      const enemy = isLate ? own.war.enemyOf(own.fighter) : wanted;
      if (enemy) attack(own, own.fighter, enemy);
      else own.war.news.queues.add(own.fighter.building);
      tellNews(context, own.known);
      return {};
    },
    islandTrack(context, { id }) {
      // Called only for its refusal when there is no war to take part in.
      ownOf(context);
      context.player.island.track = whole(id, 0, MOST_ID);
      return {};
    },
    islandReturn(context) {
      const { known, war, fighter } = fightingOf(context);
      if (fighter.move || war.isFighting(fighter)) throw new Refusal('现在不能返回营地');
      const homeId = war.returnHome(fighter);
      tellNews(context, known);
      return { homeId };
    },

    islandPool(context) {
      const own = ownOf(context);
      tellNews(context, own.known);
      return poolOf(own);
    },
    islandReplenish(context, { count }) {
      const own = fightingOf(context);
      if (!own.war.canRefill(own.fighter)) throw new Refusal('回到我方营地才能补充兵力');
      const wanted = whole(count, 1, 1e9);
      // The client adds the troops in the reply to those that it knows.
      tellNews(context, own.known);
      // The reply carries what `refill` returned, which need not equal the number asked for.
      const realCount = own.war.refill(own.fighter, wanted);
      tellNews(context, own.known);
      return { ...poolOf(own), realCount };
    },
    islandSupply(context, fields) {
      const own = fightingOf(context);
      const boxId = whole(fields.boxId, 1, 1e6);
      const boxLoad = BOX_LOADS * own.fighter.load;
      // Uses no more boxes than the free space calls for. With a load of 1000 a box holds 500, so
      // a space of 1200 allows 3: rounding up lets a last box serve the remaining 200.
      const count = Math.min(amount(fields.count), Math.ceil(own.war.poolSpace(own.fighter) / boxLoad));
      if (![IslandItem.SupplyBox, context.tables.IslandBaseConfig!.packBoxItem].includes(boxId))
        throw new Refusal('不能使用');
      // Checked before `take`, so a full pool costs no box.
      if (!count) throw new Refusal('兵营已满');
      take(context, [{ id: boxId, count }]);
      own.war.fillPool(own.fighter, Math.floor(count * boxLoad));
      return poolOf(own);
    },

    islandPlayers(context) {
      const { war } = ownOf(context);
      // Fighters without credit are left out. Those for whom `entryOf` finds nothing drop out
      // after the cut to 50, so the list can be shorter. The podium repeats its first three.
      const players = byCredit(war)
        .filter(({ credit }) => credit)
        .slice(0, SHOWN)
        .flatMap(({ id, camp, credit }) => (entryOf(context, id, { camp, credit }) as IslandPlayerRank) ?? []);
      return { topList: players.slice(0, PODIUM), players };
    },
    islandCamps(context) {
      const { war } = ownOf(context);
      const creditOf = (camp: number): number => war.membersOf(camp).reduce((sum, { credit }) => sum + credit, 0);
      return { campInfos: campsByScore(war).map(({ id, score }) => ({ camp: id, score, credit: creditOf(id) })) };
    },
    islandFights: (context) => ({ reports: ownOf(context).fighter.reports }),
    islandHistory(context) {
      const { war, fighter } = ownOf(context);
      // Keeps conquests that the camp won or lost. In the reply, result 1 stands for a building
      // lost by this camp and 0 for one gained.
      const own = war.state.conquests.filter(({ from, to }) => from === fighter.camp || to === fighter.camp);
      return {
        reports: own.slice(-SHOWN).map(({ id, time, from }) => ({ id, time, result: from === fighter.camp ? 1 : 0 })),
      };
    },

    islandCamp(context) {
      const { war, fighter } = ownOf(context);
      const { ship, targets, reborn } = war.camp(fighter.camp);
      return {
        info: {
          mines: oreFor(context, war),
          record: ship.wood,
          exp: ship.exp,
          lv: ship.lv,
          rewardCount: Math.max(0, ship.lv - context.player.island.ship),
          targets,
          rebornBuild: reborn,
          commanders: commandersOf(war, fighter.camp).map((one) => friendOf(context, one)),
        },
      };
    },
    // Adds wood to the camp's ship, as a record that counts only when `islandBuildShip` is called.
    islandWood(context, fields) {
      const { war, fighter } = fightingOf(context);
      const item = fieldsOf(fields.item);
      const [woodId, count] = [whole(item.id, 1, 1e6), amount(item.count)];
      const each = context.tables.IslandBaseConfig!.woodAddExp[woodId];
      const { wood } = war.camp(fighter.camp).ship;
      if (!each || wood.length >= MOST_WOOD) throw new Refusal('现在不能献上木材');
      // Takes only what the ship still needs. If it lacks 250 and a piece gives 100, then 3 of 10
      // offered pieces are used and the record holds 300.
      const used = Math.min(count, Math.ceil(war.shipNeeds(fighter.camp) / each));
      if (used < 1) throw new Refusal('木材已足够造到最高等级');
      take(context, [{ id: woodId, count: used }]);
      const record = { assist: 0, woodId, playerName: fighter.name, exp: each * used };
      wood.push(record);
      return { record };
    },
    islandBuildShip(context) {
      const { war, fighter } = fightingOf(context);
      const { ship } = war.camp(fighter.camp);
      // Summed before building, while level and experience are read after it. The reply therefore
      // relies on `buildShip` updating this same `ship` object.
      const addExp = ship.wood.reduce((sum, { exp }) => sum + exp, 0);
      if (!addExp) throw new Refusal('还没有可用的木材');
      war.buildShip(fighter.camp);
      return { lv: ship.lv, exp: ship.exp, addExp };
    },
    islandShipRewards(context) {
      // Uses `ownOf`, so rewards can be fetched outside the fighting stage too.
      const goods = takeShipRewards(context, ownOf(context).war);
      if (!goods.length) throw new Refusal('没有可以领取的奖励');
      return { rewards: give(context, goods) };
    },
    islandMines(context) {
      const count = collectOre(context, ownOf(context).war);
      if (!count) throw new Refusal('没有可以收取的灵矿');
      return { rewards: give(context, [{ id: IslandItem.Ore, count }]) };
    },
    islandLeftover(context) {
      // Reads only the player's own record, so this ore can be fetched even when no war is
      // running.
      const { island: own } = context.player;
      const count = own.leftover;
      if (!count) throw new Refusal('没有可以收取的灵矿');
      // Cleared before the ore is given, so a second request finds nothing.
      own.leftover = 0;
      give(context, [{ id: IslandItem.Ore, count }]);
      return { count };
    },
    islandCredit(context) {
      const goods = takeCreditRewards(context, ownOf(context).fighter);
      if (!goods.length) throw new Refusal('没有可以领取的奖励');
      return { records: context.player.island.claimed, rewards: give(context, goods) };
    },
    islandTarget(context, fields) {
      const { known, war, fighter } = commanding(context);
      const { targets } = war.camp(fighter.camp);
      const target = whole(fields.target, 0, MOST_ID);
      // 0 clears a slot and skips the checks, so both slots may be empty. A building can't fill
      // two slots.
      if (target && (!war.site(target) || targets.includes(target))) throw new Refusal('不能选择这里');
      targets[whole(fields.index, 0, 1)] = target;
      const members = here(context, known).filter(({ id }) => war.find(id)!.camp === fighter.camp);
      context.tell(members, 'islandTargets', { targets });
      return {};
    },
    islandReborn(context, { id }) {
      const { war, fighter } = commanding(context);
      const site = war.site(whole(id, 1, MOST_ID));
      // An unknown id gives no site and fails this comparison too, so only a building held by the
      // camp is accepted.
      if (site?.camp !== fighter.camp) throw new Refusal('不能选择这里');
      war.camp(fighter.camp).reborn = site.id;
      return {};
    },

    islandTeam(context) {
      const { war, fighter } = ownOf(context);
      // A follower and his captain get the same answer, since both resolve to the captain. A
      // fighter without followers gets an empty list.
      const captain = fighter.captain ? war.find(fighter.captain) : fighter;
      const followers = captain ? followersOf(war, captain.id) : [];
      if (!captain || !followers.length) return { followers: [] };
      return { captain: friendOf(context, captain), followers: followers.map((one) => friendOf(context, one)) };
    },
    islandTeams(context, { playerIds }) {
      const { applicants = {} } = ownOf(context).fighter;
      // Marks applications as read. The own-property check keeps ids that are no longer waiting,
      // or inherited names such as "constructor", from creating an entry.
      for (const id of list(playerIds, 100).map((one) => text(one, 24)))
        if (Object.hasOwn(applicants, id)) applicants[id] = 1;
      return {};
    },
    islandLeaders(context) {
      const { war, fighter } = ownOf(context);
      // Followers are left out because `islandFollow` refuses them as captains.
      const others = war.membersOf(fighter.camp).filter((one) => one !== fighter && !one.captain);
      return {
        list: others.map((one) => ({
          player: friendOf(context, one),
          followCount: followersOf(war, one.id).length,
        })),
      };
    },
    islandFollow(context, { targetId }) {
      const own = fightingOf(context);
      const { known, war, fighter } = own;
      const captain = war.find(text(targetId, 24));
      if (!captain || captain === fighter || captain.camp !== fighter.camp) throw new Refusal('不能跟随他');
      if (isFull(context, war, captain.id)) return { failResult: 1 };
      // Teams have one level: a captain must not follow anybody, and the applicant must not be in
      // a team, even as its leader.
      if (captain.captain || isInTeam(war, fighter)) return { failResult: 2 };
      // A repeated application succeeds without a second notice to the captain.
      if (captain.applicants && fighter.id in captain.applicants) return {};
      // Only checks for the token. `follow` takes it, at once for a bot captain, otherwise when
      // the captain accepts.
      if (!countOf(context, PLACE.id)) throw new Refusal('道具不足');
      if (captain.isBot) follow(context, own, fighter, captain);
      else {
        // Stored even when the captain is not connected; only the notice depends on his being
        // here.
        captain.applicants = { ...captain.applicants, [fighter.id]: 0 };
        const whom = here(context, known).filter(({ id }) => id === captain.id);
        context.tell(whom, 'islandApplicant', { newApproval: { player: friendOf(context, fighter), isRead: 0 } });
      }
      return {};
    },
    islandAccept(context, { targetId }) {
      const own = fightingOf(context);
      const { war, fighter } = own;
      const other = war.find(text(targetId, 24));
      // A waiting entry is 0 or 1, so it is compared with undefined: a test for truth would miss
      // unread ones.
      const isWaiting = !!other && fighter.applicants?.[other.id] !== undefined;
      // Removed before the remaining checks, so an application that fails them is used up and must
      // be sent again.
      if (isWaiting) delete fighter.applicants![other.id];
      const player = other && context.server.players.get(other.id);
      // The applicant may have spent his token since he asked. Bots have no player record and
      // count as able to pay.
      const canPay = !player || countOf(context.of(player), PLACE.id) > 0;
      if (!isWaiting || !canPay || fighter.captain || isInTeam(war, other) || isFull(context, war, fighter.id))
        return { result: 2 };
      follow(context, own, other, fighter);
      return { result: 1 };
    },
    islandLeaveTeam(context) {
      const { known, fighter } = ownOf(context);
      // Kept before it is cleared, so that the former captain is told as well.
      const { captain } = fighter;
      fighter.captain = undefined;
      tellTeam(context, known, [fighter.id, captain]);
      return {};
    },
    islandDismiss(context, { targetId }) {
      const { known, fighter, follower } = followerOf(context, targetId);
      follower.captain = undefined;
      tellTeam(context, known, [fighter.id, follower.id]);
      return {};
    },
    islandOrderMove(context, { targetId, path }) {
      const own = followerOf(context, targetId);
      // The path starts from the follower's building, and `march` checks his state, not the
      // captain's.
      march(own, own.follower, path);
      tellNews(context, own.known);
      return {};
    },
    islandOrderAttack(context, { targetId, buildId }) {
      const own = followerOf(context, targetId);
      // The client names the building where it saw the follower. If he has moved since, the order
      // is refused instead of hitting an enemy elsewhere.
      const enemy = own.follower.building === buildId ? own.war.enemyOf(own.follower) : undefined;
      if (!enemy) throw new Refusal('没有可以进攻的目标');
      attack(own, own.follower, enemy);
      tellNews(context, own.known);
      return {};
    },

    islandChat(context, fields) {
      const own = ownOf(context);
      const building = whole(fields.islandBuildId, WOOD, MOST_ID);
      const cross = fields.cross === true;
      if (building > 0 && !own.war.site(building)) throw new Refusal('没有这座建筑');
      // Calls for help or wood have no text.
      const isCall = !!building && !fields.content;
      // Help and wood have separate pauses: a call for wood doesn't delay a call for help.
      if (isCall && hasCalled(context, own.war, building === WOOD)) throw new Refusal('喊得太勤了，稍等片刻');
      const written = isCall ? { content: '' } : heardFrom(context, fields.content);
      // A number from `heardFrom` means that the text was not accepted.
      if (typeof written === 'number') throw new Refusal('现在不能这样说');
      const content = isCall ? '' : JSON.stringify(written);
      say(context, own.known, own.fighter.id, { content, building, cross });
      if (building > 0) callForHelp(context, own, building);
      return {};
    },
  },
  gm: {
    /** GM command: advances the time to the next stage of the war with this number: "island 2". 1 preparation, 2 fight, 3 result. */
    island(context, stage) {
      const wanted = whole(Number(stage), Stage.Preparation, Stage.Over);
      const { server, worldId } = context;
      // Deferred until the running code has finished, so the clock doesn't jump while the command
      // itself is still being handled.
      queueMicrotask(() => {
        const now = server.now();
        const steps = Array.from({ length: 160 }, (_, i) => now + i * 60_000);
        // Finds a moment with enough of the stage left. For the fight, more than 40 minutes must
        // remain.
        const isEarlyIn = (time: number): boolean => {
          const moment = momentAt(context.tables, time);
          return moment?.stage === wanted && moment.endTime - time > LEFT[wanted] * 60_000;
        };
        // Tries every minute from now to 159 minutes ahead. If the present already fits, or
        // nothing does, the clock stays and the world just ticks once.
        const next = steps.find(isEarlyIn) ?? now;
        if (next > now) server.advance(next - now);
        server.stepWorld(server.worlds.get(worldId)!, (world) => island.tickWorld!(world));
      });
    },
  },
};
