import { account } from './account';
import { box } from './box';
import type { SandboxFeature } from './core/types';
import { gm } from './gm';
import { items } from './items';
import { map } from './map';
import { player } from './player';
import { role } from './role';
import { unlock } from './unlock';

/** All features in the order in which they tell a player what he has: his items first, his record opens the game. */
export const features: SandboxFeature[] = [account, items, unlock, role, box, map, player, gm];
