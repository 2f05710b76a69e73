import { DAY, startOfDay } from '../../core/dates/days';
import { type SeasonInfo, Stage } from './messages';
import type { ArenaBase, MatchRow } from './tables';

/** A room has eight players and three steps. The winner reaches the next round. */
export const IN_ROOM = 8;
export const STEPS = 3;

/** Rounds by number of participants. */
export const Room_Config: Readonly<
  Record<number, { peopleNum: number; roomCount: number; battleCount: number; title0: string; title1: string }>
> = {
  512: { peopleNum: 512, roomCount: 64, battleCount: 9, title0: 'txdy_title_1_L', title1: 'txdy_title_1_s' },
  64: { peopleNum: 64, roomCount: 8, battleCount: 6, title0: 'txdy_title_2_L', title1: 'txdy_title_2_s' },
  8: { peopleNum: 8, roomCount: 1, battleCount: 3, title0: 'txdy_title_3_L', title1: 'txdy_title_3_s' },
};
/** Payment id of the season pass. */
export const TOPARENA_FUND_PAY_ID = 10900;

/** Size of the largest round, which has no bets. */
export const LARGEST = 512;

/** Title and text for the winner of each ranking. */
export const Rank_Title_Config: Readonly<Record<number, { titleId: number; rewardTitle: number }>> = {
  1: { titleId: 11240, rewardTitle: 30098020 }, // 万人空巷
  2: { titleId: 11237, rewardTitle: 30098019 }, // 天下第一
  3: { titleId: 11241, rewardTitle: 30098021 }, // 慧眼伯乐
};

/** Number of participants in a round, depending on the size of the season's first round; −1 if there is no such round. */
export function sizeOfRound(matchMode: number, round: number): number {
  if (!matchMode || round < 0) return -1;
  let size = matchMode;
  for (let i = 0; i < round; i++) size = Math.round(size / IN_ROOM);
  return size;
}

export function roundsOf(matchMode: number): number {
  let rounds = 0;
  for (let size = matchMode; size >= IN_ROOM; size = Math.round(size / IN_ROOM)) rounds++;
  return rounds;
}

/** Round with this number of participants; −1 if the season has none. */
export function roundOfSize(matchMode: number, size: number): number {
  if (!Room_Config[size] || matchMode < size) return -1;
  let round = 0;
  for (let left = matchMode; left > size; left = Math.round(left / IN_ROOM)) round++;
  return round;
}

/** Rank of a participant with this number of won fights. */
export function placeByWins(matchMode: number, wins: number): number {
  if (!matchMode) return 0;
  return wins < 0 ? -1 : 2 ** ((Room_Config[matchMode]?.battleCount ?? 0) - wins);
}

// ---- the course of a season

export interface Moment extends Pick<SeasonInfo, 'stage' | 'round' | 'step'> {
  at: number;
}

/** When fights of a round are decided, in ms. */
export const fightTimes = (match: MatchRow, { roundFightTime }: ArenaBase, round: number): number[] => {
  const day = startOfDay(match.promotionStartTime) + round * DAY;
  return roundFightTime.slice(0, STEPS).map((seconds) => day + 1000 * seconds);
};

/** All moments of a season in order. Each round is drawn when the previous one is decided. */
export function courseOf(match: MatchRow, base: ArenaBase): Moment[] {
  const moments: Moment[] = [{ at: match.startTime, stage: Stage.Audition, round: 0, step: 0 }];
  const rounds = roundsOf(match.matchMode);
  const under = 1000 * base.battleLastTime;
  let free = match.promotionStartTime;
  for (let round = 0; round < rounds; round++) {
    const day = startOfDay(match.promotionStartTime) + round * DAY;
    const bets = base.guessTime === undefined ? match.attrsLockTime : day + 1000 * base.guessTime;
    const times = fightTimes(match, base, round);
    const hasBets = sizeOfRound(match.matchMode, round) < LARGEST;
    moments.push(
      { at: free, stage: Stage.Preparation, round, step: 0 },
      // Without bets, players can fix their strength until the first fight.
      { at: Math.max(free, bets), stage: hasBets ? Stage.Guessing : Stage.Preparation, round, step: 0 },
    );
    for (const [step, at] of times.entries())
      moments.push(
        { at: step ? times[step - 1] : at - 2 * under, stage: Stage.Waiting, round, step },
        { at: at - under, stage: Stage.Fighting, round, step },
      );
    free = times[times.length - 1];
  }
  moments.push(
    { at: free, stage: Stage.Show, round: Math.max(0, rounds - 1), step: STEPS },
    { at: match.endTime, stage: Stage.Closed, round: Math.max(0, rounds - 1), step: STEPS },
  );
  return moments;
}

// ---- messages at the start of a round

/** The last state of the season that was shown on this device. */
export interface Seen {
  round: number;
  stage: number;
  selfRound: number;
}

/** Whether the player has advanced or was eliminated; undefined if there is no news. */
export function newsOf(before: Seen | undefined, now: Seen): boolean | undefined {
  const hasMoved =
    !!before && (before.round < now.round || (before.stage === Stage.Audition && now.stage > Stage.Audition));
  if (!hasMoved) return undefined;
  if (now.selfRound > before.selfRound) return true;
  return now.selfRound === before.selfRound && now.round === now.selfRound + 1 ? false : undefined;
}
