/*
 * Builds the base class for event pages with a cauldron. A subclass supplies the recipe, pills,
 * drops, request and result, while the class here draws them and runs an attempt. A tap goes
 * through `brew`, which sends the request and registers for the answer; `brewed` then plays the
 * animation, and `show` presents the reward and finally lets the coins fly. `isBrewing` covers the
 * animation and blocks further taps until it has ended.
 */
import type { BaseActivityData } from '../../../activity/base/BaseActivityData';
import { eventView } from '../../../activity/base/eventWindow';
import { MessageDef } from '../../../core/bus/MessageDef';
import { FlyIconAnimHelper } from '../../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import type { Stack } from '../../../ui/rows';
import { CommonWindowBg } from '../../../ui/window';
import { openWindow } from '../../../ui/windows';
import { AlchemyGetRewardView } from '../AlchemyGetRewardView';
import type { Recipe } from '../rules';
import { HerbalPage } from './links';

/** Description of both events. */
export const ABOUT = 30032437; // 盛会期间炼丹另有好礼，药材可在灵田种植
const IS_OVER = 30033519; // 活动已结束
const RATE = 30032423; // 成功率 {0}%
const ALL_FAILED = 30032426; // 这一炉没能成丹，丹道经验有所增长
const [OPEN, FULL] = [0xffffff, 0xf2cf7a];
/**
 * Upper limit for the icons that fly at once, and their side length.
 */
const [STACK, SIZE] = [10, 60];

/** A pill from the event, with its probability or count. */
export interface EventPill {
  pill: number;
  says: string;
  isChosen?: boolean;
}

export interface AlchemyEventPillItem extends AlchemyEventPillItemSkin {}
export class AlchemyEventPillItem extends ItemRenderer<EventPill> {
  protected override dataChanged(): void {
    const { pill, says, isChosen } = this.data;
    // False and undefined look the same here but differ for the icon, where only false turns off
    // the details. A list without a selection leaves `isChosen` out, so its pills show their
    // details on the first tap.
    this.currentState = isChosen ? 'chosen' : 'normal';
    this.pillIcon.data = { id: pill };
    // The first tap selects the pill, the next one shows its details.
    this.pillIcon.setShowInfo(isChosen !== false);
    this.countLab.text = says;
  }
}

export interface DropData {
  itemId: number;
  says: string;
  isFull?: boolean;
}

export interface AlchemyActivityDropItem extends AlchemyActivityDropItemSkin {}
/** Possible additional item. */
export class AlchemyActivityDropItem extends ItemRenderer<DropData> {
  protected override dataChanged(): void {
    const { itemId, says, isFull } = this.data;
    this.icon.source = ResDataPath.GetImgByID(itemId);
    this.countLab.text = says;
    this.countLab.textColor = isFull ? FULL : OPEN;
  }
}

/** Result of the attempts. */
export interface Brewed {
  /**
   * Includes the failed attempts, so it may not be below `success`: 9 attempts with 6 successes
   * are reported as 3 failures.
   */
  count: number;
  success: number;
  reward: RewardInfo;
  /** Items that fly to their counter in the window. */
  coin?: Stack;
}

export interface BrewParts extends AlchemyEventPageSkin {}
/**
 * The interface of the same name merges into the class and gives it the typed parts of the skin
 * that the constructor names.
 */
export abstract class BrewParts extends HerbalPage {
  constructor() {
    super();
    this.skinName = 'AlchemyEventPageSkin';
  }
}

/** Creates the page of an event with a cauldron: pills, additional rewards and the materials for the next attempts. */
export function brewPage<Data extends BaseActivityData>(type: number) {
  // With 'stay' the page remains open after the event, which is why `brew` has to check for the
  // end itself.
  const look = { type, end: 'stay' } as const;
  abstract class BrewPage extends eventView<Data>()(BrewParts, look) {
    /** A request is pending or its animation is running. */
    private isBrewing = false;

    /**
     * Undefined leaves the page as it is, since `draw` returns before changing anything.
     */
    protected abstract recipe(data: Data): (Recipe & { id?: number }) | undefined;
    protected abstract pills(data: Data): EventPill[];
    protected abstract drops(data: Data): DropData[];
    /** Whether the limit of a recipe is reached. */
    protected isFull(_data: Data): boolean {
      return false;
    }
    protected abstract send(tries: number): boolean;
    /** The result, once the server has sent it. */
    protected abstract result(): Brewed | undefined;

    protected override childrenCreated(): void {
      super.childrenCreated();
      this._AddClick(this.actionBtn, this.brew);
      this._AddClick(this.infoBtn, () => openWindow('ShowTotalAttrView', GameModules.AlchemyModel.getAlchemyAttrMap()));
    }

    protected override OnOpen(...args: unknown[]): void {
      // The page may have been closed during an animation. A flag left over from then would make
      // `brew` ignore every tap.
      this.isBrewing = false;
      super.OnOpen(...args);
      this.levelBar.refresh();
      this.observe(MessageDef.Alchemy_Level_Update, () => this.levelBar.refresh());
    }

    protected override OnClose(): void {
      this.cauldron.stop();
    }

    protected draw(data: Data): void {
      const recipe = this.recipe(data);
      if (!recipe) return;
      this.note.says = text(ABOUT);
      const name = recipe.id ? `${ResDataPath.GetItemNameById(recipe.id)} · ` : '';
      // `succeed` is in units of 1/10,000 and is rounded down: 6550 is shown as 65.
      this.rateLab.text = name + text(RATE, Math.floor(recipe.succeed / 100));
      this.pillList.updateData(this.pills(data));
      this.dropList.updateData(this.drops(data));
      this.costs.show(recipe);
      const isFull = this.isFull(data);
      // The button and the limit hint share one place: the hidden one is also taken out of the
      // layout, so it leaves no gap.
      Util.setIncludeInLayoutVisible(this.actionBtn, !isFull);
      Util.setIncludeInLayoutVisible(this.limitTipLab, isFull);
    }

    private brew(): void {
      // A missing activity gives undefined, which also counts as ended.
      if (this.activity?.hasEnded() !== false) {
        tip(IS_OVER);
        return;
      }
      if (this.isBrewing || !this.costs.check()) return;
      // The callback is registered only if the request was really sent; otherwise it would wait
      // for an answer that cannot come.
      if (this.send(this.costs.tries)) GameModules.AlchemyModel.awaitResult(type, () => this.brewed());
    }

    private brewed(): void {
      // Without a result nothing has changed yet, so neither the flag nor the cauldron is touched.
      const brewed = this.result();
      if (!brewed) return;
      this.isBrewing = true;
      // One success among the attempts is enough for the successful animation. The reward waits
      // until it has ended.
      this.cauldron.make(brewed.success > 0, () => this.show(brewed));
    }

    private show({ count, success, reward, coin }: Brewed): void {
      const { levelBar } = this;
      this.isBrewing = false;
      // Runs at once if everything failed, otherwise it is handed to the reward view. The player
      // may have left the page by then, so the coins fly only while it is on the stage.
      const done = (): void => {
        levelBar.celebrate();
        if (coin?.count && this.stage) this.flyUp(coin);
      };
      // Additional items open the reward view even without a pill. Only a series with neither ends
      // with the short tip.
      if (success || Object.keys(reward.extraReward ?? {}).length)
        AlchemyGetRewardView.show(reward, { success, fail: count - success, bar: levelBar, done });
      else {
        done();
        tip(ALL_FAILED);
      }
    }

    private flyUp({ id, count }: Stack): void {
      // Climbs to the window frame, whose first currency counter is the target. If there is no
      // frame or no counter, just the flight is skipped.
      let frame = this.parent;
      while (frame && !(frame instanceof CommonWindowBg)) frame = frame.parent;
      const target = frame?.currencyItemList?.getElementAt(0);
      if (!target) return;
      // 150 embers fly as 10 icons, 3 embers as 3.
      const flying = {
        iconName: ResDataPath.GetImgByID(id),
        num: count,
        stack: Math.min(STACK, count),
        width: SIZE,
        height: SIZE,
      };
      FlyIconAnimHelper.onePosToOtherPos(this.costs.materialList, target, flying);
    }
  }
  return BrewPage;
}
