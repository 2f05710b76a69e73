import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { entry, opens, Type, unlocked } from '../../ui/entries';
import { SEEN } from './FbShareMainWin';

export const CommentGiftIconRule = Type()(
  entry({
    window: 'CommentGiftPanel',
    shown: () =>
      AppInfo.params.commentGift !== 0 &&
      unlocked(System.BoxAutomation) &&
      GameModules.PlayerInfoModel.playerInfo?.commentGift === 0,
    red: () => true,
  }),
);

export const FBShareIconRule = entry({
  window: 'FbShareMainWin',
  shown: () => opens('FbShareMainWin'),
  red: () => !GameModules.TemporaryRecordsModel.checkLoginRecord(SEEN),
  ownRed: true,
});

export const praise = feature({
  entries: { fbShareBtn: { rule: 'FBShareIconRule' } },
  red: { CommentGift: CommentGiftIconRule.checkShowRedPoint },
});
