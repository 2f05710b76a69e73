import { resources, type SkinNode, theme } from '../../engine';

/** Members of skin elements that contain a picture. */
const PICTURES = ['source', 'icon'];

/** Adds the pictures of a skin element, and of the skins that it contains. */
function collect({ type, props = {}, children = [] }: SkinNode, pictures: Set<string>, skins: Set<string>): void {
  for (const key of PICTURES) if (typeof props[key] === 'string') pictures.add(props[key]);
  for (const skin of [`${type}Skin`, `${props.itemRenderer}Skin`, props.skinName])
    addSkin(String(skin), pictures, skins);
  for (const child of children) collect(child, pictures, skins);
}

function addSkin(name: string, pictures: Set<string>, skins: Set<string>): void {
  const skin = theme.skins.get(name);
  if (!skin || skins.has(name)) return;
  skins.add(name);
  collect({ type: '', ...skin }, pictures, skins);
}

/** The pictures in the skin of a window, and in the skins of the cells and parts inside it, that have not loaded yet. */
export function unloadedPictures(window: string): string[] {
  const pictures = new Set<string>();
  addSkin(`${window}Skin`, pictures, new Set());
  return [...pictures].filter((name) => resources.has(name) && !resources.get(name));
}
