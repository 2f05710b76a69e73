import type { Drawn } from '../../../src/activity/suitDraw/messages';
import { DRAWS, type PoolRow, Step, SUIT_DRAW, type Times } from '../../../src/activity/suitDraw/rows';
import {
  boxesOf,
  convertedAt,
  keyOf,
  poolOf,
  poolsOf,
  ranksOf,
  scoreKey,
  wishesOf,
  wishKey,
} from '../../../src/activity/suitDraw/rules';
import { mergeStacks } from '../../../src/ui/rows';
import { Refusal } from '../../core/Feature';
import { pick } from '../../core/pick';
import { type Stack, take } from '../../items/counts';
import { isWorn } from '../../looks';
import { sendLetter } from '../../mail/letters';
import { findsIn } from '../finds';
import type { Kind, Run } from '../Kind';

const poolIn = ({ context, row }: Run, type: number): PoolRow => {
  const pool = poolOf(context.tables, row.id, type);
  if (!pool) throw new Refusal('参数错误');
  return pool;
};

/**
 * Draws a card: first its rank, with the probabilities shown to the player, then a random reward of this rank. A wish decides among the
 * outfits of the best rank.
 */
export function drawCard(random: () => number, pool: PoolRow, wish = 0): Stack {
  const { rewards } = pick(random, ranksOf(pool), ({ weight }) => weight);
  const { id, count } = rewards.find((reward) => reward.id === wish) ?? pick(random, rewards);
  return { id, count };
}

function draw(run: Run, type: number, times: number): Stack[] {
  const { context, progress } = run;
  const pool = poolIn(run, type);
  const cost = pool.cost[times];
  if (!cost || !(times in DRAWS)) throw new Refusal('参数错误');
  take(context, [cost]);
  const count = DRAWS[times as Times];
  const rewards = Array.from({ length: count }, () => drawCard(context.random, pool, progress.records[wishKey(type)]));
  const key = scoreKey(type);
  progress.records[key] = (progress.records[key] ?? 0) + count;
  const isWearable = (id: number): boolean =>
    !!context.row('FashionDressConfig', id) || !!context.row('FashionConfig', id);
  const indexList = convertedAt(rewards, isWearable, (id) => isWorn(context, id));
  run.more = { drawn: { rewards, indexList, pool: type } satisfies Drawn };
  return rewards;
}

/** Claims the bonus boxes earned by the draws of a pool. */
function openBoxes({ context, row, progress }: Run, type: number): Stack[] {
  const draws = progress.records[scoreKey(type)] ?? 0;
  const due = boxesOf(context.tables, row.id, type).filter(
    ({ score }) => score <= draws && !progress.recordList.includes(keyOf(type, score)),
  );
  progress.recordList.push(...due.map(({ score }) => keyOf(type, score)));
  return mergeStacks(due.flatMap(({ rewards }) => rewards));
}

/** Cards that give a pair of outfits. Each of the two is guaranteed after a certain number of draws. */
export const suitDraw: Kind = {
  type: SUIT_DRAW,
  operate: {
    [Step.Draw]: draw,
    [Step.Boxes](run, type) {
      poolIn(run, type);
      const rewards = openBoxes(run, type);
      if (!rewards.length) throw new Refusal('暂时无法领取');
      return rewards;
    },
    [Step.Wish](run, type, outfit) {
      if (!wishesOf(poolIn(run, type)).includes(outfit)) throw new Refusal('参数错误');
      run.progress.records[wishKey(type)] = outfit;
      return [];
    },
  },
  finds: (run, boxes) =>
    findsIn(
      run,
      boxes,
      poolsOf(run.context.tables, run.row.id).flatMap((pool) => pool.finds ?? []),
    ),
  /** Sends reached but unclaimed rewards by mail. */
  over(run) {
    const pools = poolsOf(run.context.tables, run.row.id);
    const goods = mergeStacks(pools.flatMap(({ type }) => openBoxes(run, type)));
    const text = '鹊桥已经收起，你还没有打开的喜盒都在信中。';
    if (goods.length) sendLetter(run.context, { title: '天赐良缘', text, goods });
  },
};
