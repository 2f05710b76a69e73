import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import type { HorizontalLayout } from '../../engine';
import { type Detail, DetailPanel } from '../details';
import { Pages } from '../lists';

const BESIDE = 420;

/**
 * Details of a book entry: `open(PetHandbookDetailView, id, ids)`. Two arrows switch between the entries. If levels matter, the player can
 * view the entry at its lowest and at its highest level.
 */
export abstract class EntryPanel<Entry = number> extends DetailPanel<[entry: Entry, all?: readonly Entry[]]> {
  /** False if all levels look the same, so that there is no switch. */
  protected hasLevels = true;
  /** Shows the highest instead of the lowest level. */
  protected isHighest = false;
  private pages!: Pages<Entry>;
  private entry!: Entry;

  protected abstract describeEntry(entry: Entry, highest: boolean): Detail | undefined;

  protected override initUI(): void {
    this.subjectGroup.addChild(this.pageGroup);
    Object.assign(this.pageGroup, { horizontalCenter: 0, verticalCenter: 0 });
    (this.pageGroup.layout as HorizontalLayout).gap = BESIDE;
    this.levelTabs.updateData([say('初始'), say('最高')]);
    this._AddChange(this.levelTabs, () => {
      this.isHighest = this.levelTabs.selectedIndex > 0;
      this.redraw();
    });
    this.pages = new Pages({
      left: this.leftBtn,
      right: this.rightBtn,
      show: ([entry]) => {
        this.entry = entry;
        this.redraw();
      },
    });
  }

  /** Draws the same entry again. */
  protected redraw(): void {
    super.show();
  }

  protected override show(): void {
    const [entry, all = []] = this.record;
    Util.setIncludeInLayoutVisible(this.levelTabs, this.hasLevels);
    this.levelTabs.selectedIndex = Number(this.isHighest);
    this.pages.open(all.includes(entry) ? all : [...all, entry], entry);
    Util.setIncludeInLayoutVisible(this.pageGroup, this.pages.count > 1);
  }

  protected override describe(): Detail | undefined {
    return this.describeEntry(this.entry, this.isHighest);
  }
}
