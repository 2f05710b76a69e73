/*
 * Lists the summon probabilities for each level of the pool. The tabs come from the rows of the
 * call table, and the selected tab's position picks the row whose qualities fill the list below.
 * Each quality shows both of its rates and its elves, and a tap on an elf opens the detail window
 * with all elves of that quality.
 */
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { showSelectedTab } from '../../../core/ui/scrolling';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../../engine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import { levelText } from '../describe';
import { TeamFightHeroInfoPanel } from '../heroInfo/TeamFightHeroInfoPanel';
import { kindsOfQuality } from './draw';

const TITLE = 30095051; // 召唤概率
const SINGLE = 30095047; // 单次概率 {0}%
const TOGETHER = 30095048; // 综合概率 {0}%

interface Rate {
  quality: number;
  /** In 1/10000: for a single summon, and including guaranteed ones. */
  rate0: number;
  rate1: number;
}

/**
 * Converts 1/10000 to percent with two decimals: 250 becomes '2.50'.
 */
const chance = (rate: number): string => (rate / 100).toFixed(2);

export interface ElfSummonRateShowCell extends ElfSummonRateShowCellSkin {}
/** Probability of a quality, with its elves. */
export class ElfSummonRateShowCell extends ItemRenderer<Rate> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.items.addEventListener('itemTap', ({ itemIndex }: ItemTapEvent) => {
      // Fetched by the same call that filled the list, so the tapped index points to the same elf
      // in `ids`.
      const ids = kindsOfQuality(GameModules.Config, this.data.quality);
      openWindow(TeamFightHeroInfoPanel, ids, itemIndex);
    });
  }

  protected override dataChanged(): void {
    const { quality, rate0, rate1 } = this.data;
    this.qualityLab.text = QualityUtil.getQualityName(quality);
    QualityUtil.setLabelQualityStyle(this.qualityLab, quality);
    this.probabilityLab0.text = text(SINGLE, chance(rate0));
    this.probabilityLab1.text = text(TOGETHER, chance(rate1));
    this.items.updateData(kindsOfQuality(GameModules.Config, quality).map((id) => ({ id })));
  }
}

export interface ElfSummonRateTab extends ElfSummonRateTabSkin {}
/** Level of the pool; the current one is marked. */
export class ElfSummonRateTab extends ItemRenderer<{ lv: number; isCurLv: boolean }> {
  protected override dataChanged(): void {
    this.levelLab.text = levelText(this.data.lv);
    this.imgCurLv.visible = this.data.isCurLv;
  }
}

export interface ElfSummonRateShow extends ElfSummonRateShowSkin {}
/** Probabilities of the elves at each level of the pool. */
export class ElfSummonRateShow extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddChange(this.levelTabs, this.fill);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    // Level 1 is assumed as long as there is no elf data.
    const level = GameModules.ElfModel.getInfo()?.callLevel ?? 1;
    const levels = records(GameModules.Config.ElfCallConfig);
    this.levelTabs.updateData(levels.map(({ id: lv }) => ({ lv, isCurLv: lv === level })));
    // A level without a row gives −1, which is raised to 0 and selects the first tab.
    this.levelTabs.selectedIndex = Math.max(
      0,
      levels.findIndex(({ id }) => id === level),
    );
    showSelectedTab(this.levelTabs);
    // The change handler serves later tab changes; the first list is filled here, after the
    // selection is set.
    this.fill();
  }

  private fill(): void {
    // Tabs and rows are matched by position, not by level, so both must come from `records` in the
    // same order.
    const row = records(GameModules.Config.ElfCallConfig)[this.levelTabs.selectedIndex];
    // Without a row the list is empty and the callback, which reads `row`, never runs. A quality
    // without a rate shows 0.00.
    const rates = (row?.elfRate ?? []).map(({ id: quality }) => ({
      quality,
      rate0: row.callRateShow1[quality] ?? 0,
      rate1: row.callRateShow2[quality] ?? 0,
    }));
    // Highest quality first. Sorting in place is harmless to the config, since `map` has built a
    // new array.
    this.list.updateData(rates.sort((a, b) => b.quality - a.quality));
  }
}
