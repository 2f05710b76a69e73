// Whole battles of the double tower without a screen: whether all end, how long they last, and whether every hero is worth his seat:
// node --import @oxc-node/core/register bench/doubleTower.ts [battles] [battles of each hero] [seed]
import type { Battle } from '../src/modes/doubleTower/battle/step';
import { gather } from '../tools/build/gather';

// The battle reports to the game's bus, whose engine looks at the browser when it is loaded.
Object.assign(globalThis, { navigator: globalThis.navigator ?? { userAgent: '', platform: '', maxTouchPoints: 0 } });
const { Battle: TowerBattle } = await import('../src/modes/doubleTower/battle/step');
const { DoubleTowerAIManager } = await import('../src/modes/doubleTower/battle/opponents/DoubleTowerAIManager');
const { heroValue } = await import('../src/modes/doubleTower/heroes');
const { Attr } = await import('../src/modes/doubleTower/constants');
const { DoubleTowerPvpAIManager } = await import('../src/modes/doubleTower/battle/opponents/DoubleTowerPvpAIManager');

const BATTLES = Number(process.argv[2] ?? 200);
const EACH = Number(process.argv[3] ?? 20);
const [WON, TEAM, LEVEL] = [0, 10, 25];
/** Ranks of the driver that takes the best card, and any card. */
const [WISE, CARELESS] = [1001, 1002];

const tables = {
  ...((await gather()).tables as Record<string, never>),
  DoubleTowerRankConfig: { [WISE]: { aiRandom: 0 }, [CARELESS]: { aiRandom: 100 } },
} as never as Battle['tables'];
const heroes = Object.values(tables.DoubleTowerHeroConfig!).map((row) => row!);
const hp = tables.DoubleTowerBaseConfig!.CarBasicHP;

// Near seeds begin alike, so that they are spread first.
let seed = (Number(process.argv[4] ?? 1) * 48_271) % 2_147_483_647;
const below = (count: number): number => {
  seed = (seed * 48_271) % 2_147_483_647;
  return seed % count;
};
function drawn<Value>(list: readonly Value[], count: number): Value[] {
  const rest = [...list];
  return Array.from({ length: Math.min(count, rest.length) }, () => rest.splice(below(rest.length), 1)[0]);
}
const anybody = (count = TEAM): number[] => drawn(heroes, count).map(({ id }) => id);

type Rank = number | 'script' | 'nobody';
const driver = (rank: Rank, camp: 1 | 2) =>
  rank === 'nobody'
    ? undefined
    : (battle: Battle) =>
        rank === 'script' ? new DoubleTowerAIManager(battle, camp) : new DoubleTowerPvpAIManager(battle, rank, camp);

function fight(mine: number[], others: number[], player: Rank, opponent: Rank) {
  // Heroes strengthen their ship; scripted opponents have only the ship itself.
  const chariotHp = (team: number[], rank: Rank): number =>
    rank === 'script' ? hp : team.reduce((sum, hero) => sum + heroValue(tables, Attr.MaxHp, hero, LEVEL), hp);
  const side = (team: number[], rank: Rank) => ({
    heroes: team,
    levelOf: () => LEVEL,
    bonuses: [],
    halos: [],
    chariotHp: chariotHp(team, rank),
  });
  const battle = new TowerBattle({
    tables,
    type: 2,
    seed: below(1e9) + 1,
    sides: { 1: side(mine, player), 2: side(others, opponent) },
    player: driver(player, 1),
    opponent: driver(opponent, 2),
  });
  battle.start();
  let result = -1;
  while (result === -1) result = battle.step();
  const [own, other] = battle.entities.GetAllChariotEntity();
  if (!Number.isFinite(own.GetNowHp() + other.GetNowHp() + battle.rewards.MyCoin)) throw new Error('an invalid number');
  const seconds = battle.data.NowFrame / 60;
  const seats = [1, 2].map((camp) => battle.data.GetHeroIds(camp as 1 | 2).size);
  battle.clear();
  return { isWon: result === WON, seconds, seats };
}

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
  const at = (share: number): number => Math.round(times[Math.floor(share * (times.length - 1))]);
  const seats = (side: number): string =>
    (fights.reduce((sum, one) => sum + one.seats[side], 0) / fights.length).toFixed(1);
  console.log(
    `${name.padEnd(38)} wins ${percent(fights.filter(({ isWon }) => isWon).length, fights.length).padStart(4)}`,
    `  seconds ${at(0)} ${at(0.1)} ${at(0.5)} ${at(0.9)} ${at(1)}  seats ${seats(0)} ${seats(1)}`,
  );
}
console.log(`${Math.round((performance.now() - start) / BATTLES)} ms a battle`);

// Each hero takes the place of another one of his quality, beside the same three companions.
const wins = new Map(heroes.map(({ id }) => [id, { won: 0, all: 0 }]));
for (const hero of EACH ? heroes : [])
  for (let i = 0; i < EACH / 2; i++) {
    const rivals = heroes.filter(
      ({ quality, group, id }) => quality === hero.quality && group !== hero.group && id !== hero.id,
    );
    const [rival] = drawn(rivals, 1);
    const friends = drawn(
      heroes.filter(({ group }) => group !== hero.group && group !== rival.group),
      3,
    ).map(({ id }) => id);
    const isFirst = i % 2 === 0;
    const [first, second] = isFirst ? [hero, rival] : [rival, hero];
    const { isWon } = fight([first.id, ...friends], [second.id, ...friends], WISE, WISE);
    for (const [one, won] of [
      [first, isWon],
      [second, !isWon],
    ] as const) {
      const record = wins.get(one.id)!;
      record.all++;
      if (won) record.won++;
    }
  }
const { kinds: people } = await import('../content/valhalla/kinds');
const names = new Map(people.map(({ id, name }) => [id, name]));
const table = heroes
  .map(({ id, quality, occupation }) => ({ id, quality, occupation, ...wins.get(id)! }))
  .sort((a, b) => b.won / b.all - a.won / a.all);
if (EACH)
  console.log(
    table
      .map(
        ({ id, quality, occupation, won, all }) =>
          `${names.get(id)}(${quality}/${occupation}) ${percent(won, all)}/${all}`,
      )
      .join('  '),
  );
process.exit();
