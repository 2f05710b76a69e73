import { GameModules } from '../../../core/modules/GameModules';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Ease, Tween } from '../../../engine';
import type { Stack } from '../../../ui/rows';
import { type HeroIconData, isHero, tellOf } from '../heroes/cells';
import type { SummonedHero } from '../heroes/messages';
import { turnsInto } from './pools';

export interface SummonCellData extends HeroIconData {
  /** Materials that replace the hero. */
  decomposeData?: Stack;
}

/** Display data of a summon, in which heroes up to a quality are turned into crystals. */
export const resultsOf = (results: readonly SummonedHero[], upTo: number): SummonCellData[] =>
  results.map(({ id, count, isNew = false }) => ({
    ...{ id, count, isNew },
    decomposeData: turnsInto(GameModules.Config, id, isNew, upTo),
  }));

const TURN = 140;

export interface ValhallaSummonCell extends ValhallaSummonCellSkin {}
/** Card that turns over to show a summoned hero, who may then become crystals. */
export class ValhallaSummonCell extends ItemRenderer<SummonCellData> {
  protected override dataChanged(): void {
    this.heroIcon.data = { ...this.data, showLineSpine: true };
    this.heroIcon.visible = true;
    this.backImg.visible = false;
    this.swapGroup.visible = false;
  }

  /** Shows its back until it is turned. The hero would be visible at the edges. */
  cover(): void {
    this.heroIcon.visible = false;
    this.backImg.visible = true;
  }

  ShowSoulCard(): void {
    Tween.get(this.heroIcon, { override: true })
      .set({ scaleX: 0.15 })
      .call(() => {
        this.heroIcon.visible = true;
        this.backImg.visible = false;
      })
      .to({ scaleX: 1.1 }, 90, Ease.sineInOut)
      .to({ scaleX: 1 }, 80, Ease.sineInOut)
      .call(() => this.switchItem());
  }

  switchItem(): void {
    const { decomposeData } = this.data;
    if (!decomposeData || this.swapGroup.visible) return;
    this.swapIcon.data = decomposeData;
    this.swapGroup.visible = true;
    Tween.get(this.swapGroup, { override: true })
      .set({ scaleX: 0, scaleY: 0 })
      .to({ scaleX: 1, scaleY: 1 }, TURN, Ease.backOut);
  }

  /** Opens the hero's details, unless he was turned into crystals. */
  tell(): void {
    if (!this.backImg.visible && !this.data.decomposeData && isHero(this.data.id)) tellOf(this.data.id);
  }
}
