/**
 * Classes that existing code refers to but that do not exist yet. Remove a name when you build its class; add one when your code needs a
 * class of another feature. `npm run awaited Mail` lists the class names expected of a feature.
 */
export type AwaitedName = 'AppearanceConfig' | 'HeroInfoAttrDetailView' | 'SuperVipPanel' | 'TTFeedTip';
