import type { BattleAction } from '../fight/BattleAction';
import { ActionDic, type BattleEventAction } from '../fight/events';
import type { EventRecord, FightRecord } from './types';

const listOf = <T>(value: readonly T[] | undefined): readonly T[] => (Array.isArray(value) ? value : []);

/** Makes the turns of a fight from its record. */
export const BattleTurnDataParse = {
  /** The whole of the newest record, for whoever looks for a fault. */
  BattleDataRecord: '',

  Parse(record: FightRecord): BattleEventAction[] {
    BattleTurnDataParse.BattleDataRecord = JSON.stringify(record);
    const turns = listOf(record.events).flatMap((event) => BattleTurnDataParse.ParseData(event) ?? []);
    const last = turns.at(-1)?.actions.at(-1)?.at(-1);
    if (last) last.isLastRound = true;
    return turns;
  },

  ParseData(event: EventRecord, parent?: BattleAction): BattleEventAction | undefined {
    const Type = event && ActionDic[event.typ];
    if (!Type) {
      console.warn('not ParseData type => ', event?.typ);
      return undefined;
    }
    const action = new Type(event);
    action.parent = parent;
    action.actions = listOf(event.es).map((group) =>
      listOf(group).flatMap((child) => BattleTurnDataParse.ParseData(child, action) ?? []),
    );
    return action;
  },
};
