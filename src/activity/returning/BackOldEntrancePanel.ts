/*
 * Greets a returning player and leads on to the pages of the event. Opening resets the speech
 * bubble, lights the lanterns and starts a timer for the greeting. Taps on the fox and on lit
 * lanterns write into that same bubble, so the latest words replace the earlier ones. The draw
 * method takes its numbers and red dots from the event data, with the same checks that the main
 * window uses for its tabs.
 */
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { TouchEvent } from '../../engine';
import { openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import { BackOldRewardFindBackPanel } from './BackOldRewardFindBackPanel';
import { BackOldTipPanel } from './choice';
import type { ActivityBackOldData } from './data';
import { findingWaits, goodWaits, packWaits, welfareWaits } from './dots';
import { tellNight } from './nights';
import {
  BackOldPackageView,
  BackOldRewardMutlView,
  BackOldShopView,
  BackOldSignInView,
  BackOldWelfarePanel,
} from './pages';
import { RETURNING } from './rows';
import { WELFARE_CHANGED } from './welfarePacks';

const TITLE = 30034367; // 故友归来
const IS_OVER = 30033519; // 活动已结束
const HELP = 167;
/** Delay in ms before the greeting. */
const GREETING = 900;

export interface BackOldEntrancePanel extends BackOldEntrancePanelSkin {}
/** Welcome window with a lantern for each night of absence. */
export class BackOldEntrancePanel extends eventWindow<ActivityBackOldData>({
  type: RETURNING,
  tip: IS_OVER,
  events: ['ACTIVITY_INIT_DATA', 'ACTIVITY_INFO_UPDATE_TYPE55', WELFARE_CHANGED],
}) {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  override mWindowHelpId = HELP;

  protected override initUI(): void {
    // The last two buttons lead to the same page.
    const ways = [
      [this.signinBtn, BackOldSignInView],
      [this.giftBtn, BackOldPackageView],
      [this.shopBtn, BackOldShopView],
      [this.welfareBtn, BackOldWelfarePanel],
      [this.fuliDoubaleBtn, BackOldRewardMutlView],
      [this.fuliFindBackBtn, BackOldRewardMutlView],
    ] as const;
    // The main window is opened by its name, so this module doesn't import it. The page tells it
    // where to start.
    for (const [button, page] of ways) this._AddClick(button, () => openWindow('BackOldMainWin', page));
    this._AddClick(this.tipPanelBtn, () => BackOldTipPanel.openFromEvent());
    this._AddEvent(TouchEvent.TAP, this.foxGr, () => this.greet());
    this.lanterns.tapped = (night) => this.tell(night);
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    this.commonWin.Title = text(TITLE);
    this.wordsGr.visible = false;
    // Without event data the count is 0 and the lanterns stay dark.
    this.lanterns.light(this.activity?.mutl ?? 0);
    // The bubble stays hidden until this timer runs, unless the player taps the fox or a lit
    // lantern sooner.
    this.AddTimer(GREETING, 1, () => this.greet());
  }

  protected draw(data: ActivityBackOldData): void {
    this.nightsLab.text = say('你离开的{0}个夜晚，门前一直亮着灯', data.score);
    UIUtils.ShowRedPoint(this.signinBtn, data.canSign());
    UIUtils.ShowRedPoint(this.giftBtn, packWaits(data));
    UIUtils.ShowRedPoint(this.shopBtn, goodWaits(data));
    UIUtils.ShowRedPoint(this.welfareBtn, welfareWaits(data));
    UIUtils.ShowRedPoint(this.fuliFindBackBtn, findingWaits());
    // The button also gives up its place in the layout when the recovery window can't be opened.
    // The argument false is passed here because this is a mere query.
    Util.setIncludeInLayoutVisible(this.fuliFindBackBtn, BackOldRewardFindBackPanel.openCheck(false));
  }

  private greet(): void {
    this.say(say('你回来啦！'));
    // Plays the greeting movement and queues the standing one behind it, so the fox doesn't stop
    // in its last pose.
    this.foxSp.setAnimation(0, 'm_extra_1').add('m_stand_1', 0);
  }

  private tell(night: number): void {
    // The second argument marks the last night that counts: with a count of 4, it is true for
    // lantern 4 and false for 1 to 3.
    this.say(tellNight(night, night === this.activity?.mutl));
  }

  private say(words: string): void {
    this.wordsGr.visible = true;
    this.wordsLab.text = words;
  }
}
