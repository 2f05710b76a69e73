import type { Failure } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { TimerManager } from '../../../core/timers/TimerManager';
import type { BaseEuiView } from '../../../core/view/BaseEuiView';
import { frame } from '../../../engine';
import { closeWindow } from '../../../ui/entries/questions';
import { Interruptions } from '../../../ui/interruptions';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { openWindow } from '../../../ui/windows';
import { noAdverts } from './adverts';

/** Withdraws the question whether to send a result again, because its answer has arrived after all. */
export const resultArrived = (): void => UserWarn.ins().takeBack(resendQuestion());
const resendQuestion = (): string => say('成绩还没有送达，是否重新提交？');

export interface HubGame {
  /** The window of the game. Closing it ends the run. */
  window: BaseEuiView;
  /** Length of one step in ms. The game moves in equal steps, whatever the frame rate. */
  stepMs?: number;
  step(ms: number): void;
  /** Sends the result. `failed` must run when the server refuses it or does not answer. */
  report(score: number, failed: (why: Failure) => void): void;
}

interface Revival {
  /** Id of the rewarded advert. */
  advert: number;
  text: string;
  revived(): void;
  /** Runs when the player gives up, or when the advert is not granted. */
  over(): void;
}

/** One run of a hub game: its clock, one revival and exactly one end. It stands still during all `Interruptions`. */
export class HubRun {
  private readonly interruptions: Interruptions;
  /** The open question of the return button. */
  private question = '';
  private rest = 0;
  private state: 'ready' | 'running' | 'ended' | 'closed' = 'ready';
  private hasRevived = false;

  constructor(private readonly game: HubGame) {
    this.interruptions = new Interruptions(game.window);
  }

  get isRunning(): boolean {
    return this.state === 'running' && !this.interruptions.isPaused;
  }

  /** Call it when the window opens. */
  start(): void {
    this.state = 'running';
    this.interruptions.begin();
    frame.start(this.tick, this);
  }

  private tick(): void {
    if (!this.isRunning) return;
    const { stepMs, step } = this.game;
    if (!stepMs) {
      step.call(this.game, frame.step);
      return;
    }
    for (this.rest += frame.step; this.rest >= stepMs && this.isRunning; this.rest -= stepMs)
      step.call(this.game, stepMs);
  }

  pause(cause = 'player'): void {
    this.interruptions.pause(cause);
  }

  resume(cause = 'player'): void {
    this.interruptions.resume(cause);
  }

  /** Asks whether the player wants to quit. The game stands still meanwhile. */
  askToQuit(text: string, quit: () => void): void {
    if (this.state !== 'running') return;
    this.pause('question');
    this.question = text;
    const answer = (act?: () => void) => ({
      func: () => {
        this.resume('question');
        if (this.state === 'running') act?.();
      },
    });
    UserWarn.ins().showWarnLabel(text, answer(quit), answer());
  }

  /** Offers to continue after watching an advert, once per run and only where the host has adverts. */
  offerRevive({ advert, text, revived, over }: Revival): void {
    if (this.state !== 'running') return;
    if (this.hasRevived || noAdverts()) {
      over();
      return;
    }
    this.hasRevived = true;
    this.pause('revive');
    const answer = (act: () => void) => (): void => {
      if (!this.interruptions.has('revive')) return;
      this.resume('revive');
      if (this.state === 'running') act();
    };
    const [goOn, giveUp] = [answer(revived), answer(over)];
    const watch = (): void => GameModules.AdModel.showRewardAd(advert, goOn, giveUp, false);
    if (!openWindow('SynthTowerDyingView', watch, giveUp, text, advert)) giveUp();
  }

  /** Ends the run with a score. Further calls do nothing. */
  end(score: number): void {
    if (this.state !== 'running') return;
    this.state = 'ended';
    this.withdrawOffers();
    this.report(score);
  }

  /** Closes the offer of a revival and the question of the return button, which no longer have an effect. */
  private withdrawOffers(): void {
    closeWindow('SynthTowerDyingView');
    const { question } = this;
    // A question opens one frame after it was asked.
    if (question) TimerManager.ins().doNext(() => UserWarn.ins().takeBack(question), this);
  }

  /** After a failure the result is kept, and the player can send it again. A result that the server refuses twice is lost. */
  private report(score: number, wasRefused = false): void {
    const failed = (why: Failure): void => {
      if (this.state !== 'ended') return;
      const isRefused = why === 'refused';
      if (isRefused && wasRefused) {
        this.game.window.CloseSelf();
        return;
      }
      const again = { func: () => this.report(score, isRefused) };
      const leave = { func: () => this.game.window.CloseSelf() };
      UserWarn.ins().showWarnLabel(resendQuestion(), again, leave);
    };
    this.game.report(score, failed);
  }

  /** Call it when the window closes, for whatever reason. */
  close(): void {
    if (this.state === 'ready' || this.state === 'closed') return;
    if (this.state === 'running') this.withdrawOffers();
    this.state = 'closed';
    frame.stop(this.tick, this);
    this.interruptions.end();
  }
}
