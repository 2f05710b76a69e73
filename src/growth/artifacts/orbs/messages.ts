import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import type { Stack } from '../../../ui/rows';
import type { OrbLine } from './describe';
import type { Orb, OrbInfo, OrbSlot, Summoned } from './rules';

declare module '../../../net/protocol/messages' {
  interface Requests {
    /** Swaps two slots of the current preset. */
    orbSwap(fields: { slot: number; newSlot: number }): { slot: number; id: number; newSlot: number; newId: number };
    orbSet(fields: { id: number; slot: number }): { slot: number };
    /** `level` is the desired new level. The server uses it to ignore repeated requests. */
    orbLevelUp(fields: { slot: number; level: number }): { slot: number };
    /** Uses copies to upgrade an orb. `exp` is the value known to the client, to detect repeated requests. */
    orbStarUp(fields: { id: number; star: number; exp: number }): { id: number };
    /** `back`: lamps that were returned by chance. */
    orbSummon(fields: { count: number }): { results: Summoned[]; back: Stack[] };
    orbDecompose(fields: { ids: number[] }): { rewardInfo: RewardInfo };
    orbAtlas(fields: { id: number }): { id: number };
  }
  interface Pushes {
    orbs: OrbInfo;
    /** Changed data. `plans` contains the orbs of each preset by slot. */
    orbChange: {
      orbData?: Orb[];
      slotData?: OrbSlot[];
      summonLevel?: number;
      plans?: Record<number, Record<number, number>>;
    };
  }
}

declare module '../../../core/bus/MessageDef' {
  interface Events {
    /** `bonds` are the types whose bond was active before. */
    ARTIFACT_ORB_SET: [slot: number, bonds: readonly number[]];
    ARTIFACT_ORB_CHANGE: [slot: number, newSlot: number];
    ARTIFACT_ORB_SUMMON_AIM: [results: Summoned[], back: Stack[]];
    /** `woken` is the special attribute that was added. */
    ARTIFACT_ORB_STAR_UP: [id: number, woken: OrbLine | undefined];
    ARTIFACT_ORB_LEVEL_UP: [slot: number];
  }
}
