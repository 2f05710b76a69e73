/*
 * Handles requests for a duel between two people in the dungeon, one of whom may be a bot.
 * `askForDuel` stores a request, and it stays open until the attacker withdraws it, the defender
 * answers or `watchDuels` answers for a bot or lets it expire. `settle` checks both sides again
 * and starts the fight. Closing a request deletes it and sends both sides a card with its new
 * state.
 */
import type { DuelCard } from '../../src/modes/dungeon/messages';
import { anybody } from '../bots/people';
import type { Context, WorldContext } from '../core/Context';
import type { Player } from '../core/records';
import type { Server } from '../core/Server';
import { fightDuel, personOf, Refused } from './fights';
import { baseOf, floorOf, isFighting, isLying } from './parts';

interface Duel {
  attacker: string;
  defender: string;
  /**
   * Time in ms at which an unanswered request counts as refused.
   */
  timeout: number;
  /** Time at which a bot answers. */
  answersAt: number;
}

/**
 * State on the card. Over closes a request that was accepted or withdrawn, without calling it a
 * refusal.
 */
enum Card {
  Asked = 0,
  Refused = 1,
  Over = 2,
}

/** Delay in ms before a bot answers, and probability that it accepts. */
const [THINKS, WILLING] = [3000, 0.7];
/** Time to answer, in ms. */
const ANSWERS = 15_000;
const MINUTE = 60_000;
/**
 * Keeps the requests of different servers apart, and lets them go together with their server.
 */
const known = new WeakMap<Server, Map<string, Duel>>();

const duelsOf = ({ server }: WorldContext): Map<string, Duel> => {
  const duels = known.get(server) ?? new Map<string, Duel>();
  known.set(server, duels);
  return duels;
};

/**
 * Bots have no account and get no message. The defender's card also describes the attacker.
 */
function tell(context: WorldContext, { attacker, defender, timeout }: Duel, state: Card): void {
  const [one, other] = [attacker, defender].map((id) => anybody(context.server, id));
  if (!one || !other) return;
  const card: DuelCard = { state, attackerId: attacker, defenderId: defender, timeout };
  if (one.account) context.tell([one], 'dungeonDuel', card);
  if (other.account) context.tell([other], 'dungeonDuel', { ...card, otherInfo: personOf(context.of(other), one) });
}

function end(context: WorldContext, duel: Duel, state: Card): void {
  duelsOf(context).delete(duel.attacker);
  tell(context, duel, state);
}

export function askForDuel(context: Context, id: string): number {
  const { player, now, server } = context;
  const other = anybody(server, id);
  // A bot can be asked from any floor, a real player only from his own.
  if (!other || other === player || (other.account && floorOf(other) !== floorOf(player))) return Refused.Gone;
  if (isLying(player, now)) return Refused.Resting;
  // Neither side may take part in another open request, in whichever role. If A has asked B, then
  // C can ask neither of them, and B cannot ask C. So a defender has at most one request to
  // answer.
  const isBusy = [...duelsOf(context).values()].some(({ attacker, defender }) =>
    [id, player.id].some((one) => one === attacker || one === defender),
  );
  if (isBusy || (other.account && (isFighting(other, now) || other.underground.refusesUntil > now)))
    return Refused.Busy;
  const duel = {
    attacker: player.id,
    defender: id,
    timeout: now + ANSWERS,
    answersAt: now + THINKS,
  };
  duelsOf(context).set(player.id, duel);
  tell(context, duel, Card.Asked);
  return 0;
}

export function withdraw(context: Context): void {
  const duel = duelsOf(context).get(context.player.id);
  if (duel) end(context, duel, Card.Over);
}

/** Answers a duel request. `remember` also refuses further requests for some time. */
export function answerDuel(context: Context, accepts: boolean, remember: boolean): void {
  const { player, now } = context;
  const duel = [...duelsOf(context).values()].find(({ defender }) => defender === player.id);
  // `rejectDuelTime` is in minutes: 5 gives 300,000 ms. This is set even if the request has
  // already expired.
  if (remember && !accepts) player.underground.refusesUntil = now + MINUTE * baseOf(context).rejectDuelTime;
  if (duel) settle(context, duel, accepts);
}

function settle(context: WorldContext, duel: Duel, accepts: boolean): void {
  const [one, other] = [duel.attacker, duel.defender].map((id) => anybody(context.server, id));
  // Checked again because things may have changed since the request. A bot only has to exist.
  const canFight = (who: Player | undefined) =>
    !!who && (!who.account || (floorOf(who) > 0 && !isFighting(who, context.now) && !isLying(who, context.now)));
  const isOn = accepts && canFight(one) && canFight(other);
  // The request is removed before the fight begins. Accepting without being able to fight shows as
  // a refusal.
  end(context, duel, isOn ? Card.Over : Card.Refused);
  if (isOn) fightDuel(context.of(one!), other!);
}

export function watchDuels(context: WorldContext): void {
  const { now, server } = context;
  for (const duel of [...duelsOf(context).values()]) {
    const asked = anybody(server, duel.defender);
    // `settle` closes the request, so a bot draws only once. A draw of 0.5 accepts, 0.7 refuses.
    if (asked && !asked.account && duel.answersAt <= now) settle(context, duel, context.random() < WILLING);
    else if (duel.timeout <= now) end(context, duel, Card.Refused);
  }
}
