/*
 * Draws a window of packs whose contents can double by chance, along with the player's luck level,
 * chance and progress. The activity data enters through `draw`: all packs but the last go to the
 * list, the last one to a separate large cell, and the level and points to `drawLuck`. The view
 * remembers the level it drew last, so that a redraw can tell a rise from an unchanged level and
 * choose the lightning to match.
 */
import { chain, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { parseMarkup } from '../../engine';
import { TableView } from '../../ui/popups/TableView';
import { PackCell } from '../../ui/shop/PackCell';
import { leftOf, limitFlow } from '../../ui/shop/packs';
import { openWindow } from '../../ui/windows';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivityMultiGiftData, LuckyPackRow } from './data';
import { LUCKY } from './rules';

const ENDS_IN = 30033945; // 剩余时间：{0}
const LEVEL = 30020264; // {0}级
const DESC = 30033935; // 每次购买有{0}%的机会双倍获得
const TOP = 30036348; // 已至顶级
const TABLE = 30033938; // 会心一览
const LEVELS = 30033936; // 会心等级
const CHANCES = 30033937; // 双倍机会
const HELP = 66;
/** Item that represents luck points. */
const LUCK = 116;

export interface MultiGiftMainViewItem extends MultiGiftMainViewItemSkin {}
export class MultiGiftMainViewItem extends PackCell<LuckyPackRow> {
  protected override readonly shines = true;

  protected override showLimit(pack: LuckyPackRow): void {
    this.leftLab.textFlow = limitFlow(pack.limitType, leftOf(pack));
  }

  /**
   * Goes through the activity model and not the base class's purchase, passing the row's `id`
   * together with its `shopId`.
   */
  protected override buy(): void {
    GameModules.ActivityModel.sendBuyItem(this.data.id, this.data.shopId);
  }
}

export interface MultiGiftMainView extends MultiGiftMainViewSkin {}
/** Packs whose content can be doubled by chance. Each purchase increases the probability. */
export class MultiGiftMainView extends eventWindow<ActivityMultiGiftData>({
  type: LUCKY,
  guard: Guard.Quiet,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  override mWindowHelpId = HELP;
  /**
   * Level of the last draw. OnOpen sets it to −1, so the first draw starts the lightning without
   * counting as a rise.
   */
  private level = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.countDown.SetTextFormat(text(ENDS_IN));
    for (const part of [this.tipsBtn, this.nowGroup, this.nextGroup]) part.addClickEvent(() => this.showLevels());
  }

  protected override OnOpen(...args: unknown[]): void {
    // Comes before the base call in case that already draws. Reset afterwards, the level just
    // drawn would be lost and the next redraw would restart the lightning.
    this.level = -1;
    super.OnOpen(...args);
    const { RechargeModel } = GameModules;
    this.tokenItem.data = { itemId: RechargeModel.getTokenId(RechargeModel.getRechargeArea()) };
  }

  protected draw(data: ActivityMultiGiftData): void {
    const packs = data.packs.map((pack) => {
      // Luck points appear as one more item ahead of the goods; a pack with a score of 0 gets
      // none.
      const luck = pack.score > 0 ? [{ id: LUCK, count: pack.score }] : [];
      return { ...pack, rewards: [...luck, ...pack.rewards] };
    });
    // With a single pack the list stays empty and the large cell takes it. With none, `at` gives
    // undefined and the large cell leaves the layout.
    const large = packs.at(-1);
    this.list.updateData(packs.slice(0, -1));
    Util.setIncludeInLayoutVisible(this.largeItem, !!large);
    if (large) this.largeItem.data = large;
    this.drawLuck(data);
  }

  private drawLuck(data: ActivityMultiGiftData): void {
    const { score: level, record: points } = data;
    const next = data.levelRow(level + 1);
    // A row with 250 in `rewards` gives 250 * 100 / 10000, shown as 2.50. A level without a row
    // gives 0.00.
    const chance = (of: number): string => data.chanceAt(of).toFixed(2);
    this.nowLab.text = text(LEVEL, level);
    this.nowChanceLab.text = `${chance(level)}%`;
    this.nextGroup.visible = !!next;
    this.nextLab.text = text(LEVEL, level + 1);
    this.nextChanceLab.text = `${chance(level + 1)}%`;
    // The top level has no next row, so the bar is set to 1 of 1 and looks full whatever points
    // remain.
    this.bar.setProgress(next ? points : 1, next?.score ?? 1);
    this.barLab.text = next ? `${points}/${next.score}` : text(TOP);
    this.descLab.textFlow = parseMarkup(text(DESC, chance(level)));
    // A redraw at the same level leaves the running animation alone. Going from 2 to 3 plays the
    // strong bolt, going from −1 to 3 only the resting flicker.
    if (level !== this.level) this.strike(this.level > 0 && level > this.level);
    this.level = level;
  }

  /** Shows lightning from time to time, and a strong one when the luck level has risen. */
  private strike(hasGrown: boolean): void {
    const rest = () =>
      chain(
        this.boltImg,
        [
          [50, { alpha: 1 }],
          [2, { alpha: 0.3 }],
          [2, { alpha: 1 }],
          [3, { alpha: 0.5 }],
          [2, { alpha: 1 }],
        ],
        true,
      );
    if (!hasGrown) {
      rest();
      return;
    }
    // Starts at 2.4 times the size, shrinks to 0.8 and settles at 1. The flicker follows only
    // then, because both animate the same image.
    chain(this.boltImg, [
      [0, { alpha: 1, ...scale(2.4) }],
      [4, scale(0.8)],
      [5, scale(1)],
    ]).call(rest);
  }

  private showLevels(): void {
    const { activity } = this;
    if (!activity) return;
    const rows = activity.levels.map((level) => ({ cells: [level, `${activity.chanceAt(level)}%`] }));
    openWindow(TableView, { title: TABLE, heads: [text(LEVELS), text(CHANCES)], rows });
  }
}
