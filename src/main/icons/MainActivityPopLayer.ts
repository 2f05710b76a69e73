import { featureEntries } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { treeWith } from '../../core/red/trees';
import type { RedNode } from '../../core/red/treeTexts';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { Button, type DisplayObject, type TileLayout } from '../../engine';
import { type EntryClass, EntryRule, entry } from '../../ui/entries/entry';
import { getTypeList, type PopRule, Type } from '../../ui/entries/popRules';
import { classOf, closeWindow } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';

const SOUNDS = 904001;
const ROW = 106;
const GAP = 18;
const MOST_ROWS = 5;
/** More icons than this are divided into tabs, with this number of columns. */
const MOST_WITHOUT_TABS = 15;
const COLUMNS_OF_TABS = 4;
/** Height in px of the tabs and the space below them. */
const TABS = 80;
/** Distance in px from the top of the button to the grid. */
const BELOW = 100;
/** Minimum distance in px from the edges of the screen. */
const MARGIN = 20;

/** An icon of the layer, with the names of its rule, its red dot and its tab. */
export class ActivityEntry extends Button {
  rule = '';
  red = '';
  tab = 'events';

  constructor() {
    super();
    this.skinName = 'PaperEntryButtonSkin';
  }
}

export interface MainActivityPopLayer extends MainActivityPopLayerSkin {}
/** All current activities and offers, next to the button that opens the window. */
export class MainActivityPopLayer extends BaseEuiView {
  static override IS_MENU = true;
  static Type = Type;
  static getTypeList = getTypeList;

  static closePanel(): void {
    closeWindow('MainActivityPopLayer');
  }

  private anchor: DisplayObject | undefined;

  /** The icons of all tabs. */
  get entries(): ActivityEntry[] {
    return [...this.btnList.children, ...this.otherTabs.children] as ActivityEntry[];
  }

  private hasTabs = false;

  /** Adds the icons of features last, and removes those whose feature has been removed. */
  protected override skinApplied(): void {
    super.skinApplied();
    const known = this as unknown as Record<string, ActivityEntry | undefined>;
    for (const [name, { rule, dot = '', picture, label }] of featureEntries('activityIcons')) {
      known[name] ??= this.btnList.addChild(new ActivityEntry());
      Object.assign(known[name], { rule, red: dot, icon: picture, label: label() });
    }
    for (const icon of this.entries) if (!ruleOf(icon)?.isBuilt()) icon.removeFromParent();
  }

  protected override initUI(): void {
    this.popAniTarget = this.btnGr;
    this._AddClick(this.bgImage, this.CloseSelf);
  }

  protected override OnOpen(anchor: DisplayObject): void {
    this.anchor = anchor;
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
  }

  protected override initRuleIcons(): void {
    for (const icon of this.entries) this.addIconRule(icon, ruleOf(icon)!);
    this.hasTabs = this.getShowBtnNum() > MOST_WITHOUT_TABS;
    for (const tab of this.tabs.children) {
      const icons = this.entries.filter((icon) => icon.tab === tab.name);
      const rule = entry({
        shown: () => this.hasTabs && icons.some(({ visible }) => visible),
        red: () => icons.some(isRed),
        ownRed: true,
        tap: () => this.showTab(tab.name),
      });
      this.addIconRule(tab, rule);
    }
    if (this.hasTabs) this.showTab('daily');
    this.setPanelPos();
  }

  private showTab(name: string): void {
    for (const icon of this.entries) (icon.tab === name ? this.btnList : this.otherTabs).addChild(icon);
  }

  protected override initRedTarget(): void {
    for (const icon of this.entries) if (icon.red) this.bindRedNode(treeWith(icon.red as RedNode), icon.red, icon);
  }

  getShowBtnNum(): number {
    return this.entries.filter(({ visible }) => visible).length;
  }

  /** Places the grid to the left of the button. The arrow stays at the button. */
  private setPanelPos(): void {
    const { btnGr, btnList, showGr, arrImg, hasTabs } = this;
    const sizeOf = ({ name }: DisplayObject) =>
      this.entries.filter(({ visible, tab }) => visible && tab === name).length;
    // The largest tab decides, so that the window stays the same when the player changes tabs.
    const icons = hasTabs ? Math.max(...this.tabs.children.map(sizeOf)) : this.getShowBtnNum();
    const columns = hasTabs ? COLUMNS_OF_TABS : icons <= 3 ? 1 : 3;
    const rows = Math.ceil(icons / columns);
    (btnList.layout as TileLayout).requestedColumnCount = columns;
    if (hasTabs) {
      showGr.top += TABS;
      btnList.minHeight = rows * ROW - GAP;
    }
    this.validateNow();
    const arrow = arrImg.bottom;
    this.atEachSize(() => {
      const button = Util.getLocalToGlobal(this.anchor!);
      const { x, y } = this.globalToLocal(button.x, button.y);
      const wanted = BELOW + ROW * Math.max(rows - MOST_ROWS, 0);
      // Near the top of the screen there is no room above the button.
      const below = Math.max(wanted, btnGr.height + MARGIN - y);
      btnGr.right = this.width - x;
      btnGr.top = y + below - btnGr.height;
      arrImg.bottom = arrow + below - BELOW;
    }, this.anchor);
  }

  GetGuideTarget(): Record<number, ActivityEntry> {
    return { 1: this.dailyTaskBtn };
  }
}

const isRed = ({ red, visible }: ActivityEntry): boolean =>
  visible && !!red && GameModules.RedManager.getKeyRedStatu(treeWith(red as RedNode), red);

const ruleOf = ({ rule }: { rule: string }): EntryClass | undefined => classOf(rule);

const isShown = (rule: PopRule): boolean => !!rule.checkShowIcon();

/** The activity button is visible if at least one activity is behind it. */
export class ActivityPopLayerIconRule extends EntryRule {
  override checkShowIcon(): boolean {
    return (
      getTypeList().some(isShown) || featureEntries('activityIcons').some(([, icon]) => !!ruleOf(icon)?.checkShowIcon())
    );
  }

  override tapExecute(): void {
    openWindow('MainActivityPopLayer', this.tar);
  }
}
