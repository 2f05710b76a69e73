import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Artifact, ArtifactType, Element, Worn } from './rules';

interface OfOne {
  type: ArtifactType;
  uid: number;
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** `useItem` 1: guaranteed success at a higher price. */
    artifactUpgrade(fields: OfOne & { useItem: number }): { result: 0; artifact: Artifact } | { result: 1 };
    /** `count` is the number of forgings known to the client. The server uses it to ignore repeated requests. */
    artifactForge(fields: OfOne & { count: number }): { artifact: Artifact };
    artifactWear(fields: OfOne): { equipMap: Worn };
    /** By artifact type, in the request and in the reply. */
    artifactDecompose(fields: { uids: Record<number, number[]> }): {
      uids: Record<number, number[]>;
      rewardInfo: RewardInfo;
    };
    /** `element`: the chosen element, 0 for a random one. `trans`: number of materials replaced by pieces. */
    artifactQuench(fields: OfOne & { element: number; trans: number }): { artifact: Artifact };
    /** Draws another element, which applies only after the player accepts it. */
    artifactRefresh(fields: OfOne & { element: number }): { refreshCache: Element };
    artifactTakeElement(fields: { uid: number }): { artifact: Artifact };
    artifactLock(fields: { uid: number; lock: number }): { uid: number; lock: number };
  }
  interface Pushes {
    /** New and changed artifacts, and the equipped ones if they have changed too. */
    artifacts: { artifacts: Artifact[]; equipMap?: Worn };
  }
}

/** Effect of forging on the matching skill. */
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
    /** The page for upgrades shows this artifact. */
    ARTIFACT_RAISE_SELECTED: [uid: number];
    ARTIFACT_TAB_SELECTED: [tab: number];
  }
}
