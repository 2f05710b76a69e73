import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { tip } from '../../core/text/words';
import { AppInfo } from '../../launcher/app/AppInfo';
import { type ReplyOf, RequestId } from '../../net/protocol/messages';
import type { Equip } from '../../role/equip/EquipModel';
import { OpenBoxAutoSettingModel as automation } from './automation/OpenBoxAutoSettingModel';
import { BoxLoop } from './BoxLoop';
import { BoxPieces } from './BoxPieces';
import { letCountsGo } from './flights';
import type { OpenInfo } from './messages';
import { LoopState } from './states';

const MISSING = 30032712; // {0}不足
/** Number of openings for which the keys must last, so that the counter can be delayed by the animation. */
const FEW_OPENINGS = 5;

/** The treasure box and its loop, the heart of the game. */
export class BoxLayerModel extends BoxPieces {
  readonly loop = new BoxLoop(this);
  private openInfo: OpenInfo | undefined;
  /** Summoned, undefeated bosses with their loot. The first one is next. */
  bosses: readonly OpenInfo[] = [];
  isOpenSpeedUp = false;
  /** Opens boxes without walking to the monster. */
  isFastMode = false;
  /** Whether each box is opened immediately after the previous one. */
  isSeriesMode = false;
  isSeriesOpen = false;
  isSeriesMove = false;
  /** Whether automatic opening shows equipment before it is sold. */
  isAutoOpenShowMatrix = false;
  /** Whether the main screen opened while beginners could open fast. */
  inNewbieFastOpen = false;
  /** Idle animation of the chest: 0 calm, 1 excited. */
  isStandState = 0;

  /** Beginners open fast without a card. */
  static CanNewbieFastOpen(): boolean {
    const level = GameModules.PlayerInfoModel.playerInfo?.level ?? 0;
    return level < (GameModules.Config.ConstConfig?.newbieFastOpenLevel ?? AppInfo.params.newbieFastOpenLv);
  }

  // ---- the loop

  changeState(state: LoopState): void {
    this.loop.changeState(state);
  }

  isInState(...states: LoopState[]): boolean {
    return this.loop.isIn(...states);
  }

  override OnSocketClose(): void {
    super.OnSocketClose();
    this.loop.reset();
  }

  /** Content of the last opened box. */
  GetOpenInfo = (): OpenInfo | undefined => this.openInfo;

  /** A boss waits or is being fought. */
  get isSummonBossFight(): boolean {
    return this.bosses.length > 0;
  }

  checkCanOpenBox(): boolean {
    // If few keys are left, show the exact number immediately.
    if (GameModules.ItemModel.GetItemCount(Item.BoxKey) < FEW_OPENINGS * this.boxesAtOnce) letCountsGo();
    const { ItemModel: items } = GameModules;
    // Automatic opening just stops. Only a player who taps the chest is offered more keys.
    if (automation.isOpen && !items.GetItemCount(Item.BoxKey)) {
      tip(MISSING, ResDataPath.GetItemNameById(Item.BoxKey));
      return false;
    }
    return items.checkItemEnough(Item.BoxKey, 1, true);
  }

  // ---- opening

  sendOpenBox(index: number, speedUp = false): void {
    const count = Math.min(this.boxesAtOnce, GameModules.ItemModel.GetItemCount(Item.BoxKey));
    const { x = 0, y = 0 } = this.loop.targetEntity ?? {};
    // The second half of a double tap on a monster waits for the same reply.
    this.askOnce(
      RequestId.openBox,
      { index, speedUp, count, pos: { x, y } },
      null,
      (info) => {
        this.openInfo = info;
        this.isOpen = true;
        this.SetSelfOpenSpeedUp(speedUp);
        this.changeState(LoopState.Open);
        this.gatherForBoss(count);
      },
      // A lost connection has already reset the loop. Automatic opening continues with the next box.
      () => this.isInState(LoopState.Find) && this.loop.retryOrStop(),
    );
  }

  /** Counts opened boxes towards the next boss, until the maximum number of bosses is stored. */
  private gatherForBoss(count: number): void {
    const { mapBossMaxNum: most = 0, mapBossCallCost: cost = 1 } = GameModules.Config.ConstConfig ?? {};
    const { summonCount, summonExp } = this.boxInfo;
    if (summonCount >= most) return;
    const gathered = summonExp + count;
    const bosses = summonCount + Math.floor(gathered / cost);
    Object.assign(this.boxInfo, { summonCount: bosses, summonExp: bosses >= most ? 0 : gathered % cost });
    dispatch(MessageDef.SUMMON_MAP_BOSS_VIEW_UPDATE);
  }

  sendSummonBoss(speedUp = false, failed?: () => void): void {
    const { x = 0, y = 0 } = GameModules.RaidMgr.mMapRaid?.getMainRole() ?? {};
    const { summonCount, summonFreeCount } = this.boxInfo;
    const request = { speedUp, pos: { x, y }, checkCount: summonFreeCount + summonCount };
    const summoned = (info: ReplyOf<typeof RequestId.summonBoss>): void => {
      const { summonCount, summonFreeCount } = info;
      this.bosses = [...this.bosses, info];
      this.isOpen = true;
      Object.assign(this.boxInfo, { summonCount, summonFreeCount });
      this.SetSelfOpenSpeedUp(speedUp);
      dispatch(MessageDef.SUMMON_MAP_BOSS_VIEW_UPDATE);
      if (this.isInState(LoopState.Wait)) this.changeState(LoopState.SummonBoss);
    };
    this.ask(RequestId.summonBoss, request, null, summoned, failed);
  }

  SetSelfOpenSpeedUp(on: boolean): void {
    this.isOpenSpeedUp = on;
    GameModules.RaidMgr.mMapRaid?.getMainRole()?.SetSpeedup(on);
  }

  sendOpenBoxSpeedUp(speedUp: boolean): void {
    this.Rpc(RequestId.openBoxSpeedUp, { speedUp }, (reply) => {
      if (reply.speedUp && !this.isInState(LoopState.Find, LoopState.Open, LoopState.SummonBoss)) return;
      this.SetSelfOpenSpeedUp(reply.speedUp);
      if (reply.speedUp) this.loop.arriveNow();
    });
  }

  // ---- decisions about equipment

  /** Lets the player decide about a piece of equipment. If its slot is empty, it is equipped immediately. */
  dealSingleEquip(equip: Equip, isEmpty: boolean): void {
    this.loop.dealSingleEquip(equip, isEmpty);
  }

  /** Lets the player decide about waiting pieces, one after another. */
  openEquipReplaceView(equips: readonly Equip[]): void {
    if (!equips.length) return;
    // The loop closes its question after the answer.
    if (this.isInState(LoopState.Wait)) this.changeState(LoopState.Equip);
    else this.dealSingleEquip(equips[0], !GameModules.EquipModel.isHaveEquip(equips[0].type));
  }

  /** Called when the main screen is available. Shows the equipment left from the last time. */
  initCheckOpenList(): void {
    dispatch(MessageDef.SHOW_EQUIP_WAITING);
  }
}
