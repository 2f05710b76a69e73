import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import type { AttrItemData } from '../../ui/popups/cells/AttrItem';
import type { Attributes } from '../../ui/values/attributes';
import { privilegeText } from './describe';
import type { CurioEchoRow } from './rules';

const ALL_OWNED = 30038327; // 全部集齐
const ALL_AT_STAR = 30038328; // 全部达到 {0} 星

function openGroups(): CurioEchoRow[] {
  const { CuriosModel: model, UnlockSystem: unlock, Config } = GameModules;
  return Object.values(Config.CuriosEchoConfig ?? {}).filter(
    (row) =>
      !!row &&
      (row.shop <= 0 || model.checkShopIsUnlock(row.shop)) &&
      (!row.conditions?.length || unlock.checkConditions(row.conditions)),
  ) as CurioEchoRow[];
}

/** The sets that the player may see, in the order of the list. */
export const shownGroups = (): CurioEchoRow[] => openGroups().sort((a, b) => a.priority - b.priority);

/** The first set that contains a curio. */
export const groupOf = (id: number): CurioEchoRow | undefined => openGroups().find(({ suit }) => suit.includes(id));

/** A step of a set with its effect. */
export interface EchoStep {
  desc: string;
  attrs: AttrItemData[];
  privileges: string[];
  isActivate: boolean;
  isEnough: boolean;
}

/** Bonuses of a set by step: first all attributes, then all privileges, since these can have different steps. */
export function stepsOf({ suit, addAttrs = {}, addPrivilege = {} }: CurioEchoRow): EchoStep[] {
  const lines = (steps: Record<number, Attributes>, show: (effects: Attributes) => Partial<EchoStep>): EchoStep[] => {
    const active = GameModules.CuriosModel.stepOf(suit, steps);
    return Object.entries(steps).map(([key, effects]) => {
      const step = Number(key);
      const desc = step ? text(ALL_AT_STAR, step) : text(ALL_OWNED);
      return {
        desc,
        attrs: [],
        privileges: [],
        isActivate: step === active,
        isEnough: step <= active,
        ...show(effects),
      };
    });
  };
  return [
    ...lines(addAttrs, (effects) => ({
      attrs: Object.entries(effects).map(([id, val]) => ({ id: Number(id), val, isAdd: true, canClick: true })),
    })),
    ...lines(addPrivilege, (effects) => ({
      privileges: Object.entries(effects).map(([id, value]) => privilegeText(Number(id), value)),
    })),
  ];
}
