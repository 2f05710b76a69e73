import { type Rows, records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import type { AppearanceRow, AssetsRow, AttrRow, Condition, FashionRow, Stack } from '../../ui/rows';
import type { Attributes } from '../../ui/values/attributes';
import type { GenderRow } from '../attributes/tables';

export const ACTIVATED = 30020103; // 激活成功

/** Row of any fashion: clothes, avatars, titles and others. */
export interface WearRow extends FashionRow {
  id: number;
  itemId: number;
  attrs?: Attributes;
  /** Limits of its validity by type. 10 is a time in seconds. */
  condition?: Record<number, number>;
  priority?: number;
  shopId?: number;
  desc?: number;
  /** 0 is never listed, 2 only if the player owns it. */
  showType?: number;
  openDay?: number;
  area?: number;
  /** Group of an avatar. */
  tab?: number;
}

/** A colour or level of an outfit. */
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
  // Columns for changing the colour.
  colorIcon?: string;
  color?: string;
  // Columns for levels.
  level?: number;
  attrs?: Attributes;
  skillId?: number;
  cpSkill?: number;
  cpSkillDesc?: number;
  /** Partner outfit that strengthens this one. */
  cpDressId?: number;
  consumes?: Stack[];
}

/** An outfit of several pieces. */
export interface SuitRow {
  id: number;
  /** Kind of variants: colours, levels, or changing colours. */
  isSuit: number;
  name: number;
  desc?: number;
  getDesc?: number;
  /** By gender. */
  banner: string[];
  /** Only for the highest quality. */
  bg?: string;
  roleBg?: string;
  sound?: string;
  tag?: number;
  skillId?: number;
  attrs?: Attributes;
  priority?: number;
  /** The outfit is a single skeleton with its own animations. */
  isComplete?: number;
}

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
      /** The initial clothes by kung-fu type, gender variant and colour. */
      FashionColorPlayerConfig: Rows<
        Rows<Rows<Pick<VariantRow, 'name' | 'icon' | 'fashionIds'> & { id: number; subJob: number; banner: string }>>
      >;
      /** Bonuses for the total stars of all outfits, by number of stars. */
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

const sold = new WeakMap<object, WearRow[]>();

/** All fashion that a shop sells. Kept, because red dots ask for it very often. */
export function soldFashion(): readonly WearRow[] {
  const table = GameModules.Config.FashionConfig ?? {};
  if (!sold.has(table))
    sold.set(
      table,
      records(table).filter(({ shopId = 0 }) => shopId > 0),
    );
  return sold.get(table)!;
}

export const wearRow = (id: number): WearRow | undefined => GameModules.Config.FashionConfig?.[id];
export type { Condition };
