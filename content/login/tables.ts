/** Items for changing the kung-fu type and the gender. */
export const [OTHER_PATH, OTHER_FACE] = [64, 106];

export const tables = {
  ConstConfig: {
    /** Rewards for connecting a phone number to the account. */
    phoneNumRewards: [
      { id: 1, count: 100 },
      { id: 2, count: 5000 },
    ],
  },
  FateBaseConfig: {
    transferCost: { id: OTHER_PATH, count: 1 },
    transgenderCost: { id: OTHER_FACE, count: 1 },
  },
};
