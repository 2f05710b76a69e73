import { expect, test } from 'vitest';
import { powerOf } from '../../sandbox/core/strength';
import { makePiece } from '../../sandbox/equip/pieces';
import { startPlaying } from '../../sandbox/playing';
import { GameModules } from '../core/modules/GameModules';

test('client and server agree on the power, whatever the player wears, grows and changes', async () => {
  const { me, pass, context, gm, server } = await startPlaying();
  const {
    RoleModel: role,
    EquipModel: equips,
    BoxLayerModel: box,
    PresetModel: presets,
    FormationModel: wings,
    SpiritModel: spirits,
    FashionModel: looks,
  } = GameModules;
  let seed = 11;
  const chance = () => {
    seed = (seed * 16807) % 2147483647;
    return seed / 2147483647;
  };
  const any = (count: number) => Math.floor(chance() * count);
  role.sendKungfuSwitch(1, 0, () => looks.InitShowData(1, 0));
  me.unlock.unlocked.push(123, 124);
  for (const item of [2, 8, 60, 61, 89, 118, 800, 24002]) await gm(`give ${item} 100000`);

  /** A new piece for both sides, which goes into some plan. */
  const wear = () => {
    const piece = makePiece(chance, ++me.box.uid, 1 + any(60), 1 + any(7));
    server.step(me.id, ({ player }) => void player.equip.open.push(piece));
    equips.addEquipToOpenList({ ...piece, attrs: { ...piece.attrs } });
    const plan = any(3);
    if (equips.getMapEquipInfo(piece.type, plan)) box.doEquipReplace(piece, plan);
    else box.doEquipAdd(piece, plan);
  };
  const deeds = [
    wear,
    wear,
    wear,
    () => presets.sendChangeMainPlan(any(3)),
    () => gm(`level ${1 + any(60)}`),
    () => looks.sendChangeSuit(28101, 0),
    () => looks.sendSuitColorUnlock([28101, 28102, 28201][any(3)], any(3)),
    () => gm(`give ${[301014, 302014, 28301 + 275000, 309014, 10101 + any(6), 10501 + any(3)][any(6)]} 1`),
    () => looks.sendDressStarUp(28301, looks.getFashionStarLevel(28301) + 1),
    async () => {
      await gm('give 7 20');
      wings.sendFormationUpgrade(20);
    },
    () => wings.isFull && wings.sendFormationUpgradeGrade(),
    () => wings.sendFormationEnchant(-1),
    () => spirits.SendUpgrade(chance() < 0.5),
    () => spirits.SendSwitch(24001 + any(2)),
  ];
  const seen = new Set<number>();
  for (let i = 0; i < 150; i++) {
    await deeds[any(deeds.length)]();
    await pass(0.5);
    expect(role.calAllPower(), `after ${i} deeds`).toBe(powerOf(context()));
    seen.add(role.calAllPower());
  }
  expect(seen.size).toBeGreaterThan(30);
});
