import type { Failure } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Container, type DisplayObject, Tween } from '../../../engine';
import { openWindow } from '../../../ui/windows';
import { HubRun } from './HubRun';

const QUIT = 30020261; // 现在离开就会结算这一局，确定要离开吗？
const REVIVE = 30100001; // 被打败了！看一段广告，可以继续战斗。
const REVIVE_ADVERT = 22;

/** Ends all movements of an object and of everything inside it. */
export function endTweens(object: DisplayObject): void {
  Tween.removeTweens(object);
  if (object instanceof Container) for (const child of object.children) endTweens(child);
}

/** The window of a hub game. A game defines `begin` and `step`, and calls `finish` with its result. */
export abstract class HubGameView extends BaseEuiView {
  static override IS_FULL = true;
  static override BLOCK_POPUPPACKAGE = true;
  static override BLOCK_MARQUEE = true;
  static override VIEW_POP_ANIMATION_SHOW = false;

  /** Number of the game in the hub. */
  protected abstract readonly game: number;
  /** Length of a step in ms; undefined: as long as a frame. */
  protected readonly stepMs: number | undefined;
  protected chapter = 0;
  protected run!: HubRun;

  /** Builds the chapter. Further arguments come from tests and tools. */
  protected abstract begin(...more: unknown[]): void;
  protected abstract step(ms: number): void;

  protected override OnOpen(chapter = 1, ...more: unknown[]): void {
    this.chapter = chapter;
    this.run = new HubRun({
      window: this,
      stepMs: this.stepMs,
      step: (ms) => this.step(ms),
      report: (score, failed) => this.report(score, failed),
    });
    this.begin(...more);
    this.run.start();
  }

  protected override OnClose(): void {
    this.run.close();
    endTweens(this);
  }

  /** What a lost run lacked, for the settlement. Games with a goal need none. */
  protected missing(): string {
    return '';
  }

  protected finish(score: number): void {
    this.run.end(score);
  }

  private report(score: number, failed: (why: Failure) => void): void {
    const { InvestGameModel: model } = GameModules;
    if (model.chaptersOf(this.game)[this.chapter])
      model.sendGameEnd(this.game, this.chapter, score, failed, this.missing());
    else openWindow('NormalGameSettlementView', { score }, () => this.CloseSelf());
  }

  /** Reaction to the return button: the game stands still while the player is asked. `score` is reported when he leaves. */
  protected askToLeave(score: () => number, question = text(QUIT)): void {
    this.run.askToQuit(question, () => this.finish(score()));
  }

  /** The player was beaten. Once per run he can go on after an advert; otherwise `score` is reported. */
  protected lose(revived: () => void, score = 0): void {
    this.run.offerRevive({ advert: REVIVE_ADVERT, text: text(REVIVE), revived, over: () => this.finish(score) });
  }
}
