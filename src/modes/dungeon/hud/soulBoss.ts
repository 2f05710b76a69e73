import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import type { PetSoulBossState } from '../messages';

enum Words {
  Boss = 30036971,
  After = 30036972,
  Soon = 30036973,
  Later = 30036974,
  Beaten = 30036975,
  Here = 30036999,
}

const [GREEN, BLUE, RED, ORANGE] = ['#8BE06E', '#74CEFF', '#FF6565', '#FF9829'];

/** Element of a soul → its name, and the colour in which it is written. */
export const PetTypeConfig: Readonly<Record<number, { name: number; color: string }>> = {
  1: { name: 30_120_001, color: '#F2D98A' },
  2: { name: 30_120_002, color: '#8BE06E' },
  3: { name: 30_120_003, color: '#74CEFF' },
  4: { name: 30_120_004, color: '#FF8F6A' },
  5: { name: 30_120_005, color: '#DCB98A' },
};

const colored = (words: string, color: string): string => `<font color=${color}>${words}</font>`;

function nameOf(soul: number): string {
  const { name, color } = PetTypeConfig[GameModules.Config.PetSoulConfig?.[soul]?.races ?? 1] ?? PetTypeConfig[1];
  return colored(text(name) + text(Words.Boss), color) + text(Words.After);
}

/** What is said of the boss among the souls, and after how many ms that changes; 0 for when the server says so. */
export function soulBossTip(
  boss: PetSoulBossState,
  now: number,
  killRefresh: number,
): [words: string, changes: number] {
  const { curPetSoulId, lastPetSoulId, refreshTime, noticeTime, recordTime } = boss;
  const say = (soul: number, words: Words, color: string) => nameOf(soul) + colored(text(words), color);
  const rested = now - recordTime;
  if (!recordTime && now > refreshTime) return [say(curPetSoulId, Words.Here, GREEN), 0];
  if (noticeTime && now >= Math.min(noticeTime, refreshTime) && now <= Math.max(noticeTime, refreshTime))
    return [say(curPetSoulId, Words.Soon, BLUE), refreshTime - now];
  if (recordTime && rested < killRefresh) return [say(lastPetSoulId, Words.Beaten, RED), killRefresh - rested];
  return [say(curPetSoulId, Words.Later, ORANGE), Math.max(0, noticeTime - now)];
}
