const TEXT = 30_093_400;

const tasks = [
  '打开{0}个宝箱',
  '挑战{0}次关卡',
  '出售{0}件装备',
  '召唤{0}次妖王',
  '为宝箱催动{0}次加速',
  '打开{0}个宝箱',
  '提升{0}次羽翼',
  '孵化{0}枚灵宠蛋',
  '打开{0}个宝箱',
];

export const taskText = (piece: number): number => TEXT + piece;
export const HELP = TEXT + tasks.length;

export const texts: Record<number, string> = {
  [HELP]: '山河拼图说明',
  [HELP + 1]:
    '点选拼图可查看它的任务，领取任务奖励后点亮这一块。\n点亮一行、一列或整幅拼图，可打开对应的宝匣。\n活动结束时，尚未领取的奖励会随信寄出。',
  30033801: '拼图',
};
