/*
 * Filters links by type and level, and provides the menu in which the two values are chosen. The
 * helper functions hold the rules and captions, so a list can be filtered without the menu being
 * open. The menu stores no choice itself: it reports each tap through the callbacks given at
 * opening, and the caller applies it. Choosing a value does not close the menu, so both lists can
 * be used in one visit.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject, ItemTapEvent } from '../../../engine';
import { placeBeside } from '../../../ui/popups/bubbles/placeBeside';
import type { Stack } from '../../../ui/rows';

const ALL = 30035607; // 全部
const FILTER = 30036142; // 筛选
const LEVEL = 30020021; // {0}级
const base = () => GameModules.Config.ValhallaFormationBaseConfig;
const model = () => GameModules.ValhallaFormationModel;

/** Filter for a list of links; 0 means all. */
export interface LinkFilter {
  type: number;
  level: number;
}

/**
 * 0 is the entry for all, so it never reaches the table of names.
 */
export const typeName = (type: number): string => (type ? text(base()?.filterTypeName[type] ?? 0) : text(ALL));
const levelName = (level: number): string => (level ? text(LEVEL, level) : text(ALL));

/** The caption of the filter button. */
export function filterName({ type, level }: LinkFilter): string {
  if (!type && !level) return text(FILTER);
  return `${typeName(type)} ${levelName(level)}`;
}

/**
 * Both conditions must hold, and a 0 skips its condition. A type without an entry in the table
 * matches no link.
 */
export const filtered = (links: readonly Stack[], { type, level }: LinkFilter): Stack[] =>
  links.filter(
    ({ id }) =>
      (!type || base()?.filterType[type]?.includes(model().getConnectItemShapeById(id))) &&
      (!level || model().getConnectItemLevelById(id) === level),
  );

/** Selectable levels, highest first: those the player has, and the next one. */
export function filterLevels(onlyForms: boolean): number[] {
  // Without a config the lists are empty, and so is the result.
  const { filterLevel = [], filterLevelInitial = 0, deformLevel = [] } = base() ?? {};
  // The last configured level is the upper limit, so the table must ascend. With levels 1 to 10,
  // an initial level of 3 and a best link of level 5, the limit is min(10, max(3, 6)) = 6, which
  // offers 6 down to 1.
  const most = Math.min(filterLevel.at(-1) ?? 0, Math.max(filterLevelInitial, model().getSelfMaxConnectLv() + 1));
  return filterLevel.filter((level) => level <= most && (!onlyForms || deformLevel.includes(level))).reverse();
}

interface Choice {
  name: string;
  value: number;
}

export interface ValhallaFormationFilterItem extends ValhallaFormationFilterItemSkin {}
export class ValhallaFormationFilterItem extends ItemRenderer<Choice> {
  protected override dataChanged(): void {
    this.nameLab.text = this.data.name;
  }
}

type Choose = (value: number) => void;

export interface ValhallaFormationFilterLayer extends ValhallaFormationFilterLayerSkin {}
/** Filter menu for links, by number of sides and by level. Closes on a tap outside. */
export class ValhallaFormationFilterLayer extends BaseEuiView {
  private chooseType: Choose | undefined;
  private chooseLevel: Choose | undefined;
  private closed: (() => void) | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.content;
    this._AddClick(this.groupClose, this.CloseSelf);
    // The callback is read at the time of the tap, so this single registration serves every later
    // opening.
    this._AddItemClick(this.typeList, ({ item }: ItemTapEvent) => this.chooseType?.((item as Choice).value));
    this._AddItemClick(this.levelList, ({ item }: ItemTapEvent) => this.chooseLevel?.((item as Choice).value));
  }

  protected override OnOpen(
    button: DisplayObject,
    type: number,
    level: number,
    chooseType: Choose,
    chooseLevel: Choose,
    closed?: () => void,
    onlyForms = false,
  ): void {
    Object.assign(this, { chooseType, chooseLevel, closed });
    // Object keys are strings and are turned into numbers so that `indexOf` below can find the
    // current type. The entry for all comes last.
    const types = [...Object.keys(base()?.filterType ?? {}).map(Number), 0];
    const levels = [...filterLevels(onlyForms), 0];
    this.typeList.updateData(types.map((value) => ({ value, name: typeName(value) })));
    this.levelList.updateData(levels.map((value) => ({ value, name: levelName(value) })));
    // Uses the same array that filled the list, which keeps index and row in step.
    this.typeList.selectedIndex = types.indexOf(type);
    this.levelList.selectedIndex = levels.indexOf(level);
    // The lists have just changed, so the layout is brought up to date before the menu is placed
    // beside the button.
    this.validateNow();
    this.atEachSize(() => placeBeside(button, this.content));
  }

  protected override OnClose(): void {
    // Runs before the callbacks are dropped; afterwards the closed menu no longer holds on to its
    // caller.
    this.closed?.();
    this.chooseType = this.chooseLevel = this.closed = undefined;
  }
}
