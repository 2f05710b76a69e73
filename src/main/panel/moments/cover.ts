import { TimerManager } from '../../../core/timers/TimerManager';
import { LayerManager } from '../../../core/view/LayerManager';
import { Component, Group, guard, Image, Rectangle, RenderTexture, Tween } from '../../../engine';

/** Maximum time in ms that the main screen waits for its map. */
const PATIENCE = 4000;
const FADE = 300;
const COVER = 'cover';

/** Removes the cover, if there is one. */
let fade: (() => void) | undefined;
/** Runs when the cover has gone. */
const following: (() => void)[] = [];

/**
 * Covers the next main screen with what the player sees now, because its map arrives later. Directly after the login, this is the dark screen
 * into which the login has faded.
 */
export function coverScreen(): void {
  if (fade) return;
  const { UI_Main, UI_Main_Up, UI_Popup } = LayerManager;
  const seen = UI_Main.numChildren ? UI_Main : UI_Popup;
  // On tall phones and wide pages, the background is larger than its layer.
  const { x, y } = seen.globalToLocal(0, 0);
  const { stageWidth, stageHeight } = seen.stage!;
  const picture = seen.numChildren ? RenderTexture.of(seen, new Rectangle(x, y, stageWidth, stageHeight)) : null;
  const whole = { percentWidth: 100, percentHeight: 100 };
  const cover = Object.assign(new Group(), { name: COVER, touchEnabled: false, ...whole });
  const ground = cover.addChild(Object.assign(new Component(), { skinName: 'BG2', ...whole }));
  if (picture) cover.addChild(Object.assign(new Image(picture), { x, y }));
  UI_Main_Up.addChild(cover);
  TimerManager.ins().doTimer(PATIENCE, 1, uncover);
  fade = () => {
    cover.touchChildren = false;
    // Below a fading picture, the dark ground would darken the screen.
    if (picture) ground.removeFromParent();
    Tween.get(cover)
      .to({ alpha: 0 }, FADE)
      .call(() => {
        cover.removeFromParent();
        picture?.dispose();
        for (const run of following.splice(0)) guard(run);
      });
  };
}

/** Runs something now, or when the cover of the main screen has gone. */
export function whenUncovered(run: () => void): void {
  if (LayerManager.UI_Main_Up.children.some(({ name }) => name === COVER)) following.push(run);
  else run();
}

/** Called when the map is visible, or takes too long. */
export function uncover(): void {
  TimerManager.ins().remove(uncover);
  fade?.();
  fade = undefined;
}
