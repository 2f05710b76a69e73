export { profile } from './feature';
export { HeroInfoAttrItem, HeroInfoAttrItemBg, HeroInfoAttrView } from './HeroInfoAttrView';
export { SetBirthdayDateView } from './SetBirthdayDateView';
