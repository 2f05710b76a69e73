/*
 * Registers the events of the wandering years as the module loads, pushing them through write.ts
 * into the lists that tables.ts reads afterwards. Plain stories change attributes outright, trials
 * split into a good and a bad outcome, and choices lead to an outcome for each option. The events
 * at the end use `after` to continue an option taken earlier in the same life. They name it by
 * event number and position, so reordering options would attach them to the wrong decision.
 */
import { choice, story, trial } from './write';

/**
 * Stage ranges given as first and last stage. `middle` and `late` overlap at 3 and 4, so both
 * groups can meet there.
 */
const middle = [2, 4] as const;
const late = [3, 6] as const;
const any = [1, 7] as const;

// ---- events without a choice

story(201, { at: middle }, '你在坊市摆摊卖符，第一天只卖出一张，买主还是来问路的。', { charm: 3, wealth: 1 });
story(202, { at: middle }, '你在雷雨夜独坐山巅，数了一千道闪电。', { mana: 4, metal: 1, potential: 2 });
story(203, { at: middle }, '你替人押镖穿过大漠，一路与风沙对练身法。', { agility: 4, earth: 1 });
story(204, { at: middle }, '一场大梦，你在梦里又活了六十年。醒来时茶还是热的。', { insight: 5, potential: 3 });
story(205, { at: middle }, '你在海边筑了间草庐，潮起时吐纳，潮落时睡觉。', { mana: 3, water: 2, potential: 1 });
// The requirement equals the price: with at least 4 wealth, paying 4 can't push it below zero.
story(206, { at: middle, needs: { wealth: 4 } }, '荒年，你把积蓄换成粥，在路口支了三个月的锅。', {
  karma: 6,
  wealth: -4,
  charm: 2,
});
story(207, { at: late }, '故人来访，两人对坐无言，喝空了十二坛酒。', { charm: 3, insight: 2 });
story(208, { at: late }, '你闭关一年。出关时，洞口的藤蔓已经遮住了月亮。', { mana: 5, potential: 4 });
story(209, { at: late }, '你在东海钓了一年鱼，最后钓上来一枚龙鳞。', { luck: 4, water: 2, potential: 2 });
story(210, { at: late }, '弟子们给你立了座像，鼻子雕歪了，你没让他们改。', { charm: 4, karma: 2 });
story(211, { at: late }, '你走遍三山五岳，把自己的剑谱删得只剩一招。', { agility: 4, insight: 3, potential: 2 });
// Spans stages 1 to 7 with a low weight of 5, against 16 for the race stories below.
story(212, { at: any, weight: 5 }, '今年无事发生。你种的黄瓜倒是长得很好。', { luck: 1, wood: 1, potential: 1 });
story(213, { at: middle }, '你给一家客栈画了镇宅符，掌柜免了你一年的房钱。', { wealth: 4, insight: 2 });
story(214, { at: late }, '你回到出生的村子。没有人认得你，村口的树还认得。', { insight: 3, karma: 3, potential: 2 });

// ---- races

story(221, { at: middle, races: [1], weight: 16 }, '你以人族之身在妖市里吃了一碗面，全市的妖怪围着看你吃完。', {
  charm: 4,
  luck: 2,
});
story(222, { at: middle, races: [2], weight: 16 }, '仙裔的血脉在月圆夜苏醒，你的影子生出了一对羽翼。', {
  mana: 4,
  potential: 4,
});
story(223, { at: middle, races: [3], weight: 16 }, '魔裔的血在你体内低语。你给它讲了个笑话，它安静了好几年。', {
  body: 5,
  demon: 1,
  potential: 2,
});
story(224, { at: middle, races: [4], weight: 16 }, '你终于能把尾巴完全收起来了，只是喝醉时还会露馅。', {
  agility: 5,
  charm: 1,
  potential: 1,
});
// Race 1 is left out here. With no `chance` given, charm 11 means the default of 50 %, stored as
// rate 5000.
trial(225, { at: middle, races: [2, 3, 4], weight: 8 }, '城门口的照妖镜前，守卫拦下了你这个race。', {
  test: ['charm', 11],
  good: '你对着镜子理了理头发，镜子红了。守卫挥手放行。',
  brings: { charm: 4, wealth: 3 },
  bad: '镜子说了句实话，你在牢里住了一年。',
  costs: { luck: -2 },
});

// ---- trials

trial(231, { at: middle, weight: 8 }, '秘境开启三日，你在出口关闭前看见了一柄插在石中的剑。', {
  test: ['agility', 14],
  chance: 68,
  good: '拔剑、转身、跃出，身后的石门擦着你的衣角合上。',
  brings: { entry: 201, agility: 2 },
  bad: '你拔出了剑，却没能赶上那道门。百年后有人在门后发现一具握剑的白骨。',
  fatal: true,
});
// `costs` holds signed changes, not amounts to subtract: a failure lowers karma by 3 and raises
// demon by 3.
trial(232, { at: middle }, '你接了一桩捉鬼的差事，鬼比雇主更讲道理。', {
  test: ['charm', 12],
  chance: 60,
  good: '你替鬼写了状纸，把雇主送进了衙门。',
  brings: { karma: 6, charm: 2, potential: 2 },
  bad: '你听信了雇主，事后才知道冤枉了好鬼。',
  costs: { karma: -3, demon: 3 },
});
// `entry` is a trait id from entries.ts, separate from the event numbers, so 202 here has nothing
// to do with story 202. It becomes the gain [3, 202, 1], ahead of the attribute gains.
trial(233, { at: late, weight: 8 }, '魔教围山，你独自守住了最窄的那道石阶。', {
  test: ['body', 18],
  chance: 70,
  good: '天亮时石阶还在，你也还在。从此那里叫一人关。',
  brings: { entry: 202, karma: 5 },
  bad: '石阶守住了。他们在第九十九级找到了你的剑。',
  fatal: true,
});
// Demon is a burden, so the signs are turned round: success takes 6 away and failure adds 6.
trial(234, { at: late }, '心魔化作你年少时的模样，问你后不后悔。', {
  test: ['insight', 17],
  chance: 62,
  good: '你说有一点，然后请他坐下喝茶。他喝完就散了。',
  brings: { demon: -6, insight: 3, potential: 4 },
  bad: '你答不上来。他笑了笑，在你心里住了下来。',
  costs: { demon: 6 },
});
// Tests a root instead of a main attribute, hence the low value: fire 4 already gives 55 %.
trial(235, { at: middle }, '你开炉炼制第一炉上品丹药，丹房外挤满了看热闹的人。', {
  test: ['fire', 4],
  chance: 55,
  good: '丹成九转，满城飘香，连狗都打通了任督二脉。',
  brings: { entry: 203, wealth: 6 },
  bad: '炉盖飞出去三里地，你追了半天才捡回来。',
  costs: { wealth: -3 },
});
trial(236, { at: late }, '论道大会上，佛门高僧问你：花开之前，香在何处？', {
  test: ['insight', 19],
  chance: 55,
  good: '你摘下花递给他。满座寂然，而后掌声如雷。',
  brings: { insight: 4, charm: 3, potential: 3 },
  bad: '你说在土里。高僧想了想，说也行。',
  costs: { charm: -1 },
});
// Open from demon 8 upwards, and success removes 8, so a life at exactly 8 ends up at 0. The test
// is on karma, not on demon, and a failure ends the life.
trial(237, { at: [2, 6], weight: 12, needs: { demon: 8 } }, '夜半，你听见自己在说话，可你没有开口。', {
  test: ['karma', 8],
  chance: 60,
  good: '你念起那些你帮过的人的名字，声音一个一个熄灭了。',
  brings: { demon: -8, potential: 3 },
  bad: '天亮时，坐在那里的已经不是你了。走火入魔，一生至此。',
  fatal: true,
});

// ---- choices

choice(251, { at: middle, weight: 14 }, '路过的渡口没有船夫，只有一条自己会动的船。', '船说：渡人，收故事，不收钱。', [
  ['讲一个真的', '你讲了最不想提的那件事。靠岸时，心上少了一块石头。', { demon: -4, insight: 3, potential: 2 }],
  ['编一个假的', '船信了，还哭了，把你多送了三十里。', { charm: 4, luck: 1 }],
  ['自己游过去', '水很冷，你很硬气。', { body: 4, water: 1 }],
]);
// The first option holds a trial instead of plain gains. choice() tells them apart by the `test`
// key, so its row 25201 gets a rate of 8200 and can end the life. The second needs water 3. The
// third, 25203, is what trial 273 waits for.
choice(252, { at: middle, weight: 14 }, '你撞见仇家的幼子被困在着火的楼里。', '火势正旺，没有人看见你。', [
  [
    '冲进去救人',
    '房梁在你头顶噼啪作响，你用湿衣裹住了孩子。',
    {
      test: ['body', 7],
      chance: 82,
      good: '你撞破窗户落地。孩子问你叫什么，你说不重要。',
      brings: { karma: 8, body: 3, fire: 1 },
      bad: '孩子被你抛出了窗外，房梁却在那一刻落了下来。',
      fatal: true,
    },
  ],
  ['以水诀灭火', '你站在街对面掐了个诀，大雨只落在那一栋楼上。', { karma: 6, mana: 3, water: 1 }, { water: 3 }],
  ['转身离去', '你走得很快，火光却一直照在你背上。', { demon: 6, potential: 2 }],
]);
// Buying needs the full 8 wealth that it costs, and grants trait 204. Story 272 follows from this
// option, 25301, and not from the theft, 25303.
choice(253, { at: middle }, '拍卖会的最后一件，是一枚还有心跳的蛋。', '价钱已经叫到了你的极限。', [
  ['拍下它', '破壳那天，它第一眼看见的是你。', { entry: 204, wealth: -8 }, { wealth: 8 }],
  ['和买主交个朋友', '你们聊到天亮。他答应蛋孵出来后分你一根羽毛。', { charm: 4, luck: 2 }],
  ['趁夜盗走', '得手了。它破壳后却总躲着你。', { agility: 4, demon: 4, potential: 1 }, { agility: 13 }],
]);
// The second option, 25402, is the condition of story 271, so it has to keep its place in the
// list.
choice(254, { at: middle }, '两个村子为一口水井打了三代人。他们请你来评理。', '所有人都看着你。', [
  ['判给上村', '上村杀了头猪谢你。下村的孩子朝你扔石头。', { wealth: 6, karma: -1 }],
  ['再挖一口井', '你带着两村人挖了四十天。水涌出来那一刻，有人先笑了。', { earth: 2, karma: 6, body: 2 }],
  ['让两家结亲', '婚宴上又打了一架，但这回是为了抢着敬酒。', { charm: 5, luck: 1 }, { charm: 10 }],
]);
// The second option asks for the 2 wealth it gives away; the other two are open to everyone.
choice(255, { at: late, weight: 14 }, '一个根骨奇差的少年在你洞府外跪了七天。', '他说：我就想学一招。', [
  ['收他为徒', '他一招练了十年，练成了谁也接不住的一招。', { karma: 5, charm: 3 }],
  ['送他盘缠回家', '多年后你听说北方有个富商，逢人就讲你的好。', { karma: 4, charm: 2, wealth: -2 }, { wealth: 2 }],
  ['传他一门速成魔功', '他磕了头，走得飞快。你总觉得忘了告诉他什么。', { demon: 6, mana: 4 }],
]);
// Each cup alone is a sure gain of 5 and 2. Drinking both adds 5 to body, insight and potential,
// but at luck 9 it fails in 30 % of cases, and a failure ends the life.
choice(
  256,
  { at: late },
  '上古洞府的石桌上摆着两杯酒，一杯清，一杯浊。',
  '墙上写着：一杯增寿，一杯增智。没写哪杯是哪杯。',
  [
    ['喝清的', '很辣。你觉得自己年轻了几岁。', { body: 5, potential: 2 }],
    ['喝浊的', '很苦。你忽然想通了困扰多年的一句口诀。', { insight: 5, potential: 2 }],
    [
      '两杯一起喝',
      '两股药力在你体内打了起来，谁也不让谁。',
      {
        test: ['luck', 9],
        chance: 70,
        good: '它们打累了，握手言和，一起成了你的。',
        brings: { body: 5, insight: 5, potential: 5 },
        bad: '它们同归于尽了，顺带捎上了你。后来的人在墙上补了一行字：不可同饮。',
        fatal: true,
      },
    ],
  ],
);
choice(257, { at: late }, '你一手建起的宗门，如今分成了两派，都说自己才是正统。', '他们请你出来说句话。', [
  ['各打三十大板', '打完以后，两派头一回有了共同语言。', { body: 3, charm: 3 }],
  ['封山退隐', '你留下一把扫帚和一张字条：谁肯扫地谁当掌门。', { insight: 4, potential: 3 }],
  ['立一座新山头', '愿意跟你走的只有厨子。你觉得很够了。', { luck: 3, wealth: 5, karma: 1 }],
]);
// Insight 16 unlocks the third option; the first two have no requirement.
choice(258, { at: late }, '天机阁主愿为你算一卦，代价是一年寿元。', '签筒已经递到了你面前。', [
  ['算前程', '他说你命中有一劫。你说谁没有呢。两人都笑了。', { potential: 5 }],
  ['算姻缘', '他看了看签，又看了看你，先随了一份喜钱。', { charm: 3, wealth: 2, luck: 2 }],
  ['替他算一卦', '你说他今天会遇见一个不按规矩来的人。他拜服。', { insight: 4, charm: 3 }, { insight: 16 }],
]);
// `chapter` sets the first chapter with this event, so it stays available in later ones, unlike
// `world`, which ties an event to one chapter.
choice(
  259,
  { at: [2, 5], chapter: 2, weight: 16 },
  '裂隙对面站着另一个世界的你，穿着你没来得及买的那件衣裳。',
  '他也在看你。',
  [
    ['和他换一天', '他的日子过得并不比你好。第二天你们都跑得很快地换了回来。', { insight: 4, demon: -3, potential: 3 }],
    ['和他比试一场', '平手。废话。', { agility: 3, body: 3, mana: 3 }],
    ['合上裂隙', '最后一眼，他好像说了句保重。', { karma: 2, potential: 4 }],
  ],
);
// Starts with chapter 3. A failure costs 2 charm, the attribute under test.
trial(260, { at: [3, 6], chapter: 3, weight: 14 }, '天外飞来一座倒悬的山，山上的人把你当成了月亮。', {
  test: ['charm', 16],
  chance: 55,
  good: '你当了一年的月亮，他们送你的贡品装满了三只储物袋。',
  brings: { wealth: 12, charm: 3, potential: 2 },
  bad: '你在满月那天睡过了头，被他们贬成了星星。',
  costs: { charm: -2 },
});

// ---- later consequences of choices in the same life

story(271, { at: late, after: [254, 2], weight: 40 }, '大旱三年，只有你带人挖的那口井没有干。井沿上刻着你的名字。', {
  karma: 5,
  luck: 3,
  potential: 3,
});
// `after` becomes 25301. Unlike `memory`, it doesn't mark the option as remembered, since it
// concerns the same life.
story(272, { at: late, after: [253, 1], weight: 40 }, '当年那枚蛋已经大得钻不进洞府，它叼来一颗星星放在你枕边。', {
  mana: 5,
  luck: 3,
  potential: 2,
});
// Follows option 25203, walking away from the fire. The stages, 3 to 6, begin one later than those
// of choice 252, which starts at 2.
trial(273, { at: late, after: [252, 3], weight: 40 }, '蒙面人拦住你的去路。他说，那天楼里的人，活下来了一个。', {
  test: ['agility', 12],
  chance: 70,
  good: '你没有还手，只是一直退。最后他扔了剑，蹲在地上哭。',
  brings: { karma: 3, demon: -3, agility: 3 },
  bad: '他的剑很快。你最后想起的，是那年的火光。',
  fatal: true,
});
// Waits for option 14301. The range starts at stage 2, earlier than the other follow-ups, which
// use `late`.
story(274, { at: [2, 5], after: [143, 1], weight: 40 }, '当年你替他顶罪的师弟成了丹道宗师，派人送来整整一车丹药。', {
  mana: 5,
  potential: 5,
});
