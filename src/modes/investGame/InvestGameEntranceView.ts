/*
 * Lets the player page through the chapters of one hub game, see what each pays and costs, and
 * begin or continue a run. Opening stores the game and calls recompute, which rebuilds the two
 * chapter lists, selects a chapter and ends in refresh. Refresh draws from the selected index and
 * the model's data, so paging only moves the index and draws again. INVEST_GAME_INFO_UPDATE goes
 * through recompute and may move the selection, while a new day or HUB_DATA only redraws the
 * chapter in view. Starting is left to InvestGameModel, or to the reborn helpers for RebornSim.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { UserTips } from '../../ui/popups/tips/UserTips';
import { preloadWindow } from '../../ui/preload';
import type { Stack } from '../../ui/rows';
import { openWindow } from '../../ui/windows';
import { HubGame, hubGames } from './games';
import { HUB_DATA } from './InvestGameModel';
import * as reborn from './reborn';

const ZEST = 137;
const CHAPTER = 30020266; // 第{0}关
const HELP = 84;
const SOUNDS = 5300;

export interface InvestGameEntranceView extends InvestGameEntranceViewSkin {}
/** The window before a game of the hub: chapters, their rewards, and the start. */
export class InvestGameEntranceView extends BaseEuiView {
  private playType = HubGame.SoldierDefense;
  private _allLevels: number[] = [];
  private _canPlayLevelIds = [1];
  /**
   * An index into _allLevels, not a chapter number. At -1 the chapter getter returns undefined.
   */
  private _chooseIndex = -1;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.leftBtn, () => this.turn(-1));
    this._AddClick(this.rightBtn, () => this.turn(1));
    this._AddClick(this.startBtn, this.start);
    this._AddClick(this.continueBtn, this.goOn);
    this._AddClick(this.helpBtn, () => UserTips.ins().showHelpContent(HELP));
    this._AddClick(this.bookBtn, () => openWindow('RebornSimBagPanel'));
    this._AddClick(this.roleGr, () => openWindow('SurviveSelectRolePanel'));
  }

  protected override OnOpen(game: HubGame): void {
    // Has to be set before recompute, because the lists, the skin state and the texts all depend
    // on it.
    this.playType = game;
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    const limit = GameModules.Config.AssetsRefreshConfig?.[ZEST]?.countMax;
    this.zestItem.data = { itemId: ZEST, limit, isShowTimeLabel: true };
    this.observe(MessageDef.INVEST_GAME_INFO_UPDATE, this.recompute);
    // The daily rewards can be earned again.
    for (const event of [MessageDef.PLAYER_DAY_UPDATE, HUB_DATA]) this.observe(event, this.refresh);
    this.observe(MessageDef.SURVIVE_SELECT_ROLE_UPDATE, this.showRole);
    this.recompute();
  }

  protected override OnClose(): void {
    reborn.hideFigure(this);
  }

  private get isReborn(): boolean {
    return this.playType === HubGame.RebornSim;
  }

  private get chapter(): number | undefined {
    return this._allLevels[this._chooseIndex];
  }

  /** Updates the list of available chapters. Selects the one whose paid run was cut off, or the newest one. */
  private recompute(): void {
    const { InvestGameModel: model } = GameModules;
    this.currentState = this.isReborn ? 'reborn' : 'normal';
    // Copies the properties that levels() returns onto this view by name, so the compiler does not
    // notice if a level field is renamed here only.
    if (this.isReborn) Object.assign(this, reborn.levels());
    else {
      this._allLevels = Object.keys(model.chaptersOf(this.playType)).map(Number);
      const cleared = model.getGameData(this.playType)?.clearChapter ?? 0;
      // The chapter after the last cleared one is playable too: with clearChapter 2 of five
      // chapters this gives 1, 2 and 3.
      this._canPlayLevelIds = this._allLevels.filter((id) => id === 1 || id <= cleared + 1);
    }
    const open = this._allLevels.findIndex((id) => model.isOpenRun(this.playType, id));
    // The last playable chapter is found by count, which works because the playable chapters are
    // the front part of the ascending list: three of them give index 2, chapter 3.
    this._chooseIndex = open < 0 ? this._canPlayLevelIds.length - 1 : open;
    this.showRole();
    this.refresh();
  }

  private turn(by: number): void {
    // Both ends of the list read as undefined, so the index stays in range. Locked chapters can
    // still be looked at; refresh only blocks their start button.
    if (this._allLevels[this._chooseIndex + by] === undefined) return;
    this._chooseIndex += by;
    this.refresh();
  }

  private refresh(): void {
    const { chapter = 1, playType } = this;
    const { InvestGameModel: model } = GameModules;
    const { banner, name, clearText, goal } = hubGames[playType];
    this.leftBtn.visible = this._chooseIndex > 0;
    this.rightBtn.visible = this._chooseIndex < this._allLevels.length - 1;
    this.commonWin.Title = text(name);
    this.bannerImg.source = banner;
    this.chapterLab.text = text(CHAPTER, chapter);
    const canPlay = this._canPlayLevelIds.includes(chapter);
    UIUtils.setGray(this.startBtn, !canPlay);
    this.startBtn.touchEnabled = canPlay;
    const row = model.chaptersOf(playType)[chapter];
    this.preload(row);
    const data = model.getGameData(playType);
    // Daily rewards are tracked per chapter, but first clears only as the highest chapter:
    // clearChapter 3 marks the clear rewards of chapters 1 to 3 as taken.
    const taken = this.isReborn
      ? reborn.taken(chapter)
      : { daily: !!data?.dailyReward.includes(chapter), clear: (data?.clearChapter ?? 0) >= chapter };
    this.dailyList.updateData(marked(model.baseOf(playType)?.dailyRewards, taken.daily));
    this.clearList.updateData(marked(row?.rewards, taken.clear));
    this.clearLab.text = text(clearText, (row as unknown as Record<string, number> | undefined)?.[goal ?? ''] ?? '');
    this.costItem.data = model.costOf(playType, chapter);
    const goesOn = this.isReborn && reborn.isLiving();
    // The continue button and the start group exclude each other, so a living RebornSim run hides
    // the normal start.
    UIUtils.setIncludeInLayoutVisible(this.continueBtn, goesOn);
    UIUtils.setIncludeInLayoutVisible(this.startGr, !goesOn);
    UIUtils.setIncludeInLayoutVisible(this.helpBtn, this.isReborn);
    if (!this.isReborn) return;
    this.titleImg.source = GameModules.Config.RebornSimChapterConfig?.[chapter]?.titleIcon ?? '';
    reborn.showFigure(this, chapter);
  }

  private preload(row: unknown): void {
    const { screen, ground } = hubGames[this.playType];
    const tables = GameModules.Config as Record<string, Record<string, Record<string, string> | undefined> | undefined>;
    const { mapId } = (row ?? {}) as { mapId?: number };
    // For HeroRoad this reads HeroRoadMapConfig[mapId].mapResId. A game without a ground, a
    // chapter without a mapId or an absent row ends in an empty picture name.
    const picture = ground && mapId && tables[ground[0]]?.[mapId]?.[ground[1]];
    preloadWindow(screen, picture || '');
  }

  private showRole(): void {
    const isShown = this.playType === HubGame.Survive && registry.has('SurviveSelectRolePanel');
    UIUtils.setIncludeInLayoutVisible(this.roleGr, isShown);
    if (!isShown) return;
    const role = GameModules.SurviveModel?.selectRoleId;
    this.roleImg.source = GameModules.Config.SurviveRoleConfig?.[role]?.icon ?? '';
  }

  private start(): void {
    const { chapter, playType } = this;
    const { InvestGameModel: model } = GameModules;
    const row = chapter && model.chaptersOf(playType)[chapter];
    // Also stops when no chapter is selected, so the red dot is only cleared for a chapter that
    // exists.
    if (!row) return;
    if (this.isReborn) reborn.start(chapter, row.rebornCost);
    else model.start(playType, chapter);
    model.setGameRedMark(playType);
  }

  private goOn(): void {
    GameModules.RebornSimModel?.openEntrance();
    GameModules.InvestGameModel.setGameRedMark(this.playType);
  }
}

/**
 * Copies each reward before adding the state, so the shared config rows stay unchanged. Absent
 * rewards give an empty list.
 */
const marked = (rewards: readonly Stack[] = [], isTaken: boolean) =>
  rewards.map((reward) => ({ ...reward, state: isTaken ? 'get' : 'normal' }));
