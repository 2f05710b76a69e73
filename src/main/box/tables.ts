export interface BoxRow {
  id: number;
  /** The home ground of players with such a box. */
  mapId: number;
  levelUpCost: number[];
  /** The weight of each quality, the lowest first, in ten-thousandths. */
  equipQualityWeight: number[];
  /** The best things besides equipment that come out from this level on. */
  itemShow?: number[];
  mapBossSummonCost: number;
  mapBossShow: number;
  mapBossDropQuality: number;
}

export interface BoxTierRow {
  id: number;
  /** Boxes that can be opened at once. */
  count: number;
  tierUpCost: number[];
  /** What must be done before the next stage. */
  task?: number[];
}

interface Constants {
  mapBossMaxNum: number;
  mapBossCallCost: number;
  mapBossFreeNum: number;
  mapBossShout: number[];
  /** What the boss of a shared event says, and how that sounds. */
  mapBossShoutLink: number[];
  mapBossShoutSound: string;
  /** From this day of a server on rewards can be taken silently. */
  silenceDealOpenDay: number;
  /** Below this level players open fast without a card. */
  newbieFastOpenLevel: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'main/box': {
      BoxConfig: Record<number, BoxRow | undefined>;
      BoxTierConfig: Record<number, BoxTierRow | undefined>;
      ConstConfig: Partial<Constants>;
      /** A shared event with a map and a boss of its own. */
      ActivityBaseConfig: { mapId?: number; bossShow?: number; bossDropWeight?: number };
    };
  }
}
