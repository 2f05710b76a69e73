import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { ArrayCollection, type ItemTapEvent } from '../../../engine';
import { Pages } from '../../../ui/lists';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { TeamFightHeroInfoPanel } from '../heroInfo/TeamFightHeroInfoPanel';
import { type CallRow, kindsOfQuality } from './draw';

const [TITLE, POOL, SINGLE, TOGETHER] = [30095051, 30095046, 30095047, 30095048];

interface Rate {
  quality: number;
  /** In ten-thousandths: of one call, and with the sure ones counted in. */
  rate0: number;
  rate1: number;
}

const percent = (rate: number): string => (rate / 100).toFixed(2);

export interface ElfSummonRateShowCell extends ElfSummonRateShowCellSkin {}
/** How likely a quality is, and who belongs to it. */
export class ElfSummonRateShowCell extends ItemRenderer<Rate> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.items.addEventListener('itemTap', ({ itemIndex }: ItemTapEvent) => {
      const ids = kindsOfQuality(GameModules.Config, this.data.quality);
      GameModules.ViewManager.open(TeamFightHeroInfoPanel, ids, itemIndex);
    });
  }

  protected override dataChanged(): void {
    const { quality, rate0, rate1 } = this.data;
    this.qualityLab.text = QualityUtil.getQualityName(quality);
    QualityUtil.setLabelQualityStyle(this.qualityLab, quality);
    this.probabilityLab0.text = text(SINGLE, percent(rate0));
    this.probabilityLab1.text = text(TOGETHER, percent(rate1));
    this.items.dataProvider = new ArrayCollection(kindsOfQuality(GameModules.Config, quality).map((id) => ({ id })));
  }
}

export interface ElfSummonRateShow extends ElfSummonRateShowSkin {}
/** How likely the elves are, at each level of the pool. */
export class ElfSummonRateShow extends BaseEuiView {
  private levels!: Pages<CallRow>;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.levels = new Pages({ left: this.leftBtn, right: this.rightBtn, show: ([row]) => this.fill(row) });
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    const rows = records(GameModules.Config.ElfCallConfig);
    const level = GameModules.ElfModel.getInfo()?.callLevel ?? 1;
    this.levels.open(
      rows,
      rows.find(({ id }) => id === level),
    );
  }

  private fill({ id, elfRate, callRateShow1, callRateShow2 }: CallRow): void {
    this.levelLab.text = text(POOL, id);
    const rates = elfRate.map(({ id: quality }) => ({
      quality,
      rate0: callRateShow1[quality] ?? 0,
      rate1: callRateShow2[quality] ?? 0,
    }));
    this.list.dataProvider = new ArrayCollection(rates.sort((a, b) => b.quality - a.quality));
  }
}
