/*
 * Fills the square with wandering characters and gives some of them a question or a gift for a
 * while. The npcType of a team holds this role and is the state the methods share: new roles go to
 * walkers, and becomeWalker gives a character back once the question or gift is finished. begin
 * therefore creates the characters first. After that, messages about tasks drive the questions,
 * while gifts follow a timer that is started anew after each round. end removes listeners and
 * timers.
 */
import { EntityType } from '../../../battle/entity/BattleEntityData';
import { Npc_Config } from '../../../battle/entity/entityKinds';
import { GetEntityData } from '../../../battle/entity/figures';
import type { MapEntity } from '../../../battle/entity/MapEntity';
import { NpcType, TempleNpcMoveTeam } from '../../../battle/map/teams/TempleNpcMoveTeam';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils } from '../../../core/random/MathUtils';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { openWindow } from '../../../ui/windows';
import { TemplePart } from '../messages';
import { partOf } from '../parts/lookup';
import { TempleTaskPartData } from '../parts/TempleTaskPartData';
import type { TempleMapRaid } from './TempleMapRaid';

const BESIDE = 100;
/** Time in ms until another character offers a gift. */
const GIFT_PAUSE = 30_000;
const PACE = 0.25;
const { limitInteger, randomArray } = MathUtils;

interface LinePoint {
  point: { x: number; y: number };
  isBirth?: number;
}

/** Characters on the square, some of them with a question or a gift for the player. */
export class SquarePeople {
  /** Handle of the last created character. They count down. */
  private npcUid = -999;
  /** Starting points that are already in use. */
  private readonly taken = new Set<LinePoint>();

  constructor(private readonly scene: TempleMapRaid) {}

  begin(): void {
    const bus = MessageCenter.ins();
    bus.addListener(MessageDef.TEMPLE_TASK_UPRATE, this.allocationQaEventNpc, this);
    bus.addListener(MessageDef.TEMPLE_QA_NPC_END, this.datiNpcEnd, this);
    bus.addListener(MessageDef.TEMPLE_REWARD_NPC_UPDATE, this.rewardNpcFinish, this);
    this.InitNPC();
    this.refreshRewardNpc();
  }

  end(): void {
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
  }

  /**
   * Returns a fresh list, so callers may change roles while they go through it.
   */
  private teams(type: NpcType): [handle: string, team: TempleNpcMoveTeam][] {
    const all = [...this.scene.cTeam].filter(
      (entry): entry is [string, TempleNpcMoveTeam] => entry[1] instanceof TempleNpcMoveTeam,
    );
    return all.filter(([, { npcType }]) => npcType === type);
  }

  /** Each path gets one character before any gets a second one. */
  private InitNPC(): void {
    const lines = records(GameModules.Config.TempleManConfig).map((line) => records(line));
    const { visibleNPCNum = 0 } = GameModules.Config.TempleBaseConfig ?? {};
    let pool: typeof lines = [];
    this.taken.clear();
    for (let i = 0; i < visibleNPCNum && lines.length; i++) {
      // With 3 paths and 5 characters, the first three take one path each, then the pool is
      // refilled and the last two take two different paths.
      if (!pool.length) pool = [...lines];
      const [line] = pool.splice(limitInteger(0, pool.length - 1), 1);
      this.createOneNpx(line);
    }
    this.allocationQaEventNpc();
  }

  /** Characters of the same path start at different points, so that they do not overlap. */
  private createOneNpx(line: LinePoint[]): void {
    const births = line.filter(({ isBirth }) => isBirth);
    // Prefers a free starting point, then takes an occupied one, and for a path without starting
    // points its first point.
    const start = randomArray(births.filter((place) => !this.taken.has(place))) ?? randomArray(births) ?? line[0];
    this.taken.add(start);
    const look = randomArray(Object.keys(Npc_Config));
    if (!start || !look) return;
    // The number is raised before use, so the first handle is '-998'. Handles have to be numeric
    // text, because windows and messages pass the character on as a number.
    const handler = String(++this.npcUid);
    const data = GetEntityData({ handler, type: EntityType.TempleNpc, id: Number(look) });
    const team = this.scene.AddTeam(handler, [{ ...data, ...start.point, mSpeedBuff: PACE }], TempleNpcMoveTeam);
    team.SetLineData(line, line.indexOf(start), limitInteger(0, 100) >= 50);
  }

  // ---- questions

  /** Moves the player to a character with a question. */
  seekQuestion(): void {
    const [asking] = this.teams(NpcType.Quiz);
    if (asking) this.ask(...asking);
    else tip(() => say('今天的灯谜都答完了'));
  }

  private ask(handle: string, team: TempleNpcMoveTeam): void {
    // The role is tested on arrival, because the question may have ended during the walk.
    const open = () => team.npcType === NpcType.Quiz && openWindow('TempleQaGameWin', team.qaGameId, Number(handle));
    this.scene.approach(handle, BESIDE, open);
  }

  /** Assigns each open question to a person without one. */
  private allocationQaEventNpc(): void {
    const open = TempleTaskPartData.getQaGameIds();
    // Remove questions of the previous day, and those answered on another device.
    for (const [handle, { qaGameId }] of this.teams(NpcType.Quiz))
      if (!open.includes(qaGameId)) this.datiNpcEnd(Number(handle));
    // Collected after the loop above, so questions that were just withdrawn do not count. With 3
    // and 7 open and characters asking 3 and 5, question 5 is withdrawn, 3 is kept and 7 is given
    // to a walker.
    const asked = new Set(this.teams(NpcType.Quiz).map(([, { qaGameId }]) => qaGameId));
    for (const question of open) {
      if (asked.has(question)) continue;
      const chosen = randomArray(this.teams(NpcType.Walker));
      // Questions without a free walker wait for the next task message.
      if (!chosen) return;
      const [handle, team] = chosen;
      // The role must be set before offer, whose callback shows no bubble for a walker.
      Object.assign(team, { npcType: NpcType.Quiz, qaGameId: question });
      this.offer(
        handle,
        team,
        () => this.ask(handle, team),
        (entity, act) => entity.mPart.addQaPart(act),
      );
    }
  }

  /** Makes a character and his speech bubble touchable. */
  private offer(
    handle: string,
    team: TempleNpcMoveTeam,
    act: () => void,
    show: (entity: MapEntity, act: () => void) => void,
  ): void {
    const entity = this.scene.GetEntity(handle);
    if (!entity) return;
    // Touching is enabled right away, while the bubble waits until the figure is loaded. By then
    // the role may have been withdrawn, hence the test of npcType.
    entity.SetClick(true, act);
    entity.setLoadEndFun(() => team.npcType !== NpcType.Walker && show(entity, act));
  }

  /**
   * Takes the role away and returns the figure, so that the caller can hide the bubble that
   * belongs to that role. A missing team or figure is tolerated.
   */
  private becomeWalker(npc: number): MapEntity | undefined {
    const handle = String(npc);
    const team = this.scene.GetMoveTeamByHandle(handle);
    if (team instanceof TempleNpcMoveTeam) team.npcType = NpcType.Walker;
    const entity = this.scene.GetEntity(handle);
    entity?.SetClick(false);
    return entity;
  }

  private datiNpcEnd(npc: number): void {
    this.becomeWalker(npc)?.mPart.hideQaPart();
  }

  // ---- gifts

  /** Moves the player to a character with a gift. */
  seekGift(): void {
    const [giver] = this.teams(NpcType.Reward);
    if (giver) this.takeGift(...giver);
    else tip(() => (this.hasAllGifts ? say('今日的小礼已经收完了') : say('现在没有游人送礼，等一会儿再来吧')));
  }

  private takeGift(handle: string, team: TempleNpcMoveTeam): void {
    const take = () => {
      if (team.npcType === NpcType.Reward) partOf<TempleTaskPartData>(TemplePart.Tasks)?.sendNpcReward(Number(handle));
    };
    void this.scene.approach(handle, BESIDE, take);
  }

  private get hasAllGifts(): boolean {
    // Without the configuration the limit is 0, so 0 >= 0 holds and nobody offers a gift.
    return TempleTaskPartData.randomRewardCount() >= (GameModules.Config.TempleBaseConfig?.npcRewardsTime ?? 0);
  }

  private refreshRewardNpc(): void {
    // Runs once, so it has to be started again each time: by allocationRewardEventNpc when it
    // finds nobody or the limit is reached, and by rewardNpcFinish after a gift.
    TimerManager.ins().doTimer(GIFT_PAUSE, 1, this.allocationRewardEventNpc, this);
  }

  private allocationRewardEventNpc(): void {
    // There is at most one giver at a time. His rewardNpcFinish starts the next pause, so none is
    // started here.
    if (this.teams(NpcType.Reward).length) return;
    const chosen = randomArray(this.teams(NpcType.Walker));
    // There are new gifts after midnight.
    if (!chosen || this.hasAllGifts) {
      this.refreshRewardNpc();
      return;
    }
    const [handle, team] = chosen;
    team.npcType = NpcType.Reward;
    const go = () => this.takeGift(handle, team);
    this.offer(handle, team, go, (entity, act) => entity.mPart.addRewardPart(act));
  }

  private rewardNpcFinish(npc: number): void {
    this.becomeWalker(npc)?.mPart.hideRewardPart();
    this.refreshRewardNpc();
  }
}
