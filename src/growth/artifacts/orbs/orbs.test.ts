/*
 * Checks the orb rules on a small hand-made table, then plays the feature through a running client
 * and a sandbox server. One player is created at the start and shared, so the tests run in order
 * and build on the orbs, copies and levels left by earlier ones. Model calls, taps or drags start
 * an action, `pass` lets time go by for replies and animations, and `agree` compares both sides
 * afterwards. `server.trouble` makes selected requests be refused or stay unanswered.
 */
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { peopleOf } from '../../../../sandbox/bots/people';
import { powerOf } from '../../../../sandbox/core/strength';
import { playerSide } from '../../../../sandbox/fights/contenders';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { TestPlayer } from '../../../../sandbox/testing/TestPlayer';
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import type { DisplayObject } from '../../../engine';
import { RequestId } from '../../../net/protocol/messages';
import { itemName } from '../../../ui/details';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { tap } from '../../../ui/testStage';
import { isOpen } from '../../../ui/windows';
import { ArtifactMainWin } from '../ArtifactMainWin';
import { ArtifactOrbChangePanel } from './ArtifactOrbChangePanel';
import { ArtifactOrbMainPanel } from './ArtifactOrbMainPanel';
import { ArtifactOrbSlotItem } from './cells';
import { type ArtifactOrbFosterLevelView, type ArtifactOrbFosterStarView, ArtifactOrbFosterWin } from './foster';
import {
  callsAtOnce,
  canStep,
  feedOrb,
  type Orb,
  type OrbTables,
  orbAttributes,
  spareCopies,
  summon,
  unownedOrb,
} from './rules';
import { ArtifactOrbSummonShowPanel } from './summoned';

const [LAMP, DUST, DEW, CORE] = [200, 199, 205, 206];
let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 40');
  await playing.pass(2);
  for (const item of [LAMP, DEW, CORE]) await playing.gm(`give ${item} 10000`);
  await playing.pass(0.5);
});
// Resets only the simulated failures and the windows. Orbs, items and placed slots are kept, so a
// test that needs the old slots afterwards has to restore them itself.
beforeEach(() => {
  playing.server.trouble = {};
  GameModules.ViewManager.closeAll();
});

const model = () => GameModules.ArtifactModel.orbs;
const placed = () => model().slots.map(({ orbId }) => orbId);

/** Checks that client and server have the same orbs and power. */
function agree(when: string): void {
  const { orbs, levels, summonLevel } = playing.me.orbs;
  // The order of the lists may differ between client and server, so copies of both are sorted by
  // id before the comparison.
  const byId = (a: Orb, b: Orb) => a.id - b.id;
  expect([...model().all].sort(byId), when).toEqual([...orbs].sort(byId));
  expect([model().slots.map(({ level }) => level), model().orbInfo!.summonLevel], when).toEqual([levels, summonLevel]);
  // Each side calculates the power with its own function, so this also finds attributes that only
  // one of them includes.
  expect(GameModules.RoleModel.calAllPower(), when).toBe(powerOf(playing.context()));
}

describe('rules', () => {
  // The rates are parts of 10,000: nothing at star 0, one half at star 1 and certainty at star 2.
  // Certainty is what allows `Math.random` in the tests with `top`.
  const stars = Object.fromEntries(
    [0, 1, 2].map((star) => [star, { star, exp: 2, fetterAttrs: { 3: 1 }, specialAttrRate: star * 5000 }]),
  );
  const tables: OrbTables = {
    AssetsConfig: { 7: { quality: 4 } },
    AttrConfig: { 50: { defineLinkId: { 1: 10, 2: 1 } } },
    OrbConfig: {
      7: {
        id: 7,
        posType: 1,
        preType: 1,
        extraExp: 50,
        attrs: { 1: 5 },
        specialAttrs: [{ 8: 1 }, { 9: 2 }, { 10: 4 }],
      },
    },
    OrbStarConfig: { 7: stars },
    OrbLevelCostConfig: { 1: { 4: { level: 1, attr: { 50: 100 } } } },
  };
  // Has the last star and two of three special attributes. It lacks 10 copies (50 - 40) for the
  // one at place 1 and holds 20.
  const top: Orb = { ...unownedOrb(7), star: 2, exp: 40, subCount: 20, spAttrs: [0, 2] };

  // Copies are spare only when no upgrade is left. The first orb needs 10 of its 20 and still has
  // none to spare, while the third can give away all 20. The second fails by one copy: 40 + 9 is
  // 49 of 50.
  test.each<[string, Orb, calls: boolean, spare: number]>([
    ['enough for the next special attribute', top, true, 0],
    ['too few for the next special attribute', { ...top, subCount: 9 }, false, 0],
    ['nothing left to upgrade', { ...top, spAttrs: [0, 2, 1] }, false, 20],
    ['enough for the next star', { ...top, star: 1, exp: 0, subCount: 2 }, true, 0],
    ['one too few for the next star', { ...top, star: 1, exp: 0, subCount: 1 }, false, 0],
  ])('copies of an orb: %s', (_what, orb, calls, spare) => {
    expect([canStep(tables, orb), spareCopies(tables, orb)]).toEqual([calls, spare]);
  });

  test('feeding uses the available copies, but no more than the step needs', () => {
    // All 4 copies are used although they do not complete the step: 40 + 4 = 44 of 50.
    expect(feedOrb(tables, { ...top, subCount: 4 }, Math.random)).toMatchObject({ exp: 44, subCount: 0, star: 2 });
    // Takes 10 of the 20 copies and starts again at zero. The new place is appended, so `spAttrs`
    // keeps the order of awakening and not that of the table.
    expect(feedOrb(tables, top, Math.random)).toMatchObject({ exp: 0, subCount: 10, spAttrs: [0, 2, 1] });
    // One copy completes the step from 1 to 2, so two of the three remain. The rate is that of
    // star 1, from which the step starts: 0.49 lies below one half and awakens an attribute, 0.51
    // does not.
    const young = { ...top, star: 1, exp: 1, subCount: 3, spAttrs: [] };
    expect(feedOrb(tables, young, () => 0.49)).toMatchObject({ star: 2, exp: 0, subCount: 2, spAttrs: [1] });
    expect(feedOrb(tables, young, () => 0.51)).toMatchObject({ star: 2, spAttrs: [] });
    expect(feedOrb(tables, { ...top, subCount: 0 }, Math.random)).toBeUndefined();
  });

  test('orbs give attributes when placed, when owned and for the album', () => {
    const orb = { ...top, atlas: 1 };
    // Attributes 8 and 10 come from the awakened places 0 and 2; 9 belongs to the sleeping place 1
    // and must be missing. 3 comes from the star table.
    const owned = { 1: 5, 3: 2, 8: 1, 10: 4 };
    expect(orbAttributes(tables, [orb], [])).toEqual(owned);
    // The slot's 100 becomes 120 for this orb with two stars. Attribute 50 is linked to 1 and 2
    // with the factors 10 and 1, so 1 gets 1200 on top of its own 5, and 2 gets 120.
    expect(orbAttributes(tables, [orb], [{ orbId: 7, level: 1 }])).toEqual({ ...owned, 50: 120, 1: 1205, 2: 120 });
    // A slot that names an orb the player does not own adds nothing.
    expect(orbAttributes(tables, [], [{ orbId: 7, level: 1 }])).toEqual({});
  });

  test('the button for several summons offers as many as the player can pay, from 2 to 10', () => {
    // The result is limited at both ends: 0 or 1 lamps still offer 2, and 25 offer 10. A price of
    // 2 rounds down, so 9 lamps pay for 4.
    expect([0, 1, 7, 25].map((held) => callsAtOnce(held, 1))).toEqual([2, 2, 7, 10]);
    expect(callsAtOnce(9, 2)).toBe(4);
  });

  test('summon levels rise, reset and refund as the window says', () => {
    const config = GameModules.Config as OrbTables;
    const seen: Record<number, { all: number; rose: number; back: number }> = {};
    let level = 1;
    // One long chain in which each summon starts at the level the last one left. Higher levels are
    // reached more rarely, so the number of rounds must be large enough for them too.
    for (let i = 0; i < 100_000; i++) {
      const { next, back } = summon(config, level, Math.random);
      seen[level] ??= { all: 0, rose: 0, back: 0 };
      seen[level].all++;
      // A summon that does not rise is expected to fall back to level 1, so a result above 1 is
      // taken as a rise.
      if (next > 1) seen[level].rose++;
      if (back) seen[level].back++;
      level = next;
    }
    for (const [at, { all, rose, back }] of Object.entries(seen)) {
      const { nextRate, costRate = 0 } = config.OrbCallConfig![at]!;
      // The configured rates are parts of 10,000. A rate of 2500 expects a share of 0.25 and
      // accepts values between 0.22 and 0.28.
      expect(Math.abs(rose / all - nextRate / 10_000)).toBeLessThan(0.03);
      expect(Math.abs(back / all - costRate / 10_000)).toBeLessThan(0.03);
    }
    // Without this, a level that was never reached would go unnoticed, because the loop above only
    // sees recorded ones.
    expect(Object.keys(seen)).toHaveLength(5);
  });
});

test('an orb can be placed and upgraded, and appears in all plans', async () => {
  const { pass } = playing;
  agree('at first');
  const [first, second] = model().all.map(({ id }) => id);
  // The first orb is placed before the window opens and the sound is watched, so the sound can
  // only belong to the bond that the second orb completes.
  model().sendArtiOrbSet(first, 0);
  await pass(0.5);
  GameModules.ViewManager.open(ArtifactMainWin, ArtifactOrbMainPanel);
  const play = vi.spyOn(GameModules.SoundManager, 'PlayEffect');
  model().sendArtiOrbSet(second, 1);
  await pass(2);
  expect(play, 'a new bond').toHaveBeenCalledWith('effect_fate_unlock');
  play.mockRestore();
  expect(placed().slice(0, 3)).toEqual([first, second, -1]);
  agree('two lie in their places');
  // Two orbs of the same quarter add their beast to fights.
  expect(playerSide(playing.context()).contender.skills.map(({ id }) => id)).toContain(5811);

  model().sendArtiOrbChange(0, 1);
  await pass(0.5);
  expect(placed().slice(0, 2)).toEqual([second, first]);
  agree('they have changed places');

  for (let i = 0; i < 3; i++) {
    model().sendOrbLevelUp(0, model().slots[0].level + 1);
    // A second tap before the answer has no effect.
    model().sendOrbLevelUp(0, model().slots[0].level + 2);
    await pass(0.5);
  }
  // Three rounds lead from level 1 to 4. If one of the second requests had been accepted, the
  // level would be higher.
  expect(model().slots[0].level).toBe(4);
  agree('a place has risen');

  // Giving an orb that the player already owns adds copies. The first star then uses one of the
  // three.
  await playing.gm(`give ${first} 3`);
  await pass(0.5);
  expect(model().orbOf(first)!.subCount).toBe(3);
  model().sendOrbStarUp(first);
  await pass(0.5);
  expect(model().orbOf(first)).toMatchObject({ star: 1, subCount: 2 });
  // An orb outside the slots is upgraded in the window of the first filled one, which shows its dot.
  const levels = vi.spyOn(model(), 'isSlotCanLevel').mockReturnValue(false);
  // With `isSlotCanLevel` forced to false, `slotCalls` can only react to stars. It has to be false
  // first, so that the change is caused by the new orb and not by one already owned.
  const other = Object.keys(GameModules.Config.OrbConfig!).find((id) => !model().orbOf(Number(id)))!;
  expect(model().slotCalls(0)).toBe(false);
  await playing.gm(`give ${other} 3`);
  await pass(0.5);
  expect(model().slotCalls(0)).toBe(true);
  levels.mockRestore();
  model().sendArtifactAtlas(first);
  await pass(0.5);
  expect(model().orbOf(first)!.atlas).toBe(1);
  agree('one has a star and stands in the book');

  GameModules.PresetModel.sendChangeMainPlan(1);
  await pass(0.6);
  agree('in another plan');
  GameModules.PresetModel.sendChangeMainPlan(0);
  await pass(0.6);
  // Each plan keeps its own slots, so the swapped order must survive the visit to the other plan.
  expect(placed().slice(0, 2)).toEqual([second, first]);
  agree('back in the first plan');
});

test('two orbs placed quickly are both placed, and news about one slot keep the others', async () => {
  const { pass, server, me } = playing;
  const before = placed();
  // The command takes the id, the stars and the copies of the orb.
  await playing.gm('orb 32025 1 1');
  await playing.gm('orb 32021 1 1');
  // No time passes between the two rounds, so the second orb is chosen and sent before the server
  // has answered the first request.
  for (const [slot, id] of [32_025, 32_021].entries()) {
    const panel = GameModules.ViewManager.open(ArtifactOrbChangePanel, slot)!;
    const cards = panel.cardList.children as (DisplayObject & { data: { orb: Orb } })[];
    tap(cards.find(({ data }) => data.orb.id === id)!);
    tap(panel.changeBtn);
  }
  await pass(1);
  expect(placed().slice(0, 2)).toEqual([32_025, 32_021]);
  // The push contains slot 1 only. Slot 0 must keep its orb, which shows that the client merges
  // slot data instead of replacing it.
  server.step(me.id, ({ push }) => push('orbChange', { slotData: [{ ...model().slots[1], orbId: before[1] }] }));
  await pass(0.5);
  expect(placed().slice(0, 2)).toEqual([32_025, before[1]]);
  // Puts the former orbs back, because later tests use these slots.
  for (const slot of [0, 1]) {
    model().sendArtiOrbSet(before[slot], slot);
    await pass(0.5);
  }
  expect(placed()).toEqual(before);
});

test('two quick drags both move their orb', async () => {
  const { pass, stage } = playing;
  const [first, second] = placed();
  // A third slot is open.
  const { maxLevel } = playing.me.artifacts;
  // Set on both sides, since client and server each decide for themselves whether a slot is open.
  // The end of the test restores both.
  playing.me.artifacts.maxLevel = model().orbInfo!.maxLevel = 99;
  const win = GameModules.ViewManager.open(ArtifactMainWin, ArtifactOrbMainPanel)!;
  const { mainPanel } = win.getSubViewByIndex(2) as ArtifactOrbMainPanel;
  await pass(1);
  const cells = mainPanel.sceneGroup.children.filter((child) => child instanceof ArtifactOrbSlotItem);
  const drag = (...way: [number, number]): void => {
    const [from, to] = way.map((at) => cells[at].localToGlobal(cells[at].width / 2, cells[at].height / 2));
    stage.touches.begin(1, from.x, from.y);
    stage.touches.move(1, to.x, to.y);
    stage.touches.end(1, to.x, to.y);
  };
  // The second drag starts before the first is answered and carries the same orb on: [first,
  // second, -1] becomes [second, first, -1] and then [second, -1, first].
  drag(0, 1);
  drag(0, 2);
  await pass(1);
  expect(placed().slice(0, 3)).toEqual([second, -1, first]);
  agree('after both drags');
  playing.me.artifacts.maxLevel = model().orbInfo!.maxLevel = maxLevel;
});

test('a summon uses its lamps once and gives its orbs', async () => {
  const lamps = () => GameModules.ItemModel.GetItemCount(LAMP);
  const before = lamps();
  // Adds one per orb for the orb itself, so a new orb and another copy of an owned one both raise
  // the sum by one.
  const copies = () => model().all.reduce((sum, { subCount }) => sum + subCount + 1, 0);
  const had = copies();
  playing.server.trouble = { orbSummon: 'silent' };
  expect(model().sendArtifactSummon(10)).toBe(true);
  // Long enough for the client to stop waiting for the answer; otherwise the next summon would be
  // refused as a second one.
  await playing.pass(17);
  expect(lamps()).toBe(before);
  playing.server.trouble = {};
  // The second call comes while the first is still waiting and must not send anything.
  expect([model().sendArtifactSummon(10), model().sendArtifactSummon(10)]).toEqual([true, false]);
  await playing.pass(0.6);
  const paid = before - lamps();
  // Ten summons cost ten lamps, but some may come back by chance, so the exact price is not fixed.
  expect(paid).toBeGreaterThan(5);
  expect(paid).toBeLessThanOrEqual(10);
  expect(copies()).toBeGreaterThan(had);
  agree('after ten');
});

test('only surplus copies can be turned into dust, whatever the client requests', async () => {
  await playing.gm('orb 32025 5 10');
  await playing.gm('orb 32021 2 4');
  await playing.pass(0.5);
  const dust = () => GameModules.ItemModel.GetItemCount(DUST);
  const before = dust();
  // Both orbs can still be upgraded, so none of their copies are surplus. The mixed and the empty
  // list must be refused as well, without any change.
  for (const ids of [[32021], [32025], [32021, 32025], []]) {
    model().sendOrbDecompose(ids);
    await playing.pass(0.5);
  }
  expect([dust(), model().orbOf(32025)!.subCount, model().orbOf(32021)!.subCount]).toEqual([before, 10, 4]);
  const woken = vi.fn();
  MessageCenter.ins().addListener(MessageDef.ARTIFACT_ORB_STAR_UP, woken, woken);
  // Each round awakens one special attribute. After the third nothing is left to upgrade, and the
  // remaining copies become surplus.
  for (let i = 0; i < 3; i++) {
    model().sendOrbStarUp(32025);
    await playing.pass(0.5);
  }
  expect(woken.mock.calls.map(([, line]) => line?.state)).toEqual(['awake', 'awake', 'awake']);
  model().sendOrbDecompose([32025]);
  await playing.pass(0.5);
  expect([dust() - before, model().orbOf(32025)!.subCount]).toEqual([240, 0]);
  agree('after taking copies apart');
});

test('locked slots, orbs that are placed elsewhere and invalid numbers are refused', async () => {
  // A player who has just entered has no access to orbs yet, so even well-formed requests must
  // fail.
  const stranger = await TestPlayer.enter(playing.server, 'stranger');
  const early = [
    ['orbSet', { id: 32011, slot: 0 }],
    ['orbSummon', { count: 1 }],
    ['orbLevelUp', { slot: 0, level: 2 }],
  ] as const;
  for (const [name, fields] of early) expect(() => stranger.ask(name, fields), name).toThrow();

  const refused = vi.fn();
  // In order: an orb that already lies in another slot, a locked slot, a slot that does not exist,
  // a swap of a slot with itself, more than ten summons and a fraction.
  const odd = [
    ['orbSet', { id: placed()[0], slot: 2 }],
    ['orbSet', { id: 32021, slot: 5 }],
    ['orbSet', { id: 32021, slot: 77 }],
    ['orbSwap', { slot: 0, newSlot: 0 }],
    ['orbSummon', { count: 11 }],
    ['orbSummon', { count: 1.5 }],
  ] as const;
  // Uses `ask` directly to get past the methods that the windows call, so that the server has to
  // refuse the values itself.
  for (const [name, fields] of odd) model().ask(RequestId[name], fields as never, {}, undefined, refused);
  await playing.pass(0.6);
  expect(refused).toHaveBeenCalledTimes(odd.length);
  agree('after all of them');
});

test('bots have orbs', () => {
  const { server } = playing;
  const grown = peopleOf(server, server.newestWorld).filter(({ level }) => level >= 40);
  expect(grown.length).toBeGreaterThan(0);
  for (const { record } of grown.slice(0, 5)) {
    const laid = Object.values(record.equip.choices[0].orb ?? {});
    expect(laid.length).toBeGreaterThan(0);
    // A bot may own more orbs than it has placed, but it must own each placed one.
    expect(record.orbs.orbs.map(({ id }) => id)).toEqual(expect.arrayContaining(laid));
  }
});

describe('the orb window', () => {
  // The other slots are unlocked by an artifact level.
  beforeAll(async () => {
    await playing.gm('artifact 16711 20');
    await playing.pass(0.5);
    // Takes the last artifact of the list as the one that the command has just added.
    GameModules.ArtifactModel.sendArtifactEquip(playing.me.artifacts.artifacts.at(-1)!.uid);
    await playing.pass(0.5);
  });

  const open = async (): Promise<ArtifactOrbMainPanel> => {
    const win = GameModules.ViewManager.open(ArtifactMainWin, ArtifactOrbMainPanel)!;
    await playing.pass(1);
    return win.getSubViewByIndex(2) as ArtifactOrbMainPanel;
  };
  const slotsOf = ({ mainPanel }: ArtifactOrbMainPanel) =>
    mainPanel.sceneGroup.children.filter((child) => child instanceof ArtifactOrbSlotItem);
  // Touches need stage coordinates, so the middle of the cell is converted from its own.
  const middleOf = (cell: DisplayObject): [number, number] => {
    const { x, y } = cell.localToGlobal(cell.width / 2, cell.height / 2);
    return [x, y];
  };

  test('a tap on an empty slot lists the free orbs and places the best one', async () => {
    const panel = await open();
    // Skips locked slots, which are empty too but cannot take an orb.
    const slot = slotsOf(panel).find(({ isOpen, orb }) => isOpen && !orb)!;
    tap(slot);
    await playing.pass(0.5);
    const choice = GameModules.ViewManager.getView(ArtifactOrbChangePanel)!;
    // An empty slot has nothing to exchange or upgrade, so only the button for placing may be
    // visible.
    expect([choice.equipBtn.visible, choice.changeBtn.visible, choice.fosterBtn.visible]).toEqual([true, false, false]);
    tap(choice.equipBtn);
    await playing.pass(1);
    // Relies on earlier tests, which gave the player this orb, upgraded it and left it outside the
    // slots.
    expect([slot.orb?.id, GameModules.ViewManager.isShow(ArtifactOrbChangePanel)]).toEqual([32025, false]);
    agree('after laying one down');
  });

  test.each([
    ['success', {}, true],
    ['a refusal', { orbSwap: 'refused' }, false],
    ['a missing reply', { orbSwap: 'silent' }, false],
  ] as const)('a dragged orb is shown in the correct slot after %s', async (_what, trouble, moves) => {
    const panel = await open();
    const [from, to] = slotsOf(panel);
    const ids = [from.orb?.id, to.orb?.id];
    playing.server.trouble = trouble;
    const { touches } = playing.stage;
    touches.begin(1, ...middleOf(from));
    touches.move(1, ...middleOf(panel));
    touches.move(1, ...middleOf(to));
    touches.end(1, ...middleOf(to));
    // Waits until an unanswered request has been given up, because only then must the orb be back
    // in its old slot.
    await playing.pass(17);
    const shown = [from, to].map(({ orb, currentState }) => [orb?.id, currentState]);
    // Only a successful swap exchanges the ids. In all three cases both cells must end as 'full'
    // and not remain in a state of the drag.
    expect(shown).toEqual((moves ? ids.reverse() : ids).map((id) => [id, 'full']));
  });

  test('the summon button works again after a missing answer, after leaving the page and after the result', async () => {
    const panel = await open();
    const lamps = () => GameModules.ItemModel.GetItemCount(LAMP);
    tap(panel.mainPanel.switchBtn);
    await playing.pass(1);
    const { summonPanel } = panel;
    expect([summonPanel.visible, panel.mainPanel.visible]).toEqual([true, false]);
    playing.server.trouble = { orbSummon: 'silent' };
    const before = lamps();
    tap(summonPanel.oneBtn);
    await playing.pass(17);
    // The visible hint shows that the page is idle again and not still waiting for a result.
    expect([lamps(), summonPanel.hintLab.visible]).toEqual([before, true]);
    playing.server.trouble = {};
    // Sends the event by hand while no summon is waiting. The orbs have been given in this case,
    // so they must still be shown, in the ordinary reward window.
    dispatch(MessageDef.ARTIFACT_ORB_SUMMON_AIM, [{ level: 1, item: [{ id: LAMP, count: 1 }] }], []);
    await playing.pass(1);
    expect(isOpen('GetRewardView'), 'a late reply').toBe(true);
    GameModules.ViewManager.close(GetRewardView);
    await playing.pass(0.5);
    tap(summonPanel.tenBtn);
    tap(summonPanel.tenBtn);
    // The lamps are removed shortly before the orbs are shown.
    for (let i = 0; i < 10 && !summonPanel.resultGroup.numChildren; i++) await playing.pass(0.1);
    const after = lamps();
    expect(before - after).toBeGreaterThan(5);
    // The first tap skips the animation, and the next one closes the result.
    tap(summonPanel.sceneGroup);
    expect(summonPanel.resultGroup.children.filter(({ visible }) => visible)).toHaveLength(10);
    // The player leaves before the reply, also with a quick return, then during the animation.
    GameModules.ViewManager.close(ArtifactOrbSummonShowPanel);
    await playing.pass(0.5);
    // Seconds before leaving the page and seconds spent away: leaving before the reply, leaving
    // and returning at once, and leaving during the animation.
    for (const [wait, away] of [
      [0, 1],
      [0, 0],
      [0.3, 1],
    ]) {
      const win = GameModules.ViewManager.getView(ArtifactMainWin)!;
      tap(summonPanel.oneBtn);
      await playing.pass(wait);
      win.SetTableIndex(0);
      await playing.pass(away);
      if (!away) win.SetTableIndex(2);
      await playing.pass(1);
      expect(isOpen('GetRewardView'), `result after ${wait} s, away for ${away} s`).toBe(true);
      GameModules.ViewManager.close(GetRewardView);
      await playing.pass(0.5);
      win.SetTableIndex(2);
      await playing.pass(1);
      // The tab opens with the slots again, so the summon page has to be selected anew for the
      // next round.
      tap(panel.mainPanel.switchBtn);
      await playing.pass(1);
    }
    for (const wait of [0, 0.3]) {
      tap(summonPanel.tenBtn);
      await playing.pass(wait);
      // Leaves through the button inside the tab this time, which hides the summon page without
      // changing the tab.
      tap(summonPanel.switchBtn);
      await playing.pass(1);
      expect(isOpen('GetRewardView'), `result after returning to the slots after ${wait} s`).toBe(true);
      GameModules.ViewManager.close(GetRewardView);
      await playing.pass(0.5);
      tap(panel.mainPanel.switchBtn);
      await playing.pass(1);
      const { hintLab, resultGroup } = summonPanel;
      // Exactly one of the two must be there: the hint, or the cells of a result.
      expect(hintLab.visible, 'the page is never empty').toBe(!resultGroup.numChildren);
    }
    const left = lamps();
    tap(summonPanel.oneBtn);
    await playing.pass(2);
    // The lamp may be returned by chance, so both counts are correct.
    expect([left, left - 1]).toContain(lamps());
  });

  test('a rare orb is shown alone when it is new', async () => {
    const { mainPanel, summonPanel } = await open();
    tap(mainPanel.switchBtn);
    await playing.pass(1);
    const { id } = Object.values(GameModules.Config.OrbConfig!).find(
      (row) => model().isFullCard(row!.id) && !model().orbOf(row!.id),
    )!;
    const results = [{ level: 1, item: [{ id, count: 1 }] }];
    // The orb is given before the result is played, as after a real reply. Without copies it
    // counts as new and is shown alone; with one copy the player had it already.
    for (const copies of [0, 1]) {
      await playing.gm(`orb ${id} 0 ${copies}`);
      summonPanel.play(results, []);
      tap(summonPanel.sceneGroup);
      await playing.pass(1);
      expect(isOpen('ArtifactOrbSummonShowPanel')).toBe(copies === 0);
      GameModules.ViewManager.close(ArtifactOrbSummonShowPanel);
    }
  });

  test('orbs are upgraded in their own window, and a tap without copies costs nothing', async () => {
    const win = GameModules.ViewManager.open(ArtifactOrbFosterWin, 0, placed()[0])!;
    await playing.pass(1);
    const { level } = model().slots[0];
    tap((win.getSubViewByIndex(0) as ArtifactOrbFosterLevelView).upBtn);
    await playing.pass(1);
    expect(model().slots[0].level).toBe(level + 1);
    win.SetTableIndex(1);
    await playing.pass(1);
    const stars = win.getSubViewByIndex(1) as ArtifactOrbFosterStarView;
    const orb = model().orbOf(placed()[0])!;
    expect(stars.nameLab.text).toBe(itemName(orb.id));
    tap(stars.upBtn);
    await playing.pass(1);
    agree('after growing');
    // `beforeEach` closes windows only between tests, and the window has to be opened anew here to
    // scroll to its orb.
    GameModules.ViewManager.closeAll();
    const ids = Object.keys(GameModules.Config.OrbConfig!).map(Number);
    // Gives the player all configured orbs, which makes the list long enough to scroll and fixes
    // its first and last card.
    for (const id of ids) await playing.gm(`orb ${id} 0 0`);
    // The list starts with the best quality, which has the highest ids.
    const again = GameModules.ViewManager.open(ArtifactOrbFosterWin, 1, Math.min(...ids))!;
    await playing.pass(0.5);
    const page = again.getSubViewByIndex(1) as ArtifactOrbFosterStarView;
    const { cardList } = page;
    // The lowest id comes last in the list, so the list must be scrolled as far as it goes.
    expect(cardList.scrollH, 'scrolled to the selected orb').toBe(cardList.contentWidth - cardList.width);
    // Another selection stays when the player changes the tab.
    cardList.scrollH = 0;
    await playing.pass(0.2);
    tap(cardList.children[0]);
    // The level page lists placed orbs only and may show another one. Back on the star page, the
    // tapped orb must be selected again, not the one with which the window was opened.
    for (const tab of [0, 1]) {
      again.SetTableIndex(tab);
      await playing.pass(0.5);
    }
    expect(page.nameLab.text).toBe(itemName(Math.max(...ids)));
  });
});
