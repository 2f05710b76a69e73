import type { Condition } from '../core/unlock/measures';

// What the shared windows and cells read of the tables.

type Id = number | string;
type Table<Row> = Record<Id, Row | undefined> | undefined;

export type { Condition };

export interface Stack {
  id: number;
  count: number;
}

/** One entry an item, its counts summed, in the order in which the items first came. */
export function mergeStacks(stacks: readonly Stack[]): Stack[] {
  const counts = new Map<number, number>();
  for (const { id, count } of stacks) counts.set(id, (counts.get(id) ?? 0) + count);
  return [...counts].map(([id, count]) => ({ id, count }));
}

/** An item, as the tables describe it. */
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
  /** The day of the server from which a box offers it. */
  canGetDay?: number;
}

/** Something to wear or to show, and how it looks. */
export interface FashionRow {
  type: number;
  appearIds: number[];
  /** Given instead when the player has it already. */
  swaps?: Stack[];
}

export interface AppearanceRow {
  picture: string;
  /** A figure in place of the picture. */
  appearance?: string;
  /** The bone that carries a weapon. */
  wuqi?: string;
  wuqiEff?: string;
  /** Which layers there are besides; each kind of part has its own bits. */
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
  /** Its worth in percent of the price. */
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
  /** For equipment: what the attribute does. */
  shortDesc?: number;
  icon?: string;
  /** The attributes that this one raises, in ten-thousandths of what they are. */
  linkId?: number[];
  /** The value is a rate in ten-thousandths. */
  isRate?: number;
  /** Of something that fights for the player: attribute → how much of it he gets for each one of this. */
  defineLinkId?: Record<number, number>;
  /** What one of it adds to the combat power. */
  power?: number;
}

/** A talent either adds attributes or brings a skill. */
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
      /** By activity: what it sells, and how often. */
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
      /** By talent and kung-fu type. */
      FateKungfuSkillConfig: Table<Record<number, Partial<TalentRow> | undefined>>;
      /** By attribute, quality and level. */
      SwordPassiveSkillConfig: Table<
        Record<number, Record<number, { attrs: Record<string, number> } | undefined> | undefined>
      >;
      PetSoulSkillDescribeConfig: Table<{ name: number; icon: string }>;
      /** By skill and quality. */
      ArtifactSkillDescConfig: Table<Record<number, { desc: number } | undefined>>;
      DoubleTowerBaseConfig: { multipleConditions: Condition[]; multipleNum: number } | undefined;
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
