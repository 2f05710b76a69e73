/*
 * Runs the red dots of RedManager on a small hand-made tree, then on the real RedTrees, and
 * RedPointMgr on its own entries. The checks read the shared variables `red` and `folded`, so a
 * test changes these, sends an event through after() and compares the ids of the buttons whose dot
 * is visible. A changed variable alone updates no dot. `asked` records which checks ran; it is not
 * emptied between tests, so a test that reads it clears it first.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { Component, frame } from '../../engine';
import { fishing } from '../../modes/fishing/feature';
import { MessageCenter } from '../bus/MessageCenter';
import { registry } from '../modules/registry';
import { RedManager } from './RedManager';
import { RedPointMgr } from './RedPointMgr';
import { Refresher } from './Refresher';
import { RedNodeType, type RedTreeNodeData, RedTrees } from './trees';

const red = new Set<string>();
let folded = false;
const asked: string[] = [];

const leaf = (id: string, more: Partial<RedTreeNodeData> = {}): RedTreeNodeData => ({
  id,
  redCheckFun: () => {
    asked.push(id);
    return red.has(id);
  },
  ...more,
});
const group: RedTreeNodeData = {
  id: 'group',
  nodeType: RedNodeType.retractNode,
  // While this returns false, a red child lights neither the group nor the root above it.
  redNeedCheckFun: () => folded,
  childs: { 1: leaf('hidden') },
};
const tree: RedTreeNodeData = { id: 'root', childs: { 3: group, 1: leaf('mail', { childs: { 1: leaf('gift') } }) } };

let manager: RedManager;
const buttons = new Map<string, Component>();
/**
 * The dot is the first child of its button, and a button without a dot has no children yet. The
 * ids come in the order of binding, which the expected arrays rely on.
 */
const shown = () => [...buttons].filter(([, { children }]) => children[0]?.visible).map(([id]) => id);

/** Sends events and advances to the frame that updates the dots. Returns the visible dots. */
function after(...events: string[]): string[] {
  for (const event of events) MessageCenter.ins().dispatch(event);
  frame.advance(20, 20);
  return shown();
}

beforeEach(() => {
  Refresher.BUDGET = Infinity;
  manager = new RedManager();
  manager.initOneTree(tree);
  // 'unknown' is in no tree, so binding it must do no harm. 'hidden' gets no button and can be
  // seen only through 'group' and 'root'.
  for (const id of ['root', 'mail', 'gift', 'group', 'unknown']) {
    buttons.set(id, new Component());
    manager.bindRedTreeNode(tree, id, buttons.get(id)!);
  }
});
afterEach(() => {
  MessageCenter.ins().clear();
  red.clear();
  folded = false;
});

test('a button shows a red dot while its node or one of its children is active', () => {
  red.add('gift');
  expect(shown()).toEqual([]);
  expect(after('gift_CHANGED')).toEqual(['root', 'mail', 'gift']);
  red.delete('gift');
  red.add('mail');
  asked.length = 0;
  expect(after('gift_CHANGED', 'mail_CHANGED', 'ALL_CHANGED')).toEqual(['root', 'mail']);
  // Three events arrived in one frame, yet each check ran once.
  expect(asked.sort()).toEqual(['gift', 'hidden', 'mail']);
  expect([manager.getKeyRedStatu(tree, 'mail'), manager.getKeyRedStatu(tree, 'unknown')]).toEqual([true, false]);
  manager.unbindRedTreeNode(tree, 'root', buttons.get('root')!);
  red.clear();
  // 'root' is still listed because its unbound button is no longer updated and keeps its last
  // state, while the dot of 'mail' goes out.
  expect(after('mail_CHANGED')).toEqual(['root']);
});

test('events sent by a check trigger no further check', () => {
  const telling: RedTreeNodeData = {
    id: 'telling',
    redCheckFun: () => {
      asked.push('telling');
      MessageCenter.ins().dispatch('CHECKED');
      return false;
    },
  };
  manager.initOneTree(telling);
  after('CHANGED');
  asked.length = 0;
  // Delivers the 'CHECKED' event that the check itself sent during the previous call.
  after();
  expect(asked).toEqual([]);
  // An equal event from elsewhere, sent before the delivery, triggers a check.
  after('CHANGED');
  asked.length = 0;
  after('CHECKED');
  expect(asked).toContain('telling');
});

test('red dots of collapsed tabs are shown on their group', () => {
  red.add('hidden');
  expect(after('hidden_CHANGED')).toEqual([]);
  folded = true;
  expect(after('FOLDED')).toEqual(['root', 'group']);
});

test('after a new login the red dots belong to the new player', () => {
  red.add('gift');
  after('gift_CHANGED');
  red.clear();
  manager.initOneTree(tree);
  // Building the tree again clears the dots at once, without a frame in between.
  expect(shown()).toEqual([]);
  red.add('mail');
  manager.updateAllTree();
  expect(shown()).toEqual(['root', 'mail']);
});

test('the red dots use the classes of the features, and a node can belong to two trees', () => {
  let hungry = true;
  registry.add({
    fishing,
    FishMainPanel: class {
      static checkShowRedPoint = () => hungry;
    },
  });
  const { YangchengTree, FarmRedTree, MailRedTree } = RedTrees;
  // Drops the buttons of the small tree, so that shown() reports just the three bound below.
  buttons.clear();
  for (const id of ['RightBtn', 'Farm', 'Mail']) buttons.set(id, new Component());
  manager.initTree();
  manager.bindRedTreeNode(YangchengTree, 'RightBtn', buttons.get('RightBtn')!);
  manager.bindRedTreeNode(FarmRedTree, 'Farm', buttons.get('Farm')!);
  manager.bindRedTreeNode(MailRedTree, 'Mail', buttons.get('Mail')!);
  // fishIcon stands below RightBtn and, through "(=)", below Farm as well, so one check lights
  // both. Mail has no red check here and stays dark.
  expect(shown()).toEqual(['RightBtn', 'Farm']);
  hungry = false;
  expect(after('FISH')).toEqual([]);
});

test('red dots outside the trees are checked after their own events', () => {
  vi.spyOn(console, 'log').mockReturnValue();
  const entry = (fine: boolean) => ({ Init: () => fine, GetMessageDef: () => ['BAG'], Check: vi.fn() });
  const entries = [entry(true), entry(false), entry(true)];
  RedPointMgr.m_RolePoints.push(...entries);
  RedPointMgr.Init();
  RedPointMgr.Init();
  // Of three entries, the one whose Init returns false is left out. The second Init() call adds
  // nothing, otherwise the length would exceed 2.
  expect(RedPointMgr.m_MessageDefs.get('BAG')).toMatchObject({ mType: 'BAG', m_Length: 2 });
  MessageCenter.ins().dispatchImmediate('BAG');
  expect(entries.map(({ Check }) => Check.mock.calls.length)).toEqual([1, 0, 1]);
  vi.restoreAllMocks();
});
