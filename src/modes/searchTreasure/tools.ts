import { GameModules } from '../../core/modules/GameModules';
import { Move } from './board';
import type { ToolLimits } from './tables';

export type Tool = 'chehui' | 'daluan' | 'yichu';

export enum ToolState {
  UsedUp = -1,
  Ready = 0,
  NeedsAdvert = 1,
}

const limit = (name: keyof ToolLimits) => (): number => GameModules.Config.CuriosGameBaseConfig?.[name] ?? 0;

/** Undoing the last move, shuffling the board, and moving blocks out of the queue. `offer` and `refusal` are text ids. */
export const tools = {
  chehui: {
    code: Move.Undo,
    uses: 'cancel',
    adverts: 'cancelAd',
    isOver: 'cancelAdOver',
    limit: limit('recallAD'),
    advert: 1303,
    offer: 30080204, // 观看广告，可撤回{0}次刚取下的宝物。是否观看？
    refusal: 30080207, // 没有可以撤回的宝物
  },
  daluan: {
    code: Move.Shuffle,
    uses: 'shuffle',
    adverts: 'shuffleAd',
    isOver: 'shuffleAdOver',
    limit: limit('shakeoutAD'),
    advert: 1304,
    offer: 30080205, // 观看广告，可将盘上的宝物打乱{0}次。是否观看？
    refusal: 30080210, // 盘上已经没有宝物了
  },
  yichu: {
    code: Move.MoveToBlank,
    uses: 'moveBlank',
    adverts: 'moveBlankAd',
    isOver: 'moveBlankAdOver',
    limit: limit('removeAD'),
    advert: 1302,
    offer: 30080203, // 观看广告，可将{0}次最多三件宝物移出匣子。是否观看？
    refusal: 30080208, // 匣子里还没有宝物
  },
} as const;
