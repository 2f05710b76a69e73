import { slots } from '../../content/main/equipment';
import type { Context } from '../core/Context';
import { wornBy } from '../equip';
import { type Equip, makePiece, pick } from '../equip/pieces';
import type { Stack } from '../items/counts';

/** Probability that a box contains something besides equipment. */
const LUCK = 0.04;
/** Probability that a boss drops the promised quality. */
const PROMISE = 0.6;
const BOSS_PIECES = 5;

const boxOf = ({ row, player }: Context) => row('BoxConfig', player.box.level)!;

/** An empty equipment slot of a beginner, which boxes fill first. */
function missingSlot({ player, random }: Context, found: readonly Equip[]): number | undefined {
  const has = new Set(
    [...wornBy(player), ...player.equip.open, ...player.box.unclaimed, ...found].map(({ type }) => type),
  );
  const missing = slots.map((_, i) => i + 1).filter((slot) => !has.has(slot));
  return missing[Math.floor(random() * missing.length)];
}

function fill(context: Context, count: number, qualityOf: (i: number) => number): Equip[] {
  const { player, random } = context;
  const found: Equip[] = [];
  for (let i = 0; i < count; i++)
    found.push(makePiece(random, ++player.box.uid, player.level, qualityOf(i), missingSlot(context, found)));
  return found;
}

const common = (context: Context) => () => 1 + pick(boxOf(context).equipQualityWeight, context.random);

/** Equipment from this number of boxes. */
export const equipsIn = (context: Context, boxes: number): Equip[] => fill(context, boxes, common(context));

/** Equipment dropped by a boss. The first piece can have the promised quality. */
export function equipsOfBoss(context: Context): Equip[] {
  const quality = common(context);
  const isKept = context.random() < PROMISE;
  return fill(context, BOSS_PIECES, (i) => (i === 0 && isKept ? boxOf(context).mapBossDropQuality : quality()));
}

/** Items that some boxes contain besides equipment. */
export function findsIn({ row, player, random }: Context, boxes: number): Stack[] {
  const known = Array.from({ length: player.box.level }, (_, i) => row('BoxConfig', i + 1)?.itemShow ?? []).flat();
  const lucky = Array.from({ length: boxes }, () => random() < LUCK).filter(Boolean);
  return known.length ? lucky.map(() => ({ id: known[Math.floor(random() * known.length)], count: 1 })) : [];
}
