/*
 * Opens the chat window with three channels in a fixed order: the camp's own, the cross-world one
 * and notices.
 */
import { text } from '../../../core/text/words';
import { openWindow } from '../../../ui/windows';

/** Id of the camp's chat channel. */
export const CHANNEL = 2001;
const [ALL_WORLDS, NOTICES] = [3, 2];
const ALL_WORLDS_NAME = 30031353; // 跨服世界

export const openRivalChat = (): void =>
  void openWindow('ChatPanel', [
    { type: CHANNEL },
    { type: ALL_WORLDS, name: text(ALL_WORLDS_NAME) },
    { type: NOTICES },
  ]);
