/*
 * Shows the result of a boss hunt and, on closing, lets the trophy fly to the boss button of the
 * main panel. The base class passes the settlement to the part, which fills the texts and the
 * list. The view itself keeps the first trophy for the flight and ignores taps on the background
 * for a short time after each update.
 */
import type { DungeonSettlement } from '../../../battle/fight/windows/DungeonSettlementView';
import { FlyIconAnimHelper } from '../../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { Component, escapeMarkup, parseMarkup } from '../../../engine';
import type { Stack } from '../../../ui/rows';
import { DungeonMainPanel } from '../hud/DungeonMainPanel';
import { DetailedSettlementView } from './DetailedSettlementView';

export interface BossSettlementData extends DungeonSettlement {
  /** Names of the boss, the player's rank, and the player who made the last attack. */
  bossInfo?: readonly [boss: string, rank: string, killer: string];
  /** Trophy. */
  listReward1?: Stack[];
}

const FALLEN = 30036837; // {0}倒下了
const PLACE = 30036844; // 你的排名：{0}
const LAST_BLOW = 30036839; // 最后一击：{0}
const TROPHY = 30036846; // 战利品
/** Time in ms during which taps do not close the window. */
const HOLDS = 2000;
const UNKNOWN = '???';
const ICON = { width: 64, height: 64 };

export interface DungeonBossSettlementPart extends DungeonBossSettlementPartSkin {}
/** Result of a boss hunt with the trophy. */
export class DungeonBossSettlementPart extends Component {
  /**
   * Without `bossInfo` its group is hidden and the names become empty strings; without trophies
   * their group is hidden too.
   */
  show({ bossInfo, listReward1 = [] }: BossSettlementData): void {
    Util.setIncludeInLayoutVisible(this.bossInfoGroup, !!bossInfo);
    const [boss = '', rank = '', killer = ''] = bossInfo ?? [];
    this.titleLab.text = text(FALLEN, boss);
    this.rankLab.textFlow = parseMarkup(text(PLACE, rank || UNKNOWN));
    // The text is parsed as markup, and the killer's name comes from a player. Escaping it keeps
    // special characters in the name from being read as tags.
    this.lastHitLab.textFlow = parseMarkup(text(LAST_BLOW, escapeMarkup(killer || UNKNOWN)));
    Util.setIncludeInLayoutVisible(this.lastHitLab, !!killer);
    Util.setIncludeInLayoutVisible(this.groupReward1, listReward1.length > 0);
    this.labRewardDesc1.text = text(TROPHY);
    this.listReward1.updateData(listReward1);
  }
}

/** Window after the floor boss was defeated. */
export class DungeonBossSettlementView extends DetailedSettlementView<BossSettlementData> {
  protected readonly part = new DungeonBossSettlementPart();
  private isHeld = false;
  private trophy: Stack | undefined;

  protected override onBackground(): void {
    if (!this.isHeld) this.CloseSelf();
  }

  protected override updateViewUI(settlement: BossSettlementData): void {
    super.updateViewUI(settlement);
    // Only the first stack flies, and it must be kept here because `OnClose` does not receive the
    // settlement.
    this.trophy = settlement.listReward1?.[0];
    this.isHeld = true;
    // The timer runs once. Until then `onBackground` does nothing, so a tap left over from the
    // fight does not skip the result.
    TimerManager.ins().doTimer(HOLDS, 1, () => (this.isHeld = false), this);
  }

  /** Animate the trophy to the button of the boss boxes. */
  protected override OnClose(): void {
    // Closing by another way than the background can happen while the hold timer still runs, so it
    // is removed here.
    TimerManager.ins().removeAll(this);
    const { trophy } = this;
    const hud = GameModules.ViewManager.getView(DungeonMainPanel);
    // The flight needs a target on the screen. Without a trophy, or with the main panel closed or
    // off the stage, the window closes without it.
    if (!trophy || !hud?.stage) return;
    const flying = { iconName: ResDataPath.GetImgByID(trophy.id), num: trophy.count, stack: 1, ...ICON };
    FlyIconAnimHelper.onePosToOtherPos(this.part.listReward1, hud.bossBtn, flying);
  }
}
