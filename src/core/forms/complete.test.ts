import { beforeAll, expect, test } from 'vitest';
import { completePush, completeReply, completeTable, useForms } from './complete';

const PET = 0;
const PETS = 1;
const RECORD = 2;

beforeAll(() =>
  useForms({
    types: [
      { o: { name: 's', level: 'n', isLocked: 'b', skills: 3 } },
      { m: PET },
      { o: { pets: PETS, best: [PET] } },
      { l: 'n' },
      { o: { id: 'n' } },
      { m: 4 },
      { m: 5 },
    ],
    pushes: { 5: RECORD },
    replies: { 6: RECORD },
    tables: { PetConfig: PETS, EventConfig: 6 },
  }),
);

const empty = { name: '', level: 0, isLocked: false, skills: [] };

test('required members that were left out are empty, at all depths', () => {
  expect(completePush(5, { pets: { 7: { level: 3 }, 8: null } })).toEqual({
    pets: { 7: { ...empty, level: 3 }, 8: null },
  });
  expect(completePush(5, { pets: null, best: { name: '青' } })).toEqual({ pets: {}, best: { ...empty, name: '青' } });
  expect(completePush(5, undefined), 'a push without content').toEqual({ pets: {} });
  expect(completeTable('PetConfig', { 1: {} })).toEqual({ 1: empty });
  expect(completeTable('EventConfig', { 5: { 1: {}, 2: { id: 7 } } }), 'ids from the keys').toEqual({
    5: { 1: { id: 1 }, 2: { id: 7 } },
  });
});

test('a refusal, an empty reply and unknown messages stay as they are', () => {
  expect(completeReply(6, { result: 7 })).toEqual({ result: 7 });
  expect(completeReply(6, { result: 0 })).toEqual({ result: 0, pets: {} });
  expect(completeReply(6, undefined)).toBeUndefined();
  expect(completePush(9, { pets: 1 })).toEqual({ pets: 1 });
});
