import { Item } from '../kit';
import { fromLevel } from '../systems';
import { faceNames } from './texts';

const FACE_NAME = 95_111_000;
/** The faces of a group that everybody has, and of one that is sold. */
const FACES = 12;
const PRICE = 10;
const [TALK, TALK_OF_ALL] = [110, 121];

const face = (id: number, more: object) => [
  id,
  { id, icon: `emoji_${id}`, name: FACE_NAME + ((id - 1) % FACES), ...more },
];
const faces = faceNames.map((_, i) => i + 1);

/** What players talk with, and what the world tells them. */
export const tables = {
  EmojiConfig: Object.fromEntries([
    ...faces.map((id) => face(id, { group: 1, isSceneUse: 1 })),
    ...faces.map((id) => face(FACES + id, { group: 2, isSceneUse: 0, consume: [{ id: Item.Jade, count: PRICE }] })),
  ]),
  EmojiGroupConfig: {
    1: { id: 1, isLinkage: 0, icon: 'emoji_1', priority: 200 },
    2: { id: 2, isLinkage: 1, icon: 'emoji_13', isBuy: 1, priority: 100 },
  },
  MessageConfig: {
    /** Somebody has reached another realm. */
    1: { id: 1, text: 95_110_001, params: { 0: 0, 1: 2 }, worldShow: 1, name: 95_110_000, head: 'head_001' },
    /** Somebody has found a piece of a rare quality. */
    2: {
      id: 2,
      text: 95_110_002,
      params: { 0: 0, 1: 5 },
      worldShow: 1,
      notice: 1,
      name: 95_110_000,
      head: 'head_001',
    },
  },
  SystemConfig: {
    [TALK]: { id: TALK, name: 95_110_110, icon: 'entry_chat_png', conditions: fromLevel(4) },
    [TALK_OF_ALL]: { id: TALK_OF_ALL, name: 95_110_121, icon: 'entry_chat_png', conditions: fromLevel(22) },
  },
};
