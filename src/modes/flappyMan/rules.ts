import { type RowIn, records, type Tables } from '../../core/config/rows';
import type { PassRecord } from './messages';
import type { Pipe } from './tables';

/** Position of the first pipes and props in px, which is beyond the first screen. */
export const PIPE_OFFSET_X = 1080;
/** Highest and lowest position of moving pipes. */
const [HIGH, LOW] = [300, 1000];

export const levelOf = (tables: Tables, level: number): RowIn<'FlappyManLevelConfig'> =>
  tables.FlappyManLevelConfig![level]!;

export const pieceOf = (tables: Tables, level: number): RowIn<'FlappyManPieceConfig'> =>
  tables.FlappyManPieceConfig![levelOf(tables, level).specialPiece[0]]!;

/** Returns the next level. After the last one, the game goes back by `forwardLevel` levels. */
export function levelAfter(tables: Tables, level: number): number {
  const isLast = level >= records(tables.FlappyManLevelConfig).length;
  return isLast ? level - tables.FlappyManBaseConfig!.forwardLevel : level + 1;
}

/** Calculates the points for a piece. Pipes that were hit give none. */
export function pointsOf(
  tables: Tables,
  level: number,
  passed: readonly PassRecord[],
  items: Readonly<Record<number, number>>,
): number {
  const { pipeScore, propScore } = levelOf(tables, level);
  const { piece } = pieceOf(tables, level);
  let points = 0;
  for (const { type, index, y } of passed) if (!type && y) points += pipeScore[piece[index].type];
  for (const [type, count] of Object.entries(items)) points += count * propScore[Number(type)];
  return points;
}

/** Returns the height of a moving pipe. It depends only on the rider's distance, so it is the same in every flight. */
export function movedPipeY({ x, y }: Pipe, riderX: number, speed: number, pipeSpeed: number): number {
  const seconds = (x + PIPE_OFFSET_X - riderX) / speed;
  const at = y - (seconds % ((2 * (LOW - HIGH)) / pipeSpeed)) * pipeSpeed;
  const below = at < HIGH ? 2 * HIGH - at : at;
  return below > LOW ? 2 * LOW - below : below;
}
