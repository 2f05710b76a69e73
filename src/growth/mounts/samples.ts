/*
 * Gives argument lists for opening five mount windows, keyed by window name. Four use fixed,
 * made-up values; the swallowing window works on the player's equipped mount and first sends GM
 * commands for material if there is none at hand.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import { materialsFor } from './MountSwallowView';
import type { Mount } from './rules';

const mount = (star: number): Mount => ({
  uid: 1,
  id: 22_272,
  level: 12,
  star,
  skills: [{ id: 105, quality: 7, level: 1 + star }],
  lock: false,
});

/** The equipped mount, and others of its kind to absorb. */
async function swallowing(): Promise<[uid: number]> {
  const { MountModel: model } = GameModules;
  const uid = model.getEquippedMount();
  const mount = model.getMountDataByUid(uid);
  // Commands go out only when nothing can be absorbed, so repeated calls with material at hand add
  // nothing.
  if (mount && !materialsFor(mount).length)
    for (const [level, stars] of [
      [1, 0],
      [12, 9],
    ])
      await GameModules.SendGM(`mount ${mount.id} ${level} ${stars}`);
  return [uid];
}

export const samples: Samples = {
  ChatMountDetailPanel: () => [mount(2)],
  MountHandbookDetailView: () => [22_272, [22_253, 22_272]],
  MountSwallowRewardView: () => [mount(2), mount(4)],
  MountSwallowView: swallowing,
  OtherPlayerSwordDetailPanel: () => [mount(2)],
};
