import { DateUtils } from '../../core/dates/DateUtils';
import type { Member } from './messages';

/** What a list of members is sorted by. */
export enum SortBy {
  Rank = 0,
  Power = 1,
  Time = 2,
  Donation = 3,
}

type Compare = (a: Member, b: Member) => number;

/** Longer absences are all the same. */
const DAYS = 3;

/** By rank; then those who are there, the strongest first; then those who left last. */
function byRank(now: number): Compare {
  const start = DateUtils.getGMT8TodayStartTime(now) - DAYS * DateUtils.MS_PER_DAY;
  const lately = ({ logouttime }: Member): number => Math.max(0, logouttime - start) / 1000;
  return (a, b) => {
    if (a.identity !== b.identity) return a.identity - b.identity;
    const away = Number(a.logouttime > 0) - Number(b.logouttime > 0);
    if (away) return away;
    const later = lately(b) - lately(a);
    // Who left in the same second is told apart by power.
    return a.logouttime && Math.abs(later) >= 1 ? later : b.power - a.power;
  };
}

/** Somebody who is there has left later than everybody else. */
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
