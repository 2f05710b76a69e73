import { ActionDic, type BattleEventAction } from '../fight/actions';
import type { EventRecord, FightRecord } from './types';

/** Makes the turns of a fight from its record. */
export const BattleTurnDataParse = {
  /** The latest record as text, for debugging. */
  BattleDataRecord: '',

  Parse(record: FightRecord): BattleEventAction[] {
    BattleTurnDataParse.BattleDataRecord = JSON.stringify(record);
    const turns = record.events.flatMap((event) => BattleTurnDataParse.ParseData(event) ?? []);
    const last = turns.at(-1)?.actions.at(-1)?.at(-1);
    if (last) last.isLastRound = true;
    return turns;
  },

  /** Returns the groups of an event's sub-events. Unknown entries are left out. */
  ParseDatas: (es: EventRecord['es'], parent: BattleEventAction): BattleEventAction[][] =>
    (es ?? []).map((group) => group.flatMap((event) => BattleTurnDataParse.ParseData(event, parent) ?? [])),

  ParseData(event: EventRecord, parent?: BattleEventAction): BattleEventAction | undefined {
    const Type = ActionDic[event.typ];
    if (!Type) {
      console.warn('not ParseData type => ', event.typ);
      return undefined;
    }
    const action = new Type(event);
    action.parent = parent;
    action.actions = BattleTurnDataParse.ParseDatas(event.es, action);
    return action;
  },
};
