export interface BoxRow {
  id: number;
  /** Home map of players whose box has this level. */
  mapId: number;
  levelUpCost: number[];
  /** The weight of each quality in 1/10000, the lowest first. */
  equipQualityWeight: number[];
  /** Best items, besides equipment, that boxes contain from this level on. */
  itemShow?: number[];
  mapBossSummonCost: number;
  mapBossShow: number;
  mapBossDropQuality: number;
}

export interface BoxTierRow {
  id: number;
  /** Number of boxes that can be opened at once. */
  count: number;
  tierUpCost: number[];
  /** Tasks required for the next stage. */
  task?: number[];
}

interface Constants {
  mapBossMaxNum: number;
  mapBossCallCost: number;
  mapBossFreeNum: number;
  mapBossShout: number[];
  /** Text and sound of the event boss. */
  mapBossShoutLink: number[];
  mapBossShoutSound: string;
  /** Day of the server from which rewards can be collected without a window. */
  silenceDealOpenDay: number;
  /** Below this level, fast opening is free. */
  newbieFastOpenLevel?: number;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'main/box': {
      BoxConfig: Record<number, BoxRow | undefined>;
      BoxTierConfig: Record<number, BoxTierRow | undefined>;
      ConstConfig: Partial<Constants>;
      /** An event with its own map and boss. */
      ActivityBaseConfig: { mapId?: number; bossShow?: number; bossDropWeight?: number };
    };
  }
}
