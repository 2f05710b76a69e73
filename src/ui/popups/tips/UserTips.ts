import { BaseClass } from '../../../core/modules/BaseClass';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { LayerManager } from '../../../core/view/LayerManager';
import type { Stack } from '../../rows';
import { taskText } from '../../tasks/TaskRow';
import { openWindow } from '../../windows';
import { SysHelpContent } from '../help/SysHelpContent';
import { SysHelpImageContent } from '../help/SysHelpImageContent';
import { SysHelpImageContentAndJump } from '../help/SysHelpImageContentAndJump';
import { PowerTipView } from './PowerTipView';
import { ResonanceTips } from './ResonanceTips';
import type { Resonance } from './ResonanceTipsItem';
import { TipsView } from './TipsView';

/** Short messages on top of everything else. */
export class UserTips extends BaseClass {
  private tips: TipsView | undefined;
  private power: PowerTipView | undefined;
  private resonance: ResonanceTips | undefined;

  /** Shows a message that floats up and fades, optionally with an icon. */
  showTips(text: string, icon = '', offset = 0): void {
    if (!text) return;
    this.tips ??= new TipsView(() => this.power?.taken);
    LayerManager.UI_Tips.addChild(this.tips);
    this.tips.add(text, icon, offset);
  }

  showTipsByLangId(id: number, ...values: unknown[]): void {
    this.showTips(text(id, ...values));
  }

  /** Like `showTipsByLangId`, moved down by `offset` px. Negative values move it up. */
  showTipsByLangIdWithOffsetY(offset: number, id: number, ...values: unknown[]): void {
    this.showTips(text(id, ...values), '', offset);
  }

  /** Announces a resonance bonus, which a system grants for a complete set. */
  showResonanceTip(system: number, id: number, param: Resonance['param'] = []): void {
    this.resonance ??= new ResonanceTips();
    LayerManager.UI_Tips.addChild(this.resonance);
    this.resonance.add({ system, id, param });
  }

  /** Announces a completed task. */
  showTaskComplete(id: number, _type: number): void {
    const row = GameModules.Config.TaskConfig?.[id];
    const task = row ? taskText({ ...row, maxValue: row.taskValue1 }) : '';
    if (task) this.showTips(say('任务完成：{0}', task), 'tick_png');
  }

  /** Opens the help page with this id: a text, pictures, or pictures with a button to the explained system. */
  showHelpContent(
    id: number,
    callback: (() => void) | null = null,
    claimed = false,
    reward: Stack | null = null,
  ): void {
    const help = GameModules.Config.RuleConfig?.[id];
    if (!help) return;
    if (!help.pictureShow?.length) openWindow(SysHelpContent, help, callback);
    else if (!help.jumpId) openWindow(SysHelpImageContent, help, callback);
    else openWindow(SysHelpImageContentAndJump, help, callback, claimed, reward);
  }

  /** Shows a change of the player's combat power. */
  showPowerTip(before: number, now: number, presetName: string | null = null): void {
    this.power ??= new PowerTipView();
    LayerManager.UI_Tips.addChild(this.power);
    this.power.showPowerTip(before, now, presetName);
    this.tips?.makeRoom();
  }
}
