export * from './feature';
export { ActivityLoginPrivilegesData, LoginPrivilegesBuyWin, LoginPrivilegesMainWin } from './LoginPrivileges';
export { ActivityMonthBlessData, MonthBlessCell, MonthBlessMain, MonthBlessRewardShow } from './MonthBless';
