/*
 * Fills the dismantling and wish windows with made-up data, so that they work without a server.
 * The dismantling sample keeps its pieces in a module variable, which sending shortens; the wish
 * sample only shows a message.
 */
import { tip } from '../../core/text/words';
import type { Stack } from '../../ui/rows';
import { type Decompose, DecomposePanel } from './DecomposePanel';
import { type Wish, WishPanel } from './WishPanel';

const FIRST = 990001;
interface Piece {
  uid: number;
  quality: number;
}
/**
 * Qualities repeat from 1 to 6: uid 0 has 1, uid 5 has 6, uid 6 has 1 again.
 */
let pieces: Piece[] = Array.from({ length: 30 }, (_, uid) => ({ uid, quality: 1 + (uid % 6) }));

/** Samples for the widget gallery. */
export class GalleryDecompose extends DecomposePanel<Piece> {
  protected override decompose(): Decompose<Piece> {
    return {
      items: () => pieces,
      keyOf: ({ uid }) => uid,
      look: ({ uid, quality }) => ({ id: FIRST + (uid % 10), quality, level: `${uid}级`, used: uid === 3 }),
      qualityOf: ({ quality }) => quality,
      upTo: [
        { quality: 0, text: '快速选择' },
        { quality: 3, text: '三品及以下' },
        { quality: 5, text: '五品及以下' },
      ],
      refusal: ({ uid }) => (uid === 3 ? 30020187 : undefined), // 已售罄
      returns: (chosen): Stack[] => [{ id: 1, count: chosen.length * 10 }],
      send: (chosen) => {
        // Assigns a new array, which `items` picks up because it reads the variable at each call.
        pieces = pieces.filter((piece) => !chosen.includes(piece));
        this.box.refresh();
      },
    };
  }
}

export class GalleryWish extends WishPanel {
  protected override wish(quality: number): Wish {
    return {
      all: Array.from({ length: 10 }, (_, i) => FIRST + i),
      current: FIRST + 2,
      look: (id) => ({ id, quality }),
      describe: () => '每次召唤有更大的机会得到它。',
      send: () => tip('已许愿'),
    };
  }
}
