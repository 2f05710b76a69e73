import { items } from '../kit';

/** Item ids: order for entering a rival map or reviving, and merit, the currency of the shop. */
export const [ORDER, MERIT] = [310, 311];

/**
 * Items for the map: id, name, description, effect type, duration in s or number of charges, cooldown in s, price in
 * orders.
 */
export const props: [id: number, called: string, says: string, effect: number, value: number, cd: number][] = [
  [312, '隐身符', '敌人看不见你，开战时失效', 1, 30, 60],
  [313, '回春丹', '立刻恢复全部生命', 2, 0, 30],
  [314, '神行符', '行走速度提高五成', 3, 60, 60],
  [315, '破阵符', '攻打阵眼与本源更快', 4, 60, 90],
  [316, '狂战散', '战力大增，药效过后会疲惫', 5, 60, 120],
  [317, '化劲符', '守阵傀儡不再削弱你的攻势', 6, 120, 120],
  [318, '自爆符', '战败时重创对手，可累积', 7, 1, 10],
];

/** Source of the items, shown in their tooltips. */
export const WAY = 32_401;

export const things = items(
  [
    { id: ORDER, called: '争锋令', says: '进入敌方仙域，或在原地复活', icon: 'item_rival_order', quality: 5 },
    { id: MERIT, called: '争锋功勋', says: '在仙域争锋中立功所得，可兑换奖励', icon: 'item_rival_merit', quality: 5 },
    ...props.map(([id, called, says]) => ({ id, called, says, icon: `item_rival_${id}`, quality: 4 })),
  ],
  { itemWay: [WAY] },
);
