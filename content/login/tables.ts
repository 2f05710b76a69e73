export const tables = {
  ConstConfig: {
    /** For a phone that is bound to the account. */
    phoneNumRewards: [
      { id: 1, count: 100 },
      { id: 2, count: 5000 },
    ],
  },
};
