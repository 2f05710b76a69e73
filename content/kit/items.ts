import type { AssetsRow } from '../../src/ui/rows';
import { byId } from './rows';
import { words } from './words';

/** The short form of an item, for designers. `called` is its name, `says` its description. */
export interface NewItem extends Partial<Omit<AssetsRow, 'name' | 'desc'>> {
  id: number;
  called: string;
  says: string;
  icon: string;
  quality: number;
}

/** The name and description of a pet, mount or gem. */
export interface Named {
  id: number;
  quality: number;
  name: string;
  says: string;
}

/** Creates the table rows of new items. `shared` applies to all of them: `{ itemWay: [4901] }`. */
export const items = (list: readonly NewItem[], shared: Partial<AssetsRow> = {}) => ({
  AssetsConfig: byId(
    list.map(
      ({ called, says, ...row }): AssetsRow => ({
        name: words(called),
        desc: words(says),
        type: 1,
        ifShow: 1,
        ...shared,
        ...row,
      }),
    ),
  ),
});
