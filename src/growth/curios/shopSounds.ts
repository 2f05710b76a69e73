/** Sounds of a shop. If there are several, one is chosen at random. */
export interface ShopSounds {
  enter: string;
  draw: string;
  /** Played for one valuable item, and for several of them. */
  great: string[];
  twice: string[];
  /** Played when new cabinets appear. */
  anew: string;
}

/** A voice for each shop: strings at the stall, wood among the antiques, bells and wind higher up. */
const SHOPS: Record<number, ShopSounds> = {
  1: {
    enter: 'effect_stall_enter_mp3',
    draw: 'effect_stall_draw_mp3',
    great: ['effect_stall_great1_mp3', 'effect_stall_great2_mp3'],
    twice: ['effect_stall_twice_mp3'],
    anew: 'effect_stall_anew_mp3',
  },
  2: {
    enter: 'effect_antiques_enter_mp3',
    draw: 'effect_antiques_draw_mp3',
    great: ['effect_antiques_great1_mp3', 'effect_antiques_great2_mp3'],
    twice: ['effect_antiques_twice_mp3'],
    anew: 'effect_antiques_anew_mp3',
  },
  3: {
    enter: 'effect_wonders_enter_mp3',
    draw: 'effect_wonders_draw_mp3',
    great: ['effect_wonders_great1_mp3', 'effect_wonders_great2_mp3'],
    twice: ['effect_wonders_twice_mp3'],
    anew: 'effect_wonders_anew_mp3',
  },
  4: {
    enter: 'effect_tower_enter_mp3',
    draw: 'effect_tower_draw_mp3',
    great: ['effect_tower_great1_mp3', 'effect_tower_great2_mp3'],
    twice: ['effect_tower_twice_mp3'],
    anew: 'effect_tower_anew_mp3',
  },
};

export const soundsOf = (shop: number): ShopSounds => SHOPS[shop] ?? SHOPS[1];
export const oneOf = (sounds: readonly string[]): string => sounds[Math.floor(Math.random() * sounds.length)];
