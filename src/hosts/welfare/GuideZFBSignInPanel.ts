/*
 * Lists the daily rewards for visits from the desktop and explains how to add the icon. The
 * entrance used by the player decides how a day that is ready is presented, and a change of
 * entrance refreshes the list.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { UIUtils } from '../../core/ui/UIUtils';
import { desktopVisits, SignInDayState } from './calendars';
import { HostWindow, markSeen } from './HostWindow';
import { areDesktopVisitsOffered } from './offers';

const SEEN = 'GuideZFBSignIn';
const why = () =>
  say(
    '添加<font color=#ffdd67>游戏图标</font>到<font color=#ffdd67>手机桌面</font>可方便快速进入 游戏,同时获取丰厚大礼!',
  );
const model = () => GameModules.FuliModel;

export interface GuideZFBSignInPanel extends GuideZFBSignInPanelSkin {}
/** Daily rewards that can be claimed only if the game was opened from the desktop. */
export class GuideZFBSignInPanel extends HostWindow {
  protected override readonly items = [-36, -37, -38];

  static override openCheck = (): boolean => areDesktopVisitsOffered() && !desktopVisits.isOver;

  protected override initUI(): void {
    this.descLab.textFlow = TextFlowUtils.generateTextFlow(why());
  }

  protected override OnOpen(): void {
    super.OnOpen();
    // The list has to be filled first, which super.OnOpen does through refresh.
    UIUtils.ScrollToIndex(this.cellList, desktopVisits.next, this.cellList.height);
    // Stored in addition to the login record that markSeen writes.
    GameModules.TemporaryRecordsModel?.setSameDayRecord(SEEN);
    markSeen(SEEN);
  }

  protected refresh(): void {
    // A player from another entrance sees the ready day as a prompt to go to the desktop instead
    // of a claim.
    const ready = model().isDesktopJoin() ? SignInDayState.Recieve : SignInDayState.GoToDesktop;
    this.cellList.updateData(desktopVisits.show(ready));
  }
}
