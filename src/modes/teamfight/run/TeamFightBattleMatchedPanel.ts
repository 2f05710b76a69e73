import { GameConst } from '../../../core/constants/GameConst';
import { chain } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { followBone } from '../../../ui/spine';
import { classOf } from '../../../ui/windows';
import { randomTip, TeamFightBattleMatchingPanel } from './TeamFightBattleMatchingPanel';

/** In frames: the curtain waits, and fades. */
const [WAITS, FADES] = [28, 7];
/** The fight begins after so many ms at the latest, whatever there was to see. */
const LATEST = 7000;

export interface TeamFightBattleMatchedPanel extends TeamFightBattleMatchedPanelSkin {}
/** Who meets whom. Then the fight begins. */
export class TeamFightBattleMatchedPanel extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private stops: (() => void)[] = [];

  protected override OnOpen(): void {
    this.fill();
    // Meanwhile everybody gets ready.
    classOf<{ preload(): void }>('TeamFightBattlePanel')?.preload();
    TimerManager.ins().doTimer(LATEST, 1, this.begin, this);
    void this.play();
    GameModules.ViewManager.close(TeamFightBattleMatchingPanel);
  }

  private fill(): void {
    const { TeamFightModel: model, PlayerInfoModel: player } = GameModules;
    const enemy = model.getEnemyInfo();
    this.selfNameLab.text = player.playerInfo?.name || GameConst.NAMELESS;
    this.selfHead.data = player.getPlayerIconData();
    this.selfRankIcon.data = { rank: model.info?.dan ?? null };
    this.tipsLab.text = randomTip();
    if (!enemy) return;
    const { name, level, title, avatar, avatarUrl: avatarurl, avatarFrame: frame, scoreLevel } = enemy;
    this.enemyNameLab.text = name;
    this.enemyHead.data = { lv: level, title, avatar, avatarurl, frame };
    this.enemyRankIcon.data = { rank: scoreLevel };
  }

  /** Both sides ride on the bones of the picture. */
  private async play(): Promise<void> {
    const { vsSpine: figure, maskComp } = this;
    const groups = [
      this.selfHeadGroup,
      this.selfNameGroup,
      this.selfRankIconGroup,
      this.enemyHeadGroup,
      this.enemyNameGroup,
      this.enemyRankIconGroup,
    ];
    for (const group of groups) group.visible = false;
    maskComp.alpha = 1;
    await figure.loadEnsure();
    if (!this.isShow()) return;
    this.stops = groups.map((group, i) => followBone(figure, String(i + 1), group, { scales: true }));
    for (const group of groups) group.visible = true;
    chain(maskComp, [[WAITS], [FADES, { alpha: 0 }]]);
    await figure.play('a_1', 1).waitTrackDispose();
    this.begin();
  }

  private begin(): void {
    // The season may have ended meanwhile, and closed this.
    if (!this.isShow()) return;
    GameModules.TeamFightModel.StartBattleLayer();
    this.CloseSelf();
  }

  protected override OnClose(): void {
    TimerManager.ins().removeAll(this);
    for (const stop of this.stops) stop();
    this.stops = [];
  }
}
