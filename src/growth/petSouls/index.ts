export {
  PetSoulBaseInfoItem,
  PetSoulCommonCardItem,
  PetSoulInfoWashAttrItem,
  PetSoulInfoWashSkillItem,
  PetSoulScoreItem,
  PetSoulSelectItem,
  PetSoulShowItem,
} from './cells';
export { PetSoulConst } from './consts';
export { PetSoulIconRule, petSouls } from './feature';
export {
  PetSoulAssignChoosePanel,
  PetSoulAssignIconRule,
  PetSoulAssignItem,
  PetSoulAssignPanel,
  PetSoulAssignShowItem,
} from './PetSoulAssignPanel';
export { PetSoulAutoWashPanel } from './PetSoulAutoWashPanel';
export { PetSoulCoercionItem, PetSoulCoercionPanel } from './PetSoulCoercionPanel';
export { ChatPetSoulDetailPanel, OtherPlayerPetSoulDetailPanel, PetSoulDetailPanel } from './PetSoulDetailPanel';
export { PetSoulInfoMainWin } from './PetSoulInfoMainWin';
export {
  PetSoulInfoStarUpFireItem,
  PetSoulInfoStarUpItem,
  PetSoulInfoStarUpPanel,
  PetSoulInfoStarUpSelectPanel,
} from './PetSoulInfoStarUpPanel';
export { PetSoulInfoUpgradeItem, PetSoulInfoUpgradePanel } from './PetSoulInfoUpgradePanel';
export { PetSoulInfoWashPanel } from './PetSoulInfoWashPanel';
export { PetSoulInfoWashUseItem, PetSoulInfoWashUseItemPanel } from './PetSoulInfoWashUseItemPanel';
export {
  PetSoulMainItem,
  PetSoulMainPanel,
  PetSoulMainRaidEnterBtn,
  PetSoulMainRaidEnterBtn2,
} from './PetSoulMainPanel';
export { PetSoulModel } from './PetSoulModel';
export { PetSoulSkillHandbookItem, PetSoulSkillHandbookPanel } from './PetSoulSkillHandbookPanel';
export { PetSoulSwitchView } from './PetSoulSwitchView';
export { PetSoulInfoStarUpResultPanel, PetSoulInfoWashSpecialResultPanel } from './results';
