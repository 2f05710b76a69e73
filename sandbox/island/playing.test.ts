/*
 * Plays one march through the client models and collects the errors that the sandbox's request
 * handlers throw. The test picks the nearest building it may take, starts and hastens the march,
 * then waits until its camp holds the building. The handlers are wrapped before the start, so
 * errors from logging in count too.
 */
import { expect, test, vi } from 'vitest';
import { MessageCenter } from '../../src/core/bus/MessageCenter';
import { GameModules } from '../../src/core/modules/GameModules';
import { IslandMessageDef } from '../../src/modes/island/IslandMessageDef';
import { isOpen } from '../../src/ui/windows';
import { startPlaying } from '../playing';
import { island } from '.';

/** Notes every refusal of the server. */
function refusals(): string[] {
  const refused: string[] = [];
  const requests = island.requests as Record<string, (...fields: unknown[]) => unknown>;
  for (const [name, answer] of Object.entries(requests))
    requests[name] = (...fields) => {
      try {
        return answer(...fields);
      } catch (error) {
        refused.push(`${name}: ${error}`);
        // Thrown again, so that the caller still gets the refusal.
        throw error;
      }
    };
  // The wrappers keep filling this array after the return.
  return refused;
}

test('over a slow line a player marches, hastens, arrives once and takes the building, without a refusal', async () => {
  const refused = refusals();
  const { pass, gm } = await startPlaying({ delay: 500, level: 45 });
  await gm('island 2');
  await pass(3);
  const { IslandModel: me, IslandSceneModel: scene } = GameModules;
  scene.openIslandMapView();
  await pass(5);
  expect(isOpen('IslandMapPanel')).toBe(true);

  const arrived = vi.fn();
  MessageCenter.ins().addListener(IslandMessageDef.MYSELF_ARRIVE_BUILDING, arrived, me);
  const isFree = (id: number): boolean =>
    scene.getBuildingCamp(id) !== me.camp && scene.isItTimeForSnatchBuilding(id) && scene.canReach(me.building, id);
  // Shortest path first: of lengths 4, 3 and 6, the one with 3 wins. Without a free building,
  // `way` is undefined and the test throws below.
  const [way] = Object.keys(scene.buildings)
    .flatMap((id) => (isFree(Number(id)) ? [scene.getMovePath(me.building, Number(id))] : []))
    .sort((a, b) => a.length - b.length);
  const target = way[way.length - 1];
  me.requestMove(target, true);
  await pass(1.5);
  // Kept as a number before the speed-up, for the comparison afterwards.
  const { arriveTime } = me.moveInfo!;
  me.requestSpeedUp(true);
  await pass(1.5);
  expect(me.moveInfo!.arriveTime).toBeLessThan(arriveTime);
  me.requestTrackBuilding(target);
  // Stops at the capture, or after 90 steps, when the next check fails.
  for (let second = 0; second < 90 && scene.getBuildingCamp(target) !== me.camp; second++) await pass(1);
  expect(scene.getBuildingCamp(target)).toBe(me.camp);
  expect(arrived).toHaveBeenCalledTimes(1);
  // Somebody else may have been faster; the automatic mode then looks for the next enemy.
  expect(refused.filter((refusal) => !refusal.includes('目标'))).toEqual([]);
});
