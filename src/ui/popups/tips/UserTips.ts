import { BaseClass } from '../../../core/modules/BaseClass';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { Util } from '../../../core/util/Util';
import { LayerManager } from '../../../core/view/LayerManager';
import type { Stack } from '../../rows';
import { openWindow } from '../../windows';
import { SysHelpContent } from '../help/SysHelpContent';
import { SysHelpImageContent } from '../help/SysHelpImageContent';
import { SysHelpImageContentAndJump } from '../help/SysHelpImageContentAndJump';
import { PowerTipView } from './PowerTipView';
import { ResonanceTips } from './ResonanceTips';
import type { Resonance } from './ResonanceTipsItem';
import { TipsView } from './TipsView';

/** Short messages over everything else. */
export class UserTips extends BaseClass {
  private tips: TipsView | undefined;
  private power: PowerTipView | undefined;
  private resonance: ResonanceTips | undefined;

  /** A line that floats up and fades, with a picture before it where one is named. */
  showTips(text: string, icon = '', offset = 0): void {
    if (!text) return;
    this.tips ??= new TipsView();
    LayerManager.UI_Tips.addChild(this.tips);
    this.tips.add(text, icon, offset);
  }

  showTipsByLangId(id: number, ...values: unknown[]): void {
    this.showTips(Util.strformatByLangId(id, ...values));
  }

  /** The same, so many pixels lower; higher when the number is negative. */
  showTipsByLangIdWithOffsetY(offset: number, id: number, ...values: unknown[]): void {
    this.showTips(Util.strformatByLangId(id, ...values), '', offset);
  }

  /** What belongs together and is complete gives more: says of which system, and what. */
  showResonanceTip(system: number, id: number, param: Resonance['param'] = []): void {
    this.resonance ??= new ResonanceTips();
    LayerManager.UI_Tips.addChild(this.resonance);
    this.resonance.add({ system, id, param });
  }

  /** Tells of a task that has just been done. */
  showTaskComplete(id: number, _type: number): void {
    const task = Util.ConvertLanguageToText(GameModules.Config.TaskConfig?.[id]?.textId ?? 0);
    if (task) this.showTips(say('任务完成：{0}', task), 'tick_png');
  }

  /** Opens the help page of an id: a text, a picture book, or one that leads to what it explains. */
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

  /** How the player's combat power has changed. */
  showPowerTip(before: number, now: number, presetName: string | null = null): void {
    this.power ??= new PowerTipView();
    LayerManager.UI_Tips.addChild(this.power);
    this.power.showPowerTip(before, now, presetName);
  }
}
