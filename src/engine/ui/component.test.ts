/*
 * Runs components, skins, states and layout against a real stage, with small skins registered in
 * the theme. Badge and Panel write to a shared log, so the tests can check the order in which
 * parts are made and components completed. Layout results are read after validateNow or after
 * frame.advance, which also drives tweens and callbacks. The registered skins are shared by the
 * tests, while the stage and the log start anew for each one.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  Button,
  Component,
  Ease,
  editSkins,
  frame,
  Group,
  Image,
  type Label,
  type Scroller,
  Stage,
  Tween,
  theme,
} from '..';

/** An element of a compiled skin. */
const node = (type: string, id = '', props = {}, more = {}) => ({ type, ...(id && { id }), props, ...more });

let stage: Stage;
const log: string[] = [];

class Badge extends Component {
  declare mark: Image;
  protected override childrenCreated(): void {
    log.push('badge complete');
  }
}

/**
 * Panel sets no skinName, yet it gets PanelSkin, which is found through the class name that
 * theme.nameOf returns. The completion entry contains the width of the badge's mark, so the 24 in
 * it proves that the nested component already had its parts when the panel completed.
 */
class Panel extends Component {
  declare title: Label;
  declare badge: Badge;
  declare reward: Image;
  protected override partAdded(name: string): void {
    log.push(`part ${name}`);
  }
  protected override childrenCreated(): void {
    log.push(`complete with ${this.badge.mark.width}`);
  }
}

const classes: Record<string, new () => Component> = { Badge, Panel };
theme.classes = (name) => classes[name];
// The reverse of theme.classes: it finds the name under which the object's own constructor is
// registered, and gives undefined for a class that is not in the map.
theme.nameOf = (object) => Object.keys(classes).find((name) => classes[name] === object.constructor);
theme.add({
  BadgeSkin: { children: [node('Image', 'mark', { width: 24, height: 24 })] },
  PanelSkin: {
    states: ['normal', 'get'],
    props: { skinWidth: 300, skinHeight: 200 },
    inStates: { get: { skinHeight: 240 } },
    children: [
      node('Label', 'title', { text: '标题' }, { inStates: { get: { text: '领取' } } }),
      node('Badge', 'badge'),
      node(
        'Image',
        'reward',
        { width: 50, height: 50, visible: false, includeInLayout: false },
        { inStates: { get: { visible: true, includeInLayout: true } } },
      ),
    ],
  },
  SmallPanelSkin: { props: { skinWidth: 100, skinHeight: 80 }, children: [node('Label', 'title', { text: '小' })] },
  ButtonSkin: { states: ['up', 'down', 'disabled'], children: [node('Label', 'labelDisplay')] },
});

beforeEach(() => {
  stage = new Stage();
  // The array is emptied in place because the classes above write to this same constant.
  log.length = 0;
});
afterEach(() => stage.removeChildren());

test('a component added to a staged parent is built immediately: first its parts, then its children, then itself', () => {
  const panel = stage.addChild(new Panel());
  expect(log).toEqual(['part title', 'part badge', 'part reward', 'badge complete', 'complete with 24']);
  expect(panel.title.text).toBe('标题');
  // Removing and adding the panel again must not build it twice, so the log stays at five entries.
  stage.removeChild(panel);
  stage.addChild(panel);
  expect(log).toHaveLength(5);
});

test('parts can be used before the component is shown and stay the same objects', () => {
  const panel = new Panel();
  // Reading a part of an unstaged panel already works, but childrenCreated waits for the stage.
  // The text set here must therefore survive the completion that follows.
  const { title } = panel;
  title.text = '早';
  expect(log).not.toContain('badge complete');
  stage.addChild(panel);
  expect(panel.title).toBe(title);
  expect(panel.title.text).toBe('早');
  expect(log.slice(-2)).toEqual(['badge complete', 'complete with 24']);
});

test('a state takes effect at once, reaches parts that it alone shows, and gives back what it changed', () => {
  const panel = stage.addChild(new Panel());
  expect([panel.currentState, panel.reward.visible, panel.height]).toEqual(['normal', false, 200]);
  panel.currentState = 'get';
  panel.reward.alpha = 0.5;
  expect([panel.title.text, panel.reward.visible, panel.height]).toEqual(['领取', true, 240]);
  panel.currentState = 'normal';
  expect([panel.title.text, panel.reward.visible, panel.height]).toEqual(['标题', false, 200]);
  // A state that the skin doesn't list is accepted and shows the base values, so the title keeps
  // its normal text.
  panel.currentState = 'nobody has drawn this one';
  expect(panel.title.text).toBe('标题');
});

test('a new skin replaces parts and size, but keeps changes made by code', () => {
  const panel = stage.addChild(new Panel());
  // This child comes from code and not from the skin, so the change of skin must leave it in place
  // while the badge disappears.
  panel.addChild(new Group()).name = 'own';
  panel.skinName = 'SmallPanelSkin';
  stage.validateNow();
  expect([panel.title.text, panel.width, panel.height]).toEqual(['小', 100, 80]);
  expect(panel.badge).toBeUndefined();
  expect(panel.getChildByName('own')).toBeTruthy();
  // The new skin brings new parts, but childrenCreated doesn't run a second time.
  expect(log.filter((line) => line.startsWith('complete'))).toHaveLength(1);
  // A width set by code wins over the skinWidth of 300 in the next skin. The height was not set by
  // code, so it still follows the skin and becomes 200.
  panel.width = 500;
  panel.skinName = 'PanelSkin';
  stage.validateNow();
  expect([panel.width, panel.height, panel.badge.parent]).toEqual([500, 200, panel]);
});

test('a missing skin or class is reported once and stops nothing', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  theme.add({ OddSkin: { children: [node('NobodyHasBuiltThis', 'odd')] } });
  for (let i = 0; i < 3; i++) {
    const lost = new Component();
    lost.skinName = 'LostSkin';
    const odd = new Component();
    odd.skinName = 'OddSkin';
    stage.addChild(lost);
    stage.addChild(odd);
    // Even an element of an unknown type yields an object with a parent, so code that uses the
    // part keeps working.
    expect((odd as unknown as { odd: Component }).odd.parent).toBe(odd);
  }
  // Three rounds with two faulty names give exactly two messages, one for each name.
  expect(warn.mock.calls.flat()).toEqual([
    'There is no skin "LostSkin"',
    'There is no component "NobodyHasBuiltThis" yet',
  ]);
  warn.mockRestore();
});

test('the content that a skin defines for a scroller is scrolled', () => {
  // The two scrollers cover both cases: a single Group becomes the viewport itself, while a Label
  // is put into a viewport made for it.
  theme.add({
    PageSkin: {
      children: [
        node('Scroller', 'one', { width: 100, height: 100 }, { children: [node('Group', 'content', { height: 300 })] }),
        node(
          'Scroller',
          'two',
          { width: 100, height: 100 },
          { children: [node('Label', 'text', { text: '字\n'.repeat(20) })] },
        ),
      ],
    },
  });
  const page = new Component() as Component & { one: Scroller; two: Scroller; content: Group; text: Label };
  page.skinName = 'PageSkin';
  stage.addChild(page);
  stage.validateNow();
  // The viewport gets the scroller's height of 100 in place of the 300 from its own props.
  expect([page.one.viewport, page.content.height]).toEqual([page.content, 100]);
  expect(page.text.parent).toBe(page.two.viewport);
  // Twenty lines of text must be more than 400 high to leave over 300 to scroll in a scroller of
  // 100.
  expect(page.two.maxScrollV).toBeGreaterThan(300);
});

test('an unknown element whose name has a skin becomes a component with this skin', () => {
  theme.add({
    MarkSkin: { children: [node('Label', 'text', { text: '新' })] },
    HostSkin: { children: [node('Mark', 'mark')] },
  });
  const host = new Component() as Component & { mark: Component & { text: Label } };
  host.skinName = 'HostSkin';
  stage.addChild(host);
  expect(host.mark.text.text).toBe('新');
});

test('constraints can be animated, and each frame updates the layout', () => {
  const box = new Image();
  box.width = box.height = 100;
  box.verticalCenter = -500;
  box.left = 10;
  const group = new Group();
  group.width = group.height = 400;
  stage.addChild(group).addChild(box);
  stage.validateNow();
  // The centred position is (400 − 100) / 2 = 150, and the offset of −500 moves it to −350.
  expect(box.y).toBe(-350);
  Tween.get(box).to({ verticalCenter: 0 }, 100, Ease.linear);
  // Half of the linear tween brings the offset to −250, so y is 150 − 250 = −100 without a call of
  // validateNow.
  frame.advance(50, 50);
  expect(box.y).toBe(-100);
  frame.advance(50, 50);
  expect(box.y).toBe(150);
  // A position written by code lasts only until the group is laid out again. The new group width
  // causes that, and the left constraint puts x back to 10.
  box.x = 77;
  stage.validateNow();
  group.width = 500;
  stage.validateNow();
  expect(box.x).toBe(10);
});

test('callbacks before drawing see the final layout once, also on an unchanged screen', () => {
  const page = stage.addChild(Object.assign(new Group(), { width: 400 }));
  const row = page.addChild(new Group());
  const ask = () => frame.afterRender(() => log.push(`${row.width} ${row.x}`));
  // With its right edge at 0 in a page 400 wide, a row of 30 stands at 370. The callback must see
  // this result although nothing has validated the layout before the frame.
  row.right = 0;
  row.addChild(new Image()).width = 30;
  ask();
  frame.advance(50, 10);
  expect(log.splice(0)).toEqual(['30 370']);
  // Nothing has changed since the last frame, but the callback must still run, and only once.
  ask();
  frame.advance(50, 10);
  expect(log).toEqual(['30 370']);
});

test('a button follows its touches, and keeps a state set by code', () => {
  const button = new Button();
  button.label = '确定';
  button.skinName = 'ButtonSkin';
  button.width = button.height = 60;
  stage.addChild(button);
  stage.validateNow();
  const states: string[] = [];
  const touch = (step: () => void) => {
    step();
    states.push(button.currentState);
  };
  touch(() => stage.touches.begin(1, 10, 10));
  touch(() => stage.touches.end(1, 10, 10));
  // A state set by code holds through a whole touch, so the button stays down after the touch has
  // ended.
  touch(() => {
    button.currentState = 'down';
    stage.touches.begin(1, 10, 10);
    stage.touches.end(1, 10, 10);
  });
  touch(() => {
    // The empty state hands control back to the button, which then shows that it is disabled.
    button.currentState = '';
    button.enabled = false;
  });
  expect(states).toEqual(['down', 'up', 'down', 'disabled']);
  expect(button.labelDisplay!.text).toBe('确定');
  button.touchEnabled = true;
  expect(stage.hitTest(10, 10)).toBe(button);
});

test('an edited skin updates the shown component', () => {
  const panel = stage.addChild(new Panel());
  const { title, reward } = panel;
  title.text = '运行时';
  panel.currentState = 'get';
  // The clone keeps the edits below from changing the skin object that the theme holds.
  const skin = structuredClone(theme.skins.get('PanelSkin')!);
  const [first, , last] = skin.children!;
  first.props = { text: '标题', size: 40 };
  // The badge is dropped, a new group comes first, and reward and title swap places. The kept
  // parts are matched to their existing objects, so title and reward stay the same instances.
  skin.children = [{ type: 'Group', id: 'extra', children: [node('Label', 'more', { text: '新' })] }, last, first];
  // There is no base height any more, so the 240 comes from the state 'get', which the edit leaves
  // active.
  skin.props = { skinWidth: 320 };
  editSkins(stage, { PanelSkin: skin });
  stage.validateNow();
  const { extra } = panel as unknown as { extra: Group };
  expect([panel.title, title.size, title.parent, panel.children]).toEqual([title, 40, panel, [extra, reward, title]]);
  expect([panel.width, panel.height, reward.visible]).toEqual([320, 240, true]);
});

test('deferred parts are created at their position when they are first used', () => {
  const late = { late: true as const };
  const inside = [node('Label', 'word')];
  const children = [
    node('Image', 'first', {}, late),
    node('Image', 'ground'),
    node('Group', 'sign', {}, { ...late, children: inside }),
    node('Image', 'top'),
  ];
  theme.add({ TileSkin: { children } });
  const tile = new Component() as Component & Record<'first' | 'ground' | 'sign' | 'word' | 'top', Group>;
  tile.skinName = 'TileSkin';
  stage.addChild(tile);
  // Hiding a deferred part doesn't create it, so only ground and top are children so far.
  tile.showPart('sign', false);
  tile.showPart('ground', false);
  expect([tile.numChildren, tile.hasPart('word'), tile.ground.visible]).toEqual([2, false, false]);
  // Reading the inner label creates the group around it as well. The earlier request to hide the
  // group is remembered and applied to it.
  expect(tile.word.parent).toBe(tile.sign);
  expect(tile.sign.visible).toBe(false);
  // Showing a deferred part creates it, and it takes its place from the skin, before ground, even
  // though it is made last.
  tile.showPart('first', true);
  expect(tile.children).toEqual([tile.first, tile.ground, tile.sign, tile.top]);
  expect(tile.first.visible).toBe(true);
});
