/*
 * Connects the rivals event with the server: it answers the players' requests, follows the stages
 * of the event and advances the maps on every tick. Most actions on a map run through onMap, which
 * finds the war and the player's fighter, runs the action and sends the resulting news. A fighter
 * exists in a field only while his player is there, whereas the stay with its time, score and
 * place is kept in player.rivals and allows a return after a disconnection. followStage ends all
 * stays, pays rewards and lays out the maps when the stage changes; tick does the continuous work
 * between these changes.
 */
import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import { records } from '../../src/core/config/rows';
import type { XY } from '../../src/core/random/MathUtils';
import {
  CrossRivalBoxStatus,
  FULL_HP,
  isFightStage,
  RivalEffect,
  RivalKind,
  RivalStage,
  ROBOT_IDS,
  WALK_SPEED,
} from '../../src/modes/rivals/constants';
import type { CoreInfo, MapNews, MapOverview, RoomRecord } from '../../src/modes/rivals/messages';
import { crosses, isWalkable } from '../../src/modes/rivals/scene/ways';
import type { RivalLine } from '../../src/social/chat/messages';
import type { Written } from '../../src/social/chat/rules';
import { peopleOf } from '../bots/people';
import { heardFrom, lineOf } from '../chat';
import type { Context, WorldContext } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { list, real, text, whole } from '../core/fields';
import { give, take } from '../items/counts';
import { detailsOf } from '../player';
import {
  attackCore,
  attackFlag,
  buffOf,
  cancelBox,
  flagInfo,
  openBox,
  stopCore,
  stopFlag,
  updateField,
} from './actions';
import { watchCampTasks } from './campTasks';
import { baseOf, CAMPS, linesIn, momentAt, nextStart } from './event';
import { attack, endOwnFight, revive, tellHp, watchFights } from './fights';
import { mapPlayer, sendNews, speedUpOf, watchers } from './news';
import { doorOf, fill, leaveField, liveAll } from './people';
import { campRanks, pay, rankList } from './ranks';
import {
  campInfos,
  emptyRecord,
  enterField,
  FASTER,
  ownFighter,
  recordOf,
  takesPart,
  takeTasks,
  tellEvent,
} from './record';
import { type Field, type Fighter, fieldOf, isUnpaid, layOut, startAnew, type War, warOf } from './war';
import { accepts, isFree, onTrack, placeNow, Refused, whereabouts } from './whereabouts';

const SECOND = 1000;
/**
 * Times in ms: the longest stay on a foreign map, the wait between two invasions and the wait
 * between two transfers.
 */
const [STAY, INVASION, TRANSFER] = [600 * SECOND, 300 * SECOND, 10 * SECOND];
/** Time without players in ms after which the bots' scores are estimated. */
const PAUSE = 60 * SECOND;
/**
 * Limits for the points of one path and for the chat lines that the war keeps.
 */
const [MOST_NODES, MOST_CHATS] = [60, 50];
/** Number of free entries for new players. */
const FIRST_ORDERS = 3;
/** Average score of a bot per second, used for times that were not simulated. */
const RATE = 0.12;

/**
 * The return type `never` lets it stand behind `??`, so the value in front loses its undefined
 * without a separate check.
 */
const refuse = (why: string): never => {
  throw new Refusal(why);
};

/** Returns the player's fighter. Refuses the request if he is not on a map. */
function present(context: Context, war: War): Fighter & { field: Field } {
  const who = ownFighter(context, war);
  return who?.field ? (who as Fighter & { field: Field }) : refuse('你不在战场中');
}

/** Runs an action on the player's map and then sends the changes to all players there. */
function onMap<Reply>(context: Context, run: (war: War, who: Fighter & { field: Field }) => Reply): Reply {
  const war = warOf(context);
  // If the action throws a Refusal, the sending below is skipped and the request ends there.
  const reply = run(war, present(context, war));
  sendNews(context, war);
  return reply;
}

/**
 * Removes the defenders' time of return, which only the server needs.
 */
const coresOf = ({ cores }: Field): CoreInfo[] =>
  [...cores.values()].map(({ id, hp, score, rebornTime, defenders }) => ({
    id,
    hp,
    score,
    rebornTime,
    defenders: defenders.map(({ reborn: _, ...one }) => one),
  }));

/**
 * Describes the whole map for a player who has just entered. It relies on player.rivals.stay being
 * set, so enter calls it only after storing or finding the stay.
 */
function roomOf(context: Context, war: War, who: Fighter & { field: Field }): RoomRecord {
  const { field } = who;
  const { stay, invasionCd, transmitCd } = context.player.rivals;
  // Hidden fighters are included in `players`, and only `visiblePlayers` leaves them out.
  const others = [...field.fighters.values()].filter((one) => one !== who);
  return {
    selfInfo: mapPlayer(context, who),
    players: others.map((one) => mapPlayer(context, one)),
    visiblePlayers: others.filter(({ hidden }) => hidden <= context.now).map(({ id }) => id),
    coreInfo: coresOf(field),
    coreAtkInfo: [...field.cores.values()].flatMap(({ id, attackers }) =>
      [...attackers.values()].map((one) => ({ ...one, core: id })),
    ),
    flagInfo: flagInfo(war.camps[field.camp]),
    flagAtkInfo: [...field.attackers.values()],
    stayTime: stay!.until,
    invasionCd,
    transmitCd,
    score: stay!.score,
    totalKill: stay!.kills,
    mutiKill: stay!.streak,
    reborntime: who.status === MapEntityStatus.Dead ? who.reborn : 0,
    campBuffLv: buffOf(field),
  };
}

/** The herbs and robots of a map, which the player learns when he enters it. */
const thingsOn = ({ boxes, robots }: Field): MapNews => ({
  collects: [...boxes.values()]
    .filter(({ status }) => status !== CrossRivalBoxStatus.finish)
    .map(({ grows: _, ...box }) => box),
  addWanders: [...robots.values()].filter(({ bloodPer }) => bloodPer).map(({ reborn: _, ...robot }) => robot),
});

/** Ends the player's stay and shows him its result. */
function endStay(context: Context, war: War): void {
  const { player, push } = context;
  // Without a stay this does nothing, so it can be called again for a player whose stay has
  // already ended, as followStage does.
  const { stay } = player.rivals;
  if (!stay) return;
  const who = ownFighter(context, war);
  if (who) leaveField(context, war, who);
  // Reads the stay anew, since it is taken from the player only after the fighter has left. The
  // copy from the start serves if it is gone by then.
  const { score, kills: totalKill, streak: mutiKill, reborn } = player.rivals.stay ?? stay;
  delete player.rivals.stay;
  // The time of revival outlives the stay. A new stay on the home map takes it over, so leaving
  // and entering again does not shorten a death.
  player.rivals.reborn = reborn;
  // Lifts the wait for transfers, so the player can choose the next map at once.
  player.rivals.transmitCd = 0;
  // Progress 1 holds the best score of a single stay, not a sum.
  player.rivals.progress[1] = Math.max(player.rivals.progress[1] ?? 0, score);
  push('rivalMapEnd', { score, totalKill, mutiKill });
  push('rivalLeft', { id: player.id });
}

const pointIn = (x: unknown, y: unknown): XY => ({ x: Math.round(real(x, -1, 1e5)), y: Math.round(real(y, -1, 1e5)) });

/**
 * Either resumes a running stay, which costs nothing, or starts at a chosen point. All refusals
 * come before the former stay is ended, so a refused player stays where he was.
 */
function enter(context: Context, war: War, campId: number, line: number, at: XY, reEnter: boolean): RoomRecord {
  const { player, now } = context;
  const record = recordOf(context, war);
  const { stage, until } = war.moment;
  if (!takesPart(player) || !isFightStage(stage)) refuse('现在不能进入战场');
  const field = fieldOf(war, campId, line) ?? refuse('没有这条战线');
  const { stay } = record;
  // A return needs the same camp, the same line and time left. The point sent by the client is
  // ignored then, and the place stored in the stay is used.
  const isBack = reEnter && stay?.camp === campId && stay.line === line && stay.until > now;
  if (isBack) {
    // The fighter may still be on the map; a new one is created only if he is gone.
    const who = ownFighter(context, war) ?? enterField(context, field, { x: stay.x, y: stay.y });
    field.newcomers.add(player.id);
    return roomOf(context, war, who as Fighter & { field: Field });
  }
  if (reEnter) refuse('停留时间已经结束');
  if (record.transmitCd > now) refuse('传送尚未就绪');
  if (!isWalkable(war.land, at.x, at.y)) refuse('这里无法到达');
  const isAway = campId !== record.camp;
  // Changing to another line of the same camp keeps the stay, with its score and its end, and
  // costs no new invasion.
  const isSame = stay?.camp === campId && stay.until > now;
  if (isAway && !isSame) {
    // In the stage of the cores an invasion costs an item, in the other fighting stage a wait of
    // five minutes. Home maps and changes of line are exempt from both.
    if (stage === RivalStage.Cores) take(context, [baseOf(context).rivalCosts]);
    else if (record.invasionCd > now) refuse('刚刚入侵过，请稍候');
    else record.invasionCd = now + INVASION;
  }
  const former = ownFighter(context, war);
  // Only the fighter is removed when the line changes. In a real change of map endStay also shows
  // the result and updates the progress.
  if (isSame && former) leaveField(context, war, former);
  else if (stay) endStay(context, war);
  // A visit to a foreign map lasts ten minutes at most and ends with the stage: whoever enters
  // four minutes before its end gets four. At home only the end of the stage counts.
  record.stay = isSame
    ? { ...stay, line, ...at }
    : { camp: campId, line, until: isAway ? Math.min(until, now + STAY) : until, score: 0, kills: 0, streak: 0, ...at };
  // The home map is free, so leaving and entering it must not replace the revival.
  if (!isAway && !isSame) record.stay.reborn = record.reborn;
  // Must follow endStay, which resets this wait to 0.
  record.transmitCd = now + TRANSFER;
  fill(context, war, field, at);
  const who = enterField(context, field, at);
  // Marks him for greet, which sends him the paths of the others on the next tick.
  field.newcomers.add(player.id);
  return roomOf(context, war, who as Fighter & { field: Field });
}

/** Sends new players the paths of all fighters who are walking. */
function greet(context: WorldContext, field: Field): void {
  // RoomRecord shows where the others are, but somebody in the middle of a walk also needs his
  // remaining path. Hidden fighters are left out, so as not to give them away.
  for (const id of field.newcomers) {
    const player = context.playing.find((one) => one.id === id);
    if (!player) continue;
    for (const who of field.fighters.values()) {
      const { left } = whereabouts(who, context.now);
      if (left.length && who.id !== id && who.hidden <= context.now)
        context.tell([player], 'rivalMoved', { id: who.id, nodes: left });
    }
  }
  // Cleared as a whole, including players who are no longer there, so each entry is greeted once.
  field.newcomers.clear();
}

// ---- stages of the event

/** Adds estimated scores for the time in which the server was off or without players. */
function catchUp({ random, now }: WorldContext, war: War): void {
  // Only half of the missed time counts. After one hour, that is 1800 seconds, and a bot of level
  // 50 with a random value of 0.5 gains 0.12 * 1800 * 1 * 50 / 50 = 216 points.
  const share = 0.5;
  const seconds = ((now - war.tickedAt) / SECOND) * share;
  for (const { id, camp, level } of war.bots) {
    const gained = Math.round((RATE * seconds * (0.5 + random()) * level) / 50);
    war.scores[id] = (war.scores[id] ?? 0) + gained;
    // The camp gets the same rounded number as the bot, so that both totals grow alike.
    war.camps[camp].score += gained;
  }
}

function followStage(context: WorldContext): void {
  // Also runs without players while a finished event is still unpaid, so that the payment does not
  // wait for somebody to come.
  if (!context.tables.CrossRivalBaseConfig || !(isUnpaid(context) || context.playing.some(takesPart))) return;
  const war = warOf(context);
  const moment = momentAt(context);
  const before = war.moment;
  // Restores the former moment if the change is undone. Otherwise the stage would count as
  // reached, and its transition would be left out next time.
  context.server.stores.ifUndone(war, () => {
    war.moment = before;
  });
  const members = context.playing.filter(takesPart);
  const isNext = moment.stage !== war.moment.stage || moment.matchId !== war.matchId;
  // Settles what is due on the maps while the war still has the old moment, so that it counts for
  // the payment.
  if (isNext) for (const field of war.fields) updateField(context, war, field);
  // The payment comes before startAnew, because it needs the scores of the old match. A changed
  // matchId also triggers it, for the case that the end of the event was missed.
  if (isUnpaid(context) && (moment.stage === RivalStage.Over || moment.matchId !== war.matchId)) {
    for (const player of members) endStay(context.of(player), war);
    pay(context, war);
    context.tell(members, 'rivalFinal', { camps: campRanks(war) });
  }
  if (!isNext) {
    // Within a stage only the moment is renewed; stays and maps remain as they are.
    war.moment = moment;
    return;
  }
  // Nobody keeps a stay across a change of stage. Players whose stay ended above, before the
  // payment, are passed over.
  for (const player of members) endStay(context.of(player), war);
  if (moment.matchId !== war.matchId) startAnew(context, war, moment.matchId);
  // layOut gets the war with its new moment, and the players are informed only after the maps are
  // ready.
  war.moment = moment;
  layOut(context, war);
  for (const player of members) tellEvent(context.of(player), war);
}

/** Changes the speed of a fighter, also during a walk. */
function hurry(context: WorldContext, who: Fighter, field: Field, speed: number): void {
  // The position follows from path, start time and speed. The walked part is cut off and the clock
  // restarted, because a new speed on the old path would make the fighter jump.
  const { at, left } = whereabouts(who, context.now);
  Object.assign(who, { way: [at, ...left], since: context.now, speed });
  context.tell(watchers(context, field), 'rivalSpeed', { id: who.id, value: speedUpOf(who) });
}

/** Removes players whose stay is over or who have disconnected, and ends their expired effects. */
function watchStays(context: WorldContext, war: War): void {
  const online = new Set(context.playing.map(({ id }) => id));
  // The list is copied, because leaving removes fighters from the map during the loop. One case at
  // most is handled per fighter and call, so a second expired effect follows on the next tick.
  for (const field of war.fields)
    for (const who of [...field.fighters.values()]) {
      if (who.isBot) continue;
      const player = context.server.players.get(who.id);
      // A disconnected player loses only his fighter. His stay is kept, so he can come back with
      // reEnter while time is left.
      if (!player || !online.has(who.id)) leaveField(context, war, who);
      else if ((player.rivals.stay?.until ?? 0) <= context.now) endStay(context.of(player), war);
      else if (who.speed > WALK_SPEED && (player.rivals.effects[RivalEffect.Speed] ?? 0) <= context.now) {
        // Back to walking pace once the Speed effect has run out.
        hurry(context, who, field, WALK_SPEED);
      } else if (who.hidden && who.hidden <= context.now) {
        // The others were not told of his walks while he was hidden, so they now get his present
        // place. He himself knows it and is left out.
        who.hidden = 0;
        context.tell(
          watchers(context, field).filter(({ id }) => id !== who.id),
          'rivalFlew',
          { id: who.id, ...placeNow(who, context.now) },
        );
      }
    }
}

/**
 * In the order of CAMPS, since nameOf looks a camp up by its index there.
 */
const NAMES = ['金阙', '沧澜', '紫霄', '青冥'];

/** Bots comment on recent events in the chat. */
function gossip(context: WorldContext, war: War): void {
  // Empties the list even if nobody speaks afterwards, so old events do not come up later.
  const happened = war.events.splice(0);
  const last = happened.at(-1);
  const speaker = war.bots[Math.floor(context.random() * war.bots.length)];
  // Silence if nothing happened or there are no bots; otherwise about 40 percent of the calls lead
  // to a remark on the latest event.
  if (!last || !speaker || context.random() > 0.4) return;
  const nameOf = (camp: number): string => NAMES[CAMPS.indexOf(camp)];
  const words =
    last.kind === 'core'
      ? [`${nameOf(last.camp)}又破了一座阵眼！`, `快来${nameOf(last.camp)}，阵眼要守不住了`]
      : [`${last.kind === 'flag' ? nameOf(last.by) : ''}夺到本源了，好样的！`, '本源被夺，大家回防！'];
  const person = peopleOf(context.server, context.server.worlds.get(context.worldId)!).find(
    ({ id }) => id === speaker.id,
  );
  const content = words[Math.floor(context.random() * words.length)];
  if (person) say(context, war, person.record, speaker.camp, { content });
}

/**
 * Shared by bots and players. It keeps the latest 50 lines and sends the new one to all players
 * who take part, whatever map or camp they are in.
 */
function say(context: WorldContext, war: War, who: Parameters<typeof lineOf>[1], camp: number, written: Written): void {
  const info: RivalLine = { ...lineOf(context, who, JSON.stringify(written)), camp };
  war.chats = [...war.chats, info].slice(-MOST_CHATS);
  context.tell(context.playing.filter(takesPart), 'rivalChat', { info });
}

function tick(context: WorldContext): void {
  // Without players the function stops before it renews tickedAt. The gap grows in that way, and
  // the first tick with a player estimates it through catchUp.
  if (!context.tables.CrossRivalBaseConfig || !context.playing.some(takesPart)) return;
  const war = warOf(context);
  if (context.now - war.tickedAt > PAUSE) catchUp(context, war);
  if (isFightStage(war.moment.stage)) {
    // What a player has finished in the last second of his stay still counts.
    for (const field of war.fields) updateField(context, war, field);
    // Expired stays end before the fights are handled, so those fighters have left the map by
    // then.
    watchStays(context, war);
    for (const field of war.fields) {
      greet(context, field);
      watchFights(context, war, field, (who) => doorOf(context, field, who));
    }
    // The bots act after stays and fights are settled, and sendNews follows so that it covers the
    // changes of the whole tick.
    liveAll(context, war);
    sendNews(context, war);
    gossip(context, war);
  }
  watchCampTasks(context, war);
  // Set at the very end, because catchUp measures the gap from the last completed tick.
  war.tickedAt = context.now;
}

// ---- items

function applyItem(context: Context, who: Fighter & { field: Field }, kind: number, value: number): number {
  // Applies one effect and returns the number for the reply: the count of charges for Explode, 0
  // for Heal and otherwise the end time in ms.
  const { now, player } = context;
  const { effects } = player.rivals;
  const { field } = who;
  const others = watchers(context, field).filter(({ id }) => id !== player.id);
  if (kind === RivalEffect.Explode) {
    // Charges add up: one left and an item worth 2 make 3. They have no end time, and fall uses
    // them up one by one.
    who.explode = (effects[kind] ?? 0) + value;
    effects[kind] = who.explode;
    context.tell(others, 'rivalExplode', { id: who.id, explode: who.explode });
    return who.explode;
  }
  const end = now + SECOND * value;
  if (kind === RivalEffect.Heal) {
    who.hp = FULL_HP;
    tellHp(context, field, who);
    return 0;
  }
  // Stored as an end time, so using the item again restarts the duration instead of adding to it.
  effects[kind] = end;
  if (kind === RivalEffect.Stealth) {
    // Needed besides the stored effect, because the checks on the map read `hidden` of the
    // fighter. The others learn only that he has vanished.
    who.hidden = end;
    context.tell(others, 'rivalUnseen', { id: who.id });
  }
  if (kind === RivalEffect.Speed) hurry(context, who, field, WALK_SPEED * FASTER);
  return end;
}

/** The rivals' map: three camps fight for cores, flags and herbs. */
export const rivals: Feature = {
  prepare(player) {
    player.rivals ??= emptyRecord();
  },
  entered(context) {
    // The stay ended while the player was offline: count it without showing a result.
    const { stay, progress } = context.player.rivals;
    // Counts the best score as endStay does, but without the messages.
    if (stay && stay.until <= context.now) {
      progress[1] = Math.max(progress[1] ?? 0, stay.score);
      delete context.player.rivals.stay;
    }
    if (!takesPart(context.player) || !context.tables.CrossRivalBaseConfig) return;
    const war = warOf(context);
    // A new connection starts outside the map, also if the old one was replaced by a second device.
    const who = ownFighter(context, war);
    // Only the fighter goes. A stay with time left remains, and the player can resume it.
    if (who) leaveField(context, war, who);
    tellEvent(context, war);
  },
  answered(context, name) {
    // A player who already has a camp is passed over, so the free entries are not given to him
    // again.
    if (name !== 'unlockSystem' || !takesPart(context.player) || context.player.rivals.camp) return;
    tellEvent(context, warOf(context));
    give(context, [{ id: baseOf(context).rivalCosts.id, count: FIRST_ORDERS }]);
  },
  newDay(context) {
    // Opens the daily number of paid home victories again, which win counts.
    context.player.rivals.defences = 0;
    return undefined;
  },
  removed(context) {
    // Takes his fighter off the map as well, so that none is left behind without a player.
    if (context.tables.CrossRivalBaseConfig && context.player.rivals.stay) endStay(context, warOf(context));
  },
  seasons: followStage,
  tickWorld: tick,
  requests: {
    rivalEntranceOpened: () => ({}),
    rivalEntranceClosed: () => ({}),
    rivalCamps: (context) => ({ campInfoMap: campInfos(warOf(context)) }),
    rivalLineCounts(context, fields) {
      const war = warOf(context);
      const camp = whole(fields.camp, 1, CAMPS.length);
      // `count` and `coreScore` are lists with one entry per line, both in the order of this
      // selection.
      const fields_ = war.fields.filter((field) => field.camp === camp);
      return {
        camp,
        count: fields_.map(({ fighters }) => fighters.size),
        coreScore: fields_.map(({ cores }) =>
          [...cores.values()].reduce((sum, { hp, score }) => sum + (hp ? score : 0), 0),
        ),
      };
    },
    // A view of a map from outside: it needs no stay and shows places only, without names.
    rivalMapInfo(context, { campId, line }): MapOverview {
      const war = warOf(context);
      // The number of lines depends on the stage, and they are counted from 0.
      const field = fieldOf(war, whole(campId, 1, CAMPS.length), whole(line, 0, linesIn(war.moment.stage) - 1));
      if (!field) return refuse('没有这条战线');
      const own = recordOf(context, war).camp;
      // Leaves out the player himself and whoever is hidden, so the overview does not betray them.
      const others = [...field.fighters.values()].filter(
        ({ id, hidden }) => id !== context.player.id && hidden <= context.now,
      );
      // Friend and enemy are seen from the player's own camp, not from the camp that owns the map.
      const [friend, enemy] = [true, false].map((isFriend) =>
        others.filter(({ camp }) => (camp === own) === isFriend).map((one) => placeNow(one, context.now)),
      );
      const robots = records(context.tables.CrossRivalPositionConfig?.[5]);
      // Ids of robots start at ROBOT_IDS + 1, so the first one gets row 0 of the table. Defeated
      // robots yield an empty list and disappear from the result.
      const wander = [...field.robots.values()].flatMap(({ id, bloodPer }) =>
        bloodPer ? [robots[id - ROBOT_IDS - 1].position] : [],
      );
      const coreInfo = coresOf(field).map(({ defenders: _, ...core }) => core);
      return { coreInfo, flagInfo: flagInfo(war.camps[field.camp]), enemy, friend, wander };
    },
    rivalMapEnter(context, { campId, line, x, y, reEnter }) {
      const war = warOf(context);
      const room = enter(
        context,
        war,
        whole(campId, 1, CAMPS.length),
        whole(line, 0, linesIn(war.moment.stage) - 1),
        pointIn(x, y),
        whole(reEnter, 0, 1) === 1,
      );
      sendNews(context, war);
      // The room in the reply contains no herbs or robots, so they are pushed separately. The
      // fighter is sure to be present, because enter has just placed him.
      context.push('rivalMapNews', thingsOn(present(context, war).field));
      return room;
    },
    rivalMapLeave(context) {
      const war = warOf(context);
      // Does not go through onMap, so a player without a fighter gets no refusal when he leaves.
      endStay(context, war);
      sendNews(context, war);
      return {};
    },
    rivalMove: (context, { pos, nodes }) =>
      onMap(context, (war, who) => {
        const { now } = context;
        // A missing point is read as an empty object, so its coordinates reach `real` as undefined
        // instead of causing an error here.
        const read = (point: unknown): XY => {
          const { x, y } = (point ?? {}) as Partial<XY>;
          return { x: real(x, -1, 1e5), y: real(y, -1, 1e5) };
        };
        const way = list(nodes, MOST_NODES).map(read);
        // The client reports where its walk begins, and `here` is the place the server calculates.
        // Both can differ a little because of the delay, so accepts decides whether the difference
        // is tolerable.
        const from = read(pos);
        const here = placeNow(who, now);
        const turns = way.slice(0, -1);
        // The turning points must be walkable, and the whole line must not cross an obstacle. It
        // begins at the point on the server's own path, so the reported start cannot lie behind a
        // wall.
        const isSound =
          way.length > 0 &&
          turns.every(({ x, y }) => isWalkable(war.land, x, y)) &&
          !crosses(war.land, [onTrack(who, now, from), from, ...way]);
        if (!isFree(who, now) || !isSound || !accepts(who, now, from)) {
          // The client has already begun to walk, so a refusal puts it back to the server's place.
          // The path known to the server stays unchanged.
          context.push('rivalFlew', { id: who.id, ...here });
          return {};
        }
        // Walking ends digging and the attacks on cores and flag. This stands after the refusal
        // above, so a rejected walk interrupts nothing.
        cancelBox(who.field, who);
        for (const core of who.field.cores.values()) stopCore(who.field, core, who.id, 0);
        stopFlag(who.field, who.id, 0);
        const { rivals } = context.player;
        Object.assign(who, { way: [from, ...way], since: now });
        // Remembers the start of the walk as the place for a later return.
        if (rivals.stay) Object.assign(rivals.stay, from);
        if (who.hidden <= now)
          context.tell(
            watchers(context, who.field).filter(({ id }) => id !== who.id),
            'rivalMoved',
            { id: who.id, nodes: way },
          );
        return {};
      }),
    rivalFly: (context, { x, y }) =>
      onMap(context, (war, who) => {
        const { now, player } = context;
        const at = pointIn(x, y);
        const { rivals } = player;
        // Shares transmitCd with entering a map, so a player cannot fly within ten seconds after
        // his arrival.
        if (!isFree(who, now) || rivals.transmitCd > now || !isWalkable(war.land, at.x, at.y))
          return { result: Refused.NotNow, time: rivals.transmitCd };
        cancelBox(who.field, who);
        rivals.transmitCd = now + TRANSFER;
        Object.assign(who, { way: [at], since: now });
        Object.assign(rivals.stay!, at);
        // While he is hidden only he himself gets the message, because it would show his new place
        // to the others.
        const isSeen = who.hidden <= now;
        context.tell(
          watchers(context, who.field).filter(({ id }) => isSeen || id === who.id),
          'rivalFlew',
          { id: who.id, ...at },
        );
        return { result: 0, time: rivals.transmitCd };
      }),
    rivalBoxOpen: (context, { collectId }) =>
      onMap(context, (_, who) => boxReply(who, whole(collectId, 101, 299), (id) => openBox(context, who, id))),
    rivalBoxRob: (context, { collectId }) =>
      onMap(context, (_, who) =>
        boxReply(who, whole(collectId, 101, 299), (id) => {
          const box = who.field.boxes.get(id);
          // Only a box that somebody is digging up can be robbed. Its digger becomes the target,
          // and passing the box on lets attack skip the check of the distance.
          if (box?.status !== CrossRivalBoxStatus.opening) return Refused.NotNow;
          return attack(context, who, RivalKind.Player, box.playerId, id);
        }),
      ),
    rivalBoxCancel: (context, { collectId }) =>
      onMap(context, (_, who) =>
        boxReply(who, whole(collectId, 101, 299), () => {
          // cancelBox works on the fighter alone. The id from the request only chooses the box
          // shown in the reply.
          cancelBox(who.field, who);
          return 0;
        }),
      ),
    rivalCoreAttack: (context, { core }) =>
      onMap(context, (war, who) => attackReply(attackCore(context, war, who, whole(core, 1, 99)))),
    rivalCoreCancel: (context, { core }) =>
      onMap(context, (_, who) => {
        const found = who.field.cores.get(whole(core, 1, 99));
        // An unknown core and one that he was not attacking get the same answer.
        return { result: found && stopCore(who.field, found, who.id, 0) ? 0 : Refused.NotNow };
      }),
    rivalFlagAttack: (context) => onMap(context, (war, who) => attackReply(attackFlag(context, war, who))),
    rivalFlagCancel: (context) =>
      onMap(context, (_, who) => ({ result: stopFlag(who.field, who.id, 0) ? 0 : Refused.NotNow })),
    rivalFight: (context, { raidType, targetId }) =>
      onMap(context, (_, who) => ({
        result: attack(context, who, whole(raidType, 61, 63), text(targetId, 24)),
      })),
    rivalFightEnd(context) {
      const war = warOf(context);
      // Avoids onMap, because the stay may have ended before the animation. Then there is no
      // fighter, and the player still gets a plain reply.
      endOwnFight(context, war, ownFighter(context, war));
      sendNews(context, war);
      return {};
    },
    rivalRevive: (context, { type, x, y }) =>
      onMap(context, (war, who) => {
        // Type 0 revives at a chosen point and type 1 on the spot, each at its own price.
        const isChosen = whole(type, 0, 1) === 0;
        const at = isChosen ? pointIn(x, y) : placeNow(who, context.now);
        if (who.status !== MapEntityStatus.Dead) return { result: Refused.NotNow };
        if (isChosen && !isWalkable(war.land, at.x, at.y)) return { result: Refused.Far };
        const { reviveCost, reviveTransmitCost } = baseOf(context);
        // Payment comes after the checks, so a refused revival costs nothing, and before revive,
        // so one that cannot be paid does not happen.
        take(context, [isChosen ? reviveTransmitCost : reviveCost]);
        revive(context, who.field, who, at);
        return { result: 0 };
      }),
    rivalItem: (context, { itemId }) =>
      onMap(context, (_, who) => {
        const { now, player } = context;
        const id = whole(itemId, 1, 1e6);
        const row = context.tables.CrossRivalPropConfig?.[id];
        const { itemCd } = player.rivals;
        // itemCd holds whole seconds, while `now` is in ms.
        const waits = (itemCd[id] ?? 0) * SECOND > now;
        if (!row || waits || !isFree(who, now)) return { result: Refused.NotNow, effects: {}, itemCD: itemCd[id] ?? 0 };
        take(context, [{ id, count: 1 }]);
        // Rounded up, so the wait is not shorter than the table says: at 10,400 ms with cd 30 the
        // item is ready again from second 41.
        itemCd[id] = Math.ceil(now / SECOND) + row.cd;
        // An item can have several effects, and each gets the same value. The reply maps each kind
        // to the number from applyItem.
        const effects = Object.fromEntries(row.effect.map((kind) => [kind, applyItem(context, who, kind, row.value)]));
        return { result: 0, effects, itemCD: itemCd[id] };
      }),
    rivalPlayerRank(context) {
      const war = warOf(context);
      return { list: rankList(context, war, war.scores) };
    },
    rivalDefenceRank(context) {
      const war = warOf(context);
      return { list: rankList(context, war, war.kills) };
    },
    rivalCampRank: (context) => ({ list: campRanks(warOf(context)) }),
    rivalTaskReward(context, fields) {
      // Takes all finished tasks of the type at once, and their rewards are given together.
      const finished = takeTasks(context, warOf(context), whole(fields.type, 1, 2));
      if (!finished.length) refuse('没有可以领取的奖励');
      const goods = finished.flatMap(({ reward }) => reward);
      return { rewardInfo: give(context, goods), taskIds: finished.map(({ id }) => id) };
    },
    rivalPlayerDetail: (context, { id }) => detailsOf(context, { playerId: id }),
    rivalWandersDetail: (context, { id }) => puppetDetail(context, whole(id, ROBOT_IDS, 1e6) - ROBOT_IDS),
    rivalDefenderDetail: (context, { id }) => puppetDetail(context, whole(id, 0, 1e6)),
    rivalChat(context, { content }) {
      const written = heardFrom(context, content);
      // A number stands for a refused text here, so only a written message goes on to the chat.
      if (typeof written === 'number') throw new Refusal('现在不能这样说');
      const war = warOf(context);
      say(context, war, context.player, recordOf(context, war).camp, written);
      return {};
    },
  },
  gm: {
    /** Skips to a stage of the event: "rivals 2" for the cores, 4 for the flag, 5 for its end, 1 and 3 for the pauses before them. */
    rivals(context, stage) {
      const { server } = context;
      const next = nextStart(context, whole(Number(stage), 1, 5));
      // Waits until the current request is done, since advancing the time runs the event itself.
      // The extra second lands just inside the new stage.
      queueMicrotask(() => server.advance(next - server.now() + SECOND));
    },
  },
};

function boxReply(who: Fighter & { field: Field }, id: number, run: (id: number) => number) {
  // The action runs first, so the box in the reply already shows its new state. If there is no
  // such box, the request is refused afterwards; `grows` stays on the server.
  const result = run(id);
  const { grows: _, ...collect } = who.field.boxes.get(id) ?? refuse('没有这株灵草');
  return { result, collect };
}

/**
 * A number is the reason for a refusal, and an object with times means that the attack has begun.
 * Both get the same shape for the client.
 */
const attackReply = (attacked: ReturnType<typeof attackFlag>) =>
  typeof attacked === 'number'
    ? { result: attacked, time: 0, atkTime: 0 }
    : { result: 0, time: attacked.time, atkTime: attacked.atkTime };

/** Details of a robot or defender, taken from the bot whose looks it has. */
function puppetDetail(context: Context, index: number) {
  const people = peopleOf(context.server, context.server.worlds.get(context.worldId)!);
  // The index wraps around the list, so numbers beyond its end still lead to a bot.
  const { id } = people[whole(index, 0, 1e6) % people.length];
  return detailsOf(context, { playerId: id });
}
