import { GameModules } from '../../core/modules/GameModules';
import type { Equip } from '../../role/equip/EquipModel';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { WarnWinLoginRecord } from '../../ui/popups/warn/WarnWinLoginRecord';

const PRECIOUS = 6;

const questions = {
  SalePreciousEquip: '这件装备品质很高，确定要出售吗？',
  SaleHighAttrEquip: '这件装备比身上的更强，确定要出售吗？',
};

/** Why the player may regret selling a piece; nothing when he no longer wants to be asked. */
export function getSaleEquipWarnWinType(equip: Equip): keyof typeof questions | null {
  const precious = equip.quailty >= PRECIOUS;
  if (!precious && GameModules.EquipModel.gainOf(equip) <= 0) return null;
  const name = precious ? 'SalePreciousEquip' : 'SaleHighAttrEquip';
  return WarnWinLoginRecord.ins().getWinHint(name) ? name : null;
}

/** Sells at once, or after the player has thought about it. */
export function CheckSaleWarnWin(equips: readonly Equip[], sell: () => void, _plan = -1, keep?: () => void): void {
  const name = equips.map(getSaleEquipWarnWinType).find(Boolean);
  if (name) UserWarn.ins().showCheckBox(name, questions[name], { func: sell }, keep && { func: keep });
  else sell();
}
