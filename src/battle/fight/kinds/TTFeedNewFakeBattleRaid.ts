import { BattleRaid } from '../BattleRaid';

/** Fight shown in the host's feed before the game starts. */
export class TTFeedNewFakeBattleRaid extends BattleRaid {
  protected override POS_MY = {
    1: { x: 200, y: 650 },
    10700: { x: 200, y: 650 },
    10100: { x: 100, y: 798 },
    10200: { x: 56, y: 295 },
    10201: { x: 146, y: 295 },
    10202: { x: 236, y: 295 },
  };
  protected override POS_ENEMY = {
    1: { x: 520, y: 650 },
    10700: { x: 520, y: 650 },
    10100: { x: 620, y: 798 },
    10200: { x: 580, y: 295 },
    10201: { x: 490, y: 295 },
    10202: { x: 400, y: 295 },
  };

  /** The rounds are set later. */
  override StartTurn(): void {
    if (this.m_TurnData.length) super.StartTurn();
  }
}
