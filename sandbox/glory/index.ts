import { Share } from '../../src/core/ids';
import type { Feature } from '../core/Feature';

/** Honours from other modes. Empty until those modes exist. */
export const glory: Feature = {
  entered: ({ push }) => push('glory', { gloryTotal: [], gloryAch: [], gloryRecords: [] }),
  shares: {
    [Share.Glory](context, [mode]) {
      const modes = context.row<Record<number, object>>('GloryBaseConfig', 'funcInfo') ?? {};
      return Object.hasOwn(modes, String(mode)) ? { systemId: Number(mode), gloryTotal: [], gloryAch: [] } : undefined;
    },
  },
  requests: { gloryNotices: () => ({ noticeList: [] }) },
};
