/*
 * Builds the windows of a pass from a description of its names, title and activity type. The main
 * window shows progress and rewards and opens the other three: the offer of the paid sides, the
 * purchase of levels and the tasks. They draw from the same activity data, and the purchase of
 * levels leads to the offer too when a locked side is tapped. A payment arrives as a message, upon
 * which the main window claims what has become available.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, type Wording } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView, type WindowClass } from '../../../core/view/BaseEuiView';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { PopPanelMgr } from '../../../core/view/PopPanelMgr';
import { parseMarkup } from '../../../engine';
import { showInColumns } from '../../../ui/columns';
import { CostType } from '../../../ui/currency';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import type { Stack } from '../../../ui/rows';
import { openWindow } from '../../../ui/windows';
import { ActivityModel } from '../ActivityModel';
import { type EventLook, eventView, Guard } from '../eventWindow';
import { ActivityPassData } from './ActivityPassData';
import { allOf, type Offer, offerWindow } from './OfferWindow';
import { creditTo, inOrder, PassRewardType, rewardsOf } from './rules';

export interface PassLook extends Pick<EventLook, 'type' | 'guard' | 'tip'> {
  /** Title. Default: the one in the skin. */
  title?: Wording;
  /** Names of the three sides; a function if they can change. */
  names: readonly Wording[] | (() => readonly Wording[]);
  /** What the player buys in the window for levels. */
  levelsName?: Wording;
  /** Additional benefits of a purchased side. */
  noteOf?(side: PassRewardType): string;
  /** The offer stays open after a purchase, so that the player can buy the other side. */
  offerStays?: boolean;
}

const LEVELS = 30033949; // 战令等级
const BUY_LEVELS = 30033941; // 购买等级
const GAIN = 30033951; // 购买{0}级，升至{1}级
const TASKS = 30033522; // 任务
const ONCE = 30033952; // 本期任务
const DAILY = 30033953; // 每日任务
const WEEKLY = 30033954; // 每周任务
/** Text for the frequency of a task. */
function cycleOf(task: number): string {
  // A task without configuration counts as cycle 0 and gets the text for the whole period. 1 is
  // daily, and other values fall through to weekly.
  const cycle = GameModules.Config.TaskConfig?.[task]?.updateCycle ?? 0;
  return text([ONCE, DAILY][cycle] ?? WEEKLY);
}

const OFFER_DELAY = 500;
const COLUMNS = 5;

/**
 * The interface merges with the class of the same name, which gives the class the typed parts of
 * its skin without declaring them as fields.
 */
export interface PassWindow extends PassWindowSkin {}
export abstract class PassWindow extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }
}

export interface PassTasksWindow extends PassTasksWindowSkin {}
export abstract class PassTasksWindow extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }
}

export interface PassLevelsWindow extends PassLevelsWindowSkin {}
export abstract class PassLevelsWindow extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }
}

interface Gain {
  name: string;
  rewards: readonly Stack[];
  isLocked: boolean;
  /** Opens the offer for the side. */
  offer(): void;
}

export interface PassGain extends PassGainSkin {}
/** Rewards of one side for the levels about to be bought. */
export class PassGain extends ItemRenderer<Gain> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.headGroup.addClickEvent(() => {
      // Reads `data` at the time of the click, so a renderer that is reused for another side opens
      // the right offer.
      if (this.data.isLocked) this.data.offer();
    });
  }

  protected override dataChanged(): void {
    const { name, rewards, isLocked } = this.data;
    this.nameLab.text = name;
    this.lockImg.visible = isLocked;
    this.rewardList.alpha = isLocked ? 0.6 : 1;
    showInColumns(this.rewardList, rewards, COLUMNS);
  }
}

/**
 * Creates the windows of a pass: levels, tasks, offer, and purchase of levels. Each can be extended, and uses the skin with the name of its
 * class if there is one.
 */
export function passWindows({
  type,
  guard = Guard.SellingNow,
  tip,
  title,
  names,
  noteOf,
  levelsName = LEVELS,
  offerStays = false,
}: PassLook) {
  const look: EventLook = { type, guard, tip, events: ['Recharge_Info_Update'] };
  const view = eventView<ActivityPassData>();
  // Evaluated at each use, so that names given as a function can change while the classes stay the
  // same.
  const allNames = () => (typeof names === 'function' ? names() : names);
  // The side is the index, so the names must come in the order of `PassRewardType`: free,
  // `Sueper`, `Top`.
  const nameOf = (side: PassRewardType): string => BaseView.parseName(allNames()[side]);
  const open = (window: unknown): void => void openWindow(window as WindowClass);

  class Sale extends offerWindow<ActivityPassData>({ type, guard, tip }) {
    protected override staysOpen = offerStays;

    protected override offers(data: ActivityPassData): Offer[] {
      if (!data.pass) return [];
      const { levels, payId, advancedPayId, shown = [] } = data.pass;
      const rewardsAt = (side: PassRewardType) => {
        // `shown` has no entry for the free side, hence the shift: side 1 reads index 0 and side 2
        // reads index 1. A side without an entry lists the rewards of all levels instead.
        const chosen = shown[side - 1];
        return chosen ? [chosen] : inOrder(levels).map((row) => rewardsOf(row)[side]);
      };
      const offer = (side: PassRewardType, payId: number): Offer => ({
        name: nameOf(side),
        rewards: allOf(rewardsAt(side)),
        payId,
        isBought: data.hasSide(side),
        note: noteOf?.(side),
      });
      return [offer(PassRewardType.Top, advancedPayId), offer(PassRewardType.Sueper, payId)];
    }
  }

  class Tasks extends view(PassTasksWindow, look) {
    protected override OnOpen(): void {
      this.commonWin.Title = text(TASKS);
      super.OnOpen();
      const { id, pass } = this.activity ?? {};
      if (!id || !pass) return;
      this.tasks.show(ActivityModel.getActivityTaskType(id), {
        rewardsOf: (task) => [{ id: pass.creditId, count: pass.scores[task]?.score ?? 0 }],
        tagOf: cycleOf,
        countsInText: true,
        // The request names no task: one claim collects the points of all finished ones.
        claim: () => this.operate(ActivityPassData.MODULE_SCORE),
      });
    }

    protected override draw(data: ActivityPassData): void {
      this.passBar.show(data);
    }
  }

  class Levels extends view(PassLevelsWindow, look) {
    /**
     * Price of the current selection. 0 also means that nothing has been drawn yet, which `draw`
     * uses to recognise its first call, and it keeps `buy` from doing anything.
     */
    private price = 0;

    protected override initUI(): void {
      super.initUI();
      this.commonWin.Title = text(BUY_LEVELS);
      this._AddChange(this.slider, this.showGain);
      this._AddClick(this.lessBtn, () => this.move(-1));
      this._AddClick(this.moreBtn, () => this.move(1));
      this._AddClick(this.buyBtn, this.buy);
    }

    private move(by: number): void {
      const { minimum, maximum, value } = this.slider;
      // Keeps the buttons within the range of the slider: with a maximum of 8, one more than 8
      // stays 8.
      this.slider.value = Math.max(minimum, Math.min(maximum, value + by));
      this.showGain();
    }

    /** The selection is kept when other data of the pass changes. */
    protected override draw(data: ActivityPassData): void {
      // At the highest level nothing is left to buy, for instance after a purchase made here, so
      // the window closes.
      const left = data.GetWarOrderMaxLv() - data.GetWarOrderLv();
      if (left <= 0 || !data.pass) {
        this.CloseSelf();
        return;
      }
      // Must be read before `showGain`, which sets the price.
      const isNew = !this.price;
      this.slider.minimum = 1;
      this.slider.maximum = left;
      // The first draw suggests the target level of the settings: with target 10 at level 4 and 20
      // levels left, it selects 6. At level 12 the difference is -2, which the next line raises to
      // 1. Later draws keep the selection, but cut it to the levels that are left.
      const wished = isNew ? data.pass.buyLevel - data.GetWarOrderLv() : this.slider.value;
      this.slider.value = Math.max(1, Math.min(left, wished));
      this.currencyItem.data = { itemId: data.pass.buyExp.id };
      this.showGain();
    }

    private showGain(): void {
      const { activity } = this;
      if (!activity?.pass) return;
      const { levels, buyExp } = activity.pass;
      const now = activity.GetWarOrderLv();
      const target = now + this.slider.value;
      // From level 4 with 3 selected, this covers levels 5, 6 and 7. The level already reached is
      // not part of the purchase.
      const gained = inOrder(levels).filter(({ level }) => level > now && level <= target);
      // Credit already collected lowers the price: with a score of 80 and a target that requires
      // 200, 120 points are charged at `buyExp.count` items each.
      this.price = buyExp.count * creditTo(activity.pass, activity, target);
      this.textLab.textFlow = parseMarkup(text(GAIN, this.slider.value, target));
      this.costItem.data = { costType: CostType.Prop, costId: buyExp.id, costCount: this.price };
      const sides = [PassRewardType.Free, PassRewardType.Sueper, PassRewardType.Top];
      this.gainList.updateData(
        sides.map((side) => ({
          name: nameOf(side),
          rewards: allOf(gained.map((row) => rewardsOf(row)[side])),
          isLocked: !activity.hasSide(side),
          offer: () => open(Sale),
        })),
      );
    }

    private buy(): void {
      const { activity, price } = this;
      const { buyExp } = activity?.pass ?? {};
      if (!buyExp || !price || !GameModules.ItemModel.checkItemEnough(buyExp.id, price)) return;
      const sure = {
        // Sends credit points, not levels or items: a price of 240 at 2 items per point becomes
        // 120. The price is the one captured above, so it matches the dialog even if the window
        // has been redrawn since.
        func: () => this.operate(ActivityPassData.MODULE_BUY, price / buyExp.count, 0, () => this.CloseSelf()),
      };
      const cost = { itemId: buyExp.id, itemCount: price };
      UserWarn.ins().showItemCost(BaseView.parseName(levelsName), sure, null, 'itemCost', cost);
    }
  }

  // Each call of `passWindows` creates its own class, so different passes do not share the static
  // flag.
  class Main extends view(PassWindow, look) {
    /** Whether the offer was opened since the page was loaded. */
    static isOpenedBuyView = false;

    protected override initUI(): void {
      super.initUI();
      this._AddClick(this.passBtn, () => open(Sale));
      this._AddClick(this.buyLvBtn, () => open(Levels));
      this._AddClick(this.taskBtn, () => open(Tasks));
    }

    protected override OnOpen(...args: unknown[]): void {
      if (title) this.commonWin.Title = BaseView.parseName(title);
      super.OnOpen(...args);
      this.observe(MessageDef.Game_Task_Update, this.refresh);
      // After a purchase, claim the rewards of the reached levels immediately.
      this.observe(MessageDef.Recharge_Info_Update, (payId = 0) => {
        // Before the first level a purchase makes nothing claimable, and without the second check
        // a useless request would be sent.
        if (this.activity?.isPassPayment(payId) && this.activity.isCanRecieveReward()) this.activity.sendPassReward();
      });
      if (Main.isOpenedBuyView || !this.activity || this.hasAll(this.activity)) return;
      // Set before the timer runs, so that reopening the window during the delay does not schedule
      // a second offer.
      Main.isOpenedBuyView = true;
      this.AddTimer(OFFER_DELAY, 1, () => PopPanelMgr.ins().openOffer(() => open(Sale)));
    }

    private hasAll = (data: ActivityPassData): boolean => data.IsUnlockSuperWarOrder() && data.IsUnlockTopWarOrder();

    protected override draw(data: ActivityPassData): void {
      this.passBar.show(data);
      this.track.show(data, {
        names: allNames(),
        // Claims everything that is due; no level or side is sent.
        claim: () => this.operate(ActivityPassData.MODULE_REWARD),
        offer: () => open(Sale),
      });
      UIUtils.ShowRedPoint(this.taskBtn, data.isCanRecieveCredit());
      // Hidden at the highest level, where the window for levels would close itself immediately.
      Util.setIncludeInLayoutVisible(this.buyLvBtn, data.GetWarOrderLv() < data.GetWarOrderMaxLv());
      Util.setIncludeInLayoutVisible(this.passBtn, !this.hasAll(data));
    }
  }

  return { Main, Levels, Sale, Tasks };
}
