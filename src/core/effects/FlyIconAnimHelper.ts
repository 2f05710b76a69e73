/*
 * Splits amounts into pictures, moves each along a random curve and tells the caller when a
 * picture lands and when its whole group has landed. Both entry points bring start and end into
 * the space of the container that holds the pictures, take a group id from one shared counter and
 * record the group before its flights start. Flights to the bag also show a temporary bag icon at
 * the remembered button position, which all groups under way share.
 */
import { type Container, DisplayObject, Event, frame, Group, guard, Image, Point, type Tween } from '../../engine';
import { ShowAllRootView } from '../../launcher/screen/ShowAllRootView';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { ObjectPool } from '../pool/ObjectPool';
import { MathEx, type XY } from '../random/MathUtils';
import { ResDataPath } from '../resources/ResDataPath';
import { LayerManager } from '../view/LayerManager';
import { getAverageFloatNums, getResourceNumData, numConfig } from './flyShares';
import { TweenEx } from './TweenEx';

export interface FlyImageData {
  iconName: string;
  num: number;
  /** Number of pictures that the amount is split into. */
  stack: number;
  width?: number;
  height?: number;
  parent?: Container;
}

/** One flying picture. */
export interface FlyIconData {
  value: number;
  /**
   * Both positions are in the coordinate space of the container that holds the picture.
   */
  startPos: XY;
  endPos: XY;
  groupId: number;
  /** Duration of the flight in seconds. */
  flyTime: number;
  flyNode: Image;
  isEndFly: boolean;
}

type Landed = ((value: number) => void) | null | undefined;
type Done = (() => void) | null | undefined;
type Place = DisplayObject | XY;

/** Animation: reward icons fly from their origin to the bag. */
export class FlyIconAnimHelper {
  /**
   * Centre of the bag button in the coordinates of the root view. It keeps its last value while no
   * button can be found.
   */
  static readonly bagIconPos = new Point();
  /**
   * Takes precedence over the main panel's button while it is set.
   */
  static bindBagIcon: DisplayObject | null = null;
  static readonly flyIconWidthAndHeight = 59;
  /**
   * Holds the groups of both entry points by group id. An entry is removed when its last picture
   * lands.
   */
  static readonly recordFlyToBagRecord = new Map<number, FlyIconData[]>();
  static readonly numConfig = numConfig;
  private static flyUid = 1;
  /** Groups on their way to the bag, which stays visible until the last of them has arrived. */
  private static readonly toBag = new Set<number>();
  private static bagIcon: Image | undefined;
  private static bagGroup: Group | undefined;

  static Init(): void {
    FlyIconAnimHelper.updateBagBtnPos();
    // The position is read after rendering, because the button moves only once the new size has
    // been laid out.
    ShowAllRootView.getInstance().addEventListener(Event.RESIZE, () =>
      frame.afterRender(FlyIconAnimHelper.updateBagBtnPos, FlyIconAnimHelper),
    );
  }

  static updateBagBtnPos(): void {
    const button =
      FlyIconAnimHelper.bindBagIcon ?? (registry.get('MainPanelHelper') as BagHolder | undefined)?.getBagBtn?.();
    if (!button) return;
    const { x, y } = FlyIconAnimHelper.getNodePos(button, true, ShowAllRootView.getInstance());
    FlyIconAnimHelper.bagIconPos.setTo(x, y);
  }

  static updateBindBagBtn(button: DisplayObject | null): void {
    FlyIconAnimHelper.bindBagIcon = button;
    if (button) frame.afterRender(FlyIconAnimHelper.updateBagBtnPos, FlyIconAnimHelper);
    else FlyIconAnimHelper.updateBagBtnPos();
  }

  /** Flies all items to the bag at the same time. Items with the same id are combined. */
  static flyToBagAnim(
    items: readonly { id: number; count: number }[],
    source: Place,
    landed?: Landed,
    done?: Done,
  ): void {
    const saving = registry.get('PowerSavingModePanel');
    // Neither callback runs in these cases, so a caller must not depend on done for work that has
    // to happen.
    if (!items.length || (saving && GameModules.ViewManager.isShow(saving))) return;
    // Buttons appear and disappear on the main screen and move the bag, so read its position again.
    FlyIconAnimHelper.updateBagBtnPos();
    // Has to come after the position update and before the end point is measured, since that is
    // read from the icon placed here.
    FlyIconAnimHelper.setFlyBagBtn(true, FlyIconAnimHelper.bagIconPos);
    const counts: Record<number, number> = {};
    for (const { id, count } of items) counts[id] = (counts[id] ?? 0) + count;
    const root = FlyIconAnimHelper.getStartNodeParent();
    const start = FlyIconAnimHelper.getNodePos(source, true, root);
    const bag = FlyIconAnimHelper.getBagicon();
    const end = FlyIconAnimHelper.getNodePos(bag, false, root);
    const groupId = FlyIconAnimHelper.flyUid++;
    const icons = Object.entries(counts).flatMap(([id, sum]) => {
      // A sum of zero or less still flies one picture. Up to 4, each unit gets its own: two
      // entries of the same id with counts 2 and 1 become three pictures. Larger sums take the
      // number of pictures from the share table.
      const num = Math.max(sum, 1);
      const stack = num <= 4 ? num : getResourceNumData(num).StackExp;
      return getFlyIconData({ iconName: ResDataPath.GetImgByID(id), num, stack }, start, end, groupId);
    });
    // The record must exist before the flights start, because a landing picture looks up its group
    // there to find out whether it was the last.
    FlyIconAnimHelper.recordFlyToBagRecord.set(groupId, icons);
    FlyIconAnimHelper.toBag.add(groupId);
    const arrive = (value: number) => {
      landed?.(value);
      FlyIconAnimHelper.coinFlyBtnAnim(TweenEx.get(bag));
    };
    const finish = () => {
      FlyIconAnimHelper.toBag.delete(groupId);
      // Groups can overlap. If a second one starts before the first has landed, the first leaves
      // the bag visible and the second hides it.
      if (!FlyIconAnimHelper.toBag.size) FlyIconAnimHelper.setFlyBagBtn(false, FlyIconAnimHelper.bagIconPos);
      done?.();
    };
    for (const icon of icons) startPlayFlyAnim(icon, root, arrive, finish);
  }

  /** Flies copies of one picture between any two positions. */
  static onePosToOtherPos(from: Place, to: Place, request: FlyImageData, landed?: Landed, done?: Done): FlyIconData[] {
    // A place given as plain coordinates is not converted, so it must already be in this space.
    const space = request.parent ?? FlyIconAnimHelper.getStartNodeParent();
    const start = FlyIconAnimHelper.getNodePos(from, false, space);
    const end = FlyIconAnimHelper.getNodePos(to, false, space);
    const groupId = FlyIconAnimHelper.flyUid++;
    const icons = getFlyIconData(request, start, end, groupId);
    FlyIconAnimHelper.recordFlyToBagRecord.set(groupId, icons);
    for (const icon of icons) startPlayFlyAnim(icon, space, landed, done);
    return icons;
  }

  static setFlyBagBtn(visible: boolean, { x, y }: XY): void {
    // This call also creates the group on first use, so it must come before the access to bagGroup
    // below.
    const icon = FlyIconAnimHelper.getBagicon();
    icon.source = registry.get('MainPanelHelper')?.isNewMainPanel?.() ? 'main_icon_bag_new' : 'main_icon_bag';
    const group = FlyIconAnimHelper.bagGroup!;
    group.x = x;
    group.y = y;
    group.visible = visible;
  }

  static getBagicon(): Image {
    if (!FlyIconAnimHelper.bagIcon) {
      const group = new Group();
      const icon = new Image();
      // Centring the icon in a group of size zero makes the group's position the centre of the
      // icon, which matches the button centre stored in bagIconPos.
      icon.horizontalCenter = icon.verticalCenter = 0;
      group.width = group.height = 0;
      group.touchThrough = true;
      group.includeInLayout = false;
      group.addChild(icon);
      ShowAllRootView.getInstance().addChild(group);
      FlyIconAnimHelper.bagIcon = icon;
      FlyIconAnimHelper.bagGroup = group;
    }
    return FlyIconAnimHelper.bagIcon;
  }

  static isShowTempBagIcon = (): boolean => LayerManager.UI_Popup.numChildren > 0;

  /** Makes the bag button bounce when an item arrives. */
  static coinFlyBtnAnim(tween: Tween): void {
    // Ends at scale 1 after about 167 ms, so the bag has its normal size again when the bounce
    // completes.
    tween
      .to({ scaleX: 1.1, scaleY: 1.3 }, 1000 / 30)
      .to({ scaleX: 1.3, scaleY: 1 }, 2000 / 30)
      .to({ scaleX: 1, scaleY: 1 }, 2000 / 30);
  }

  static getResourceNumData = getResourceNumData;

  /**
   * Returns plain coordinates unchanged. A display object yields its centre or its origin, in the
   * given space or, without one, in global coordinates.
   */
  static getNodePos(node: Place, center = true, space?: DisplayObject): XY {
    if (!(node instanceof DisplayObject)) return node;
    const at = center ? node.localToGlobal(node.width / 2, node.height / 2) : node.localToGlobal(0, 0);
    return space ? space.globalToLocal(at.x, at.y, at) : at;
  }

  static getStartNodeParent = (): Container => ShowAllRootView.getInstance();
}

interface BagHolder {
  getBagBtn?(): DisplayObject | null;
}

function getFlyIconData(request: FlyImageData, startPos: XY, endPos: XY, groupId: number): FlyIconData[] {
  return getAverageFloatNums(request.num, request.stack).map((value) => {
    // The spread depends on the single share, not on the total. A draw of 30 gives a flight of 0.9
    // + 0.3 = 1.2 seconds, so the pictures of a group can land one after another.
    const spread = getResourceNumData(value).Random;
    const flyNode = createFlyNode(request, startPos);
    return {
      value,
      startPos,
      endPos,
      groupId,
      flyTime: 0.9 + MathEx.random(100 * spread) / 100,
      flyNode,
      isEndFly: false,
    };
  });
}

function createFlyNode({ iconName, width, height }: FlyImageData, { x, y }: XY): Image {
  const node = ObjectPool.pop('Image');
  // Otherwise it shows the picture of its last flight until the new one has loaded.
  node.source = null;
  node.source = iconName;
  // A reused picture may come from a flight with another size, so size and position are set for
  // each flight.
  node.width = width ?? FlyIconAnimHelper.flyIconWidthAndHeight;
  node.height = height ?? FlyIconAnimHelper.flyIconWidthAndHeight;
  node.x = x;
  node.y = y;
  node.touchEnabled = false;
  node.includeInLayout = false;
  return node;
}

function startPlayFlyAnim(icon: FlyIconData, parent: Container, landed: Landed, done: Done): void {
  const { flyNode, startPos, endPos, flyTime, groupId, value } = icon;
  parent.addChild(flyNode);
  // Puts the control point 200 to 500 px from the start in a random direction; 6.3 is about a full
  // turn in radians. The pictures thus fan out before they converge on the target.
  const distance = 10 * MathEx.random(20, 50);
  const angle = MathEx.random(63) / 10;
  const control = { x: startPos.x + Math.cos(angle) * distance, y: startPos.y + Math.sin(angle) * distance };
  TweenEx.get(flyNode)
    .bezierTo([startPos, control, endPos], 1000 * flyTime)
    .call(() => {
      // Set before the group is checked below, otherwise the last picture would not count itself
      // and the group would never finish.
      icon.isEndFly = true;
      // Leaves the screen before it enters the pool, from where another flight may take it at
      // once.
      flyNode.removeFromParent();
      ObjectPool.push(flyNode);
      guard(() => landed?.(value));
      const group = FlyIconAnimHelper.recordFlyToBagRecord.get(groupId);
      // Pictures that land earlier stop here; the last one removes the record and calls done once
      // for the group.
      if (!group?.every((other) => other.isEndFly)) return;
      FlyIconAnimHelper.recordFlyToBagRecord.delete(groupId);
      done?.();
    });
}
