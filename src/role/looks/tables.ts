import { GameModules } from '../../core/modules/GameModules';
import type { AppearanceRow, AssetsRow, AttrRow, Condition, FashionRow, Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import type { GenderRow } from '../attributes/tables';

/** A piece of clothing, a head, a title … and how it looks. */
export interface WearRow extends FashionRow {
  id: number;
  itemId: number;
  attrs?: Attributes;
  /** What ends it: by kind; 10 is a time in seconds. */
  condition?: Record<number, number>;
  priority?: number;
  shopId?: number;
  desc?: number;
  /** 0 never shows, 2 only when owned. */
  showType?: number;
  openDay?: number;
  area?: number;
  /** The group of a head. */
  tab?: number;
}

/** One colour or level of a suit. */
export interface VariantRow {
  id: number;
  colorId: number;
  name?: number;
  icon?: string;
  star?: number;
  cost?: Stack;
  fashionIds: number[];
  banTypeIds?: number[];
  showType?: number;
  openDay?: number;
  area?: number;
  // For colours that change.
  colorIcon?: string;
  color?: string;
  // For levels.
  level?: number;
  attrs?: Attributes;
  skillId?: number;
  cpSkill?: number;
  cpSkillDesc?: number;
  /** The suit that strengthens this one. */
  cpDressId?: number;
  consumes?: Stack[];
}

/** Things that are worn together. */
export interface SuitRow {
  id: number;
  /** How its variants are kept: as colours, levels, or colours that change. */
  isSuit: number;
  name: number;
  desc?: number;
  getDesc?: number;
  /** By gender variant. */
  banner: string[];
  /** Only the finest have one. */
  bg?: string;
  roleBg?: string;
  sound?: string;
  tag?: number;
  skillId?: number;
  attrs?: Attributes;
  priority?: number;
  /** It is one figure with actions of its own. */
  isComplete?: number;
}

type Rows<Row> = Record<number | string, Row | undefined>;
type Variants = Rows<Record<number | string, VariantRow>>;

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/looks': {
      AssetsConfig: Rows<AssetsRow>;
      AttrConfig: Rows<AttrRow>;
      AppearanceConfig: Rows<AppearanceRow & { ifActive?: number }>;
      FashionConfig: Rows<WearRow>;
      FashionDressConfig: Rows<SuitRow>;
      FashionColorConfig: Variants;
      FashionDressLevelConfig: Variants;
      FashionChangeColorConfig: Variants;
      /** The starting clothes, by way of fighting, gender variant and colour. */
      FashionColorPlayerConfig: Rows<
        Rows<Rows<Pick<VariantRow, 'name' | 'icon' | 'fashionIds'> & { id: number; subJob: number; banner: string }>>
      >;
      /** What the stars of all suits bring, by their number. */
      FashionColorAttrConfig: Rows<{ attrs: Attributes; icon: string; gradeId: number }>;
      FashionBaseConfig: {
        planCount: number;
        itemEffect: number[];
        generalLevelConsume: Record<number, number>;
        fashionColorGradeMin: number;
        fashionColorGradeAdd: number;
      };
      FashionBgConfig: Rows<{ banner: string }>;
      FashionBubbleConfig: Rows<{ color: number }>;
      EmojiConfig: Rows<{ id: number; group: number; consume?: Stack[] }>;
      RoleGenderConfig: Rows<Rows<GenderRow>>;
      SwordConfig: Rows<{ appearId: number }>;
      FormationConfig: Rows<{ appearId: number }>;
      SpiritConfig: Rows<{ appearId: number }>;
    };
  }
}

export const wearRow = (id: number): WearRow | undefined => GameModules.Config.FashionConfig?.[id];
export type { Condition };
