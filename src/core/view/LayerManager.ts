import { type Container, type DisplayObject, Group, Point, TouchEvent } from '../../engine';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';

/** One of the full-screen layers that contain the windows. */
export class BaseEuiLayer extends Group {
  /** True for layers that contain windows. */
  __TOP_LAYER__ = false;

  constructor() {
    super();
    this.horizontalCenter = 0;
    this.drawnApart = true;
  }
}

const FLASH = 'sp_ui_dianji';

/** Shows a small flash where the player touches the screen. */
export class TapEffectLayer extends BaseEuiLayer {
  static readonly MAX_EFF_COUNT = 3;
  /** Time in ms since the last touch. The main screen increases it. */
  static idleTouchTime = 0;
  currentEffCount = 0;

  protected override attached(): void {
    super.attached();
    this.touchThrough = true;
    this.stage!.addEventListener(TouchEvent.BEGIN, this.onTouchBegin, this, true);
  }

  private async onTouchBegin({ stageX, stageY }: TouchEvent): Promise<void> {
    TapEffectLayer.idleTouchTime = 0;
    if (this.currentEffCount >= TapEffectLayer.MAX_EFF_COUNT) return;
    const figures = registry.get('SpineHelper');
    // The files of figures are known a little later than the code that draws them.
    const flash = figures?.getSpinePath(FLASH)[0] && figures.createAsyncSpine(FLASH);
    if (!flash) return;
    this.currentEffCount++;
    const at = this.globalToLocal(stageX, stageY, new Point());
    flash.x = at.x;
    flash.y = at.y;
    this.addChild(flash);
    await flash.setAnimation(0, 'a_1', false).waitPlayEnd();
    flash.removeFromParent();
    this.currentEffCount--;
  }
}

const popup = new BaseEuiLayer();

/** The layers of the user interface, from the main screen at the bottom to the GM console at the top. */
export class LayerManager {
  static readonly UI_Main = new BaseEuiLayer();
  static readonly UI_Main_Up = new BaseEuiLayer();
  static readonly UI_Popup = popup;
  static readonly UI_FullScreen_Popup = popup;
  static readonly UI_Marquee = new BaseEuiLayer();
  static readonly UI_Tips = new BaseEuiLayer();
  static readonly UI_Loading = new BaseEuiLayer();
  static readonly UI_Tap_Effect = new TapEffectLayer();
  static readonly UI_GM_INPUT = new BaseEuiLayer();
  private static m_Init = false;

  /** Adds the layers to the stage, once. */
  static Init(): void {
    if (LayerManager.m_Init) return;
    LayerManager.m_Init = true;
    const stage = GameModules.StageUtils.GetUIStage();
    stage.addChild(GameModules.ViewManagerImpl.GetComBg());
    const { UI_Main, UI_Main_Up, UI_Popup, UI_Marquee, UI_Tips, UI_Loading, UI_Tap_Effect, UI_GM_INPUT } = LayerManager;
    const layers = { UI_Main, UI_Main_Up, UI_Popup, UI_Marquee, UI_Tips, UI_Loading, UI_Tap_Effect, UI_GM_INPUT };
    for (const [name, layer] of Object.entries(layers)) {
      layer.name = name;
      stage.addChild(layer);
      LayerManager.initUILayer(layer);
    }
    // Messages and tap flashes let touches through.
    UI_Tips.hitTest = UI_Tap_Effect.hitTest = () => null;
  }

  private static initUILayer(layer: BaseEuiLayer): void {
    layer.touchEnabled = false;
    layer.percentWidth = layer.percentHeight = 100;
    layer.__TOP_LAYER__ = true;
  }

  static GetTopLayer(object: DisplayObject | null): BaseEuiLayer | null {
    for (let at = object; at; at = at.parent) if ((at as BaseEuiLayer).__TOP_LAYER__) return at as BaseEuiLayer;
    return null;
  }

  /** The window that contains an object. */
  static GetTopEuiView(object: DisplayObject | null): Container | null {
    for (let at = object; at; at = at.parent) if (at instanceof LayerManager.windowClass) return at;
    return null;
  }

  /** Set by the module of the window class. Importing it here would be circular. */
  static windowClass: abstract new () => Container = class extends Group {};

  static HasMainPanel(): boolean {
    return LayerManager.UI_Main.numChildren > 0;
  }
}
