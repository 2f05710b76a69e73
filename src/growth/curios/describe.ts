import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import type { AttrItemData } from '../../ui/popups/cells/AttrItem';
import { GameUtil } from '../../ui/values/GameUtil';
import { percent } from '../../ui/values/percent';
import type { CurioProp } from './props';
import {
  AWAKE,
  baseAttributes,
  type Curio,
  isTimes,
  passives,
  privilegesOf,
  specialOf,
  starBonus,
  timesOf,
  type Value,
  withStars,
} from './rules';

// Texts about curios.

const COUNT = 30038322; // 当前次数
const TOTAL = 30038323; // 合计

export const LEVEL = 30020021; // {0}级
export const nameOf = (id: number): string => text(GameModules.Config.CuriosConfig?.[id]?.name ?? 0);
/** Large picture without a frame. */
export const largePicture = (id: number): string => GameModules.Config.CuriosConfig?.[id]?.icon ?? '';

/** A line about a special property of a curio. Lines without data are hidden. */
export interface CurioLine {
  titleStr?: string;
  numstr?: string;
  attrData?: AttrItemData;
  /** Increase by the next upgrade. */
  addStr?: string;
}

const plus = (value: string): string => `(+${value})`;
const attribute = ({ id, val }: Value): AttrItemData => ({ id, val, isAdd: true, canClick: true });

/** Increase of a value by the next level or star. */
function gain(prop: CurioProp, value: Value, step: Step | undefined): number {
  if (
    !step ||
    !prop.isHave ||
    prop.isSpecial ||
    (step === 'level' ? prop.level >= prop.maxLv : prop.star >= prop.maxStar)
  )
    return 0;
  const { Config } = GameModules;
  const next: Curio = { ...prop, [step]: prop[step] + 1 };
  return withStars(Config, next, value).val - withStars(Config, prop, value).val;
}

/** The description of a privilege, with its number if it has one. */
export function privilegeText(id: number, value: number): string {
  const row = GameModules.Config.CuriosPrivilegeConfig?.[id];
  if (!row?.show) return text(row?.text ?? 0);
  return `${text(row.text)}：+${isTimes(GameModules.Config, id) ? value : percent(value)}`;
}

export type Step = 'level' | 'star';

/** Special effects of a curio, optionally with their increase. */
export function specialLines(prop: CurioProp, step?: Step): CurioLine[] {
  const { Config, CuriosModel: model } = GameModules;
  const { config } = prop;
  if (config.isPrivilege) {
    const now = privilegesOf(Config, prop);
    return passives(config).map((value) => {
      const more = isTimes(Config, value.id) ? 0 : gain(prop, value, step);
      return { titleStr: privilegeText(value.id, now[value.id]), addStr: more ? plus(percent(more)) : undefined };
    });
  }
  const special = specialOf(Config, prop);
  if (!special) return [];
  const more = gain(prop, passives(config)[0], step);
  const addStr = more ? plus(GameUtil.formatAttrValue(special.id, more)) : undefined;
  const task = config.isGrow && !prop.isSpecial ? Config.CuriosTaskConfig?.[config.passiveTask ?? 0] : undefined;
  if (!task) return [{ attrData: attribute(special), addStr }];
  const { curNum, maxNum } = timesOf(Config, prop, model.times);
  // Stars do not raise the limit.
  const grow = step === 'level' && prop.isHave && prop.level < prop.maxLv ? (config.passiveCountGrow ?? 0) : 0;
  return [
    { titleStr: text(task.desc, task.taskValue), attrData: attribute(special), addStr },
    { titleStr: text(COUNT), numstr: `${curNum}/${Math.floor(maxNum)}`, addStr: grow ? plus(String(grow)) : undefined },
    { titleStr: text(TOTAL), attrData: attribute({ id: special.id, val: special.val * Math.min(curNum, maxNum) }) },
  ];
}

/** Basic attributes, with the increase by the next star. */
export function baseLines(prop: CurioProp, step?: Step): CurioLine[] {
  const { Config } = GameModules;
  const now = baseAttributes(Config, prop);
  const grows = step === 'star' && prop.isHave && prop.star < Math.min(prop.maxStar, AWAKE);
  const next = grows ? baseAttributes(Config, { ...prop, star: prop.star + 1 }) : [];
  return now.map((value, i) => {
    const more = next[i] ? next[i].val - value.val : 0;
    return { attrData: attribute(value), addStr: more ? plus(GameUtil.formatAttrValue(value.id, more)) : undefined };
  });
}

/** The current bonus of the stars and the increase by the next one, in percent. */
export function starTexts(prop: CurioProp): { now: string; more: string } {
  const { Config } = GameModules;
  const bonus = starBonus(Config, prop);
  const next = prop.isHave && prop.star < prop.maxStar ? starBonus(Config, { ...prop, star: prop.star + 1 }) : bonus;
  return { now: percent(bonus), more: next > bonus ? plus(percent(next - bonus)) : '' };
}
