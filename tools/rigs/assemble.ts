/*
 * Converts a figure and its drawn parts into the bones, slots, skins and animations of a skeleton
 * file. Joints that nothing needs are dropped first, and the remaining list, with parents before
 * children, sets the order of the bones. Clips are sampled, and the samples of each bone are then
 * reduced to keyframes. Joints are given for a figure that looks right with y pointing down,
 * whereas the file has y pointing up, so signs change throughout, and `side` mirrors x for figures
 * that look left.
 */
import type { Clip, Figure, Joint, Move } from '../../content/rigs/figure';
import { bend, round } from './bend';
import { fitKeys, timeOf } from './curves';
import type { Drawn } from './drawing';
import { inOrder, NATURAL, record, type Samples } from './motion';
import {
  type AnimationFile,
  type BoneChannel,
  boneChannels,
  type Key,
  type SkeletonFile,
  type Skin,
} from './skeletonFile';

/**
 * The tolerance also decides when a channel is left out: fitKeys returns no keys if all values are
 * within a quarter of it from rest, so a bone that turns by less than 0.225 gets no rotation.
 */
const CHANNELS: Record<BoneChannel, [key: keyof Move, tolerance: number, rest: number]> = {
  rotate: ['turn', 0.9, 0],
  translatex: ['x', 0.5, 0],
  translatey: ['y', 0.5, 0],
  scalex: ['wide', 0.008, 1],
  scaley: ['high', 0.008, 1],
};

/** The bones used by a part or by the game. */
function neededBones(figure: Figure, joints: readonly Joint[]): Set<string> {
  const needed = new Set(figure.parts.flatMap(({ on }) => on));
  for (const { name } of joints) if (figure.hooks?.includes(name)) needed.add(name);
  // Going from children to parents, one pass collects whole chains: a needed hand adds the arm,
  // which then adds the shoulder. This works only if parents come before children in `joints`.
  for (const joint of [...joints].reverse()) if (joint.parent && needed.has(joint.name)) needed.add(joint.parent);
  return needed;
}

type Channels = Partial<Record<BoneChannel, Key[]>>;
/**
 * Keeps the fitted channels for as long as their samples exist, separately for each side, because
 * the signs differ.
 */
const fitted = new WeakMap<Samples, Record<number, Channels>>();

/** The keyframes of one bone, for a figure that looks right (1) or left (−1). */
function channelsOf(samples: Samples, side: number): Channels {
  const known = fitted.get(samples) ?? {};
  fitted.set(samples, known);
  if (known[side]) return known[side];
  // Flipping the y axis reverses rotations and vertical movement. Mirroring reverses rotations
  // once more, and horizontal movement too. Scales keep their sign.
  const signs: Partial<Record<BoneChannel, number>> = { rotate: -side, translatex: side, translatey: -1 };
  const channels: Channels = {};
  for (const channel of boneChannels) {
    const [key, tolerance, rest] = CHANNELS[channel];
    const sign = signs[channel] ?? 1;
    // `|| 0` turns −0 into 0, which would otherwise be written as a float with its sign bit set.
    const keys = fitKeys(sign === 1 ? samples[key] : samples[key].map((v) => v * sign || 0), tolerance, rest);
    if (keys.length) channels[channel] = keys;
  }
  known[side] = channels;
  return channels;
}

/** The keyframes of a clip, for the exported bones and the parts attached to them. */
function animate(figure: Figure, clip: Clip, joints: readonly Joint[]): AnimationFile {
  const bones: AnimationFile['bones'] & object = {};
  const slots: AnimationFile['slots'] & object = {};
  const recorded = record(figure, clip);
  for (const { name } of joints) {
    const samples = recorded.get(name)!;
    const channels = channelsOf(samples, figure.looksLeft ? -1 : 1);
    if (Object.keys(channels).length) bones[name] = channels;
    for (const part of figure.parts) {
      if (part.on !== name) continue;
      const natural = part.hidden ? 0 : 1;
      // NATURAL stands for the part's usual visibility, which is 0 for a hidden part. Other values
      // are limited to 0–1, since the binary form stores them in one byte.
      const shown = samples.alpha.map((alpha) => (alpha === NATURAL ? natural : Math.max(0, Math.min(1, alpha))));
      const alpha = fitKeys(shown, 0.02, natural);
      if (alpha.length) slots[part.name] = { alpha };
    }
  }
  // Sets the duration of the clip, even if nothing moves at its end.
  bones.root = { rotate: [0, timeOf(clip.seconds)].map((time) => ({ time, value: 0 })) };
  return { bones, slots, events: (clip.events ?? []).map(([time, event]) => ({ time, name: event })) };
}

/** Turns a drawn figure into a skeleton file. */
export function assemble(figure: Figure, parts: readonly Drawn[], hash: string): SkeletonFile {
  // The size is applied once, as the scale of the root bone. Joints and attachments stay in the
  // units of the drawing, and only the bounds below are multiplied.
  const { size = 1 } = figure;
  const side = figure.looksLeft ? -1 : 1;
  const all = inOrder(figure.joints);
  const needed = neededBones(figure, all);
  const joints = all.filter(({ name }) => needed.has(name));
  const events = new Set(Object.values(figure.clips).flatMap((clip) => (clip.events ?? []).map(([, name]) => name)));

  const skins: Skin[] = [{ name: 'default', attachments: {} }];
  for (const drawn of parts) {
    const { name, on, skin: wanted = 'default' } = drawn.part;
    const joint = joints.find((j) => j.name === on);
    const skin = skins.find((s) => s.name === wanted) ?? { name: wanted, attachments: {} };
    if (!skins.includes(skin)) skins.push(skin);
    // Drawn parts are already mirrored but joints are not, hence `joint.x * side`. A part at x 10
    // with width 40 on a joint at x 20 has its centre 10 to the right of it. Mirrored, the part
    // starts at −50 and the centre is at −50 + 20 + 20 = −10.
    skin.attachments[name] = {
      [drawn.picture]: joint
        ? {
            x: round(drawn.x + drawn.width / 2 - joint.x * side),
            y: round(joint.y - drawn.y - drawn.height / 2),
            width: round(drawn.width),
            height: round(drawn.height),
          }
        : bend(drawn, on as readonly string[], joints, side),
    };
  }

  // A clip can have several names.
  const animated = new Map([...new Set(Object.values(figure.clips))].map((c) => [c, animate(figure, c, joints)]));
  const left = Math.min(...parts.map((p) => p.x), 0);
  const top = Math.min(...parts.map((p) => p.y), 0);
  const right = Math.max(...parts.map((p) => p.x + p.width), 0);
  const bottom = Math.max(...parts.map((p) => p.y + p.height), 0);
  const byName = new Map(joints.map((joint) => [joint.name, joint]));
  return {
    skeleton: {
      hash,
      spine: '4.3.00',
      x: round(left * size),
      y: round(-bottom * size),
      width: round((right - left) * size),
      height: round((bottom - top) * size),
    },
    bones: [
      { name: 'root', scaleX: size, scaleY: size },
      ...joints.map(({ name, parent, x, y }) => {
        // The parent is always found, because neededBones keeps the parents of needed joints.
        const above = parent ? byName.get(parent)! : { x: 0, y: 0 };
        return { name, parent: parent ?? 'root', x: round((x - above.x) * side), y: round(above.y - y) };
      }),
    ],
    slots: parts.map(({ part, picture }) => ({
      name: part.name,
      bone: typeof part.on === 'string' ? part.on : part.on[0],
      attachment: picture,
      ...((part.tint || part.hidden) && { color: `${part.tint?.slice(1) ?? 'ffffff'}${part.hidden ? '00' : 'ff'}` }),
    })),
    skins,
    events: Object.fromEntries([...events].map((name) => [name, {}])),
    animations: Object.fromEntries(Object.entries(figure.clips).map(([name, clip]) => [name, animated.get(clip)!])),
  };
}
