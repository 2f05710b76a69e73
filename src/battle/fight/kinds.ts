/*
 * Maps fight types to the background, music and display settings in which they differ. The numbers
 * of `FightType` are the keys of `fightKinds` and also the `type` stored in fight records, so
 * changing one breaks the lookup for records with the old number. Types without an entry, such as
 * Chapter and EditorTest, yield undefined there.
 */
import type { FightKind } from './BattleRaid';

export enum FightType {
  Chapter = 1,
  Arena = 2,
  ArenaRevenge = 3,
  DemonBoss = 4,
  SwordParadise = 5,
  GuildBoss = 6,
  Mine = 7,
  HeartDemon = 8,
  Tower = 9,
  TopCombat = 10,
  CrossArena = 16,
  CrossArenaRevenge = 17,
  GuildBattle = 19,
  TempleGuess = 20,
  Duel = 100,
  EditorTest = -1,
  FashionShow = -2,
}

/**
 * Both arena entries hold this same object, so a change to it applies to the revenge fights as
 * well.
 */
const arena: FightKind = { background: 'battle_arena', music: 'bgm_arena_mp3' };

/** What sets the kinds of fights apart. Those that are not listed are like the fights of the chapters. */
export const fightKinds: Record<number, FightKind> = {
  [FightType.Arena]: arena,
  [FightType.ArenaRevenge]: arena,
  [FightType.DemonBoss]: { background: 'battle_demonBoss' },
  [FightType.SwordParadise]: { background: 'battle_swordParadise' },
  [FightType.GuildBoss]: { background: 'battle_guildBoss' },
  [FightType.Mine]: { background: 'battle_mine' },
  [FightType.HeartDemon]: { background: 'battle_mine' },
  [FightType.Tower]: { background: 'battle_xutiandian' },
  [FightType.TopCombat]: { background: 'battle_topcombat', music: 'bgm_arena_mp3' },
  [FightType.CrossArena]: { background: 'battle_CrossArena', music: 'bgm_arena_mp3' },
  [FightType.CrossArenaRevenge]: { background: 'battle_CrossArena' },
  [FightType.GuildBattle]: { background: 'battle_guildBattle' },
  [FightType.TempleGuess]: { skipFrom: 0 },
  [FightType.Duel]: { background: 'battle_arena' },
  [FightType.FashionShow]: { background: 'zdys_bg', speedRow: 1, showsRounds: false, skipFrom: 0 },
};
