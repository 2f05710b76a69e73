/*
 * Builds each listed figure, reads its binary and its JSON file with the spine runtime, and checks
 * both the required names and the resulting shapes. Each row holds the name of a figure, its clips
 * and its bones, and becomes one test.
 */
import * as spine from '@esotericsoftware/spine-core';
import { expect, it } from 'vitest';
import { buildRig } from '.';

/**
 * Each piece ends with a space, which keeps its last name apart from the first name of the next
 * piece.
 */
const ROLE =
  'm_stand_1 m_stand_2 m_stand_3 m_stand_back_1 m_turn_back_1 m_extra_1 m_walk_1 m_move_1 m_move_2 m_moveStop m_moveStop_2 ' +
  'm_dash_1_1 m_dash_1_2 dash_normal m_jump_1 m_jump_2 m_jump_3 m_jump_4 m_jump_5 m_attack_1_a m_attack_2_a m_attack_3_a ' +
  'm_attack_4_a m_attack_6_a m_attack_7_a m_attack_8_a m_attack_1_b m_attack_2_b m_attack_3_b m_attack_4_b hurt hurt_1 die stun ' +
  'gain dig';
const OTHERS = 'stand move m_stand m_stand_jx admission attack a_1 a_2';
const HOOKS = 'p_s center p_h p_o p_l seat scale p_bubble p_atk p_wq_touch p_smoke';
const figures = [
  ['hero', `${ROLE} ${OTHERS}`, HOOKS],
  ['fox', `${ROLE} ${OTHERS}`, HOOKS],
  ['box', 'a_1 a_2 a_4 a_5 a_6 a_7 a_8 a_9 a_10 a_32 a_33 a_34 a_35 a_36 a_37 a_38 a_39', HOOKS],
  ['hero_body', ROLE, 'root'],
  ['hero_bones', ROLE, `${HOOKS} seat_nv wuqi_1 huoba_1`],
  ['flyingSword', ROLE, 'seat'],
  ['leafling_elf', `${ROLE} ${OTHERS}`, HOOKS],
  ['sp_ui_dianji', 'a_1 a_2 a_3 a_4', 'center'],
] as const;

it.each(figures)('%s has all required animations and attachment points', async (name, clips, hooks) => {
  const { skel, json, atlas } = await buildRig(name);
  // The pages get no textures, because only names, opacity and geometry are compared.
  const loader = new spine.AtlasAttachmentLoader(new spine.TextureAtlas(atlas));
  const binary = new spine.SkeletonBinary(loader).readSkeletonData(skel.buffer);
  const plain = new spine.SkeletonJson(loader).readSkeletonData(json);
  // A missing clip has no duration and fails here too.
  for (const clip of clips.split(' ')) expect(binary.findAnimation(clip)?.duration, clip).toBeGreaterThan(0.1);
  for (const hook of hooks.split(' ')) expect(binary.findBone(hook), hook).toBeTruthy();

  // The binary and the JSON file must show the same poses.
  const shown = [binary, plain].map((data) => {
    const skeleton = new spine.Skeleton(data);
    // Takes the second to last animation of each file, so both must list their animations in the
    // same order.
    data.animations.at(-2)!.apply(skeleton, 0, 0.23, false, null, 1, spine.MixFrom.setup, false, false, false);
    skeleton.updateWorldTransform(spine.Physics.none);
    const corners = skeleton.slots.flatMap((slot) => {
      const vertices: number[] = [];
      const { attachment } = slot.appliedPose;
      if (attachment instanceof spine.MeshAttachment)
        attachment.computeWorldVertices(skeleton, slot, 0, attachment.worldVerticesLength, vertices, 0, 2);
      else if (attachment instanceof spine.RegionAttachment)
        attachment.computeWorldVertices(slot, attachment.getOffsets(slot.appliedPose), vertices, 0, 2);
      // A slot without an attachment still adds its opacity.
      return [slot.appliedPose.color.a, ...vertices];
    });
    // Compares tenths, so 12.34 becomes 123 and tiny differences in precision rarely matter.
    return corners.map((value) => Math.round(value * 10));
  });
  expect(shown[0]).toEqual(shown[1]);
  // Two empty lists would also be equal, so at least one value per slot is required.
  expect(shown[0].length).toBeGreaterThanOrEqual(binary.slots.length);
});
