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

/** Mesh for consecutive slots with the same texture and blending. */
class BatchMesh extends Mesh {
  protected override restore(): void {
    void (this.parent as SkeletonVirtualRenderer | null)?.tryReloadTexture();
  }

  /** Cached poses never change, so compare with the last one to skip repeated work. */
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

/** Draws a skeleton with as few meshes as possible. Calculates bones only if someone reads them or if the pose is not cached yet. */
export class SkeletonVirtualRenderer extends SkeletonView {
  /** Use half of this for small figures. */
  posesPerSecond = FINEST;
  /** Number of poses shown so far. */
  posesShown = 0;
  #pose: Pose | null = null;
  #animation: Animation | null = null;
  #moment = 0;
  /** Time index for which the bones were calculated. */
  #bonesAt = -1;
  slotVirtualRenderer: SlotVirtualRenderer[] = [];
  readonly meshRenders: BatchMesh[] = [];
  /** Number of meshes used in the current frame. */
  #used = 0;
  /** Texture and blending of the last mesh. */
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
    // A pose cached before its picture was freed still refers to the empty texture.
    if (this.#pose?.parts.some(({ look }) => look.texture?.released)) {
      this.moveBones();
      this.#pose = null;
    }
    if (this.#pose) this.#show(this.#pose);
    else this.renderSlots();
  }

  /** Whether the skeleton has its own skin or colour, so that it cannot share cached poses. */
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

  /** Position of a bone in the displayed pose; null if it does not exist. */
  boneAt(name: string): BonePlace | null {
    const known = this.#pose?.bones.get(name);
    if (known !== undefined) return known;
    this.moveBones();
    const place = this.skeleton && placeOf(this.skeleton, name);
    this.#pose?.bones.set(name, place);
    return place;
  }

  /** Calculates the bones for the displayed pose. */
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

  /** Returns the triangle buffer for a slot. Consecutive slots with the same look share one. */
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
  const bone = name ? skeleton.findBone(name) : null;
  if (!root || !bone) return null;
  const [from, to] = [root.appliedPose, bone.appliedPose];
  let rotation = 0;
  for (let b: Bone | null = bone; b; b = b.data.name === ROOT ? null : b.parent) rotation += b.appliedPose.rotation;
  const { scaleX, scaleY } = to;
  // In skeleton files the y axis points up.
  return { x: to.worldX - from.worldX, y: from.worldY - to.worldY, rotation, scaleX, scaleY };
}
