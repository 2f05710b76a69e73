import type { WearRow } from '../../src/role/looks/tables';
import { silk, words } from '../kit';

/** Clothes come in pairs of sets, for men and women. The ids of their figures consist of the set and the kind of clothes. */
const FIRST_SET = 304;

const kinds = [
  { type: 301, kind: 1, words: ['长剑', '折扇', '长弓', '法杖', '长枪'], ofPair: ['如意', '玉剑'] },
  { type: 302, kind: 2, words: ['发冠', '发冠', '发带', '斗笠', '战盔'], ofPair: ['花冠', '发簪'] },
  { type: 303, kind: 3, words: ['道袍', '长衫', '猎装', '僧衣', '战甲'], ofPair: ['喜服', '云裳'] },
  { type: 309, kind: 9, words: ['长裤', '长裤', '皮裤', '布裤', '腿甲'], ofPair: ['锦裤', '长裤'] },
];

/** The names of the styles. Each has a version for men and one for women. */
export const styles = ['青岚', '书墨', '逐风', '云水', '镇岳'];
/** The five basic styles, then their versions in other colours. */
const allStyles = [...styles, '绯霞', '黛墨', '赤翎', '紫云', '玄甲', '翠羽', '丹枫', '霜华', '比翼', '连枝'];

/** The last two styles belong to a pair. */
const FIRST_OF_PAIR = 13;

const ATTRIBUTES: Record<number, number> = { 301: 12, 302: 11, 303: 13, 309: 14 };
/** How clothes can be obtained. */
const [BY_EQUIPMENT, BY_SUIT] = ['获得同款装备后解锁', '解锁对应套装后获得'].map(words);

/** The fashion of a kind in a style. */
export const clothesId = (type: number, style: number): number => type * 1000 + style + 1;

export const clothesIcon = (type: number, style: number): string => `clothes_${type}_${style}`;

/** The four pieces of a style. */
export const piecesOf = (style: number): number[] => kinds.map(({ type }) => clothesId(type, style));

/** The face for a style. */
export const faceOf = (style: number, gender: number): number => (FIRST_SET + 2 * style + gender) * 100;

const pieces = kinds.flatMap(({ type, kind, words, ofPair }) =>
  allStyles.map((style, i) => ({
    id: clothesId(type, i),
    type,
    kind,
    i,
    word: style + (ofPair[i - FIRST_OF_PAIR] ?? words[i % words.length]),
  })),
);

export const clothesRows: Record<number, WearRow> = Object.fromEntries(
  pieces.map(({ id, type, kind, i }) => [
    id,
    {
      id,
      itemId: id,
      type,
      appearIds: [0, 1].map((gender) => faceOf(i, gender) + kind),
      attrs: { [ATTRIBUTES[type]]: 50 + 10 * i },
      desc: i < styles.length ? BY_EQUIPMENT : BY_SUIT,
      swaps: silk(3),
    },
  ]),
);

export const clothesItems = Object.fromEntries(
  pieces.map(({ id, type, i, word }) => [
    id,
    { id, name: words(word), desc: words(word), icon: clothesIcon(type, i), quality: 4 + (i % 4), type: 10 },
  ]),
);

/** The two fighters on the feed card: the first item id of their clothes, and their style. */
const CARD_FIGHTERS = [
  [31_100, 3],
  [29_150, 8],
];
export const cardClothes = Object.fromEntries(
  CARD_FIGHTERS.flatMap(([first, style]) =>
    kinds.map(({ type, kind }) => {
      const like = clothesId(type, style);
      return [first + kind, { ...clothesItems[like], id: first + kind, type: 3, param: like }];
    }),
  ),
);

export const nameOfPiece = (id: number): string => pieces.find((piece) => piece.id === id)!.word;
