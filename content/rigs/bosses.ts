import type { BeastLooks } from './beast';

/** Bosses that many players fight together. */
export const bosses: Record<string, BeastLooks> = {
  /** The boss of the guild hunt. */
  taotie: {
    fur: '#5d5a86',
    belly: '#e9d9b4',
    mark: '#d9a441',
    ears: 'drooping',
    tail: 'flame',
    face: 'snout',
    coat: 'stripes',
    extras: ['mane', 'tusks', 'horns'],
    eyes: 'fierce',
    iris: '#e3563f',
    size: 2.3,
  },
};
