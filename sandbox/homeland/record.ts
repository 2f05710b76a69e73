import { maps } from '../../content/homeland/maps';
import type { TileMapConfig } from '../../src/battle/map/tiles/TileMapManager';
import { BuildingType } from '../../src/modes/homeland/HomelandConst';
import type { BoardMessage, LikeRecord } from '../../src/modes/homeland/messages';
import type { HomelandInfo } from '../../src/modes/homeland/rules';
import type { HomeBuildingRow, HomelandTables } from '../../src/modes/homeland/tables';
import type { Speaker } from '../../src/social/chat/messages';
import type { Context, WorldContext } from '../core/Context';
import { Refusal } from '../core/Feature';
import type { Player } from '../core/records';
import { looksOf } from '../player';

/** A player's home, with data that only the server uses. */
export interface Home extends HomelandInfo {
  likes: LikeRecord[];
  board: { records: BoardMessage[]; leaveMsg: string; uid: number };
  /** Time in ms of the last message that the player wrote on a board. */
  wrote?: number;
  /** Time of the last visit in ms, and number of all visitors. */
  visited: number;
  visitors: number;
  /** Code of the layout that the player shared last, and the number of new codes on a day. */
  code?: string;
  shared?: { day: number; count: number };
}

declare module '../core/records' {
  interface Player {
    home: Home;
  }
}

export const MAP_ID = 1;
const [HEAD, FRAME] = [102, 103];

export const tablesOf = ({ tables }: Pick<WorldContext, 'tables'>): HomelandTables => tables as HomelandTables;

export const buildingRows = (context: Pick<WorldContext, 'tables'>): HomeBuildingRow[] =>
  Object.values(tablesOf(context).HomelandBuildingConfig ?? {}).flatMap((row) => row ?? []);

export function buildingRow(context: WorldContext, id: number): HomeBuildingRow {
  const row = context.row('HomelandBuildingConfig', id);
  if (!row) throw new Refusal('没有这座建筑');
  return row;
}

export function mapOf(context: WorldContext, id: number): TileMapConfig | undefined {
  const scene = context.row('TileSceneConfig', id);
  return maps.find(({ file }) => file === scene?.mapfilename)?.data;
}

/** Record of a player without a home. */
export const nowhere = (): Home => ({
  lv: 0,
  areaLv: 1,
  mapId: MAP_ID,
  layout: {},
  buildingLv: {},
  likeCount: 0,
  visitorMap: {},
  collects: [],
  dailyLike: [],
  exchangeRecords: [],
  fetters: [],
  wishId: 0,
  unlockClues: {},
  prayBuff: 0,
  lastPrayBuff: 0,
  prayAttrs: {},
  likes: [],
  board: { records: [], leaveMsg: '', uid: 0 },
  visited: 0,
  visitors: 0,
});

/** Returns the player's home. Refuses the request if he has none. */
export function homeOf({ player }: Pick<Context, 'player'>): Home {
  if (!player.home.lv) throw new Refusal('还没有家园');
  return player.home;
}

export function infoOf({ player }: Pick<Context, 'player'>): HomelandInfo {
  const { likes, board, wrote, visited, visitors, code, shared, ...info } = player.home;
  return info;
}

/** Adds the buildings that the home level unlocks. Returns true if there are new ones. */
export function addBuildings(context: Context): boolean {
  const { home } = context.player;
  let isNew = false;
  for (const { id, type, isShow, homelandLevel } of buildingRows(context)) {
    if (type === BuildingType.NORMAL || !isShow || homelandLevel > home.lv || home.buildingLv[id]) continue;
    home.buildingLv[id] = 1;
    isNew = true;
    if (type === BuildingType.RESOURCE) home.collects.push({ id, count: 0, collectTime: context.now, upgradeTime: 0 });
  }
  return isNew;
}

/** Name, avatar and other public data of a player for boards and lists. */
export function speakerOf(
  { server }: WorldContext,
  player: Player,
): Speaker & { serverId: number; serverName: string } {
  const { id: dbid, name, level, fashion, role, world: serverId } = player;
  const { serverName = '' } = looksOf(server, player) as { serverName?: string };
  return {
    dbid,
    name: name || '无名修士',
    level,
    kungfuId: role.kungfuId,
    avatar: fashion[HEAD] ?? 0,
    avatarFrame: fashion[FRAME] ?? 0,
    serverId,
    serverName,
  };
}
