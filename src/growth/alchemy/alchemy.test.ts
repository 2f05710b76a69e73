/*
 * Drives alchemy from the client's model and pages against a simulated server and checks both
 * sides. All tests share one player session, created once, so they run in order and inherit herbs,
 * formulas and levels from those before them. A test therefore sets its own stock with `fill` or
 * `leave` and then compares exact remainders. Requests are answered while `playing.pass` lets time
 * go by, which is why each tap or send is followed by a wait before the result is read.
 */
import { beforeAll, describe, expect, test, vi } from 'vitest';
import { give } from '../../../sandbox/items/counts';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { TouchEvent } from '../../engine';
import { itemName } from '../../ui/details';
import type { ItemIcon } from '../../ui/items/ItemIcon';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import { AlchemyFormulaSelectPanel } from './AlchemyFormulaSelectPanel';
import { AlchemyGetRewardView } from './AlchemyGetRewardView';
import { AlchemyMainPanel } from './AlchemyMainPanel';
import { AlchemyMainWin } from './AlchemyMainWin';
import type { Tries } from './AlchemyModel';
import { AlchemyWishPanel } from './AlchemyWishPanel';
import type { AlchemyFormulaSelectTabItem } from './formulaList';
import { describeFormula } from './pills';
import { costOf, EXPERIENCE, type FormulaRow, formulas, levelBonus, qualityChances, Stop, successRate } from './rules';

/**
 * Each number is at once the id of a formula row and of the item that unlocks it, so
 * `held(SPIRIT)` tells whether the player has the formula.
 */
const [SPIRIT, TRUTH, BLOOD, ASCENT] = [120_141, 120_142, 120_341, 120_441];
const tables = () => GameModules.Config;
/**
 * The `!` hides a missing row: an unknown id returns undefined here and fails at the first
 * property that is read from it.
 */
const formula = (id: number): FormulaRow => tables().AlchemyFormulaConfig![id]!;
/**
 * Reads the client's item model, not the server's record, so a change counts after it has reached
 * the client.
 */
const held = (id: number): number => GameModules.ItemModel.GetItemCount(id);

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 40');
  await playing.pass(2);
});

/**
 * Provides the formula if needed and sets each material to exactly the amount for `tries`. The
 * difference may be negative, and then the surplus is taken away: with 30 held and 20 needed, the
 * command gives -10. Tests that expect 0 left over depend on this.
 */
const fill = async (id: number, tries: number): Promise<void> => {
  if (!held(id)) await playing.gm(`give ${id} 1`);
  for (const cost of costOf(formula(id), tries)) {
    const missing = cost.count - held(cost.id);
    if (missing) await playing.gm(`give ${cost.id} ${missing}`);
  }
};

/** Checks that client and server have the same level. */
function agree(): void {
  const { lv, exp } = playing.me.alchemy;
  expect([GameModules.AlchemyModel.getLv(), GameModules.AlchemyModel.getExp()]).toEqual([lv, exp]);
}

// Has to stay the first test, since the later ones add and use up the same items.
test('a new cauldron includes a formula and its herbs', () => {
  expect(held(SPIRIT)).toBe(1);
  expect(costOf(formula(SPIRIT), 10).every(({ id, count }) => held(id) >= count)).toBe(true);
});

test('each attempt uses its herbs and gives experience, whether it succeeds or fails', async () => {
  await fill(SPIRIT, 20);
  let reply: Tries | undefined;
  GameModules.AlchemyModel.sendGenerate(SPIRIT, 20, (tries) => {
    reply = tries;
  });
  await playing.pass(1);
  const items = reply!.rewardInfo!.items!;
  const pills = items.filter(({ id }) => id !== EXPERIENCE);
  // An attempt yields one pill or counts as failed, so pills and failures together make 20.
  // Experience arrives in the same list and is filtered out first, or its 200 would be added to
  // the sum.
  expect(pills.reduce((sum, { count }) => sum + count, 0)).toBe(20 - reply!.failed);
  // 10 for each of the 20 attempts, with no deduction for the failed ones.
  expect(items.find(({ id }) => id === EXPERIENCE)!.count).toBe(200);
  // The single 0 also fixes that this formula uses one kind of herb. The helpers below that read
  // just `consumes[0]` rely on it.
  expect(costOf(formula(SPIRIT), 20).map(({ id }) => held(id))).toEqual([0]);
  // 100 attempts reach level 2.
  expect(GameModules.AlchemyModel.getLv()).toBe(2);
  agree();
});

describe('a series of attempts', () => {
  // Sends a series and reports how it ended: the tries if the server accepted it, 'failed' if it
  // was refused, undefined if no answer came within the wait. With `auto` 0 all attempts must be
  // affordable, with 1 the series goes on until something stops it. A `wish` of 0 requests no
  // quality.
  const run = async (id: number, count: number, auto: number, wish = 0): Promise<Tries | 'failed' | undefined> => {
    let end: Tries | 'failed' | undefined;
    GameModules.AlchemyModel.sendAutoGenerate(
      id,
      count,
      auto,
      (tries) => {
        end = tries;
      },
      () => {
        end = 'failed';
      },
      wish,
    );
    await playing.pass(1);
    return end;
  };

  test('ends when the materials are used up, and is refused if they cannot cover it and all are requested', async () => {
    await fill(SPIRIT, 3);
    // Herbs for 3 attempts do not cover 5. The refusal must take nothing, because the next series
    // still finds all 3.
    expect(await run(SPIRIT, 5, 0)).toBe('failed');
    // The number of failures is random, so it is left out of the comparison.
    expect(await run(SPIRIT, 5, 1)).toMatchObject({ count: 3, stop: Stop.Materials });
    // Without herbs an automatic series is still answered, with a count of 0, and does not call
    // the failure callback.
    expect(await run(SPIRIT, 5, 1)).toEqual({ count: 0, failed: 0, stop: Stop.Materials });
  });

  test('ends at the requested quality, and takes only the herbs of completed attempts', async () => {
    await fill(SPIRIT, 99);
    const { count, stop } = (await run(SPIRIT, 99, 1, 2)) as Tries;
    expect(stop).toBe(Stop.Wish);
    const [{ id, count: each }] = formula(SPIRIT).consumes;
    // The herbs of the attempts that were not needed stay with the player. At 2 herbs each, a
    // series that reaches the quality on attempt 7 leaves 2 * (99 - 7) = 184.
    expect(held(id)).toBe(each * (99 - count));
  });

  test('makes no more elixirs than the player can use in his life', async () => {
    await fill(BLOOD, 99);
    const [pill] = Object.values(formula(BLOOD).qualityWeights);
    const { count, failed, stop } = (await run(BLOOD, 99, 1)) as Tries;
    // Failures do not count towards the limit: 20 pills are made, however many attempts that
    // takes.
    expect([count - failed, stop]).toEqual([20, Stop.Limit]);
    GameModules.ItemModel.sendUseItem(pill!.id, 20);
    await playing.pass(1);
    // 20 pills add 6000 to attribute 1, which is 300 for each pill.
    expect(GameModules.AlchemyModel.getAlchemyAttrMap()).toMatchObject({ 1: 6000 });
    // The pills are used up by now and no longer in the bag, yet the limit still holds, so it must
    // include those already taken.
    expect(await run(BLOOD, 9, 1)).toEqual({ count: 0, failed: 0, stop: Stop.Limit });
  });
});

// The four cases are a formula the player does not hold, a count of zero, a count of 100 and an id
// without a formula. Each is sent alone and waited for, so that every refusal reaches its own
// callback.
test('unknown, locked and unaffordable formulas are refused', async () => {
  let failed = 0;
  for (const [id, count] of [
    [TRUTH, 1],
    [SPIRIT, 0],
    [SPIRIT, 100],
    [999, 1],
  ]) {
    GameModules.AlchemyModel.sendGenerate(id, count, undefined, () => failed++);
    await playing.pass(1);
  }
  expect(failed).toBe(4);
});

test('the effect of a formula covers all its qualities', () => {
  const effects = formulas(tables()).map((row) => describeFormula(row).effValStr);
  expect(effects.every((effect) => effect.length > 0)).toBe(true);
  // The range runs from the effect of the weakest quality to that of the strongest.
  expect(describeFormula(formula(ASCENT)).effValStr).toBe('突破境界的成功率提高8%~36%');
});

test('the displayed chances add up to 100 percent and match the results', async () => {
  for (const row of formulas(tables()))
    for (let level = 1; level <= 15; level++) {
      // Chances are whole numbers in units of 1/10,000. The sum must be exact at each of the 15
      // levels, so rounding one quality may not lose a unit that no other quality receives.
      const chances = qualityChances(tables(), level, row);
      expect(chances.every(({ base, added }) => base >= 0 && added >= 0)).toBe(true);
      expect(chances.reduce((sum, { base, added }) => sum + base + added, 0)).toBe(10_000);
    }
  // Calls the server's handler directly, because 1000 requests sent through the client would each
  // need time to pass.
  const { alchemy } = await import('../../../sandbox/alchemy');
  const { server, me } = playing;
  const counts: Record<number, number> = {};
  const tries = 99 * 1000;
  let succeeded = 0;
  server.step(me.id, (context) => {
    const { player } = context;
    // This changes the server's record alone, and the test does not set it back.
    player.alchemy.lv = 15;
    // Materials for all 99,000 attempts are given at once, so the loop cannot run short and return
    // a smaller series.
    give(context, [{ id: ASCENT, count: 1 }, ...costOf(formula(ASCENT), tries)]);
    for (let i = 0; i < 1000; i++) {
      // `result` is the number of failed attempts: 30 of 99 adds 69 to the successes.
      const { rewardInfo, result: failed } = alchemy.requests!.alchemyMake!(context, { id: ASCENT, count: 99 })!;
      succeeded += 99 - failed;
      for (const { id, count } of rewardInfo!.items!) counts[id] = (counts[id] ?? 0) + count;
    }
  });
  // A precision of 1.9 allows a difference of 10^-1.9 / 2, about 0.0063. Over 99,000 attempts the
  // random spread of a rate is at most about 0.0016, so chance hardly ever fails the test, while
  // an error of one percentage point does.
  expect(succeeded / tries).toBeCloseTo(successRate(tables(), 15, formula(ASCENT)) / 10_000, 1.9);
  // Quality chances apply to successful attempts, so the pills are divided by `succeeded` and not
  // by `tries`.
  for (const { quality, base, added } of qualityChances(tables(), 15, formula(ASCENT)))
    expect(counts[formula(ASCENT).qualityWeights[quality]!.id] / succeeded, `quality ${quality}`).toBeCloseTo(
      (base + added) / 10_000,
      1.9,
    );
});

test('an alchemy level gives bonuses for its own stage and lower ones', () => {
  // The row number is the alchemy level, taken from the position in the list: levels 1 and 2 both
  // start at stage 4, level 3 at 7 and level 4 at 10.
  const own = {
    AlchemyRoleConfig: Object.fromEntries(
      [
        [4, 500],
        [4, 1500],
        [7, 700],
        [10, 900],
      ].map(([minStage, addSucceed], i) => [i + 1, { minStage, addSucceed }]),
    ),
  } as never;
  // One line per level, one column per stage. Level 2 replaces the 500 of level 1 by 1500 and does
  // not add to it. Level 3 keeps the 1500 for stage 4, gains 700 for stage 7 and has nothing yet
  // for stage 10.
  expect([1, 2, 3, 4].map((level) => [4, 7, 10].map((stage) => levelBonus(own, level, stage)))).toEqual([
    [500, 0, 0],
    [1500, 0, 0],
    [1500, 700, 0],
    [1500, 700, 900],
  ]);
});

describe('the formula page', () => {
  // Ends any trouble set by an earlier step, closes all windows and returns the page of the new
  // window. Pages from earlier calls are closed by this, so a test must go on with the returned
  // one. Without an id the page chooses a formula itself.
  const open = async (id?: number): Promise<AlchemyFormulaSelectPanel> => {
    playing.server.trouble = {};
    GameModules.ViewManager.closeAll();
    await playing.pass(1);
    const window = GameModules.ViewManager.open(AlchemyMainWin, AlchemyFormulaSelectPanel as never, id)!;
    await playing.pass(1);
    return window.commonWin.GetCurViewStackElement() as unknown as AlchemyFormulaSelectPanel;
  };
  const herbs = () => held(formula(SPIRIT).consumes[0].id);
  /** Leaves the player herbs for this number of attempts. */
  const leave = async (tries: number): Promise<void> => {
    const [{ id, count }] = formula(SPIRIT).consumes;
    await playing.gm(`give ${id} ${tries * count - held(id)}`);
  };

  test('a repeated tap brews once per answer, and the player can try again after any error', async () => {
    const page = await open(SPIRIT);
    await leave(10);
    // One error is an explicit refusal, the other is no answer at all. Neither may take herbs or
    // leave the button disabled.
    for (const trouble of ['refused', 'silent'] as const) {
      playing.server.trouble = { alchemyMake: trouble };
      tap(page.actionBtn);
      // Has to be longer than the client waits for a missing answer, as the button is enabled
      // again after that.
      await playing.pass(17);
      // The kind of trouble is part of the compared list so that a failure shows which round it
      // belongs to.
      expect([trouble, herbs(), page.actionBtn.enabled]).toEqual([trouble, 20, true]);
    }
    playing.server.trouble = {};
    // Three taps cost 2 herbs, not 6: the later ones fall into the time before the answer.
    // Changing the formula and back in between must not open the way for a second request.
    for (let i = 0; i < 3; i++) tap(page.actionBtn);
    const other = formulas(tables()).find(({ id, type }) => id !== SPIRIT && type === formula(SPIRIT).type)!;
    const { choose } = (page.tabList.children[0] as AlchemyFormulaSelectTabItem).data;
    choose(other);
    expect(page.nameLab.text, 'another formula can be selected meanwhile').toBe(itemName(other.id));
    choose(formula(SPIRIT));
    await playing.pass(3);
    expect([herbs(), page.actionBtn.enabled]).toEqual([18, true]);
  });

  // Starts an automatic run through the wish window. `choice` is the position in its list, where 0
  // sets no goal. The last line throws if the run is not visible shortly after the start.
  const run = async (page: AlchemyFormulaSelectPanel, choice = 0): Promise<void> => {
    tap(page.runBtn);
    await playing.pass(1);
    const wishes = GameModules.ViewManager.getView(AlchemyWishPanel)!;
    tap(wishes.list.children[choice]);
    tap(wishes.startBtn);
    await playing.pass(0.3);
    expect(page.runGr.visible).toBe(true);
  };
  const result = () => GameModules.ViewManager.getView(AlchemyGetRewardView);

  test('an automatic run ends when the materials are used up, and shows all its results', async () => {
    const page = await open(SPIRIT);
    await leave(12);
    await run(page);
    await playing.pass(10);
    expect([herbs(), page.runGr.visible, page.makeGr.visible]).toEqual([0, false, true]);
    expect(result()!.limitLab.text).toBe(text(30032436));
    const { itemList } = result()!;
    // Experience takes one place in the list, so a second entry shows that pills are listed too.
    expect(itemList.numChildren).toBeGreaterThan(1);

    const icon = (itemList.children as ItemIcon[]).find(({ data }) => data.id === EXPERIENCE)!;
    // The spy must be in place before the view closes, because closing starts the flight of the
    // experience to the level bar.
    const fly = vi.spyOn(FlyIconAnimHelper, 'onePosToOtherPos');
    GameModules.ViewManager.close(AlchemyGetRewardView);
    expect(fly).toHaveBeenCalledWith(icon, page.levelBar.lvProgBar, expect.anything());
  });

  test('an automatic run ends at the requested quality, after a refusal, and when the player stops it or leaves', async () => {
    let page = await open(SPIRIT);
    await leave(99);
    // The next quality is reached after few attempts.
    await run(page, 1);
    await playing.pass(30);
    expect(page.runGr.visible).toBe(false);
    // Remaining herbs prove that the quality ended the run and not a lack of materials.
    expect([herbs() > 0, result()!.limitLab.text]).toEqual([true, text(30032414)]);

    page = await open(SPIRIT);
    playing.server.trouble = { alchemyMake: 'refused' };
    // The refusal may arrive before `run` checks that the run is visible, so its failed
    // expectation is ignored here. The state afterwards is what counts.
    await run(page).catch(() => {});
    await playing.pass(1);
    expect([page.runGr.visible, page.runBtn.enabled]).toEqual([false, true]);

    page = await open(SPIRIT);
    await leave(99);
    await run(page);
    tap(page.stopBtn);
    await playing.pass(3);
    // Of 198 herbs, 10 are gone: the 5 attempts under way when the player stops are completed, and
    // no others follow.
    expect([herbs(), page.runBtn.enabled]).toEqual([188, true]);

    page = await open(SPIRIT);
    await run(page);
    GameModules.ViewManager.closeAll();
    await playing.pass(10);
    // Leaving has the same effect as stopping: 5 more attempts, from 188 to 178, although there
    // was time for further ones. Their result appears even with all windows closed.
    expect([herbs(), !!result()]).toEqual([178, true]);
  });

  test('a group of formulas can be folded, and the level is explained', async () => {
    const page = await open(SPIRIT);
    const group = () => page.tabList.children[0] as AlchemyFormulaSelectTabItem;
    // Whether the group starts open is not assumed; the tap just has to reverse it.
    const wasOpen = group().list.visible;
    tap(group().checkGr);
    await playing.pass(0.5);
    expect(group().list.visible).toBe(!wasOpen);
    // The button has no size without its picture.
    page.levelBar.lvHelpBtn.dispatchEventWith(TouchEvent.TAP);
    expect(isOpen('AlchemyLvDetailPanel')).toBe(true);
  });

  test('without a requested formula, the page opens at one that the player can brew now', async () => {
    await fill(ASCENT, 1);
    const chosen = async () => (await open()).nameLab.text;
    expect(await chosen()).toBe(itemName(ASCENT));
    // Taking away all the Cinnabar makes ASCENT impossible to brew, so the page falls back to a
    // formula that still can be.
    await playing.gm(`give ${Item.Cinnabar} ${-held(Item.Cinnabar)}`);
    expect(await chosen()).toBe(itemName(SPIRIT));
  });

  test('a missing formula can be bought on its page', async () => {
    const page = await open(TRUTH);
    expect(page.buyBtn.enabled).toBe(false);
    // The stage is written to the server's record and to the client's copy separately. The server
    // checks the one, the page the other, and no message is sent in between.
    playing.server.step(playing.me.id, ({ player }) => {
      player.role.stage = 8;
    });
    GameModules.RoleModel.roleInfo!.stage = 8;
    await playing.gm('give 1 5000');
    // The page is opened again because the button was disabled when the first one was drawn.
    tap((await open(TRUTH)).buyBtn);
    await playing.pass(1);
    expect(held(TRUTH)).toBe(1);
  });
});

test('the small window brews the selected formula, and allows another try after a missing answer', async () => {
  GameModules.ViewManager.closeAll();
  await fill(SPIRIT, 10);
  const panel = GameModules.ViewManager.open(AlchemyMainPanel)!;
  await playing.pass(1);
  // Until a formula is chosen the window shows a hint in place of the cauldron, and a tap on the
  // hint swaps the two.
  expect([panel.noneTipGr.visible, panel.alchemyGr.visible]).toEqual([true, false]);
  tap(panel.noneTipGr);
  expect([panel.noneTipGr.visible, panel.alchemyGr.visible]).toEqual([false, true]);
  panel.setSelectFormula(SPIRIT);
  const [{ id: herb, count }] = formula(SPIRIT).consumes;
  const before = held(herb);
  playing.server.trouble = { alchemyMake: 'silent' };
  tap(panel.alchemyBtn);
  // As on the formula page, the wait must outlast a missing answer before the button can be used
  // again.
  await playing.pass(17);
  playing.server.trouble = {};
  expect([held(herb), panel.alchemyBtn.enabled]).toEqual([before, true]);
  tap(panel.alchemyBtn);
  tap(panel.alchemyBtn);
  await playing.pass(3);
  // The two taps together cost the herbs of one attempt.
  expect([held(herb), panel.alchemyBtn.enabled]).toEqual([before - count, true]);
});
