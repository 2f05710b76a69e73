/*
 * Plays a board game on the run's progress: `record` is the player's tile, `records` holds the
 * tile levels and the fate card, `score` grows with the tiles crossed, and `recordList` notes
 * claimed rewards. A throw moves the player and may leave a fate card to be drawn. That card must
 * be met before the next throw, which it may then influence. When the run is over, unclaimed
 * rewards are collected and mailed.
 */
import {
  BOARD,
  type BoardRow,
  CHOSEN_DIE,
  DIE,
  Fate,
  House,
  Step,
  type TileRow,
} from '../../../src/activity/board/rows';
import {
  canRise,
  EXTRA,
  FACES,
  FATE,
  levelOf,
  rewardOf,
  rewardsAt,
  scoresUpTo,
  tileAt,
  tilesOf,
  timesAtStop,
  timesOnWay,
  wayOf,
} from '../../../src/activity/board/rules';
import { mergeStacks } from '../../../src/ui/rows';
import { Refusal } from '../../core/Feature';
import { pick } from '../../core/pick';
import { give, type Stack, take } from '../../items/counts';
import { sendLetter } from '../../mail/letters';
import type { Kind, Run } from '../Kind';

const [ALL, CHANGED] = [10_000, 3];
const NOTHING = '暂时无法领取';

const boardOf = ({ context, row }: Run): BoardRow => context.row('Activity21TypeConfig', row.id) ?? {};

/**
 * The config row depends on the tile's current level, so a row read before a level change is out
 * of date afterwards.
 */
const rowOf = ({ context, row, progress }: Run, tile: number): TileRow =>
  tileAt(context.tables, row.id, tile, levelOf(progress.records, tile))!;

/** Throws the dice: two if the fate card says so. The first one can be chosen. */
function facesOf({ context }: Run, fate: number, chosen?: number): number[] {
  const roll = (): number => 1 + Math.floor(context.random() * FACES);
  // A chosen face replaces the first die only; with `Fate.Twins` the second one is still random.
  return [chosen ?? roll(), ...(fate === Fate.Twins ? [roll()] : [])];
}

/** Moves the player, collects items on the way and gives the reward of the final tile. */
function move(run: Run, die: number, chosen?: number): undefined {
  const { context, row, progress } = run;
  // The sign tells the state of the card: negative means waiting to be drawn, positive means in
  // force for this throw, and 0 means none.
  const fate = progress.records[FATE] ?? 0;
  if (fate < 0) throw new Refusal('先抽一支签吧');
  // Paid after the refusal above, so a player with a waiting card keeps the die.
  take(context, [{ id: die, count: 1 }]);
  const points = facesOf(run, fate, chosen);
  const sum = points.reduce((a, b) => a + b, 0);
  const step = fate === Fate.Backwards ? -sum : sum;
  const way = wayOf(progress.record, step, tilesOf(context.tables, row.id).length).map((tile) => rowOf(run, tile));
  // The final tile is marked for `timesOnWay`, because a card may treat it differently from the
  // tiles passed.
  for (const [i, { score }] of way.entries()) progress.score += score * timesOnWay(fate, i === way.length - 1);

  const stop = way[way.length - 1];
  const reward = rewardOf(context.tables, stop);
  const won = reward ? [{ id: reward.id, count: reward.count * timesAtStop(fate) }] : [];
  progress.record = stop.number;
  // Raised after the reward was looked up, so this visit pays for the old level and the next one
  // for the new.
  if (canRise(stop)) progress.records[stop.number] = stop.level + 1;
  // Overwrites the card used in this throw, so it works once. A Fortune tile stores the next card
  // as a negative number until `meetFate` runs.
  progress.records[FATE] = stop.subType === House.Fortune ? -pick(context.random, FATES) : 0;
  // A tile that has never been raised has no record and is reported with level 1.
  const { [FATE]: next, [stop.number]: level = 1 } = progress.records;
  context.push('boardMove', {
    id: row.id,
    points,
    step,
    record: stop.number,
    records: { [FATE]: next, [stop.number]: level },
    rewardInfo: give(context, won),
  });
}

/**
 * A numeric enum also lists its names among its values, so the filter keeps the numbers.
 */
const FATES = Object.values(Fate).filter((fate) => typeof fate === 'number');

/** Raises or lowers the level of some random tiles. */
function changeTiles(run: Run, by: 1 | -1): Record<number, number> {
  // Returns the new levels without storing them; `meetFate` does that. Tiles already at the limit
  // in the given direction are left out, so fewer than three may change, or none.
  const { context, row } = run;
  const tiles = tilesOf(context.tables, row.id).map((tile) => rowOf(run, tile));
  const open = tiles.filter((tile) => (by > 0 ? canRise(tile) : tile.level > 1));
  const changed: Record<number, number> = {};
  while (open.length && Object.keys(changed).length < CHANGED) {
    const tile = pick(context.random, open);
    // Removed from the choice, so no tile changes twice through one card.
    open.splice(open.indexOf(tile), 1);
    changed[tile.number] = tile.level + by;
  }
  return changed;
}

/** Additional rewards of a fate card. */
const rewardsOfCard = ({ context, row }: Run, fate: number): readonly Stack[] =>
  context.tables.Activity21BuildConfig?.[row.id]?.[fate]?.rewards ?? [];

/** Applies the drawn fate card, now or at the next throw. */
function meetFate(run: Run): undefined {
  const { context, row, progress } = run;
  const type = -(progress.records[FATE] ?? 0);
  if (type <= 0) throw new Refusal('没有待抽的签');
  const changed = type === Fate.Hail ? changeTiles(run, -1) : type === Fate.Blossom ? changeTiles(run, 1) : {};
  if (type === Fate.Crane) progress.record = 0;
  const isOver = [Fate.Crane, Fate.Hail, Fate.Blossom].includes(type);
  // Cards that act at once leave 0 behind. Others turn positive here, for example from
  // `-Fate.Twins` to `Fate.Twins`, and wait for the next throw.
  const records = { ...changed, [FATE]: isOver ? 0 : type };
  Object.assign(progress.records, records);
  const rewards = rewardsOfCard(run, type);
  context.push('boardFate', {
    id: row.id,
    type,
    record: progress.record,
    records,
    ...(rewards.length && { rewardInfo: give(context, rewards) }),
  });
}

function openBox(run: Run, score: number): readonly Stack[] {
  const { context, row, progress } = run;
  const rewards = rewardsAt(context.tables, row.id, score);
  if (!rewards || score > progress.score || progress.recordList.includes(score)) throw new Refusal(NOTHING);
  // Box scores and `EXTRA` share this list, and an entry in it blocks a second claim.
  progress.recordList.push(score);
  return rewards;
}

function takeExtra(run: Run): readonly Stack[] {
  const { score, rewards } = boardOf(run);
  const { progress } = run;
  if (!score || !rewards || progress.score < score || progress.recordList.includes(EXTRA)) throw new Refusal(NOTHING);
  progress.recordList.push(EXTRA);
  return rewards;
}

/** All reached but unclaimed rewards, including those of a fate card that the player has not drawn. */
function left(run: Run): Stack[] {
  const { context, row, progress } = run;
  // Copied into a new array, because the pushes below would otherwise add to the config table's
  // own rewards.
  const goods = [...rewardsOfCard(run, -(progress.records[FATE] ?? 0))];
  // Clears the waiting card, so its rewards cannot be given again by drawing it.
  if (goods.length) progress.records[FATE] = 0;
  const { score } = boardOf(run);
  if (score && progress.score >= score && !progress.recordList.includes(EXTRA)) goods.push(...takeExtra(run));
  for (const box of scoresUpTo(context.tables, row.id, progress.score))
    if (!progress.recordList.includes(box)) goods.push(...openBox(run, box));
  return mergeStacks(goods);
}

/** Board game: the player crosses a lake by throwing dice. */
export const board: Kind = {
  type: BOARD,
  operate: {
    [Step.Roll]: (run) => move(run, DIE),
    [Step.RollChosen](run, face) {
      if (face < 1 || face > FACES) throw new Refusal('参数错误');
      return move(run, CHOSEN_DIE, face);
    },
    [Step.Box]: openBox,
    [Step.Fate]: meetFate,
    [Step.Extra]: takeExtra,
  },
  finds(run, boxes) {
    const { finds = [] } = boardOf(run);
    return finds.flatMap(({ id, rate }) => {
      // Each box rolls separately for each item. A rate of 2500 out of 10,000 finds the item in
      // about one box of four.
      const count = Array.from({ length: boxes }).filter(() => run.context.random() * ALL < rate).length;
      return count ? [{ id, count }] : [];
    });
  },
  over(run) {
    const goods = left(run);
    const text = '莲池的小船已经靠岸，你还没有领取的奖励都在信中。剩余的骰子留到下次再用。';
    if (goods.length) sendLetter(run.context, { title: '莲池寻宝', text, goods });
  },
};
