/*
 * Ties the 'PlayerInfoPanel' window to an entry rule and guide 600.
 */
import { feature } from '../../core/modules/feature';
import { entry } from '../../ui/entries';

export const HeadIconRule = entry({ window: 'PlayerInfoPanel' });

export const playerCard = feature({ guides: { 600: ['PlayerInfoPanel'] } });
