import { SystemSetting } from '../../core/util/SystemSetting';

/** How fast fights can be watched. */
export const LOCAL_SPEED_CONFIG: Record<number, { id: number; speed: number; icon: string }> = {
  1: { id: 1, speed: 1, icon: 'speed_1' },
  2: { id: 2, speed: 2, icon: 'speed_2' },
  3: { id: 3, speed: 3, icon: 'speed_3' },
};

export const battleSpeeds = {
  get chosen(): { id: number; speed: number; icon: string } {
    return LOCAL_SPEED_CONFIG[SystemSetting.settingData.battleSpeed] ?? LOCAL_SPEED_CONFIG[1];
  },

  /** The player's choice, unless the kind of fight has a speed of its own. */
  factor: (row?: number): number => (LOCAL_SPEED_CONFIG[row ?? 0] ?? battleSpeeds.chosen).speed,

  /** The next faster one; after the fastest the first. */
  setNextSpeed(): void {
    const settings = SystemSetting.settingData;
    settings.battleSpeed = LOCAL_SPEED_CONFIG[settings.battleSpeed + 1]?.id ?? 1;
    SystemSetting.updateData();
  },
};
