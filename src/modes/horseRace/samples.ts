/*
 * Provides sample data with which the horse race windows can be opened without a server. `match`
 * writes a complete match into the shared `HorseRaceModel`, and the entries of `samples` call it
 * with the room state and type their window needs. Windows either read the model alone or also get
 * the room as an argument. Most entries clear `roomInfo` through `end` afterwards.
 */
import { GameModules } from '../../core/modules/GameModules';
import { beside, type Sample, type Samples } from '../../core/view/samples';
import { GameServer } from '../../net/clock/GameServer';
import { poster } from '../../ui/popups/posters/sample';
import { openWindow } from '../../ui/windows';
import { HorseRaceCreateRoomType, PlayerPreparedStatus, RoomStatus, StageType } from './consts';
import type { RoomInfo, RoomPlayer, RoundResult } from './messages';

const rider = (dbid: string, name: string, avatar: number): RoomPlayer => ({
  dbid,
  name,
  avatar: 11_300 + avatar,
  avatarFrame: 0,
  avatarUrl: '',
  isRobot: 0,
  status: PlayerPreparedStatus.PREPARED,
  isHost: 0,
  grade: 5,
  score: 260,
  token: '',
});

const hand = [3, 4, 5, 5, 6, 7, 9].map((value, i) => ({ uid: i + 1, value, effect: 0 }));
/**
 * Builds one result per round from the places. Place 1 gives 10 points and 28,810 ms, place 4
 * gives 0 points and 29,740 ms, so a better place always has the shorter time.
 */
const results = (...ranks: number[]): RoundResult[] =>
  ranks.map((rank, i) => ({ rank, score: [10, 6, 3, 0][rank - 1], time: 28_500 + 310 * rank, horseType: 1 + (i % 3) }));

/** Sample of a match in this state. */
export function match(status: RoomStatus, type = HorseRaceCreateRoomType.MATCH, round = 1): RoomInfo {
  const { HorseRaceModel: race, ActorModel } = GameModules;
  const roomInfo: RoomInfo = {
    room: 100_027,
    type,
    mode: 0,
    status,
    playerMap: {
      0: rider('1', 'Ann', 2),
      1: { ...rider(ActorModel.actorID, 'Me', 1), isHost: 1 },
      2: rider('2', 'Ben', 4),
      3: rider('3', 'Cai', 3),
    },
    spectators: [rider('4', 'Dan', 5)],
  };
  race.roomInfo = roomInfo;
  // Existing season data is kept; this block only fills in when there is none.
  race.matchInfo ??= {
    stage: StageType.STAGE_ON,
    matchId: 1,
    grade: 5,
    score: 260,
    maxGrade: 5,
    rewardGrade: 1,
    multi: 1,
    pass: 0,
    passRecord: 0,
    keepScore: 0,
    records: [],
  };
  // Replaced on every call, with a deadline three seconds after the current server time. The hand
  // is copied so that changes to it do not reach the shared constant. Results exist from
  // `SHOWRESULT` on and during `PREPARE`, which relies on the numeric order of the states. They
  // cover three rounds whatever `round` says, and each place occurs once per round.
  race.roomStatus = {
    room: roomInfo.room,
    status,
    time: GameServer.serverTimeMilli + 3000,
    round,
    selfInfo: { handCards: [...hand], horses: [1, 2, 3] },
    horses: { 0: 1, 1: 2, 2: 3, 3: 1 },
    result:
      status >= RoomStatus.SHOWRESULT || status === RoomStatus.PREPARE
        ? { 0: results(1, 3, 2), 1: results(2, 1, 1), 2: results(3, 2, 4), 3: results(4, 4, 3) }
        : null,
    settleResult: null,
  };
  return roomInfo;
}

const { MATCH, NORMAL, QUALIFYING } = HorseRaceCreateRoomType;
const { PREPARE, SELECT, SHOWSELECT, RACING, SHOWRESULT, SETTLE } = RoomStatus;
/** Ends the match like the server does, or like a player who confirms that he leaves. */
const end = (): void => {
  // Only the room is cleared; `matchInfo` and `roomStatus` stay in the model.
  GameModules.HorseRaceModel.roomInfo = null;
};
/** Sample for a window without arguments, during a match in this state. */
const during = (status: RoomStatus, type = MATCH): Sample => ({
  // The match must be in the model before the window opens, because the window gets no arguments.
  with() {
    match(status, type);
    return [];
  },
  end,
});

export const samples: Samples = {
  HorseRaceSlapPicView: poster,
  HorseRaceMatchGameView: during(PREPARE),
  HorseRaceSelectHorseView: during(SELECT, QUALIFYING),
  HorseRaceShowSelectView: during(SHOWSELECT),
  HorseRaceGameLayer: during(RACING, NORMAL),
  HorseRacePopupEmojiPanel: beside('HorseRaceGameLayer', 'emojiBtn', () => {
    // The panel sits beside a button of the game layer, so the match has to exist first and then
    // the layer.
    match(RACING, NORMAL);
    openWindow('HorseRaceGameLayer');
  }),
  HorseRaceFriendMatchView: during(PREPARE, NORMAL),
  HorseRaceRoundSettlementView: { with: () => [match(SHOWRESULT, MATCH, 2)], end },
  HorseRaceFinalSettlementView: { with: () => [match(SHOWRESULT, NORMAL, 3)], end },
  HorseRaceSettlementRankView() {
    const room = match(SETTLE, QUALIFYING, 3);
    // The numbers fit together: a base loss of 8, times stake 2 plus 1 doubled stake, gives -24.
    const record = {
      uid: 1,
      rank: 4,
      grade: 4,
      multi: 2,
      rate: 1,
      keep: 0,
      protect: 0,
      score: 200,
      addScore: -24,
      time: 1,
    };
    // `match` above has made sure that `matchInfo` exists. The same record is also handed to the
    // window below.
    GameModules.HorseRaceModel.matchInfo?.records.push(record);
    return [
      room,
      { grade: 4, score: 200, addScore: -24, rank: 4, record, rewards: [{ id: 415, count: 4 }], extraRewards: [] },
    ];
  },
};
