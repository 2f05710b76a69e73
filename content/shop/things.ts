/** Items that are only used in shops. */
export const things = [
  { id: 50, called: '仙缘', says: '随礼包与充值附赠，可在商城兑换绝版外观', icon: 'item_knot', quality: 6 },
  { id: 1001, called: '云符', says: '一枚抵一元，购买礼包时可代替支付', icon: 'item_token', quality: 7 },
  { id: 1002, called: '云符（海外）', says: '一枚抵一美分，购买礼包时可代替支付', icon: 'item_token', quality: 7 },
];
