import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { entry, opens, redOf, Type, unlocked } from '../../ui/entries';
import { SEEN } from './FbShareMainWin';

export const CommentGiftIconRule = Type()(
  entry({
    window: 'CommentGiftPanel',
    shown: () =>
      AppInfo.params.commentGift !== 0 &&
      unlocked(System.BoxAutomation) &&
      GameModules.PlayerInfoModel.playerInfo?.commentGift === 0,
    red: () => true,
    events: ['COMMENTGIFT_UPDATE', `SYSTEM_UNLOCK_UPDATE ${System.BoxAutomation}`],
  }),
);

export const FBShareIconRule = entry({
  window: 'FbShareMainWin',
  shown: () => opens('FbShareMainWin'),
  red: () => !GameModules.TemporaryRecordsModel.checkLoginRecord(SEEN),
  ownRed: true,
  events: ['SYSTEM_UNLOCK_UPDATE 117', 'RED_POINT_UPDATE'],
});

export const praise = feature({
  entries: { fbShareBtn: { rule: 'FBShareIconRule' } },
  red: { CommentGift: redOf(CommentGiftIconRule) },
});
