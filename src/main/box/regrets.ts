import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import type { Equip } from '../../role/equip/EquipModel';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { WarnWinLoginRecord } from '../../ui/popups/warn/WarnWinLoginRecord';
import { GameUtil } from '../../ui/values/GameUtil';
import { OpenBoxAutoSettingModel as automation } from './automation/OpenBoxAutoSettingModel';
import { bestQualities } from './automation/qualities';

/** Actions that the player may regret, with the question for each. `many`: several pieces are sold together. */
const questions = {
  SalePreciousEquip: (many: boolean) =>
    many ? say('其中有十分稀有的装备，确定要全部出售吗？') : say('这件装备十分稀有，确定要出售吗？'),
  SaleHighAttrEquip: (many: boolean) =>
    many ? say('其中有基础属性更高的装备，确定要全部出售吗？') : say('这件装备的基础属性更高，确定要出售吗？'),
  SaleHighAttrEquipOther: (many: boolean) =>
    many ? say('其他方案可以用上其中的装备，确定要全部出售吗？') : say('其他方案可以用上这件装备，确定要出售吗？'),
  ReplacePreciousEquip: () => say('换下的装备十分稀有，会被出售，确定要替换吗？'),
  ReplaceHighAttrEquip: () => say('换下的装备基础属性更高，会被出售，确定要替换吗？'),
};

type Question = keyof typeof questions;

const CURRENT = -1;
const PLANS = [0, 1, 2];
const SECOND_PLAN = 123;
/** Item type of ordinary equipment. */
const ORDINARY = 3;

/** Equipment with a special appearance. Ordinary pieces may have one, too: that of their stage. */
const IsCustomEquip = ({ id }: Equip): boolean => {
  const { type, param } = GameModules.Config.AssetsConfig?.[id] ?? {};
  return type !== ORDINARY && !!param;
};
const isHighQualityEquip = ({ quailty }: Equip): boolean => quailty >= bestQualities()[0];
const isPrecious = (equip: Equip): boolean => IsCustomEquip(equip) || isHighQualityEquip(equip);

function basePower(equip: Equip): number {
  const { MIN_BASE_ATTR_ID: first, MAX_BASE_ATTR_ID: last } = GameConst;
  const base = Object.entries(equip.attrs).filter(([id]) => Number(id) >= first && Number(id) <= last);
  return GameUtil.calPowerByAttr(Object.fromEntries(base));
}

const wornIn = ({ type }: Equip, plan: number): Equip | undefined =>
  GameModules.EquipModel.getMapEquipInfo(type, plan === CURRENT ? undefined : plan);

function isSaleHigherBaseAttrThanWearEquip(equip: Equip, plan: number): boolean {
  const worn = wornIn(equip, plan);
  return !!worn && basePower(equip) > basePower(worn);
}

/** Returns the question unless the player has disabled it. */
const wanted = (question: Question | null): Question | null =>
  WarnWinLoginRecord.ins().getWinHint(question) ? question : null;

/** The question to ask before selling a piece, if any. With `plan`, other presets are considered too. */
export function getSaleEquipWarnWinType(equip: Equip, plan = CURRENT): Question | null {
  if (isPrecious(equip)) return wanted('SalePreciousEquip');
  if (isSaleHigherBaseAttrThanWearEquip(equip, plan)) return wanted('SaleHighAttrEquip');
  const others = plan === CURRENT ? [] : PLANS.filter((p) => p !== plan && GameModules.PresetModel.IsPlanUnlock(p));
  const useful = others.some((other) => isSaleHigherBaseAttrThanWearEquip(equip, other));
  return useful ? wanted('SaleHighAttrEquipOther') : null;
}

/** The question to ask before a replaced piece is sold automatically, if any. */
function getReplaceEquipWarnWinType(equip: Equip, plan: number): Question | null {
  const worn = wornIn(equip, plan);
  if (!worn || basePower(worn) <= basePower(equip)) return null;
  return wanted(isPrecious(worn) ? 'ReplacePreciousEquip' : 'ReplaceHighAttrEquip');
}

function openEquipWarnWin(question: Question | null | undefined, yes: () => void, no?: () => void, many = false): void {
  if (question) UserWarn.ins().showCheckBox(question, questions[question](many), { func: yes }, no && { func: no });
  else yes();
}

/** Closes questions whose pieces were handled meanwhile. */
export function takeBackQuestions(): void {
  for (const question in questions) UserWarn.ins().takeBack(question);
}

/** Sells immediately, or after the player has confirmed. */
export function askBeforeSale(equips: readonly Equip[], sell: () => void, plan = CURRENT, keep?: () => void): void {
  const compared = GameModules.UnlockSystem.isSystemUnlock(SECOND_PLAN) ? plan : CURRENT;
  const question = equips.map((equip) => getSaleEquipWarnWinType(equip, compared)).find(Boolean);
  openEquipWarnWin(question, sell, keep, equips.length > 1);
}

export function askBeforeSwap(equip: Equip, plan: number, swap: () => void, keep?: () => void): void {
  const isSold = registry.get('EquipReplaceView')?.isAutoSale();
  const question = isSold ? getReplaceEquipWarnWinType(equip, plan) : null;
  // Automatic opening wears only what makes the player stronger. It stops only before a rare piece would be sold.
  const isNeedless = automation.isOpen && question === 'ReplaceHighAttrEquip';
  openEquipWarnWin(isNeedless ? null : question, swap, keep);
}
