/*
 * Describes the items around artifacts: materials, boxes and the artifacts themselves. The ids and
 * levels defined first are shared with the shop offers and the tables. Contents of boxes are
 * filtered from `kinds`, so a new kind enters the matching boxes without a change here. Materials
 * are exported apart from `artifactThings`, which holds only boxes and artifacts.
 */
import { ArtifactType } from '../../src/growth/artifacts/rules';
import { UseKind } from '../../src/shop/items/rows';
import type { Thing } from '../items/things';
import { fromLevel } from '../systems';
import { kinds, kindsOf } from './kinds';

const ARTIFACT = 16;

/** Upgrade materials for artifacts. */
export const [IRON, CHARM, HAMMER, ESSENCE, SPLINTER, SAND] = [52, 53, 54, 191, 192, 193];
/** Items that choose an element in advance, by element. */
export const SEEDS = [194, 195, 196, 197, 198];
export const [CHOICE, SOULFUL, PLAIN, FINE, CLOUDY] = [5041, 5042, 5043, 5044, 5045];

/** The levels from which artifacts of the first and second type, and quenching, are available. */
export const [FIRST_LEVEL, SECOND_LEVEL, QUENCH_LEVEL] = [11, 27, 32];

/**
 * The seeds take their ids from `SEEDS` by position, so the elements must be listed in the same
 * order there.
 */
export const materials = [
  { id: IRON, called: '星陨铁', says: '自天外而来，用来提升法宝', icon: 'item_ore', quality: 3 },
  { id: CHARM, called: '定炉符', says: '贴上此符，法宝提升必定成功', icon: 'item_talisman', quality: 5 },
  { id: HAMMER, called: '天工锤', says: '锻造法宝，唤醒其中的器魂', icon: 'item_hammer', quality: 5 },
  { id: ESSENCE, called: '五行精魄', says: '淬炼法宝，令其再上层楼', icon: 'item_essence', quality: 7 },
  { id: SPLINTER, called: '精魄残片', says: '十片可抵一枚五行精魄', icon: 'item_shard', quality: 5 },
  { id: SAND, called: '离合砂', says: '淬炼与重炼五行时所用', icon: 'item_powder_violet', quality: 6 },
  ...['金', '木', '水', '火', '土'].map((element, i) => ({
    id: SEEDS[i],
    called: `${element}灵种`,
    says: `淬炼或重炼时使用，必得${element}行，且与器灵相合`,
    icon: `item_seed_${i + 1}`,
    quality: 7,
  })),
];

const box = (id: number, called: string, says: string, icon: string, quality: number, use: Thing['use']): Thing => ({
  id,
  called,
  says,
  icon,
  quality,
  use,
});

/** A box with a random artifact. `chances` contains the probability of each quality. */
function byLuck(type: ArtifactType, chances: Record<number, number>): Thing['use'] {
  // Leaves out qualities without a chance and artifacts that come with stars. Each kind gets the
  // full weight of its quality, so the chances only hold while each quality has equally many
  // kinds: with four each, 60, 32 and 8 sum to 400, and quality 3 gets 240 of it, or 60%.
  // `weights` follows the order of `inside`, whereas the integer keys of `gives` are listed in
  // ascending order; the two agree because `kinds` lists these ids in ascending order.
  const inside = kinds.filter((kind) => kind.type === type && chances[kind.quality] && !kind.stars);
  return {
    type: UseKind.DropBox,
    gives: Object.fromEntries(inside.map(({ id }) => [id, 1])),
    weights: inside.map(({ quality }) => chances[quality]),
    conditions: fromLevel(type === ArtifactType.Main ? FIRST_LEVEL : SECOND_LEVEL),
  };
}

/**
 * The first two boxes offer a choice and need no weights. The soulful one takes exactly the kinds
 * with `stars`, which the random boxes exclude.
 */
const boxes: Thing[] = [
  box(CHOICE, '法宝匣', '内藏数件六品法宝，任选其一', 'item_chest_silver', 7, {
    type: UseKind.ArtifactBox,
    gives: kindsOf(({ type, quality }) => type === ArtifactType.Main && quality === 6),
    conditions: fromLevel(FIRST_LEVEL),
  }),
  box(SOULFUL, '通灵法宝匣', '内藏有灵之宝，任选其一，星级随缘', 'item_chest_jade', 8, {
    type: UseKind.SpecialArtifactBox,
    gives: kindsOf(({ stars }) => stars),
    conditions: fromLevel(FIRST_LEVEL),
  }),
  box(
    PLAIN,
    '玄铁宝匣',
    '开出一件三至五品的法宝',
    'item_chest_wood',
    4,
    byLuck(ArtifactType.Main, { 3: 60, 4: 32, 5: 8 }),
  ),
  box(
    FINE,
    '紫金宝匣',
    '开出一件四至七品的法宝',
    'item_chest_gold',
    6,
    byLuck(ArtifactType.Main, { 4: 45, 5: 38, 6: 14, 7: 3 }),
  ),
  box(
    CLOUDY,
    '云纹宝匣',
    '开出一件四至七品的护身法宝',
    'item_chest_jade',
    6,
    byLuck(ArtifactType.Second, { 4: 45, 5: 38, 6: 14, 7: 3 }),
  ),
];

/** Without `param`: the figure keeps the kind of weapon that the player has chosen. */
export const artifactThings: Thing[] = [
  ...boxes,
  ...kinds.map(({ id, name, says, quality }) => ({
    id,
    called: name,
    says,
    icon: `artifact_${id}`,
    quality,
    type: ARTIFACT,
    ifShow: 0,
  })),
];
