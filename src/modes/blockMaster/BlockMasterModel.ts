import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { closeWindow } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';
import { noAdverts } from '../base/miniGames/adverts';
import { MiniGameRun } from '../base/miniGames/MiniGameRun';
import { MiniGame } from '../temple/messages';
import {
  type Board,
  CHOOS_ECOUNT,
  cellsOf,
  clearLines,
  dealRow,
  emptyBoard,
  fitsAnywhere,
  fitsAt,
  fullLines,
  isStuck,
  type Lines,
  levelAt,
  placesOf,
} from './board';

const REVIVE_ADVERT = 1003;
const [NO_HOLD, REVIVE] = [30080130, 30080135]; // 没有收纳道具了 / 木块放不下了。观看广告，换一批木块继续，并获得{0}个刷新道具和{1}个收纳道…
const NONE = -1;
/** Available colours of blocks. Each run uses some of them. */
export const TYPE_LIST = [1, 2, 3, 4, 5];

export enum BlockMasterPropType {
  hold = 1,
  refresh = 2,
}
const { hold: HOLD, refresh: REFRESH } = BlockMasterPropType;

const newGame = (sequenceId: number) => ({
  isGameOver: false,
  sequenceId,
  map: emptyBoard(),
  /** Shape id for each place of the row. The last place is the hold box. */
  blockChoose: Array<number>(CHOOS_ECOUNT + 1).fill(NONE),
  chooseType: Array<number>(CHOOS_ECOUNT + 1).fill(1),
  score: 0,
  level: 1,
  gameTimer: 0,
  cellType: TYPE_LIST[Math.floor(Math.random() * TYPE_LIST.length)],
  prop: {} as Partial<Record<BlockMasterPropType, number>>,
  blocks: {} as Record<number, number>,
  lines: {} as Record<number, number>,
  refresh: 0,
  hold: 0,
  revive: 0,
  refreshAdCount: 0,
  holdAdCount: 0,
  totalRefresh: 0,
  /** True while a sent report has no reply. */
  hasUndealMsg: false,
});
export type BlockMasterGameData = ReturnType<typeof newGame>;

/**
 * Puzzle game: the player places wooden blocks on a board, where full rows and columns are cleared. It ends when no
 * block fits any more.
 */
export class BlockMasterModel extends MiniGameRun<BlockMasterGameData> {
  protected readonly run = {
    game: MiniGame.BlockMaster,
    progressKey: 'woodProgress',
    saveKey: 'BlockMaster_LocalKey_',
  } as const;
  private data!: BlockMasterGameData;
  /** True while a report is being sent. Blocks cannot be placed then. */
  isGameLock = false;

  GetGameData(): BlockMasterGameData {
    return this.data;
  }
  countOf(prop: BlockMasterPropType): number {
    return this.data.prop[prop] ?? 0;
  }
  private add(prop: BlockMasterPropType, count: number): void {
    this.data.prop[prop] = this.countOf(prop) + count;
  }
  private keep(): void {
    this.save(this.data);
  }
  private changed(): void {
    this.keep();
    dispatch(MessageDef.BLOCK_MASTER_GAME_VIEW_UPDATE);
  }

  // ---- begin and end

  StartGame(saved?: BlockMasterGameData): void {
    this.isGameLock = false;
    this.entered();
    if (!saved) this.InitGame();
    else this.resume(saved);
    openWindow('BlockMasterGameView');
    if (saved) this.checkGameOver();
  }

  InitGame(): void {
    this.data = newGame(this.GetSequenceId());
    const { initRefresh, initStore } = GameModules.Config.BlockMasterBaseConfig!;
    this.data.prop = { [HOLD]: initRefresh, [REFRESH]: initStore };
    this.keep();
    this.refreshChoose();
  }

  /** Deals the row that was due when the run was interrupted, unless the report for it has not been accepted yet. */
  private resume(saved: BlockMasterGameData): void {
    this.data = saved;
    const isDue = !saved.blockChoose.slice(0, CHOOS_ECOUNT).some((id) => id >= 0);
    const isKnown = this.isKnown();
    saved.hasUndealMsg = false;
    if (isDue && isKnown) this.dealRefreshChoose();
    else if (isDue) this.refreshChoose();
  }

  /** Whether the server has accepted the report that belongs to the current row. */
  private isKnown(): boolean {
    const { totalRefresh } = this.data;
    return totalRefresh > 0 && (this.onServer?.totalRefresh ?? 0) >= totalRefresh;
  }

  private get onServer() {
    return GameModules.TempleModel.GetPlayData(MiniGame.BlockMaster)?.extra;
  }

  ExitGame(): void {
    closeWindow('BlockMasterGameView');
    this.left();
  }

  SettleGame(): void {
    this.requestPreventionCheat(() => this.settle(0, this.data.score));
  }

  // ---- blocks

  isBlockCanSetMap = (id: number, row: number, col: number): boolean =>
    fitsAt(GameModules.Config, this.data.map, id, row, col);
  IsBlcokCanSetMapAny = (id: number): boolean => fitsAnywhere(GameModules.Config, this.data.map, id);
  GetBlockSetMapPos = (id: number) => placesOf(GameModules.Config, this.data.map, id);
  GetMapEliminateData = (board: Board): Lines => fullLines(board);

  SetBlockInMap(slot: number, row: number, col: number): boolean {
    const { data } = this;
    const id = data.blockChoose[slot];
    if (this.isGameLock || id < 0 || !this.isBlockCanSetMap(id, row, col)) return false;
    for (const [r, c] of cellsOf(GameModules.Config, id)) data.map[row + r][col + c] = data.chooseType[slot];
    data.blocks[id] = (data.blocks[id] ?? 0) + 1;
    data.blockChoose[slot] = NONE;
    this.AddScore(GameModules.Config.BlockMasterBlockConfig![id]!.score);
    this.keep();
    return true;
  }

  checkElimit(): Lines {
    const { data } = this;
    const lines = fullLines(data.map);
    const count = lines.rows.length + lines.cols.length;
    if (!count) return lines;
    clearLines(data.map, lines);
    data.lines[count] = (data.lines[count] ?? 0) + 1;
    this.AddScore(GameModules.Config.BlockMasterScoreConfig?.[count]?.score ?? 0);
    this.keep();
    return lines;
  }

  private AddScore(points: number): void {
    this.data.score += points;
    this.data.level = levelAt(this.data.score);
  }

  // ---- props

  UsePropHoldBox(slot: number): boolean {
    const { data } = this;
    if (this.isGameLock || slot === CHOOS_ECOUNT || data.blockChoose[CHOOS_ECOUNT] >= 0) return false;
    if (this.countOf(HOLD) <= 0) {
      tip(NO_HOLD);
      return false;
    }
    data.blockChoose[CHOOS_ECOUNT] = data.blockChoose[slot];
    data.chooseType[CHOOS_ECOUNT] = data.chooseType[slot];
    data.blockChoose[slot] = data.chooseType[slot] = NONE;
    this.add(HOLD, -1);
    data.hold++;
    this.changed();
    return true;
  }

  /** Replaces the row. The prop is used up only when the new row arrives. */
  usePropRefresh(): void {
    if (this.isGameLock) return;
    if (this.countOf(REFRESH) <= 0) {
      tip(() => say('没有刷新道具了'));
      return;
    }
    const used = (): void => {
      this.add(REFRESH, -1);
      this.data.refresh++;
      this.checkGameOver();
    };
    this.refreshChoose(NONE, used, 1);
  }

  AdGetRefresh(): void {
    this.add(REFRESH, GameModules.Config.BlockMasterBaseConfig!.refreshAdsReward);
    this.data.refreshAdCount++;
    this.changed();
  }
  AdGetHold(): void {
    this.add(HOLD, GameModules.Config.BlockMasterBaseConfig!.storeAdsReward);
    this.data.holdAdCount++;
    this.changed();
  }

  // ---- new rows

  /** Reports to the server and then deals a new row. `props`: number of props that pay for it. */
  refreshChoose(level = NONE, dealt?: () => void, props = 0): void {
    this.requestPreventionCheat(() => this.dealRefreshChoose(level, dealt), props);
  }

  dealRefreshChoose(level = NONE, dealt?: () => void): void {
    const { data } = this;
    const row = dealRow(GameModules.Config, data.map, level < 0 ? data.level : level, Math.random);
    for (const [slot, id] of row.entries()) {
      data.blockChoose[slot] = id;
      data.chooseType[slot] = data.cellType;
    }
    data.totalRefresh++;
    if (dealt) dealt();
    else this.checkGameOver();
    this.changed();
  }

  // ---- end

  checkGameOver(): void {
    const { data } = this;
    const props = { hold: this.countOf(HOLD), refresh: this.countOf(REFRESH) };
    data.isGameOver = isStuck(GameModules.Config, data.map, data.blockChoose, props);
    if (!data.isGameOver) return;
    this.changed();
    const settle = (): void => this.SettleGame();
    if (data.revive > 0 || noAdverts()) {
      settle();
      return;
    }
    const revive = (): void => GameModules.AdModel.showRewardAd(REVIVE_ADVERT, () => this.revive(), settle, false);
    const [refresh, hold] = GameModules.Config.BlockMasterBaseConfig!.reviveReward;
    openWindow('SynthTowerDyingView', revive, settle, text(REVIVE, refresh, hold), REVIVE_ADVERT);
  }

  private revive(): void {
    const [refresh, hold] = GameModules.Config.BlockMasterBaseConfig!.reviveReward;
    this.data.isGameOver = false;
    this.data.revive++;
    this.add(REFRESH, refresh);
    this.add(HOLD, hold);
    this.keep();
    this.refreshChoose(1);
  }

  // ---- reports

  /** `props`: number of refresh props that are used up after the reply. */
  requestPreventionCheat(done?: () => void, props = 0): void {
    const { data } = this;
    if (this.isGameLock) return;
    if (data.hasUndealMsg && this.isKnown()) {
      // The server has accepted the report, although its reply was lost.
      data.hasUndealMsg = false;
      this.keep();
      done?.();
      return;
    }
    this.isGameLock = data.hasUndealMsg = true;
    this.keep();
    const { blocks, lines, hold, revive, score, totalRefresh } = data;
    const refresh = data.refresh + props;
    const accepted = (): void => {
      this.isGameLock = data.hasUndealMsg = false;
      if (this.onServer) this.onServer.totalRefresh = totalRefresh;
      this.keep();
      if (this.isPlaying) done?.();
    };
    const failed = (): void => {
      this.isGameLock = false;
      // A rejected report ends the run directly after this callback, so check in the next frame.
      TimerManager.ins().doNext(() => {
        if (!this.isPlaying || !this.GetSequenceId()) return;
        if (this.isKnown()) this.requestPreventionCheat(done, props);
        else this.askToRepeat(() => this.requestPreventionCheat(done, props));
      }, this);
    };
    this.report(data.level, { blocks, lines, refresh, hold, revive, score, totalRefresh }, accepted, failed);
  }
}
