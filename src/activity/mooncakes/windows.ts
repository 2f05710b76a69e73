/*
 * Shows one mooncake style in detail, makes several pieces of it at once, and lists past attempts.
 * The style id passed on opening is kept in `style`, and each `draw` uses it to look up the config
 * row in the activity data again. The detail window leads either to the quick window, opened on
 * top of it, or to the making window, which takes its place. The quick window ties its number
 * input to the items the player owns and redraws the costs on each change of the number.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { CostType } from '../../ui/currency';
import { listWindow } from '../../ui/lists/listWindow';
import { openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import { ActivityMooncakeMakeData } from './ActivityMooncakeMakeData';
import { costOf, MOONCAKES } from './rules';

const LOG = 30034169; // 制作记录
const QUICK = 30034174; // 快速制作
const CHANGED = 'ACTIVITY_INFO_UPDATE_TYPE51';

export interface MooncakeMakeDetailPanel extends MooncakeMakeDetailPanelSkin {}
/** A style with the known part of its formula, and its rewards. */
export class MooncakeMakeDetailPanel extends eventWindow<ActivityMooncakeMakeData>({ type: MOONCAKES }) {
  private style = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.quickBtn, () => openWindow('MooncakeMakingQuickPanel', this.style));
    this._AddClick(this.makeBtn, () => {
      // Read before closing, so the id handed to the next window doesn't depend on what closing
      // does to this one.
      const { style } = this;
      this.CloseSelf();
      openWindow('MooncakeMakingPanel', style);
    });
  }

  protected override OnOpen(style: number): void {
    // Set before `super.OnOpen`, so that a draw started from there already finds the right style.
    this.style = style;
    super.OnOpen(style);
  }

  protected draw(data: ActivityMooncakeMakeData): void {
    const cfg = data.getRewardConfigById(this.style);
    if (!cfg) return;
    const { skin } = data.getConfig();
    const isUnlock = data.checkStyleIsUnlock(this.style);
    this.commonWin.Title = text(data.look.titleName);
    this.styleItem.show({ skin, cfg, isUnlock }, false);
    this.hintLab.text = isUnlock ? say('配方') : say('配方提示');
    if (isUnlock) this.formulaItem.showAmounts(skin, cfg, cfg.consume);
    else this.formulaItem.showHint(skin, cfg);
    this.firstList.updateData([...cfg.firstReward]);
    this.rewardList.updateData([...cfg.reward]);
    // First-time rewards are of interest only while the style is locked, and an empty list hides
    // the whole group. The quick button is the reverse, as it needs a known formula.
    Util.setIncludeInLayoutVisible(this.firstGr, !isUnlock && cfg.firstReward.length > 0);
    Util.setIncludeInLayoutVisible(this.quickBtn, isUnlock);
  }
}

export interface MooncakeMakingQuickPanel extends MooncakeMakingQuickPanelSkin {}
/** Makes several pieces of a known style. */
export class MooncakeMakingQuickPanel extends eventWindow<ActivityMooncakeMakeData>({ type: MOONCAKES }) {
  private style = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(QUICK);
    this._AddClick(this.makeBtn, () => {
      // The window closes only if the send call reports success. Otherwise it stays open with the
      // chosen number.
      if (this.activity?.sendMakeMooncake(this.style, this.numInput.nowNum, null)) this.CloseSelf();
    });
  }

  protected override OnOpen(style: number): void {
    this.style = style;
    super.OnOpen(style);
    this.numInput.data = { initNum: 1, minNum: 1, maxNum: this.most };
    // The costs depend on the number, so each change has to run `draw` again.
    this.numInput.setNumChangeEvent(() => this.refresh());
  }

  /** Maximum number with the player's fillings, at least 1. */
  private get most(): number {
    const cfg = this.activity?.getRewardConfigById(this.style);
    const costs = cfg ? costOf(cfg, cfg.consume, 1) : [];
    const counts = costs.map(({ id, count }) => Math.floor(GameModules.ItemModel.GetItemCount(id) / count));
    // The scarcest item decides. Owning 7 and 5 where one piece needs 2 and 1 gives 3 and 5, so 3.
    // Without costs the limit is 9999. The lower bound keeps the range valid against `minNum` even
    // if the player can't afford one piece.
    return Math.max(1, Math.min(...counts, 9999));
  }

  protected draw(data: ActivityMooncakeMakeData): void {
    const cfg = data.getRewardConfigById(this.style);
    if (!cfg) return;
    const { numInput, most } = this;
    // `draw` can run before `OnOpen` has given the input its data. The limit is then left to
    // `OnOpen`.
    if (numInput.data && numInput.maxNum !== most) numInput.maxNum = most;
    const count = numInput.nowNum || 1;
    this.styleItem.data = { skin: data.getConfig().skin, cfg, isUnlock: true, count };
    this.costList.updateData(
      costOf(cfg, cfg.consume, count).map((one) => ({ costType: CostType.Prop, costId: one.id, costCount: one.count })),
    );
  }
}

/** The player's attempts, latest first. */
export const MooncakeMakeLogPanel = listWindow({
  title: LOG,
  cell: 'MooncakeMakeLogItem',
  empty: () => say('还没有制作记录'),
  // `reverse` works in place, so it gets a copy. Otherwise the stored list would turn around on
  // each refresh.
  rows: () => [...(ActivityMooncakeMakeData.getActivityData()?.extra.list ?? [])].reverse(),
  events: [CHANGED, 'MOONCAKE_MAKE_RESULT_UPDATE'],
});
