/*
 * Runs what fighters do on a rival camp's map: digging up boxes and hitting the cores and the
 * flag. A request checks the fighter, stores an action with the time at which it is due, and
 * announces it with `note`. `updateField` later settles the actions that are due, pays scores and
 * restores what was taken or destroyed. Fights cut in through `breakOff`, which pauses a box but
 * drops attacks, and `resumeBox` picks the box up again. Boxes, cores and attackers belong to the
 * map (`Field`), whereas flags and their health belong to the camp in `War`.
 */
import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import {
  boxIndex,
  boxType,
  CrossRivalBoxStatus,
  FULL_HP,
  RivalEffect,
  RivalPlace,
  RivalStage,
} from '../../src/modes/rivals/constants';
import type { FlagAttack } from '../../src/modes/rivals/messages';
import type { WorldContext } from '../core/Context';
import { baseOf } from './event';
import { note, score, watchers } from './news';
import { type Camp, type Core, type Field, type Fighter, newFighter, type War } from './war';
import { isFree, isNear, placeNow, placeOf, Refused } from './whereabouts';

/** Time in ms until an opened box reappears, by type. */
const GROWS: Readonly<Record<number, number>> = { [RivalPlace.Box]: 45_000, [RivalPlace.LargeBox]: 150_000 };
/** Time in ms until a destroyed core returns, and until the flag can be attacked again. */
const [CORE_RESTS, FLAG_RESTS] = [180_000, 300_000];
/** Damage of a hit, and its score. */
const [HIT, FOR_HIT] = [260, 2];
/**
 * Probability of a critical hit, which deals double damage.
 */
const CRITICAL = 0.15;
/**
 * The score stored in a core grows every `GAIN_EVERY` ms up to a maximum. This attracts players to cores that were not
 * attacked for some time.
 */
const [GAIN_EVERY, MOST_SCORE, FIRST_SCORE] = [5000, 300, 60];
/**
 * Score for each fighter who shares in robbing a flag, whatever his damage.
 */
const FOR_FLAG = 80;
/**
 * Factor for the duration of an attack while the haste effect lasts.
 */
const HASTE = 0.6;

/**
 * Takes the type of a box from the map in `Field`, so the two cannot diverge.
 */
type Box = Field['boxes'] extends Map<number, infer B> ? B : never;

/**
 * Replaces the fighter's way with the single point that he has reached by now. Without this he
 * would go on walking while he digs or attacks.
 */
const standStill = (who: Fighter, now: number): void => {
  Object.assign(who, { way: [placeNow(who, now)], since: now });
  delete who.goal;
};

/**
 * Context of a single player, for messages to him. It is undefined if the server has no player
 * with this id, so callers use `?.`.
 */
const player = (context: WorldContext, id: string) => {
  const found = context.server.players.get(id);
  return found && context.of(found);
};

// ---- boxes

function changeBox(field: Field, box: Box, change: Partial<Box>): void {
  Object.assign(box, change);
  // `grows` stays on the server. Everything else about the box is sent, even if only one value has
  // changed.
  const { grows: _, ...shown } = box;
  note(field, { collects: [shown] });
}

/**
 * Finds a box by the fighter's id, whether he is digging or has been interrupted. Boxes that are
 * free or finished have an empty `playerId`.
 */
const boxOf = (field: Field, who: Fighter): Box | undefined =>
  [...field.boxes.values()].find(({ playerId }) => playerId === who.id);

/** Starts to dig up a box. After a fight for it (`isWon`), the distance is not checked. */
export function openBox(context: WorldContext, who: Fighter, id: number, isWon = false): number {
  const { now } = context;
  const { field } = who;
  const box = field?.boxes.get(id);
  // Boxes can be dug up only on the map of another camp, never on one's own.
  if (!field || !box || who.camp === field.camp || !isFree(who, now)) return Refused.NotNow;
  // A box interrupted by a fight still belongs to its digger and counts as taken too.
  if (box.status !== CrossRivalBoxStatus.can) return Refused.Taken;
  if (!isWon && !isNear(context, who, placeOf(context, boxType(id), boxIndex(id)))) return Refused.Far;
  breakOff(context, field, who);
  standStill(who, now);
  // Decided once at the start: the box keeps this value even if the fighter's hiding ends while he
  // digs.
  const isHide = who.hidden > now;
  changeBox(field, box, { status: CrossRivalBoxStatus.opening, playerId: who.id, time: now + box.collectTime, isHide });
  return 0;
}

/**
 * State of a box that anyone may dig up. `changeBox` copies the values, so all boxes can share
 * this object.
 */
const freed = { status: CrossRivalBoxStatus.can, playerId: '', time: 0, isHide: false };

/**
 * Gives the box up for good, unlike `breakOff`, which keeps it for the fighter. Does nothing if he
 * has none.
 */
export function cancelBox(field: Field, who: Fighter): void {
  const box = boxOf(field, who);
  if (box) changeBox(field, box, freed);
}

/** After a fight the winner continues to dig, and the loser's box is free. */
export function resumeBox({ now }: WorldContext, field: Field, who: Fighter): void {
  const box = boxOf(field, who);
  // Only a box that `breakOff` has paused is handled, since only then does `time` hold a remaining
  // duration.
  if (box?.status !== CrossRivalBoxStatus.break) return;
  if (who.hp > 0 && who.status !== MapEntityStatus.Dead)
    changeBox(field, box, { status: CrossRivalBoxStatus.opening, time: now + box.time });
  else changeBox(field, box, freed);
}

function updateBoxes(context: WorldContext, war: War, field: Field): void {
  const { now, tables } = context;
  for (const box of field.boxes.values()) {
    if (box.status === CrossRivalBoxStatus.finish && box.grows <= now) changeBox(field, box, freed);
    // Skips boxes that nobody is digging, that are paused, or that are not due yet.
    if (box.status !== CrossRivalBoxStatus.opening || box.time > now) continue;
    const who = field.fighters.get(box.playerId);
    const type = boxType(box.id);
    // Copied before `changeBox` alters the box in place. If the change is undone, the box is being
    // opened again and a later update can finish it.
    const before = { ...box };
    context.server.stores.ifUndone(box, () => Object.assign(box, before));
    changeBox(field, box, { status: CrossRivalBoxStatus.finish, grows: now + GROWS[type] });
    // Cleared after the message, which still has to name the finder. From here on `boxOf` no
    // longer finds the box for him.
    box.playerId = '';
    // The digger may have left the map. The box is used up all the same, but nobody scores.
    if (!who) continue;
    who.nextAt = now;
    const gained = score(context, war, who, tables.CrossRivalSceneItemConfig?.[type]?.score ?? 0);
    if (!who.isBot) player(context, who.id)?.push('rivalCollected', { type, score: gained });
  }
}

// ---- cores and the flag

/** Interrupts an action because of a fight. It can be resumed afterwards. */
export function breakOff({ now }: WorldContext, field: Field, who: Fighter, subType = 1): void {
  const box = boxOf(field, who);
  // While paused, `time` holds the remaining ms instead of a point in time. A box due at 10,000
  // and interrupted at 7,000 stores 3,000; resumed at 20,000, it is due at 23,000.
  if (box?.status === CrossRivalBoxStatus.opening)
    changeBox(field, box, { status: CrossRivalBoxStatus.break, time: Math.max(0, box.time - now) });
  for (const core of field.cores.values()) stopCore(field, core, who.id, subType);
  stopFlag(field, who.id, subType);
}

/**
 * Ends one fighter's attack and returns whether there was one. In the message, `type` 1 means an
 * end and 0 a start. `subType` tells the cause: 2 after a completed hit, 0 when the core falls, 1
 * by default for an interruption.
 */
export function stopCore(field: Field, core: Core, id: string, subType: number): boolean {
  const attack = core.attackers.get(id);
  if (!attack) return false;
  core.attackers.delete(id);
  note(field, { coreOperates: [{ ...attack, core: core.id, type: 1, subType }] });
  return true;
}

export function stopFlag(field: Field, id: string, subType: number): boolean {
  const attack = field.attackers.get(id);
  if (!attack) return false;
  field.attackers.delete(id);
  note(field, { flagOperates: [{ ...attack, type: 1, subType }] });
  return true;
}

/** Duration of an action in ms, which items can shorten. */
function cycleOf(context: WorldContext, who: Fighter, type: RivalPlace): number {
  const time = 1000 * (context.tables.CrossRivalSceneItemConfig?.[type]?.attTime ?? 8);
  // Effects store the time at which they end. An `attTime` of 8 seconds gives 8000 ms, or 4800 ms
  // with haste; bots never have it.
  const haste = who.isBot ? 0 : (context.server.players.get(who.id)?.rivals.effects[RivalEffect.CoreHaste] ?? 0);
  return haste > context.now ? Math.round(time * HASTE) : time;
}

type Attacked = number | FlagAttack;

/**
 * Starts an attack whose damage `updateCore` deals once `atkTime` has passed. Returns the attack,
 * or a number as the reason for a refusal.
 */
export function attackCore(context: WorldContext, war: War, who: Fighter, id: number): Attacked {
  const { now } = context;
  const { field } = who;
  const core = field?.cores.get(id);
  const isStage = war.moment.stage === RivalStage.Cores;
  if (!field || !core || !isStage || who.camp === field.camp || !isFree(who, now)) return Refused.NotNow;
  if (core.hp <= 0) return Refused.Fallen;
  if (!isNear(context, who, placeOf(context, RivalPlace.Core, id))) return Refused.Far;
  // Attacking abandons a box altogether, so it becomes free for others at once.
  cancelBox(field, who);
  standStill(who, now);
  const atkTime = cycleOf(context, who, RivalPlace.Core);
  const attack = { playerId: who.id, time: now + atkTime, atkTime };
  // Stored by fighter, so a repeated request restarts the wait instead of adding a second attack.
  core.attackers.set(who.id, attack);
  note(field, { coreOperates: [{ ...attack, core: id, type: 0, subType: 0 }] });
  return attack;
}

/**
 * A camp's last flag cannot be attacked, nor can a flag that is still resting after a robbery.
 */
export const isFlagOpen = (war: War, camp: Camp, now: number): boolean =>
  war.moment.stage === RivalStage.Flag && camp.flag > 1 && camp.flagHp > 0 && camp.flagReborn <= now;

/**
 * Works like `attackCore`, but the checks look at the camp in `war`, because the flag's health is
 * kept there and not on the map.
 */
export function attackFlag(context: WorldContext, war: War, who: Fighter): Attacked {
  const { now } = context;
  const { field } = who;
  if (!field || who.camp === field.camp || !isFree(who, now)) return Refused.NotNow;
  if (!isFlagOpen(war, war.camps[field.camp], now)) return Refused.Fallen;
  if (!isNear(context, who, placeOf(context, RivalPlace.Flag, 1))) return Refused.Far;
  cancelBox(field, who);
  standStill(who, now);
  const atkTime = cycleOf(context, who, RivalPlace.Flag);
  const attack = { playerId: who.id, time: now + atkTime, atkTime };
  field.attackers.set(who.id, attack);
  note(field, { flagOperates: [{ ...attack, type: 0, subType: 0 }] });
  return attack;
}

/** Damage of a hit, reduced by the core's free defenders. */
function hitBy(context: WorldContext, who: Fighter, core?: Core): { damage: number; isCrit: boolean } {
  // While this effect lasts, defenders do not weaken the hit.
  const pierce = who.isBot ? 0 : (context.server.players.get(who.id)?.rivals.effects[RivalEffect.Pierce] ?? 0);
  // A defender protects only if he has health left and is not in a fight himself. The flag is hit
  // without `core`, so nothing weakens those hits.
  const free = pierce > context.now ? 0 : (core?.defenders.filter((one) => one.bloodPer && !one.targetId).length ?? 0);
  const isCrit = context.random() < CRITICAL;
  // If one defender takes off a tenth of `FULL_HP`, two free ones leave a factor of 0.8.
  const weakened = 1 - (free * baseOf(context).coreDefenderReduce) / FULL_HP;
  // Damage varies by a tenth either way: 234 to 286 without defenders, or 468 to 572 if critical.
  return { damage: Math.round(HIT * (0.9 + 0.2 * context.random()) * weakened * (isCrit ? 2 : 1)), isCrit };
}

/** Begins a bot's next hit. Returns false for players, because their clients request each hit. */
function again(attack: FlagAttack, who: Fighter, now: number): boolean {
  // A bot's attack stays in the map with a new due time, using the duration from its start.
  if (who.isBot) attack.time = now + attack.atkTime;
  return who.isBot;
}

/** Restores a destroyed core after its rest, or adds its score and the damage of its attackers. */
function updateCore(context: WorldContext, war: War, field: Field, core: Core): void {
  const { now } = context;
  const tell = (): void => {
    const { id, hp, score, rebornTime } = core;
    note(field, { cores: [{ id, hp, score, rebornTime }] });
  };
  // No health means destroyed. Until its rest is over, the core neither gains score nor takes
  // hits.
  if (!core.hp) {
    if (core.rebornTime > now) return;
    Object.assign(core, { hp: baseOf(context).initialCoreBlood, rebornTime: 0, score: FIRST_SCORE });
    // The defenders return at full health together with their core.
    for (const one of core.defenders) Object.assign(one, { bloodPer: FULL_HP, reborn: 0 });
    tell();
    tellBuff(context, field);
    return;
  }
  let isChanged = false;
  // Adds a point when a multiple of 5 seconds lies between two updates: from 14,000 to 15,000 ms
  // it does, from 15,000 to 16,000 it does not. `war.tickedAt` must still hold the time of the
  // previous update here, or the score would never grow. From 60 to the maximum of 300 takes 20
  // minutes.
  if (Math.floor(now / GAIN_EVERY) !== Math.floor(war.tickedAt / GAIN_EVERY) && core.score < MOST_SCORE) {
    core.score++;
    // Growth alone is announced at every tenth point. Values in between go out only with another
    // change, such as a hit.
    isChanged = core.score % 10 === 0;
  }
  for (const [id, attack] of core.attackers) {
    const who = field.fighters.get(id);
    // Once a hit has destroyed the core, other attacks due in the same update deal nothing and
    // earn no score.
    if (attack.time > now || !who || !core.hp) continue;
    const { damage, isCrit } = hitBy(context, who, core);
    core.hp = Math.max(0, core.hp - damage);
    // Summed up by fighter until the core falls, to decide who gets its stored score.
    core.damage.set(id, (core.damage.get(id) ?? 0) + damage);
    const addScore = score(context, war, who, FOR_HIT);
    if (!who.isBot) player(context, id)?.push('rivalCoreDamage', { damage, addScore, isCrit });
    isChanged = true;
    // After the final hit no new one begins; `breakCore` ends all attacks together.
    if (!core.hp) continue;
    if (again(attack, who, now)) note(field, { coreOperates: [{ ...attack, core: core.id, type: 0, subType: 0 }] });
    else stopCore(field, core, id, 2);
  }
  // Runs once for each destruction, because a core without health has already returned above.
  if (!core.hp) breakCore(context, war, field, core);
  // Comes after `breakCore`, so the message includes the time of the core's return.
  if (isChanged) tell();
}

/** Fighters who share the score of a core or flag, most damage first. Players who have lost the line can still return to the map. */
function conquerors({ server, now }: WorldContext, field: Field, damage: ReadonlyMap<string, number>) {
  // Rebuilds a fighter for a player who is no longer on the map but whose place on this very map
  // and line is still reserved. The result serves for scoring and is not added to the map.
  const absent = (id: string): Fighter | undefined => {
    const player = server.players.get(id);
    const stay = player?.rivals.stay;
    if (stay?.camp !== field.camp || stay.line !== field.line || stay.until <= now) return undefined;
    const { name, level, power, rivals } = player!;
    return newFighter({ id, name, level, power, camp: rivals.camp, isBot: false });
  };
  return [...damage]
    .sort(([, a], [, b]) => b - a)
    .flatMap(([id, damage]) => {
      const who = field.fighters.get(id) ?? absent(id);
      // Drops those who are gone for good, so the next in order moves up and can take first place.
      return who ? [{ who, damage }] : [];
    });
}

/** Destroys a core. The fighter with the most damage gets its score, the others half of it. */
function breakCore(context: WorldContext, war: War, field: Field, core: Core): void {
  // A copy, because the original is cleared below and undoing needs each fighter's share.
  const damage = new Map(core.damage);
  // The next hit breaks it again.
  context.server.stores.ifUndone(core, () => Object.assign(core, { hp: 1, rebornTime: 0, damage }));
  core.rebornTime = context.now + CORE_RESTS;
  for (const id of [...core.attackers.keys()]) stopCore(field, core, id, 0);
  for (const [place, { who }] of conquerors(context, field, core.damage).entries()) {
    who.nextAt = context.now;
    // A stored score of 61 gives 61 to the first and 31 to each of the others, before `score`
    // applies it.
    const addScore = score(context, war, who, Math.round(core.score / (place ? 2 : 1)));
    if (!who.isBot) player(context, who.id)?.push('rivalCoreScore', { assist: place ? 1 : 0, addScore });
  }
  core.damage.clear();
  war.events.push({ kind: 'core', camp: field.camp });
  tellBuff(context, field);
}

/** Buff level of a camp: the number of its standing cores. */
export const buffOf = (field: Field): number => [...field.cores.values()].filter(({ hp }) => hp > 0).length;

const tellBuff = (context: WorldContext, field: Field): void =>
  context.tell(watchers(context, field), 'rivalCampBuff', { buffLv: buffOf(field) });

/**
 * Renames the camp's values to those that the messages about the flag use.
 */
export const flagInfo = ({ flagHp: hp, flag: count, flagReborn: rebornTime }: Camp) => ({ hp, count, rebornTime });

function updateFlag(context: WorldContext, war: War, field: Field): void {
  const { now } = context;
  const camp = war.camps[field.camp];
  // A flag without health gets it back when its rest is over, before the hits of this update are
  // dealt.
  if (!camp.flagHp && camp.flagReborn <= now) {
    camp.flagHp = baseOf(context).initialFlagBlood;
    note(field, { flagUpdate: flagInfo(camp) });
  }
  let isHit = false;
  for (const [id, attack] of field.attackers) {
    const who = field.fighters.get(id);
    if (attack.time > now || !who || !camp.flagHp) continue;
    const { damage, isCrit } = hitBy(context, who);
    camp.flagHp = Math.max(0, camp.flagHp - damage);
    field.damage.set(id, (field.damage.get(id) ?? 0) + damage);
    if (!who.isBot) player(context, id)?.push('rivalFlagDamage', { damage, isCrit });
    isHit = true;
    // The final hit leaves its attack in place, as `robFlag` ends all of them.
    if (!camp.flagHp) continue;
    if (again(attack, who, now)) note(field, { flagOperates: [{ ...attack, type: 0, subType: 0 }] });
    else stopFlag(field, id, 2);
  }
  // Comes before the message, which then shows the reduced number of flags and the end of the
  // rest.
  if (isHit && !camp.flagHp) robFlag(context, war, field, camp);
  if (isHit) note(field, { flagUpdate: flagInfo(camp) });
}

/** Moves some flags to the camp that has dealt the most damage. */
function robFlag(context: WorldContext, war: War, field: Field, camp: Camp): void {
  const { now } = context;
  camp.flagReborn = now + FLAG_RESTS;
  for (const id of [...field.attackers.keys()]) stopFlag(field, id, 0);
  const byCamp = new Map<number, number>();
  for (const { who, damage } of conquerors(context, field, field.damage)) {
    who.nextAt = now;
    // Adds up damage by camp, so several weaker fighters of one camp can beat the strongest single
    // one.
    byCamp.set(who.camp, (byCamp.get(who.camp) ?? 0) + damage);
    const gained = score(context, war, who, FOR_FLAG);
    if (!who.isBot) player(context, who.id)?.push('rivalCollected', { type: RivalPlace.Flag, score: gained });
  }
  field.damage.clear();
  const [robber] = [...byCamp].sort(([, a], [, b]) => b - a)[0] ?? [];
  // If nobody who dealt damage can be found any more, no flags move, but the rest has begun
  // anyway.
  if (!robber) return;
  // At least one flag moves. With a rate of a fifth, 7 flags lose 1 (1.4 rounded down), and 3 also
  // lose 1 although 0.6 rounds down to 0.
  const flag = Math.max(1, Math.floor((camp.flag * baseOf(context).flagRobRate) / FULL_HP));
  camp.flag -= flag;
  war.camps[robber].flag += flag;
  war.events.push({ kind: 'flag', camp: camp.camp, by: robber, count: flag });
  // Tells every member of the robbed camp who is playing, not just those watching this map.
  const victims = context.playing.filter(({ rivals }) => rivals?.camp === camp.camp);
  context.tell(victims, 'rivalFlagRobbed', { camp: robber, flag });
}

/** Updates the boxes, cores and flag of a map, once per second. */
export function updateField(context: WorldContext, war: War, field: Field): void {
  // Boxes are updated in every stage, cores and the flag only in their own.
  updateBoxes(context, war, field);
  if (war.moment.stage === RivalStage.Cores)
    for (const core of field.cores.values()) updateCore(context, war, field, core);
  if (war.moment.stage === RivalStage.Flag) updateFlag(context, war, field);
}
