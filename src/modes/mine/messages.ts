import type { FightRecord } from '../../battle/record/types';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Cell, MineBlock, MineEvent, MineInfo, MineLevel } from './rules';

/** The counter that fills the box of the mine card. */
interface BoxCount {
  boxCounter: number;
  boxRewardCount: number;
}

export interface DigFields {
  meter: number;
  col: number;
  /** A `DigItem`. */
  itemId: number;
  /** From the player's cell to where he stops, both included. Empty for rockets and bombs. */
  path: Cell[];
}

export interface DigReply extends BoxCount {
  meter: number;
  playerMeter: number;
  playerCol: number;
  /** What was found. */
  events: MineEvent[];
  shopGoods: Record<number, number[]>;
  finish: boolean;
  /** Blocks that changed, and new ones further up. */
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
    /** One choice for each event. */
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
    /** Whether automatic digging has ended while nobody was looking. */
    Mine_AutoDig_Tip_State_Update: [isShown: boolean];
  }
}
