import { stacks } from '../items/things';
import { fromLevel } from '../systems';
import { letter, RULES, SYSTEM_NAME } from './texts';

const [JADE, COIN, KEY, HASTE, FEATHER, DYE] = [1, 2, 4, 6, 7, 118];
const INVITATIONS = 119;

/** What each friend brings. Every fifth brings more. */
const friends: Record<number, number>[] = [
  { [JADE]: 60, [COIN]: 5000 },
  { [KEY]: 60, [COIN]: 6000 },
  { [JADE]: 80, [HASTE]: 5 },
  { [KEY]: 80, [FEATHER]: 2 },
  { [JADE]: 200, [DYE]: 5 },
  { [KEY]: 100, [COIN]: 10_000 },
  { [JADE]: 100, [HASTE]: 8 },
  { [KEY]: 120, [FEATHER]: 3 },
  { [JADE]: 120, [COIN]: 15_000 },
  { [JADE]: 400, [DYE]: 10 },
];

/** So many invitations, and what they bring. */
const steps: [count: number, gives: Record<number, number>][] = [
  [1, { [COIN]: 5000 }],
  [5, { [KEY]: 60 }],
  [15, { [JADE]: 100 }],
  [30, { [HASTE]: 20 }],
  [60, { [JADE]: 300, [DYE]: 5 }],
];

export const tables = {
  InviteBaseConfig: {
    inviteDuration: 3,
    maxDayShare: 3,
    dayShare: stacks({ [JADE]: 20, [KEY]: 10 }),
    firstInvite: stacks({ [JADE]: 100, [KEY]: 50, [HASTE]: 5 }),
    rebateRate: 1000,
    maxWelfare: 3000,
  },
  InviteRewardConfig: Object.fromEntries(friends.map((gives, i) => [i + 1, { id: i + 1, reward: stacks(gives) }])),
  InviteRewardTotalConfig: Object.fromEntries(
    steps.map(([count, gives], i) => [i + 1, { id: i + 1, count, reward: stacks(gives) }]),
  ),
  MailTemplateConfig: { [INVITATIONS]: { id: INVITATIONS, ...letter } },
  RuleConfig: { 67: { id: 67, name: RULES, text: RULES + 1 } },
  SystemConfig: {
    [INVITATIONS]: { id: INVITATIONS, name: SYSTEM_NAME, icon: 'entry_friends_png', conditions: fromLevel(7) },
  },
};
