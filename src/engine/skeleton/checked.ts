import { Animation, BinaryInput, SkeletonBinary, type SkeletonData, SkeletonJson } from '@esotericsoftware/spine-core';

/** The position in the file. These members of the runtime's reader are private. */
interface Reading {
  index: number;
  buffer: DataView;
}
interface Binary {
  readAnimation(input: Reading, name: string, data: SkeletonData, more: boolean): Animation;
}
interface Key {
  offsets?: { slot: string }[];
}
export interface SkeletonJsonFile {
  skeleton?: { spine?: string };
  slots?: { name: string }[];
  animations?: Record<string, { drawOrder?: Key[]; drawOrderFolder?: { slots: string[]; keys: Key[] }[] }>;
}
type Loader = ConstructorParameters<typeof SkeletonBinary>[0];

const NOTHING = new Uint8Array();

const { readInt } = BinaryInput.prototype;
/** The runtime reserves memory for the number of elements that a file claims to contain. Reject numbers that are larger than the file. */
BinaryInput.prototype.readInt = function (isCount) {
  const value = readInt.call(this, isCount);
  const { buffer } = this as unknown as Reading;
  if (isCount && (value < 0 || value > buffer.byteLength)) throw new Error('the file is damaged');
  return value;
};

/** Checks the slots of a changed drawing order. With wrong ones, the runtime would search forever. */
function follow(places: readonly number[], count: number): void {
  if (places.some((place, i) => place >= count || place <= (places[i - 1] ?? -1)))
    throw new Error('the file is damaged: its slots have no order');
}

/** Reads the drawing orders of an animation in advance, to check them before the runtime reads them. */
function checkOrders({ index, buffer }: Reading, slots: number): void {
  const input = new BinaryInput(NOTHING, [], index, buffer);
  const list = <T>(read: () => T): T[] => Array.from({ length: input.readInt(true) }, read);
  const number = () => input.readInt(true);
  const keys = (count: number) =>
    list(() => {
      input.readFloat();
      follow(
        list(() => [number(), number()][0]),
        count,
      );
    });
  keys(slots);
  list(() => keys(list(number).length));
}

/** An animation, and where the next one begins in the file. */
interface Read {
  animation: Animation;
  next: number;
}

/** The animations that were read from a file. Clothes of the same cut share one file and differ only in their pictures. */
const readBefore = new WeakMap<ArrayBuffer, Read[]>();

/** Whether other skeletons can use the timelines. Those with an attachment deform a mesh that belongs to one skeleton. */
const isShared = ({ timelines }: Animation): boolean => !timelines.some((timeline) => 'attachment' in timeline);

/** Reads a skeleton in binary format. Damaged files throw an error, instead of using up all memory or never ending. */
export function readBinary(file: ArrayBuffer, loader: Loader): SkeletonData {
  const reader = new SkeletonBinary(loader);
  const own = reader as unknown as Binary;
  const { readAnimation } = own;
  const known = readBefore.get(file) ?? [];
  const read: Read[] = [];
  own.readAnimation = (input, name, data, more) => {
    const before = known[read.length];
    if (before && isShared(before.animation)) {
      read.push(before);
      input.index = before.next;
      return new Animation(name, before.animation.timelines, before.animation.duration);
    }
    // The runtime reads `slots` only once per animation, just before the drawing orders.
    const get = () => {
      checkOrders(input, data.slots.length);
      return data.slots;
    };
    const animation = readAnimation.call(own, input, name, Object.create(data, { slots: { get } }), more);
    read.push({ animation, next: input.index });
    return animation;
  };
  const data = reader.readSkeletonData(file);
  readBefore.set(file, read);
  return data;
}

/** Reads a skeleton in JSON format, with the same check. */
export function readJson(file: SkeletonJsonFile, loader: Loader): SkeletonData {
  const all = (file.slots ?? []).map(({ name }) => name);
  for (const { drawOrder = [], drawOrderFolder = [] } of Object.values(file.animations ?? {}))
    for (const { slots, keys } of [{ slots: all, keys: drawOrder }, ...drawOrderFolder])
      for (const { offsets = [] } of keys)
        follow(
          offsets.map(({ slot }) => slots.indexOf(slot)),
          slots.length,
        );
  return new SkeletonJson(loader).readSkeletonData(file);
}
