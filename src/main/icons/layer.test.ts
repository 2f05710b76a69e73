/*
 * Tests the activity layer with the icons that its skin really contains, and checks their rules,
 * red dots and pictures as data. The helper `open` replaces the rule of each such icon, so that a
 * chosen number is visible, and opens the layer next to a button at a given place. The tests then
 * look at grid, tabs and closing, at the button that opens the layer, and at icons added by a
 * feature. Time is advanced by hand after opening and closing.
 */
import { beforeEach, expect, test } from 'vitest';
import * as core from '../../core';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { RedManager } from '../../core/red/RedManager';
import { type RedTreeNodeData, RedTrees } from '../../core/red/trees';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { Button, frame, Group, type SkinNode, theme } from '../../engine';
import * as features from '../../features';
import { entry } from '../../ui/entries/entry';
import { getTypeList, Type } from '../../ui/entries/popRules';
import * as progress from '../../ui/progress';
import { startUi, tap } from '../../ui/testStage';
import { addScreenIcons, screenRules } from '../panel/entries/entries';
import * as icons from '.';

const { MainActivityPopLayer: Layer } = icons;
const stage = startUi({ ...core, ...progress, ...icons });
// An empty table instead of none, so that looking up an id gives undefined and does not throw.
GameModules.Config.SystemConfig = {};

/** Rule, red dot and picture of each icon in the skin. */
const entriesOf = ({ type, props, children = [] }: SkinNode): { rule: string; red?: string; icon?: string }[] =>
  type === 'ActivityEntry' ? [props as { rule: string }] : children.flatMap(entriesOf);
/**
 * Icons lie at different depths of the skin, so the search goes through nested nodes. The order
 * found here decides which icons `open` shows.
 */
const entries = theme.skins.get('MainActivityPopLayerSkin')!.children!.flatMap(entriesOf);

const buttonAt = (x: number, y: number) => Object.assign(stage.addChild(new Group()), { x, y });

/** Opens the layer next to a button, with this number of visible icons. */
function open(count: number, y = 200): icons.MainActivityPopLayer {
  // Overwrites the rule of each icon in the registry, where it stays for later tests. With a count
  // of 5 the icons 0 to 4 are visible.
  for (const [i, { rule }] of entries.entries()) registry.add({ [rule]: entry({ shown: () => i < count }) });
  const layer = GameModules.ViewManager.open(Layer, buttonAt(600, y))!;
  // Gives the opening animation time to end before a test reads positions.
  frame.advance(600);
  return layer;
}

beforeEach(() => {
  GameModules.ViewManager.closeAll();
  frame.advance(600);
});

test('every icon has a rule, and its red dot belongs to the tree', () => {
  // Collects ids at every depth, because an icon's dot may hang on a nested node.
  const nodes = ({ id, childs = {} }: RedTreeNodeData): string[] => [id, ...Object.values(childs).flatMap(nodes)];
  const known = nodes(RedTrees.BtnGroupShowRedTree);
  // Guards the two checks below, which would pass with an empty list.
  expect(entries.length).toBeGreaterThan(60);
  expect(entries.filter(({ rule }) => !(rule in features))).toEqual([]);
  expect(entries.filter(({ red }) => red && !known.includes(red))).toEqual([]);
});

test('no two icons have the same picture', () => {
  const icons = entries.map(({ icon }) => icon);
  // indexOf finds the first use of a picture, so what remains are the repeats.
  expect(icons.filter((icon, i) => icons.indexOf(icon) !== i)).toEqual([]);
});

test('up to 15 icons form one grid next to the button, and a high grid starts at the top of the screen', () => {
  // 15 icons make 3 columns and 5 rows. The right edge meets the button's x of 600, and the lower
  // edge lies 100 px below its y of 900.
  const few = open(15, 900);
  const { btnGr, tabs } = few;
  expect([tabs.children.some(({ visible }) => visible), btnGr.x + btnGr.width, btnGr.y + btnGr.height]).toEqual([
    false,
    600,
    1000,
  ]);
  few.CloseSelf();
  frame.advance(600);
  // Here the button is at 200, so a grid higher than 280 px would come too near the top. It is
  // moved down until 20 px remain.
  expect(open(15).btnGr.y).toBe(20);
});

test('more icons are divided into tabs, and changing the tab keeps the position of the window', () => {
  const layer = open(70);
  const seen = (): (string | number)[] => {
    frame.advance(40);
    const [first] = layer.btnList.children as icons.ActivityEntry[];
    return [first.tab, layer.btnGr.y, layer.btnGr.height, layer.btnGr.width];
  };
  // Drops the name of the tab and keeps top, height and width, which have to be the same for each
  // tab.
  const [, ...place] = seen();
  for (const tab of layer.tabs.children) {
    tap(tab);
    expect(seen()).toEqual([tab.name, ...place]);
  }
  expect(place[0]).toBe(20);
  // Icons of the tabs not on display count as well, because `entries` joins both lists.
  expect(layer.getShowBtnNum()).toBe(70);
});

test('the layer never covers a question about new equipment', () => {
  open(5);
  class Question extends BaseEuiView {
    static override LAYER_LEVEL = LayerManager.UI_Main_Up;
  }
  registry.add({ Question });
  // The layer has to disappear when the question opens, not just lie behind it.
  GameModules.ViewManager.open(Question);
  expect(GameModules.ViewManager.isShow(Layer)).toBe(false);
});

test('icons without a window are left out of the grid, and a tap outside closes the layer', () => {
  const [first] = entries;
  // Opened for its registrations: the first two rules now show their icons. The first is then
  // replaced by one without a window, which leaves one visible icon.
  open(2).CloseSelf();
  frame.advance(600);
  registry.add({ [first.rule]: entry({ window: 'NobodyHasBuiltThis' as never }) });
  // Opened directly, because the helper would register the first rule anew.
  const layer = GameModules.ViewManager.open(Layer, buttonAt(600, 200))!;
  frame.advance(600);
  expect([layer.btnList.children.length, layer.getShowBtnNum()]).toEqual([entries.length - 1, 1]);
  tap(layer.bgImage, { x: 20, y: 1200 });
  frame.advance(600);
  expect(GameModules.ViewManager.isShow(Layer)).toBe(false);
});

test('the activity button is visible while one of its icons is, and opens them next to itself', () => {
  let shown = false;
  // The list is shared by all modules and already has entries, so the test compares with the
  // length before.
  const before = getTypeList().length;
  Type()(entry({ shown: () => shown }));
  expect(getTypeList()).toHaveLength(before + 1);
  // A class without the static method is refused when it is registered.
  expect(() => Type()(class {})).toThrow('活动iconRule中缺少静态方法 checkShowIcon');

  const button = Object.assign(new Button(), { x: 500, y: 300 });
  stage.addChild(button);
  const rule = new icons.ActivityPopLayerIconRule(button);
  // No event reports a change of `shown`, so the rule is updated by hand.
  rule.update();
  expect(button.visible).toBe(false);
  shown = true;
  rule.update();
  expect(button.visible).toBe(true);
  rule.tapExecute();
  frame.advance(600);
  // The distance from the right is the layer's width less the button's x: 720 − 500 = 220.
  expect(GameModules.ViewManager.getView(Layer)?.btnGr.right).toBe(220);
});

test('a new feature can define its icon, its button on the main screen and its red dot', () => {
  let waits = false;
  // The casts let invented names pass where the types expect known ones.
  registry.add({
    RegattaIconRule: entry({}),
    regatta: feature({
      screenIcons: {
        regattaBtn: { rule: 'RegattaIconRule' as 'MailIconRule', picture: 'entry_map_png', label: () => 'Regatta' },
      },
      activityIcons: {
        regattaIcon: {
          rule: 'RegattaIconRule' as 'MailIconRule',
          dot: 'Regatta' as 'Mail',
          picture: 'entry_map_png',
          label: () => 'Regatta',
        },
      },
      red: { Regatta: { below: 'BtnGroupShow', when: () => waits, after: () => ['REGATTA_CHANGED'] } } as object,
    }),
  });
  const red = new RedManager();
  // Built after the feature is registered, so that the tree contains Regatta, and before the layer
  // opens and binds its icons to it.
  red.initTree();
  Object.assign(GameModules, { RedManager: red });
  const layer = open(2);
  const icon = layer.btnList.children.at(-1) as icons.ActivityEntry;
  // Two icons from the skin and the feature's own make 3. The new one was added last, so it is the
  // last child.
  expect([icon.label, icon.visible, layer.getShowBtnNum()]).toEqual(['Regatta', true, 3]);
  waits = true;
  // `waits` is a plain variable; this event, named in `after`, makes the tree ask `when` again.
  MessageCenter.ins().dispatch('REGATTA_CHANGED');
  frame.advance(40);
  // The dot is the icon's last child, and its state also reaches the parent node BtnGroupShow.
  expect([icon.children.at(-1)?.visible, red.getKeyRedStatu(RedTrees.BtnGroupShowRedTree, 'BtnGroupShow')]).toEqual([
    true,
    true,
  ]);

  const services = new Group();
  // The same feature also puts a button into the given group, and its rule is found under the
  // button's name.
  addScreenIcons(services);
  expect([services.children.map((button) => (button as Button).label), screenRules().regattaBtn]).toEqual([
    ['Regatta'],
    'RegattaIconRule',
  ]);
});
