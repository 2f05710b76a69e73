export const tables = {
  ConstConfig: {
    /** For a phone that is bound to the account. */
    phoneNumRewards: [
      { id: 1, count: 100 },
      { id: 2, count: 5000 },
    ],
  },
  /** What it costs to choose the way or the gender anew. */
  FateBaseConfig: {
    transferCost: { id: 64, count: 1 },
    transgenderCost: { id: 106, count: 1 },
  },
};
