import type { Rows } from '../../core/config/rows';
import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import type { OwnRecord } from '../base/records';

export interface ArtifactAttribute {
  type: number;
  value: number;
}

export interface Element {
  /** 1 metal, 2 wood, 3 water, 4 fire, 5 earth; 0 none. */
  element: number;
  /** Skill that the element adds. It is active only if the artifact's own skill matches the element. */
  eSkillGroup: number;
}

/** An artifact of the player. Times are the server's, in ms. */
export interface Artifact extends OwnRecord, Element {
  id: number;
  attr: ArtifactAttribute & { level: number };
  extraAttrs: ArtifactAttribute[];
  /** Number of forgings. `forgeTime` is the end of the forging period, which starts with the first one. */
  count: number;
  forgeTime: number;
  forgeName: string;
  skillGroup: number;
  /** Stars. */
  skillLv: number;
  lock: number;
  quenchLv: number;
  /** Newly drawn element that awaits a decision. */
  refreshCache: Element | null;
  auctionLimit: number;
}

/** Type of artifacts: main one, and secondary one. */
export enum ArtifactType {
  Main = 1,
  Second = 2,
}
export const TYPES = [ArtifactType.Main, ArtifactType.Second];

/** Type → uid of the equipped artifact. */
export type Worn = Record<number, number>;

export interface ArtifactInfo {
  /** By type. */
  artifactMap: Record<number, Artifact[]>;
  equipMap: Worn;
}

export interface ArtifactRow {
  id: number;
  quality: number;
  type: ArtifactType;
  /** Main attributes and their increase per level. */
  initAttrs: { id: number; value: number; up: number }[];
  /** Pictures for its window and for the main screen. */
  picShow: string;
  iconShow: string;
  atkEffectid: number;
}

export interface UpgradeRow {
  /** Undefined at the last level. */
  consumes?: Stack[];
  /** Costs for guaranteed success. */
  totalConsumes?: Stack[];
  /** In percent. */
  rate: number;
  returns: Stack[];
}

export interface ForgeRow {
  level: number;
  /** Chances in percent of another star and of the matching skill. */
  upRate: number;
  fitRate: number;
  fitReturns: Stack[];
  unfitReturns: Stack[];
}

export interface QuenchRow {
  /** Range of artifact levels to which the attributes apply. */
  level: number;
  levelmax: number;
  attrs1: Attributes;
  addAttrs1: Attributes;
  attrs2: Attributes;
  addAttrs2: Attributes;
  consumes: Stack[];
  returns: Stack[];
}

export interface ArtifactBaseRow {
  /** Maximum number of artifacts. */
  capacity?: number;
  forgeCountMax: number;
  /** Minimum level for forging, and forging period in hours after the first one. */
  forgeLevel?: number;
  forgeHours: number;
  /** By quality, then by number of forgings. A count of 0 is free. */
  forgeConsume: Rows<Rows<Stack>>;
  /** Minimum and maximum number of stars by quality. */
  skillLvLimit: Rows<[least: number, most: number]>;
  /** Non-matching skills that forging can give, by type. */
  skillGourps: number[];
  eSkillGourps: number[];
  /** The levels that need a breakthrough. Each adds an additional attribute. */
  eAttrLevelCond: number[];
  /** Possible extra attributes by quality, with their increase per step. */
  extraAttrs: Rows<Attributes>;
  quenchQuality: number;
  quenchMatchAttrs: Attributes;
  /** Replacement for one missing material. */
  quenchPieceCount: Rows<Stack>;
  /** Element → item needed to select it. */
  quenchSelectQuality: Rows<{ id: number }>;
  resetConsume: Stack[];
  /** Bonuses during the forging event, by stars: for another star and for the matching skill. In 1/10000. */
  starBuff?: Rows<number>;
  fitBuff?: Rows<number>;
}

export interface ArtifactTables {
  AuctionBaseConfig?: TradeRow;
  /** Names of smiths who are no players. */
  AuctionRobotConfig?: Rows<{ name: number }>;
  ArtifactConfig?: Rows<ArtifactRow>;
  /** Possible initial stars with their weights. */
  SpecialArtifactConfig?: Rows<{ mainType: number; skillStar?: Record<string, number> }>;
  ArtifactBaseConfig?: ArtifactBaseRow;
  /** By quality, then by level. */
  ArtifactConsumeConfig?: Rows<Rows<UpgradeRow>>;
  /** By stars. */
  ArtifactForgeConfig?: Rows<ForgeRow>;
  /** By main attribute, then by quality, then by type. */
  ArtifactForgeSkillConfig?: Rows<Rows<Rows<{ skillGroupId?: number; attr: number[] }>>>;
  /** `value` is by stars. */
  ArtifactForgeAttrsConfig?: Rows<{ attrId: number; value: Rows<number> }>;
  /** By group, then by stars. */
  ArtifactSkillConfig?: Rows<Rows<{ skillIds: number[] }>>;
  ArtifactQuenchConfig?: Rows<QuenchRow>;
  /** By group, then by number of quenchings. */
  ArtifactElementSkillConfig?: Rows<Rows<{ elementType: number; skillId: number }>>;
  ArtifactElementSkillDescConfig?: Rows<{
    id: number;
    type: ArtifactType;
    elementType: number;
    desc: number;
    priority: number;
  }>;
}

/** Quality shown for quenched artifacts. */
const QUENCHED = 9;

export const rowOf = (tables: ArtifactTables, { id }: { id: number }): ArtifactRow | undefined =>
  tables.ArtifactConfig?.[id];
export const typeOf = (tables: ArtifactTables, artifact: { id: number }): ArtifactType =>
  rowOf(tables, artifact)?.type ?? ArtifactType.Main;
export const qualityOf = (tables: ArtifactTables, artifact: { id: number }): number =>
  rowOf(tables, artifact)?.quality ?? 1;
export const shownQuality = (tables: ArtifactTables, artifact: { id: number; quenchLv?: number }): number =>
  artifact.quenchLv ? QUENCHED : qualityOf(tables, artifact);

/** Type → its artifacts, in their original order. */
export const byType = (tables: ArtifactTables, artifacts: readonly Artifact[]): Record<number, Artifact[]> =>
  Object.fromEntries(TYPES.map((type) => [type, artifacts.filter((artifact) => typeOf(tables, artifact) === type)]));

/** Best first. */
export const inOrder = (tables: ArtifactTables, artifacts: readonly Artifact[]): Artifact[] =>
  [...artifacts].sort(
    (a, b) =>
      shownQuality(tables, b) - shownQuality(tables, a) ||
      b.attr.level - a.attr.level ||
      b.skillLv - a.skillLv ||
      a.uid - b.uid,
  );

/** Conditions for selling artifacts. */
export interface TradeRow {
  artifactTradeQuality: number[];
  artifactTradeStar: number[];
  artifactReclaimQuality: number[];
  artifactReclaimStar: number[];
  artifactReclaimLevel: number;
}

/** Whether an artifact can be sold to other players now. */
export const canBeTraded = (tables: ArtifactTables, artifact: Artifact, now: number): boolean => {
  const { artifactTradeQuality = [], artifactTradeStar = [] } = tables.AuctionBaseConfig ?? {};
  const isFree = !artifact.lock && artifact.auctionLimit <= now;
  return (
    isFree && artifactTradeQuality.includes(qualityOf(tables, artifact)) && artifactTradeStar.includes(artifact.skillLv)
  );
};

/** Whether the auction house buys the artifact. */
export const canBeReclaimed = (tables: ArtifactTables, artifact: Artifact): boolean => {
  const { AuctionBaseConfig: row } = tables;
  return (
    !!row &&
    !artifact.lock &&
    artifact.attr.level >= row.artifactReclaimLevel &&
    row.artifactReclaimQuality.includes(qualityOf(tables, artifact)) &&
    row.artifactReclaimStar.includes(artifact.skillLv)
  );
};

// ---- forged skill

type Kind = Pick<Artifact, 'id' | 'attr'>;

/** The matching skill of an artifact, with its attributes. */
export const fitOf = (tables: ArtifactTables, artifact: Kind) =>
  tables.ArtifactForgeSkillConfig?.[artifact.attr.type]?.[qualityOf(tables, artifact)]?.[typeOf(tables, artifact)];

export const fitGroupOf = (tables: ArtifactTables, artifact: Kind): number =>
  fitOf(tables, artifact)?.skillGroupId ?? 0;

export const skillFits = (tables: ArtifactTables, artifact: Kind & Pick<Artifact, 'skillGroup'>): boolean =>
  artifact.skillGroup > 0 && artifact.skillGroup === fitGroupOf(tables, artifact);

/** Minimum and maximum number of stars for a quality. */
export const starsOf = ({ ArtifactBaseConfig }: ArtifactTables, quality: number): [least: number, most: number] =>
  ArtifactBaseConfig?.skillLvLimit[quality] ?? [0, 0];

/** The other skills that can be obtained by forging. */
export const otherGroups = ({ ArtifactBaseConfig }: ArtifactTables, type: ArtifactType): number[] =>
  ArtifactBaseConfig?.[type === ArtifactType.Main ? 'skillGourps' : 'eSkillGourps'] ?? [];

export const skillIdOf = (
  { ArtifactSkillConfig }: ArtifactTables,
  { skillGroup, skillLv }: Pick<Artifact, 'skillGroup' | 'skillLv'>,
): number => ArtifactSkillConfig?.[skillGroup]?.[skillLv]?.skillIds[0] ?? 0;

/** Stars → attributes of the matching skill. */
export function attributesByStars(tables: ArtifactTables, artifact: Kind): Record<number, Attributes> {
  const byStars: Record<number, Attributes> = {};
  for (const id of fitOf(tables, artifact)?.attr ?? []) {
    const { attrId, value = {} } = tables.ArtifactForgeAttrsConfig?.[id] ?? {};
    for (const [stars, amount] of Object.entries(value))
      if (attrId && amount) byStars[Number(stars)] = { ...byStars[Number(stars)], [attrId]: amount };
  }
  return byStars;
}

// ---- the element

export const elementSkill = ({ ArtifactElementSkillConfig }: ArtifactTables, group: number, quenchLv: number) =>
  ArtifactElementSkillConfig?.[group]?.[quenchLv];

/** Whether an element matches the forged skill. */
export const elementFits = (tables: ArtifactTables, { element, eSkillGroup }: Element, quenchLv: number): boolean =>
  element > 0 && elementSkill(tables, eSkillGroup, quenchLv)?.elementType === element;

const matches = (tables: ArtifactTables, artifact: Artifact): boolean =>
  artifact.quenchLv > 0 && elementFits(tables, artifact, artifact.quenchLv);

/** Attributes from quenching, at a certain artifact level. */
export function quenchAttributes(
  { ArtifactQuenchConfig }: ArtifactTables,
  type: ArtifactType,
  quenchLv: number,
  artifactLevel: number,
): Attributes {
  const row = quenchLv > 0 ? ArtifactQuenchConfig?.[quenchLv] : undefined;
  if (!row) return {};
  const [attributes, more] = type === ArtifactType.Main ? [row.attrs1, row.addAttrs1] : [row.attrs2, row.addAttrs2];
  const steps = Math.max(0, Math.min(artifactLevel, row.levelmax) - row.level);
  return addAttributes({ ...attributes }, more, steps);
}

// ---- attributes

/** The main attribute at a level. */
export function mainValue(tables: ArtifactTables, artifact: { id: number }, level: number): number {
  const { value = 0, up = 0 } = rowOf(tables, artifact)?.initAttrs[0] ?? {};
  return value + up * (level - 1);
}

export function attributesOf(tables: ArtifactTables, artifact: Artifact | null | undefined): Attributes {
  if (!artifact) return {};
  const sum: Attributes = {};
  for (const { type, value } of [artifact.attr, ...artifact.extraAttrs]) addAttributes(sum, { [type]: value });
  if (skillFits(tables, artifact)) addAttributes(sum, attributesByStars(tables, artifact)[artifact.skillLv]);
  addAttributes(sum, quenchAttributes(tables, typeOf(tables, artifact), artifact.quenchLv, artifact.attr.level));
  if (matches(tables, artifact)) addAttributes(sum, tables.ArtifactBaseConfig?.quenchMatchAttrs);
  return sum;
}

/** Source of an attribute. */
export enum Source {
  Extra = 1,
  /** Active only if the forged skill matches. */
  Skill = 2,
  /** Active only if the element matches its skill. */
  Element = 3,
}

export interface AttributeLine {
  id: number;
  val: number;
  attrType: Source;
  lock: boolean;
}

/** Single attributes, except the main one and those from quenching. Inactive ones are marked as locked. */
export function attributeLines(tables: ArtifactTables, artifact: Artifact): AttributeLine[] {
  const lines = (attributes: Attributes | undefined, attrType: Source, lock: boolean): AttributeLine[] =>
    Object.entries(attributes ?? {}).map(([id, val]) => ({ id: Number(id), val, attrType, lock }));
  const stars = artifact.skillLv || starsOf(tables, qualityOf(tables, artifact))[0];
  const skill = fitGroupOf(tables, artifact) ? attributesByStars(tables, artifact)[stars] : undefined;
  const element = artifact.quenchLv > 0 ? tables.ArtifactBaseConfig?.quenchMatchAttrs : undefined;
  return [
    ...artifact.extraAttrs.map(({ type, value }) => ({ id: type, val: value, attrType: Source.Extra, lock: false })),
    ...lines(skill, Source.Skill, !skillFits(tables, artifact)),
    ...lines(element, Source.Element, !matches(tables, artifact)),
  ];
}
