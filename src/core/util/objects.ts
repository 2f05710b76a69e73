import { type DisplayObject, Point } from '../../engine';
import { type Class, registry } from '../modules/registry';
import { setGray, setIncludeInLayoutVisible } from '../ui/looks';

export { setGray, setIncludeInLayoutVisible };

export function setGaryEnabled(
  object: (DisplayObject & { enabled?: boolean }) | null | undefined,
  gray: boolean,
): void {
  setGray(object, gray);
  if (object) object.enabled = !gray;
}

/** Position of an object in stage coordinates. */
export const getLocalToGlobal = (object: DisplayObject): Point =>
  object.parent?.localToGlobal(object.x, object.y) ?? new Point(object.x, object.y);

/** Returns the object itself or its nearest ancestor of the class, up to ten levels above. */
export function GetParentByType<T>(object: DisplayObject | null, type: abstract new (...args: never[]) => T): T | null {
  let at = object;
  for (let steps = 0; at && steps <= 10; steps++, at = at.parent) if (at instanceof type) return at;
  return null;
}

/** The registered class of an object, for access to its static members. */
export const GetClass = (object: object | null | undefined): Class | null =>
  (object && registry.get(registry.nameOf(object))) ?? null;

/** Vector of length 1 towards a point. */
export function XYNormalize(x: number, y: number): { x: number; y: number } {
  const angle = Math.atan2(y, x);
  return { x: Math.cos(angle), y: Math.sin(angle) };
}

/** Normalises an angle and also turns it by 180 degrees, as the circular lists expect. */
export function normalizeRadian(angle: number): number {
  const rest = angle % (2 * Math.PI);
  return rest < 0 ? rest + Math.PI : rest - Math.PI;
}
