/*
 * Checks that the skins needed for the login use no component that is still missing at that time.
 * A type counts as present if the theme knows it, `start.ts` exports it, or it has a skin of its
 * own among them.
 */
import { expect, test } from 'vitest';
import { compileSkins } from '../tools/skins';
import { type SkinNode, theme } from './engine';
import * as start from './start';

test('all components in the skins of the login are loaded with it', () => {
  const skins = compileSkins().start;
  // Collects the types of a node and its descendants, including item renderers named in
  // properties. A missing type becomes an empty array, which flat removes.
  const typesIn = ({ type, props, children = [] }: Partial<SkinNode>): string[] =>
    [type ?? [], (props?.itemRenderer as string) ?? [], children.map(typesIn)].flat(9);
  const missing = Object.values(skins)
    .flatMap(typesIn)
    .filter((type) => !theme.elements.has(type) && !(type in start) && !(`${type}Skin` in skins));
  expect([...new Set(missing)]).toEqual([]);
});
