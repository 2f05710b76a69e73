import { IslandPlayerState as State } from '../constants';
import { IslandUtil } from '../IslandUtil';
import type { BuildingDetail, IslandPerson, MovePlayer } from '../messages';
import type { War } from '../war/War';

/** An attacker or defender of a building. */
export interface QueueRow {
  /** Player id or monster id. It tells the list which row stays the same. */
  id: string | number;
  /** Undefined for monsters. */
  player?: IslandPerson & { level?: number; serverId?: number };
  /** 0 for players. */
  monsterId: number;
  hp: number;
  maxHp: number;
  camp: number;
  buildId: number;
  bInBattle: boolean;
  /** In the building, or marching to it. */
  state: State.InQueue | State.Move;
  /** A third camp is in the building and must be defeated first. */
  hasOther: boolean;
  /** Players defend the building and must be defeated before its monsters. */
  hasDefPlayer: boolean;
}

export interface Siege {
  detail: BuildingDetail;
  marching: readonly MovePlayer[];
  /** Maximum strength of a player, and of a monster in the building. */
  fullOf(player: IslandPerson): number;
  monsterHp: number;
}

const open = { hasOther: false, hasDefPlayer: false };

/** Players in the building, followed by those marching to it. */
function playersOf({ detail, marching, fullOf }: Siege, isWanted: (player: IslandPerson) => boolean): QueueRow[] {
  const { id: buildId, players, battleInfos } = detail;
  const rowOf = (player: IslandPerson, state: QueueRow['state']): QueueRow => ({
    ...open,
    id: player.dbid,
    player,
    monsterId: 0,
    hp: player.troops,
    maxHp: fullOf(player),
    camp: player.camp,
    buildId,
    bInBattle: IslandUtil.playerIsInBattle(player.dbid, battleInfos),
    state,
  });
  const present = Object.values(players).filter(isWanted);
  const listed = new Set(present.map(({ dbid }) => dbid));
  const coming = marching.filter(
    (player) => player.moveInfo?.toBuilding === buildId && !listed.has(player.dbid) && isWanted(player),
  );
  return [
    ...present.map((player) => rowOf(player, State.InQueue)),
    ...coming.map((player) => rowOf(player, State.Move)),
  ];
}

export const attackersOf = (siege: Siege): QueueRow[] => playersOf(siege, ({ camp }) => camp !== siege.detail.camp);

/** Players, followed by monsters. */
export function defendersOf(siege: Siege, ownCamp: number): QueueRow[] {
  const { id: buildId, camp, players, monsters, battleInfos } = siege.detail;
  const hasOther = Object.values(players).some((player) => ![ownCamp, camp].includes(player.camp));
  const defenders = playersOf(siege, (player) => player.camp === camp);
  const hasDefPlayer = defenders.some(({ state }) => state === State.InQueue);
  const guards = Object.entries(monsters).map(
    ([id, hp]): QueueRow => ({
      ...open,
      id: Number(id),
      monsterId: Number(id),
      hp,
      maxHp: siege.monsterHp,
      camp,
      buildId,
      bInBattle: IslandUtil.monsterIsInbattle(Number(id), battleInfos),
      state: State.InQueue,
    }),
  );
  return [...defenders, ...guards].map((row) => ({ ...row, hasOther, hasDefPlayer }));
}

/** Whether the player can attack this opponent now. */
export function canAttack(row: QueueRow, war: Pick<War, 'state' | 'building' | 'camp'>): boolean {
  if (war.state !== State.InQueue || war.building !== row.buildId || war.camp === row.camp) return false;
  if (row.state !== State.InQueue || row.bInBattle || row.hasOther) return false;
  return !row.monsterId || !row.hasDefPlayer;
}
