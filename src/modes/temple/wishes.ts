// Rules for wishes, for the client and the local server.

export const WEEKLY_COLORS = [0xffe957, 0x66db74, 0x4fd7c9, 0xf56ac5, 0xfb6b6b] as const;
export const FESTIVAL_COLORS = [0xffffff, 0x4fd7c9, 0xffe957, 0xf56ac5, 0xfb6b6b] as const;
/** Maximum length of a wish, if the table does not say it. */
export const MOST_SIGNS = 15;
