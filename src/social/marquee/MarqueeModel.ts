/*
 * Decides which messages may scroll and in what order they wait, while the windows do the drawing.
 * Chat messages enter through `addMarquee` and wait in `marqueeData`, love messages before
 * announcements; `ShowNotice` then tells the window. Temple wishes have a separate queue and a
 * loop of earlier ones, and `nextDanmaku` draws on both. Windows that hide the messages are
 * counted through two bus messages.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { Share } from '../../core/ids';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { TimerManager } from '../../core/timers/TimerManager';
import type { BaseEuiView, WindowClass } from '../../core/view/BaseEuiView';
import { AppInfo } from '../../launcher/app/AppInfo';
import { isOpen } from '../../ui/windows';
import type { ChatData } from '../chat';
import { isLoveMessage } from './kinds';
import { MarqueeWin } from './MarqueeWin';

const [WORLD, ALL_WORLDS] = [0, 3];
const MOST_WISHES = 30;
/** The maximum number of waiting messages. Older ones are discarded. */
const MOST_WAITING = 50;

type WishWindow = BaseEuiView & Pick<MarqueeWin, 'ShowNotice' | 'ClearNotice'>;

/** Scrolling messages: announcements, love messages and temple wishes. */
export class MarqueeModel extends BaseSystem {
  marqueeID = 0;
  marqueeData: ChatData[] = [];
  templeFireworkDanmakuData: ChatData[] = [];
  loopTempleFireworkDanmakuData: ChatData[] = [];
  loopTempleFireworkDanmakuIdx = 0;
  isShowDanmaku = false;
  /** Number of open windows that hide scrolling messages. */
  private _blockMarqueeShowCnt = 0;
  private win: MarqueeWin | undefined;
  /** Owner of the timers for postponed messages. */
  private later = {};

  constructor() {
    super();
    MessageCenter.ins().addListener(MessageDef.HIDE_MARQUEE_VIEW, this.onHideMarqueeView, this);
    MessageCenter.ins().addListener(MessageDef.SHOW_MARQUEE_VIEW, this.onShowMarqueeView, this);
  }

  // ---- messages across the screen

  addMarquee(line: ChatData): void {
    const level = GameModules.PlayerInfoModel.playerInfo?.level ?? 0;
    // An unknown player counts as level 0, and without `marqueeLevel` there is no minimum.
    // Messages refused here are dropped, not stored for later.
    if (level < (AppInfo.params.marqueeLevel ?? 0) || !this.canShow()) return;
    this.marqueeID++;
    if (isLoveMessage(line)) {
      // A love message goes behind earlier ones but before the first announcement: L1, A1, A2 with
      // a new L2 become L1, L2, A1, A2. If there is no announcement, it goes to the end.
      const place = this.marqueeData.findIndex((other) => !isLoveMessage(other));
      this.marqueeData.splice(place < 0 ? this.marqueeData.length : place, 0, line);
      this.getMarqueeWin().ShowNotice();
    } else if (line.marqueeDelayTime > 0)
      TimerManager.ins().doTimer(line.marqueeDelayTime, 1, () => this.canShow() && this.append(line), this.later);
    else this.append(line);
  }

  /**
   * Asked again when a postponed message is due, because the screen can have changed since; the
   * message is then dropped.
   */
  private canShow(): boolean {
    return !!registry.get('MainPanelHelper')?.isShow() && !isOpen('SearchTreasureGameView');
  }

  private append(line: ChatData): void {
    this.marqueeData.push(line);
    if (this.marqueeData.length > MOST_WAITING) {
      // Announcements give way first. If 50 love messages are waiting, the announcement just added
      // is itself the one removed.
      const oldest = this.marqueeData.findIndex((other) => !isLoveMessage(other));
      this.marqueeData.splice(Math.max(0, oldest), 1);
    }
    this.getMarqueeWin().ShowNotice();
  }

  /** Removes old announcements after a lost connection. */
  clearMarqueeNotice(): void {
    // Otherwise a postponed message would still show up after the list was emptied.
    TimerManager.ins().removeAll(this.later);
    this.marqueeData = [];
    // Doesn't create the window just to empty it.
    this.win?.ClearNotice();
  }

  getMarqueeWin(): MarqueeWin {
    this.win ??= new MarqueeWin();
    return this.win;
  }

  get isBlocked(): boolean {
    return this._blockMarqueeShowCnt > 0;
  }

  onHideMarqueeView(): void {
    // A counter and not a flag: if two windows hide the messages and one of them closes, 1 remains
    // and they stay blocked.
    this._blockMarqueeShowCnt++;
  }

  onShowMarqueeView(): void {
    // Stops at 0, so a surplus message to show can't cancel the next one to hide.
    this._blockMarqueeShowCnt = Math.max(0, this._blockMarqueeShowCnt - 1);
  }

  // ---- wishes in the temple

  addDanmaku(wish: ChatData): void {
    // If hidden now, they remain in the chat.
    if (!this.isShowDanmaku) return;
    // With 30 wishes waiting, a new one pushes out the oldest.
    this.templeFireworkDanmakuData = [...this.templeFireworkDanmakuData, wish].slice(-MOST_WISHES);
    this.checkDanmaku();
  }

  setDanmakuState(show: boolean): void {
    // Set first, because `checkDanmaku` does nothing while it is false.
    this.isShowDanmaku = show;
    if (show) {
      // Fills the loop before the check, which opens the window only if there is a wish to show.
      this.initLoopDanmaku();
      this.checkDanmaku();
    } else this.clearDanmaku();
  }

  /** Starts scrolling wishes if there are any. */
  checkDanmaku(): void {
    if (!this.isShowDanmaku) return;
    if (!this.templeFireworkDanmakuData.length && !this.loopTempleFireworkDanmakuData.length) return;
    const { ViewManager: views } = GameModules;
    const Wishes = registry.get('TempleFireworkDanmakuWin') as WindowClass | undefined;
    if (!Wishes) return;
    // The window has to be open before `getView` is asked for it.
    if (!views.isShow(Wishes)) views.openEasy(Wishes, []);
    (views.getView(Wishes) as WishWindow | undefined)?.ShowNotice();
  }

  /** Returns a new wish, or repeats an earlier one. */
  nextDanmaku(): ChatData | undefined {
    const fresh = this.templeFireworkDanmakuData.shift();
    if (fresh) return fresh;
    const { loopTempleFireworkDanmakuData: loop } = this;
    // The index keeps growing and the remainder wraps it: with 3 wishes, 0, 1, 2, 3 give the
    // places 0, 1, 2, 0.
    return loop.length ? loop[this.loopTempleFireworkDanmakuIdx++ % loop.length] : undefined;
  }

  clearDanmaku(): void {
    // The loop stays as it is, since `initLoopDanmaku` replaces it at the next showing.
    this.templeFireworkDanmakuData = [];
    if (!isOpen('TempleFireworkDanmakuWin')) return;
    const view = GameModules.ViewManager.getView(registry.get('TempleFireworkDanmakuWin') as WindowClass);
    (view as WishWindow | undefined)?.ClearNotice();
  }

  initLoopDanmaku(): void {
    const ChatLine = registry.get('ChatData')!;
    const wishes = [WORLD, ALL_WORLDS].flatMap((tab) =>
      GameModules.ChatModel.getChatDateList(tab).flatMap((record) => {
        // Records that aren't wishes, or that the line can't use, become an empty array, which
        // `flatMap` removes.
        const line = new ChatLine();
        return record.msgType === Share.Firework && line.disposeWorldChatData(record, tab) ? line : [];
      }),
    );
    // The lists are joined by tab, not by time: of 20 world wishes and 25 from ALL_WORLDS, the
    // last 5 and all 25 remain.
    this.loopTempleFireworkDanmakuData = wishes.slice(-MOST_WISHES);
    this.loopTempleFireworkDanmakuIdx = 0;
  }
}
