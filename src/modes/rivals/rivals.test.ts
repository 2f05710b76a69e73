import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../sandbox/playing';
import { warOf } from '../../../sandbox/rivals/war';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import type { XY } from '../../core/random/MathUtils';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import { boxId, RivalPlace } from './constants';
import { distance } from './scene/ways';

let playing: Playing;
const event = () => GameModules.CrossRivalModel;
const rooms = () => GameModules.CrossRivalRoomModel;
const raid = () => GameModules.RaidMgr.mCrossRivalRaid!;
const places = (type: RivalPlace): XY[] =>
  records(GameModules.Config.CrossRivalPositionConfig?.[type]).map(({ position }) => position);

async function enter(camp: number, { x, y }: XY): Promise<void> {
  event().sendMapEnter(camp, 0, 0, x, y);
  await playing.pass(1.5);
}

beforeAll(async () => {
  playing = await startPlaying({ level: 45 });
  await playing.gm('rivals 2');
  await playing.gm('give 310 20');
  await playing.pass(2);
});

test('a player walks to herbs on a rival land, collects them for score, and leaves', async () => {
  const rival = event()
    .getCrossRivalCampList()
    .find(({ camp }) => camp !== event().getCrossRivalCamp())!.camp;
  const [herbs] = places(RivalPlace.Box);
  await enter(rival, { x: herbs.x + 600, y: herbs.y });
  const own = raid().getMainRole()!;
  expect([isOpen('CrossRivalMainView'), own.x, raid().mEntityList.size > 10]).toEqual([true, herbs.x + 600, true]);

  const before = new Map([...raid().mEntityList].map(([id, { x, y }]) => [id, { x, y }]));
  const box = raid().contest.boxes.get(boxId(RivalPlace.Box, 1))!;
  tap(box.openBtn);
  await playing.pass(4);
  expect(distance(own, herbs)).toBeLessThan(230);
  expect([own.m_Info.actionEvent.isInBox, own.isCanMove()]).toEqual([true, false]);
  const moved = [...raid().mEntityList].filter(
    ([id, { x, y }]) => before.has(id) && distance(before.get(id)!, { x, y }) > 5,
  );
  expect(moved.length).toBeGreaterThan(3);
  // Nobody disturbs him from now on.
  const war = warOf(playing.context());
  for (const { id, field } of war.bots.splice(0)) field?.fighters.delete(id);
  await playing.pass(9);
  expect([own.m_Info.actionEvent.isInBox, rooms().getTurnScore() > 0]).toEqual([false, true]);

  event().sendMapLeave();
  await playing.pass(1);
  expect([isOpen('CrossRivalMainView'), GameModules.RaidMgr.mCrossRivalRaid]).toEqual([false, undefined]);
});
