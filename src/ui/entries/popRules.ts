export interface PopRule {
  checkShowIcon(): unknown;
}

const rules: PopRule[] = [];

/** Class decorator for icons behind the main screen's activity button. The button is visible while one of them is. */
export const Type =
  () =>
  <T extends object>(rule: T): T => {
    if (!('checkShowIcon' in rule)) throw new Error('活动iconRule中缺少静态方法 checkShowIcon');
    rules.push(rule as unknown as PopRule);
    return rule;
  };

export const getTypeList = (): readonly PopRule[] => rules;
