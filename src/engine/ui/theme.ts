import type { DisplayObject } from '../display/DisplayObject';
import type { Layout } from './layout/Layout';

export type SkinValue = string | number | boolean | readonly number[];
export type SkinValues = Record<string, SkinValue>;

/** One element of a compiled skin. */
export interface SkinNode {
  /** A component of the engine, a class of the game, or a skin. */
  type: string;
  /** The member of the component under which the element is reached. */
  id?: string;
  props?: SkinValues;
  layout?: { type: string; props?: SkinValues };
  children?: SkinNode[];
  /** Values that hold in some states only: state → property → value. */
  inStates?: Record<string, SkinValues>;
}

/** A compiled skin: what the component itself gets, and the elements inside it. */
export interface SkinData extends Omit<SkinNode, 'type' | 'id'> {
  /** The names of its states. The first one is shown until another is asked for. */
  states?: string[];
}

export type ElementClass = new () => DisplayObject;

const reported = new Set<string>();

/** Says once what is missing. */
export function reportOnce(message: string): void {
  if (reported.has(message)) return;
  reported.add(message);
  console.warn(message);
}

/** Class → the skin that belongs to it by name. */
const ownSkins = new Map<unknown, string>();

/** All skins by name, and the classes that skins name. */
export const theme = {
  skins: new Map<string, SkinData>(),
  /** Components of the engine by their name in skins. A game can put classes of its own in their place. */
  elements: new Map<string, ElementClass>(),
  layouts: new Map<string, new () => Layout>(),
  /** Finds a class of the game; the game sets it. */
  classes: (_name: string): ElementClass | undefined => undefined,
  /** The name under which an object's class is registered; the game sets it. */
  nameOf: (_object: object): string | undefined => undefined,

  add(skins: Record<string, SkinData>): void {
    for (const [name, skin] of Object.entries(skins)) theme.skins.set(name, skin);
    ownSkins.clear();
  },

  /** The skin called like the object's class and "Skin"; where there is none, that of the nearest class above it. */
  ownSkin(object: object): string {
    const known = ownSkins.get(object.constructor);
    if (known !== undefined) return known;
    let found = '';
    for (let type = Object.getPrototypeOf(object); type && !found; type = Object.getPrototypeOf(type)) {
      const name = theme.nameOf(type);
      if (name && theme.skins.has(`${name}Skin`)) found = `${name}Skin`;
    }
    ownSkins.set(object.constructor, found);
    return found;
  },
};
