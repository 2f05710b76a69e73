export { type ShowData, ShowDataKey, ShowPartType } from './avatarParts';
export { mountFigure } from './mountFigure';
export { followBone, glow, playIn, playOnce, playOver, showDecoration, showStanding, showSubject } from './playing';
export { RoleShowSpine } from './RoleShowSpine';
export { SkeletonAnimation } from './SkeletonAnimation';
export { SkeletonRenderer } from './SkeletonRenderer';
export { SkeletonVirtualRenderer } from './SkeletonVirtualRenderer';
export { SpineHelper } from './SpineHelper';
export { Track } from './Track';
