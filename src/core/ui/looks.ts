import { type Container, type DisplayObject, Ease, Tween } from '../../engine';
import { Color } from '../colors/colors';
import { GameConst } from '../constants/GameConst';

export function setGray(comp: DisplayObject | null | undefined, gray: boolean, _third = false): void {
  if (comp) comp.filters = gray ? Color.grayFilters : null;
}

export function setIncludeInLayoutVisible(comp: DisplayObject | null | undefined, shown: boolean): void {
  if (comp) comp.includeInLayout = comp.visible = shown;
}

export function SetVisible(comp: DisplayObject | null | undefined, shown: boolean): void {
  if (comp) comp.visible = shown;
}

export function ParentVisible(object: DisplayObject | null): boolean {
  for (let at = object; at; at = at.parent) if (!at.visible) return false;
  return !!object;
}

/** Greys out a button and shows its lock, if its skin has one. */
export function setRoleButtonLock(
  button: Container & { lock?: DisplayObject; lockImg?: DisplayObject },
  locked: boolean,
): void {
  setGray(button, locked);
  const lock = button.lock ?? button.lockImg;
  if (lock) lock.visible = locked;
}

/** Opens a group like a shutter: its children unfold one after another. */
export function drawShutter(group: Container): void {
  for (const [i, child] of group.children.entries())
    Tween.get(child, { override: true })
      .set({ scaleY: 0, alpha: 0 })
      .wait(i * GameConst.SEC_MILLI_PER_FRAME)
      .to({ scaleY: 1, alpha: 1 }, 200, Ease.sineOut);
}

/** Calculates the value of a progress bar with evenly spaced marks, so that it reaches each mark exactly at its score. */
export function getProgressCurPoint(score: number, marks: readonly number[]): { maxValue: number; value: number } {
  const maxValue = marks.length * 100;
  const reached = marks.findIndex((mark) => score < mark);
  if (reached < 0) return { maxValue, value: maxValue };
  const from = reached ? marks[reached - 1] : 0;
  return { maxValue, value: Math.floor((reached + Math.max(0, score - from) / (marks[reached] - from)) * 100) };
}

export const RemoveIconMovie = (object: DisplayObject): void => Tween.removeTweens(object);
