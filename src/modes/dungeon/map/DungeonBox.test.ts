/*
 * Checks that the end of an outdated digging animation starts no new strike. A fake digger
 * collects the end callbacks of animations that don't loop, and the test calls them by hand.
 */
import { expect, test } from 'vitest';
import * as features from '../../../features';
import { startUi } from '../../../ui/testStage';
import { BoxState } from '../messages';
import type { DungeonBoxRecord } from '../scene';
import { DungeonBox } from './DungeonBox';
import type { DungeonMapEntity } from './DungeonMapEntity';

test('a player who cancels and starts digging again does not interrupt his own animation', () => {
  const ends: (() => void)[] = [];
  const digger = {
    canDig: true,
    UpdateAction: (_action: number, loops: boolean, done: () => void) => !loops && ends.push(done),
  } as unknown as DungeonMapEntity;
  const box = { id: 1, x: 0, y: 0, playerId: 'a', name: '', openTime: 10, time: 0 } as DungeonBoxRecord;
  const stage = startUi(features);
  const view = new DungeonBox(
    { ...box, status: BoxState.Closed },
    1,
    () => digger,
    () => false,
  );
  stage.addChild(view);
  view.opening({ ...box, status: BoxState.Opening });
  view.normalShow({ ...box, status: BoxState.Closed });
  view.opening({ ...box, status: BoxState.Opening });
  // The first callback belongs to strike 1 while strike 2 is running, so the count stays at 2. The
  // second is current and adds a third animation.
  ends[0]();
  expect(ends).toHaveLength(2);
  ends[1]();
  expect(ends).toHaveLength(3);
});
