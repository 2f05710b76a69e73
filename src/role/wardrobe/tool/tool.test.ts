/*
 * Checks the lists of the preview tool against real config tables: entries come from toolEntries,
 * are applied with withEntry, and the resulting look is inspected.
 */
import { beforeAll, expect, test } from 'vitest';
import { startPlaying } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import { ShowDataKey as Key } from '../../../ui/spine';
import { SUIT, toolEntries, withEntry } from './toolLists';

beforeAll(() => startPlaying());

test('choosing a suit sets all its parts, choosing a face sets the gender, and the list marks worn entries', () => {
  const look = GameModules.FashionModel.GetShowData();
  // An entry that is not worn yet, so that the change can be seen.
  const other = toolEntries(SUIT, look).find(({ select, id }) => !select && id > 0)!.id;
  const dressed = withEntry(look, SUIT, other);
  // Without the last digit, an appearance id equals the id of its suit.
  const changed = [Key.toukui, Key.shenti, Key.tui].map((part) => Math.floor(dressed[part]! / 10));
  expect(changed).toEqual([other, other, other]);
  expect(toolEntries(SUIT, dressed).find(({ select }) => select)?.id).toBe(other);

  const woman = { ...look, [Key.gender]: 1 };
  const [face] = toolEntries(Key.lian, woman);
  // The face comes from the women's list, so it must turn gender 0 into 1.
  expect(withEntry({ ...look, [Key.gender]: 0 }, Key.lian, face.id)[Key.gender]).toBe(1);
});
