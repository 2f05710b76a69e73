/*
 * Tests the mini map widget alone, then the class that feeds two of them from a scene. The first
 * two tests share one map, so dots left by the first are still there when the second starts.
 * Expected lists follow the order of the children, where the last one is on top. The third test
 * has its own maps and a plain object as the scene.
 */
import { expect, test } from 'vitest';
import * as core from '../../core';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { frame, Image } from '../../engine';
import { startUi, tap } from '../../ui/testStage';
import { EntityType } from '../entity/BattleEntityData';
import { GameMap } from '../map/GameMap';
import type { MapRaid } from '../map/MapRaid';
import { BaseMiniMap, type MapPoint, Team } from './BaseMiniMap';
import { SmallMaps } from './SmallMaps';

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

test('each character has a mark of its type, with the player on top; marks of removed characters disappear', () => {
  const creep = other(2, Team.Enemy, EntityType.Creeps);
  const guest = other(3, Team.Other, EntityType.IdleActor);
  // The player comes first in this list but last in the expected one, as each new dot moves his
  // above it.
  map.update([own(0), creep, guest, other(4, Team.Other, EntityType.TempleNpc)]);
  expect(pictures()).toEqual(['map_point_enemy', 'map_point_player', 'map_point_npc', 'map_point_own']);
  // Characters 3 and 4 are missing here, so their dots go, while the dot of 2 stays and only
  // changes its picture.
  map.update([own(0), { ...creep, showIcon: 'head_1' }]);
  expect(pictures()).toEqual(['head_1', 'map_point_own']);
  map.update([own(0), creep]);
  expect(pictures()).toEqual(['map_point_enemy', 'map_point_own']);
});

test('path marks disappear as the player passes them, and all marks when the map is cleared', () => {
  const marks = () => pictures().filter((source) => source === 'map_point_way').length;
  map.setFindingPath(1, { x: 0, y: 100 }, [
    { x: 200, y: 100 },
    { x: 400, y: 100 },
  ]);
  frame.advance(20);
  // At scale 0.1 the marks sit at x 20 and 40. The dot at 10 is too far from the first; at 15 it
  // is 5 away and removes it; at 20 the second is still 20 away; at 40 it is reached.
  const left = [100, 150, 200, 400].map((x) => {
    map.update([own(x)]);
    return marks();
  });
  expect(left).toEqual([2, 1, 1, 0]);
  map.putLabelOnMap('山门', { x: 10, y: 10 });
  map.clear();
  expect([pictures(), map.mapTagGroup.children]).toEqual([[], []]);
});

test('the small maps of a scene show all characters, and a tap on the large one moves the player there', () => {
  const small = new BaseMiniMap();
  // SmallMaps derives the scale of the large map from this width: 200 / 1000 = 0.2.
  const large = Object.assign(new BaseMiniMap(), { width: 200, height: 200 });
  stage.addChild(small);
  stage.addChild(large);
  const figure = (hashCode: number, type: EntityType) => ({ hashCode, m_Info: { type }, x: 100 * hashCode, y: 100 });
  const people = [EntityType.IdleActor, EntityType.Monster, EntityType.Pet].map((type, i) => figure(i + 1, type));
  const walks: number[][] = [];
  const scene = {
    mEntityList: new Map(people.map((one) => [one.hashCode, one])),
    getMainRole: () => people[0],
    // The last turn comes first here; SmallMaps reverses the list before drawing.
    GetMyTeam: () => ({
      MAStar: [
        { X: 9, Y: 2 },
        { X: 5, Y: 2 },
      ],
    }),
    // push returns the new length, so the click counts as accepted and the path is drawn.
    OnMapClick: (...place: number[]) => walks.push(place) > 0,
  };
  Object.assign(GameMap, { MAX_WIDTH: 1000, MAX_HEIGHT: 1000 });
  const maps = new SmallMaps(scene as unknown as MapRaid, {
    window: 'TempleBigMapView',
    events: ['TEMPLE_MAPVIEW_OPEN', 'TEMPLE_MAPVIEW_CLOSE'],
    ratio: 0.1,
    pictures: () => ({ labels: [{ text: 0, x: 10, y: 10 }] }),
    // The user gets Team.Enemy here too, but getMapShowData replaces it with Team.Own.
    point: ({ m_Info: { type } }, isLarge) =>
      type !== EntityType.Pet && !(isLarge && type === EntityType.Monster) && { team: Team.Enemy },
  });
  const shown = (one: BaseMiniMap) =>
    one.contentGroup.children.flatMap((child) => (child instanceof Image && child.source ? [child.source] : []));
  maps.begin();
  maps.setMiniMap(small);
  MessageCenter.ins().dispatchImmediate('TEMPLE_MAPVIEW_OPEN', large);
  maps.update();
  expect([shown(small), shown(large)]).toEqual([['map_point_enemy', 'map_point_own'], ['map_point_own']]);
  expect(large.mapTagGroup.children.length).toBe(1);
  tap(large.contentGroup, { x: 100, y: 20 });
  // The tap is divided by the scale: 100 / 0.2 = 500 and 20 / 0.2 = 100.
  expect(walks).toEqual([[500, 100]]);
  for (const one of [small, large]) expect(shown(one).filter((source) => source === 'map_point_way').length).toBe(2);
  maps.clearPath();
  expect(shown(large)).toEqual(['map_point_own']);
  // A closed window gets no more updates.
  MessageCenter.ins().dispatchImmediate('TEMPLE_MAPVIEW_CLOSE');
  large.clear();
  maps.update();
  expect(shown(large)).toEqual([]);
});
