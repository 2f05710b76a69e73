/*
 * Plays through the merging and shape windows with a client connected to a sandbox server, and
 * compares the links on both sides. All tests share one session: the links are replaced at the
 * start of a test by own, but other items carry over, so the amounts of dew depend on what earlier
 * tests used. Time moves on through pass, which has to follow an action before its answer can be
 * checked.
 */
import { beforeAll, beforeEach, expect, test } from 'vitest';
import { type Playing, startPlaying } from '../../../../sandbox/testing/playing';
import { GameModules } from '../../../core/modules/GameModules';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { tap } from '../../../ui/testStage';
import { isOpen } from '../../../ui/windows';
import type { LinkPicker } from './LinkPicker';
import { ValhallaFormationComposeAutoView } from './ValhallaFormationComposeAutoView';
import { ValhallaFormationComposeMainView } from './ValhallaFormationComposeMainView';
import type { ValhallaFormationComposePanel } from './ValhallaFormationComposePanel';
import type { ValhallaFormationTransformPanel } from './ValhallaFormationTransformPanel';
import { ValhallaFormationTransformWishView } from './ValhallaFormationTransformWishView';

const [DEW, INK] = [228, 230];
/** Id of a link by shape and level. */
const link = (shape: number, level: number): number => 38_000 + 100 * level + shape;

let playing: Playing;
const windows = () => GameModules.ViewManager;
/**
 * A link that is not in the list counts as 0, so tests can ask for links that were used up.
 */
const free = (id: number): number =>
  GameModules.ValhallaFormationModel.getConnectDataList().find((one) => one.id === id)?.count ?? 0;

/** Replaces the player's links by these. */
async function own(links: Record<number, number>): Promise<void> {
  playing.server.step(playing.me.id, ({ player, push }) => {
    // The old ids are pushed with count 0 ahead of the new entries. Without them the client would
    // not hear about links that are gone.
    const before = player.boards.connect;
    player.boards.connect = Object.entries(links).map(([id, count]) => ({ id: Number(id), count }));
    push('links', { connects: [...before.map(({ id }) => ({ id, count: 0 })), ...player.boards.connect] });
  });
  await playing.pass(0.5);
}

/** Checks that client and server have the same links. */
function agree(): void {
  // Sorts copies, because the order of the two lists may differ and the originals should not be
  // rearranged.
  const sorted = (links: readonly { id: number; count: number }[]) => [...links].sort((a, b) => a.id - b.id);
  const list = GameModules.ValhallaFormationModel.getConnectDataList();
  expect(sorted(list)).toEqual(sorted(playing.me.boards.connect));
}

/**
 * Pages are counted from 1, as in the window's types, while the index of a sub view starts at 0.
 */
async function open<Page>(page: number): Promise<Page> {
  windows().open(ValhallaFormationComposeMainView, page);
  await playing.pass(0.5);
  return windows()
    .getView(ValhallaFormationComposeMainView)!
    .getSubViewByIndex(page - 1) as Page;
}

/**
 * Taps the cell that shows the link with this id, so the link has to be in the picker's list at
 * that moment.
 */
function choose({ itemList }: LinkPicker, id: number): void {
  const cells = itemList.children as unknown as { data: { connectData?: { id: number } } }[];
  tap(itemList.children[cells.findIndex(({ data }) => data.connectData?.id === id)]);
}

beforeAll(async () => {
  playing = await startPlaying();
  await playing.gm('level 60');
  await playing.pass(2);
  // Given once for the whole session. The test that composes all links counts on all 7 units still
  // being there.
  await playing.gm(`give ${DEW} 7`);
  await playing.gm(`give ${INK} 100`);
});
beforeEach(() => {
  // Clears the simulated server trouble, so a test that fails halfway doesn't disturb the next
  // one.
  playing.server.trouble = {};
  windows().closeAll();
});

test('copies are composed into the next level as often as possible, and the button works again after a missing answer', async () => {
  const { server, pass } = playing;
  await own({ [link(1, 1)]: 7, [link(2, 6)]: 20, [link(3, 10)]: 5 });
  const panel = await open<ValhallaFormationComposePanel>(1);
  choose(panel.picker, link(3, 10));
  // A link of level 10 has no next level, so the picker refuses it and the selection stays empty.
  expect(panel.picker.selectId).toBe(0);
  choose(panel.picker, link(2, 6));
  expect(panel.numInput.maxNum).toBe(1);
  choose(panel.picker, link(1, 1));
  // One merge takes 2 copies here, so 7 copies allow 3 merges.
  expect(panel.numInput.maxNum).toBe(3);
  panel.numInput.nowNum = 2;

  server.trouble = { linkCompose: 'silent' };
  tap(panel.btnCompose);
  // The server doesn't answer. After this wait the copies must be unchanged and the button usable
  // again.
  await pass(17);
  expect(free(link(1, 1))).toBe(7);
  server.trouble = {};
  tap(panel.btnCompose);
  // The second tap follows before the answer and must not merge again. One request for 2 merges
  // takes 4 of the 7 copies, which leaves 3 and adds 2 of the next level.
  tap(panel.btnCompose);
  await pass(0.5);
  expect([free(link(1, 1)), free(link(1, 2))]).toEqual([3, 2]);
  // The link stays selected after the merge. Its 3 remaining copies allow one more, and the number
  // is back within that limit.
  expect([panel.numInput.maxNum, panel.leftItem.data]).toEqual([1, { id: link(1, 1), count: 3, needCount: 2 }]);
  agree();
});

test('quick taps compose two different links', async () => {
  await own({ [link(1, 1)]: 2, [link(2, 1)]: 2 });
  const panel = await open<ValhallaFormationComposePanel>(1);
  // No time passes between the two rounds, so the second request starts before the first is
  // answered. Both must succeed because they concern different links.
  for (const shape of [1, 2]) {
    choose(panel.picker, link(shape, 1));
    tap(panel.btnCompose);
  }
  await playing.pass(0.5);
  expect([free(link(1, 2)), free(link(2, 2))]).toEqual([1, 1]);
});

test('composing all links produces the displayed result, also after a refusal', async () => {
  const { server, pass } = playing;
  await own({ [link(1, 1)]: 9, [link(2, 2)]: 3, [link(4, 5)]: 8 });
  const compose = async (): Promise<void> => {
    const view = windows().open(ValhallaFormationComposeAutoView)!;
    await pass(0.5);
    tap(view.btnConfirm);
    await pass(0.6);
  };
  server.trouble = { linkCompose: 'refused' };
  await compose();
  // A refused request must leave the client's copies as they were, and in agreement with the
  // server.
  expect(free(link(1, 1))).toBe(9);
  agree();

  server.trouble = {};
  const view = windows().open(ValhallaFormationComposeAutoView)!;
  // Read before composing, because the list shows what can be gained from the current links.
  const shown = view.gainList.dataProvider!.length;
  await compose();
  // Each link of the sixth level needs 2 units of dew, of which there are 7.
  expect([free(link(1, 1)), free(link(1, 2)), free(link(1, 3)), free(link(1, 4))]).toEqual([1, 0, 0, 1]);
  // The 8 copies of level 5 would allow 4 merges, but 7 units of dew are enough for 3. Those use 6
  // copies and 6 units, leaving 2 copies and 1 unit. The 3 displayed gains are one for each of the
  // three shapes.
  expect([free(link(4, 5)), free(link(4, 6)), GameModules.ItemModel.GetItemCount(DEW), shown]).toEqual([2, 3, 1, 3]);
  agree();
  expect(windows().isShow(ValhallaFormationComposeAutoView)).toBe(false);

  const again = windows().open(ValhallaFormationComposeAutoView)!;
  const words: string[] = [];
  // The window stays open while the links change, so this also checks that its text follows. Two
  // copies are enough for a merge, which leaves dew as the obstacle; one copy is too few in the
  // first place.
  for (const count of [2, 1]) {
    await own({ [link(4, 5)]: count, [link(4, 6)]: 1 });
    // Gives the difference to 1, so there is exactly one unit of dew, less than the 2 that a merge
    // needs.
    await playing.gm(`give ${DEW} ${1 - GameModules.ItemModel.GetItemCount(DEW)}`);
    words.push(again.emptyLab.text);
  }
  expect(words, 'what is missing').toEqual(['阵纹已够，但凝纹露不足', '没有阵纹能合成到这一级，派遣英灵可得到更多']);
});

test('a link is converted into the selected shape for its price', async () => {
  const { pass } = playing;
  await own({ [link(1, 3)]: 2 });
  const panel = await open<ValhallaFormationTransformPanel>(2);
  choose(panel.picker, link(1, 3));
  tap(panel.groupWish);
  await pass(0.5);
  const wish = windows().getView(ValhallaFormationTransformWishView)!;
  // Shape 13 is looked up in the second list, which holds the shapes whose dir is not SIMPLE.
  const cells = wish.list2.children as unknown as { data: { shape: number } }[];
  tap(wish.list2.children[cells.findIndex(({ data }) => data.shape === 13)]);
  tap(wish.btnComfirm);
  await pass(0.5);
  // Read just before the change, so the check of the price, 6 units, doesn't depend on the amount
  // owned earlier.
  const ink = GameModules.ItemModel.GetItemCount(INK);
  tap(panel.btnTransformWish);
  // Leaves time for the answer and the animation, since the reward window opens when the animation
  // ends.
  await pass(3);
  // One of the two copies changes its shape and keeps level 3.
  expect([free(link(1, 3)), free(link(13, 3)), GameModules.ItemModel.GetItemCount(INK)]).toEqual([1, 1, ink - 6]);
  expect(windows().isShow(GetRewardView)).toBe(true);
  agree();
});

test('jumps lead to composing and to errands', async () => {
  const places: [jump: number, window: string][] = [
    [51162, 'ValhallaFormationComposeMainView'],
    [51163, 'ValhallaFormationComposeAutoView'],
    [51164, 'ValhallaFormationMakeView'],
    [51165, 'ValhallaFormationDispatchView'],
  ];
  for (const [jump, window] of places) {
    GameModules.JumpSystem.jumpToView(jump);
    await playing.pass(0.3);
    expect(isOpen(window as never), window).toBe(true);
  }
});
