/*
 * Runs the finders for texts and sounds on small snippets of code held as strings.
 */
import { expect, it } from 'vitest';
import { saidIn, soundsIn } from './named';

it('finds texts in calls of `say`', () => {
  const code = `
    say('领取'); say('领取'); unsay('不');
    tip(say('还剩{0}次', count), say("it's"), say('第一\\n第二，\\'好\\''));
    say(
      '很长',
      1,
    );`;
  // The repeated text comes out once, `unsay` is no call of `say`, and `\\n` in the snippet
  // becomes a line break.
  expect(saidIn(code)).toEqual(['领取', '还剩{0}次', "it's", "第一\n第二，'好'", '很长']);
});

it('finds sounds that are played directly, by a condition, through a helper function or later', () => {
  const code = `
    const [RAIN, WIND] = ['rain_mp3', 'effect_wind_mp3'];
    GameModules.SoundManager?.PlayEffect(isWon ? 'effect_won' : 'effect_lost');
    play('effect_laid'); this.sound('fish_bites'); figure.play('admission_jx'); play('a_2');
    const flight = { sound: 'orb_call_1', hitSound: 'stone_hit', picture: 'orb_disc' };`;
  // `figure.play` is skipped for the dot before it, and 'a_2' because names must begin with three
  // letters.
  expect(soundsIn(code).sort()).toEqual([
    ...['effect_laid', 'effect_lost', 'effect_wind_mp3', 'effect_won', 'fish_bites', 'orb_call_1', 'rain_mp3'],
    'stone_hit',
  ]);
});
