/*
 * Builds the list of snowmen that a player sees in an event, mixing those shown by players with
 * ones made up for bots. Players' designs and all likes given are stored in the world, under the
 * activity and the start of its run; bots' designs are computed anew at each call from a fixed
 * seed. The number of likes shown is the stored likes plus an amount that grows with time.
 */
import type { Design } from '../../src/activity/snowmen/messages';
import { PART_TYPES } from '../../src/activity/snowmen/rows';
import { partsOf } from '../../src/activity/snowmen/rules';
import { SeededRandom } from '../../src/core/random/SeededRandom';
import type { Run } from '../activity/Kind';
import { peopleOf } from '../bots/people';
import { DAY } from '../core/days';
import { FIRST_HEAD, wornBy } from '../looks';

/**
 * `likes` holds only those given by players; the ones that come with time are added from `since`
 * when the list is read.
 */
interface Shown {
  design: number[];
  since: number;
  likes: number;
}

/** Snowmen shown in one run of the event. */
interface Gallery {
  start: number;
  designs: Record<string, Shown>;
  /** Likes given by players to bots' snowmen. */
  likes: Record<string, number>;
}

declare module '../core/records' {
  interface World {
    /** By activity id. */
    snowmen?: Record<number, Gallery>;
  }
}

const [HEAD, FRAME] = [102, 103];
/** Bots: snowmen on the first day, additional ones per day, and maximum in the list. */
const [FIRST_DAY, EACH_DAY, MOST_LISTED] = [6, 4, 60];
/**
 * One like every 40 minutes, so the maximum of 99 is reached after 66 hours.
 */
const [TIME_FOR_A_LIKE, MOST_LIKES] = [DAY / 36, 99];

const current = ({ context, row, turn }: Run): Gallery | undefined => {
  const gallery = context.server.worldOf(context.player).snowmen?.[row.id];
  // A gallery left from an earlier run has another start and counts as absent.
  return gallery?.start === turn.start ? gallery : undefined;
};

/** The gallery of the current run, for changes. */
export function galleryOf(run: Run): Gallery {
  const { world } = run.context;
  world.snowmen ??= {};
  // The first change in a new run replaces the gallery of the previous one. Callers change the
  // returned object in place.
  if (!current(run)) world.snowmen[run.row.id] = { start: run.turn.start, designs: {}, likes: {} };
  return world.snowmen[run.row.id];
}

/**
 * Zero for a time in the future, then rising in whole steps up to the maximum.
 */
const admirers = (from: number, now: number): number =>
  Math.min(MOST_LIKES, Math.max(0, Math.floor((now - from) / TIME_FOR_A_LIKE)));

export const ownDesign = (run: Run): number[] => current(run)?.designs[run.context.player.id]?.design ?? [];

const likesFor = (shown: Shown | undefined, now: number): number =>
  shown ? shown.likes + admirers(shown.since, now) : 0;
export const likesOf = (run: Run): number => likesFor(current(run)?.designs[run.context.player.id], run.context.now);

/** Snowmen built by bots. Identical at each call. */
function madeByPeople(run: Run): Design[] {
  const { context, row, turn } = run;
  const { server, now, tables } = context;
  const world = server.worldOf(context.player);
  const parts = partsOf(tables, row.id);
  const day = Math.floor((now - turn.start) / DAY);
  // On the third day `day` is 2, so 6 + 4 * 2 = 14 bots take part.
  const people = peopleOf(server, world).slice(0, FIRST_DAY + EACH_DAY * day);
  return people.map(({ id, name, head }, i) => {
    // The seed depends only on the run and the position in the list. The order of the draws below
    // matters too: another draw in between would change the designs in running events.
    const chance = new SeededRandom(turn.start / 1000 + i + 1);
    const design = PART_TYPES.flatMap((type) => {
      const those = parts.filter(({ style }) => style === type);
      // Some snowmen lack a hat, scarf or clothes.
      return type > 3 && chance.nextVal() < 0.2 ? [] : [those[chance.nextVal(0, those.length)].id];
    });
    // Must agree with the number of bots per day above: positions 0 to 5 give day 0, 6 to 9 day 1,
    // 10 to 13 day 2.
    const since = turn.start + Math.max(0, Math.ceil((i + 1 - FIRST_DAY) / EACH_DAY)) * DAY;
    // The drawn factor stays the same for a bot, so its likes never fall as time passes.
    const like = Math.round(admirers(since, now) * chance.nextVal()) + (current(run)?.likes[id] ?? 0);
    return { dbid: id, design, like, name, avatar: FIRST_HEAD + head };
  });
}

/** Snowmen of others, most liked first. */
export function designsFor(run: Run): Design[] {
  const { server, player, now } = run.context;
  const shown = Object.entries(current(run)?.designs ?? {}).flatMap(([id, one]): Design[] => {
    const other = server.players.get(id);
    // Leaves out the player's own snowman and those whose owner is not found.
    if (!other || id === player.id) return [];
    const { [HEAD]: avatar, [FRAME]: avatarFrame } = wornBy(other, now);
    return [
      { dbid: id, design: one.design, like: likesFor(one, now), name: other.name || '无名修士', avatar, avatarFrame },
    ];
  });
  // `snowmanLike` accepts only snowmen from this list, so the cut also limits what can be liked.
  return [...shown, ...madeByPeople(run)].sort((a, b) => b.like - a.like).slice(0, MOST_LISTED);
}
