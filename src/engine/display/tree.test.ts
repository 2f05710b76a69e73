/*
 * Plays random sequences of changes on a small display tree and then checks that the engine and
 * PixiJS agree on where each bitmap is. Every step picks an action, one of eight objects and one
 * of the four containers among them. An error logged on the way also fails the run.
 */
import fc from 'fast-check';
import { expect, test, vi } from 'vitest';
import { Bitmap, BitmapData, Container, type DisplayObject, frame, makeCanvas, Rectangle, Stage, Texture } from '..';

const plain = new Texture(new BitmapData(makeCanvas(40, 30)));
const sliced = Object.assign(new Texture(new BitmapData(makeCanvas(40, 30))), { scale9Grid: [10, 10, 10, 10] });

/** Random actions on an object or container. */
const steps: Record<string, (one: DisplayObject, box: Container) => unknown> = {
  // Skips a container that contains the box, since adding it there would close a loop in the tree.
  enter: (one, box) => (one instanceof Container && one.contains(box)) || box.addChildAt(one, 1),
  leave: (one) => one.removeFromParent(),
  // Index 9 is deliberately past the end for the eight objects in play.
  lift: (one) => one.parent?.setChildIndex(one, 9),
  turn: (one) => Object.assign(one, { x: one.x + 7, rotation: one.rotation + 40, scaleX: -one.scaleX }),
  hide: (one) => Object.assign(one, { visible: !one.visible }),
  keep: (one) => Object.assign(one, { cacheAsBitmap: !one.cacheAsBitmap }),
  dress: (one) => one instanceof Bitmap && Object.assign(one, { texture: one.texture === plain ? sliced : plain }),
  // `turn` moves x by 7, so the remainder goes 0, 1, 2, 0 and the order really changes.
  sort: (one, box) => Object.assign(one, { zIndex: one.x % 3 }) && box.sortChildren(),
  scroll: (one, box) => Object.assign(box, { scrollRect: box.scrollRect ? null : new Rectangle(one.x, 5, 50, 50) }),
  part: (_, box) => Object.assign(box, { drawnApart: !box.drawnApart }),
  cull: (_, box) => Object.assign(box, { culling: !box.culling }),
  cover: (_, box) => Object.assign(box, { covered: !box.covered }),
  draw: () => frame.advance(16),
};

test('after any sequence of changes, objects can be drawn at their correct positions', () => {
  const report = vi.spyOn(console, 'error').mockImplementation(() => {});
  // `destroy` is not in `steps` because it must also replace the object in the list.
  const step = fc.tuple(fc.constantFrom('destroy', ...Object.keys(steps)), fc.nat(7), fc.nat(3));
  const play = (course: [name: string, one: number, box: number][], stage: Stage) => {
    // The containers must come first, because `box` is a number from 0 to 3 and is cast to
    // `Container`.
    const make = (i: number) => stage.addChild(i < 4 ? new Container() : new Bitmap(plain));
    const objects = Array.from({ length: 8 }, (_, i) => make(i));
    for (const [name, one, box] of course)
      if (name !== 'destroy') steps[name](objects[one], objects[box] as Container);
      else if (one > 3) {
        // Only bitmaps are destroyed. A new one takes the same place, so that later steps never
        // use a destroyed object.
        objects[one].destroy();
        objects[one] = make(one);
      }
    for (const box of objects.slice(0, 4)) Object.assign(box, { covered: false });
    frame.advance(16);
    expect(report).not.toHaveBeenCalled();
    for (const one of objects.slice(4)) {
      // Bitmaps that are off the stage or show the sliced texture are not compared.
      if (!one.stage || (one as Bitmap).texture === sliced) continue;
      // A point away from the origin also reveals wrong rotation or mirroring, while (0, 0) would
      // only show a wrong translation.
      const [said, drawn] = [one.localToGlobal(7, 5), one.node.toGlobal({ x: 7, y: 5 })];
      expect(said.x).toBeCloseTo(drawn.x);
      expect(said.y).toBeCloseTo(drawn.y);
    }
  };
  fc.assert(
    fc.property(fc.array(step, { maxLength: 60, size: 'max' }), (course) => {
      const stage = new Stage();
      try {
        play(course, stage);
      } finally {
        // Runs after failures too, because fast-check repeats the property to shorten a failing
        // course, and each repetition needs a new stage and an empty error list.
        stage.destroy();
        report.mockClear();
      }
    }),
    {
      numRuns: 300,
      examples: [
        [
          [
            ['keep', 3, 0],
            ['part', 0, 2],
            ['cover', 0, 2],
            ['enter', 3, 2],
            ['part', 0, 2],
            ['scroll', 0, 0],
            ['leave', 3, 0],
          ] as never,
        ],
      ],
    },
  );
  report.mockRestore();
});
