import { joined } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { treeWith } from '../../core/red/trees';
import type { RedNode } from '../../core/red/treeTexts';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { Button, type Point, type TileLayout } from '../../engine';
import { type EntryClass, EntryRule } from '../../ui/entries/entry';
import { getTypeList, type PopRule, Type } from '../../ui/entries/popRules';
import { classOf, closeWindow } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';

const SOUNDS = 904001;
const ROW = 106;
const MOST_COLUMNS = 5;
const MOST_ROWS = 5;
/** Distance in px from the top of the button to the grid. */
const BELOW = 100;
/** Minimum distance in px from the edges of the screen. */
const MARGIN = 20;

/** Number of columns for a number of icons. */
export function columnsFor(icons: number): number {
  return icons <= 3 ? 1 : Math.min(Math.max(Math.ceil(icons / 5), 3), MOST_COLUMNS);
}

/** An icon of the layer, with the names of its rule and of its red dot. */
export class ActivityEntry extends Button {
  rule = '';
  red = '';

  constructor() {
    super();
    this.skinName = 'PaperEntryButtonSkin';
  }
}

export interface MainActivityPopLayer extends MainActivityPopLayerSkin {}
/** All current activities and offers, next to the button that opens the window. */
export class MainActivityPopLayer extends BaseEuiView {
  static Type = Type;
  static getTypeList = getTypeList;

  static closePanel(): void {
    closeWindow('MainActivityPopLayer');
  }

  private anchor: Point | undefined;

  private get entries(): ActivityEntry[] {
    return this.btnList.children as ActivityEntry[];
  }

  /** Add the icons of features last, and remove those whose rule does not exist yet. */
  protected override skinApplied(): void {
    super.skinApplied();
    const known = this as unknown as Record<string, ActivityEntry | undefined>;
    for (const [name, { rule, dot = '', picture, label }] of joined('activityIcons')) {
      known[name] ??= this.btnList.addChild(new ActivityEntry());
      Object.assign(known[name], { rule, red: dot, icon: picture, label: label() });
    }
    for (const icon of [...this.entries]) if (!ruleOf(icon)?.isBuilt()) icon.removeFromParent();
  }

  protected override initUI(): void {
    this.popAniTarget = this.btnGr;
    this._AddClick(this.bgImage, this.CloseSelf);
  }

  protected override OnOpen(anchor: Point): void {
    this.anchor = anchor;
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
  }

  protected override initRuleIcons(): void {
    for (const icon of this.entries) this.addIconRule(icon, ruleOf(icon)!);
    this.setPanelPos();
  }

  protected override initRedTarget(): void {
    for (const icon of this.entries) if (icon.red) this.bindRedNode(treeWith(icon.red as RedNode), icon.red, icon);
  }

  getShowBtnNum(): number {
    return this.entries.filter(({ visible }) => visible).length;
  }

  /** Places the grid to the left of the button. The arrow stays at the button. */
  private setPanelPos(): void {
    const { btnGr, btnList, showGr, arrImg } = this;
    const icons = this.getShowBtnNum();
    const columns = columnsFor(icons);
    (btnList.layout as TileLayout).requestedColumnCount = columns;
    this.validateNow();
    if (btnGr.height > this.height - 2 * MARGIN) {
      showGr.height -= btnGr.height - this.height + 2 * MARGIN;
      this.validateNow();
    }
    const { x, y } = this.globalToLocal(this.anchor!.x, this.anchor!.y);
    const rows = Math.ceil(icons / columns);
    const wanted = BELOW + ROW * Math.max(rows - MOST_ROWS, 0);
    // Near the top of the screen there is no room above the button.
    const below = Math.max(wanted, btnGr.height + MARGIN - y);
    btnGr.right = this.width - x;
    // The window may still grow, so count from its top.
    btnGr.top = y + below - btnGr.height;
    arrImg.bottom += below - BELOW;
  }

  GetGuideTarget(): Record<number, ActivityEntry> {
    return { 1: this.dailyTaskBtn };
  }
}

const ruleOf = ({ rule }: { rule: string }): EntryClass | undefined => classOf(rule);

const isShown = (rule: PopRule): boolean => !!rule.checkShowIcon();

/** The activity button is visible if at least one activity is behind it. */
export class ActivityPopLayerIconRule extends EntryRule {
  override checkShowIcon(): boolean {
    return getTypeList().some(isShown) || joined('activityIcons').some(([, icon]) => !!ruleOf(icon)?.checkShowIcon());
  }

  override tapExecute(): void {
    openWindow('MainActivityPopLayer', Util.getLocalToGlobal(this.tar));
  }
}
