import { featureEntries, featureWith, type WindowPlace } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import type { BaseEuiView, WindowClass } from '../../core/view/BaseEuiView';
import type { DisplayObject } from '../../engine';
import type { CommonWindowBg } from '../../ui/window';

/** Target of the hand, with an offset from its centre. */
export interface TargetPlace {
  target: DisplayObject;
  offset?: { x: number; y: number };
  /** Vertical position of the hint, if not next to the target. */
  fixdY?: number;
}

export type GuideTarget = DisplayObject | TargetPlace;

/** Windows return their tutorial targets by number. Null means that a step which waited for the window keeps waiting. */
type Holder = DisplayObject & { GetGuideTarget?(): Record<number, GuideTarget | null | undefined> };

interface Found {
  window: BaseEuiView;
  holder: Holder;
  target?: GuideTarget | null;
  dragTarget?: GuideTarget;
}

export const placeOf = (target: GuideTarget): TargetPlace => ('target' in target ? target : { target });

const placeIn = (panel: number): WindowPlace | undefined => featureWith('guides', panel)?.guides?.[panel];

/** Finds the targets of guides. */
export class GuideViewTable {
  static GetViewList = (): Readonly<Record<number, WindowPlace>> => Object.fromEntries(featureEntries('guides'));

  /** Returns the open window of a class and, if `page` is given, its page of that class if it is visible. */
  static GetView(name: string, page?: string): { window: BaseEuiView; page?: DisplayObject } | undefined {
    const type = registry.has(name) ? (registry.find(name) as WindowClass) : undefined;
    const { ViewManager: views } = GameModules;
    const window = type && views.isShow(type) ? views.getView(type) : undefined;
    if (!window?.isInit() || !page) return window?.isInit() ? { window } : undefined;
    const { commonWin } = window as BaseEuiView & { commonWin?: CommonWindowBg };
    const shown = commonWin?.GetCurViewStackElement() as DisplayObject | undefined;
    return shown && registry.nameOf(shown.constructor as never) === page ? { window, page: shown } : undefined;
  }

  static isOpen(panel: number): boolean {
    const [name, page] = placeIn(panel) ?? [];
    return !!name && !!GuideViewTable.GetView(name, page);
  }

  /** Whether the window of one panel is open above that of another. */
  static isAbove(upper: number, lower: number): boolean {
    const [above, below] = [upper, lower].map((panel) => {
      const [name = '', page] = placeIn(panel) ?? [];
      return GuideViewTable.GetView(name, page);
    });
    return !!above && !!below && GameModules.ViewManager.isAbove(above.window, below.window);
  }

  /** Undefined if the window is closed or has no such target. */
  static GetTarget(panel: number, id: number, dragId = 0): Found | undefined {
    const [name, page] = placeIn(panel) ?? [];
    if (!name) {
      console.log(`not def panelId => ${panel}`);
      return undefined;
    }
    const view = GuideViewTable.GetView(name, page);
    if (!view) {
      console.log(`not open view => ${page ?? name}`);
      return undefined;
    }
    const holder = (view.page ?? view.window) as Holder;
    const targets = holder.GetGuideTarget?.();
    if (!targets) {
      console.log(`not GetGuideTarget func => ${page ?? name}`);
      return undefined;
    }
    const target = targets[id];
    if (target === undefined) console.log(`not find target => ${page ?? name}; targetId => ${id}`);
    return { window: view.window, holder, target, dragTarget: targets[dragId] ?? undefined };
  }
}
