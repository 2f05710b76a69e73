/*
 * Plays the pet windows and PetModel against a sandbox server and compares both sides once the
 * replies are in. One game serves all the tests, so its player, stock of items, config tables and
 * open windows carry over from one to the next; a test first sets up what it needs and puts back
 * what it borrowed. Time moves only through `pass`, which lets a test act before a reply arrives.
 * A few tests call the rules directly with small tables of their own.
 */
import { beforeAll, describe, expect, test, vi } from 'vitest';
import { powerOf } from '../../../sandbox/core/strength';
import { playerSide } from '../../../sandbox/fights/contenders';
import { pets } from '../../../sandbox/pets';
import { type Playing, startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import type { DisplayObject } from '../../engine';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { isOpen } from '../../ui/windows';
import { recordOf } from '../base/records';
import { PetEggButton, type PetIconItem } from './cells';
import { PetComposeGetView } from './PetComposeGetView';
import { PetMainView } from './PetMainView';
import { PetReplacementView } from './PetReplacement';
import { EGG, fightingAttributes, levelsOfStep, type Pet, type PetTables, shownAttributes, washCost } from './rules';

let playing: Playing;
beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 60');
  await playing.pass(2);
  // This stock is shared by the tests below. One that needs an exact number of eggs gives the
  // difference to the current count, which may be negative.
  for (const item of [1, 24, 25, 26, 36, 37, 162]) await playing.gm(`give ${item} 100000`);
});

const bySlot = (a: Pet, b: Pet) => a.slot - b.slot;

/** Checks that client and server have the same pets, each in a different slot. */
function agree(when: string): void {
  // `newest` is the server's counter for uids and has no counterpart in the client's data, so it
  // is left out. The two lists may be in different orders, hence the sorting.
  const { newest: _newest, ...record } = playing.me.pets;
  const info = GameModules.PetModel.petInfo!;
  expect({ ...info, pets: [...info.pets].sort(bySlot) }, when).toEqual({
    ...record,
    pets: [...record.pets].sort(bySlot),
  });
  // A set drops duplicates, so its size falls below the number of pets as soon as two of them
  // share a slot.
  expect(new Set(info.pets.map(({ slot }) => slot)).size, when).toBe(info.pets.length);
  // Client and server each calculate the combat power by themselves. Comparing the results also
  // finds attributes that were not updated after a change.
  expect(GameModules.RoleModel.calAllPower(), when).toBe(powerOf(playing.context()));
}

/** Replaces the player's pets by these. */
async function own(pets: (Partial<Pet> & { id: number; slot: number })[]): Promise<void> {
  const { server, me, pass } = playing;
  // Uids follow the order of the argument: the first pet is 901, the third 903. The tests refer to
  // pets by these numbers. Given fields replace the defaults.
  const all = pets.map((pet, i): Pet => {
    const fresh = { uid: 901 + i, level: 1, locked: false, passiveSkills: [], lockSkills: [] };
    return { ...fresh, ...pet };
  });
  const known = [...new Set(all.map(({ id }) => id))];
  // With the counter at 1000, pets created later get uids above it, which is how `drag` tells them
  // from the ones placed here.
  server.step(me.id, ({ player }) => void Object.assign(player.pets, { pets: all, newest: 1000, unlock: known }));
  // The client gets a deep copy. If both sides held the same objects, a change on one would appear
  // on the other and `agree` would prove nothing.
  const { newest: _newest, ...info } = structuredClone(me.pets);
  GameModules.PetModel.initData(info);
  GameModules.ViewManager.closeAll();
  await pass(1);
}

test('dragging moves, merges, feeds and activates pets; pets that cannot merge swap their places', async () => {
  const { me, pass, stage } = playing;
  const [DEER, TIGER, BEAR, FOOD] = [25_012, 25_011, 25_025, 25_020];
  // The pets get the uids 901 to 905 in this order, so 905 is the locked one.
  await own([
    { id: DEER, slot: 0 },
    { id: TIGER, slot: 1 },
    { id: BEAR, slot: 2 },
    { id: FOOD, slot: 3 },
    { id: TIGER, slot: 4, locked: true },
  ]);
  const { composeGroup, equipItem0 } = GameModules.ViewManager.open(PetMainView)!;
  await pass(1);
  const middle = (cell: DisplayObject) => cell.localToGlobal(cell.width / 2, cell.height / 2);
  // Does not wait, so a second drag can start before the first is answered. A negative index means
  // the first equipment place, otherwise it is a field of the board.
  const dragAtOnce = (from: number, to: number): void => {
    const [a, b] = [from, to].map((at) => (at < 0 ? equipItem0 : composeGroup.getChildAt(at)!));
    const [start, end] = [middle(a), middle(b)];
    stage.touches.begin(1, start.x, start.y);
    stage.touches.move(1, start.x + 20, start.y);
    stage.touches.move(1, end.x, end.y);
    stage.touches.end(1, end.x, end.y);
  };
  // Returns the server's pets ordered by slot, as `uid@slot`. A merged pet appears as `new`, since
  // its uid is not known beforehand.
  const drag = async (from: number, to: number): Promise<string> => {
    dragAtOnce(from, to);
    await pass(2);
    agree(`after ${from} → ${to}`);
    return [...me.pets.pets]
      .sort(bySlot)
      .map(({ uid, slot }) => `${uid > 1000 ? 'new' : uid}@${slot}`)
      .join(' ');
  };
  const guided = vi.spyOn(GameModules.GuideUtil, 'endDragGuide');
  expect(await drag(0, 7), 'moved to an empty field').toBe('902@1 903@2 904@3 905@4 901@7');
  expect(await drag(2, 1), 'swapped with a pet of another quality').toBe('903@1 902@2 904@3 905@4 901@7');
  expect(await drag(2, 4), 'swapped with a locked pet').toBe('903@1 902@2 904@3 905@4 901@7');
  // Field 19 is not unlocked, so the list must stay as it was.
  expect(await drag(7, 19), 'not moved to a locked field').toBe('903@1 902@2 904@3 905@4 901@7');
  // 902 is a TIGER and 901 a DEER, so a merge does not require the same id. Both disappear and the
  // new pet takes the slot of the target.
  expect(await drag(2, 7), 'merged with an equal pet').toBe('903@1 904@3 905@4 new@7');
  expect(await drag(3, 1), 'food').toBe('903@1 905@4 new@7');
  expect(recordOf(me.pets.pets, 903)!.level).toBeGreaterThan(1);
  expect(await drag(1, -1), 'moved next to the player').toBe('903@-1 905@4 new@7');
  // The spy has watched since the first drag, so this also shows that plain moves and swaps on the
  // board do not call it.
  expect(guided, 'merged, fed and equipped').toHaveBeenCalledTimes(3);
  // This drag is still unanswered when the next one begins; both must take effect.
  dragAtOnce(4, 5);
  expect(await drag(7, 6), 'two quick drags').toBe('903@-1 905@5 new@6');
});

test('a pet changes into the selected one, and its price is paid once, whatever is tapped in between', async () => {
  const { server, me, pass } = playing;
  const [TIGER, DEER, CHEAP] = [25_071, 25_072, 25_061];
  // Negative slots are equipment places: 901 and 904 are fighting. 903 is locked, which leaves 902
  // as the only pet that can be paid.
  await own([
    { id: TIGER, slot: -1, level: 12, passiveSkills: [3] },
    { id: CHEAP, slot: 0, level: 5 },
    { id: CHEAP, slot: 1, locked: true },
    { id: CHEAP, slot: -2 },
  ]);
  GameModules.PetModel.sendPetSetWish(7, DEER);
  await pass(1);
  const view = GameModules.ViewManager.open(PetReplacementView)!;
  await pass(1);
  const touch = (part: DisplayObject) => {
    const { x, y } = part.localToGlobal(part.width / 2, part.height / 2);
    playing.stage.touches.begin(1, x, y);
    playing.stage.touches.end(1, x, y);
  };
  // The cells are collected anew for each tap and searched by uid, because the list can change its
  // order or contents after a reply.
  const tap = async (uid: number): Promise<void> => {
    const cells = Array.from({ length: view.list.numElements }, (_, i) => view.list.getElementAt(i) as PetIconItem);
    touch(cells.find(({ data }) => data.uid === uid)!);
    await pass(0.2);
  };
  const press = () => touch(view.replaceBtn);
  const uids = () => me.pets.pets.map(({ uid }) => uid);
  await tap(901);
  // Only the pet to be changed is selected here, without a price. The next press follows taps on
  // two pets that must not be accepted as payment.
  press();
  for (const uid of [903, 904]) await tap(uid);
  press();
  await pass(1);
  expect(uids(), 'locked and fighting pets are not consumed').toEqual([901, 902, 903, 904]);

  await tap(902);
  // A refusal arrives within 1, while a missing reply needs the longer wait of 20 until the view
  // gives up. After both, the mask must be gone and the button usable. The selection survives too:
  // the presses after this loop succeed without another tap.
  for (const trouble of ['refused', 'silent'] as const) {
    server.trouble = { petReplace: trouble };
    press();
    await pass(trouble === 'silent' ? 20 : 1);
    expect([uids().length, view.maskGroup.visible, view.replaceBtn.enabled], trouble).toEqual([4, false, true]);
  }
  server.trouble = {};
  const fruit = GameModules.ItemModel.GetItemCount(36);
  // The second press comes before any reply, and later the mask is tapped as well. Only 902 may be
  // gone afterwards.
  press();
  press();
  await pass(0.5);
  expect(view.maskGroup.visible).toBe(true);
  touch(view.maskGroup);
  await pass(1);
  expect(GameModules.ViewManager.isShow(PetComposeGetView)).toBe(true);
  // Only the kind changes. The pet keeps its uid, level, skills and slot, so whatever refers to it
  // by uid still finds it.
  expect(me.pets.pets[0]).toMatchObject({ uid: 901, id: DEER, level: 12, passiveSkills: [3], slot: -1 });
  expect(uids()).toEqual([901, 903, 904]);
  expect(GameModules.ItemModel.GetItemCount(36)).toBeGreaterThan(fruit);
  agree('after the replacement');

  // Taps are made at screen positions, so windows left on top would receive them instead of the
  // view below.
  for (const shown of [PetComposeGetView, GetRewardView]) GameModules.ViewManager.close(shown);
  const { bg } = GameModules.ViewManager.open(PetComposeGetView, me.pets.pets[0], true, DEER, DEER)!;
  await pass(0.5);
  // The second tap follows after 0.1. It must not count as the one that closes the window.
  for (let i = 0; i < 2; i++) {
    touch(bg);
    await pass(0.1);
  }
  expect(GameModules.ViewManager.isShow(PetComposeGetView), 'a double tap only ends the animation').toBe(true);
  GameModules.ViewManager.close(PetComposeGetView);
  GameModules.PetModel.sendPetSetWish(7, TIGER);
  await pass(1);
  await tap(901);
  // The checkbox switches the payment from pets to item 162, of which 20 are taken below.
  touch(view.checkBox);
  const tokens = GameModules.ItemModel.GetItemCount(162);
  press();
  await pass(4);
  expect([me.pets.pets[0].id, GameModules.ItemModel.GetItemCount(162), view.maskGroup.visible]).toEqual([
    TIGER,
    tokens - 20,
    false,
  ]);
  agree('paid with tokens');

  for (const shown of [PetComposeGetView, GetRewardView]) GameModules.ViewManager.close(shown);
  await playing.gm('give 162 20');
  GameModules.PetModel.sendPetSetWish(7, DEER);
  await pass(1);
  await tap(901);
  touch(view.checkBox);
  press();
  // No time passes between the press and closing the view, so the reply finds it gone. The result
  // must be presented all the same.
  view.CloseSelf();
  await pass(1);
  expect(GameModules.ViewManager.isShow(PetComposeGetView), 'the player has left before the reply').toBe(true);
});

test('a free egg that arrives while the window is open can be opened at once', async () => {
  const { ViewManager: views, ItemModel: items } = GameModules;
  views.closeAll();
  // Giving the negative of the current count leaves exactly 0 eggs, the state in which the timer
  // is shown.
  await playing.gm(`give 24 ${-items.GetItemCount(24)}`);
  await playing.pass(2);
  const { eggBtn1 } = views.open(PetMainView)!;
  await playing.pass(1);
  expect([eggBtn1.countLabel.text, eggBtn1.timeLabel.visible]).toEqual(['0', true]);
  const egg = GameModules.Config.AssetsRefreshConfig![24]!;
  const { time } = egg;
  // Shortens the interval so that one egg arrives during the wait. The row belongs to the shared
  // config, so the old value is restored afterwards.
  egg.time = 8;
  await playing.pass(8);
  egg.time = time;
  // The window is not opened again: its count and red dot must have followed the new egg by
  // themselves.
  expect([items.GetItemCount(24), eggBtn1.countLabel.text, eggBtn1.redPoint.visible]).toEqual([1, '1', true]);
  views.close(PetMainView);
});

test('after random taps each pet exists exactly once on both sides', async () => {
  const { PetModel: model } = GameModules;
  const { server, pass } = playing;
  agree('at first');
  let seed = 5;
  // A generator with a fixed seed, so its sequence of numbers is the same in each run. The first
  // is 5 * 16807 = 84035, which makes the first `any(6)` 5. The products stay below 2^53 and are
  // therefore exact.
  const any = (count: number): number => {
    seed = (seed * 16807) % 2147483647;
    return seed % count;
  };
  // Without pets, `any(0)` is NaN and the lookup gives undefined. The fallback then sends a
  // request for a pet that does not exist.
  const one = (): Pet => model.petInfo!.pets[any(model.petInfo!.pets.length)] ?? { uid: 0, slot: 0 };
  // Ranges from −3 to 11, which covers the three equipment places and the first twelve fields.
  const field = () => any(15) - 3;
  // Prefers another pet of the same kind, as random pairs would rarely merge. Otherwise the second
  // one is random and can even be the first again.
  const twins = (): [Pet, Pet] => {
    const a = one();
    return [a, model.petInfo!.pets.find(({ id, uid }) => uid !== a.uid && id === a.id) ?? one()];
  };
  // `any(9) || …` sends only if the draw is 0, about once in nine picks. This keeps the deeds that
  // change much at once from dominating the run.
  const deeds = [
    () => model.sendUseEgg(24 + any(3)),
    () => model.sendUseEgg(EGG),
    () => model.sendChangeSlot(one().uid, field()),
    () => {
      const [a, b] = twins();
      model.sendCompose(a.uid, b.uid, a.slot, b.slot);
    },
    () => {
      const [a, b] = twins();
      model.sendPetEat(a.uid, b.uid, a.slot, b.slot);
    },
    () => model.sendUpgrade(one().uid, 1 + any(10)),
    () => model.sendReset(one().uid),
    () => any(4) || model.sendLock(one().uid, any(3) === 0),
    () => model.sendWashSkill(one().uid),
    () => model.sendLockSkill(one().uid, any(2) === 0, 0),
    () => any(9) || model.sendBuyField(),
    () => any(9) || model.sendAutoCompose(4),
    () => any(9) || model.sendAtlasReward(-1),
  ];
  for (let i = 0; i < 120; i++) {
    // About one round in six refuses merges, moves and hatching, so the client also has to cope
    // with steps that did not happen.
    server.trouble = any(6) ? {} : { petMerge: 'refused', petMove: 'refused', petHatch: 'refused' };
    for (let j = 0; j < 5; j++) deeds[any(deeds.length)]();
    await pass(0.1 * any(3));
    // Compares at rounds 0, 5, 10 and so on. The extra wait lets outstanding replies arrive, since
    // both sides may differ while requests are on their way.
    if (i % 5) continue;
    await pass(0.8);
    agree(`after ${i} rounds`);
  }
  // `own` last set the counter to 1000, so more than 20 pets were created and the requests were
  // not simply all refused.
  expect(playing.me.pets.newest).toBeGreaterThan(1020);
  server.trouble = {};
  await pass(2);
});

test('the red dot shows on a full board if eggs wait and pets can be merged', async () => {
  const { petInfo } = GameModules.PetModel;
  const dots = [];
  for (const id of [25_011, 25_091]) {
    // Fills each field with the same kind, so no place is left for a hatched pet. The dot then
    // depends on whether two of them can merge: 25011 can, 25091 cannot.
    await own(Array.from({ length: petInfo!.fieldCount }, (_, slot) => ({ id, slot })));
    expect(GameModules.PetModel.getLeftComposeCount()).toBe(0);
    dots.push(GameModules.PetModel.checkPetEggRedPoint());
  }
  expect(dots).toEqual([true, false]);
});

test('each egg plays its animation, also if the next one is opened before its end', async () => {
  const egg = new PetEggButton();
  playing.stage.addChild(egg);
  egg.show(EGG, 1);
  // The spy starts after the first `show`, so the initial standing animation is not recorded.
  const play = vi.spyOn(egg.spine, 'setAnimation');
  // Items arrive all the time.
  egg.show(EGG, 1);
  void egg.hatch();
  await playing.pass(0.1);
  void egg.hatch();
  await playing.pass(0);
  // The repeated `show` finds its standing animation running and does not set it again. The first
  // `hatch` sees that a newer one has replaced it and does not return to standing, which would cut
  // off the second egg.
  expect(play.mock.calls.map(([, name]) => name)).toEqual(['a_2', 'a_2']);
  egg.removeFromParent();
});

test('three pets give a share of their attributes, and one fights beside the player', async () => {
  const tables: PetTables = {
    PetConfig: {
      1: { attrs: { 1: 1000 }, attrsUp: { 1: 50 } } as never,
      2: { attrs: { 1: 400 }, attrsUp: { 1: 30 } } as never,
      3: { attrs: { 1: 405 } } as never,
    },
    PetBaseConfig: { fightAttrsRate: [10_000, 5000, 3000] } as never,
  };
  // Pet 1 has 1000 + 10 * 50 = 1500 and counts in full. Pet 2 has 400 + 5 * 30 = 550, and because
  // the second place is empty it stays in the third with 30 %: 165. Together 1665.
  expect(fightingAttributes(tables, [{ id: 1, level: 11 }, null, { id: 2, level: 6 }])).toEqual({ 1: 1665 });
  // Rounded: 1500, 202.5 and 121.5.
  const three = [1, 3, 3].map((id) => ({ id, level: 11 }));
  // In a fight the fractions are added first: 1500 + 202.5 + 121.5 = 1824. The displayed sum cuts
  // off each share before adding: 1500 + 202 + 121 = 1823.
  expect([fightingAttributes(tables, three)[1], shownAttributes(tables, three)[1]]).toEqual([1824, 1823]);
  // The server's list is replaced only for this check and put back at the end, because the client
  // is not told about it.
  const own = playing.me.pets.pets;
  playing.me.pets.pets = [{ ...own[0], id: 25_071, slot: -1, passiveSkills: [] }];
  const { contender, entity } = playerSide(playing.context());
  expect(entity.parts![10_100]).toBe(25_071);
  expect(contender.helpers!.filter(({ pos }) => pos === 10_100)).toHaveLength(1);
  playing.me.pets.pets = own;
});

test('moving a pet that carries a soul is announced as one change of combat power', async () => {
  const { pass } = playing;
  const { PetModel: pets, PetSoulModel: souls, RoleModel: role, UserTips } = GameModules;
  // Above rewards, a change of combat power is not announced.
  GameModules.ViewManager.closeAll();
  await own([{ id: 25_063, slot: 0 }]);
  const [{ uid }] = pets.petInfo!.pets;
  await playing.gm('give 64063 1');
  souls.cs_pet_soul_set(uid, 64_063);
  await pass(1);
  // Above rewards, a change of combat power is not announced.
  while (isOpen('GetRewardView')) {
    GameModules.ViewManager.closeAll();
    await pass(1);
  }
  role.initPower();
  const before = role.calAllPower();
  // Watches only from here on, so that changes from attaching the soul are not counted.
  const tell = vi.spyOn(UserTips, 'showPowerTip');
  pets.sendChangeSlot(uid, -1);
  await pass(1);
  expect(souls.getPetSoulIdByPetUid(uid)).toBe(64_063);
  // Exactly one call from the old to the new power. Separate updates for the pet and its soul
  // would give two, with an intermediate value.
  expect(tell.mock.calls).toEqual([[before, role.calAllPower()]]);
  tell.mockRestore();
});

test('costs depend on the locked skills, and a long press increases the steps', () => {
  const cost = (counts: number[], locked: number) =>
    washCost({ PetBaseConfig: { pSkillWashConsume: counts.map((count) => ({ id: 37, count })) } as never }, locked)
      ?.count;
  // Each locked skill adds the next count, and the last count repeats: for 5 locked ones 1 + 10 +
  // 100 + 3 * 100 = 411.
  expect([0, 1, 2, 5].map((locked) => cost([1, 10, 100], locked))).toEqual([1, 11, 111, 411]);
  const speeds = { PetBaseConfig: { speedUpScale: [0, 10, 20], speedUpLevel: [1, 2, 5] } as never };
  // The highest threshold reached decides: 9 steps are still below 10 and give 1 level, 10 give 2,
  // and 25 are past 20 and give 5.
  expect([0, 9, 10, 25].map((steps) => levelsOfStep(speeds, steps))).toEqual([1, 1, 2, 5]);
});

test('skills and merges follow the displayed chances', async () => {
  const { server, me } = playing;
  const { PetPassiveSkillWashConfig, PetPassiveSkillConfig, PetQualityConfig } = GameModules.Config;
  const [LEVEL, WASHES, MERGES, MERGED] = [10, 3000, 3000, 5];
  const pet = (uid: number, slot: number): Pet => {
    const passiveSkills = [0, 0, 0, 0, 0];
    return { uid, id: 25_051, slot, level: 1, locked: false, passiveSkills, lockSkills: [] };
  };
  const found: Record<number, number> = {};
  let won = 0;
  // Calls the server's handlers directly within one step, as thousands of requests through the
  // client would take too long.
  server.step(me.id, (context) => {
    const own = context.player.pets;
    Object.assign(own, { pets: [pet(1, 0)], skillWashLevel: LEVEL });
    const { petWash, petMerge } = pets.requests!;
    for (let i = 0; i < WASHES; i++)
      for (const id of (petWash!(context, { uid: 1 }) as { data: Pet }).data.passiveSkills) {
        const quality = PetPassiveSkillConfig![id]!.quality;
        found[quality] = (found[quality] ?? 0) + 1;
      }
    for (let i = 0; i < MERGES; i++) {
      // A merge consumes both pets, so each attempt needs a new pair.
      own.pets = [pet(1, 0), pet(2, 1)];
      if ((petMerge!(context, { uid: 1, targetUid: 2 }) as { data?: Pet }).data) won++;
    }
  });
  // Each wash rolls five skills, so 3000 washes give 15,000 samples; a weight of 2500 must appear
  // as 0.25 ± 0.03. A quality that never came up makes the difference NaN, which fails too.
  for (const { id: quality, weight } of PetPassiveSkillWashConfig![LEVEL]!.rate)
    expect(Math.abs(found[quality] / WASHES / 5 - weight / 10_000), `quality ${quality}`).toBeLessThan(0.03);
  expect(Math.abs(won / MERGES - PetQualityConfig![MERGED]!.composeSuccessRate / 10_000)).toBeLessThan(0.05);
  // The handlers changed only the server's record. This gives both sides the same pets again for
  // the tests that follow.
  await own([{ id: 25_011, slot: 0 }]);
});

describe('the automatic run', () => {
  // Brings the game to a known state before a run: no trouble, no waiting windows, and 4 as the
  // highest quality to merge.
  const begin = async (): Promise<PetMainView> => {
    playing.server.trouble = {};
    // Rare pets are presented one after the other.
    do {
      GameModules.ViewManager.closeAll();
      await playing.pass(1);
    } while (GameModules.ViewManager.isShowingQueue);
    GameModules.PetModel.autoComposeQuality = 4;
    const view = GameModules.ViewManager.open(PetMainView)!;
    await playing.pass(1);
    return view;
  };
  test('hatches, merges and feeds until nothing is left, also when merges fail', async () => {
    // Leaves exactly 8 eggs of each kind, so that the run comes to an end.
    for (const egg of [24, 25]) await playing.gm(`give ${egg} ${8 - GameModules.ItemModel.GetItemCount(egg)}`);
    const view = await begin();
    view.changeAutoComposeState(1);
    // The question is never answered, so the run must continue behind it.
    view.CloseSelf(); // asks first
    await playing.pass(0.5);
    expect(isOpen('WarnWin')).toBe(true);
    let rounds = 0;
    // The limit makes a run that never ends fail at the state check below instead of blocking the
    // test.
    for (; rounds < 200 && view.autoComposeState; rounds++) await playing.pass(1);
    expect(rounds).toBeGreaterThan(5);
    expect([view.autoComposeState, view.maskGr.visible, GameModules.PetModel.nextJoin]).toEqual([0, false, undefined]);
    expect(isOpen('WarnWin'), 'asks whether to stop it').toBe(false);
    agree('at the end');
    // With this many eggs the run cannot be finished when it is stopped shortly afterwards.
    await playing.gm('give 25 1000');
    view.changeAutoComposeState(1);
    await playing.pass(1.2);
    // An answer that arrives after stopping does not continue the run.
    view.changeAutoComposeState(0);
    await playing.pass(3);
    expect(view.autoComposeState).toBe(0);
    agree('after it was stopped');
  });

  test('can run on the server, which hatches and merges until nothing is left', async () => {
    const { PetModel: model, ItemModel: items } = GameModules;
    await begin();
    for (const egg of [24, 25]) await playing.gm(`give ${egg} ${30 - items.GetItemCount(egg)}`);
    model.sendAutoCompose(4);
    await playing.pass(1);
    // The run may end for either of two reasons: no field is left for another pet, or the eggs of
    // kind 25 are used up.
    expect([model.nextJoin, model.getLeftComposeCount() === 0 || items.GetItemCount(25) === 0]).toEqual([
      undefined,
      true,
    ]);
    agree('at the end');
  });

  test('finishes also if the player taps other things meanwhile', async () => {
    const { PetModel: model, ItemModel: items } = GameModules;
    const view = await begin();
    for (const egg of [24, 25]) await playing.gm(`give ${egg} ${20 - items.GetItemCount(egg)}`);
    view.changeAutoComposeState(1);
    let seed = 3;
    const any = (count: number): number => {
      seed = (seed * 16807) % 2147483647;
      return seed % count;
    };
    const one = (): Pet => model.petInfo!.pets[any(model.petInfo!.pets.length)];
    for (let i = 0; i < 80; i++) {
      const [pet, other] = [one(), one()];
      // One of six deeds is picked and called at once. They compete with the run for the same
      // pets, so some of its own steps are bound to meet pets that have moved or gone.
      [
        () => view.onClickEggBtn(EGG),
        () => model.sendChangeSlot(pet.uid, other.slot),
        () => model.sendCompose(pet.uid, other.uid, pet.slot, other.slot),
        () => model.sendPetEat(pet.uid, other.uid, pet.slot, other.slot),
        () => model.sendLock(pet.uid, any(2) === 0),
        () => model.sendPetSwap(2, pet.uid, [other.uid]),
      ][any(6)]();
      await playing.pass(0.1 * any(4));
    }
    // The random deeds leave some pets locked. They are released so that the run can use them and
    // reach its end.
    for (const { uid } of model.petInfo!.pets) model.sendLock(uid, false);
    for (let i = 0; i < 100 && view.autoComposeState; i++) {
      await playing.pass(1);
      // A rare pet pauses the run until the player closes its window.
      GameModules.ViewManager.close(PetComposeGetView);
    }
    await playing.pass(2);
    expect([view.autoComposeState, view.maskGr.visible]).toEqual([0, false]);
    agree('at the end');
  });

  test.each([
    ['a refusal', { all: 'refused' }],
    ['a missing reply', { all: 'silent' }],
  ] as const)('%s ends the run', async (_what, trouble) => {
    const view = await begin();
    playing.server.trouble = trouble;
    view.changeAutoComposeState(1);
    // Long enough for a missing reply to be given up, the slower of the two cases.
    await playing.pass(20);
    expect([view.autoComposeState, view.maskGr.visible]).toEqual([0, false]);
    playing.server.trouble = {};
    await playing.pass(5);
    agree('after the trouble');
  });
});
