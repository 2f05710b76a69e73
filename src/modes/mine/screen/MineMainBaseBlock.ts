/*
 * Draws one cell of the shaft and plays its hit effects. `setData` stores the block and resets its
 * pictures, so it has to run before the effects, which read the size, event and status from that
 * data. The effects report back through a `done` callback on a timer, independent of how long the
 * pictures still move. Local coordinates start at the top left of the cell with y growing
 * downwards, so a tall block reaches into negative y.
 */
import { chain, FRAME } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { Component, type Container, Ease, Image, Tween } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { playOnce } from '../../../ui/spine';
import { isStanding, type MineBlock } from '../rules';
import { BlockType } from '../tables';

const CELL = 80;
const ICON = 40;
/** Bouncing animation of found events and highlighted buttons. */
export const squash = [
  [5, { scaleX: 1.2, scaleY: 0.8 }, Ease.sineInOut],
  [3, { scaleX: 0.8, scaleY: 1.2 }, Ease.sineInOut],
  [4, { scaleX: 1.15, scaleY: 0.85 }, Ease.sineInOut],
  [3, { scaleX: 1, scaleY: 1 }, Ease.sineInOut],
] as const;

const sound = (name: string): void => void GameModules.SoundManager?.PlayEffect(name);

export interface MineMainBaseBlock extends MineMainBaseBlockSkin {}
/** A cell of the shaft. A large block is drawn by its lower left cell and covers the others. */
export class MineMainBaseBlock extends Component {
  data!: MineBlock;
  /** Layer for the flying reward icons. */
  effects: Container | null = null;

  setData(data: MineBlock, first: boolean): void {
    this.data = data;
    const { id, digCount, eventId, col, meter } = data;
    const { MineBlockConfig: blocks, MineEventConfig: events } = GameModules.Config;
    const row = blocks?.[id];
    const stands = isStanding(data) && !!row;
    const [high, wide] = [row?.shape.length ?? 1, row?.shape[0].length ?? 1];
    this.showPart('blockImg', stands);
    if (stands) {
      const pictures = row.picTimeRes;
      // Each hit selects the next picture. With three pictures, a `digCount` of 0, 1 or 2 selects
      // its own, and 5 still selects the last.
      this.blockImg.source = pictures[Math.min(digCount, pictures.length - 1)];
      // Keeps the lower edge on the cell's own lower edge: a block two cells high is 160 px tall
      // and starts at y = -80.
      Object.assign(this.blockImg, { width: wide * CELL, height: high * CELL, y: CELL - high * CELL });
    }
    const event = events?.[eventId];
    // The event of a removed block stays hidden on the first drawing, but is shown on later
    // updates because `playCloudEff` still has to animate it.
    this.showPart('eventImg', !!event && (stands || !first));
    if (event) {
      // Must come before the reset below, or a running bounce or fade would overwrite the new
      // alpha and scale.
      Tween.removeTweens(this.eventImg);
      this.eventImg.source = `${event.eventPic}_${GameModules.MineModel.getLevelConfig()?.styleID ?? 'a'}`;
      Object.assign(this.eventImg, {
        x: (wide * CELL) / 2,
        y: CELL - (high * CELL) / 2,
        alpha: 1,
        scaleX: 1,
        scaleY: 1,
      });
    }
    this.showPart('testLab', AppInfo.testMode);
    if (AppInfo.testMode) this.testLab.text = `[${col},${meter}]`;
  }

  checkIsNone(): boolean {
    return !this.data || !isStanding(this.data);
  }

  /** The effect of a hit, by the kind of block. */
  playEff(done: () => void): void {
    // `done` is called for every kind of block: at once if there is no effect, otherwise after a
    // delay.
    const type = GameModules.Config.MineBlockConfig?.[this.data.id]?.blockType;
    if (type === BlockType.Cloud) this.playCloudEff(done);
    else if (type === BlockType.Stone) this.playStoneEff(done);
    else done();
  }

  /** Plays an effect in the centre of the block. */
  private burst(effect: 'cloudSp' | 'stoneSp'): void {
    const { shape = [[1]] } = GameModules.Config.MineBlockConfig?.[this.data.id] ?? {};
    const sp = this[effect];
    // A block of two by two cells gets x = 80 and y = 0, the point where its four cells meet.
    Object.assign(sp, { x: (shape[0].length * CELL) / 2, y: CELL - (shape.length * CELL) / 2 });
    void playOnce(sp);
  }

  /** Bursts the cloud and shows its contents. */
  playCloudEff(done: () => void): void {
    sound('effect_mine_explore_mp3');
    this.burst('cloudSp');
    this.cloudSp.setTimeScale(2);
    this.after(500, done);
    // Only a removed block reveals its event. The reveal runs on after `done`, which does not wait
    // for it.
    if (!this.data.eventId || this.data.status <= 0) return;
    chain(this.eventImg, [[300 / FRAME], ...squash]).call(() => {
      this.flyRewards();
      Tween.get(this.eventImg).to({ alpha: 0 }, 1500);
    });
  }

  /** Shows flying chips. A stone that is not broken yet shakes. */
  playStoneEff(done: () => void): void {
    sound('effect_mine_explore_mp3');
    this.burst('stoneSp');
    if (!this.checkIsNone())
      chain(this.blockImg, [
        [1, { x: -5 }],
        [1, { x: 5 }],
        [1, { x: -3 }],
        [1, { x: 0 }],
      ]);
    this.after(400, done);
  }

  private after(ms: number, done: () => void): void {
    // The component itself is the target of the timer, so `rest` cancels a waiting `done` too.
    Tween.get(this, { override: true }).wait(ms).call(done);
  }

  /** Reward icons fly out to both sides. */
  private flyRewards(): void {
    const rewards = GameModules.Config.MineEventConfig?.[this.data.eventId]?.rewards?.[0] ?? [];
    for (const { id, count } of this.effects ? rewards : [])
      for (let i = 0; i < Math.min(4, count); i++)
        flyAside(this.effects!, id, this.x + this.eventImg.x, this.y + this.eventImg.y, i % 2 ? 1 : -1);
  }

  /** Ends all animations before the object returns to the pool. */
  rest(): void {
    Tween.removeTweens(this);
    if (this.data?.eventId) Tween.removeTweens(this.eventImg);
  }
}

/** Moves an icon in a curve to one side and fades it out. */
function flyAside(layer: Container, item: number, x: number, y: number, side: number): void {
  const jitter = (): number => 40 * Math.random() - 20;
  const from = { x: x + jitter(), y: y + jitter() };
  const icon = layer.addChild(new Image(ResDataPath.GetImgByID(item)));
  const size = { width: ICON, height: ICON, anchorOffsetX: ICON / 2, anchorOffsetY: ICON / 2 };
  // `flying` is the icon itself with a `share` property added. Removing the tweens of the icon
  // therefore stops the flight.
  const flying = Object.assign(icon, size, from, { share: 0 });
  // Quadratic curve whose middle point is not reached: at half time the icon is 60 px to the side
  // and 30 px up, and it ends 120 px aside at its starting height.
  const curve = (a: number, b: number, c: number, t: number) => (1 - t) ** 2 * a + 2 * t * (1 - t) * b + t * t * c;
  const onChange = (): void => {
    icon.x = curve(from.x, from.x + 60 * side, from.x + 120 * side, flying.share);
    icon.y = curve(from.y, from.y - 60, from.y, flying.share);
  };
  Tween.get(flying, { onChange })
    .to({ share: 1 }, 500)
    .call(() => icon.removeFromParent());
}
