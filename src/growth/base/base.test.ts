/*
 * Tests record lists, the selection of a main item with materials, and the dismantling window
 * against one shared list of pets. `beforeEach` rebuilds that list, so a test may change it
 * freely. `MaterialChoice` and the window read it through a function, so they see records that a
 * test drops. The window is driven by taps on a test stage, and a mock receives what it sends.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { GameModules } from '../../core/modules/GameModules';
import { frame } from '../../engine';
import * as features from '../../features';
import { startUi, tap } from '../../ui/testStage';
import { MaterialChoice } from './choice';
import { type Decompose, DecomposePanel } from './DecomposePanel';
import { dropRecords, putRecord } from './records';

interface Pet {
  uid: number;
  quality: number;
  isUsed?: boolean;
}
const TIP = 7;
const refusal = ({ isUsed }: Pet) => (isUsed ? TIP : undefined);
let pets: Pet[];
beforeEach(() => {
  // Uids are 1 to 6. Index 2, uid 3, is in use, so it has quality 2 like its neighbours but must
  // be refused as a material.
  pets = [1, 2, 2, 2, 2, 3].map((quality, i) => ({ uid: i + 1, quality, isUsed: i === 2 }));
});

test('a changed record replaces the old one, whose object stays unchanged for its other users', () => {
  const [, before] = pets;
  expect([putRecord(pets, { uid: 2, quality: 5 }), putRecord(pets, { uid: 9, quality: 1 })]).toEqual([false, true]);
  expect([pets[1].quality, before.quality, pets.length]).toEqual([5, 2, 7]);
  // The result follows the order of the list, not of the request, and the unknown uid 40 is
  // ignored.
  expect(dropRecords(pets, [9, 1, 40]).map(({ uid }) => uid)).toEqual([1, 9]);
  expect(pets.map(({ uid }) => uid)).toEqual([2, 3, 4, 5, 6]);
});

describe('a main piece with its materials', () => {
  const start = () =>
    new MaterialChoice<Pet>(
      {
        keyOf: ({ uid }) => uid,
        most: () => 2,
        fits: (main, { quality }) => quality === main.quality,
        leads: ({ quality }) => quality > 1,
        refusal,
      },
      () => pets,
    );
  const uids = (list: readonly Pet[]) => list.map(({ uid }) => uid);

  test('taps select the main piece and then suitable materials, up to the maximum', () => {
    const choice = start();
    expect(uids(choice.candidates)).toEqual([2, 3, 4, 5, 6]);
    // Uid 1 cannot lead, so uid 2 becomes the main piece. Uid 6 has another quality and is
    // ignored, then 4 and 5 fill both places.
    for (const i of [0, 1, 5, 3, 4]) choice.tap(pets[i]);
    expect([choice.main!.uid, uids(choice.materials), choice.isFull]).toEqual([2, [4, 5], true]);
    expect(uids(choice.candidates)).toEqual([3, 4, 5]);
    choice.tap(pets[3]);
    // The tap on uid 4 deselects it. Uid 3 is a candidate, but a tap on it returns the refusal.
    expect([uids(choice.materials), choice.tap(pets[2])]).toEqual([[5], TIP]);
  });

  test('removed records are no longer selected, and the selection can be filled up again', () => {
    const choice = start();
    choice.tap(pets[1]);
    choice.fill();
    expect(uids(choice.materials)).toEqual([4, 5]);
    dropRecords(pets, [4]);
    expect([uids(choice.materials), choice.isFull]).toEqual([[5], false]);
    dropRecords(pets, [2]);
    // Without its main record the choice offers main pieces again, although the key of uid 5 is
    // still stored.
    expect([choice.main, uids(choice.candidates)]).toEqual([undefined, [3, 5, 6]]);
  });
});

describe('dismantling', () => {
  const send = vi.fn();
  class PetDecompose extends DecomposePanel<Pet> {
    protected override events = ['PETS_CHANGED'];
    protected override decompose(): Decompose<Pet> {
      return {
        items: () => pets,
        keyOf: ({ uid }) => uid,
        look: ({ quality }) => ({ quality }),
        qualityOf: ({ quality }) => quality,
        upTo: [{ quality: 0, text: 'none' }],
        refusal,
        returns: (chosen) => [{ id: 1, count: chosen.length }],
        send,
      };
    }
  }
  startUi({ ...features, PetDecompose }, { LanguageConfig: {} });
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  const tips = vi.spyOn(GameModules.UserTips, 'showTipsByLangId').mockImplementation(() => {});
  afterEach(() => GameModules.ViewManager.closeAll());

  test('sends the selected records and their refund, but not those used in a plan', () => {
    const { box } = GameModules.ViewManager.open(PetDecompose)!;
    frame.advance(600);
    tap(box.decomposeBtn);
    // Uid 3 is refused with a tip, and the second tap on uid 6 takes it back, which leaves uids 1
    // and 5.
    for (const i of [0, 2, 4, 5, 5]) tap(box.itemList.getElementAt(i)!);
    expect([send.mock.calls.length, tips.mock.calls.flat()]).toEqual([0, [TIP]]);
    tap(box.decomposeBtn);
    expect(send).toHaveBeenCalledExactlyOnceWith([pets[0], pets[4]], [{ id: 1, count: 2 }]);
  });
});
