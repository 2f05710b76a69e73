import type { PetSoulBossState } from '../messages';

/** State of the soul boss. */
export enum SoulBoss {
  Here = 30036999, // 已经现身
  Soon = 30036973, // 即将现身
  Beaten = 30036975, // 已被击败
  Later = 30036974, // 沉睡中
}

export interface SoulBossNews {
  soul: number;
  /** The enum value is the text id. */
  state: SoulBoss;
  /** Time in ms until the state changes; 0 if the server reports it. */
  changes: number;
}

/** Derives the state of the soul boss. All times in ms. */
export function newsOf(boss: PetSoulBossState, now: number, killRefresh: number): SoulBossNews {
  const { curPetSoulId: next, lastPetSoulId: last, refreshTime, noticeTime, recordTime } = boss;
  const rested = now - recordTime;
  const isNear = now >= Math.min(noticeTime, refreshTime) && now <= Math.max(noticeTime, refreshTime);
  if (!recordTime && now > refreshTime) return { soul: next, state: SoulBoss.Here, changes: 0 };
  if (noticeTime && isNear) return { soul: next, state: SoulBoss.Soon, changes: Math.max(0, refreshTime - now) };
  if (recordTime && rested < killRefresh) return { soul: last, state: SoulBoss.Beaten, changes: killRefresh - rested };
  return { soul: next, state: SoulBoss.Later, changes: Math.max(0, noticeTime - now) };
}
