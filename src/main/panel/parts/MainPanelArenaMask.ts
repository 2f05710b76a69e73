/*
 * Writes the round number from each BATTLE_TURN_NUM message into the label while the overlay is on
 * the stage, and passes a tap on the skip button to the current battle.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { Component } from '../../../engine';

const ROUNDS = 20;

export interface MainPanelArenaMask extends MainPanelArenaMaskSkin {}
/** Overlay for a fight inside the main screen, with the round and the skip button. */
export class MainPanelArenaMask extends Component {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The battle is looked up at the tap, not at creation, so one overlay can serve several
    // fights. Without a battle the tap does nothing.
    this.btnSkip.addClickEvent(() => GameModules.RaidMgr.mBattleRaid?.FinishBattle());
  }

  override onEnter(): void {
    super.onEnter();
    MessageCenter.ins().addListener(MessageDef.BATTLE_TURN_NUM, this.showRound, this);
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
  }

  private showRound(round: number): void {
    this.labRound.text = say('第{0}/{1}回合', round, ROUNDS);
  }
}
