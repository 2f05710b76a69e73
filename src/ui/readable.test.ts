/*
 * Checks which scale `keepReadable` assumes for a label inside a scaled holder, with and without a
 * running tween. The tween has to exist before the call and the frame has to advance afterwards,
 * because the size is set in a callback after rendering.
 */
import { expect, test } from 'vitest';
import { frame, Group, Label, Stage, Tween } from '../engine';
import { keepReadable } from './readable';

// A label of 20 at a lasting scale of 0.5 needs 20 / 0.5 = 40. The target 0.25 is below the limit
// of 0.4, so the larger present scale counts there and 20 is kept.
test.each([
  ['is reduced', { scaleX: 0.5, scaleY: 0.5 }, undefined, 40],
  ['grows from nothing', { scaleX: 0, scaleY: 0 }, { scaleX: 1, scaleY: 1 }, 20],
  ['grows from half its size', { scaleX: 0.5, scaleY: 0.5 }, { scaleX: 1, scaleY: 1 }, 20],
  ['turns around', { scaleX: 0.15 }, { scaleX: 1 }, 20],
  ['shrinks and disappears', { scaleX: 1.2, scaleY: 1.2 }, { scaleX: 0.25, scaleY: 0.25 }, 20],
  ['shrinks to half its size', { scaleX: 1, scaleY: 1 }, { scaleX: 0.5, scaleY: 0.5 }, 40],
])('labels on an object that %s are enlarged only for the size at which they are read', (_, from, to, size) => {
  const stage = new Stage();
  const holder = stage.addChild(Object.assign(new Group(), from));
  const part = holder.addChild(new Group());
  const label = part.addChild(Object.assign(new Label(), { size: 20 }));
  if (to) Tween.get(holder).to(to, 500);
  keepReadable(part, label);
  frame.advance(20);
  expect(label.size).toBe(size);
});
