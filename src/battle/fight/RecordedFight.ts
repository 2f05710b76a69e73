/*
 * Extracts from a fight record what stays the same throughout the fight: its kind, the damage
 * totals and the two leading players. `parseBattleData` overwrites every field in one pass, so the
 * object can be filled again from another record. Positive positions belong to one's own side and
 * the others to the enemy. Missing damage counts as 0, and a missing leader leaves no icon.
 */
import { Raid } from '../raid/Raid';
import type { Changes, EntityRecord, FightRecord, ShowInfo } from '../record/types';
import { FightType } from './fightKinds';

/** A player, for the corner of a window. */
export interface PlayerIcon {
  playername?: string;
  playerId?: string;
  lv?: number;
  avatar?: number;
  avatarurl?: string;
  title?: number;
  frame?: number;
}

/** Types of fashion in `fashionMap`. */
const [TITLE, HEAD, FRAME] = [101, 102, 103];

/**
 * Entities without player data give no icon.
 */
function iconOf({ showInfo }: EntityRecord): PlayerIcon | undefined {
  const player = showInfo?.playerInfo;
  if (!player) return undefined;
  const { [TITLE]: title, [HEAD]: head, [FRAME]: frame } = showInfo.fashionMap ?? {};
  const name = showInfo.name || player.name;
  // The worn head fashion stands in only if the player has no avatar of his own. The name works
  // the other way round: `showInfo` comes first, then the player's.
  const { dbid, level, avatar = head, avatarUrl } = player;
  return { playername: name, playerId: dbid, lv: level, avatar, avatarurl: avatarUrl, title, frame };
}

/**
 * Keys are positions and arrive as strings. `{ 1: 100, 2: 50, -1: 70 }` gives 150 for the own side
 * and 70 for the enemy.
 */
const sum = (damage: Changes | undefined, isOwn: boolean): number =>
  Object.entries(damage ?? {}).reduce((all, [pos, value]) => (Number(pos) > 0 === isOwn ? all + value : all), 0);

/** General data of a fight record, without its rounds. */
export class RecordedFight extends Raid {
  raidType = FightType.Chapter;
  /** Total damage dealt by each side. */
  selfAllDamage = 0;
  enemyAllDamage = 0;
  /** Total damage of the guild to its boss, including this fight. */
  guildBossAllDamage: number | undefined;
  bloodlineOffset: number | undefined;
  atkAttr: Changes | undefined;
  defAttr: Changes | undefined;
  isBackFight = false;
  atkValhalla: NonNullable<ShowInfo['valhallaSkills']> = [];
  defValhalla: NonNullable<ShowInfo['valhallaSkills']> = [];
  atkPlayerIcon: PlayerIcon | undefined;
  defPlayerIcon: PlayerIcon | undefined;

  parseBattleData(record: FightRecord): void {
    const { type, damage, entitys, atkAttr, defAttr, guildBossAllDamage, bloodlineOffset, isBackFight } = record;
    // Copies these fields even when they are undefined, so nothing remains of a record parsed
    // earlier.
    Object.assign(this, { raidType: type, atkAttr, defAttr, guildBossAllDamage, bloodlineOffset });
    this.isBackFight = !!isBackFight;
    this.selfAllDamage = sum(damage, true);
    this.enemyAllDamage = sum(damage, false);
    // Positions 1 and -1 are the leaders of the two sides; icons and valhalla skills are taken
    // from them alone.
    const at = (position: number) => entitys.find(({ pos }) => pos === position);
    const [attacker, defender] = [at(1), at(-1)];
    this.atkValhalla = attacker?.showInfo?.valhallaSkills ?? [];
    this.defValhalla = defender?.showInfo?.valhallaSkills ?? [];
    this.atkPlayerIcon = attacker && iconOf(attacker);
    this.defPlayerIcon = defender && iconOf(defender);
  }
}
