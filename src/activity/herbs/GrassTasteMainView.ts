/*
 * Shows the herb event: packs on sale, the points collected so far and the rewards they unlock.
 * Each draw reads everything anew from the event's data, and changes of the alchemy level are
 * among the events listened to because stage, bonus and pack points depend on it. Taps on the bar
 * claim a reward, while other buttons lead to the bonus table, the full list of rewards or a
 * running alchemy event. The reward list is a window of its own, filled from the score rows
 * instead of the bar.
 */
import { records } from '../../core/config/rows';
import { chain } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Ease, parseMarkup } from '../../engine';
import { TableView } from '../../ui/popups/TableView';
import type { Stack } from '../../ui/rows';
import { PackCell } from '../../ui/shop/PackCell';
import { leftOf, limitFlow, type PackRow } from '../../ui/shop/packs';
import { percent } from '../../ui/values/percent';
import { classOf, openWindow } from '../../ui/windows';
import { eventWindow, Guard } from '../base/eventWindow';
import { onBar, scoreRows } from '../base/milestones';
import type { ActivityGrassTasteData } from './ActivityGrassTasteData';
import { CLAIM, HERBS } from './rules';

const STAGE = 30033973; // 丹道{0}阶
const ABOUT = 30033974; // 每份礼包都带来药香。丹道越深，得到的药香越多；活动结束时，没领取的奖励会由邮件…
const TABLE = 30033977; // 药香加成
const STAGES = 30033978; // 丹道
const BONUS = 30033979; // 加成
const ROW = 30033980; // {0}阶
const HELP = 82;
/** Types of other alchemy events that run at the same time. */
const [FESTIVAL, CHESTS] = [34, 37];

/**
 * A level without a config row counts as stage 0.
 */
const stageAt = (level: number): number => GameModules.Config.AlchemyRoleConfig?.[level]?.stage ?? 0;
const runs = (type: number): boolean => !!GameModules.ActivityModel.getFirstAvailableActivityByType(type);

export class GrassTasteMainItem extends PackCell {
  protected override readonly shines = true;

  protected override showLimit(pack: PackRow): void {
    this.leftLab.textFlow = limitFlow(pack.limitType, leftOf(pack));
  }
}

export interface GrassTasteMainView extends GrassTasteMainViewSkin {}
/** Packs of herbs give points, more for good alchemists. Points give rewards. */
export class GrassTasteMainView extends eventWindow<ActivityGrassTasteData>({
  type: HERBS,
  guard: Guard.SellingNow,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item', 'Alchemy_Level_Update'],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.mWindowHelpId = HELP;
    this._AddClick(this.alchemyBtn, this.toCauldron);
    this._AddClick(this.bonusGroup, () => this.showBonuses());
    this._AddClick(this.pointGroup, () => openWindow('GrassTasteRewardView'));
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    this.aboutLab.textFlow = parseMarkup(text(ABOUT));
    // The pestle strikes twice, tilted to one side and then to the other. It rises in 9 and falls
    // in 4, so the blow looks quicker than the lift. The last step has no target and is a pause.
    chain(
      this.pestleImg,
      [
        [9, { y: 62, rotation: 4 }, Ease.cubicOut],
        [4, { y: 84, rotation: 0 }, Ease.cubicIn],
        [9, { y: 66, rotation: -5 }, Ease.cubicOut],
        [4, { y: 84, rotation: 0 }, Ease.cubicIn],
        [34],
      ],
      true,
    );
  }

  protected draw(data: ActivityGrassTasteData): void {
    this.pointLab.text = String(data.getActivityScore());
    this.bar.show(data.getActivityScore(), onBar(data.getBoxReward()), {
      isEven: true,
      // The score of the tapped box tells the server which reward is meant.
      claim: ({ score }) => this.claimOne(CLAIM, score),
    });
    this.stageLab.text = text(STAGE, stageAt(GameModules.AlchemyModel?.getLv() ?? 0));
    this.bonusLab.text = `+${percent(data.bonus)}`;
    this.list.replaceRows(data.packs, ({ shopId }) => shopId);
    // The button is shown only while one of the two other events runs, since toCauldron has
    // nothing to open otherwise.
    Util.setIncludeInLayoutVisible(this.alchemyBtn, runs(FESTIVAL) || runs(CHESTS));
  }

  private toCauldron(): void {
    // If both events run, the festival wins. The check is repeated at the tap because an event may
    // have ended since the last draw.
    if (runs(FESTIVAL)) openWindow('AlchemyMainWin', classOf('AlchemyActivityPanel') as never);
    else if (runs(CHESTS)) openWindow('AlchemyActivityNewMainWin');
  }

  private showBonuses(): void {
    // The id of a bonus row is used as an alchemy level, from which the stage in the first column
    // is looked up.
    const rows = records(GameModules.Config.Activity35Config).map(({ id, addRate }) => ({
      cells: [text(ROW, stageAt(id)), percent(addRate)],
    }));
    openWindow(TableView, { title: TABLE, heads: [text(STAGES), text(BONUS)], rows });
  }
}

interface Gift {
  point: number;
  itemData: Stack;
  side: 'left' | 'right';
}

export interface GrassTasteRewardItem extends GrassTasteRewardItemSkin {}
export class GrassTasteRewardItem extends ItemRenderer<Gift> {
  protected override dataChanged(): void {
    // Leaves the row as it is when the renderer has no data.
    if (!this.data) return;
    this.currentState = this.data.side;
    this.pointLab.text = String(this.data.point);
    // Hands over a copy, so the icon does not hold the same object as the list's data.
    this.itemIcon.data = { ...this.data.itemData };
  }
}

export interface GrassTasteRewardView extends GrassTasteRewardViewSkin {}
/** All score rewards, highest on top. */
export class GrassTasteRewardView extends eventWindow<ActivityGrassTasteData>({
  type: HERBS,
  guard: Guard.SellingNow,
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected draw({ id }: ActivityGrassTasteData): void {
    // Only the first group of score rows is listed here.
    const [once] = scoreRows(id);
    // Each row shows its first reward only, and rows without one are dropped. The side follows the
    // position before dropping: rows 0, 1, 2 go left, right, left, and without row 1 both
    // remaining ones are on the left.
    const gifts = once.flatMap(({ score: point = 0, rewards: [itemData] }, i): Gift[] =>
      itemData ? [{ point, itemData, side: i % 2 ? 'right' : 'left' }] : [],
    );
    // Sorting comes after the sides are set, so a gift keeps its side wherever it lands. flatMap
    // has made a new array, so the score rows keep their order.
    this.list.updateData(gifts.sort((a, b) => b.point - a.point));
  }
}
