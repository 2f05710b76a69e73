import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type ItemTapEvent, storage } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { TempleMiniGamePartData } from '../parts/TempleMiniGamePartData';

/** Id of the last row, which announces further games. */
const MORE = -1;
const SOON = 'yy_bm_banner_jqqd';

const keyOf = (name: string): string => `${UserInfo.UserID}${UserInfo.ServerID}${name}`;
const conditionsOf = (game: number) => GameModules.Config.TempleGameRoomConfig?.[game]?.conditions ?? [];
const isUnlocked = (game: number): boolean =>
  game !== MORE && GameModules.UnlockSystem.checkConditions(conditionsOf(game));

export interface TempleGameItem extends TempleGameItemSkin {}
/** A mini game, with the player's rank in it. */
export class TempleGameItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    const { data: game } = this;
    const isOpen = isUnlocked(game);
    this.banner.source = game === MORE ? SOON : (GameModules.Config.TempleGameRoomConfig?.[game]?.gameBanner ?? '');
    this.currentState = isOpen ? 'normal' : 'lock';
    Util.setGray(this.banner, !isOpen);
    if (isOpen) this.rankLabel.text = String(TempleMiniGamePartData.getPlayerRankInfo()[game]?.rank || '--');
  }
}

export interface TempleGameView extends TempleGameViewSkin {}
/** All mini games of the square. */
export class TempleGameView extends BaseEuiView {
  private games: number[] = [];

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddItemClick(this.list, ({ itemIndex }: ItemTapEvent) => this.enter(this.games[itemIndex]));
  }

  protected override OnOpen(): void {
    // The second event also announces a new ranking week.
    for (const event of [MessageDef.TEMPLE_MYRANK_UPDATE, MessageDef.TEMPLE_ENTER_UPRATE])
      this.observe(event, () => this.list.updateData(this.games));
    this.updateUI();
  }

  private updateUI(): void {
    this.games = [...GameModules.TempleModel.getRooms().map(({ id }) => id), MORE];
    this.list.updateData(this.games);
    const target = this.target();
    // The list gets its size after a few frames.
    const scroll = () => UIUtils.ScrollToIndex(this.list, target, this.scroller.height);
    TimerManager.ins().doFrame(3, 1, scroll, this);
  }

  /** Index to which the list scrolls: the game played last. After an update, or without such a game, the end with the new games. */
  private target(): number {
    const version = String(AppInfo.VersionNum);
    const seen = storage.getItem(keyOf('Temple_Last_Version'));
    storage.setItem(keyOf('Temple_Last_Version'), version);
    const place = seen === version ? this.games.indexOf(GameModules.TempleModel.getLastGame() ?? 0) : -1;
    return place < 0 ? this.games.length - 1 : place;
  }

  private enter(game: number): void {
    if (game === MORE) tip(() => say('新的小游戏正在路上'));
    else if (isUnlocked(game)) {
      this.CloseSelf();
      GameModules.TempleModel.enterMiniGame(game);
    } else tip(() => GameModules.UnlockSystem.getConditionsTip(conditionsOf(game)));
  }
}
