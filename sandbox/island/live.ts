import { System } from '../../src/core/ids';
import { IslandItem, Stage } from '../../src/modes/island/constants';
import { type Moment, momentAt } from '../../src/modes/island/course';
import type {
  Approval,
  Follower,
  FollowRecord,
  IslandFriend,
  IslandInfo,
  IslandResult,
} from '../../src/modes/island/messages';
import { anybody, peopleOf } from '../bots';
import type { Context, WorldContext } from '../core/Context';
import { bandOf } from '../core/seasons';
import { countOf, give } from '../items/counts';
import { FIRST_HEAD, HEAD } from '../looks';
import { sendLetter } from '../mail/letters';
import { looksOf } from '../player';
import { decide } from './bots';
import { type Fighter, War, type WarState } from './war';

declare module '../core/records' {
  interface Player {
    island: {
      /** Key of the war to which the values below belong. */
      war: string;
      camp: number;
      /** Scores whose reward was claimed. */
      claimed: number[];
      /** Mine → ore already collected, or produced before the player joined. */
      ore: Record<number, number>;
      /** Number of ship levels whose rewards were claimed. */
      ship: number;
      /** Unclaimed ore of earlier wars. */
      leftover: number;
      /** Building that the player attacks automatically. */
      track: number;
    };
  }
  interface World {
    islandWar?: WarState;
  }
}

const MOST_IN_CAMP = 12;
const NAMELESS = '无名修士';
const MINUTE = 60_000;

/** State of a running war that is not stored. */
interface Live {
  war: War;
  moment: Moment;
  savedAt: number;
  /** Players on the map → the building that they have opened. */
  looking: Map<string, number>;
  toldStage: string;
  toldRanks: Record<number, number>;
  /** Captain → players who asked to follow him; 1 if he has seen the request. */
  applicants: Map<string, Map<string, 0 | 1>>;
  /** Delayed chat answers of bots to calls for help. */
  answers: { at: number; from: string; words: string }[];
}
const all = new WeakMap<object, Map<number, Live>>();

export const mayEnter = ({ player }: Pick<Context, 'player'>): boolean =>
  player.unlock.unlocked.includes(System.IslandWar);
/** Online players who take part in the war. */
export const here = (context: WorldContext, { war }: Live) => context.playing.filter(({ id }) => war.find(id));

function withBots(context: WorldContext, war: War): War {
  const { server, worldId } = context;
  war.think = (bot) => decide(war, bot);
  if (war.people.length) return war;
  const people = peopleOf(server, server.worlds.get(worldId)!);
  // Assign bots to the camps in turn, sorted by level, so that the camps are equally strong.
  const chosen = [...people].sort((a, b) => b.level - a.level).slice(0, MOST_IN_CAMP * war.state.camps.length);
  chosen.forEach(({ id, name, level, head }, i) => {
    const turn = i % war.state.camps.length;
    const isBack = Math.floor(i / war.state.camps.length) % 2;
    const camp = isBack ? war.state.camps.length - turn : turn + 1;
    war.join({ id, name, level, avatar: FIRST_HEAD + head, isBot: true, camp });
  });
  return war;
}

/** Continues a stored war. */
const resume = (context: WorldContext, state: WarState): War =>
  withBots(context, new War(context.tables, structuredClone(state), context.random));

function open(context: WorldContext, moment: Moment): Live {
  const key = `${moment.matchId}-${moment.war}`;
  const stored = context.server.worlds.get(context.worldId)!.islandWar;
  if (stored && stored.key !== key && !stored.isPaid) {
    const old = resume(context, stored);
    old.advance(old.state.end);
    pay(context, old);
  }
  const begin = moment.startTime + 5 * MINUTE;
  const war =
    stored?.key === key
      ? resume(context, stored)
      : withBots(context, War.begin(context.tables, key, { begin, end: begin + 60 * MINUTE }, context.random));
  return {
    war,
    moment,
    savedAt: 0,
    looking: new Map(),
    toldStage: '',
    toldRanks: {},
    applicants: new Map(),
    answers: [],
  };
}

/** The current war of a world, simulated up to now. */
export function live(context: WorldContext): Live | undefined {
  const moment = momentAt(context.tables, context.now);
  if (!moment) return undefined;
  const worlds = all.get(context.server) ?? new Map<number, Live>();
  all.set(context.server, worlds);
  let known = worlds.get(context.worldId);
  if (known?.war.state.key !== `${moment.matchId}-${moment.war}`) {
    if (known && !known.war.state.isPaid) {
      known.war.advance(known.war.state.end);
      pay(context, known.war);
    }
    known = open(context, moment);
    worlds.set(context.worldId, known);
  }
  known.moment = moment;
  known.war.advance(context.now);
  if (moment.stage === Stage.Over && !known.war.state.isPaid) pay(context, known.war);
  return known;
}

/** Stores the war, at most once a minute. */
export function save(context: WorldContext, known: Live): void {
  if (context.now - known.savedAt < MINUTE) return;
  known.savedAt = context.now;
  context.world.islandWar = structuredClone(known.war.state);
}

// ---- players

/** Adds a player to the camp with the fewest players, in place of a bot. */
export function join(context: Context, { war }: Live): Fighter | undefined {
  if (!mayEnter(context)) return undefined;
  const { player } = context;
  const known = war.find(player.id);
  const name = player.name || NAMELESS;
  // The player may have changed his name.
  if (known) return Object.assign(known, { name });
  const playersIn = (camp: number): number => war.membersOf(camp).filter(({ isBot }) => !isBot).length;
  const free = war.state.camps.filter(({ isOut }) => !isOut);
  const [camp] = free.sort((a, b) => playersIn(a.id) - playersIn(b.id) || a.score - b.score);
  const leaving = war.membersOf(camp.id).find((one) => one.isBot && !one.move && !war.isFighting(one));
  if (leaving) war.leave(leaving.id);
  const { level } = player;
  player.island = {
    war: war.state.key,
    camp: camp.id,
    claimed: [],
    ore: { ...camp.ore },
    ship: camp.ship.lv,
    leftover: player.island.leftover,
    track: 0,
  };
  const credit = countOf(context, IslandItem.CreditCount);
  if (credit) give(context, [{ id: IslandItem.CreditCount, count: -credit }]);
  return war.join({ id: player.id, name, level, avatar: player.fashion[HEAD] ?? 0, isBot: false, camp: camp.id });
}

/** Uncollected ore of the player, by mine. */
export function oreFor({ player }: Pick<Context, 'player'>, war: War): Record<number, number> {
  const { camp, ore: collected } = player.island;
  const produced = Object.entries(war.camp(camp).ore);
  return Object.fromEntries(
    produced.map(([mine, count]) => [mine, Math.max(0, Math.floor(count - (collected[Number(mine)] ?? 0)))]),
  );
}
export function collectOre(context: Context, war: War): number {
  const waiting = oreFor(context, war);
  const { ore } = context.player.island;
  let sum = 0;
  for (const [mine, count] of Object.entries(waiting)) {
    ore[Number(mine)] = (ore[Number(mine)] ?? 0) + count;
    sum += count;
  }
  return sum;
}

export const followersOf = (war: War, id: string): Fighter[] => war.people.filter(({ captain }) => captain === id);

export function followOf(war: War, fighter: Fighter): FollowRecord & { followerInfoList: Follower[] } {
  const followers = followersOf(war, fighter.id);
  const followerInfoList = followers.map(({ id, building, move, fightEnd }) => ({
    playerId: id,
    buildId: building,
    targetBuildId: move?.toBuilding ?? 0,
    battleEndTime: fightEnd,
  }));
  return { status: fighter.captain ? 1 : followers.length ? 2 : 0, followerInfoList };
}

export const friendOf = (context: WorldContext, { id, name, level, avatar, load }: Fighter): IslandFriend => ({
  dbid: id,
  name,
  level,
  avatar,
  power: (looksOf(context.server, anybody(context.server, id)!) as { power?: number }).power ?? load,
});

/** Requests of players to follow this captain. */
function approvalsOf(context: WorldContext, { war, applicants }: Live, captain: string): Approval[] {
  return [...(applicants.get(captain) ?? [])].flatMap(([id, isRead]) => {
    const fighter = war.find(id);
    return fighter ? { player: friendOf(context, fighter), isRead } : [];
  });
}

// ---- results

export const campsByScore = (war: War) => [...war.state.camps].sort((a, b) => b.score - a.score);
export const byCredit = (war: War): Fighter[] => [...war.people].sort((a, b) => b.credit - a.credit);

function resultOf({ war, moment }: Live, fighter: Fighter): IslandResult {
  const ranked = campsByScore(war);
  const [best] = byCredit(war);
  return {
    winCamp: ranked[0].id,
    topCamp: ranked.slice(0, 3).map(({ id }) => id),
    winCampScore: ranked[0].score,
    ...(best?.credit && {
      bestPlayer: { avatar: best.avatar, avatarFrame: 0, name: best.name, credit: best.credit },
    }),
    selfCredit: fighter.credit,
    selfCampScore: war.camp(fighter.camp).score,
    upgrade: moment.round < 3 ? 1 : 0,
  };
}

/** Sends the rewards for the ranks of players and camps. */
function pay(context: WorldContext, war: War): void {
  war.state.isPaid = true;
  context.world.islandWar = structuredClone(war.state);
  const { IslandCampRewardConfig, IslandContributeRewardConfig } = context.tables;
  const round = (Number(war.state.key.split('-')[1]) % 3) + 1;
  const group = round < 3 ? 1 : 2;
  const camps = campsByScore(war);
  byCredit(war).forEach((fighter, i) => {
    const player = fighter.isBot ? undefined : context.server.players.get(fighter.id);
    if (!player) return;
    const own = context.of(player);
    own.player.island.leftover += collectOre(own, war);
    const campPlace = camps.findIndex(({ id }) => id === fighter.camp) + 1;
    const campRow = Object.values(IslandCampRewardConfig?.[group]?.[round] ?? {}).find(
      (row) => row?.rank === campPlace,
    );
    const bands = Object.values(IslandContributeRewardConfig?.[group]?.[round] ?? {}).flatMap((row) =>
      row ? { ...row, rankMin: row.rankRange } : [],
    );
    const ownRow = fighter.credit ? bandOf(Object.fromEntries(bands.reverse().entries()), i + 1) : undefined;
    const goods = [...(campRow?.reward ?? []), ...(ownRow?.reward ?? [])];
    if (!goods.length || !fighter.credit) return;
    const text = `本轮海岛争夺，你的阵营排名第${campPlace}，你的战功排名第${i + 1}。`;
    sendLetter(own, { title: '海岛争夺', text, goods });
  });
}

// ---- messages to the clients

export function infoOf(context: Context, known: Live): IslandInfo | undefined {
  const { war, moment } = known;
  const fighter = war.find(context.player.id);
  if (!fighter) return undefined;
  const own = context.player.island;
  return {
    camp: fighter.camp,
    campServerNames: Object.fromEntries(war.state.camps.map(({ id }) => [id, `${id}`])),
    creditRewardsRecord: own.claimed,
    cooperationCount: war.camp(fighter.camp).packs ?? 0,
    maxTroops: fighter.load,
    building: fighter.building,
    moveInfo: fighter.move,
    restore: fighter.restores ? 1 : 0,
    troops: fighter.troops,
    resumeStartTime: fighter.poolSince,
    barracksTroops: fighter.pool,
    startPower: fighter.load,
    round: moment.round,
    floor: moment.floor,
    result: moment.stage === Stage.Over ? resultOf(known, fighter) : null,
    matchId: moment.matchId,
    remainMines: own.leftover,
    roomMaxTroops: Math.max(...war.people.map(({ load }) => load)),
    followInfo: { ...followOf(war, fighter), approvalList: approvalsOf(context, known, fighter.id) },
    stage: moment.stage,
    endTime: moment.endTime,
  };
}

/** Sends a player the chat of this war. */
export function tellTalk(context: Context, { war }: Live): void {
  const own = war.find(context.player.id);
  const { talk = [] } = war.state;
  const linesOf = (camp: number) => talk.flatMap((said) => (said.camp === camp ? said.info : []));
  if (own) context.push('islandChatLines', { list: linesOf(own.camp), crossList: linesOf(0) });
}

/** Sends all players the changes since the last call. */
export function tellNews(context: WorldContext, known: Live): void {
  const { war, looking } = known;
  const { news } = war;
  const players = here(context, known);
  if (players.length) {
    const onMap = players.filter(({ id }) => looking.has(id));
    for (const id of news.marches) {
      const movePlayer = war.find(id) && war.marchOf(war.find(id)!);
      const whom = players.filter((player) => player.id === id || onMap.includes(player));
      if (movePlayer) context.tell(whom, 'islandMarch', { movePlayer });
    }
    for (const { id, shipId, name } of news.defeats)
      context.tell(
        players.filter((player) => player.id === id),
        'islandDefeat',
        { shipId, name },
      );
    for (const id of news.buildings) context.tell(players, 'islandChanged', { building: war.recordOf(war.site(id)!) });
    for (const id of news.queues) {
      const whom = players.filter((player) => looking.get(player.id) === id || war.find(player.id)!.building === id);
      if (whom.length && war.site(id)) context.tell(whom, 'islandDetail', { detailInfo: war.detailOf(war.site(id)!) });
    }
    for (const id of news.troops) tellTroops(context, known, id);
    for (const camp of news.lostCamps) context.tell(players, 'islandCampLost', { camp });
    for (const player of players) {
      const captain = war.find(player.id)!;
      if (followersOf(war, player.id).some(({ id }) => news.marches.has(id) || news.troops.has(id)))
        context.tell([player], 'islandFollowers', followOf(war, captain));
    }
  }
  war.forget();
}

function tellTroops(context: WorldContext, known: Live, id: string): void {
  const player = here(context, known).find((one) => one.id === id);
  const fighter = known.war.find(id);
  if (!player || !fighter) return;
  const own = context.of(player);
  own.push('islandTroops', { troops: fighter.troops });
  const count = fighter.credit - countOf(own, IslandItem.CreditCount);
  if (count) give(own, [{ id: IslandItem.CreditCount, count }]);
}

/** Notifies players of a new stage and of changed ranks of the camps. */
export function tellCourse(context: WorldContext, known: Live): void {
  const { war, moment } = known;
  const stage = `${war.state.key} ${moment.stage}`;
  if (known.toldStage !== stage) {
    const isNew = !known.toldStage;
    known.toldStage = stage;
    for (const player of context.playing) {
      const own = context.of(player);
      const info = join(own, known) && infoOf(own, known);
      if (!info) continue;
      own.push('islandInfo', info);
      if (isNew) tellTalk(own, known);
    }
  }
  campsByScore(war).forEach(({ id }, i) => {
    if (known.toldRanks[id] === i + 1) return;
    known.toldRanks[id] = i + 1;
    const members = here(context, known).filter((player) => war.find(player.id)!.camp === id);
    context.tell(members, 'islandRank', { rank: i + 1 });
  });
}

export type { Live };
