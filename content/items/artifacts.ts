/*
 * Turns one short list of artifacts into four exports. The list is split by whether an entry has
 * `stars`, and each half feeds one choice box and one set of attribute rows, so adding an entry
 * updates its box and its row together. The item rows are made from the whole list.
 */
import { UseKind } from '../../src/shop/items/rows';
import type { Thing } from './things';

const ARTIFACT = 16;

/** Artifacts, for the boxes that hold them. The attribute is what each is known for. */
const artifacts = [
  { id: 16_101, called: '照夜灯', icon: 'item_lantern', attribute: 101 },
  { id: 16_102, called: '定风珠', icon: 'item_gem_blue', attribute: 103 },
  { id: 16_103, called: '断水尺', icon: 'item_staff', attribute: 105 },
  { id: 16_104, called: '听雷鼓', icon: 'item_drum', attribute: 106 },
  { id: 16_201, called: '九曜宝伞', icon: 'item_fan', attribute: 102, stars: [3, 5] },
  { id: 16_202, called: '太虚铃', icon: 'item_token', attribute: 104, stars: [3, 6] },
];
/**
 * An entry with `stars: []` would still count as special, because an empty array is truthy. Leave
 * the field out for a usual artifact.
 */
const usual = artifacts.filter(({ stars }) => !stars);
const special = artifacts.filter(({ stars }) => stars);
const oneOfEach = (list: typeof artifacts) => Object.fromEntries(list.map(({ id }) => [id, 1]));

export const artifactBoxes: Thing[] = [
  {
    id: 5041,
    called: '法宝匣',
    says: '内藏数件法宝，任选其一',
    icon: 'item_chest_silver',
    quality: 7,
    use: { type: UseKind.ArtifactBox, gives: oneOfEach(usual) },
  },
  {
    id: 5042,
    called: '通灵法宝匣',
    says: '内藏有灵之宝，任选其一，星级随缘',
    icon: 'item_chest_jade',
    quality: 8,
    use: { type: UseKind.SpecialArtifactBox, gives: oneOfEach(special) },
  },
];

/** What the boxes hold. */
export const artifactThings: Thing[] = artifacts.map(({ id, called, icon }) => ({
  id,
  called,
  says: '世间少有的法宝',
  icon,
  quality: 7,
  type: ARTIFACT,
  ifShow: 0,
}));

export const artifactRows = Object.fromEntries(
  usual.map(({ id, attribute }) => [id, { id, quality: 7, type: 1, initAttrs: [{ id: attribute }] }]),
);
/**
 * The listed stars become keys with the value 1: 16_201 gets `mainType: 102` and `skillStar: { 3:
 * 1, 5: 1 }`.
 */
export const specialArtifactRows = Object.fromEntries(
  special.map(({ id, attribute, stars = [] }) => [
    id,
    { id, mainType: attribute, skillStar: Object.fromEntries(stars.map((star) => [star, 1])) },
  ]),
);
