/*
 * Fills the versus window with both opponents and prepares the battle while they are introduced.
 * Opening starts the music, copies names, avatars and, for ranked battles, ranks from
 * `DoubleTowerModel`, hands both line-ups to the preloader and then begins the introduction.
 * `riders` and `startFight` are the parts that this class supplies to `VersusWindow`; the latter
 * passes control back to the model.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { type Group, parseMarkup } from '../../../engine';
import { randomTip } from '../../base/matching/MatchingWindow';
import { VersusWindow } from '../../base/matching/VersusWindow';
import { RANKED_BATTLE } from '../constants';
import { preloadBattle } from '../show/preload';

const MUSIC = 'bgm_doubleTower_mp3';

export interface DoubleTowerBattleMatchedPanel extends DoubleTowerBattleMatchedPanelSkin {}
/** Introduces both opponents, then starts the battle. */
export class DoubleTowerBattleMatchedPanel extends VersusWindow {
  protected override OnOpen(): void {
    GameModules.SoundManager?.playWindowBgm(this, MUSIC);
    this.fill();
    const { DoubleTowerModel: model } = GameModules;
    // `outbound` is missing for a robot, so then only the player's own heroes are listed.
    preloadBattle([...model.GetBattleTeamHeros(), ...(model.enemyInfo.outbound ?? []).map(({ id }) => id)]);
    void this.playVersus();
  }

  protected riders(): Record<string, Group> {
    return {
      seat_5: this.selfHeadGroup,
      seat_8: this.selfNameGroup,
      seat_7: this.selfRankIconGroup,
      seat_1: this.enemyHeadGroup,
      seat_3: this.enemyNameGroup,
      seat_4: this.enemyRankIconGroup,
    };
  }

  protected startFight(): void {
    GameModules.DoubleTowerModel.StartDoubleTower();
  }

  private fill(): void {
    const { DoubleTowerModel: model, PlayerInfoModel: player, Config } = GameModules;
    this.bgImg.source = model.bgSource;
    this.tipsLab.textFlow = parseMarkup(randomTip(Config.DoubleTowerBaseConfig));
    // `||` also replaces an empty name, not just a missing one.
    this.selfNameLab.text = player.playerInfo?.name || GameConst.NAMELESS;
    this.selfHead.data = player.getPlayerIconData();
    this.enemyNameLab.text = model.getEnemyName();
    this.enemyHead.data = model.getEnemyAvatar();
    const isRanked = model.battleType === RANKED_BATTLE;
    this.selfRankIcon.visible = this.enemyRankIcon.visible = isRanked;
    // Outside ranked battles both rank icons stay hidden, and neither side's points are read.
    if (!isRanked) return;
    this.selfRankIcon.data = { rank: model.getRankAndStar(model.myPoint).rank };
    this.enemyRankIcon.data = { rank: model.getRankAndStar(model.enemyPoint).rank };
  }
}
