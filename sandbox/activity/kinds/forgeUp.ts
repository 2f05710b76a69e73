import { FORGE_UP } from '../../../src/activity/forgeUp/rules';
import type { Kind } from '../Kind';

/** More luck at the forge. `sandbox/artifacts` asks whether it runs. */
export const forgeUp: Kind = { type: FORGE_UP };
