/*
 * Fills in the names, heads and ranks of both players from the model, starts the introduction and
 * closes the search window. The base class is supplied with the groups from riders and with
 * startFight, which hands over to the model.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { type Group, parseMarkup } from '../../../engine';
import { classOf } from '../../../ui/windows';
import { randomTip } from '../../base/matching/MatchingWindow';
import { VersusWindow } from '../../base/matching/VersusWindow';
import { TeamFightBattleMatchingPanel } from './TeamFightBattleMatchingPanel';

export interface TeamFightBattleMatchedPanel extends TeamFightBattleMatchedPanelSkin {}
/** Introduces both opponents, then starts the fight. */
export class TeamFightBattleMatchedPanel extends VersusWindow {
  protected override OnOpen(): void {
    this.fill();
    // Loads the figures of the fight meanwhile.
    classOf<{ preload(): void }>('TeamFightBattlePanel')?.preload();
    // Not awaited, so the search window is closed without waiting for the end of the introduction.
    void this.playVersus();
    GameModules.ViewManager.close(TeamFightBattleMatchingPanel);
  }

  protected riders(): Record<string, Group> {
    return {
      1: this.selfHeadGroup,
      2: this.selfNameGroup,
      3: this.selfRankIconGroup,
      4: this.enemyHeadGroup,
      5: this.enemyNameGroup,
      6: this.enemyRankIconGroup,
    };
  }

  protected startFight(): void {
    GameModules.TeamFightModel.StartBattleLayer();
  }

  private fill(): void {
    const { TeamFightModel: model, PlayerInfoModel: player, Config } = GameModules;
    const enemy = model.getEnemyInfo();
    // An empty name is replaced as well as a missing one, because of || instead of ??.
    this.selfNameLab.text = player.playerInfo?.name || GameConst.NAMELESS;
    this.selfHead.data = player.getPlayerIconData();
    this.selfRankIcon.data = { rank: model.info?.dan ?? null };
    this.tipsLab.textFlow = parseMarkup(randomTip(Config.TeamFightBaseConfig));
    // Without an enemy only the user's side and the tip are filled in; the enemy's fields stay as
    // they are.
    if (!enemy) return;
    const { name, level, title, avatar, avatarUrl: avatarurl, avatarFrame: frame, scoreLevel } = enemy;
    this.enemyNameLab.text = name;
    this.enemyHead.data = { lv: level, title, avatar, avatarurl, frame };
    this.enemyRankIcon.data = { rank: scoreLevel };
  }
}
