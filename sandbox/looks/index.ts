import type { Feature } from '../core/Feature';

declare module '../core/records' {
  interface Player {
    /** What is worn for show, by kind. */
    fashion: Record<number, number>;
  }
}

export const HEAD = 102;
const FRAME = 103;
export const FIRST_HEAD = 11301;

/** What players wear for show. */
export const looks: Feature = {
  prepare(player) {
    player.fashion ??= { [HEAD]: FIRST_HEAD };
  },
  record: ({ player: { fashion } }) => ({
    avatar: fashion[HEAD],
    fashionInfo: { fashion, activateFashion: Object.values(fashion), fashionData: [] },
  }),
  looks: ({ fashion }) => ({ fashionMap: fashion }),
  details: ({ player: { fashion } }) => ({
    avatar: fashion[HEAD],
    avatarUrl: '',
    avatarFrame: fashion[FRAME] ?? -1,
    fateSkillInfos: [],
    otherAttr: {},
  }),
};
