/*
 * Builds the window of probabilities with one tab for the wheel and one for the bud. Each page
 * takes its weights from the base configuration of the activity; rowsOf turns them into one row
 * per quality with the share of each prize, and show passes note and rows to the list. The wheel
 * page also adds a featured reward, which gives the row a taller head with an icon.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { showInColumns } from '../../ui/columns';
import { itemName } from '../../ui/details';
import type { Stack } from '../../ui/rows';
import { percent } from '../../ui/values/percent';
import { type SystemPage, TabPopup } from '../../ui/window';
import { eventPage } from '../base/eventWindow';
import type { ActivitySeasonalLuckDrawData } from './ActivitySeasonalLuckDrawData';
import { DRAW, PETAL, type PrizeRow } from './rows';
import { featuredOf, highPrizesOf, prizesOf, qualitiesOf, sharesOf } from './rules';

const TITLE = 30034103; // 概率公示
const BUD = 30034079; // 百宝花苞
const WHEEL = 30034080; // 四时轮
const COLUMNS = 5;
/** Text ids of the qualities, best first, and their colours. */
const SEASONS = 30034093; // 春 · 百花争艳
const POOLS = 30034097; // 绝品
/**
 * Quality 1 takes the first entry. A quality without an entry of its own gets the first colour as
 * well.
 */
const COLORS = [0xb8435f, 0xa8641a, 0x7d4a9e, 0x3f69a9];

interface Chance {
  item: Stack;
  /** In 1/10000. */
  weight: number;
}

interface QualityRow {
  /**
   * Text id, resolved only when the row is drawn.
   */
  name: number;
  color: number;
  /**
   * In percent and printed as it is, unlike the weight of a single chance: 250 there means 2.5
   * percent.
   */
  percent: number;
  chances: Chance[];
  featured?: Stack;
}

export interface SeasonalDrawChanceItmeIcon extends SeasonalDrawChanceItmeIconSkin {}
export class SeasonalDrawChanceItmeIcon extends ItemRenderer<Chance> {
  protected override dataChanged(): void {
    this.itemIcon.data = this.data.item;
    this.chanceLab.text = percent(this.data.weight, 2);
  }
}

export interface SeasonalDrawChanceItem extends SeasonalDrawChanceItemSkin {}
/** A quality with its probability and possible rewards. */
export class SeasonalDrawChanceItem extends ItemRenderer<QualityRow> {
  protected override dataChanged(): void {
    const { name, color, percent, chances, featured } = this.data;
    this.baseItem.visible = !!featured;
    if (featured) this.baseItem.data = featured;
    // Values for both cases are set, because a renderer can be given a row without a featured
    // reward after one that had it.
    this.titleLab.left = featured ? 84 : 4;
    this.headGroup.height = featured ? 72 : 32;
    this.titleLab.text = text(name);
    this.titleLab.textColor = color;
    this.chanceLab.text = `${percent}%`;
    showInColumns(this.list, chances, COLUMNS);
  }
}

/**
 * The argument names is the text id of quality 1, so with SEASONS quality 2 gets 30034094.
 */
function rowsOf(chances: Record<number, number>, names: number, prizes: (quality: number) => PrizeRow[]): QualityRow[] {
  return qualitiesOf(chances).map(([quality, percent]) => {
    const rows = prizes(quality);
    // Matched to the prizes by index below, so both must come from the same array.
    const shares = sharesOf(rows);
    return {
      name: names + quality - 1,
      color: COLORS[quality - 1] ?? COLORS[0],
      percent,
      chances: rows.map(({ reward }, i) => ({ item: reward, weight: shares[i] })),
    };
  });
}

export interface SeasonalDrawChancePage extends SeasonalDrawChancePageSkin {}
/** The probabilities used by the server. */
export abstract class SeasonalDrawChancePage extends eventPage<ActivitySeasonalLuckDrawData>({ type: DRAW }) {
  constructor() {
    super();
    this.skinName = 'SeasonalDrawChancePageSkin';
  }

  protected show(note: string, rows: QualityRow[]): void {
    this.noteLab.text = note;
    this.list.updateData(rows);
  }
}

export class SeasonalDrawChanceTurntablePanel extends SeasonalDrawChancePage {
  static override NAME = WHEEL;

  protected draw(data: ActivitySeasonalLuckDrawData): void {
    // Without a configuration the defaults give an empty note and no weights to list.
    const { highRewardWeight = {}, choices = 0 } = data.getBaseConfig() ?? {};
    // The rows do not keep the quality, so it is recovered from the text id: 30034095 - 30034093 +
    // 1 = 3. This holds only while rowsOf receives the same SEASONS.
    this.show(
      choices ? say('先转出时节，再按概率依次抽出{0}件，任选其一', choices) : '',
      rowsOf(highRewardWeight, SEASONS, (quality) => highPrizesOf(GameModules.Config, data.id, quality)).map((row) => ({
        ...row,
        featured: featuredOf(GameModules.Config, data.id, row.name - SEASONS + 1),
      })),
    );
  }
}

export class SeasonalDrawChanceNormalPanel extends SeasonalDrawChancePage {
  static override NAME = BUD;

  protected draw(data: ActivitySeasonalLuckDrawData): void {
    const { baseRewardWeight = {}, baseCount = 0 } = data.getBaseConfig() ?? {};
    // These rows get no featured reward and therefore keep the low head.
    this.show(
      say('先抽品级，再抽奖励；每开{0}次必得{1}', baseCount, itemName(PETAL)),
      rowsOf(baseRewardWeight, POOLS, (quality) => prizesOf(GameModules.Config, data.id, quality)),
    );
  }
}

export class SeasonalDrawChanceView extends TabPopup {
  static override NAME = TITLE;

  protected pages(): SystemPage[] {
    return [{ page: SeasonalDrawChanceTurntablePanel }, { page: SeasonalDrawChanceNormalPanel }];
  }
}
