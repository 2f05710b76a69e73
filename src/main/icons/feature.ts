/*
 * Defines the buttons that open the main screen's menus, the two lock buttons, the questionnaire's
 * red dot and the windows listed under guide numbers.
 */
import { feature } from '../../core/modules/feature';
import { QuestionnaireIconRule } from './services';

const NOT_YET = 30032617; // 暂未开放，敬请期待
/**
 * Answers false to every question of availability and names the text above as the reason; both
 * lock buttons share it.
 */
const stillToCome = { has: () => false, missing: () => NOT_YET };

/** Menus of the main screen, and buttons that belong to no feature. */
export const entryMenus = feature({
  entries: {
    raidBtn: { rule: 'RaidIconRule', dot: 'Raid' },
    activityBtn: { rule: 'ActivityPopLayerIconRule', dot: 'BtnGroupShow' },
    btnSwitchMap: { rule: 'ChangeMainPanelIconRule' },
  },
  growth: { lockBtn1: { rule: 'MainLockIconRule' }, lockBtn2: { rule: 'MainSecondLockIconRule' } },
  others: { lockBtn1: stillToCome, lockBtn2: stillToCome },
  red: { Questionnaire: QuestionnaireIconRule.checkShowRedPoint },
  guides: { 4: ['MainActivityPopLayer'], 1002: ['CommonBuyItemPanel'], 1000103: ['SysHelpImageContentAndJump'] },
});
