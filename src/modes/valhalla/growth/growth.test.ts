/*
 * Tests the growth of heroes in two groups. The first calls the selection and exchange functions
 * directly with small made-up data. The second plays against a sandbox server: it opens the real
 * windows, taps their buttons, lets time go on with `pass` and compares heroes, items and open
 * windows afterwards. That game is started once and shared, so its tests first set the heroes and
 * items they depend on.
 */
import { beforeAll, beforeEach, describe, expect, test, vi } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import type { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { ArrayCollection } from '../../../engine';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { CostTipsView } from '../../../ui/popups/tips/CostTipsView';
import { WarnWin } from '../../../ui/popups/warn/WarnWin';
import { tap } from '../../../ui/testStage';
import { type Hero, type LegendRow, PACT, SAND, SEAL, valuesOf } from '../heroes/rules';
import { ValhallaIMainWin } from '../heroes/ValhallaIMainWin';
import { type ValhallaPickListItem, ValhallaPickPanel } from '../lineup/ValhallaPickPanel';
import { exchanges } from './exchange';
import { completed, type Material, Picked, shares, takes } from './materials';
import { ValhallaDecompose } from './ValhallaDecompose';
import { ValhallaDetailView, ValhallaOtherPlayerDetailView } from './ValhallaDetailView';
import { ValhallaDetailViewNew } from './ValhallaDetailViewNew';
import { ValhallaExchangeView } from './ValhallaExchangeView';
import { ValhallaHandBookView } from './ValhallaHandBook';
import { ValhallaHeroStarUpView } from './ValhallaHeroStarUpView';
import { ValhallaResetView } from './ValhallaResetView';

const [PLAIN, GOOD, BEST, OTHER_BEST] = [126_131, 126_161, 126_171, 126_271];
const [DIM, BRIGHT, PURE] = [71, 72, 73];

describe('materials of an upgrade', () => {
  // Only the two counts matter here: one hero of the same kind and two arbitrary ones. The cast
  // allows the other columns to be absent.
  const step = { costs: [], mainCosts: 1, randomCosts: 2 } as LegendRow;
  // Builds a free, unlocked card without stars, so that a test names only what differs. Seals get
  // negative uids here, which keeps them apart from the heroes.
  const one = (uid: number, id: number, more: Partial<Material> = {}): Material => ({
    ...{ uid, id, star: 0, level: 1, isEquip: false, isLock: false },
    ...more,
  });
  const uids = (materials: readonly Material[]): number[] => materials.map(({ uid }) => uid);

  test('further heroes of the same kind count as arbitrary ones, and no more than needed are accepted', () => {
    const chosen = [one(1, 30), one(2, 30), one(-1, SEAL)];
    // Hero 1 fills the single place for the same kind, so hero 2 moves on to the arbitrary ones,
    // where the seal takes the second place. All three places are then full, and the same kind,
    // another kind and a further seal are each rejected.
    const { main, any } = shares(step, 30, chosen);
    expect([uids(main), uids(any)]).toEqual([[1], [2, -1]]);
    expect([one(3, 30), one(4, 40), one(-2, SEAL)].map((next) => takes(step, 30, chosen, next))).toEqual([
      false,
      false,
      false,
    ]);
    // The place for the same kind is taken, yet a second such hero is accepted, because the two
    // arbitrary places are still free.
    expect(takes(step, 30, [one(1, 30)], one(2, 30))).toBe(true);
  });

  test('automatic selection takes seals before heroes, and heroes of a plan last', () => {
    const all = [one(1, 30, { isEquip: true }), one(2, 30), one(3, 40, { isEquip: true }), one(4, 50), one(5, 60)];
    // Heroes 1 and 3 belong to a plan, so 2 fills the main place and 4 and 5 the others. A seal
    // then pushes out 5, and an earlier choice of 5 is kept and merely completed.
    expect(uids(completed(step, 30, all, []))).toEqual([2, 4, 5]);
    expect(uids(completed(step, 30, [...all, one(-1, SEAL)], []))).toEqual([2, -1, 4]);
    expect(uids(completed(step, 30, all, [one(5, 60)]))).toEqual([5, 2, 4]);
    // The locked hero 6 is the only one of kind 30 and is not taken, so the main place stays empty
    // while 3 still fills an arbitrary one.
    expect(uids(completed(step, 30, [one(6, 30, { isLock: true }), one(3, 40)], []))).toEqual([3]);
  });

  test('selected heroes that were since equipped, locked or consumed are deselected', () => {
    const picked = new Picked();
    for (const each of [one(1, 30), one(2, 30, { isEquip: true }), one(3, 30), one(4, 30), one(5, 30)])
      picked.toggle(each);
    // Hero 2 was already equipped when he was picked and stays selected; what counts is the
    // change. Hero 3 has been equipped and 4 locked since, and 5 is gone.
    const now = [
      one(1, 30),
      one(2, 30, { isEquip: true }),
      one(3, 30, { isEquip: true }),
      one(4, 30, { isLock: true }),
    ];
    expect(uids(picked.among(now))).toEqual([1, 2]);
    // `among` also has to clean the stored selection, not just its result, so `has` is asked about
    // the dropped heroes as well.
    expect([1, 2, 3, 4, 5].filter((uid) => picked.has({ uid }))).toEqual([1, 2]);
  });

  test('entries with the same cost share the available items, and neither a limit nor the places for heroes are exceeded', () => {
    // Entries 1, 2 and 4 give a hero, entry 3 gives a stone and so needs no place in the hall.
    const [HERO, STONE] = [1, 2];
    const entry = (id: number, item: number, count: number, limit = 0) => ({
      ...{ id, limit, cost: [{ id: item, count }] },
      rewards: [{ id: id === 3 ? STONE : HERO, count: 1 }],
    });
    const entries = [entry(1, 7, 10), entry(2, 7, 5), entry(3, 8, 1, 3), entry(4, 9, 10)];
    const held: Record<number, number> = { 7: 28, 8: 50, 9: 9 };
    const counts = (room: number) =>
      exchanges(
        entries,
        (item) => held[item],
        (id) => (id === 3 ? 1 : 0),
        { room, isHero: (item) => item === HERO },
      );
    // With 5 places, entry 1 takes 20 of the 28 items for two heroes, and the remaining 8 pay for
    // entry 2 once. Entry 3 has a limit of 3 with 1 already bought, which leaves 2, and entry 4
    // lacks one item. With 1 place, entry 1 uses it up and entry 2 gets nothing; with none, only
    // the stones remain.
    expect([5, 1, 0].map(counts)).toEqual([{ 1: 2, 2: 1, 3: 2 }, { 1: 1, 3: 2 }, { 3: 2 }]);
  });
});

describe('with the server', () => {
  let playing: Playing;
  const model = () => GameModules.ValhallaModel;
  const windows = () => GameModules.ViewManager;
  const held = (id: number): number => GameModules.ItemModel.GetItemCount(id);
  const cards = (): number[] => playing.me.valhalla.valhalla.map(({ uid }) => uid).sort((a, b) => a - b);

  beforeAll(async () => {
    playing = await startPlaying();
    await playing.gm('level 60');
    await playing.pass(2);
  });

  const hold = async (counts: Record<number, number>): Promise<void> => {
    // Gives the difference to the amount already held, which is negative if the player has more,
    // so that `count` is the resulting total and not an addition.
    for (const [id, count] of Object.entries(counts)) await playing.gm(`give ${id} ${count - held(Number(id))}`);
    await playing.pass(1);
  };

  /** Replaces the player's heroes by these, numbered from 1. The heroes in `standing` belong to his plan. */
  const own = async (heroes: Partial<Hero>[], standing: number[] = []): Promise<void> => {
    playing.server.step(playing.me.id, (context) => {
      const { valhalla } = context.player;
      // Omitted fields come from a plain hero at level 1 without stars. The uid follows from the
      // position, so the second entry is hero 2 in the expectations below.
      valhalla.valhalla = heroes.map((hero, i) => ({
        ...{ uid: i + 1, id: PLAIN, level: 1, star: 0, lock: false, attrUpgrades: null },
        ...hero,
      }));
      valhalla.newest = 1000;
      // Every plan gets the same line-up, with the index in `standing` as the slot: [2] puts hero
      // 2 into slot 0, and an empty list clears the plans.
      valhalla.planInfo = valhalla.planInfo.map((plan) => ({
        ...plan,
        equippedMap: Object.fromEntries(standing.map((uid, slot) => [slot, uid])),
      }));
      // The change is made directly in the server's data, so the client has to be told by a push;
      // `newest` is left out of it.
      const { newest: _newest, ...info } = valhalla;
      context.push('valhalla', { ...info, curPlan: 0 });
    });
    await playing.pass(1);
  };

  const open = async <Window extends BaseEuiView>(type: new () => Window, ...args: unknown[]): Promise<Window> => {
    const window = (windows().open as (type: unknown, ...args: unknown[]) => unknown)(type, ...args) as Window;
    await playing.pass(0.6);
    return window;
  };
  /** Answers the open confirmation dialog. */
  const answer = async (isSure = true): Promise<void> => {
    const question = windows().getView(WarnWin)!;
    expect(windows().isShow(WarnWin)).toBe(true);
    tap(isSure ? question.sureBtn : question.notBtn);
    await playing.pass(0.7);
  };

  beforeEach(async () => {
    // Undoes failures that a test has switched on and closes its windows. Heroes and items are not
    // reset here.
    playing.server.trouble = {};
    windows().closeAll();
    await playing.pass(1);
  });

  test('repeated taps pay for one level, and missing items are replaced only after a confirmation', async () => {
    const { pass, server } = playing;
    await own([{ id: BEST }]);
    await hold({ [DIM]: 0, [BRIGHT]: 0, [PURE]: 3 });
    const view = await open(ValhallaDetailViewNew, 1);
    // All four taps happen before any time passes, so the later ones arrive while the first
    // request is still unanswered.
    for (let i = 0; i < 4; i++) tap(view.levelUpBtn);
    await pass(1);
    // One level used up all 3 items, and the other taps neither raised the level nor paid.
    expect([model().GetValhallaData(1)!.level, held(PURE)]).toEqual([2, 0]);

    await hold({ [BRIGHT]: 50 });
    // The player agrees to the replacement, but the server refuses: level and items must stay as
    // they were.
    server.trouble = { valhallaLevelUp: 'refused' };
    tap(view.levelUpBtn);
    await pass(0.5);
    expect([windows().isShow(CostTipsView), held(BRIGHT)]).toEqual([true, 50]);
    tap(windows().getView(CostTipsView)!.sureBtn);
    await pass(1);
    expect([model().GetValhallaData(1)!.level, held(BRIGHT)]).toEqual([2, 50]);

    server.trouble = {};
    tap(view.levelUpBtn);
    await pass(0.5);
    tap(windows().getView(CostTipsView)!.sureBtn);
    await pass(1);
    // The same steps succeed now, and the level costs 9 of the 50 replacement items.
    expect([model().GetValhallaData(1)!.level, held(BRIGHT)]).toEqual([3, 41]);
  });

  test('using a hero of the plan as material asks for confirmation, and is refused if he was equipped meanwhile', async () => {
    const { pass, server } = playing;
    await own([{}, {}, {}, { star: 4 }], [2]);
    const view = await open(ValhallaHeroStarUpView, 1);
    // Reads the order from the data of the list. `choose` uses that index for the children, so it
    // relies on both having the same order.
    const uids = () =>
      (view.materialList.dataProvider as ArrayCollection<{ uid: number }>).source.map(
        ({ uid }: { uid: number }) => uid,
      );
    const choose = async (uid: number) => {
      tap(view.materialList.children[uids().indexOf(uid)]);
      await pass(0.2);
    };
    // The hero being upgraded is not offered as his own material, and hero 2, who belongs to the
    // plan, comes last.
    expect(uids()).toEqual([4, 3, 2]);
    await choose(2);
    tap(view.starUpBtn);
    await pass(0.5);
    // Declining consumes nothing and keeps the selection, so the next tap on the button asks again
    // without a new choice.
    await answer(false);
    expect(cards()).toEqual([1, 2, 3, 4]);
    tap(view.starUpBtn);
    await pass(0.5);
    await answer();
    await pass(1);
    expect([cards(), model().GetValhallaData(1)!.star]).toEqual([[1, 3, 4], 1]);

    // The plan changes while the window is open.
    await choose(3);
    // Hero 3 was free when he was chosen and joins the plan only now. The tap must not consume
    // him, hence the unchanged cards.
    model().sendHeroEquip(3, 5);
    await pass(1);
    tap(view.starUpBtn);
    await pass(1);
    expect(cards()).toEqual([1, 3, 4]);

    // More stars than needed ask for confirmation. After a lost answer the player can try again.
    await pass(2);
    await choose(4);
    server.trouble = { valhallaStarUp: 'silent' };
    tap(view.starUpBtn);
    await pass(0.5);
    await answer();
    // Waits much longer than elsewhere, because the request gets no answer and the window has to
    // become usable again by itself.
    await pass(17);
    expect(cards()).toEqual([1, 3, 4]);
    server.trouble = {};
    await choose(4);
    tap(view.starUpBtn);
    await pass(0.5);
    await answer();
    await pass(4);
    // Hero 4 is consumed once despite the two attempts, hero 1 reaches five stars, and the window
    // closes.
    expect([cards(), model().GetValhallaData(1)!.star]).toEqual([[1, 3], 5]);
    expect(windows().isShow(ValhallaHeroStarUpView)).toBe(false);

    await own([{}, {}]);
    const other = await open(ValhallaHeroStarUpView, 1);
    tap(other.materialList.children[0]);
    // The spy is set after the material is chosen, so it records only the tips of the two upgrade
    // taps. The second tap must be ignored silently instead of complaining about a missing
    // selection.
    const tips = vi.spyOn(GameModules.UserTips, 'showTipsByLangId');
    for (let i = 0; i < 2; i++) tap(other.starUpBtn);
    expect(tips, 'a double tap').not.toHaveBeenCalled();
    tips.mockRestore();
    await pass(1);
    expect(cards()).toEqual([1]);
  });

  test('one tap selects the materials of a promotion, and the hero becomes a legend', async () => {
    const { pass } = playing;
    // Hero 1 is ready for promotion with five stars. The only other hero of his kind is 2, who
    // stands in the plan, so the automatic selection has to fall back on him and a confirmation
    // follows.
    await own([{ id: BEST, star: 5, level: 74 }, { id: BEST }, { id: OTHER_BEST }, { id: OTHER_BEST, level: 3 }], [2]);
    const hall = await open(ValhallaIMainWin, ValhallaPickPanel);
    const { heroList } = hall.getSubViewByIndex(0) as ValhallaPickPanel;
    const marked = () => heroList.children.filter((card) => (card as ValhallaPickListItem).redPoint?.visible);
    expect(marked()).toHaveLength(0);
    // The red dot depends on the materials as well: the same heroes showed none before these items
    // were given.
    await hold({ [PACT]: 10, [SEAL]: 1, [SAND]: 10, [DIM]: 10 });
    expect(marked(), 'the red dot leads to a hero outside the line-up').toHaveLength(1);
    const detail = await open(ValhallaDetailViewNew, 1);
    expect([detail.promoteBtn.visible, detail.starUpBtn.visible]).toEqual([true, false]);
    // The spies are set before the promotion starts, because the order of effect and figure is
    // compared at the end.
    const effect = vi.spyOn(detail.promoteSp, 'setAnimation').mock;
    const figure = vi.spyOn(detail.heroInfo, 'SetData').mock;
    tap(detail.promoteBtn);
    await pass(0.6);
    const view = windows().getView(ValhallaHeroStarUpView)!;
    expect(GameModules.GuideUtil.GuideId).toBe(1075);
    // Nothing is selected yet, so this tap must not lead to the confirmation.
    tap(view.starUpBtn);
    await pass(0.5);
    expect(windows().isShow(WarnWin)).toBe(false);
    const tips = vi.spyOn(GameModules.UserTips, 'showTipsByLangId');
    // The first tap selects everything needed and says nothing; the second finds nothing to add
    // and shows the single expected tip.
    for (let i = 0; i < 2; i++) tap(view.autoBtn);
    expect(tips.mock.calls, 'why nothing more is selected').toEqual([[30_036_080]]);
    tips.mockRestore();
    await pass(0.2);
    tap(view.starUpBtn);
    await pass(0.5);
    await answer();
    await pass(1);
    // Hero 2 and the seal were consumed, while 3 and 4 remain since the seal took the arbitrary
    // place.
    expect([cards(), held(PACT), held(SEAL)]).toEqual([[1, 3, 4], 0, 0]);
    expect(model().GetValhallaData(1)).toMatchObject({ id: 126_191, star: 0, level: 1 });
    // The figure is drawn several times, so the first call with the new id is looked up.
    // invocationCallOrder counts across all mocks, which makes the two spies comparable.
    const appears = figure.calls.findIndex(([id]) => id === 126_191);
    expect(effect.invocationCallOrder[0], 'the new figure appears only during the effect').toBeLessThan(
      figure.invocationCallOrder[appears],
    );
    expect([windows().isShow(ValhallaHeroStarUpView), windows().isShow(ValhallaDetailViewNew)]).toEqual([false, true]);
    expect(windows().isShow(GetRewardView), 'the refunded materials do not cover the effect').toBe(false);
  });

  test('a reset refunds the used materials once', async () => {
    const { pass } = playing;
    await own([{ id: GOOD, star: 2, level: 4 }]);
    await hold({ [SAND]: 20, [DIM]: 20, [BRIGHT]: 0 });
    const view = await open(ValhallaResetView, 1);
    // Two taps without time in between: the second must not send another reset.
    tap(view.resetBtn);
    tap(view.resetBtn);
    await pass(1.5);
    // The two stars come back as two plain heroes of the same kind, next to the reset hero
    // himself.
    expect(playing.me.valhalla.valhalla.map(({ id, star, level }) => [id, star, level])).toEqual([
      [GOOD, 0, 1],
      [GOOD, 0, 1],
      [GOOD, 0, 1],
    ]);
    // One reset changes the items by -5, -3 and +14; a second one would have shifted these amounts
    // again.
    expect([held(SAND), held(DIM), held(BRIGHT)]).toEqual([15, 17, 14]);
    expect(windows().isShow(ValhallaResetView)).toBe(false);
  });

  test('heroes selected for dismantling stay selected, except those equipped or locked since', async () => {
    const { pass } = playing;
    await own([{}, {}, {}, { lock: true }, { id: 126_191 }]);
    let view = await open(ValhallaDecompose);
    // Of five heroes only three are offered: the locked one and the one with id 126191 are missing
    // from the list.
    expect(view.box.itemList.dataProvider!.length).toBe(3);
    // Loops over a copy of the children, so a list that is redrawn by a tap does not disturb the
    // loop.
    for (const tile of [...view.box.itemList.children]) tap(tile);
    windows().close(ValhallaDecompose);
    model().sendHeroEquip(1, 0);
    model().sendHeroLock(2, true);
    await pass(1);
    view = await open(ValhallaDecompose);
    // No hero is tapped after reopening, so what is dismantled comes from the earlier selection.
    // Hero 1 is equipped and hero 2 locked by now, which leaves only 3 to disappear.
    tap(view.box.decomposeBtn);
    await pass(1);
    expect(cards()).toEqual([1, 2, 4, 5]);
  });

  test('keepsakes can be exchanged for heroes, and the album rewards each new one', async () => {
    const { pass } = playing;
    await own([]);
    await hold({ 126901: 45 });
    expect(ValhallaExchangeView.checkRedPoint()).toBe(true);
    const offered = GameModules.ShopModel.getCfgListByTab(14).flatMap(({ rewards }) => rewards.map(({ id }) => id));
    const inNoPool = valuesOf(GameModules.Config.ValhallaConfig).flatMap(({ id, special }) => (special ? [id] : []));
    // The shop has to offer exactly the heroes marked `special`: one missing on either side fails.
    // Both lists are sorted, as their order does not matter.
    expect(offered.sort()).toEqual(inNoPool.sort());
    const shop = await open(ValhallaExchangeView);
    const [first] = shop.list.children as unknown as { exchangeBtn: Parameters<typeof tap>[0] }[];
    const tips = vi.spyOn(GameModules.UserTips, 'showTipsByLangId');
    const told = vi.spyOn(GameModules.UserTips, 'showTipsByLangIdWithOffsetY');
    const base = GameModules.Config.ValhallaBaseConfig!;
    const { countLimit } = base;
    // Changes the limit in the loaded table to simulate a full hall; the true value is put back
    // further down, before the next exchange.
    Object.assign(base, { countLimit: 0 });
    tap(first.exchangeBtn);
    await pass(1);
    expect([tips.mock.lastCall, held(126_901)], '英灵殿已满，请先整理').toEqual([[30036073], 45]);
    Object.assign(base, { countLimit: 1 });
    tap(first.exchangeBtn);
    await pass(1);
    // The 45 keepsakes would pay for two heroes at 20 each, but only one fits, so 25 remain.
    expect([held(126_901), model().GetAllHero().length], 'as many as fit').toEqual([25, 1]);
    Object.assign(base, { countLimit });
    windows().close(GetRewardView);
    await pass(1);
    // The remaining 25 pay for one more hero. The second tap must neither pay again nor fail,
    // which leaves 5.
    tap(first.exchangeBtn);
    tap(first.exchangeBtn);
    await pass(1);
    expect(told, '新的英灵已加入英灵殿').toHaveBeenCalledWith(expect.any(Number), 30036062);
    expect([held(126_901), model().GetAllHero().length]).toEqual([5, 2]);
    // With 5 keepsakes nothing can be exchanged any more, while the new heroes have rewards
    // waiting in the album.
    expect([ValhallaExchangeView.checkRedPoint(), ValhallaHandBookView.checkRedPoint()]).toEqual([false, true]);
    const jade = held(1);
    model().sendAtlasReward(-1);
    model().sendAtlasReward(-1);
    await pass(1);
    expect(held(1)).toBeGreaterThan(jade);
    expect(ValhallaHandBookView.checkRedPoint()).toBe(false);
  });

  test('all windows about heroes can be opened from the main window', async () => {
    const { pass } = playing;
    await own([{}, { id: GOOD }], [2]);
    const hall = await open(ValhallaIMainWin, ValhallaPickPanel);
    const page = hall.getSubViewByIndex(0) as ValhallaPickPanel;
    // Pairs each button with the window it has to open. The window is closed before the next tap,
    // so the hall is in front again, and its name in the expectation tells which pair failed.
    const ways = [
      [page.groupSlots.children[0], ValhallaDetailViewNew],
      [page.heroList.children[0], ValhallaDetailViewNew],
      [page.btnHandBook, ValhallaHandBookView],
      [page.btnExchange, ValhallaExchangeView],
      [page.btnDecompose, ValhallaDecompose],
    ] as const;
    for (const [button, window] of ways) {
      tap(button);
      await pass(0.6);
      expect(windows().isShow(window), window.name).toBe(true);
      windows().close(window);
      await pass(0.6);
    }
  });

  test('the details include the tower battle if it is unlocked, also for heroes that the player does not own', async () => {
    const { pass } = playing;
    await own([{ id: BEST, level: 9 }]);
    const { Config, UnlockSystem } = GameModules;
    const { occupation, attackSpeed } = Config.DoubleTowerHeroConfig![BEST]!;
    const levels = (job: number, count: number) => ({ type: 2, args: [job, count] });
    // Replaces both tables with small ones. Entries 1 and 3 add 2 and 3 levels for the occupation
    // of BEST; entry 2 is for another occupation and must not count.
    Object.assign(Config, {
      ValhallaFormationSkillConfig: { 9: { 1: { type: 2, skillId: [1, 2, 3] } } },
      ValhallaFormationDTBuffConfig: {
        1: levels(occupation, 2),
        2: levels(occupation + 1, 9),
        3: levels(occupation, 3),
      },
    });

    const unlocked = vi.spyOn(UnlockSystem, 'isSystemUnlock').mockReturnValue(false);
    const locked = await open(ValhallaDetailViewNew, 1);
    expect(locked.switchBtn.visible, 'hidden while the tower mode is locked').toBe(false);
    windows().closeAll();
    unlocked.mockReturnValue(true);
    const detail = await open(ValhallaDetailViewNew, 1);
    tap(detail.switchBtn);
    await pass(0.1);
    // The speed is the table value divided by 60 with two decimals, so 90 would read 1.50. The
    // card group gives way to the fighter after the switch.
    expect([detail.cardGroup.visible, detail.heroInfo.levelLab.text, detail.fighter.speedLab.text]).toEqual([
      ...[false, '9级', `攻击间隔：${(attackSpeed / 60).toFixed(2)}秒`],
    ]);
    windows().closeAll();
    // This window gets a hero kind instead of a uid, so there is no owned card to lock or to pay
    // for.
    const known = await open(ValhallaDetailView, OTHER_BEST, false);
    expect([known.fighterGroup.visible, known.switchBtn.visible, known.heroInfo.lockBtn.visible]).toEqual([
      ...[true, false, false],
    ]);
    expect(known.currencyItem.visible, 'a hero without a card costs nothing').toBe(false);
    windows().closeAll();
    const other = await open(ValhallaOtherPlayerDetailView, BEST, 20, { 9: 1 });
    // The bonus of 5 is 2 + 3 from the entries for his occupation; the 9 levels of entry 2 are
    // left out.
    expect(other.noteLab.text).toBe('20级（+5）');
  });
});
