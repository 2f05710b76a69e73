import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Artifact, ArtifactType, Element, Worn } from './rules';

interface OfOne {
  type: ArtifactType;
  uid: number;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** With `useItem` 1 it cannot fail, and costs more. */
    artifactUpgrade(fields: OfOne & { useItem: number }): { result: 0; artifact: Artifact } | { result: 1 };
    /** `count` says how often the client knows it to be forged: nothing is forged twice by mistake. */
    artifactForge(fields: OfOne & { count: number }): { artifact: Artifact };
    artifactWear(fields: OfOne): { equipMap: Worn };
    /** By type, here and in the answer. */
    artifactDecompose(fields: { uids: Record<number, number[]> }): {
      uids: Record<number, number[]>;
      rewardInfo: RewardInfo;
    };
    /** `element` is the one that the player has paid for, 0 for any; `trans` how many things he pays with pieces. */
    artifactQuench(fields: OfOne & { element: number; trans: number }): { artifact: Artifact };
    /** Draws another element, which waits until he takes it. */
    artifactRefresh(fields: OfOne & { element: number }): { refreshCache: Element };
    artifactTakeElement(fields: { uid: number }): { artifact: Artifact };
    artifactLock(fields: { uid: number; lock: number }): { uid: number; lock: number };
  }
  interface Pushes {
    /** Artifacts that have come or changed, and what the player wears when that has changed with them. */
    artifacts: { artifacts: Artifact[]; equipMap?: Worn };
  }
}

/** What forging has done to the fitting skill. */
export enum Forged {
  Other = 0,
  Found = 1,
  Lost = 2,
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    ARTIFACT_FORGE: [outcome: Forged];
    ARTIFACT_FORGE_SELECTED: [uid: number];
    ARTIFACT_FORGE_TIME_END: [uid: number];
    ARTIFACT_TAB_SELECTED: [tab: number];
  }
}
