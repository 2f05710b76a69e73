/*
 * Registers how honours are shared in chat: the news text, the banner, the line that describes
 * them and the window that opens with the shared data.
 */
import { Share } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { openWindow } from '../../ui/windows';
import type { SharedGlory } from './windows';

export const glory = feature({
  shares: {
    [Share.Glory]: {
      news: 30031348, // 分享了自己的荣耀
      banner: 'chat_banner_chengjiu',
      describe({ systemId }: SharedGlory) {
        const mode = GameModules.Config.GloryBaseConfig?.funcInfo[systemId];
        // A mode without a config entry gives no description. The mode's name is itself a text id,
        // so it is resolved first and then inserted.
        return mode && text(30105202, text(mode.name)); // 快来看看我的{0}战绩！
      },
      open: (shared: SharedGlory) => openWindow('ChatGloryDetailPanel', shared),
    },
  },
});
