// Runs in the browser: opens, draws, touches and closes windows.
import {
  ArrayCollection,
  BitmapData,
  Component,
  Event,
  frame,
  type Image,
  ItemRenderer,
  type Label,
  type List,
  makeCanvas,
  type ProgressBar,
  type SkinData,
  Stage,
  Texture,
  Tween,
  theme,
} from '../../src/engine';

/**
 * The cast to never lets a node stand wherever the skin types expect one. The last parameter adds
 * fields beside the props, such as children.
 */
const node = (type: string, id: string, props: object, more: object = {}) => ({ type, id, props, ...more }) as never;

const skins: Record<string, SkinData> = {
  CellSkin: {
    props: { skinWidth: 200, skinHeight: 60 },
    children: [node('Image', 'icon', { width: 50, height: 50 }), node('Label', 'nameLabel', { x: 60 })],
  },
  BarSkin: { children: [node('Image', 'thumb', { left: 0, right: 0, top: 0, bottom: 0 })] },
  WindowSkin: {
    props: { skinWidth: 600, skinHeight: 900 },
    children: [
      node('Image', 'frame', { left: 0, right: 0, top: 0, bottom: 0, scale9Grid: [10, 10, 10, 10] }),
      node('Label', 'titleLabel', { horizontalCenter: 0, top: 20, text: '标题' }),
      node('ProgressBar', 'bar', { skinName: 'BarSkin', top: 80, width: 300, height: 20 }),
      node('Scroller', 'scroller', { top: 120, width: 300, height: 300 }, { children: [node('List', 'list', {})] }),
      node('Button', 'button', { top: 500, width: 200, height: 80, skinName: 'CellSkin' }),
      node('Rect', 'shade', { top: 600, width: 100, height: 100, ellipseWidth: 20 }),
    ],
  },
};

/**
 * Shared by all windows and cells, so closing a window must not depend on freeing it.
 */
const picture = new Texture(new BitmapData(makeCanvas(30, 30)));

class Cell extends ItemRenderer<number> {
  declare icon: Image;
  declare nameLabel: Label;
  protected override dataChanged(): void {
    this.icon.source = picture;
    this.nameLabel.text = `第 ${this.data} 行`;
  }
}

class Window extends Component {
  declare frame: Image;
  declare bar: ProgressBar;
  declare list: List;
  protected override childrenCreated(): void {
    this.frame.source = (this.bar.thumb as Image).source = picture;
    this.list.itemRenderer = Cell;
    // The list now refers to a collection that stays. If the collection kept a reference back
    // after closing, the window would stay in memory too.
    this.list.dataProvider = rows;
    this.bar.value = 60;
    this.stage!.addEventListener(Event.RESIZE, this.invalidateSize, this);
    Tween.get(this, { loop: true }).to({ alpha: 0.5 }, 500).to({ alpha: 1 }, 500);
  }
  /**
   * Undoes what childrenCreated registered outside the window. The stage would otherwise keep the
   * window through its listener, and the looping tween would never end. The listener is removed
   * with the same function and object that it was added with.
   */
  override onExit(): void {
    this.stage!.removeEventListener(Event.RESIZE, this.invalidateSize, this);
    Tween.removeTweens(this);
  }
}

/** This collection outlives the windows that use it. */
const rows = new ArrayCollection(Array.from({ length: 30 }, (_, i) => i));
const classes: Record<string, new () => Component> = { Cell, Window };
// The skins name their classes by type, and nameOf goes the other way, from an object to its type.
// Both use the same record, so a new class needs only one entry.
theme.classes = (type) => classes[type];
theme.nameOf = (object) => Object.keys(classes).find((type) => classes[type] === object.constructor);
theme.add(skins);

const stage = new Stage(720, 1280);
/**
 * Textures created minus textures deleted since prepare replaced the two functions.
 */
let textures = 0;

async function prepare(): Promise<void> {
  // Skip the drawing itself, which is slow with software rendering and leaves nothing behind.
  WebGL2RenderingContext.prototype.drawElements = () => {};
  const canvas = makeCanvas(72, 128);
  await stage.show(canvas);
  // The renderer is used only after show has finished. Textures created before this point are not
  // counted, so the number is useful for comparing two runs and not as a total.
  const { gl } = stage.renderer!;
  const { createTexture, deleteTexture } = gl;
  gl.createTexture = () => {
    textures++;
    // The original function needs the context as its this, so it is called with gl.
    return createTexture.call(gl);
  };
  gl.deleteTexture = (texture) => {
    textures--;
    deleteTexture.call(gl, texture);
  };
}

/** Opens and closes a number of windows. Returns the number of remaining objects by kind. */
function run(count: number): Record<string, number> {
  const { gc } = stage.renderer!;
  // PixiJS frees resources after a minute without use. Simulate a minute for every hundred windows.
  gc.maxUnusedTime = -1;
  for (let i = 1; i <= count; i++) {
    const window = stage.addChild(new Window());
    frame.advance(16);
    // Drags up by 50 pixels, from a point inside the scroller, which covers y 120 to 420. This way
    // the windows are closed after their touch and scroll handling has been used.
    stage.touches.begin(1, 100, 200);
    stage.touches.move(1, 100, 150);
    stage.touches.end(1, 100, 150);
    window.removeFromParent();
    // Cleans up after windows 100, 200 and so on. With a count that is a multiple of 100, the last
    // cleaning comes after the last window.
    if (i % 100) continue;
    frame.advance(1000);
    gc.run();
  }
  frame.advance(16);
  return { textures, tickers: frame.listenerCount };
}

Object.assign(globalThis, { prepare, run });
