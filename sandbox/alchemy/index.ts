/*
 * Lets players brew pills from herbs, with random success and quality. Both requests check the
 * formula and the room for pills, roll every attempt with the odds of the current level, and pay
 * out pills and experience together at the end. The experience reaches `learn` through `arrivals`
 * and may raise the level, so a batch keeps the odds it began with.
 */
import { System } from '../../src/core/ids';
import type { AlchemyInfo } from '../../src/growth/alchemy/messages';
import {
  ALL,
  costOf,
  EXPERIENCE,
  type FormulaRow,
  levels,
  MOST_TRIES,
  type Outcomes,
  outcomesOf,
  qualityChances,
  type Recipe,
  Stop,
  successRate,
  triesFor,
} from '../../src/growth/alchemy/rules';
import { LimitType } from '../../src/shop/shop/rows';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { whole } from '../core/fields';
import { countOf, give, type Stack, take } from '../items/counts';
import { usesLeft } from '../items/uses';

declare module '../core/records' {
  interface Player {
    alchemy: AlchemyInfo & {
      /** The player has received his first formula. */
      begun: boolean;
    };
  }
}

/** Item type of alchemy experience. */
const LESSON = 41;
const MOST_ID = 2 ** 31;
const MOST_QUALITY = 9;

const isOpen = ({ player }: Context): boolean => player.unlock.unlocked.includes(System.Alchemy);
/**
 * Leaves out `begun`, which the client is not sent.
 */
const infoOf = ({ player: { alchemy } }: Context): AlchemyInfo => ({ lv: alchemy.lv, exp: alchemy.exp });

/** Adds alchemy experience. At the highest level it stays at the maximum. */
function learn(context: Context, _id: number, count: number): { items: Stack[] } {
  const { alchemy } = context.player;
  const { AlchemyRoleConfig: rows } = context.tables;
  const needed = (): number => rows?.[alchemy.lv]?.exp ?? 0;
  alchemy.exp += count;
  // A row's `exp` is the price of leaving that level, so it is subtracted before `lv` changes. If
  // levels 1 and 2 cost 100 and 200, a player at level 1 with 340 points reaches level 3 and keeps
  // 40.
  while (rows?.[alchemy.lv + 1] && alchemy.exp >= needed()) {
    alchemy.exp -= needed();
    alchemy.lv++;
  }
  if (!rows?.[alchemy.lv + 1]) alchemy.exp = Math.min(alchemy.exp, needed());
  context.push('alchemyLevel', infoOf(context));
  return { items: [{ id: EXPERIENCE, count }] };
}

/** Returns a formula that the player owns, or refuses. */
function own(context: Context, wanted: unknown): FormulaRow {
  // Owning a formula means having at least one item with the formula's id.
  const formula = context.tables.AlchemyFormulaConfig?.[whole(wanted, 1, MOST_ID)];
  if (!isOpen(context)) throw new Refusal('尚未开启');
  if (!formula || countOf(context, formula.id) < 1) throw new Refusal('尚未获得这张丹方');
  return formula;
}

/** Draws an outcome by its weight. */
function draw(random: () => number, chances: readonly { quality: number; weight: number }[]): number {
  // Each weight is subtracted in turn until the rest falls below zero. With weights 30, 50 and 20,
  // a roll of 60 leaves 30, then -20, and so picks the second.
  let left = random() * ALL;
  const drawn = chances.find(({ weight }) => {
    left -= weight;
    return left < 0;
  });
  // If the weights add up to less than the roll, the last outcome is used. The list must not be
  // empty.
  return (drawn ?? chances[chances.length - 1]).quality;
}

/** One attempt with the probabilities shown to the player. Returns the quality of the pill, or undefined for a failure. */
export function attempt({ random }: Context, rate: number, chances: readonly { quality: number; weight: number }[]) {
  return random() * ALL < rate ? draw(random, chances) : undefined;
}

/** The probabilities of a recipe that do not depend on the level. */
export const plainOdds = (recipe: Recipe) => outcomesOf(recipe).map(([quality, { weight }]) => ({ quality, weight }));

function odds(context: Context, formula: FormulaRow): [rate: number, chances: { quality: number; weight: number }[]] {
  const { lv } = context.player.alchemy;
  const tables = context.tables;
  const chances = qualityChances(tables, lv, formula);
  return [
    successRate(tables, lv, formula),
    chances.map(({ quality, base, added }) => ({ quality, weight: base + added })),
  ];
}

export const pillOf = (outcomes: Outcomes, quality: number): Stack => ({ id: outcomes[quality]!.id, count: 1 });

/** Random extra drop of an event. Picks from the drops that have not reached their limit. */
export function dropped(
  { random }: Context,
  { dropRate }: { dropRate: number },
  drops: readonly { id: number; maxNum: number }[],
  records: Record<number, number>,
): Stack[] {
  // `dropRate` is on the same scale as `ALL`, so 0 never drops anything.
  if (random() * ALL >= dropRate) return [];
  const open = drops.filter(({ id, maxNum }) => (records[id] ?? 0) < maxNum);
  if (!open.length) return [];
  const { id } = open[Math.floor(random() * open.length)];
  // Changes the caller's `records`, which is how the limit holds over later calls.
  records[id] = (records[id] ?? 0) + 1;
  return [{ id, count: 1 }];
}

/** Number of pills that the player can still take. Some have a lifetime limit, and no more are made. */
function roomFor(context: Context, formula: FormulaRow): number {
  // The pill of the last outcome decides about the limit for the whole formula, which therefore
  // needs at least one outcome.
  const [, { id }] = outcomesOf(formula).at(-1)!;
  const isForLife = context.row('AssetsUseConfig', id)?.limitType === LimitType.Once;
  // Pills already in the bag count against the uses left: with 5 uses and 3 pills there is room
  // for 2.
  return isForLife ? Math.max(0, usesLeft(context, id) - countOf(context, id)) : Number.POSITIVE_INFINITY;
}

function rewarded(context: Context, formula: FormulaRow, qualities: readonly (number | undefined)[]) {
  const pills = qualities.flatMap((quality) => (quality ? [pillOf(formula.qualityWeights, quality)] : []));
  // Failed attempts give experience too. Three attempts with one failure give two pills and three
  // times `formula.exp`.
  return give(context, [...pills, { id: EXPERIENCE, count: formula.exp * qualities.length }]);
}

/** Gives the first formula, with herbs for it, when the cauldron is unlocked. */
function begin(context: Context): boolean {
  const { alchemy } = context.player;
  // A locked system leaves `begun` unset, so a later call can still give the formula.
  if (alchemy.begun || !isOpen(context)) return false;
  alchemy.begun = true;
  const [first] = Object.values(context.tables.AlchemyFormulaConfig ?? {});
  if (first) give(context, [{ id: first.id, count: 1 }, ...costOf(first, 10)]);
  return true;
}

/** Alchemy: turns herbs into pills. Experience improves the success rate and the quality. */
export const alchemy: Feature = {
  prepare(player) {
    player.alchemy ??= { lv: 1, exp: 0, begun: false };
  },
  record(context) {
    return { alchemyInfo: infoOf(context) };
  },
  entered: begin,
  answered(context, name, { id }) {
    if (name === 'unlockSystem' && id === System.Alchemy) begin(context);
  },
  arrivals: { [LESSON]: learn },
  settle(context, chance) {
    const { player } = context;
    const highest = levels(context.tables).length;
    // At player level 50 this gives 6, 7 or 8. The limits below keep low players at level 1 or
    // above.
    const reached = Math.floor((player.level - 20) / 5 + chance() * 3);
    if (isOpen(context)) player.alchemy.lv = Math.max(1, Math.min(highest, reached));
  },
  requests: {
    alchemyMake(context, fields) {
      const formula = own(context, fields.id);
      const count = whole(fields.count, 1, MOST_TRIES);
      // Checks the full count, as if no attempt failed, because the herbs for all of them are
      // taken before the rolls.
      if (count > roomFor(context, formula)) throw new Refusal('这种丹药已足够服用');
      take(context, costOf(formula, count));
      const [rate, chances] = odds(context, formula);
      const qualities = Array.from({ length: count }, () => attempt(context, rate, chances));
      const failed = qualities.filter((quality) => !quality).length;
      return { result: failed, rewardInfo: rewarded(context, formula, qualities) };
    },
    alchemyAuto(context, fields) {
      const formula = own(context, fields.id);
      const wanted = whole(fields.count, 1, MOST_TRIES);
      const wish = whole(fields.wish, 0, MOST_QUALITY);
      // Without `auto`, the herbs must suffice for all wanted attempts. With it, the batch shrinks
      // to what they allow.
      if (!whole(fields.auto, 0, 1) && triesFor(formula, (id) => countOf(context, id)) < wanted)
        throw new Refusal('道具不足');
      const most = Math.min(
        wanted,
        triesFor(formula, (id) => countOf(context, id)),
      );
      const [rate, chances] = odds(context, formula);
      const room = roomFor(context, formula);
      const qualities: (number | undefined)[] = [];
      let made = 0;
      let stop = 0;
      while (!stop && qualities.length < most) {
        // Compares pills made, not attempts, so failures use up no room.
        if (made >= room) {
          stop = Stop.Limit;
          break;
        }
        const quality = attempt(context, rate, chances);
        qualities.push(quality);
        if (quality) made++;
        // A `wish` of 0 means that no quality ends the batch early.
        if (wish && quality && quality >= wish) stop = Stop.Wish;
      }
      // The loop ended without a reason of its own but short of the wanted number, so the herbs
      // set the limit, as when 10 were wanted and `most` was 6.
      if (!stop && qualities.length < wanted) stop = Stop.Materials;
      const count = qualities.length;
      if (!count) return { count, failed: 0, result: stop };
      // The price is known only now, since the batch may stop early. `most` made sure that the
      // player can pay it.
      take(context, costOf(formula, count));
      return { count, failed: count - made, result: stop, rewardInfo: rewarded(context, formula, qualities) };
    },
  },
  gm: {
    /** GM command: sets the alchemy level, shortly before the next one. */
    alchemy(context, level) {
      const row = context.tables.AlchemyRoleConfig?.[whole(Number(level), 1, 1000)];
      if (!row) throw new Refusal(`没有等级 ${level}`);
      // One point below the price of the level, so the next experience raises it if there is a
      // higher one.
      Object.assign(context.player.alchemy, { lv: row.id, exp: row.exp - 1 });
      context.push('alchemyLevel', infoOf(context));
    },
  },
};
