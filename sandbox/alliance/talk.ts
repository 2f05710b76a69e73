// Chat messages of bots in guilds.

/** Conversations: the first line starts, the others reply. */
export const talks: readonly (readonly string[])[] = [
  ['今天的捐献都做了吗？', '做啦', '这就去'],
  ['咱们仙盟快升级了吧', '再加把劲，这两天就能升'],
  ['盟主最近天天在线，佩服', '不在线怕你们偷懒，哈哈'],
  ['有没有人想换一身新衣裳，帮我参谋参谋', '素一点的好看', '艳一点的好看！'],
  ['刚泡了壶新茶，谁来喝', '留一杯给我', '我自带点心'],
  ['下班了，终于能安心修炼', '辛苦辛苦，先歇会儿'],
  ['昨天入盟的道友真勤快', '看到了，一来就捐献'],
  ['排行榜上我们又进了一位', '大家一起出的力！', '下一个目标，前三'],
  ['灵宠合成又失败了……', '抱抱，多攒几颗蛋再来', '我昨天连着失败了五次'],
  ['咱们仙盟的旗子真好看', '盟主挑了好久呢'],
];

export const welcomes = ['欢迎{0}加入！以后就是一家人了', '{0}道友好，有事盟里喊一声', '新人来啦！欢迎{0}'];

/** Thanks for a donation. */
export const thanks = ['{0}又捐献了，给力！', '多谢{0}，仙盟又长进了一些', '向{0}学习，我也去捐'];

/** Thanks for help. */
export const helped = ['多谢{0}搭把手！', '{0}真是及时雨', '谢谢{0}，这下快多了'];

/** Messages for reaching another threshold of the hunt. */
export const reached = ['{0}这一下漂亮，又有奖励可领了！', '又破一档，大家记得去领', '饕餮抖了三抖，{0}厉害'];
