/*
 * Lets the player pick one link from a filtered, paged list. The owner calls begin with its rules,
 * which resets selection and filter; every later change runs through update, which filters the
 * model's list again and hands it to the pages, and these call showPage to fill the cells. A tap
 * on a usable cell stores the id, redraws the list and then informs the owner, which reads
 * selectId and count.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { tip } from '../../../core/text/words';
import { Component, ItemTapEvent } from '../../../engine';
import { Pages } from '../../../ui/lists/Pages';
import type { Stack } from '../../../ui/rows';
import { openWindow } from '../../../ui/windows';
import { type LinkData, linkData, ValhallaFormationShowItem } from '../board/links';
import { filtered, filterName, type LinkFilter } from '../board/ValhallaFormationFilterLayer';

const PLACED = 30036135; // 这枚阵纹正在法阵上，请先取下
const PAGE_COUNT = 12;

const model = () => GameModules.ValhallaFormationModel;

export class ValhallaFormationComposeItemIcon extends ValhallaFormationShowItem {}

interface Choice {
  /** Whether a link cannot be used here, and text id of the message after a tap on it. */
  isBlocked(id: number): boolean;
  why: number;
  /** Shows only links whose shape can be changed. */
  onlyForms?: boolean;
  /** Called when another link was selected. */
  chosen(): void;
}

export interface LinkPicker extends LinkPickerSkin {}
/** Selection of a free link. */
export class LinkPicker extends Component {
  /** 0 for no selection. */
  selectId = 0;
  /**
   * Unset until begin is called; update reads it, so begin must come first.
   */
  private choice!: Choice;
  private filter: LinkFilter = { type: 0, level: 0 };
  private pages!: Pages<Stack>;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.pages = new Pages({
      ...{ left: this.btnLeft, right: this.btnRight, label: this.labPage, size: PAGE_COUNT },
      show: (links) => this.showPage(links),
    });
    this.btnSort.addClickEvent(this.chooseFilter, this);
    this.itemList.addEventListener(ItemTapEvent.ITEM_TAP, ({ item }: ItemTapEvent) => this.tapLink(item as LinkData));
  }

  /** Resets the selection. */
  begin(choice: Choice): void {
    // Must be set before setFilter, which runs update at once.
    this.choice = choice;
    this.selectId = 0;
    this.setFilter({ type: 0, level: 0 });
  }

  /** Number of free copies of the selected link. */
  get count(): number {
    return this.selected?.count ?? 0;
  }

  /**
   * Looked up afresh on each access, so count follows the model. Ids of 0 or less never match,
   * which keeps selectId 0 free to mean no selection.
   */
  private get selected(): Stack | undefined {
    return model()
      .getConnectDataList()
      .find(({ id }) => id > 0 && id === this.selectId);
  }

  /** Updates the list after the player's links changed. */
  update(): void {
    // Drops a selection whose link has left the list. The owner is not told through chosen here,
    // so it must read selectId again after calling update.
    if (!this.selected) this.selectId = 0;
    const { deformLevel = [] } = GameModules.Config.ValhallaFormationBaseConfig ?? {};
    const links = filtered(model().getConnectDataList(), this.filter).filter(
      ({ id }) => !this.choice.onlyForms || deformLevel.includes(model().getConnectItemLevelById(id)),
    );
    this.btnSort.label = filterName(this.filter);
    this.pages.open(links);
  }

  /**
   * Merges the given fields, so choosing a type keeps the level and the reverse. A new filter
   * starts at the first page, which a plain update does not request.
   */
  private setFilter(filter: Partial<LinkFilter>): void {
    Object.assign(this.filter, filter);
    this.update();
    this.pages.goTo(0);
  }

  private chooseFilter(): void {
    const { type, level } = this.filter;
    openWindow(
      'ValhallaFormationFilterLayer',
      this.btnSort,
      type,
      level,
      (value) => this.setFilter({ type: value }),
      (value) => this.setFilter({ level: value }),
      undefined,
      this.choice.onlyForms,
    );
  }

  /**
   * Always fills 12 cells: with 5 links, the other 7 get empty data, which tapLink ignores.
   */
  private showPage(links: readonly Stack[]): void {
    this.itemList.updateData(
      Array.from({ length: PAGE_COUNT }, (_, i): LinkData => {
        const link = links[i];
        return link
          ? {
              ...linkData(link),
              isBlocked: this.choice.isBlocked(Math.abs(link.id)),
              selected: link.id === this.selectId,
            }
          : {};
      }),
    );
  }

  /**
   * A placed link gets its own message even if it is also blocked, because that check comes first.
   */
  private tapLink({ connectData, isPlaced, isBlocked }: LinkData): void {
    if (!connectData) return;
    if (isPlaced) tip(PLACED);
    else if (isBlocked) tip(this.choice.why);
    else {
      this.selectId = connectData.id;
      // Redraws the selection mark before the owner reacts to the choice.
      this.update();
      this.choice.chosen();
    }
  }
}
