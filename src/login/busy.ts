import { GameModules } from '../core/modules/GameModules';
import { MainEx } from './MainEx';

/** Shows that the game is waiting for a server, on the first screen and above the windows that cover it. */
export function showBusy(): void {
  const { m_UIGroup } = MainEx.Instance;
  const { ViewManagerImpl } = GameModules;
  m_UIGroup?.ShowLoadingImg();
  ViewManagerImpl?.ShowLoading();
  if (!m_UIGroup) return;
  // The button for a restart appears if this wait is too long. On the first screen, the loading indicator would cover it.
  m_UIGroup.updateBtn.visible = false;
  ViewManagerImpl?.GetLoading().addChild(m_UIGroup.updateBtn);
}

export function hideBusy(): void {
  const { m_UIGroup } = MainEx.Instance;
  m_UIGroup?.HideLoadingImg();
  m_UIGroup?.addChild(m_UIGroup.updateBtn);
  GameModules.ViewManagerImpl?.HideLoading();
}

/** Shows a loading indicator until `work` is done. */
export async function withLoadingIndicator<Result>(work: Promise<Result>): Promise<Result> {
  showBusy();
  try {
    return await work;
  } finally {
    hideBusy();
  }
}
