/*
 * Shows the outcome of one fight: victory or defeat, the rewards, a row for each known bonus, the
 * win streak and the shop's experience. OnOpen fills the window from a single settlement object
 * and reads no run state from the model, so the figures stay those of that fight. Closing the
 * window runs the handler stored beforehand, which is how the caller continues after the player
 * has seen the result.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { StringUtils } from '../../../core/text/StringUtils';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { playIn } from '../../../ui/spine';
import { openWindow, showWayTo } from '../../../ui/windows';
import { FightResult } from '../fight/records';
import type { OneSettlement } from './messages';
import { Extra, shopRow } from './rules';

const GOOD = 0x44df73;
const EXP = 30094030; // 商店经验{0}
const IS_TOP = 30032111; // 已满级
const [VICTORY, DEFEAT] = ['sp_ui_zhandoushengli', 'sp_ui_zhandoushibai'];
/** Kind of bonus → text ids of its name and description. */
const BONUSES: Record<number, [name: number, says: number]> = {
  [Extra.AllAlive]: [30094076, 30094036], // 全员存活 / 多得{0}枚灵贝
  [Extra.Streak]: [30094077, 30094037], // 连胜 / 已{0}连胜，多得{1}枚灵贝
  [Extra.Interest]: [30094078, 30094038], // 利息 / 战前留有{0}枚，多得{1}枚灵贝
};
const good = (value: number | string): string => StringUtils.addColor(String(value), GOOD);

/**
 * Merges with the class below, so that skin parts such as descLab have types without being
 * declared as fields.
 */
export interface TeamFightResultAddItem extends TeamFightResultAddItemSkin {}
/** Row of a bonus. */
export class TeamFightResultAddItem extends ItemRenderer<string> {
  protected override dataChanged(): void {
    this.descLab.textFlow = TextFlowUtils.generateTextFlow(this.data);
  }
}

export interface TeamFightOneSettlementView extends TeamFightOneSettlementViewSkin {}
/** Result of a stage with its rewards. */
export class TeamFightOneSettlementView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private closed: (() => void) | undefined;

  protected override initUI(): void {
    this._AddClick(this.confirmBtn, this.CloseSelf);
    this._AddClick(this.damageBtn, () => openWindow('TeamFightStatementPanel'));
    // The fight window is closed first, then opened anew with true as its argument.
    this._AddClick(this.replayBtn, () => {
      GameModules.TeamFightModel.CloseBattleLayer();
      openWindow('TeamFightBattlePanel', true);
    });
  }

  /**
   * Holds one handler only; a second call replaces the first.
   */
  setCloseHandler(closed: () => void): void {
    this.closed = closed;
  }

  /** Nothing to update when it is shown again after a replay. */
  protected override OnResume(): void {}

  protected override OnOpen(reply: OneSettlement, hasGivenUp = false): void {
    const { roundData, fightResult, rewardInfo, addExp = 0 } = reply;
    // Any result other than Lost is shown as a victory.
    this.spViewEff.res = fightResult === FightResult.Lost ? DEFEAT : VICTORY;
    playIn(this.spViewEff);
    showWayTo(this.replayBtn, 'TeamFightBattlePanel');
    if (hasGivenUp) Util.setIncludeInLayoutVisible(this.replayBtn, false);
    Util.setIncludeInLayoutVisible(this.damageBtn, !hasGivenUp);
    const extras = Object.values(rewardInfo.extraReward).flatMap(({ items }) => items);
    // Bonus items follow the ordinary ones, as copies marked isEx, so the reply itself stays
    // unchanged.
    this.rewardList.updateData([...rewardInfo.items, ...extras.map((item) => ({ ...item, isEx: true }))]);
    this.addList.updateData(this.bonusesOf(reply));
    this.showShop(reply);
    this.addLab.textFlow = TextFlowUtils.generateTextFlow(text(EXP, good(`+${addExp}`)));
    // A streak is shown from the second win in a row.
    this.lianshengGr.visible = roundData.win > 1;
    this.lianshengLab.text = String(roundData.win);
  }

  /**
   * Builds the bonus rows. Streak and interest texts take two values, others just the count: a
   * streak of 3 that gives 2 coins fills {0} with 3 and {1} with 2. A kind missing from BONUSES
   * gets no row, though its items still appear in the reward list.
   */
  private bonusesOf({ rewardInfo, roundData, lastCoinNum }: OneSettlement): string[] {
    const about: Record<number, number> = { [Extra.Streak]: roundData.win, [Extra.Interest]: lastCoinNum };
    return Object.entries(rewardInfo.extraReward).flatMap(([key, { items }]) => {
      const kind = Number(key);
      const [name, says] = BONUSES[kind] ?? [];
      const count = good(items[0]?.count ?? 0);
      const words = kind in about ? [good(about[kind]), count] : [count];
      return name && says ? [`${text(name)}：${text(says, ...words)}`] : [];
    });
  }

  private showShop({ roundData: { shopLevel, shopExp } }: OneSettlement): void {
    const isTop = GameModules.TeamFightModel.isMaxShopLv(shopLevel);
    const needed = shopRow(GameModules.Config, shopLevel)?.exp ?? 0;
    this.levelLab.text = String(shopLevel);
    // At the top level the bar is drawn full as 1 of 1, whatever shopExp holds. Otherwise 3 of 8
    // gives a label of 3/8.
    this.expBar.maximum = isTop ? 1 : needed;
    this.expBar.value = isTop ? 1 : shopExp;
    this.expBar.labelFunction = () => (isTop ? text(IS_TOP) : `${shopExp}/${needed}`);
  }

  protected override OnClose(): void {
    const { closed } = this;
    // Cleared before the call, so that the handler runs once and one set during the call is kept.
    this.closed = undefined;
    closed?.();
  }
}
