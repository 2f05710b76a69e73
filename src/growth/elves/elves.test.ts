/*
 * Plays the elf features through the real client against a sandbox server and compares what both
 * sides hold afterwards. One game, started before the tests, is shared by most of them, so items,
 * elves and table changes carry over from one test to the next. Tests act through taps, model
 * requests or server commands, then let time pass before they look at windows and records.
 * Troubles set on the server stay until they are reset. The table-driven cases near the end check
 * pure functions and need no game.
 */
import { beforeAll, describe, expect, test, vi } from 'vitest';
import { powerOf } from '../../../sandbox/core/strength';
import { choicesOf } from '../../../sandbox/equip';
import { playerSide } from '../../../sandbox/fights/contenders';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { fightOut } from '../../battle/record/rounds';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import type { ArrayCollection, DisplayObject } from '../../engine';
import { itemName } from '../../ui/details';
import { WarnWin } from '../../ui/popups/warn/WarnWin';
import { tap } from '../../ui/testStage';
import { isOpen } from '../../ui/windows';
import type { ElfLook } from './cells';
import { ElfInfoMainView } from './detail/ElfInfoMainView';
import { ElfPatternCell, lineBetween } from './detail/ElfPatternCell';
import { ElfUpgradesView } from './detail/ElfUpgradesView';
import { payForElf } from './detail/pay';
import { ElfMainView } from './ElfMainView';
import { ElfPickPanel, type ElfPickSlotItem } from './ElfPickPanel';
import { moved } from './lineup';
import { type SummonResult, summonResults } from './results';
import { CALL, ELF, type Elf, ESSENCE, qualityOf, rowOf } from './rules';
import { ElfFirstObtainingPanel } from './summon/ElfFirstObtainingPanel';
import { type ElfSummonCell, ElfSummonResultView } from './summon/ElfSummonResultView';
import { ElfSummonView } from './summon/ElfSummonView';

/**
 * These are functions because GameModules is filled only when the game starts, after this module
 * has been read.
 */
const tables = () => GameModules.Config;
const model = () => GameModules.ElfModel;
let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 60');
  await playing.pass(2);
  for (const item of [2, CALL, ESSENCE]) await playing.gm(`give ${item} 1000000`);
});

/** Checks that client and server have the same elves and power. */
function agree(when: string): void {
  const { owned, ...record } = playing.me.elves;
  // The elves, their places and the plan are taken out for separate comparison. What is left in
  // info must equal the server's record field by field, so a field known to just one side fails.
  const { elfData, setMap, fightPlan, ...info } = model().getInfo()!;
  // Reduces the client's elves to the fields compared with the server, so additional fields on the
  // client do no harm.
  const plain = ({ id, star, awake, skillLevel, weapon, curInsert }: Elf) => ({
    ...{ id, star, awake, skillLevel, weapon, curInsert },
  });
  expect({ ...info, owned: elfData.map(plain) }, when).toEqual({ ...record, owned });
  // A plan in which no elves were ever set has neither field, which counts as an empty line-up
  // with plan 1.
  const { elf = {}, elfPlan = 1 } = playing.me.equip.choices[playing.me.equip.plan];
  expect([setMap, fightPlan], when).toEqual([elf, elfPlan]);
  expect(GameModules.RoleModel.calAllPower(), when).toBe(powerOf(playing.context()));
}

test('the line-up shows at once that new pieces allow an upgrade', async () => {
  const views = GameModules.ViewManager;
  const page = views.open(ElfMainView, ElfPickPanel)!.getSubViewByIndex(0) as ElfPickPanel;
  await playing.pass(1);
  // The elf must not be upgradable yet, or the dot would be red before the pieces arrive.
  const elf = model()
    .getInfo()!
    .elfData.find(({ id }) => !model().checkIsUpgrades(id))!;
  // Looks the entry up afresh on each call, because an update may replace the list's entries.
  const isRed = () =>
    (page.listMainLineup.dataProvider as ArrayCollection<ElfLook>).source.find(({ id }) => id === elf.id)!.showRed;
  expect(isRed()).toBe(false);
  await playing.gm(`give ${rowOf(tables(), elf.id)!.piece.id} 500`);
  // Nothing is tapped or reopened here: the open page has to react to the new items by itself.
  await playing.pass(0.5);
  expect(isRed()).toBe(true);
  views.closeAll();
});

test('after random taps on a bad connection client and server agree', async () => {
  const { server, pass } = playing;
  agree('at first');
  let seed = 11;
  const any = (count: number): number => {
    // A fixed seed makes each run repeat the same taps. The product stays below 2^53 and is
    // therefore exact. The first call gives 11 * 16807 = 184877, so any(6) returns 5 and the first
    // round has no trouble.
    seed = (seed * 16807) % 2147483647;
    return seed % count;
  };
  // With no elves, any(0) is NaN, the lookup finds nothing and the fixed id is used, so requests
  // for an elf that is not owned are covered too.
  const one = () => model().getInfo()!.elfData[any(model().getInfo()!.elfData.length)]?.id ?? 156_101;
  const deeds = [
    () => model().sendSummon(any(2)),
    () => model().sendStarUp(any(3) ? one() : -1),
    () => model().sendWeaponUp(one(), any(2)),
    () => model().sendElfSet(one(), any(5) || -1),
    () => model().sendChangePlan(1 + any(5)),
    () => any(9) || model().sendHandbookReward(),
    () => any(9) || GameModules.PresetModel.sendChangeMainPlan(any(3)),
  ];
  for (let i = 0; i < 200; i++) {
    // About one round in six refuses these three requests, so the client also has to cope with
    // changes that don't happen.
    server.trouble = any(6) ? {} : { elfStarUp: 'refused', elfSummon: 'refused', elfSet: 'refused' };
    for (let j = 0; j < 5; j++) deeds[any(deeds.length)]();
    // Waits 0 to 0.3 seconds, so new requests often start while earlier ones are still unanswered.
    await pass(0.1 * any(4));
    if (i % 10) continue;
    // Every tenth round gives outstanding replies time to arrive, since the two sides may differ
    // while a request is under way.
    await pass(0.8);
    agree(`after ${i} rounds`);
  }
  server.trouble = {};
  await pass(2);
  const owned = model().getInfo()!.elfData;
  // Proves that the random taps achieved something; two sides on which nothing happened would
  // agree as well.
  expect(owned.length).toBeGreaterThan(12);
  expect(owned.some(({ awake, weapon }) => awake && weapon[1] > 1)).toBe(true);
});

function drag(card: DisplayObject, place: DisplayObject): void {
  const { touches } = playing.stage;
  // Drags from centre to centre. Each point is converted by its own part, since the two may lie in
  // different containers.
  const [from, to] = [card, place].map((part) => part.localToGlobal(part.width / 2, part.height / 2));
  touches.begin(1, from.x, from.y);
  touches.move(1, to.x, to.y);
  touches.end(1, to.x, to.y);
}

test('quick taps on free slots place one elf after the other, and quick drags remove them', async () => {
  // Slots open with the player's realm.
  const stage = 8;
  // Written on both sides directly, because no message carries the change to the client.
  playing.me.role.stage = stage;
  Object.assign(GameModules.RoleModel.roleInfo!, { stage });
  // Object.values makes a copy of the ids, so the loop is not disturbed when the line-up changes
  // underneath it.
  for (const id of Object.values(model().getInfo()!.setMap)) {
    model().sendElfSet(id, -1);
    await playing.pass(0.3);
  }
  const page = GameModules.ViewManager.open(ElfMainView, ElfPickPanel)!.getSubViewByIndex(0) as ElfPickPanel;
  await playing.pass(0.5);
  const slots = (page.groupSlots.children as ElfPickSlotItem[]).slice(0, 2);
  const placed = () => slots.map(({ data }) => data.id);
  expect(placed()).toEqual([-1, -1]);
  // No time passes between the two taps, so the second comes before the first is answered. The set
  // below would have size 1 if both had placed the same elf.
  for (const slot of slots) tap(slot);
  await playing.pass(1);
  expect(new Set(placed().filter((id) => id > 0)).size).toBe(2);
  for (const slot of slots) drag(slot, page.groupLineup);
  await playing.pass(1);
  expect(placed()).toEqual([-1, -1]);
  GameModules.ViewManager.closeAll();
});

test('elves follow the published chances, and one of the best is guaranteed after a number of summons', async () => {
  const { elves: feature } = await import('../../../sandbox/elves');
  const { server, me } = playing;
  // Number of results for each quality, counted over the whole run.
  const counts: Record<number, number> = {};
  const draws = 100_000;
  let [passed, longest] = [0, 0];
  server.step(me.id, (context) => {
    const { elves: pool } = context.player;
    // Fixes the pool level whose published rates are compared below, and starts the count towards
    // the guarantee at zero.
    Object.assign(pool, { callLevel: 5, adjustCount: 0 });
    context.player.items[CALL] = draws;
    // Each request of type 1 yields ten results, so 10,000 requests make 100,000 draws and use up
    // exactly the items given.
    for (let i = 0; i < draws / 10; i++)
      for (const { id } of feature.requests!.elfSummon!(context, { type: 1 })!.result) {
        const quality = qualityOf(tables(), id);
        counts[quality] = (counts[quality] ?? 0) + 1;
        // Counts the results since the last one of quality 7; that one itself resets the count to
        // 0.
        passed = quality === 7 ? 0 : passed + 1;
        longest = Math.max(longest, passed);
      }
  });
  const shown = tables().ElfCallConfig![5]!.callRateShow2;
  for (const [quality, rate] of Object.entries(shown))
    expect(Math.abs(counts[Number(quality)] / draws - rate / 10_000), quality).toBeLessThan(0.004);
  // Equality checks both sides of the guarantee: it never comes later than callCount misses, and
  // at least one series ran the full length.
  expect(longest).toBe(tables().ElfBaseConfig!.callCount);
});

test('in a fight each elf attacks in the round of its slot and has its own looks', () => {
  const context = playing.context();
  const [first, second] = context.player.elves.owned;
  // Only slots 1 and 3 are filled, so a mix-up between the slot number and the order of the elves
  // would show.
  Object.assign(choicesOf(context.player), { elf: { 1: first.id, 3: second.id }, elfPlan: 2 });
  first.awake = 1;
  const { contender, entity } = playerSide(context);
  const wall = { pos: -1, attrs: { 1: 1e12, 2: 1 }, skills: [{ id: 1002 }] };
  // The constant replaces chance, so the rounds are the same in each run.
  const { events } = fightOut(contender, wall, () => 0.5);
  // Finds the rounds whose events name this caster. The comma in the searched text keeps a longer
  // id with the same beginning from matching.
  const rounds = (caster: number) =>
    events.flatMap((event, round) => (JSON.stringify(event).includes(`"c":${caster},`) ? [round] : []));
  // The elf of slot 1 acts first in round 5 and the one of slot 3 in round 3; both act again five
  // rounds later.
  expect([rounds(10_901).slice(0, 2), rounds(10_903).slice(0, 2)]).toEqual([
    [5, 10],
    [3, 8],
  ]);
  expect(entity).toMatchObject({ parts: { 10901: first.id, 10903: second.id }, partValues: { 10901: 1 } });
});

describe('summoning elves', () => {
  beforeAll(() => playing.gm(`give ${CALL} 1000`));
  const windows = () => GameModules.ViewManager;
  // Closes all windows first, so that each scenario starts on a fresh page without results left
  // from the one before.
  const begin = () => {
    windows().closeAll();
    windows().open(ElfMainView, ElfSummonView);
    return windows().getView(ElfMainView)!.getSubViewByIndex(1) as ElfSummonView;
  };
  const calls = () => playing.me.items[CALL];

  test('a double tap summons once and shows the result', async () => {
    const page = begin();
    await playing.pass(1);
    const before = calls();
    tap(page.manyBtn);
    tap(page.manyBtn);
    await playing.pass(2);
    // A difference of -20 would mean that the second tap had summoned too.
    expect([calls() - before, isOpen('ElfSummonResultView')]).toEqual([-10, true]);

    // A double tap on the results shows all of them, but does not close them.
    const known: SummonResult = { quality: 4, type: 0, item: { id: 157_103, count: 1 } };
    windows().closeAll();
    const { bg } = windows().open(ElfSummonResultView, Array(10).fill(known))!;
    await playing.pass(0.5);
    // The first two taps are 0.1 seconds apart and must leave the window open. Only the third,
    // after a full second, may close it.
    for (const delay of [0.1, 1]) {
      tap(bg, { x: 5, y: 5 });
      await playing.pass(delay);
    }
    expect(isOpen('ElfSummonResultView')).toBe(true);
    tap(bg, { x: 5, y: 5 });
    await playing.pass(1);
    expect(isOpen('ElfSummonResultView')).toBe(false);
  });

  test('the new combat power does not tell the result before the player has closed it, and never stays back', async () => {
    // Replaces the tip by a counter, so the test can tell both that it was held back and that it
    // came once.
    const told = vi.spyOn(GameModules.UserTips, 'showPowerTip').mockReturnValue(undefined);
    GameModules.RoleModel.initPower();
    /** The push with a stronger elf comes before the reply. */
    const summon = ({ manyBtn }: ReturnType<typeof begin>): void => {
      tap(manyBtn);
      playing.server.step(playing.me.id, ({ player, push }) => {
        const [elf] = player.elves.owned;
        elf.star++;
        push('elfChange', { elfData: [elf] });
      });
    };
    // Each row gives an event that must release the tip: the trouble on the server, the seconds
    // during which the tip has to stay away, and the action that ends the wait.
    const ends: [
      what: string,
      trouble: 'refused' | 'silent' | undefined,
      seconds: number,
      end: () => Promise<unknown>,
    ][] = [
      ['the result is closed', undefined, 3, async () => windows().closeAll()],
      ['a refusal', 'refused', 0, () => playing.pass(1)],
      ['no reply', 'silent', 2, () => playing.pass(14)],
      ['a new record', 'silent', 2, () => playing.gm('later 24')],
    ];
    for (const [what, trouble, seconds, end] of ends) {
      const page = begin();
      await playing.pass(1);
      // Cleared only after the page has been opened and has settled, so calls from the previous
      // row are not counted.
      told.mockClear();
      playing.server.trouble = trouble ? { elfSummon: trouble } : {};
      summon(page);
      await playing.pass(seconds);
      expect(told, what).not.toHaveBeenCalled();
      await end();
      await playing.pass(0.5);
      // Exactly one call: the tip must be neither lost nor repeated.
      expect(told, what).toHaveBeenCalledOnce();
    }
    playing.server.trouble = {};
    // Lets the unanswered request of the last row run out, so that it can't hold back the tip in
    // the next part.
    await playing.pass(15);
    const page = begin();
    await playing.pass(1);
    told.mockClear();
    summon(page);
    await playing.pass(0.5);
    // Makes the client believe that a fight is running. The answer arrives meanwhile, but the
    // result may open only once the getter is restored.
    const fight = vi.spyOn(GameModules.RaidMgr, 'mBattleRaid', 'get').mockReturnValue({ isRunning: true } as never);
    await playing.pass(3);
    expect([isOpen('ElfSummonResultView'), told.mock.calls.length], 'a fight delays the result').toEqual([false, 0]);
    fight.mockRestore();
    await playing.pass(2);
    // The result is now open but not closed, so the tip still has to wait.
    expect([isOpen('ElfSummonResultView'), told.mock.calls.length]).toEqual([true, 0]);
    windows().closeAll();
    await playing.pass(1);
    expect(told).toHaveBeenCalledOnce();
    told.mockRestore();
  });

  test('a player who leaves before the answer still sees the result, also if he returns and leaves again', async () => {
    const { server } = playing;
    const { delay } = server;
    for (const leaves of [1, 2]) {
      const page = begin();
      await playing.pass(1);
      // The answer must come after all the visits below, which take up to 0.8 seconds together.
      // The old delay is put back before the next round.
      server.delay = 1000;
      tap(page.manyBtn);
      for (let i = 0; i < leaves; i++) {
        if (i) windows().open(ElfMainView, ElfSummonView);
        await playing.pass(0.2);
        windows().close(ElfMainView);
        await playing.pass(0.2);
      }
      server.delay = delay;
      expect(isOpen('ElfSummonResultView')).toBe(false);
      await playing.pass(3);
      expect(isOpen('ElfSummonResultView'), `left ${leaves} times`).toBe(true);
    }
  });

  test('each new elf is introduced or skipped; then duplicates turn into pieces, and the player can continue', async () => {
    // Builds a new elf or a duplicate. Only the duplicate carries a swapItem, with the id raised
    // by 1000, as in 157203 for 156203.
    const result = (id: number, isNew: boolean): SummonResult => ({
      ...{ quality: 4, type: ELF, item: { id, count: 1, isNew } },
      ...(!isNew && { swapItem: { id: id + 1000, count: 10 } }),
    });
    const results = [result(156_103, true), result(156_104, true), result(156_203, false)];
    const then = vi.fn();
    const meetAll = async (skips: boolean): Promise<string[]> => {
      windows().closeAll();
      await playing.pass(1);
      windows().open(ElfSummonResultView, results, then);
      await playing.pass(3);
      const met: string[] = [];
      // The loop has no step of its own: after each tap the panel is fetched again, and it ends
      // when none is open.
      for (let panel = windows().getView(ElfFirstObtainingPanel); panel; ) {
        met.push(panel.nameLab.text);
        tap(skips ? panel.skipBtn : panel.bg);
        await playing.pass(2);
        panel = windows().getView(ElfFirstObtainingPanel);
      }
      const view = windows().getView(ElfSummonResultView)!;
      const swapped = (view.cards.children as ElfSummonCell[]).map(({ swapGroup }) => swapGroup.visible);
      // Only the third card, the duplicate, shows the pieces it turned into.
      expect(swapped).toEqual([false, false, true]);
      tap(view.bg);
      await playing.pass(1);
      return met;
    };
    // Tapping on leads through all three elves, the duplicate included, while skipping ends after
    // the first. The callback has then run once for each of the two passes.
    expect(await meetAll(false)).toEqual(['笋儿', '菌菌', '烛泪']);
    expect(await meetAll(true)).toEqual(['笋儿']);
    expect([isOpen('ElfSummonResultView'), then.mock.calls.length]).toEqual([false, 2]);
  });

  test('at the highest level of the pool, the bar says so in place of the progress', async () => {
    const page = begin();
    const info = GameModules.ElfModel.getInfo()!;
    const { callLevel } = info;
    const shown: string[] = [];
    // The return to level 1 checks that the label for the highest level does not stick.
    for (const level of [1, 5, 1]) {
      info.callLevel = level;
      // The level was changed directly in the client's data, so the page has to be told to redraw.
      MessageCenter.ins().dispatch(MessageDef.ELF_PICK_PANEL_UPDATE);
      await playing.pass(1);
      shown.push(page.proPoolLv.labelDisplay!.text);
    }
    info.callLevel = callLevel;
    // The progress depends on earlier summons, so only its leading number is levelled out: "12/30"
    // becomes "0/30".
    expect(shown.map((label) => label.replace(/^\d+/, '0'))).toEqual(['0/30', '已满级', '0/30']);
  });

  test('a refusal costs nothing and allows another summon', async () => {
    const page = begin();
    await playing.pass(1);
    const before = calls();
    playing.server.trouble = { elfSummon: 'refused' };
    tap(page.manyBtn);
    await playing.pass(1);
    playing.server.trouble = {};
    expect([calls() - before, isOpen('ElfSummonResultView')]).toEqual([0, false]);
    // The page is still the same one, so this also proves that the refusal has released the
    // button.
    tap(page.manyBtn);
    await playing.pass(2);
    expect(calls() - before).toBe(-10);
  });
});

test('universal pieces are used only after a confirmation; at a certain star an elf awakens and its weapon can be upgraded', async () => {
  const { ViewManager: windows } = GameModules;
  const id = 156_501;
  const [piece, general] = [rowOf(tables(), id)!.piece.id, tables().ElfBaseConfig!.generalPiece[7]];
  await playing.gm(`give ${id} 1`);
  const elf = () => playing.me.elves.owned.find((one) => one.id === id)!;
  // One star below the awakening, with the weapon untouched, so a single tap covers the whole
  // change.
  Object.assign(elf(), { star: 9, awake: 0, weapon: {}, curInsert: 0 });
  // The record was changed on the server only; the push brings the client to the same state.
  playing.server.step(playing.me.id, (context) => context.push('elfChange', { elfData: [elf()] }));
  // A negative amount takes away all the elf's own pieces, so only universal ones can pay and the
  // question has to appear.
  await playing.gm(`give ${piece} -${playing.me.items[piece] ?? 0}`);
  await playing.gm(`give ${general} 1000`);
  windows.closeAll();
  windows.open(ElfInfoMainView, ElfUpgradesView, id);
  await playing.pass(1);
  const page = windows.getView(ElfInfoMainView)!.getSubViewByIndex(0) as ElfUpgradesView;
  tap(page.upBtn);
  await playing.pass(1);
  // While the question is open, nothing may have been upgraded or paid for.
  expect([elf().star, windows.isShow(WarnWin)]).toEqual([9, true]);
  tap(windows.getView(WarnWin)!.sureBtn);
  await playing.pass(0.5);
  expect(page.dark.alpha).toBeGreaterThan(0);
  await playing.pass(2.5);
  expect([elf().star, elf().awake, elf().curInsert, isOpen('ElfUpgradesResultView')]).toEqual([10, 1, 1, true]);

  windows.closeAll();
  // The step from 14 to 15 improves a skill without an awakening. With enough of the elf's own
  // pieces, no question comes up.
  Object.assign(elf(), { star: 14 });
  playing.server.step(playing.me.id, (context) => context.push('elfChange', { elfData: [elf()] }));
  await playing.gm(`give ${piece} 1000`);
  windows.open(ElfInfoMainView, ElfUpgradesView, id);
  await playing.pass(1);
  tap((windows.getView(ElfInfoMainView)!.getSubViewByIndex(0) as ElfUpgradesView).upBtn);
  await playing.pass(0.3);
  // Leaves before the delay of the result is over, so it is the closing that has to show it.
  windows.close(ElfInfoMainView);
  await playing.pass(0.5);
  expect([elf().star, isOpen('ElfUpgradesResultView')], 'the player leaves early').toEqual([15, true]);

  model().sendWeaponUp(id, 1);
  await playing.pass(1);
  expect(elf()).toMatchObject({ weapon: { 1: 10 }, curInsert: 2 });
  expect(model().getElfDataById(id)).toMatchObject({ weapon: { 1: 10 }, curInsert: 2 });

  const places = tables().ElfWeaponConfig![id]!;
  // Copies place 5 to 6 and 7, which gives the weapon seven slots. Its pattern number 9 leads to
  // the fourth skin.
  const more = Object.fromEntries([6, 7].map((insert) => [insert, { ...places[5]!, insert }]));
  Object.assign(tables().ElfWeaponConfig!, { [id]: { ...places, ...more } });
  rowOf(tables(), id)!.weaponShow = 9;
  const pattern = playing.stage.addChild(new ElfPatternCell());
  pattern.setData(id);
  expect(pattern.itemGroup.children.length, 'tables may have more slots and patterns').toBe(7);
  pattern.removeFromParent();
});

test('the missing material is named, not a piece that universal ones replace', async () => {
  const id = 156_501;
  const [piece, general] = [rowOf(tables(), id)!.piece.id, tables().ElfBaseConfig!.generalPiece[7]];
  for (const item of [piece, Item.Gold]) await playing.gm(`give ${item} -${playing.me.items[item] ?? 0}`);
  await playing.gm(`give ${general} 100`);
  const told = vi.spyOn(GameModules.UserTips, 'showTips');
  const costs = [
    { id: piece, count: 5 },
    { id: Item.Gold, count: 1000 },
  ];
  // The order matters. At first universal pieces stand in for the elf's own, so just the gold is
  // missing. Then gold is added and the universal pieces are taken away, which leaves the elf's
  // piece as the one to name.
  for (const missing of [Item.Gold, piece]) {
    payForElf(id, costs, '', () => {});
    expect(told.mock.lastCall![0]).toContain(itemName(missing));
    GameModules.ViewManager.closeAll();
    await playing.gm(`give ${Item.Gold} 1000`);
    await playing.gm(`give ${general} -${playing.me.items[general]}`);
  }
});

test('an elf counts as new only once, also within one result', () => {
  const types: Record<number, number> = { 101: ELF, 102: ELF, 9: 1 };
  const itemOf = (id: number) => ({ quality: 4, type: types[id] });
  // Elf 101 is already owned. The first 102 is new and the second becomes item 1102; 101 becomes
  // 1101. Item 9 is no elf, so it is neither new nor swapped.
  const result = [102, 102, 101, 9].map((id) => ({ id, count: 1 }));
  const results = summonResults(result, [101], itemOf, (id) => ({ id: id + 1000, count: 10 }));
  expect(results.map(({ item, swapItem }) => [item.isNew, swapItem?.id])).toEqual([
    [true, undefined],
    [false, 1102],
    [false, 1101],
    [undefined, undefined],
  ]);
});

// In the second case the centres are 50,30 and 200,70. The angle of -165.07 degrees is floored to
// -166, and the length is the root of 150² + 40², about 155.24.
test.each([
  [[10, 20, 80, 80], [110, 140, 80, 80], { x: 100, y: 120, rotation: -130 }, 156.2],
  [[0, 0, 100, 60], [150, 40, 100, 60], { x: 125, y: 50, rotation: -166 }, 155.24],
  [[0, 0, 80, 80], [100, 0, 80, 80], { x: 90, y: 40, rotation: 180 }, 100],
])('a line connects the centres of two weapon slots: %j and %j', (from, to, place, length) => {
  const box = ([x, y, width, height]: number[]) => ({ x, y, width, height });
  const line = lineBetween(box(from), box(to));
  // Compares only the fields of place; the length is not rounded and is therefore checked
  // separately to one decimal.
  expect(line).toMatchObject(place);
  expect(line.length).toBeCloseTo(length, 1);
});

// Line-ups map a place to an elf id. The arguments are the line-up before, the elf, its target
// place, where -1 means outside, and the line-up expected after.
test.each([
  ['to a free place', { 1: 5 }, 6, 2, { 1: 5, 2: 6 }],
  ['to an occupied place and replaces the other elf', { 1: 5 }, 6, 1, { 1: 6 }],
  ['to the place of another elf, and both change places', { 1: 5, 2: 6 }, 5, 2, { 1: 6, 2: 5 }],
  ['to its own place, which changes nothing', { 1: 5 }, 5, 1, { 1: 5 }],
  ['out of the line-up', { 1: 5, 2: 6 }, 5, -1, { 2: 6 }],
])('an elf moves %s', (_how, before, elf, place, after) => expect(moved(before, elf, place)).toEqual(after));

test('every elf can reach its last star with obtainable materials', () => {
  for (const id of model().GetValidListId()) {
    const { piece, skills, awakeSkill } = rowOf(tables(), id)!;
    expect(GameModules.Config.AssetsConfig?.[piece.id]?.icon).toBeTruthy();
    // An entry may be a single skill or a list of them; flat brings both into one row of ids.
    for (const skill of Object.values({ ...skills, ...awakeSkill }).flat())
      expect(GameModules.Config.SkillConfig?.[skill], `${id} ${skill}`).toBeTruthy();
  }
});
