/*
 * Shows one tile per element with the player's stock of the item that selects it, and keeps the
 * selection in `element`. A tap goes through `tapped` to `choose`, which redraws everything, and
 * then to `changed`. An owner that calls `choose` directly does not trigger `changed`.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { Component, ItemTapEvent } from '../../../engine';
import { elementPicture } from '../describe';
import { elementsOf } from '../growing';

const ELEMENT_NAMES = 30035061;

export interface ArtifactQuenchSupport extends ArtifactQuenchSupportSkin {}
/** Selection of the element. A second tap removes it. */
export class ArtifactQuenchSupport extends Component {
  /** 0 for none. */
  element = 0;
  /**
   * Receives the previous element; `element` already holds the new one by then.
   */
  changed: (before: number) => void = () => {};

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.list.addEventListener(ItemTapEvent.ITEM_TAP, ({ itemIndex }: ItemTapEvent) => this.tapped(itemIndex));
  }

  private tapped(index: number): void {
    // The index is valid because `choose` builds the tiles from the same list in the same order.
    const element = elementsOf(GameModules.Config)[index];
    const { id } = this.thingOf(element);
    // Stock matters only for a new selection, so the current one can be removed even with no item
    // left.
    if (element !== this.element && !GameModules.ItemModel.checkItemEnough(id, 1)) return;
    const before = this.element;
    this.choose(element === before ? 0 : element);
    this.changed(before);
  }

  private thingOf(element: number): { id: number } {
    return GameModules.Config.ArtifactBaseConfig!.quenchSelectQuality[element]!;
  }

  /** Selects the element and its required item. */
  choose(element: number): void {
    this.element = element;
    const tiles = elementsOf(GameModules.Config).map((each) => {
      const { id } = this.thingOf(each);
      const count = GameModules.ItemModel.GetItemCount(id);
      return { id, count, element: elementPicture(each), selected: each === element, gray: !count };
    });
    this.list.updateData(tiles);
    // With 5 tiles the hint shows Math.floor(100 / 5), which is 20.
    this.hintLab.text = element
      ? say('必得{0}行，且与器灵相合', text(ELEMENT_NAMES + element))
      : say('可用道具指定五行；不用则五行各有{0}%几率', Math.floor(100 / tiles.length));
  }
}
