/*
 * Checks the layouts through real groups: a test builds boxes, validates the group at once and
 * compares the resulting places and sizes with numbers worked out by hand. Places are listed as x,
 * y, width and height. Several tests then change a property and validate again, to see that the
 * change alone brings about a new layout.
 */
import { expect, test } from 'vitest';
import { Group, HorizontalLayout, Image, Label, type Layout, TileLayout, VerticalLayout } from '../..';

type Props = Partial<Image>;

const box = (width: number, height: number, props: Props = {}): Image =>
  Object.assign(new Image(), { width, height, ...props });

/**
 * Properties and layout are set before the children are added, and one validateNow() at the end
 * lays everything out. With undefined, the group keeps the layout it starts with.
 */
function laidOut(layout: Layout | undefined, children: Image[], props: Partial<Group> = {}): Group {
  const group = Object.assign(new Group(), props);
  if (layout) group.layout = layout;
  for (const child of children) group.addChild(child);
  group.validateNow();
  return group;
}

const places = (group: Group) => group.children.map((c) => [c.x, c.y, c.width, c.height]);
const set = <T extends Layout>(layout: T, props: Partial<T>): T => Object.assign(layout, props);

test('constraints set position and size for any anchor and scale', () => {
  // The group is 400 by 300. Centring with an offset of 30 gives (400 - 100) / 2 + 30 = 180. At
  // scale 0.5 a box between both edges needs a width of 800 to cover 400. A mirrored box at left 0
  // has its x at 100, and an anchor offset of 50 moves the x of a centred box from 150 to 200.
  const cases: [Props, number[]][] = [
    [{ left: 10, top: 5 }, [10, 5, 100, 50]],
    [{ right: 10, bottom: 5 }, [290, 245, 100, 50]],
    [{ left: 10, right: 20, top: 0, bottom: 0 }, [10, 0, 370, 300]],
    [{ horizontalCenter: 30, verticalCenter: -10 }, [180, 115, 100, 50]],
    [{ percentWidth: 50, percentHeight: 10, right: 0 }, [200, 0, 200, 30]],
    [{ x: 7, y: 8 }, [7, 8, 100, 50]],
    [{ left: 0, top: 0, scaleX: 0.5 }, [0, 0, 100, 50]],
    [{ right: 0, scaleX: 0.5 }, [350, 0, 100, 50]],
    [{ left: 0, right: 0, scaleX: 0.5 }, [0, 0, 800, 50]],
    [{ left: 0, scaleX: -1 }, [100, 0, 100, 50]],
    [{ horizontalCenter: 0, anchorOffsetX: 50 }, [200, 0, 100, 50]],
    [{ left: 0, right: 0, maxWidth: 120 }, [0, 0, 120, 50]],
  ];
  const elements = cases.map(([props]) => box(100, 50, props));
  const group = laidOut(undefined, elements, { width: 400, height: 300 });
  expect(places(group)).toEqual(cases.map(([, place]) => place));
  // A second pass with the same size must not move anything, so the result cannot depend on where
  // the first pass left the children.
  group.layout!.updateDisplayList(400, 300);
  expect(places(group)).toEqual(cases.map(([, place]) => place));
});

test('a group has the size of its content, without elements excluded from the layout', () => {
  const hidden = box(900, 900, { includeInLayout: false });
  const invisible = box(20, 300, { visible: false });
  // The width is 100 plus the right margin of 10. The height comes from the invisible box, which
  // still takes up space, while the excluded one does not.
  expect(laidOut(undefined, [box(100, 50, { right: 10, top: 5 }), hidden, invisible])).toMatchObject({
    width: 110,
    height: 300,
  });
});

test('a group is as wide as an element that was made narrower than its usual minimum', () => {
  const group = laidOut(new HorizontalLayout(), [box(90, 50, { minWidth: 120 }), box(90, 50, { minWidth: 120 })]);
  // 90 + 6 + 90 = 186 with the default gap: the minimum of 120 does not apply to an explicit
  // width.
  expect([group.width, places(group)]).toEqual([
    186,
    [
      [0, 0, 90, 50],
      [96, 0, 90, 50],
    ],
  ]);
});

test('rows and columns share the free space, align their elements, and close the gaps of excluded ones', () => {
  const row = laidOut(
    set(new HorizontalLayout(), { gap: 10, paddingLeft: 5, verticalAlign: 'middle' }),
    [box(50, 20), box(1, 40, { percentWidth: 100 }), box(30, 40, { includeInLayout: false }), box(25, 10)],
    { width: 200, height: 60 },
  );
  // After padding and two gaps, 175 remain; the fixed boxes take 75 and the box with 100 % gets
  // the other 100. The excluded box keeps its place and causes no third gap.
  expect(places(row)).toEqual([
    [5, 20, 50, 20],
    [65, 10, 100, 40],
    [0, 0, 30, 40],
    [175, 25, 25, 10],
  ]);
  const column = laidOut(set(new VerticalLayout(), { gap: 4, horizontalAlign: 'justify', verticalAlign: 'bottom' }), [
    box(50, 20),
    box(80, 30),
  ]);
  expect([column.width, column.height]).toEqual([80, 54]);
  column.height = 100;
  column.validateNow();
  // The content is 20 + 4 + 30 = 54 high, so bottom alignment puts the 46 that are left before the
  // first box.
  expect(places(column)).toEqual([
    [0, 46, 80, 20],
    [0, 70, 80, 30],
  ]);
  // Setting the gap has to invalidate the group by itself. The free space falls to 40, so the
  // first box moves and the last one stays at the bottom.
  (column.layout as VerticalLayout).gap = 10;
  column.validateNow();
  expect(column.children[1].y).toBe(70);
  expect(column.children[0].y).toBe(40);
});

test('tiles fill rows or columns, wrap at the width, and report their numbers', () => {
  const tiles = (count: number) => Array.from({ length: count }, () => box(50, 40));
  const wrapped = laidOut(set(new TileLayout(), { gap: 10 }), tiles(5), { width: 170 });
  expect(wrapped.children.map((c) => [c.x, c.y])).toEqual([
    [0, 0],
    [60, 0],
    [120, 0],
    [0, 50],
    [60, 50],
  ]);
  expect(wrapped.layout).toMatchObject({ columnCount: 3, rowCount: 2, columnWidth: 50, rowHeight: 40 });
  expect(wrapped.height).toBe(90);

  const columns = laidOut(set(new TileLayout(), { gap: 0, orientation: 'columns', requestedRowCount: 2 }), tiles(3));
  expect(columns.children.map((c) => [c.x, c.y])).toEqual([
    [0, 0],
    [0, 40],
    [50, 0],
  ]);
  const centred = laidOut(
    set(new TileLayout(), { gap: 0, requestedColumnCount: 5, horizontalAlign: 'center' }),
    tiles(2),
    { width: 300 },
  );
  expect(centred.children.map((c) => c.x)).toEqual([100, 150]);
  const unequal = (horizontalAlign: 'left' | 'justify') =>
    laidOut(set(new TileLayout(), { gap: 0, requestedColumnCount: 1, horizontalAlign }), [box(20, 10), box(50, 10)]);
  expect(unequal('left').children[0]).toMatchObject({ x: 15, width: 20 });
  expect(unequal('justify').children[0]).toMatchObject({ x: 0, width: 50 });
});

test('a tile group whose width comes from its parent is as high as its rows', () => {
  const inner = Object.assign(new Group(), { left: 0, right: 0, layout: set(new TileLayout(), { gap: 0 }) });
  for (let i = 0; i < 6; i++) inner.addChild(box(50, 40));
  const outer = Object.assign(new Group(), { width: 100 });
  outer.addChild(inner);
  // Six tiles without a known width would form three columns and two rows, 80 high. The 100 from
  // the parent allow two columns, so the height has to be measured again as three rows of 40.
  outer.validateNow();
  expect([inner.height, outer.height]).toEqual([120, 120]);
});

test('elements keep their positions without a layout, also after one is removed', () => {
  const group = laidOut(set(new TileLayout(), { gap: 0, requestedColumnCount: 2 }), [box(50, 40), box(50, 40)]);
  // The second box keeps the 50 it got from the tiles, and the new x of the first one is not
  // overwritten.
  group.layout = null;
  group.children[0].x = 5;
  group.validateNow();
  expect(group.children.map((c) => c.x)).toEqual([5, 50]);
});

test('a group around a label between two edges grows and shrinks with its text', () => {
  const label = Object.assign(new Label('6'), { left: 8, right: 8, size: 20 });
  const badge = new Group();
  badge.addChild(label);
  const widths = ['6', '60', '600', '6'].map((text) => {
    label.text = text;
    badge.validateNow();
    // The difference is the two margins of 8. A single line shows that the label is not wrapped at
    // the width it had for the previous text.
    return [label.numLines, badge.width - label.width];
  });
  expect(widths).toEqual([
    [1, 16],
    [1, 16],
    [1, 16],
    [1, 16],
  ]);
  label.size = 30;
  badge.validateNow();
  expect([label.numLines, badge.width]).toEqual([1, label.measuredWidth + 16]);
});
