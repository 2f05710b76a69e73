/*
 * Keeps the current champion of the arena and carries out the player's challenges. Status updates
 * replace state and champion and close the window once the arena is no longer open, while
 * updateArenaData puts in a new champion between them. sendFight requests a fight, and show passes
 * the returned record to RaidModel and opens the settlement afterwards. Closing the settlement
 * sends TEMPLE_ARENA_OWNER_CHANGE_UPDATE.
 */
import { GameMap } from '../../../battle/map/GameMap';
import type { FightRecord } from '../../../battle/record/types';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import type { ShowInfo } from '../../../role/looks/showInfo';
import { closeWindow } from '../../../ui/entries/questions';
import { isPlayer } from '../../../ui/people/look';
import { openWindow } from '../../../ui/windows';
import { type ArenaInfo, type PartStatus, TemplePart } from '../messages';
import { TempleBaseDataPart } from './TempleBaseDataPart';

interface ArenaFight {
  arenaPlayerId?: string;
  fightResult: FightRecord;
}

/** The arena on the square. A player who defeats the champion replaces him. */
export class TempleArenaPartData extends TempleBaseDataPart {
  declare extra: ArenaInfo | undefined;

  override updateStatus(status: PartStatus): void {
    super.updateStatus(status);
    if (!this.isOpen()) closeWindow('TempleArenaPanel');
    dispatch(MessageDef.TEMPLE_ARENA_STATUS_UPDATE);
  }

  getArenaShowInfo(): ShowInfo | undefined {
    const { showInfo, playerId } = this.extra ?? {};
    // A champion with an id but no showInfo is a robot, whose appearance is created from the
    // numeric id. Without an id there is no champion, and the result is undefined.
    if (showInfo || !playerId) return showInfo;
    return GameModules.FashionModel.CreateTempleRobotShowInfo(Number.parseInt(playerId, 10)) ?? undefined;
  }

  checkIsOpenArena(): boolean {
    // Wider than isOpen, which accepts only state 1: a state of 2 counts here too.
    return this.state > 0;
  }

  getArenaNextFightTime(): number {
    // Server time in ms, since checkArenaIsInCd compares it with serverTimeMilli. The fallback 0
    // lies in the past and so means no rest.
    return this.extra?.nextFightTime ?? 0;
  }

  /** Whether the champion is resting after a fight. */
  checkArenaIsInCd(): boolean {
    return this.getArenaNextFightTime() > GameModules.GameServer.serverTimeMilli;
  }

  checkArenaIsRobot(): boolean {
    return !this.extra?.showInfo;
  }

  /** After the player's own victory the square is updated when the fight's animation has ended. */
  updateArenaData(champion: ArenaInfo): void {
    const { actorID } = GameModules.ActorModel;
    // Must be read before `extra` is replaced, or the loss of the title could not be noticed.
    const wasMine = this.extra?.playerId === actorID;
    this.extra = champion;
    // The new champion is already stored, but no message goes out yet; the closing settlement
    // sends one.
    if (champion.playerId === actorID) return;
    // getArenaShowInfo reads the new `extra` here, so the tip names the player who took the title.
    if (wasMine) tip(say('{0}夺走了你的擂主之位', this.getArenaShowInfo()?.name ?? ''));
    dispatch(MessageDef.TEMPLE_ARENA_LEIZHU_UPDATE);
  }

  sendFight(champion: string): void {
    GameModules.TempleModel.eventOperate(this.type, 0, 0, 0, champion, ({ extra }) => this.show(extra as ArenaFight));
  }

  private show({ arenaPlayerId, fightResult }: ArenaFight): void {
    const champion = fightResult.entitys[1];
    // The second entity of the record is the champion. Only a robot without an appearance is given
    // one; players and entities that already have showInfo stay as they are.
    if (arenaPlayerId && !isPlayer(arenaPlayerId) && champion && !champion.showInfo) {
      const showInfo = GameModules.FashionModel.CreateTempleLeiZhuRobotShowInfo(champion.id);
      if (showInfo) Object.assign(champion, { showInfo, id: showInfo.kungfuId });
    }
    const isWon = fightResult.win > 0;
    const closeCallBack = (): void => {
      dispatch(MessageDef.TEMPLE_ARENA_OWNER_CHANGE_UPDATE);
      if (isWon) tip(say('你是新擂主！每日首次登擂的奖励会由邮件寄出'));
    };
    GameModules.RaidModel.showCountedFight(fightResult, () => {
      GameMap.onExitBattle();
      openWindow('BattleSettlementView', isWon, [], { closeCallBack, isFriendly: true });
    });
  }
}

TempleBaseDataPart.Type(TemplePart.Arena)(TempleArenaPartData);
