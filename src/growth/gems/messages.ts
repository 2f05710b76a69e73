import type { Gem, GemInfo } from './rules';

/** Consumed gems and the result. */
interface Changed {
  uids: number[];
  gems: Gem[];
}

declare module '../../net/protocol/messages' {
  interface Requests {
    /** Places a gem on the board or removes it. 1: the position is not possible. */
    gemSet(fields: { id: number; uid: number; row: number; col: number; set: boolean }): { result: number };
    /** Merges three gems into one of the next level. */
    gemCompose(fields: { uids: number[] }): Changed;
    /** Merges all free gems of a level. */
    gemAutoCompose(fields: { level: number }): { costs: number[]; gems: Gem[] };
    /** The new gems are sent as the push `gem` before the reply. */
    gemExchange(fields: { uids: number[]; type: number }): Changed & { exchangeTimes: number };
    gemField(fields: object): { fieldCount: number };
    /**
     * Creates gems by a recipe, or dismantles them, starting with `uid`. A server that ignores `uid` chooses any unplaced gems of this kind, maybe
     * of another shape.
     */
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
