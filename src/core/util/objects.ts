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

/** Where an object stands on the whole screen. */
export const getLocalToGlobal = (object: DisplayObject): Point =>
  object.parent?.localToGlobal(object.x, object.y) ?? new Point(object.x, object.y);

/** The object itself or the nearest of its next ten ancestors that is of the class. */
export function GetParentByType<T>(object: DisplayObject | null, type: abstract new (...args: never[]) => T): T | null {
  let at = object;
  for (let steps = 0; at && steps <= 10; steps++, at = at.parent) if (at instanceof type) return at;
  return null;
}

/** The registered class of an object, with its class-level settings. */
export const GetClass = (object: object | null | undefined): Class | null =>
  (object && registry.get(registry.nameOf(object))) ?? null;

/** The way to a point as a vector of length 1. */
export function XYNormalize(x: number, y: number): { x: number; y: number } {
  const angle = Math.atan2(y, x);
  return { x: Math.cos(angle), y: Math.sin(angle) };
}

/** Turns by half a circle as well: the round lists place their items with it. */
export function normalizeRadian(angle: number): number {
  const rest = angle % (2 * Math.PI);
  return rest < 0 ? rest + Math.PI : rest - Math.PI;
}
