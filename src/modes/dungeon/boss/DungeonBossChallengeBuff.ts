/*
 * Shows the skill that strengthens attacks as a boss fight drags on. The button asks the model for
 * the current skill when it enters the stage and again by timer, and hides itself while there is
 * none. A tap opens the popup, which builds its table from the config alone, so it lists every
 * step that has a skill and not just the current one.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { LayerManager } from '../../../core/view/LayerManager';
import { Component, parseMarkup } from '../../../engine';
import { openWindow } from '../../../ui/windows';

/**
 * In milliseconds, so the button looks for a new skill every half minute.
 */
const AGAIN = 30_000;
const MINUTES = 30020248; // 分

export interface DungeonBossChallengeBuffBtn extends DungeonBossChallengeBuffBtnSkin {}
/** Shows the damage bonus that grows with the duration of a boss fight. */
export class DungeonBossChallengeBuffBtn extends Component {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.groupAll.addClickEvent(() => openWindow('DungeonBossChallengeBuffView'));
  }

  override onEnter(): void {
    super.onEnter();
    this.refresh();
    TimerManager.ins().doTimer(AGAIN, 0, this.refresh, this);
  }

  override onExit(): void {
    super.onExit();
    // Must match the timer started in `onEnter`; otherwise a button that has left the stage would
    // go on refreshing.
    TimerManager.ins().removeAll(this);
  }

  refresh(): void {
    const skill = GameModules.DungeonRaidModel.getBossChallengeBuff();
    this.groupAll.visible = skill > 0;
    this.labName.text = text(GameModules.Config.SkillConfig?.[skill]?.skillName ?? 0);
  }
}

export interface DungeonBossChallengeBuffView extends DungeonBossChallengeBuffViewSkin {}
/** Table of the bonus by duration in minutes. */
export class DungeonBossChallengeBuffView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
  }

  protected override OnOpen(): void {
    const { DungeonBaseConfig, SkillConfig } = GameModules.Config;
    // Config steps are pairs of seconds and skill id. Seconds are rounded down to whole minutes,
    // so 150 becomes 2.
    const steps = (DungeonBaseConfig?.bossKillAccelerate ?? []).map(([seconds, skill]) => ({
      from: Math.floor(seconds / 60),
      says: SkillConfig?.[skill] ? text(SkillConfig[skill].desc) : '',
    }));
    const lines = steps.flatMap(({ from, says }, i) => {
      // The first step has no bonus.
      if (!says) return [];
      // A range ends where the next step begins, and the last one is open. Steps at 0, 120 and 300
      // seconds, the first without a skill, give "2-5" and "5+". Steps without text are dropped
      // here and not earlier, so that `i + 1` still finds the true neighbour.
      const range = steps[i + 1] ? `${from}-${steps[i + 1].from}` : `${from}+`;
      return `<font color=#CABB93>${range}</font>${text(MINUTES)}:${says}`;
    });
    this.labAttrDesc.textFlow = parseMarkup(lines.join('\n'));
  }
}
