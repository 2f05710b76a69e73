import { Act, type MapEntity } from '../entity/MapEntity';
import { GameMap } from './GameMap';

interface Place {
  x: number;
  y: number;
}

/** Moves one figure over the ground. */
export class MoveTeam {
  /** Pixels a second. */
  static readonly MOVE_SPEED = 210;
  private way: Place[] = [];
  private arrived: (() => void) | null = null;

  constructor(readonly entity: MapEntity) {}

  get moving(): boolean {
    return this.way.length > 0;
  }

  /** Where it still turns, in walking order. */
  get wayLeft(): Place[] {
    return [...this.way].reverse();
  }

  /** Walks around what is in the way, or straight ahead. False when there is no way. */
  MoveTo(x: number, y: number, arrived: (() => void) | null = null, direct = false): boolean {
    const { entity } = this;
    const turns = direct ? [] : GameMap.getPath(entity.x, entity.y, x, y).map((cell) => GameMap.CellToPos(cell));
    if (!direct && !turns.length && Math.hypot(x - entity.x, y - entity.y) > GameMap.grid.mapColPix) return false;
    // The last cell is left for the very place in it.
    const sameCell = turns.length > 0 && Math.hypot(x - turns[0].x, y - turns[0].y) < GameMap.grid.mapColPix;
    this.way = direct || sameCell || !turns.length ? [{ x, y }, ...turns.slice(1)] : turns;
    this.arrived = arrived;
    entity.play(Act.Move);
    return true;
  }

  /** True ends the walk as if it had arrived. */
  StopMove(finish = false): void {
    const { arrived } = this;
    this.way = [];
    this.arrived = null;
    this.entity.play(Act.Stand);
    if (finish) arrived?.();
  }

  Update(elapsed: number): void {
    const { entity } = this;
    let left = (MoveTeam.MOVE_SPEED * (entity.m_Info.mSpeedBuff ?? 1) * elapsed) / 1000;
    while (left > 0 && this.way.length) {
      const next = this.way.at(-1)!;
      const distance = Math.hypot(next.x - entity.x, next.y - entity.y);
      entity.LookPos(next.x);
      if (distance <= left) {
        entity.SetPos(next.x, next.y);
        left -= distance;
        this.way.pop();
        if (!this.way.length) this.StopMove(true);
      } else {
        const share = left / distance;
        entity.SetPos(entity.x + (next.x - entity.x) * share, entity.y + (next.y - entity.y) * share);
        left = 0;
      }
    }
    entity.alpha = GameMap.checkAlpha(entity.x, entity.y) ? 0.5 : 1;
  }
}
