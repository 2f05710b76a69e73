import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import type { Rows } from '../../core/config/rows';
import { BaseSystem, type Failure } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { type ClassName, registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { PopUpTurn } from '../../core/view/PopPanelMgr';
import { AppInfo } from '../../launcher/app/AppInfo';
import { PushId, RequestId, type Told } from '../../net/protocol/messages';
import { type CostItemData, CostType } from '../../ui/currency/CostItem';
import { closeWindow } from '../../ui/entries/questions';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { openInTurn, openWindow } from '../../ui/windows';
import { resultArrived } from '../base/miniGames/HubRun';
import { gameIds, type HubGame, hubGames } from './games';
import { type FinishedRun, forgetRun, keepRun, keptRun } from './keptRun';
import type { HubBaseRow, HubChapterRow, HubGameData } from './messages';
import type { GameResult } from './NormalGameSettlementView';

/** Event: the server has sent the data of all games, for example on a new day. */
export const HUB_DATA = 'HUB_GAMES_DATA';
const SHOWN = 3;
/** Time in ms that the server has to tell whether it waits for a result. Without an answer the player decides. */
const PATIENCE = 5000;
const RANK = 30080113; // 当前排名：第{0}名
const [NOT_IN_ORDER, PROMOTED] = [999, -99_999];

/**
 * The games of the hub: progress, start and end.
 *
 *   InvestGameEntranceView → sendGameStart → window of the game (OnOpen(chapter), with a `HubRun`)
 *                          → sendGameEnd   → NormalGameSettlementView → the game's window closes
 *
 * A game joins with its row in `games.ts`, its window, its tables, and its `hubGames` rules on the local server.
 */
export class InvestGameModel extends BaseSystem {
  info: Told<'hubGames'> | null = null;
  /** Games that the player has opened since the login. Their red dots are off. */
  readonly gameRedMarkMap: Partial<Record<HubGame, boolean>> = {};
  /** Decides what happens to a result whose answer was lost. Waits for the next data of the server. */
  private undecided?: () => void;

  constructor() {
    super();
    this.regNetMsg(PushId.hubGames, this.onInvestGameInfo);
  }

  onInvestGameInfo(info: Told<'hubGames'>): void {
    const isFirst = !this.info;
    this.info = info;
    dispatch(HUB_DATA);
    if (isFirst) this.reportKept();
    const { undecided } = this;
    this.undecided = undefined;
    undecided?.();
  }

  /** Sends a result that a restart of the page has interrupted. */
  private reportKept(): void {
    const run = keptRun();
    if (!run) return;
    if (this.isOpenRun(run.id, run.chapter))
      this.report(run, (result) => openInTurn(PopUpTurn.Result, 'NormalGameSettlementView', result));
    else forgetRun();
  }

  updateGameData(data: HubGameData): void {
    this.info ??= { info: [] };
    const list = this.info.info;
    const place = list.findIndex(({ id }) => id === data.id);
    if (place < 0) list.push(data);
    else list[place] = data;
    dispatch(MessageDef.INVEST_GAME_INFO_UPDATE);
  }

  getGameData(id: HubGame): HubGameData | null {
    return this.info?.info.find((data) => data.id === id) ?? null;
  }

  /** Available games, in the operator's order. */
  getGameList(): { type: HubGame; isRed: boolean }[] {
    const { subGame, subGameOrder } = AppInfo.params;
    if (subGame !== 1) return [];
    const placeOf = (id: HubGame): number => {
      const place = subGameOrder.indexOf(id);
      return (place < 0 ? NOT_IN_ORDER : place) + (id === Number(UserInfo.exGameAds) ? PROMOTED : 0);
    };
    return gameIds
      .filter((id) => registry.has(hubGames[id].screen))
      .sort((a, b) => placeOf(a) - placeOf(b))
      .slice(0, SHOWN)
      .map((type) => ({ type, isRed: !this.gameRedMarkMap[type] }));
  }

  setGameRedMark(id: HubGame): void {
    this.gameRedMarkMap[id] = true;
    dispatch(MessageDef.INVEST_GAME_RED_UPDATE);
  }

  // ---- tables

  chaptersOf(id: HubGame): Rows<HubChapterRow> {
    return GameModules.Config[hubGames[id].chapters] ?? {};
  }

  baseOf(id: HubGame): HubBaseRow | undefined {
    return GameModules.Config[hubGames[id].base];
  }

  /** Whether this chapter was paid for but never finished, for example because the page was closed. Not all servers tell. */
  isOpenRun(id: HubGame, chapter: number): boolean {
    const open = this.info?.open;
    return open?.id === id && open.chapter === chapter;
  }

  /** The cost of a run. A run that is still open begins again without one. */
  costOf(id: HubGame, chapter: number): CostItemData {
    const [cost] = this.chaptersOf(id)[chapter]?.rebornCost ?? [];
    return this.isOpenRun(id, chapter) || !cost
      ? { costType: CostType.FREE }
      : { costType: CostType.Prop, costId: cost.id, costCount: cost.count };
  }

  // ---- requests

  sendGameInfo(id: HubGame): void {
    this.Rpc(RequestId.hubGameInfo, { id });
  }

  /** Starts a chapter if the player can pay for it. */
  start(id: HubGame, chapter: number): void {
    const row = this.chaptersOf(id)[chapter];
    if (!row) return;
    if (this.isOpenRun(id, chapter) || GameModules.ItemModel.checkItemsEnough(row.rebornCost))
      this.sendGameStart(id, chapter);
  }

  sendGameStart(id: HubGame, chapter: number): void {
    this.askOnce(RequestId.hubGameStart, { id, chapter }, {}, (reply) => {
      forgetRun();
      GameModules.FishingModel?.joinDoubleMiniGame();
      // After a defeat, the player can start from the result, which also closes the last run.
      closeWindow('NormalGameSettlementView');
      const screen = hubGames[reply.id]?.screen;
      if (screen) openWindow(screen as string, reply.chapter);
    });
  }

  /**
   * Sends the result of a run and shows the settlement. `failed` runs if the run is still open, so that the player can try again. `missing`
   * says what a lost run lacked; games with a goal need none.
   */
  sendGameEnd(id: HubGame, chapter: number, score: number, failed?: (why: Failure) => void, missing?: string): void {
    const wasOpen = this.isOpenRun(id, chapter);
    const close = (): void => closeWindow(hubGames[id].screen as ClassName);
    const run = { id, chapter, score, missing };
    if (wasOpen) keepRun(run);
    const show = (result: GameResult): unknown => openWindow('NormalGameSettlementView', result, close);
    this.report(run, show, (why) => {
      dispatch(MessageDef.INVEST_GAME_INFO_UPDATE); // A run that is still open can begin again without cost.
      if (why !== 'lost' || !wasOpen) {
        failed?.(why);
        return;
      }
      // Sent twice, the result could count twice. So the server tells first whether it still waits for it.
      const decide = (): void => {
        if (this.isOpenRun(id, chapter)) {
          this.sendGameEnd(id, chapter, score, failed, missing);
          return;
        }
        forgetRun();
        tip(say('连接曾中断，这一局的成绩已经计入'));
        close();
      };
      this.undecided = decide;
      this.sendGameInfo(id);
      const giveUp = (): void => {
        if (this.undecided !== decide) return;
        this.undecided = undefined;
        failed?.(why);
      };
      TimerManager.ins().doTimer(PATIENCE, 1, giveUp, this);
    });
  }

  private report(run: FinishedRun, show: (result: GameResult) => unknown, failed?: (why: Failure) => void): void {
    const { id, chapter, score, missing } = run;
    this.askOnce(
      RequestId.hubGameEnd,
      { id, chapter, score },
      {},
      ({ info, rewardInfo, rank }) => {
        resultArrived();
        forgetRun();
        if (this.info) this.info.open = undefined;
        this.updateGameData(info);
        const { name, goal } = hubGames[info.id];
        const needed = goal ? Number(this.chaptersOf(id)[chapter]?.[goal]) : 1;
        const result: GameResult = {
          title: text(name),
          outcome: score >= needed ? 'won' : 'lost',
          score,
          hideScore: !goal,
          rewards: GetRewardView.RewardInfoToItemList(rewardInfo),
          desc: rank ? text(RANK, rank) : undefined,
        };
        if (result.outcome === 'lost') {
          result.missing = goal ? say('还差{0}分通关', needed - score) : missing;
          result.again = { cost: this.costOf(id, chapter), start: () => this.start(id, chapter) };
        }
        show(result);
      },
      (why) => {
        if (why === 'refused') forgetRun();
        failed?.(why);
      },
    );
  }
}
