/*
 * Adds the mount requests, pushes and one event to the shared message interfaces by declaration
 * merging, so that callers get typed fields and answers; nothing here runs. Requests about an
 * owned mount name it by uid, and refunds come beside the answer as `rewards`.
 */
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Mount, MountInfo, MountNews } from './rules';

declare module '../../net/protocol/messages' {
  interface Requests {
    mountUpgrade(fields: { uid: number }): { data: Mount };
    /** Consumes the material and refunds part of its level costs. */
    mountSwallow(fields: { targetUid: number; matUid: number }): { data: Mount; rewards: RewardInfo };
    mountReset(fields: { uid: number }): { data: Mount; rewards: RewardInfo };
    mountRelease(fields: { uid: number }): { uid: number; rewards: RewardInfo };
    mountPlace(fields: object): { gridCount: number };
    mountLock(fields: { uid: number; lock: boolean }): { data: Mount };
    mountRide(fields: { uid: number }): { uid: number };
    mountSummon(fields: { uid: number }): { data: Mount };
    /**
     * Answers with the offers and three counters alone, so the receiver has to keep its other
     * MountInfo fields, such as `wishId`, as they are.
     */
    mountRefresh(fields: {
      free: boolean;
    }): Pick<MountInfo, 'optionalSwords' | 'wishCounter' | 'bestCounter' | 'adFreeCounter'>;
    mountWish(fields: { id: number }): { wishId: number };
    mountSkin(fields: { id: number }): { skinId: number };
  }
  interface Pushes {
    mountInfo: MountNews;
    /** Changed and new mounts. */
    mounts: { data: Mount[] };
    mountBonds: { swordBond: number[] };
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    /** The mount selected for absorption; −1 for none. */
    MOUNT_SWALLOW_VIEW_UPDATE: [uid: number];
  }
}
