const EMOJIS = 12;

/** Faces that players show on maps. */
export const tables = {
  EmojiConfig: Object.fromEntries(
    Array.from({ length: EMOJIS }, (_, i) => [i + 1, { id: i + 1, icon: `emoji_${i + 1}`, group: 1, isSceneUse: 1 }]),
  ),
  EmojiGroupConfig: { 1: { id: 1, isLinkage: 0 } },
};
