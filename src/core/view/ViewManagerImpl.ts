import { Event, Group, Image } from '../../engine';
import { BaseClass } from '../modules/BaseClass';
import { GameModules } from '../modules/GameModules';
import { server } from '../modules/server';
import { StageUtils } from '../stage/StageUtils';
import { text } from '../text/words';
import type { BaseEuiView, WindowClass } from './BaseEuiView';
import { BaseView } from './BaseView';
import { LayerManager } from './LayerManager';
import { LoadingLayer } from './LoadingLayer';
import type { ViewManager } from './ViewManager';

/** Backdrop of the main screen, and the overlay shown while the connection is lost. */
export class ViewManagerImpl extends BaseClass {
  private static m_ComBg: Group | undefined;
  private m_Loading: LoadingLayer | undefined;

  constructor(manager: ViewManager | undefined = GameModules.ViewManager) {
    super();
    if (manager) manager.mViewImpl = this;
  }

  Init(): void {
    server.setOnClose(() => this.ShowLoading(), this);
    server.setOnConnected(this.HideLoading, this);
  }

  GetLoading(): LoadingLayer {
    this.m_Loading ??= new LoadingLayer();
    return this.m_Loading;
  }

  /** Blocks the game with an overlay until `HideLoading`. The default text reports a lost connection. */
  ShowLoading(message?: string): void {
    if (GameModules.GameServer?.mOtherLogin) return;
    const loading = this.GetLoading();
    loading.text = message ?? text(30032730); // 正在连接服务器
    loading._Show();
  }

  HideLoading(): void {
    this.m_Loading?._Hide();
  }

  /** Hides the overlay only if it still shows this message, and not that of a lost connection. */
  HideLoadingOf(message: string): void {
    if (this.m_Loading?.text === message) this.HideLoading();
  }

  /** The dark background behind the main layer. */
  GetComBg(): Group {
    return ViewManagerImpl.GetComBg();
  }

  static GetComBg(): Group {
    if (ViewManagerImpl.m_ComBg) return ViewManagerImpl.m_ComBg;
    const group = new Group();
    const image = new Image('ui_cm_black');
    image.alpha = 0.85;
    image.left = image.top = image.right = image.bottom = -10;
    group.addChild(image);
    group.visible = false;
    group.horizontalCenter = 0;
    const cover = () => {
      const height = GameModules.StageUtils.GetHeight();
      group.height = height;
      group.width = (960 * height) / StageUtils.HEIGHT;
    };
    cover();
    GameModules.StageUtils.GetStage().stage?.addEventListener(Event.RESIZE, cover);
    ViewManagerImpl.m_ComBg = group;
    return group;
  }

  /** Opens a window that stays in memory after closing. */
  Open(type: WindowClass): void {
    const view = GameModules.ViewManager.open(type);
    if (view) view.mRemoveNotDestroyView = true;
  }

  Close(type: WindowClass): void {
    GameModules.ViewManager.close(type);
  }

  Destroy(type: WindowClass): void {
    const view = GameModules.ViewManager.getView(type);
    if (!view) return;
    view.mRemoveNotDestroyView = false;
    if (view.isShow()) view.CloseSelf();
    else view.destoryView();
  }

  OnOpenView(view: BaseEuiView): void {
    if (view.parent !== LayerManager.UI_Main) return;
    this.UpdateUIMainVisible();
    ViewManagerImpl.GetComBg().visible = true;
  }

  /** Ignore windows in their closing animation. */
  OnCloseOneView(): void {
    const stays = LayerManager.UI_Main.children.some((child) => !GameModules.ViewManager.isClosing(child));
    if (stays) this.UpdateUIMainVisible();
    else {
      ViewManagerImpl.GetComBg().visible = false;
      this.CheckPlayFunviewState();
    }
  }

  OnClosePartView(): void {
    this.OnCloseOneView();
  }

  OnCloseAll(): void {
    ViewManagerImpl.GetComBg().visible = false;
  }

  CheckPlayFunviewState(): void {}

  /** Besides the views, the main layer shows only its topmost child. */
  UpdateUIMainVisible(): void {
    const { children } = LayerManager.UI_Main;
    if (!children.some((child) => child instanceof BaseView)) return;
    let first = true;
    for (const child of [...children].reverse()) {
      if (child instanceof BaseView) continue;
      child.visible = first;
      first = false;
    }
  }
}
