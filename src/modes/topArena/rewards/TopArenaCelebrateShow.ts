/*
 * Presents the winners of the rankings one at a time and lets the player honour them for a reward.
 * OnOpen draws an empty stage and requests the data; the message that follows runs champions,
 * which fills titles and selects the first figure. The arrows move index, and draw rebuilds the
 * view from both fields. The name is placed separately, once the figure has loaded.
 */
import { MapEntityTxt } from '../../../battle/entity/MapEntityTxt';
import { stageNameOf } from '../../../battle/map/roles';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { Rank_Title_Config } from '../rounds';

const NOT_YET = 30098033; // 庆典尚未开始
const DONE = 30098039; // 已经敬贺过了
/** The winner of the battle ranking is shown first. */
const CHAMPION = 2;
/** Top bone of a figure, and distance of the name above it. */
const [TOP, ABOVE] = ['p_o', 30];
const arena = () => GameModules.TopArenaModel;

export interface TopArenaCelebrateShow extends TopArenaCelebrateShowSkin {}
/** Champions' day: the winner of each ranking. The player can honour them for a reward. */
export class TopArenaCelebrateShow extends BaseView {
  /**
   * Numbers of the rankings that have a winner; index is a position in this list, not a ranking
   * number.
   */
  private titles: number[] = [];
  private index = 0;
  private readonly nameTxt = new MapEntityTxt();

  static openCheck(showTip: unknown = true): boolean {
    const isOpen = arena().checkIsShowStage();
    if (!isOpen && showTip !== false) tip(NOT_YET);
    return isOpen;
  }

  static checkShowRedPoint(): boolean {
    return arena().checkIsShowStage() && arena().checkIsWorship();
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.showGroup.addChild(this.nameTxt);
    // The bone that carries the name is looked up after loading, so placeName runs here and not in
    // draw.
    this.avatar.setLoadCallBack(() => {
      this.avatar.setEntityAnimtion(0, 'm_stand_1', true);
      this.placeName();
    });
  }

  protected override OnOpen(): void {
    // An empty list makes the next data count as the first, so each opening selects the battle
    // winner again.
    this.titles = [];
    this.showGroup.visible = false;
    this.AddClick(this.leftBtn, () => this.turn(-1));
    this.AddClick(this.rightBtn, () => this.turn(1));
    this.AddClick(this.btnWorship, this.worship);
    this.observe(MessageDef.TOP_ARENA_ROOM_SHOW_INFO_UPDATE, this.champions);
    this.observe(MessageDef.TOP_ARENA_WORSHIP, this.worshipped);
    this.draw();
    // The player may have left before the reply.
    arena().sendShowInfo(() => this.m_IsOpen && arena().checkPopupSettlementView());
  }

  /** Ignore repeated data. */
  private champions(): void {
    // Later data keeps the figure that the player has turned to; only the first selects one.
    const isFirst = !this.titles.length;
    // Object keys are strings, and indexOf compares strictly, so they are converted to numbers
    // first.
    this.titles = Object.keys(arena().getShowInfo()?.showMap ?? {}).map(Number);
    // With rankings 1, 2 and 3 the start is index 1. If the battle ranking has no winner, indexOf
    // gives -1 and the first figure is taken.
    if (isFirst) this.index = Math.max(0, this.titles.indexOf(CHAMPION));
    this.draw();
  }

  /**
   * Stops at the ends instead of wrapping around: with three figures, a step forward from index 2
   * stays at 2.
   */
  private turn(steps: number): void {
    this.index = Math.min(this.titles.length - 1, Math.max(0, this.index + steps));
    this.draw();
  }

  private draw(): void {
    const { titles, index } = this;
    this.leftBtn.visible = index > 0;
    this.rightBtn.visible = index < titles.length - 1;
    // Comes before the early return, so the reward is shown even while there is no champion to
    // display.
    this.showThanks();
    const champion = arena().getShowInfo()?.showMap[titles[index]];
    const title = Rank_Title_Config[titles[index]];
    // A ranking needs both a winner and a title configuration; otherwise the figure and its title
    // are hidden together.
    this.showGroup.visible = this.titleGroup.visible = !!champion && !!title;
    if (!champion || !title) return;
    const { name = '', level = 1, stage, serverName = '' } = champion;
    this.labRewardTitle.text = text(title.rewardTitle);
    // The brackets are added only around a server name that is present.
    this.serverLab.text = serverName && `【${serverName}】`;
    this.nameTxt.text = name;
    this.nameTxt.SetNextText(stageNameOf(level, stage));
    this.nameTxt.SetPKNameColor(GameConst.OTHER_ENTITY_NAME_COLOR);
    this.nameTxt.SetTitle(title.titleId);
    this.avatar.setData(GameModules.FashionModel.CreteShowDataByInfo(champion));
  }

  /**
   * The bone's position is relative to the figure, so the figure's own position is added: with y
   * 400, a bone at -180 and a distance of 30, the name stands at 190.
   */
  private placeName(): void {
    const { pos } = this.avatar.getSpineBonePos(TOP);
    Object.assign(this.nameTxt, { x: this.avatar.x, y: this.avatar.y + pos.y - ABOVE });
  }

  /** Shows the reward for honouring the champions, and whether it is available. */
  private showThanks(): void {
    const isFree = TopArenaCelebrateShow.checkShowRedPoint();
    const state = isFree ? 'normal' : 'get';
    const { supportRewards = [] } = GameModules.Config.TopArenaBaseConfig ?? {};
    // Each reward is copied with its state, which leaves the shared configuration unchanged.
    this.list.updateData(supportRewards.map((one) => ({ ...one, state })));
    Util.setIncludeInLayoutVisible(this.btnWorship, isFree);
    // Before the data arrives, the absent right to honour does not prove that it was used, so the
    // mark also waits for the show info.
    Util.setIncludeInLayoutVisible(this.doneImg, !isFree && !!arena().getShowInfo());
    UIUtils.ShowRedPoint(this.btnWorship, isFree);
  }

  private worship(): void {
    // The right is checked again on the tap.
    if (TopArenaCelebrateShow.checkShowRedPoint()) arena().sendWorship();
    else tip(DONE);
  }

  private worshipped(): void {
    this.showThanks();
    // Honouring uses up the reason for the red dot, so views that observe this message can refresh
    // theirs.
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  protected override OnDestroy(): void {
    this.avatar.Dispose();
  }
}
