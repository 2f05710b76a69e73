// Time to create windows, lists and layouts: node --import @oxc-node/core/register bench/ui.ts
import '../src/engine/headless';
import type { DisplayObject, SkinData } from '../src/engine';

const engine = await import('../src/engine');
const { ArrayCollection, Component, Group, HorizontalLayout, Image, ItemRenderer, Label } = engine;
const { frame, List, Scroller, Stage, theme, TileLayout } = engine;

const CELLS = 60;
/**
 * These property objects serve both the skins and the nodes made by hand, so that the two windows
 * have the same layout and their times can be compared.
 */
const edges = { left: 0, right: 0, top: 0, bottom: 0 };
const icon = { horizontalCenter: 0, verticalCenter: -10, width: 80, height: 80 };
const mark = { width: 20, height: 20 };
const name = { size: 22, textColor: 0x333333, horizontalCenter: 0, bottom: 30, text: '名字' };
const count = { size: 20, textColor: 0x333333, right: 6, bottom: 6, text: '12' };
const content = { left: 20, right: 20, top: 100, bottom: 20 };

/**
 * A window holds 60 cells, and each cell has a nested group with a layout of its own. The state
 * `get` hides the second mark.
 */
const skins: Record<string, SkinData> = {
  CellSkin: {
    states: ['normal', 'get'],
    props: { skinWidth: 160, skinHeight: 200 },
    children: [
      { type: 'Image', id: 'frame', props: edges },
      { type: 'Image', id: 'icon', props: icon },
      {
        type: 'Group',
        id: 'marks',
        props: { right: 4, top: 4 },
        layout: { type: 'HorizontalLayout', props: { gap: 4 } },
        children: [
          { type: 'Image', props: mark },
          { type: 'Image', props: mark, inStates: { get: { visible: false } } },
        ],
      },
      { type: 'Label', id: 'nameLabel', props: name },
      { type: 'Label', id: 'countLabel', props: count },
    ],
  },
  WindowSkin: {
    props: { skinWidth: 720, skinHeight: 1280 },
    children: [
      { type: 'Image', props: edges },
      {
        type: 'Group',
        id: 'cells',
        props: content,
        layout: { type: 'TileLayout', props: { gap: 4 } },
        children: Array.from({ length: CELLS }, () => ({ type: 'Cell' })),
      },
    ],
  },
};
/**
 * The classes are empty, because everything they show comes from the skins.
 */
class Cell extends ItemRenderer {}
class Window extends Component {}
const classes: Record<string, new () => DisplayObject> = { Cell, Window };
// The theme needs both directions: from the type in a skin, such as `Cell`, to its class, and from
// an object back to that name. Objects of other classes have no name here.
theme.classes = (type) => classes[type];
theme.nameOf = (object) => Object.keys(classes).find((type) => classes[type] === object.constructor);
theme.add(skins);

/** The nodes of the skins, created directly in code. */
function direct(): DisplayObject {
  // Has to be changed together with the skins above. If one of them had more nodes, the comparison
  // at the end would mean nothing.
  const window = Object.assign(new Group(), { width: 720, height: 1280 });
  window.addChild(Object.assign(new Image(), edges));
  const cells = Object.assign(new Group(), content);
  cells.layout = Object.assign(new TileLayout(), { gap: 4 });
  for (let i = 0; i < CELLS; i++) {
    const cell = Object.assign(new Group(), { width: 160, height: 200 });
    cell.addChild(Object.assign(new Image(), edges));
    cell.addChild(Object.assign(new Image(), icon));
    const marks = Object.assign(new Group(), { right: 4, top: 4 });
    marks.layout = Object.assign(new HorizontalLayout(), { gap: 4 });
    marks.addChild(Object.assign(new Image(), mark));
    marks.addChild(Object.assign(new Image(), mark));
    cell.addChild(marks);
    cell.addChild(Object.assign(new Label(), name));
    cell.addChild(Object.assign(new Label(), count));
    cells.addChild(cell);
  }
  window.addChild(cells);
  return window;
}

const stage = new Stage();

/** Median time of a run in ms. */
function median(runs: number, run: () => void): number {
  const times = Array.from({ length: runs }, () => {
    const start = performance.now();
    run();
    const time = performance.now() - start;
    // The frame runs after the time has been taken, so work left over from one run is neither
    // counted nor carried into the next.
    frame.advance(16);
    return time;
  });
  return times.sort((a, b) => a - b)[runs >> 1];
}

/**
 * Returns the function to be measured: it creates the window, lays it out at once and removes it,
 * so the stage is as empty for the next run as it was before.
 */
const show = (make: () => DisplayObject) => () => {
  const window = stage.addChild(make());
  stage.validateNow();
  window.removeFromParent();
};

// Warms up both ways before either is measured. Otherwise the first one would also pay for
// compiling the code they share.
for (const make of [direct, () => new Window()]) median(100, show(make));
const byHand = median(200, show(direct));
const skinned = median(
  200,
  show(() => new Window()),
);
console.log(`Window of ${CELLS} cells: ${skinned.toFixed(2)} ms from skins, ${byHand.toFixed(2)} ms by hand`);

const list = new List();
list.itemRenderer = Cell;
list.dataProvider = new ArrayCollection(Array.from({ length: 10_000 }, (_, i) => i));
const scroller = Object.assign(new Scroller(), { width: 720, height: 1000, viewport: list });
stage.addChild(scroller);
// Only the first layout shows the cost of opening the list, so there is a single run. The scroller
// was added before, outside the measured time.
console.log(`List of 10,000 rows: shown in ${median(1, () => stage.validateNow()).toFixed(2)} ms`);
const moving = median(1000, () => {
  // Each run scrolls on by 30, so the list has to work with a new position every time, instead of
  // finding nothing to do.
  list.scrollV += 30;
  stage.validateNow();
});
console.log(`  a frame of scrolling takes ${moving.toFixed(3)} ms`);
scroller.removeFromParent();

const open = stage.addChild(new Window());
stage.validateNow();
/**
 * The second child is the group of cells; the first is the background. Moving its top edge by 1 in
 * each run forces a new layout, as a tween would.
 */
const moved = open.children[1];
const tweened = median(1000, () => {
  moved.top += 1;
  stage.validateNow();
});
console.log(`A tweened constraint in an open window: ${tweened.toFixed(3)} ms a frame`);

// Comparing two times from the same process makes the limit independent of the speed of the
// machine. At 2 ms by hand, skins may take up to 6 ms.
if (skinned > 3 * byHand) {
  console.error('Skins cost more than three times the nodes that they make');
  process.exit(1);
}
process.exit(0);
