/*
 * Shows the entries of knots, in a window over the whole entry table and in two tooltips with a
 * common base class. For a tooltip, the subclass turns its subject, a board number or a list of
 * entry ids, into lines. The base class then fills the list or shows the label for an empty one,
 * and places the group beside the anchor.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type DisplayObject, parseMarkup } from '../../../engine';
import { placeBeside } from '../../../ui/popups/bubbles/placeBeside';
import { stepsOf } from '../boards/knots';
import { type EntryRow, valuesOf } from '../boards/rules';

const ENTRIES = 30036179; // 阵眼词条
const STEPS = 30036188; // {0}/{1}

export interface ValhallaFormationSkillShowItem extends ValhallaFormationSkillShowItemSkin {}
/** A possible entry of a knot. */
export class ValhallaFormationSkillShowItem extends ItemRenderer<EntryRow> {
  protected override dataChanged(): void {
    const { entryName, entryDesc, must } = this.data;
    this.nameLab.textFlow = parseMarkup(text(entryName));
    this.descLab.textFlow = parseMarkup(text(entryDesc));
    // Exactly 1 marks a guaranteed entry; other values, also a missing one, get the second
    // picture.
    this.markImg.source = must === 1 ? 'hk_lz_bm_bdct_png' : 'hk_lz_bm_glct_png';
  }
}

export interface ValhallaFormationSkillShowView extends ValhallaFormationSkillShowViewSkin {}
/** All possible entries of a washing, guaranteed ones first. */
export class ValhallaFormationSkillShowView extends BaseEuiView {
  protected override OnOpen(): void {
    this.commonWin.Title = text(ENTRIES);
    const rows = valuesOf(GameModules.Config.ValhallaFormationKnotEntryConfig);
    // Sorting happens in place, so a copy is sorted. If only `a` is guaranteed, the result is 0 -
    // 1 = -1 and `a` goes first; equal rows keep their order.
    this.list.updateData([...rows].sort((a, b) => Number(b.must === 1) - Number(a.must === 1)));
  }
}

/**
 * One row of a tooltip. `title` and `about` are parsed as markup, `steps` is set as plain text.
 */
interface Line {
  title: string;
  about: string;
  steps?: string;
}

export interface ValhallaFormationEntriesShowItem extends ValhallaFormationEntriesShowItemSkin {}
export class ValhallaFormationEntriesShowItem extends ItemRenderer<Line> {
  protected override dataChanged(): void {
    // The default clears the count when a cell is reused for a line without steps.
    const { title, about, steps = '' } = this.data;
    this.titleLab.textFlow = parseMarkup(title);
    this.labCount.text = steps;
    this.descLab.textFlow = parseMarkup(about);
  }
}

// biome-ignore lint/correctness/noUnusedVariables: it gives the class the parts of its skin
interface EntriesTip<Of> extends ValhallaFormationEntriesShowSkin {}
/** Base class of tooltips about entries. */
abstract class EntriesTip<Of> extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  /**
   * Subclasses override this with a field of their own, which is set after the base constructor
   * has run. It must therefore not be read in the constructor; `OnOpen` is late enough.
   */
  protected readonly isBelow: boolean = false;

  constructor() {
    super();
    this.skinName = 'ValhallaFormationEntriesShowSkin';
  }

  /**
   * Called once per opening. An empty array is valid and brings up the empty label.
   */
  protected abstract linesOf(subject: Of): Line[];

  protected override initUI(): void {
    this._AddClick(this.closeGroup, this.CloseSelf);
  }

  protected override OnOpen(anchor: DisplayObject, subject: Of): void {
    const lines = this.linesOf(subject);
    this.list.updateData(lines);
    Util.setIncludeInLayoutVisible(this.labEmpty, !lines.length);
    Util.setIncludeInLayoutVisible(this.list, !!lines.length);
    // The new content changes the size of the group, so the layout has to be brought up to date
    // before the group is placed by it.
    this.validateNow();
    this.atEachSize(() => placeBeside(anchor, this.showGroup, this.isBelow));
  }
}

/** Sum of a board's entries. */
export class ValhallaFormationEntriesShow extends EntriesTip<number> {
  protected override readonly isBelow = true;

  protected override linesOf(formation: number): Line[] {
    const { Config: tables, ValhallaFormationModel: model } = GameModules;
    return Object.entries(model.getFormationEchoBuff(formation)).flatMap(([id, amount]): Line[] => {
      const row = tables.ValhallaFormationEntryEchoConfig?.[id];
      // Echoes without a config row are left out; `flatMap` drops the empty array.
      if (!row) return [];
      // Only whole steps count: a maximum of 10 with 3 per step gives 3. The amount in the title
      // is not limited by it.
      const most = Math.floor(row.maxTrigger / row.trigger);
      const steps = text(STEPS, stepsOf(tables, row.id, amount), most);
      return [{ title: `${text(row.name)} x${amount}`, steps, about: text(row.desc) }];
    });
  }
}

/** Effects of a knot's entries. */
export class ValhallaFormationCurEntriesShow extends EntriesTip<readonly number[]> {
  protected override linesOf(entries: readonly number[]): Line[] {
    // Order and duplicates of the ids are kept, while an id without a row yields no line.
    return entries.flatMap((id): Line[] => {
      const row = GameModules.Config.ValhallaFormationKnotEntryConfig?.[id];
      return row ? [{ title: text(row.entryName), about: text(row.entryDesc) }] : [];
    });
  }
}
