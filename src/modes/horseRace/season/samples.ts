/*
 * Fills the model with an invented season, so that the views of the season have data to show. Each
 * entry of `samples` builds its data when it is called, not on import, and replaces `matchInfo` as
 * a side effect. The id of a loaded match is kept, so its season times still apply.
 */
import { GameModules } from '../../../core/modules/GameModules';
import type { Samples } from '../../../core/view/samples';
import { GameServer } from '../../../net/clock/GameServer';
import { StageType } from '../consts';
import type { MatchInfo, MatchRecord } from '../messages';

/** Sample data of a player in the middle of a season. */
function season(pass: 0 | 1 = 0): [] {
  const now = GameServer.serverTimeMilli;
  // `more` is spread last and wins over the defaults. Times lie 1,700,000 ms apart: record 5 is
  // that old, and record 1 five times as old.
  const record = (uid: number, more: Partial<MatchRecord>): MatchRecord => ({
    ...{ uid, rank: 1, grade: 4, multi: 1, rate: 0, keep: 0, protect: 0, score: 240, addScore: 20 },
    ...{ time: now - 1_700_000 * (6 - uid), ...more },
  });
  // From the second record on, `score` is the previous score plus `addScore`: 200 − 16 = 184, then
  // 184 + 120 = 304.
  const info: MatchInfo = {
    stage: StageType.STAGE_RACE_START,
    matchId: GameModules.HorseRaceModel.matchInfo?.matchId || 1,
    grade: 5,
    score: 260,
    maxGrade: 5,
    rewardGrade: 3,
    multi: 3,
    pass,
    passRecord: 0,
    keepScore: 0,
    records: [
      record(1, { rank: 2, score: 200, addScore: 10 }),
      record(2, { rank: 4, multi: 3, rate: 1, keep: 2, score: 184, addScore: -16 }),
      record(3, { rank: 1, multi: 3, rate: 3, score: 304, addScore: 120, grade: 5 }),
      record(4, { rank: 3, multi: 2, protect: 2, score: 304, addScore: 0, grade: 5 }),
      record(5, { rank: 4, multi: 2, score: 272, addScore: -32, grade: 5 }),
    ],
  };
  GameModules.HorseRaceModel.matchInfo = info;
  return [];
}

export const samples: Samples = {
  HorseRaceLevelRewardView: () => season(),
  HorseRaceRankMainView: () => season(),
  HorseRaceTaskView: () => season(),
  HorseRacePackView: () => season(),
  HorseRaceVIPCardView: () => season(),
  HorseRaceLogView: () => season(),
};
