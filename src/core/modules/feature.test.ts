/*
 * Registers all real features and checks that their declarations do not collide, then uses an
 * invented feature to check that a system lock turns off its red dot. The features must be
 * registered before the tests call `featureEntries`, which lists only registered ones.
 */
import { expect, test } from 'vitest';
import * as features from '../../features';
import { OWNERS } from '../../role/player/owners';
import { checkOf } from '../red/checks';
import { type Feature, feature, featureEntries } from './feature';
import { GameModules } from './GameModules';
import { registry } from './registry';

registry.add(features);

const PROPERTIES = ['entries', 'growth', 'others', 'red', 'record', 'attributes', 'jumps', 'guides', 'fights'] as const;

test.each(PROPERTIES)('no two features define the same entry of %s', (property: Exclude<keyof Feature, 'system'>) => {
  const keys = featureEntries(property).map(([key]) => key);
  // An empty list has no duplicates, so without this line the test would pass with nothing
  // registered.
  expect(keys.length).toBeGreaterThan(0);
  expect(keys.filter((key, i) => keys.indexOf(key) !== i)).toEqual([]);
});

test('a part of the login record that belongs to a feature is not also passed to a model', () => {
  const parts = featureEntries('record').map(([part]) => part);
  // Owners given as plain strings are skipped; in the others, the first element names the part of
  // the record.
  const twice = OWNERS.filter((owner) => typeof owner !== 'string' && parts.includes(owner[0]));
  // Adverts and payments share one part of the record.
  expect(twice).toEqual([['rechargeInfo', 'AdModel', 'initData']]);
});

test('a feature with a locked system shows no red dot', () => {
  let open = false;
  Object.assign(GameModules, { UnlockSystem: { isSystemUnlock: (id: number) => id === 103 && open } });
  // A node name that no real feature uses.
  const node = 'OnlyInThisTest' as 'Mail';
  registry.add({
    letters: feature({
      system: 103,
      red: { [node]: () => true },
    }),
  });
  // The same function is called before and after unlocking, so it must read the lock at each call.
  const { redCheckFun } = checkOf(node);
  expect(redCheckFun!()).toBe(false);
  open = true;
  expect(redCheckFun!()).toBe(true);
});
