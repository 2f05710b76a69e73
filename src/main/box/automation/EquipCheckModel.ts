import { GameModules } from '../../../core/modules/GameModules';
import type { Equip } from '../../../role/equip/EquipModel';
import { classOf } from '../../../ui/windows';
import type { AutoConfig } from './autoConfig';
import { OpenBoxAutoSettingModel } from './OpenBoxAutoSettingModel';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'main/box/automation/EquipCheckModel': {
      ConstConfig?: { mapBossMaxNum?: number };
    };
  }
}

type Attributes = Record<string, number>;
type Filter = AutoConfig['filterAttrs1'];

/** The lowest quality at which a piece put into an empty slot is shown to the player. */
export const RARE = 5;
export const TICKET = 10;
const ARENA = 305;
const BOSS = 115;

const config = (): AutoConfig => OpenBoxAutoSettingModel.autoConfig;

function fits({ isSelected, select1, select2 }: Filter, first: number[], second: number[], attrs: Attributes): boolean {
  const has = (id: number): boolean => id === -1 || id in attrs;
  return isSelected && has(first[select1]) && has(second[select2]);
}

/** Rules of automatic opening: which equipment to keep, and when to stop. */
export const EquipCheckModel = {
  /** Removes equipment that no rule keeps from the list, and returns it. */
  CheckAutoStop(equips: Equip[]): Equip[] {
    const sold = equips.filter((equip) => !EquipCheckModel.isKept(equip));
    equips.splice(0, equips.length, ...equips.filter((equip) => !sold.includes(equip)));
    return sold;
  },

  isKept(equip: Equip): boolean {
    const { quailty, attrs } = equip;
    const { filterAttrs1, filterAttrs2, enoughPower, isBoth } = config();
    if (EquipCheckModel.CheckNewEquip(equip) || EquipCheckModel.CheckMaxQuality(quailty)) return true;
    if (!EquipCheckModel.CheckQuality(quailty)) return false;
    const filtered = filterAttrs1.isSelected || filterAttrs2.isSelected;
    if (!filtered && !enoughPower) return true;
    const stronger = EquipCheckModel.CheckEnoughPower(equip);
    const fitting = EquipCheckModel.filterAttrs1(attrs) || EquipCheckModel.filterAttrs2(attrs);
    return isBoth ? (stronger || !enoughPower) && (fitting || !filtered) : stronger || fitting;
  },

  /** Whether automatic opening may wear a stronger piece without asking. It stops if the player looks for rare pieces or certain attributes. */
  mayWear(equip: Equip): boolean {
    const { filterAttrs1, filterAttrs2, maxQualitySelect } = config();
    const isPicky = filterAttrs1.isSelected || filterAttrs2.isSelected || maxQualitySelect.isSelected;
    return !isPicky && EquipCheckModel.CheckEnoughPower(equip);
  },

  CheckNewEquip: ({ type }: Equip): boolean => !GameModules.EquipModel.isHaveEquip(type),
  CheckQuality: (quality: number): boolean => quality >= config().quality,

  CheckMaxQuality(quality: number): boolean {
    const { isSelected, quality: wanted } = config().maxQualitySelect;
    return isSelected && quality >= wanted;
  },

  CheckEnoughPower: (equip: Equip): boolean => config().enoughPower && GameModules.EquipModel.gainOf(equip) > 0,

  filterAttrs1(attrs: Attributes): boolean {
    const { filter1Data, filter2Data } = OpenBoxAutoSettingModel;
    return fits(config().filterAttrs1, filter1Data, filter2Data, attrs);
  },

  filterAttrs2(attrs: Attributes): boolean {
    const { filter3Data, filter4Data } = OpenBoxAutoSettingModel;
    return fits(config().filterAttrs2, filter3Data, filter4Data, attrs);
  },

  /** Whether automatic opening must stop because the arena tickets are full. */
  CheckChallengeTicket(): boolean {
    const most = classOf<{ getArenaTicketMax(): number }>('ArenaModel')?.getArenaTicketMax();
    if (!most || !config().arenaTicket || !GameModules.UnlockSystem.isSystemUnlock(ARENA)) return false;
    return GameModules.ItemModel.GetItemCount(TICKET) >= most;
  },

  /** Whether the maximum number of stored bosses is reached. */
  CheckSummonBoss(): boolean {
    const { mapBossMaxNum } = GameModules.Config.ConstConfig ?? {};
    if (!mapBossMaxNum || !config().isSummonBoss || !GameModules.UnlockSystem.isSystemUnlock(BOSS)) return false;
    return GameModules.BoxLayerModel.getBoxInfo().summonCount >= mapBossMaxNum;
  },
};
