import type { XY } from '../../core/random/MathUtils';
import type { Point } from '../../engine';
import type { Equip } from '../../role/equip/EquipModel';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { BoxInfo } from './BoxGrowth';
import type { BoxAnimation } from './states';

/** What a box holds, as the server tells when it is opened. */
export interface OpenInfo {
  items: Stack[];
  count: number;
  lv: number;
  seed: number;
}

/** What comes out of boxes. */
export interface Pieces {
  equips: Equip[];
  items: Stack[];
  /** Gifts beside what was in the box, by their kind. */
  extraReward?: Record<number, { equips: Equip[] }>;
}

/** How far the box has grown. */
export type Grown = Partial<BoxInfo> & { result: number };

declare module '../../net/protocol/messages' {
  interface Requests {
    /** The creature that guards it, and where it stands. */
    openBox(fields: { index: number; speedUp: boolean; count: number; pos: XY }): OpenInfo & { boxes?: number };
    openBoxSpeedUp(fields: { speedUp: boolean }): { speedUp: boolean };
    summonBoss(fields: {
      speedUp: boolean;
      pos: XY;
      checkCount: number;
    }): OpenInfo & Pick<BoxInfo, 'summonCount' | 'summonFreeCount'>;
    /** Fetches what all boxes since the last time held. */
    boxReward(fields: object): { rewardInfo: Pieces };
    /** Puts a piece on, in a plan. 1: it is gone. */
    equipReplace(fields: { uid: number; listId?: number; mapId: number }): { result: number; desc?: string };
    equipSale(fields: { uids: readonly number[] }): { uids: number[]; rewardInfo: RewardInfo & { items: Stack[] } };
    boxLevelUp(fields: object): Grown;
    boxStageUp(fields: object): Grown;
    /** Whether the time of a growth is over. */
    boxUpgradeCheck(fields: object): Grown;
    boxStageCheck(fields: object): Grown;
    /** Paid with so many talismans, or with an advert. */
    boxSkip(fields: { kind: 'level' | 'tier'; count?: number; advert?: true }): Grown;
    boxAskHelp(fields: object): object;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** The piece that was worn until now. */
    EQUIP_REPLACE: [before: Equip | undefined];
    EQUIP_SALE_RESPONSE: [uids: readonly number[]];
    /** Whether pieces have waited already. */
    EQUIP_MATRIX_VIEW_UPDATE: [waited?: boolean];
    SHOW_EQUIP_MATRIX: [isShown: boolean];
    SET_CLICK_HEROSPINE: [canBeTapped: boolean];
    SELF_HERO_IN_ATTACK_ACTION: [attacks: boolean];
    PLAY_BOX_ANI: [kind: BoxAnimation, gift?: { quality?: number; spineName?: string }, done?: () => void];
    /** A piece flies to where it is worn, or to the button of the plans. */
    PLAY_FLY_EQUIP_ANIM: [equip: Equip, from: Point, toPlans: boolean, landed: () => void];
    /** Whether the next ascent can be tried. */
    REALM_GO_THROUGHT: [isReady: boolean];
  }
}
