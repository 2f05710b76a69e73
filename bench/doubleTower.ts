// Runs battles of the double tower without graphics and checks that all end, their duration, and the balance of the
// heroes:
// node --import @oxc-node/core/register bench/doubleTower.ts [battles] [battles of each hero] [seed]
import { CARELESS, drawn, duel, fight, heroes, type Rank, seed, WISE } from './doubleTower/fights';

/**
 * The battles are shared equally among the five kinds and rounded up for each: 200 gives 40 of
 * each kind, 201 gives 41 of each.
 */
const BATTLES = Number(process.argv[2] ?? 200);
const EACH = Number(process.argv[3] ?? 20);
const TEAM = 10;
// Teams, rivals and battle seeds come from the one generator seeded here, so this must precede the
// first draw.
seed(Number(process.argv[4] ?? 1));
const anybody = (count = TEAM): number[] => drawn(heroes, count).map(({ id }) => id);

/**
 * The lower limit of 1 for the divisor turns 0 of 0 into 0 % instead of NaN.
 */
const percent = (part: number, whole: number): string => `${Math.round((100 * part) / Math.max(whole, 1))}%`;

const kinds: [name: string, player: Rank, opponent: Rank][] = [
  ['takes no card, against the script', 'nobody', 'script'],
  ['takes any card, against the script', CARELESS, 'script'],
  ['picks well, against the script', WISE, 'script'],
  ['picks well, against any card', WISE, CARELESS],
  ['two who pick well', WISE, WISE],
];
const start = performance.now();
for (const [name, player, opponent] of kinds) {
  const fights = Array.from({ length: Math.ceil(BATTLES / kinds.length) }, () =>
    fight(anybody(), anybody(), player, opponent),
  );
  const times = fights.map(({ seconds }) => seconds).sort((a, b) => a - b);
  // Reads a quantile from the sorted times without interpolation. Of 40 times, at(0.5) takes index
  // floor(19.5) = 19 and at(1) the last one, 39.
  const at = (share: number): number => Math.round(times[Math.floor(share * (times.length - 1))]);
  const seats = (side: number): string =>
    (fights.reduce((sum, one) => sum + one.seats[side], 0) / fights.length).toFixed(1);
  console.log(
    `${name.padEnd(38)} wins ${percent(fights.filter(({ isWon }) => isWon).length, fights.length).padStart(4)}`,
    `  seconds ${at(0)} ${at(0.1)} ${at(0.5)} ${at(0.9)} ${at(1)}  seats ${seats(0)} ${seats(1)}`,
  );
}
console.log(`${Math.round((performance.now() - start) / BATTLES)} ms a battle`);

// Each hero fights against another one of his quality, both with the same three companions.
const wins = new Map(heroes.map(({ id }) => [id, { won: 0, all: 0 }]));
let firstWins = 0;
for (const hero of EACH ? heroes : [])
  for (let i = 0; i < EACH / 2; i++) {
    // The hero changes sides with each duel, so an advantage of one side does not distort his
    // share. At 20, he starts 10 duels; each duel counts for both heroes, which makes 20 the
    // average per hero, while single totals depend on the rivals drawn.
    const { rival, hasWon } = duel(hero, i % 2 === 0);
    // Equality means that side 1 won: either the hero stood there and won, or he stood on side 2
    // and lost.
    if (hasWon === (i % 2 === 0)) firstWins++;
    for (const [{ id }, won] of [
      [hero, hasWon],
      [rival, !hasWon],
    ] as const) {
      const record = wins.get(id)!;
      record.all++;
      if (won) record.won++;
    }
  }
const { kinds: people } = await import('../content/valhalla/kinds');
const names = new Map(people.map(({ id, name }) => [id, name]));
const table = heroes
  .map(({ id, quality, occupation }) => ({ id, quality, occupation, ...wins.get(id)! }))
  .sort((a, b) => b.won / b.all - a.won / a.all);
const fair = table.filter(({ won, all }) => won >= 0.4 * all && won <= 0.6 * all).length;
if (EACH)
  console.log(
    `${fair} of ${table.length} heroes win 40 to 60 %; side 1 wins ${percent(firstWins, (table.length * EACH) / 2)}\n`,
    table
      .map(
        ({ id, quality, occupation, won, all }) =>
          `${names.get(id)}(${quality}/${occupation}) ${percent(won, all)}/${all}`,
      )
      .join('  '),
  );
process.exit();
