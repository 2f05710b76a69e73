/*
 * Operates the hero windows by taps and drags on a test stage, with a simulated server answering
 * the requests. One session serves the whole run, so the tests depend on their order: the large
 * stock of heroes created for the list test later supplies the skills that are moved and dragged.
 * Results are read from the windows, from the client's model or from the server's record,
 * depending on whether the display, a prediction or the saved state matters.
 */
import { beforeAll, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import type { DisplayObject } from '../../../engine';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { WarnWin } from '../../../ui/popups/warn/WarnWin';
import { ValhallaSkillDetail } from '../../../ui/skills';
import { centreOf, tap } from '../../../ui/testStage';
import { ValhallaPickPanel } from '../lineup/ValhallaPickPanel';
import { ValhallaSkillSelectPanel } from '../lineup/ValhallaSkillSelectPanel';
import type { ValhallaSummonCell } from '../summon/ValhallaSummonCell';
import { ValhallaSummonPanel } from '../summon/ValhallaSummonPanel';
import { ValhallaSummonResultView } from '../summon/ValhallaSummonResultView';
import { ValhallaWishListPanel } from '../summon/ValhallaWishListPanel';
import type { HeroSkillData, ValhallaSkillItem } from './cells';
import { ValhallaIMainWin } from './ValhallaIMainWin';

let playing: Playing;
const model = () => GameModules.ValhallaModel;
const windows = () => GameModules.ViewManager;
const count = (id: number): number => GameModules.ItemModel.GetItemCount(id);
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 60');
  await playing.pass(2);
  await playing.gm('give 1 20000');
  await playing.pass(1);
});

/**
 * Opens the main window on a page and returns that page. The position in the array serves as the
 * index of the sub-view, so its order has to match the window's.
 */
const open = async <Page>(page: new () => Page): Promise<Page> => {
  windows().open(ValhallaIMainWin, page as never);
  await playing.pass(0.5);
  return windows()
    .getView(ValhallaIMainWin)!
    .getSubViewByIndex(
      [ValhallaPickPanel, ValhallaSummonPanel, ValhallaSkillSelectPanel].indexOf(page as never),
    ) as Page;
};

test('a ticket summons five heroes, jade is used only after a confirmation, and a missing answer allows another try', async () => {
  const { server, pass } = playing;
  const panel = await open(ValhallaSummonPanel);
  // Brings the number of tickets to exactly 2, whatever the player had before.
  await playing.gm(`give 80 ${2 - count(80)}`);
  await pass(1);
  const [jade, heroes] = [count(1), model().GetAllHero().length];
  tap(panel.summonBtn0);
  // The second tap comes before any answer and must not summon again: one ticket is used, not two,
  // and five heroes arrive.
  tap(panel.summonBtn0);
  await pass(3);
  expect([count(80), count(1), model().GetAllHero().length]).toEqual([1, jade, heroes + 5]);
  const cells = panel.summonGroup.children as ValhallaSummonCell[];
  // After three seconds the cards have been turned, so no back may still be visible.
  expect(cells.map(({ backImg }) => backImg.visible)).toEqual(cells.map(() => false));
  const { newImg } = cells.at(-1)!.heroIcon;
  const edge = panel.localToGlobal(panel.width, 0).x;
  expect(newImg.localToGlobal(newImg.width, 0).x, 'the mark of the last card is complete').toBeLessThanOrEqual(edge);

  // One ticket is left, which is not enough for the larger summon, so jade has to make up the
  // difference. Until the player agrees, nothing is spent.
  tap(panel.summonBtn1);
  await pass(0.5);
  const question = windows().getView(WarnWin)!;
  expect([windows().isShow(WarnWin), count(1)]).toEqual([true, jade]);
  // The server gives no answer at all. The animation flag stays set at first, then has to be
  // released without one, or the player could not summon again.
  server.trouble = { valhallaSummon: 'silent' };
  tap(question.sureBtn);
  await pass(0.5);
  expect(ValhallaSummonPanel.isAnimation).toBe(true);
  await pass(17);
  expect([ValhallaSummonPanel.isAnimation, count(80)]).toEqual([false, 1]);

  server.trouble = {};
  tap(panel.summonBtn1);
  await pass(0.5);
  // The question may or may not appear a second time, so it is confirmed only if it is open.
  if (windows().isShow(WarnWin)) tap(windows().getView(WarnWin)!.sureBtn);
  await pass(2);
  // The last ticket is used together with 200 jade for what is missing.
  expect([count(80), count(1), windows().isShow(ValhallaSummonResultView)]).toEqual([0, jade - 200, true]);
  await playing.gm('give 80 5');
  // The button has a new price now, which the player must be able to read first.
  await pass(0.5);
  const result = windows().getView(ValhallaSummonResultView)!;
  const buttons = ({ summonBtn0, summonBtn1 }: typeof panel | typeof result) => [summonBtn0, summonBtn1].map(centreOf);
  // Compares the centres on the stage, because buttons of the result window that are out of line
  // would leave those of the page visible behind them.
  expect(buttons(result), 'the buttons of the page shine through').toEqual(buttons(panel));
  tap(result.summonBtn1);
  await pass(0.6);
  // The first tap shows all results, and the second half of a double tap does not hide them.
  for (let i = 0; i < 2; i++) {
    tap(result.bg, { x: 5, y: 5 });
    await pass(0.1);
  }
  expect([ValhallaSummonPanel.isAnimation, windows().isShow(ValhallaSummonResultView)]).toEqual([false, true]);
  // This pause separates the next tap from the double tap above, so it does close the window.
  await pass(0.5);
  tap(windows().getView(ValhallaSummonResultView)!.bg, { x: 5, y: 5 });
  await pass(0.5);
  expect([ValhallaSummonPanel.isAnimation, windows().isShow(GetRewardView)]).toEqual([false, false]);

  await playing.gm('give 80 1');
  await pass(1);
  tap(panel.summonBtn0);
  await pass(0.5);
  // Half a second is too short for the cards to be turned. Changing the page now must still show
  // the player what was won, in the general reward window.
  await open(ValhallaPickPanel);
  expect(windows().isShow(GetRewardView), 'the player has left before the cards were turned').toBe(true);
  windows().close(GetRewardView);
});

test('wishes are saved only when they are confirmed', async () => {
  const { pass } = playing;
  const choose = async (isSure: boolean) => {
    // Opens the wishes of pool 3 and picks the second hero of the first entry, then either
    // confirms or just closes the window.
    const panel = windows().open(ValhallaWishListPanel, 3)!;
    await pass(0.5);
    const [first] = panel.list.children as unknown as {
      data: { choose(id: number): void; heroes: { id: number }[] };
    }[];
    first.data.choose(first.data.heroes[1].id);
    if (isSure) tap(panel.confirmBtn);
    else windows().close(ValhallaWishListPanel);
    await pass(1);
    return model().getCurWishList(3);
  };
  // The cancelled attempt comes first, while the saved list is still empty; afterwards a wish
  // saved by mistake could not be told from a confirmed one.
  expect(await choose(false)).toEqual([]);
  expect(await choose(true)).toHaveLength(1);
  expect(windows().isShow(ValhallaWishListPanel)).toBe(false);
});

test('a full list of heroes opens, filters and turns its pages without delay', async () => {
  const { pass } = playing;
  // Sets the total to 500 cards, which leaves no room for even one more.
  await playing.gm('heroes 500');
  await pass(1);
  expect(model().GetAllHero()).toHaveLength(500);
  expect(model().checkBagIsFull(1)).toBe(true);
  const panel = await open(ValhallaPickPanel);
  tap(panel.btnAutoPick);
  await pass(1);
  expect(model().IsEuqipFull()).toBe(true);
  const start = process.hrtime.bigint();
  // Nothing waits inside this loop, so the limit of one second covers just the direct work of ten
  // filter calls and ten page turns.
  for (let i = 0; i < 10; i++) {
    model().GetSiftUidList(i % 6);
    tap(panel.btnListRight);
  }
  // The clock counts nanoseconds; dividing by a million gives milliseconds.
  expect(Number(process.hrtime.bigint() - start) / 1e6).toBeLessThan(1000);
  tap(panel.btnAllTakeOff);
  await pass(1);
  expect(model().GetSlotUidList()).toEqual([]);
});

test('skills can be moved between their slots, also while an answer is pending, and a refusal reverts the move', async () => {
  const { pass, server } = playing;
  await open(ValhallaPickPanel);
  // The list test took all heroes off, so the line-up is filled again to have three skills in use.
  model().sendAutoEquip(0);
  await pass(1);
  const panel = await open(ValhallaSkillSelectPanel);
  const [first, second, third] = model().getEquipSkillHeroIds();
  const shown = () => panel.slots.map(({ data }) => data.id);
  // Does not wait after the last tap, so the caller can look at the client before the answer
  // arrives.
  const takeOut = async (place: number) => {
    tap(panel.slots[place]);
    await pass(0.2);
    tap(windows().getView(ValhallaSkillDetail)!.valhallaBtn);
  };
  // With all three places filled there is no hint about bonds and no red point; both appear once
  // places are empty.
  expect([shown(), panel.bondTip.text, ValhallaSkillSelectPanel.checkRedPoint()]).toEqual([
    [first, second, third],
    '',
    false,
  ]);
  await takeOut(0);
  await takeOut(1);
  await pass(1);
  expect([shown(), ValhallaSkillSelectPanel.checkRedPoint()]).toEqual([[-1, -1, third], true]);
  expect(panel.bondTip.text).not.toBe('');

  server.trouble = { valhallaSkills: 'refused' };
  await takeOut(2);
  // The client empties the place at once, before the refusal is known.
  expect(model().getEquipSkillHeroIds()).toEqual([-1, -1, -1]);
  await pass(1);
  server.trouble = {};
  // Only the refused move is reverted. The two accepted ones stay, so the list does not return to
  // three skills.
  expect(shown()).toEqual([-1, -1, third]);

  // A tap on an unused skill puts it into the first free slot.
  const cards = panel.skillList.children as ValhallaSkillItem<HeroSkillData & { id: number }>[];
  const card = cards.find(({ data }) => !data.isEquip)!;
  tap(card);
  await pass(0.2);
  tap(windows().getView(ValhallaSkillDetail)!.valhallaBtn);
  await pass(1);
  // Read from the server's record: the first place was free and is filled, and the skill in the
  // third stays where it is.
  expect(playing.me.valhalla.planInfo[0].skillHeroIds).toEqual([card.data.id, -1, third]);
});

test('a dragged skill is dropped into a slot, and the replaced one moves to the previous slot', async () => {
  const { pass, stage } = playing;
  const panel = await open(ValhallaSkillSelectPanel);
  const drag = async (from: DisplayObject, to: DisplayObject): Promise<number[]> => {
    // Uses the centres in stage coordinates, as the two objects can have different parents.
    const [a, b] = [from, to].map((one) => one.localToGlobal(one.width / 2, one.height / 2));
    stage.touches.begin(1, a.x, a.y);
    stage.touches.move(1, b.x, b.y);
    stage.touches.end(1, b.x, b.y);
    await pass(1);
    // Returns what the server saved, so a move that is merely displayed does not count.
    return playing.me.valhalla.planInfo[0].skillHeroIds;
  };
  const [first, second, third] = panel.slots;
  // Sets a known start of two skills and an empty third place, independent of the previous test.
  model().sendValhallaSkillEquip(
    model()
      .getOptionalSkills()
      .slice(0, 2)
      .map(({ id }) => id)
      .concat(-1),
  );
  await pass(1);
  const [a, b] = model().getEquipSkillHeroIds();
  expect(await drag(first, second)).toEqual([b, a, -1]);
  // An empty place is exchanged like a skill: −1 moves to the second slot when a goes to the
  // third.
  expect(await drag(second, third)).toEqual([b, -1, a]);
  // Dropping a skill on the list below takes it out of use.
  expect(await drag(third, panel.groupSkills)).toEqual([b, -1, -1]);
  const cards = panel.skillList.children as ValhallaSkillItem<HeroSkillData & { id: number }>[];
  // Has to be looked up after the moves above, since the mark for skills in use changes with them.
  // Only b is still in use.
  const [carried, free] = [true, false].map((isEquip) => cards.find(({ data }) => !!data.isEquip === isEquip)!);
  const { id } = free.data;
  // A skill that is already in use can't be added a second time from the list, so nothing changes.
  expect(await drag(carried, second)).toEqual([b, -1, -1]);
  // A skill from the list has no previous slot to give, so the replaced b leaves the plan.
  expect(await drag(free, first)).toEqual([id, -1, -1]);
});
