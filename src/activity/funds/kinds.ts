/*
 * Looks up the Chinese texts of a fund by its kind; they are requested through say at each call,
 * and a kind outside 1 to 6 gives an empty text.
 */
import { say } from '../../core/text/say';

/** Name and description by kind of fund. */
const kinds: Readonly<Record<number, { name(): string; says(): string } | undefined>> = {
  1: { name: () => say('境界'), says: () => say('修为精进，步步有得') },
  2: { name: () => say('历练'), says: () => say('踏过一关，收一份成果') },
  3: { name: () => say('宝箱'), says: () => say('宝箱越好，回报越丰') },
  4: { name: () => say('种植'), says: () => say('勤耕灵田，树大根深') },
  5: { name: () => say('活跃'), says: () => say('日日勤勉，积少成多') },
  6: { name: () => say('降妖'), says: () => say('召来妖王，积攒战功') },
};

export const fundSays = (kind: number): string => kinds[kind]?.says() ?? '';
/** The short name, as tabs have it. */
export const fundName = (kind: number): string => kinds[kind]?.name() ?? '';
/**
 * Kind 1 gives 境界基金; for an unknown kind only 基金 remains.
 */
export const fundTitle = (kind: number): string => say('{0}基金', fundName(kind));
