/*
 * Builds one ticket data object for each fight mode and keeps it in a map under the mode's type
 * number, where the ticket buttons look it up. `init` has to run before that, since `get` returns
 * undefined for a type that was not added. A definition names the class to build, so that each
 * mode brings its own unlock rule.
 */
import { BaseClass } from '../../../core/modules/BaseClass';
import { GameModules } from '../../../core/modules/GameModules';
import {
  type MultipleTicketData,
  type MultipleTicketDefinition,
  MultipleTicketDoubleTowerChallengeData,
  MultipleTicketTeamFightChallengeData,
  TicketCostType,
} from './MultipleTicketData';

type Definition = MultipleTicketDefinition & { cls: new (definition: MultipleTicketDefinition) => MultipleTicketData };

/** Modes with fight multipliers. */
export enum MultipleTicketType {
  DoubleTower = 0,
  TeamFight = 1,
}

/** Manages the fight multipliers of all modes. */
export class MultipleTicketDataMgr extends BaseClass {
  isInit = false;
  private _datas = new Map<number, MultipleTicketData>();

  /** Runs once, after login. */
  init(): boolean {
    if (this.isInit) return false;
    this.isInit = true;
    this.add({
      type: MultipleTicketType.DoubleTower,
      costTickets: [{ id: 83, count: 1 }],
      multipeMax: GameModules.Config.DoubleTowerBaseConfig?.multipleNum ?? 1,
      costType: TicketCostType.All,
      cls: MultipleTicketDoubleTowerChallengeData,
    });
    // The maximum of 1 is only a start: `updateMultipe` takes the real one from the rank and then
    // reads the stored choice again.
    this.add({
      type: MultipleTicketType.TeamFight,
      costTickets: [{ id: 172, count: 1 }],
      multipeMax: 1,
      costType: TicketCostType.All,
      cls: MultipleTicketTeamFightChallengeData,
    });
    return true;
  }

  add(definition: Definition): void {
    // The constructor already reads the stored choice and dispatches a change event, before the
    // map holds the object. Adding a type again replaces its object.
    this._datas.set(definition.type, new definition.cls(definition));
  }

  get(type: number): MultipleTicketData | undefined {
    return this._datas.get(type);
  }

  have(type: number): boolean {
    return this._datas.has(type);
  }
}
