import {
  type Animation,
  type Bone,
  Mesh,
  MixFrom,
  Physics,
  type Skeleton,
  type Slot,
  type TrackEntry,
  type Triangles,
} from '../../engine';
import { alike, type BonePlace, FINEST, findPose, keepPose, type Look, momentOf, type Pose, timeOf } from './poses';
import { SkeletonView } from './SkeletonView';
import { endClipping, SlotVirtualRenderer } from './SlotVirtualRenderer';

/** A part of a skeleton whose slots look alike enough to be drawn at once. */
class BatchMesh extends Mesh {
  /** The skeleton sees to the pixels. */
  protected override restore(): void {}

  /** What it takes from a pose that is kept never changes, and mostly the next pose has the same. */
  #look: Look | undefined;

  begin(look: Look, isKept = false): Triangles {
    this.triangles.clear();
    if (isKept && look === this.#look) return this.triangles;
    this.#look = isKept ? look : undefined;
    this.visible = true;
    this.texture = look.texture;
    this.alpha = look.alpha;
    this.blendMode = look.blendMode;
    if (this.tint !== look.tint) this.tint = look.tint;
    return this.triangles;
  }

  hide(): void {
    this.#look = undefined;
    this.visible = false;
  }
}

/**
 * Draws a skeleton with as few objects as the looks of its slots allow. Its bones move only when somebody asks for them, or when
 * nobody has drawn the same moment before.
 */
export class SkeletonVirtualRenderer extends SkeletonView {
  /** For what is small, half as many will do. */
  posesPerSecond = FINEST;
  /** Rises with each pose that is shown. */
  posesShown = 0;
  #pose: Pose | null = null;
  #animation: Animation | null = null;
  #moment = 0;
  /** The moment at which the bones stand. */
  #bonesAt = -1;
  slotVirtualRenderer: SlotVirtualRenderer[] = [];
  readonly meshRenders: BatchMesh[] = [];
  /** How many meshes the slots have needed so far in this frame. */
  #used = 0;
  /** What the last one of them shows. */
  #first: Look | undefined;

  protected override init(skeleton: Skeleton): void {
    this.slotVirtualRenderer = skeleton.slots.map((slot) => this.createSlot(slot, skeleton));
    void this.tryReloadTexture();
  }

  protected createSlot(slot: Slot, skeleton: Skeleton): SlotVirtualRenderer {
    return new SlotVirtualRenderer(slot, skeleton);
  }

  override updateRender(): void {
    this.posesShown++;
    if (this.#pose) this.#show(this.#pose);
    else this.renderSlots();
  }

  /** In a skin or colour of its own a skeleton looks like no other one. */
  get #isOwn(): boolean {
    const { skin, color } = this.skeleton!;
    return !!skin || color.r + color.g + color.b + color.a < 4;
  }

  protected override showMoment(alone: TrackEntry | null): boolean {
    if (!alone || this.#isOwn) {
      this.moveBones();
      this.#pose = this.#animation = null;
      return false;
    }
    const animation = alone.animation!;
    const moment = momentOf(animation, alone.getAnimationTime(), this.posesPerSecond);
    if (animation === this.#animation && moment === this.#moment) return true;
    this.#animation = animation;
    this.#moment = moment;
    this.#bonesAt = -1;
    this.posesShown++;
    this.#pose = findPose(animation, moment) ?? null;
    if (this.#pose) this.#show(this.#pose);
    else {
      this.moveBones();
      this.renderSlots();
      const meshes = this.meshRenders.filter(({ visible }) => visible);
      this.#pose = keepPose(animation, moment, meshes);
    }
    return true;
  }

  /** Where a bone is shown; nothing for one that it does not have. */
  boneAt(name: string): BonePlace | null {
    const known = this.#pose?.bones.get(name);
    if (known !== undefined) return known;
    this.moveBones();
    const place = this.skeleton && placeOf(this.skeleton, name);
    this.#pose?.bones.set(name, place);
    return place;
  }

  /** Brings the bones to where they are shown. */
  moveBones(): void {
    const { skeleton } = this;
    if (!skeleton || !this.#animation || this.#bonesAt === this.#moment) return;
    this.#bonesAt = this.#moment;
    const time = timeOf(this.#animation, this.#moment);
    skeleton.setupPose();
    this.#animation.apply(skeleton, 0, time, false, null, 1, MixFrom.setup, false, false, false);
    skeleton.updateWorldTransform(Physics.update);
    this.atRest = true;
  }

  #show(pose: Pose): void {
    for (const { look, uvs, indices, positions } of pose.parts) {
      const mesh = this.#nextMesh();
      const triangles = mesh.begin(look, true);
      const at = triangles.add(uvs, indices);
      triangles.positions.set(positions, at);
      mesh.changed();
    }
    this.#hideOthers();
  }

  renderSlots(): void {
    for (const slot of this.skeleton!.drawOrder.appliedPose) {
      const look = this.slotVirtualRenderer[slot.data.index];
      if (look.renderSlot()) look.writeTo(this.trianglesFor(look));
      endClipping(slot);
    }
    endClipping();
    this.finishMeshes();
  }

  /** Slots that follow each other and look alike share their triangles. */
  protected trianglesFor(look: Look): Triangles {
    if (this.#first && alike(this.#first, look)) return this.meshRenders[this.#used - 1].triangles;
    this.meshRenders[this.#used - 1]?.changed();
    this.#first = look;
    return this.#nextMesh().begin(look);
  }

  protected finishMeshes(): void {
    this.meshRenders[this.#used - 1]?.changed();
    this.#first = undefined;
    this.#hideOthers();
  }

  #hideOthers(): void {
    for (let i = this.#used; i < this.meshRenders.length; i++) this.meshRenders[i].hide();
    this.#used = 0;
  }

  #nextMesh(): BatchMesh {
    if (this.#used === this.meshRenders.length) this.meshRenders.push(this.addChild(new BatchMesh()));
    return this.meshRenders[this.#used++];
  }
}

const ROOT = 'root';

function placeOf(skeleton: Skeleton, name: string): BonePlace | null {
  const root = skeleton.findBone(ROOT);
  const bone = skeleton.findBone(name);
  if (!root || !bone) return null;
  const [from, to] = [root.appliedPose, bone.appliedPose];
  let rotation = 0;
  for (let b: Bone | null = bone; b; b = b.data.name === ROOT ? null : b.parent) rotation += b.appliedPose.rotation;
  const { scaleX, scaleY } = to;
  // Up is positive in skeletons.
  return { x: to.worldX - from.worldX, y: from.worldY - to.worldY, rotation, scaleX, scaleY };
}
