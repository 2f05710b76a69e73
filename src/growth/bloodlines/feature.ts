/*
 * Connects bloodlines to the shared parts of the game: entry buttons, red dots, attributes, chat
 * shares, jumps and guides. The player record's data goes into the model through initInfo, and the
 * entry picture and the attributes are read back from that model. Another player's bloodline or a
 * shared one arrives as an argument instead, so those handlers show the data they are given. Model
 * access sits inside callbacks, so the model is not needed to build these tables.
 */
import { Share, System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { bloodlinePicture, secondRow, system, unlocked } from '../../ui/entries';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { BloodlineHandBookView } from './BloodlineHandBook';
import { BloodlineRefiningPanel } from './BloodlineRefiningPanel';
import { nameOf } from './describe';
import { type Bloodline, type BloodlineInfo, rowOf } from './rules';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    bloodlineInfo: BloodlineInfo;
  }
}

export const BloodlineIconRule = system(
  {
    system: System.Bloodlines,
    window: 'BloodlineMainWin',
    shown: secondRow.shown,
    // While the system is locked nothing is drawn, so the target keeps whatever it showed before.
    draw({ tar }) {
      if (unlocked(System.Bloodlines)) bloodlinePicture(tar, GameModules.BloodlineModel.getCurWearUId());
    },
  },
  { setIcon: bloodlinePicture },
);

export const bloodlines = feature({
  system: System.Bloodlines,
  growth: { bloodlineBtn: { rule: 'BloodlineIconRule', dot: 'Bloodline' } },
  others: {
    bloodlineBtn: {
      // Gives false instead of an image when the other player has no bloodline; the check must
      // come first because the id is read from it.
      icon: ({ bloodline }) => !!bloodline && ResDataPath.GetImgByID(bloodline.id),
      scale: 0.85,
      has: ({ bloodline }) => bloodline,
      window: 'OtherPlayerBloodlineDetailPanel',
      args: ({ bloodline }) => [bloodline],
      missing: () => 30036637, // 对方还没有血脉
    },
  },
  red: {
    BloodlineHandBook: () => BloodlineHandBookView.checkRedPoint(),
    ValhallaRefining: () => BloodlineRefiningPanel.checkRedPoint(),
  },
  record: { bloodlineInfo: (info) => GameModules.BloodlineModel.initInfo(info) },
  attributes: { 14: () => GameModules.BloodlineModel.getAttrs() },
  shares: {
    [Share.Bloodline]: {
      news: 30031321, // 展示了一种血脉
      banner: 'chat_banner_xuemai',
      isItem: true,
      // The row supplies the quality that formats the name. An id that is not in the config gives
      // undefined instead of a text.
      describe(bloodline: Bloodline) {
        const row = rowOf(GameModules.Config, bloodline);
        return row && text(30031322, QualityUtil.getQualityFlowStr(nameOf(bloodline), row.quality)); // 展示血脉：{0}
      },
      // Passes on the bloodline from the share itself, which need not be in the viewer's own list.
      open: (bloodline: Bloodline) => openWindow('ChatBloodDetailPanel', bloodline),
    },
  },
  jumps: {
    512: ['BloodlineMainWin'],
    5121: ['BloodlineMainWin', 'BloodlineDetailPanel'],
    5122: ['BloodlineMainWin', 'BloodlineRefiningPanel'],
    5123: ['BloodlineMainWin', 'BloodlineComposeAndSwapPanel'],
  },
  guides: {
    512: ['BloodlineMainWin'],
    5121: ['BloodlineMainWin', 'BloodlineDetailPanel'],
    5122: ['BloodlineMainWin', 'BloodlineRefiningPanel'],
    5123: ['BloodlineMainWin', 'BloodlineComposeAndSwapPanel'],
  },
});
