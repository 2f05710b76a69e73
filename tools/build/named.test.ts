import { expect, it } from 'vitest';
import { saidIn } from './named';

it('finds texts in calls of `say`', () => {
  const code = `
    say('领取'); say('领取'); unsay('不');
    tip(say('还剩{0}次', count), say("it's"), say('第一\\n第二，\\'好\\''));
    say(
      '很长',
      1,
    );`;
  expect(saidIn(code)).toEqual(['领取', '还剩{0}次', "it's", "第一\n第二，'好'", '很长']);
});
