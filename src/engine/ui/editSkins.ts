import { Container } from '../display/Container';
import type { DisplayObject } from '../display/DisplayObject';
import { Component } from './Component';
import { type SkinData, theme } from './theme';

/** Applies edited skins to everything that is shown below `root`, while the game is running. */
export function editSkins(root: DisplayObject, skins: Record<string, SkinData>): void {
  theme.add(skins);
  const visit = (object: DisplayObject) => {
    if (object instanceof Component && object.skinName in skins) object.skinEdited();
    if (object instanceof Container) for (const child of [...object.children]) visit(child);
  };
  visit(root);
}
