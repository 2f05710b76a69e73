/*
 * Lists what a draw from one pool can bring. The panel combines the pool's rows with the remaining
 * probabilities from the activity data and hands finished entries to the item renderer. Once no
 * part remains, the replacement rewards are listed first.
 */
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { eventWindow } from '../base/eventWindow';
import type { ActivitySnowmanMakeData } from './ActivitySnowmanMakeData';
import { SNOWMEN } from './rows';

const TITLE = 20074005; // 可能找到的部件
const [OWNED, PLAIN] = [0x6a6a6a, 0xffffff];

interface PoolThing {
  id: number;
  count?: number;
  isOwned: boolean;
  /** From 0 to 1; 0 if unknown. */
  chance: number;
}

export interface SnowmanMakingDrawPoolItem extends SnowmanMakingDrawPoolItemSkin {}
export class SnowmanMakingDrawPoolItem extends ItemRenderer<PoolThing> {
  protected override dataChanged(): void {
    const { id, count, isOwned, chance } = this.data;
    this.itemIcon.data = { id, count };
    this.itemIcon.tint = isOwned ? OWNED : PLAIN;
    this.ownedImg.visible = isOwned;
    // The chance is a fraction: 0.125 is shown as 12.50%. Owned parts and a chance of 0 show no
    // number.
    this.chanceLab.text = isOwned || !chance ? '' : `${(100 * chance).toFixed(2)}%`;
  }
}

export interface SnowmanMakingDrawPoolPanel extends SnowmanMakingDrawPoolPanelSkin {}
/** Parts of a pool with their current probabilities. */
export class SnowmanMakingDrawPoolPanel extends eventWindow<ActivitySnowmanMakeData>({ type: SNOWMEN }) {
  private type = 1;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(type = 1): void {
    // Stored before `super.OnOpen`, because `draw` reads it.
    this.type = type;
    this.commonWin.Title = text(TITLE);
    super.OnOpen();
  }

  protected draw(data: ActivitySnowmanMakeData): void {
    // Contains the remaining parts; those missing here get chance 0 below.
    const chances = new Map(data.getChances(this.type).map(({ id, chance }) => [id, chance]));
    const things = data.getBodyLotteryConfigByType(this.type).map(({ id }) => ({
      id: data.getBodyConfigById(id)!.itemId,
      isOwned: data.checkHavePart(id),
      chance: chances.get(id) ?? 0,
    }));
    // Parts still to be found come first, each group ordered by item id.
    things.sort((a, b) => Number(a.isOwned) - Number(b.isOwned) || a.id - b.id);
    const spare = chances.size ? [] : data.getSpareRewards(this.type);
    // The replacements share the chance equally: with four of them each gets 0.25.
    const others = spare.map((one) => ({ ...one, isOwned: false, chance: 1 / spare.length }));
    // Without any known chance the hint about owned parts is left out too.
    const isKnown = things.some(({ chance }) => chance);
    this.tipLab.text = spare.length
      ? say('部件已经集齐，现在能找到别的宝贝')
      : isKnown
        ? say('已经有的部件不会再出现')
        : '';
    this.list.updateData([...others, ...things]);
  }
}
