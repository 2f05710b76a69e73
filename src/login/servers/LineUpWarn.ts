import { type ServerData, UserInfo } from '../../core/session/UserInfo';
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

const hasPlaces = (server: ServerData | undefined): boolean => FREE_STATES.includes(server?.state ?? 0);

export interface LineUpWarn extends LineUpSkin {}
/** Shown if the newest server is full. Waits until it has a free place, or until there is a newer one. */
export class LineUpWarn extends BaseEuiView {
  static readonly LINE_UP_COUNT_DOWN = 2 * MINUTE;
  counter = 0;
  /** Whether the server list has marked the server as full. Only then does a later state tell that there is a place. */
  private isListedFull = false;

  constructor() {
    super();
    this.skinName = 'LineUpSkin';
  }

  protected override OnOpen(): void {
    this.AddClick(this.sureBtn, () => platform.reload());
    this.isListedFull = !hasPlaces(UserInfo.NewServerInfo);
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
      if (!this.m_IsOpen || !newest || !mayEnter(newest)) return;
      if (newest.serverId === UserInfo.ServerID) {
        this.isListedFull ||= !hasPlaces(newest);
        if (!hasPlaces(newest) || (!this.isListedFull && this.counter > 0)) return;
      }
      this.counter = 0;
      this.CloseSelf();
      // From now on, a lost connection must be restored automatically again.
      GameServer.mOtherLogin = false;
      void MainEx.Instance.StartLoadGame(newest);
    });
    if (this.counter > 0) this.showWait();
  }
}
