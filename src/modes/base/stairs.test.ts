/*
 * Tests the staircase of ranks twice: first the heights of single steps as plain numbers, then a
 * window in a running game, where a tap on a fight button must move the player up.
 */
import { expect, test } from 'vitest';
import { startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { tap } from '../../ui/testStage';
import { GalleryStairs } from './gallery';
import { heightOf } from './Staircase';

test('steps lie above each other, also where two pictures meet', () => {
  const heights = Array.from({ length: 13 }, (_, step) => heightOf(step));
  // Step 0 has none below it, so 13 heights give 12 distances.
  for (const [i, height] of heights.entries()) if (i) expect(height - heights[i - 1]).toBeGreaterThan(200);
});

test('the player sees his rank, climbs to a new one, and the stairs continue above', async () => {
  const { pass } = await startPlaying();
  const view = GameModules.ViewManager.open(GalleryStairs)!;
  await pass(4);
  const { stairs } = view;
  // Skips hidden children and those without `data`, which are not steps with a rank.
  const shown = () => stairs.steps.children.flatMap((item) => (item.visible && 'data' in item ? [item.data] : []));
  const own = () => (shown() as { rank: number; isSelf: boolean }[]).find(({ isSelf }) => isSelf)!;
  expect([own().rank, stairs.content.scrollV > 0]).toEqual([120, true]);
  const next = stairs.steps.children.find(
    (item) => item.visible && 'data' in item && (item.data as { rank: number }).rank === 118,
  ) as never;
  // Read before the fight, because the win is expected to raise it by one.
  const before = stairs.from;
  tap((next as { fightBtn: never }).fightBtn);
  await pass(6);
  expect([own().rank, stairs.from]).toEqual([118, before + 1]);
  GameModules.ViewManager.close(view);
  await pass(1);
});
