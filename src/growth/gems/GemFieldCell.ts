import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { CostType } from '../../ui/currency/CostItem';
import { GemShapeBlock } from './blocks';
import { type Gem, levelOf } from './rules';

const LEVEL = 30020021; // {0}级
const [WHITE, GRAY] = [0xffffff, 0xa8a8a8];

/** Slot of the bag or of a material list. */
export interface GemField {
  gem?: Pick<Gem, 'id' | 'shapeId'> & { uid?: number };
  /** On the board. */
  isPlaced?: boolean;
  /** Selected. */
  isChosen?: boolean;
  /** Cannot be selected now. */
  isBarred?: boolean;
  /** Price in jade of the next slot. */
  price?: number;
  isLocked?: boolean;
  /** Empty slot that can be filled. */
  add?: boolean;
}

export interface GemFieldCell extends GemFieldCellSkin {}
/** A gem with its shape, or an empty slot. */
export class GemFieldCell extends ItemRenderer<GemField> {
  readonly block = new GemShapeBlock();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.showGr.addChildAt(this.block, 1);
    this.dataChanged();
  }

  protected override dataChanged(): void {
    const { data } = this;
    if (!data || !this.block.parent) return;
    const { gem, isPlaced, isChosen, isBarred, price = 0, isLocked, add } = data;
    this.block.visible = this.levelLab.visible = !!gem;
    if (gem) {
      this.block.data = gem;
      this.levelLab.text = text(LEVEL, levelOf(GameModules.Config, gem.id));
      this.updateBlockPos();
    }
    this.costGr.visible = price > 0;
    if (price) this.cost.data = { costType: CostType.Prop, costId: Item.Jade, costCount: price };
    this.lockImg.visible = !!isLocked;
    this.tipImg.visible = !!isPlaced;
    this.tickImg.visible = !!isChosen;
    this.addImg.visible = !gem && !!add;
    this.showGr.tint = isPlaced || isChosen || isBarred || isLocked || price ? GRAY : WHITE;
  }

  /** Centres the shape and scales it to the slot. */
  private updateBlockPos(): void {
    const { block } = this;
    const count = GameModules.Config.GemShapeConfig?.[this.data.gem!.shapeId]?.count ?? 0;
    const scale = GameModules.GemModel.getGemScale(count) * (this.width / 108);
    Object.assign(block, { scaleX: scale, scaleY: scale });
    block.x = (this.width - block.width * scale) / 2;
    block.y = (this.height - block.height * scale) / 2;
  }
}
