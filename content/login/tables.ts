export const tables = {
  ConstConfig: {
    /** Rewards for connecting a phone number to the account. */
    phoneNumRewards: [
      { id: 1, count: 100 },
      { id: 2, count: 5000 },
    ],
  },
  /** The price for changing the kung-fu type or the gender. */
  FateBaseConfig: {
    transferCost: { id: 64, count: 1 },
    transgenderCost: { id: 106, count: 1 },
  },
};
