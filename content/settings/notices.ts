export const NOTICE = 95_100_000;
export const SYSTEM = 95_110_000;

export const groups = ['洞府', '论道'];

/** Notifications that the host can send while the player is offline, by kind. */
export const notices: { called: string; group: number; level: number }[] = [
  { called: '灵田成熟', group: 0, level: 8 },
  { called: '灵田被采', group: 0, level: 8 },
  { called: '宝箱升级完成', group: 0, level: 2 },
  { called: '破云符已满', group: 0, level: 20 },
  { called: '鱼篓已满', group: 0, level: 15 },
  { called: '武道大会结算', group: 1, level: 10 },
  { called: '跨服论剑结算', group: 1, level: 30 },
  { called: '地宫开启', group: 1, level: 25 },
  { called: '巅峰竞技开启', group: 1, level: 40 },
];
