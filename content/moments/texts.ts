/**
 * Maps text ids to the words of the community page, with the task texts numbered from FIRST_TASK
 * in order.
 */
export const FIRST_TASK = 95_113_001;

const tasks = ['为道友的帖子点赞', '在圈内发表评论', '为官方帖子点赞', '评论官方帖子', '在圈内发一篇帖子'];

export const texts = {
  30033522: '任务',
  30033874: '见面礼',
  30033875: '先从下方按钮进入游戏圈看看吧',
  30033876: '热帖',
  30033915: '主页',
  30033916: '签到',
  30033500: '第{0}天',
  ...Object.fromEntries(tasks.map((text, i) => [FIRST_TASK + i, text])),
};
