/*
 * Feeds sample data to a page of tiles and a book list, and supplies a window and an entry panel
 * that use the same sample book. The page and GalleryHandBook each call galleryBook for a fresh
 * book, whose open callback passes the entry and its group to GalleryEntryPanel. Claimed rewards
 * live in one module-level set, so every book built here shares them. On the page itself, CardDrag
 * lets two tiles trade their data.
 */
import { tip } from '../../core/text/words';
import { BaseView } from '../../core/view/BaseView';
import { type Book, EntryPanel, HandBook } from '../books';
import { attrLines, type Detail } from '../details';
import { GrowthTile, type TileLook } from '../tiles';
import { CardDrag, cellAt } from '../touch';
import { openWindow } from '../windows';

const FIRST = 990001;

const looks: TileLook[] = [
  { id: FIRST, level: '12级', worn: true },
  { id: FIRST + 1, level: '3级', used: true, count: 2 },
  { id: FIRST + 2, element: 'ls_bm_wuxing_1', stars: 7, isNew: true },
  { id: FIRST + 3, chosen: true, level: '3级' },
  { id: FIRST + 4, selected: true, red: true },
  { id: FIRST + 5, locked: true, level: '60级', stars: 3 },
  { id: FIRST + 6, better: true, level: '8级' },
  { id: FIRST + 7, gray: true, element: 'ls_bm_wuxing_2' },
  { figure: 24001, quality: 5, level: '1级' },
  { add: true },
];

const claimed = new Set<number>();
/** Sample book: `count` entries in six qualities, with a reward at every 20th entry. */
export const galleryBook = (count = 300): Book<number> => ({
  entries: Array.from({ length: count }, (_, i) => i),
  // The same formula sets the quality in look, so an entry's colour matches its group: entry 7
  // gives 1 + 7 % 6 = 2 in both.
  group: (entry) => 1 + (entry % 6),
  title: (quality) => `${quality}品`,
  look: (entry) => ({
    id: FIRST + (entry % 10),
    quality: 1 + (entry % 6),
    name: `灵伴${entry}`,
    gray: entry % 3 === 0,
  }),
  // Entries 19, 39, 59 and so on carry a reward until claim adds them to the set; after that this
  // returns undefined.
  reward: (entry) => (entry % 20 === 19 && !claimed.has(entry) ? { id: 1, count: 50 } : undefined),
  claim: (entry) => {
    claimed.add(entry);
    tip('已领取');
  },
  open: (entry, group) => void openWindow(GalleryEntryPanel, entry, group),
});

export class GalleryHandBook extends HandBook {
  static override NAME = '图鉴';

  protected override book(): Book<number> {
    return galleryBook();
  }
}

export class GalleryEntryPanel extends EntryPanel {
  protected override describeEntry(entry: number, highest: boolean): Detail {
    return {
      title: '灵伴图鉴',
      picture: 'item_flag',
      name: `灵伴${entry}`,
      quality: 1 + (entry % 6),
      mark: 'ls_bm_wuxing_1',
      skill: { name: '疾风(1级)', desc: '每次攻击有机会恢复少量生命。' },
      attrs: attrLines({ 1: highest ? 12_000 : 100, 2: highest ? 3400 : 20 }),
    };
  }
}

/**
 * Merging this interface with the class gives it the skin's typed parts; no code here assigns
 * them.
 */
export interface GalleryCards extends GalleryCardsSkin {}
export class GalleryCards extends BaseView {
  static override NAME = '卡片';

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Passed as a function so the children can be read later, because the tiles are filled only in
    // OnOpen.
    const tiles = cellAt(() => this.tileList.children as GrowthTile[]);
    new CardDrag<GrowthTile>(this, {
      cardAt: tiles,
      placeAt: tiles,
      // The copy is a new tile that shares the original's data object.
      copy: ({ data }) => Object.assign(new GrowthTile(), { data }),
      lift: (tile, lifted) => {
        tile.alpha = lifted ? 0.3 : 1;
      },
      drop: (from, to) => {
        // A drop outside the tiles or back on the same tile changes nothing.
        if (!to || to === from) return;
        const { data } = from;
        // Only the tiles swap data; the looks array keeps its order.
        from.data = to.data;
        to.data = data;
      },
    });
  }

  protected override OnOpen(): void {
    this.tileList.updateData(looks);
    this.bookList.show(galleryBook());
  }
}
