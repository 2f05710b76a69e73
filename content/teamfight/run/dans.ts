/** Names of the ranks by score, lowest first. */
export const danNames = ['新叶', '青竹', '金穗', '云松', '星河', '天元'] as const;
