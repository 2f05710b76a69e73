import { TEXT } from './tables';

export const texts = {
  [TEXT]: '守剑饕餮',
  [TEXT + 1]: '剑冢秘境',
  30020035: '今日排行',
};
