/*
 * Fills the later worlds with events as the module loads, pushing rows and buttons through
 * write.ts for tables.ts to read. Small helpers build the shared conditions, so each call gives
 * just its world and stages. Every world from 2 to 6 gets a birth story, further events and an
 * ending with a threshold on one attribute. The second digit of an event number repeats the world,
 * as in 534 for world 3.
 */
import { choice, ending, story, trial } from './write';

// Events of the later worlds. Each world has its own theme.

const middle = [2, 5] as const;
/**
 * Reaches stage 7, one further than the `late` of wandering.ts, and overlaps `middle` from 3 to 5.
 */
const late = [3, 7] as const;
/**
 * Both weights lie above those of the rare events in strange.ts, which range from 6 to 30, except
 * that 26 is below that 30.
 */
const [WEIGHT, BIRTH_WEIGHT] = [26, 100];
/**
 * Restricts an event to birth at stage 1 of one world; a story in another world needs its own
 * call.
 */
const birth = (chapter: number) => ({ at: [1, 1], isBirth: true, world: chapter, weight: BIRTH_WEIGHT }) as const;
/**
 * Conditions for an ordinary event of one world. It sets `world` and not `chapter`, so the event
 * doesn't carry over to later chapters.
 */
const world = (chapter: number, at: readonly [from: number, to: number]) => ({ at, world: chapter, weight: WEIGHT });

// ---- 2: 双生之界, where every person exists twice

story(521, birth(2), '你出生那天，隔壁世界也有一个你出生。两边的接生婆隔着水缸，互道了一声辛苦。', {
  luck: 3,
  potential: 2,
});
story(522, world(2, middle), '你的影子比你勤快。你睡着的时候，它把剑法又练了三遍。', { agility: 4, potential: 2 });
// At insight 10 the chance is 62 %, stored as rate 6200. A failure ends the life, so no `costs`
// are given.
trial(523, world(2, middle), '镜湖结了冰，冰下有人用你的声音喊救命。', {
  test: ['insight', 10],
  chance: 62,
  good: '你敲了三下冰面。下面的人愣了愣，也敲了三下，笑着游走了。',
  brings: { insight: 4, water: 2, potential: 2 },
  bad: '你探身去拉，被拉进了另一边。那边的你爬了上来，接着过你的日子。',
  fatal: true,
});
// The last option costs 10 jade. Its empty {} fills the place of the requirements so that the
// price lands in the fifth slot; leaving it out would make 10 the requirement. The choices 534,
// 544, 554 and 565 use the same form.
choice(524, world(2, middle), '两个世界的集市每年合并一天，同一件东西有两个价钱。', '你只有一天时间。', [
  ['低买高卖', '傍晚你数钱数到手软，两边的官府同时在找你。', { wealth: 12, agility: 1 }],
  ['找另一个自己喝酒', '你们抢着付账，最后发现钱袋是同一只。', { charm: 4, insight: 2, potential: 2 }],
  ['买下一面双生镜', '镜子里的人替你多活了一段年月，把学会的都还给了你。', { insight: 6, potential: 5 }, {}, 10],
]);
choice(525, world(2, late), '天道发现多出了一个你，派来一位很为难的仙官。', '仙官说：总得少一个，文书上才好写。', [
  ['教他怎么写文书', '你们改了一夜的措辞。从此天上的名册里，你算一个半。', { insight: 5, charm: 2 }, { insight: 12 }],
  ['说自己是影子', '仙官松了口气，在你脚下又画了一个影子。', { luck: 4, agility: 3, demon: 1 }],
  ['留他吃饭', '他吃了三碗，说今天没见过你。', { charm: 4, karma: 3 }],
]);
// An ending takes its stages and requirement directly instead of a When. { potential: 74 } becomes
// [27, 74, 0], meaning at least 74, and the final 2 ties it to world 2.
ending(
  529,
  [5, 9],
  { potential: 74 },
  '临终时，你与另一个自己隔着镜子下完最后一盘棋。平局。两个世界同时熄了一盏灯。',
  2,
);

// ---- 3: 倒悬山海, where people fall upwards

story(531, birth(3), '这里的孩子学走路，先学怎么抓住地面。你学得快，只飞走过两回。', { body: 4, agility: 2 });
story(532, world(3, middle), '海在头顶。每逢大潮，便有鱼掉进你的锅里。', { luck: 3, water: 2, wealth: 3 });
// Body 12 gives 66 %. Success adds 5 body, which also counts towards the 44 that ending 539 asks
// for.
trial(533, world(3, middle), '系着整座村子的铁链断了一环，村子开始往天上掉。', {
  test: ['body', 12],
  chance: 66,
  good: '你用自己当了三天的链环。铁匠说，这一环最结实。',
  brings: { body: 5, karma: 6, metal: 1 },
  bad: '链子接上了，你却松了手。村里人每晚都朝那颗新星挥手。',
  fatal: true,
});
choice(534, world(3, middle), '一条迷路的鲸停在你家屋顶上，压得房梁直响。', '它看起来很想家。', [
  ['替它指路', '它在云里转了个身，用尾巴替你翻了三亩地。', { earth: 3, karma: 3, potential: 2 }],
  ['骑上去看看', '你看见了山的根和海的底，它们长得很像。', { insight: 4, water: 2, potential: 3 }, { agility: 9 }],
  ['雇一队仙鹤送它', '八十一只仙鹤排成人字，鲸在中间唱了一路的歌。', { karma: 6, luck: 4, potential: 4 }, {}, 10],
]);
// Only the third option has a requirement, mana 15, so a life with less still has two ways on.
choice(535, world(3, late), '你走到了世界的边缘。往前一步是天，退后一步也是天。', '脚边插着一块木牌：请勿回头。', [
  ['回头', '身后站着一路上你帮过的人。他们说：看，我就说他会回头。', { karma: 5, charm: 3 }],
  ['往前一步', '你落了三天三夜，落在自家床上。', { luck: 4, agility: 4, potential: 2 }],
  ['把木牌拔了', '世界翻了个面。大家过了很久才习惯。', { mana: 6, demon: 3, potential: 3 }, { mana: 15 }],
]);
ending(539, [5, 9], { body: 44 }, '你死后葬在海里。海在天上，于是每个下雨天，人们都说你回来看他们了。', 3);

// ---- 4: 大荒遗梦, where beasts and gods live together

story(541, birth(4), '你的摇篮是一只打盹的玄龟。它醒来时，你已经会跑了。', { body: 3, earth: 2, potential: 1 });
story(542, world(4, middle), '部落里的人不识字，你把功法画在了岩壁上。三千年后，有人照着它开宗立派。', {
  insight: 4,
  karma: 4,
});
// Agility 14 gives 62 %; a failure is fatal.
trial(543, world(4, middle), '十个太阳一起升了起来，族人把唯一的一张弓交给了你。', {
  test: ['agility', 14],
  chance: 62,
  good: '你射落了九个。剩下的那个吓得从此按时上下山。',
  brings: { agility: 5, fire: 3, karma: 4 },
  bad: '你射落了八个，弓断了。第九个太阳落下来，正好落在你站的地方。',
  fatal: true,
});
choice(544, world(4, middle), '一头饕餮堵在山口，说它吃遍天下，只差一样没吃过。', '它问你：孤独是什么味道？', [
  ['请它吃顿饭', '它第一次和人同桌。饭后它把桌子也吃了，但说了谢谢。', { charm: 5, luck: 2 }],
  ['告诉它是凉的', '饕餮想了很久，把山口让了出来，自己坐到了太阳底下。', { insight: 5, potential: 3 }, { insight: 13 }],
  ['摆下流水席', '席开三百桌，它吃了三天三夜，吐出一件谁也没见过的宝贝。', { mana: 6, metal: 3, potential: 4 }, {}, 10],
]);
choice(545, world(4, late), '大梦将醒，荒原上的巨兽一头接一头地变成了石头。', '最老的那头问你：你要留下，还是醒来？', [
  ['陪它到最后', '它变成了山，你在山脚下住了一年，山一直是暖的。', { karma: 6, earth: 3 }],
  ['醒来', '你睁开眼，手里攥着一片还温热的鳞。', { luck: 4, potential: 5 }],
  ['替它接着做梦', '你躺下来。梦里的草又绿了。', { insight: 5, mana: 4, demon: 1 }, { mana: 18 }],
]);
// Asks for mana, while the endings of worlds 2 and 3 ask for potential and body.
ending(549, [5, 9], { mana: 44 }, '你在篝火边讲完最后一个故事，火灭了。后来的人把这一夜称为上古。', 4);

// ---- 5: 九幽灯火, where the dead keep shops

story(551, birth(5), '你生在鬼市。街坊们都很和气，只是冬天从来不呵白气。', { charm: 3, mana: 2 });
story(552, world(5, middle), '你替孟婆守了一个月的摊，学会了熬汤，也学会了听人说话。', {
  insight: 4,
  water: 1,
  karma: 3,
});
trial(553, world(5, middle), '阴风吹灭了引魂灯，三百个亡魂在黑暗里乱了方向。', {
  test: ['mana', 13],
  chance: 64,
  good: '你把灵力点成了灯。亡魂们排着队走过，每人都朝你鞠了一躬。',
  brings: { karma: 7, fire: 2, potential: 3 },
  bad: '你燃尽了自己，照亮了最后一个人的路。他回头时，只看见一盏空灯。',
  fatal: true,
});
// The second option needs agility 12 and adds 3 demon; the third has no requirement but costs 10
// jade.
choice(554, world(5, middle), '判官的账本掉进了忘川，他请你帮忙捞。', '捞上来一看，正好翻在你那一页。', [
  ['合上不看', '判官替你把那一页折了个角，说：以后好找。', { karma: 4, luck: 3, potential: 2 }],
  ['改一个字', '你把“卒”改成了“醉”。那天你果然喝多了。', { luck: 4, demon: 3, potential: 3 }, { agility: 12 }],
  ['替他重抄一本', '纸墨贵得吓人。判官感动之下，给你多留了两行。', { insight: 5, body: 4, potential: 4 }, {}, 10],
]);
// No option has a requirement or a price, so all three are open to any life that gets here.
choice(555, world(5, late), '奈何桥头，有个人等了你三世，可你已经不记得他了。', '他问：喝汤之前，能不能再聊一会儿？', [
  ['陪他坐到天亮', '这里没有天亮。你们坐了很久很久。', { charm: 4, karma: 5 }],
  ['把汤倒了', '三世的记忆一齐涌上来，你抱着他哭了一场。', { insight: 6, demon: 2, potential: 4 }],
  ['请他一起喝', '两个人都忘了。过桥时，却同时伸手扶了对方一把。', { luck: 5, karma: 2, potential: 2 }],
]);
// The threshold of 26 is lower than in the other endings, but karma starts at 0, so it has to be
// gathered from events.
ending(559, [5, 9], { karma: 26 }, '你走进九幽时，两岸的灯一盏接一盏亮了。他们说，是自己人回来了。', 5);

// ---- 6: 天门之外, where immortals have ordinary worries

story(561, birth(6), '你一出生就是仙籍，第一件事是补交三百年的香火税。', {
  wealth: -2,
  potential: 4,
  insight: 2,
});
story(562, world(6, middle), '你被派去给银河清淤，捞上来十七个愿望和一只鞋。', { luck: 4, water: 2, body: 2 });
// The one trial in these worlds that isn't fatal: a failure costs 2 charm.
trial(563, world(6, middle), '蟠桃园少了一颗桃，所有神仙都看着你的嘴角。', {
  test: ['charm', 15],
  chance: 62,
  good: '你当众吃了第二颗，说：这才是我吃的。大家都觉得很有道理。',
  brings: { charm: 4, body: 4, luck: 2 },
  bad: '你被罚去看了一年桃园，一颗也没敢再吃。',
  costs: { charm: -2 },
});
trial(564, world(6, late), '天门外的虚空裂开一道口子，里面伸出一只比星辰还大的手。', {
  test: ['mana', 20],
  chance: 66,
  good: '你和它握了握手。它很久没有被人当成客人了。',
  brings: { mana: 6, metal: 2, potential: 5 },
  bad: '你挡住了那只手。口子合上时，你在另一边。',
  fatal: true,
});
// Paying 10 jade brings 8 potential, 8 wealth and 4 karma, more than either free option.
choice(565, world(6, middle), '下界有人向你许愿，愿望是：再也不用许愿。', '香已经烧了一半。', [
  ['替他实现', '他过得很好，把你的庙改成了学堂。你常去窗外听课。', { karma: 6, insight: 3 }],
  ['托梦问清楚', '原来他只是不想再早起排队上香。你把庙门改到了下午开。', { charm: 4, luck: 3, potential: 2 }],
  ['重修一座大庙', '庙修得金碧辉煌，他在里面当了住持，再也没空许愿。', { wealth: 8, karma: 4, potential: 8 }, {}, 10],
]);
// Rewriting fate takes insight 18 and adds 3 demon along with 7 potential.
choice(566, world(6, late), '你找到了写下这一切的人，他正趴在桌上睡着。', '笔就放在手边。', [
  ['给他披件衣裳', '他在梦里笑了一下。第二天，你的运气好得离谱。', { luck: 6, karma: 3 }],
  ['改一句自己的命', '墨迹未干，你已经不一样了。', { potential: 7, demon: 3 }, { insight: 18 }],
  ['把笔藏起来', '从此谁也不知道后来会怎样。大家反而都高兴。', { agility: 4, charm: 4, potential: 2 }],
]);
// Starts at stage 6, one later than the other endings, and asks for potential 90, the highest
// threshold among them.
ending(569, [6, 9], { potential: 90 }, '你走出了最后一道门。门外是一个村口，有个孩子正蹲在地上，看蚂蚁搬家。', 6);
