import type { Tables } from '../../core/config/rows';
import type { XY } from '../../core/random/MathUtils';
import type { PassRecord } from './messages';
import { pieceOf } from './rules';

/** A finished piece that the server has not accepted yet. */
export interface PieceResult {
  health: number;
  piece: number;
  score: number;
  pipeOrSpecialPropCollect: PassRecord[];
  propCollect: Record<number, number>;
  revive: number[];
}

const bird = {
  isDead: false,
  health: 1,
  mountId: 1,
  isUltimate: false,
  isMagnet: false,
  beBigger: false,
  beBlurry: false,
  isHurt: false,
  /** Remaining distance in px of each effect. */
  ultimateDis: 0,
  magnetDis: 0,
  beBiggerDis: 0,
  beBlurryDis: 0,
  hurtDis: 0,
  magnetRadius: 0,
  beBiggerMultiple: 1,
};

export const START: Readonly<XY> = { x: 240, y: 360 };

/** Initial state of a level. */
const freshLevel = () => ({
  /** True until the tap mount has made its first jump. */
  isBegin: true,
  birdPos: { ...START } as XY,
  birdRotate: 0,
  birdScale: 1,
  brokenDownPipeIndex: [] as number[],
  brokenUpPipeIndex: [] as number[],
  /** Indices of the pipes that were passed or hit. */
  arrivedPipeIndex: [] as number[],
  pipeOrSpecialPropCollect: [] as PassRecord[],
  propCollect: {} as Record<number, number>,
  revive: [] as number[],
  /** Offset of the camera in px. */
  mainGrPosHCenter: 0,
  piece: 0,
});

const collectionsOf = (tables: Tables, level: number) =>
  pieceOf(tables, level).prop.map((_, index) => ({ index, beCollected: false }));

/** Creates the data of a new game, which are also saved on the device. */
export const newGame = (tables: Tables, sequenceId: number, mountId = bird.mountId) => ({
  ...freshLevel(),
  bird: { ...bird, health: tables.FlappyManBaseConfig!.initialHealth, mountId },
  collections: collectionsOf(tables, 1),
  totalRevive: 0,
  /** Time played since the last save, in ms. */
  prevSaveTime: 0,
  /** Position of the pipe that took the last health; −1 while the rider is alive. */
  isDeadPipeX: -1,
  level: 1,
  /** Number of levels started in this game, including repeated ones. */
  totalLevel: 1,
  score: 0,
  sequenceId,
  /** True once the game has ended or the player has ended it. What remains is to send the last pieces and the result. */
  isOver: false,
  lastProgress: [] as PieceResult[],
});

export type FlappyManGameData = ReturnType<typeof newGame>;

export function beginLevel(tables: Tables, data: FlappyManGameData): void {
  Object.assign(data, freshLevel(), { collections: collectionsOf(tables, data.level) });
  const { health, mountId } = data.bird;
  Object.assign(data.bird, bird, { health, mountId });
}

/** Fills missing fields of a saved game with their defaults. */
export function completed(tables: Tables, saved: Partial<FlappyManGameData>): FlappyManGameData {
  const data = newGame(tables, saved.sequenceId ?? 0);
  return { ...data, ...saved, bird: { ...bird, ...saved.bird } };
}
