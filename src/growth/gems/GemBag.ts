/*
 * Shows the gems of the player as pages of twelve slots and narrows them by kind and level. The
 * owner calls use() first, because it stores the options and creates the pager that update()
 * fills. A tap is passed on to the owner, who changes its own state and calls update() again,
 * whereas a choice in a drop-down list redraws the bag from here.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import type { BaseView } from '../../core/view/BaseView';
import { type Button, Component, ItemTapEvent } from '../../engine';
import { Pages } from '../../ui/lists/Pages';
import { openDropDown } from '../../ui/popups/lists/dropDown';
import { PopupScrollList } from '../../ui/popups/lists/PopupList';
import type { GemField, GemFieldCell } from './GemFieldCell';
import { type Gem, gemOf, type Sort, SPECIAL, SPECIAL_FROM } from './rules';

const LEVEL = 30020021; // {0}级
const PAGE = 12;

export interface BagOptions {
  /** Window that contains the drop-down lists. */
  host: BaseView;
  /** The levels that can be shown and filtered. */
  levels: () => readonly number[];
  sort: Sort;
  /** Additional display data of a gem. */
  look?(gem: Gem): GemField;
  /** Shows the price of the next slot, which `tap` must offer. Otherwise the slot is just locked. */
  sells?: boolean;
  /**
   * `place` counts from 0 over all pages, not within the visible one.
   */
  tap(field: GemField, place: number): void;
}

/** Name of a gem kind, taken from its first gem. */
export const kindName = (type: number): string => {
  // The first gem's name includes its level, so the text 1级 is cut out and just the kind remains.
  const id = gemOf(GameModules.Config, type, 1);
  return text(GameModules.Config.AssetsConfig?.[id ?? 0]?.name ?? 0).replace(text(LEVEL, 1), '');
};

export interface GemBag extends GemBagSkin {}
/** The player's gems, twelve to a page, by kind and level. */
export class GemBag extends Component {
  private options!: BagOptions;
  /**
   * 0 means that no kind is chosen; the same holds for the level below.
   */
  private type = 0;
  private level = 0;
  private pages!: Pages<GemField>;

  /**
   * Call this once for each bag, since it adds the listeners anew every time.
   */
  use(options: BagOptions): void {
    this.options = options;
    this.pages = new Pages({
      left: this.leftBtn,
      right: this.rightBtn,
      label: this.pageLab,
      size: PAGE,
      show: (fields) => this.gemList.updateData([...fields]),
    });
    // Pages count from 0, so the item with index 3 on page 2 is place 2 * 12 + 3 = 27.
    this.gemList.addEventListener(ItemTapEvent.ITEM_TAP, ({ item, itemIndex }: ItemTapEvent) =>
      options.tap(item as GemField, this.pages.page * PAGE + itemIndex),
    );
    this.typeBtn.addClickEvent(() => this.chooseType());
    this.levelBtn.addClickEvent(() => this.chooseLevel());
    this.update();
  }

  get cells(): readonly GemFieldCell[] {
    return this.gemList.children as GemFieldCell[];
  }

  private get levels(): readonly number[] {
    const isOpen = GameModules.UnlockSystem.isSystemUnlock(SPECIAL);
    // Levels from SPECIAL_FROM on are offered in the drop-down list only once their system is
    // unlocked.
    return this.options.levels().filter((level) => level < SPECIAL_FROM || isOpen);
  }

  /** Redraws the bag and keeps the page. */
  update(): void {
    const { GemModel: model } = GameModules;
    const { levels, sort, look, sells } = this.options;
    const gems = model.getFilterGemList(this.type ? [this.type] : [], this.level ? [this.level] : levels(), sort);
    // If there are more gems than the pages have slots, the extra ones still get a place: 2 pages
    // and 30 gems make 30 places, not 24.
    const places = Math.max(model.getMaxPage() * PAGE, gems.length);
    const cost = sells ? model.getUnlockCost() : 0;
    const fields = Array.from({ length: places }, (_, place): GemField => {
      const gem = gems[place];
      const isShut = !model.checkIsUnlock(place);
      // With 24 unlocked slots, place 24 shows the price and places from 25 on are locked. A cost
      // of 0, as in a bag that doesn't sell, leaves place 24 locked too.
      const isNext = place === model.getFieldCount() && cost > 0;
      // The result of `look` is spread last and can therefore replace the values set here.
      return {
        gem,
        isPlaced: !!gem && model.checkGemIsPlaced(gem.uid),
        isLocked: isShut && !isNext,
        price: isShut && isNext ? cost : 0,
        ...(gem && look?.(gem)),
      };
    });
    this.pages.open(fields);
    this.typeBtn.label = this.type ? kindName(this.type) : say('全部种类');
    this.levelBtn.label = this.level ? text(LEVEL, this.level) : say('全部等级');
  }

  /** Shows the page that contains a slot. */
  showPlace(place: number): void {
    this.pages.goTo(Math.floor(place / PAGE));
  }

  private choose(
    button: Button,
    values: readonly number[],
    now: number,
    name: (value: number) => string,
    chosen: (value: number) => void,
  ): void {
    // A value that is no longer in the list selects the first entry, which stands for no filter.
    openDropDown(button, {
      list: new PopupScrollList(),
      host: this.options.host,
      entries: values.map((value) => ({ str: name(value) })),
      selected: Math.max(0, values.indexOf(now)),
      up: true,
      choose: (index) => {
        // The filter must be set before the redraw. The jump to the first page comes last, because
        // update() keeps the page.
        chosen(values[index]);
        this.update();
        this.pages.goTo(0);
      },
    });
  }

  private chooseType(): void {
    const types = [0, ...(GameModules.Config.GemBaseConfig?.filterType ?? [])];
    const name = (type: number) => (type ? kindName(type) : say('全部种类'));
    this.choose(this.typeBtn, types, this.type, name, (type) => {
      this.type = type;
    });
  }

  private chooseLevel(): void {
    const name = (level: number) => (level ? text(LEVEL, level) : say('全部等级'));
    this.choose(this.levelBtn, [0, ...this.levels], this.level, name, (level) => {
      this.level = level;
    });
  }
}
