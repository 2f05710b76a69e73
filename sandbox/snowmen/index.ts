/*
 * Answers the requests of the snowman event. Each one first finds the open run through `running`,
 * then checks the request against the player's progress, and changes that progress or the shared
 * gallery. `keptOf` and `galleryOf` return live objects, which are changed in place before `tell`
 * reports the run. Results of draws go out by push, while the other requests answer directly or
 * through `tell`.
 */
import { hasSide, PassRewardType } from '../../src/activity/base/passes/rules';
import { type EventRow, SNOWMEN } from '../../src/activity/snowmen/rows';
import { chancesOf, foundWith, snowmenOf, starsFor } from '../../src/activity/snowmen/rules';
import type { Run } from '../activity/Kind';
import { isOpen, runById, tell } from '../activity/runs';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { ids, text, whole } from '../core/fields';
import { pick } from '../core/pick';
import { give, take } from '../items/counts';
import { designsFor, galleryOf, ownDesign } from './gallery';
import { keptOf, owns, partRows, passOf, poolRows, starsNow, takeStages } from './progress';

const MOST_ID = 2 ** 31;

/**
 * Refuses ids of other kinds of activity as well as runs that are no longer open.
 */
function running(context: Context, id: unknown): Run {
  const run = runById(context, whole(id, 1, MOST_ID));
  if (run?.row.activityType !== SNOWMEN) throw new Refusal('活动未开启');
  if (!isOpen(run)) throw new Refusal('活动已结束');
  return run;
}

const rowOf = ({ context, row }: Run): EventRow => context.row('Activity54Config', row.id)!;

function snowmanOf(run: Run, wanted: unknown) {
  const id = whole(wanted, 1, MOST_ID);
  const row = snowmenOf(run.context.tables, run.row.id).find((one) => one.id === id);
  // The snowman must belong to this event, and the player needs enough stars for it.
  if (!row || starsNow(run) < row.unlockCondition) throw new Refusal('这个雪人还没有开放');
  return row;
}

/** Returns parts that the player owns, at most one of each type. */
function ownParts(run: Run, wanted: unknown, most: number): number[] {
  const parts = ids(wanted, most);
  const types = parts.map((part) => partRows(run).find(({ id }) => id === part)?.style);
  // The set is smaller than the list when two parts share a type. An empty choice is refused as
  // well.
  if (!parts.length || new Set(types).size < parts.length || !parts.every(owns(run))) throw new Refusal('部件有误');
  return parts;
}

/** The requests of the snowman event, except for its pass: draws, attempts, stars and the gallery. */
export const snowmen: Feature = {
  requests: {
    snowmanDraw(context, { id, index }) {
      const run = running(context, id);
      const pool = whole(index, 0, 1);
      const { lotteryCost, spareRewards = [] } = rowOf(run);
      const chances = chancesOf(poolRows(run, pool + 1), owns(run));
      // Checked before the payment, so a draw that could bring nothing costs nothing.
      if (!chances.length && !spareRewards[pool]?.length) throw new Refusal('这里的部件已经集齐');
      take(context, [lotteryCost[pool]]);
      if (!chances.length) {
        const spare = pick(context.random, spareRewards[pool]);
        give(context, [spare]);
        // Part 0 tells the client that a spare reward came instead of a part.
        context.push('snowmanDraw', { id: run.row.id, part: 0, spare });
        return {};
      }
      // Weighted by `chance`, so parts with a higher value come up more often.
      const part = pick(context.random, chances, ({ chance }) => chance).id;
      give(context, [{ id: partRows(run).find((one) => one.id === part)!.itemId, count: 1 }]);
      tell(run);
      context.push('snowmanDraw', { id: run.row.id, part });
      return {};
    },
    snowmanMake(context, { id, snowman, parts }) {
      const run = running(context, id);
      const row = snowmanOf(run, snowman);
      const { found } = keptOf(run);
      const known = found[row.id] ?? [];
      // The stars must be counted before `found` is updated, since the difference decides the
      // rewards.
      const before = starsFor(row, known);
      if (before === row.condition.length) throw new Refusal('这个雪人已经完成');
      found[row.id] = foundWith(row, known, ownParts(run, parts, row.requiredBody.length));
      const star = starsFor(row, found[row.id]);
      // Rewards are given for new stars only: from 1 to 3 stars brings entries 1 and 2, and an
      // attempt without a new star brings none.
      give(context, row.rewards.slice(before, star));
      tell(run);
      return { star, before };
    },
    snowmanStars(context, { id }) {
      const run = running(context, id);
      const rewards = takeStages(run);
      if (!rewards.length) throw new Refusal('暂时无法领取');
      tell(run, rewards);
      return {};
    },
    snowmanRecipe(context, { id, snowman }) {
      const run = running(context, id);
      const row = snowmanOf(run, snowman);
      const { recipes } = keptOf(run);
      const pass = passOf(run);
      // The recipe needs the top side of the pass, in addition to the stars checked in
      // `snowmanOf`.
      if (!pass || !hasSide(pass, run.progress, PassRewardType.Top)) throw new Refusal('需要先解锁战令');
      // Asking again is allowed and doesn't store the recipe twice.
      if (!recipes.includes(row.id)) recipes.push(row.id);
      tell(run);
      return {};
    },
    snowmanOwn: (context, { id }) => ({ design: ownDesign(running(context, id)) }),
    snowmanGallery: (context, { id }) => ({ list: designsFor(running(context, id)) }),
    snowmanShow(context, { id, design }) {
      const run = running(context, id);
      const { designs } = galleryOf(run);
      const { id: player } = context.player;
      // Likes belong to the player, not to a single snowman.
      const { since = context.now, likes = 0 } = designs[player] ?? {};
      // A new design replaces the old one but keeps its start and likes; only the first one starts
      // at the current time with 0.
      designs[player] = { design: ownParts(run, design, 6), since, likes };
      tell(run);
      return {};
    },
    snowmanLike(context, { id, dbid }) {
      const run = running(context, id);
      const { likeList } = keptOf(run);
      const liked = text(dbid, 24);
      if (likeList.includes(liked)) throw new Refusal('今天已经赞过了');
      // The list leaves out the player's own snowman, so nobody can like himself.
      if (!designsFor(run).some((one) => one.dbid === liked)) throw new Refusal('作品不存在');
      const { designs, likes } = galleryOf(run);
      // Snowmen of players carry their own count; likes for bots are kept apart because their
      // designs aren't stored.
      if (designs[liked]) designs[liked].likes++;
      else likes[liked] = (likes[liked] ?? 0) + 1;
      likeList.push(liked);
      const owner = context.playing.find((player) => player.id === liked);
      // Only an owner who is playing now is told of the like, through a run looked up in his own
      // context.
      const own = owner && runById(context.of(owner), run.row.id);
      if (own) tell(own);
      const { times, likeReward } = rowOf(run);
      // The list already contains this like. With `times` at 3, the first three likes are rewarded
      // and later ones still count for the snowman.
      tell(run, likeList.length <= times ? [likeReward] : []);
      return {};
    },
  },
};
