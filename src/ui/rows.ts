import type { Condition } from '../core/unlock/measures';

// Columns of the tables used by the shared windows and cells.

type Id = number | string;
type Table<Row> = Record<Id, Row | undefined> | undefined;

export type { Condition };

export interface Stack {
  id: number;
  count: number;
}

/** Merges stacks of the same item, in order of first appearance. */
export function mergeStacks(stacks: readonly Stack[]): Stack[] {
  const counts = new Map<number, number>();
  for (const { id, count } of stacks) counts.set(id, (counts.get(id) ?? 0) + count);
  return [...counts].map(([id, count]) => ({ id, count }));
}

/** Row of the item table. */
export interface AssetsRow {
  id: number;
  name: number;
  desc: number;
  icon: string;
  quality: number;
  type: number;
  subType?: number;
  useType?: number;
  param?: number;
  ifShow?: number;
  itemWay?: number[];
  price?: Stack;
  /** Server day from which boxes can contain the item. */
  canGetDay?: number;
}

/** Row of the fashion table. */
export interface FashionRow {
  type: number;
  appearIds: number[];
  /** Items given instead if the player already owns the fashion. */
  swaps?: Stack[];
}

export interface AppearanceRow {
  picture: string;
  /** File of the animated figure, used instead of the picture. */
  appearance?: string;
  /** Bone that holds the weapon. */
  wuqi?: string;
  wuqiEff?: string;
  /** Bit mask of additional layers. The meaning of the bits depends on the type of the part. */
  extraRes?: number;
}

export interface ShopRow {
  id: number;
  name?: number;
  limit: number;
  cost: Stack[];
  costAgain?: Stack[][];
  rewards: Stack[];
  payId?: number;
  /** Value in percent of the price. */
  showMultiple?: number;
}

export interface AttrRow {
  id: number;
  name: number;
  desc: number;
  ifShow?: number;
  type: number;
  conditions?: Condition[];
  priority: number;
  /** For equipment: text id of the attribute's effect. */
  shortDesc?: number;
  icon?: string;
  /** Attributes that this one increases by a rate in 1/10000. */
  linkId?: number[];
  /** The value is a rate in 1/10000. */
  isRate?: number;
  /** For companions: attribute of the player → how much of it he gains per point. */
  defineLinkId?: Record<number, number>;
  /** Combat power per point. */
  power?: number;
}

/** Effect of a talent. */
export enum TalentKind {
  Attributes = 1,
  Skill = 2,
}

export interface TalentRow {
  kungfuId?: number;
  skillType: TalentKind;
  icon: string;
  title: number;
  desc: number;
  skillAttrs?: Record<string, number>;
  skillId: number;
  quality?: number;
}

declare module '../core/config/rows' {
  interface TableColumns {
    'ui/rows': {
      AssetsConfig: Table<AssetsRow>;
      AssetsUseConfig: Table<{ type: number; limit?: number }>;
      AlchemyElixirConfig: Table<{ subType: number }>;
      SpecialEquipConfig: Table<{ lv: number; attrs: Record<string, number> }>;
      SpecialSwordConfig: Table<{ showId: number }>;
      OrbConfig: Table<{ posType: number }>;
      GemShapeConfig: Table<{ count: number }>;
      ValhallaFormationConnectItemConfig: Table<{ level: number }>;
      AttrConfig: Table<AttrRow>;
      ShopConfig: Table<ShopRow>;
      /** Goods by activity, with their purchase limits. */
      ActivityShopConfig: Table<Record<Id, { shopId: number; limit: number; limitType: number } | undefined>>;
      ShopBaseConfig: { shopOnceLimitIds?: number[] } | undefined;
      ItemWayConfig: Table<{ name: number; systemId?: number; value?: number; sceneId: number; param?: number }>;
      FashionConfig: Table<FashionRow>;
      AppearanceConfig: Table<AppearanceRow>;
      QualityConfig: Table<{ qualityBg: number; starNum: number }>;
      PayConfig: Table<{ name?: number }>;
      SystemConfig: Table<{ name: number; icon?: string; openDay?: number }>;
      CuriosConfig: Table<{ id: number; pieceID: number }>;
      RoleKungFuConfig: Table<{ inJob: number }>;
      SkillConfig: Table<{ skillName: number; desc: number; icon: string; tagIcons?: string[] }>;
      FateSkillConfig: Table<TalentRow>;
      /** By talent, then by kung-fu type. */
      FateKungfuSkillConfig: Table<Record<number, Partial<TalentRow> | undefined>>;
      /** By attribute, then quality, then level. */
      SwordPassiveSkillConfig: Table<
        Record<number, Record<number, { attrs: Record<string, number> } | undefined> | undefined>
      >;
      PetSoulSkillDescribeConfig: Table<{ name: number; icon: string }>;
      /** By skill, then quality. */
      ArtifactSkillDescConfig: Table<Record<number, { desc: number } | undefined>>;
      DoubleTowerBaseConfig: { multipleConditions?: Condition[]; multipleNum: number } | undefined;
      TeamFightScoreConfig: Table<{ multipleNum: number }>;
      PetConfig: Table<{ appearId: number }>;
      BeStrongConfig: Table<{ res: string; desc: number; jump: number }>;
      SwordBondConfig: Table<{ addAttrs: Record<string, number> }>;
      GemEchoConfig: Table<{ attributeType: Record<string, number> }>;
      CuriosEchoConfig: Table<{
        addAttrs?: Record<number, Record<string, number>>;
        addPrivilege?: Record<number, Record<string, number>>;
      }>;
      CuriosPrivilegeConfig: Table<{ text: number; show?: number; showNumType?: number }>;
      TaskConfig: Table<{ textId: number; activeId: number; taskValue1: number; reward: Stack[] }>;
      RuleConfig: Table<{
        name: number;
        text: number;
        pictureShow?: { icon: string; desc: number }[];
        jumpId?: number;
      }>;
    };
  }
}
