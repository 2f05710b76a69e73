/*
 * Shows the day's styles on up to seven items, with a light that comes on when the whole day is
 * discovered. `draw` refreshes items, progress text, rewards and red dots from the event data. New
 * discoveries wait in the data's `unlockRecord`: they are drawn dark first, and then their
 * animation is played, unless the making window is open.
 */
import { chain } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { Ease, storage, Tween } from '../../engine';
import { AutoRollListController } from '../../ui/lists';
import { isOpen, openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import { ActivityMooncakeMakeData } from './ActivityMooncakeMakeData';
import type { MooncakeMakeMainItem } from './cells';
import { MOONCAKES } from './rules';

const SOUNDS = 10050;
const ROLL_SPEED = 40;

/** Picture that is completed when all styles of a day are discovered. */
const wholes = {
  mooncake: {
    // With 3 of 7 known, {0} becomes 3 and {1} becomes 7.
    some: (known: number, all: number) => say('今夜已亮起{0}颗星，共{1}颗', known, all),
    all: () => say('七星伴月，今夜圆满'),
  },
  tangYuan: {
    some: (known: number, all: number) => say('今夜已点亮{0}盏灯，共{1}盏', known, all),
    all: () => say('华灯尽上，今夜团圆'),
  },
};

export interface MooncakeMakeMainPanel extends MooncakeMakeMainPanelSkin {}
/** Main window: today's styles around the moon. Each discovered one lights a star. */
export class MooncakeMakeMainPanel extends eventWindow<ActivityMooncakeMakeData>({
  type: MOONCAKES,
  events: ['Game_Task_Update'],
}) {
  private roller: AutoRollListController | undefined;
  /**
   * Day whose rewards are in the list; 0 stands for none since the window was opened.
   */
  private shownDay = 0;
  override mWindowHelpId = 0;

  private get items(): MooncakeMakeMainItem[] {
    const { item_1, item_2, item_3, item_4, item_5, item_6, item_7 } = this;
    return [item_1, item_2, item_3, item_4, item_5, item_6, item_7];
  }

  protected override initUI(): void {
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId?.(SOUNDS);
    this._AddClick(this.logBtn, () => openWindow('MooncakeMakeLogPanel'));
    this._AddClick(this.passBtn, () => openWindow('MooncakeMakePassPanel'));
    this._AddClick(this.makeBtn, () => openWindow('MooncakeMakingPanel'));
    for (const [i, item] of this.items.entries())
      this._AddClick(item.iconImg, () => {
        // Looked up at the tap and not at setup, because the styles change with the day. An item
        // without a style opens nothing.
        const style = this.activity?.getStyleIdList()[i];
        if (style) openWindow('MooncakeMakeDetailPanel', style);
      });
  }

  protected override OnOpen(...args: unknown[]): void {
    // Cleared before the base class opens the window, so that the next draw fills the reward list
    // and starts its roll again even on the same day.
    this.shownDay = 0;
    super.OnOpen(...args);
    const { activity } = this;
    if (!activity) return;
    this.commonWin.Title = activity.name;
    this.mWindowHelpId = activity.look.helpId;
    this.showHelpOnce(activity);
  }

  /** Shows the rules automatically at the first visit. */
  private showHelpOnce({ look }: ActivityMooncakeMakeData): void {
    // The key contains the user's own part, so each account on a device gets the rules once.
    const key = ActivityMooncakeMakeData.Help_Local_Key + Util.getUserSerialInfo();
    if (storage.getItem(key)) return;
    storage.setItem(key, '1');
    GameModules.UserTips.showHelpContent(look.helpId);
  }

  protected draw(data: ActivityMooncakeMakeData): void {
    const { skin } = data.getConfig();
    const styles = data.getStyleIdList().flatMap((id) => data.getRewardConfigById(id) ?? []);
    this.skyImg.source = `festival_sky_${skin}_png`;
    for (const [i, item] of this.items.entries()) {
      const cfg = styles[i];
      item.visible = !!cfg;
      // Keep a newly discovered style dark until its animation.
      const isUnlock = !!cfg && data.checkStyleIsUnlock(cfg.styleId) && !data.unlockRecord.includes(cfg.styleId);
      if (cfg) item.show({ skin, cfg, isUnlock });
    }
    this.showWhole(data, styles.length);
    // Several styles can give the same item, so the set keeps one entry per id.
    this.showRewards(data.getDay(), [...new Set(styles.flatMap(({ reward }) => reward.map(({ id }) => id)))]);
    UIUtils.ShowRedPoint(this.passBtn, data.isCanRecieveCredit() || data.isCanRecieveReward());
    // Must come after the items were drawn dark. Playing empties the waiting list, so doing it
    // behind the making window would use up the animations unseen.
    if (!isOpen('MooncakeMakingPanel')) this.playUnlocks(data);
  }

  private showWhole(data: ActivityMooncakeMakeData, count: number): void {
    const { some, all } = wholes[data.look.state];
    const known = data.getStyleIdList().filter((id) => data.checkStyleIsUnlock(id)).length;
    const isWhole = count > 0 && known === count;
    this.starsLab.text = isWhole ? all() : some(known, count);
    // The visibility doubles as memory of the last state. Without this exit each redraw would
    // start another pulse on top of the running one.
    if (isWhole === this.moonLight.visible) return;
    this.moonLight.visible = isWhole;
    if (!isWhole) Tween.removeTweens(this.moonLight);
    else
      chain(
        this.moonLight,
        [
          [45, { alpha: 0.3 }, Ease.sineInOut],
          [45, { alpha: 0.9 }, Ease.sineInOut],
        ],
        true,
      );
  }

  private showRewards(day: number, ids: number[]): void {
    // Redraws on the same day leave the list alone, as otherwise each update would restart the
    // scrolling.
    if (day === this.shownDay) return;
    this.shownDay = day;
    this.rewardList.updateData(ids.map((id) => ({ id, count: 0 })));
    this.roller ??= new AutoRollListController(this.rewardScroller, ROLL_SPEED);
    this.roller.startRoll();
  }

  private playUnlocks(data: ActivityMooncakeMakeData): void {
    // Takes the entries and empties the shared list in one step, so no discovery is played twice.
    // With [3, 9] waiting and today's styles [1, 3, 5], the second item plays; 9 is dropped
    // because it isn't among today's.
    const found = data.unlockRecord.splice(0);
    for (const [i, id] of data.getStyleIdList().entries()) if (found.includes(id)) this.items[i]?.playUnlock();
  }
}
