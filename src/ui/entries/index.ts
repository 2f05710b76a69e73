export { type ActivityEntry, activity, countShopDay, shopEnd, timeLeft } from './activity';
export { type Entry, type EntryClass, EntryRule, entry, type PictureButton, showPicture } from './entry';
export * from './pictures';
export { getTypeList, Type } from './popRules';
export * from './questions';
export { secondRow, stillToCome, system } from './system';
