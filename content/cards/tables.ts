/*
 * Supplies the rule pages for the two stages of the growing card, and the privileges of the
 * monthly and the lifetime card. The privileges are keyed by the same Card ids as the offers, so a
 * purchase and its effects share one id.
 */
import { CardPrivilege } from '../../src/core/ids';
import { Card } from '../../src/shop/shop/rows';
import { words } from '../kit';

/**
 * The rows for both cards contain BoxExperience, each with 20.
 */
export const tables = {
  RuleConfig: {
    48: {
      id: 48,
      name: words('游历特权说明'),
      text: words(`1. 每打开一个宝箱，累计增加 1 点。
2. 激活后，累计达到要求即可点击等级进行提升。
3. 等级越高，开箱获得的修为越多，每天赠送的钥匙也越多。
4. 升满后开启宝箱特权，累计重新计算。`),
    },
    49: {
      id: 49,
      name: words('宝箱特权说明'),
      text: words(`1. 游历特权升满后可以激活。
2. 每打开一个宝箱，累计增加 1 点，达到要求即可点击等级进行提升。
3. 等级越高，开箱获得的修为越多，与游历特权的加成叠加。`),
    },
  },
  PrivilegeConfig: {
    [Card.Month]: {
      id: Card.Month,
      groups: {
        [CardPrivilege.TowerSweeps]: 2,
        [CardPrivilege.FreeBosses]: 2,
        [CardPrivilege.BoxesAtOnce]: 1,
        [CardPrivilege.BoxExperience]: 20,
      },
    },
    [Card.Lifetime]: {
      id: Card.Lifetime,
      groups: { [CardPrivilege.RareMounts]: 10, [CardPrivilege.BoxExperience]: 20 },
    },
  },
};
