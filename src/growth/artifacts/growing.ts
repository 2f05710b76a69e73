import type { Stack } from '../../ui/rows';
import { type Cover, cover } from '../../ui/values/costs';
import {
  type Artifact,
  type ArtifactTables,
  type ArtifactType,
  elementFits,
  fitGroupOf,
  type QuenchRow,
  qualityOf,
  skillFits,
  starsOf,
  type UpgradeRow,
} from './rules';

/** Upgrades of artifacts: levels, forging, quenching and refunds. */

/** Minimum quality for a confirmation before dismantling, and for a refund of forging costs. */
export const PRECIOUS = 7;

// ---- levels

const upgradeRows = (tables: ArtifactTables, artifact: { id: number }) =>
  tables.ArtifactConsumeConfig?.[qualityOf(tables, artifact)];

export const upgradeRow = (tables: ArtifactTables, artifact: Pick<Artifact, 'id' | 'attr'>): UpgradeRow | undefined =>
  upgradeRows(tables, artifact)?.[artifact.attr.level];

/** Maximum level for the quality. Quenching raises it. */
export function levelMax(tables: ArtifactTables, artifact: Pick<Artifact, 'id' | 'quenchLv'>): number {
  const levels = Object.keys(upgradeRows(tables, artifact) ?? {}).map(Number);
  const most = Math.max(0, ...levels);
  const canBeQuenched = qualityOf(tables, artifact) >= (tables.ArtifactBaseConfig?.quenchQuality ?? 99);
  const cap = canBeQuenched ? tables.ArtifactQuenchConfig?.[artifact.quenchLv]?.levelmax : undefined;
  return Math.min(most, cap ?? most);
}

export const isFullyGrown = (tables: ArtifactTables, artifact: Artifact): boolean =>
  artifact.attr.level >= levelMax(tables, artifact);

/** Costs of the next level: for an attempt, or for guaranteed success. Undefined at the highest level. */
export function upgradeCost(tables: ArtifactTables, artifact: Artifact, isSure: boolean): Stack[] | undefined {
  if (isFullyGrown(tables, artifact)) return undefined;
  return upgradeRow(tables, artifact)?.[isSure ? 'totalConsumes' : 'consumes'];
}

export const isBreakthrough = ({ ArtifactBaseConfig }: ArtifactTables, level: number): boolean =>
  !!ArtifactBaseConfig?.eAttrLevelCond.includes(level);

// ---- forging

export const hasForgeLevel = ({ ArtifactBaseConfig }: ArtifactTables, { attr }: Artifact): boolean =>
  !!ArtifactBaseConfig && attr.level >= (ArtifactBaseConfig.forgeLevel ?? 0);

export const forgesLeft = ({ ArtifactBaseConfig }: ArtifactTables, { count }: Artifact): number =>
  Math.max(0, (ArtifactBaseConfig?.forgeCountMax ?? 0) - count);

/** Whether attempts and time are left. */
export const isForgeOpen = (tables: ArtifactTables, artifact: Artifact, now: number): boolean =>
  forgesLeft(tables, artifact) > 0 && (!artifact.forgeTime || artifact.forgeTime > now);

/** Whether the artifact can be forged from a certain level on. */
export const mayBeForged = (tables: ArtifactTables, artifact: Artifact, now: number): boolean =>
  fitGroupOf(tables, artifact) > 0 && isForgeOpen(tables, artifact, now);

export const canForge = (tables: ArtifactTables, artifact: Artifact, now: number): boolean =>
  hasForgeLevel(tables, artifact) && mayBeForged(tables, artifact, now);

export const forgeCost = (tables: ArtifactTables, artifact: Artifact): Stack | undefined =>
  tables.ArtifactBaseConfig?.forgeConsume[qualityOf(tables, artifact)]?.[artifact.count];

/** The chances in percent of another star and of the matching skill. The first forging always gives a star. */
export function forgeChances(tables: ArtifactTables, artifact: Artifact): { star: number; fit: number } {
  const { upRate = 0, fitRate = 0 } = tables.ArtifactForgeConfig?.[artifact.skillLv || 1] ?? {};
  const [, most] = starsOf(tables, qualityOf(tables, artifact));
  const star = artifact.skillLv ? (artifact.skillLv >= most ? 0 : upRate) : 100;
  return { star, fit: fitRate };
}

/** More luck at the forge, by stars, in ten-thousandths. */
export type ForgeLuck = Record<number, { starUp: number; fitUp: number }>;

/** Additional success rates in percent during an event. 0 % and 100 % stay unchanged. */
export function luckyExtras(
  tables: ArtifactTables,
  artifact: Artifact,
  luck: ForgeLuck,
): { star: number; fit: number } {
  const { star, fit } = forgeChances(tables, artifact);
  const { starUp = 0, fitUp = 0 } = luck[artifact.skillLv || 1] ?? {};
  const extra = (chance: number, up: number): number => (chance > 0 && chance < 100 ? up / 100 : 0);
  return { star: extra(star, starUp), fit: extra(fit, fitUp) };
}

// ---- quenching

/** Result of the next quenching; undefined at the maximum. */
export const nextQuench = ({ ArtifactQuenchConfig }: ArtifactTables, { quenchLv }: Artifact): QuenchRow | undefined =>
  ArtifactQuenchConfig?.[quenchLv + 1];

/** Requires the maximum level and complete forging. */
export const canQuench = (tables: ArtifactTables, artifact: Artifact): boolean =>
  qualityOf(tables, artifact) >= (tables.ArtifactBaseConfig?.quenchQuality ?? 99) &&
  artifact.skillGroup > 0 &&
  isFullyGrown(tables, artifact) &&
  !!nextQuench(tables, artifact);

/** Costs of a quenching after substitution of missing materials by pieces. */
export const quenchCost = (tables: ArtifactTables, artifact: Artifact, held: (id: number) => number): Cover =>
  cover(nextQuench(tables, artifact)?.consumes ?? [], held, tables.ArtifactBaseConfig?.quenchPieceCount);

/** All elements. */
export const elementsOf = ({ ArtifactBaseConfig }: ArtifactTables): number[] =>
  Object.keys(ArtifactBaseConfig?.quenchSelectQuality ?? {}).map(Number);

/** Skill groups available by quenching for a type of artifacts, optionally for one element. */
export const elementGroups = (
  { ArtifactElementSkillDescConfig }: ArtifactTables,
  type: ArtifactType,
  element = 0,
): number[] =>
  Object.values(ArtifactElementSkillDescConfig ?? {}).flatMap((row) =>
    row?.type === type && (!element || row.elementType === element) ? [row.id] : [],
  );

/** Whether the newly drawn element and the current one match the skill. */
export const compareElements = (tables: ArtifactTables, artifact: Artifact): { now: boolean; next: boolean } => ({
  now: elementFits(tables, artifact, artifact.quenchLv),
  next: !!artifact.refreshCache && elementFits(tables, artifact.refreshCache, artifact.quenchLv),
});

// ---- dismantling

/** Refund of an artifact. Can contain the same item several times. */
export function returnsOf(tables: ArtifactTables, artifact: Artifact): Stack[] {
  const forged = tables.ArtifactForgeConfig?.[artifact.skillGroup ? artifact.skillLv : 1];
  const ofForging = (skillFits(tables, artifact) ? forged?.fitReturns : forged?.unfitReturns) ?? [];
  return [
    ...(upgradeRow(tables, artifact)?.returns ?? []),
    ...(qualityOf(tables, artifact) >= PRECIOUS ? ofForging : []),
    ...(tables.ArtifactQuenchConfig?.[artifact.quenchLv]?.returns ?? []),
  ];
}
