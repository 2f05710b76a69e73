import type { DisplayObject } from '../display/DisplayObject';
import type { Component } from './Component';

type Value = string | number | boolean | readonly number[];

/** One element of a compiled skin. */
export interface SkinNode {
  /** A component of the engine, a class of the game, or a skin. */
  type: string;
  /** The member of the component under which the element is reached. */
  id?: string;
  props?: Record<string, Value>;
  layout?: { type: string; props?: Record<string, Value> };
  children?: SkinNode[];
  /** Values that hold in some states only: state → property → value. */
  states?: Record<string, Record<string, Value>>;
}

export interface SkinData {
  /** Size, layout and other properties of the component itself. */
  props?: Record<string, Value>;
  layout?: SkinNode['layout'];
  states?: string[];
  children: SkinNode[];
}

export type ElementClass = new () => DisplayObject;

const reported = new Set<string>();

/** Says once what is missing. */
export function reportOnce(message: string): void {
  if (reported.has(message)) return;
  reported.add(message);
  console.warn(message);
}

/** All skins by name, and the classes that skins name. */
export const theme = {
  skins: new Map<string, SkinData>(),
  /** Components of the engine by their name in skins. */
  elements: new Map<string, ElementClass>(),
  layouts: new Map<string, new () => object>(),
  /** Finds a class of the game; the game sets it. */
  classes: (_name: string): ElementClass | undefined => undefined,
  /** The name under which an object's class is registered; the game sets it. */
  nameOf: (_object: object): string | undefined => undefined,
  /** Components on the stage, so that a changed skin can reach them while somebody edits it. */
  shown: new Set<Component>(),

  add(skins: Record<string, SkinData>): void {
    for (const [name, skin] of Object.entries(skins)) theme.skins.set(name, skin);
  },

  /** Takes changed skins into the running page. */
  reload(skins: Record<string, SkinData>): void {
    theme.add(skins);
    for (const component of [...theme.shown]) if (skins[component.skinName]) component.rebuildSkin();
  },
};
