/*
 * Writes the events by which earlier lives echo in the present one, and then the endings of
 * completed lives. As with the childhood events, everything happens through calls made while the
 * module loads. An event's `memory` ties it to one option of an earlier choice, so the text can
 * take up what the player did then. The endings depend on their order, from specific conditions
 * down to one without any.
 */
import { choice, ending, story, trial } from './write';

// ---- consequences of choices in earlier lives

const any = [1, 6] as const;

// `memory` is the id of a choice and the position of the option, counted from 1. [141, 1] is the
// option of hiding the fox in one's clothes, which is why she recalls the warmth. Events 301 to
// 303 answer the three options of that choice; reordering them would attach the wrong story.
story(301, { at: any, memory: [141, 1] }, '一位白衣女子在雨中为你撑伞。她说：上一世，你的怀里很暖。', {
  entry: 211,
  karma: 2,
});
// The harshest of the three answers to choice 141: selling the fox can end a later life.
trial(302, { at: any, memory: [141, 2] }, '白狐的族人找到了你。他们说，前世那袋碎银，该还了。', {
  test: ['karma', 4],
  chance: 72,
  good: '你把一世的善行讲给他们听。族长沉默良久，说：两清了。',
  brings: { demon: -3, karma: 3, potential: 2 },
  bad: '雪地上多了一道血迹，一直拖进林子深处。这一次，没有人路过。',
  fatal: true,
});
story(303, { at: any, memory: [141, 3] }, '你受了重伤，一只九尾白狐衔来灵草。你不认得它，它认得你的灵力。', {
  mana: 5,
  body: 3,
  potential: 3,
});
story(304, { at: any, memory: [143, 2] }, '一个陌生的老乞丐盯着你看了很久：前世你告发了我，不过，我戒了。', {
  insight: 4,
  karma: 1,
});
story(305, { at: any, memory: [144, 1] }, '你从未学过剑，握剑的手却自己动了起来。那本无字书，你前世读过。', {
  agility: 6,
  potential: 3,
});
story(306, { at: any, memory: [144, 2] }, '掌心忽然发烫，浮出一个前世没想明白的字。这一世，你懂了。', {
  insight: 6,
  potential: 4,
});
story(307, { at: any, memory: [146, 2] }, '你在废弃药园挖出半坛灵石，坛上写着：我也是后来人。字迹和你的一模一样。', {
  wealth: 10,
  luck: 3,
});
story(308, { at: any, memory: [146, 3] }, '那坛灵石还在原处，灵气养了它一世，如今一枚抵得上十枚。', {
  wealth: 14,
  potential: 3,
});
// `entry` grants the trait with this id. The traits 211 to 214, granted by events here, are the
// ones of quality 6 among those found during a life.
story(309, { at: any, memory: [252, 1] }, '渡劫老祖指名要见你。他说幼时有人冲进火海救了他，他至今不知道那人的名字。', {
  entry: 212,
  potential: 3,
});
story(310, { at: any, memory: [255, 1] }, '一位白发剑仙在你面前跪下，叫你师父。论年纪，你还够不上做他的徒孙。', {
  entry: 213,
  charm: 2,
});
// Follows the third option of choice 255, while event 310 follows the first, so one pick leads to
// one of them. It starts at 2, not at 1 like most events here.
trial(311, { at: [2, 6], memory: [255, 3] }, '魔头屠城，用的是你前世随手传下的功法。全天下只有你知道破绽在哪。', {
  test: ['mana', 13],
  chance: 75,
  good: '你一指点在他眉心。他愣住，叫了一声师父，散成飞灰。',
  brings: { karma: 8, demon: -4, potential: 4 },
  bad: '破绽还在，你的手却慢了半分。种因得果，一世还清。',
  fatal: true,
});
story(312, { at: any, memory: [254, 2] }, '两个村子合成了一座城，城中央供着一口井。你喝了一口，是前世的味道。', {
  body: 4,
  karma: 4,
  potential: 2,
});
story(313, { at: any, memory: [251, 1] }, '会动的船在渡口等你：你上一世讲的那个故事，我讲给了好多人听。', {
  charm: 4,
  demon: -3,
  potential: 3,
});
story(315, { at: any, memory: [524, 3] }, '梳妆镜里的人先开了口：上一世你买下我，这一世，换我陪着你。', {
  luck: 4,
  body: 3,
  potential: 4,
});
story(316, { at: any, memory: [534, 3] }, '每到雨夜，天上便有一头鲸替你唱歌。它记得那八十一只仙鹤。', {
  entry: 214,
  water: 2,
});
story(317, { at: any, memory: [545, 3] }, '荒野中的石像朝你眨了眨眼：该我替你做梦了，你去忙吧。', {
  insight: 5,
  earth: 2,
  potential: 4,
});
story(318, { at: any, memory: [555, 1] }, '你与一个陌生人同时伸手去取同一盏灯。他说：这一世，来得正好。', {
  charm: 4,
  fire: 2,
  potential: 3,
});
story(319, { at: any, memory: [566, 3] }, '你在枕头底下摸到一支笔，笔杆还是温的。你写下两个字：顺遂。', {
  luck: 6,
  potential: 4,
});
// A memory can open a new choice as well. This one needs the third answer to choice 142, the one
// that cracked the stone.
choice(
  314,
  { at: [2, 6], memory: [142, 3] },
  '问心石从青云宗滚下山，停在你脚边。它身上那道缝，是你前世弄的。',
  '石头又问：打遍天下以后呢？',
  [
    ['接着打天上', '石头彻底裂开，里面掉出一块天外玄铁。', { metal: 4, body: 4, potential: 2 }],
    ['回家种地', '石头不说话了，跟着你回家，当了腌菜石。', { earth: 3, demon: -4, insight: 3 }],
    ['给石头道歉', '石头沉默良久，说：其实我也有不对。', { karma: 4, charm: 4 }],
  ],
);

// ---- endings of completed lives. The first matching one is used.

ending(901, [5, 9], { karma: 40 }, '你坐化那日，天下无风，万花齐开。人们说，这一世的你成了佛。');
// The order settles ties: a life with agility 50 and wealth 46 fits both 903 and 904 and gets 903,
// which stands first.
ending(902, [4, 9], { demon: 14 }, '你登上绝顶，回头已无来路。魔道史册的第一页，写着你的名字。寿元耗尽，一世终了。');
ending(903, [4, 9], { agility: 48 }, '你刺出最后一剑，剑尖停在一片落叶上。叶落，人去，剑意留在山间三百年。');
ending(904, [4, 9], { wealth: 45 }, '你富可敌国，临终把钱庄分给了伙计们。出殡那天，全城关门歇业。');
ending(905, [4, 9], { insight: 48 }, '你写完最后一卷道书，搁笔，合眼。窗外的学生们还在等下一句。');
ending(906, [4, 9], { charm: 45 }, '你在满堂宾客中含笑而逝。十七位故人为谁来写悼词，吵了三天。');
ending(907, [4, 9], { body: 48 }, '你站着走完了一生。后人把那座山改名为不倒峰。');
ending(908, [4, 9], { luck: 36 }, '你一生逢凶化吉，最后在摇椅上睡着了，手里还攥着一张中奖的签。');
ending(909, [4, 9], { mana: 48 }, '你把一身灵力还给了天地。那年冬天，十万里山河都没有下雪。');
// Has no condition and the widest range, so it catches the lives that fit nothing above. It must
// stay last, since an ending written after it would not be reached.
ending(910, [1, 9], {}, '寿元将尽，你煮了一壶茶，看完最后一场日落。这一世，平平静静地过完了。');
