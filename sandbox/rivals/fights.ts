/*
 * Decides and settles fights between fighters, robots and core defenders on one map. attack checks
 * a request and hands a duel to begin, which stops the fighters and lets decide fix the outcome at
 * once. The result then waits in field.duels while the animation runs, and health, score and death
 * change only when endDuel settles it. That happens through endOwnFight when a player is done
 * watching, or through watchFights when the duel's time is up. watchFights also brings back fallen
 * fighters, robots and defenders after their delays.
 */
import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import { Attr } from '../../src/battle/record/types';
import { boxIndex, boxType, FULL_HP, RivalEffect, RivalKind, RivalPlace } from '../../src/modes/rivals/constants';
import { distance } from '../../src/modes/rivals/scene/ways';
import { anybody, peopleOf } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import { fightBetween } from '../fights';
import { playerSide, robotSide, type Side } from '../fights/contenders';
import { give } from '../items/counts';
import { breakOff, buffOf, openBox, resumeBox } from './actions';
import { baseOf } from './event';
import { note, score, sinOf, watchers } from './news';
import { MERIT } from './record';
import type { Core, Duel, Field, Fighter, Robot, War } from './war';
import { isFree, isNear, placeNow, placeOf, Refused } from './whereabouts';

/** Times in ms: minimum duration of a fight between bots, respawn delay, protection afterwards. */
const [SHORTEST, REBORN, PROTECTED] = [5000, 30_000, 6000];
/** Respawn delay of bots in ms. It is shorter, so that fewer bodies lie on the map. */
const BOTS_REBORN = 12_000;
/** Average time in ms for which bots leave a player alone after a fight. */
const CALM = 80_000;
/** Time in ms until defeated robots and defenders return. */
const [ROBOT_RESTS, DEFENDER_RESTS] = [60_000, 120_000];
/** Strength of robots and defenders in relation to their attacker. */
const STRENGTH = { [RivalKind.Robot]: 0.55, [RivalKind.Defender]: 0.75 };
/**
 * Points for a victory on a rival map. FOR_SIN is multiplied by the loser's sin level and
 * FOR_STREAK by the winner's, while FOR_HELP goes to each ally beside the winner. Beating a player
 * of sin level 1 at own sin level 2 passes 12 + 4 + 4 = 20 points to score.
 */
const [FOR_ROBOT, FOR_DEFENDER, FOR_PERSON, FOR_SIN, FOR_STREAK, FOR_HELP] = [6, 8, 12, 4, 2, 3];
/** Distance in px from a collector at which a robber appears. */
const ROBS_FROM = 130;
/** Allies within this distance in px share a victory. */
const BESIDE = 350;
/** HP lost by an explosion. */
const BLAST = 5000;
/**
 * Factors on attack: while Fury is active, for REBORN ms after it has run out, and for a fighter
 * on the map of his own camp.
 */
const [FURY, TIRED_OUT, AT_HOME] = [1.3, 0.8, 1.1];
/** Additional strength at home while at least this number of cores stands. */
const [UNITED, ENOUGH_CORES] = [1.05, 3];
/** Merit for a victory at home, a limited number of times per day. */
const [DEFENCE_MERIT, PAID_DEFENCES] = [3, 20];

/**
 * Only fighters walk, so the path field `way` tells them from robots and defenders.
 */
const isPerson = (target: Duel['target']): target is Fighter => 'way' in target;

/** Strength factor from active effects and the home map. */
function zeal(context: WorldContext, field: Field, who: Fighter): number {
  // Factors multiply: a defender of the home map gets 1.1 * 1.05 = 1.155 once buffOf reaches
  // ENOUGH_CORES, and just 1.1 below that.
  const united = buffOf(field) >= ENOUGH_CORES ? UNITED : 1;
  const home = who.camp === field.camp ? AT_HOME * united : 1;
  if (who.isBot) return home;
  // The effect stores its end time, and 0 means that there is none. A negative `since` is
  // therefore still active, the next 30 seconds weaken the player, and the check of `fury` itself
  // keeps 0 from counting as an effect that ran out.
  const fury = context.server.players.get(who.id)?.rivals.effects[RivalEffect.Fury] ?? 0;
  const since = context.now - fury;
  return home * (since < 0 ? FURY : fury && since < REBORN ? TIRED_OUT : 1);
}

/**
 * Brings the health from the map into the battle: a fighter at half of FULL_HP starts with half of
 * his Hp attribute. The minimum of 1 keeps him from entering the fight already dead. The entity
 * keeps its full maxHp, which decide later needs to convert the result back.
 */
function sideOf(context: WorldContext, who: Fighter, pos: number): Side {
  const { contender, entity } = playerSide(context.of(anybody(context.server, who.id)!), pos);
  const hp = Math.max(1, Math.round((contender.attrs[Attr.Hp] * who.hp) / FULL_HP));
  return { contender: { ...contender, hp }, entity };
}

/**
 * Returns a copy, because decide still needs the unchanged side of the attacker to build a robot
 * or defender from it.
 */
function withAttack({ contender, entity }: Side, factor: number): Side {
  const attack = Math.round((contender.attrs[Attr.Attack] ?? 1) * factor);
  return { contender: { ...contender, attrs: { ...contender.attrs, [Attr.Attack]: attack } }, entity };
}

/**
 * Fighter data of a robot or defender: the looks of a bot, with a strength that depends on the attacker's own one, without his
 * active effects.
 */
function puppetSide(
  context: WorldContext,
  own: Side,
  kind: RivalKind.Robot | RivalKind.Defender,
  target: Robot | Core['defenders'][number],
): Side {
  // The looks come from the bot of the same name. If none has that name, the avatar number wraps
  // around the list, so a target gets a model as long as the list has entries.
  const people = peopleOf(context.server, context.server.worlds.get(context.worldId)!);
  const model = people.find(({ name }) => name === target.name) ?? people[target.avatar % people.length];
  const { entity } = playerSide(context.of(model.record), -1);
  // `share` includes the target's present health and `most` does not. A robot at half health
  // facing an attacker with 1000 maxHp starts with 275 of 550 HP, so its bar begins half empty.
  const share = (STRENGTH[kind] * target.bloodPer) / FULL_HP;
  const most = Math.round((own.entity.maxHp ?? 1) * STRENGTH[kind]);
  const hp = Math.max(1, Math.round((own.entity.maxHp ?? 1) * share));
  const attrs = Object.fromEntries(
    Object.entries(own.contender.attrs).map(([id, value]) => [id, Math.round((value ?? 0) * STRENGTH[kind])]),
  );
  // The entity of the model is overlaid with the target's own name, and its parts are emptied, so
  // only the looks of the bot remain.
  const named = { name: target.name, dbid: '' };
  return {
    contender: { ...robotSide(context, { robotAttrs: attrs }, -1, entity.id)!.contender, hp },
    entity: {
      ...entity,
      maxHp: most,
      vars: { [Attr.Hp]: hp },
      parts: {},
      partValues: {},
      showInfo: { ...entity.showInfo, ...named, playerInfo: { name: target.name, level: 40 } },
    },
  };
}

/** Decides a fight. If a player takes part, it is simulated and shown to him. */
function decide(context: WorldContext, field: Field, duel: Duel): void {
  // Fills in isWon, left and until of the duel and leaves the fighters themselves untouched;
  // endDuel applies the values later. `left` holds the remaining health of attacker and target on
  // the FULL_HP scale.
  const { attacker, target, kind } = duel;
  // Only real players count here. Without one, the short calculation at the end replaces the
  // simulation.
  const shown = [attacker, target].filter((one): one is Fighter => isPerson(one) && !one.isBot);
  if (shown.length) {
    // puppetSide gets `plain`, not `own`. Otherwise Fury or the home bonus of the attacker would
    // strengthen his opponent as well.
    const plain = sideOf(context, attacker, 1);
    const own = withAttack(plain, zeal(context, field, attacker));
    const other = isPerson(target)
      ? withAttack(sideOf(context, target, -1), zeal(context, field, target))
      : puppetSide(context, plain, kind as RivalKind.Robot, target);
    const record = fightBetween(context, kind, own, other, true);
    // Converts the HP left in the simulation to the FULL_HP scale: 300 of 1200 becomes a quarter
    // of FULL_HP. A missing entry counts as 0, and a maxHp of 0 is replaced to avoid a division by
    // zero.
    const shareOf = (side: Side, pos: number): number =>
      Math.min(FULL_HP, Math.round(((record.left?.[pos] ?? 0) / (side.entity.maxHp || 1)) * FULL_HP));
    duel.isWon = !!record.win;
    duel.left = [shareOf(own, 1), shareOf(other, -1)];
    // Five seconds more than the client's automatic closing time, so the tick settles the duel if
    // the player does not report the end himself.
    duel.until = context.now + 1000 * (baseOf(context).autoCloseBattle + 5);
    for (const { id } of shown)
      context.of(context.server.players.get(id)!).push('rivalFight', { fightInfo: { fightResult: record } });
    return;
  }
  // Strength of a bot falls with its health, but only to 30 percent. A robot or defender counts as
  // 60 percent of the attacker's power, whatever its own health is.
  const strength = (one: Duel['target']): number =>
    isPerson(one) ? one.power * zeal(context, field, one) * (0.3 + (0.7 * one.hp) / FULL_HP) : attacker.power * 0.6;
  // Squaring widens the gap between the sides. A healthy attacker of power 100 with factor 1 meets
  // a robot as 100 against 60 and wins with a chance of 10000 / 13600, about 74 percent.
  const [a, b] = [strength(attacker) ** 2, strength(target) ** 2];
  duel.isWon = context.random() < a / (a + b);
  // The winner keeps a part of the health with which he began.
  const rest = 0.2 + 0.6 * context.random() * (Math.max(a, b) / (a + b));
  // Both sides get the same share, from 20 to below 80 percent of their health. The value of the
  // loser does not last, since endDuel sets him to 0 afterwards.
  const health = isPerson(target) ? target.hp : target.bloodPer;
  duel.left = [Math.round(attacker.hp * rest), Math.round(health * rest)];
  // Lasts from 5 to just under 9 seconds, so that fights between bots take visible time on the map
  // too.
  duel.until = context.now + SHORTEST + Math.floor(4000 * context.random());
}

export function tellStatus(context: WorldContext, field: Field, who: Fighter): void {
  const { id, status, targetId, protect } = who;
  context.tell(watchers(context, field), 'rivalStatus', {
    id,
    status: status as 0 | 1 | 2,
    targetId,
    protectTime: protect,
  });
}

/**
 * Expects that attack has already checked both sides. It takes them out of whatever they were
 * doing, fixes the result and then announces the fight.
 */
function begin(context: WorldContext, field: Field, duel: Duel): void {
  const { attacker, target, core } = duel;
  const persons = [attacker, ...(isPerson(target) ? [target] : [])];
  for (const who of persons) {
    // The path shrinks to the present point, so both stand still during the fight. Whoever fights
    // also gives up his stealth and his protection, the attacker included.
    Object.assign(who, { way: [placeNow(who, context.now)], since: context.now, hidden: 0, protect: 0 });
    delete who.goal;
    breakOff(context, field, who);
  }
  // The result is fixed before anything is announced. From here until endDuel the new health is
  // known only to the duel.
  decide(context, field, duel);
  field.duels.add(duel);
  const idOf = isPerson(target)
    ? target.id
    : core
      ? defenderIn(core, target as Core['defenders'][number])
      : String((target as Robot).id);
  for (const who of persons) {
    who.status = MapEntityStatus.Battle;
    who.targetId = who === attacker ? idOf : attacker.id;
    // Stealth is kept twice, as `hidden` on the fighter and as an effect of the player, so both
    // have to be cleared.
    if (!who.isBot) context.of(context.server.players.get(who.id)!).player.rivals.effects[RivalEffect.Stealth] = 0;
  }
  if (!isPerson(target)) {
    // A set targetId marks a robot or defender as busy, and attack refuses further attackers until
    // endDuel clears it.
    target.targetId = attacker.id;
    tellPuppet(field, duel);
  }
  for (const who of [...persons].reverse()) tellStatus(context, field, who);
}

/**
 * The id joins core and position: the third defender of core 2 is "202". attack takes it apart
 * again by dividing by 100, so a defender must keep his place in the array.
 */
const defenderIn = (core: Core, one: Core['defenders'][number]): string =>
  String(100 * core.id + core.defenders.indexOf(one));

/**
 * Unlike the status of fighters, this goes through note into the news of the field and is not told
 * at once.
 */
function tellPuppet(field: Field, { target, core }: Pick<Duel, 'target' | 'core'>): void {
  if (isPerson(target)) return;
  const { bloodPer, targetId } = target;
  if (core)
    note(field, { defenders: [{ id: defenderIn(core, target as Core['defenders'][number]), bloodPer, targetId }] });
  else note(field, { wanders: [{ id: (target as Robot).id, bloodPer, targetId }] });
}

/** Starts a fight on the map, or returns the reason against it. */
export function attack(context: WorldContext, attacker: Fighter, kind: number, targetId: string, box?: number): number {
  const { now } = context;
  const { field } = attacker;
  // A fighter who is outside a map, or not free, cannot start a fight of any kind.
  if (!field || !isFree(attacker, now)) return Refused.NotNow;
  const duel = { attacker, isWon: false, left: [0, 0] as [number, number], until: 0, box };
  if (kind === RivalKind.Player) {
    const target = field.fighters.get(targetId);
    // Own allies and fighters who are still hidden cannot be chosen, and the answer does not
    // reveal that a hidden one is there.
    if (!target || target.camp === attacker.camp || target.hidden > now) return Refused.NotNow;
    // Stands before the check of isFree so that a fighting target is answered with Busy and not
    // with the general NotNow.
    if (target.status === MapEntityStatus.Battle) return Refused.Busy;
    if (!isFree(target, now) || target.protect > now) return Refused.NotNow;
    const [own, there] = [placeNow(attacker, now), placeNow(target, now)];
    // Either of the two checks is enough: the attacker near the target's place, or the target near
    // the attacker's.
    if (!box && !isNear(context, attacker, there) && !isNear(context, target, own)) return Refused.Far;
    // A player digging up a box can be attacked from any distance. The attacker appears between him and the box.
    if (box && distance(own, there) > baseOf(context).interactiveDistance) {
      const herbs = placeOf(context, boxType(box), boxIndex(box));
      // Share of the way from the digger to the herbs: at 260 px it is 130 / 260 = 0.5, so the
      // attacker lands halfway. The minimum of 1 avoids dividing by zero when the digger stands
      // exactly on the spot.
      const share = ROBS_FROM / Math.max(1, distance(there, herbs));
      const between = (key: 'x' | 'y') => Math.round(there[key] + share * (herbs[key] - there[key]));
      const at = { x: between('x'), y: between('y') };
      // Must happen before begin, which takes the place of the fight from the attacker's path.
      Object.assign(attacker, { way: [at], since: now });
      context.tell(watchers(context, field), 'rivalFlew', { id: attacker.id, ...at });
    }
    begin(context, field, { ...duel, kind, target });
    return 0;
  }
  const id = Number(targetId);
  if (kind === RivalKind.Robot) {
    const target = field.robots.get(id);
    // Covers an unknown id as well as a robot that is defeated and has not returned yet.
    if (!target?.bloodPer) return Refused.NotNow;
    if (target.targetId) return Refused.Busy;
    if (!isNear(context, attacker, placeOf(context, RivalPlace.Robot, id % 1000))) return Refused.Far;
    begin(context, field, { ...duel, kind, target });
    return 0;
  }
  // Takes the id from defenderIn apart: 202 gives core 2 and index 2. Text that is no number finds
  // no core and ends in NotNow.
  const core = field.cores.get(Math.floor(id / 100));
  const target = core?.defenders[id % 100];
  // Other values of `kind` end here too. Defenders can only be attacked by foreign camps.
  if (kind !== RivalKind.Defender || !core || !target?.bloodPer || attacker.camp === field.camp) return Refused.NotNow;
  if (core.hp <= 0) return Refused.Fallen;
  if (target.targetId) return Refused.Busy;
  if (!isNear(context, attacker, placeOf(context, RivalPlace.Core, core.id))) return Refused.Far;
  begin(context, field, { ...duel, kind, target, core });
  return 0;
}

/**
 * Puts the loser on the ground until `reborn`. `winner` is undefined if a robot or defender has
 * won; then there is nobody to name as target or to hurt with an explosion.
 */
function fall(context: WorldContext, field: Field, loser: Fighter, winner: Fighter | undefined): void {
  const { now } = context;
  Object.assign(loser, {
    hp: 0,
    status: MapEntityStatus.Dead,
    targetId: winner?.id ?? '',
    streak: 0,
    reborn: now + (loser.isBot ? BOTS_REBORN : REBORN),
  });
  // Each death uses up one charge. The blast can take the winner down to 1 but does not kill him,
  // so a fight has no second loser.
  if (loser.explode > 0) {
    loser.explode--;
    if (winner) winner.hp = Math.max(1, winner.hp - BLAST);
  }
  tellHp(context, field, loser);
  tellStatus(context, field, loser);
  if (loser.isBot) return;
  const { player, push } = context.of(context.server.players.get(loser.id)!);
  // The fighter's counter is the one that was reduced, so it is copied back to the player's
  // effects, from which applyItem continues to count.
  player.rivals.effects[RivalEffect.Explode] = loser.explode;
  push('rivalReborn', { rebornTime: loser.reborn });
}

export function tellHp(context: WorldContext, field: Field, { id, hp }: Fighter): void {
  context.tell(watchers(context, field), 'rivalHp', { id, bloodper: hp, type: 0 });
}

/** Rewards of a victory: score on a rival map, merit on the home map. */
function win(context: WorldContext, war: War, field: Field, winner: Fighter, duel: Duel, sin: number) {
  const isAway = winner.camp !== field.camp;
  // The sin level is compared around the increase of the streak, so the others are told only when
  // it really changes.
  const before = sinOf(winner);
  winner.streak++;
  const sinLv = sinOf(winner);
  if (sinLv !== before) context.tell(watchers(context, field), 'rivalSin', { id: winner.id, sinLv });
  const points = { [RivalKind.Robot]: FOR_ROBOT, [RivalKind.Defender]: FOR_DEFENDER, [RivalKind.Player]: FOR_PERSON };
  const scoreInc = isAway ? score(context, war, winner, points[duel.kind] + FOR_SIN * sin + FOR_STREAK * sinLv) : 0;
  if (isAway) help(context, war, field, winner, duel);
  // Whoever was attacked and won counts as defender. This feeds war.kills, from which the defence
  // ranking is made, and includes bots.
  const isDefence = duel.target === winner;
  if (isDefence) war.kills[winner.id] = (war.kills[winner.id] ?? 0) + 1;
  if (winner.isBot) return { scoreInc, rewards: [] };
  const own = context.of(context.server.players.get(winner.id)!);
  const { rivals } = own.player;
  rivals.progress[3] = (rivals.progress[3] ?? 0) + 1;
  if (rivals.stay) {
    rivals.stay.kills++;
    rivals.stay.streak = Math.max(rivals.stay.streak, winner.streak);
    const { extraStayTrigger, extraStayTime } = baseOf(context);
    // The exact comparison grants the extra time once per stay, at the victory that reaches the
    // trigger. It cannot extend the stay beyond the end of the stage.
    if (isAway && rivals.stay.kills === extraStayTrigger)
      rivals.stay.until = Math.min(war.moment.until, rivals.stay.until + 1000 * extraStayTime);
  }
  // Merit is paid only for victories over players at home. `defences` counts the paid ones, so the
  // twentieth is the last until newDay resets it.
  const isPaid = !isAway && duel.kind === RivalKind.Player && rivals.defences < PAID_DEFENCES;
  const rewards = isPaid ? [{ id: MERIT, count: DEFENCE_MERIT }] : [];
  if (isPaid) {
    rivals.defences++;
    give(own, rewards);
  }
  return { scoreInc, rewards };
}

/** Gives allies near the winner a share of the score. */
function help(context: WorldContext, war: War, field: Field, winner: Fighter, { kind, target }: Duel): void {
  const at = placeNow(winner, context.now);
  for (const { id } of watchers(context, field)) {
    const ally = field.fighters.get(id)!;
    // Skips the winner himself, other camps and allies lying on the ground.
    if (ally === winner || ally.camp !== winner.camp || ally.hp <= 0) continue;
    if (distance(placeNow(ally, context.now), at) > BESIDE) continue;
    const addScore = score(context, war, ally, FOR_HELP);
    context.of(context.server.players.get(id)!).push('rivalAssist', { name: target.name, raidType: kind, addScore });
  }
}

/** Ends a fight: the winner goes on, and the loser lies on the ground. */
export function endDuel(context: WorldContext, war: War, field: Field, duel: Duel): void {
  // A duel can be ended by the player's request and by the tick. Whoever comes second finds it
  // gone from the set and changes nothing, so no victory is counted twice.
  if (!field.duels.delete(duel)) return;
  // Puts the duel back if the surrounding change is undone, so that it can be settled again.
  context.server.stores.ifUndone(duel, () => field.duels.add(duel));
  const { attacker, target, kind, isWon, left, core } = duel;
  const { now } = context;
  const person = isPerson(target) ? target : undefined;
  // Either may be undefined, because robots and defenders are no fighters: a beaten robot leaves
  // no loser, and a victorious one no winner.
  const [winner, loser] = isWon ? [attacker, person] : [person, attacker];
  // Read first, because fall resets the loser's streak and win needs the level he had during the
  // fight.
  const sin = loser ? sinOf(loser) : 0;
  // Both get at least 1 here, so a winner whose share was rounded to 0 still stands. For the
  // loser, fall sets 0 right after.
  attacker.hp = Math.max(1, left[0]);
  if (person) person.hp = Math.max(1, left[1]);
  for (const one of [attacker, person]) if (one) one.hurtAt = now;
  // Bots leave the player alone for a while.
  for (const one of [attacker, person]) if (one && !one.isBot) one.calm = now + CALM * (0.5 + context.random());
  if (!isPerson(target)) {
    // A survivor keeps at least 1, because bloodPer 0 means defeated here. Clearing targetId lets
    // others attack it again.
    Object.assign(target, {
      bloodPer: isWon ? 0 : Math.max(1, left[1]),
      targetId: '',
      reborn: isWon ? now + (core ? DEFENDER_RESTS : ROBOT_RESTS) : 0,
    });
    tellPuppet(field, duel);
  }
  // The order matters: win raises the streak, fall may take health from the winner by an
  // explosion, and only then is his health told, so that the message has the final value.
  const gain = winner ? win(context, war, field, winner, duel, sin) : { scoreInc: 0, rewards: [] };
  if (loser) fall(context, field, loser, winner);
  if (winner) {
    Object.assign(winner, { status: MapEntityStatus.None, targetId: '' });
    tellHp(context, field, winner);
    tellStatus(context, field, winner);
  }
  for (const one of [attacker, person]) {
    if (!one || one.isBot) continue;
    const other = one === attacker ? target : attacker;
    context.of(context.server.players.get(one.id)!).push('rivalFightEnd', {
      enemyName: other.name,
      raidType: kind,
      isWin: one === winner ? 1 : 0,
      rewards: one === winner ? gain.rewards : [],
      scoreInc: one === winner ? gain.scoreInc : 0,
      attacker: one === attacker ? 1 : 0,
    });
  }
  if (loser) resumeBox(context, field, loser);
  if (winner) resumeBox(context, field, winner);
  // A won robbery goes straight on to the box: the attacker opens it himself, unless he is on the
  // map of his own camp.
  if (duel.box && isWon && attacker.camp !== field.camp) openBox(context, attacker, duel.box, true);
}

export const duelOf = (field: Field, who: Fighter): Duel | undefined =>
  [...field.duels].find(({ attacker, target }) => attacker === who || target === who);

/** Ends fights whose animation is over, and revives defeated fighters after their delay. */
export function watchFights(
  context: WorldContext,
  war: War,
  field: Field,
  doorOf: (who: Fighter) => { x: number; y: number },
): void {
  const { now } = context;
  // Works on a copy, because endDuel removes duels from the set during the loop.
  for (const duel of [...field.duels]) if (duel.until <= now) endDuel(context, war, field, duel);
  for (const who of field.fighters.values())
    if (who.status === MapEntityStatus.Dead && who.reborn <= now) revive(context, field, who, doorOf(who));
  // Robots return with full health, all in one note per call. The time of their return is kept on
  // the server and removed from the message.
  const back = [...field.robots.values()].filter(({ bloodPer, reborn }) => !bloodPer && reborn <= now);
  for (const robot of back) Object.assign(robot, { bloodPer: FULL_HP, reborn: 0 });
  if (back.length) note(field, { addWanders: back.map(({ reborn: _, ...robot }) => robot) });
  // Defenders return only while their core stands. Those of a fallen core stay down, even if their
  // own delay is long over.
  for (const core of field.cores.values())
    for (const one of core.defenders)
      if (!one.bloodPer && one.reborn <= now && core.hp > 0) {
        Object.assign(one, { bloodPer: FULL_HP, reborn: 0 });
        tellPuppet(field, { target: one, core });
      }
}

/**
 * Brings a fighter back with full health at the given point. It checks neither status nor cost, so
 * the callers do: watchFights waits for the delay, and rivalRevive takes payment.
 */
export function revive(context: WorldContext, field: Field, who: Fighter, at: { x: number; y: number }): void {
  const { now } = context;
  Object.assign(who, { hp: FULL_HP, status: MapEntityStatus.None, targetId: '', reborn: 0, protect: now + PROTECTED });
  Object.assign(who, { way: [{ x: at.x, y: at.y }], since: now, nextAt: now + 2000 });
  context.tell(watchers(context, field), 'rivalFlew', { id: who.id, ...who.way[0] });
  tellHp(context, field, who);
  tellStatus(context, field, who);
}

/** Ends the player's fight after he has seen its animation. */
export function endOwnFight(context: Context, war: War, who: Fighter | undefined): void {
  // Without a fighter, a map or a running duel nothing happens, so a late or repeated report does
  // no harm.
  const duel = who?.field && duelOf(who.field, who);
  if (duel) endDuel(context, war, who!.field!, duel);
}
