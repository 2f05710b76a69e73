import { helpPage, joined } from '../kit';
import { levelTables } from './levels';

/** Adverts per day for the revival, for moving blocks out, for undoing and for shuffling. */
const adverts = Object.fromEntries([1301, 1302, 1303, 1304].map((id) => [id, { count: 30 }]));

export const tables = joined(
  levelTables,
  { CuriosGameBaseConfig: { recallAD: 3, shakeoutAD: 3, removeAD: 3 }, AdvertisementConfig: adverts },
  helpPage(143, '灵匣寻宝', [
    '点击没有被压住的宝物，将它取入匣子；三件相同的宝物会一起收走。',
    '匣子有七格，装满便告结束。每局可以复活一次。',
    '撤回：放回刚取下的一件。打乱：重新排布盘上的宝物。移出：将匣子里最左边的三件放到一旁，之后还能再取。',
    '每天换一张藏宝图。每日第一次打开宝箱可得奖励，打开的宝箱总数计入排行。',
  ]),
);
