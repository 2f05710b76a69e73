/*
 * Checks the skin compiler first on small skins written in the tests, then on the real skins of
 * the game. The `compile` helper sends text through `parseSkins` and `SkinCompiler` with one
 * shared list of faults, so a test sees errors of both steps together. The real skins are compiled
 * once, while the file loads, and the last three tests read that one result. The first of those
 * also fills the global theme and registry and replaces `Image.getAsset`, which stays replaced
 * afterwards.
 */
import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test, vi } from 'vitest';
import { skinColors, skinStyles } from '../../content/theme/skin-styles';
import { registry } from '../../src/core/modules/registry';
import { Component, Image, theme } from '../../src/engine';
import * as features from '../../src/features';
import { root } from '../files';
import { Classes } from './classes';
import { SkinCompiler, type StyleSheet } from './compile';
import { compileSkins } from './index';
import { parseSkins } from './parse';

const classes = new Classes();
// Done once at load, because `compile` and the test of class properties share this instance.
classes.refresh();

/**
 * A small sheet of its own keeps the expected values independent of the real styles. The colours
 * passed to the compiler are the real ones, though, so "jade" must stay 0x3e8e7e.
 */
const fewStyles = {
  Label: { title: { size: 32, bold: true }, soft: { textColor: 7 } },
  Button: { primary: { skinName: 'PrimaryButtonSkin' } },
};

function compile(text: string, styles: StyleSheet = fewStyles) {
  const faults: string[] = [];
  // Each skin gets its own compiler. After a syntax error `parseSkins` returns an empty list, so
  // nothing is compiled and the syntax error is the only fault.
  const skins = parseSkins('x.skin.xml', text, faults).map((element) =>
    new SkinCompiler('x.skin.xml', classes, styles, skinColors, faults).compile(element),
  );
  return { faults, skins };
}

test('a skin is compiled to typed values, styles and states', () => {
  const { faults, skins } = compile(`
    <Skin name="PetViewSkin" width="720" height="400" states="normal, get" height.get="300">
      <layout><VerticalLayout gap="8" horizontalAlign="center"/></layout>
      <Label id="title" style="title soft" text="12" textColor="jade" style.get="soft" stroke.get="2"/>
      <Image source="frame_png" scale9Grid="10,10,20,20" includeIn="get"/>
      <Scroller bounces="false" height="50%"><List itemRenderer="ItemRenderer"/></Scroller>
      <ToggleButton id="go" style="primary" label="去" excludeFrom="get"/>
    </Skin>`);
  expect(faults).toEqual([]);
  const [{ name, data, parts, pictures, needs }] = skins;
  expect({ name, parts, pictures, needs }).toEqual({
    name: 'PetViewSkin',
    parts: { title: { type: 'Label' }, go: { type: 'ToggleButton', skin: 'PrimaryButtonSkin' } },
    pictures: ['frame_png'],
    needs: [{ name: 'PrimaryButtonSkin', line: 7 }],
  });
  // `includeIn="get"` hides the Image by default and shows it in that state. `excludeFrom="get"`
  // on the button gives the same two sets the other way round.
  const hidden = { visible: false, includeInLayout: false };
  const shown = { visible: true, includeInLayout: true };
  // Attributes win over styles: "soft" would give textColor 7, but the attribute makes it jade. In
  // the state "get" the style is named again, so 7 returns. `text="12"` stays a string while
  // `width="720"` becomes a number.
  expect(data).toEqual({
    states: ['normal', 'get'],
    props: { skinWidth: 720, skinHeight: 400 },
    inStates: { get: { skinHeight: 300 } },
    layout: { type: 'VerticalLayout', props: { gap: 8, horizontalAlign: 'center' } },
    children: [
      {
        type: 'Label',
        id: 'title',
        props: { size: 32, bold: true, textColor: 0x3e8e7e, text: '12' },
        inStates: { get: { textColor: 7, stroke: 2 } },
      },
      {
        type: 'Image',
        props: { ...hidden, source: 'frame_png', scale9Grid: [10, 10, 20, 20] },
        inStates: { get: shown },
      },
      {
        type: 'Scroller',
        props: { bounces: false, percentHeight: 50 },
        children: [{ type: 'List', props: { itemRenderer: 'ItemRenderer' } }],
      },
      {
        type: 'ToggleButton',
        id: 'go',
        props: { ...shown, skinName: 'PrimaryButtonSkin', label: '去' },
        inStates: { get: hidden },
      },
    ],
  });
});

test('the example in the documentation compiles without errors', () => {
  // Takes the first xml block only, and it must not contain a backtick. Without a match the
  // destructuring throws and the test fails.
  const [, example] = /```xml\n([^`]+)```/.exec(readFileSync(join(root, 'docs/skins.md'), 'utf8'))!;
  const { faults, skins } = compile(example.replaceAll('GiftCell"', 'ItemRenderer"'), skinStyles);
  expect([faults, skins.length]).toEqual([[], 2]);
});

test('all errors of a file are reported together with their lines', () => {
  const { faults } = compile(`<Skin name="ASkin" states="up">
    <Label text="a" colour="red"/>
    <Label size="big" bold="yes" textAlign="middle"
      textColor="mud" style="tittle"/>
    <Image id="a"/><Image id="a" source.down="b"/>
    <Image id="width"/>
    <Label><Image/></Label>
    <Group><layout><RoundLayout/></layout></Group>
    <Button labelDisplay="x"/>
    <List itemRenderer="Nothing"/>
  </Skin>`);
  // The order counts too: the unknown style comes before the faults of the attributes written
  // ahead of it.
  expect(faults.map((fault) => fault.replace('x.skin.xml:', ''))).toEqual([
    '2: a Label has no "colour" that a skin can set',
    '3: there is no style "tittle" for a Label',
    '3: "size" is a number, not "big"',
    '3: "bold" is true or false, not "yes"',
    '3: "textAlign" is one of left, center, right, not "middle"',
    '3: there is no colour "mud"',
    '5: the skin has no state "down"',
    '5: two parts are called "a"',
    '6: a Component has another "width" already',
    '7: a Label has no room for other elements',
    '8: there is no layout "RoundLayout"',
    '9: a Button has no "labelDisplay" that a skin can set',
    '10: there is no component "Nothing"',
  ]);
  expect(compile('<Skin name="A">\n<Group>\n</Skin>').faults).toEqual(['x.skin.xml:3: unexpected close tag.']);
});

test('properties of a class are read from its source, including inherited ones from other files', () => {
  expect(classes.kindOf('ReverseScreenAdapterLayer', 'adapterTop')).toBe('boolean');
  expect(classes.kindOf('ReverseScreenAdapterLayer', 'left')).toBe('number');
  expect(classes.kindOf('ReverseScreenAdapterLayer', 'reverse')).toBeUndefined();
  expect(classes.fileOf('StringUtils', 'DisplayObject')).toBeUndefined();
  // The list starts with the class itself and goes up through its bases.
  expect(classes.namesOf('BaseEuiView').slice(0, 3)).toEqual(['BaseEuiView', 'BaseView', 'Component']);
});

const { all, faults } = compileSkins();

test('all skins compile without errors, and their classes exist', () => {
  expect(faults).toEqual([]);
  theme.add(all);
  registry.add(features);
  // No picture is fetched while the parts are made.
  Image.getAsset = () => {};
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  for (const skinName of Object.keys(all)) Object.assign(new Component(), { skinName }).makeParts();
  // Skeletons and texts are not loaded in this test.
  const said = warn.mock.calls.flat().filter((text) => !/^(spine |找不到语言包id )/.test(String(text)));
  expect(said).toEqual([]);
  warn.mockRestore();
});

test('invisible covers that close a bubble or menu also take touches beside the notch', () => {
  const short = Object.entries(all).filter(([, { props, children }]) => {
    // Only the first child is examined, the one behind all others. The defaults let skins without
    // children pass.
    const { type, props: cover = {}, children: parts } = children?.[0] ?? {};
    const isInvisible = type === 'Rect' ? cover.fillAlpha === 0 : type === 'Group' && !parts;
    return props?.skinHeight === 1280 && isInvisible && cover.touchEnabled && cover.top === 0;
  });
  expect(short.map(([name]) => name)).toEqual([]);
});

test('no button lies in a layer that reaches under the notch', () => {
  type Part = (typeof all)[string]['children'] extends readonly (infer One)[] | undefined ? One : never;
  // Lists a part and everything nested in it, at any depth.
  const below = (part: Part): Part[] => [part, ...((part.children ?? []) as Part[]).flatMap(below)];
  // `below` runs twice: first to find layers at any depth, then to collect what is inside them.
  // `endsWith` also catches types such as ToggleButton.
  const hidden = Object.entries(all).filter(([, { children = [] }]) =>
    children
      .flatMap(below)
      .filter(({ type }) => type === 'ScreenAdapterLayer')
      .flatMap(below)
      .some(({ type }) => type?.endsWith('Button')),
  );
  expect(hidden.map(([name]) => name)).toEqual([]);
});
