import { follow, scale } from '../../core/effects/chain';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../core/modules/GameModules';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type DisplayObject, Ease, type List, type TileLayout, Tween } from '../../engine';
import type { ItemIconData } from '../../ui/items/ItemIcon';

export interface KingTreasuryRewardCell extends KingTreasuryRewardCellSkin {}
/** Cell of a reward. Hidden until its flying icon has arrived. */
export class KingTreasuryRewardCell extends ItemRenderer<ItemIconData> {
  protected override dataChanged(): void {
    this.itemIcon.data = this.data;
  }
}

const COLUMNS = 5;
/** Duration of a flight and delay between two, in frames. */
const [FLIGHT, STEP] = [8, 3];
/** The same times in ms. */
const [FLIES, FOLLOWS] = [267, 100];
/** Additional height of the flight's curve for the first row. */
const [LOW, LOWER] = [30, 60];

interface Place {
  x: number;
  y: number;
}

/** The centre of a component in the coordinates of another one. */
export function middleOf(part: DisplayObject, space: DisplayObject): Place {
  const { x, y } = part.localToGlobal(part.width / 2, part.height / 2);
  return space.globalToLocal(x, y);
}

/** Rewards fly from their source to their places in `rewardList`, and to the bag when the window closes. */
export abstract class FlyOutView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private items: readonly ItemIconData[] = [];

  private get list(): List {
    return (this as unknown as { rewardList: List }).rewardList;
  }

  /** Sets the rewards. They become visible after their flight, or immediately with `showAll`. */
  protected putItems(items: readonly ItemIconData[]): void {
    this.items = items;
    (this.list.layout as TileLayout).requestedColumnCount = Math.min(items.length, COLUMNS);
    this.list.updateData([...items]);
    this.list.visible = false;
  }

  protected showAll(): void {
    this.list.visible = true;
  }

  /** `done` is called when the last reward has arrived. */
  protected flyOut(from: Place, done: () => void = () => {}): void {
    this.showAll();
    this.validateNow();
    const cells = this.list.children as KingTreasuryRewardCell[];
    for (const [i, cell] of cells.entries()) this.fly(cell, from, i);
    this.AddTimer(FOLLOWS * Math.max(0, cells.length - 1) + FLIES, 1, done);
  }

  private fly(cell: KingTreasuryRewardCell, from: Place, i: number): void {
    cell.animCenterGr.visible = false;
    const twin = this.addChild(new KingTreasuryRewardCell());
    twin.data = cell.data;
    twin.touchEnabled = twin.touchChildren = false;
    const start = { x: from.x, y: from.y + (i < COLUMNS ? LOW : LOWER) };
    Object.assign(twin, start, scale(0), { anchorOffsetX: cell.width / 2, anchorOffsetY: cell.height / 2 });
    const { x, y } = middleOf(cell, this);
    follow(Tween.get(twin), [[STEP * i], [FLIGHT, { x, y }, Ease.sineIn]]);
    follow(Tween.get(twin), [
      [STEP * i],
      [6, scale(1.5), Ease.sineIn],
      [4, scale(0.9), Ease.sineInOut],
      [4, scale(1)],
    ]).call(() => {
      cell.animCenterGr.visible = true;
      twin.removeFromParent();
    });
  }

  protected override OnClose(): void {
    const kept = this.items.filter(({ id }) => (GameModules.Config.AssetsConfig?.[id]?.ifShow ?? 0) > 0);
    FlyIconAnimHelper.flyToBagAnim(
      kept.map(({ id, count = 1 }) => ({ id, count })),
      this.list,
    );
  }
}
