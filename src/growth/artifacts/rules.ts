import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';
import type { OwnRecord } from '../base/records';

export interface ArtifactAttribute {
  type: number;
  value: number;
}

export interface Element {
  /** 1 metal, 2 wood, 3 water, 4 fire, 5 earth; 0 for none. */
  element: number;
  /** Its skill works only when the element that it wants is this one. */
  eSkillGroup: number;
}

/** An artifact of the player. Times are the server's, in ms. */
export interface Artifact extends OwnRecord, Element {
  id: number;
  attr: ArtifactAttribute & { level: number };
  extraAttrs: ArtifactAttribute[];
  /** How often it was forged. The first time starts the clock: after `forgeTime` its skill stays as it is. */
  count: number;
  forgeTime: number;
  forgeName: string;
  skillGroup: number;
  /** Its stars. */
  skillLv: number;
  lock: number;
  quenchLv: number;
  /** An element that was drawn anew and waits for the player's decision. */
  refreshCache: Element | null;
  auctionLimit: number;
}

/** What somebody wears: the first one by his side, the second one around him. */
export enum ArtifactType {
  Main = 1,
  Second = 2,
}
export const TYPES = [ArtifactType.Main, ArtifactType.Second];

/** Type → the uid of the one that is worn. */
export type Worn = Record<number, number>;

export interface ArtifactInfo {
  /** By type. */
  artifactMap: Record<number, Artifact[]>;
  equipMap: Worn;
  /** The highest level that any of his artifacts has ever reached. */
  maxLevel: number;
}

export interface ArtifactRow {
  id: number;
  quality: number;
  type: ArtifactType;
  /** What it is known for, and how much each level adds. */
  initAttrs: { id: number; value: number; up: number }[];
  /** As it stands in its window, and on the main screen. */
  picShow: string;
  iconShow: string;
  atkEffectid: number;
}

export interface UpgradeRow {
  /** Absent at the last level. */
  consumes?: Stack[];
  /** With these it cannot fail. */
  totalConsumes?: Stack[];
  /** Percent. */
  rate: number;
  returns: Stack[];
}

export interface ForgeRow {
  level: number;
  /** Percent: for a star more, and for the skill that fits. */
  upRate: number;
  fitRate: number;
  fitReturns: Stack[];
  unfitReturns: Stack[];
}

export interface QuenchRow {
  /** Its attributes grow between these levels of the artifact. */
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
  /** How many somebody can have. */
  capacity: number;
  forgeCountMax: number;
  /** From this level on it can be forged, for so many hours after the first time. */
  forgeLevel: number;
  forgeHours: number;
  /** By quality and how often it was forged; a count of 0 is free. */
  forgeConsume: Rows<Rows<Stack>>;
  /** By quality: from how many stars to how many. */
  skillLvLimit: Rows<[least: number, most: number]>;
  /** What can come in place of the skill that fits, by type. */
  skillGourps: number[];
  eSkillGourps: number[];
  /** Reaching these levels is a breakthrough, and adds one of the extra attributes. */
  eAttrLevelCond: number[];
  /** By quality: the extra attributes that there are, and how much of one comes at a time. */
  extraAttrs: Rows<Attributes>;
  quenchQuality: number;
  quenchMatchAttrs: Attributes;
  /** What stands for one of a material that is short. */
  quenchPieceCount: Rows<Stack>;
  /** Element → what names it in advance. */
  quenchSelectQuality: Rows<{ id: number }>;
  resetConsume: Stack[];
  /** More luck while the forge has its festival, by stars: for one star more, and for the skill that fits. In ten-thousandths. */
  starBuff?: Rows<number>;
  fitBuff?: Rows<number>;
}

type Rows<Row> = Record<number | string, Row | undefined>;

export interface ArtifactTables {
  AuctionBaseConfig?: TradeRow;
  ArtifactConfig?: Rows<ArtifactRow>;
  /** Those that come with stars: the stars and their weights. */
  SpecialArtifactConfig?: Rows<{ mainType: number; skillStar?: Record<string, number> }>;
  ArtifactBaseConfig?: ArtifactBaseRow;
  /** By quality and level. */
  ArtifactConsumeConfig?: Rows<Rows<UpgradeRow>>;
  /** By stars. */
  ArtifactForgeConfig?: Rows<ForgeRow>;
  /** By main attribute, quality and type. */
  ArtifactForgeSkillConfig?: Rows<Rows<Rows<{ skillGroupId?: number; attr: number[] }>>>;
  /** `value` is by stars. */
  ArtifactForgeAttrsConfig?: Rows<{ attrId: number; value: Rows<number> }>;
  /** By group and stars. */
  ArtifactSkillConfig?: Rows<Rows<{ skillIds: number[] }>>;
  ArtifactQuenchConfig?: Rows<QuenchRow>;
  /** By group and how often it was quenched. */
  ArtifactElementSkillConfig?: Rows<Rows<{ elementType: number; skillId: number }>>;
  ArtifactElementSkillDescConfig?: Rows<{
    id: number;
    type: ArtifactType;
    elementType: number;
    desc: number;
    priority: number;
  }>;
}

/** What was quenched looks like the highest quality. */
const QUENCHED = 9;

export const rowOf = (tables: ArtifactTables, { id }: { id: number }): ArtifactRow | undefined =>
  tables.ArtifactConfig?.[id];
export const typeOf = (tables: ArtifactTables, artifact: { id: number }): ArtifactType =>
  rowOf(tables, artifact)?.type ?? ArtifactType.Main;
export const qualityOf = (tables: ArtifactTables, artifact: { id: number }): number =>
  rowOf(tables, artifact)?.quality ?? 1;
export const shownQuality = (tables: ArtifactTables, artifact: { id: number; quenchLv?: number }): number =>
  artifact.quenchLv ? QUENCHED : qualityOf(tables, artifact);

/** Type → its artifacts, in the order in which they came. */
export const byType = (tables: ArtifactTables, artifacts: readonly Artifact[]): Record<number, Artifact[]> =>
  Object.fromEntries(TYPES.map((type) => [type, artifacts.filter((artifact) => typeOf(tables, artifact) === type)]));

/** The best ones first. */
export const inOrder = (tables: ArtifactTables, artifacts: readonly Artifact[]): Artifact[] =>
  [...artifacts].sort(
    (a, b) =>
      shownQuality(tables, b) - shownQuality(tables, a) ||
      b.attr.level - a.attr.level ||
      b.skillLv - a.skillLv ||
      a.uid - b.uid,
  );

/** Lists of what can change hands, as its tables say. */
export interface TradeRow {
  artifactTradeQuality: number[];
  artifactTradeStar: number[];
  artifactReclaimQuality: number[];
  artifactReclaimStar: number[];
  artifactReclaimLevel: number;
}

/** Whether an artifact can be offered to other players now. */
export const canBeTraded = (tables: ArtifactTables, artifact: Artifact, now: number): boolean => {
  const { artifactTradeQuality = [], artifactTradeStar = [] } = tables.AuctionBaseConfig ?? {};
  const isFree = !artifact.lock && artifact.auctionLimit <= now;
  return (
    isFree && artifactTradeQuality.includes(qualityOf(tables, artifact)) && artifactTradeStar.includes(artifact.skillLv)
  );
};

/** Whether the auction house itself takes it back. */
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

// ---- the forged skill

type Kind = Pick<Artifact, 'id' | 'attr'>;

/** The skill that fits an artifact, and what comes with it. */
export const fitOf = (tables: ArtifactTables, artifact: Kind) =>
  tables.ArtifactForgeSkillConfig?.[artifact.attr.type]?.[qualityOf(tables, artifact)]?.[typeOf(tables, artifact)];

export const fitGroupOf = (tables: ArtifactTables, artifact: Kind): number =>
  fitOf(tables, artifact)?.skillGroupId ?? 0;

export const skillFits = (tables: ArtifactTables, artifact: Kind & Pick<Artifact, 'skillGroup'>): boolean =>
  artifact.skillGroup > 0 && artifact.skillGroup === fitGroupOf(tables, artifact);

/** From how many stars to how many the skill of a quality goes. */
export const starsOf = ({ ArtifactBaseConfig }: ArtifactTables, quality: number): [least: number, most: number] =>
  ArtifactBaseConfig?.skillLvLimit[quality] ?? [0, 0];

/** The other skills that forging can bring. */
export const otherGroups = ({ ArtifactBaseConfig }: ArtifactTables, type: ArtifactType): number[] =>
  ArtifactBaseConfig?.[type === ArtifactType.Main ? 'skillGourps' : 'eSkillGourps'] ?? [];

export const skillIdOf = (
  { ArtifactSkillConfig }: ArtifactTables,
  { skillGroup, skillLv }: Pick<Artifact, 'skillGroup' | 'skillLv'>,
): number => ArtifactSkillConfig?.[skillGroup]?.[skillLv]?.skillIds[0] ?? 0;

/** Stars → what the fitting skill adds to the attributes. */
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

/** Whether an element is the one that its skill wants. */
export const elementFits = (tables: ArtifactTables, { element, eSkillGroup }: Element, quenchLv: number): boolean =>
  element > 0 && elementSkill(tables, eSkillGroup, quenchLv)?.elementType === element;

const matches = (tables: ArtifactTables, artifact: Artifact): boolean =>
  artifact.quenchLv > 0 && elementFits(tables, artifact, artifact.quenchLv);

/** What so many quenchings give an artifact of this level. */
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

// ---- strength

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

/** Where an attribute of an artifact comes from. */
export enum Source {
  Extra = 1,
  /** Only while the forged skill fits. */
  Skill = 2,
  /** Only while the element is the one that its skill wants. */
  Element = 3,
}

export interface AttributeLine {
  id: number;
  val: number;
  attrType: Source;
  lock: boolean;
}

/** Its attributes one by one, except the main one and that of quenching. What does not work yet is locked. */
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
