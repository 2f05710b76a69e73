import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import type { Mount } from './rules';

const mount = (star: number): Mount => ({
  uid: 1,
  id: 22_272,
  level: 12,
  star,
  skills: [{ id: 105, quality: 7, level: 1 + star }],
  lock: false,
});

export const samples: Samples = {
  ChatMountDetailPanel: () => [mount(2)],
  MountHandbookDetailView: () => [22_272, [22_253, 22_272]],
  MountSwallowRewardView: () => [mount(2), mount(4)],
  MountSwallowView: () => [GameModules.MountModel.getEquippedMount()],
  OtherPlayerSwordDetailPanel: () => [mount(2)],
};
