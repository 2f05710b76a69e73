// Runs in the game's page: widgets, and the same pictures and skeletons without widgets.
import { GameModules } from '../../src/core/modules/GameModules';
import { ResDataPath } from '../../src/core/resources/ResDataPath';
import { BaseEuiView } from '../../src/core/view/BaseEuiView';
import type { BaseView } from '../../src/core/view/BaseView';
import {
  ArrayCollection,
  Container,
  type DisplayObject,
  Ease,
  frame,
  Group,
  Image,
  Label,
  List,
  Scroller,
  TileLayout,
  Tween,
} from '../../src/engine';
import { ValhallaDecompose, ValhallaPickPanel } from '../../src/features';
import { ShowAllRootView } from '../../src/launcher/screen/ShowAllRootView';
import { type Book, BookList } from '../../src/ui/books';
import { people } from '../../src/ui/gallery/GalleryRanks';
import { BagItemIcon } from '../../src/ui/items';
import { GetRewardView } from '../../src/ui/popups';
import { RankBoard } from '../../src/ui/ranks';
import { RoleShowSpine, ShowDataKey, SkeletonAnimation, SpineHelper } from '../../src/ui/spine';
import { QualityUtil } from '../../src/ui/values';

/**
 * Duration of a frame in ms at 60 frames per second. Measured and idle frames both advance by it,
 * so their times can be subtracted.
 */
const STEP = 1000 / 60;
const AVATARS = 12;
const ITEMS = 2000;
const REWARDS = 25;
const COLUMNS = 6;
const CELL = 112;
/**
 * One row more than the height of the scroller shows, because a list scrolled by part of a cell
 * shows parts of 11 rows.
 */
const ROWS = 11;
const MOVE = 'm_move_1';

/** Prepares a round, which is not measured. Returns a function that runs before each of its frames. */
export type Round = () => (() => void) | undefined;
/**
 * The names of the two rounds are also the strings that the benchmark passes to run, which uses
 * them as keys.
 */
export interface Scene {
  widgets: Round;
  bare: Round;
}
export type SceneName = 'avatars' | 'bag' | 'book' | 'cards' | 'heroes' | 'ranking' | 'rewards';

/**
 * Holds the one object on display. It is added to the game's root view in prepare, so scenes only
 * swap its child.
 */
const root = new Group();

/** Shows only this object during the round. */
const show = (scene: DisplayObject): void => {
  root.removeChildren();
  root.addChild(scene);
};

/**
 * Four to a row: index 5 gives column 1 and row 1, so x 280 and y 760.
 */
const place = (i: number) => ({ x: 120 + (i % 4) * 160, y: 400 + Math.floor(i / 4) * 360, scaleX: 0.6, scaleY: 0.6 });

/** Returns the skeletons of an avatar, the lowest first. */
const skeletonsIn = (part: DisplayObject): SkeletonAnimation[] =>
  part instanceof SkeletonAnimation ? [part] : ((part as Partial<Group>).children ?? []).flatMap(skeletonsIn);

/**
 * Builds both crowds once. The rounds only swap them, so the measured frames contain the animation
 * and not the creation.
 */
async function avatars(): Promise<Scene> {
  // The spread makes a copy, so that the key set below does not end up in the object that the
  // model returned.
  const look = { ...GameModules.FashionModel.CreteShowDataByInfo(GameModules.FashionModel.GetShowServerData()) };
  look[ShowDataKey.huoba] = 1;
  const crowd = new Group();
  const figures = new Group();
  const people = Array.from({ length: AVATARS }, (_, i) =>
    Object.assign(crowd.addChild(new RoleShowSpine()), place(i)),
  );
  // The skeletons and their animations are read from the avatars further down, so all avatars must
  // have loaded by then.
  await Promise.all(
    people.map(
      (avatar) =>
        new Promise<void>((resolve) => {
          avatar.setLoadCallBack(resolve);
          avatar.setData(look);
        }),
    ),
  );
  // The comparison draws the same skeletons in the same order. All begin together, because skeletons in the same pose share it.
  for (const avatar of people) avatar.setAnimtion(0, MOVE, true);
  const copies: [SkeletonAnimation, played: string | undefined][] = [];
  for (const [i, avatar] of people.entries()) {
    // The pet of the widget crowd is a plain skeleton too. It goes into the same list as the
    // copies, so that it starts together with them.
    const pet = Object.assign(crowd.addChild(SpineHelper.createAsyncSpine('fox')!), place(i));
    copies.push([pet, 'm_stand_1']);
    for (const { spineFileName, state } of skeletonsIn(avatar)) {
      const figure = Object.assign(figures.addChild(SpineHelper.createAsyncSpine(spineFileName)!), place(i));
      // The name is undefined if nothing plays on track 0. The copy then stays without an
      // animation as well.
      copies.push([figure, state.tracks[0]?.animation?.name]);
    }
    copies.push([Object.assign(figures.addChild(SpineHelper.createAsyncSpine('fox')!), place(i)), 'm_stand_1']);
  }
  // Waits for all skeletons before the first animation starts. The loop after it has no await, so
  // no frame can come between two starts.
  await Promise.all(copies.map(([figure]) => figure.loadEnsure()));
  for (const [figure, played] of copies) if (played) figure.setAnimation(0, played, true);
  // Both rounds return undefined, so run does nothing before a frame except advance the time.
  return { widgets: () => void show(crowd), bare: () => void show(figures) };
}

const ids = Object.values(GameModules.Config.AssetsConfig ?? {})
  .filter((row) => row?.icon)
  .map((row) => row!.id);
/**
 * The ids repeat when there are fewer than 2,000, but the count differs in each item, so each icon
 * has its own text.
 */
const items = Array.from({ length: ITEMS }, (_, i) => ({ id: ids[i % ids.length], count: i + 1 }));

/** The content of an item icon as two pictures and a text. */
class BareIcon extends Group {
  private readonly ground = this.addChild(Object.assign(new Image(), { width: 104, height: 104 }));
  private readonly picture = this.addChild(Object.assign(new Image(), { x: 12, y: 10, width: 80, height: 80 }));
  private readonly count = this.addChild(
    Object.assign(new Label(), { size: 20, textColor: 0xffffff, stroke: 2, x: 60, y: 74 }),
  );

  /**
   * Replaces only the contents, so that a scrolled icon can be used again. The id must have a row
   * in AssetsConfig, otherwise this throws.
   */
  show({ id, count }: { id: number; count: number }): void {
    this.ground.source = QualityUtil.getItemQualityFrameBg(GameModules.Config.AssetsConfig![id]!.quality);
    this.picture.source = ResDataPath.GetImgByID(id);
    this.count.text = String(count);
  }
}

function bag(): Scene {
  const list = new List();
  list.itemRenderer = BagItemIcon;
  // The gap of 112 - 104 = 8 gives icons 104 wide the same distance as the bare icons, which are
  // placed by CELL.
  list.layout = Object.assign(new TileLayout(), { gap: CELL - 104, requestedColumnCount: COLUMNS });
  list.dataProvider = new ArrayCollection(items);
  const scroller = Object.assign(new Scroller(), { width: 720, height: (ROWS - 1) * CELL, viewport: list });

  const bare = new Group();
  const icons = Array.from({ length: COLUMNS * ROWS }, (_, i) => {
    const icon = Object.assign(bare.addChild(new BareIcon()), { x: (i % COLUMNS) * CELL });
    icon.show(items[i]);
    return icon;
  });
  // Index of the item at the top left, and the pixels by which the top row has moved out. The
  // shift stays below CELL after each call.
  let first = 0;
  let shift = 0;
  const scrollBy = (way: number): void => {
    shift += way;
    // One row per call is enough, since a step of 24 is smaller than a cell. A shift of 96 becomes
    // 120, then 8 with the next row on top.
    if (shift >= CELL) {
      shift -= CELL;
      // Wraps at 2000 - 66 = 1934, so that the last icon never asks for an item beyond the end of
      // the array.
      first = (first + COLUMNS) % (ITEMS - icons.length);
      // The splice takes the top six icons out before the loop starts, and the loop appends them
      // as the new bottom row. Only these six get new contents.
      for (const icon of icons.splice(0, COLUMNS)) icons.push(icon);
      for (const [i, icon] of icons.slice(-COLUMNS).entries()) icon.show(items[first + icons.length - COLUMNS + i]);
    }
    for (const [i, icon] of icons.entries()) icon.y = Math.floor(i / COLUMNS) * CELL - shift;
  };
  return {
    widgets: () => {
      show(scroller);
      return () => {
        // Jumps back at 33,600, before the end of the 334 rows, so that each frame really scrolls.
        // The list keeps its position between rounds.
        list.scrollV = (list.scrollV + 24) % (CELL * 300);
      };
    },
    bare: () => {
      show(bare);
      return () => scrollBy(24);
    },
  };
}

const LINE = 172;
const ENTRIES = 300;

/** Reopens the book in each frame. The comparison creates only the visible frames, pictures and names. */
function book(): Scene {
  const pages: Book<number> = {
    entries: Array.from({ length: ENTRIES }, (_, i) => i),
    // Spreads the 300 entries over six groups of 50.
    group: (entry) => entry % 6,
    title: (group) => `${group}`,
    look: (entry) => ({ id: ids[entry % ids.length], name: `${entry}` }),
    open() {},
  };
  return {
    // The outer function prepares nothing. The inner one runs in each measured frame, so creating
    // the list is part of the cost.
    widgets: () => () => {
      const list = Object.assign(new BookList(), { width: 680, height: 1068 });
      show(list);
      list.show(pages);
    },
    bare: () => () => {
      const group = new Group();
      show(group);
      // Six rows of 172 end at 1032, which is less than the list's height of 1068, so a seventh
      // row is partly visible.
      for (let i = 0; i < 4 * 7; i++) {
        const icon = Object.assign(group.addChild(new BareIcon()), { x: (i % 4) * 160, y: Math.floor(i / 4) * LINE });
        icon.show(items[i]);
        const name = Object.assign(new Label(), { size: 20, bold: true, text: `${i}`, x: 40, y: 124 });
        icon.addChild(name);
      }
    },
  };
}

/** Returns a function that copies the visible parts of an object as plain groups, pictures and texts. */
function plainMaker(source: DisplayObject): () => DisplayObject {
  // Reads all values now, once. The returned function only creates objects, so the measured time
  // does not include walking through the source.
  const { x, y, width, height, scaleX, scaleY, alpha } = source;
  const place = { x, y, width, height, scaleX, scaleY, alpha };
  if (source instanceof Image) {
    const picture = { ...place, source: source.source };
    return () => Object.assign(new Image(), picture);
  }
  if (source instanceof Label) {
    const { text, size, textColor, bold, stroke, strokeColor } = source;
    // Leaves out width and height, unlike the picture, so that the copy takes its size from the
    // text.
    return () => Object.assign(new Label(), { text, size, textColor, bold, stroke, strokeColor, x, y, scaleX, scaleY });
  }
  // An invisible child is dropped with everything inside it. An object that is neither picture,
  // text nor container becomes an empty group.
  const inside = source instanceof Container ? source.children.filter((child) => child.visible).map(plainMaker) : [];
  return () => {
    const group = Object.assign(new Group(), place);
    for (const make of inside) group.addChild(make());
    return group;
  };
}

/** Reopens the ranking in each frame. The comparison creates the visible groups, pictures and texts without widgets. */
function ranking(): Scene {
  const ranklist = people(200);
  const open = (): RankBoard => {
    const board = Object.assign(new RankBoard(), { width: 680, height: 1068 });
    show(board);
    board.show({ rank: 4, score: 100, ranklist }, { icon: ids[0] });
    return board;
  };
  const board = open();
  // Runs a frame before copying, so that the copy contains what the board creates and arranges in
  // that frame.
  frame.advance(STEP, STEP);
  const make = plainMaker(board);
  return { widgets: () => () => void open(), bare: () => () => show(make()) };
}

const HEROES = 500;

/** Marks all heroes as new, so that the game sorts them again. */
function comeHeroes(): void {
  const kinds = Object.keys(GameModules.Config.ValhallaConfig ?? {}).map(Number);
  // Steps of 7 through the kinds keep neighbours from having the same kind. Levels run from 1 to
  // 40 and stars from 0 to 5.
  const valhalla = Array.from({ length: HEROES }, (_, i) => ({
    ...{ uid: i + 1, id: kinds[(i * 7) % kinds.length], level: 1 + (i % 40), star: i % 6 },
    ...{ lock: false, attrUpgrades: null },
  }));
  // Puts the heroes with uid 1 to 12 into slots 0 to 11. These uids exist because the list above
  // counts from 1.
  const equippedMap = Object.fromEntries(Array.from({ length: 12 }, (_, slot) => [slot, slot + 1]));
  const planInfo = [{ id: 0, equippedMap, skillHeroIds: [-1, -1, -1] }];
  const info = { valhalla, planInfo, curPlan: 0, unlockedIds: [], rewardedIds: [], pools: {} };
  (GameModules.ValhallaModel as unknown as { updateInfo(all: typeof info): void }).updateInfo(info);
}

/** Reopens a window in each frame. The comparison creates the visible groups, pictures and texts without widgets. */
function opened(make: () => BaseView): Scene {
  let view: BaseView | undefined;
  const open = (): BaseView => {
    // Closes the window of the previous frame first, so that they do not pile up. The last one of
    // a round is closed when the next round opens its first.
    view?.DoClose();
    comeHeroes();
    view = make();
    show(view);
    // Must come before DoOpen, and only views of this class get the call.
    if (view instanceof BaseEuiView) view.DoInit();
    view.DoOpen();
    return view;
  };
  open();
  // The first window is opened outside the measurement, as the model for the plain copy. It needs
  // a frame before its parts are read.
  frame.advance(STEP, STEP);
  const plain = plainMaker(view!);
  return { widgets: () => () => void open(), bare: () => () => show(plain()) };
}

/**
 * Counts on through all rounds, so that each opening asks for the next of six filters, 0 to 5, and
 * then starts again.
 */
let element = 0;
const heroes = (): Scene =>
  opened(() => {
    GameModules.ValhallaModel.GetSiftUidList(element++ % 6);
    return Object.assign(new ValhallaPickPanel(), { width: 688, height: 1080 });
  });
const cards = (): Scene => opened(() => Object.assign(new ValhallaDecompose(), { width: 720, height: 1280 }));

/** A round lasts from the first frame of the pop-up until all icons have appeared. */
function rewards(): Scene {
  const entries = items.slice(0, REWARDS);
  return {
    widgets() {
      root.removeChildren();
      // Removes the pop-up of the previous round and gives it a frame to go, before the clock
      // starts.
      GameModules.ViewManager.closeAll();
      frame.advance(STEP, STEP);
      let opened = false;
      return () => {
        // Opens within the first measured frame, so that the cost of opening counts. The later
        // frames only advance the pop-up.
        if (!opened) GetRewardView.OpenWithItemIconDatas(entries, null, false, false, false);
        opened = true;
      };
    },
    bare() {
      GameModules.ViewManager.closeAll();
      frame.advance(STEP, STEP);
      const group = new Group();
      show(group);
      let opened = false;
      return () => {
        if (opened) return;
        opened = true;
        for (const [i, entry] of entries.entries()) {
          const icon = Object.assign(group.addChild(new BareIcon()), { x: (i % 5) * 124, y: Math.floor(i / 5) * 124 });
          icon.show(entry);
          icon.scaleX = icon.scaleY = 0.13;
          // Icon 0 starts after 400 ms, and icons 20 to 24 all start after 3400 and end at 3933.
          // The 270 frames of the round last 4500 ms, which covers them.
          Tween.get(icon)
            .wait(400 + Math.min(i, 20) * 150)
            .to({ scaleX: 1, scaleY: 1 }, 533, Ease.quadInOut);
        }
      };
    },
  };
}

/**
 * Set by prepare, which must have finished before run is called.
 */
let scene: Scene;

// The benchmark calls these functions by name in strings evaluated in the page, so they must be
// global.
Object.assign(globalThis, {
  async prepare(name: SceneName): Promise<void> {
    ShowAllRootView.getInstance().addChild(root);
    // Only the chosen scene is built. The await also accepts the scenes that are returned without
    // a promise.
    scene = await { avatars, bag, book, cards, heroes, ranking, rewards }[name]();
    // From now on the benchmark runs the frames. Skip the drawing itself, which is slow with software rendering.
    globalThis.requestAnimationFrame = () => 0;
    for (const draw of ['drawElements', 'drawArrays', 'drawElementsInstanced'] as const)
      WebGL2RenderingContext.prototype[draw] = () => {};
  },
  /** Script time of the frames in ms. */
  run(kind: keyof Scene, frames: number): number {
    const before = scene[kind]();
    // The first frame after the preparation is not measured.
    frame.advance(STEP, STEP);
    const started = performance.now();
    for (let i = 0; i < frames; i++) {
      before?.();
      frame.advance(STEP, STEP);
    }
    return (performance.now() - started) / frames;
  },
  /** Script time of frames without content. */
  idle(frames: number): number {
    root.removeChildren();
    GameModules.ViewManager.closeAll();
    frame.advance(STEP, STEP);
    const started = performance.now();
    // Advances the same game time as run does, for example 10,000 ms for 600 frames. The benchmark
    // subtracts the result from both costs.
    frame.advance(STEP * frames, STEP);
    return (performance.now() - started) / frames;
  },
});
