/*
 * Carries out what the flags of a window class ask for and remembers how to take it back.
 * `ViewManager` calls `apply` after a window has opened and `undo` when it closes; the map between
 * them holds only steps that were really taken.
 */
import { guard } from '../../engine';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import type { BaseEuiView, WindowClass } from './BaseEuiView';

const MAIN_SCENE = 1;

/** Undoes the effects of an open window on the rest of the game, such as muted sounds, exactly once when it closes. */
export class WindowEffects {
  private readonly undoings = new Map<string, (() => void)[]>();

  apply(type: WindowClass, view: BaseEuiView): void {
    const name = registry.nameOf(type);
    // Opening a window that is already open leads here again. Another pass would hide the marquee
    // twice and overwrite the first list of undo functions.
    if (this.undoings.has(name)) return;
    const undo: (() => void)[] = [];
    this.undoings.set(name, undo);
    const { ShopModel, MarqueeModel, SoundManager } = GameModules;
    if (type.BLOCK_POPUPPACKAGE && ShopModel) {
      ShopModel.addBlockView(view);
      undo.push(() => ShopModel.removeBlockView(view));
    }
    const main = registry.get('MainPanelHelper');
    const isAboveMain = main?.isShow() && main.getView() !== view;
    if (type.IS_FULL && SoundManager && isAboveMain) {
      SoundManager.setSoundEffectMute(MAIN_SCENE, true);
      undo.push(() => SoundManager.setSoundEffectMute(MAIN_SCENE, false));
    }
    if (type.BLOCK_MARQUEE && MarqueeModel) {
      MarqueeModel.onHideMarqueeView();
      undo.push(() => MarqueeModel.onShowMarqueeView());
    }
  }

  undo(name: string): void {
    const undoings = this.undoings.get(name) ?? [];
    // Without this, the next opening would count as already applied.
    this.undoings.delete(name);
    for (const undo of undoings) guard(undo);
  }
}
