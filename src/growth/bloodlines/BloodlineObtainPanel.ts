/*
 * Describes a bloodline for the shared `Showcase`, starting from its id and, if present, its
 * refined attributes. The tier is derived first and then decides the note, the skills and the
 * attribute lines.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { Showcase, type ShowcaseData } from '../../ui/popups/showcase/Showcase';
import { nameOf, skillLooks, tierText } from './describe';
import { type Bloodline, gradeAttributes, rowOf, tierOf } from './rules';

/** Shows a new or transformed bloodline. */
export class BloodlineObtainPanel extends Showcase<[bloodline: Pick<Bloodline, 'id'> & Partial<Bloodline>]> {
  protected override describe({ id, refineList = [] }: Partial<Bloodline> & { id: number }): ShowcaseData | undefined {
    const tables = GameModules.Config;
    const row = rowOf(tables, { id });
    // An id without a table row gives no description.
    if (!row) return undefined;
    // A caller may pass only an id; the tier is then worked out from an empty list of attributes.
    const tier = tierOf(tables, { id, refineList });
    return {
      title: say('觉醒血脉'),
      figure: row.appearId,
      scale: 1.3,
      name: nameOf(row),
      quality: row.quality,
      mark: ResDataPath.GetElementIcon(row.type),
      note: tierText(tier),
      skills: skillLooks(id, tier),
      lines: Object.entries(gradeAttributes(tables, row.quality, tier)).map(([key, val]) => ({ id: Number(key), val })),
    };
  }
}
