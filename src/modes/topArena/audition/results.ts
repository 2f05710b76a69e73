/*
 * Holds two result windows that close when their background is tapped. The first tells the player
 * how his own round ended and is queued from a notice waiting in the model. The second presents
 * the champion: it fills in the texts, loads the figure, places the name plate once the figure is
 * there, and meanwhile plays the entrance animation.
 */
import { stageNameOf } from '../../../battle/map/roles';
import { GameConst } from '../../../core/constants/GameConst';
import { chain, follow, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Ease, parseMarkup, Tween } from '../../../engine';
import { playIn } from '../../../ui/spine';
import type { Champions } from '../messages';
import { Room_Config } from '../rounds';

const ADVANCED = 30098023; // 恭喜道友晋级{0}强
const STOPPED = 30098024; // 道友止步{0}强，来日再战
const NOT_QUALIFIED = 30098044; // 道友未能晋级正赛，下周再来
const CHAMPION = 30098019; // 天下第一
/** Distance of the champion's name above his head. */
const NAME_ABOVE = 30;
const [WARM, COOL] = [0xa4581c, 0x4a5870];

export interface TopArenaAdvanceView extends TopArenaAdvanceViewSkin {}
/** Tells the player whether he has reached the next round. */
export class TopArenaAdvanceView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  /** Shows the result of a round once. */
  static checkCanPopup(): boolean {
    const { TopArenaModel: arena, ViewManager } = GameModules;
    const news = arena.popupAdvanceData;
    if (!news) return false;
    // The notice is cleared before the window is queued, so a second call finds nothing and
    // returns false.
    arena.popupAdvanceData = null;
    ViewManager.AddQueueOpen(TopArenaAdvanceView, news.isAdvance, news.rank);
    return true;
  }

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
  }

  protected override OnOpen(isAdvance: boolean, rank: number): void {
    GameModules.SoundManager?.PlayEffect('effect_topArena_promotion');
    this.resultSp.res = isAdvance ? 'sp_ui_tianxiadiyi_gongxijinji' : 'sp_ui_tianxiadiyi_yihanzhibu';
    playIn(this.resultSp);
    this.resultImg.source = `txdy_bm_settlement_${isAdvance ? 'jinji' : 'taotai'}`;
    // A rank without an entry in the table, such as -1, leaves the round image empty.
    this.roundImg.source = Room_Config[rank]?.title0 ?? '';
    // A negative rank takes precedence over `isAdvance`, as there is no number of participants to
    // name. With rank 8, the text is 恭喜道友晋级8强 after a win and 道友止步8强，来日再战 after a defeat.
    this.descLab.textFlow = parseMarkup(rank < 0 ? text(NOT_QUALIFIED) : text(isAdvance ? ADVANCED : STOPPED, rank));
    this.descLab.textColor = isAdvance ? WARM : COOL;
  }
}

export interface TopArenaSettlementView extends TopArenaSettlementViewSkin {}
/** Shows the champion of the season. */
export class TopArenaSettlementView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
  }

  protected override OnOpen(champion: Champions['showMap'][number]): void {
    const { name, level = 1, stage, serverName = '' } = champion;
    this.titleLab.text = text(CHAMPION);
    this.nameLab.text = name || GameConst.NAMELESS;
    this.nameLab.textColor = GameConst.OTHER_ENTITY_NAME_COLOR;
    this.levelLab.text = stageNameOf(level, stage);
    // An empty server name stays empty instead of turning into a pair of brackets.
    this.serverLab.text = serverName && `[${serverName}]`;
    const { roleShow, plateGroup } = this;
    // The position of the bone is known only once the figure has loaded, so the plate is placed
    // and shown here. The callback is set before `setData` starts the loading, so that it cannot
    // miss the end of it.
    roleShow.setLoadCallBack(() => {
      roleShow.setEntityAnimtion(0, 'm_stand_1', true);
      // The bone's position is relative to the figure, and a smaller y is higher up. A figure at
      // 400 with the bone at -250 puts the plate at 400 - 250 - 30 = 120.
      plateGroup.y = roleShow.y + roleShow.getSpineBonePos('p_o').pos.y - NAME_ABOVE;
      plateGroup.visible = true;
    });
    roleShow.setData(GameModules.FashionModel.CreteShowDataByInfo(champion));
    this.PlayEnterAnim();
  }

  PlayEnterAnim(): void {
    playIn(this.spEff);
    chain(this.descGroup, [
      [0, { alpha: 0, ...scale(0.9) }],
      [5, { alpha: 1 }],
      [25, scale(0.98), Ease.quadOut],
      [30, scale(1)],
    ]);
    // The group starts 60 below the centre. One animation lets it grow from nothing while a second
    // one on the same object moves it to 45 above the centre, back to 10 above, and then to rest
    // in the middle.
    this.groupStage.verticalCenter = 60;
    chain(this.groupStage, [
      [0, scale(0)],
      [6, { scaleX: 1, scaleY: 0.9 }],
      [2, scale(1)],
    ]);
    follow(Tween.get(this.groupStage), [
      [5, { verticalCenter: -45 }, Ease.quadIn],
      [5, { verticalCenter: -10 }, Ease.sineInOut],
      [6, { verticalCenter: 0 }, Ease.quadIn],
    ]);
  }

  protected override OnClose(): void {
    this.roleShow.Dispose();
    // Both groups may still be moving when the window is closed early, so their animations are
    // removed here.
    for (const part of [this.groupStage, this.descGroup]) Tween.removeTweens(part);
  }
}
