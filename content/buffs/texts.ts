/**
 * Holds the Chinese texts for choosing and keeping talismans, by text id.
 */
export const texts: Record<number, string> = {
  30033723: '每组选一道灵符，激活后助力两小时',
  30033724: '持有<font color="#299c4c">月卡</font>，活动期间每组灵符持续生效',
  30033728: '选择灵符',
};
