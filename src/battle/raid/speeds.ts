/*
 * Lists the speeds for watching a fight and picks the one saved in the settings, or normal speed
 * if the saved number has no entry.
 */
import { SystemSetting } from '../../core/util/SystemSetting';

interface Speed {
  id: number;
  /** Speed factor. */
  speed: number;
  icon: string;
}

/** Speeds for watching fights. */
export const LOCAL_SPEED_CONFIG: Record<number, Speed> = {
  1: { id: 1, speed: 1, icon: 'speed_1' },
  2: { id: 2, speed: 2, icon: 'speed_2' },
  3: { id: 3, speed: 3, icon: 'speed_3' },
};

export const chosenSpeed = (): Speed =>
  LOCAL_SPEED_CONFIG[SystemSetting.settingData.battleSpeed] ?? LOCAL_SPEED_CONFIG[1];
