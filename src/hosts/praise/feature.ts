/*
 * Decides when the icons for the review gift and the social page appear and when they carry a red
 * dot. The conditions are functions, so each call reads the parameters and player data of that
 * moment.
 */
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { entry, level, opens, Type, unlocked } from '../../ui/entries';
import { SEEN } from './FbShareMainWin';

/** Minimum level for the request to rate the game. Earlier, players do not know it well enough. */
const KNOWS_GAME = 15;

export const CommentGiftIconRule = Type()(
  entry({
    window: 'CommentGiftPanel',
    // Only the exact value 0 switches the icon off; a missing parameter leaves it on.
    shown: () =>
      AppInfo.params.commentGift !== 0 &&
      unlocked(System.BoxAutomation) &&
      level() >= KNOWS_GAME &&
      !GameModules.PlayerInfoModel.playerInfo?.commentGift,
    red: () => true,
  }),
);

export const FBShareIconRule = entry({
  window: 'FbShareMainWin',
  shown: () => opens('FbShareMainWin'),
  // The dot shows until a login record exists under SEEN.
  red: () => !GameModules.TemporaryRecordsModel.checkLoginRecord(SEEN),
  ownRed: true,
});

export const praise = feature({
  entries: { fbShareBtn: { rule: 'FBShareIconRule' } },
  red: { CommentGift: CommentGiftIconRule.checkShowRedPoint },
});
