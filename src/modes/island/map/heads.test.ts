/*
 * Checks how avatars and their route lines move over the island map during a march. The server
 * clock is mocked, so each position follows from a chosen time instead of from waiting. The first
 * three tests share one head and begin by setting the clock to 0 and giving it a march again. The
 * last test fills the scene model and lets an IslandHeadMgr create many heads while marches
 * change.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { tables } from '../../../../content/island/tables';
import { GameModules } from '../../../core/modules/GameModules';
import { frame } from '../../../engine';
import * as features from '../../../features';
import { GameServer } from '../../../net/clock/GameServer';
import { startUi } from '../../../ui/testStage';
import { hastened } from '../march';
import { cellId } from '../territory';
import { IslandHeadCell } from './IslandHeadCell';
import { IslandHeadMgr } from './IslandHeadMgr';
import { IslandMapScene } from './IslandMapScene';

const now = vi.spyOn(GameServer, 'serverTimeMilli', 'get');
/** A march of ten cells down a column: 1559 px. */
const march = {
  ...{ srcBuilding: cellId(3, 5), toBuilding: cellId(3, 15), useTimes: [] },
  ...{ departureTime: 0, arriveTime: 10_000 },
};
/**
 * The y of the first and last cell in px. One of the ten cells is therefore about 155.9 px.
 */
const [START, END] = [935.3, 2494.2];
let head: IslandHeadCell;
/**
 * The head moves only in onUpdate, so the clock must be set before it. The returned y belongs to
 * exactly that time.
 */
const at = (time: number): number => {
  now.mockReturnValue(time);
  head.onUpdate();
  return head.y;
};

beforeAll(() => {
  startUi(features, tables);
  head = new IslandHeadCell({ dbid: 'a', name: 'a', avatar: 0, camp: 1 });
});

test('a marching avatar moves evenly, does not jump when sped up, and arrives on time', () => {
  now.mockReturnValue(0);
  head.tryMove(march);
  expect(at(0)).toBeCloseTo(START, 0);
  const before = at(4000);
  expect(before).toBeCloseTo(START + 0.4 * (END - START), 0);
  // Halves the remaining 6000 ms, so the arrival moves from 10000 to 7000.
  head.tryMove(hastened(march, 4000));
  expect(at(4000)).toBeCloseTo(before, 3);
  // 4000 ms at single and 1500 ms at double speed count as 7000 of 10000, hence 0.7.
  expect(at(5500)).toBeCloseTo(START + 0.7 * (END - START), 0);
  expect([head.routeLine.visible, head.team.visible]).toEqual([true, true]);
  expect(at(7000)).toBeCloseTo(END, 0);
  expect([head.routeLine.visible, head.team.visible]).toEqual([false, false]);
});

test('an avatar whose march is announced too late is placed at its target', () => {
  now.mockReturnValue(0);
  head.tryMove(march);
  at(2000);
  // Row 8 is three cells from row 5, hence 0.3 of the way. The arrival at 1999 is already past at
  // 2000, and y must be right without another update.
  head.tryMove({ ...march, toBuilding: cellId(3, 8), arriveTime: 1999 });
  expect(head.y).toBeCloseTo(START + 0.3 * (END - START), 0);
  expect(head.team.visible).toBe(false);
});

test('arrows point to the target, and only complete arrows are drawn', () => {
  now.mockReturnValue(0);
  head.tryMove(march);
  at(5000);
  const { y, rotation, children } = head.routeLine;
  expect([y, rotation]).toEqual([head.y, 90]);
  expect(y + children[0].x + children[0].width).toBeLessThanOrEqual(END);
  // Only 1% of the way is left, about 16 px, which is too short for a complete arrow.
  at(9900);
  expect(head.routeLine.visible).toBe(false);
});

test('players who arrive or hurry while the avatars appear are shown correctly', async () => {
  now.mockReturnValue(0);
  const { IslandSceneModel: war } = GameModules;
  const player = (i: number, moveInfo: typeof march) => ({
    ...{ dbid: `p${i}`, name: '', avatar: 0, avatarFrame: 0, camp: 2, troops: 1, maxTroops: 1 },
    moveInfo,
  });
  for (let i = 0; i < 60; i++) war.onMovePlayerInfoRequest(player(i, { ...march, arriveTime: i === 58 ? 10 : 10_000 }));
  const scene = new IslandMapScene();
  scene.makeParts();
  const heads = new IslandHeadMgr();
  heads.init(scene);
  // The promise is awaited later, so that the clock and p59's march can change before the creation
  // is complete.
  const made = heads.asynCreateHeads();
  now.mockReturnValue(20);
  war.onMovePlayerInfoRequest(player(59, { ...march, arriveTime: 5000 }));
  for (let i = 0; i < 5; i++) frame.advance(20);
  await made;
  // The march of p58 ended at 10, before the clock reached 20, so it must get no head.
  expect([heads.getHead('p57'), heads.getHead('p58')]).toEqual([expect.anything(), undefined]);
  now.mockReturnValue(5000);
  heads.onUpdate();
  // With its first march p59 would be halfway at 5000. Only the hurried one has arrived.
  expect(heads.getHead('p59')!.y).toBeCloseTo(END, 0);
  heads.clear();
});
