import { Item } from '../../src/core/ids';
import type { AppearanceRow } from '../../src/ui/rows';
import { items } from './items';
import { words } from './words';

interface NewLook {
  id: number;
  called: string;
  says: string;
  /** The picture of the look. The icon is the same, unless `icon` is set. */
  picture: string;
  icon?: string;
  /** A figure instead of the picture. */
  figure?: string;
  quality?: number;
  attrs?: Record<number, number>;
}

/** The type of items that unlock a look. */
const LOOK = 10;

/** Given instead of a look that the player already has, for example from the last run of an event. */
export const silk = (count: number) => [{ id: Item.Silk, count }];

/** Something to wear or to show: its item, how it is worn, and how it looks. */
const look =
  (type: number) =>
  ({ id, called, says, picture, icon = picture, figure, quality = 7, attrs }: NewLook) => ({
    ...items([{ id, called, says, icon, quality, type: LOOK, param: id }]),
    FashionConfig: {
      [id]: {
        id,
        itemId: id,
        type,
        appearIds: [id],
        desc: words('参与活动获得'),
        priority: id % 100,
        ...(attrs && { attrs }),
        swaps: silk(4),
      },
    },
    AppearanceConfig: {
      [id]: figure ? { picture: '', appearance: figure } : { picture },
    } satisfies Record<number, AppearanceRow>,
  });

export const title = look(101);
export const headFrame = look(103);
export const footprint = look(105);

/** The ground of a player's card. */
export const cardGround = (ground: NewLook) => ({
  ...look(200)(ground),
  FashionBgConfig: { [ground.id]: { banner: ground.picture } },
});
