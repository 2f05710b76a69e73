import type { Gem, GemInfo } from './rules';

/** What was used up, and what came of it. */
interface Changed {
  uids: number[];
  gems: Gem[];
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** Puts a gem there, or takes it off. 1: the place does not fit. */
    gemSet(fields: { id: number; uid: number; row: number; col: number; set: boolean }): { result: number };
    /** Three of a level become one of the next. */
    gemCompose(fields: { uids: number[] }): Changed;
    /** The same with all that lie in the bag. */
    gemAutoCompose(fields: { level: number }): { costs: number[]; gems: Gem[] };
    /** The new gems come by `gem` before the answer. */
    gemExchange(fields: { uids: number[]; type: number }): Changed & { exchangeTimes: number };
    gemField(fields: object): { fieldCount: number };
    /** Makes so many by their recipe, or takes them apart again, the one with the `uid` first. */
    gemRecipe(fields: { id: number; count: number; compose: boolean; uid?: number }): Changed;
  }
  interface Pushes {
    gems: GemInfo;
    gem: Gem;
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    Gem_Info_Update: [];
    Gem_Add_Gem_Update: [];
    Gem_Set_Update: [];
    Gem_Field_Update: [];
    Gem_Compose_Update: [];
    Gem_Exchange_Gem_Update: [];
  }
}
