/*
 * Shows the map of the day with its rewards, the state of the daily chest and the best result so
 * far. `refresh` and `startWith` override hooks of the base class and share `mapId`: the first
 * sets it and the second hands it on, so a refresh has to precede the start.
 */
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { openWindow } from '../../ui/windows';
import { GameEntrance } from '../base/miniGames/GameEntrance';
import { MiniGame } from '../temple/messages';
import { mapOfDay } from './rules';
import type { SearchTreasureModel } from './SearchTreasureModel';

const HELP = 143;

export interface SearchTreasureEntranceView extends SearchTreasureEntranceViewSkin {}
/** Entrance of the treasure hunt with today's map and reward. */
export class SearchTreasureEntranceView extends GameEntrance {
  protected readonly game = MiniGame.SearchTreasure;
  protected readonly screen = 'SearchTreasureGameView';
  /**
   * A function, so the model is looked up at each use and not once at creation.
   */
  protected model = (): SearchTreasureModel => GameModules.SearchTreasureModel;
  mapId = 0;

  protected override initUI(): void {
    this._AddClick(this.okBtn, this.onOkBtn);
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddClick(this.rankBtn, () => openWindow('TempleGameRankMainWin', this.game));
  }

  protected override startWith(): [level: number, param: number] {
    return [this.mapId, 0];
  }

  protected override refresh(): void {
    const { Config, GameServer } = GameModules;
    this.mapId = mapOfDay(Config, GameServer.serverOpenDay);
    const level = Config.CuriosGameLevelConfig?.[this.mapId];
    this.rewardList.updateData(level?.rewards ?? []);
    // Once the daily reward is claimed, the list stays visible but is dimmed to half.
    const isDue = this.model().hasDailyReward();
    this.dailyLab.text = isDue ? say('每日第一次打开宝箱可得') : say('今日的宝箱奖励已领取');
    this.rewardList.alpha = isDue ? 1 : 0.5;
    // A sequence id other than 0 means a game is under way, so the button offers to continue it.
    this.okBtn.label = this.model().GetSequenceId() ? say('继续寻宝') : say('开始寻宝');
    const { best } = this.model();
    this.foundLab.text = best ? say('已寻得宝藏{0}处', best) : say('今日的宝藏还无人带走');
    this.rankBtn.visible = GameModules.UnlockSystem.isSystemUnlock(System.Temple);
  }
}
