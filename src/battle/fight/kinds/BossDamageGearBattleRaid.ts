/*
 * Turns the damage dealt to a boss into stages on the window's gear bar. `show` loads the stage
 * list and the starting stage through hooks that subclasses override; `changeBar` then adds the
 * fight's damage to what was dealt earlier, has `gearsAt` work out the stage and passes the result
 * on. With an empty list, as in the base class, the bar is left alone.
 */
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import type { BattleView } from '../../show/BattleView';
import { BattleRaid } from '../BattleRaid';
import type { BattleWin } from '../windows/BattleWin';
import { type Gear, gearBefore, gearsAt } from './gears';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'battle/fight/kinds/BossDamageGearBattleRaid': {
      SwordParadiseConfig?: Record<number, Gear>;
    };
  }
}

/** Fight against an invincible boss. Only the reached damage levels count. */
export class BossDamageGearBattleRaid extends BattleRaid {
  static readonly BossPos = -1;
  private lastGears = 0;
  private bossList: readonly Gear[] = [];

  protected getBossList(): readonly Gear[] {
    return [];
  }

  /** Damage that others have already dealt to the boss. */
  protected getLastAllDamage(): number {
    return 0;
  }

  protected getLastGear(): number {
    return 0;
  }

  override show(view: BattleView, window?: BattleWin): void {
    // Both are set before super.show, so that a `changeBar` during it would already find the list
    // and the starting stage.
    this.bossList = this.getBossList();
    this.lastGears = this.getLastGear();
    super.show(view, window);
    if (this.bossList.length) this.fighter(BossDamageGearBattleRaid.BossPos)?.closeEntityBar();
  }

  protected override changeBar(): void {
    const boss = this.fighter(BossDamageGearBattleRaid.BossPos);
    if (!boss || !this.bossList.length) return;
    const earlier = this.getLastAllDamage();
    const state = gearsAt(this.bossList, earlier + Math.abs(this.selfDamage), this.lastGears, earlier);
    // With a first level at 100 and earlier damage of exactly 100, `gearBefore` gives 1 but
    // `gearsAt` gives 0; the maximum keeps the stage from falling back.
    this.lastGears = Math.max(this.lastGears, state.gears);
    this.battleWin?.gearBar.setData(state, boss);
  }
}

export class GuildBossBattleRaid extends BossDamageGearBattleRaid {
  protected override getBossList(): readonly Gear[] {
    return GameModules.AllianceModel?.getGuildBossCfgList?.() ?? [];
  }

  protected override getLastAllDamage(): number {
    // A total of 900 with 250 of one's own leaves 650 for the others; an unknown total counts as
    // 0.
    return this.guildBossAllDamage === undefined ? 0 : this.guildBossAllDamage - this.selfAllDamage;
  }

  protected override getLastGear(): number {
    return gearBefore(this.getBossList(), this.getLastAllDamage());
  }
}

export class SwordParadiseBossBattleRaid extends BossDamageGearBattleRaid {
  protected override getBossList(): readonly Gear[] {
    return records(GameModules.Config.SwordParadiseConfig);
  }
}
