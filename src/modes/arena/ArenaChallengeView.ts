/*
 * Shows the opponents of an arena, weakest first, and starts fights against them. The window draws
 * from the arena's model, and each row carries a function that the button of its cell calls, so
 * the cell needs no knowledge of arenas. Opening subscribes to updates, requests the list and
 * draws what is stored; the reply causes another draw. Two clocks are in use: the wait for new
 * opponents is in seconds, the rest of a single opponent in milliseconds.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { GameServer } from '../../net/clock/GameServer';
import { openWindow } from '../../ui/windows';
import type { TilePlayer } from '../base/PlayerTile';
import { sectionOf } from '../base/rules';
import { type Arena, crossArena, ownArena } from './arenas';
import type { Opponent } from './messages';
import { modelOf, personOf } from './people';
import { canPay, ticketsOf } from './tickets';

const CHOOSE = 30031402; // 选择对手
const TOO_EARLY = 30031409; // 对手名单刚刚换过，请稍候再换

interface OpponentRow {
  player: TilePlayer;
  score: number;
  /** Icon of the score. */
  icon: number;
  /** Time in ms before which the opponent cannot be challenged. */
  restsUntil: number;
  challenge(): void;
}

export interface ArenaChallengeView extends ArenaChallengeViewSkin {}
/** List of current opponents. */
export class ArenaChallengeView extends BaseEuiView {
  /**
   * Static, so that a subclass changes arenas by overriding this one field. The getter below reads
   * it through the constructor of the actual instance.
   */
  static ARENA = ownArena;

  private get arena(): Arena {
    return (this.constructor as typeof ArenaChallengeView).ARENA;
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.mWindowHelpId = this.arena.help;
    this._AddClick(this.logBtn, () => openWindow(this.arena.windows.log));
    this._AddClick(this.refreshBtn, this.changeOpponents);
  }

  protected override OnOpen(): void {
    const refresh = this.base?.arenaRefreshCost;
    this.commonWin.Title = text(CHOOSE);
    this.commonWin.currencyItemList?.updateData([ticketsOf(this.arena)]);
    this.powerCell.setValue(GameModules.RoleModel.calAllPower());
    if (refresh) this.costItem.setPropData(refresh);
    // When a fight begins, the new score would give away its result. This window closes then.
    this.observe(MessageDef.ARENA_CHALLENGE_VIEW_UPDATE, () => {
      if (!GameModules.RaidMgr.mBattleRaid) this.draw();
    });
    this.observe(MessageDef.ARENA_BATTLE_START, () => this.CloseSelf());
    // Draws at once from the stored list instead of waiting for the reply, which arrives later as
    // ARENA_CHALLENGE_VIEW_UPDATE. The observer must therefore be registered before.
    modelOf(this.arena).requestGetChallengeList();
    this.draw();
  }

  private get base() {
    return GameModules.Config[this.arena.tables.base];
  }

  private draw(): void {
    const model = modelOf(this.arena);
    // Copies each opponent, with the fields of personOf taking precedence. map also creates a new
    // array, so the sorting below does not reorder the model's own list.
    const opponents = model.getChallengeList().map((one) => ({ ...one, ...personOf(this.arena, one) }));
    // An unknown power counts as 0 and puts the opponent at the top.
    opponents.sort((a, b) => (a.power ?? 0) - (b.power ?? 0));
    this.list.updateData(opponents.map((one) => this.rowOf(one)));
    this.ownScoreLab.text = String(model.getSlefScore());
    const { arenaScoreSection = [], arenaReward = [] } = this.base ?? {};
    // The score picks the section and with it the rewards. Without configuration the list is
    // simply empty.
    this.rewardList.updateData(
      arenaReward[sectionOf(model.getSlefScore(), arenaScoreSection, arenaReward.length)] ?? [],
    );
    this.showWait();
  }

  private rowOf(opponent: Opponent): OpponentRow {
    const { kungfuId: myJob } = GameModules.RoleModel;
    return {
      // Hide the server name in the arena of a single server.
      player: { ...opponent, myJob, ...(this.arena === ownArena && { serverName: '' }) } as TilePlayer,
      score: opponent.score ?? 0,
      icon: this.arena.score,
      restsUntil: opponent.nextChallengeTime ?? 0,
      challenge: () => this.challenge(opponent),
    };
  }

  private challenge({ dbid, nextChallengeTime = 0 }: Opponent): void {
    // Checks the rest time again at the moment of the click, because the row may have been drawn
    // earlier. canPay is called only for an opponent who is no longer resting.
    if (GameServer.serverTimeMilli < nextChallengeTime || !canPay(this.arena)) return;
    GameModules.RaidInfoModel.sendStartFight(this.arena.fights.challenge, dbid);
  }

  private showWait(): void {
    const end = modelOf(this.arena).getChllengeRefreshTime();
    const waits = end > GameServer.serverTime;
    Util.setIncludeInLayoutVisible(this.waitLab, waits);
    if (!waits) return;
    // Passes itself as the callback, so that the time is compared again and the label disappears
    // once the end is reached.
    this.waitLab.SetCallbackFunc(this.showWait, this);
    this.waitLab.SetEndTime(end);
  }

  private changeOpponents(): void {
    const model = modelOf(this.arena);
    const cost = this.base?.arenaRefreshCost;
    // The waiting time comes first, so an early click gets the hint without any look at the price.
    // If no price is configured, the request is sent without an item check.
    if (model.getChllengeRefreshTime() > GameServer.serverTime) tip(TOO_EARLY);
    else if (!cost || GameModules.ItemModel.checkItemEnough(cost.id, cost.count)) model.requestRefreshChllengeList();
  }
}

export class CrossArenaChallengeView extends ArenaChallengeView {
  static override ARENA = crossArena;
}

export interface ArenaChallengeItem extends ArenaChallengeItemSkin {}
/** Cell of an opponent. */
export class ArenaChallengeItem extends ItemRenderer<OpponentRow> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Reads data at the time of the click and not when the cell is created, so a cell that was
    // given another row challenges the opponent it shows now.
    this.challengeBtn.addClickEvent(() => this.data.challenge());
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { player, score, icon } = this.data;
    this.player.data = player;
    this.scoreIcon.source = ResDataPath.GetImgByID(icon);
    this.scoreLab.text = String(score);
    this.showRest();
  }

  private showRest(): void {
    const { restsUntil } = this.data;
    const rests = restsUntil > GameServer.serverTimeMilli;
    // The countdown and the button exclude each other. When showRest runs again after the
    // countdown, the button returns without a new row.
    this.restGroup.visible = rests;
    this.challengeBtn.visible = !rests;
    if (!rests) return;
    this.restLab.SetCallbackFunc(this.showRest, this);
    // Takes milliseconds, unlike SetEndTime in the window above, which gets seconds.
    this.restLab.SetEndMilliTime(restsUntil);
  }
}
