/*
 * Registers rare events while the module loads: each story, trial or choice call pushes rows to
 * the lists shared through write.ts, and a choice adds buttons too. Nothing is exported, so
 * tables.ts imports the module for this effect alone. The closing stories refer back to options of
 * the two choices above them through `memory`, which makes event numbers and option positions
 * references that have to stay put.
 */
import { choice, story, trial } from './write';

// ---- rare encounters, which vary lives with similar events

const early = [1, 3] as const;
const middle = [2, 5] as const;
const late = [4, 7] as const;

story(401, { at: early, weight: 6 }, '你救下的一只蚂蚁带着全家搬走了你屋里的米，又搬回来一颗灵丹。', {
  karma: 2,
  mana: 4,
});
story(402, { at: early, weight: 6, needs: { luck: 10 } }, '你被石头绊了一跤。石头是灵石，坑里还有一箱。', {
  wealth: 10,
  luck: 1,
});
story(403, { at: early, weight: 8, needs: { charm: 10 } }, '说书先生把你编进了故事，镇上的孩子开始学你走路。', {
  charm: 4,
  agility: 1,
});
story(404, { at: middle, weight: 8, needs: { wood: 3 } }, '你随手插下的柳枝，一夜长成了三里柳林。', {
  wood: 2,
  mana: 3,
  potential: 3,
});
story(405, { at: middle, weight: 8, needs: { fire: 4 } }, '火山口的老火精请你喝酒，酒是岩浆温的。', {
  fire: 2,
  body: 4,
  potential: 2,
});
story(406, { at: middle, weight: 8, needs: { metal: 4 } }, '剑冢里三千把剑同时出鞘，朝你低下了剑尖。', {
  metal: 2,
  agility: 5,
  potential: 2,
});
story(407, { at: middle, weight: 8, needs: { earth: 3 } }, '你在山洞里睡了一觉，山替你挡了一冬的风雪。', {
  earth: 2,
  body: 5,
  potential: 2,
});
story(408, { at: middle, weight: 8, needs: { water: 3 } }, '江神嫁女，缺一位证婚人。你收到了一船珍珠。', {
  water: 2,
  wealth: 9,
  charm: 2,
});
story(409, { at: late, weight: 30, needs: { karma: 20 } }, '你路过的每座城都有人给你开门，门后都是热饭。', {
  karma: 4,
  luck: 3,
  potential: 4,
});
story(410, { at: late, weight: 16, needs: { demon: 8 } }, '魔渊之下有人替你留了把椅子。你坐了坐，太硬，又回来了。', {
  demon: 2,
  mana: 6,
  potential: 4,
});

// At insight 9 the chance is 55 %, stored as rate 5500. Without `fatal`, a failure is expressed
// through `costs` alone, here one point of agility.
trial(421, { at: early, weight: 7 }, '宗门藏书阁夜里失窃，巡夜的偏偏是你。', {
  test: ['insight', 9],
  chance: 55,
  good: '你在书架后逮住了一只识字的老鼠，它已经看到第三层了。',
  brings: { insight: 4, charm: 1 },
  bad: '你追了一夜自己的影子。',
  costs: { agility: -1 },
});
trial(422, { at: late, weight: 8 }, '域外天魔与你对弈，赌注是一座城。', {
  test: ['insight', 22],
  chance: 58,
  good: '第三百手，天魔掀了棋盘，又自己一颗颗捡起来，走了。',
  brings: { karma: 6, insight: 4, potential: 3 },
  bad: '你输了半子，好在城里的人三天前就被你送走了。',
  costs: { wealth: -8 },
});

// Becomes event 44100 with options 44101 to 44103, numbered by position. Story 461 refers to the
// first, so an option inserted before it would redirect that memory.
choice(441, { at: middle, weight: 10 }, '一座城的人都在等一场不会来的雨。', '祭台上绑着一个七岁的孩子。', [
  ['割断绳子', '全城的人追了你三十里。第三十一里，下雨了。', { karma: 6, agility: 3 }],
  ['替龙王写封信', '信烧到一半，云里伸出一只爪子，盖了个章。', { charm: 4, water: 2, potential: 2 }, { charm: 12 }],
  ['剑指苍天', '你劈开了云，也劈掉了半座山。雨是咸的，龙王哭了。', { mana: 5, demon: 2, potential: 2 }, { mana: 12 }],
]);
choice(442, { at: [3, 6], weight: 10 }, '你在旧书里翻到一张自己的画像，落款在八百年前。', '画中人的手指着一个方向。', [
  ['顺着手指去找', '路的尽头是一间茶馆，掌柜说：你的位子一直留着。', { insight: 4, luck: 3, potential: 3 }],
  ['给画像添两撇胡子', '当晚你的脸上长出了两撇胡子，刮不掉。倒也威风。', { charm: 5 }],
  ['烧掉画像', '灰烬里落出一枚旧戒指，戴上正好。', { mana: 4, wealth: 5 }],
]);

// ---- consequences of these choices in later lives

story(461, { at: [1, 5], memory: [441, 1] }, '一位布衣宰相路过你家门口，留下一把伞：前世我七岁，你割断了一根绳子。', {
  charm: 5,
  karma: 3,
  potential: 3,
});
story(462, { at: [1, 5], memory: [442, 1] }, '茶馆掌柜端来一碗热茶，问你：这一世，还是老样子？', {
  insight: 5,
  luck: 2,
  potential: 3,
});
// `memory` turns into 44202, and building the condition also records that id, so withMemories
// later marks the button as remembered.
story(463, { at: [1, 1], isBirth: true, memory: [442, 2] }, '你生下来就有两撇胡子。接生婆吓得多收了两枚铜钱。', {
  charm: 4,
  luck: 3,
});
