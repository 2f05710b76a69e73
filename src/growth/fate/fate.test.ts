/*
 * Tests the rules of the talents on a small table, then the panel and the model against a running
 * test server. The first test needs only its own data. The others share one player, prepared in
 * `beforeAll`, and so build on what earlier steps left behind. `pass` lets time go by for replies
 * and layouts, and `agree` compares the client's presets and power with the server's after
 * important steps.
 */
import { beforeAll, describe, expect, test } from 'vitest';
import { powerOf } from '../../../sandbox/core/strength';
import { playerSide } from '../../../sandbox/fights/contenders';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { ItemTapEvent, type Label, TouchEvent } from '../../engine';
import { tap } from '../../ui/testStage';
import { FateNewTalentPanel } from './FateNewTalentPanel';
import { type FateTables, Hindrance, hindranceOf, pointsAt, type TalentRow, talents } from './rules';
import { COLUMN, type FateNewTalentPointItem } from './stars';

test('a talent requires points, a free place and one of its predecessors', () => {
  // Builds a row of which only the id, the predecessors and the cost matter to the cases below.
  const talent = (id: number, pre: number[], fatePointCost = 1): TalentRow => ({
    ...{ id, pre, fatePointCost, round: 1, row: 1, position: 1, skillType: 1 },
  });
  // Talent 3 can be reached from 1 or 2. Talent 4 costs 3 points, so it can hit the limit of the
  // round.
  const all = [talent(1, []), talent(2, []), talent(3, [1, 2]), talent(4, [3], 3)];
  const tables: FateTables = {
    FateSkillConfig: Object.fromEntries(all.map((row) => [row.id, row])),
    FateLevelConfig: {
      1: { level: 1, playerLevel: 10, showCount: 2 },
      2: { level: 2, playerLevel: 20, showCount: 4 },
    },
    FateBaseConfig: { resetCost: { id: 1, count: 1 }, pointMax: [4] },
  };
  // Points of all reached levels add up: none at 9, 2 from level 10, and 2 + 4 = 6 at level 20.
  expect([9, 10, 19, 20].map((level) => pointsAt(tables, level))).toEqual([0, 2, 2, 6]);
  const why = (id: number, skills: number[], level = 20) => hindranceOf(tables, all[id - 1], skills, level);
  // In order: level 9 grants no points; talent 3 lacks a predecessor; talent 2 alone is enough for
  // it; at level 10 both points are already spent; and talent 4 would bring 2 spent points to 5,
  // above the limit of 4, although 6 are available.
  expect([why(1, [], 9), why(3, []), why(3, [2]), why(3, [1, 2], 10), why(4, [1, 3])]).toEqual([
    Hindrance.Points,
    Hindrance.Before,
    undefined,
    Hindrance.Points,
    Hindrance.Most,
  ]);
});

describe('with the server', () => {
  let playing: Playing;
  beforeAll(async () => {
    playing = await startPlaying();
    await playing.gm('level 60');
    await playing.pass(2);
    await playing.gm('give 1 5000');
    await playing.gm('give 63 1');
    for (let i = 0; i < 5; i++) await playing.pass(1);
  });
  const model = () => GameModules.FateModel;

  // `when` names the step in the message of a failed comparison.
  function agree(when: string): void {
    expect(
      [0, 1].map((plan) => model().getFateInfoByPlanId(plan)?.skills),
      when,
    ).toEqual(playing.me.fate);
    expect(GameModules.RoleModel.calAllPower(), when).toBe(powerOf(playing.context()));
  }

  test('stars are unlocked in order, can be reset, and belong to one of two plans', async () => {
    const { pass, server } = playing;
    GameModules.ViewManager.closeAll();
    await pass(1);
    let view = GameModules.ViewManager.open(FateNewTalentPanel)!;
    await pass(1);
    // Reads `view` at each call, so it also finds the stars after the window has been opened again
    // and the variable replaced.
    const star = (id: number) =>
      view.skillGroup.children.find((one) => (one as { talent?: TalentRow }).talent?.id === id)!;
    // The button is tapped twice on purpose: a double tap must activate the talent only once.
    const light = async (id: number): Promise<void> => {
      star(id).dispatchEventWith(TouchEvent.TAP);
      view.confirmBtn.dispatchEventWith(TouchEvent.TAP);
      view.confirmBtn.dispatchEventWith(TouchEvent.TAP);
      await pass(0.6);
    };
    const before = GameModules.RoleModel.calAllPower();
    // Talent 1022 comes after 1013, so the panel has to hold it back while 1013 is inactive.
    await light(1022);
    expect(playing.me.fate[0], 'the talents before it are not activated').toEqual([]);
    // No time passes between the two, yet both have to reach the server in this order.
    for (const id of [1013, 1022]) {
      star(id).dispatchEventWith(TouchEvent.TAP);
      tap(view.confirmBtn);
    }
    await pass(1);
    for (const id of [1033, 1042]) await light(id);
    expect(playing.me.fate[0]).toEqual([1013, 1022, 1033, 1042]);
    expect(GameModules.RoleModel.calAllPower()).toBeGreaterThan(before);
    expect((view.confirmBtn.labelDisplay as Label).text).toBe('已解锁');
    agree('after four');
    // An activated talent must also have its effect in fights, not only in the displayed power.
    expect(playerSide(playing.context()).contender.skills.map(({ id }) => id)).toContain(5701);
    // A refusal changes nothing, and the next tap works.
    server.trouble = { fateChoose: 'refused' };
    await light(1024);
    server.trouble = {};
    expect(playing.me.fate[0]).toHaveLength(4);
    await light(1024);
    expect(playing.me.fate[0]).toHaveLength(5);

    // The list scrolls to the most advanced star, and the others can be reached.
    GameModules.ViewManager.closeAll();
    await pass(1);
    view = GameModules.ViewManager.open(FateNewTalentPanel)!;
    await pass(1);
    const { treeGroup: port, treeScroller: scroller } = view;
    // Lower edge of the most advanced star, which must lie inside the visible part after opening.
    const deepest = star(1042).y + COLUMN;
    expect(port.scrollV).toBeGreaterThan(0);
    expect(port.scrollV + scroller.height).toBeGreaterThan(deepest);
    const last = Math.max(...view.skillGroup.children.map(({ y, height }) => y + height));
    expect(scroller.maxScrollV + scroller.height).toBeGreaterThan(last);
    // No star passes below the buttons beside them.
    const icons = view.skillGroup.children.map((one) => (one as FateNewTalentPointItem).icon);
    const right = Math.max(...icons.map((icon) => icon.localToGlobal(icon.width, 0).x));
    expect(right).toBeLessThanOrEqual(view.changeBtn.localToGlobal(0, 0).x);

    // After its purchase the second plan becomes the active one.
    const tab = (index: number) => view.planTabBar.dispatchEvent(new ItemTapEvent({}, index, null as never));
    // The item for the second preset is not owned yet, so the tap must change neither the tab nor
    // the active preset.
    tab(1);
    expect([view.planTabBar.selectedIndex, model().nowPlanId]).toEqual([0, 0]);
    GameModules.ShopModel.sendBuyItem(1201);
    await pass(1);
    GameModules.ViewManager.closeAll();
    await pass(1);
    expect([model().nowPlanId, playing.me.equip.choices[0].fate]).toEqual([1, 1]);
    agree('with an empty plan');
    model().sendChoose(1, 1013);
    await pass(0.5);
    agree('in the second plan');
    // Another preset still uses the first plan.
    GameModules.PresetModel.sendChangeMainPlan(1);
    await pass(0.6);
    expect(model().nowPlanId).toBe(playing.me.equip.choices[playing.me.equip.plan].fate);
    agree('after another preset');
    // Resets preset 0 while the talent in preset 1 has to remain, as the next comparison shows.
    model().sendReset(0);
    await pass(0.5);
    expect(playing.me.fate).toEqual([[], [1013]]);
    agree('after a reset');
  });

  test('changing the kung fu way activates its talents', async () => {
    const { me, server, pass, gm } = playing;
    const skills = talents(GameModules.Config).map(({ id }) => id);
    // Puts all talents into the first preset directly on the server, without points or order, so
    // that those depending on the kung-fu are certainly among them.
    server.step(me.id, ({ player, push }) => {
      player.fate[0] = skills;
      push('fate', { plans: player.fate.map((skills, id) => ({ id, skills })), planId: 0 });
      player.equip.choices[player.equip.plan].fate = 0;
    });
    await gm('give 64 1');
    await pass(0.5);
    const before = model().getAllAttrs();
    // Picks a different type from 1 to 5: 3 becomes 4, and 5 becomes 1.
    GameModules.RoleModel.sendKungfuSwitch((me.role.kungfuId % 5) + 1, 0);
    await pass(1);
    expect(model().getAllAttrs()).not.toEqual(before);
    // 11 is the `slot` of the fate model, where the role model must hold the new attributes as
    // well.
    expect(GameModules.RoleModel.getModelAttr()[11]).toEqual(model().getAllAttrs());
  });
});
