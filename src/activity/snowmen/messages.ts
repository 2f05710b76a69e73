import type { Stack } from '../../ui/rows';

/** A snowman in the gallery. */
export interface Design {
  dbid: string;
  design: number[];
  like: number;
  name: string;
  avatar?: number;
  avatarFrame?: number;
}

declare module '../../net/protocol/messages' {
  // Changes arrive as updates of the activity.
  interface Requests {
    /** `index`: pool 0 or 1. */
    snowmanDraw(fields: { id: number; index: number }): object;
    /** Attempts a design. Returns the new and the previous number of stars. */
    snowmanMake(fields: { id: number; snowman: number; parts: number[] }): { star: number; before: number };
    /** Claims all available star rewards. */
    snowmanStars(fields: { id: number; index: number }): object;
    snowmanRecipe(fields: { id: number; snowman: number }): object;
    /** The player's own design; empty if there is none. */
    snowmanOwn(fields: { id: number }): { design: number[] };
    snowmanGallery(fields: { id: number }): { list: Design[] };
    snowmanShow(fields: { id: number; design: number[] }): object;
    snowmanLike(fields: { id: number; dbid: string }): object;
  }
  interface Pushes {
    /** The result of a draw in activity `id`: a part, or a replacement if the player has all parts. */
    snowmanDraw: { id: number; part: number; spare?: Stack };
  }
}

declare module '../../core/bus/MessageDef' {
  interface Events {
    SNOWMAN_MAKE_DRAW_UPDATE: [drawn: { id: number; spare?: Stack }];
  }
}
