/*
 * Declares the request for new honours and the four pushes from which GloryModel fills and updates
 * its data.
 */
import type { Glory, GloryInfo, GloryRecord } from './GloryModel';

declare module '../../net/protocol/messages' {
  interface Requests {
    /** New honours. */
    gloryNotices(fields: object): { noticeList: Glory[] };
  }
  interface Pushes {
    glory: GloryInfo;
    gloryTotal: { glories: Glory[] };
    gloryAchievement: { glories: Glory[] };
    gloryRecord: { record: GloryRecord };
  }
}
