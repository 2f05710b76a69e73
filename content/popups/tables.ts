import { itemRows } from './items';

/** Pictures of the common windows and cells. */
export const tables = { AssetsConfig: itemRows };
