import type { Feature } from '../core/Feature';

/** Honours come with the modes that give them; until then the lists are empty. */
export const glory: Feature = {
  entered: ({ push }) => push('glory', { gloryTotal: [], gloryAch: [], gloryRecords: [] }),
  requests: { gloryNotices: () => ({ noticeList: [] }) },
};
