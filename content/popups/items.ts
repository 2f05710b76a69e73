/*
 * Expands a short list of common items into full rows for the item table. The key of each entry
 * becomes its id, its two texts go through words, and the remaining fields are laid over defaults.
 */
import type { AssetsRow } from '../../src/ui/rows';
import { words } from '../kit';
import { OTHER_FACE, OTHER_PATH } from '../login/tables';

/**
 * Name and description are left out of the row's fields, so an entry can only set them through
 * called and says.
 */
interface Thing extends Omit<Partial<AssetsRow>, 'name' | 'desc'> {
  called: string;
  says: string;
}

/** Items that are used everywhere: currencies, keys and tickets. */
const things: Record<number, Thing> = {
  1: { called: '灵玉', says: '珍贵的货币，可在商城购买各种道具', icon: 'item_diamond', quality: 6, ifShow: 1 },
  2: { called: '铜钱', says: '行走江湖必备，出售装备可以获得', icon: 'item_coin', quality: 3, ifShow: 1 },
  3: { called: '修为', says: '积累到一定数量即可提升等级', icon: 'item_exp', quality: 4 },
  4: { called: '宝箱钥匙', says: '用来开启宝箱，获得各式装备', icon: 'item_key', quality: 4, ifShow: 1 },
  6: { called: '加速符', says: '使用后可减少 5 分钟的等待时间', icon: 'item_speed', quality: 3, ifShow: 1 },
  9: { called: '演武积分', says: '武道大会的积分，决定名次', icon: 'item_manual', quality: 4 },
  10: { called: '演武令', says: '在武道大会挑战一次所需的凭证', icon: 'item_ticket', quality: 4, ifShow: 305 },
  [OTHER_PATH]: { called: '转道令', says: '另择修行之路时使用', icon: 'item_manual', quality: 5, ifShow: 1 },
  83: { called: '双塔令', says: '挑战双塔所需的凭证', icon: 'item_tower_token', quality: 4, ifShow: 313 },
  [OTHER_FACE]: { called: '易容丹', says: '改变性别与形象时使用', icon: 'item_pill', quality: 5, ifShow: 1 },
  107: { called: '跨服积分', says: '跨服论剑的积分，决定排名', icon: 'item_book', quality: 4 },
  163: { called: '多倍符', says: '一次挑战获得多倍奖励', icon: 'item_talisman', quality: 5, ifShow: 1 },
  172: { called: '妖灵令', says: '参加妖灵大战所需的凭证', icon: 'item_flag', quality: 4, ifShow: 321 },
};

/**
 * The defaults stand before the spread row, so values given in the list win; no entry sets a type,
 * so all have 1. Taking called and says out first keeps them from ending up in the table.
 */
export const itemRows: Record<number, AssetsRow> = Object.fromEntries(
  Object.entries(things).map(([key, { called, says, ...row }]) => {
    // Object.entries turns keys into strings, while the row needs a number.
    const id = Number(key);
    return [id, { id, name: words(called), desc: words(says), icon: '', quality: 1, type: 1, ...row }];
  }),
);
