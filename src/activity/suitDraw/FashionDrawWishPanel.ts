/*
 * Supplies the shared wish window with the data of one draw pool: the outfits of its best rank,
 * the current wish and the request that changes it.
 */
import { say } from '../../core/text/say';
import { type Wish, WishPanel } from '../../growth/base/WishPanel';
import { itemName } from '../../ui/details';
import { ActivityFashionDrawData } from './ActivityFashionDrawData';
import { wishesOf } from './rules';

/** Choice of the outfit that comes when a draw hits the best rank. */
export class FashionDrawWishPanel extends WishPanel<[pool: number]> {
  static override get NAME() {
    return say('心愿');
  }

  /**
   * Returns undefined if the event or the pool does not exist. A pool can only come from existing
   * data, which justifies the `data!` below.
   */
  protected override wish(type: number): Wish | undefined {
    const data = ActivityFashionDrawData.getActivityData();
    const pool = data?.poolOf(type);
    return (
      pool && {
        all: wishesOf(pool),
        current: data!.wishOf(type),
        // Outfits the player already owns are marked as used.
        look: (id) => ({ id, name: itemName(id), used: ActivityFashionDrawData.checkIsOwn(id) }),
        describe: () => say('抽到最好的一档时，得到的就是它'),
        send: (id) => data!.sendWish(type, id),
      }
    );
  }
}
