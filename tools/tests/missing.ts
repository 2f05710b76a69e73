/** Warnings of the game about a missing text, picture or figure. The player sees a gap or a substitute. */
const MISSING =
  /^(找不到语言包id|Missing resource|缺少|#+spine文件缺失|spine .* not exists|骨骼资源.*不存在|未找到特效|animation .* not exists)/;

export const tellsOfGap = (message: string): boolean => MISSING.test(message);
