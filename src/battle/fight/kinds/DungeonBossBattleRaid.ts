import { registry } from '../../../core/modules/registry';
import { openWindow } from '../../../ui/windows';
import type { BattleView } from '../../show/BattleView';
import type { BattleWin } from '../windows/BattleWin';
import { DungeonBattleWin } from '../windows/DungeonBattleWin';
import { DungeonBattleRaid } from './HalfScreenBattleRaid';

/** A window with more information about the boss than in other dungeon fights. */
const WINDOW = 'DungeonBossBattleWin';

/** Fight against the dungeon boss, whose health bar is in the window. */
export class DungeonBossBattleRaid extends DungeonBattleRaid {
  static readonly BossPos = -1;

  protected override ShowBattleLayer(): void {
    if (!registry.has(WINDOW) || !openWindow(WINDOW, this)) super.ShowBattleLayer();
  }

  override show(view: BattleView, window?: BattleWin): void {
    super.show(view, window);
    const boss = this.fighter(DungeonBossBattleRaid.BossPos);
    boss?.closeEntityBar();
    if (boss && window instanceof DungeonBattleWin) window.showBossBuffs(boss);
  }

  protected override changeBar(): void {
    const boss = this.fighter(DungeonBossBattleRaid.BossPos);
    if (boss && this.battleWin instanceof DungeonBattleWin) this.battleWin.updateBossInfo(boss);
  }
}
