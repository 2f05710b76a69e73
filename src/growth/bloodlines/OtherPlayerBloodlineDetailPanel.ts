/*
 * Turns a bloodline that is handed in, not one from the player's own model, into the description
 * that the base detail panel displays. Tier, skills and attributes are derived from its id and
 * stars with the local tables. The chat variant adds nothing but its own class name, under which
 * it is opened.
 */
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { type Detail, DetailPanel } from '../../ui/details';
import { GameUtil } from '../../ui/values/GameUtil';
import { linesOf, nameOf, skillLooks, tierText } from './describe';
import { type Bloodline, gradeAttributes, refinedAttributes, rowOf, slotsOf, tierOf } from './rules';

/** The equipped bloodline of another player. */
export class OtherPlayerBloodlineDetailPanel extends DetailPanel<[bloodline: Bloodline]> {
  protected override describe(bloodline: Bloodline): Detail | undefined {
    const tables = GameModules.Config;
    const row = rowOf(tables, bloodline);
    if (!row) return undefined;
    const tier = tierOf(tables, bloodline);
    // There is one entry for each slot of the quality, filled or not. With four slots and two
    // stars, the last two entries have an undefined quality.
    return {
      title: say('血脉'),
      figure: row.appearId,
      scale: 1,
      name: nameOf(bloodline),
      quality: row.quality,
      mark: ResDataPath.GetElementIcon(row.type),
      note: tierText(tier),
      slots: {
        cell: 'BloodlineStarItem',
        entries: Array.from({ length: slotsOf(tables, row.quality) }, (_, i) => ({
          quality: bloodline.refineList[i]?.star,
        })),
      },
      skills: { entries: skillLooks(row.id, tier) },
      attrs: linesOf(GameUtil.attrAddition(gradeAttributes(tables, row.quality, tier), refinedAttributes(bloodline))),
    };
  }
}

/** Bloodline shared in the chat. */
export class ChatBloodDetailPanel extends OtherPlayerBloodlineDetailPanel {}
