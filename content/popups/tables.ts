import type { AppearanceRow, FashionRow } from '../../src/ui/neighbours';
import { itemRows } from './items';

/** The first head is the one that every player has. */
const FIRST_HEAD = 11301;
const HEAD = 102;
const heads = Array.from({ length: 12 }, (_, i) => FIRST_HEAD + i);

const FashionConfig: Record<number, FashionRow> = Object.fromEntries(
  heads.map((id) => [id, { type: HEAD, appearIds: [id] }]),
);
const AppearanceConfig: Record<number, AppearanceRow> = Object.fromEntries(
  heads.map((id, i) => [id, { picture: i ? `head_${i}` : `head_${FIRST_HEAD}` }]),
);

/** What the shared windows and cells show. */
export const tables = { AssetsConfig: itemRows, FashionConfig, AppearanceConfig };
