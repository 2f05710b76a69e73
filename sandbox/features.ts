import { account } from './account';
import type { SandboxFeature } from './core/types';
import { gm } from './gm';
import { items } from './items';
import { player } from './player';
import { unlock } from './unlock';

/** All features in the order in which they tell a player what he has. */
export const features: SandboxFeature[] = [account, unlock, player, items, gm];
