/*
 * Tests how skeletons are drawn, timed, shared and attached to other objects, using a small
 * skeleton built in memory instead of files. Time passes only when a test advances the frame
 * clock, so the numbers of milliseconds can be compared with the 100 ms that each animation lasts.
 * The helper that shows a figure stores it in a shared variable and puts it on a stage that is new
 * for each test. Promises need a separate pause after the clock has moved, before their results
 * can be checked.
 */
import { TextureSource } from 'pixi.js';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import {
  AdapterTexture,
  BitmapData,
  frame,
  Group,
  type Mesh,
  readSkeleton,
  type SkeletonData,
  Stage,
  Texture,
  TextureAtlas,
} from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { followBone, glow, playOnce, playOver, showDecoration, showStanding } from './playing';
import { SkeletonAnimation } from './SkeletonAnimation';
import { SkeletonFiles } from './SkeletonFiles';
import type { SkeletonRenderer } from './SkeletonRenderer';
import type { SkeletonVirtualRenderer } from './SkeletonVirtualRenderer';
import { SpineHelper } from './SpineHelper';

/**
 * One frame at 60 per second, in milliseconds. The skeletons take the same step in seconds, hence
 * the division by 1000.
 */
const STEP = 1000 / 60;
const region = { a: { width: 10, height: 10 } };

/**
 * A skeleton of four adjacent squares with a rotating arm. The event "hit" is in the middle of the animation "wave".
 */
function skeleton(): SkeletonData {
  const atlas = new TextureAtlas('page.png\nsize: 16, 16\na\nbounds: 0, 0, 8, 8\nb\nbounds: 8, 0, 8, 8\n');
  const page = new Texture(new BitmapData(new TextureSource({ width: 16, height: 16 })));
  // The page has a size but no picture content. It still needs a texture, because slots are
  // combined by texture and style.
  for (const each of atlas.pages) each.setTexture(new AdapterTexture(page));
  const slots = ['A', 'B', 'C', 'D'];
  // Slot A has the normal style, B to D are additive, and C is fully transparent. So "wave" needs
  // two meshes: one for A, and one for B and D together. "still" also hides B and D, which leaves
  // only A.
  return readSkeleton(
    {
      skeleton: { spine: '4.3.00', x: 0, y: 0, width: 100, height: 100 },
      bones: [{ name: 'root' }, { name: 'arm', parent: 'root', x: 30, y: 40, rotation: 30 }],
      slots: slots.map((name) => ({
        name,
        bone: 'arm',
        attachment: 'a',
        ...(name !== 'A' && { blend: 'additive' }),
        ...(name === 'C' && { color: 'ffffff00' }),
      })),
      skins: [{ name: 'default', attachments: Object.fromEntries(slots.map((name) => [name, region])) }],
      events: { hit: { int: 7 } },
      animations: {
        wave: {
          bones: { arm: { rotate: [{ value: 0 }, { time: 0.1, value: 60 }] } },
          events: [{ time: 0.05, name: 'hit' }],
        },
        still: { slots: { B: { alpha: [{ value: 0 }, { time: 0.1, value: 0 }] }, D: { alpha: [{ value: 0 }] } } },
      },
    },
    atlas,
  );
}

let stage: Stage;
let figure: SkeletonAnimation;

/**
 * Replaces the shared figure, while earlier ones stay on the stage; tests with several figures
 * must keep their own references. The parameter is set first because it selects the renderer. A
 * promise is not awaited here, so that a test can act before the data arrives.
 */
async function show(virtual: number, source: SkeletonData | Promise<SkeletonData> = skeleton()): Promise<void> {
  AppInfo.params.spineVirtualRender = virtual;
  figure = new SkeletonAnimation(source, 'figure', () => STEP / 1000);
  stage.addChild(figure);
  if (!(source instanceof Promise)) await figure.loadEnsure();
}

/**
 * A timer callback runs after the promise callbacks that are already waiting, so their results are
 * visible afterwards.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));

beforeEach(() => {
  stage = new Stage();
});

describe('drawing', () => {
  it('combines slots with the same texture and style', async () => {
    await show(1);
    figure.setAnimation(0, 'wave', true);
    frame.advance(STEP, STEP);
    const renderer = figure.renderer as SkeletonVirtualRenderer;
    // Unused meshes stay in the list and are only hidden, so the length of the list says nothing
    // about what is drawn.
    const visible = () => renderer.meshRenders.filter((mesh: Mesh) => mesh.visible);
    expect(visible()).toHaveLength(2);
    // Each square consists of two triangles. B uses corners 0 to 3 and D the same pattern shifted
    // by 4; the transparent C adds nothing.
    expect([...visible()[1].indices]).toEqual([0, 1, 2, 2, 3, 0, 4, 5, 6, 6, 7, 4]);
    // Two squares with four corners and two coordinates each make 16 numbers.
    expect(visible()[1].vertices).toHaveLength(16);

    figure.setAnimation(0, 'still', true);
    frame.advance(STEP, STEP);
    expect(visible()).toHaveLength(1);
    expect(renderer.meshRenders).toHaveLength(2);

    // The second mesh was hidden in between and must get its full index list back when it is used
    // again.
    figure.setAnimation(0, 'wave', true);
    frame.advance(STEP, STEP);
    expect([...visible()[1].indices]).toEqual([0, 1, 2, 2, 3, 0, 4, 5, 6, 6, 7, 4]);
  });

  it('gives the same result slot by slot and from recorded frames', async () => {
    await show(0);
    const renderer = figure.renderer as SkeletonRenderer;
    // Differs from the other figure only in the last argument, so any difference in the drawing
    // comes from recording.
    const recorded = new SkeletonAnimation(skeleton(), 'figure', () => STEP / 1000, 1);
    await recorded.loadEnsure();
    stage.addChild(recorded);
    for (const each of [figure, recorded]) each.setAnimation(0, 'wave', true);
    // After the first loop the recorded skeleton needs no bones.
    frame.advance(STEP * 9, STEP);
    // Nine steps are 150 ms, half a loop beyond the first 100 ms. Only the transparent slot C has
    // an alpha of 0.
    expect(renderer.slotRenderers.map((slot) => slot.alpha)).toEqual([1, 1, 0, 1]);
    expect(renderer.findSlotRenderer('D')!.slotFrame.vertices).toHaveLength(8);
    // Corners are rounded so that tiny differences in the calculation do not count, whereas
    // colours, texture coordinates and order must agree.
    const shown = (each: SkeletonAnimation) =>
      (each.renderer as SkeletonRenderer).meshRenders
        .filter((mesh) => mesh.visible)
        .map(({ tint, vertices, uvs, indices }) => [tint, [...vertices].map(Math.round), uvs, indices]);
    expect(shown(recorded)).toEqual(shown(figure));
    expect(shown(figure)).toHaveLength(2);
  });
});

describe('skeletons of the same file', () => {
  const drawn = (each: SkeletonAnimation) =>
    (each.renderer as SkeletonVirtualRenderer).meshRenders
      .filter(({ visible }) => visible)
      .map(({ alpha, vertices }) => [alpha, [...vertices].map(Math.round)]);

  it('share their poses, and look like a single one', async () => {
    const data = skeleton();
    // All three figures receive the same data object. The third uses the other renderer and takes
    // part only in the count of computed poses.
    await show(1, data);
    const first = figure;
    await show(1, data);
    const second = figure;
    await show(0, data);
    for (const each of [first, second, figure]) each.setAnimation(0, 'wave', true);
    const apply = vi.spyOn(data.findAnimation('wave')!, 'apply');
    for (let i = 0; i < 9; i++) {
      frame.advance(STEP, STEP);
      expect(drawn(second)).toEqual(drawn(first));
    }
    // Poses of the first loop are not computed again.
    expect(apply.mock.calls.length).toBeLessThan(8);
    expect(SpineHelper.getBoneNodeInfo(first, 'arm', stage)).toEqual(SpineHelper.getBoneNodeInfo(second, 'arm', stage));
  });

  it('have separate colours, skins and transitions', async () => {
    const data = skeleton();
    await show(1, data);
    const plain = figure;
    plain.setAnimation(0, 'wave', true);
    frame.advance(STEP, STEP);
    // A copy of the drawn state, made before other figures change their colour or skin.
    const before = drawn(plain);

    await show(1, data);
    figure.skeleton!.color.a = 0.5;
    figure.setAnimation(0, 'wave', true);
    frame.advance(STEP, STEP);
    // The first value of the first mesh is its alpha, which must follow the colour of this
    // skeleton although its data is shared.
    expect(drawn(figure)[0][0]).toBe(0.5);

    await show(1, data);
    figure.setSkinName('default');
    figure.setAnimation(0, 'wave', true);
    frame.advance(STEP, STEP);
    expect(drawn(figure)).toHaveLength(before.length);

    await show(1, data);
    figure.setMix('wave', 'still', 0.1);
    figure.setAnimation(0, 'wave', true);
    // After five of six steps the arm has turned from 30 to about 80 degrees.
    frame.advance(STEP * 5, STEP);
    const raised = figure.skeleton!.findBone('arm')!.appliedPose.rotation;
    figure.setAnimation(0, 'still', true);
    frame.advance(STEP * 3, STEP);
    const sinking = figure.skeleton!.findBone('arm')!.appliedPose.rotation;
    // "still" does not move the arm, so without a transition it would be back at 30 at once.
    // Halfway through the 100 ms of mixing it must lie between that and the raised position.
    expect(sinking).toBeGreaterThan(31);
    expect(sinking).toBeLessThan(raised);
  });
});

describe('playing an animation', () => {
  it('reports each loop of a finite animation', async () => {
    await show(1);
    const told: string[] = [];
    const tell = (name: string) => () => void told.push(name);
    const track = figure.start().add('wave', 2, {
      playStart: tell('start'),
      loopStart: tell('run'),
      loopEnd: tell('ran'),
      playEnd: tell('end'),
      // The number comes from the event's definition in the data, which gives "hit7".
      custom: (event) => void told.push(`${event.data.name}${event.intValue}`),
    });
    const ended = vi.fn();
    void track.waitPlayEnd().then(ended);
    // Two loops end at 200 ms: the first check comes at 190, the second at 220.
    frame.advance(190, STEP);
    await settle();
    expect(ended).not.toHaveBeenCalled();
    frame.advance(30, STEP);
    await settle();
    expect(ended).toHaveBeenCalledOnce();
    expect(told).toEqual(['start', 'run', 'hit7', 'ran', 'run', 'hit7', 'ran', 'end']);
  });

  it('keeps only the last request made before the data has loaded', async () => {
    let arrive = (_data: SkeletonData): void => {};
    // The promise hands out its resolve function at once, so the test decides when loading ends.
    // Everything up to that call happens to a figure without data.
    await show(1, new Promise((resolve) => (arrive = resolve)));
    const ends: string[] = [];
    figure.registerSpineEventHandler(({ animation }) => ends.push(animation), 1);
    const first = figure.setAnimation(0, 'still', false);
    const replaced = vi.fn();
    // A replaced request never reports that it played to its end, but it must report that it is
    // over, or code waiting for it would hang.
    const over = vi.fn();
    void first.waitPlayEnd().then(replaced);
    void first.waitTrackDispose().then(over);
    figure.setAnimation(0, 'wave', false);
    // A speed set before loading must be kept: "wave" then takes 50 ms and fits into the 70 ms
    // below, which it would not at normal speed.
    figure.setTimeScale(2);
    expect(figure.renderer.update(1)).toBe(false);
    arrive(skeleton());
    await settle();
    frame.advance(70, STEP);
    await settle();
    expect(ends).toEqual(['wave']);
    expect(replaced).not.toHaveBeenCalled();
    expect(over).toHaveBeenCalledOnce();
  });

  it('pauses while the skeleton is invisible', async () => {
    await show(1);
    figure.setAnimation(0, 'wave', true);
    frame.advance(STEP * 2, STEP);
    const turn = () => figure.skeleton!.findBone('arm')!.appliedPose.rotation;
    const before = turn();
    figure.visible = false;
    frame.advance(500, STEP);
    expect(turn()).toBe(before);
    figure.visible = true;
    // A single step turns the arm by about 10 degrees, enough to show that it moves again.
    frame.advance(STEP, STEP);
    expect(turn()).not.toBe(before);
  });

  it('computes no poses below a covering window, but still sends events and the end', async () => {
    await show(1);
    stage.covered = true;
    const told = vi.fn();
    // There may be no mesh before the first pose. The value is then undefined, and the check at
    // the end demands that there are still no vertices.
    const { vertices } = (figure.renderer as SkeletonVirtualRenderer).meshRenders[0] ?? {};
    const track = figure.setAnimation(0, 'wave');
    void track.waitNamedEvent('hit').then(() => told('hit'));
    void track.waitPlayEnd().then(() => told('end'));
    frame.advance(150, STEP);
    await settle();
    expect(told.mock.calls.flat()).toEqual(['hit', 'end']);
    expect((figure.renderer as SkeletonVirtualRenderer).meshRenders[0]?.vertices).toEqual(vertices);
  });

  // Each function returns a promise for something that cannot happen. They are called only after
  // the test has shown a fresh figure, so they may use or replace the shared one.
  it.each<[string, () => Promise<void>]>([
    ['a missing animation', () => figure.setAnimation(0, 'fly').waitPlayEnd()],
    [
      'a figure that is not in the resource list',
      () => {
        figure.res = 'nobody';
        return figure.setAnimation(0, 'wave').waitPlayEnd();
      },
    ],
    [
      'a figure that could not be loaded',
      async () => {
        // Replaces the working figure of the test by one whose data is rejected. Both queued
        // animations must be given up.
        await show(1, Promise.reject(new Error('gone')));
        await figure.start().add('wave').add('still').waitTrackDispose();
      },
    ],
    ['a missing event', () => figure.setAnimation(0, 'wave').waitNamedEvent('miss')],
    ['a missing event of a repeated animation', () => figure.setAnimation(0, 'wave', true).waitNamedEvent('miss')],
  ])('does not wait forever for %s', async (_what, wait) => {
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    await show(1);
    const over = vi.fn();
    void wait().then(over);
    await settle();
    // Enough for six loops of "wave", so the repeated animation, which has no end of its own, has
    // also had its chance to send the event.
    frame.advance(600, STEP);
    await settle();
    expect(over).toHaveBeenCalledOnce();
    warn.mockRestore();
  });

  it('reports an event when it occurs, also after other animations', async () => {
    await show(1);
    const hit = vi.fn();
    // Two loops of "still" take 200 ms and the event follows 50 ms later, at 250. It is therefore
    // absent at 210 and present at 280.
    void figure.start().add('still', 2).add('wave').waitNamedEvent('hit').then(hit);
    frame.advance(210, STEP);
    await settle();
    expect(hit).not.toHaveBeenCalled();
    frame.advance(70, STEP);
    await settle();
    expect(hit).toHaveBeenCalledOnce();
  });
});

it('converts bone positions to other coordinate spaces', async () => {
  await show(1);
  figure.x = 100;
  figure.scaleX = 2;
  const { pos, rotation } = SpineHelper.getBoneNodeInfo(figure, 'arm', stage)!;
  // The arm is at 30, 40 in a skeleton whose y axis points up. Doubling the width and moving by
  // 100 gives x = 100 + 2 * 30 = 160, and y becomes -40.
  expect([pos.x, pos.y, rotation].map(Math.round)).toEqual([160, -40, 30]);
  for (const missing of ['leg', '']) expect(SpineHelper.getBonePosInNode(figure, missing, stage)).toBeNull();
});

it('an effect without touches does not enlarge the touch area of its group', async () => {
  await show(1);
  const group = Object.assign(new Group(), { x: 200, y: 200, touchEnabled: true });
  stage.addChild(group).addChild(figure);
  frame.advance(50, STEP);
  // This is the position of the arm, where the squares are drawn, so the point surely lies on the
  // figure.
  const { x, y } = figure.localToGlobal(30, -40);
  const isHit = () => group.contains(stage.touches.targetAt(x, y));
  const before = isHit();
  figure.touchEnabled = false;
  expect([before, isHit()]).toEqual([true, false]);
});

it('an effect is removed at its end, but stays if it was restarted', async () => {
  await show(1);
  void playOnce(figure, 'wave');
  frame.advance(70, STEP);
  // The restart comes at 70 ms. At 140 the first run would be over, yet the figure must remain
  // until the second ends at 170.
  void playOnce(figure, 'wave');
  await settle();
  frame.advance(70, STEP);
  await settle();
  expect(figure.visible).toBe(true);
  frame.advance(70, STEP);
  await settle();
  expect(figure.visible).toBe(false);
});

it('quick taps never show more than one effect above a button, and each of them goes on', async () => {
  const data = skeleton();
  // Every tap gets a new figure, as in real use, but its data is there at once.
  vi.spyOn(SpineHelper, 'createAsyncSpine').mockImplementation(
    () => new SkeletonAnimation(data, 'flash', () => STEP / 1000),
  );
  const button = stage.addChild(new Group());
  let ended = 0;
  for (let tap = 0; tap < 3; tap++) {
    void playOver(button, 'flash', 'wave').then(() => ended++);
    frame.advance(STEP, STEP);
    await settle();
  }
  // The button and one effect are on the stage. The two effects that were replaced have already
  // settled their promises, so no caller is left waiting.
  expect([stage.numChildren, ended]).toEqual([2, 2]);
  frame.advance(200, STEP);
  await settle();
  expect([stage.numChildren, ended]).toEqual([1, 3]);
  vi.restoreAllMocks();
});

it('a decoration repeats the animation of its file, however it is called', async () => {
  await show(1);
  vi.spyOn(SkeletonFiles, 'dataOf').mockReturnValueOnce(Promise.resolve(skeleton()));
  showDecoration(figure, 'title');
  await settle();
  frame.advance(300, STEP);
  // The name was never passed on; it is the first animation in the data. After 300 ms, three times
  // its length, it is still on the track.
  expect(figure.state.tracks[0]?.animation?.name).toBe('wave');
});

it('a standing figure goes on moving when its window is redrawn', async () => {
  await show(1);
  vi.spyOn(SkeletonFiles, 'dataOf').mockReturnValueOnce(Promise.resolve(skeleton()));
  showStanding(figure, 'pet', 'wave');
  await settle();
  frame.advance(50, STEP);
  const [running] = figure.state.tracks;
  // The same file and animation again must leave the running track in place. Starting anew would
  // make the figure jump whenever its window is redrawn.
  showStanding(figure, 'pet', 'wave');
  expect(figure.state.tracks).toEqual([running]);
  showStanding(figure, 'pet', 'still');
  expect(figure.state.tracks[0]?.animation?.name).toBe('still');
});

it('the light on a progress bar is fast and fades out, also if it is restarted while it fades', async () => {
  await show(1);
  const pass = async (ms: number): Promise<void> => {
    frame.advance(ms, STEP);
    await settle();
  };
  // The second round starts in the middle of the first one's fading, so visibility and full alpha
  // must be restored immediately.
  for (let round = 0; round < 2; round++) {
    void glow(figure);
    expect([figure.visible, figure.alpha]).toEqual([true, 1]);
    // The animation takes 100 ms at normal speed.
    await pass(70);
    // The animation was already over within 70 ms, so this time belongs to the fading.
    await pass(100);
    expect(figure.visible).toBe(true);
    // With 0 digits the check allows any distance below 0.5, so it accepts every alpha strictly
    // between 0 and 1.
    expect(figure.alpha).toBeCloseTo(0.5, 0);
  }
  await pass(200);
  expect(figure.visible).toBe(false);
});

it('an attached object follows its bone until the skeleton is removed', async () => {
  await show(1);
  // Counted before the object is attached, so the comparison at the end shows whether following
  // has left a listener behind.
  const listeners = frame.listenerCount;
  const part = stage.addChild(new Group());
  followBone(figure, 'arm', part, { turns: true });
  frame.advance(STEP, STEP);
  expect([part.x, part.y, part.rotation].map(Math.round)).toEqual([30, -40, 30]);
  figure.removeFromParent();
  // The listener has one more frame in which to notice the removal.
  frame.advance(STEP, STEP);
  expect(frame.listenerCount).toBe(listeners);
});
