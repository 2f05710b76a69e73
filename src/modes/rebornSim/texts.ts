/** The operator's texts of this mode. */
export const CHOICE_NUMBER = 30090502; // 第{0}次选择天赋
export const OWN_POTENTIAL = 30090505; // 当前潜力：{0}
export const CHANCE = 30090506; // 渡劫成功率：{0}%
export const TOO_EARLY = 30090507; // 潜力低于此境所需，渡劫成功率降低
export const PILL = 30090521; // 突破{0}的丹药，成功率提升{1}%
export const WHICH_WAY = 30090531; // 何去何从
export const MORE_POINTS = 30090537; // 额外获得{0}点
export const MOST_POINTS = 30090538; // 每项最多加{0}点
export const CHOOSE_FIRST = 30090540; // 请先选择一项天赋
export const NO_BAG = 30090541; // 前世名册已满，请先送走一位前世
export const ATTRIBUTE_GAINS = 30090542; // 属性变化
export const ENTRY_GAINS = 30090543; // 获得机缘
export const AND = 30090544; // ，且
export const OR = 30090545; // ，或
export const YEARS = 30090546; // 一生修行{0}年
export const NO_WAY_BACK = 30090547; // 此举无法反悔，确定吗？
export const PAST_LIFE = 30090548; // 前世详情
export const PAST_LIVES = 30090549; // 前世名册
export const GOAL = 30090558; // 得分达到{0}即可领取
export const POINTS_LEFT = 30090559; // 还有天赋点没有分配
export const SCORE = 30090560; // 此生得分：
export const YEAR = 30090566; // 修行第{0}年
export const DAILY = 30090569; // 今日本关奖励：{0}/{1}
export const REACH_SCORE = 30090571; // 得分达到{0}即可通关，首次通关获得：
export const OTHER_ENTRIES = 30090572; // 观看广告，即可换一批天赋
export const FULL = 30090573; // 这一项已经加满
export const NOT_ALLOWED = 30090574; // 条件不足，无法选择
export const CHAPTER = 30090575; // 第{0}世界

export const raceNames: Record<number, number> = {
  1: 30090562, // 人族
  2: 30090563, // 仙裔
  3: 30090564, // 魔裔
  4: 30090565, // 妖族
};
export const genderNames: Record<number, number> = {
  0: 30090567, // 男子
  1: 30090568, // 女子
};

export const raceIcons: Record<number, string> = {
  1: 'wzxx_zjm_icon_ren',
  2: 'wzxx_zjm_icon_xian',
  3: 'wzxx_zjm_icon_mo',
  4: 'wzxx_zjm_icon_yao',
};
