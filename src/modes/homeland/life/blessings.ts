/*
 * Lets the player pay tributes to the statue, see what a tribute brought, and draw or keep the
 * daily blessing of the tree. The statue and tree views store no progress themselves: a refresh
 * reads counts, levels and blessing ids from the models and the config, and the buttons send
 * requests through HomelandModel. Observed messages then trigger the next refresh. The reward
 * window works from the two lists of stacks it is opened with; it pairs them by index, and its
 * rows swap the first stack for the second after a delay.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { DateUtils } from '../../../core/dates/DateUtils';
import { Item } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type DisplayObject, type TileLayout, Tween } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { CostType } from '../../../ui/currency/CostItem';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import { askInTurn } from '../../../ui/popups/warn/questions';
import type { Stack } from '../../../ui/rows';
import { playIn, playOnce } from '../../../ui/spine';
import { GameUtil } from '../../../ui/values/GameUtil';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { BuildingAttr, STATUE, TREE, TRIBUTES } from '../HomelandConst';
import { HomelandMessageDef } from '../HomelandMessageDef';

const LEVEL = 30107123; // 风水{0}级
const FREE = 30107081; // 今日免费：{0}
const PAID = 30107080; // 今日还可供奉：{0}
const USED_UP = 30107082; // 今日供奉次数已用完
const ABOUT = 30107124; // 装饰建筑带来风水。风水越高，供奉所得越丰厚。
const ENDS = 30107093; // 福泽剩余：
const ONCE_A_DAY = 30107087; // 每日可祈福一次
const NOTHING_YET = 30107088; // 今天还没有祈福
const IS_BEST = 30107156; // 已是当前可得的最好福泽，确定重新祈福吗？
/** Currency of the home. */
const COIN = 224;
const [STATUE_HELP, TREE_HELP] = [136, 135];
/** Delay in ms until the promised reward changes into the actual one. */
const WAIT = 1000;
const COLUMNS = 5;
const VALUE = 0xd85a19;
/**
 * Adapts a stack from the config to the data shape of the cost displays in both views.
 */
const price = ({ id, count }: Stack) => ({ costType: CostType.Prop, costId: id, costCount: count });

export interface HomelandStatueView extends HomelandStatueViewSkin {}
/** Tributes to the statue. The rewards depend on the geomancy of the home. */
export class HomelandStatueView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.btnSure, this.pay);
    this._AddClick(this.btnTips, () =>
      CommonDescPop.show({ descText: text(ABOUT), bindNode: this.btnTips, maxWidth: 450 }),
    );
    this._AddClick(this.btnHelp, () => GameModules.UserTips.showHelpContent(STATUE_HELP));
    this.observe(MessageDef.HOMELAND_STATUE_VIEW_UPDATE, this.refresh);
    // The number of tributes made is held as an item count, so a change of that item must redraw
    // the remaining tries.
    this.observe(`${MessageDef.ITEM_UPDATE}${TRIBUTES}`, this.refresh);
  }

  protected override OnOpen(): void {
    const row = GameModules.Config.HomelandBuildingConfig?.[STATUE];
    this.commonWin.Title = ResDataPath.GetItemNameById(STATUE);
    this.statueImg.source = row?.icon ?? null;
    this.moneyList.updateData([Item.Jade, COIN].map((itemId) => ({ itemId })));
    this.refresh();
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.btnSure };
  }

  /**
   * Missing config gives limits of 0, so both the free and the paid test fail and the statue
   * counts as used up.
   */
  private get counts() {
    const { statueFreeCount: free = 0, statuePayCount: paid = 0 } = GameModules.Config.HomelandBaseConfig ?? {};
    return { free, paid, used: GameModules.ItemModel.GetItemCount(TRIBUTES) };
  }

  /**
   * The config row follows the geomancy level at the moment of reading. It is undefined when the
   * config is not there or has no row for that level, so callers have to test it.
   */
  private get row() {
    return GameModules.Config.HomelandStatueConfig?.[GameModules.HomelandModel.getGeomancyLv()];
  }

  /**
   * Without a row for the level the window keeps what it showed before.
   */
  private refresh(): void {
    const { row } = this;
    if (!row) return;
    const { free, paid, used } = this.counts;
    const model = GameModules.HomelandModel;
    this.levelLab.text = text(LEVEL, model.getGeomancyLv());
    this.valueLab.text = `(${model.getBuildingAttr(BuildingAttr.GEOMANCY)}/${row.value})`;
    const isFree = used < free;
    // Free tries are used up before paid ones, and one counter covers both. With 1 free, 3 paid
    // and 2 used, 2 < 1 fails and 2 < 4 holds, so the label shows 3 - (2 - 1) = 2, as 2/3.
    const isPaid = !isFree && used < free + paid;
    this.countLab.text = isFree
      ? text(FREE, `${free - used}/${free}`)
      : isPaid
        ? text(PAID, `${paid - (used - free)}/${paid}`)
        : text(USED_UP);
    Util.setGray(this.btnSure, !isFree && !isPaid);
    Util.setIncludeInLayoutVisible(this.costItem, isPaid);
    this.costItem.data = price(row.cost);
    this.rewardList.updateData(row.rewards);
  }

  /**
   * Tests the limits again instead of relying on the look of the button. The request carries 1 for
   * a free tribute and 0 for a paid one. With 1 free and 3 paid, a count of 0 sends 1, counts 1 to
   * 3 send 0 if the cost is covered, and 4 only gives the tip. A free tribute needs no config row,
   * a paid one does, because the cost comes from it.
   */
  private pay(): void {
    const { row } = this;
    const { free, paid, used } = this.counts;
    if (used < free) GameModules.HomelandModel.sendPayTribute(1);
    else if (used >= free + paid) tip(USED_UP);
    else if (row && GameModules.ItemModel.checkItemsEnough([row.cost])) GameModules.HomelandModel.sendPayTribute(0);
  }
}

/** The displayed reward of a tribute, and the one that replaces it. One of them can be missing. */
interface Blessed {
  from?: Stack;
  to?: Stack;
}

export interface HomelandStatueRewardItem extends HomelandStatueRewardItemSkin {}
/**
 * Shows the promised stack first and the actual one after WAIT, with an effect that hides the
 * switch.
 */
export class HomelandStatueRewardItem extends ItemRenderer<Blessed> {
  protected override dataChanged(): void {
    const { from, to } = this.data;
    const shown = from ?? to;
    if (shown) this.itemIcon.data = shown;
    this.swapSp.visible = false;
    // A row can get new data while the swap for the old data is still waiting, so that tween has
    // to go before a new one is set up.
    Tween.removeTweens(this.swapSp);
    // Both stacks must exist and differ in id or count. Ten of an item turning into twenty of it
    // plays the effect, while equal stacks stay still.
    const isChanged = !!from && !!to && (from.id !== to.id || from.count !== to.count);
    if (isChanged)
      Tween.get(this.swapSp)
        .wait(WAIT)
        .call(() => void this.change(this.data));
  }

  /**
   * Switches the icon at the hit event of the animation. The data is passed in so that a swap
   * still running can tell whether the row has since moved on to another reward.
   */
  private async change(data: Blessed): Promise<void> {
    const turn = (): void => {
      // Compares by identity, so a late event leaves the icon of newer data alone.
      if (this.data === data && data.to) this.itemIcon.data = data.to;
    };
    this.swapSp.visible = true;
    const track = this.swapSp.setAnimation(0, 'a_2');
    // The empty second handler absorbs a rejected wait, which would otherwise surface as an
    // unhandled rejection.
    track.waitNamedEvent('e_hit').then(turn, () => {});
    await track.waitTrackDispose();
    // Covers an animation that ends without the event. If the event did come, this sets the same
    // stack again.
    turn();
    this.swapSp.visible = false;
  }

  protected override detached(): void {
    super.detached();
    // Stops a swap that is still waiting, so it does not start on a row that has left the display.
    Tween.removeTweens(this.swapSp);
  }
}

export interface HomelandStatueRewardView extends HomelandStatueRewardViewSkin {}
/** Shows the rewards of a tribute. */
export class HomelandStatueRewardView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.contentGr;
    this._AddClick(this.bgRect, this.CloseSelf);
  }

  /**
   * Takes one argument holding both lists. The longer list sets the number of rows: 3 promised and
   * 4 actual stacks give 4 rows, the last with only an actual one.
   */
  protected override OnOpen([from, to]: readonly (readonly Stack[])[] = []): void {
    const rows = Array.from(
      { length: Math.max(from?.length ?? 0, to?.length ?? 0) },
      (_, i): Blessed => ({
        from: from?.[i],
        to: to?.[i],
      }),
    );
    GameModules.SoundManager?.PlayEffect('effect_getRewards_mp3');
    this.titleSp.setAnimation(0, 'a_1');
    // Narrows the grid for few rewards: 3 rows use 3 columns, 8 use 5, and an empty list still
    // gets 1.
    (this.list.layout as TileLayout).requestedColumnCount = Math.max(1, Math.min(COLUMNS, rows.length));
    this.list.updateData(rows);
  }
}

export interface HomelandTreeBlessPanel extends HomelandTreeBlessPanelSkin {}
/** The daily blessing. The player can draw another one, or keep a good one for another day. */
export class HomelandTreeBlessPanel extends BaseEuiView {
  private readonly model = GameModules.HomelandModel;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    // The arrow keeps the view as `this` when the model calls it back. All three requests share
    // it.
    const blessed = () => this.playTree();
    this._AddClick(this.freeBlessBtn, () => this.model.sendPray(blessed));
    // The entry is false unless today's blessing is already the best in reach, so the question is
    // meant for that case only.
    this._AddClick(this.refreshBlessBtn, () =>
      askInTurn([this.isBest() && { text: text(IS_BEST) }], () => this.model.sendPray(blessed)),
    );
    this._AddClick(this.keepBtn, () => this.model.sendKeepPray(blessed));
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(TREE_HELP));
    this.observe(HomelandMessageDef.HOMELAND_PRAY_UPDATE, this.refresh);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = ResDataPath.GetItemNameById(TREE);
    this.treeSp.setAnimation(0, 'a_1', true);
    this.moneyItem.data = { itemId: Item.Jade };
    this.refresh();
  }

  /** Plays the effect of the tree. */
  private playTree(): void {
    playIn(this.treeSp, 'a_2', 'a_1');
    void playOnce(this.refreshSp);
    GameModules.SoundManager?.PlayEffect('effect_homeland_pray');
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.freeBlessBtn };
  }

  /**
   * The keys of the level's buff table are the blessing ids it can give. With keys 2, 3 and 4, an
   * id of 4 today is the best and 3 is not. Below level 4 the answer is no, whatever was drawn.
   * The -1 stands in for an empty table.
   */
  private isBest(): boolean {
    const level = this.model.getHomelandLv();
    const reachable = Object.keys(GameModules.Config.HomelandLevelConfig?.[level]?.buff ?? {}).map(Number);
    return level >= 4 && Math.max(-1, ...reachable) <= this.model.getPrayId();
  }

  private refresh(): void {
    const { model } = this;
    const { HomelandBaseConfig, HomelandBuffConfig, HomelandLevelConfig } = GameModules.Config;
    const [today, before] = [model.getPrayId(), model.getLastPrayId()];
    // An earlier blessing can be kept only while none is active today and if it reaches the
    // configured quality. With a minimum of 4, an earlier 5 qualifies and a 3 does not; an id of 0
    // means there is none.
    const canKeep = today <= 0 && before > 0 && before >= (HomelandBaseConfig?.buff_quality ?? 0);
    const shown = today > 0 ? today : canKeep ? before : 0;
    this.blessGr.visible = shown > 0;
    // A faded blessing is the earlier one on offer, not one in effect.
    this.blessGr.alpha = today > 0 ? 1 : 0.6;
    this.emptyLab.visible = !shown;
    this.emptyLab.text = text(NOTHING_YET);
    this.qualityImg.source = shown ? `quality_${shown}` : null;
    this.qualityLab.text = shown ? QualityUtil.getQualityName(shown) : '';
    this.qualityLab.strokeColor = QualityUtil.getQualityStrokeColor(shown);
    // Puts two attributes on a line: odd indexes start with a comma, even ones after the first
    // with a line break.
    this.attrLab.textFlow = Object.entries(model.getPrayAttrs()).flatMap(([id, value], i) => [
      { text: `${i ? (i % 2 ? '，' : '\n') : ''}${Util.parseAttrName(Number(id))}` },
      { text: `+${GameUtil.formatAttrValue(id, value)}`, style: { textColor: VALUE } },
    ]);
    this.timeTitle.text = text(today > 0 ? ENDS : ONCE_A_DAY);
    Util.setIncludeInLayoutVisible(this.timeLab, today > 0);
    // The end of the day is worked out from server time, not from the clock of the device.
    if (today > 0) this.timeLab.SetEndMilliTime(DateUtils.getGMT8TodayEndTime(GameServer.serverTimeMilli), 3);
    this.freeBlessBtn.visible = this.freeBlessBtn.includeInLayout = today <= 0;
    this.againGr.visible = this.againGr.includeInLayout = today > 0;
    this.keepGr.visible = this.keepGr.includeInLayout = canKeep;
    // Only the first cost entry is displayed. Drawing again is priced by the present home level,
    // keeping by the earlier blessing and the home level stored with it.
    const [again] = HomelandLevelConfig?.[model.getHomelandLv()]?.buffCost ?? [];
    const [keep] = HomelandBuffConfig?.[before]?.[model.getLastPrayHomelandLv()]?.cost ?? [];
    if (again) this.againCost.data = price(again);
    if (keep) this.keepCost.data = price(keep);
  }
}
