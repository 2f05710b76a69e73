import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { preloadWindow } from '../../../ui/preload';
import type { MiniGame } from '../../temple/messages';
import type { MiniGameRun, SavedRun } from './MiniGameRun';

const CONTINUED = 30080115; // 继续上次的挑战
const SETTLE_FIRST = 30080185; // 上次的挑战还没有结束，却无法在这里继续。是否先将它结算？

/** The window before a mini game: its start button continues a saved run, ends a lost one, or starts a new one. */
export abstract class GameEntrance extends BaseEuiView {
  protected abstract readonly game: MiniGame;
  /** The window of the game. */
  protected abstract readonly screen: string;
  protected abstract model(): MiniGameRun<SavedRun>;
  /** Level and parameter of a new run. */
  protected startWith(): [level: number, param: number] {
    return [0, 0];
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.TEMPLE_MINEGAME_CLOSE, this.refresh);
    this.observe(MessageDef.TEMPLE_MYRANK_UPDATE, this.refresh);
    this.observe(MessageDef.TEMPLE_CLOSE, this.CloseSelf);
    this.refresh();
    preloadWindow(this.screen);
  }

  /** Override to update the display of the run. */
  protected refresh(): void {}

  protected override playerChanged(): void {
    this.refresh();
  }

  onOkBtn(): void {
    const model = this.model();
    if (model.IsCanReconnect()) {
      tip(CONTINUED);
      model.StartGame(model.ReadLocalGameData()!);
    } else if (model.GetSequenceId()) {
      UserWarn.ins().showWarnLabel(text(SETTLE_FIRST), { func: () => this.forceSettle() }, null, 'normal');
    } else GameModules.TempleModel.sendMiniGameStart(this.game, ...this.startWith(), () => this.start());
  }

  /** Starts the run that the server has just opened. */
  protected start(): void {
    this.model().StartGame();
  }

  forceSettle(): void {
    this.model().forceSettle();
  }
}
