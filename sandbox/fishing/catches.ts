import { attributesOf, Escape, type Fish, FULL } from '../../src/modes/fishing/rules';
import type { FishRow, FishSceneRow, FishTables } from '../../src/modes/fishing/tables';
import { pick } from '../core/pick';

/** Range of fish weights in 1/10000 of the normal weight. */
export const [LIGHTEST, HEAVIEST] = [8000, 15_000];
const [ESCAPES, EMPTY, RELIC, THING] = [0.1, 0.18, 0.24, 0.3];
/** Minimum quality that depends on luck alone, without a guarantee. */
const PURE_LUCK = 7;
/** Maximum number of catches in a row without a new species or record, for beginners and later. */
const [MAX_ORDINARY_FIRST, MAX_ORDINARY] = [1, 8];
const FIRST_CATCHES = 20;
const BIG = 6;
/** Fish type of the fish kings. */
const KING = 105;

/** The fishing player and his previous catches. */
export interface Fisher {
  scene: number;
  food: number;
  pics: Record<number, { multi: number } | undefined>;
  catches: { total: number; plain: number };
  /** Bonuses of the rod from 0 to 1: fewer escapes, heavier fish, better qualities. */
  rod?: { steady: number; heavy: number; lucky: number };
}

export interface Haul {
  fish: Omit<Fish, 'uid'>[];
  items: { id: number }[];
  escapes: Escape[];
  bigger: number;
}

type Chance = () => number;

const weigh = (random: Chance, heavy = 0): number =>
  Math.min(
    HEAVIEST,
    Math.round((1 + heavy) * (LIGHTEST + (HEAVIEST - LIGHTEST) * (0.5 * random() + 0.5 * random() ** 2))),
  );

/** Probabilities of the fish. All species of a quality share its probability; better bait favours better qualities. */
function bites(
  tables: FishTables,
  { odds = {}, fishes }: FishSceneRow,
  luck: number,
): [row: FishRow, weight: number][] {
  const rows = fishes.flatMap((id) => tables.FishConfig?.[id] ?? []);
  const steps = Object.keys(odds).map(Number);
  const alike = (quality: number) => rows.filter((row) => row.quality === quality).length;
  return rows.map((row) => {
    const step = steps.indexOf(row.quality);
    return [row, ((odds[row.quality] ?? 0) * (1 + luck * step)) / alike(row.quality)];
  });
}

const draw = (random: Chance, from: readonly (readonly [row: FishRow, weight: number])[]): FishRow =>
  pick(random, from, ([, weight]) => weight)[0];

/** Draws a fish. After several ordinary catches, guarantees a new species or a new record weight. */
function fishFor(
  tables: FishTables,
  scene: FishSceneRow,
  fisher: Fisher,
  random: Chance,
): { id: number; multi: number } {
  const { lucky = 0, heavy = 0 } = fisher.rod ?? {};
  const all = bites(tables, scene, (tables.FishBaitConfig?.[fisher.food]?.luck ?? 0) + lucky);
  const { total, plain } = fisher.catches;
  const best = (id: number): number => fisher.pics[id]?.multi ?? 0;
  if (plain >= (total < FIRST_CATCHES ? MAX_ORDINARY_FIRST : MAX_ORDINARY)) {
    const hoped = all.filter(([{ quality }]) => quality < PURE_LUCK);
    const fresh = hoped.filter(([{ id }]) => !best(id));
    if (fresh.length && random() < 0.6) return { id: draw(random, fresh).id, multi: weigh(random, heavy) };
    const beaten = hoped.filter(([{ id }]) => best(id) && best(id) < HEAVIEST - 10);
    if (beaten.length) {
      const { id } = draw(random, beaten);
      return { id, multi: Math.ceil(best(id) + (HEAVIEST - best(id)) * (0.1 + 0.3 * random())) };
    }
  }
  return { id: draw(random, all).id, multi: weigh(random, heavy) };
}

/** Result of casting several lines. `doubles` is the chance that the first fish brings a second one. */
export function haul(tables: FishTables, fisher: Fisher, lines: number, doubles: number, random: Chance): Haul {
  const scene = tables.FishSceneConfig?.[fisher.scene];
  const result: Haul = { fish: [], items: [], escapes: [], bigger: 0 };
  if (!scene) return { ...result, escapes: Array(lines).fill(Escape.Empty) };
  const caught = (id: number, multi: number) => ({
    id,
    multi,
    attrs: attributesOf(tables, id, multi),
    ...(tables.FishAttrsConfig?.[id] && { skills: [id] }),
  });
  // The rod's `steady` bonus reduces the chance of escape.
  const escapes = ESCAPES * (1 - (fisher.rod?.steady ?? 0));
  for (let line = 0; line < lines; line++) {
    const luck = random();
    // The player's first casts always catch something.
    const isFish = luck >= THING || (luck >= escapes && luck < ESCAPES) || fisher.catches.total < 3;
    result.escapes.push(isFish || luck >= EMPTY ? Escape.Landed : luck < ESCAPES ? Escape.Escaped : Escape.Empty);
    if (isFish) {
      const { id, multi } = fishFor(tables, scene, fisher, random);
      const isNews = multi > (fisher.pics[id]?.multi ?? 0);
      fisher.catches = {
        ...fisher.catches,
        total: fisher.catches.total + 1,
        plain: isNews ? 0 : fisher.catches.plain + 1,
      };
      result.fish.push(caught(id, multi));
    } else if (luck >= RELIC) result.items.push({ id: thingFrom(random) });
    else if (luck >= EMPTY && scene.relics.length) {
      const id = scene.relics[Math.floor(random() * scene.relics.length)];
      // Relics have a fixed weight; only fish kings vary.
      result.fish.push(caught(id, tables.FishConfig?.[id]?.type === KING ? weigh(random, fisher.rod?.heavy) : FULL));
    }
  }
  // The client identifies doubled fish by their position, which is only possible if every line has caught something.
  const isWhole = result.fish.length === lines;
  if (isWhole && random() < doubles) result.fish.splice(1, 0, structuredClone(result.fish[0]));
  const qualities = result.fish.map(({ id }) => tables.FishConfig?.[id]?.quality ?? 0);
  result.bigger = Number(Math.max(0, ...qualities) >= BIG);
  return result;
}

/** Pages of ship's logs. */
const PAGE = 5301;
/** Other catches: scale coins, pearls, dew for the rod, order tickets. */
const THINGS: readonly (readonly [id: number, weight: number])[] = [
  [69, 50],
  [135, 20],
  [70, 10],
  [5502, 15],
  [5503, 5],
  [PAGE, 45],
];
const thingFrom = (random: Chance): number => pick(random, THINGS, ([, weight]) => weight)[0];
