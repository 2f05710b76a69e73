import { EntityType } from '../../battle/entity/BattleEntityData';
import { GameMap } from '../../battle/map/GameMap';
import { MapRaid } from '../../battle/map/MapRaid';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { Creep } from './Creep';

interface MonsterRow {
  monsterName: number;
  monsterShow: string;
}

const TAP_RANGE = 60;

/** The home ground: creatures to fight, and other players who pass by. */
export class IdleMapRaid extends MapRaid {
  private readonly creeps = new Map<string, Creep>();

  override Init(): void {
    const monsters = (GameModules.Config as { MonsterConfig?: Record<number, MonsterRow> }).MonsterConfig ?? {};
    for (const [i, { id, x, y }] of GameMap.animBorns.entries()) {
      const row = monsters[id];
      if (!row) {
        console.log('create monster failure => ', id);
        continue;
      }
      const handle = String(i);
      const entityName = Util.ConvertLanguageToText(row.monsterName);
      const entity = this.addFigure({
        handle,
        type: EntityType.Creeps,
        id,
        x,
        y,
        figure: row.monsterShow,
        entityName,
        scale: 0.8,
      });
      this.creeps.set(
        handle,
        new Creep(entity, this.cTeam.get(handle)!, { x, y }, () => this.getCanAttackMonsterCount()),
      );
    }
  }

  override OnEnter(): void {
    super.OnEnter();
    GameModules.BoxLayerModel.changeState(3);
  }

  getCanAttackMonsterCount(): number {
    return [...this.creeps.values()].filter(({ alive }) => alive).length;
  }

  GetEnitytFSM(handle: string): Creep | undefined {
    return this.creeps.get(handle);
  }

  /** The living creature next to the player's figure. */
  findNearestEnemy(): string | undefined {
    const role = this.getMainRole();
    if (!role) return undefined;
    const distance = ({ entity }: Creep) => Math.hypot(entity.x - role.x, entity.y - role.y);
    const [nearest] = [...this.creeps.values()].filter(({ alive }) => alive).sort((a, b) => distance(a) - distance(b));
    return nearest?.entity.GetHandle();
  }

  /** A tap on a creature fights it, any other walks there. */
  override OnMapClick(x: number, y: number): boolean {
    const loop = GameModules.BoxLayerModel;
    const hit = [...this.creeps.values()]
      .filter(({ alive, entity }) => alive && Math.hypot(entity.x - x, entity.y - 50 - y) < TAP_RANGE)
      .sort((a, b) => b.entity.y - a.entity.y)[0];
    if (hit && loop.isInState(3)) {
      loop.chooseTarget(hit.entity.GetHandle());
      MessageCenter.ins().dispatch('ON_CLICK_OPEN_BOX');
      return true;
    }
    if (loop.isInState(5)) return false;
    loop.stopByHand();
    this.GetMyTeam()?.MoveTo(x, y);
    GameModules.CommonRaidModel._MapMove(this.mMapId, x, y, 1);
    return true;
  }

  protected override Update(elapsed: number): void {
    for (const creep of this.creeps.values()) creep.Update(elapsed);
    super.Update(elapsed);
  }

  override OnExit(): void {
    this.creeps.clear();
    super.OnExit();
  }
}
