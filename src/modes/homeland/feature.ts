/*
 * Describes the homeland to the rest of the game as one feature object: entrance, attributes, red
 * dots, chat shares, jumps and guide windows. Window classes are looked up by name when a callback
 * runs, so nothing here imports them. The red dots and the jumps both rely on the check of
 * `HomelandMapPanel`, but only the jumps ask it for a tip.
 */
import { Share, System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { escapeMarkup } from '../../engine';
import { openBehindClouds } from '../../ui/entries/questions';
import { classOf, openWindow } from '../../ui/windows';
import { ATTRIBUTE_SLOT } from './HomelandConst';

/**
 * An unregistered map panel counts as closed, because `!!` turns the undefined result into false.
 */
const isOpen = (showTip: boolean): boolean =>
  !!classOf<{ openCheck(showTip: boolean): boolean }>('HomelandMapPanel')?.openCheck(showTip);

/** Each window determines its own red dot. */
const ask = (window: string) => () => classOf<{ checkShowRedPoint(): boolean }>(window)?.checkShowRedPoint();

export const homeland = feature({
  system: System.Homeland,
  entrance: () => openBehindClouds('HomelandMapPanel'),
  attributes: { [ATTRIBUTE_SLOT]: () => GameModules.HomelandModel?.getAttrs() },
  red: {
    // Operators can close the homeland. Then no dot below this one shows.
    homeland: { icon: { checkShowIcon: () => isOpen(false) } },
    homelandLevel: ask('HomelandLevelUpPanel'),
    homelandBuildingFunctionTab: ask('HomelandBuildingListFunctionPanel'),
    homelandBuildingNormalTab: ask('HomelandBuildingListNormalPanel'),
    homelandBuildingResonance: ask('HomelandResonanceView'),
    homelandRaffle: ask('HomelandRaffleView'),
    homelandExchangeLog: ask('HomelandExchangeLogPanel'),
    homelandClueWish: ask('HomelandCluePieceWishView'),
    homelandClueUnlock: ask('HomelandClueListView'),
    homelandVisitorReward: ask('HomelandMapPanel'),
  },
  shares: {
    [Share.Homeland]: {
      news: 30031354, // [家园邀请]
      banner: 'chat_banner_homeland',
      describe: () => text(30031355), // 来我的家园坐坐吧
      // The text depends on whoever looks at the card, not on the sender.
      label: () => text(GameModules.UnlockSystem.isSystemUnlock(System.Homeland) ? 30031356 : 30107116), // 前往做客 / 家园尚未开启
      read: () => ({}),
      // The content is empty, so the home to visit comes from the `dbid` in the second argument.
      open(_content: object, { dbid }) {
        if (GameModules.UnlockSystem.isSystemUnlockTip(System.Homeland))
          GameModules.HomelandModel.sendPlayerHomelandLayout(dbid);
      },
    },
    [Share.HomelandCode]: {
      news: 30031357, // [布局码]
      banner: 'chat_banner_homeland',
      // The code arrives as chat content, so it is escaped before it is displayed. Copying uses
      // the raw string.
      describe: ({ code }: { code: string }) => escapeMarkup(code),
      label: () => text(30031359), // 复制
      // `describe` and `open` read the same `code` key, so all three have to change together.
      read: (code: string) => ({ code }),
      open: ({ code }: { code: string }) => Util.copyToClipboard(code),
    },
  },
  jumps: {
    // If the check fails, `&&` stops before the window opens and the jump yields false.
    205: () => isOpen(true) && openBehindClouds('HomelandMapPanel'),
    2054: () => isOpen(true) && openWindow('HomelandShopView'),
    2056: () => isOpen(true) && openWindow('HomelandRaffleView'),
  },
  guides: {
    205: ['HomelandMapPanel'],
    2051: ['HomelandLevelUpPanel'],
    2052: ['HomelandBuildingListMainView'],
    2053: ['HomelandBuildingDetailView'],
    2056: ['HomelandRaffleView'],
    2058: ['HomelandStatueView'],
    2059: ['HomelandTreeBlessPanel'],
    20521: ['HomelandBuildingListMainView', 'HomelandBuildingListNormalPanel'],
    20522: ['HomelandBuildingListMainView', 'HomelandBuildingListFunctionPanel'],
  },
});
