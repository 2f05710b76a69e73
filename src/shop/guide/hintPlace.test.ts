/*
 * Sweeps targets down three screen heights, passing the result of `usualPlace` to `hintPlace`,
 * then checks one free and one hopeless case.
 */
import { expect, test } from 'vitest';
import { hintPlace, usualPlace } from './hintPlace';

const HEIGHT = 132;

test('a hint never covers its target, for any position and screen height', () => {
  for (const screen of [640, 1280, 1560])
    for (const size of [40, 120, 300])
      for (let top = 0; top + size <= screen; top += 20) {
        const bottom = top + size;
        const y = hintPlace(usualPlace(top, screen), HEIGHT, screen, [{ top, bottom }])!;
        expect(y <= top || y - HEIGHT >= bottom, `${screen}: ${top}–${bottom}, hint at ${y}`).toBe(true);
        expect(y >= HEIGHT && y <= screen).toBe(true);
      }
});

test('a hint stays at its usual position if that is free, and is left out if the target fills the screen', () => {
  expect(hintPlace(usualPlace(900, 1280), HEIGHT, 1280, [{ top: 900, bottom: 980 }])).toBe(850);
  // Wanted 500 means a hint from 368 to 500, inside the target; 144 and 1268 overlap it too, 48 is
  // less than the height and 1384 exceeds the screen.
  expect(hintPlace(500, HEIGHT, 1280, [{ top: 60, bottom: 1240 }])).toBeUndefined();
});
