/*
 * Supplies the base wish panel with the choices for one quality: the candidates, the current wish,
 * how each looks and reads, and how a new wish is sent. Model and tables are read when the wish is
 * requested.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { type Wish, WishPanel } from '../base/WishPanel';
import { nameOf } from './describe';
import { kindsOf, rowOf, skillsAt, slotsOf } from './rules';

const TITLE = 30036613; // 血脉

/** Selection of the desired result of a swap, by quality. */
export class BloodlineWishPanel extends WishPanel {
  static override NAME = TITLE;

  protected override wish(quality: number): Wish | undefined {
    const { BloodlineModel: model, Config: tables } = GameModules;
    const current = model.getCurWishId(quality);
    // Without a quality or a current wish there is nothing to choose.
    if (!quality || !current) return undefined;
    // The number of slots serves as the tier here, so the descriptions show the skills as they are
    // at that tier.
    const top = slotsOf(tables, quality);
    return {
      all: kindsOf(tables).flatMap((row) => (row.quality === quality ? [row.id] : [])),
      current,
      look: (id) => ({
        id,
        quality,
        name: nameOf({ id }),
        element: ResDataPath.GetElementIcon(rowOf(tables, { id })?.type ?? 0),
      }),
      describe(id) {
        const skills = skillsAt(tables, id, top).map(({ skillId }) => tables.SkillConfig?.[skillId]);
        return skills.map((skill) => `<b>${text(skill?.skillName ?? 0)}</b>：${text(skill?.desc ?? 0)}`).join('\n');
      },
      send: (id) => model.sendSetWish(quality, id),
    };
  }
}
