export { MountIconRule, mounts } from './feature';
export { MountModel } from './MountModel';
export { MountSwallowRewardView } from './MountSwallowRewardView';
export { ChatMountDetailPanel, OtherPlayerSwordDetailPanel } from './OtherPlayerSwordDetailPanel';
