import { System } from '../../src/core/ids';
import { IslandItem, Stage } from '../../src/modes/island/constants';
import { type Moment, momentAt } from '../../src/modes/island/course';
import type { Approval, IslandFriend, IslandInfo, IslandResult } from '../../src/modes/island/messages';
import type { Told } from '../../src/net/protocol/messages';
import { mergeStacks } from '../../src/ui/rows';
import { anybody, peopleOf } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import type { Server } from '../core/Server';
import { bandOf } from '../core/seasons';
import { countOf, give, type Stack } from '../items/counts';
import { FIRST_HEAD, HEAD } from '../looks';
import { sendLetter } from '../mail/letters';
import { looksOf } from '../player';
import { decide } from './bots';
import type { Fighter, WarState } from './records';
import { War } from './war';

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
}

const MOST_IN_CAMP = 12;
const NAMELESS = '无名修士';
const MINUTE = 60_000;
/** Limit in ms for simulating the fights of bots in a war without players. Earlier time only adds the scores of buildings. */
const UNWATCHED = MINUTE;

/** A war with what is only in memory. No reward or cost depends on that. */
interface Live {
  war: War;
  moment: Moment;
  /** Players on the map → the building that they have opened. */
  looking: Map<string, number>;
  /** Captains without a connection → time in ms since which they are away. */
  away: Map<string, number>;
  toldStage: string;
  toldRanks: Record<number, number>;
  /** Delayed chat answers of bots to calls for help. */
  answers: { at: number; from: string; words: string }[];
}
const all = new WeakMap<Server, Map<number, Live>>();

export const mayEnter = ({ player }: Pick<Context, 'player'>): boolean =>
  player.unlock.unlocked.includes(System.IslandWar);
/** Online players who take part in the war. */
export const here = (context: WorldContext, { war }: Live) => context.playing.filter(({ id }) => war.find(id));

// ---- the stored war

/**
 * A war is stored in three records with small members, so that a step writes only the fighters and buildings that it has changed. `War` works
 * on these records themselves, so an undone step leaves no trace.
 */
const recordsOf = ({ stores }: Server) => ({
  wars: stores.of<WarState>('islandWars'),
  fighters: stores.of<WarState['fighters']>('islandFighters'),
  sites: stores.of<WarState['sites']>('islandSites'),
});

/** Stores a new war in place of the last one. */
function store(server: Server, worldId: number, { fighters, sites, ...head }: WarState): void {
  const records = recordsOf(server);
  records.wars.add(worldId, head as WarState);
  records.fighters.add(worldId, fighters);
  records.sites.add(worldId, sites);
}

/** Removes what an update of the game has removed: buildings, and bots that fight for a camp. */
function repair({ server }: WorldContext, war: War): War {
  const { state, ground } = war;
  for (const { id } of war.people) if (!anybody(server, id)) war.leave(id);
  for (const { id } of war.sites) if (!ground.places.has(id)) delete state.sites[id];
  for (const id of ground.places.keys()) state.sites[id] ??= { id, camp: 0, atkTime: 0, monsters: {}, battles: [] };
  for (const one of war.people)
    if (!war.site(one.building) || (one.move && !war.site(one.move.toBuilding)))
      Object.assign(one, { building: war.homeOf(one.camp), move: null });
  return war;
}

/** The stored war, for changes. */
function open(context: WorldContext): Live | undefined {
  const { server, worldId, tables, random } = context;
  const records = recordsOf(server);
  for (const one of Object.values(records)) one.lend(worldId);
  const head = records.wars.get(worldId);
  if (!head) return undefined;
  const worlds = all.get(server) ?? new Map<number, Live>();
  all.set(server, worlds);
  const known = worlds.get(worldId);
  if (known?.war.state === head) return known;
  // Not enumerable, since these parts are stored in their own records.
  for (const part of ['fighters', 'sites'] as const)
    Object.defineProperty(head, part, { get: () => records[part].get(worldId), configurable: true });
  const war = repair(context, new War(tables, head, random));
  war.think = (bot) => decide(war, bot);
  const moment = momentAt(tables, context.now)!;
  const fresh = { war, moment, looking: new Map(), away: new Map(), toldStage: '', toldRanks: {}, answers: [] };
  worlds.set(worldId, fresh);
  return fresh;
}

/** Assigns bots to the camps in turn, sorted by level, so that the camps are equally strong. */
function addBots({ server, worldId }: WorldContext, war: War): void {
  const people = peopleOf(server, server.worlds.get(worldId)!);
  const { length } = war.state.camps;
  const chosen = [...people].sort((a, b) => b.level - a.level).slice(0, MOST_IN_CAMP * length);
  chosen.forEach(({ id, name, level, head }, i) => {
    const turn = i % length;
    const camp = Math.floor(i / length) % 2 ? length - turn : turn + 1;
    war.join({ id, name, level, avatar: FIRST_HEAD + head, isBot: true, camp });
  });
}

/** Simulates the war up to now. */
function advance({ now }: WorldContext, war: War): void {
  const { think } = war;
  if (now - war.state.now > UNWATCHED) {
    war.think = () => {};
    war.advance(Math.min(now, war.state.end) - UNWATCHED);
    war.think = think;
  }
  war.advance(now);
}

/** Simulates the war, and pays the rewards when it is over. */
export function followWar(context: WorldContext): void {
  const stored = recordsOf(context.server).wars.get(context.worldId);
  if (!stored || stored.isPaid) return;
  const { war } = open(context)!;
  advance(context, war);
  if (war.state.now >= war.state.end) pay(context, war);
  if (!context.playing.some(({ id }) => war.find(id))) war.forget();
}

/** The current war of a world, simulated up to now. Begins it if necessary, but not before the last one is paid. */
export function live(context: WorldContext): Live | undefined {
  const { server, worldId, tables, now, random } = context;
  const moment = momentAt(tables, now);
  if (!moment) return undefined;
  const key = `${moment.matchId}-${moment.war}`;
  const last = recordsOf(server).wars.get(worldId);
  if (last?.key !== key) {
    if (last && !last.isPaid) return undefined;
    const begin = moment.startTime + 5 * MINUTE;
    const war = War.begin(tables, key, { begin, end: begin + 60 * MINUTE }, random);
    addBots(context, war);
    store(server, worldId, war.state);
  }
  const known = open(context)!;
  known.moment = moment;
  advance(context, known.war);
  return known;
}

// ---- players

/**
 * Adds a player to the camp of the other players, so that friends can form a team. One of its bots leaves. After twelve players, the next camp
 * fills, so that all camps remain equally large.
 */
export function join(context: Context, { war }: Live): Fighter | undefined {
  if (!mayEnter(context)) return undefined;
  const { player } = context;
  const known = war.find(player.id);
  const name = player.name || NAMELESS;
  // The player may have changed his name.
  if (known) return Object.assign(known, { name });
  const playersIn = (camp: number): number => war.membersOf(camp).filter(({ isBot }) => !isBot).length;
  const timesFull = ({ id }: { id: number }): number => Math.floor(playersIn(id) / MOST_IN_CAMP);
  const free = war.state.camps.filter(({ isOut }) => !isOut);
  const [camp] = free.sort(
    (a, b) => timesFull(a) - timesFull(b) || playersIn(b.id) - playersIn(a.id) || a.score - b.score,
  );
  if (!camp) return undefined;
  const leaving = war
    .membersOf(camp.id)
    .find((one) => one.isBot && !one.move && !war.isFighting(one) && !isInTeam(war, one));
  if (leaving) war.leave(leaving.id);
  const { level } = player;
  player.island = {
    war: war.state.key,
    camp: camp.id,
    claimed: player.island.war === war.state.key ? player.island.claimed : [],
    ore: { ...camp.ore },
    ship: camp.ship.lv,
    leftover: player.island.leftover,
    track: 0,
  };
  const avatar = player.fashion[HEAD] ?? 0;
  const fighter = war.join({ id: player.id, name, level, avatar, isBot: false, camp: camp.id });
  tellCredit(context, fighter);
  return fighter;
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

/** Claims the rewards of the player's credit. */
export function takeCreditRewards({ player: { island: own }, tables }: Context, { credit }: Fighter): Stack[] {
  const rows = Object.values(tables.IslandTaskRewardConfig ?? {}).flatMap((row) =>
    row && row.score <= credit && !own.claimed.includes(row.score) ? row : [],
  );
  own.claimed.push(...rows.map(({ score }) => score));
  return rows.flatMap(({ reward }) => reward);
}

/** Claims the rewards of the levels that the camp's ship has gained. */
export function takeShipRewards({ player: { island: own }, tables }: Context, war: War): Stack[] {
  const { lv } = war.camp(own.camp).ship;
  const levels = Array.from({ length: Math.max(0, lv - own.ship) }, (_, i) => own.ship + i);
  own.ship = lv;
  return levels.flatMap((level) => tables.IslandSupplyShipConfig?.[level]?.rewards ?? []);
}

/** Makes the item that shows the player's credit equal to his credit. */
export function tellCredit(context: Context, { credit }: Fighter): void {
  const count = credit - countOf(context, IslandItem.CreditCount);
  if (count) give(context, [{ id: IslandItem.CreditCount, count }]);
}

export const followersOf = (war: War, id: string): Fighter[] => war.people.filter(({ captain }) => captain === id);
export const isInTeam = (war: War, { id, captain }: Fighter): boolean => !!captain || followersOf(war, id).length > 0;

export function followOf(war: War, fighter: Fighter): Told<'islandFollowers'> {
  const followers = followersOf(war, fighter.id);
  const followerInfoList = followers.map(({ id, building, move, fightEnd }) => ({
    playerId: id,
    buildId: building,
    targetBuildId: move?.toBuilding ?? 0,
    battleEndTime: fightEnd,
  }));
  return { status: fighter.captain ? 1 : followers.length ? 2 : 0, followerInfoList };
}

export const friendOf = (context: WorldContext, { id, name, avatar, load }: Fighter): IslandFriend => ({
  dbid: id,
  name,
  avatar,
  power: (looksOf(context.server, anybody(context.server, id)!) as { power?: number }).power ?? load,
});

/** Requests of players to follow this captain. */
function approvalsOf(context: WorldContext, war: War, { applicants = {} }: Fighter): Approval[] {
  return Object.entries(applicants).flatMap(([id, isRead]) => {
    const fighter = war.find(id);
    return fighter ? { player: friendOf(context, fighter), isRead } : [];
  });
}

// ---- results

export const campsByScore = (war: War) => [...war.state.camps].sort((a, b) => b.score - a.score);
/** Sorted by credit, best first. With equal credit, players stand before bots. */
export const byCredit = (war: War): Fighter[] =>
  [...war.people].sort((a, b) => b.credit - a.credit || Number(a.isBot) - Number(b.isBot));

function resultOf({ war, moment }: Live, fighter: Fighter): IslandResult {
  const ranked = campsByScore(war);
  const [best] = byCredit(war);
  return {
    winCamp: ranked[0].id,
    // The best camps are presented after the last round.
    topCamp: moment.round < 3 ? [] : ranked.slice(0, 3).map(({ id }) => id),
    winCampScore: ranked[0].score,
    ...(best?.credit && {
      bestPlayer: { avatar: best.avatar, avatarFrame: 0, name: best.name, credit: best.credit },
    }),
    selfCredit: fighter.credit,
    selfCampScore: war.camp(fighter.camp).score,
    upgrade: moment.round < 3 ? 1 : 0,
  };
}

/** Sends the rewards for the ranks of players and camps, and those that were not claimed. */
function pay(context: WorldContext, war: War): void {
  war.state.isPaid = true;
  // Nobody can use the wood later.
  for (const { id } of war.state.camps) war.buildShip(id);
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
    const title = '海岛争夺';
    const text = `本轮海岛争夺，你的阵营排名第${campPlace}，你的战功排名第${i + 1}。`;
    if (goods.length && fighter.credit) sendLetter(own, { title, text, goods });
    const left = [...takeCreditRewards(own, fighter), ...(fighter.hasCome ? takeShipRewards(own, war) : [])];
    if (left.length)
      sendLetter(own, { title, text: '你尚未领取的战功奖励和灵舟奖励都在信中。', goods: mergeStacks(left) });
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
    followInfo: { ...followOf(war, fighter), approvalList: approvalsOf(context, war, fighter) },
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
      // Also when a follower arrives: the captain's client then gives him the next order.
      if (followersOf(war, player.id).some(({ id, building }) => news.marches.has(id) || news.queues.has(building)))
        context.tell([player], 'islandFollowers', followOf(war, captain));
    }
  }
  context.server.stores.ifUndone(war, () => {
    war.news = news;
  });
  war.forget();
}

function tellTroops(context: WorldContext, known: Live, id: string): void {
  const player = here(context, known).find((one) => one.id === id);
  const fighter = known.war.find(id);
  if (!player || !fighter) return;
  const own = context.of(player);
  own.push('islandTroops', { troops: fighter.troops });
  tellCredit(own, fighter);
}

/** Notifies players of a new stage and of changed ranks of the camps. */
export function tellCourse(context: WorldContext, known: Live): void {
  const { war, moment, toldStage } = known;
  const toldRanks = { ...known.toldRanks };
  context.server.stores.ifUndone(known, () => Object.assign(known, { toldStage, toldRanks }));
  const stage = `${war.state.key} ${moment.stage}`;
  if (known.toldStage !== stage) {
    const isNew = !known.toldStage;
    known.toldStage = stage;
    for (const player of context.playing) {
      const own = context.of(player);
      const info = join(own, known) && infoOf(own, known);
      if (!info) continue;
      own.push('islandInfo', info);
      // Clients keep the team of the last war until they hear of another one.
      own.push('islandFollowers', followOf(war, war.find(player.id)!));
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
