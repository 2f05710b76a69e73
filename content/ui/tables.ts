/*
 * Turns a short list of samples into item rows and exports them together with the sample skills,
 * offers and help pages.
 */
import type { AssetsRow } from '../../src/ui/rows';
import { words } from '../kit';
import { explained } from './explained';

/**
 * Must equal FIRST in explained.ts, whose offers and item sources refer to these ids.
 */
const FIRST = 990001;

/** A sample item of each quality, to test cells. */
const samples: readonly (readonly [called: string, icon: string, more?: Partial<AssetsRow>])[] = [
  ['凡木剑', 'item_sword'],
  ['青竹扇', 'item_fan'],
  ['沧浪弓', 'item_bow'],
  ['紫霄法杖', 'item_staff'],
  ['鎏金战甲', 'item_armour'],
  ['赤焰令旗', 'item_flag'],
  ['朱雀翎羽', 'item_feather'],
  ['桃花仙酿', 'item_elixir'],
  ['玄冰古玉', 'item_gem_blue'],
  ['九霄龙纹宝匣', 'item_chest_gold'],
  ['灵宠碎片', 'item_shard', { type: 25, quality: 5, itemWay: [FIRST, FIRST + 1] }],
  ['月卡体验', 'item_ticket', { type: 37, quality: 6, param: 31_500_000 }],
];

/**
 * Extra values come last so that they win: the shard at index 10 has quality 5 instead of 11.
 */
const rows = samples.map(
  ([called, icon, more], i): AssetsRow => ({
    id: FIRST + i,
    name: words(called),
    desc: words(`${called}，云游四海时偶然所得。传说集齐十件同源之物，便能唤醒沉睡在古卷中的山河旧梦。`),
    icon,
    quality: i + 1,
    type: 1,
    price: { id: 2, count: 100 * (i + 1) },
    ...more,
  }),
);

/**
 * The samples get the ids 990001 to 990012.
 */
export const tables = { AssetsConfig: Object.fromEntries(rows.map((row) => [row.id, row])), ...explained };
