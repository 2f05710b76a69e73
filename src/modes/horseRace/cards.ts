import type { Card } from './messages';

/** Tables with the values of cards. */
export interface CardRules {
  points(value: number): number;
  multiplier(id: number): number;
  priority(id: number): number;
}

export interface Hand {
  /** Id of the combination; 0 for none, -1 without cards. */
  ruleId: number;
  cards: Card[];
  oriScore: number;
  multi: number;
  totalScore: number;
}

interface Combination {
  id: number;
  name: string;
  /** Number of cards. */
  count: number;
  /** Whether the cards form the combination. `times[i]` is the number of cards with `values[i]`. */
  fits(values: number[], times: number[]): boolean;
}

const isConsecutive = (values: readonly number[]): boolean =>
  values.every((value, i) => !i || value === values[i - 1] + 1);

const same = (id: number, name: string, count: number): Combination => ({
  id,
  name,
  count,
  fits: (values) => values.length === 1,
});
/** `length` neighbouring values, each `times` times. */
const inARow = (id: number, name: string, length: number, times: number): Combination => ({
  id,
  name,
  count: length * times,
  fits: (values, counts) =>
    values.length === length && counts.every((count) => count === times) && isConsecutive(values),
});

export const combinations: readonly Combination[] = [
  same(1, 'HorseRaceSingle', 1),
  same(2, 'HorseRacePair', 2),
  same(3, 'HorseRaceLeopard', 3),
  same(4, 'HorseRaceBoom', 4),
  inARow(5, 'HorseRace4StraightRule', 4, 1),
  inARow(6, 'HorseRace5StraightRule', 5, 1),
  inARow(7, 'HorseRace6StraightRule', 6, 1),
  inARow(8, 'HorseRace7StraightRule', 7, 1),
  inARow(9, 'HorseRace8StraightRule', 8, 1),
  inARow(10, 'HorseRaceTwoPairsInARowRule', 2, 2),
  inARow(11, 'HorseRaceThreePairsInARowRule', 3, 2),
  inARow(12, 'HorseRaceFourPairsInARowRule', 4, 2),
  inARow(13, 'HorseRaceTwoLeopardInARowRule', 2, 3),
  {
    id: 14,
    name: 'HorseRaceFullHouseRule',
    count: 5,
    fits: (values, times) => values.length === 2 && times.every((count) => count === 2 || count === 3),
  },
];

const sort = (cards: readonly Card[]): Card[] => [...cards].sort((a, b) => a.value - b.value);

function getFrequency(cards: readonly Card[]): Map<number, number> {
  const times = new Map<number, number>();
  for (const { value } of cards) times.set(value, (times.get(value) ?? 0) + 1);
  return times;
}

/** All selections of the cards: first single cards, then pairs, and so on. */
function getCombinations(cards: readonly Card[]): Card[][] {
  const all: Card[][] = [];
  const choose = (start: number, size: number, chosen: Card[]): void => {
    if (chosen.length === size) {
      all.push(chosen);
      return;
    }
    for (let i = start; i < cards.length; i++) choose(i + 1, size, [...chosen, cards[i]]);
  };
  for (let size = 1; size <= cards.length; size++) choose(0, size, []);
  return all;
}

export const HorseRaceCardUtils = { sort, getFrequency, isConsecutive, getCombinations };

const LONGEST = 8;

/** Determines the combination formed by cards, and the best combination that they contain. */
export class HorseRaceHandAnalyzer {
  constructor(private readonly rules: CardRules) {}

  analyze(cards: readonly Card[] | null | undefined): Hand {
    if (!cards?.length) return { ruleId: -1, cards: [], oriScore: 0, multi: 0, totalScore: 0 };
    const sorted = sort(cards);
    const times = getFrequency(sorted);
    const [values, counts] = [[...times.keys()], [...times.values()]];
    const found = combinations.find(({ count, fits }) => count === sorted.length && fits(values, counts));
    if (!found) return { ruleId: 0, cards: [], oriScore: 0, multi: 0, totalScore: 0 };
    const oriScore = sorted.reduce((sum, { value }) => sum + this.rules.points(value), 0);
    const multi = this.rules.multiplier(found.id);
    return { ruleId: found.id, cards: sorted, oriScore, multi, totalScore: Math.floor(oriScore * multi) };
  }

  /**
   * Returns the hand with the highest score. Equal scores: the one with more effects, then with fewer cards. Null
   * without cards.
   */
  findBestHand(cards: readonly Card[]): Hand | null {
    let best: Hand | null = null;
    for (const choice of getCombinations(cards)) {
      if (choice.length > LONGEST) break;
      const hand = this.analyze(choice);
      if (!hand.ruleId) continue;
      const gain = best ? hand.totalScore - best.totalScore : 1;
      if (gain > 0 || (!gain && this.countPropCards(hand.cards) > this.countPropCards(best!.cards))) best = hand;
    }
    return best;
  }

  countPropCards(cards: readonly Card[]): number {
    return cards.filter(({ effect }) => effect).length;
  }
}
