import { Card } from '../../src/shop/shop/rows';

/** Privileges: more experience in percent, a rare mount after so many refreshes, more free bosses, more boxes at once. */
const [EXPERIENCE, MOUNTS, BOSSES, BOXES] = [2, 5, 8, 16];

/** The help pages of the two stages of the card that grows. */
const RULES = 95_000_951;

export const tables = {
  RuleConfig: { 48: { id: 48, name: RULES, text: RULES + 1 }, 49: { id: 49, name: RULES + 2, text: RULES + 3 } },
  PrivilegeConfig: {
    [Card.Month]: { id: Card.Month, groups: { [EXPERIENCE]: 20, [BOSSES]: 2, [BOXES]: 1 } },
    [Card.Lifetime]: { id: Card.Lifetime, groups: { [EXPERIENCE]: 20, [MOUNTS]: 10 } },
  },
};
