import type { FightRecord } from '../../battle/record/types';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Cell, MineBlock, MineEvent, MineInfo, MineLevel } from './rules';

/** Progress towards the next reward box of the mine card. */
interface BoxCount {
  boxCounter: number;
  boxRewardCount: number;
}

export interface DigFields {
  meter: number;
  col: number;
  /** Item id of the tool, `WALK` or `AUTO`. */
  itemId: number;
  /** Cells from the player's position to the destination, both included. Empty for rockets and bombs. */
  path: Cell[];
}

/** The counters are optional: the reply to an event also contains them. */
export interface DigReply extends Partial<BoxCount> {
  meter: number;
  playerMeter: number;
  playerCol: number;
  /** Events that the dig has uncovered. */
  events: MineEvent[];
  shopGoods: Record<number, number[]>;
  finish: boolean;
  /** Changed blocks, and newly visible ones. */
  blockMap: MineBlock[];
  rewardInfo?: RewardInfo;
}

export interface DealResult {
  event: MineEvent;
  rewards?: RewardInfo;
  fightResult?: FightRecord;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    mineStart(fields: object): MineLevel;
    mineDig(fields: DigFields): DigReply;
    /** `choices` has one entry for each event. */
    mineEvent(fields: { uids: number[]; choices: number[] }): BoxCount & { dealResult: DealResult[] };
    mineFinish(fields: { path: Cell[] }): { rewardInfo: RewardInfo };
    mineBox(fields: object): BoxCount & { rewards: RewardInfo };
  }
  interface Pushes {
    mine: MineInfo;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    Mine_Dig_Block_Update: [reply: DigReply, updated: MineBlock[], added: MineBlock[], request: DigFields];
    /** Automatic digging has stopped while the window was closed; false when the player has seen it. */
    Mine_AutoDig_Tip_State_Update: [isShown: boolean];
  }
}
