import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { PopPanelMgr, PopUpTurn } from '../../../core/view/PopPanelMgr';
import { resources } from '../../../engine';
import { wayToSystem } from '../../entries/system';
import { openWindow } from '../../windows';

export interface UnlockNewSystemView extends UnlockNewSystemViewSkin {}

/** Announces newly unlocked systems one after another. */
export class UnlockNewSystemView extends BaseEuiView {
  private static _openList: number[] = [];
  private system = 0;
  private closeHandler: (() => void) | null = null;

  /** Queues an announcement. Systems without an icon are not announced. */
  static Open(system: number): void {
    const icon = GameModules.Config.SystemConfig?.[system]?.icon;
    if (!icon) return;
    // The picture loads while the announcement waits for its turn.
    void resources.tryLoad(icon);
    UnlockNewSystemView._openList.push(system);
    PopPanelMgr.ins().Add(registry.nameOf(UnlockNewSystemView), UnlockNewSystemView.checkHandler, PopUpTurn.News);
  }

  /** Drops all announcements except the first, for example after a long absence. Returns whether one is waiting. */
  static keepFirst(): boolean {
    UnlockNewSystemView._openList.splice(1);
    return UnlockNewSystemView._openList.length > 0;
  }

  /** Drops the waiting announcements of systems that the player has found himself. */
  static drop(systems: readonly number[]): void {
    UnlockNewSystemView._openList = UnlockNewSystemView._openList.filter((system) => !systems.includes(system));
  }

  static checkHandler(): unknown {
    const system = UnlockNewSystemView._openList.shift();
    return (system && openWindow(UnlockNewSystemView, system)) || null;
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.sureBtn, this.CloseSelf);
    this._AddClick(this.goBtn, () => {
      this.CloseSelf();
      wayToSystem(this.system)?.();
    });
  }

  protected override OnOpen(system: number, closeHandler: (() => void) | null = null): void {
    Object.assign(this, { system, closeHandler });
    UIUtils.setIncludeInLayoutVisible(this.goBtn, !!wayToSystem(system));
    const row = GameModules.Config.SystemConfig?.[system];
    if (!row) {
      this.CloseSelf();
      return;
    }
    this.nameLabel.text = text(row.name);
    if (row.does) this.doesLabel.text = text(row.does);
    this.icon.source = row.icon ?? '';
  }

  protected override OnClose(): void {
    this.closeHandler?.();
  }
}
