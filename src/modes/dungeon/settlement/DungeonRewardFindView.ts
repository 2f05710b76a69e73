/*
 * Lets the player buy back the attempts missed yesterday. The view turns each config entry into a
 * `Row`, with its state worked out from two counters of `DungeonRaidModel`, and the items draw
 * themselves from that row. A purchase only sends a request; the rows change when
 * `DUNGEON_REWARD_FIND_VIEW_UPDATE` arrives and `draw` builds them again. Rows in the active state
 * also run a timer for their moving dots, which has to be stopped when the row changes or leaves
 * the stage.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { parseMarkup } from '../../../engine';
import { CommonDescPop } from '../../../ui/popups/bubbles/CommonDescPop';
import type { Recover } from '../messages';
import { priceOf } from '../price';

enum State {
  /** Nothing to recover. */
  Nothing = 1,
  /**
   * Missed attempts are waiting and can be paid for.
   */
  CanBuy,
  /** Recovered: later fights give double rewards. */
  Active,
  /**
   * Recovered, with no double rewards left to use.
   */
  Done,
}

/**
 * `mult` is the number of missed attempts and multiplies price and rewards. `remain` is the number
 * shown to the player, which after a purchase comes from the remaining double rewards.
 */
interface Row {
  id: Recover;
  mult: number;
  remain: number;
  state: State;
}

const UNKNOWN = '？？？';
const LATER = 30036947; // 今日同类奖励双倍发放
const NOW = 30036948; // 立即获得奖励
const TIMES = 30036946; // 剩余{0}次
const TITLE = 30036942; // 悬赏妖兽
const ABOUT = 30036941; // 昨日没做完的事，可以用灵玉找回奖励
const HELP = 30036950; // 悬赏与追捕的奖励在今日的战斗里加倍发放；妖王与宝箱的奖励当场发放。
/**
 * Ordered by recover id, starting at 1.
 */
const BANNERS = ['xs', 'tj', 'mz', 'yz'];
const [SOME, NONE] = [0xac8100, 0xd64e4e];
const DOT = 500;

export interface DungeonRewardFindItem extends DungeonRewardFindItemSkin {}
/** Row of one kind of missed attempts. */
export class DungeonRewardFindItem extends ItemRenderer<Row> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.btnRecvice.addClickEvent(() => this.buy());
  }

  /**
   * Price for all missed attempts together: a cost of 10 with `mult` 3 becomes 30. An entry
   * without a config row costs nothing.
   */
  private get costs() {
    const { id, mult } = this.data;
    const costs = GameModules.Config.DungeonRewardRecoverConfig?.[id]?.cost ?? [];
    return costs.map((cost) => ({ id: cost.id, count: cost.count * mult }));
  }

  protected override dataChanged(): void {
    const { id, mult, remain, state } = this.data;
    const { type, rewards = [] } = GameModules.Config.DungeonRewardRecoverConfig?.[id] ?? {};
    const isLater = type === 1;
    // The titles have consecutive text ids, so id 1 gives 30036942 and id 4 gives 30036945. A
    // fifth kind would run into the id of `TIMES`.
    this.labTitle.text = text(TITLE + id - 1);
    this.imgBanner.source = `jlzh_bm_banner_${BANNERS[id - 1]}`;
    this.labEffect.text = text(isLater ? LATER : NOW);
    this.labTimes.text = text(TIMES, remain);
    this.labTimes.textColor = remain > 0 ? SOME : NONE;
    Util.setIncludeInLayoutVisible(this.labTimes, isLater && (state === State.CanBuy || state === State.Active));
    this.groupEmpty.visible = state === State.Nothing;
    Util.setIncludeInLayoutVisible(this.costItem, state === State.CanBuy);
    Util.setIncludeInLayoutVisible(this.btnRecvice, state === State.CanBuy);
    this.groupActive.visible = state === State.Active;
    this.imgComplete.visible = state === State.Done;
    if (state === State.CanBuy && this.costs[0]) this.costItem.data = priceOf(this.costs[0]);
    // In the states `Nothing` and `Done` `mult` is 0, so a real count would read 0. Rewards paid
    // out in later fights have no fixed amount yet either.
    const isUnknown = isLater || state === State.Nothing || state === State.Done;
    this.listReward.updateData(
      rewards.map(({ id: item, count }) => ({
        id: item,
        count: count * mult,
        labelShow: isUnknown ? () => UNKNOWN : undefined,
        param: isLater,
      })),
    );
    // The same item can receive new data while its dots are running. Without this, the old timer
    // would go on beside the new one or in a row that is no longer active.
    TimerManager.ins().removeAll(this);
    if (state === State.Active) this.showDots(0);
  }

  /**
   * Shows 0 to 3 dots in turn and starts a new timer for the next step every 500 ms.
   */
  private showDots(count: number): void {
    this.labActive.text = '.'.repeat(count % 4);
    TimerManager.ins().doTimer(DOT, 1, () => this.showDots(count + 1), this);
  }

  override onExit(): void {
    super.onExit();
    TimerManager.ins().removeAll(this);
  }

  private buy(): void {
    // Each cost must be covered before the request is sent. An empty list passes the check.
    if (this.costs.every(({ id, count }) => GameModules.ItemModel.checkItemEnough(id, count)))
      GameModules.DungeonRaidModel.sendRewardRecover(this.data.id);
  }
}

export interface DungeonRewardFindView extends DungeonRewardFindViewSkin {}
/** Window for recovering missed attempts of yesterday. */
export class DungeonRewardFindView extends BaseEuiView {
  protected override initUI(): void {
    this._AddClick(this.btnTips, () =>
      CommonDescPop.show({ descText: text(HELP), bindNode: this.btnTips, maxWidth: 470, minHeight: 60 }),
    );
  }

  protected override OnOpen(): void {
    this.labTipsDesc.textFlow = parseMarkup(text(ABOUT));
    GameModules.DungeonRaidModel.openRewardFindViewFlag = true;
    this.observe(MessageDef.DUNGEON_REWARD_FIND_VIEW_UPDATE, this.draw);
    this.draw();
  }

  private draw(): void {
    const { DungeonRaidModel: model, Config } = GameModules;
    const rows = Object.keys(Config.DungeonRewardRecoverConfig ?? {}).map((key): Row => {
      const id = Number(key) as Recover;
      const times = model.getDailyRecoversTimes(id);
      const left = model.getDailyRecoversRemain(id);
      const bought = left > 0 ? State.Active : State.Done;
      // Undefined times stand for a finished purchase, where the remaining double rewards decide
      // between `Active` and `Done`. Otherwise 3 missed attempts give `CanBuy` and 0 gives
      // `Nothing`.
      const state = times === undefined ? bought : times > 0 ? State.CanBuy : State.Nothing;
      // The remaining double rewards go first: with 2 left the row shows 2, with none left it
      // shows the missed attempts, or 0 if these are undefined.
      return { id, mult: times ?? 0, remain: left > 0 ? left : (times ?? 0), state };
    });
    // The price depends on yesterday's attempts.
    this.list.replaceRows(rows, ({ id, mult }) => `${id} ${mult}`);
    this.groupEmpty.visible = !rows.length;
  }
}
