/*
 * Counts visits to the host's community as sign-ins, stores the actions done there today and pays
 * the rewards for both. A visit is reported through either of two requests, which differ only in
 * how they carry the numbers; both end in the same step, which counts a sign-in if the last visit
 * was on another day. Sign-in progress is held as item counts, while deeds and the visit time lie
 * on the player. The claiming requests compare those counts to find what is still due.
 */
import { records } from '../../src/core/config/rows';
import type { Deeds } from '../../src/hosts/moments/messages';
import { CIRCLE_TASKS, Count, Deed, type SignInRow } from '../../src/hosts/moments/rules';
import { sendRewardsOf } from '../activity/taskLetters';
import type { Context } from '../core/Context';
import { dayOf } from '../core/days';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, text, whole } from '../core/fields';
import { countOf, give, take } from '../items/counts';
import { endTasks } from '../tasks';

declare module '../core/records' {
  interface Player {
    /** The player's actions in his host's community today, and time of his last visit. */
    circle: { deeds: Deeds; cameAt: number };
  }
}

const MOST = 1000;
const DEEDS = [Deed.Likes, Deed.Comments, Deed.OfficialLikes, Deed.OfficialComments, Deed.Posts];

const calendarOf = ({ tables }: Context): SignInRow[] =>
  records(tables.CommunitySignInConfig).sort((a, b) => a.id - b.id);

/** Counts a sign-in. Restarts after all rewards were claimed. */
function signIn(context: Context): void {
  const [signed, rewarded] = [Count.Signed, Count.Rewarded].map((id) => countOf(context, id));
  const { length } = calendarOf(context);
  if (signed >= length) {
    // Unclaimed rewards block the restart. With 7 rows, signed 7 and rewarded 5 nothing changes;
    // with rewarded 7 both counts drop to 0 and this visit becomes sign-in 1.
    if (rewarded < signed) return;
    take(context, [
      { id: Count.Signed, count: signed },
      { id: Count.Rewarded, count: rewarded },
    ]);
  }
  give(context, [{ id: Count.Signed, count: 1 }]);
}

function came(context: Context, told: (deed: Deed) => unknown): void {
  const { player, now } = context;
  // Must run before cameAt is overwritten below, or each visit would look like a second one on the
  // same day.
  if (dayOf(player.circle.cameAt) !== dayOf(now)) signIn(context);
  const deeds = Object.fromEntries(DEEDS.map((deed) => [deed, whole(told(deed) ?? 0, 0, MOST)]));
  player.circle = { deeds, cameAt: now };
}

interface Told {
  dataType: { type: number };
  value: number;
}

/** Decodes the host's data. The simulated host does not encrypt it. */
function unpack(secret: unknown): Told[] {
  try {
    const list = JSON.parse(atob(text(secret, 10_000)));
    return (Array.isArray(list) ? list : []).map((one) => {
      const { dataType, value } = fieldsOf(one);
      return { dataType: { type: whole(fieldsOf(dataType).type, 0, MOST) }, value: whole(value, 0, MOST) };
    });
  } catch {
    throw new Refusal('游戏圈数据有误');
  }
}

/** Community pages of some hosts: rewards for visits and actions there. */
export const moments: Feature = {
  prepare(player) {
    player.circle ??= { deeds: {}, cameAt: 0 };
  },
  tasks({ player, tables }) {
    const all = tables.CommunityBaseConfig?.task ?? [];
    return { [CIRCLE_TASKS]: player.circle.cameAt ? all : [] };
  },
  newDay(context) {
    // cameAt stays as it is, so the next visit is still recognised as the first of its day.
    context.player.circle.deeds = {};
    sendRewardsOf(context, CIRCLE_TASKS, '游戏圈任务奖励');
    endTasks(context, CIRCLE_TASKS);
    return undefined;
  },
  requests: {
    circleData(context, { encryptedData }) {
      const dataList = unpack(encryptedData);
      // The first entry of a type wins; a type that is absent yields undefined, which is stored as
      // 0.
      came(context, (deed) => dataList.find(({ dataType }) => dataType.type === deed)?.value);
      return { data: { dataList } };
    },
    circleDeeds(context, fields) {
      const deeds = fieldsOf(fields.deeds);
      came(context, (deed) => deeds[deed]);
      return {};
    },
    circleFirstReward(context) {
      const rewards = context.tables.CommunityBaseConfig?.firstSignInReward ?? [];
      // The count of this item is also the mark that the reward was claimed, so a second claim is
      // refused.
      if (!context.player.circle.cameAt || countOf(context, Count.First)) throw new Refusal('还不能领取');
      give(context, [{ id: Count.First, count: 1 }]);
      return { rewardInfo: give(context, rewards) };
    },
    circleSignReward(context) {
      const [signed, rewarded] = [Count.Signed, Count.Rewarded].map((id) => countOf(context, id));
      if (signed <= rewarded) throw new Refusal('还不能领取');
      give(context, [{ id: Count.Rewarded, count: signed - rewarded }]);
      // Uses the count read before the update above. With signed 5 and rewarded 2, the rows with
      // ids 3, 4 and 5 are paid at once.
      const due = calendarOf(context).filter(({ id }) => id > rewarded && id <= signed);
      return {
        rewardInfo: give(
          context,
          due.flatMap(({ reward }) => reward),
        ),
      };
    },
  },
};
