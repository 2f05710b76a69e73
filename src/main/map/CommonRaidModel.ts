import { GameMap } from '../../battle/map/GameMap';
import type { MapPlayer, MapRaid } from '../../battle/map/MapRaid';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { PushId, RequestId } from '../../net/protocol/messages';
import type { MainPanel } from '../panel';

interface Entry {
  mapId: number;
  x: number;
  y: number;
  selfInfo: MapPlayer;
  players: MapPlayer[];
}

interface Step {
  mapId: number;
  id: string;
  x: number;
  y: number;
}

const IDLE_MAP = 1;

/** Tells the server where the player goes, and the map where the others are. */
export class CommonRaidModel extends BaseSystem {
  private raid: MapRaid | undefined;

  constructor() {
    super();
    this.regNetMsg(PushId.mapEntered, this.onEnter);
    this.regNetMsg(PushId.mapPlayerEnters, ({ mapId, mapPlayer }: { mapId: number; mapPlayer: MapPlayer }) =>
      this.raidOf(mapId)?.CreateRole(mapPlayer)?.appear(),
    );
    this.regNetMsg(PushId.mapPlayerEmoji, ({ mapId, id, index }: { mapId: number; id: string; index: number }) =>
      this.raidOf(mapId)?.ShowEmoji(id, index),
    );
    this.regNetMsg(PushId.mapPlayerLeaves, this.onLeave);
    this.regNetMsg(PushId.mapPlayerMoves, ({ mapId, id, x, y }: Step) => this.raidOf(mapId)?.OtherMoveTo(id, x, y));
    MessageCenter.ins().addListener(MessageDef.BOX_LEVEL_UPDATE, this.mapChange, this);
  }

  private raidOf(mapId: number): MapRaid | undefined {
    return this.raid?.mMapId === mapId ? this.raid : undefined;
  }

  GetRaid(): MapRaid | undefined {
    return this.raid;
  }

  override OnSocketClose(): void {
    this.raid = undefined;
  }

  private onEnter({ mapId, x, y, selfInfo, players }: Entry): void {
    const maps = (GameModules.Config as { MapConfig?: Record<number, { type: number }> }).MapConfig;
    const fbType = maps?.[mapId]?.type ?? IDLE_MAP;
    this.raid = GameModules.RaidMgr.EnterNewMapRaid({ fubenID: mapId, mapX: x, mapY: y, fbType }) as unknown as MapRaid;
    this.raid.CreateMyRole({ ...selfInfo, x, y });
    this.raid.getMainRole()?.appear();
    for (const player of players) this.raid.CreateRole(player);
    MessageCenter.ins().dispatch('MAINPANEL_MAP_UPDATE');
  }

  private onLeave({ mapId, id }: Step): void {
    if (id === GameModules.ActorModel.actorID) this.EnterNormapMap();
    else this.raidOf(mapId)?.RemoveEntity(id);
  }

  /** Goes to the idle map of the player's box level, inside the main screen. */
  EnterNormapMap(): void {
    const panel = registry.get('MainPanelHelper')?.getView() as MainPanel | undefined;
    if (!panel) return;
    GameMap.Init(panel.battleGroup);
    this.sendEnterCurIdleMap();
  }

  sendEnterCurIdleMap(): void {
    const boxes = (GameModules.Config as { BoxConfig?: Record<number, { mapId: number }> }).BoxConfig ?? {};
    const row = boxes[GameModules.BoxLayerModel.getBoxLevel()] ?? boxes[1];
    this.Rpc(RequestId.enterMap, { mapId: row.mapId });
  }

  mapChange(): void {
    if (this.raid?.mFbType !== IDLE_MAP) return;
    this.sendMapLeave();
    this.EnterNormapMap();
  }

  sendMapLeave(): void {
    if (this.raid) this.Rpc(RequestId.leaveMap, { mapId: this.raid.mMapId });
  }

  SendMapEmoji(index: number): void {
    if (this.raid) this.Rpc(RequestId.mapEmoji, { mapId: this.raid.mMapId, id: GameModules.ActorModel.actorID, index });
  }

  _MapMove(mapId: number, x: number, y: number, type = 0): void {
    this.Rpc(RequestId.mapMove, { mapId, x, y, type });
  }
}
