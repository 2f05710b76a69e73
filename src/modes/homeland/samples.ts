/*
 * Supplies the homeland windows with data so that they can be opened outside normal play. Entries
 * are keyed by window name and usually return the list of arguments for opening it. The like log
 * and the exchange log are put into the shared HomelandModel instead, so those entries return an
 * empty list. The map window has a start function, which prepares its surroundings and opens the
 * window itself.
 */
import { TileMapManager } from '../../battle/map/tiles/TileMapManager';
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import { GameServer } from '../../net/clock/GameServer';
import { openWindow } from '../../ui/windows';

const layout = { mapId: 1, layout: { 171001: [{ x: 25, y: 90, dir: 1 }] } };

/**
 * The uid doubles as the time, so a message with a higher uid is also the later one.
 */
const said = (uid: number, msg: string) => ({ uid, msg, time: uid, summary: { dbid: '1', name: 'Ann', level: 3 } });

const DAY = 86_400_000;
const guest = { dbid: '1', name: 'Maximilian Wolf', level: 130 };
/**
 * Reads the server clock when called, so the ages stay right however late a sample is opened.
 */
const daysAgo = (days: number): number => GameServer.serverTimeMilli - days * DAY;

export const samples: Samples = {
  HomelandRankMainView() {
    // The dbid of the guest is replaced by 1 and 2, so the two likes come from different players.
    const _likeRecord = [1, 2].map((days) => ({ summary: { ...guest, dbid: String(days) }, time: daysAgo(days) }));
    Object.assign(GameModules.HomelandModel, { _likeRecord });
    return [];
  },
  HomelandExchangeMainView() {
    const log = [1, 2].map((days) => ({
      ...{ itemId: 181_001, exchangeId: 181_002, summary: guest },
      time: daysAgo(days),
    }));
    const records = GameModules.HomelandModel.getExchangeRecords();
    // Empties and refills the array in place, because assigning a new array here would not change
    // the one that was handed out.
    records.splice(0, records.length, ...log);
    return [];
  },
  HomelandMapPanel: {
    start: () => {
      // The test does not load map files.
      if (!TileMapManager.mapConfig.size)
        TileMapManager.mapConfig.set('homeland_island', { gridData: [[[1, 1, 1, 1]]] });
      openWindow('HomelandMapPanel');
    },
  },
  HomelandLayoutMissingPanel: () => [[{ id: 171_001, haveCount: 1, needCount: 3 }], layout],
  HomelandShareCodeView: () => ['ABCD2345'],
  HomelandBuildingDetailView: () => [170_021, [170_021, 170_022]],
  HomelandLevelScuessPanel: () => [3],
  HomelandBuildingLvUpView: () => [170_021, 2],
  HomelandBuildingStarUpView: () => [[{ id: 171_001, leftLv: 0, rightLv: 1 }]],
  HomelandStatueRewardView: () => [[[{ id: 1, count: 3 }], []]],
  HomelandMessageBoardView: () => ['', { records: [said(1, 'Hello'), said(2, 'Such a nice home! '.repeat(9))] }],
  HomelandClueDetailView: () => [171_006],
  HomelandDrawResultView: () => [[{ id: 181_001, count: 2, quality: 2, unlockLevel: 0, lock: false, type: 1 }]],
  HomelandExchangeChooseView: () => [[], true, () => {}],
  HomelandExchangeTipsView: () => [[181_001], () => {}],
  HomelandExchangeConfirmView: () => [
    { uid: 1, itemId: 181_001, exchanges: [181_002], summary: { dbid: '1', name: 'Ann' } },
  ],
  HomelandMessageBoardEdit: () => [() => {}],
};
