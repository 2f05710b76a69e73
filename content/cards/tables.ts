import { Card } from '../../src/shop/shop/rows';
import { words } from '../kit';

/** Privileges: additional experience in percent, a rare mount after fewer refreshes, more free bosses and more boxes at once. */
const [EXPERIENCE, MOUNTS, BOSSES, BOXES] = [2, 5, 8, 16];

export const tables = {
  RuleConfig: {
    48: {
      id: 48,
      name: words('游历特权说明'),
      text: words(`1. 每打开一个宝箱，累计增加 1 点。
2. 激活后，累计达到要求即可点击等级进行提升。
3. 等级越高，开箱获得的经验越多，每天赠送的钥匙也越多。
4. 升满后开启宝箱特权，累计重新计算。`),
    },
    49: {
      id: 49,
      name: words('宝箱特权说明'),
      text: words(`1. 游历特权升满后可以激活。
2. 每打开一个宝箱，累计增加 1 点，达到要求即可点击等级进行提升。
3. 等级越高，开箱获得的经验越多，与游历特权的加成叠加。`),
    },
  },
  PrivilegeConfig: {
    [Card.Month]: { id: Card.Month, groups: { [EXPERIENCE]: 20, [BOSSES]: 2, [BOXES]: 1 } },
    [Card.Lifetime]: { id: Card.Lifetime, groups: { [EXPERIENCE]: 20, [MOUNTS]: 10 } },
  },
};
