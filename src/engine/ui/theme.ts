import type { DisplayObject } from '../display/DisplayObject';
import type { Layout } from './layout/Layout';

export type SkinValue = string | number | boolean | readonly number[];
export type SkinValues = Record<string, SkinValue>;

/** An element in a compiled skin. */
export interface SkinNode {
  /** The name of an engine component, a game class or a skin. */
  type: string;
  /** The member of the component that refers to this element. */
  id?: string;
  props?: SkinValues;
  layout?: { type: string; props?: SkinValues };
  children?: SkinNode[];
  /** Values for certain states: state → property → value. */
  inStates?: Record<string, SkinValues>;
  /** Created when the component first uses one of its parts; see `Component.showPart`. */
  late?: true;
}

/** A compiled skin: properties of the component itself and the elements inside it. */
export interface SkinData extends Omit<SkinNode, 'type' | 'id'> {
  /** The names of the states. The first one is the default. */
  states?: string[];
}

export type ElementClass = new () => DisplayObject;

const reported = new Set<string>();

/** Logs each message only once. */
export function reportOnce(message: string): void {
  if (reported.has(message)) return;
  reported.add(message);
  console.warn(message);
}

/** Class → its default skin. */
const ownSkins = new Map<unknown, string>();

/** All skins by name, and the classes that can be used in skins. */
export const theme = {
  skins: new Map<string, SkinData>(),
  /** Components by their names in skins. The game can replace them with its own classes. */
  elements: new Map<string, ElementClass>(),
  layouts: new Map<string, new () => Layout>(),
  /** Finds a class of the game by name. The game replaces this function. */
  classes: (_name: string): ElementClass | undefined => undefined,
  /** Returns the registered class name of an object. The game replaces this function. */
  nameOf: (_object: object): string | undefined => undefined,

  add(skins: Record<string, SkinData>): void {
    for (const [name, skin] of Object.entries(skins)) theme.skins.set(name, skin);
    ownSkins.clear();
  },

  /** Returns the default skin of an object: the class name followed by "Skin", or the same for the nearest superclass that has one. */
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
