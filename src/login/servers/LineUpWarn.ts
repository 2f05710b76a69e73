import { UserInfo } from '../../core/session/UserInfo';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { platform } from '../../launcher/host/platform';
import { GameServer } from '../../net/clock/GameServer';
import { HttpLogic } from '../../net/http/HttpLogic';
import { mayEnter } from '../entering/connect';
import { MainEx } from '../MainEx';

const MINUTE = 60_000;
const POLL = 10_000;
/** States of a server with free places. */
const FREE_STATES = [1, 2];

export interface LineUpWarn extends LineUpSkin {}
/** Shown if the newest server is full. Waits until it has a free place, or until there is a newer one. */
export class LineUpWarn extends BaseEuiView {
  static readonly LINE_UP_COUNT_DOWN = 2 * MINUTE;
  counter = 0;

  constructor() {
    super();
    this.skinName = 'LineUpSkin';
  }

  protected override OnOpen(): void {
    this.AddClick(this.sureBtn, () => platform.reload());
    this.startCounter();
  }

  startCounter(): void {
    this.counter = LineUpWarn.LINE_UP_COUNT_DOWN;
    this.showWait();
    this.AddTimer(POLL, 0, this.countDownUpdate);
  }

  private showWait(): void {
    const minutes = Math.floor(this.counter / MINUTE);
    this.warnLabel.textFlow = TextFlowUtils.generateTextFlow(text(30032791, minutes > 1 ? minutes : '<1')); // 服务器已满，正在为你排队 预计还需 {0} 分钟
  }

  countDownUpdate(): void {
    this.counter -= POLL;
    HttpLogic.getInst().checkLatestServer(() => {
      const newest = UserInfo.NewServerInfo;
      const isFull = newest?.serverId === UserInfo.ServerID && !FREE_STATES.includes(newest.state ?? 0);
      if (!this.m_IsOpen || !newest || isFull || !mayEnter(newest)) return;
      this.counter = 0;
      this.CloseSelf();
      // From now on, a lost connection must be restored automatically again.
      GameServer.mOtherLogin = false;
      MainEx.Instance.StartLoadGame(newest);
    });
    if (this.counter > 0) this.showWait();
  }
}
