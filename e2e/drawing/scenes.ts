// Runs in the browser: small scenes with the colours expected at some of their points.
import '../../sandbox/hosts/textures';
import {
  Bitmap,
  BitmapData,
  ColorMatrixFilter,
  Container,
  type DisplayObject,
  frame,
  Label,
  Mesh,
  makeCanvas,
  OutlineFilter,
  Rectangle,
  RenderTexture,
  ShaderFilter,
  Shape,
  Stage,
  Texture,
} from '../../src/engine';

const BACK = 0x1b1a17;
const RED = 0xff0000;
const GREEN = 0x00ff00;
const WHITE = 0xffffff;

type Point = [x: number, y: number, color: number];
/** Fills the stage and returns the expected points. A generator can change the scene after each check. */
type Scene = (stage: Container) => Point[] | Generator<Point[]> | AsyncGenerator<Point[]>;

/**
 * With `draw`, the canvas starts transparent and holds only what that function paints. Without it,
 * the colour fills everything. A missing height makes the texture square.
 */
const texture = (color: string, width = 100, height = width, draw?: (c: CanvasRenderingContext2D) => void): Texture => {
  const canvas = makeCanvas(width, height);
  const context = canvas.getContext('2d')!;
  context.fillStyle = color;
  if (draw) draw(context);
  else context.fillRect(0, 0, width, height);
  return new Texture(new BitmapData(canvas));
};

const plate = (color: string, width = 100, height = width) => new Bitmap(texture(color, width, height));

function box(x: number, y: number, width: number, height: number, color = WHITE): Shape {
  const shape = new Shape();
  shape.graphics.beginFill(color).drawRect(x, y, width, height).endFill();
  return shape;
}

const at = <T extends DisplayObject>(object: T, x: number, y: number): T => Object.assign(object, { x, y });

/** Black on the right half, so that it works as a mask only because of its alpha. */
const rightHalf = () => new Bitmap(texture('#000', 100, 100, (c) => c.fillRect(50, 0, 50, 100)));

/** A character whose Chinese and Japanese forms differ, in a list of fonts. */
function bone(fonts: string): string {
  const canvas = makeCanvas(60, 60);
  const context = canvas.getContext('2d')!;
  context.font = `50px ${fonts}`;
  context.fillText('骨', 5, 50);
  return canvas.toDataURL();
}

export const scenes: Record<string, Scene> = {
  'characters have their Chinese forms, whatever language the browser speaks': () => {
    const chinese = bone("'Noto Sans CJK SC'");
    // An unknown font falls back to the browser's default. If the Chinese font draws the same, it
    // is taken to be missing, and the check is skipped for lack of a model.
    const hasFont = chinese !== bone("'No such font'");
    if (hasFont && bone(Label.fontFamily) !== chinese) throw new Error('骨 is drawn in another form');
    return [];
  },

  'meshes that are drawn as one look as they would alone': function* (stage) {
    // Corners as x, y pairs. They serve as texture coordinates and, times 20, as positions, so
    // each mesh is a 20 px square of two triangles.
    const square = [0, 0, 1, 0, 1, 1, 0, 1];
    const mesh = (color: string, x: number) => {
      const one = at(new Mesh(texture(color)), x, 0);
      one.setTriangles(
        square.map((corner) => corner * 20),
        square,
        [0, 1, 2, 2, 3, 0],
      );
      return one;
    };
    const figure = stage.addChild(at(new Container(), 50, 50));
    const hand = figure.addChild(at(new Container(), 0, 30));
    // The body covers 50 to 70 both ways. The glove starts at 50 + 40 = 90 across and 50 + 30 = 80
    // down, so 100, 60 lies above it.
    const [body, glove] = [figure.addChild(mesh('#f00', 0)), hand.addChild(mesh('#fff', 40))];
    figure.drawAsOne();
    yield [
      [60, 60, RED],
      [100, 90, WHITE],
      [100, 60, BACK],
    ];
    // Changes made after the call must still show. The glove now starts at 150 + 2 × 40 = 230
    // across and 50 + 60 = 110 down.
    Object.assign(figure, { x: 150, scaleX: 2 });
    hand.y = 60;
    glove.tint = GREEN;
    yield [
      [60, 60, BACK],
      [180, 60, RED],
      [240, 90, BACK],
      [240, 120, GREEN],
    ];
    body.visible = false;
    figure.addChild(mesh('#fff', 60));
    yield [
      [180, 60, BACK],
      [280, 60, WHITE],
    ];
    figure.alpha = 0;
    yield [[280, 60, BACK]];
    figure.removeFromParent();
    yield [[240, 120, BACK]];
    stage.addChild(figure).alpha = 1;
    yield [[240, 120, GREEN]];
  },
  'a shape masks a picture, and can be seen again without it': function* (stage) {
    const picture = stage.addChild(plate('#f00'));
    const mask = stage.addChild(box(20, 20, 40, 40, GREEN));
    picture.mask = mask;
    yield [
      [30, 30, RED],
      [10, 10, BACK],
      [70, 70, BACK],
    ];
    picture.mask = null;
    yield [
      [30, 30, GREEN],
      [10, 10, RED],
    ];
  },

  'a dark picture masks by its alpha, and can be seen again without it': function* (stage) {
    const group = stage.addChild(at(new Container(), 100, 100));
    group.addChild(plate('#f00'));
    const mask = stage.addChild(at(rightHalf(), 100, 100));
    group.mask = mask;
    yield [
      [170, 150, RED],
      [120, 150, BACK],
    ];
    group.mask = null;
    yield [
      [170, 150, 0],
      [120, 150, RED],
    ];
  },

  'the mask of something hidden moves along, and is right when that shows': function* (stage) {
    const sliced = Object.assign(plate('#0f0', 30), { scale9Grid: [10, 10, 10, 10], width: 50 });
    const group = new Container();
    group.addChild(plate('#0f0', 50));
    // A shape, nine slices, a plain picture and a container. All are green, so a mask that is
    // drawn as itself would stand out from the expected background.
    const masks = [box(0, 0, 50, 50), sliced, plate('#0f0', 50), group];
    const rows = masks.map((mask, i) => {
      const row = stage.addChild(at(new Container(), 0, i * 100));
      const hidden = row.addChild(Object.assign(plate('#f00'), { visible: false }));
      hidden.mask = row.addChild(mask);
      row.addChild(at(plate('#0f0'), 100, 0));
      return { row, hidden };
    });
    // In each row the first point is inside the mask. The second is beyond its 50 px but still on
    // the 100 px picture, and the third is on an unmasked neighbour that has to stay visible.
    const seen = (x: number, color: number) =>
      rows.flatMap((_, i): Point[] => [
        [x + 20, i * 100 + 20, color],
        [x + 80, i * 100 + 20, BACK],
        [x + 150, i * 100 + 20, GREEN],
      ]);
    yield seen(0, BACK);
    // The rows move while the masked pictures are hidden. A mask left at its old place would cut
    // them off when they show again.
    for (const { row } of rows) row.x = 200;
    yield seen(200, BACK);
    for (const { hidden } of rows) hidden.visible = true;
    yield seen(200, RED);
  },

  'a mask without a parent lies in the space of what it masks': (stage) => {
    const group = stage.addChild(at(new Container(), 100, 0));
    group.scaleX = 2;
    group.addChild(plate('#f00'));
    // The group's scale of 2 applies to the mask, which ends at 100 + 2 × 50 = 200. So 190 shows
    // and 210 does not.
    group.mask = box(0, 0, 50, 50);
    const picture = stage.addChild(at(plate('#0f0', 10), 400, 0));
    picture.width = picture.height = 100;
    // Setting the width enlarges the picture but not the space of its mask, so the box shows at
    // 450 to 500. Scaled tenfold with the 10 px texture, it would miss the picture.
    picture.mask = box(50, 50, 50, 50);
    return [
      [190, 40, RED],
      [210, 40, BACK],
      [110, 60, BACK],
      [440, 40, BACK],
      [460, 60, GREEN],
    ];
  },

  'a window shows its part of the content, also inside another one and under a filter': (stage) => {
    const outer = stage.addChild(at(new Container(), 100, 100));
    outer.scaleX = outer.scaleY = 2;
    const inner = outer.addChild(at(new Container(), 20, 0));
    const far = inner.addChild(at(plate('#f00', 400), 1000, 1000));
    inner.addChild(at(plate('#0f0', 20), 1000, 1000));
    // Content at 1000, 1000 appears at the container's origin, which is 100 + 2 × 20 = 140 across
    // on the stage. The green square therefore covers 140 to 180.
    inner.scrollRect = new Rectangle(1000, 1000, 100, 100);
    // Ends at 100 + 2 × 60 = 220 and so cuts the inner window, which alone would reach 340: 215 is
    // red, 225 empty.
    outer.scrollRect = new Rectangle(0, 0, 60, 60);
    far.filters = [new ColorMatrixFilter()];
    outer.filters = [new ColorMatrixFilter()];
    return [
      [130, 110, BACK],
      [150, 110, GREEN],
      [215, 215, RED],
      [225, 110, BACK],
      [110, 225, BACK],
    ];
  },

  'a window keeps its mask': (stage) => {
    const view = stage.addChild(new Container());
    view.addChild(plate('#f00', 200));
    view.mask = stage.addChild(box(0, 0, 50, 200));
    view.scrollRect = new Rectangle(0, 0, 200, 50);
    return [
      [40, 40, RED],
      [60, 40, BACK],
      [40, 60, BACK],
    ];
  },

  'lines, areas and curves': function* (stage) {
    const pie = stage.addChild(at(new Shape(), 100, 100));
    pie.graphics
      .beginFill(RED)
      .moveTo(0, 0)
      .lineTo(100, 0)
      .drawArc(0, 0, 100, 0, Math.PI / 2)
      .lineTo(0, 0)
      .endFill();
    const ring = stage.addChild(at(new Shape(), 300, 100));
    // The last argument makes the arc run anticlockwise from the top to the left, a quarter of the
    // circle. Its middle is 80 × 0.707 ≈ 56 px left of and above the centre.
    ring.graphics.lineStyle(10, GREEN).drawArc(0, 0, 80, -Math.PI / 2, Math.PI, true);
    const framed = stage.addChild(at(new Shape(), 400, 100));
    // Half of the 20 px line lies outside the edge, so green runs from 390 to 410. A square corner
    // would also cover 393, 93, which the rounded one leaves free.
    framed.graphics.lineStyle(20, GREEN).beginFill(RED).drawRoundRect(0, 0, 100, 100, 40).endFill();
    framed.graphics.lineStyle().beginFill(WHITE).drawEllipse(30, 40, 40, 20);
    const bent = stage.addChild(at(new Shape(), 100, 400));
    // The area has no `endFill` and no line back to its start, and is expected to be filled all
    // the same. The second curve bulges down to 137.5, so 150, 530 is still inside.
    bent.graphics.beginFill(RED).moveTo(0, 0).curveTo(100, 0, 100, 100).cubicCurveTo(100, 150, 0, 150, 0, 100);
    yield [
      [150, 150, RED],
      [190, 190, BACK],
      [95, 150, BACK],
      [300 - 56, 100 - 56, GREEN],
      [300 + 56, 100 + 56, BACK],
      [300, 100, BACK],
      [391, 150, GREEN],
      [410, 105, GREEN],
      [420, 180, RED],
      [450, 150, WHITE],
      [393, 93, BACK],
      [150, 430, RED],
      [195, 405, BACK],
      [150, 530, RED],
    ];
    pie.graphics.clear().beginFill(GREEN).drawCircle(50, 50, 50).endFill();
    yield [
      [150, 150, GREEN],
      [105, 105, BACK],
    ];
  },

  'colour offsets count to 255': (stage) => {
    const picture = stage.addChild(plate('#000'));
    // Each row holds four factors and an offset. On black the offsets alone count: 128, 0 and 255
    // make 0x8000ff.
    picture.filters = [new ColorMatrixFilter([1, 0, 0, 0, 128, 0, 1, 0, 0, 0, 0, 0, 1, 0, 255, 0, 0, 0, 1, 0])];
    return [[50, 50, 0x8000ff]];
  },

  "a line is drawn around a picture, and a shader of one's own takes new numbers": function* (stage) {
    const picture = stage.addChild(at(plate('#f00'), 100, 100));
    picture.filters = [new OutlineFilter(GREEN, 6)];
    const shader = new ShaderFilter(
      `in vec2 vTextureCoord; out vec4 finalColor; uniform sampler2D uTexture; uniform float uRed;
      void main() { finalColor = vec4(uRed, 0.0, 0.0, 1.0) * texture(uTexture, vTextureCoord).a; }`,
      { uRed: { value: 1, type: 'f32' } },
    );
    stage.addChild(at(plate('#0f0'), 300, 100)).filters = [shader];
    yield [
      [97, 150, GREEN],
      [90, 150, BACK],
      [103, 150, RED],
      [350, 150, RED],
    ];
    // The filter in use has to take the new number in the next frame. The point turns black, not
    // background, because alpha stays 1.
    shader.uniforms.uRed = 0;
    yield [[350, 150, 0]];
  },

  'a tint multiplies everything inside': (stage) => {
    const group = stage.addChild(new Container());
    const inner = group.addChild(new Container());
    inner.addChild(plate('#fff'));
    const mesh = inner.addChild(at(new Mesh(texture('#fff')), 100, 0));
    mesh.setTriangles([0, 0, 100, 0, 0, 100], [0, 0, 1, 0, 0, 1], [0, 1, 2]);
    inner.addChild(at(box(0, 0, 100, 100), 200, 0));
    // Nested tints multiply by channel: red 255 × 128 / 255 = 128, green 128 × 255 / 255 = 128,
    // blue 0. A picture, a mesh and a shape must agree.
    inner.tint = 0xff8000;
    group.tint = 0x80ffff;
    return [
      [50, 50, 0x808000],
      [120, 20, 0x808000],
      [190, 90, BACK],
      [250, 50, 0x808000],
    ];
  },

  'what is drawn apart looks like all the rest': function* (stage) {
    const group = stage.addChild(at(new Container(), 100, 100));
    group.drawnApart = true;
    const inner = group.addChild(at(new Container(), 50, 0));
    inner.addChild(plate('#fff', 200));
    inner.scrollRect = new Rectangle(0, 0, 100, 100);
    group.tint = 0xff0080;
    group.scaleX = 2;
    yield [
      [190, 150, BACK],
      [210, 150, 0xff0080],
      [390, 190, 0xff0080],
      [410, 150, BACK],
      [210, 210, BACK],
    ];
    group.mask = stage.addChild(box(0, 0, 300, 300));
    // Clears red, takes green from red and keeps blue. It works on the tinted colour, so 0xff0080
    // becomes 0x00ff80.
    group.filters = [new ColorMatrixFilter([0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0])];
    yield [
      [210, 150, 0x00ff80],
      [310, 150, BACK],
    ];
  },

  'light adds up': (stage) => {
    stage.addChild(plate('#f00'));
    stage.addChild(plate('#0f0')).blendMode = 'add';
    return [[50, 50, 0xffff00]];
  },

  'nine slices keep their corners, tiles their size, and a share is cut off': (stage) => {
    const framed = texture('#f00', 30, 30, (c) => {
      c.fillRect(0, 0, 30, 30);
      c.fillStyle = '#0f0';
      c.fillRect(10, 10, 10, 10);
    });
    const nine = stage.addChild(new Bitmap(framed));
    // The corners keep their 10 px and green fills 10 to 190. With plain stretching green would
    // begin only at 67, and 40, 40 would be red.
    nine.scale9Grid = [10, 10, 10, 10];
    nine.width = nine.height = 200;
    const tiles = stage.addChild(at(new Bitmap(framed), 200, 0));
    // The point 335, 45 is 135 px into the picture, thus 15 px into the fifth tile, and 15 px into
    // the second row: the green middle. At y = 35 it is on the red edge.
    tiles.fillMode = 'repeat';
    tiles.width = tiles.height = 200;
    const bar = stage.addChild(at(new Bitmap(framed), 400, 0));
    bar.width = 300;
    // The bar keeps its stretch and loses what lies beyond 400 + 150 = 550. Green would span 500
    // to 600, so 530 shows it and 560 is empty.
    bar.setVisibleShare(0.5);
    return [
      [5, 5, RED],
      [40, 40, GREEN],
      [160, 160, GREEN],
      [195, 195, RED],
      [335, 45, GREEN],
      [335, 35, RED],
      [450, 5, RED],
      [530, 15, GREEN],
      [560, 15, BACK],
    ];
  },

  'pixels that are given back while they are shown leave nothing': function* (stage) {
    const shown = texture('#f00');
    const picture = stage.addChild(new Bitmap(shown));
    const drawn = stage.addChild(at(new Bitmap(RenderTexture.of(picture)), 100, 0));
    yield [
      [50, 50, RED],
      [150, 50, RED],
    ];
    shown.dispose();
    drawn.texture!.dispose();
    yield [
      [50, 50, BACK],
      [150, 50, BACK],
    ];
    picture.texture = texture('#0f0');
    yield [[50, 50, GREEN]];
  },

  'a picture of an object holds its pixels': (stage) => {
    const group = stage.addChild(at(new Container(), 300, 300));
    group.rotation = 45;
    group.addChild(plate('#f00', 20));
    group.addChild(at(plate('#0f0', 20), 20, 0)).alpha = 0.5;
    const taken = RenderTexture.of(group)!;
    const pixels = taken.getPixels()!;
    const [r, g, b, a] = pixels.slice(4 * (10 * taken.width + 30));
    // The group's rotation does not count here, so the width is 20 + 20 = 40. Green near 255 with
    // alpha near 128 means that colours are not multiplied by alpha, which would halve the green.
    if (taken.width !== 40 || r || g < 253 || b || Math.abs(a - 128) > 1)
      throw new Error(`${taken.width}: ${[r, g, b, a]}`);
    stage.addChild(new Bitmap(taken));
    return [
      [10, 10, RED],
      [300, 310, RED],
    ];
  },

  'a cached picture follows what changes inside': function* (stage) {
    const group = stage.addChild(at(new Container(), 50, 50));
    const inner = group.addChild(new Container());
    const picture = inner.addChild(plate('#f00'));
    group.cacheAsBitmap = true;
    yield [[100, 100, RED]];
    group.x = 150;
    yield [
      [100, 100, BACK],
      [200, 100, RED],
    ];
    // A change two levels below the cached container must renew its cached picture.
    picture.texture = texture('#0f0');
    yield [[200, 100, GREEN]];
    group.removeFromParent();
    stage.addChild(group);
    picture.x = 50;
    yield [
      [170, 100, BACK],
      [220, 100, GREEN],
    ];
  },

  'a large map draws what has come into view': function* (stage) {
    const port = stage.addChild(new Container());
    const map = port.addChild(new Container());
    map.culling = true;
    const near = map.addChild(plate('#f00'));
    const far = map.addChild(at(plate('#0f0'), 5000, 0));
    yield [[50, 50, RED]];
    // Colours cannot tell whether something outside the view was drawn, so the flags are read
    // instead.
    if (near.node.culled || !far.node.culled) throw new Error('what is out of view is drawn');
    port.scrollRect = new Rectangle(5000, 0, 700, 700);
    yield [[50, 50, GREEN]];
    if (!near.node.culled) throw new Error('what has left the view is drawn');
    near.x = 5200;
    yield [[250, 50, RED]];
  },

  'texts are there on a screen of any size': function* (stage) {
    const lines = Array.from({ length: 24 }, (_, i) => at(new Label('█'.repeat(i + 1)), 0, 40 * i));
    for (const line of lines) Object.assign(line, { size: 26 + (lines.indexOf(line) % 5), textColor: WHITE });
    const whole = stage.stage!;
    const { innerWidth, innerHeight } = globalThis;
    // The points stay in stage units at each size. The last share has to be 1, because later
    // scenes use the same stage.
    for (const share of [0.92, 0.61, 0.77, 1]) {
      whole.setScreenSize(innerWidth * share, innerHeight * share);
      stage.removeChildren();
      for (const line of lines) stage.addChild(line);
      yield lines.map(({ y }): Point => [12, y + 14, WHITE]);
    }
  },

  'the picture comes back with a lost graphics card': async function* (stage) {
    const seen: Point[] = [];
    const place = (object: DisplayObject, color: number): void => {
      // Six objects to a row, 110 px apart: the seventh finds `seen.length` at 6 and goes to 0,
      // 110. The push must therefore come last.
      const [x, y] = [110 * (seen.length % 6), 110 * Math.floor(seen.length / 6)];
      stage.addChild(at(object, x, y));
      seen.push([x + 50, y + 50, color]);
    };
    place(box(0, 0, 100, 100, GREEN), GREEN);
    const cached = new Container();
    cached.addChild(plate('#f00'));
    cached.cacheAsBitmap = true;
    place(cached, RED);
    const filtered = plate('#f00');
    filtered.filters = [new ColorMatrixFilter([0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0])];
    place(filtered, GREEN);
    const masked = plate('#f00');
    masked.mask = box(20, 20, 60, 60);
    place(masked, RED);
    // More pictures than the graphics card takes at once, in groups as in a window, and as meshes like a figure.
    for (let i = 0; i < 40; i++) {
      // Successive colours differ by 4 in red, more than the tolerance of 1, so swapped textures
      // are noticed. Red ends at 64 + 39 × 4 = 220, so no channel overflows.
      const color = 0x404040 + i * 0x040201;
      const picture = texture(`#${hex(color)}`);
      const mesh = new Mesh(picture);
      mesh.setTriangles([0, 0, 100, 0, 100, 100, 0, 100], [0, 0, 1, 0, 1, 1, 0, 1], [0, 1, 2, 2, 3, 0]);
      place(i % 2 ? mesh : new Bitmap(picture), color);
    }
    yield seen;
    const { canvas, context } = stage.stage!.renderer!;
    for (let losses = 0; losses < 2; losses++) {
      const lost = new Promise((done) => canvas.addEventListener!('webglcontextlost', done, { once: true }));
      context.extensions.loseContext!.loseContext();
      await lost;
      // A frame that falls into the loss must pass without an error.
      frame.advance(16);
      // The browser restores the context only after all listeners have received the event.
      await new Promise((done) => setTimeout(done));
      const back = new Promise((done) => canvas.addEventListener!('webglcontextrestored', done, { once: true }));
      context.extensions.loseContext!.restoreContext();
      await back;
      // Each yield leads to another frame, so the second check covers what the first frame after
      // the return may have disturbed.
      yield seen;
      yield seen;
    }
  },
};

const stage = new Stage();
const shown = stage.show(document.querySelector('canvas')!);

const hex = (color: number) => color.toString(16).padStart(6, '0');

/** Returns the points whose colours differ from the expected ones. */
function differences(points: Point[]): string[] {
  const { gl, resolution, canvas } = stage.renderer!;
  const pixel = new Uint8Array(4);
  // Draws the scene now. The pixels are read in the same turn, because by default WebGL may clear
  // its buffer once the browser has shown it.
  frame.advance(16);
  return points.flatMap(([x, y, want]) => {
    // WebGL counts rows from the bottom: with a height of 1000 and a resolution of 1, y = 50 is
    // row 949.
    gl.readPixels(x * resolution, canvas.height - 1 - y * resolution, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, pixel);
    const is = (pixel[0] << 16) | (pixel[1] << 8) | pixel[2];
    const near = [16, 8, 0].every((shift) => Math.abs(((is >> shift) & 255) - ((want >> shift) & 255)) <= 1);
    return near ? [] : [`${x}, ${y}: ${hex(is)} in place of ${hex(want)}`];
  });
}

async function play(name: string): Promise<string[]> {
  await shown;
  // A list is checked once. A generator continues only after its last points have been compared,
  // so a scene's next change cannot disturb them.
  const seen = scenes[name](stage);
  const found: string[] = [];
  if (Array.isArray(seen)) found.push(...differences(seen));
  else for await (const points of seen) found.push(...differences(points));
  stage.removeChildren();
  return found;
}

// The test calls these through strings evaluated in the page, which cannot see a module's own
// names.
Object.assign(globalThis, { play, names: Object.keys(scenes) });
