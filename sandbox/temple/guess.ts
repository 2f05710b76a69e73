import { FightType } from '../../src/battle/fight/fightTypes';
import type { FightRecord } from '../../src/battle/record/types';
import { TemplePart } from '../../src/modes/temple/messages';
import { GUESS_PERIOD, guessNumber, schedule } from '../../src/modes/temple/schedule';
import { chanceFrom } from '../chance';
import type { Context, WorldContext } from '../core/Context';
import { Refusal } from '../core/Feature';
import type { Server } from '../core/Server';
import { fightBetween } from '../fights';
import { robotSide } from '../fights/contenders';
import { type Stack, take } from '../items/counts';
import { sendLetter } from '../mail/letters';

interface Bet {
  side: 0 | 1;
  option: number;
}

declare module '../core/records' {
  interface World {
    /** Bets of players on the fight with this number. */
    templeBets: { number: number; bets: Record<string, Bet>; isPaid?: true };
    /** The last decided fight: its number, and the seed of its random numbers. */
    templeFight?: { number: number; seed: number };
  }
}

/** Minimum number of bots that bet on a fight, and the random addition. */
const [FEWEST, MORE] = [18, 60];

const storeOf = ({ server, worldId }: WorldContext) => server.worlds.get(worldId)!.templeBets;
const stateOf = (now: number) => schedule[TemplePart.Guess]!(now).state;

/** Id of the `TempleGuessRobotConfig` row with the robots of a fight. */
export function pairOf({ tables, now }: WorldContext, number = guessNumber(now)): number {
  const ids = Object.keys(tables.TempleGuessRobotConfig ?? {});
  return Number(ids[number % ids.length]);
}

/** Returns the random seed of a fight. Call it only after the last bet, because the seed determines the winner. */
function seedOf(context: WorldContext, number: number): number {
  const { server, worldId, random } = context;
  const known = server.worlds.get(worldId)!.templeFight;
  if (known?.number === number) return known.seed;
  const seed = Math.floor(random() * 2 ** 32);
  context.world.templeFight = { number, seed };
  return seed;
}

/** The last fight of each server, so that it is not calculated for each spectator. */
const fights = new WeakMap<Server, { seed: number; record: FightRecord }>();

/** Calculates the record of a fight. Call it only after the last bet. */
export function resultOf(context: WorldContext, number = guessNumber(context.now)): FightRecord {
  const seed = seedOf(context, number);
  const known = fights.get(context.server);
  if (known?.seed === seed) return known.record;
  const { robotPair } = context.tables.TempleGuessRobotConfig![pairOf(context, number)]!;
  const [left, right] = robotPair.map((robot, i) =>
    robotSide(context, context.tables.RobotAttrsConfig![robot]!, i ? -1 : 1),
  );
  if (!left || !right) throw new Refusal('暂未开放');
  const record = fightBetween({ random: chanceFrom(seed) }, FightType.TempleGuess, left, right);
  fights.set(context.server, { seed, record });
  return record;
}

/** Number of bets on each side. They grow until the fight begins. */
export function countsOf(context: WorldContext, number = guessNumber(context.now)): [left: number, right: number] {
  const chance = chanceFrom(7 * number);
  const passed = Math.min(1, (context.now - number * GUESS_PERIOD) / (GUESS_PERIOD / 2));
  const all = Math.round((FEWEST + MORE * chance()) * (0.1 + 0.9 * passed));
  const left = Math.round(all * (0.25 + 0.5 * chance()));
  const store = storeOf(context);
  const bets = store.number === number ? Object.values(store.bets) : [];
  const on = (side: number): number => bets.filter((bet) => bet.side === side).length;
  return [left + on(0), all - left + on(1)];
}

export const betOf = (context: WorldContext, id: string): Bet | undefined => {
  const { number, bets } = storeOf(context);
  return number === guessNumber(context.now) ? bets[id] : undefined;
};

/** Takes the stake for the player's only bet on this fight. */
export function bet(
  context: Context,
  side: 0 | 1,
  option: number,
): { count: [number, number]; index: number; side: 0 | 1 } {
  const { player, now } = context;
  const number = guessNumber(now);
  const { guessOptions = [], guessFightTime = 0 } = context.tables.TempleBaseConfig ?? {};
  const stake = guessOptions.find(({ id }) => id === option)?.item;
  const { state, endTime } = schedule[TemplePart.Guess]!(now);
  if (state !== 1 || now >= endTime - 1000 * guessFightTime) throw new Refusal('押注已经结束');
  if (betOf(context, player.id)) throw new Refusal('这一场你已经押过了');
  if (!stake) throw new Refusal('没有这份赌注');
  take(context, [stake]);
  const { world } = context;
  if (world.templeBets.number !== number) world.templeBets = { number, bets: {} };
  world.templeBets.bets[player.id] = { side, option };
  return { count: countsOf(context), index: option, side };
}

/** Decides the fight after the last bet and pays the winners, also after a pause of the server. */
export function settleBets(context: WorldContext): void {
  const { number, bets, isPaid } = storeOf(context);
  const ids = Object.keys(bets);
  if (isPaid || !ids.length || (number === guessNumber(context.now) && stateOf(context.now) === 1)) return;
  const winner = resultOf(context, number).win > 0 ? 0 : 1;
  const counts = countsOf(context, number);
  const isBold = counts[winner] < counts[1 - winner];
  for (const id of ids) {
    const player = context.server.players.get(id);
    const option = context.tables.TempleBaseConfig?.guessOptions.find((one) => one.id === bets[id].option);
    if (!player || !option || bets[id].side !== winner) continue;
    const goods: Stack[] = [{ ...option.item, count: 2 * option.item.count }, ...(isBold ? [option.snapReward] : [])];
    sendLetter(context.of(player), {
      title: '比武竞猜',
      text: isBold ? '你独具慧眼，押中了冷门！请收下赌注和加奖。' : '你押中了获胜的一方，请收下奖励。',
      goods,
    });
  }
  context.world.templeBets.isPaid = true;
}
