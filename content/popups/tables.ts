import { itemRows } from './items';

/** What the shared windows and cells show. */
export const tables = { AssetsConfig: itemRows };
