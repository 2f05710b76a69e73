/*
 * Connects mounts to the rest of the game through an icon rule and one `feature` description,
 * which covers buttons, red dots, server news, attributes, chat sharing, jumps and guides. Most
 * entries are functions, so they read MountModel or the tables when they are called and not when
 * the module loads. Server news enters through `initData`, and the icon, the attributes and the
 * jump to absorption then read from the same MountModel.
 */
import { Share, System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { mountPicture, system, unlocked } from '../../ui/entries';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { classOf, openWindow } from '../../ui/windows';
import { nameOf } from './describe';
import { MountMainPanel } from './MountMainPanel';
import { MountSummonPanel } from './MountSummonPanel';
import { type Mount, type MountNews, qualityOf } from './rules';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    swordInfo: MountNews;
  }
}

/**
 * The one method needed from DisguiseMainView, which `classOf` looks up by name instead of an
 * import; if nothing is found, the dot's check gives undefined.
 */
interface Looks {
  CheckMountRed(): boolean;
}

const NEWS = 30031319; // 展示了一匹坐骑
const SHOWN = 30031317; // 展示坐骑：{0}

export const MountIconRule = system(
  {
    system: System.Mounts,
    window: 'MountMainWin',
    draw({ tar }) {
      if (unlocked(System.Mounts)) mountPicture(tar, GameModules.MountModel.getEquippedMount());
    },
  },
  { setIcon: mountPicture },
);

export const mounts = feature({
  system: System.Mounts,
  growth: { mountBtn: { rule: 'MountIconRule', dot: 'SwordIcon' } },
  others: {
    mountBtn: {
      icon: ({ sword }) => !!sword && ResDataPath.GetImgByID(sword.id),
      scale: 0.85,
      has: ({ sword }) => sword,
      window: 'OtherPlayerSwordDetailPanel',
      args: ({ sword }) => [sword],
      missing: () => 30030641, // 对方还没有坐骑
    },
  },
  red: {
    SwordCanUpgrade: () => MountMainPanel.checkLevelUpShowRedPoint(),
    SwordCanSwallow: () => MountMainPanel.checkSwallowShowRedPoint(),
    SwordFashion: () => classOf<Looks>('DisguiseMainView')?.CheckMountRed(),
    SwordFreeSummon: () => MountSummonPanel.checkRedPoint(),
  },
  record: { swordInfo: (info) => GameModules.MountModel.initData(info) },
  attributes: { 2: () => GameModules.MountModel.getAttrs() },
  shares: {
    [Share.Mount]: {
      news: NEWS,
      banner: 'chat_banner_zuoqi',
      isItem: true,
      // A kind missing from SwordConfig gets quality 0 from `qualityOf`, and the result is then
      // undefined instead of a text.
      describe(mount: Mount) {
        const quality = qualityOf(GameModules.Config, mount);
        return quality ? text(SHOWN, QualityUtil.getQualityFlowStr(nameOf(mount), quality)) : undefined;
      },
      open: (mount: Mount) => openWindow('ChatMountDetailPanel', mount),
    },
  },
  jumps: {
    502: ['MountMainWin', 'MountMainPanel'],
    5021: ['MountMainWin'],
    5023: ['MountMainWin', 'MountSummonPanel'],
    // A function, because the equipped mount has to be read at the moment of the jump.
    5024: () => openWindow('MountSwallowView', GameModules.MountModel.getEquippedMount()),
  },
  guides: {
    502: ['MountMainWin', 'MountMainPanel'],
    5021: ['MountMainWin'],
    5023: ['MountMainWin', 'MountSummonPanel'],
    5024: ['MountSwallowView'],
  },
});
