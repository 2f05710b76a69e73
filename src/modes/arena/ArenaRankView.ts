/*
 * Shows the ranking of an arena and leads on to its opponents and rewards. Opening subscribes to
 * ranking updates, starts a timer that repeats the request, and asks for the ranking at once; each
 * update draws the board from the model. The subclass for the other arena replaces only ARENA,
 * from which windows, tables, red dot and subscription are taken.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { DisplayObject } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { settings } from '../../launcher/settings';
import { isOwn, rewardRows } from '../../ui/ranks/rows';
import { openWindow } from '../../ui/windows';
import { ArenaRankRewardDayPanel } from './ArenaRankRewardWin';
import { type Arena, crossArena, ownArena } from './arenas';
import { modelOf } from './people';
import { ticketsOf } from './tickets';

/**
 * Used both for the rows on the board and for the search for the player's own row, so the two must
 * stay the same.
 */
const MOST = 20;
/** The number of the host's feed card for arenas. */
const FEED = 3;

export interface ArenaRankView extends ArenaRankViewSkin {}
/** Ranking of the arena, with buttons for opponents and rewards. */
export class ArenaRankView extends BaseEuiView {
  static override IS_FULL = true;
  static ARENA = ownArena;

  static override openCheck(showTip: unknown = true): boolean {
    // Only an explicit false suppresses the hint; any other argument counts as true. `this` is the
    // class on which the check is called, so a subclass tests the system of its own arena.
    return GameModules.UnlockSystem.isSystemUnlockTip(this.ARENA.system, showTip !== false);
  }

  private get arena(): Arena {
    return (this.constructor as typeof ArenaRankView).ARENA;
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.battleBtn };
  }

  protected override initUI(): void {
    this._AddClick(this.battleBtn, () => openWindow(this.arena.windows.opponents));
    this._AddClick(this.rewardBtn, this.showRewards);
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.RaidRedTree, this.arena.dot, this.battleBtn);
  }

  protected override OnOpen(): void {
    const { system, news } = this.arena;
    const model = modelOf(this.arena);
    this.commonWin.Title = text(GameModules.Config.SystemConfig?.[system]?.name ?? 0);
    this.commonWin.currencyItemList?.updateData([ticketsOf(this.arena)]);
    this.btnPreset.setSystem(system);
    this.observe(MessageDef.ARENA_RANK_VIEW_UPDATE, this.draw);
    this.AddTimer(GameConst.ARENA_RANK_VIEW_REFRESH_TIME, 0, () => model.requestRankInfo());
    model.requestRankInfo();
    // Shows a ranking that is already stored without waiting for the reply. On the first opening
    // there may be none, and draw returns without touching the board.
    this.draw();
    dispatch(MessageDef.MAIN_POPUP_MENU_CLOSE);
    GameModules.SettingModel?.onSubscribeRequest([news]);
    // Runs for the player's own arena and a matching launch parameter only. The optional call
    // skips hosts that lack the function.
    if (this.arena === ownArena && AppInfo.params.ttFeed === 1)
      platform.tt_requestFeedSubscribe?.(FEED, settings.feedContents.arena);
  }

  private draw(): void {
    const model = modelOf(this.arena);
    const { rankInfo } = model;
    if (!rankInfo) return;
    // If the player is in the list, use his position there.
    const place = (rankInfo.ranklist ?? []).slice(0, MOST).findIndex(isOwn) + 1;
    const look = { icon: this.arena.score, most: MOST };
    this.board.show({ ...rankInfo, rank: place || rankInfo.rank }, look, model.getSlefScore());
  }

  private showRewards(): void {
    const { day, week } = this.arena.tables;
    // Days must come before weeks, because the reward window assigns the rows to its tabs by
    // position.
    const [days, weeks] = [day, week].map((table) => rewardRows(GameModules.Config[table]));
    openWindow('ArenaRankRewardWin', ArenaRankRewardDayPanel, modelOf(this.arena).getSlefRank(), days, weeks);
  }
}

export class CrossArenaRankView extends ArenaRankView {
  static override ARENA = crossArena;
}
