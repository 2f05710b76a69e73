import {
  type Container,
  type DisplayObject,
  Ease,
  frame,
  HorizontalLayout,
  Image,
  type Label,
  type List,
  type Pen,
  type Point,
  Rectangle,
  Shape,
  type TabBar,
  TileLayout,
  TouchEvent,
  Tween,
  VerticalLayout,
} from '../../engine';
import { ShowAllRootView } from '../../launcher/screen/ShowAllRootView';
import { Color } from '../colors/colors';
import { GameConst } from '../constants/GameConst';
import { ShakeViewPosProConfig, ShakeViewTimeProConfig } from '../constants/shakes';
import type { XY } from '../random/MathUtils';
import { StringUtils } from '../text/StringUtils';
import { TextFlowUtils } from '../text/TextFlowUtils';
import { CommonUtils } from '../util/CommonUtils';
import { type RedNumber, RedNumberList } from './RedNumberList';

type Target = (Container & { redPoint?: DisplayObject; redNumList?: RedNumberList }) | null | undefined;

const RED = 0xd64e4e;
const GREEN = 0x0ca53b;
const GREY = 0x444444;

const noRoom = (): void => console.log('comp 传入错误，没有addChild');
const noLayout = (): void => console.warn('其他布局未实现');
const sized = (list: List, index: number): { width: number; height: number } =>
  list.getElementAt(index) ?? list.getElementAt(list.getFirstCellIndex()) ?? { width: 0, height: 0 };

/** Helpers that windows use on components. What they add to a component is found again by its name. */
export class UIUtils {
  // ---- red dots

  static ShowRedPoint(comp: Target, show: boolean, offset = { top: 0, right: 0 }): DisplayObject | undefined {
    if (!comp) return undefined;
    let dot = comp.redPoint ?? comp.getChildByName?.('redPoint') ?? undefined;
    if (!dot) {
      if (!comp.addChild) {
        noRoom();
        return undefined;
      }
      if (!show) return undefined;
      dot = new Image('common_bm_dot');
      dot.name = 'redPoint';
      dot.top = offset.top;
      dot.right = offset.right;
      dot.scaleX = dot.scaleY = 1 / comp.scaleX;
      comp.addChild(dot);
    }
    dot.visible = show;
    return dot;
  }

  /** Small numbers at the corner of a button. Entries that do not show leave the caller's list too. */
  static ShowRedPointAndPointNum(comp: Target, entries: RedNumber[]): void {
    if (!comp) return;
    let list = comp.redNumList ?? (comp.getChildByName?.('redNumList') as RedNumberList | null) ?? undefined;
    if (!list) {
      if (!comp.addChild) {
        noRoom();
        return;
      }
      list = new RedNumberList();
      comp.addChild(list);
    }
    for (let i = entries.length - 1; i >= 0; i--) if (!entries[i].isShow) entries.splice(i, 1);
    list.show(entries);
  }

  static InitRedPointSize(comp: Target): void {
    if (comp?.redPoint) comp.redPoint.scaleX = comp.redPoint.scaleY = 1 / comp.scaleX;
  }

  static RemoveIconMovie(object: DisplayObject): void {
    Tween.removeTweens(object);
  }

  // ---- scrolling

  /** Brings a cell into view; index 1 is the first one. */
  static ScrollToIndex(list: List, index: number, size: number): void {
    const { layout, numElements } = list;
    if (!numElements) return;
    const { width, height } = sized(list, 0);
    const within = (target: number, total: number, view: number) =>
      Math.max(0, Math.min(Math.max(0, target), total - view));
    if (layout instanceof TileLayout) {
      const pitch = height + layout.verticalGap;
      const columns = Math.max(1, layout.requestedColumnCount);
      const rows = Math.ceil(numElements / columns);
      const total = rows * height + layout.verticalGap * (rows - 1);
      const view = size - layout.paddingTop - layout.paddingBottom;
      list.scrollV = within((Math.floor((index + 1) / columns) - 1) * pitch, total, view);
    } else if (layout instanceof VerticalLayout) {
      const view = size - layout.paddingTop - layout.paddingBottom;
      list.scrollV = within((index - 1) * (height + layout.gap), UIUtils.getListAllLen(list), view);
    } else if (layout instanceof HorizontalLayout) {
      const view = size - layout.paddingLeft - layout.paddingRight;
      list.scrollH = within((index - 1) * (width + layout.gap), UIUtils.getListAllWidth(list), view);
    } else noLayout();
  }

  static GetListItemPosY(list: List, index: number): number | undefined {
    const { layout, numElements } = list;
    if (!numElements) return undefined;
    let y = 0;
    const last = Math.min(index, numElements);
    if (layout instanceof TileLayout) {
      const columns = Math.max(1, layout.requestedColumnCount);
      for (let i = columns; i < last; i += columns) y += sized(list, i - 1).height + layout.verticalGap;
    } else if (layout instanceof VerticalLayout) {
      for (let i = 0; i < last; i++) y += sized(list, i).height + (i ? layout.gap : 0);
    } else noLayout();
    return y;
  }

  /** Brings a tab into view, with a third of the next one. */
  static ScrollTabBarToIndex(tabBar: TabBar, size: number, index = -1): void {
    const { layout } = tabBar;
    const hidden = (until: number): number =>
      Array.from({ length: until }, (_, i) => tabBar.getElementAt(i)).filter((tab) => tab && !tab.visible).length;
    const count = tabBar.numElements - hidden(tabBar.numElements);
    const at = index < 0 ? tabBar.selectedIndex - hidden(tabBar.selectedIndex) : index;
    const place = (
      scroll: number,
      start: number,
      length: number,
      gap: number,
      first: boolean,
      last: boolean,
    ): number => {
      const end = start + length;
      if (start < scroll) return start - (first ? 0 : length / 3 + gap);
      if (scroll + size < end) return end - size + (last ? 0 : length / 3 + gap);
      return scroll;
    };
    const { width, height } = sized(tabBar, 0);
    if (layout instanceof HorizontalLayout) {
      const start = at * (width + layout.gap) + layout.paddingLeft;
      tabBar.scrollH = place(tabBar.scrollH, start, width, layout.gap, at === 0, at >= count - 1);
    } else if (layout instanceof TileLayout) {
      const columns = Math.max(1, layout.requestedColumnCount);
      const row = Math.floor(at / columns);
      const start = row * (height + layout.verticalGap) + layout.paddingTop;
      const last = row >= Math.ceil(tabBar.numElements / columns) - 1;
      tabBar.scrollV = place(tabBar.scrollV, start, height, layout.verticalGap, row === 0, last);
    } else noLayout();
  }

  static SetScrollHIndex(list: List, index: number, animate: boolean): void {
    const { layout, parent } = list;
    if (!parent) {
      console.warn('not scroll view');
      return;
    }
    const tile = layout instanceof TileLayout;
    const row = layout instanceof HorizontalLayout;
    const gap = tile ? layout.horizontalGap : row ? layout.gap : 0;
    const [left, right] = tile || row ? [layout.paddingLeft, layout.paddingRight] : [0, 0];
    const pitch = sized(list, 0).width + gap;
    const most = left + list.numElements * pitch + right - gap - parent.width;
    const target = Math.max(-left, Math.min(most, index * pitch - left));
    if (animate) Tween.get(list).to({ scrollH: target }, 600, Ease.cubicOut);
    else list.scrollH = target;
  }

  static ScrollHIndex(list: List, index: number, itemWidth: number, viewWidth = list.width): void {
    list.validateNow();
    list.scrollH = Math.min(index * itemWidth, list.numElements * itemWidth - viewWidth);
  }

  static getListAllLen = (list: List): number => list.contentHeight;
  static getListAllWidth = (list: List): number => list.contentWidth;

  static ListRefresh(list: List): void {
    const { dataProvider } = list;
    if (dataProvider && 'refresh' in dataProvider) (dataProvider as unknown as { refresh(): void }).refresh();
  }

  // ---- presses and tips

  /** The object shrinks while the target is pressed. */
  static SetClickEffect(target: DisplayObject, scaled: DisplayObject, pressed = 0.9, released = 1): void {
    const scale = (value: number) => () => {
      scaled.scaleX = scaled.scaleY = value;
    };
    target.addEventListener(TouchEvent.BEGIN, scale(pressed));
    for (const type of [TouchEvent.END, TouchEvent.CANCEL, TouchEvent.RELEASE_OUTSIDE])
      target.addEventListener(type, scale(released));
  }

  static commonButtonClickTween(object: DisplayObject, base: number): void {
    const scale = (value: number) => ({ scaleX: value * base, scaleY: value * base });
    Tween.get(object, { override: true })
      .set(scale(1))
      .to(scale(0.74), 66, Ease.quadInOut)
      .to(scale(1.12), 100, Ease.quadInOut)
      .to(scale(1.16), 66)
      .to(scale(0.94), 100, Ease.quadInOut)
      .to(scale(1), 133, Ease.quadInOut);
  }

  /** Puts a panel above its target, below it where there is no room, and never past the screen's edge. */
  static setPopupTipsPos(target: DisplayObject | null, tips: DisplayObject, forceBelow = false): void {
    if (!target?.parent || !tips.parent) {
      tips.horizontalCenter = tips.verticalCenter = 0;
      return;
    }
    const screen = ShowAllRootView.getInstance().width;
    const at = (down: number): Point => {
      const p = target.parent!.localToGlobal(target.x + (target.width * target.scaleX) / 2, target.y + down);
      return tips.parent!.globalToLocal(p.x, p.y);
    };
    const anchor = at(0);
    const half = tips.width / 2;
    let center = anchor.x - screen / 2;
    if (center < 0 && half > anchor.x) center += half - anchor.x;
    else if (center >= 0 && half > screen - anchor.x) center -= half - (screen - anchor.x);
    tips.horizontalCenter = center;
    if (tips.height > anchor.y || forceBelow) tips.top = at(target.height * target.scaleY).y;
    else tips.y = anchor.y - tips.height - 10;
  }

  // ---- coloured labels

  static setLeftTimesLabel(
    label: Label | null | undefined,
    count: number,
    maximum?: number,
    prefix = '',
    prefixOnly = false,
    prefixColor = GREY,
  ): void {
    if (!label) return;
    const before = prefix ? StringUtils.addColor(prefix, prefixColor) : '';
    const amount = count === 0 ? '0' : maximum ? `${count}/${maximum}` : String(count);
    const after = prefixOnly ? '' : StringUtils.addColor(amount, count === 0 ? RED : GREEN);
    label.textFlow = TextFlowUtils.generateTextFlow(before + after);
  }

  static setProgressLabel(
    label: Label | null,
    current: number,
    maximum: number,
    decimals = 0,
    short = false,
    unit = '',
  ): void {
    progress(label, current, maximum, decimals, short, unit, current < maximum);
  }

  /** With the colours the other way: reaching the limit is bad. */
  static setProgressLabelSP(
    label: Label | null,
    current: number,
    maximum: number,
    decimals = 0,
    short = false,
    unit = '',
  ): void {
    progress(label, current, maximum, decimals, short, unit, current >= maximum);
  }

  static SetLinkStyleLabel(label: Label, text = label.text): void {
    label.textFlow = [{ text, style: { underline: true, href: '' } }];
  }

  // ---- shakes

  static runShakeProView(view: DisplayObject, direction = 2, scale = 1, flip = false): void {
    const tween = Tween.get(view);
    for (const [i, [x, y]] of ShakeViewPosProConfig[direction].entries())
      tween.to(
        { horizontalCenter: x * scale * (flip ? -1 : 1) || 0, verticalCenter: y * scale },
        ShakeViewTimeProConfig[i] * 1000,
      );
  }

  /** Shakes the whole game, twice. */
  static runEinherharComposeShakeAnim(direction = 1, scale = 2): void {
    const root = ShowAllRootView.getInstance();
    const { x, y } = root;
    const tween = Tween.get(root);
    for (let pass = 0; pass < 2; pass++)
      for (const [i, [dx, dy]] of ShakeViewPosProConfig[direction].entries())
        tween.to({ x: x + dx * scale, y: y + dy * scale }, ShakeViewTimeProConfig[i] * 1000);
  }

  // ---- shapes

  static createRoundRect(
    x: number,
    y: number,
    width: number,
    height: number,
    lineWidth = 0,
    lineColor = 0x333333,
    fillColor = 0x999999,
    alpha = 0.6,
    corner = 20,
  ): Shape {
    const shape = new Shape();
    UIUtils.drawRoundRect(shape, x, y, width, height, lineWidth, lineColor, fillColor, alpha, corner);
    return shape;
  }

  static drawRoundRect(
    shape: Shape,
    x: number,
    y: number,
    width: number,
    height: number,
    lineWidth = 0,
    lineColor = 0x333333,
    fillColor = 0x999999,
    alpha = 0.6,
    corner = 20,
  ): void {
    shape.graphics.clear().beginFill(fillColor, alpha).drawRoundRect(x, y, width, height, corner).endFill();
    if (lineWidth) shape.graphics.lineStyle(lineWidth, lineColor, alpha).drawRoundRect(x, y, width, height, corner);
  }

  static drawTrapezoid(
    shape: Shape,
    [first, ...others]: readonly XY[],
    fillColor = 0x999999,
    fillAlpha = 0.6,
    lineWidth = 0,
    lineColor = 0x333333,
    lineAlpha = 1,
  ): void {
    const pen = begin(shape, fillColor, fillAlpha, lineWidth, lineColor, lineAlpha);
    pen.moveTo(first.x, first.y);
    for (const p of [...others, first]) pen.lineTo(p.x, p.y);
    pen.endFill();
  }

  static drawRoundTrapezoid(
    shape: Shape,
    [p0, p1, p2, p3]: readonly XY[],
    fillColor = 0x999999,
    fillAlpha = 0.6,
    lineWidth = 0,
    lineColor = 0x333333,
    lineAlpha = 1,
    rx = 20,
    ry = 20,
  ): void {
    begin(shape, fillColor, fillAlpha, lineWidth, lineColor, lineAlpha)
      .moveTo(p0.x, p0.y + ry)
      .curveTo(p0.x, p0.y, p0.x + rx, p0.y)
      .lineTo(p1.x - rx, p1.y)
      .curveTo(p1.x, p1.y, p1.x, p1.y + ry)
      .lineTo(p2.x, p2.y - ry)
      .curveTo(p2.x, p2.y, p2.x - rx, p2.y)
      .lineTo(p3.x + rx, p3.y)
      .curveTo(p3.x, p3.y, p3.x, p3.y - ry)
      .lineTo(p0.x, p0.y + ry)
      .endFill();
  }

  /** Cuts an object to a circle; it takes no touches from then on. */
  static showCircleMask(object: Container, radius: number, x = 0, y = 0): void {
    frame.afterRender(() => {
      const mask = new Shape();
      mask.graphics.beginFill(0xffffff).drawCircle(x, y, radius).endFill();
      mask.includeInLayout = false;
      object.addChild(mask);
      object.mask = mask;
    }, object);
    object.hitTest = () => null;
  }

  // ---- looks and states

  static setGray(comp: DisplayObject | null | undefined, gray: boolean, _third = false): void {
    if (comp) comp.filters = gray ? Color.grayFilters : null;
  }

  static setIncludeInLayoutVisible(comp: DisplayObject | null | undefined, shown: boolean): void {
    if (comp) comp.includeInLayout = comp.visible = shown;
  }

  static SetVisible(comp: DisplayObject | null | undefined, shown: boolean): void {
    if (comp) comp.visible = shown;
  }

  static ParentVisible(object: DisplayObject | null): boolean {
    for (let at = object; at; at = at.parent) if (!at.visible) return false;
    return !!object;
  }

  /** A grey button with a lock, where its skin has one. */
  static setRoleButtonLock(
    button: Container & { lock?: DisplayObject; lockImg?: DisplayObject },
    locked: boolean,
  ): void {
    UIUtils.setGray(button, locked);
    const lock = button.lock ?? button.lockImg;
    if (lock) lock.visible = locked;
  }

  /** Opens a group like a shutter: its parts appear one after another from their middle lines. */
  static drawShutter(group: Container): void {
    for (const [i, child] of group.children.entries())
      Tween.get(child, { override: true })
        .set({ scaleY: 0, alpha: 0 })
        .wait(i * GameConst.SEC_MILLI_PER_FRAME)
        .to({ scaleY: 1, alpha: 1 }, 200, Ease.sineOut);
  }

  /** Where a bar with evenly spaced marks stands, so that it reaches each mark exactly at its score. */
  static getProgressCurPoint(score: number, marks: readonly number[]): { maxValue: number; value: number } {
    const maxValue = marks.length * 100;
    const reached = marks.findIndex((mark) => score < mark);
    if (reached < 0) return { maxValue, value: maxValue };
    const from = reached ? marks[reached - 1] : 0;
    return { maxValue, value: Math.floor((reached + Math.max(0, score - from) / (marks[reached] - from)) * 100) };
  }

  static CreateRectangle = (
    x: number,
    y: number,
    width: number,
    height: number,
    rotation = 0,
  ): Rectangle & { rotation: number } => Object.assign(new Rectangle(x, y, width, height), { rotation });
}

function begin(shape: Shape, fill: number, fillAlpha: number, width: number, line: number, lineAlpha: number): Pen {
  return shape.graphics.lineStyle(width, line, lineAlpha).beginFill(fill, fillAlpha);
}

function progress(
  label: Label | null,
  current: number,
  maximum: number,
  decimals: number,
  short: boolean,
  unit: string,
  bad: boolean,
): void {
  if (!label) return;
  const show = (value: number) => (short ? CommonUtils.overLength(value) : value.toFixed(decimals));
  label.textFlow = TextFlowUtils.generateTextFlow(
    StringUtils.addColor(`${show(current)}${unit}/${show(maximum)}${unit}`, bad ? RED : GREEN),
  );
}
