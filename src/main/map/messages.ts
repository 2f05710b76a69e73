/*
 * Adds the map's requests and pushes to the protocol's interfaces by declaration merging, so the
 * compiler ties each message name to its fields. Nothing here exists at run time. The shapes are
 * combined from small ones: OnMap names the map, Who adds the player, and Way holds a destination
 * with its nodes.
 */
import type { MapPlayer } from '../../battle/map/roles';
import type { XY } from '../../core/random/MathUtils';

interface OnMap {
  mapId: number;
}
export interface Who extends OnMap {
  id: string;
}
export interface Entry extends OnMap, XY {
  selfInfo: MapPlayer;
  players: MapPlayer[];
}
interface Way {
  dest: XY;
  nodes: XY[];
}

declare module '../../net/protocol/messages' {
  interface Requests {
    enterMap(fields: OnMap): object;
    leaveMap(fields: OnMap): object;
    /** Type 1: automatic movement, not started by a tap. */
    mapMove(fields: OnMap & XY & { type: number }): object;
    /** The turning points of a path. */
    mapRoadPath(fields: OnMap & Way & { pos: XY }): object;
    mapFly(fields: XY): object;
    mapEmoji(fields: Who & { index: number }): object;
  }
  interface Pushes {
    mapEntered: Entry;
    mapPlayerEnters: OnMap & { mapPlayer: MapPlayer };
    mapPlayerLeaves: Who;
    mapPlayerMoves: Who & XY & { type: number };
    mapPlayerRoadPath: Who & Way & { pos: XY };
    mapPlayerFlies: Who & XY & Way;
    mapPlayerEmoji: Who & { index: number };
    /**
     * Fields of MapPlayer may be missing here, and a missing one says nothing about its value.
     */
    mapPlayerUpdate: Who & Partial<MapPlayer>;
    mapPlayerStatus: Who & { status: number };
    mapPlayerHangUp: Who & { pos: XY; status: number };
    mapPlayerHidden: Who;
    mapPlayerKills: Who & { value: number };
    mapPlayerSpeed: Who & { speedUp: number };
  }
}
