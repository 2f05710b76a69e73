import { beforeAll, expect, test } from 'vitest';
import { powerOf } from '../../../sandbox/core/strength';
import { type Playing, startPlaying } from '../../../sandbox/playing';
import { GameModules } from '../../core/modules/GameModules';
import { EGG, type Pet } from './rules';

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 60');
  await playing.pass(2);
  for (const item of [1, 24, 25, 26, 36, 37, 162]) await playing.gm(`give ${item} 100000`);
});

const bySlot = (a: Pet, b: Pet) => a.slot - b.slot;

/** Both sides have the same pets, and no two of them stand on one field. */
function agree(when: string): void {
  const { newest: _newest, ...record } = playing.me.pets;
  const info = GameModules.PetModel.petInfo!;
  expect({ ...info, pets: [...info.pets].sort(bySlot) }, when).toEqual({
    ...record,
    pets: [...record.pets].sort(bySlot),
  });
  expect(new Set(info.pets.map(({ slot }) => slot)).size, when).toBe(info.pets.length);
  expect(GameModules.RoleModel.calAllPower(), when).toBe(powerOf(playing.context()));
}

test('whatever quick fingers do, each pet is on both sides once', async () => {
  const { PetModel: model } = GameModules;
  const { server, pass } = playing;
  agree('at first');
  let seed = 5;
  const any = (count: number): number => {
    seed = (seed * 16807) % 2147483647;
    return seed % count;
  };
  const one = (): Pet => model.petInfo!.pets[any(model.petInfo!.pets.length)] ?? { uid: 0, slot: 0 };
  const field = () => any(15) - 3;
  const twins = (): [Pet, Pet] => {
    const a = one();
    return [a, model.petInfo!.pets.find(({ id, uid }) => uid !== a.uid && id === a.id) ?? one()];
  };
  const deeds = [
    () => model.sendUseEgg(24 + any(3)),
    () => model.sendUseEgg(EGG),
    () => model.sendChangeSlot(one().uid, field()),
    () => {
      const [a, b] = twins();
      model.sendCompose(a.uid, b.uid, a.slot, b.slot);
    },
    () => {
      const [a, b] = twins();
      model.sendPetEat(a.uid, b.uid, a.slot, b.slot);
    },
    () => model.sendUpgrade(one().uid, 1 + any(10)),
    () => model.sendReset(one().uid),
    () => any(4) || model.sendLock(one().uid, any(3) === 0),
    () => model.sendWashSkill(one().uid),
    () => model.sendLockSkill(one().uid, any(2) === 0, 0),
    () => any(9) || model.sendBuyField(),
    () => any(9) || model.sendAutoCompose(4),
    () => any(9) || model.sendAtlasReward(-1),
  ];
  for (let i = 0; i < 120; i++) {
    server.trouble = any(6) ? {} : { petMerge: 'refused', petMove: 'refused', petHatch: 'refused' };
    for (let j = 0; j < 5; j++) deeds[any(deeds.length)]();
    await pass(0.1 * any(3));
    if (i % 5) continue;
    await pass(0.8);
    agree(`after ${i} rounds`);
  }
  expect(playing.me.pets.newest).toBeGreaterThan(30);
});
