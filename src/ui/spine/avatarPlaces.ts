/*
 * Connects each part type with the name under which a figure offers its skeleton and with the
 * group that holds it. One table serves both the type of the named members and the getters that
 * are added to a prototype at run time, so the two cannot diverge. A part type without an entry is
 * a compile error.
 */
import { ShowPartType as Part } from './avatarParts';
import type { SkeletonAnimation } from './SkeletonAnimation';

/** Member name of each part's skeleton, and the skin group that contains it. */
export const places = {
  [Part.toukui]: ['toukuiModel', 'toukuiModelGroup'],
  [Part.toukui_b]: ['toukuiBackModel', 'toukuiBackModelGroup'],
  [Part.shenti]: ['shentiModel', 'shentiModelGroup'],
  [Part.kuzi]: ['tuiModel', 'tuiModelGroup'],
  [Part.shou]: ['shouModel', 'shouModelGroup'],
  [Part.wuqi]: ['wuqiModel', 'wuqiModelGroup'],
  [Part.lian]: ['lianModel', 'lianModelGroup'],
  [Part.sword]: ['swordModel', 'swordModelGroup'],
  [Part.wing]: ['wingModel', 'wingModelGroup'],
  [Part.wuqiEff]: ['wuqiEffModel', 'wuqiEffGroup'],
  [Part.sword_f]: ['swordFrontModel', 'swordFrontModelGroup'],
  [Part.sword_m]: ['swordMiddleModel', 'swordMiddleModelGroup'],
  [Part.spirit]: ['spiritModel', 'spiritModelGroup'],
  [Part.shenti_b]: ['shentiBackModel', 'shentiBackModelGroup'],
  [Part.huoba]: ['huobaModel', 'huobaModelGroup'],
  [Part.shovel]: ['shovelModel', 'shovelModelGroup'],
  [Part.equipEff_f]: ['equipEffFrontModel', 'equipEffFrontModelGroup'],
  [Part.equipEff_b]: ['equipEffBackModel', 'equipEffBackModelGroup'],
  [Part.sword_b]: ['swordBackModel', 'swordBackModelGroup'],
  [Part.otherWuqi]: ['otherWuqiModel', 'otherWuqiModelGroup'],
  [Part.boneAction]: ['boneAction', 'followUpdateGroup1'],
} as const satisfies Record<Part, readonly [name: string, group: keyof RoleShowSpineSkin]>;

/**
 * The names stay literal types because the table is constant. A member is undefined while its part
 * has no entry in showPartMap.
 */
export type AvatarFigures = { readonly [Name in (typeof places)[Part][0]]: SkeletonAnimation | undefined };

/** Defines a getter for each part in the class's `showPartMap`. */
export function offerFigures({ prototype }: { prototype: object }): void {
  // The keys of the table arrive here as strings, such as '6' for wuqi, which find the same
  // entries in showPartMap as the numbers. The properties cannot be redefined, so a second call
  // for the same prototype would throw.
  for (const [type, [name]] of Object.entries(places))
    Object.defineProperty(prototype, name, {
      // The map is read at each access, so a replaced or removed part is seen at once. There is no
      // setter; parts are changed through the map.
      get(this: { showPartMap: Partial<Record<string, SkeletonAnimation>> }) {
        return this.showPartMap[type];
      },
    });
}
