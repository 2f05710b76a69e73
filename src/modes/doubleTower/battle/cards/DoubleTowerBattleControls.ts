import { Component, type Container } from '../../../../engine';
import type { Battle } from '../step';

export interface DoubleTowerBattleControls extends DoubleTowerBattleControlsSkin {}
/** What the player has in his hands during a battle: cards, coins, the chariot's level, and both heads. */
export class DoubleTowerBattleControls extends Component {
  protected battle?: Battle;

  /** Before the battle starts: the heads. */
  bind(battle: Battle): void {
    this.battle = battle;
  }

  /** The battle starts: the first cards are free. */
  start(): void {
    this.visible = true;
  }

  /** The battle is over. */
  end(): void {}

  /** What the hand of a guide points at. */
  GetGuideTarget(): Record<number, unknown> {
    return {};
  }

  /** Coins fly here. */
  get purse(): Container {
    return this.coinGroup;
  }
}
