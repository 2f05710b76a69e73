/*
 * Plays the bloodline feature against a sandbox server and checks that client and server reach the
 * same result. One session is started for the whole file, and time moves on when a test calls
 * pass. The early tests build on the state that the previous ones left, so their order matters;
 * the window tests set up their own bloodlines with fresh. Failures are produced through
 * server.trouble, which has to be cleared again because the server is shared.
 */
import { beforeAll, describe, expect, test, vi } from 'vitest';
import { powerOf } from '../../../sandbox/core/strength';
import { playerSide } from '../../../sandbox/fights/contenders';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { Share } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { RequestId } from '../../net/protocol/messages';
import { ChatData } from '../../social/chat/ChatData';
import { ChatCardItem } from '../../social/chat/cards';
import { sharedThing } from '../../social/chat/kinds';
import type { PopupScrollList2 } from '../../ui/popups';
import { WarnWin } from '../../ui/popups/warn/WarnWin';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import { BloodlineComposeAndSwapPanel } from './BloodlineComposeAndSwapPanel';
import { BloodlineDetailPanel } from './BloodlineDetailPanel';
import { BloodlineMainWin } from './BloodlineMainWin';
import { BY_ITEMS } from './BloodlineModel';
import type { BloodlineRefiningItem } from './BloodlineRefiningItem';
import { BloodlineRefiningPanel } from './BloodlineRefiningPanel';
import type { BloodlineItemIcon } from './cells';
import { nameOf } from './describe';
import { AMBER, ESSENCE, progressOf, skillsAt, starChances } from './rules';

/**
 * A function, because the tables are to be read when a test runs, not when the file is loaded.
 */
const tables = () => GameModules.Config;
let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 60');
  await playing.pass(2);
  // Large supplies of everything that is spent, so that requests don't fail for lack of items.
  for (const item of [1, 2, ESSENCE, AMBER, 28_001, 28_002]) await playing.gm(`give ${item} 100000`);
});

/** Checks that client and server have the same bloodlines and power. */
function agree(when: string): void {
  // The server's newest has no counterpart in the client's info, so it is taken out before
  // comparing.
  const { newest: _newest, bloodlines, ...record } = playing.me.bloodlines;
  const { bloodlines: own, wearUid, ...info } = GameModules.BloodlineModel.bloodlineInfo!;
  // Reduces both sides to the fields they share; the client's objects carry further ones, such as
  // quality and swapCost.
  const plain = (list: typeof own) => list.map(({ uid, id, luck, refineList }) => ({ uid, id, luck, refineList }));
  // Works on a clone, because removing serverIndex below would otherwise damage the live model.
  const sent = structuredClone(plain(own));
  for (const { refineList } of sent) for (const one of refineList) Reflect.deleteProperty(one, 'serverIndex');
  expect({ ...info, bloodlines: sent }, when).toEqual({ ...record, bloodlines: plain(bloodlines) });
  // The server keeps the worn bloodline in the active equipment plan, not in the bloodline record.
  expect(wearUid, when).toBe(playing.me.equip.choices[playing.me.equip.plan].bloodline);
  expect(GameModules.RoleModel.calAllPower(), when).toBe(powerOf(playing.context()));
}

test('after random taps on a bad connection both sides agree, and no worn or planned bloodline was used up', async () => {
  const { BloodlineModel: model, PresetModel: presets } = GameModules;
  const { server, pass, me } = playing;
  agree('at first');
  for (const kind of [28_031, 28_042, 28_053, 28_064, 28_075, 28_091]) await playing.gm(`give ${kind} 6`);
  agree('with more of them');
  // A fixed seed gives the same random numbers in each run. The first step turns 7 into 7 * 16807
  // = 117649, so any(2) would return 1. The products stay far below 2^53 and are therefore exact.
  let seed = 7;
  const any = (count: number): number => {
    seed = (seed * 16807) % 2147483647;
    return seed % count;
  };
  const list = () => model.getBloodlineList();
  const one = () => list()[any(list().length)];
  /** Random bloodlines of a quality, mostly ones that can be used as material. */
  const few = (quality: number, count: number, main: number) =>
    list()
      .filter((each) => each.quality === quality && (!any(20) || (each.uid !== main && !model.isKept(each.uid))))
      .slice(0, count)
      .map(({ uid }) => uid);
  // Deeds behind any(n) are carried out about once in n times, which keeps those that use up
  // bloodlines rare. About once in twenty times few skips its check of a candidate, so forbidden
  // materials are sent as well.
  const deeds = [
    () => model.sendRefining(one().uid),
    () => model.sendRefining(model.getCurWearUId()),
    () => model.sendBackRefining(one().uid, any(2)),
    () => model.sendRefineLock(one().uid, any(4), any(2)),
    () => model.sendSpecialRefining(one().uid, any(10)),
    () => any(3) || model.sendWear(one().uid),
    () => {
      const { uid, quality } = one();
      if (!any(4)) model.sendCompose(uid, few(quality, 2 + any(4), uid));
    },
    () => {
      const { uid, swapCost, swapCostCount } = one();
      const type = any(2);
      if (!any(4)) model.sendSwap(type, 0, uid, type === BY_ITEMS ? [] : few(swapCost, swapCostCount, uid));
    },
    () => any(9) || presets.sendChangeMainPlan(any(3)),
    () => any(9) || model.sendSetWish(7, 28_071 + any(5)),
    () => any(9) || model.sendPicReward(),
  ];
  for (let i = 0; i < 200; i++) {
    // About one round in six has a server that refuses these three requests.
    server.trouble = any(6)
      ? {}
      : { bloodlineCompose: 'refused', bloodlineRefine: 'refused', bloodlineWear: 'refused' };
    // Taken before the deeds: the bloodlines of all equipment plans, not just of the active one.
    // Empty plans add nothing.
    const kept = Object.values(me.equip.choices).flatMap(({ bloodline }) => bloodline ?? []);
    // Five deeds follow without waiting, and the pause after them may be zero, so requests overlap
    // with answers that are still under way.
    for (let j = 0; j < 5; j++) deeds[any(deeds.length)]();
    await pass(0.1 * any(3));
    const left = new Set(me.bloodlines.bloodlines.map(({ uid }) => uid));
    expect(kept.filter((uid) => !left.has(uid))).toEqual([]);
    // Both sides are compared in every fifth round only, after a longer pause in which outstanding
    // answers can arrive.
    if (i % 5) continue;
    await pass(0.8);
    agree(`after ${i} rounds`);
  }
  // These two make sure that the random deeds achieved something: bloodlines were used up and
  // tiers were reached.
  expect(list().length).toBeLessThan(30);
  expect(model.getMaxTier()).toBeGreaterThan(2);
  // Later tests use the same server and expect it to answer normally.
  server.trouble = {};
  await pass(2);
});

test('crystals give bloodlines, and their tooltip shows where to get more', async () => {
  const { BloodlineModel: model } = GameModules;
  const before = model.getBloodlineList().length;
  // Five crystals are used in one request, and each has to give one bloodline.
  model.Rpc(RequestId.useItem, { index: 28_001, count: 5, selects: null });
  await playing.pass(1);
  expect(model.getBloodlineList().length).toBe(before + 5);
  agree('after crystals');
  expect(GameModules.Config.AssetsConfig![28_001]!.itemWay!.length).toBeGreaterThan(1);
});

test('draws follow the published chances', async () => {
  const { server, me } = playing;
  const { bloodlines: feature } = await import('../../../sandbox/bloodlines');
  const uid = me.bloodlines.bloodlines[0].uid;
  const counts: Record<number, number> = {};
  const draws = 100_000;
  // Runs the request handler directly inside the server, since sending so many draws from the
  // client would take too long.
  server.step(me.id, (context) => {
    const bloodline = context.player.bloodlines.bloodlines[0];
    for (let i = 0; i < draws; i++) {
      // Each draw starts from the same luck and an empty list; otherwise luck would drift and the
      // slots would be full after a few draws.
      Object.assign(bloodline, { luck: 20, refineList: [] });
      context.player.items[ESSENCE] = 1e6;
      const { attr } = feature.requests!.bloodlineRefine!(context, { uid })!;
      counts[attr.star] = (counts[attr.star] ?? 0) + 1;
    }
  });
  // Synchronise the client, which has seen all essence used up.
  await playing.gm(`give ${ESSENCE} ${10 * draws}`);
  // With 100,000 draws the standard error is at most about 0.0016, so a deviation of 0.01 can
  // hardly come from chance. A star that was not drawn gives NaN and fails too.
  for (const [star, chance] of Object.entries(starChances(tables(), 20)))
    expect(Math.abs(counts[Number(star)] / draws - chance), `star ${star}`).toBeLessThan(0.01);
});

describe('bloodline tiers', () => {
  test('unlock skills: locked before the first tier, and without a next level at the last one', () => {
    // A table with one skill whose levels begin at tiers 2, 5 and 9. Tier 1 is below the first, so
    // level 0 is shown as locked; tier 5 meets two conditions and gives level 2 with 9 as the next
    // goal; tier 20 meets all three and has no next level.
    const own = {
      BloodlineConfig: { 1: { quality: 3, conditions: { 1: [2, 5, 9] }, skills: { 1: [101, 102, 103] } } },
    } as never;
    const at = (tier: number) => skillsAt(own, 1, tier)[0];
    expect(at(1)).toMatchObject({ skillId: 101, skillLv: 0, lock: true, lockCondition: 2 });
    expect(at(5)).toMatchObject({ skillId: 102, skillLv: 2, isMax: false, nextTier: 9, nextSkillId: 103 });
    expect(at(20)).toMatchObject({ skillId: 103, skillLv: 3, isMax: true, nextTier: undefined });
  });

  test('depend on the number of stars, up to the last tier', () => {
    const of = (...stars: number[]) =>
      progressOf(tables(), { id: 28_031, refineList: stars.map((star) => ({ star, attrs: {}, lock: 0 })) });
    expect(of()).toMatchObject({ curTier: 0, leftScore: 0, curScore: 0 });
    // Two stars of 7 score 50 points, enough for tier 4.
    expect(of(7, 7)).toMatchObject({ curTier: 4, curScore: 50 });
    // Equal bounds mark the last tier. The refining panel relies on this to show a full bar.
    expect(of(7, 7).leftScore).toBe(of(7, 7).rightScore);
    // A grade with a score of 0 or none must not count as reached, or a bloodline without stars
    // would start at tier 1.
    const unscored = { ...tables(), BloodlineGradeConfig: { 3: { 0: { attrs: {} }, 1: { attrs: {}, score: 0 } } } };
    expect(progressOf(unscored as never, { id: 28_031, refineList: [] }).curTier).toBe(0);
  });
});

test("the worn ancestor joins the player's fights", () => {
  const { entity, contender } = playerSide(playing.context());
  // Relies on the player wearing a bloodline after the earlier tests.
  const worn = GameModules.BloodlineModel.getBloodlineDataByUid(GameModules.BloodlineModel.getCurWearUId())!;
  expect(entity.parts![10_700]).toBe(worn.id);
  expect(contender.helpers!.find(({ pos }) => pos === 10_700)!.skill.strength).toBeGreaterThan(0.5);
});

test('a bloodline shared in the chat has a card that others can open', async () => {
  const uid = GameModules.BloodlineModel.getCurWearUId();
  GameModules.ShareModel.sendShareData(Share.Bloodline, [uid], 0);
  await playing.pass(1);
  const line = new ChatData();
  // Takes the newest line of the channel, which is the one just shared, and prepares it as the
  // chat does.
  line.disposeWorldChatData(GameModules.ChatModel.getChatDateList(0).at(-1), 0);
  const shared = sharedThing(line)!;
  const bloodline = GameModules.BloodlineModel.getBloodlineDataByUid(uid)!;
  expect(shared.words).toContain(nameOf(bloodline));
  const card = new ChatCardItem();
  playing.stage.addChild(card);
  card.data = shared;
  await playing.pass(0.1);
  expect(card.thingImg.source).toBe(`blood_${bloodline.id}`);
  card.destroy();
  // Calls the handler of the shared kind directly instead of tapping the card.
  shared.kind.open(shared.content, shared.line);
  await playing.pass(1);
  expect(isOpen('ChatBloodDetailPanel')).toBe(true);
});

describe('the bloodline windows', () => {
  // Opens a page in a new window. Trouble is cleared and everything else closed first, so nothing
  // is left over from the previous test.
  const open = async <Page>(page: abstract new () => Page): Promise<Page> => {
    playing.server.trouble = {};
    GameModules.ViewManager.closeAll();
    await playing.pass(1);
    const window = GameModules.ViewManager.open(BloodlineMainWin, page as never)!;
    await playing.pass(1);
    return window.commonWin.GetCurViewStackElement() as Page;
  };
  // Replaces all bloodlines on both sides. They get the uids 9001, 9002 and so on in the order of
  // the ids, and the first one is worn in every plan, so it can't serve as material.
  const fresh = async (ids: readonly number[]): Promise<void> => {
    const { server, me, pass } = playing;
    server.step(me.id, (context) => {
      const { player } = context;
      player.bloodlines.bloodlines = ids.map((id, i) => ({ uid: 9001 + i, id, luck: 0, refineList: [] }));
      player.bloodlines.newest = 9100;
      for (const choices of Object.values(player.equip.choices)) choices.bloodline = 9001;
    });
    // Restores the state, as after a lost connection.
    const { newest: _newest, ...info } = structuredClone(me.bloodlines);
    GameModules.BloodlineModel.initInfo({ ...info, wearUid: 9001 });
    // The client keeps its plans apart from the bloodline info, so they need the same change as
    // the server's.
    for (const set of Object.values(GameModules.EquipModel.getSetInfoMap())) set.bloodline = 9001;
    await pass(0.5);
  };
  const left = () => playing.me.bloodlines.bloodlines.map(({ uid }) => uid);

  test('the selected bloodline stays selected when the window is opened again', async () => {
    await fresh([28_031, 28_032, 28_033]);
    const cells = async () => (await open(BloodlineDetailPanel)).strip.list.children as BloodlineItemIcon[];
    tap((await cells()).find(({ data }) => data.uid === 9003)!);
    // The cells are fetched again because open has built a new window; the old ones belong to the
    // closed one.
    expect((await cells()).find(({ data }) => data.isLine)!.data.uid).toBe(9003);
  });

  test('a repeated tap refines once per answer, and a refusal allows the next one', async () => {
    await fresh([28_031, 28_032]);
    const page = await open(BloodlineRefiningPanel);
    const filled = () => playing.me.bloodlines.bloodlines[0].refineList.length;
    // No time passes between these taps, so the second and third come before the first answer and
    // must not be sent.
    for (let i = 0; i < 3; i++) tap(page.refineBtn);
    await playing.pass(1);
    expect(filled()).toBe(1);
    playing.server.trouble = { bloodlineRefine: 'refused' };
    tap(page.refineBtn);
    await playing.pass(1);
    playing.server.trouble = {};
    // One slot is filled already, so three of these five taps fill the rest and the last two meet
    // a full bloodline. That is why four are expected, not six.
    for (let i = 0; i < 5; i++) {
      tap(page.refineBtn);
      await playing.pass(1);
    }
    expect(filled()).toBe(4);
    // A rare attribute moves its slot to the front, so the order may have changed.
    const types = (page.placeGroup.children as BloodlineRefiningItem[]).map(({ data }) => data.type);
    expect(types.sort().join('')).toBe('1111333333');
    agree('after refining');
    const { levelUpTierGr: board, placeGroup } = page;
    // Converts both edges of the banner into the coordinates of the slots, as the two have
    // different parents. A slot is covered if it begins before the right edge and ends after the
    // left one.
    const [from, to] = [0, board.width].map((x) => placeGroup.globalToLocal(board.localToGlobal(x, 0).x, 0).x);
    const covered = placeGroup.children.filter(({ x, width }) => x < to && x + width > from);
    expect(covered.length, 'attributes below the board of a new tier').toBe(0);
  });

  test('worn bloodlines cannot be used for composing, and the player can try again after any error', async () => {
    await fresh([28_031, 28_032, 28_033, 28_034, 28_035, 28_031, 28_032]);
    const page = await open(BloodlineComposeAndSwapPanel);
    const choose = (uid: number) => {
      const cells = page.itemList.children as BloodlineItemIcon[];
      tap(cells.find(({ data }) => data.uid === uid)!);
    };
    choose(9002);
    // The worn bloodline is tapped as material and has to be rejected.
    choose(9001);
    const tips = vi.spyOn(GameModules.UserTips, 'showTipsByLangId');
    // The first tap selects the five remaining materials; the second finds none and has to say
    // why.
    for (let i = 0; i < 2; i++) tap(page.fillBtn);
    expect(tips.mock.calls.at(-1), 'why nothing more is selected').toEqual([30_036_080]);
    tips.mockRestore();
    for (const trouble of ['refused', 'silent'] as const) {
      playing.server.trouble = { bloodlineCompose: trouble };
      tap(page.composeBtn);
      expect(page.maskGroup.visible).toBe(true);
      // Long enough for the client to give up on a silent server. After either error the mask is
      // gone and all seven bloodlines are still there.
      await playing.pass(17);
      expect([trouble, page.maskGroup.visible, left().length]).toEqual([trouble, false, 7]);
    }
    playing.server.trouble = {};
    tap(page.composeBtn);
    await playing.pass(4);
    // Five of the lowest quality are always enough.
    expect(left()).toEqual([9001, 9002]);
    expect(GameModules.BloodlineModel.getBloodlineDataByUid(9002)!.quality).toBe(4);
    expect(page.maskGroup.visible).toBe(false);
    agree('after composing');
  });

  test('a failure uses up the materials, and the main bloodline stays chosen', async () => {
    await fresh([28_031, 28_051, 28_052, 28_053, 28_051]);
    const page = await open(BloodlineComposeAndSwapPanel);
    for (const uid of [9002, 9003, 9004]) {
      tap((page.itemList.children as BloodlineItemIcon[]).find(({ data }) => data.uid === uid)!);
      await playing.pass(0.1);
    }
    // A roll this close to 1 makes the attempt fail, as two materials don't guarantee success.
    const chance = vi.spyOn(playing.server, 'random').mockReturnValue(0.9999);
    tap(page.composeBtn);
    await playing.pass(1);
    // Composing without certain success asks first, so the warning has to be confirmed.
    tap(GameModules.ViewManager.getView(WarnWin)!.sureBtn);
    await playing.pass(4);
    chance.mockRestore();
    // Only the materials 9003 and 9004 are gone.
    expect([left(), page.mainItem.data.uid, page.maskGroup.visible]).toEqual([[9001, 9002, 9005], 9002, false]);
  });

  test('a swap that is paid with items offers no materials', async () => {
    const rows = Object.values(GameModules.Config.BloodlineConfig!).filter((row) => row!.quality > 5);
    // Each kind is given twice, so there are several of the same quality to work with.
    await fresh([...rows, ...rows].map((row) => row!.id));
    const page = await open(BloodlineComposeAndSwapPanel);
    tap(page.itemList.children[0]);
    tap(page.siftBtn);
    await playing.pass(0.2);
    tap((page.children.at(-1) as PopupScrollList2).popupList.children[0]);
    expect(page.emptyNote.text, 'the player has some, but they are no materials').toBe('选择同品质的血脉作材料');
    tap(page.mainItem);
    expect(page.emptyNote.text, 'those of the highest quality cannot be merged').toBe('没有可以融合的至尊血脉');
    tap(page.sideTabs.children[1]);
    tap(page.itemList.children[0]);
    // Switches to paying with items, which leaves neither a list nor a button to fill it; the next
    // tap switches back.
    tap(page.itemBox);
    await playing.pass(0.2);
    const shown = () => [page.itemList.dataProvider!.length > 0, page.fillBtn.visible, page.emptyGroup.visible];
    expect(shown()).toEqual([false, false, true]);
    tap(page.itemBox);
    await playing.pass(0.2);
    expect(shown()).toEqual([true, true, false]);
  });

  // Leaves at once, before the answer has been handled, and again after 0.4 s.
  test.each([0, 0.4])('a new bloodline is announced even if the player leaves the page after %f s', async (after) => {
    await fresh([28_031, 28_032, 28_033, 28_034, 28_035, 28_031, 28_032]);
    const page = await open(BloodlineComposeAndSwapPanel);
    tap((page.itemList.children as BloodlineItemIcon[]).find(({ data }) => data.uid === 9002)!);
    tap(page.fillBtn);
    tap(page.composeBtn);
    await playing.pass(after);
    GameModules.ViewManager.getView(BloodlineMainWin)!.SetTableIndex(0);
    await playing.pass(4);
    // Two are left: the worn one and the composed one, whose window opens although its page is no
    // longer shown.
    expect([left().length, isOpen('BloodlineObtainPanel')]).toEqual([2, true]);
  });
});
