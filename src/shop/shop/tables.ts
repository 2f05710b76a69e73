/*
 * Adds the shop's config tables to the shared table typing and offers three lookups by row id. The
 * declaration merges into TableColumns, so it changes types alone and loads no data. The lookups
 * read GameModules.Config at the time of the call, so they see whatever tables are present then. A
 * missing table and an unknown id both come back as undefined, and callers have to handle that one
 * case.
 */
import type { CardLevelRow } from '../../activity/base/tables';
import { GameModules } from '../../core/modules/GameModules';
import type { AssetsRow, Stack } from '../../ui/rows';
import type { ChainRow, PayRow, ShopRow } from './rows';

declare module '../../core/config/rows' {
  interface TableColumns {
    'shop/shop': {
      ShopConfig: Record<number, ShopRow | undefined>;
      ShopBaseConfig: { shopTabName?: Record<number, number>; shopTagName?: Record<number, number> };
      /**
       * Needs two keys, and either level can be missing, so a lookup has to guard both steps.
       */
      ShopGiftConfig: Record<number, Record<number, ChainRow | undefined> | undefined>;
      ShopGiftCondConfig: Record<number, { qualityShow: number; showMultiple: number } | undefined>;
      PayConfig: Record<number, PayRow | undefined>;
      PrivilegeConfig: Record<number, { groups: Record<number, number> } | undefined>;
      Activity6Config: Record<number, { type: number; giftIds?: number[] } | undefined>;
      /** By activity, then by stage, then by level. */
      Activity8Config: Record<number, Record<number, Record<number, CardLevelRow>> | undefined>;
      Activity8TypeConfig: Record<number, Record<number, { rechargeId: number } | undefined> | undefined>;
      Activity33Config: Record<number, { giftIds?: number[] } | undefined>;
      /** By activity, then by day. */
      Activity999Config: Record<number, Record<number, { rewards: Stack[] }> | undefined>;
      Activity999TypeConfig: Record<number, { rechargeId: number } | undefined>;
      FishBaseConfig: { privilegeAttr?: number };
      MineBaseConfig: { triggerNum?: number };
      AssetsConfig: Record<number, AssetsRow | undefined>;
      AssetsUseConfig: Record<number, { rewards?: Stack[] } | undefined>;
    };
  }
}

/**
 * Optional chaining on the table makes a call before the config is there return undefined instead
 * of throwing.
 */
export const shopRow = (id: number): ShopRow | undefined => GameModules.Config.ShopConfig?.[id];
export const payRow = (id: number): PayRow | undefined => GameModules.Config.PayConfig?.[id];
export const assetsRow = (id: number): AssetsRow | undefined => GameModules.Config.AssetsConfig?.[id];
