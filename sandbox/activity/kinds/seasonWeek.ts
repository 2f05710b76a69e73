import { WEEK } from '../../../src/activity/season/rows';
import { dayAt } from '../../../src/activity/season/rules';
import { signIn } from '../signIns';

/** Something for each day of the season, also for those on which the player was away. */
export const seasonWeek = signIn(WEEK, ({ context, turn }) => dayAt(turn.start, context.now));
