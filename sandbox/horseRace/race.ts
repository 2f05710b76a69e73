import { records, type Tables } from '../../src/core/config/rows';
import { HorseRaceHandAnalyzer } from '../../src/modes/horseRace/cards';
import { EffectType, GameEventType, HorseRaceRoomMode, type HorseTierType } from '../../src/modes/horseRace/consts';
import type { BySeat, Card, HorseStatus, RaceEvent } from '../../src/modes/horseRace/messages';
import { advance, reachOf, type Track, trackOf } from '../../src/modes/horseRace/race';
import { cardRules } from '../../src/modes/horseRace/rules';
import type { HorseRow, PropCardRow } from '../../src/modes/horseRace/tables';

/** Configuration of a race. */
export interface Rules {
  track: Track;
  drawPoints: number[];
  coolDown: number;
  cards: HorseRaceHandAnalyzer;
  values: number[];
  horse(tier: number): HorseRow;
  prop(effect: number): PropCardRow | undefined;
}

export interface Rider {
  horse: HorseTierType;
  hand: Card[];
  status: HorseStatus;
  /** Number of draw points that the rider has passed. */
  drawn: number;
  /** Time in ms at which the rider can play cards again. */
  readyAt: number;
  finishedAt?: number;
}

export interface Race {
  mode: HorseRaceRoomMode;
  startsAt: number;
  /** Time in ms up to which the race has been simulated. */
  at: number;
  riders: BySeat<Rider>;
  /** Number of cards dealt in the match, used for their ids. */
  uid: number;
}

/** Speed gained per point of the played cards, and its duration in ms. */
const [SPEED_OF_A_POINT, BONUS_TIME] = [200, 4000];
const DRAWN = 2;
/** Share of cards with an effect, in races that have such cards. */
const EFFECTS = 0.22;
/** Longest race in ms. Riders who have not finished by then are placed by their distance. */
const LONGEST = 40_000;
/** Time in ms by which card draws are announced early, because the server updates the race once a second. */
const AHEAD = 1000;

export function rulesOf(tables: Tables): Rules {
  const { HorseRaceBaseConfig: base, HorseRaceHorseConfig: horses, HorseRacePropCardConfig: props } = tables;
  return {
    track: trackOf(base!.totalDistance, props),
    drawPoints: base!.drawCardDistance,
    coolDown: base!.playCardCoolDownTime,
    cards: new HorseRaceHandAnalyzer(cardRules(base, tables.HorseRaceCardCombinationConfig)),
    values: Object.keys(base!.cardPoints!).map(Number),
    // An update may have removed the horse during the race.
    horse: (tier) => horses![tier] ?? records(horses)[0],
    prop: (effect) => props?.[effect],
  };
}

type Chance = () => number;
const oneOf = <Item>(random: Chance, items: readonly Item[]): Item => items[Math.floor(random() * items.length)];

export function deal(race: Pick<Race, 'uid' | 'mode'>, count: number, rules: Rules, random: Chance): Card[] {
  const effects = Object.values(EffectType).filter((effect): effect is EffectType => !!rules.prop(effect as number));
  return Array.from({ length: Math.max(0, count) }, () => ({
    uid: ++race.uid,
    value: oneOf(random, rules.values),
    effect: race.mode === HorseRaceRoomMode.ITEM && random() < EFFECTS ? oneOf(random, effects) : 0,
  }));
}

/** Deals cards to a rider, up to the size of his hand. Returns the new cards. */
function draw(race: Race, seat: number, count: number, rules: Rules, random: Chance): Card[] {
  const rider = race.riders[seat];
  const room = rules.horse(rider.horse).limitedCard - rider.hand.length;
  const cards = deal(race, Math.min(count, room), rules, random);
  rider.hand.push(...cards);
  return cards;
}
const drawEvent = (index: number, cards: Card[]) => ({
  index,
  cards: cards.map(({ value }) => value),
  cardInfos: cards,
});

/** Riders at the start. Each gets half of the cards that his horse allows. */
export function lineUp(
  race: Pick<Race, 'uid' | 'mode' | 'startsAt'>,
  horses: BySeat<HorseTierType>,
  hands: BySeat<Card[]>,
  rules: Rules,
  random: Chance,
): Race {
  const riders: BySeat<Rider> = {};
  for (const [seat, horse] of Object.entries(horses)) {
    const { baseSpeed, limitedCard } = rules.horse(horse);
    const hand = hands[Number(seat)] ?? [];
    riders[Number(seat)] = {
      horse,
      hand: [...hand, ...deal(race, Math.ceil(limitedCard / 2) - hand.length, rules, random)],
      status: { distance: 0, speed: baseSpeed, shield: 0, effects: [] },
      drawn: 0,
      readyAt: 0,
    };
  }
  return { ...race, at: race.startsAt, riders };
}

const seats = ({ riders }: Race): [seat: number, rider: Rider][] =>
  Object.entries(riders).map(([seat, rider]) => [Number(seat), rider]);

/** Seats in the order of their riders: first by the time at the finish, then by distance. */
export function placesOf(race: Race, { track }: Rules): number[] {
  const ahead = ({ status }: Rider): number => status.distance + reachOf(status.effects, race.at, track);
  const timeOf = ({ finishedAt = Number.MAX_SAFE_INTEGER }: Rider): number => finishedAt;
  return seats(race)
    .sort(([a, one], [b, other]) => timeOf(one) - timeOf(other) || ahead(other) - ahead(one) || a - b)
    .map(([seat]) => seat);
}

/** Calculates the race up to a time. Returns the events in between. */
export function run(race: Race, to: number, rules: Rules, random: Chance): RaceEvent[] {
  const events: RaceEvent[] = [];
  if (to <= race.at) return events;
  const finishers: number[] = [];
  for (const [seat, rider] of seats(race)) {
    const { finishedAt } = advance(rider.status, race.at, to, rules.track);
    if (rider.finishedAt !== undefined) continue;
    const { distance, speed } = rider.status;
    if (distance + speed * AHEAD >= rules.drawPoints[rider.drawn]) {
      rider.drawn++;
      events.push({ type: GameEventType.GETCARD, ...drawEvent(seat, draw(race, seat, DRAWN, rules, random)) });
    }
    if (finishedAt === undefined) continue;
    rider.finishedAt = finishedAt;
    finishers.push(seat);
  }
  race.at = to;
  events.push(...finishers.map((index) => ({ type: GameEventType.FINISH, index })));
  return events;
}

export const isOver = (race: Race): boolean =>
  race.at >= race.startsAt + LONGEST || seats(race).every(([, { finishedAt }]) => finishedAt !== undefined);

// ---- cards

/** Seats of the horses that an effect changes: the next horse ahead, all others, or the player's own. */
function targetsOf(race: Race, seat: number, effect: EffectType, rules: Rules): number[] {
  const running = placesOf(race, rules).filter((other) => race.riders[other].finishedAt === undefined);
  const place = running.indexOf(seat);
  if (effect === EffectType.SINGLE_SPEED_DOWN)
    return [running[place - 1] ?? running[place + 1]].filter(Number.isInteger);
  if (effect === EffectType.ALL_SPEED_DOWN) return running.filter((other) => other !== seat);
  return [seat];
}

function addEffect({ status }: Rider, type: EffectType, time: number, param: number, { track }: Rules): void {
  const effect = { type, time, param };
  status.effects = [...status.effects, effect];
  status.speed += track.valueOf(effect);
}

function usePropCard(race: Race, seat: number, effect: EffectType, rules: Rules, random: Chance): RaceEvent[] {
  const [value = 0, lasts = 0] = rules.prop(effect)?.param ?? [];
  const isAttack = effect === EffectType.SINGLE_SPEED_DOWN || effect === EffectType.ALL_SPEED_DOWN;
  return targetsOf(race, seat, effect, rules).map((index) => {
    const rider = race.riders[index];
    const event: RaceEvent = { type: GameEventType.ADDBUFF, index, effect };
    if (effect === EffectType.DRAW_CARD)
      return { ...event, ...drawEvent(index, draw(race, index, value, rules, random)) };
    if (effect === EffectType.SHIELD || (isAttack && rider.status.shield)) {
      rider.status.shield += isAttack ? -1 : 1;
      return event;
    }
    const time = race.at + lasts;
    // A second `TONGUE` effect replaces the first, so its time starts again.
    if (effect === EffectType.TONGUE) rider.status.effects = rider.status.effects.filter(({ type }) => type !== effect);
    addEffect(rider, effect, time, 0, rules);
    return { ...event, effectInfo: { time } };
  });
}

/** Plays cards at the current time of the race. Returns undefined if this is not possible. */
export function play(
  race: Race,
  seat: number,
  uids: readonly number[],
  rules: Rules,
  random: Chance,
): RaceEvent[] | undefined {
  const rider = race.riders[seat];
  if (!rider || race.at < Math.max(race.startsAt, rider.readyAt) || rider.finishedAt !== undefined) return undefined;
  const cards = rider.hand.filter(({ uid }) => uids.includes(uid));
  const hand = rules.cards.analyze(cards);
  if (cards.length !== uids.length || hand.ruleId <= 0) return undefined;
  rider.hand = rider.hand.filter((card) => !cards.includes(card));
  rider.readyAt = race.at + rules.coolDown;
  const time = race.at + BONUS_TIME;
  addEffect(rider, EffectType.PLAY_CARD_SPEED_UP, time, hand.totalScore * SPEED_OF_A_POINT, rules);
  const effects = hand.cards.flatMap(({ effect }) => effect || []);
  const played: RaceEvent = {
    type: GameEventType.PLAYCARD,
    index: seat,
    effect: EffectType.PLAY_CARD_SPEED_UP,
    effectInfo: { time },
    cards: hand.cards.map(({ value }) => value),
    params: effects,
    uids: [...uids],
  };
  return [played, ...effects.flatMap((effect) => usePropCard(race, seat, effect, rules, random))];
}
