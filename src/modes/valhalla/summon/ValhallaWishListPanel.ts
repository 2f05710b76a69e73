/*
 * Lets the player choose one hero per element and sends the choice when it is confirmed. The panel
 * keeps a draft in wishes, and updateUI turns it into one row per element. A tap in a cell calls
 * the choose function of its row, which changes the draft and builds the rows again.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { itemName } from '../../../ui/details';
import { openWindow, showWayTo } from '../../../ui/windows';
import type { HeroTileData } from '../heroes/cells';
import { type HeroRow, NOBODY } from '../heroes/rules';
import { poolRow } from './pools';

const TITLE = 30036009; // 心愿
const OF_ELEMENT = 30036010; // {0}系心愿
/**
 * Base of the text ids of the elements: element 2 uses 30020193.
 */
const ELEMENT = 30020191;

interface WishRow {
  element: number;
  heroes: readonly HeroRow[];
  /** Id of the wished hero; −1 for none. */
  selectId: number;
  choose(id: number): void;
}

export interface ValhallaWishListCell extends ValhallaWishListCellSkin {}
/** Heroes of an element for the wish list. A second tap removes the wish. */
export class ValhallaWishListCell extends ItemRenderer<WishRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The row is read at the time of the tap, so one listener stays right when the cell gets other
    // data.
    this.list.addEventListener('itemTap', ({ item }: { item: HeroTileData }) =>
      this.data.choose(item.id === this.data.selectId ? NOBODY : item.id),
    );
  }

  protected override dataChanged(): void {
    const { element, heroes, selectId } = this.data;
    this.titleLab.text = text(OF_ELEMENT, text(ELEMENT + element));
    this.chosenLab.text = selectId === NOBODY ? say('来者皆是缘') : itemName(selectId);
    const tileOf = ({ id }: HeroRow): HeroTileData => ({
      id,
      select: id === selectId,
      showDetailView: true,
      showJob: true,
    });
    this.list.updateData(heroes.map(tileOf));
  }
}

export interface ValhallaWishListPanel extends ValhallaWishListPanelSkin {}
/** Wish list with one hero per element. Applies only after a confirmation. */
export class ValhallaWishListPanel extends BaseEuiView {
  private pool = 0;
  /**
   * Element → hero id. A removed wish stays as an entry with NOBODY.
   */
  private wishes: Record<number, number> = {};

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this._AddClick(this.btnHandBook, () => openWindow('ValhallaHandBookView'));
    this._AddClick(this.confirmBtn, () => {
      // Drops removed wishes: { 1: 7, 2: NOBODY } is sent as [7]. The panel closes only when the
      // model calls back.
      const ids = Object.values(this.wishes).filter((id) => id !== NOBODY);
      GameModules.ValhallaModel.sendValhallaSummonWishList(this.pool, ids, () => this.CloseSelf());
    });
  }

  protected override OnOpen(pool: number): void {
    this.pool = pool;
    const rows = GameModules.Config.ValhallaConfig;
    const chosen = GameModules.ValhallaModel.getCurWishList(pool);
    // If two stored wishes had the same element, the later one would win. A hero without a config
    // row is filed under 0.
    this.wishes = Object.fromEntries(chosen.map((id) => [rows?.[id]?.type ?? 0, id]));
    showWayTo(this.btnHandBook, 'ValhallaHandBookView');
    this.updateUI();
  }

  private updateUI(): void {
    const qualities = poolRow(GameModules.Config, this.pool)?.qualityId ?? [];
    const kinds = Object.entries(GameModules.ValhallaModel.getWishMapByQualityList(qualities));
    this.list.updateData(
      kinds.map(([key, heroes]): WishRow => {
        const element = Number(key);
        // Each row holds a copy of its selectId, so the rows must be rebuilt to show a change.
        const choose = (id: number): void => {
          this.wishes[element] = id;
          this.updateUI();
        };
        return { element, heroes, selectId: this.wishes[element] ?? NOBODY, choose };
      }),
    );
  }
}
