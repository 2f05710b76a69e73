import { type Container, type DisplayObject, Image } from '../../engine';
import { type RedNumber, RedNumberList } from './RedNumberList';

type Target = (Container & { redPoint?: DisplayObject; redNumList?: RedNumberList }) | null | undefined;

const noRoom = (): void => console.log('comp 传入错误，没有addChild');

/** Shows or hides a red dot at the corner of a component. The dot is created on first use. */
export function ShowRedPoint(comp: Target, show: boolean, offset = { top: 0, right: 0 }): DisplayObject | undefined {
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

/** Shows small numbers at the corner of a button. Also removes hidden entries from the caller's list. */
export function ShowRedPointAndPointNum(comp: Target, entries: RedNumber[]): void {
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

export function InitRedPointSize(comp: Target): void {
  if (comp?.redPoint) comp.redPoint.scaleX = comp.redPoint.scaleY = 1 / comp.scaleX;
}
