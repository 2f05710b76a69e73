/*
 * Tests that cheers leave the queue one at a time and wait for a free row. Messages are dispatched
 * by hand and time advances in small frames, so the moment of each entry can be predicted from the
 * pause.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { frame } from '../../../engine';
import * as features from '../../../features';
import { startUi } from '../../../ui/testStage';
import { HorseRaceMessageDef } from '../events';
import { HorseRaceCheers, type HorseRaceDanmakuItem } from './HorseRaceCheers';

const stage = startUi(features, {
  LanguageConfig: { 7: { id: 7, cn: '冲啊' }, 20075308: { id: 20075308, cn: '{0}>{1}:{2}' } },
});
vi.spyOn(console, 'warn').mockImplementation(() => {});
const PAUSE = 500;
let cheers: HorseRaceCheers;
const cells = () => [...cheers.children] as HorseRaceDanmakuItem[];
const cheer = (name: string) =>
  MessageCenter.ins().dispatchImmediate(HorseRaceMessageDef.HORSE_RACE_ON_BULLET_CHAT, {
    info: { name } as never,
    id: 7,
    index: 1,
  });
const pass = (ms: number): void => {
  for (let at = 0; at < ms; at += 20) frame.advance(20);
};

beforeEach(() => {
  GameModules.HorseRaceModel.roomInfo = { playerMap: { 1: { name: 'Ben' } } } as never;
  // Takes the former layer off the stage, which stops its timer and listener.
  cheers?.removeFromParent();
  cheers = new HorseRaceCheers();
  cheers.width = 720;
  stage.addChild(cheers);
});

test('cheers appear one after the other in free rows', () => {
  for (const name of ['a', 'b', 'c', 'd']) cheer(name);
  // Ends at 440 ms, before the first tick at 500.
  pass(PAUSE - 60);
  expect(cells()).toHaveLength(0);
  // Ends at 1940 ms, after the ticks at 500, 1000 and 1500 have filled the three rows.
  pass(3 * PAUSE);
  expect(
    cells()
      .map(({ y }) => y)
      .sort(),
  ).toEqual([185, 240, 295]);
  pass(3 * PAUSE);
  expect(cells().map(({ showLab }) => showLab.text)).toEqual(['a>Ben:冲啊', 'b>Ben:冲啊', 'c>Ben:冲啊', 'd>Ben:冲啊']);
  // Children keep the order of their entry, so `last` is cheer d.
  const [first, , , last] = cells();
  expect([last.y, first.x + first.width < last.x], 'the first row is free first').toEqual([first.y, true]);
});
