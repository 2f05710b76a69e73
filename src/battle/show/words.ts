import { Component } from '../../engine';

export interface BattleImageNumItem extends BattleImageNumItemSkin {}
/** A word above a fighter, as a picture. */
export class BattleImageNumItem extends Component {
  override touchEnabled = false;

  setData(picture: string, count: number): void {
    this.iconImg.source = picture;
    this.numLab.text = count > 1 ? `×${count}` : '';
  }
}

export interface BattleSkillImageName extends BattleSkillImageNameSkin {}
/** Shows the name of the used skill. */
export class BattleSkillImageName extends Component {
  override touchEnabled = false;

  setData(picture: string): void {
    this.skillImage.source = picture;
  }
}
