/*
 * Checks the display tree against a real stage: coordinates, bounds, notifications, child order,
 * texture use and movie playback. Each test gets a new stage and passes time by hand with
 * `frame.advance`, in milliseconds. `show` is not called, so there is no renderer, and a draw step
 * discards the recorded changes instead of rendering them. Callbacks write into one shared log,
 * which a test reads and empties to check the order of events.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  Bitmap,
  BitmapData,
  Container,
  Event,
  frame,
  MovieClip,
  MovieSet,
  makeCanvas,
  Rectangle,
  Shape,
  Stage,
  Texture,
  textureUse,
} from '..';

let stage: Stage;
const log: string[] = [];
/**
 * Empties the log while reading it, so an expectation sees only the entries since the previous
 * call.
 */
const said = () => log.splice(0).join(', ');

// The constructor registers the layout and draw steps with the shared `frame`. A stage that is not
// destroyed would keep running in the following tests.
beforeEach(() => {
  stage = new Stage();
});
afterEach(() => {
  stage.destroy();
  log.length = 0;
  // The watcher is shared by the whole module and would otherwise also count the textures of later
  // tests.
  textureUse.watcher = undefined;
});

/**
 * Makes new pixels on each call, so disposing one texture leaves the others usable.
 */
const texture = (width = 100, height = 50) => new Texture(new BitmapData(makeCanvas(width, height)));
/**
 * Rotations leave tiny floating-point errors, so coordinates are compared to three decimals.
 */
const round = ({ x, y }: { x: number; y: number }) => [Math.round(x * 1000) / 1000, Math.round(y * 1000) / 1000];

test('coordinates are converted through anchors, scales, rotations and scrolled views', () => {
  const outer = stage.addChild(Object.assign(new Container(), { x: 100, y: 100, rotation: 90, scaleX: 2 }));
  const inner = outer.addChild(Object.assign(new Container(), { x: 10, rotation: 90, scaleY: -1 }));
  const picture = inner.addChild(Object.assign(new Bitmap(texture()), { x: 5, y: 7 }));
  // The point is (6, 7) in `inner`. Mirroring, turning and moving it gives (17, 6) in `outer`;
  // doubling x gives (34, 6), turning gives (-6, 34), and adding 100 to both gives (94, 134).
  expect(round(picture.localToGlobal(1, 0))).toEqual([94, 134]);
  expect(round(picture.localToGlobal(0, 1))).toEqual([95, 136]);
  // PixiJS draws the point at the same position.
  expect(round(picture.node.toGlobal({ x: 0, y: 1 }))).toEqual([95, 136]);
  for (const object of [outer, inner, picture]) {
    const there = object.localToGlobal(12, 34);
    expect(round(object.globalToLocal(there.x, there.y))).toEqual([12, 34]);
  }
});

test('the bounds of an object start at its anchor and mirror with its scale', () => {
  const picture = stage.addChild(new Bitmap(texture()));
  Object.assign(picture, { x: 200, y: 100, width: 80, anchorOffsetX: 20, anchorOffsetY: 10, scaleX: 2, scaleY: 0.5 });
  // The anchor offset is scaled too: the left edge is 200 - 20 * 2 = 160 and the top edge 100 - 10
  // * 0.5 = 95.
  expect(picture.getBounds()).toEqual(new Rectangle(160, 95, 160, 25));
  picture.scaleX = -2;
  // Mirrored around the anchor at 200, the box reaches 20 * 2 to the right and 60 * 2 to the left,
  // so it spans 80 to 240.
  expect(picture.getBounds()).toEqual(new Rectangle(80, 95, 160, 25));
  const { minX, minY, maxX, maxY } = picture.node.getBounds();
  expect([minX, minY, maxX, maxY].map(Math.round)).toEqual([80, 95, 240, 120]);
});

test('the local coordinates of a scrolled container are those of its children', () => {
  const list = stage.addChild(Object.assign(new Container(), { x: 50, y: 50 }));
  const cell = list.addChild(Object.assign(new Bitmap(texture()), { x: 10, y: 300 }));
  list.scrollRect = new Rectangle(0, 280, 200, 100);
  // The scroll offset is subtracted: y is 50 + 300 - 280 = 70.
  expect(round(list.localToGlobal(cell.x, cell.y))).toEqual([60, 70]);
  expect(round(cell.localToGlobal(0, 0))).toEqual([60, 70]);
  expect(cell.getBounds(stage)).toEqual(new Rectangle(60, 70, 100, 50));
  expect(list.getBounds()).toEqual(new Rectangle(50, 50, 200, 100));
  list.scrollRect = null;
  expect(round(cell.localToGlobal(0, 0))).toEqual([60, 350]);
});

/** Records its events and runs a test callback at chosen steps. */
class Told extends Container {
  constructor(
    name: string,
    readonly also: Record<string, () => void> = {},
  ) {
    super();
    this.name = name;
    this.addEventListener(Event.ADDED_TO_STAGE, () => this.say('added'));
    this.addEventListener(Event.REMOVED_FROM_STAGE, () => this.say('removed'));
  }
  say(what: string): void {
    // The suffix shows whether `stage` is already gone during a notification. The expected texts
    // lack it, so `stage` must stay readable until the removal events are over.
    log.push(`${this.name} ${what}${this.stage ? '' : ' without a stage'}`);
    // Looked up at the time of the call, so a test can replace a callback later. It runs inside
    // the notification, after the entry was logged.
    this.also[what]?.();
  }
  override onEnter(): void {
    this.say('enters');
  }
  override onExit(): void {
    this.say('exits');
  }
}

test('parents are notified of the stage before their children, when all of them are attached', () => {
  // `child` is declared below, which works because the callback first runs when the parent enters
  // the stage.
  const parent = new Told('parent', { enters: () => log.push(`child is ${child.stage ? 'there' : 'missing'}`) });
  const child = parent.addChild(new Told('child'));
  expect(said()).toBe('');
  stage.addChild(parent);
  expect(said()).toBe('parent enters, child is there, parent added, child enters, child added');
  parent.removeFromParent();
  expect(said()).toBe('parent exits, parent removed, child exits, child removed');
  expect([parent.stage, child.stage, child.visibleInHierarchy]).toEqual([null, null, undefined]);
});

test('objects can be added and removed during notifications', () => {
  const child: Told = new Told('child');
  const late = new Told('late');
  const parent = new Told('parent', {
    enters: () => parent.removeChild(child),
    added: () => parent.addChild(late),
    removed: () => other.addChild(parent),
  });
  const other = stage.addChild(new Container());
  parent.addChild(child);
  stage.addChild(parent);
  // The child was removed before its turn, so it gets no notification at all, while the late one
  // is notified once.
  expect(said()).toBe('parent enters, parent added, late enters, late added');
  // Without this, entering the stage again would repeat the changes to the children.
  parent.also.enters = () => {};
  parent.also.added = () => {};
  stage.removeChild(parent);
  // The parent moves elsewhere while it is notified, before its child is.
  expect(said()).toBe('parent exits, parent removed, parent enters, parent added');
  // `late` is back on the stage before its turn comes, so it hears of neither the removal nor the
  // return.
  expect([parent.parent, parent.stage, late.stage]).toEqual([other, stage, stage]);
});

test.each(['drawnApart', 'cacheAsBitmap'])(
  'changes to a container after its removal do not affect the drawn scene: %s',
  (kind) => {
    const report = vi.spyOn(console, 'error').mockImplementation(() => {});
    const list = stage.addChild(Object.assign(new Container(), { [kind]: true }));
    const cell = list.addChild(new Bitmap(texture()));
    frame.advance(16);
    list.removeFromParent();
    // PixiJS reuses the data of render groups, so this container may receive that of the removed
    // one. A link left in the old cell would then disturb the new scene.
    stage.addChild(Object.assign(new Container(), { [kind]: true }));
    frame.advance(16);
    cell.x = 5;
    cell.destroy();
    frame.advance(16);
    expect(report).not.toHaveBeenCalled();
    report.mockRestore();
  },
);

test('an object is visible only if all its ancestors are, and is notified of changes', () => {
  const parent = new Container();
  const child = parent.addChild(new Container());
  child.onVisibleInHierarchyChanged = () => log.push(String(child.visibleInHierarchy));
  parent.visible = false;
  stage.addChild(parent);
  expect(said()).toBe('false');
  parent.visible = true;
  child.visible = false;
  parent.visible = false;
  parent.visible = true;
  // Hiding the child itself is the last change it hears of. Toggling the parent afterwards leaves
  // it hidden, so nothing is logged.
  expect(said()).toBe('true, false');
});

test('children have the same order as their drawn nodes', () => {
  const parent = stage.addChild(new Container());
  const add = (name: string, at = 99) => parent.addChildAt(Object.assign(new Shape(), { name }), at);
  const order = () => {
    expect(parent.children.map((child) => child.node)).toEqual(parent.node.children);
    return parent.children.map((child) => child.name).join('');
  };
  for (const name of 'abc') add(name);
  add('d', 1);
  expect(order()).toBe('adbc');
  parent.addChild(parent.children[0]);
  expect(order()).toBe('dbca');
  parent.swapChildren(parent.children[0], parent.children[3]);
  expect(order()).toBe('abcd');
  parent.children[0].zIndex = 5;
  parent.children[2].zIndex = -5;
  // A new `zIndex` alone moves nothing; the order changes with `sortChildren`, where b and d with
  // equal values keep their order.
  expect(order()).toBe('abcd');
  parent.sortChildren();
  expect(order()).toBe('cbda');
  const box = stage.addChild(new Container());
  parent.addChild(box);
  // A container cannot be put into its own descendant, and the failed attempt must leave the order
  // intact.
  expect(() => box.addChild(parent)).toThrow();
  // The box has no name and adds nothing to the text, but its node is still compared.
  expect(order()).toBe('cbda');
});

test('textures count their uses, and lost ones are requested again', () => {
  const uses = new Map<Texture, number>();
  const count = (by: number) => (used: Texture) => uses.set(used, (uses.get(used) ?? 0) + by);
  const asked: unknown[] = [];
  textureUse.watcher = { shown: count(1), hidden: count(-1), restore: (picture) => asked.push(picture) };
  const [one, two, lost] = [texture(), texture(), texture()];
  const group = new Container();
  const a = group.addChild(new Bitmap(one));
  const b = group.addChild(new Bitmap(one));
  stage.addChild(group);
  expect(uses.get(one)).toBe(2);
  a.texture = two;
  // Setting the same texture again must not count twice.
  a.texture = two;
  expect([uses.get(one), uses.get(two)]).toEqual([1, 1]);
  lost.dispose();
  b.texture = lost;
  // A released texture is requested for the picture that shows it, instead of being counted as
  // shown.
  expect(asked).toEqual([b]);
  b.removeFromParent();
  // Off the stage, a new texture is not counted, so removing the group only has to take back the
  // use by `a`.
  b.texture = two;
  stage.removeChild(group);
  expect([uses.get(one), uses.get(two)]).toEqual([0, 0]);
});

test('a movie plays its frames in real time for a number of loops', () => {
  const place = { x: 0, y: 0, w: 10, h: 10 };
  const movies = new MovieSet(
    { pictures: { a: place, b: place, c: place }, movies: { run: { frameRate: 10, frames: ['a', 'a', 'b', 'c'] } } },
    texture(),
  );
  const clip = new MovieClip();
  clip.addEventListener(Event.COMPLETE, () => log.push('complete'));
  clip.movie = movies.getMovie('run');
  clip.play(2);
  frame.advance(1000);
  // Off the stage the movie stands still, although a second is ten frames at this rate.
  expect(clip.currentFrame).toBe(1);
  stage.addChild(clip);
  const seen = Array.from({ length: 9 }, () => {
    frame.advance(100);
    return clip.currentFrame;
  });
  // Frames count from 1 and last 100 ms each. After the second loop the clip stays on the last
  // one.
  expect(seen).toEqual([2, 3, 4, 1, 2, 3, 4, 4, 4]);
  expect([said(), clip.isPlaying]).toEqual(['complete', false]);
  clip.gotoAndPlay(3, -1);
  // That is 600 frames or 150 loops; with -1 the movie neither stops nor reports completion.
  frame.advance(60_000);
  expect([clip.isPlaying, said()]).toEqual([true, '']);
  expect(movies.getMovie('walk')).toBeUndefined();
});
