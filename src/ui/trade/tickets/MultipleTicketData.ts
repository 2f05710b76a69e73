import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { Util } from '../../../core/util/Util';
import { LocalStorageUtil } from '../../../launcher/app/LocalStorageUtil';
import type { Stack } from '../../rows';

/** How tickets are charged for a fight with a multiplier. */
export enum TicketCostType {
  /** Charges every ticket type, times the multiplier. */
  All = 0,
  /** Uses up the ticket types one after another. */
  Spread = 1,
}

export interface MultipleTicketDefinition {
  type: number;
  /** Price of a single fight. */
  costTickets: Stack[];
  multipeMax: number;
  costType: TicketCostType;
}

/** The player's chosen fight multiplier for a mode, stored on this device. */
export class MultipleTicketData {
  protected _multiple = 1;
  protected readonly _multipeMin = 1;
  protected _multipeMax: number;
  private readonly _type: number;
  private readonly _costType: TicketCostType;
  private _costTickets: Stack[];

  constructor({ type, costTickets, multipeMax, costType }: MultipleTicketDefinition) {
    this._type = type;
    this._costTickets = costTickets;
    this._multipeMax = multipeMax;
    this._costType = costType;
    this.readFromLocal();
  }

  get multiple(): number {
    return this._multiple;
  }

  get multipeMin(): number {
    return this._multipeMin;
  }

  get multipeMax(): number {
    return this._multipeMax;
  }

  get type(): number {
    return this._type;
  }

  get costTickets(): Stack[] {
    return this._costTickets;
  }

  get costType(): TicketCostType {
    return this._costType;
  }

  isSystemOpen(): boolean {
    return true;
  }

  // ---- the choice

  /** Selects the next multiplier; after the maximum, starts again with 1. */
  switch(): void {
    this.setMultipleTo(this._multiple + 1);
  }

  setMultipleTo(multiple: number): void {
    this.setMultiple(multiple > this._multipeMax ? this._multipeMin : multiple);
    this.saveToLocal();
  }

  /** Sets the multiplier without storing it. */
  setMultiple(multiple: number): void {
    this._multiple = multiple;
    dispatch(`${MessageDef.MULTIPLE_TICKET_MULTIPLE_CHANGE}${this._type}`);
  }

  getLocalStorageKey(): string {
    return `${Util.getUserSerialInfo()}MultipleChallenge_${this._type}`;
  }

  readFromLocal(): void {
    const stored = Number(LocalStorageUtil.getItem(this.getLocalStorageKey()));
    const known = stored >= this._multipeMin && stored <= this._multipeMax;
    this.setMultiple(known ? stored : this._multipeMin);
  }

  saveToLocal(): void {
    LocalStorageUtil.setItem(this.getLocalStorageKey(), String(this._multiple));
  }

  // ---- the price

  setCostTickets(tickets: Stack[]): void {
    this._costTickets = tickets;
    dispatch(`${MessageDef.MULTIPLE_TICKET_TICKET_ITEMS_CHANGE}${this._type}`);
  }

  /** Price of a fight with the chosen multiplier. */
  getMultipleCostTickets(): Stack[] {
    if (this._costType === TicketCostType.Spread) return this.spread();
    return this._costTickets.map(({ id, count }) => ({ id, count: count * this._multiple }));
  }

  private spread(): Stack[] {
    const costs: Stack[] = [];
    const charge = (id: number, count: number) => {
      const row = costs.find((cost) => cost.id === id);
      if (row) row.count += count;
      else costs.push({ id, count });
    };
    let left = this._multiple;
    for (const { id, count } of this._costTickets) {
      const covers = Math.min(left, Math.floor((GameModules.ItemModel?.GetItemCount(id) ?? 0) / count));
      if (covers) charge(id, covers * count);
      left -= covers;
    }
    // Charge the uncovered rest to the first ticket type, so that the player sees what is missing.
    const last = this._costTickets.at(-1);
    if (left > 0 && last) charge(this._costTickets[0].id, left * last.count);
    return costs;
  }

  haveEnoughTickets(report = true): boolean {
    return !!GameModules.ItemModel?.checkItemsEnough(this.getMultipleCostTickets(), report);
  }
}

/** For challenges: costs one additional ticket per extra multiple. */
export class MultipleTicketChallengeData extends MultipleTicketData {
  static getMultipleTicketId = (): number => 163;

  override setMultiple(multiple: number): void {
    super.setMultiple(this.isSystemOpen() ? multiple : 1);
  }

  override getMultipleCostTickets(): Stack[] {
    const costs = super.getMultipleCostTickets();
    if (this._multiple > 1)
      costs.push({ id: MultipleTicketChallengeData.getMultipleTicketId(), count: this._multiple - 1 });
    return costs;
  }
}

export class MultipleTicketDoubleTowerChallengeData extends MultipleTicketChallengeData {
  override isSystemOpen(): boolean {
    return GameModules.UnlockSystem.checkConditions(GameModules.Config.DoubleTowerBaseConfig?.multipleConditions);
  }
}

const TEAM_FIGHT_MULTIPLE = 325;

/** The player's team fight rank determines the maximum multiplier. */
export class MultipleTicketTeamFightChallengeData extends MultipleTicketChallengeData {
  override isSystemOpen(): boolean {
    return GameModules.UnlockSystem.isSystemUnlock(TEAM_FIGHT_MULTIPLE);
  }

  updateMultipe(): void {
    const rank = GameModules.Config.TeamFightScoreConfig?.[GameModules.TeamFightModel?.info?.dan ?? 0];
    const before = this._multipeMax;
    if (rank) this._multipeMax = rank.multipleNum;
    // The stored choice could not be used while the rank was unknown or too low.
    if (this._multipeMax > before) this.readFromLocal();
    this._multiple = Math.min(this._multiple, this._multipeMax);
  }
}
