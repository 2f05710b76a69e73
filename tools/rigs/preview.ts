// Draws several frames of an animation next to each other: tools/rigs/preview.ts NAME[,NAME…] [ANIMATION[,…]] [FILE]
import { writeFileSync } from 'node:fs';
import * as spine from '@esotericsoftware/spine-core';
import { type Canvas, createCanvas, type Image, loadImage, type SKRSContext2D } from '@napi-rs/canvas';
import { buildRig } from '.';

/**
 * Several figures are drawn on top of each other in each cell. Each animation gets a row.
 */
const [names = 'hero', animations = 'm_stand_1', file = '/tmp/rig.png'] = process.argv.slice(2);
const MOMENTS = Number(process.env.MOMENTS ?? 8);
const ZOOM = Number(process.env.ZOOM ?? 1);
/** The vertical position of the figure's origin in a picture. Effects are centred. */
const FLOOR = Number(process.env.FLOOR ?? 290);
/**
 * `floor` is in pixels of the picture and does not change with ZOOM.
 */
const CELL = { width: 300, height: 330, floor: FLOOR, scale: 0.72 * ZOOM };

/**
 * The picture is drawn on a canvas, so there are no texture settings to apply or free. The methods
 * exist because spine requires them.
 */
class Page extends spine.Texture {
  setFilters(): void {}
  setWraps(): void {}
  dispose(): void {}
}

async function load(name: string): Promise<{ skeleton: spine.Skeleton; data: spine.SkeletonData }> {
  const rig = await buildRig(name);
  const atlas = new spine.TextureAtlas(rig.atlas);
  // The regions of the atlas get their texture from their page, and `draw` reads it from there. A
  // rig has a single picture, hence index 0.
  for (const page of atlas.pages)
    page.setTexture(new Page((await loadImage(rig.pages[0].png)) as unknown as HTMLImageElement));
  // Reads the whole buffer, so `skel` must fill its buffer from the first byte to the last.
  const data = new spine.SkeletonBinary(new spine.AtlasAttachmentLoader(atlas)).readSkeletonData(rig.skel.buffer);
  return { skeleton: new spine.Skeleton(data), data };
}

/** Draws a triangle of a picture into another triangle. */
function triangle(context: SKRSContext2D, image: Image | Canvas, to: number[], from: number[]): void {
  const [x0, y0, x1, y1, x2, y2] = to;
  const [u0, v0, u1, v1, u2, v2] = from;
  // Twice the signed area of the source triangle. If it is 0, no transformation can be derived and
  // there is nothing to draw.
  const det = (u1 - u0) * (v2 - v0) - (u2 - u0) * (v1 - v0);
  if (!det) return;
  // These four values map the edges of the source triangle to those of the target. If an edge from
  // (0, 0) to (10, 0) becomes one to (20, 0) and the other edge stays the same, a is 2, d is 1,
  // and b and c are 0.
  const a = ((x1 - x0) * (v2 - v0) - (x2 - x0) * (v1 - v0)) / det;
  const b = ((y1 - y0) * (v2 - v0) - (y2 - y0) * (v1 - v0)) / det;
  const c = ((x2 - x0) * (u1 - u0) - (x1 - x0) * (u2 - u0)) / det;
  const d = ((y2 - y0) * (u1 - u0) - (y1 - y0) * (u2 - u0)) / det;
  const [midX, midY] = [(x0 + x1 + x2) / 3, (y0 + y1 + y2) / 3];
  // Moves each corner of the clipping path 0.7 units away from the centre, so that neighbouring
  // triangles overlap and no thin seams show between them. The mapping of the picture stays exact.
  const grow = (x: number, y: number): [number, number] => {
    const length = Math.hypot(x - midX, y - midY) || 1;
    return [x + ((x - midX) / length) * 0.7, y + ((y - midY) / length) * 0.7];
  };
  context.save();
  context.beginPath();
  context.moveTo(...grow(x0, y0));
  context.lineTo(...grow(x1, y1));
  context.lineTo(...grow(x2, y2));
  context.closePath();
  context.clip();
  // The last two values shift the picture so that its corner (u0, v0) lands on (x0, y0).
  context.transform(a, b, c, d, x0 - a * u0 - c * v0, y0 - b * u0 - d * v0);
  context.drawImage(image, 0, 0);
  context.restore();
}

/**
 * Tinting copies a whole page, so each copy is kept by page and colour, and later frames use it
 * again.
 */
const tints = new WeakMap<Image, Map<string, Canvas>>();

/** Returns an atlas page in the colour of a slot. */
function tinted(image: Image, { r, g, b }: spine.Color): Image | Canvas {
  // White changes nothing. Opacity is ignored here, because `draw` applies it with `globalAlpha`.
  if (r === 1 && g === 1 && b === 1) return image;
  const color = `rgb(${[r, g, b].map((value) => Math.round(value * 255)).join(' ')})`;
  const pages = tints.get(image) ?? new Map<string, Canvas>();
  tints.set(image, pages);
  const known = pages.get(color);
  if (known) return known;
  const page = createCanvas(image.width, image.height);
  const context = page.getContext('2d');
  context.drawImage(image, 0, 0);
  context.globalCompositeOperation = 'multiply';
  context.fillStyle = color;
  context.fillRect(0, 0, page.width, page.height);
  // The multiplied rectangle also fills the transparent areas. This cuts the page back to the
  // original outlines.
  context.globalCompositeOperation = 'destination-in';
  context.drawImage(image, 0, 0);
  pages.set(color, page);
  return page;
}

function draw(context: SKRSContext2D, skeleton: spine.Skeleton): void {
  // Shared by all slots. It may hold leftovers of a larger attachment, but the triangles only
  // refer to corners just computed.
  const vertices: number[] = [];
  for (const slot of skeleton.drawOrder.appliedPose) {
    const pose = slot.appliedPose;
    const { attachment } = pose;
    if (!(attachment instanceof spine.RegionAttachment || attachment instanceof spine.MeshAttachment)) continue;
    const index = attachment.sequence.resolveIndex(pose);
    const region = attachment.sequence.regions[index]!;
    const uvs = attachment.sequence.getUVs(index);
    // A region has four corners, which are split into two triangles.
    let triangles = [0, 1, 2, 2, 3, 0];
    if (attachment instanceof spine.MeshAttachment) {
      triangles = attachment.triangles;
      attachment.computeWorldVertices(skeleton, slot, 0, attachment.worldVerticesLength, vertices, 0, 2);
    } else attachment.computeWorldVertices(slot, attachment.getOffsets(pose), vertices, 0, 2);
    const image = tinted((region.texture as spine.Texture).getImage() as unknown as Image, pose.color);
    context.globalAlpha = pose.color.a;
    for (let i = 0; i < triangles.length; i += 3) {
      const corners = triangles.slice(i, i + 3);
      // Up is positive in the skeleton but negative on a canvas, so y is negated.
      const to = corners.flatMap((v) => [vertices[v * 2], -vertices[v * 2 + 1]]);
      const from = corners.flatMap((v) => [uvs[v * 2] * image.width, uvs[v * 2 + 1] * image.height]);
      triangle(context, image, to, from);
    }
  }
  context.globalAlpha = 1;
}

const figures = await Promise.all(names.split(',').map(load));
const rows = animations === 'all' ? figures[0].data.animations.map((a) => a.name) : animations.split(',');
const canvas = createCanvas(MOMENTS * CELL.width, rows.length * CELL.height);
const context = canvas.getContext('2d');
context.fillStyle = '#efe4ca';
context.fillRect(0, 0, canvas.width, canvas.height);
for (const [row, name] of rows.entries()) {
  // Names and durations come from the first figure. Another figure without this animation is shown
  // in its setup pose.
  const seconds = figures[0].data.findAnimation(name)?.duration;
  if (seconds === undefined)
    throw new Error(`There is no ${name}; there are ${figures[0].data.animations.map((a) => a.name).join(' ')}`);
  for (let i = 0; i < MOMENTS; i++) {
    // The first column shows the start and the last one the end: 8 columns of a 0.7 s clip are 0.1
    // s apart. A single column shows the start.
    const time = (seconds * i) / Math.max(1, MOMENTS - 1);
    context.save();
    context.beginPath();
    context.rect(i * CELL.width, row * CELL.height, CELL.width, CELL.height);
    context.clip();
    context.translate(i * CELL.width + CELL.width / 2, row * CELL.height + CELL.floor);
    context.scale(CELL.scale, CELL.scale);
    context.fillStyle = '#0002';
    context.fillRect(-200, 0, 400, 2);
    for (const { skeleton, data } of figures) {
      // The skeleton is used for all cells, so values that this animation does not set would
      // otherwise remain from the previous one.
      skeleton.setupPose();
      data.findAnimation(name)?.apply(skeleton, 0, time, false, null, 1, spine.MixFrom.setup, false, false, false);
      skeleton.updateWorldTransform(spine.Physics.update);
      draw(context, skeleton);
    }
    // Ends the clipping and scaling, so that the label is placed in pixels of the picture.
    context.restore();
    context.fillStyle = '#2f2a24';
    context.font = '15px sans-serif';
    context.fillText(`${name} ${time.toFixed(2)} s`, i * CELL.width + 8, row * CELL.height + 18);
  }
}
writeFileSync(file, canvas.toBuffer('image/png'));
console.log(file, canvas.width, canvas.height);
