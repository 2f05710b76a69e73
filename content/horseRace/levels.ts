import type { RaceLevelRow } from '../../src/modes/horseRace/tables';
import { Item, stacks, words } from '../kit';

const STARS = 3;
const numerals = ['一', '二', '三'];
/** Names of the badges. Each has three stars, except the last one, which has only one. */
const tiers = ['青骢', '赤骥', '银鬃', '踏雪', '追风', '逐日', '天马'];
const PER_STAR = 60;

/** Change of the score by place. New players lose nothing, and bad places cost more at higher levels. */
const changes = [
  [20, 12, 4, 0],
  [20, 10, -4, -8],
  [20, 10, -6, -12],
  [20, 8, -8, -16],
  [20, 8, -10, -20],
  [20, 6, -12, -22],
  [20, 5, -12, -24],
];

const starsIn = (tier: number): number => (tier === tiers.length - 1 ? 1 : STARS);
/** Names of all levels, lowest first. */
export const levelNames = tiers.flatMap((called, tier) =>
  starsIn(tier) > 1 ? numerals.map((numeral) => called + numeral) : [called],
);

export const levels: RaceLevelRow[] = tiers.flatMap((_, tier) => {
  const isLast = starsIn(tier) === 1;
  return Array.from({ length: starsIn(tier) }, (_, star) => {
    const place = tier * STARS + star;
    return {
      id: place + 1,
      score: place * PER_STAR + 30 * tier * (tier - 1),
      starShow: isLast ? 0 : star + 1,
      icon: `race_badge_${tier + 1}`,
      name: words(levelNames[place]),
      scoreChange: changes[tier],
      rewards: stacks({ [Item.Jade]: 20 + 10 * tier, [Item.BoxKey]: 10 + 5 * place, 415: 5 }),
    };
  });
});
