/*
 * Frames the pages of a tournament season: tabs, progress bar, the player's rank or room, and
 * buttons to related windows. Opening builds the tabs once and picks the page of the current
 * phase, unless the caller wants another one that is available. From then on, messages drive it: a
 * change of stage may move to another tab or close the window, and the others redraw the
 * surroundings. The list of tabs and the tab bar share their indices, so the list keeps its length
 * and order while the window is open.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { type Class, type ClassName, registry } from '../../core/modules/registry';
import { treeWith } from '../../core/red/trees';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView, type WindowClass } from '../../core/view/BaseEuiView';
import type { Button } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { CommonWindowBg, TabView } from '../../ui/window';
import { openWindow, windowOf } from '../../ui/windows';
import { CHIP } from './guess/stakes';
import { Stage } from './messages';
import { LARGEST } from './rounds';
import { type ArenaTab, AUDITION_PAGE, arenaTabs, SHOW_PAGE, type TopArenaMainTabItem } from './tabs';

const HELP = 108;
const TICKET = 180;
const SOUNDS = 411;
/** Type of the host's notifications for this mode. */
const NEWS = 9;
const TITLE = 30098001; // 巅峰竞技
const NOT_OPEN = 30098018; // 现在不是海选时间
const RANK = 30098040; // 海选第{0}名
const ROOM = 30098003; // 第{0}组
const NO_ROOM = 30098043; // 未晋级本轮
const [GOOD, BAD] = [0x444444, 0xae4141];
/** Top position in px of the pages without and with the player's rank. */
const [BELOW_TABS, BELOW_RANK] = [206, 278];
/**
 * Looked up at each call, so nothing is read from the modules while this code is being loaded.
 */
const arena = () => GameModules.TopArenaModel;

/**
 * Merges with the class of the same name, which gives it the typed elements of the skin without
 * declaring fields.
 */
export interface TopArenaMainView extends TopArenaMainViewSkin {}
/** Main window of a season, with a page for each phase. */
export class TopArenaMainView extends BaseEuiView {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;
  private tabs: ArenaTab[] = [];

  /**
   * Only an explicit false keeps it silent. Besides the season being open, at least one tab must
   * be unlocked, since the window would otherwise have no page to show.
   */
  static override openCheck(showTip: unknown = true): boolean {
    if (!GameModules.UnlockSystem.isSystemUnlockTip(System.TopArena, showTip !== false)) return false;
    const isOpen = arena().IsTopArenaOpen() && arenaTabs().some(({ lock }) => !lock);
    if (!isOpen && showTip !== false) tip(NOT_OPEN);
    return isOpen;
  }

  protected override initUI(): void {
    const ways: [Button, ClassName][] = [
      [this.btnTask, 'TopArenaTaskView'],
      [this.btnShop, 'TopArenaShopView'],
      [this.btnRank, 'TopArenaRankMainWin'],
      [this.btnPackage, 'TopArenaPackView'],
      [this.btnLog, 'TopArenaLogView'],
      [this.btnFund, 'TopArenaFundView'],
    ];
    for (const [button, window] of ways) this._AddClick(button, () => openWindow(window));
  }

  protected override OnOpen(wanted: number | Class = 0): void {
    const { commonWin } = this;
    commonWin.Title = text(TITLE);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    // Must come before indexFor and stageChanged, which both read this list.
    this.tabs = arenaTabs();
    commonWin.SetTabView(
      this.tabs.map((phase) => TabView.CreateTabViewData(windowOf(phase.page)!, { phase })),
      true,
    );
    this.AddEvent(CommonWindowBg.COMMON_WINDOW_BG_TAB_CHANGE, this.refresh, this, commonWin);
    const index = this.indexFor(wanted);
    commonWin.OnAdded(this, index);
    // On the audition page, the clouds are removed when its ranking is loaded.
    if (this.tabs[index]?.page !== AUDITION_PAGE) GameModules.ViewManager.hideCloud();
    // Called once by hand, because the messages observed below only report later changes.
    this.stageChanged();
    this.observe(MessageDef.TOP_ARENA_STAGE_UPDATE, this.stageChanged);
    this.observe(MessageDef.RED_POINT_UPDATE, this.refresh);
    this.observe(MessageDef.TOP_COMBAT_MAIN_VIEW_UPDATE, this.refresh);
    this.observe(MessageDef.TOP_ARENA_ROOM_SHOW_INFO_UPDATE, this.refresh);
    // The name of this message ends with the id of the item, so only changes of this one item
    // cause a redraw.
    this.observe(`${MessageDef.ITEM_CHANGE}${CHIP}`, this.refresh);
    this.observe(MessageDef.TOP_ARENA_ROOM_DATA_UPDATE, this.showRank);
    this.showNews();
    GameModules.SettingModel?.onSubscribeRequest([NEWS]);
  }

  /**
   * The window is already built here, so a new wish only changes the tab.
   */
  protected override OnResume(wanted: number | Class = 0): void {
    this.commonWin.SetTabIndex(this.indexFor(wanted));
    GameModules.ViewManager.hideCloud();
  }

  protected override OnClose(): void {
    arena().removeMatchInfo();
  }

  protected override initRedTarget(): void {
    this.bindRedNode(treeWith('TopArenaGift'), 'TopArenaGift', this.btnPackage);
    this.bindRedNode(treeWith('TopArenaFund'), 'TopArenaFund', this.btnFund);
    this.bindRedNode(treeWith('TopArenaShop'), 'TopArenaShop', this.btnShop);
    this.bindRedNode(treeWith('TopArenaTask'), 'TopArenaTask', this.btnTask);
  }

  /** Shows news one after another: pass rewards, the player's advancement, results of bets. */
  private showNews(): void {
    const fund = registry.get('TopArenaFundView');
    // The check is passed as a function, so the queue can run it when its turn comes.
    if (fund) GameModules.ViewManager.queueOffer(() => fund.checkShowRedPoint(), fund as WindowClass);
    // These classes are looked up by name and may not be registered. Then that piece of news is
    // left out.
    registry.get('TopArenaAdvanceView')?.checkCanPopup();
    registry.get('TopArenaGuessLogPanel')?.checkCanPopup();
  }

  // ---- phases

  /** Tab index of the current phase. */
  private get current(): number {
    const { tabs } = this;
    // The order matters: the show stage goes first, then the audition, and only then is the number
    // of the round compared.
    const isNow = ({ page, round }: ArenaTab): boolean => {
      if (arena().checkIsShowStage()) return page === SHOW_PAGE;
      return arena().IsAuditionOpen() ? page === AUDITION_PAGE : round === arena().getCurRound();
    };
    // If this phase has no page of its own, use the previous one.
    const index = tabs.findIndex(isNow);
    // With the first two of four tabs unlocked, this gives index 1. It would be -1 if all were
    // locked, which openCheck rules out on opening.
    return index < 0 ? tabs.findLastIndex(({ lock }) => !lock) : index;
  }

  /**
   * Turns a wish, as an index or a page class, into a tab that can be shown. An unknown page, an
   * index out of range, a locked tab and the audition page after its end all lead to the current
   * phase. During the show stage the wish is ignored.
   */
  private indexFor(wanted: number | Class): number {
    if (arena().checkIsShowStage()) return this.current;
    const index =
      typeof wanted === 'number' ? wanted : this.tabs.findIndex(({ page }) => registry.get(page) === wanted);
    const isShut = this.tabs[index]?.page === AUDITION_PAGE && !arena().IsAuditionOpen();
    return index < 0 || isShut || !this.tabs[index] || this.tabs[index].lock ? this.current : index;
  }

  /**
   * Without an argument it uses the stage of the model, as for the first call on opening.
   */
  private stageChanged(stage = arena().getCurStage()): void {
    if (stage === Stage.Closed) {
      this.CloseSelf();
      return;
    }
    const { commonWin, current, progressBar } = this;
    // Four tabs give a maximum of 3, matching the last index. At least 1, so that a single tab
    // does not leave a range of zero.
    progressBar.maximum = Math.max(1, this.tabs.length - 1);
    progressBar.value = current;
    // The audition page is left as soon as the audition is over, even in a stage that otherwise
    // keeps the tab.
    const isOver = this.selected?.page === AUDITION_PAGE && !arena().IsAuditionOpen();
    // During the audition and the fights, the player stays on the tab he is looking at. Any other
    // stage takes him to its page.
    const isNew = stage !== Stage.Audition && stage !== Stage.Fighting;
    if ((isOver || isNew) && commonWin.GetSelectedIndex() !== current) commonWin.SetTabIndex(current);
    this.refresh();
  }

  private get selected(): ArenaTab | undefined {
    return this.tabs[this.commonWin.GetSelectedIndex()];
  }

  // ---- surrounding elements

  private refresh(): void {
    const fresh = arenaTabs();
    // Replaces the data of each tab but adds and removes none, since the tab bar was built on
    // opening and is addressed by index below. A tab without fresh data keeps its old one.
    this.tabs = this.tabs.map((tab) => fresh.find(({ page }) => page === tab.page) ?? tab);
    for (const [i, phase] of this.tabs.entries())
      (this.commonWin.childrenTabBar!.getElementAt(i) as TopArenaMainTabItem).data = { name: '', phase };
    // The zeros come after the spread and so override the player's own title, frame and level.
    this.playerIcon.data = { ...GameModules.PlayerInfoModel.getPlayerIconData(), title: 0, frame: 0, lv: 0 };
    this.showRank();
    this.showButtons();
  }

  private showButtons(): void {
    const isGuessed = AppInfo.params.topArenaGuess === 1;
    const isSmall = !arena().checkCurRoundOpenByRound(arena().getRoundByMatchType(LARGEST));
    // A button also stays hidden if its window is not registered, so a tap cannot lead nowhere.
    const show = (button: Button, window: ClassName, isShown = true) =>
      UIUtils.setIncludeInLayoutVisible(button, isShown && registry.has(window));
    show(this.btnTask, 'TopArenaTaskView');
    show(this.btnShop, 'TopArenaShopView');
    show(this.btnRank, 'TopArenaRankMainWin', this.selected?.page !== AUDITION_PAGE);
    show(this.btnPackage, 'TopArenaPackView', isGuessed && arena().checkRoundOpen() && isSmall);
    show(this.btnLog, 'TopArenaLogView', arena().IsAuditionOpen());
    // Passing false asks without showing a message, as this runs on every redraw.
    show(this.btnFund, 'TopArenaFundView', !!registry.get('TopArenaFundView')?.openCheck(false));
  }

  /** The player's rank in the audition, or his room in a round. */
  private showRank(): void {
    const { selected } = this;
    const isAudition = selected?.page === AUDITION_PAGE;
    this.commonWin.currencyItemList!.updateData(isAudition ? [{ itemId: TICKET }] : []);
    const isShow = selected?.page === SHOW_PAGE;
    // The show page has no line for the rank, so the pages move up to the tabs.
    this.rankGroup.visible = !isShow;
    this.commonWin.viewStack!.top = isShow ? BELOW_TABS : BELOW_RANK;
    if (isAudition) {
      const rank = arena().getSlefRank();
      const { matchMode = 0 } = GameModules.Config.TopArenaOpenConfig?.[arena().getCurMatchId()] ?? {};
      // The size of the match is the limit: with 64, rank 64 is shown in the good colour and rank
      // 65 in the bad one.
      this.say(text(RANK, rank), rank <= matchMode);
      return;
    }
    const room = arena().getSelfRoomId(arena().getCurRoomMatchMode());
    // Whether the player is in a room is known only after the reply.
    const missing = arena().getRoomInfo() ? text(NO_ROOM) : '';
    // Rooms count from 0, so room 0 is shown as 1. A negative number means no room.
    this.say(room < 0 ? missing : text(ROOM, room + 1), room >= 0);
  }

  private say(words: string, isGood: boolean): void {
    this.labRank.text = words;
    this.labRank.textColor = isGood ? GOOD : BAD;
  }
}
