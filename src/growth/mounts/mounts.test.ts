/*
 * Plays the mount feature against a sandbox server and compares the client's models with the
 * server's record, beside direct checks of the pure rules. One session, started in `beforeAll`, is
 * shared through `playing`, so mounts, items and server trouble left by one test are still there
 * for the next. Actions go through the model, through taps on views or straight into the server
 * with `server.step`; `pass` then lets time run so that answers can arrive before the sides are
 * compared.
 */
import { beforeAll, describe, expect, test, vi } from 'vitest';
import { powerOf } from '../../../sandbox/core/strength';
import { playerSide } from '../../../sandbox/fights/contenders';
import { closeRewards, type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { text } from '../../core/text/words';
import type { ItemRenderer } from '../../core/view/ItemRenderer';
import { frame } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { DisguiseMainView } from '../../role/wardrobe';
import { EquipSkinWin, type SkinOption } from '../../role/wardrobe/details/EquipSkinWin';
import { WarnWin } from '../../ui/popups/warn/WarnWin';
import { ShowDataKey } from '../../ui/spine';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import type { MountSwallowItem } from './cells';
import { MountEntranceView } from './MountEntranceView';
import type { MountMainPanel } from './MountMainPanel';
import { MountMainWin } from './MountMainWin';
import { MountSummonPanel } from './MountSummonPanel';
import { MountSwallowView } from './MountSwallowView';
import {
  type Mount,
  placePrice,
  qualityOf,
  resetReturn,
  riddenAttributes,
  STONE,
  skillOf,
  smeltReturn,
  swallowGain,
  TOKEN,
  untilRare,
} from './rules';

const tables = () => GameModules.Config;
let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 60');
  await playing.pass(2);
  for (const item of [1, STONE, TOKEN]) await playing.gm(`give ${item} 100000`);
});

const like = (more: Partial<Mount>): Mount => ({
  uid: 9,
  id: 22_231,
  level: 1,
  star: 0,
  skills: [],
  lock: false,
  ...more,
});

/** Checks that client and server have the same mounts and power. */
function agree(when: string): void {
  // Fields that the two sides do not share in the same form are taken out first, since `toEqual`
  // would fail on them. Bonds and places are thus not compared directly, and the equipped uid gets
  // its own check below.
  const { newest: _newest, places: _places, ...record } = playing.me.mounts;
  const { equippedUid, swordBond: _bonds, gridCount: _count, ...own } = GameModules.MountModel.mountInfo!;
  // Another server does not mark the offers that the player has taken.
  const unmarked = (info: typeof record) => ({
    ...info,
    optionalSwords: info.optionalSwords.map(({ isTaken: _isTaken, ...mount }) => mount),
  });
  expect(unmarked(own), when).toEqual(unmarked(record));
  const { plan, choices } = playing.me.equip;
  const inPreset = GameModules.PresetModel.GetSetInfoByPlan(plan)?.sword;
  // The server keeps the equipped mount as a choice of the active plan, so both the client's
  // `equippedUid` and its preset for that plan have to name it.
  expect([equippedUid, inPreset], when).toEqual([choices[plan].sword, choices[plan].sword]);
  expect(GameModules.RoleModel.calAllPower(), when).toBe(powerOf(playing.context()));
}

test('after random taps on a bad connection both sides agree, and no used or planned mount was consumed', async () => {
  const { MountModel: model, PresetModel: presets } = GameModules;
  const { server, pass, me } = playing;
  agree('at first');
  for (const kind of [22_231, 22_253, 22_272]) await playing.gm(`give ${kind} 2`);
  agree('with more of them');
  let seed = 7;
  const any = (count: number): number => {
    // The fixed seed makes the order of draws repeatable. The first call gives 7 × 16807 = 117649,
    // which `any(6)` turns into 1, so round 0 runs without refusals. Adding or moving a call of
    // `any` changes the draws after it.
    seed = (seed * 16807) % 2147483647;
    return seed % count;
  };
  // Needs at least one mount: for an empty list `any(0)` is NaN and `one()` undefined, so reading
  // its uid would throw.
  const one = () => model.getAllMountData()[any(model.getAllMountData().length)];
  // `any(n) ||` lets a deed through only on a 0, about once in n picks, which keeps releases,
  // resets and plan changes rarer than upgrades and merges.
  const deeds = [
    () => model.SendUpgrade(one().uid),
    () => model.SendUpgrade(model.getEquippedMount()),
    () => {
      const mount = one();
      // Prefers a partner of the same kind, as a merge needs one. The fallback may be another kind
      // or the mount itself, and must then change nothing.
      const other = model.getAllMountData().find(({ id, uid }) => id === mount.id && uid !== mount.uid);
      model.SendSwallow(mount.uid, (other ?? one()).uid);
    },
    () => any(4) || model.SendRelease(one().uid),
    () => any(4) || model.SendReset(one().uid),
    () => any(4) || model.SendBuyGrid(),
    () => any(2) || model.sendLock(one().uid, !any(4)),
    () => any(3) || model.sendEquip(one().uid),
    () => model.sendSummon(model.mountInfo!.optionalSwords[any(3)].uid),
    () => model.sendRefresh(!any(3)),
    () => any(9) || presets.sendChangeMainPlan(any(3)),
    () => any(9) || model.sendSetWish(22_272),
    () => any(9) || model.SendEquipSkin([-1, 0, one().id][any(3)]),
  ];
  for (let i = 0; i < 200; i++) {
    // In about one round of six the server refuses merges, summons and rides, and the client must
    // still end up with the server's state.
    server.trouble = any(6) ? {} : { mountSwallow: 'refused', mountSummon: 'refused', mountRide: 'refused' };
    for (let j = 0; j < 4; j++) deeds[any(deeds.length)]();
    await pass(0.1 * any(3));
    const left = new Set(me.mounts.data.map(({ uid }) => uid));
    // Checked on the server's record after each round: no plan may name a mount that is gone.
    // Plans without a mount drop out through `?? []`.
    const planned = Object.values(me.equip.choices).flatMap(({ sword }) => sword ?? []);
    expect(planned.filter((uid) => !left.has(uid))).toEqual([]);
    // Only rounds 0, 5, 10 and so on are compared, after a longer pause; in between, answers may
    // be outstanding and the sides may rightly differ.
    if (i % 5) continue;
    await pass(0.8);
    agree(`after ${i} rounds`);
  }
  expect(model.getAllMountData().some(({ star }) => star > 0)).toBe(true);
  expect(model.getAllMountData().length).toBeLessThanOrEqual(model.getGridCount());
  // The last round may have left refusals switched on, and the next tests use the same server.
  server.trouble = {};
  await pass(2);
});

test('locked, used and different mounts cannot be merged into another one', async () => {
  const { mounts: feature } = await import('../../../sandbox/mounts');
  const { server, me } = playing;
  server.step(me.id, (context) => {
    const { mounts, equip } = context.player;
    // Uid 1 is the target, 2 is locked, 3 is chosen in each plan and 4 is another kind. The loop
    // also tries the target as its own material, and uid 5, which is not in the list.
    mounts.data = [like({ uid: 1 }), like({ uid: 2, lock: true }), like({ uid: 3 }), like({ uid: 4, id: 22_232 })];
    for (const choices of Object.values(equip.choices)) choices.sword = 3;
    for (const matUid of [1, 2, 3, 4, 5])
      expect(() => feature.requests!.mountSwallow!(context, { targetUid: 1, matUid }), `${matUid}`).toThrow();
    mounts.data[1].lock = false;
    expect(feature.requests!.mountSwallow!(context, { targetUid: 1, matUid: 2 })?.data).toMatchObject({
      uid: 1,
      star: 1,
    });
    // The list was replaced directly on the server, so the client has to be told by this push
    // before `agree` compares the two.
    context.push('mountInfo', feature.record!(context) && (feature.record!(context) as { swordInfo: never }).swordInfo);
  });
  await playing.pass(1);
  agree('afterwards');
});

test('offers follow the published chances, and the wish is guaranteed with its last refresh', async () => {
  const { mounts: feature } = await import('../../../sandbox/mounts');
  const { server, me } = playing;
  const counts: Record<number, number> = {};
  const { callRates, callWishCount } = tables().SwordBaseConfig!;
  const draws = 30_000;
  const since: number[] = [];
  server.step(me.id, (context) => {
    const { mounts } = context.player;
    const refresh = () => {
      context.player.items[TOKEN] = 1000;
      return feature.requests!.mountRefresh!(context, { free: false })!.optionalSwords;
    };
    // With no wish set, the guarantee cannot distort the chances counted first. The counter must
    // also be 0 when the wish is set below, or the expected positions would shift.
    Object.assign(mounts, { wishId: 0, wishCounter: 0 });
    for (let i = 0; i < draws; i++)
      for (const mount of refresh()) counts[qualityOf(tables(), mount)] = (counts[qualityOf(tables(), mount)] ?? 0) + 1;
    mounts.wishId = 22_271;
    for (let i = 1; i <= 3 * callWishCount; i++) {
      const hasWish = refresh().some(({ id }) => id === 22_271);
      // The counter returns to 0 with the guaranteed refresh. The wish may turn up earlier by
      // chance, but in this offer it must be present.
      if (!mounts.wishCounter) since.push(i);
      if (!mounts.wishCounter) expect(hasWish).toBe(true);
    }
  });
  expect(since).toEqual([1, 2, 3].map((time) => time * callWishCount));
  // Three offers per refresh make 90,000 samples. A rate of 1000 would mean 9000 expected, and the
  // limit allows 540 either way. A quality that never came up gives NaN, which fails too.
  for (const [quality, rate] of Object.entries(callRates!))
    expect(Math.abs(counts[Number(quality)] / (3 * draws) - rate / 10_000), `quality ${quality}`).toBeLessThan(0.006);
  await playing.gm(`give ${TOKEN} 1000`);
});

describe('rules', () => {
  test('a reset refunds a part of the levels, and each slot costs more up to the last one', () => {
    const base = {
      gridInitialCount: 4,
      gridCountMax: 8,
      gridBuy: [50, 100, 200],
      resetReturnRate: 75,
      swallowReturnRate: 33,
    };
    const levels = [10, 20, 30, 40].map((count, i) => [i + 1, { consumes: { id: STONE, count }, attrs: {} }]);
    const few = {
      SwordConfig: { 1: { id: 1, quality: 3 } },
      SwordLevelConfig: { 3: Object.fromEntries(levels) },
      SwordBaseConfig: { ...base, swallowReturn: { 3: 15 } },
    } as never;
    const mount = like({ id: 1, level: 4 });
    // At level 4 the costs of levels 1 to 3 are paid, 60 in all. A reset returns 75 % of it, 45;
    // smelting returns 33 %, 19.8 rounded down to 19, plus the fixed 15 for quality 3.
    expect([resetReturn(few, mount), smeltReturn(few, mount)]).toEqual([45, 34]);
    // With 7 places the index would be 3, past the end of the list, so the last price of 200
    // repeats; at 8 the maximum is reached and there is no price.
    expect([4, 5, 6, 7, 8].map((places) => placePrice(few, places))).toEqual([50, 100, 200, 200, undefined]);
    // Of 23 refreshes 3 belong to the current period of 10, so 7 remain; at 30 a new period begins
    // with all 10 ahead.
    expect([23, 30].map((counted) => untilRare(10, counted))).toEqual([7, 10]);
  });

  test('merging stops at the last star and at the highest levels of passive skills', () => {
    const grown = (levels: number[]) => levels.map((level) => ({ id: 101, quality: 3, level }));
    const gain = (star: number, other: number, levels: number[]) =>
      swallowGain(like({ star, skills: grown(levels) }), like({ star: other }));
    // A material with 1 star brings 2, which takes 38 exactly to 40. In the next case 39 + 2 is
    // cut to 40, and with 39 of 40 passive levels taken only one more fits.
    expect(gain(38, 1, [1])).toEqual({ star: 40, passives: 2 });
    expect(gain(39, 1, [10, 10, 10, 9])).toEqual({ star: 40, passives: 1 });
    expect(gain(3, 0, [10, 10, 10, 10])).toEqual({ star: 4, passives: 0 });
  });

  test('of two passive skills for one attribute only the stronger counts, and bonds count without a mount', () => {
    // Both skills share an id, and `slice(1)` keeps just the one at level 7. The equality holds as
    // long as the loaded tables let one skill per attribute count.
    const skills = [1, 7].map((level) => ({ id: 105, quality: 5, level }));
    const [both, better] = [skills, skills.slice(1)].map((each) =>
      riddenAttributes(tables(), like({ skills: each }), []),
    );
    expect(both).toEqual(better);
    expect(riddenAttributes(tables(), null, [1])).toEqual(tables().SwordBondConfig![1]!.addAttrs);
  });

  test('a skill is locked before its first star', () => {
    const { skills, skillConds } = tables().SwordConfig![22_231]!;
    // At star 0 no condition is met, so the level is 0, but the first skill's id is still given,
    // with the star that unlocks it.
    expect(skillOf(tables(), like({}))).toEqual({ id: skills[0], level: 0, star: skillConds[0] });
    expect(skillOf(tables(), like({ star: 40 }))).toMatchObject({ id: skills.at(-1), level: skills.length });
  });
});

test("the current mount takes part in the player's fights", async () => {
  await playing.gm('mount 22272 10 5');
  const { MountModel: model } = GameModules;
  // −1 makes the visible mount follow the equipped one. The random taps may have left 0 or a fixed
  // kind, which could break the last check.
  model.SendEquipSkin(-1);
  model.sendEquip(model.getAllMountData().at(-1)!.uid);
  await playing.pass(1);
  const { entity, contender } = playerSide(playing.context());
  expect(Object.values(entity.parts!)).toContain(22_272);
  expect(contender.helpers!.some(({ skill }) => skill.heals)).toBe(true);
  expect(entity.showInfo!.fashionMap![5]).toBe(22_272);
});

test('a mount selected in the overview is visible, also if the player wore a mount of the wardrobe', async () => {
  const { FashionModel: looks, ViewManager: windows } = GameModules;
  const visible = () => looks.GetShowServerData().fashionMap![5];
  const costume = looks.GetFashionList(5).at(-1)!;
  await playing.gm(`give ${costume} 1`);
  await playing.gm('mount 22272');
  looks.sendChangeFshion(costume, 5);
  await playing.pass(1);
  expect(visible()).toBe(costume);
  windows.closeAll();
  tap(windows.open(MountEntranceView)!.skinBtn);
  const choice = windows.getView(EquipSkinWin)!;
  await playing.pass(1);
  const option = (choice.list.children as ItemRenderer<SkinOption>[]).find(({ data }) => data.id > 0)!;
  const { id } = option.data;
  tap(option);
  tap(choice.confirmBtn);
  await playing.pass(1);
  expect(visible()).toBe(id);
  windows.closeAll();
});

test('a mount is selected with its button, merging an upgraded one asks for confirmation, and it is consumed once', async () => {
  const { MountModel: model, ViewManager: windows } = GameModules;
  const { gm, pass } = playing;
  windows.closeAll();
  for (const level of [1, 3]) await gm(`mount 22273 ${level} 1`);
  // Rare mounts of the tests before may still be on show.
  for (; windows.isShowingQueue; await pass(1)) windows.closeAll();
  const [target, material] = model.getAllMountData().slice(-2);
  const view = windows.open(MountSwallowView, target.uid)!;
  await pass(1);
  tap((view.list.getElementAt(0) as MountSwallowItem).selectBtn);
  await pass(0.5);
  expect([view.groupSelect.visible, view.groupSwallow.visible]).toEqual([false, true]);
  tap(view.btnSwallow);
  await pass(1);
  expect(model.getMountDataByUid(material.uid)).not.toBeNull();
  tap(windows.getView(WarnWin)!.sureBtn);
  await pass(1.5);
  // One star of the target, one of the material and one for the merge itself make 3.
  expect([model.getMountDataByUid(material.uid), model.getMountDataByUid(target.uid)!.star]).toEqual([null, 3]);
  expect([view.groupSelect.visible, view.groupEmpty.visible]).toEqual([true, true]);
  await pass(10);
  expect(isOpen('GetRewardView'), 'the returned stones wait below the result').toBe(true);
  windows.closeAll();
});

test('quick locks of two mounts both arrive', async () => {
  const { MountModel: model } = GameModules;
  for (let i = 0; i < 2; i++) await playing.gm('mount 22231');
  const uids = model
    .getAllMountData()
    .slice(-2)
    .map(({ uid }) => uid);
  // Both requests go out before either is answered, so a client that let one replace the other
  // would lose a lock.
  for (const uid of uids) model.sendLock(uid, true);
  await playing.pass(0.5);
  expect(uids.map((uid) => model.getMountDataByUid(uid)!.lock)).toEqual([true, true]);
});

test('on the summon page a double tap summons once, and a refusal allows the next tap', async () => {
  const { MountModel: model, ViewManager: windows } = GameModules;
  const { gm, pass, server, me } = playing;
  server.step(me.id, ({ player }) => void player.mounts.data.splice(1));
  await gm('mount 22231');
  // The places, the skin and the kinds that the player had are missing in some servers' news.
  const { gridCount, unlocked, skinId, ...news } = model.mountInfo!;
  server.step(me.id, (context) => context.push('mountInfo', { ...news, data: context.player.mounts.data }));
  await gm(`give ${TOKEN} 1000`);
  const win = windows.open(MountMainWin, MountSummonPanel)!;
  await pass(1);
  const page = win.getSubViewByIndex(1) as MountSummonPanel;
  // Fields absent from the push must keep their values; overwriting them with undefined would fail
  // here.
  expect(model.mountInfo).toMatchObject({ gridCount, unlocked, skinId });
  const left = () => model.mountInfo!.optionalSwords.filter((mount) => !model.isSummoned(mount)).length;
  server.trouble = { mountRefresh: 'refused' };
  model.mountInfo!.optionalSwords = [];
  tap(page.btnRefresh);
  await pass(1);
  expect(left()).toBe(0);
  server.trouble = {};
  const { id, count } = GameModules.Config.SwordBaseConfig!.callRefreshConsume;
  const owned = (): number => GameModules.ItemModel.GetItemCount(id);
  const funds = owned();
  tap(page.btnRefresh);
  // Retries in steps of 0.1 until the offers are there, so that the next tap follows closely on
  // their arrival. A long fixed pause would miss the quick second tap.
  await vi.waitFor(async () => {
    await pass(0.1);
    expect(left()).toBe(3);
  });
  tap(page.btnRefresh);
  await pass(1);
  expect([left(), owned()], 'a quick second tap replaces no offer that the player has not seen').toEqual([
    3,
    funds - count,
  ]);
  await closeRewards(pass);
  const before = model.getAllMountData().length;
  tap(page.btnSummon);
  tap(page.btnSummon);
  await pass(1);
  // Without the client's own marks, `left` has to recognise the summoned offer by the mounts the
  // player owns.
  for (const mount of model.mountInfo!.optionalSwords) delete mount.isTaken;
  expect([model.getAllMountData().length, left()]).toEqual([before + 1, 2]);
  AppInfo.supportAd = true;
  // With 1 of 3 free refreshes used the button offers 2/3; with 3 used it shows 0 and is disabled.
  // Advancing the frames lets the page update before it is read.
  const free = [1, 3].map((used) => {
    model.setFreeRefreshCount(used);
    frame.advance(20);
    return [page.freeLab.text, page.btnFree.enabled];
  });
  // Switched back before the check, so that a failure there does not leave adverts on for later
  // tests.
  AppInfo.supportAd = false;
  expect(free).toEqual([
    [`${text(30030609)}2/3`, true],
    [`${text(30030609)}0`, false],
  ]);
  windows.closeAll();
});

test('an affordable costume shows red dots on the path to the mount costumes', async () => {
  const { RedManager: dots, ViewManager: windows } = GameModules;
  windows.closeAll();
  const isRed = () => dots.getKeyRedStatu(RedTrees.YangchengTree, 'SwordFashion');
  expect(isRed()).toBe(false);
  // Offers for jade never show a red dot.
  const look = Object.values(tables().FashionConfig!).find((row) => row?.type === ShowDataKey.sword && row.shopId)!;
  // One stone is affordable with the stock from the start. The change stays in the shared tables,
  // so a test added after this one would see it.
  tables().ShopConfig![look.shopId!]!.cost = [{ id: STONE, count: 1 }];
  dots.updateAllTree();
  expect(isRed()).toBe(true);
  const panel = windows.open(MountMainWin)!.getSubViewByIndex(0) as MountMainPanel;
  await playing.pass(0.6);
  expect(panel.btnFashion.getChildByName('redPoint')?.visible).toBe(true);
  tap(panel.btnFashion);
  await playing.pass(0.6);
  const looks = windows.getView(DisguiseMainView)!.getSubViewByIndex(0);
  expect(looks).toMatchObject({ showType: ShowDataKey.sword });
});
