const [JADE, KEY, HASTE, MERIT] = [1, 4, 6, 16];

export const tables = {
  GuildBaseConfig: {
    helperCount: 5,
    blessCount: 2,
    blessRewards: [
      { id: MERIT, count: 50 },
      { id: JADE, count: 30 },
      { id: KEY, count: 20 },
      { id: HASTE, count: 2 },
    ],
  },
};
