import { chain } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { Component, Ease, type Image, Tween } from '../../engine';
import { RoleShowSpine } from '../../ui/spine';
import { StairsItem, type StairsPlace } from './StairsItem';

const TILE = 997;
/** Where the four steps of a tile lie, from the lowest up. */
const STEPS = [
  [500, 560],
  [160, 300],
  [500, 49],
  [160, -184],
] as const;
const TILES = 3;
const RING = TILES * STEPS.length;
/** Where the lowest step in sight lies on the ground, and how many there are. */
const FOOT = 1760;
const SHOWN = 7;
/** Whoever stands on a step has his feet there. */
const FEET = { anchorOffsetX: 160, anchorOffsetY: 220 };
const DASH = 6;
const AVATAR_SCALE = 0.4;

/** How far a step lies above the first one. */
export const heightOf = (step: number): number =>
  Math.floor(step / STEPS.length) * TILE + STEPS[0][1] - STEPS[step % STEPS.length][1];

export interface Staircase extends StaircaseSkin {}
/**
 * A ladder as stairs without an end: three leaders above, and below them those whom the player can reach. Its steps and the ground behind
 * them come round again while he climbs. `from` is the lowest step in sight; whoever keeps it finds the stairs as he left them.
 */
export class Staircase extends Component {
  from = 1;
  private readonly items: StairsItem[] = [];
  private runner: RoleShowSpine | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    for (let i = 0; i < RING; i++) this.items.push(this.steps.addChild(Object.assign(new StairsItem(), FEET)));
    this.layOut();
  }

  private itemAt = (step: number): StairsItem => this.items[step % RING];

  /** Leaders are the best three; all others follow from the best to the worst. */
  show(leaders: readonly StairsPlace[], others: readonly StairsPlace[]): void {
    for (const [i, item] of [this.leader1, this.leader2, this.leader3].entries()) {
      item.visible = !!leaders[i];
      if (leaders[i]) item.data = leaders[i];
    }
    for (const item of this.items) item.visible = false;
    for (const [i, place] of others.slice(0, RING).entries()) {
      const step = this.from + SHOWN - 1 - i + RING;
      const item = this.itemAt(step);
      item.visible = true;
      item.data = { ...place, looksLeft: step % 2 === 0 };
    }
  }

  /** Brings the player's own place into view. */
  scrollToSelf(): void {
    const { scroller, content, steps } = this;
    const scroll = (): void => {
      const own = this.items.find(({ visible, data }) => visible && data?.isSelf);
      if (!own) return;
      const wanted = steps.y + own.y - scroller.height / 2;
      const scrollV = Math.max(0, Math.min(scroller.maxScrollV, wanted));
      chain(content, [[48, { scrollV }, Ease.cubicInOut]]);
    };
    chain(content, [[24]]).call(scroll);
  }

  private layOut(): void {
    const tiles: Image[] = [this.tile0, this.tile1, this.tile2];
    const first = Math.floor(this.from / STEPS.length);
    for (let i = first; i < first + TILES; i++) {
      const tile = tiles[i % TILES];
      tile.y = -i * TILE;
      for (const [k, [x, y]] of STEPS.entries()) Object.assign(this.itemAt(i * STEPS.length + k), { x, y: tile.y + y });
    }
    this.steps.y = this.footOf(this.from);
  }

  private footOf = (step: number): number => FOOT + heightOf(step);

  /** After a won fight the player runs up to the place and throws its holder off. `redraw` shows the ladder as it is then. */
  async climb(rank: number, redraw: () => void): Promise<void> {
    const steps = Array.from({ length: SHOWN }, (_, i) => this.from + i);
    const stepWith = (is: (place: StairsPlace) => boolean) =>
      steps.find((step) => this.itemAt(step).visible && is(this.itemAt(step).data));
    const own = stepWith(({ isSelf }) => isSelf);
    const target = stepWith((place) => place.rank === rank);
    if (own === undefined || target === undefined || target <= own) {
      redraw();
      return;
    }
    for (const item of this.items) item.buttonGroup.visible = false;
    await this.run(own, target);
    if (!this.stage) return;
    await this.itemAt(target).fall();
    if (!this.stage) return;
    this.runner!.visible = false;
    this.from += target - own;
    const { y } = this.steps;
    this.layOut();
    redraw();
    const end = this.steps.y;
    this.steps.y = y;
    chain(this.steps, [[15, { y: end }, Ease.cubicInOut]]);
  }

  private async run(own: number, target: number): Promise<void> {
    const runner = this.runner ?? this.steps.addChild(new RoleShowSpine());
    this.runner = runner;
    const look = GameModules.FashionModel?.GetShowServerData();
    if (look) runner.setData(GameModules.FashionModel.CreteShowDataByInfo(look));
    runner.setLoadCallBack(() => runner.setEntityAnimtion(0, 'm_dash_1_2', true));
    const start = this.itemAt(own);
    Object.assign(runner, { visible: true, x: start.x, y: start.y, scaleX: AVATAR_SCALE, scaleY: AVATAR_SCALE });
    start.visible = false;
    for (let step = own + 1; step <= target; step++) {
      const { x, y } = this.itemAt(step);
      runner.scaleX = x < runner.x ? AVATAR_SCALE : -AVATAR_SCALE;
      GameModules.SoundManager?.PlayEffect('effect_dash_1_2_mp3');
      await new Promise<void>((done) => chain(runner, [[DASH, { x, y }]]).call(done));
      if (!this.stage) return;
    }
  }

  protected override detached(): void {
    super.detached();
    for (const part of [this.steps, this.content, this.runner]) if (part) Tween.removeTweens(part);
    this.runner?.Dispose();
    this.runner?.removeFromParent();
    this.runner = undefined;
  }
}
