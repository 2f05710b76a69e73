/*
 * Describes one kind of mount for the handbook, either at level 1 without stars or at the top
 * level of its quality with all stars. The last choice lives in a static field, from which a new
 * view takes its starting state.
 */
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { EntryPanel } from '../../ui/books';
import { attrLines, type Detail } from '../../ui/details';
import { mountFigure } from '../../ui/spine';
import { levelText, nameOf, skillWords } from './describe';
import { grownAttributes, MOST_STARS, topLevel } from './rules';

const TITLE = 30030651; // 坐骑图鉴

/** A kind of mount in its initial and its highest state. */
export class MountHandbookDetailView extends EntryPanel {
  /** Keep the selected level when switching entries. */
  private static isShowMax = false;
  protected override isHighest = MountHandbookDetailView.isShowMax;

  protected override describeEntry(id: number, isHighest: boolean): Detail | undefined {
    MountHandbookDetailView.isShowMax = isHighest;
    const tables = GameModules.Config;
    const row = tables.SwordConfig?.[id];
    // An id without a table row gives no entry.
    if (!row) return undefined;
    // This mount exists only for the calculation; the text, skill and attributes below all derive
    // from it.
    const mount = { id, level: isHighest ? topLevel(tables, row.quality) : 1, star: isHighest ? MOST_STARS : 0 };
    return {
      title: text(TITLE),
      figure: mountFigure(row.id),
      name: nameOf(row),
      quality: row.quality,
      note: levelText(mount.level) + (mount.star ? `  ★${mount.star}` : ''),
      skill: skillWords(mount),
      attrs: attrLines(grownAttributes(tables, mount)),
    };
  }
}
