import { expect, test } from 'vitest';
import { percent } from './percent';

test.each([
  [percent(1250), '12.5%'],
  [percent(7), '0.07%'],
  [percent(1250, 2), '12.50%'],
  [percent(10_000 / 3, 2), '33.33%'],
  [percent(1250, 0), '13%'],
  [percent(1299, 0, Math.floor), '12%'],
])('%s', (shown, expected) => expect(shown).toBe(expected));
