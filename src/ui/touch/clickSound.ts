/*
 * One tap listener on the stage also serves buttons that are added later.
 */
import { GameModules } from '../../core/modules/GameModules';
import { Button, type Stage, type TouchEvent } from '../../engine';

const CLICK = 'effect_btn_click_1_mp3';

/** Plays the click sound for every button. */
export function soundButtons(stage: Stage): void {
  stage.addClickEvent(({ target }: TouchEvent) => {
    // An empty `musicName` falls back to the default sound.
    if (target instanceof Button && target.enabled) GameModules.SoundManager?.PlayEffect(target.musicName || CLICK);
  });
}
