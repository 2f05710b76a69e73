import { say } from '../../../core/text/say';
import type { Wording } from '../../../core/text/words';
/** The appearance of a gourd for catching souls. */
export interface Gourd {
  itemId: number;
  icon: string;
  frame: string;
  /** The outline colour of its name, and the background colour of its count. */
  nameColor: number;
  numBgColor: number;
  /** The figure that sucks in the soul, and the light around it. */
  res: string;
  lightAnim: string;
  iconScale: number;
  /** Scale of the gauge on the gourd. */
  scale: number;
}

const gourd = (itemId: number, quality: number, color: number, size: number): Gourd => ({
  itemId,
  icon: `item_soul_gourd_${quality}`,
  frame: `gcec_bm_pz_${quality}`,
  nameColor: color,
  numBgColor: color,
  res: `sp_ui_shouhun_hulu_${quality}`,
  lightAnim: `a_${quality - 2}`,
  iconScale: size,
  scale: size,
});

export const DungeonConst = {
  /** By quality of the gourd. */
  PetSoul_local_config: {
    3: gourd(27_021, 3, 0x2f5f8f, 0.9),
    4: gourd(27_022, 4, 0x6a4690, 0.95),
    5: gourd(27_023, 5, 0x8a6a12, 1),
    6: gourd(27_024, 6, 0x9a4a12, 1.05),
  } as Record<number, Gourd | undefined>,
  /** Element of a soul → its name and colour. */
  PetTypeConfig: {
    1: { name: () => say('金'), color: '#F2D98A' },
    2: { name: () => say('木'), color: '#8BE06E' },
    3: { name: () => say('水'), color: '#74CEFF' },
    4: { name: () => say('火'), color: '#FF8F6A' },
    5: { name: () => say('土'), color: '#DCB98A' },
  } as Readonly<Record<number, { name: Wording; color: string }>>,
};
