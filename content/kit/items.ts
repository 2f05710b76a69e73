import type { AssetsRow } from '../../src/ui/rows';
import { WAY } from '../wardrobe/decorations';
import { byId } from './rows';
import { words } from './words';

/** An item as a designer thinks of it. `called` is its name, `says` its description. */
export interface NewItem extends Partial<Omit<AssetsRow, 'name' | 'desc'>> {
  id: number;
  called: string;
  says: string;
  icon: string;
  quality: number;
}

/** New items. `shared` holds for all of them: `{ itemWay: [4901] }`. */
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

/** An item that an event brings. Who misses it is sent to the event. */
export const eventItem = (event: number, id: number, called: string, says: string, icon: string, quality: number) =>
  items([{ id, called, says, icon, quality, itemWay: [event] }]);

const LOOK = 10;
const FRAMES = 103;

/** A frame for the player's head: the item that brings it, how it is worn, and its picture. */
export const headFrame = (id: number, called: string, says: string, picture: string, attrs = { 1: 400 }) => ({
  ...items([{ id, called, says, icon: picture, quality: 7, type: LOOK, param: id }]),
  FashionConfig: {
    [id]: { id, itemId: id, type: FRAMES, appearIds: [id], desc: WAY + FRAMES, priority: id % 100, attrs },
  },
  AppearanceConfig: { [id]: { picture } },
});
