import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { dayOf } from '../../core/dates/days';
import { GameModules } from '../../core/modules/GameModules';
import { SeededRandom } from '../../core/random/SeededRandom';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { closeWindow } from '../../ui/entries/questions';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { openWindow } from '../../ui/windows';
import { noAdverts } from '../base/miniGames/adverts';
import type { ResultNote } from '../base/miniGames/BlockMasterSettlementPanel';
import { MiniGameRun, type MiniGameSettings } from '../base/miniGames/MiniGameRun';
import { type GameEnd, MiniGame, type PlayRecord, type RunExtra } from '../temple/messages';
import * as board from './board';
import type { Move } from './messages';
import { levelOf } from './rules';
import type { Level } from './tables';
import { type Tool, ToolState, tools } from './tools';

const [TITLE, REVIVE_TEXT] = [30080202, 30080206]; // 寻宝结束 / 匣子已经装满。观看广告，可移出三件宝物，接着寻宝。
/** Key of the record that the player has received the reward of the day on this device. */
const DAILY_TREASURE = 'DailyTreasure';
const REVIVE_ADVERT = 1301;
/** Time in ms in which the last blocks reach the queue and disappear. */
const LAST_BURST = 900;
const RECALL_SOUND = 'effect_temple_mlgb_recall_mp3';

/** A run, as it is played and saved. The board is not saved, since it results from `seed` and `opers`. */
export interface Search extends board.Board {
  sequenceId: number;
  mapId: number;
  /** Number of the next report. */
  sync: number;
  isReviveAd: boolean;
  /** Watched adverts for each tool. */
  cancelAd: number;
  shuffleAd: number;
  moveBlankAd: number;
  /** Moves since the last report. */
  move: Move[];
  /** Moves of reports that the server has not confirmed yet, by number of the report. */
  moves: Record<number, Move[]>;
  isGameOver: boolean;
  /** 1 once the board is cleared. */
  score: number;
  seed: number;
  /** All moves of the run: ids of taken blocks, and codes of tools. */
  opers: number[];
}

const newSearch = ({ sequenceId, mapId = 1, seed = Date.now() }: RunExtra): Search => ({
  ...board.emptyBoard(),
  sequenceId,
  mapId,
  sync: 1,
  isReviveAd: false,
  cancelAd: 0,
  shuffleAd: 0,
  moveBlankAd: 0,
  move: [],
  moves: { 1: [] },
  isGameOver: false,
  score: 0,
  seed,
  opers: [],
});

/** The treasure hunt: blocks are moved from a pile into a queue, where three equal ones disappear. */
export class SearchTreasureModel extends MiniGameRun<Search> {
  protected readonly run: MiniGameSettings = {
    game: MiniGame.SearchTreasure,
    progressKey: 'curiosProgress',
    saveKey: 'SearchTreasure_LocalKey_',
    title: TITLE,
  };
  data: Search | undefined;
  readonly randomIns = new SeededRandom();
  /** False while an advert for the tool or the revival is playing. */
  cancelAdOver = true;
  shuffleAdOver = true;
  moveBlankAdOver = true;
  reviveOver = true;
  /** True after a refused report, which must be repeated before the next one. */
  private isBehind = false;

  GetPlayData = (): PlayRecord | null => GameModules.TempleModel.GetPlayData(MiniGame.SearchTreasure);

  /** Whether the next treasure brings the reward of the day. Not every server knows this day, so the device stores it too. */
  hasDailyReward(): boolean {
    const today = dayOf(GameModules.GameServer.serverTimeMilli);
    return (
      this.GetPlayData()?.rewardDay !== today && GameModules.TemporaryRecordsModel.checkSameDayRecord(DAILY_TREASURE)
    );
  }

  private get level(): Level {
    return levelOf(GameModules.Config, this.data!.mapId)!;
  }

  // ---- start, save and continue

  StartGame(saved?: Search): void {
    this.isBehind = false;
    if (saved) this.resume(saved);
    else {
      this.data = newSearch(this.GetPlayData()!.extra!);
      this.enterLevel();
      dispatch(MessageDef.SEARCH_TREASURE_GAME_INIT);
    }
    openWindow('SearchTreasureGameView');
    if (saved) this.checkGameOver();
  }

  private resume(saved: Search): void {
    this.data = saved;
    const confirmed = this.confirmed;
    if (saved.sync > confirmed + 1) this.sendAgain();
    else saved.sync = confirmed + 1;
    if (saved.seed) this.enterLevel();
    dispatch(MessageDef.SEARCH_TREASURE_GAME_LOAD);
  }

  /** Creates the board and replays all moves. */
  private enterLevel(): void {
    const { data, level, randomIns } = this;
    Object.assign(data!, board.layOut(level, randomIns, data!.seed));
    for (const oper of data!.opers) board.play(data!, oper, level, randomIns);
    this.SaveLocalGameData();
  }

  SaveLocalGameData(): void {
    const { data } = this;
    if (data) this.save(data.seed ? { ...data, ...board.emptyBoard() } : data);
  }

  RemoveGameData(): void {
    this.removeSave();
  }

  /**
   * The saved run. If the server has accepted moves that are missing here because they were made on another device,
   * the server's record is used.
   */
  override ReadLocalGameData(): Search | null {
    const extra = this.GetPlayData()?.extra;
    if (!extra) {
      this.removeSave();
      return null;
    }
    const saved = super.ReadLocalGameData();
    const opers: number[] | undefined = extra.opers;
    const isCurrent = saved?.sequenceId === extra.sequenceId && opers?.every((oper, i) => saved.opers?.[i] === oper);
    if (!extra.sequenceId || !opers || isCurrent) return saved && withReports(saved, this.confirmed);
    const sync = this.confirmed + 1;
    const { cancel, shuffle, moveBlank } = countTools(opers);
    const watched = { cancelAd: cancel, shuffleAd: shuffle, moveBlankAd: moveBlank };
    return { ...newSearch(extra), ...watched, opers: [...opers], sync, moves: { [sync]: [] } };
  }

  ExitGame(): void {
    closeWindow('SearchTreasureGameView');
  }

  // ---- moves

  handleBlockClick(id: number): void {
    const { data } = this;
    if (!data?.mainBlocks[id] && !data?.blankBlocks[id]) {
      console.warn(`响应点击的块不属于主面板也不属于移出区${id}`);
      return;
    }
    if (!board.isFree(data, id) || board.isFull(data)) return;
    this.addMoves({ _id: id, type: (data.mainBlocks[id] ?? data.blankBlocks[id]).type });
    const { freed, removed, before } = board.play(data, id, this.level, this.randomIns);
    this.SaveLocalGameData();
    const isFull = board.isFull(data);
    if (!removed.length) {
      dispatch(MessageDef.SEARCH_TREASURE_GAME_BLOCK_CLICK, id, freed, false, isFull);
      if (isFull) this.gameOverNeedRevive();
      return;
    }
    if (board.isCleared(data, this.level)) {
      data.score = 1;
      // Shows how the last blocks disappear.
      TimerManager.ins().doTimer(LAST_BURST, 1, this.SettleGame, this);
    }
    dispatch(MessageDef.SEARCH_TREASURE_GAME_BLOCK_CLICK, id, freed, true, false, removed, before);
    this.fileMoves();
    this.requestPreventionCheat();
  }

  private addMoves(move: Move): void {
    this.data!.move.push(move);
    if (this.data!.seed) this.data!.opers.push(move._id);
  }

  cancelPreOperate(): void {
    this.useTool('chehui');
  }

  shuffleBlockTypes(): void {
    this.useTool('daluan');
  }

  moveBlockToBlank(): void {
    this.useTool('yichu');
  }

  /** Each use of a tool needs an advert first. */
  private useTool(name: Tool): void {
    const { data } = this;
    const tool = tools[name];
    if (!data || !this[tool.isOver] || tool.limit() <= data[tool.uses]) return;
    if (data[tool.adverts] <= data[tool.uses]) {
      const watch = { func: () => this.watch(name) };
      if (GameModules.AdModel.checkHasAds()) UserWarn.ins().showWarnLabel(text(tool.offer, 1), watch, null, 'adCheck');
      return;
    }
    if (!board.allows(data, tool.code, GameModules.Config.CuriosGameBaseConfig!)) {
      tip(tool.refusal);
      return;
    }
    this.addMoves({ _id: tool.code, type: -1 });
    const change = board.play(data, tool.code, this.level, this.randomIns);
    const state = data[tool.uses] >= tool.limit() ? ToolState.UsedUp : ToolState.NeedsAdvert;
    dispatch(MessageDef.SEARCH_TREASURE_GAME_CHANGE_BUTTON, name, state);
    this.show(change, tool.code);
    this.SaveLocalGameData();
  }

  private watch(name: Tool): void {
    const { isOver, adverts, advert } = tools[name];
    const search = this.data;
    if (!search || !this[isOver]) return;
    this[isOver] = false;
    const seen = (): void => {
      this[isOver] = true;
      const { data } = this;
      if (data?.sequenceId !== search.sequenceId) return;
      data[adverts]++;
      this.SaveLocalGameData();
      dispatch(MessageDef.SEARCH_TREASURE_GAME_CHANGE_BUTTON, name, ToolState.Ready);
    };
    GameModules.AdModel.showRewardAd(advert, seen, () => (this[isOver] = true), false);
  }

  private show({ moved, covered, undone }: board.Change, code: number): void {
    if (code === board.Move.Shuffle) dispatch(MessageDef.SEARCH_TREASURE_GAME_SHUFFLE);
    else if (undone)
      dispatch(MessageDef.SEARCH_TREASURE_GAME_CANCLE, undone.id, covered, undone.isBlank, undone.index, undone.count);
    else {
      GameModules.SoundManager?.PlayEffect(RECALL_SOUND);
      dispatch(MessageDef.SEARCH_TREASURE_GAME_MOVE_BLANK, moved, covered);
    }
  }

  // ---- reports

  /** The number of the last report that the server has accepted. */
  private get confirmed(): number {
    return this.GetPlayData()?.extra?.sync ?? 0;
  }

  private fileMoves(): void {
    const { data } = this;
    data!.moves[data!.sync] = data!.move;
    data!.move = [];
  }

  /** Sends the collected moves. `done` is called after the server has accepted them. */
  requestPreventionCheat(done?: () => void): void {
    if (this.isBehind) this.sendAgain();
    const search = this.data!;
    const { sync, mapId } = search;
    const move = [...(search.moves[sync] ?? [])];
    search.sync++;
    this.SaveLocalGameData();
    const accepted = (): void => {
      const extra = this.GetPlayData()?.extra;
      if (extra && (extra.sync ?? 0) < sync) {
        extra.sync = sync;
        extra.opers?.push(...move.map(({ _id }) => _id));
      }
      delete search.moves[sync];
      if (search === this.data && this.GetSequenceId() === search.sequenceId) this.SaveLocalGameData();
      done?.();
    };
    this.report(mapId, { move, sync }, accepted, () => (this.isBehind = true));
  }

  /** Repeats all reports that the server has not accepted. */
  private sendAgain(): void {
    this.isBehind = false;
    const { data } = this;
    const next = data!.sync;
    for (data!.sync = this.confirmed + 1; data!.sync < next; ) this.requestPreventionCheat();
  }

  // ---- end

  /** Continues a saved run at its end, or at the question about a revival. */
  private checkGameOver(): void {
    const { data } = this;
    if (!data) return;
    if (board.isCleared(data, this.level)) {
      data.score = 1;
      this.SettleGame();
    } else if (board.isFull(data)) this.gameOverNeedRevive();
  }

  private gameOverNeedRevive(): void {
    this.SaveLocalGameData();
    if (!this.reviveOver) dispatch(MessageDef.SEARCH_TREASURE_GAME_CHANGE_INTERACTION, false);
    else if (this.data!.revive || noAdverts()) this.SettleGame();
    else
      openWindow(
        'SynthTowerDyingView',
        () => this.watchForRevival(),
        () => this.SettleGame(),
        text(REVIVE_TEXT),
        REVIVE_ADVERT,
      );
  }

  private watchForRevival(): void {
    const search = this.data!;
    const end = (act: () => void) => (): void => {
      this.reviveOver = true;
      dispatch(MessageDef.SEARCH_TREASURE_GAME_CHANGE_INTERACTION, true);
      if (this.data?.sequenceId === search.sequenceId) act();
    };
    this.reviveOver = false;
    dispatch(MessageDef.SEARCH_TREASURE_GAME_CHANGE_INTERACTION, false);
    GameModules.AdModel.showRewardAd(
      REVIVE_ADVERT,
      end(() => this.revive()),
      end(() => this.SettleGame()),
      false,
    );
  }

  private revive(): void {
    this.addMoves({ _id: board.Move.Revive, type: -1 });
    this.show(board.play(this.data!, board.Move.Revive, this.level, this.randomIns), board.Move.Revive);
    this.SaveLocalGameData();
  }

  protected override noteOn({ score }: GameEnd): ResultNote {
    if (score) return { outcome: 'won', text: '', hidesScore: true };
    // A run of another device has no board here.
    const left = this.isPlaying ? this.level.faces.blockNum - this.data!.elimBlocksNum : 0;
    return { outcome: 'lost', text: left ? say('还剩{0}件宝物没有取出', left) : '', hidesScore: true };
  }

  protected override showSettlement(reply: GameEnd, score: number, note: ResultNote): void {
    if (GetRewardView.RewardInfoToItemList(reply.rewards).length)
      GameModules.TemporaryRecordsModel.setSameDayRecord(DAILY_TREASURE);
    super.showSettlement(reply, score, note);
  }

  /** Sends the remaining moves and then ends the run. */
  SettleGame(): void {
    TimerManager.ins().remove(this.SettleGame, this);
    const { data } = this;
    if (!data) return;
    const end = (): void => this.settle(data.mapId, data.score);
    if (data.move.length || this.isBehind) {
      this.fileMoves();
      this.requestPreventionCheat(end);
    } else end();
  }
}

/** A run saved by an earlier version has no list of reports. */
function withReports(saved: Search, confirmed: number): Search {
  if (saved.moves) return saved;
  saved.moves = { [saved.sync]: [] };
  if (saved.sync > confirmed + 1) {
    saved.sync--;
    saved.moves[saved.sync] = saved.move;
    saved.move = [];
  }
  return saved;
}

function countTools(opers: number[]): Pick<board.Board, 'cancel' | 'shuffle' | 'moveBlank'> {
  const count = (code: number): number => opers.filter((oper) => oper === code).length;
  return {
    cancel: count(board.Move.Undo),
    shuffle: count(board.Move.Shuffle),
    moveBlank: count(board.Move.MoveToBlank),
  };
}
