/*
 * Covers the map with two groups that slide apart once the scene is built. open puts both back in
 * place and waits for SCENE_OBJECTS_CREATE_COMPLETE; close stops listening, plays the movement and
 * only then hides the component.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { Component, type Group, Tween } from '../../../engine';
import { IslandMessageDef } from '../IslandMessageDef';

export interface IslandMapExloading extends IslandMapExLoadingSkin {}
/** Clouds that cover the map until it is complete. */
export class IslandMapExloading extends Component {
  static readonly CLOSE_ANIM_TIME = 800;

  constructor() {
    super();
    this.skinName = 'IslandMapExLoadingSkin';
  }

  open(): void {
    this.visible = true;
    this.leftGroup.left = this.rightGroup.right = 0;
    MessageCenter.ins().addListener(IslandMessageDef.SCENE_OBJECTS_CREATE_COMPLETE, this.close, this);
  }

  close(): void {
    MessageCenter.ins().removeAll(this);
    this.playCloseAnim(() => {
      this.visible = false;
    });
  }

  /**
   * Both groups move at the same time for the same duration, so `done` is attached to just one.
   * Earlier tweens are removed first, so that they do not compete for the same position.
   */
  playCloseAnim(done: () => void): void {
    const move = (group: Group, side: 'left' | 'right'): Tween => {
      Tween.removeTweens(group);
      return Tween.get(group).to({ [side]: this.width }, IslandMapExloading.CLOSE_ANIM_TIME);
    };
    move(this.rightGroup, 'right');
    move(this.leftGroup, 'left').call(done);
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
  }
}
