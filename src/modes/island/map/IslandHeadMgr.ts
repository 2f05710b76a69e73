/*
 * Turns island messages into heads on the map, with at most one head for each player id. The
 * listeners are registered in init, but those that can create heads wait until asynCreateHeads has
 * begun. That method shows the player himself first and then adds the known marches in slices,
 * while new messages are already handled directly. The player's own head is refreshed from the
 * model and stays after a march, whereas other heads are removed with it. After clear, init can be
 * called again.
 */
import { inSlices } from '../../../battle/map/tiles/inSlices';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import type { Events } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { IslandPlayerState, Relation } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import type { MovePlayer } from '../messages';
import { IslandHeadCell } from './IslandHeadCell';
import type { IslandMapScene } from './IslandMapScene';

/** Manages the heads on the island: of the player, and of all marching players. */
export class IslandHeadMgr {
  static readonly ASYNC_CREATE_COUNT_PER_FRAME = 50;
  private _scene: IslandMapScene | null = null;
  private readonly _headCells = new Map<string, IslandHeadCell>();
  /**
   * Set when the creation of heads begins and reset by clear. Until then, messages about marches
   * create nothing, because asynCreateHeads reads them from the model later.
   */
  private isMade = false;

  init(scene: IslandMapScene): void {
    this._scene = scene;
    const bus = MessageCenter.ins();
    const Def = IslandMessageDef;
    bus.addListener(Def.ADD_MOVE_PLAYER, (player) => this.isMade && this.march(player), this);
    bus.addListener(Def.UPDATE_PLAYER_MOVE_INFO, this.onMoveInfoUpdate, this);
    bus.addListener(Def.REMOVE_MOVE_PLAYERS, this.onRemove, this);
    // The player was defeated or has returned to his camp.
    for (const event of [Def.MYSELF_ARRIVE_BUILDING, Def.ISLAND_INFO_UPDATE, Def.LOSE_MYSELF_CAMP])
      bus.addListener(event, () => this.isMade && this.showSelf(), this);
    bus.addListener(Def.MYSELF_TROOPS_UPDATE, () => this.self?.setTroops(GameModules.IslandModel.troops), this);
  }

  clear(): void {
    MessageCenter.ins().removeAll(this);
    for (const id of [...this._headCells.keys()]) this.remove(id);
    this.isMade = false;
    this._scene = null;
  }

  private get self(): IslandHeadCell | undefined {
    return this._headCells.get(GameModules.ActorModel.actorID);
  }

  async asynCreateHeads(): Promise<void> {
    const scene = this._scene;
    if (!scene) return;
    // Set before the first slice, so that a march announced between two slices is shown at once.
    this.isMade = true;
    this.showSelf();
    const war = GameModules.IslandSceneModel;
    const slices = { count: IslandHeadMgr.ASYNC_CREATE_COUNT_PER_FRAME, pause: 33, owner: scene };
    // Only the ids are fixed at the start; the player is looked up again when his turn comes.
    await inSlices(Object.keys(war.movePlayers), slices, (id) => {
      // The player may have arrived or sped up since the first slice.
      const player = war.movePlayers[id];
      // A head that exists by now came from a message or from showSelf and is kept.
      if (player && !this.getHead(id)) this.march(player);
    });
  }

  getHead = (playerId: string): IslandHeadCell | undefined => this._headCells.get(playerId);

  addHead(player: ConstructorParameters<typeof IslandHeadCell>[0]): IslandHeadCell | undefined {
    const scene = this._scene;
    if (!scene) return undefined;
    // Without this, an earlier head of the same player would stay on the map with nothing left to
    // refer to it.
    this.remove(player.dbid);
    const head = new IslandHeadCell(player);
    const { selfRouteGroup, friendRouteGroup, enemyRouteGroup, headGroup, selfHeadGroup } = scene;
    const isSelf = head.relation === Relation.Myself;
    // Every relation other than Friend falls to the enemy group here; the player himself is sorted
    // out in the next line.
    const friends = head.relation === Relation.Friend ? friendRouteGroup : enemyRouteGroup;
    (isSelf ? selfRouteGroup : friends).addChild(head.routeLine);
    (isSelf ? selfHeadGroup : headGroup).addChild(head);
    // Uses alpha, because the head switches the visibility of its team itself whenever a march
    // starts or stops.
    head.team.alpha = scene.isHideTeam ? 0 : 1;
    this._headCells.set(player.dbid, head);
    return head;
  }

  /** Shows the player's own head at his building or on the march. */
  private showSelf(): void {
    const model = GameModules.IslandModel;
    const { playerInfo } = GameModules.PlayerInfoModel;
    const dbid = GameModules.ActorModel.actorID;
    if (model.state === IslandPlayerState.LoseCamp || !playerInfo) {
      this.remove(dbid);
      return;
    }
    const { name, avatar } = playerInfo;
    // The camp may be another one in the next war.
    const known = this.self?.player.camp === model.camp ? this.self : undefined;
    // A head keeps the player data and relation it was created with, so another camp needs a new
    // head. addHead removes the old one.
    const head = known ?? this.addHead({ dbid, name, avatar, camp: model.camp });
    if (!head) return;
    head.showCamp();
    head.setTroops(model.troops);
    if (model.state === IslandPlayerState.Move) head.tryMove(model.moveInfo);
    else {
      // The glide must end before the head is placed, or the next onUpdate would move it back onto
      // the route.
      head.stopMove();
      head.setPosByPlayerInfo(model);
    }
  }

  private march(player: MovePlayer): void {
    // Called for new and for known players: an existing head continues from its place instead of
    // being replaced.
    const head = this.getHead(player.dbid) ?? this.addHead(player);
    head?.setTroops(player.troops);
    head?.tryMove(player.moveInfo);
  }

  private onMoveInfoUpdate({ playerId, newInfo, troops }: Events['ISLAND_UPDATE_PLAYER_MOVE_INFO'][0]): void {
    const head = this.getHead(playerId);
    // A missing or zero number leaves the shown troops unchanged. A player without a head is
    // ignored.
    if (troops) head?.setTroops(troops);
    head?.tryMove(newInfo);
  }

  /** Removes heads at the end of a march. The player's own head remains at the building. */
  private onRemove(ids: string[], campLost?: 1): void {
    // For the player's own id and one other, only the other head goes, unless campLost is set;
    // then both do.
    for (const id of ids) if (campLost || id !== GameModules.ActorModel.actorID) this.remove(id);
  }

  private remove(id: string): void {
    // An unknown id has no effect, so callers need not check first.
    this._headCells.get(id)?.destory();
    this._headCells.delete(id);
  }

  setHideTeam(isHidden: boolean): void {
    for (const { team } of this._headCells.values()) team.alpha = isHidden ? 0 : 1;
  }

  onUpdate(): void {
    for (const head of this._headCells.values()) head.onUpdate();
  }
}
