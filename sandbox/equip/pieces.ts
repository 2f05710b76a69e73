/*
 * Turns a level, a quality and random draws into a piece with scaled attributes. roll reads the
 * quality weights of the player's box, lets pick choose an index from them and hands that index
 * plus one to makePiece as the quality. Callers that already know the quality and slot can use
 * makePiece directly.
 */
import { equipId, slots, stages } from '../../content/main/equipment';
import type { Context } from '../core/Context';

/** One piece of equipment. */
export interface Equip {
  uid: number;
  id: number;
  type: number;
  quailty: number;
  lv: number;
  attrs: Record<number, number>;
}

/** Rates used in fights and the resistances against them, in 1/10000. */
const CHANCES = [101, 102, 103, 104, 105, 106];
const GUARDS = [151, 152, 153, 154, 155, 156];
const CHANCE_FROM = 3;
const GUARD_FROM = 5;

/**
 * Walks down from a random point in the total weight: weights [1, 3] and a draw of 0.5 start at 2,
 * leave 1, then -2, so the index is 1.
 */
export function pick(weights: readonly number[], random: () => number): number {
  let left = random() * weights.reduce((sum, weight) => sum + weight, 0);
  const found = weights.findIndex((weight) => {
    left -= weight;
    return left < 0;
  });
  // Empty or all-zero weights find nothing, so -1 becomes index 0.
  return Math.max(0, found);
}

/** Creates equipment for a level. Its values depend on quality and chance. */
export function makePiece(random: () => number, uid: number, lv: number, quality: number, slot?: number): Equip {
  const type = slot ?? 1 + Math.floor(random() * slots.length);
  // Levels 0 to 9 give stage 1 and level 60 gives stage 7, unless stages has fewer.
  const stage = Math.min(stages.length, 1 + Math.floor(lv / 10));
  const worth = (4 + lv * 2) * (1 + quality * 0.35) * (0.85 + random() * 0.3);
  const attrs: Record<number, number> = {
    1: Math.round(worth * 5),
    2: Math.round(worth * (type === 1 ? 1.8 : 0.8)),
    3: Math.round(worth * 0.5),
    4: Math.round(worth * 0.2),
  };
  const rate = () => Math.round((quality * 30 + lv * 2) * (0.6 + random() * 0.8));
  const oneOf = (ids: readonly number[]) => ids[Math.floor(random() * ids.length)];
  if (quality >= CHANCE_FROM) attrs[oneOf(CHANCES)] = rate();
  if (quality >= GUARD_FROM) attrs[oneOf(GUARDS)] = rate();
  return { uid, id: equipId(stage, type, quality), type, quailty: quality, lv, attrs };
}

/** Creates new equipment for the player. Better boxes give better ones. */
export function roll({ player, row, random }: Context): Equip {
  const weights = row('BoxConfig', player.box.level)?.equipQualityWeight ?? [1];
  return makePiece(random, ++player.box.uid, player.level, 1 + pick(weights, random));
}
