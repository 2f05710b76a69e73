import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import type { BaseEuiView } from '../../core/view/BaseEuiView';
import { Event, system } from '../../engine';
import { openWindow } from '../../ui/windows';
import { MainEx } from '../MainEx';
import { NoticeMainWin } from '../notice/NoticeMainWin';
import { StartMsgBox } from '../notice/StartMsgBox';
import { ScanLoginView } from '../register/ScanLoginView';
import { ServerUI } from '../servers/ServerUI';
import { AntiAddictionUI } from './AntiAddictionUI';

function openOnce(type: new () => BaseEuiView): void {
  const { ViewManager } = GameModules;
  if (!ViewManager.isShow(type)) openWindow(type);
}

/** Resolves when the open message closes. The next waiting message may open at the same moment, so check again. */
export const messageClosed = (): Promise<unknown> =>
  new Promise((closed) => GameModules.ViewManager.getView(StartMsgBox)!.once(Event.REMOVED_FROM_STAGE, closed));

/**
 * Shows a message or a question before the game's windows are available. Several dialogs appear one after another. Returns true if the
 * player confirms.
 */
export async function showMsgBox(
  message: string,
  ask = false,
  acceptLabel?: string,
  onConfirm?: () => void,
): Promise<boolean> {
  const { ViewManager } = GameModules;
  while (ViewManager.isShow(StartMsgBox)) await messageClosed();
  const box = ViewManager.open(StartMsgBox);
  if (!box) return false;
  box.show(message, ask, acceptLabel, onConfirm);
  return new Promise((resolve) => box.once(StartMsgBox.EVENT_CLOSE_DLG, ({ data }) => resolve(data)));
}

export const ShowServerUI = (): void => openOnce(ServerUI);
export const ShowScanLoginCodeUI = (): void => openOnce(ScanLoginView);

export function ShowAntiAddictionUI(): void {
  if (system.runtime !== 'wechat') openOnce(AntiAddictionUI);
}

/** Opens the announcements. The player can go on while they are loading. */
export async function ShowNoticeUI(): Promise<void> {
  if (GameModules.ViewManager.isShow(NoticeMainWin)) return;
  if (await MainEx.Instance.reqNoticeInfo()) openOnce(NoticeMainWin);
  else await showMsgBox(text(30030072)); // 网络连接失败，请稍后再试
}
