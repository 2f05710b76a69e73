/*
 * Builds the displayable look of computer-controlled opponents from config tables, since no server
 * data describes them. Each exported creator takes a robot id, finds its row and passes the row's
 * fashion, level, name and attributes to CreateShowByCfg, then adds a pet and, for two tables, a
 * server name. Robots with appearance and strength in separate tables are joined by
 * CreateCommonRobotShowInfo. An unknown id is logged and gives null, so callers must handle null.
 */
import type { Rows } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import type { Attributes } from '../../ui/values/attributes';
import { GameUtil } from '../../ui/values/GameUtil';
import { CreateEmptyShowInfo, type ShowInfo } from './showInfo';

interface RobotRow {
  robotShow: number[];
  robotLv: number;
  name: number;
  robotAttrs?: Attributes;
  fightPet?: number[];
}

interface AppearanceRobotRow {
  robotShow: number[];
  name: number;
  job: number;
  subJob: number;
  robotHead: number;
}

/** Tables of game modes with their robots. */
interface RobotTables {
  TopCombatRobotConfig: Rows<RobotRow>;
  TopArenaRobotConfig: Rows<RobotRow>;
  ArenaRobotConfig: Rows<RobotRow>;
  CrossArenaRobotConfig: Rows<RobotRow>;
  GuildRobotConfig: Rows<RobotRow>;
  DungeonSinRobotConfig: Rows<RobotRow>;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/looks/robots': RobotTables & {
      TopCombatConfig: { robotSever?: number[] };
      TopArenaBaseConfig: { robotSever?: number[] };
      RobotAppearanceConfig: Rows<AppearanceRobotRow>;
      RobotAttrsConfig: Rows<Pick<RobotRow, 'robotLv' | 'robotAttrs' | 'fightPet'>>;
    };
  }
}

/** Appearance from a table of fashion ids, with the first kung-fu type. */
export function CreateShowByCfg(
  id: number,
  fashions: readonly number[],
  level: number,
  name: number,
  attrs?: Attributes | null,
): ShowInfo {
  // Keyed by fashion type: of two ids with the same type the later one wins, and ids without a
  // config row are skipped.
  const fashionMap: Record<number, number> = {};
  for (const fashion of fashions) {
    const row = GameModules.Config.FashionConfig?.[fashion];
    if (row) fashionMap[row.type] = fashion;
  }
  return {
    ...CreateEmptyShowInfo(1, 0),
    dbid: String(id),
    name: text(name),
    level,
    stage: GameModules.RoleModel.getStageByLevel(level),
    power: attrs ? GameUtil.calPowerByAttr(attrs) : 0,
    fashionMap,
  };
}

/**
 * Typed as null so that callers can log and return in one expression.
 */
const missing = (id: number): null => {
  console.log(`配置表没有该机器人的配置 ${id}`);
  return null;
};

/** Creates the function for the robots of a table. `servers` is the table with the names of their servers. */
const robotOf =
  (table: keyof RobotTables, servers?: 'TopCombatConfig' | 'TopArenaBaseConfig') =>
  (id: number): ShowInfo | null => {
    // The table is read at call time; robotOf itself stores just its name, so the constants below
    // can be created before the config is loaded.
    const row = GameModules.Config[table]?.[id];
    if (!row) return missing(id);
    const info = CreateShowByCfg(id, row.robotShow, row.robotLv, row.name, row.robotAttrs);
    const names = (servers && GameModules.Config[servers]?.robotSever) ?? [];
    // The remainder gives a robot the same server name on each call while the list is unchanged:
    // with 3 names, id 7 takes index 1. With an empty list the name stays empty.
    if (names.length) info.serverName = text(names[id % names.length]);
    info.petId = row.fightPet?.[0] ?? 0;
    return info;
  };

export const CreateTopCombatRobotShowInfo = robotOf('TopCombatRobotConfig', 'TopCombatConfig');
export const CreateTopArenaRobotShowInfo = robotOf('TopArenaRobotConfig', 'TopArenaBaseConfig');
export const CreateRobotShowInfo = robotOf('ArenaRobotConfig');
export const CreateCrossArenaRobotShowInfo = robotOf('CrossArenaRobotConfig');
export const CreateGuildRobotShowInfo = robotOf('GuildRobotConfig');
export const CreateDungeonRobotShowInfo = robotOf('DungeonSinRobotConfig');
/** Defenders of the temple arena use the same table. */
export const CreateTempleRobotShowInfo = CreateRobotShowInfo;
export const CreateTempleLeiZhuRobotShowInfo = CreateRobotShowInfo;

const HEAD = 102;

/** Robot with its appearance and strength in two tables. */
export function CreateCommonRobotShowInfo(id: number, appearance: number): ShowInfo | null {
  const look = GameModules.Config.RobotAppearanceConfig?.[appearance];
  const strength = GameModules.Config.RobotAttrsConfig?.[id];
  // Reports the id that failed: the appearance if its row is missing, otherwise the robot id.
  if (!look || !strength) return missing(look ? id : appearance);
  const info = CreateShowByCfg(id, look.robotShow, strength.robotLv, look.name, strength.robotAttrs);
  // Must follow CreateShowByCfg, because it replaces any piece that robotShow put under the same
  // key.
  info.fashionMap![HEAD] = look.robotHead;
  return {
    ...info,
    petId: strength.fightPet?.[0] ?? 0,
    kungfuId: look.job,
    subJob: look.subJob,
    playerInfo: {},
  };
}
