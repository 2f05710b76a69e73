/*
 * Draws the rows of the two lists that the main screen shows in test mode: damage by type of
 * defender, and attack by column. The lists hand each cell its `data`, and `dataChanged` draws it.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ItemRenderer } from '../../../engine';
import type { TestInfo } from '../run/SynthTowerGameMgr';

export interface SynthTowerDamageCell extends SynthTowerDamageCellSkin {}
/** Statistics of a type of defender. */
export class SynthTowerDamageCell extends ItemRenderer<TestInfo> {
  protected override dataChanged(): void {
    const { type, damage } = this.data;
    const res = GameModules.Config.SynthTowerDefenderConfig?.[type]?.[0]?.res ?? '';
    // Restarts the animation only for another figure; otherwise each new damage value would set it
    // back to its beginning.
    if (this.anim.res !== res) {
      this.anim.res = res;
      this.anim.setAnimation(0, 'idel', true);
    }
    this.damageLabel.text = String(damage);
  }
}

export interface SynthTowerColAtkCell extends SynthTowerColAtkCellSkin {}
/** Attack power of a column. */
export class SynthTowerColAtkCell extends ItemRenderer<number> {
  protected override dataChanged(): void {
    this.label.text = String(this.data ?? '');
  }
}
