/*
 * Turns a resonance bonus into a title and a description. The system number selects an entry in a
 * table, whose function looks up the config row and formats its attributes and privileges. System
 * 228 has no entry there and fills a separate group directly from `param`.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { GameUtil } from '../../values/GameUtil';
import { percent } from '../../values/percent';

type Values = Record<string, number>;

export interface Resonance {
  /** System that grants the bonus. */
  system: number;
  id: number;
  // biome-ignore lint/suspicious/noExplicitAny: numbers and texts, as the system needs them
  param?: any[];
}

const attributesText = (attributes: Values = {}): string =>
  Object.entries(attributes)
    .map(([id, value]) => `${Util.parseAttrName(Number(id))}+${GameUtil.formatAttrValue(id, value)} `)
    .join('');

/**
 * Unknown ids and empty texts are filtered out before joining, so they leave no stray commas.
 */
const privilegesText = (privileges: Values = {}): string =>
  Object.entries(privileges)
    .map(([id, value]) => {
      const row = GameModules.Config.CuriosPrivilegeConfig?.[id];
      if (!row) return '';
      // With `showNumType` 1, a value of 5 reads "+5"; other types go through `percent`.
      const amount = row.showNumType === 1 ? `+${value}` : `+${percent(value)} `;
      return text(row.text) + (row.show ? amount : '');
    })
    .filter(Boolean)
    .join(',');

/** Title and description of the bonus, by system. */
const bonuses: Record<number, { title: number; describe: (data: Resonance) => string }> = {
  202: { title: 30060820, describe: ({ id }) => attributesText(GameModules.Config.SwordBondConfig?.[id]?.addAttrs) }, // 坐骑共鸣
  212: { title: 30060837, describe: ({ id }) => attributesText(GameModules.Config.GemEchoConfig?.[id]?.attributeType) }, // 宝石共鸣
  220: {
    title: 30060851, // 秘宝共鸣
    // The first parameter picks the set of values within the row. If the row or that set is
    // missing, both helpers fall back to an empty object and give an empty text.
    describe: ({ id, param = [] }) => {
      const row = GameModules.Config.CuriosEchoConfig?.[id];
      return attributesText(row?.addAttrs?.[param[0]]) + privilegesText(row?.addPrivilege?.[param[0]]);
    },
  },
};

export interface ResonanceTipsItem extends ResonanceTipsItemSkin {}

/** Describes a resonance bonus and its source. */
export class ResonanceTipsItem extends ItemRenderer<Resonance> {
  protected override dataChanged(): void {
    const { system, param = [] } = this.data;
    const bonus = bonuses[system];
    const entries = system === 228;
    Util.setIncludeInLayoutVisible(this.normalGroup, !!bonus);
    Util.setIncludeInLayoutVisible(this.entriesGroup, entries);
    // Set again on each data change, so a caller that wants the button hidden must do it after
    // assigning the data, as ResonanceTips does.
    this.btnRsn.visible = !entries;
    if (bonus) {
      this.labTitle.text = text(bonus.title) + text(30020247); // ：
      this.labRsnDesc.text = bonus.describe(this.data);
    } else if (entries) {
      this.labTitle.text = text(30036211); // 词条共鸣
      // Here `param` holds a text id, a count and the two numbers of the progress: after the id,
      // 3, 2, 5 gives "x3" and "2/5".
      this.labEntriesTitle.text = `${text(param[0])} x${param[1]}`;
      this.labEntriesCount.text = text(30036188, param[2], param[3]); // {0}/{1}
    }
  }
}
