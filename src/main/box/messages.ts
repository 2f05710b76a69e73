import type { XY } from '../../core/random/MathUtils';
import type { Point } from '../../engine';
import type { Equip } from '../../role/equip/EquipModel';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import type { BoxInfo } from './BoxGrowth';
import type { BoxAnimation } from './states';

/** Content of an opened box, in the server's format. */
export interface OpenInfo {
  items: Stack[];
  count: number;
  lv: number;
  seed: number;
}

/** Equipment and items from boxes. */
export interface Pieces extends RewardInfo {
  equips: Equip[];
  items: Stack[];
  /** Source of a bonus → the bonus. */
  extraReward?: Record<string, { equips: Equip[]; items: Stack[] }>;
}

type Growing<Names extends keyof BoxInfo> = Pick<BoxInfo, Names> & { result: number };
/** Updated level of the box. */
export type LevelGrown = Growing<'level' | 'exp' | 'upgradeFinishTime'>;
/** Updated stage of the box. */
export type StageGrown = Growing<'tier' | 'tierExp' | 'tierUpTime'>;

declare module '../../net/protocol/messages' {
  interface Requests {
    /** `index` identifies the monster that guards the box, `pos` is its position. */
    openBox(fields: { index: number; speedUp: boolean; count: number; pos: XY }): OpenInfo & { boxes?: number };
    openBoxSpeedUp(fields: { speedUp: boolean }): { speedUp: boolean };
    summonBoss(fields: {
      speedUp: boolean;
      pos: XY;
      checkCount: number;
    }): OpenInfo & Pick<BoxInfo, 'summonCount' | 'summonFreeCount'>;
    /** Collects the contents of all boxes opened since the last time. */
    boxReward(fields: object): { rewardInfo: Pieces };
    /** Equips a piece in a preset. 1: it no longer exists. */
    equipReplace(fields: { uid: number; listId?: number; mapId: number }): { result: number; desc?: string };
    equipSale(fields: { uids: readonly number[] }): { uids: number[]; rewardInfo: { items: Stack[] } };
    boxLevelUp(fields: object): LevelGrown;
    boxStageUp(fields: object): StageGrown;
    /** Asks whether an upgrade is finished. */
    boxUpgradeCheck(fields: object): LevelGrown;
    boxStageCheck(fields: object): StageGrown;
    /** Shortens the waiting time with talismans or an advert. */
    boxSkip(fields: { kind: 'level' | 'tier'; count?: number; advert?: true }): LevelGrown & StageGrown;
    boxAskHelp(fields: object): object;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** The previously equipped piece. */
    EQUIP_REPLACE: [before: Equip | undefined];
    EQUIP_SALE_RESPONSE: [uids: readonly number[]];
    /** Whether the pieces are left from an earlier opening. */
    EQUIP_MATRIX_VIEW_UPDATE: [waited?: boolean];
    SHOW_EQUIP_MATRIX: [isShown: boolean];
    SET_CLICK_HEROSPINE: [canBeTapped: boolean];
    SELF_HERO_IN_ATTACK_ACTION: [attacks: boolean];
    PLAY_BOX_ANI: [kind: BoxAnimation, gift?: { quality?: number; spineName?: string }, done?: () => void];
    /** A piece flies to where it is worn, or to the button of the plans. */
    PLAY_FLY_EQUIP_ANIM: [equip: Equip, from: Point, toPlans: boolean, landed: () => void];
    /** Whether the player can advance to the next stage. */
    REALM_GO_THROUGHT: [isReady: boolean];
  }
}
