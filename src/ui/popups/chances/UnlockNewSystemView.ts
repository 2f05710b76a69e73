import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { openWindow } from '../../windows';

const WAIT = 1000;

export interface UnlockNewSystemView extends UnlockNewSystemViewSkin {}

/** Announces newly unlocked systems one after another. */
export class UnlockNewSystemView extends BaseEuiView {
  private static _openList: number[] = [];
  private closeHandler: (() => void) | null = null;

  /** Queues an announcement. Systems without an icon are not announced. */
  static Open(system: number): void {
    if (!GameModules.Config.SystemConfig?.[system]?.icon) return;
    UnlockNewSystemView._openList.push(system);
    UnlockNewSystemView.checkHandler();
  }

  static checkHandler(): void {
    if (GameModules.ViewManager.isShow(UnlockNewSystemView)) return;
    // Wait until the main screen is open after login, and until a running fight has ended.
    const main = registry.get('MainPanelHelper');
    if ((main && !main.getView()) || GameModules.RaidMgr?.mBattleRaid) {
      TimerManager.ins().doTimer(WAIT, 1, UnlockNewSystemView.checkHandler, UnlockNewSystemView);
      return;
    }
    const system = UnlockNewSystemView._openList.shift();
    if (!system) return;
    openWindow(UnlockNewSystemView, system, () =>
      TimerManager.ins().doNext(UnlockNewSystemView.checkHandler, UnlockNewSystemView),
    );
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.sureBtn, this.CloseSelf);
  }

  protected override OnOpen(system: number, closeHandler: (() => void) | null = null): void {
    this.closeHandler = closeHandler;
    const row = GameModules.Config.SystemConfig?.[system];
    if (!row) {
      this.CloseSelf();
      return;
    }
    this.nameLabel.text = text(row.name);
    this.icon.source = row.icon ?? '';
  }

  protected override OnClose(): void {
    this.closeHandler?.();
  }
}
