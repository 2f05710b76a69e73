import { DateUtils } from '../../core/dates/DateUtils';
import type { Member } from './messages';

/** Sort order of the member list. */
export enum SortBy {
  Rank = 0,
  Power = 1,
  Time = 2,
  Donation = 3,
}

type Compare = (a: Member, b: Member) => number;

/** Maximum number of days distinguished for offline members. */
const DAYS = 3;

/** Sorts by rank, then online members by power, then offline ones by their logout. */
function byRank(now: number): Compare {
  const start = DateUtils.getGMT8TodayStartTime(now) - DAYS * DateUtils.MS_PER_DAY;
  const lately = ({ logouttime }: Member): number => Math.max(0, logouttime - start) / 1000;
  return (a, b) => {
    if (a.identity !== b.identity) return a.identity - b.identity;
    const away = Number(a.logouttime > 0) - Number(b.logouttime > 0);
    if (away) return away;
    const later = lately(b) - lately(a);
    // For logouts within the same second, compare the power.
    return a.logouttime && Math.abs(later) >= 1 ? later : b.power - a.power;
  };
}

/** Online members count as the latest logout. */
const left = ({ logouttime }: Member): number => logouttime || Number.MAX_SAFE_INTEGER;

const COMPARE: Record<Exclude<SortBy, SortBy.Rank>, Compare> = {
  [SortBy.Power]: (a, b) => a.power - b.power,
  [SortBy.Time]: (a, b) => left(b) - left(a),
  [SortBy.Donation]: (a, b) => a.weekdonate - b.weekdonate,
};

export function sorted(members: readonly Member[], by: SortBy, isFlipped: boolean, now: number): Member[] {
  if (by === SortBy.Rank) return [...members].sort(byRank(now));
  const compare = COMPARE[by];
  return [...members].sort((a, b) => (isFlipped ? compare(a, b) : compare(b, a)));
}
