/*
 * Compares the power that the client computes in RoleModel with the one that powerOf derives from
 * the state of the sandbox, and checks when the player is told about a change. One session,
 * started before the tests, is shared by them, so titles and looks left by one test are still
 * there for the next. Time is passed between a request and the comparison, so that replies can
 * arrive. The last test applies 600 pseudo-random deeds and compares after each.
 */
import { beforeAll, expect, test, vi } from 'vitest';
import { powerOf } from '../../sandbox/core/strength';
import { makePiece } from '../../sandbox/equip/pieces';
import { give } from '../../sandbox/items/counts';
import { type Playing, startPlaying } from '../../sandbox/testing/playing';
import { MessageCenter } from '../core/bus/MessageCenter';
import { MessageDef } from '../core/bus/MessageDef';
import { GameModules } from '../core/modules/GameModules';
import { registry } from '../core/modules/registry';
import { allRows } from '../growth/curios/rules';
import { talents } from '../growth/fate/rules';
import { gemOf } from '../growth/gems/rules';
import { GameUtil } from '../ui/values/GameUtil';

const WEEK = 7 * 86_400_000;
/** A title that expires after a week, and a permanent one. */
const [PASSING, LASTING] = [10106, 10101];
const STAGE = 5;

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
});

/**
 * Exact equality, without tolerance, so both sides must round alike. The context is fetched anew
 * at each call, and the text names the step in the failure message.
 */
const agree = (when: string) => expect(GameModules.RoleModel.calAllPower(), when).toBe(powerOf(playing.context()));

test('an expired title no longer adds power', async () => {
  const { gm, pass, server, me } = playing;
  const { RoleModel: role, FashionModel: looks } = GameModules;
  const before = role.calAllPower();
  await gm(`give ${PASSING} 1`);
  await pass(0.5);
  agree('with the title');
  expect([role.calAllPower() > before, looks.IsFashionActive(PASSING)]).toEqual([true, true]);
  looks.sendChangeFshion(PASSING, 101);
  // The title was given just before, so this stops about five seconds short of its expiry. The
  // 6000 ms further below carry the clock past it, and pass(8) lets both sides notice.
  server.advance(WEEK - 5000);
  await gm(`give ${LASTING} 1`);
  const both = role.calAllPower();
  server.advance(6000);
  await pass(8);
  agree('without it');
  expect(role.calAllPower()).toBeLessThan(both);
  expect([looks.IsFashionActive(PASSING), looks.GetCurFashionSkin(101), me.fashion[101]]).toEqual([false, 0, 0]);
});

test('the power of the first clothes is not announced', async () => {
  const { RoleModel: role, FashionModel: looks, UserTips } = GameModules;
  const tell = vi.spyOn(UserTips, 'showPowerTip');
  const before = role.calAllPower();
  // Looks are initialised before initPower, inside the callback of the reply. The power rises
  // here, yet showPowerTip must not be called.
  role.sendKungfuSwitch(2, 1, () => {
    looks.InitShowData(2, 1);
    role.initPower();
  });
  await playing.pass(0.5);
  expect([role.calAllPower() > before, tell.mock.calls]).toEqual([true, []]);
});

test('while boxes open by themselves, only changes by the player are announced above a window', async () => {
  const { RoleModel: role, UserTips, ViewManager } = GameModules;
  const automation = registry.get('OpenBoxAutoSettingModel')!;
  const tell = vi.spyOn(UserTips, 'showPowerTip').mockReturnValue(undefined);
  role.initPower();
  let power = role.calAllPower();
  // Each call returns one more than the last, so any recalculation sees a change and the rules for
  // announcing alone decide the number of messages.
  vi.spyOn(role, 'calAllPower').mockImplementation(() => ++power);
  const [EQUIPMENT, CURIOS, SPIRIT] = [1, 15, 17];
  /** Number of messages after these changes. */
  const told = async (...changes: number[][]): Promise<number> => {
    // Each array becomes one call of changeAttr: told([], [CURIOS]) makes two, the first without
    // slots. Clearing the spy first keeps earlier messages out of the count.
    tell.mockClear();
    for (const slots of changes) role.changeAttr(...slots);
    await playing.pass(0.1);
    return tell.mock.calls.length;
  };
  automation.isOpen = true;
  expect([await told([EQUIPMENT]), await told([])]).toEqual([1, 1]);
  vi.spyOn(ViewManager, 'currOpenNumByLayer').mockReturnValue(1);
  // With a window open and boxes opening by themselves, equipment, curios and a change without
  // slots stay silent, while the spirit still gets its message.
  expect([await told([EQUIPMENT]), await told([], [CURIOS]), await told([SPIRIT])]).toEqual([0, 0, 1]);
  automation.isOpen = false;
  expect(await told([EQUIPMENT], [SPIRIT], []), 'one message for a new preset').toBe(1);
  registry.get('GetRewardView')!.OpenWithItems([{ id: 1, count: 1 }]);
  expect(await told([SPIRIT]), 'among rewards').toBe(0);
  // Without this, calAllPower would go on counting upward in the next test and could not match the
  // server.
  vi.restoreAllMocks();
});

test('client and server compute the same power after every change of equipment and growth', async () => {
  const { me, pass, gm, server } = playing;
  const {
    RoleModel: role,
    EquipModel: equips,
    BoxLayerModel: box,
    PresetModel: presets,
    FormationModel: wings,
    SpiritModel: spirits,
    PetModel: pets,
    PetSoulModel: souls,
    FashionModel: looks,
    ItemModel: items,
    ArtifactModel: artifacts,
    BloodlineModel: bloodlines,
    CuriosModel: curios,
    GemModel: gems,
    FateModel: fate,
  } = GameModules;
  // The fixed seed gives the same sequence of draws in each run, which helps to reproduce a
  // failure. The first step gives 11 * 16807 = 184877. The seed stays between 1 and 2147483646,
  // hence chance() is below 1 and any(count) lies between 0 and count - 1.
  let seed = 11;
  const chance = () => {
    seed = (seed * 16807) % 2147483647;
    return seed / 2147483647;
  };
  const any = (count: number) => Math.floor(chance() * count);
  const fight = (way: number, gender: number) =>
    role.sendKungfuSwitch(way, gender, () => looks.InitShowData(way, gender));
  fight(1, 0);
  await gm('level 60');
  await pass(2);
  for (const item of [1, 2, 8, 25, 36, 60, 61, 64, 89, 106, 118, 261, 800, 27001, 27004, 4000102, 21002, 24002])
    await gm(`give ${item} 100000`);
  for (const item of [52, 53, 54, 191, 193, 128, 129]) await gm(`give ${item} 100000`);
  for (const soul of [64_031, 64_052, 64_063, 64_075]) await gm(`give ${soul} 1`);
  for (const artifact of ['16711 50 4', '16421 30 2', '16711 60 5 1']) await gm(`artifact ${artifact}`);
  for (const bloodline of [28_053, 28_064, 28_075, 28_091]) await gm(`give ${bloodline} 4`);
  for (const { id } of allRows(GameModules.Config).slice(0, 30)) await gm(`give ${id} 3`);
  await gm('heroes 20');
  GameModules.ValhallaModel.sendAutoEquip(1);
  await pass(0.5);
  // Units digit first, tens digit second: 21 becomes gemOf(Config, 1, 2).
  for (const gem of [11, 12, 21, 22]) await gm(`give ${gemOf(GameModules.Config, gem % 10, Math.floor(gem / 10))} 2`);

  /** Gives both sides a new item and puts it into a random plan. */
  const wear = () => {
    const piece = makePiece(chance, ++me.box.uid, 1 + any(60), 1 + any(7));
    server.step(me.id, ({ player }) => void player.equip.open.push(piece));
    // The client gets its own copy, including the attributes, so that a change on one side cannot
    // leak into the other and hide a difference.
    equips.addEquipToOpenList({ ...piece, attrs: { ...piece.attrs } });
    const plan = any(3);
    if (equips.getMapEquipInfo(piece.type, plan)) box.doEquipReplace(piece, plan);
    else box.doEquipAdd(piece, plan);
  };
  /** Ascends, after providing all that the next stage requires. */
  const ascend = () => {
    for (const task of Object.values(me.tasks).flat()) task.status = 20;
    server.step(me.id, (context) => give(context, [{ id: 3, count: 10_000_000 }]));
    role.sendStageUpgrade([], () => MessageCenter.ins().dispatch(MessageDef.ATTR_CHANGE, STAGE));
  };
  /** Changes the plan and checks the power that the window has predicted. */
  const changePlan = async () => {
    const plan = any(3);
    // Read before the request, because after the switch the same call would compute from the new
    // state and prove nothing about the forecast.
    const promised = GameUtil.calPowerByAttr(presets.getPlanAttr(plan));
    presets.sendChangeMainPlan(plan);
    await pass(0.5);
    expect(role.calAllPower(), `plan ${plan}`).toBe(promised);
  };
  // No plan has been switched yet, so preset 0 is the worn one, and the sum over its slots must
  // equal the power of the role.
  expect(GameUtil.calPowerByAttr(presets.getPlanAttr(0)), 'the power in the window of the presets').toBe(
    role.calAllPower(),
  );
  const anyPet = () => pets.petInfo!.pets[any(pets.petInfo!.pets.length)].uid;
  const anySoul = () => souls.getPetSouls()[any(souls.getPetSouls().length)].id;
  // Draws from the list as it is at that moment. An empty list gives undefined, and reading its id
  // or uid would throw.
  const oneOf = <Item>(all: readonly Item[]): Item => all[any(all.length)];
  const anyArtifact = () => oneOf(Object.values(artifacts.getArtifactInfo()).flat()).uid;
  const anyBloodline = () => oneOf(bloodlines.getBloodlineList()).uid;
  const anyCurio = () => oneOf(curios.getShownProps().filter(({ isHave }) => isHave)).id;
  const anyGem = () => oneOf(gems.getAllGem()).uid;
  const anyTalent = () => oneOf(talents(GameModules.Config).slice(0, 12)).id;
  // One entry is drawn per round with equal chance, so wear, listed three times, comes up about
  // three times as often as ascend. A deed may change nothing; what counts is that both sides
  // agree afterwards. The reset of fate is sent when any(5) gives 0, about once in five draws.
  const deeds = [
    wear,
    wear,
    wear,
    changePlan,
    ascend,
    () => gm(`level ${1 + any(60)}`),
    () => fight(1 + any(4), any(2)),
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
    () => wings.sendFormationEquip(21001 + any(2)),
    () => spirits.SendUpgrade(chance() < 0.5),
    () => spirits.SendSwitch(24001 + any(2)),
    () => pets.sendUseEgg(25),
    () => pets.sendChangeSlot(anyPet(), any(4) - 3),
    () => pets.sendUpgrade(anyPet(), 1 + any(20)),
    () => pets.sendAutoCompose(4),
    () => souls.cs_pet_soul_set(anyPet(), anySoul()),
    () => souls.cs_petSoul_wash(anySoul(), -1),
    () => souls.cs_pet_soul_wash_confirm(anySoul()),
    () => {
      // Drawn once, because the selected materials belong to this very soul.
      const id = anySoul();
      souls.cs_pet_soul_star_up(id, souls.getOneKeyStarUpSelectItems(id));
    },
    () => items.sendUseItem(4000102, 1),
    () => artifacts.sendArtifactEquip(anyArtifact()),
    () => artifacts.sendArtifactUpgrade(anyArtifact(), any(2), () => {}),
    () => artifacts.sendArtifactForge(anyArtifact()),
    () => artifacts.sendArtifactQuench(anyArtifact(), 0, 0),
    () => artifacts.sendArtifactQuenchRefresh(anyArtifact(), 0, () => {}),
    () => artifacts.sendArtifactQuenchRefreshConfirm(anyArtifact(), () => {}),
    () => artifacts.sendArtifactDecompose([anyArtifact()]),
    () => bloodlines.sendWear(anyBloodline()),
    () => bloodlines.sendRefining(anyBloodline()),
    () => bloodlines.sendBackRefining(anyBloodline(), any(2)),
    () => {
      const [main, ...others] = [anyBloodline(), anyBloodline(), anyBloodline()];
      bloodlines.sendCompose(main, others);
    },
    () => curios.sendUpgraph(anyCurio()),
    () => curios.sendStarUpgraph(anyCurio()),
    () => gems.sendSetGem(anyGem(), any(4), any(4), any(4) > 0),
    () => gems.sendAutoCompose(1 + any(2)),
    () => fate.sendChoose(any(2), anyTalent()),
    () => fate.sendSwitchPlan(any(2)),
    () => any(5) || fate.sendReset(any(2)),
  ];
  const seen = new Set<number>();
  for (let i = 0; i < 600; i++) {
    await deeds[any(deeds.length)]();
    await pass(0.5);
    agree(`after ${i} deeds`);
    seen.add(role.calAllPower());
  }
  // Guards against a run in which the deeds have no effect, where the comparisons would hold
  // trivially.
  expect(seen.size).toBeGreaterThan(100);
});
