/*
 * Shows one row of options per filter and lets the player change several of them in one visit. A
 * tap travels from the option list through the row's `pick` function to the panel, which stores
 * the id in the caller's filter objects, rebuilds the rows and then notifies the caller.
 */
import { say } from '../../../core/text/say';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject, ItemTapEvent } from '../../../engine';
import { BubbleView } from '../../../ui/popups/bubbles/BubbleView';
import { choicesOf, type ElfFilter, ElfSortSelectType } from '../filter';

type Pick = (type: ElfSortSelectType, id: number) => void;

interface Choice {
  id: number;
  isSlect: boolean;
  icon: string;
  text: string;
}

/**
 * Prefixes of picture names; the option's id is appended. Kinds without an entry show text
 * instead.
 */
const ICONS: Partial<Record<ElfSortSelectType, string>> = {
  [ElfSortSelectType.team]: 'yaoling_bm_race_',
  [ElfSortSelectType.location]: 'yaoling_bm_career_',
};

/**
 * Id 0 stands for "all" and is always text. For the team kind, id 3 gives the icon
 * 'yaoling_bm_race_3' and no text; for a kind without a prefix it gives the text '3'.
 */
function choice(type: ElfSortSelectType, id: number, selected: number): Choice {
  const icon = id ? ICONS[type] : undefined;
  return { id, isSlect: id === selected, icon: icon ? icon + id : '', text: icon ? '' : id ? String(id) : say('全') };
}

export interface ElfSortSelectItem extends ElfSortSelectItemSkin {}
export class ElfSortSelectItem extends ItemRenderer<Choice> {
  protected override dataChanged(): void {
    const { isSlect, icon, text } = this.data;
    this.imgSelect.visible = isSlect;
    this.imgIcon.source = icon;
    this.lab.text = text;
  }
}

export interface ElfSortSelectLayer extends ElfSortSelectLayerSkin {}
/** Filter options of one kind; "all" is last. */
export class ElfSortSelectLayer extends ItemRenderer<{ type: ElfSortSelectType; selectId: number; pick: Pick }> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The row's data is read at the time of the tap, so this one listener stays right when the row
    // is given new data.
    this.list.addEventListener('itemTap', ({ item }: ItemTapEvent) =>
      this.data.pick(this.data.type, (item as Choice).id),
    );
  }

  protected override dataChanged(): void {
    const { type, selectId } = this.data;
    this.imgLine.visible = this.itemIndex > 0;
    this.list.updateData(
      choicesOf(type)
        .reverse()
        .map((id) => choice(type, id, selectId)),
    );
  }
}

export interface ElfSortSelectPanel extends ElfSortSelectPanelSkin {}
/** Filter for lists of elves. Writes directly into the caller's filters, notifies him of each change, and stays open. */
export class ElfSortSelectPanel extends BubbleView {
  private wanted: readonly ElfFilter[] = [];
  private picked: Pick | undefined;
  private closed: (() => void) | undefined;

  protected override OnOpen(anchor: DisplayObject, wanted: readonly ElfFilter[], picked?: Pick, closed?: () => void) {
    Object.assign(this, { wanted, picked, closed });
    this.fill();
    this.placeAt(anchor);
  }

  private fill(): void {
    // Bound because the rows call it as a plain property of their data, where `this` would not be
    // the panel.
    const pick = this.pick.bind(this);
    this.list.updateData(this.wanted.map(({ type, id: selectId }) => ({ type, selectId, pick })));
  }

  private pick(type: ElfSortSelectType, id: number): void {
    // Changes the objects the caller passed in, so he must not hand over filters that he wants to
    // keep unchanged.
    for (const filter of this.wanted) if (filter.type === type) filter.id = id;
    this.fill();
    this.picked?.(type, id);
  }

  protected override OnClose(): void {
    super.OnClose();
    this.closed?.();
  }
}
