/*
 * Checks the time limit of a fight with simulated frames: before the limit, after it with each
 * choice of the player, and after a stop.
 */
import { expect, test, vi } from 'vitest';
import { frame } from '../../../engine';
import * as features from '../../../features';
import { startUi } from '../../../ui/testStage';
import { FightTimeLimit } from './FightTimeLimit';

const stage = startUi(features, { LanguageConfig: {} });

test('a fight ends after its time limit, or the player continues to watch and can skip the rest', () => {
  const limit = stage.addChild(new FightTimeLimit());
  const [end, goOn] = [vi.fn(), vi.fn()];
  // Runs one fight with a limit of 3 seconds. The default of 4000 ms passes it, while 1000 ms does
  // not.
  const play = (isFixed: boolean, watchesOn: boolean, ms = 4000) => {
    for (const answer of [end, goOn]) answer.mockClear();
    limit.begin({ seconds: 3, isFixed, end, goOn });
    if (watchesOn) limit.autoSkipCheckBox.selected = false;
    frame.advance(ms, 100);
    return [end.mock.calls.length, goOn.mock.calls.length, limit.isOver, limit.autoSkipCheckBox.visible];
  };
  expect(play(false, false, 1000)).toEqual([0, 0, false, true]);
  expect(play(false, true)).toEqual([0, 1, true, true]);
  // The hidden checkbox stays selected, so a fixed limit always ends the fight.
  expect(play(true, false)).toEqual([1, 0, true, false]);
  limit.begin({ seconds: 3, end });
  limit.stop();
  end.mockClear();
  frame.advance(4000, 100);
  expect(end).not.toHaveBeenCalled();
});
