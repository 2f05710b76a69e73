import type { Rows } from '../../core/config/rows';

export interface Pipe {
  /** 0: fixed, 1: moves up and down. */
  type: number;
  x: number;
  /** Centre of the gap. */
  y: number;
  /** Height of the gap. */
  dis: number;
}
export interface Prop {
  type: number;
  x: number;
  y: number;
}
export type Size = [width: number, height: number];

export interface FlappyManMountRow {
  id: number;
  name: number;
  controlDec: number;
  /** 1: tap, 2: press, 3: drag. */
  control: number;
  speedMultiple: number;
  /** Jump speed or acceleration, and gravity. */
  attrs: [up: number, gravity: number];
  collider: [rider: Size, mount: Size];
  appearance: number;
  /** Best score required to unlock the mount. */
  unlock: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'modes/flappyMan': {
      FlappyManBaseConfig: {
        /** Horizontal speed in px/s. */
        baseSpeed: number;
        initialHealth: number;
        maxHealth: number;
        /** Distance in px without damage after a hit, and after a revival. */
        hurtNBDis: number;
        respawnNBDis: number;
        /** Remaining distance in px of an effect at which the rider starts to flash. */
        flashDis: number;
        /** Distance in px between the last pipe and the end of the piece. */
        endDis: number;
        /** Maximum number of revivals per game. */
        adsTime: number;
        countDown: number;
        /** Number of levels by which the game goes back after the last one. */
        forwardLevel: number;
      };
      FlappyManLevelConfig: Rows<{
        specialPiece: number[];
        pipeScore: Record<number, number>;
        propScore: Record<number, number>;
        /** Vertical speed of moving pipes in px/s. */
        pipeSpeed: number;
        styleID: number;
      }>;
      FlappyManPieceConfig: Rows<{ piece: Pipe[]; prop: Prop[] }>;
      /** Kind of effect → its parameters. */
      FlappyManPropConfig: Rows<{ res: string; effect: Record<number, number[]> }>;
      FlappyManMountConfig: Rows<FlappyManMountRow>;
    };
  }
}
