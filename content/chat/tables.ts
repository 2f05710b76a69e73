import { Item, words } from '../kit';
import { fromLevel } from '../systems';

/** In the order of the pictures. */
const faceNames = ['微笑', '大笑', '委屈', '喜欢', '生气', '酷', '困了', '惊讶', '尴尬', '流泪', '调皮', '眨眼'];
/** The number of emojis in a group, and the price of the group that is sold. */
const FACES = 12;
const PRICE = 10;
const [TALK, TALK_OF_ALL] = [110, 121];

const face = (id: number, more: object) => [
  id,
  { id, icon: `emoji_${id}`, name: words(faceNames[(id - 1) % FACES]), ...more },
];
const faces = faceNames.map((_, i) => i + 1);

/** Emojis, and the messages that the server sends to the world channel. */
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
    /** A player has reached another realm. */
    1: {
      id: 1,
      text: words('恭喜<font color=#a26f1d>{0}</font>突破至<font color=#a26f1d>{1}</font>，仙途更进一步'),
      params: { 0: 0, 1: 2 },
      worldShow: 1,
      name: words('天机阁'),
      head: 'head_001',
    },
    /** A player has found rare equipment. */
    2: {
      id: 2,
      text: words('<font color=#a26f1d>{0}</font>开启宝箱，得到一件<font color=#a26f1d>{1}</font>装备'),
      params: { 0: 0, 1: 0 },
      worldShow: 1,
      notice: 1,
      name: words('天机阁'),
      head: 'head_001',
    },
  },
  SystemConfig: {
    [TALK]: { id: TALK, name: words('世界聊天'), conditions: fromLevel(4) },
    [TALK_OF_ALL]: { id: TALK_OF_ALL, name: words('跨服聊天'), conditions: fromLevel(22) },
  },
};
