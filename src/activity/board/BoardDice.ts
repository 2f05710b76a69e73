import { Component } from '../../engine';
import type { SkeletonAnimation } from '../../ui/spine';

const SPINE_NORMALDICE = 'sp_ui_xinggongtanbao_baishaizi';
const SPINE_SPECIALDICE = 'sp_ui_xinggongtanbao_huangsaizi';
/** Playback speed of the second die, so that both look different. */
const SLOWER = 0.9;

export interface BoardDice extends BoardDiceSkin {}
/** Animates the dice until their result is known. */
export class BoardDice extends Component {
  /** Incremented at each throw, so that the previous animation ends. */
  private thrown = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.lie([1]);
  }

  private choose(count: number): SkeletonAnimation[] {
    const pair = [this.first, this.second];
    this.single.visible = count === 1;
    for (const die of pair) die.visible = count > 1;
    const dice = count > 1 ? pair : [this.single];
    // Use the normal die if a skin is missing, so that the animation can end.
    for (const die of dice) die.res ||= SPINE_NORMALDICE;
    return dice;
  }

  throw(isChosen: boolean, count: number): void {
    this.thrown++;
    for (const die of [this.single, this.first, this.second]) die.res = isChosen ? SPINE_SPECIALDICE : SPINE_NORMALDICE;
    this.second.setTimeScale(SLOWER);
    for (const die of this.choose(count)) die.setAnimation(0, 'a_2', true);
  }

  /** Shows the dice with these faces, without the throw. */
  lie(faces: readonly number[]): void {
    this.thrown++;
    for (const [i, die] of this.choose(faces.length).entries()) {
      die.setSkinName(`0${faces[i]}`);
      die.setAnimation(0, 'a_1', true);
    }
  }

  /** Lets the dice fall on the faces sent by the server. */
  async land(faces: readonly number[]): Promise<void> {
    const turn = ++this.thrown;
    const dice = this.choose(faces.length);
    const play = async (name: string): Promise<void> => {
      if (turn === this.thrown) await Promise.all(dice.map((die) => die.setAnimation(0, name).waitTrackDispose()));
    };
    await play('a_2');
    if (turn === this.thrown) for (const [i, die] of dice.entries()) die.setSkinName(`0${faces[i]}`);
    await play('a_3');
    await play('a_4');
    if (turn === this.thrown) for (const die of dice) die.setAnimation(0, 'a_1', true);
  }
}
