import { readBuiltFiles } from '../../sandbox/testing/builtFiles';
import { openGame } from '../../sandbox/testing/mainScreen';
import { type Playing, startPlaying } from '../../sandbox/testing/playing';
import { middleOf, nameOf, partsIn, pointedIn, windowsOn } from '../../sandbox/testing/robot/screen';
import { records } from '../core/config/rows';
import { GameModules } from '../core/modules/GameModules';
import { registry } from '../core/modules/registry';
import { BaseEuiView } from '../core/view/BaseEuiView';
import { BaseView } from '../core/view/BaseView';
import { LayerManager } from '../core/view/LayerManager';
import { PopPanelMgr } from '../core/view/PopPanelMgr';
import type { Container, DisplayObject } from '../engine';

/** Time in seconds until a place must be open, including the clouds before a map, and interval between two looks. */
const [PATIENCE, LOOK] = [6, 0.2];
const MAIN_SCREEN = 'MainPanel';
export const NOWHERE = 'nothing happens';

/** A player who follows the jumps, sources and tasks that lead from the main screen to other places. */
export class Pathfinder {
  /** Messages since the player was on the main screen. */
  private readonly told: string[] = [];

  private constructor(readonly playing: Playing) {}

  static async begin(level: number): Promise<Pathfinder> {
    await readBuiltFiles();
    const playing = await startPlaying();
    await openGame(playing, level);
    const me = new Pathfinder(playing);
    const { UserTips: tips } = GameModules;
    const show = tips.showTips.bind(tips);
    tips.showTips = (words, ...more) => {
      me.told.push(words);
      show(words, ...more);
    };
    // Announcements and offers wait.
    PopPanelMgr.ins().isBusy = () => true;
    return me;
  }

  async rise(level: number): Promise<void> {
    if (this.playing.me.level < level) await this.playing.gm(`level ${level}`);
  }

  /** Starts events, each for a week. */
  async celebrate(events = records(GameModules.Config.ActivityConfig).map(({ id }) => id)): Promise<void> {
    for (const id of events) GameModules.SendGM(`event ${id} on 7`);
    await this.playing.pass(2);
  }

  private get front(): BaseEuiView | undefined {
    return windowsOn(this.playing.stage).findLast((one) => registry.nameOf(one) !== MAIN_SCREEN);
  }

  /** The front window with its page. On the main screen, what the hand of a guide points at, or the newest message. */
  get place(): string {
    const { front } = this;
    if (!front) {
      const hand = pointedIn(this.playing.stage);
      return hand ? `hand at ${nameOf(hand.part)}` : (this.told.at(-1) ?? NOWHERE);
    }
    const isPage = (one: DisplayObject) => one instanceof BaseView && !(one instanceof BaseEuiView);
    return [front, ...partsIn(front).filter(isPage)].map((one) => registry.nameOf(one)).join(' / ');
  }

  /** Clouds may still cover the last place. Players cannot leave it before they open. */
  async goHome(): Promise<void> {
    await this.waitFor(() => !LayerManager.UI_Loading.numChildren);
    do {
      GameModules.ViewManager.closeAllPopUp();
      if (GameModules.GuideUtil.isDuringGuide()) GameModules.GuideUtil.HideGuideHand();
      await this.playing.pass(LOOK);
    } while (this.front || pointedIn(this.playing.stage));
    this.told.length = 0;
  }

  /** Taps a control as soon as nothing covers it, such as the clouds after a map. */
  async tap(part: Container): Promise<void> {
    const { stage, pass } = this.playing;
    // A quicker tap could be the second half of a double tap.
    await pass(0.7);
    stage.validateNow();
    const at = middleOf(part, stage);
    if (!at) throw new Error(`${nameOf(part)} is out of sight`);
    const { x, y } = at;
    const isFree = await this.waitFor(() => part.contains(stage.touches.tappedAt(x, y)));
    if (!isFree) throw new Error(`${nameOf(stage.touches.tappedAt(x, y))} covers ${nameOf(part)}`);
    stage.touches.begin(1, x, y);
    await pass(0.1);
    stage.touches.end(1, x, y);
  }

  /** Waits until the player is at one of the expected places, by default anywhere else, and returns where he really is. */
  async arrive(expected?: string | readonly string[]): Promise<string> {
    const isThere = () => (expected ? [expected].flat().includes(this.place) : this.place !== NOWHERE);
    await this.waitFor(isThere);
    return this.place;
  }

  async waitFor(isDone: () => boolean, patience = PATIENCE): Promise<boolean> {
    for (let waited = 0; waited < patience && !isDone(); waited += LOOK) await this.playing.pass(LOOK);
    return isDone();
  }
}
