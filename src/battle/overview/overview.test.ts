import { expect, test } from 'vitest';
import * as core from '../../core';
import { frame, type Image } from '../../engine';
import { startUi } from '../../ui/testStage';
import { EntityType } from '../entity/BattleEntityData';
import { BaseMiniMap, type MapPoint, Team } from './BaseMiniMap';

const stage = startUi({ ...core, BaseMiniMap });
const map = new BaseMiniMap();
stage.addChild(map);
map.initMap('', 1000, 1000, 0.1);

const own = (x: number): MapPoint => ({ uid: 1, team: Team.Own, type: EntityType.Actor, pos: { x, y: 100 } });
const other = (uid: number, team: Team, type: EntityType, showIcon?: string): MapPoint => ({
  uid,
  team,
  type,
  showIcon,
  pos: { x: 500, y: 500 },
});
const pictures = (): unknown[] =>
  map.contentGroup.children
    .filter((child) => 'source' in child && child !== map.bgImage)
    .map((child) => (child as Image).source);

test('everybody has a point of his kind, the player on top; who is gone has none', () => {
  const creep = other(2, Team.Enemy, EntityType.Creeps);
  const guest = other(3, Team.Other, EntityType.IdleActor);
  map.update([own(0), creep, guest, other(4, Team.Other, EntityType.TempleNpc)]);
  expect(pictures()).toEqual(['map_point_enemy', 'map_point_player', 'map_point_npc', 'map_point_own']);
  map.update([own(0), { ...creep, showIcon: 'head_1' }]);
  expect(pictures()).toEqual(['head_1', 'map_point_own']);
  map.update([own(0), creep]);
  expect(pictures()).toEqual(['map_point_enemy', 'map_point_own']);
});

test('the marks of a way go as the player passes them, and nothing stays when the map is cleared', () => {
  const marks = () => pictures().filter((source) => source === 'map_point_way').length;
  map.setFindingPath(1, { x: 0, y: 100 }, [
    { x: 200, y: 100 },
    { x: 400, y: 100 },
  ]);
  frame.advance(20);
  const left = [100, 150, 200, 400].map((x) => {
    map.update([own(x)]);
    return marks();
  });
  expect(left).toEqual([2, 1, 1, 0]);
  map.putLabelOnMap('山门', { x: 10, y: 10 });
  map.clear();
  expect([pictures(), map.mapTagGroup.children]).toEqual([[], []]);
});
