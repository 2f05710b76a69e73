/*
 * Turns players, visitors and workers into teams of one entity each, with the scale, animations
 * and figure that suit a home. Players start from pixel positions and the data of their
 * appearance, whereas visitors and workers start from a tile and share `addNpc`. The caller gets
 * the team back, puts its entity into a layer and later removes it by the same id that was used
 * here.
 */
import { type BattleEntityData, EntityType } from '../../../battle/entity/BattleEntityData';
import { GetEntityData } from '../../../battle/entity/figures';
import type { MapEntity } from '../../../battle/entity/MapEntity';
import { roleData } from '../../../battle/map/roles';
import { type TeamClass, TeamRaid } from '../../../battle/map/TeamRaid';
import { MoveTeam } from '../../../battle/map/teams/MoveTeam';
import { IsoCoordinateUtil, StaggeredCoordinate } from '../../../battle/map/tiles/IsoCoordinateUtil';
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { HomelandConst } from '../HomelandConst';
import type { HomePlayer } from '../messages';
import { HomelandNpcMoveTeam } from './HomelandNpcMoveTeam';
import { HomelandWorkerMoveTeam } from './HomelandWorkerMoveTeam';

const VISITORS = 7;
/** Scale of visitors and workers, which stand beside buildings. */
const NPC_SCALE = 0.62;
/** Scale of players, who fly above the home. */
const ROLE_SCALE = 0.5;
/** Scale of names, so that they can be read at the normal zoom. */
const NAME_SCALE = 1.2;

/** Animations of visitors and workers. */
export const HomelandNpcData: Pick<BattleEntityData, 'standClip' | 'moveClip'> = { standClip: 302, moveClip: 301 };

/**
 * Visitor kinds from 1 upwards repeat after 7 figures: kind 7 gives 1 + 6 % 7 = 7, and kind 8
 * gives 1 + 7 % 7 = 1. A negative kind is a worker.
 */
const figureOf = (kind: number): string =>
  kind < 0 ? 'sp_npc_homeland_worker' : `sp_npc_homeland_${1 + ((kind - 1) % VISITORS)}`;

/** Manages the characters in a home. `HomelandPlayerMgr` adds them to the layers of the scene. */
export class HomelandMapRaid extends TeamRaid {
  override readonly hasBushes = false;

  protected override place(_entity: MapEntity): void {}
  protected override updateView(): void {}

  CreateHomelandRole(player: HomePlayer, isSelf: boolean): MoveTeam | null {
    // This id is also the key for removing the team, so it must match the one that
    // `HomelandPlayerMgr` stores.
    const id = isSelf ? GameModules.ActorModel.actorID : player.dbid;
    const data: BattleEntityData = {
      ...roleData({ id, x: player.x, y: player.y, showInfo: player }, EntityType.IdleActor),
      nameColor: GameConst.SELF_ENTITY_NAME_COLOR,
      scale: ROLE_SCALE,
      nameScale: NAME_SCALE,
      mlevel: player.level,
      isPlaySoundEff: false,
      roleShowData: GameModules.HomelandModel.CreateHomelandShowData(player),
      followPetID: 0,
    };
    const team = this.AddTeam(id, [data], MoveTeam);
    const entity = team.GetMapEntity();
    entity?.addEnterMapEff();
    return team;
  }

  CreateNpcRole(key: number, kind: number, col: number, row: number): HomelandNpcMoveTeam | null {
    // The prefix keeps visitor keys apart from worker ids, which may be equal numbers. Removal
    // must build the same string.
    return this.addNpc(`npc${key}`, kind, col, row, HomelandNpcMoveTeam);
  }

  CreateWorkerRole(uid: number, kind: number, col: number, row: number): HomelandWorkerMoveTeam | null {
    return this.addNpc(`worker${uid}`, kind, col, row, HomelandWorkerMoveTeam);
  }

  private addNpc<Team extends MoveTeam>(
    handler: string,
    kind: number,
    col: number,
    row: number,
    type: TeamClass<Team>,
  ): Team {
    const { x, y } = IsoCoordinateUtil.staToPoint(new StaggeredCoordinate(col, row), HomelandConst.SHORT_DIAGONAL);
    // A worker has the kind -1, which becomes id 0 here, while `figureOf` below still needs the
    // negative value.
    const data = GetEntityData({ handler, type: EntityType.TempleNpc, id: Math.max(0, kind) });
    // The order of the spreads matters: the home's clips, position, figure and scale replace those
    // from `GetEntityData`.
    return this.AddTeam(
      handler,
      [{ ...data, ...HomelandNpcData, x, y, figure: figureOf(kind), scale: NPC_SCALE }],
      type,
    );
  }
}
