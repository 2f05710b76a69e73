import type { Glory, GloryInfo, GloryRecord } from './GloryModel';

declare module '../../net/protocol/messages' {
  interface Requests {
    /** What the player has not been told yet. */
    gloryNotices(fields: object): { noticeList: Glory[] };
  }
  interface Pushes {
    glory: GloryInfo;
    gloryTotal: { glories: Glory[] };
    gloryAchievement: { glories: Glory[] };
    gloryRecord: { record: GloryRecord };
  }
}
