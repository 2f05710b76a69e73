import { GameModules } from '../core/modules/GameModules';
import { MainEx } from './MainEx';

/** Shows that the game is waiting for a server, on the first screen and above the windows that cover it. */
export function showBusy(): void {
  MainEx.Instance.m_UIGroup?.ShowLoadingImg();
  GameModules.ViewManagerImpl?.ShowLoading();
}

export function hideBusy(): void {
  MainEx.Instance.m_UIGroup?.HideLoadingImg();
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
