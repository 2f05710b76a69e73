/*
 * Turns the list of notices into subscription rows and adds a few constants and systems of the
 * settings.
 */
import type { NoticeRow } from '../../src/shop/settings/notices';
import { words } from '../kit';
import { fromLevel } from '../systems';
import { groups, notices } from './notices';

const HOSTS = 6;
/**
 * The position gives the id and the template name. Inserting a notice in the middle renumbers the
 * later ones, and their text ids in `texts.ts` move along with them.
 */
const rows: Record<number, NoticeRow> = Object.fromEntries(
  notices.map(({ group, level, called }, i) => [
    i + 1,
    {
      id: i + 1,
      templateId: Array.from({ length: HOSTS }, () => `notice_${i + 1}`),
      pushCondition: fromLevel(level),
      pushOpen: 1,
      settleType: words(groups[group]),
      settleName: words(called),
    },
  ]),
);

export const tables = {
  SubscribeConfig: rows,
  ConstConfig: {
    changeNameCost: { id: 1, count: 100 },
    /** Seconds without a touch until the power saving mode starts. */
    powerSavingTime: 180,
  },
  SystemConfig: {
    128: { id: 128, name: words('生日'), conditions: fromLevel(5) },
    10010: { id: 10010, name: words('改名'), conditions: fromLevel(1) },
  },
};
