import { featureWith } from '../../core/modules/feature';
import { type Course, duel, type FightReply } from './courses';
import { FightType } from './fightTypes';

export { FightType };

/** Special properties of a fight type. */
export interface FightKind {
  /** Special classes for the raid and its window, by name. They are registered by features. */
  raid?: string;
  window?: string;
  /** Background picture. Default: that of the map. An empty text shows the map itself. */
  background?: string;
  /** An empty text keeps the music of the map. */
  music?: string;
  /** A fixed speed for this kind of fight. */
  speedRow?: number;
  /** When the fight can be skipped immediately: always, or if the named condition in the constants is met. */
  skip?: 'always' | 'skipBattleCondition' | 'skipBattleCondition2';
  hidesRounds?: boolean;
  /** The result window starts the next fight automatically. */
  goesOn?: boolean;
  /** Steps before and after a fight requested by the player. */
  course?: Course;
  /** Handles an answer without a fight, because it was refused or there is nothing to show. */
  unfought?(reply: FightReply): void;
}

declare module '../../core/modules/feature' {
  interface Feature {
    /** The feature's kinds of fights, by `FightType`. */
    fights?: Readonly<Record<number, FightKind>>;
  }
}

// Properties that several features or fight types share.

export const ArenaBattleRaid: FightKind = { background: 'battle_arena' };
export const CrossArenaBattleRaid: FightKind = {
  background: 'battle_CrossArena',
  music: 'bgm_arena_mp3',
  skip: 'skipBattleCondition2',
};
export const TopArenaRaid: FightKind = {
  background: 'battle_topcombat',
  music: 'bgm_topCombat_mp3',
  window: 'BattleOverWindows',
};
export const ClimbingTowerBattleRaid: FightKind = { background: 'battle_xutiandian' };
export const XinMoBattleRaid: FightKind = { background: 'battle_mine', skip: 'skipBattleCondition' };
export const TempleGuessBattleRaid: FightKind = { skip: 'always', window: 'BattleOverWindows' };
export const DungeonDuelBattleRaid: FightKind = {
  raid: 'DungeonBattleRaid',
  window: 'DungeonBattleWin',
  background: '',
};

/** Types that no feature registers. Types without any entry behave like chapter fights. */
const fightKinds: Partial<Record<FightType, FightKind>> = {
  [FightType.HeartDemon]: XinMoBattleRaid,
  [FightType.Duel]: { ...ArenaBattleRaid, course: duel },
  [FightType.Practice]: ArenaBattleRaid,
  [FightType.FashionShow]: {
    raid: 'FashionShowBattleRaid',
    window: 'FashionShowBattleWin',
    background: 'zdys_bg',
    speedRow: 1,
    skip: 'always',
    hidesRounds: true,
  },
  [FightType.Demo]: { raid: 'TTFeedNewFakeBattleRaid', window: 'TTFeedNewFakeView', hidesRounds: true },
};

/** Returns the special settings of a fight type, such as its window. Empty for ordinary fights. */
export const kindOfFight = (type: FightType): FightKind =>
  featureWith('fights', type)?.fights?.[type] ?? fightKinds[type] ?? {};
