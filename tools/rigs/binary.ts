/*
 * Writes a skeleton file as a compact sequence of bytes: header, texts, bones, slots, skins,
 * events and animations. The sections have no markers, so the order of the calls is the format,
 * and one value too many or too few shifts everything after it. Later sections refer to bones,
 * slots and events by their position in the lists, so those positions must match the order in
 * which the lists are written. Writer encodes single values, and the functions below it encode the
 * larger structures.
 */
import { ByteArray } from '../../src/engine/bytes/ByteArray';
import type { AnimationFile, Attachment, BoneChannel, Key, SkeletonFile, Skin } from './skeletonFile';

const CHANNEL: Record<BoneChannel, number> = { rotate: 0, translatex: 2, translatey: 3, scalex: 5, scaley: 6 };
/**
 * Slots and bones number their channels separately, so this does not collide with `scalex`.
 */
const ALPHA = 5;
const LINEAR = 0;
const BEZIER = 2;
const REGION = 0;
const MESH = 2;
/**
 * A flag that is added to the type of the attachment: 2 | 128 = 130.
 */
const WEIGHTED = 128;

/** Writes the binary format of the spine runtime. */
class Writer {
  readonly bytes = new ByteArray(1 << 16);
  private readonly float = new DataView(new ArrayBuffer(4));

  constructor(private readonly strings: readonly string[]) {}

  byte(value: number): void {
    this.bytes.writeUint8(value);
  }

  int(...values: number[]): void {
    for (const value of values) this.bytes.writeAutoNumber(value, false);
  }

  floats(...values: number[]): void {
    for (const value of values) {
      // The same four bytes are written as a float and read as an integer, so 1 becomes
      // 0x3F800000.
      this.float.setFloat32(0, value);
      this.bytes.writeUint32(this.float.getUint32(0));
    }
  }

  /** The length is stored plus one, because 0 means that there is no text. */
  text(value: string): void {
    const utf8 = new TextEncoder().encode(value);
    this.int(utf8.length + 1);
    this.bytes.writeBytes(utf8);
  }

  /** Writes the index of a text in the list at the start of the file. */
  known(value: string): void {
    this.int(this.strings.indexOf(value) + 1);
  }

  /**
   * The number of curves comes first. A curve belongs to the key where it starts but is written
   * after the following key: for A with a curve, then B and C, the order is 1, A, B, BEZIER and
   * its four numbers, C, LINEAR.
   */
  keys(keys: readonly Key[], value: (value: number) => void): void {
    this.int(keys.filter((key) => key.curve).length);
    for (const [i, key] of keys.entries()) {
      this.floats(key.time ?? 0);
      value(key.value);
      if (!i) continue;
      const { curve } = keys[i - 1];
      this.byte(curve ? BEZIER : LINEAR);
      if (curve) this.floats(...curve);
    }
  }
}

function writeAttachment(out: Writer, attachment: Attachment): void {
  if (!('type' in attachment)) {
    out.byte(REGION);
    out.floats(attachment.x, attachment.y, 1, 1, attachment.width, attachment.height);
    return;
  }
  const { uvs, triangles, vertices, hull } = attachment;
  out.byte(MESH | WEIGHTED);
  out.int(hull, uvs.length / 2);
  let shares = 0;
  // Counts one entry for each corner and one for each of its bones. Two corners with 1 and 2 bones
  // take 5 + 9 numbers in `vertices` and give 2 + 3 = 5.
  for (let i = 0; i < vertices.length; i += 1 + vertices[i] * 4) shares += 1 + vertices[i];
  out.int(shares);
  // The inner loop moves `i` to the next corner, so this loop has no step of its own.
  for (let i = 0; i < vertices.length; ) {
    const count = vertices[i++];
    out.int(count);
    for (let end = i + count * 4; i < end; i += 4) {
      out.int(vertices[i]);
      out.floats(vertices[i + 1], vertices[i + 2], vertices[i + 3]);
    }
  }
  out.floats(...uvs);
  // The number of triangles is not written, as it follows from the corners. A grid of 3 × 2 cells
  // has 12 corners, 10 of them on the hull, and 2 × 12 − 10 − 2 = 12 triangles.
  out.int(...triangles, 0);
}

function writeAnimation(out: Writer, file: SkeletonFile, { bones = {}, slots = {}, events = [] }: AnimationFile): void {
  const indexOf = (list: readonly { name: string }[], name: string): number => list.findIndex((e) => e.name === name);
  // Each channel of each bone counts, not each bone. Two bones with 3 and 1 channels, one slot and
  // some events make 4 + 1 + 1 = 6.
  const timelines = Object.values(bones).reduce((sum, channels) => sum + Object.keys(channels).length, 0);
  out.int(timelines + Object.keys(slots).length + (events.length ? 1 : 0));

  out.int(Object.keys(slots).length);
  for (const [name, { alpha }] of Object.entries(slots)) {
    out.int(indexOf(file.slots, name), 1);
    out.byte(ALPHA);
    out.int(alpha.length);
    // Only the values of the keys become bytes, such as 0.5 → 128. The curves between them remain
    // floats.
    out.keys(alpha, (value) => out.byte(Math.round(value * 255)));
  }

  out.int(Object.keys(bones).length);
  for (const [name, channels] of Object.entries(bones)) {
    out.int(indexOf(file.bones, name), Object.keys(channels).length);
    for (const [channel, keys] of Object.entries(channels)) {
      out.byte(CHANNEL[channel as BoneChannel]);
      out.int(keys.length);
      out.keys(keys, (value) => out.floats(value));
    }
  }

  // No constraints (five kinds), changed attachments or changes of the drawing order (two kinds).
  out.int(0, 0, 0, 0, 0, 0, 0, 0);
  out.int(events.length);
  for (const { time, name } of events) {
    out.floats(time);
    out.int(Object.keys(file.events).indexOf(name), 0);
    out.floats(0);
    out.int(0);
  }
}

function writeSkin(out: Writer, file: SkeletonFile, { attachments }: Skin): void {
  out.int(Object.keys(attachments).length);
  for (const [slot, named] of Object.entries(attachments)) {
    out.int(file.slots.findIndex((s) => s.name === slot));
    out.int(Object.keys(named).length);
    for (const [name, attachment] of Object.entries(named)) {
      out.known(name);
      writeAttachment(out, attachment);
    }
  }
}

/** The compact form of a skeleton file. */
export function writeBinary(file: SkeletonFile): Uint8Array<ArrayBuffer> {
  const [common, ...skins] = file.skins;
  const named = file.skins.flatMap(({ attachments }) => Object.values(attachments));
  // Skins can share attachment names, so duplicates are removed. The list must be complete before
  // the Writer is created, because `known` writes 0 for a text that it does not contain.
  const strings = [...new Set(named.flatMap((one) => Object.keys(one)))];
  const out = new Writer(strings);
  const { hash, spine, x, y, width, height } = file.skeleton;
  out.bytes.writeUint32(Number.parseInt(hash.slice(0, 8), 16));
  out.bytes.writeUint32(Number.parseInt(hash.slice(8, 16), 16));
  out.text(spine);
  out.floats(x, y, width, height, 100);
  out.byte(0);

  out.int(strings.length);
  for (const text of strings) out.text(text);

  out.int(file.bones.length);
  for (const [i, bone] of file.bones.entries()) {
    out.text(bone.name);
    // The first bone is the root and has no parent. The others refer to a bone that is already
    // written, which holds because assemble lists parents first.
    if (i) out.int(file.bones.findIndex((b) => b.name === bone.parent));
    out.floats(0, bone.x ?? 0, bone.y ?? 0, bone.scaleX ?? 1, bone.scaleY ?? 1, 0, 0);
    out.byte(0);
    out.floats(0);
    out.byte(0);
  }

  out.int(file.slots.length);
  for (const { name, bone, attachment, color = 'ffffffff' } of file.slots) {
    out.text(name);
    out.int(file.bones.findIndex((b) => b.name === bone));
    out.bytes.writeUint32(Number.parseInt(color, 16));
    out.bytes.writeInt32(-1);
    out.known(attachment);
    out.int(0); // Normal blend mode.
  }

  out.int(0);
  // The first skin is the default one and is written without a name. The others follow with their
  // number and names.
  writeSkin(out, file, common);
  out.int(skins.length);
  for (const skin of skins) {
    out.text(skin.name);
    out.int(0, 0); // No bones or constraints of its own.
    writeSkin(out, file, skin);
  }

  out.int(Object.keys(file.events).length);
  for (const name of Object.keys(file.events)) {
    out.text(name);
    out.int(0);
    out.floats(0);
    out.text('');
    out.int(0);
  }

  out.int(Object.keys(file.animations).length);
  for (const [name, animation] of Object.entries(file.animations)) {
    out.text(name);
    writeAnimation(out, file, animation);
  }
  // The copy has a buffer of exactly its own length, independent of the writer's.
  return out.bytes.bytes.slice();
}
