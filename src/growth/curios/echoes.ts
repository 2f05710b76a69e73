import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import type { AttrItemData } from '../../ui/popups/cells/AttrItem';
import { privilegeText } from './describe';
import type { CurioEchoRow } from './rules';

const ALL_OWNED = 30038327; // 全部集齐
const ALL_AT_STAR = 30038328; // 全部达到 {0} 星

/** The sets that the player may see. */
export function shownGroups(): CurioEchoRow[] {
  const { CuriosModel: model, UnlockSystem: unlock, Config } = GameModules;
  return Object.values(Config.CuriosEchoConfig ?? {})
    .filter(
      (row) =>
        !!row &&
        (row.shop <= 0 || model.checkShopIsUnlock(row.shop)) &&
        (!row.conditions?.length || unlock.checkConditions(row.conditions)),
    )
    .sort((a, b) => a!.priority - b!.priority) as CurioEchoRow[];
}

/** The first set that contains a curio. */
export const groupOf = (id: number): CurioEchoRow | undefined => shownGroups().find(({ suit }) => suit.includes(id));

/** A step of a set with its effect. */
export interface EchoStep {
  desc: string;
  attrs: AttrItemData[];
  privileges: string[];
  isActivate: boolean;
  isEnough: boolean;
}

/** Bonuses of a set by step. Attributes and privileges can have different steps. */
export function stepsOf({ suit, addAttrs = {}, addPrivilege = {} }: CurioEchoRow): EchoStep[] {
  const { CuriosModel: model } = GameModules;
  const active = [model.stepOf(suit, addAttrs), model.stepOf(suit, addPrivilege)];
  const steps = [...new Set([...Object.keys(addAttrs), ...Object.keys(addPrivilege)].map(Number))].sort(
    (a, b) => a - b,
  );
  return steps.map((step) => ({
    desc: step ? text(ALL_AT_STAR, step) : text(ALL_OWNED),
    attrs: Object.entries(addAttrs[step] ?? {}).map(([id, val]) => ({
      id: Number(id),
      val,
      isAdd: true,
      canClick: true,
    })),
    privileges: Object.entries(addPrivilege[step] ?? {}).map(([id, value]) => privilegeText(Number(id), value)),
    isActivate: active.includes(step),
    isEnough: step <= Math.max(...active),
  }));
}
