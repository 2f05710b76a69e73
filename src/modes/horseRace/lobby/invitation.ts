/*
 * Defines how an invitation to a horse race room reads in a chat and how following it leads into
 * the room.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import type { ShareKind } from '../../../social/chat/kinds';
import { classOf } from '../../../ui/entries/questions';
import { openWindow } from '../../../ui/windows';

const CARD = 20075256; // 赛马场见，来比一场！
const NEWS = 20075258; // [赛马邀请]
const JOIN = 20075257; // 加入

/** Shared invitation to the player's room. */
export const invitation: ShareKind<{ room: number }> = {
  news: NEWS,
  banner: 'chat_banner_saima',
  // A room that is not an integer gives no text at all.
  describe: ({ room }) => (Number.isInteger(room) ? text(CARD, room) : undefined),
  label: () => text(JOIN),
  open({ room }) {
    // The lobby's own conditions apply here too, with tips. The room window waits for the success
    // callback.
    if (!classOf('HorseRaceMainView')?.openCheck(true)) return;
    GameModules.HorseRaceModel.sendHorseRaceEnterRoom(room, () => void openWindow('HorseRaceFriendMatchView'));
  },
};
