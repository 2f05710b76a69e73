import { Card } from '../../src/shop/shop/rows';

/** Kinds of privileges that the server grants: more experience in percent, more free bosses, more boxes at once. */
const [EXPERIENCE, BOSSES, BOXES] = [5, 8, 16];

export const tables = {
  PrivilegeConfig: {
    [Card.Month]: { id: Card.Month, groups: { [BOSSES]: 2, [BOXES]: 1 } },
    [Card.Lifetime]: { id: Card.Lifetime, groups: { [EXPERIENCE]: 20 } },
  },
};
