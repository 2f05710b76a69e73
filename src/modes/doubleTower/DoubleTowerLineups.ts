import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { type ReplyOf, RequestId } from '../../net/protocol/messages';
import { type FormationBonus, formationBonuses, heroValue, levelWith } from './heroes';
import { exchanged, formationBuffs, isLineup, lineupHp, PLACES, rivalIn, swapped } from './lineup/rules';
import type { FormationSkills, LineupHero } from './messages';

const tables = () => GameModules.Config;
const NOBODY = -1;

/** The player's heroes in the double tower and their line-ups. */
export abstract class DoubleTowerLineups extends BaseSystem {
  protected _battleHeroTeamList: Record<number, number[]> = {};
  protected _battleTeamId = 1;
  protected _defence = 1;
  playerFormationAddAttrs: FormationBonus[] = [];
  enemyFormationAddAttrs: FormationBonus[] = [];
  private _heroRedList: Record<number, true> = {};
  /** Heroes that the player has already owned at login. Newer ones get a mark. */
  private known: Set<number> | undefined;
  private lastChange = 0;
  private lastDefence = 0;

  constructor() {
    super();
    const { VALHALLA_FORMATION_INFO_UPDATE, VALHALLA_FORMATION_NODE_UPDATE, VALHALLA_FORMATION_ELEMENT_UPDATE } =
      MessageDef;
    for (const event of [
      VALHALLA_FORMATION_INFO_UPDATE,
      VALHALLA_FORMATION_NODE_UPDATE,
      VALHALLA_FORMATION_ELEMENT_UPDATE,
    ])
      MessageCenter.ins().addListener(event, this.onValhallaFormationInfoUpdate, this);
    for (const event of [MessageDef.VALHALLA_INFO_UPDATE, MessageDef.VALHALLA_HANDBOOK_UPDATE])
      MessageCenter.ins().addListener(event, this.markNewHeroes, this);
  }

  // ---- strength

  /** Level of each active skill of the player's formation boards. */
  get formationSkill(): FormationSkills {
    return GameModules.ValhallaFormationModel?.getActiveSkillGroupList() ?? {};
  }

  protected onValhallaFormationInfoUpdate(): void {
    this.playerFormationAddAttrs = this.CalcFormationAddAttr(this.formationSkill);
  }

  getSkillsByFormation(skills?: FormationSkills): number[] {
    return formationBuffs(tables(), skills);
  }

  CalcFormationAddAttr(skills?: FormationSkills): FormationBonus[] {
    return formationBonuses(tables(), this.getSkillsByFormation(skills));
  }

  /** The highest level among the player's cards of a hero, with the bonus of the boards; −1 if he does not own the hero. */
  GetHeroLevel(id: number): number {
    const level = this.plainLevel(id);
    return level < 0 ? level : levelWith(tables(), id, level, this.playerFormationAddAttrs);
  }

  private plainLevel(id: number): number {
    const info = GameModules.ValhallaModel?.getBaseInfo();
    const levels = info?.valhalla.filter((hero) => hero.id === id).map(({ level }) => level) ?? [];
    return Math.max(NOBODY, info?.unlockedIds.includes(id) ? 0 : NOBODY, ...levels);
  }

  /** The player's own value at star 1. */
  static calHeroAddAttr(attribute: number, hero: number): number {
    const { DoubleTowerModel: model } = GameModules;
    return heroValue(tables(), attribute, hero, model.GetHeroLevel(hero), 1, model.playerFormationAddAttrs);
  }

  /** The value for a level and star. Without skills of a formation, side 1 has the player's and side 2 the opponent's. */
  static calHeroAddAttrByLv(
    attribute: number,
    hero: number,
    level: number,
    star = 1,
    camp = 1,
    formation?: FormationSkills,
  ): number {
    const { DoubleTowerModel: model } = GameModules;
    const own = [[], model.playerFormationAddAttrs, model.enemyFormationAddAttrs][camp] ?? [];
    const bonuses = formation ? model.CalcFormationAddAttr(formation) : own;
    return heroValue(tables(), attribute, hero, level, star, bonuses);
  }

  // ---- heroes

  GetHaveHeroIds(): number[] {
    const info = GameModules.ValhallaModel?.getBaseInfo();
    return [...new Set([...(info?.unlockedIds ?? []), ...(info?.valhalla.map(({ id }) => id) ?? [])])];
  }

  GetLockHeroIds(): number[] {
    const own = new Set(this.GetHaveHeroIds());
    return records(tables().DoubleTowerHeroConfig).flatMap(({ id }) => (own.has(id) ? [] : id));
  }

  private markNewHeroes(): void {
    const own = this.GetHaveHeroIds();
    // At login, all heroes count as known.
    if (!this.known && !own.length) return;
    const news = this.known ? own.filter((id) => !this.known!.has(id) && tables().DoubleTowerHeroConfig?.[id]) : [];
    this.known = new Set(own);
    for (const id of news) this._heroRedList[id] = true;
    if (news.length) dispatch(MessageDef.DOUBLETOWER_NEW_HERO_RED_UPDATE);
  }

  isHeroRedTipById(id: number): boolean {
    return !!this._heroRedList[id];
  }

  checkGetNewHeroRed(): boolean {
    return Object.keys(this._heroRedList).length > 0;
  }

  resetHeroRedTipById(id: number): void {
    if (!this._heroRedList[id]) return;
    delete this._heroRedList[id];
    dispatch(MessageDef.DOUBLETOWER_NEW_HERO_RED_UPDATE);
  }

  // ---- line-ups

  GetBattleTeamId(): number {
    return this._battleTeamId;
  }

  GetTeamHerosByTeamId(id: number): number[] {
    return this._battleHeroTeamList[id] ?? [];
  }

  GetBattleTeamHeros(): number[] {
    return this.GetTeamHerosByTeamId(this._battleTeamId);
  }

  CheckHeroInBattleById(id: number): boolean {
    return this.GetBattleTeamHeros().includes(id);
  }

  /** A line-up with the levels that other players see. */
  protected withLevels(heroes: readonly number[]): LineupHero[] {
    return heroes.map((id) => ({ id, level: Math.floor(this.GetHeroLevel(id)) }));
  }

  /** The opponent's line-up, and the skills of his boards. */
  protected abstract readonly rival: { outbound?: readonly LineupHero[]; formationSkill?: FormationSkills };

  /** HP that the line-up of a side adds to its chariot. */
  GetAllHerosAddAttr(camp = 1): number {
    if (camp === 2) return lineupHp(tables(), this.rival.outbound ?? [], this.rival.formationSkill);
    const heroes = this.GetBattleTeamHeros().map((id) => ({ id, level: this.plainLevel(id) }));
    return lineupHp(tables(), heroes, this.formationSkill);
  }

  protected abstract sendInfoRequest(): void;

  private keepLineup(index: number, heroes: number[]): void {
    this._battleHeroTeamList = { ...this._battleHeroTeamList, [index]: heroes };
    dispatch(MessageDef.DOUBLETOWER_EXCHANGEBATTLEHEROID);
  }

  /**
   * Saves a complete line-up. It applies immediately, so that further changes build on it. After a refusal, the server sends the valid one.
   */
  sendDoubleTowerOutbound(index: number, heroes: number[]): void {
    this.keepLineup(index, heroes);
    const change = ++this.lastChange;
    const kept = (reply: ReplyOf<typeof RequestId.doubleTowerLineup>): void => {
      if (change === this.lastChange) this._battleHeroTeamList[reply.index] = reply.heroes;
    };
    this.ask(RequestId.doubleTowerLineup, { index, heroes }, {}, kept, () => this.sendInfoRequest());
  }

  /** Whether an owned hero can take a position in the selected line-up. */
  IsCanExchange(id: number, position: number, showTip = false): boolean {
    const heroes = this.GetBattleTeamHeros();
    const others = heroes.filter((_, place) => place !== position);
    const isFull = position >= PLACES;
    const isRival = rivalIn(tables(), others, id) !== undefined;
    if (showTip && (isFull || isRival)) tip(isRival ? () => say('阵容里已经有这位英灵了') : () => say('阵容已经满员'));
    return this.GetHaveHeroIds().includes(id) && !isFull && !isRival;
  }

  ExchangeBattleHero(incoming: number, outgoing?: number): void {
    const heroes = exchanged(this.GetBattleTeamHeros(), incoming, outgoing);
    if (isLineup(tables(), heroes)) this.sendDoubleTowerOutbound(this._battleTeamId, heroes);
    else tip(() => say('阵容里已经有这位英灵了'));
  }

  /** Swaps two heroes of the selected line-up. */
  ChangeBattleHeroPos(one: number, other: number): void {
    if (one === other) return;
    this.sendDoubleTowerOutbound(this._battleTeamId, swapped(this.GetBattleTeamHeros(), one, other));
  }

  ChangeBattleTeamId(index: number): void {
    if (index === this._battleTeamId) return;
    this._battleTeamId = index;
    dispatch(MessageDef.DOUBLETOWER_EXCHANGEBATTLEHEROID);
    this.ask(RequestId.doubleTowerChoose, { index }, {}, undefined, () => this.sendInfoRequest());
  }

  copyBattleHero(index: number, heroes: number[], done?: () => void): void {
    this.askOnce(RequestId.doubleTowerCopy, { index, heroes }, {}, (reply) => {
      this.keepLineup(reply.index, reply.heroes);
      done?.();
    });
  }

  getDefence(): number {
    return this._defence;
  }

  sendSetDefenceRequest(index: number): void {
    const change = ++this.lastDefence;
    const show = (): void => {
      // The window already shows a later choice.
      if (change === this.lastDefence) dispatch(MessageDef.DOUBLETOWER_EXCHANGEBATTLEHEROID);
    };
    const defended = ({ defence }: ReplyOf<typeof RequestId.doubleTowerDefence>): void => {
      this._defence = defence;
      show();
    };
    this.ask(RequestId.doubleTowerDefence, { index }, {}, defended, show);
  }
}
