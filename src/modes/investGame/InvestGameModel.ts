import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import type { Rows } from '../../core/config/rows';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { text } from '../../core/text/words';
import { AppInfo } from '../../launcher/app/AppInfo';
import { PushId, RequestId, type Told } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { openWindow, windowOf } from '../../ui/windows';
import { gameIds, type HubGame, hubGames } from './games';
import type { HubBaseRow, HubChapterRow, HubGameData } from './messages';

const SHOWN = 3;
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

  constructor() {
    super();
    this.regNetMsg(PushId.hubGames, this.onInvestGameInfo);
  }

  onInvestGameInfo(info: Told<'hubGames'>): void {
    this.info = info;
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
    return (GameModules.Config as Record<string, Rows<HubChapterRow> | undefined>)[hubGames[id].chapters] ?? {};
  }

  baseOf(id: HubGame): HubBaseRow | undefined {
    return (GameModules.Config as Record<string, HubBaseRow | undefined>)[hubGames[id].base];
  }

  /** Whether this chapter was paid for but never finished, for example because the page was closed. */
  isOpenRun(id: HubGame, chapter: number): boolean {
    const open = this.info?.open;
    return open?.id === id && open.chapter === chapter;
  }

  // ---- requests

  sendGameInfo(id: HubGame): void {
    this.Rpc(RequestId.hubGameInfo, { id });
  }

  sendGameStart(id: HubGame, chapter: number): void {
    this.askOnce(RequestId.hubGameStart, { id, chapter }, {}, (reply) => {
      GameModules.FishingModel?.joinDoubleMiniGame();
      if (this.info) this.info.open = reply;
      const screen = hubGames[reply.id]?.screen;
      if (screen) openWindow(screen as string, reply.chapter);
    });
  }

  /** Sends the result of a run and shows the rewards. `failed` runs if there is no reply, so that the player can try again. */
  sendGameEnd(id: HubGame, chapter: number, score: number, failed?: () => void): void {
    this.askOnce(
      RequestId.hubGameEnd,
      { id, chapter, score },
      {},
      ({ info, rewardInfo, rank }) => {
        if (this.info) this.info.open = undefined;
        this.updateGameData(info);
        const { goal, screen } = hubGames[info.id];
        const rewards = GetRewardView.RewardInfoToItemList(rewardInfo);
        const result = { score, rewards, hideScore: !goal, desc: rank ? text(RANK, rank) : undefined };
        openWindow('NormalGameSettlementView', result, () => {
          const type = windowOf(screen as string);
          if (type) GameModules.ViewManager.close(type);
        });
      },
      () => {
        dispatch(MessageDef.INVEST_GAME_INFO_UPDATE); // The run is still open, so it can begin again without cost.
        failed?.();
      },
    );
  }
}
