/*
 * Writes the events of the earliest part of a life. The calls run when the module loads and their
 * results are dropped, so the module works only through what the helpers do with them and has to
 * be imported to take effect. Stories simply change attributes, trials split into a good and a bad
 * outcome, and choices let the player pick among options. Ids and the order of options matter
 * beyond this module, because events of later lives refer to them.
 */
import { choice, story, trial } from './write';

const early = [1, 2] as const;
const first = [1, 1] as const;

// ---- events without a choice

story(101, { at: first }, '村口的老先生见你伶俐，教你认了三百个字。', { insight: 3, potential: 1 });
story(102, { at: first }, '你帮猎户背了一冬的柴，肩膀宽了一圈。', { body: 4 });
story(103, { at: first }, '大雪封山，你在破庙里听一位游方道人讲了半夜的经。', { insight: 2, potential: 3 });
story(104, { at: early }, '你在溪边捡到一尾搁浅的红鲤，把它放回了水里。', { karma: 3, luck: 1 });
story(105, { at: early }, '你跟着货郎走了七个镇子，学会了讨价还价。', { charm: 3, wealth: 4 });
story(106, { at: early }, '你追一只野兔追了三座山，兔子没追上，脚力却练出来了。', { agility: 4 });
story(107, { at: first }, '家里的老牛走失，你循着蹄印找了两天两夜，它正在一片灵草地里打滚。', {
  luck: 3,
  wood: 1,
  potential: 1,
});
story(108, { at: early }, '师父让你扫了一年的落叶。扫到最后一片时，你忽然明白了什么。', { insight: 4, potential: 2 });
story(109, { at: early }, '你每日对着瀑布吐纳，渐渐能听见水声里的节拍。', { mana: 3, water: 1, potential: 1 });
story(110, { at: early }, '你在铁匠铺拉了半年风箱，火光映得你满脸通红。', { body: 2, fire: 2 });

// ---- trials

trial(121, { at: early }, '你在崖壁上发现一株发光的灵芝，伸手去够。', {
  test: ['agility', 8],
  chance: 60,
  good: '指尖一勾，灵芝入手，满袖清香。',
  brings: { mana: 3, potential: 2 },
  bad: '脚下一滑，你摔断了一条腿，养了半年。',
  costs: { body: -2 },
});
// Gives no `chance`, unlike the other trials here, and so leaves that value to the helper.
trial(122, { at: early }, '宗门大比，你的对手是去年的头名。', {
  test: ['body', 10],
  good: '三十招后他先喘了粗气，你赢下了这一场。',
  brings: { charm: 3, wealth: 5, potential: 1 },
  bad: '你被一掌送下擂台，脸上的脚印三天才消。',
  costs: { charm: -1 },
});
trial(123, { at: early }, '你试着用刚学会的控火诀给自己烤一条鱼。', {
  test: ['fire', 3],
  chance: 55,
  good: '外焦里嫩，连路过的长老都坐下来吃了半条。',
  brings: { mana: 2, charm: 2 },
  bad: '鱼没熟，眉毛先没了。',
  costs: { charm: -1 },
});
// The bad outcome has `fatal` in place of `costs`: a life that ends here has no use for a lost
// attribute.
trial(124, { at: first, weight: 6 }, '山洪夜里冲进村子，你听见下游有孩子在哭。', {
  test: ['body', 4],
  chance: 78,
  good: '你咬着绳子游过去，把孩子托上了屋顶。全村人都记住了你的名字。',
  brings: { karma: 6, body: 3, charm: 2 },
  bad: '你把孩子推上了岸，自己却再没有浮上来。',
  fatal: true,
});

// ---- choices

choice(
  141,
  { at: early, weight: 14 },
  '雪地里躺着一只受伤的白狐，血迹一直拖进林子深处。',
  '猎人的脚步声越来越近，你怎么办？',
  [
    ['把它藏进怀里', '你若无其事地和猎人擦肩而过。伤好那天，白狐回头看了你很久。', { karma: 5, charm: 1 }],
    ['把它卖给猎人', '猎人给了你一小袋碎银。那双眼睛你后来梦见过几次。', { wealth: 8, demon: 3 }],
    [
      '以灵力为它疗伤',
      '灵力渡入，伤口缓缓合拢。你也从中悟出了一点生机流转的道理。',
      { karma: 6, mana: 3, wood: 1, potential: 2 },
      { mana: 9 },
    ],
  ],
);
// Keep the order of the options. Event 314 remembers [142, 3], the third one, and its text speaks
// of the crack that this answer leaves in the stone.
choice(142, { at: first, weight: 14 }, '青云宗三年一度问心，问心石前排起了长队。', '石头问你：为何修仙？', [
  ['为了长生', '石头亮了一下，不算太亮。长老点点头，记下了你的名字。', { potential: 3, mana: 2 }],
  ['为了护住身边的人', '石头亮得刺眼。排在你后面的人都往后退了一步。', { karma: 4, body: 2, potential: 1 }],
  ['为了打遍天下', '石头裂了一道缝。长老肉疼地把你塞进了剑堂。', { agility: 3, body: 3, demon: 2 }],
]);
// Event 304 remembers the second option, in which the fellow disciple is reported and expelled.
choice(143, { at: early }, '同门师弟偷了丹房的聚气丹，长老正挨个盘问。', '师弟在人群里拼命冲你眨眼。', [
  ['替他顶罪', '你在思过崖面壁三月。出来时，师弟跪在崖下等了你一整夜。', { karma: 3, insight: 3 }],
  ['如实禀报', '师弟被逐出山门。长老夸你刚正，赏了你一瓶丹药。', { potential: 4, karma: -1 }],
  ['趁乱自己也拿一颗', '丹药入腹，灵力大涨，只是每次路过丹房都心里一紧。', { mana: 5, demon: 4 }, { agility: 8 }],
]);
// The first option takes 6 wealth in its changes and names the same 6 in its last element, so a
// new price has to be entered twice. Events 305 and 306 remember the first and second options.
choice(144, { at: early }, '夜市上，一个瞎眼老人在卖一本没有字的书，要价不低。', '老人说：识货的人自然看得见。', [
  ['倾囊买下', '回去对着月光一照，满页都是剑招。', { agility: 6, potential: 3, wealth: -6 }, { wealth: 6 }],
  ['陪老人喝碗馄饨', '老人吃完抹抹嘴，在你掌心写了一个字。那个字你想了很多年。', { insight: 5, karma: 1 }],
  ['转身就走', '走出十步回头，摊位和老人都不见了。', { luck: 1, wealth: 2 }],
]);
// The first option holds a whole trial where the others hold plain changes, so its result depends
// on insight.
choice(145, { at: first }, '后山古井里，每到子夜就传来有人背书的声音。', '井绳还在，井口很黑。', [
  [
    '顺着绳子下去',
    '井底坐着一个淹死了三百年的书生，他只是想找人听他背完。',
    {
      test: ['insight', 6],
      chance: 65,
      good: '你帮他接上了忘掉的那一句。书生大笑三声，散作满井星光。',
      brings: { insight: 5, karma: 4, potential: 2 },
      bad: '你背错了一个字，被他追着骂到天亮。',
      costs: { luck: -1 },
    },
  ],
  ['在井口烧一炷香', '背书声停了片刻，有人轻轻说了声多谢。', { karma: 3, luck: 2 }],
  ['把井填了', '从此夜里安静了，只是你再也背不下任何一本书。', { earth: 2, insight: -2, body: 3 }],
]);
// Events 307 and 308 remember the second and third options; taking everything leaves nothing to
// find in a later life.
choice(146, { at: early }, '你在废弃的药园里挖出一坛前人埋下的灵石。', '坛子上写着：留给后来人。', [
  ['全部取走', '你成了外门最阔绰的弟子。', { wealth: 12, demon: 1 }],
  ['取一半，埋一半', '你在坛子上又添了一行字：我也是后来人。', { wealth: 6, karma: 4 }],
  ['原样埋回去', '你填平了土，心里莫名地轻快。', { karma: 3, insight: 3, potential: 1 }],
]);
