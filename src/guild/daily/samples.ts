/*
 * Both daily windows need a guild, so their samples use `inGuild`.
 */
import type { Samples } from '../../core/view/samples';
import { inGuild } from '../alliance/samples';

export const samples: Samples = { AllianceShopPanel: inGuild, AllianceTaskPanel: inGuild };
