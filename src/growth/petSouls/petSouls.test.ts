/*
 * Plays the soul feature against a sandbox server and checks the formulas, the automatic washing,
 * the windows and the agreement of both sides. One game is started for the whole run, and the
 * tests share its player, so souls, items and open windows carry over from one test to the next.
 * Actions go through the client model or through taps; pass then lets time go by until replies and
 * animations have arrived. Tests that need a clean start therefore set counts, settings or pets
 * themselves. The pure rules are tested with small tables whose results can be worked out by hand.
 */
import { beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { TaskKind } from '../../../content/tasks/kinds';
import { powerOf } from '../../../sandbox/core/strength';
import { closeRewards, type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { WarnWin } from '../../ui/popups/warn/WarnWin';
import { Skill2Detail } from '../../ui/skills';
import { TaskStatus } from '../../ui/tasks/rules';
import { tap } from '../../ui/testStage';
import { openWindow } from '../../ui/windows';
import type { PetSoulInfoWashAttrItem } from './cells';
import { evaluate } from './formula';
import { PetSoulAssignIconRule } from './PetSoulAssignPanel';
import { PetSoulAutoWashPanel } from './PetSoulAutoWashPanel';
import { PetSoulInfoMainWin } from './PetSoulInfoMainWin';
import type { PetSoulInfoStarUpPanel } from './PetSoulInfoStarUpPanel';
import type { PetSoulInfoWashPanel } from './PetSoulInfoWashPanel';
import { PetSoulInfoWashUseItemPanel } from './PetSoulInfoWashUseItemPanel';
import { PetSoulModel } from './PetSoulModel';
import { PetSoulInfoStarUpResultPanel, PetSoulInfoWashSpecialResultPanel } from './results';
import * as rules from './rules';
import { type AutoWashSetting, freshSetting, isWanted, readSetting } from './stopping';
import { stopsWhen } from './stopText';

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 60');
  await playing.pass(2);
  // Large stocks, so that no test runs out of materials unless it lowers a count itself.
  for (const item of [1, 261, 262, 263, 264, 27001, 27002, 27003, 27004, 27005])
    await playing.gm(`give ${item} 100000`);
  for (const soul of [64_031, 64_041, 64_052, 64_063, 64_071]) await playing.gm(`give ${soul} 1`);
  await playing.pass(1);
});
beforeEach(() => {
  // Clears the faults a test has set on the server, even if that test failed before its own
  // cleanup.
  playing.server.trouble = {};
});

const model = () => GameModules.PetSoulModel;
/** Checks that client and server have the same souls, results and power. */
function agree(when: string): void {
  const { souls, caches } = playing.me.petSouls;
  // Order is not part of the agreement, so both sides are sorted by id; the server's list is
  // copied first to leave it untouched.
  const byId = (a: { id: number }, b: { id: number }) => a.id - b.id;
  expect(model().getPetSouls().sort(byId), when).toEqual([...souls].sort(byId));
  for (const { id } of souls)
    expect(model().getPetSoulCahce(id), when).toEqual(caches.find((cache) => cache.id === id) ?? null);
  // Client and sandbox each compute the power themselves, so a wrong attribute shows up even if
  // the soul data match.
  expect(GameModules.RoleModel.calAllPower(), when).toBe(powerOf(playing.context()));
}

test('a formula can contain only arithmetic', () => {
  // A minus may also stand before a factor, so −3 × −2 gives 6. The zeros show the ways to fail:
  // an unclosed bracket, a division by zero, words, parts left over after a complete sum, and an
  // empty text.
  const cases: [string, number[], number][] = [
    ['{0}*0.5+20', [100], 70],
    ['({0}+{1})/2-1', [10, 20], 14],
    ['-{0}*-2', [3], 6],
    ['2*(3+4', [], 0],
    ['{0}/0', [1], 0],
    ['alert(1)', [], 0],
    ['1;2', [], 0],
    ['', [], 0],
  ];
  for (const [formula, values, result] of cases) expect(evaluate(formula, values), formula).toBe(result);
});

test('attributes, costs and materials are computed exactly', () => {
  // A made-up soul in made-up tables, so that changes to the real tables do not alter the expected
  // numbers.
  const soul = { ...rules.newSoul(GameModules.Config, 64_031)!, id: 1, attrRatio: { 7: 7350 } };
  const tables: rules.AllTables = {
    PetSoulConfig: {
      1: {
        ...rules.soulRow(GameModules.Config, 64_031)!,
        id: 1,
        quality: 3,
        races: 1,
        maxAttr: { 7: 2000 },
        starSkills: [5],
      },
    },
    PetSoulQualityConfig: { 3: { refiningCost: { id: 9, count: 3 }, special: 1, unlockConditions: [], point: 0 } },
    PetSoulSpecialConfig: { 0: { specialAdd: 1000, refiningCostRate: 1.5, hardGuaranteed: 1, drop: 0, rate: 0 } },
    PetSoulRefiningConfig: { 3: { 0: { minPercent: 4000, skillCountShow: 2 } } },
    PetSoulUpgradeConfig: { 3: { 0: { attrRate: 1500, require: 1000, usageLimit: {}, attrs: {}, coercion: 0 } } },
    PetSoulSkillDescribeConfig: {
      5: { name: 0, icon: '', mark: '', describe: 0, formula: [], parameter: [], attrs: { 7: 500 } },
    },
    PetSoulPillConfig: { 8: { id: 8, type: 1, limit: 0, attrs: { 7: 7 } } },
    PetSoulSkillRefiningPrivilegeConfig: {
      6: { id: 6, privilege: [0, 0, 0, 0, 1], showType: 1, showParam: 0, useQuality: [1, 9], priority: 1 },
    },
    PetSoulBaseConfig: { ...GameModules.Config.PetSoulBaseConfig!, extraValuePercent: 5000, maxUpgradeSlotCount: 3 },
    PetSoulUpgradeMaterialConfig: Object.fromEntries(
      [100, 200, 300].map((score, i) => [i + 1, { id: i + 1, element: i + 1, sort: i, score }]),
    ),
    PetBaseConfig: { fightAttrsRate: [10_000, 5000] },
    AttrConfig: { 7: { defineLinkId: { 1: 2 } } },
  };
  // The maximum is 2000 × 1.1 × (1 + 0.15 + 0.05) = 2640. The minimum is 40 % of it, 1056, and the
  // ratio 7350 gives 1940.4, rounded down to 1940.
  expect(rules.soulAttributes(tables, soul)).toEqual({
    attrs: { 7: 1940 },
    maxAttrs: { 7: 2640 },
    minAttrs: { 7: 1056 },
  });
  // Three pills of 7 add 21, so 1940 becomes 1961.
  const fed = { ...soul, attrDrugUse: { 8: 3 }, petUid: 4 };
  expect(rules.soulAttributes(tables, fed).attrs).toEqual({ 7: 1961 });
  // In slot 1 half counts: 980.5 is rounded down to 980 and then doubled by the link to attribute
  // 1. Rounding after doubling would give 1961 instead of 1960.
  expect(rules.roleAttributes(tables, [fed], () => 1)).toEqual({ 1: 1960 });
  // With slot −1 the soul adds nothing to the player.
  expect(rules.roleAttributes(tables, [fed], () => -1)).toEqual({});
  // Without support the rate of 1.5 turns 3 into 4.5 and thus 5 items. With support item 6 the
  // surcharge disappears, and one of that item is paid as well.
  expect([0, 6].map((support) => rules.washCost(tables, soul, support, true))).toEqual([
    [{ id: 9, count: 5 }],
    [
      { id: 9, count: 3 },
      { id: 6, count: 1 },
    ],
  ]);
  const owned: Record<number, number> = { 1: 3, 2: 2, 3: 1 };
  // The materials are worth 300 + 400 + 300 = 1000 points, just what is required. Material 1
  // shares the soul's element, so its 300 points count half as much again: 1150 of 1000 gives
  // 11,500.
  const best = rules.bestMaterials(tables, soul, (id) => owned[id]);
  expect([best, rules.starChance(tables, soul, best)]).toEqual([{ 1: 3, 2: 2, 3: 1 }, 11_500]);
});

test('the settings text names exactly the conditions that stop automatic washing', () => {
  // Leaves the score as the single condition, so that each case adds exactly the ones it names.
  const off = { ...freshSetting(), score: 1, highScore: 0, sp: 0 };
  const cases: [Partial<AutoWashSetting>, canAwaken: boolean, words: string][] = [
    [{}, false, '评分达到“灵”时停止。材料不足时也会停止。'],
    [{ highScore: 1, operator: 0 }, false, '评分达到“灵”，且高于现在的评分时停止。材料不足时也会停止。'],
    [
      { highScore: 1, operator: 0, mark1: 1, markCnt1: 2, markType1: 2 },
      false,
      '评分达到“灵”，且（2项主属性达到“极”，或者高于现在的评分）时停止。材料不足时也会停止。',
    ],
    [
      { mark2: 1, markCnt2: 3, skill: 1, skillCnt: 4, sp: 1 },
      true,
      '评分达到“灵”，且3项属性达到“优”；或被动技能达到4个；或出现神异时停止。首次异化、材料不足时也会停止。',
    ],
  ];
  for (const [setting, canAwaken, words] of cases) expect(stopsWhen({ ...off, ...setting }, canAwaken)).toBe(words);
  // Stored settings must not contain conditions that can never be met.
  const kept = JSON.stringify({ score: 9, markCnt1: 40, skillCnt: -1, mark1: 1, mark2: 1, operator: 'x' });
  // The impossible numbers and the operator that is no number fall back to the fresh values, while
  // the valid mark1 survives.
  expect(readSetting(kept)).toEqual({ ...freshSetting(), mark1: 1 });
});

test('automatic washing offers only targets that the soul can reach, and warns of a grade that it cannot', () => {
  const open = (soul: number, score: number) => {
    model().petSoulId = soul;
    model().initAutoWashSetting();
    // Changes the model's own setting object, so the panel opens with these values, and the check
    // after closing sees whether it wrote to them.
    const setting = Object.assign(model().autoWashSetting!, freshSetting(), { score, mark1: 1, markCnt1: 3 });
    const panel = GameModules.ViewManager.open(PetSoulAutoWashPanel) as PetSoulAutoWashPanel;
    const shown = [panel.markCntCheckBox.label, panel.summaryLab.text.includes('很难达到')];
    panel.CloseSelf();
    // The label shows 2 for these souls, yet the stored 3 must stay, because the setting is shared
    // by souls with different limits.
    expect(setting.markCnt1, 'kept for other souls').toBe(3);
    return shown;
  };
  // The same soul is warned about at score 4 but not at 2, and another soul reaches 4 without a
  // warning. So the warning depends on both the soul and the target.
  expect([open(64_031, 4), open(64_031, 2), open(64_052, 4)]).toEqual([
    ['2个', true],
    ['2个', false],
    ['2个', false],
  ]);
});

test('automatic washing stops at the first wanted result and never overwrites one', async () => {
  const { pass } = playing;
  model().petSoulId = 64_052;
  // Counts what is left of item 261; a number that stays the same means that no further wash was
  // paid for.
  const spent = () => GameModules.ItemModel.GetItemCount(261);
  // Each wish exercises a different kind of condition: any result, a higher score, marks, skills,
  // and the second mark type.
  const wishes = [
    { score: 0, highScore: 0 },
    { score: 0, highScore: 1, operator: 0 },
    { score: 2, highScore: 0, mark1: 1, markCnt1: 1 },
    { score: 4, highScore: 0, skill: 1, skillCnt: 3 },
    { score: 0, highScore: 0, mark2: 1, markCnt2: 2 },
  ];
  for (const wish of wishes) {
    model().initAutoWashSetting();
    const setting = Object.assign(model().autoWashSetting!, freshSetting(), { sp: 0 }, wish);
    const seen: boolean[] = [];
    // Judges each result before the model reacts to it. The original is called through the
    // prototype, since the method on the instance is now the mock and would call itself.
    const check = vi.spyOn(model(), 'checkAutoWash').mockImplementation((kept, result) => {
      if (result) seen.push(isWanted(GameModules.Config, setting, kept, result));
      PetSoulModel.prototype.checkAutoWash.call(model(), kept, result);
    });
    model().setAutoWashState(true);
    // Bounded at 300 steps, so that a wish that is never met fails the test instead of hanging it.
    for (let i = 0; i < 300 && PetSoulModel.IsAutoWash; i++) await pass(0.5);
    const left = spent();
    // Waits on after the end of the run, to catch a wash that was still scheduled.
    await pass(3);
    check.mockRestore();
    // An awakening also ends the run.
    expect(seen.slice(0, -1), JSON.stringify(wish)).not.toContain(true);
    // The run is over, and the item count has not moved since it ended.
    expect([PetSoulModel.IsAutoWash, spent()]).toEqual([false, left]);
    agree(JSON.stringify(wish));
  }
});

test('a running wash counts as the first one of the run; stopping, a lost connection and missing materials end it', async () => {
  const { server, pass } = playing;
  model().petSoulId = 64_031;
  model().initAutoWashSetting();
  Object.assign(model().autoWashSetting!, freshSetting(), { score: 0, highScore: 0, sp: 0 });
  // Reads the server's counter, which cannot be misled by what the client believes it has sent.
  const washed = () => playing.me.petSouls.souls.find(({ id }) => id === 64_031)!.wash;
  const before = washed();
  // The run starts while this wash is still unanswered. Its result satisfies score 0, so the
  // counter may rise by one and not by two.
  model().cs_petSoul_wash(64_031, -1);
  model().setAutoWashState(true);
  await pass(4);
  expect([washed() - before, PetSoulModel.IsAutoWash]).toEqual([1, false]);

  // An impossible condition: a single one of each kind.
  Object.assign(model().autoWashSetting!, { score: 4 });
  // A refusal is answered at once, whereas silence has to outlast the client's waiting time, hence
  // 20 instead of 1. In both cases neither the run nor the washing flag may stay set.
  for (const trouble of ['refused', 'silent'] as const) {
    server.trouble = { petSoulWash: trouble };
    model().setAutoWashState(true);
    await pass(trouble === 'silent' ? 20 : 1);
    expect([PetSoulModel.IsAutoWash, model().isWashing], trouble).toEqual([false, false]);
  }
  server.trouble = {};
  model().setAutoWashState(true);
  // Short enough that a request may still be on its way when the run is stopped.
  await pass(0.1);
  model().setAutoWashState(false);
  const stopped = washed();
  await pass(4);
  // The request already sent may still count, but a second one must not follow.
  expect(washed() - stopped).toBeLessThan(2);
  agree('after stopping');
});

test('a wash directly after keeping a better result needs no confirmation', async () => {
  const { pass } = playing;
  const id = 64_071;
  openWindow(PetSoulInfoMainWin, 1, id);
  await pass(1);
  const { commonWin } = GameModules.ViewManager.getView(PetSoulInfoMainWin)!;
  const page = commonWin.GetCurViewStackElement() as unknown as PetSoulInfoWashPanel;
  tap(page.toWashBtn);
  // Washes until a result appears that would raise a warning if overwritten; without one the test
  // would prove nothing. It gives up after 50 attempts.
  for (let i = 0; i < 50 && !model().checkWashWarningTip(id).length; i++) {
    model().cs_petSoul_wash(id, -1);
    await pass(1);
  }
  // Copies the number now, as the soul's data will be replaced by the replies.
  const { wash } = model().getPetSoulData(id)!;
  // Both taps come without a pause, so the second wash is requested before the reply to keeping
  // has arrived.
  tap(page.keepBtn);
  tap(page.washBtn);
  await pass(1);
  // No question appeared, and exactly one more wash was carried out.
  expect([GameModules.ViewManager.isShow(WarnWin), model().getPetSoulData(id)!.wash]).toEqual([false, wash + 1]);
  // Windows outlive a test, so they are closed for the following ones.
  GameModules.ViewManager.closeAll();
});

test('a soul strengthens the player as long as the pet that carries it fights', async () => {
  const { pass } = playing;
  const { PetModel: pets, RoleModel: role } = GameModules;
  await playing.gm('give 25063 1');
  await pass(0.5);
  // A pet of the same element as the soul.
  const pet = pets.petInfo!.pets.find(({ id }) => id % 10 === 3)!;
  // Puts the pet into a slot where it fights, since the soul of an idle pet would not raise the
  // power.
  pets.sendChangeSlot(pet.uid, -1);
  await pass(0.5);
  // The pet may already carry a soul from earlier; removing it makes the power measured next a
  // baseline without one.
  for (const soul of model().getPetSouls()) if (soul.petUid === pet.uid) model().unbindPetSoulByPetUid(pet.uid);
  await pass(0.5);
  const before = role.calAllPower();
  model().cs_pet_soul_set(pet.uid, 64_063);
  await pass(0.5);
  expect(model().getPetSoulIdByPetUid(pet.uid)).toBe(64_063);
  expect(role.calAllPower()).toBeGreaterThan(before);
  agree('carried');
  // The second soul has another element, so the request must leave the first one in place.
  model().cs_pet_soul_set(pet.uid, 64_071);
  await pass(0.5);
  expect(model().getPetSoulIdByPetUid(pet.uid)).toBe(64_063);
});

test('after random taps client and server have the same souls', async () => {
  const { server, pass } = playing;
  let seed = 11;
  // A seeded generator gives the same sequence in each run, so a failure can be repeated. From
  // seed 11 the first number is 11 × 16807 = 184,877, and any(5) returns 2. Adding or moving a
  // call shifts all later choices.
  const any = (count: number): number => {
    seed = (seed * 16807) % 2147483647;
    return seed % count;
  };
  // Asks the model anew on each call, because hatching and other deeds can change the list.
  const one = () => model().getPetSouls()[any(model().getPetSouls().length)].id;
  const pets = GameModules.PetModel;
  const deeds = [
    () => model().cs_petSoul_wash(one(), [-1, 262, 263, 264][any(4)]),
    () => model().cs_pet_soul_wash_confirm(one()),
    () => {
      // The soul is drawn once, because the materials must belong to the soul that is raised.
      const id = one();
      model().cs_pet_soul_star_up(id, model().getOneKeyStarUpSelectItems(id));
    },
    () => model().cs_pet_soul_set(pets.petInfo!.pets[any(pets.petInfo!.pets.length)].uid, one()),
    () => model().cs_pet_soul_dispatch([1 + any(5)], [one()]),
    () => model().cs_pet_soul_atlas_reward(-1),
    () => model().cs_pet_soul_claim_dispatch_reward(),
    () => pets.sendUseEgg(26),
    () => pets.sendChangeSlot(pets.petInfo!.pets[0].uid, any(4) - 3),
    () => any(5) || pets.sendAutoCompose(5),
  ];
  // Eggs for the hatching deed, so that it does not run dry during the rounds.
  await playing.gm('give 26 1000');
  for (let i = 0; i < 60; i++) {
    // In about one round of five the server refuses washing and carrying, and the client has to
    // end up with the server's state nonetheless.
    server.trouble = any(5) ? {} : { petSoulWash: 'refused', petSoulSet: 'refused' };
    for (let j = 0; j < 5; j++) deeds[any(deeds.length)]();
    // Pauses of 0 to 0.3 make deeds overlap with replies that are still on their way.
    await pass(0.1 * any(4));
    // Compares in every sixth round, ten times in all, after a pause that lets open requests
    // settle; in between the two sides may differ.
    if (i % 6) continue;
    await pass(0.8);
    agree(`after ${i} rounds`);
  }
  // Makes sure that stars were really gained, as two sides on which nothing happened would agree
  // as well.
  expect(playing.me.petSouls.souls.some(({ star }) => star > 0)).toBe(true);
});

test('the red dot for missions disappears when the best soul of each race is away', async () => {
  const sent = () => PetSoulAssignIconRule.checkShowRedPoint();
  const tables = GameModules.Config;
  for (const type of [1, 2, 3, 4, 5]) {
    // The first soul of the list is taken as the best of its race.
    const [best] = rules.ofRace(tables, model().getPetSouls(), type);
    // A race without a soul has nobody to send and must not keep the dot alive.
    if (!best) continue;
    model().cs_pet_soul_dispatch([type], [best.id]);
    await playing.pass(0.6);
  }
  expect(sent()).toBe(false);
  // A newly won soul brings the dot back, which shows that it was not merely switched off.
  await playing.gm('give 64073 1');
  await playing.pass(0.5);
  expect(sent()).toBe(true);
});

test("soul tasks are completed by the player's actions and followed by new ones", async () => {
  const { server, me, pass } = playing;
  const rows = Object.values(GameModules.Config.TaskConfig ?? {});
  // Looks the task up by its kind, so the test does not depend on its id in the tables.
  const { id, reward } = rows.find((row) => row!.activeId === TaskKind.SendSouls)!;
  const [gift] = reward;
  const before = GameModules.ItemModel.GetItemCount(gift.id);
  // Places the task directly on the server, since the player may be far from reaching it; progress
  // starts at 0, so the next sending has to complete it.
  server.step(me.id, ({ player }) => {
    player.tasks[1] = [{ id, type: 1, status: TaskStatus.Running, progress: 0 }];
  });
  model().cs_pet_soul_dispatch([1], [64_031]);
  await pass(0.6);
  expect(me.tasks[1][0].status).toBe(TaskStatus.Done);
  GameModules.TaskModel.sendTaskReward([id], 1);
  await pass(0.6);
  // Only the first item of the reward is checked.
  expect(GameModules.ItemModel.GetItemCount(gift.id)).toBe(before + gift.count);
});

test('while the window is open, washing follows the items that arrive and run out', async () => {
  const { gm, pass } = playing;
  const support = 263;
  const row = GameModules.Config.PetSoulSkillRefiningPrivilegeConfig![support]!;
  // Shown only while the player has some.
  row.showType = 2;
  // Sets a count by giving the difference, which may be negative: going from 100,000 to 5 gives
  // −99,995.
  const own = (id: number, count: number) => gm(`give ${id} ${count - GameModules.ItemModel.GetItemCount(id)}`);
  // Five are too few for automatic washing, so its button stays hidden until the stock grows to
  // 1000 with the window still open.
  await own(261, 5);
  await own(support, 1);
  openWindow(PetSoulInfoMainWin, 1, 64_052);
  await pass(1);
  const { commonWin } = GameModules.ViewManager.getView(PetSoulInfoMainWin)!;
  const page = commonWin.GetCurViewStackElement() as unknown as PetSoulInfoWashPanel;
  expect(page.autoBtn.visible).toBe(false);
  await own(261, 1000);
  expect(page.autoBtn.visible).toBe(true);

  // Rewards may lie over the page and would catch the tap, so they are closed first. For the sure
  // button the second entry is selected before; the off button needs no selection.
  const choose = async (button: 'sureBtn' | 'offBtn'): Promise<void> => {
    await closeRewards(pass);
    tap(page.supportGroup);
    await pass(1);
    const items = GameModules.ViewManager.getView(PetSoulInfoWashUseItemPanel)!;
    if (button === 'sureBtn') tap(items.list.children[1]);
    tap(items[button]);
    await pass(1);
  };
  tap(page.toWashBtn);
  await pass(1);
  expect(page.washGroup.parent!.y + page.washGroup.y, 'below the soul').toBe(page.normalGroup.y);
  await choose('sureBtn');
  // Uses up the single support item, so the page must cope with a chosen item that has run out.
  model().cs_petSoul_wash(64_052, support);
  await pass(1);
  expect(GameModules.ItemModel.GetItemCount(support)).toBe(0);
  await choose('offBtn');
  expect(page.supportAdd.visible).toBe(true);

  // The arrows compare each result with the current soul, not with the previous result.
  for (let i = 0; i < 4; i++) {
    model().cs_petSoul_wash(64_052, -1);
    await pass(1);
    // Read again after each wash, because an awakening applies its change to the current soul at
    // once.
    const kept = model().getAttrsByData(model().getPetSoulData(64_052)!).attrs;
    // Cells without an attribute id have no value to compare and are left out.
    const cells = (page.washAttrList.children as PetSoulInfoWashAttrItem[]).filter(({ data }) => data.id);
    const shown = cells.map(({ arrowGroup, arrowImg }) => arrowGroup.visible && arrowImg.source);
    // An equal value must show no arrow, which matches the false produced by a hidden arrow group
    // above.
    const right = cells.map(({ data: { id = 0, nextValue = 0 } }) => {
      if (nextValue === kept[id]) return false;
      return nextValue > kept[id] ? 'arrow_up_png' : 'arrow_down_png';
    });
    expect(shown).toEqual(right);
  }
});

test('a player who leaves during the animation of a new star still sees the result', async () => {
  const { pass } = playing;
  const { ViewManager: windows } = GameModules;
  const id = 64_071;
  // Leaving before the reply and leaving in the middle of the animation end the page at different
  // points, and both must lead to the result window.
  for (const leaves of ['before the reply', 'during the animation']) {
    openWindow(PetSoulInfoMainWin, 2, id);
    await pass(1);
    const page = windows
      .getView(PetSoulInfoMainWin)!
      .commonWin.GetCurViewStackElement() as unknown as PetSoulInfoStarUpPanel;
    tap(page.oneKeyBtn);
    // Noted before the tap, so that the expected star does not depend on when the reply arrives.
    const { star } = model().getPetSoulData(id)!;
    tap(page.starUpBtn);
    // Long enough for the reply, too short for the animation to finish.
    if (leaves === 'during the animation') await pass(0.4);
    windows.close(PetSoulInfoMainWin);
    await pass(1);
    expect([model().getPetSoulData(id)!.star, windows.isShow(PetSoulInfoStarUpResultPanel)], leaves).toEqual([
      star + 1,
      true,
    ]);
    // Otherwise the window of the first round would still be open and make the second one pass.
    windows.close(PetSoulInfoStarUpResultPanel);
  }
});

test('the skill of an awakened soul is described with the values of this soul', async () => {
  const { ViewManager: windows } = GameModules;
  // Picks a soul whose quality allows awakening at all, as others have no grade to show.
  const soul = model()
    .getPetSouls()
    .find(({ id }) => model().getMaxSpecial(rules.soulRow(GameModules.Config, id)!.quality) > 0)!;
  const { special } = soul;
  // Awakens the soul on the client alone; the copy passed to the window stands for its state
  // before, with grade 0.
  soul.special = 1;
  openWindow(PetSoulInfoWashSpecialResultPanel, { ...soul, special: 0 });
  await playing.pass(2);
  tap(windows.getView(PetSoulInfoWashSpecialResultPanel)!.skillList.children[0]);
  await playing.pass(0.5);
  const [skill] = rules.soulRow(GameModules.Config, soul.id)!.specialSkills;
  // The expected text is computed from the live attributes, so a description built with default
  // values would differ.
  const described = model().getSkillDescByIdAndAttrs(skill, model().getAttrsByData(soul).attrs);
  expect(windows.getView(Skill2Detail)!.skillDescLabel.text).toBe(described);
  windows.close(Skill2Detail);
  windows.close(PetSoulInfoWashSpecialResultPanel);
  // Restores the grade, so that the client's soul matches the server's again.
  soul.special = special;
});
