/*
 * Adapts the inherited dungeon panel to the second floor. It hides the parts that floor does not
 * use, empties the methods that would update them, and adds a catch counter and a line about the
 * soul boss. Model messages lead to updateCatchTip, which also refreshes the boss line. That line
 * keeps itself current: getBossTip builds the text and schedules the next refresh for the moment
 * the boss's state changes.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { parseMarkup } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { limitText } from '../../../ui/values/limitText';
import type { DungeonMapRaid } from '../map/DungeonMapRaid';
import { Daily } from '../messages';
import { DungeonConst } from '../petSouls/gourds';
import { DungeonMainPanel } from './DungeonMainPanel';
import { newsOf, SoulBoss } from './soulBoss';

const RIBBON = 'syt_bm_yzlxbg2';
/** Privilege id for additional catches per day. */
const MORE_CATCHES = -35;
const BOSS = 30036971; // 系魂主
const AFTER = 30036972; // ：
const COLORS: Record<SoulBoss, string> = {
  [SoulBoss.Here]: '#8BE06E',
  [SoulBoss.Soon]: '#74CEFF',
  [SoulBoss.Beaten]: '#FF6565',
  [SoulBoss.Later]: '#FF9829',
};

const colored = (words: string, color: string): string => `<font color=${color}>${words}</font>`;

/** Name of a soul's element. */
function nameOf(soul: number): string {
  const { PetTypeConfig } = DungeonConst;
  // An unknown soul, or one whose race has no type entry, falls back to type 1, so there is always
  // a name and a colour.
  const { name, color } = PetTypeConfig[GameModules.Config.PetSoulConfig?.[soul]?.races ?? 1] ?? PetTypeConfig[1];
  return colored(text(name) + text(BOSS), color) + text(AFTER);
}

/** Controls of the second floor, with pet souls instead of tasks and a floor boss. */
export class DungeonSecondMainPanel extends DungeonMainPanel {
  protected override curFloor = 2;

  protected override initUI(): void {
    super.initUI();
    const { outputPanel, bossRankPanel, bountyBtn, bossBtn, rewardFindBtn, refreshTips, buffGr, bottomTipGr } = this;
    for (const part of [
      outputPanel,
      bossRankPanel,
      bountyBtn,
      bossBtn,
      rewardFindBtn,
      refreshTips,
      buffGr,
      bottomTipGr,
    ])
      Util.setIncludeInLayoutVisible(part, false);
    Util.setIncludeInLayoutVisible(this.secondRefreshTipsGr, true);
    this.bossTipImg.source = RIBBON;
    this.bossTipLab.text = say('魂主现身！');
  }

  protected override OnOpen(scene?: DungeonMapRaid): void {
    super.OnOpen(scene);
    for (const event of [
      MessageDef.DUNGEON_CATCH_INFO_UPDATE,
      MessageDef.DUNGEON_FLOOR_UPDATE,
      MessageDef.DUNGEON_INFO_UPDATE,
      MessageDef.DUNGEON_PETSOUL_BOSS_UPDATE,
      `${MessageDef.ITEM_CHANGE}${MORE_CATCHES}`,
    ])
      this.observe(event, this.updateCatchTip);
    this.observe(MessageDef.DUNGEON_PETSOUL_BOSS_TIP_UPDATE, this.secondBossTip);
    // The messages only report later changes, so the first text has to be drawn here.
    this.updateCatchTip();
  }

  // ---- hides elements of the first floor

  protected override initRedTarget(): void {}
  protected override updateTaskInfoGroup(): void {}
  protected override updateRefreshTips(): void {}
  protected override updateBossTip(): void {}
  protected override updateArrow(): void {}
  protected override showRanking(): void {}
  protected override remind(): void {}

  // ---- pet souls

  private updateCatchTip(): void {
    const { model } = this;
    this.catchesLab.text = say(
      '今日可收服 {0}/{1}',
      limitText(model.sulpCatchCount()),
      limitText(model.getDailyRecordsLimit(Daily.Catches)),
    );
    this.localUpdateBossTip();
  }

  /** Announces the soul boss. */
  private secondBossTip(): void {
    this.popBoss(true);
    this.localUpdateBossTip();
  }

  private localUpdateBossTip(): void {
    this.soulBossLab.textFlow = parseMarkup(this.getBossTip());
  }

  /** Text about the soul boss. Updates when his state changes. */
  getBossTip(): string {
    const boss = this.model.getCurFloorInfo()?.petSoulBoss;
    // Comes before the early return, so a boss that has vanished leaves no timer behind.
    TimerManager.ins().remove(this.localUpdateBossTip, this);
    if (!boss) return '';
    const { killRefresh = 0 } = GameModules.Config.DungeonBaseConfig ?? {};
    // The config value is multiplied by 1000 to match the server time in milliseconds.
    const { soul, state, changes } = newsOf(boss, GameServer.serverTimeMilli, 1000 * killRefresh);
    // The old state includes its last millisecond.
    if (changes > 0) TimerManager.ins().doTimer(changes + 1, 1, this.localUpdateBossTip, this);
    return nameOf(soul) + colored(text(state), COLORS[state]);
  }
}
