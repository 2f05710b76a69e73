import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { Component, Event, frame, resources, Tween } from '../../engine';
import { LoadingProgValues } from '../../launcher/start/LoadingProgValues';
import { SOCKET_CONNECTED, SocketClient, SocketState } from '../../net/socket/SocketClient';
import { MainEx } from '../MainEx';
import { RegistUI } from '../register/RegistUI';
import { LoadingUI } from '../screens/LoadingUI';
import { LoginAnimUI, LoginAnimUINew } from '../screens/LoginAnimUI';
import { LoginToken, LoginTokenNew } from '../screens/LoginToken';
import { LoginUI, LoginUINew } from '../screens/LoginUI';
import { ServerUI } from '../servers/ServerUI';
import { UserStep, userStep } from '../steps';

const views = () => GameModules.ViewManager;

export function ShowLoadingUI(): void {
  if (views().isShow(LoadingUI)) return;
  for (const screen of [LoginUINew, LoginUI, RegistUI, LoginTokenNew, LoginToken, ServerUI])
    if (views().isShow(screen)) views().close(screen as never);
  views().open(LoadingUI);
}

let stageNow: number | undefined;
let stageSince = 0;

/** Moves the progress bar within the section of a loading stage. */
export function UpdateLoadingUI(stage: number, value: number): void {
  const view = views().getView(LoadingUI);
  if (!view) return;
  if (stage !== stageNow) {
    if (stageNow !== undefined) console.log(`[${stageNow}]共消耗${(frame.now() - stageSince) / 1000}秒`);
    stageNow = stage;
    stageSince = frame.now();
  }
  const [textId, start, end] = LoadingProgValues[stage];
  view.UpdateText(textId);
  view.resetProgSE(start, end, value);
}

export function onProgress(loaded: number, total: number): void {
  MainEx.Instance.UpdateLoadingUI(0, total ? loaded / total : 1);
}

/** Called when the game server has accepted the player. Loads the game the first time. */
export async function onGameServerLoginOK(): Promise<void> {
  const main = MainEx.Instance;
  if (main.readyEnterGame) {
    if (!main.m_HasLoading && !main.m_UIGroup) registry.get('MainPanelHelper')?.closeOldWindows();
    return;
  }
  main.readyEnterGame = true;
  userStep(UserStep.Accepted);
  await main.preloadMain();
  // Load the other resources of the home map while the player creates his role.
  void resources.loadGroup('preload_next', -1);
  main.UpdateLoadingUI(1, 1);
  GameModules.RechargeModel?.initCheckUnopenedOrders();
}

/** Loads the resources of the main screen. Figures include their atlas. */
export async function preloadMain(): Promise<void> {
  const main = MainEx.Instance;
  main.UpdateLoadingUI(0, 0);
  const names = ['preload_main', 'preload_main_lang']
    .flatMap((group) => resources.groupItems(group))
    .map(({ name }) => name);
  const atlases = names
    .filter((name) => name.endsWith('_skel'))
    .map((name) => name.replace(/_skel$/, '_atlas'))
    .filter((name) => resources.has(name));
  const all = [...new Set([...names, ...atlases])];
  resources.createGroup('preload_full', all, true);
  await loadWhole(all);
  userStep(UserStep.Preloaded);
}

/** Loads resources, and starts again if the connection was interrupted meanwhile. Otherwise placeholders would remain. */
async function loadWhole(names: readonly string[]): Promise<void> {
  const client = SocketClient.ins();
  for (;;) {
    const { connections } = client;
    await resources.loadGroup('preload_full', 0, (loaded, total) => MainEx.Instance.onProgress(loaded, total));
    if (client.GetSocketState() !== SocketState.Verified) await connected();
    if (client.connections === connections) return;
    for (const name of names) resources.destroy(name);
  }
}

const connected = (): Promise<void> =>
  new Promise((resolve) => {
    const bus = MessageCenter.ins();
    const owner = {};
    const done = (): void => {
      bus.removeAll(owner);
      resolve();
    };
    bus.addListener(SOCKET_CONNECTED, done, owner);
  });

/** Called when the player's data has arrived, at the start or after a lost connection. Does nothing while the game is still loading. */
export function ShowGame(): void {
  const main = MainEx.Instance;
  if (!main.m_HasLoading) {
    if (!main.m_UIGroup) registry.get('MainPanelHelper')?.reConnetOpenMainPanel();
    return;
  }
  main.m_HasLoading = false;
  GameModules.CommonRaidModel?.preloadGround();
  const screen = views().getView(LoadingUI);
  if (!screen || screen.shownValue >= 100) {
    main.playAnimUIEnd();
    return;
  }
  const whenFull = (): void => {
    if (screen.shownValue < 100) return;
    screen.removeEventListener(Event.CHANGE, whenFull);
    main.playAnimUIEnd();
  };
  screen.addEventListener(Event.CHANGE, whenFull);
}

/** Fades out the start screens and opens the game. */
export function playAnimUIEnd(): void {
  const main = MainEx.Instance;
  if (main.maskImg) return;
  main.m_UIGroup?.HideLoadingImg();
  const screen = views().getView(LoginAnimUI);
  if (!screen || screen instanceof LoginAnimUINew) {
    openGame();
    return;
  }
  screen.playEndAnimCheck(() => {
    const mask = new Component();
    mask.skinName = 'BG2';
    mask.percentWidth = mask.percentHeight = 100;
    // The tween starts in the next frame. Until then, the mask would be visible.
    mask.alpha = 0;
    main.maskImg = mask;
    (screen.parent ?? screen).addChild(mask);
    Tween.get(mask)
      .to({ alpha: 1 }, 500)
      .wait(200)
      .call(() => {
        main.maskImg = null;
        mask.removeFromParent();
        openGame();
      });
  });
}

function openGame(): void {
  const main = MainEx.Instance;
  views().closeAll();
  registry.get('MainPanelHelper')?.openMainPanel();
  main.openExtraLaunchView();
  main.DoClean();
}

export function DoClean(): void {
  const main = MainEx.Instance;
  main.m_UIGroup?.removeFromParent();
  main.m_UIGroup = undefined;
}
