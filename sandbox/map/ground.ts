import { maps as caves } from '../../content/dungeon/maps';
import { maps as lands } from '../../content/main/maps';
import { maps as woods } from '../../content/soulHunt/maps';
import { maps as squares } from '../../content/temple/maps';
import type { WorldContext } from '../core/Context';
import { Refusal } from '../core/Feature';
import { pick } from '../core/pick';
import type { Player } from '../core/records';

export interface Place {
  x: number;
  y: number;
}

const maps = [...lands, ...caves, ...woods, ...squares];
const BLOCKED = 1;
const TRIES = 8;
const NAME = { width: 150, height: 50 };

const rowOf = ({ row }: WorldContext, mapId: number) => {
  const { sceneId = 0, bornPoints = [] } = row('MapConfig', mapId) ?? {};
  if (!bornPoints.length) throw new Refusal('没有这张地图');
  return { sceneId, bornPoints };
};

function dataOf(context: WorldContext, mapId: number) {
  const scene = context.row('SceneConfig', rowOf(context, mapId).sceneId);
  return maps.find(({ file }) => file === scene?.mapfilename)?.data;
}

/** Terrain of a position, by its cell in the map data. */
export function cellAt(context: WorldContext, mapId: number, { x, y }: Place): number {
  const data = dataOf(context, mapId);
  return data?.datas[Math.floor(y / 64) * (data.width / 64) + Math.floor(x / 64)] ?? 0;
}

/** Whether the names of two people at these places do not cover each other. */
export const areApart = (one: Place, { x = Infinity, y = Infinity }: Partial<Place>): boolean =>
  Math.abs(one.x - x) >= NAME.width || Math.abs(one.y - y) >= NAME.height;

/** Entry point of a map, if possible one that is apart from these people. */
export function entryOf(context: WorldContext, mapId: number, people: readonly Player[] = []): Place {
  const { bornPoints } = rowOf(context, mapId);
  const free = bornPoints.filter((place) => people.every(({ map }) => areApart(place, map)));
  return pick(context.random, free.length ? free : bornPoints);
}

/** Number of monsters on a map. */
export const creaturesOf = (context: WorldContext, mapId: number): number =>
  dataOf(context, mapId)?.animBorns.length ?? 0;

/** A random walkable place near a position. */
export function placeNear(context: WorldContext, mapId: number, { x, y }: Place, width: number, height: number): Place {
  const data = dataOf(context, mapId);
  for (let i = 0; i < TRIES; i++) {
    const place = { x: x + (context.random() - 0.5) * width, y: y + (context.random() - 0.5) * height };
    const [column, row] = [Math.floor(place.x / 64), Math.floor(place.y / 64)];
    if (!data || data.datas[row * (data.width / 64) + column] !== BLOCKED) return place;
  }
  return { x, y };
}
