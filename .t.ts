/*
 * Prints the size and names of the compiled start skins, then the element types that neither
 * theme, start module nor skins provide.
 */
import './src/engine/headless';
import { compileSkins } from './tools/skins';
import { theme } from './src/engine';
import * as start from './src/start';
const skins=compileSkins().start; console.log(JSON.stringify(skins).length, Object.keys(skins).join(' '));
const t=(n:any):string[]=>[n.type??[],(n.children??[]).map(t)].flat(9);
console.log(new Set(Object.values(skins).flatMap(t).filter(x=>!theme.elements.has(x)&&!(x in start)&&!(`${x}Skin` in skins))));
