/*
 * Checks percentage texts, where rounding is the default, and attribute values, which are cut
 * instead.
 */
import { expect, test } from 'vitest';
import { GameModules } from '../../core/modules/GameModules';
import { GameUtil } from './GameUtil';
import { percent } from './percent';

test.each([
  [percent(1250), '12.5%'],
  [percent(7), '0.07%'],
  [percent(1250, 2), '12.50%'],
  [percent(10_000 / 3, 2), '33.33%'],
  [percent(1250, 0), '13%'],
  [percent(1299, 0, Math.floor), '12%'],
])('%s', (shown, expected) => expect(shown).toBe(expected));

test('attribute values are cut after the last digit shown, and exact ones stay as they are', () => {
  // Must run before the formatting calls: it makes attribute 5 a rate and 1 a plain number in the
  // shared configuration.
  Object.assign(GameModules.Config, { AttrConfig: { 1: {}, 5: { isRate: 1 } } });
  const rates = [820, 115, -7, 1239].map((value) => GameUtil.formatAttrValue(5, value));
  expect([...rates, GameUtil.formatAttrValue1(5, 1239)]).toEqual(['8.2%', '1.15%', '-0.07%', '12.39%', '12.3%']);
  // In floating point, 100 * 1.15 lies just below 115, so plain flooring would show 114.
  expect([100 * 1.15, 114.9].map((value) => GameUtil.formatAttrValue(1, value))).toEqual(['115', '114']);
});
