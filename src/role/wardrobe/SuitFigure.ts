/*
 * Shows a figure in an outfit and alternates between standing and a special action. Each call of
 * show dresses the stage and takes a new number from the shared counter; once the figure has
 * loaded, an asynchronous loop runs for as long as that number is current. Another show, or close,
 * raises the counter, and the old loop then ends at its next check. One sound at most is kept, so
 * that it can be stopped.
 */
import { createAtkPool } from '../../battle/idle/attackPool';
import { WeaponAnimType } from '../../battle/idle/attackRows';
import { GameModules } from '../../core/modules/GameModules';
import type { Container, SoundChannel } from '../../engine';
import { ShowDataKey } from '../../ui/spine';
import { appearanceOf } from '../../ui/spine/avatarParts';
import { isOpen } from '../../ui/windows';
import type { ShowInfo } from '../looks/showInfo';
import { isCompleteSuit, suitRow } from '../looks/suits';
import { AvatarStage } from './AvatarStage';

const LOOPS = 2;
const LATER_LOOPS_OF_ONE_FIGURE = 60;
const SOUND_SCENE = 515;

/** Figure in an outfit that sometimes plays its special animation. */
export class SuitFigure {
  private readonly stage: AvatarStage;
  private sound: SoundChannel | null | undefined;
  /** Incremented at each change, so that callbacks of the previous look are ignored. */
  private shown = 0;

  constructor(ground: Container) {
    this.stage = new AvatarStage(ground);
  }

  show(info: ShowInfo, suit: number, hasSound: () => boolean): void {
    const look = GameModules.FashionModel.CreteShowDataByInfo(info);
    const role = this.stage.dress(look);
    const turn = ++this.shown;
    role.setLoadCallBack(() => {
      if (turn === this.shown) void this.playExRoleAction(turn, suit, look[ShowDataKey.wuqi], hasSound);
    });
  }

  private async playExRoleAction(turn: number, suit: number, weapon = 0, hasSound: () => boolean): Promise<void> {
    const isOne = isCompleteSuit(suit);
    // The first action comes after two standing loops. A complete suit then stands for 60 loops
    // between actions, any other outfit for two again.
    for (let loops = LOOPS; turn === this.shown; loops = isOne ? LATER_LOOPS_OF_ONE_FIGURE : LOOPS) {
      const role = this.stage.figure!;
      const standing = role.setAnimtion(0, isOne ? 'm_stand_2' : 'm_stand_1', true);
      for (let done = 0; done < loops; done++) await standing?.waitLoopEnd();
      const action = isOne ? 'm_extra_1' : attackWith(weapon);
      // The look may have changed during the wait, so the number is checked again before the
      // action starts. Without a standing animation there is nothing to wait for, and going on
      // could repeat the loop without a pause.
      if (turn !== this.shown || !standing || !action) return;
      // Asked right before each action, so the caller can switch sound on or off while the figure
      // is shown.
      if (hasSound()) this.playSound(suitRow(suit)?.sound);
      await role.setAnimtion(0, action)?.waitPlayEnd();
    }
  }

  private playSound(name: string | undefined): void {
    this.stopSound();
    if (name && !isOpen('FashionShowBattleWin')) this.sound = GameModules.SoundManager?.PlayEffect(name, SOUND_SCENE);
  }

  stopSound(): void {
    this.sound?.stop();
    this.sound = null;
  }

  close(): void {
    // Raised first, so that a load callback or loop still waiting finds an outdated number and
    // leaves the closed stage alone.
    this.shown++;
    this.stopSound();
    this.stage.close();
  }
}

/** An ordinary attack animation for a weapon; undefined for unknown weapons. */
function attackWith(weapon: number): string | undefined {
  const row = appearanceOf(weapon);
  if (!row.appearance) return undefined;
  const attacks = createAtkPool().normalAtkPool[row.wuqiType ?? WeaponAnimType.dao] ?? [];
  // An empty list gives undefined here too, which ends the loop in playExRoleAction.
  return attacks[Math.floor(Math.random() * attacks.length)]?.atkAnim;
}
