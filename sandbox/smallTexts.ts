import { Container, type DisplayObject, Label } from '../src/engine';

/** Scale of an object on the stage. */
function scaleOf(part: DisplayObject): number {
  const [from, to] = [part.localToGlobal(0, 0), part.localToGlobal(0, 1)];
  return Math.hypot(to.x - from.x, to.y - from.y);
}

/** Texts with letters smaller than `least` on the stage. With 20 px, they have 10 px on a phone of 360 px width. */
export function smallTexts(part: DisplayObject, least: number): string[] {
  if (!part.visible || !part.scaleX) return [];
  if (part instanceof Label) {
    const size = part.size * scaleOf(part);
    return part.text && size < least - 0.1 ? [`"${part.text}" has letters of ${size.toFixed(1)} px`] : [];
  }
  return part instanceof Container ? part.children.flatMap((child) => smallTexts(child, least)) : [];
}
