const listed = (first: number, words: readonly string[]): Record<number, string> =>
  Object.fromEntries(words.map((word, i) => [first + i, word]));

/** What those are called whom the game makes up: a hundred and eight. */
const FIRST_NAMES = ['云', '竹', '雪', '枫', '荷', '松', '墨', '霜', '溪', '月', '柳', '岚'];
const LAST_NAMES = ['间客', '下翁', '中鹤', '里仙', '畔生', '上人', '边樵', '前童', '外散人'];

export const texts = {
  ...listed(
    99_300_001,
    LAST_NAMES.flatMap((last) => FIRST_NAMES.map((first) => first + last)),
  ),

  // the entrance and its tasks
  30036316: '赛季剩余：',
  30095056: '距下赛季：',
  30095055: '本赛季已经结束，挑战已为你结算',
  30094026: '大战任务',
  30094016: '完成任务，领取妖灵令和培养妖灵的材料',

  // the shop
  30032200: '妖灵',
  30094053: '灵器',
  30094014: '买{0}点经验',
  30094029: '商店等级',
  30094031: '它已经很珍贵了，确定要出售吗？',
  30094034: '商店已锁定，解锁后才能刷新',
  30094040: '商店已经满级',
  30094041: '已切换到',
  30094052: '背包里还没有妖灵，这样上场必输无疑。确定要开始吗？',

  // how fights and runs begin and end
  30094079: '选择阵容',
  30094020: '剩余生命',
  30094021: '获胜关卡',
  30094022: '积分',
  30094030: '店铺经验{0}',
  30094036: '多得{0}枚灵贝',
  30094037: '已{0}连胜，多得{1}枚灵贝',
  30094038: '战前留有{0}枚，多得{1}枚灵贝',
  30094076: '全员存活',
  30094077: '连胜',
  30094078: '利息',
};
