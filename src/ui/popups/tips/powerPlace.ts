import { GameModules } from '../../../core/modules/GameModules';
import { type Class, registry } from '../../../core/modules/registry';
import { BaseEuiView, type WindowClass } from '../../../core/view/BaseEuiView';
import { LayerManager } from '../../../core/view/LayerManager';
import type { Container, DisplayObject } from '../../../engine';
import type { CommonWindowBg } from '../../window/CommonWindowBg';
import type { PowerCell } from './PowerCell';

/** Where a change of combat power is shown: the middle of the message's lower edge, in px of the layer for messages. */
export interface PowerPlace {
  x: number;
  y: number;
  /** Only the difference is shown, because the player sees the total on the main screen. */
  isShort?: boolean;
  /** The question above whose frame the message stands. */
  question?: BaseEuiView;
}

interface MainScreen {
  powerCell: PowerCell;
  /** The waiting pieces, if they do not have a window. */
  equipMatrixLayer: Container;
}

/** Distance in px between the message and what it stands above, and height of a short text. */
const [GAP, TEXT] = [8, 60];
/** Lower edge in px of the highest message, and of a message below the currencies of a window without a title. */
const [TOP, BELOW_CURRENCIES] = [76, 174];

/** The front window of a layer. A small menu beside a button covers nothing. */
const frontOf = ({ children }: Container): BaseEuiView | undefined =>
  children.findLast(
    (view): view is BaseEuiView =>
      view instanceof BaseEuiView &&
      view.visible &&
      !(view.constructor as WindowClass).IS_MENU &&
      !GameModules.ViewManager.isClosing(view),
  );

/** The main screen, unless the player has hidden everything except the map. */
function mainScreen(): MainScreen | undefined {
  const helper = registry.get('MainPanelHelper') as
    | (Class & { getView(): Partial<MainScreen> | undefined })
    | undefined;
  const screen = helper?.getView();
  return screen?.powerCell?.parent?.visibleInHierarchy ? (screen as MainScreen) : undefined;
}

/** The place `y` px below the upper edge of a part. An opening window is smaller, but its centre is where it stays. */
function at(part: DisplayObject, y: number, x = part.width / 2): PowerPlace {
  const { width, height } = part;
  const global = part.localToGlobal(width / 2, height / 2);
  const centre = LayerManager.UI_Tips.globalToLocal(global.x, global.y);
  return { x: centre.x + x - width / 2, y: centre.y + y - height / 2 };
}

/** The place above a question about equipment. Its first part is the background, the second one the frame. */
function above(question: Container): PowerPlace {
  question.validateNow();
  const { x, y } = at(question.children[1], -GAP);
  return { x, y: Math.max(TOP, y) };
}

/** Offset in px for `showTipsByLangIdWithOffsetY` that puts a text above the open question about equipment; 0 without a question. */
export function offsetAboveQuestion(): number {
  const question = frontOf(LayerManager.UI_Main_Up);
  return question ? above(question).y - TEXT - GameModules.StageUtils.GetHeight() / 2 : 0;
}

/** The title of a window. */
function onTitle({ mCommonWindowBg }: BaseEuiView): PowerPlace | undefined {
  const frame = mCommonWindowBg as CommonWindowBg | undefined;
  const title = frame?.titleGroup;
  return title?.visible ? at(frame!, title.y + title.height) : undefined;
}

/** On the main screen, the waiting pieces lie below the combat power. Many of them cover it. */
function onMain({ powerCell, equipMatrixLayer: grid }: MainScreen): PowerPlace {
  const aboveGrid = grid.visible && above(grid);
  if (aboveGrid && aboveGrid.y < at(powerCell, -GAP).y) return aboveGrid;
  // Above the end of the ribbon, the difference covers neither the chat nor the task.
  return { ...at(powerCell, 0, powerCell.width), isShort: true };
}

/**
 * The place for the present moment, where nothing changes or is tapped next. `isOther`: the change of another preset, whose total the main
 * screen does not show.
 *
 *   a window is open                     on its title, or below the currencies
 *   a question about equipment is open   above its frame
 *   the main screen is visible           above its combat power; another preset: below the currencies
 */
export function powerPlace(isOther = false): PowerPlace {
  const window = frontOf(LayerManager.UI_Popup);
  const question = frontOf(LayerManager.UI_Main_Up);
  const main = mainScreen();
  const belowCurrencies = { x: LayerManager.UI_Tips.width / 2, y: BELOW_CURRENCIES };
  if (window) return onTitle(window) ?? belowCurrencies;
  if (question) return { ...above(question), question };
  return main && !isOther ? onMain(main) : belowCurrencies;
}
