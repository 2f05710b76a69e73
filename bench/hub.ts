/*
 * Plays every chapter of five small games many times with two kinds of player and prints how often
 * each wins. The `games` table hides the differences between the simulators: for a chapter it
 * returns a `Run`, a function that needs only a source of random numbers. `tell` calls such a
 * function once per seed and sums up the results. The loop at the end combines both for the games
 * that the command line selects.
 */
import { tables as exorcise } from '../content/exorcise/tables';
import { roads } from '../content/heroRoad/roads';
import { chapters as nets } from '../content/relativeNetwork/people';
import { tables as knives } from '../content/rotateKnife/tables';
import { tables as soldiers } from '../content/soldierDefense/tables';
import { records } from '../src/core/config/rows';
import { SeededRandom } from '../src/core/random/SeededRandom';
import { anything, best, playExorcism } from './hub/exorcism';
import { plans, playKnives, wanders } from './hub/knives';
import { playRelatives, reads, tries } from './hub/relatives';
import { anywhere, looksAhead, playRoad } from './hub/road';
import { atRandom, oneAhead, playSoldiers } from './hub/soldiers';

/**
 * Checks the difficulty of the hub's games with a random player and one who plans ahead. The random player should
 * often win chapter 1 and hardly ever chapter 3, which the planning player wins.
 * `node --import @oxc-node/core/register bench/hub.ts [RUNS] [GAME]`
 */
const runs = Number(process.argv[2] ?? 50);

type Run = (random: () => number) => { won: boolean; time?: number };

/**
 * Seeds are 1 to `runs` for every call, so results are repeatable and both players start from the
 * same random sequence. They drift apart as soon as one of them draws more numbers than the other.
 */
function tell(run: Run): string {
  const results = Array.from({ length: runs }, (_, seed) => {
    const luck = new SeededRandom(seed + 1);
    return run(() => luck.nextVal());
  });
  const won = results.filter((one) => one.won).length;
  // The mean covers lost runs as well as won ones. A game that reports no time adds up to 0, and
  // the time is then left out of the text.
  const time = results.reduce((sum, one) => sum + (one.time ?? 0), 0) / runs;
  return `${Math.round((100 * won) / runs)} %${time ? ` in ${time.toFixed(0)} s` : ''}`;
}

/**
 * Chapters are numbered from 1 to `chapters`, so the keys of the tables have to follow this
 * numbering without gaps. The casts to `never` switch off the comparison of table types, so a
 * changed column shows up only when the game runs.
 */
const games: Record<string, { chapters: number; random(chapter: number): Run; ahead(chapter: number): Run }> = {
  'soldier defence': {
    chapters: records(soldiers.SoldierDefenseChapterConfig).length,
    random: (chapter) => (luck) =>
      playSoldiers(
        soldiers.SoldierDefenseBaseConfig as never,
        soldiers.SoldierDefenseChapterConfig[chapter].victoryScore,
        atRandom,
        luck,
      ),
    ahead: (chapter) => (luck) =>
      playSoldiers(
        soldiers.SoldierDefenseBaseConfig as never,
        soldiers.SoldierDefenseChapterConfig[chapter].victoryScore,
        oneAhead,
        luck,
      ),
  },
  'rotating knives': {
    chapters: records(knives.RotateKnifeLevelConfig).length,
    random: (chapter) => (luck) => playKnives(knives as never, chapter, wanders, luck),
    ahead: (chapter) => (luck) => playKnives(knives as never, chapter, plans, luck),
  },
  exorcism: {
    chapters: records(exorcise.ExorciseChapterConfig).length,
    // The random player waits 1.5 seconds between weapons, while the planning one uses the shorter
    // default of 0.8.
    random: (chapter) => (luck) => playExorcism(exorcise as never, chapter, anything, luck, 1.5),
    ahead: (chapter) => (luck) => playExorcism(exorcise as never, chapter, best, luck),
  },
  relatives: {
    chapters: nets.length,
    random: (chapter) => (luck) => playRelatives(chapter, tries, luck),
    ahead: (chapter) => (luck) => playRelatives(chapter, reads, luck),
  },
  "hero's road": {
    chapters: roads.length,
    // Roads are an array, so chapter 1 is at index 0. The simulator returns only whether the road
    // was won, so it is wrapped in an object here.
    random: (chapter) => (luck) => ({ won: playRoad(roads[chapter - 1], anywhere, luck) }),
    ahead: (chapter) => (luck) => ({ won: playRoad(roads[chapter - 1], looksAhead, luck) }),
  },
};

/**
 * Part of a name is enough: "kni" selects the rotating knives. Capital letters have to match.
 */
const wanted = process.argv[3] ?? '';
for (const [name, { chapters, random, ahead }] of Object.entries(games).filter(([game]) => game.includes(wanted)))
  for (let chapter = 1; chapter <= chapters; chapter++)
    console.log(`${name} ${chapter}: at random ${tell(random(chapter))}, looking ahead ${tell(ahead(chapter))}`);
