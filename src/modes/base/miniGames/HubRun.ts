import { MessageCenter } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { say } from '../../../core/text/say';
import type { BaseEuiView } from '../../../core/view/BaseEuiView';
import { frame } from '../../../engine';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { openWindow } from '../../../ui/windows';

/** Longest time in ms that one picture may move the game, so that a slow moment does not let anything jump. */
const MOST_MS = 100;

export interface HubGame {
  /** The window of the game. Closing it ends the run. */
  window: BaseEuiView;
  /** Length of one step in ms. The game moves in equal steps, whatever the frame rate. */
  stepMs?: number;
  step(ms: number): void;
  /** Sends the result. `failed` must run when the server refuses it or does not answer. */
  report(score: number, failed: () => void): void;
}

interface Revival {
  /** Id of the rewarded advert. */
  advert: number;
  text: string;
  revived(): void;
  /** Runs when the player gives up, or when the advert is not granted. */
  over(): void;
}

/**
 * One run of a hub game: its clock, pauses, one revival and exactly one end. Several causes may pause it at a time (a question, an
 * advert, a hidden page); it goes on when all of them are over.
 */
export class HubRun {
  private readonly pauses = new Set<string>();
  private last = 0;
  private rest = 0;
  private state: 'ready' | 'running' | 'ended' | 'closed' = 'ready';
  private hasRevived = false;

  constructor(private readonly game: HubGame) {}

  get isRunning(): boolean {
    return this.state === 'running' && !this.pauses.size;
  }
  /** Whether the player can still be revived in this run. */
  get canRevive(): boolean {
    return !this.hasRevived;
  }

  /** Call it when the window opens. */
  start(): void {
    this.state = 'running';
    this.last = frame.now();
    registry.get('MainPanelHelper')!.holdViews = true;
    frame.start(this.tick, this);
    const bus = MessageCenter.ins();
    bus.addListener('APPLICATION_ON_PAUSE', () => this.pause('hidden'), this);
    bus.addListener('APPLICATION_ON_RESUME', () => this.resume('hidden'), this);
  }

  private tick(): void {
    const now = frame.now();
    const passed = Math.min(MOST_MS, now - this.last);
    this.last = now;
    if (!this.isRunning) return;
    const { stepMs, step } = this.game;
    if (!stepMs) {
      step.call(this.game, passed);
      return;
    }
    for (this.rest += passed; this.rest >= stepMs && this.isRunning; this.rest -= stepMs) step.call(this.game, stepMs);
  }

  pause(cause = 'player'): void {
    this.pauses.add(cause);
  }

  resume(cause = 'player'): void {
    this.pauses.delete(cause);
  }

  /** Asks whether the player wants to quit. The game stands still meanwhile. */
  askToQuit(text: string, quit: () => void): void {
    if (this.state !== 'running') return;
    this.pause('question');
    const answer = (act?: () => void) => ({
      func: () => {
        this.resume('question');
        if (this.state === 'running') act?.();
      },
    });
    UserWarn.ins().showWarnLabel(text, answer(quit), answer());
  }

  /** Offers to continue after watching an advert, once per run. */
  offerRevive({ advert, text, revived, over }: Revival): void {
    if (this.state !== 'running') return;
    if (this.hasRevived) {
      over();
      return;
    }
    this.hasRevived = true;
    this.pause('revive');
    const answer = (act: () => void) => (): void => {
      if (!this.pauses.has('revive')) return;
      this.resume('revive');
      if (this.state === 'running') act();
    };
    const [goOn, giveUp] = [answer(revived), answer(over)];
    const watch = (): void => GameModules.AdModel.showRewardAd(advert, goOn, giveUp, false);
    if (!openWindow('SynthTowerDyingView', watch, giveUp, text)) giveUp();
  }

  /** Ends the run with a score. Further calls do nothing. */
  end(score: number): void {
    if (this.state !== 'running') return;
    this.state = 'ended';
    this.report(score);
  }

  /** After an error or a lost connection the result is kept, and the player can send it again. */
  private report(score: number): void {
    const failed = (): void => {
      if (this.state !== 'ended') return;
      const again = { func: () => this.report(score) };
      const leave = { func: () => this.game.window.CloseSelf() };
      UserWarn.ins().showWarnLabel(say('成绩还没有送达，是否重新提交？'), again, leave);
    };
    this.game.report(score, failed);
  }

  /** Call it when the window closes, for whatever reason. */
  close(): void {
    if (this.state === 'ready' || this.state === 'closed') return;
    this.state = 'closed';
    frame.stop(this.tick, this);
    MessageCenter.ins().removeAll(this);
    registry.get('MainPanelHelper')!.holdViews = false;
  }
}
