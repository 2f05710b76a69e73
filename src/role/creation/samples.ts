import type { Samples } from '../../core/view/samples';

/** A new player can leave this window only by starting the game. */
export const samples: Samples = { RoleCreateView: { with: () => [() => {}], end: () => {} } };
