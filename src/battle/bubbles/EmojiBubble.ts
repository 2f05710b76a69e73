import { GlobalConfig } from '../../core/config/GlobalConfig';
import { registry } from '../../core/modules/registry';
import { Component, resources, Tween } from '../../engine';
import { popIn, popOut, wobble } from './bounce';

export interface EmojiRow {
  id: number;
  icon: string;
  /** A figure that plays in place of the picture. */
  spineRes?: string;
  group: number;
  isSceneUse: number;
}

export interface EmojiBubble extends EmojiBubbleSkin {}
/** A feeling that somebody on a map shows. */
export class EmojiBubble extends Component {
  override touchEnabled = false;
  /** Counts up, so that what was interrupted does not go on. */
  private turn = 0;

  ShowEmoji(id: number, done?: () => void): void {
    this.Clear();
    const row = (GlobalConfig.ins as { EmojiConfig?: Record<number, EmojiRow> }).EmojiConfig?.[id];
    if (!row) return;
    const { turn } = this;
    const leave = () => {
      if (turn !== this.turn) return;
      popOut(Tween.get(this.groupAll)).call(() => {
        this.Clear();
        done?.();
      });
    };
    this.groupAll.visible = true;
    const moves = !!row.spineRes && resources.has(`${row.spineRes}_png`);
    this.imgEmoji.visible = !moves;
    this.imgEmoji.source = moves ? '' : row.icon;
    popIn(this.groupAll, () => {
      if (moves) void this.perform(row.spineRes!).then(leave);
      else wobble(this.groupEmoji, id, leave);
    });
  }

  private async perform(name: string): Promise<void> {
    const figure = registry.get('SpineHelper')?.createAsyncSpine(name);
    if (!figure) return;
    this.spEmoji.addChild(figure);
    for (let i = 0; i < 2 && figure.parent; i++) await figure.setAnimation(0, 'a_1', false)?.waitPlayEnd();
  }

  Clear(): void {
    this.turn++;
    for (const part of [this.groupAll, this.groupEmoji]) Tween.removeTweens(part);
    this.spEmoji.removeChildren();
    this.groupAll.visible = false;
  }
}
