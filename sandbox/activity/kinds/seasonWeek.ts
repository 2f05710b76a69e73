import { WEEK } from '../../../src/activity/season/rows';
import { dayAt } from '../../../src/activity/season/rules';
import { signIn } from '../signIns';

/** Rewards for each day of the season, including days on which the player was absent. */
export const seasonWeek = signIn(WEEK, ({ context, turn }) => dayAt(turn.start, context.now));
