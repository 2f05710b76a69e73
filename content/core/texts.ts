/** Texts with consecutive ids. */
const from = (first: number, ...words: string[]): Record<number, string> =>
  Object.fromEntries(words.map((word, i) => [first + i, word]));

const GRADES = ['凡品', '良品', '上品', '珍品', '极品', '灵品', '玄品', '地品', '天品'];
const RANKS = ['仙品', '圣品', '帝品', '神品'];
const STARS = ['', '·一星', '·二星', '·三星', '·四星', '·五星', '·六星', '·七星'];

/** Units, numerals, weekdays, qualities and general messages. */
export const texts: Record<number, string> = {
  // Time.
  ...from(30020044, '天', '时', '分', '秒'),
  ...from(30020207, '周一', '周二', '周三', '周四', '周五', '周六', '周日'),

  // Units for ten thousand, a hundred million and a trillion.
  ...from(30020170, '万', '亿'),
  30020322: '万亿',

  // Numerals and decimal places. The word for zero is empty, because it would otherwise appear at the end of numbers like 20.
  ...from(30090576, '', '一', '二', '三', '四', '五', '六', '七', '八', '九', '十', '百', '千', '万', '亿'),

  // The qualities of items, and those of equipment from ordinary to divine.
  ...from(30070001, '普通', '优秀', '精良', '史诗', '传说', '神话', '至尊', '绝世', '仙品', '神品'),
  ...from(30070101, ...GRADES, ...RANKS.flatMap((rank) => STARS.map((star) => rank + star))),

  // Clipboard.
  30020054: '已复制',
  30020055: '复制失败，请手动复制',

  // Conditions for features, as in "等级达到30级后开启".
  30032600: ' ',
  30032601: '后开启',
  ...from(30032602, '为', '低于', '不高于', '高于', '达到'),
  30032607: '达到{0}至{1}',
  30032608: '通关第{0}章',
  30032610: '等级达到{0}级',
  30032611: '宝箱达到{0}级',
  30032612: '开服第{0}天',
  30032613: '创建角色第{0}天（满24小时为一天）',
  30032614: '开启{0}',
  30032615: '仙盟达到{0}级',
  30032616: '境界',
  30032617: '暂未开放，敬请期待',
  30032619: '再完成{0}个主线任务',
  30032620: '拥有{0}级宝石',
  30032621: '垂钓达到{0}级',
  30032622: '法宝达到{0}级',

  // Hints for items that have no window of their own.
  30032702: '继续完成主线任务即可获得',
  30032703: '参与限时活动即可获得',
  30032704: '达到{0}级后即可获得',
  30032705: '开启宝箱即可获得',
  30032706: '与道友一同探索即可获得',
  30104094: '您已在战场之中',

  // Connection.
  30032730: '正在连接服务器',
  30030074: '您的账号已在别处登录',
};
