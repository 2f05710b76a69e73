import { say } from '../../core/text/say';

/** Texts of the lanterns: what happened on each night of absence. */
const nights: readonly (() => string)[] = [
  () => say('第一夜，大家以为你只是睡过了头。'),
  () => say('第二夜，小狐狸在门口等到月落。'),
  () => say('第三夜，妖王来问，你怎么还不去打他。'),
  () => say('第四夜，有人替你收好了晒着的云锦。'),
  () => say('第五夜下雨，灯罩换成了油纸的。'),
  () => say('第六夜，大家吃饭时给你留了把椅子。'),
  () => say('第七夜，茶凉了又热，热了又凉。'),
  () => say('第八夜，你的宝箱自己叹了口气。'),
  () => say('第九夜，邻家孩子学会了画你的样子。'),
  () => say('第十夜，月亮特别圆，可惜你没看见。'),
  () => say('第十一夜，风铃响了，不是你。'),
  () => say('第十二夜，小狐狸学会了自己点灯。'),
  () => say('第十三夜，有人梦见你带着故事回来。'),
];

/** The text for a night, counted from 1. The last one has its own text. */
export const tellNight = (night: number, isLast: boolean): string =>
  isLast ? say('这一盏是昨夜点的。灯还亮着，你就回来了。') : (nights[night - 1]?.() ?? '');
