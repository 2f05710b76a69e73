import { type Container, type DisplayObject, Group, Point, TouchEvent } from '../../engine';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';

/** One of the full-size layers that carry all windows. */
export class BaseEuiLayer extends Group {
  /** Marks the layers that windows are put on. */
  __TOP_LAYER__ = false;

  constructor() {
    super();
    this.horizontalCenter = 0;
    this.drawnApart = true;
  }
}

/** A small flash wherever the player touches the screen. */
export class TapEffectLayer extends BaseEuiLayer {
  static readonly MAX_EFF_COUNT = 3;
  /** Milliseconds since the last touch; the main screen lets it grow. */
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
    const flash = registry.get('SpineHelper')?.createAsyncSpine('sp_ui_dianji');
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

/** The fixed layers of the user interface, from the main screen up to the GM console. */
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

  /** Puts the layers on the stage, once. */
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
    // Tips and the flashes of taps never stand in the way of what lies below.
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

  /** The window that an object lies in. */
  static GetTopEuiView(object: DisplayObject | null): Container | null {
    for (let at = object; at; at = at.parent) if (at instanceof LayerManager.windowClass) return at;
    return null;
  }

  /** Set by the window's class, which stands on these layers. */
  static windowClass: abstract new () => Container = class extends Group {};

  static HasMainPanel(): boolean {
    return LayerManager.UI_Main.numChildren > 0;
  }
}
