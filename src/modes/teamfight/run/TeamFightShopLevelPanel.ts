/*
 * Lets the player raise the shop's level with experience, and compares what the current and the
 * next level give. The panel draws once on opening and again on each experience change, reading
 * everything afresh from the model and the config. Each draw turns the two config rows into a list
 * of lines, which the item class renders as they are. The purchase, the price object and the
 * progress bar are plain functions, so the main shop panel shares them and both windows follow the
 * same rules.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { afterReply } from '../../../core/records/PendingRequests';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { ProgressBar } from '../../../engine';
import { RequestId } from '../../../net/protocol/messages';
import { CostType } from '../../../ui/currency';
import { glow } from '../../../ui/spine';
import { percent } from '../../../ui/values/percent';
import { COIN, shopRow } from './rules';

const TITLE = 30094029; // 商店等级
const NOW = 30020119; // {0}级
const NEXT = 30020120; // {0}级
const TOP = 30020130; // 已满级
const FULL = 30094040; // 商店已经满级
export const BUY_EXP = 30094014; // 买{0}点经验
export const IS_TOP = 30032111; // 已满级

/** A price in the shop's coins. */
export const coins = (costCount = 0) => ({ costType: CostType.Prop, costId: COIN, costCount });

/** Buys experience for the shop, if it is below its maximum and the player can pay. Each quick tap counts. */
export function buyExp(): void {
  const { TeamFightModel: model, ItemModel, Config } = GameModules;
  // The level and the coins are checked inside the callback, so they are those at the time it
  // runs, not those at the tap.
  afterReply(RequestId.teamFightExp, () => {
    if (model.isMaxShopLv(model.getShopLevel())) tip(FULL);
    else if (ItemModel.checkItemEnough(COIN, Config.TeamFightBaseConfig?.buyExpCost ?? 0)) model.sendBuyShopExp();
  });
}

/** Shows the experience towards the shop's next level. `top` is the text at the last level. */
export function showExp(bar: ProgressBar, top: string): void {
  const { TeamFightModel: model, Config } = GameModules;
  const { shopLevel = 1, shopExp = 0 } = model.roundInfo ?? {};
  // A level without a config row needs 0 here, which matters only for the label, as the last level
  // is handled apart.
  const needed = shopRow(Config, shopLevel)?.exp ?? 0;
  const isTop = model.isMaxShopLv(shopLevel);
  // At the last level the bar is set to 1 of 1, so it looks full whatever experience is left.
  // Below it, 3 experience of 10 gives a bar at 3 of 10 and the label "3/10".
  bar.setProgress(isTop ? 1 : shopExp, isTop ? 1 : needed);
  bar.labelFunction = () => (isTop ? top : `${shopExp}/${needed}`);
}

interface Line {
  name?: string;
  /** Price to which the row refers. */
  cost?: number;
  now: string;
  next: string;
}

export interface TeamFightShopLevelItem extends TeamFightShopLevelItemSkin {}
export class TeamFightShopLevelItem extends ItemRenderer<Line> {
  protected override dataChanged(): void {
    const { name = '', cost, now, next } = this.data;
    // Only a missing cost hides the price; a cost of 0 would still be shown.
    this.costGr.visible = cost !== undefined;
    this.icon.source = ResDataPath.GetImgByID(COIN);
    this.costLab.text = String(cost ?? '');
    this.nameLab.text = name;
    this.nowLab.text = now;
    this.nextLab.text = next;
  }
}

export interface TeamFightShopLevelPanel extends TeamFightShopLevelPanelSkin {}
/** Properties of the shop at its level and at the next one. */
export class TeamFightShopLevelPanel extends BaseEuiView {
  protected override initUI(): void {
    this._AddClick(this.buyBtn, buyExp);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.observe(MessageDef.TEAM_FIGHT_EXP_CHANGE, () => {
      // Redraw first, so that the glow plays over the new progress.
      this.draw();
      void glow(this.progSp);
    });
    this.draw();
  }

  private draw(): void {
    const { TeamFightModel: model, Config } = GameModules;
    const level = model.getShopLevel();
    // At the last level there is no row for level + 1; `next` is then empty and its whole column
    // shows the text for the top level.
    const [now, next] = [shopRow(Config, level), shopRow(Config, level + 1)];
    // Without a row for the current level nothing below can be filled in, so the labels keep their
    // contents.
    if (!now) return;
    const { buyExpAdd = 0, buyExpCost } = Config.TeamFightBaseConfig ?? {};
    const top = text(TOP);
    this.currencyItem.data = { itemId: COIN };
    this.labCurLevel.text = text(NOW, level);
    this.labNextLevel.text = next ? text(NEXT, next.id) : top;
    // One line per price, then the number of offers and the number of heroes. Prices of the two
    // levels are paired by position, so both rows must list them in the same order; a price that
    // the next level lacks counts as weight 0.
    const lines: Line[] = [
      ...now.totalCostWeight.map(({ id, weight }, i) => ({
        cost: id,
        now: percent(weight, 0, Math.floor),
        next: next ? percent(next.totalCostWeight[i]?.weight ?? 0, 0, Math.floor) : top,
      })),
      { name: this.offersName.text, now: `${now.refreshNum}`, next: next ? `${next.refreshNum}` : top },
      {
        name: this.heroesName.text,
        now: `${model.getSetMaxHeroCount(level)}`,
        next: next ? `${next.population}` : top,
      },
    ];
    this.list.updateData(lines);
    showExp(this.expBar, '--/--');
    this.buyBtn.label = text(BUY_EXP, buyExpAdd);
    this.costItem.data = coins(buyExpCost);
  }
}
