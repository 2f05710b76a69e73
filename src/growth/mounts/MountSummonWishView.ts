/*
 * Supplies the common wish panel with the mounts that can be wished for, their looks and
 * descriptions, and the request that stores the choice, all taken from the configuration and the
 * mount model.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { type Wish, WishPanel } from '../base/WishPanel';
import { nameOf, skillWords } from './describe';
import { MOST_STARS, qualityOf } from './rules';

const TITLE = 30030646; // 选择心愿坐骑
const IS_HERE = 30030653; // 它就在眼前，现在便可召唤。仍要把它设为心愿吗？

/** Selection of the mount that is guaranteed after a number of refreshes. */
export class MountSummonWishView extends WishPanel<[]> {
  static override NAME = TITLE;

  protected override wish(): Wish | undefined {
    const { MountModel: model, Config: tables } = GameModules;
    const info = model.mountInfo;
    if (!info) return undefined;
    return {
      all: tables.SwordBaseConfig?.callWishList ?? [],
      current: info.wishId,
      look: (id) => ({ id, quality: qualityOf(tables, { id }), name: nameOf({ id }) }),
      describe(id) {
        // Describes the skill at the highest star count, not at the stars of a mount just
        // summoned.
        const skill = skillWords({ id, star: MOST_STARS });
        const says = text(tables.AssetsConfig?.[id]?.desc ?? 0);
        return skill ? `${says}\n<b>${skill.name}</b> ${skill.desc}` : says;
      },
      // Only a mount still waiting in the offer raises the question. One that was already summoned
      // from it does not.
      question: (id) =>
        info.optionalSwords.some((mount) => mount.id === id && !model.isSummoned(mount)) ? text(IS_HERE) : '',
      send: (id) => void model.sendSetWish(id),
    };
  }
}
