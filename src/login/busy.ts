import { GameModules } from '../core/modules/GameModules';
import { MainEx } from './MainEx';

/** Shows that a server is being waited for: on the first screen, and over the windows that cover it. */
export function showBusy(): void {
  MainEx.Instance.m_UIGroup?.ShowLoadingImg();
  GameModules.ViewManagerImpl?.ShowLoading();
}

export function hideBusy(): void {
  MainEx.Instance.m_UIGroup?.HideLoadingImg();
  GameModules.ViewManagerImpl?.HideLoading();
}

/** The same while something is on its way. */
export async function withLoadingIndicator<Result>(work: Promise<Result>): Promise<Result> {
  showBusy();
  try {
    return await work;
  } finally {
    hideBusy();
  }
}
