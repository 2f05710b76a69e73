import { featureOf } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { tip } from '../../core/text/words';
import { openWindow } from '../windows';
import { type Entry, type EntryClass, entry } from './entry';
import { classOf, unlocked } from './questions';

interface SystemEntry extends Entry {
  /** The icon shows a lock until one of these systems is unlocked. A tap then tells the player what is missing. */
  system: number | readonly number[];
}

/** System → the rule of its icon, whose tap opens the system. */
const rules = new Map<number, EntryClass>();

/** Returns a function that opens a system like a tap on its icon; nothing for systems without a window of their own. */
export function wayToSystem(id: number): (() => void) | undefined {
  const rule = rules.get(id);
  if (rule) return () => rule.tapExecute();
  const { entrance, jumps = {} } = featureOf(id) ?? {};
  const [jump] = Object.keys(jumps).map(Number);
  return entrance ?? (jump ? () => GameModules.JumpSystem.jumpToView(jump) : undefined);
}

/** Rule of an icon for a permanent system. */
export function system<More extends object>(row: SystemEntry, more?: More): EntryClass<More> {
  const systems = [row.system].flat();
  const isOpen = () => systems.some(unlocked);
  const rule = entry(
    {
      ...row,
      red: row.red && (() => isOpen() && row.red!()),
      draw(rule) {
        rule.setLock(!isOpen());
        row.draw?.(rule);
      },
      tap(rule) {
        if (!isOpen()) {
          tip(GameModules.UnlockSystem.getSystemUnlockTip(systems[0]));
          return;
        }
        registry.get('UnlockNewSystemView')?.drop(systems);
        if (row.tap) row.tap(rule);
        else openWindow(row.window!);
      },
    },
    more,
  );
  if (systems.length === 1 && !rules.has(systems[0])) rules.set(systems[0], rule as unknown as EntryClass);
  return rule;
}

/** Rule parts for the second row of buttons around the player's figure, which is visible only when expanded. */
export const secondRow = {
  shown: (): boolean => !!classOf('MainPanelHelper')?.isShowRoleBtn?.(),
} satisfies Entry;

const STILL_TO_COME = 30032617; // 暂未开放，敬请期待
/** Icon of a feature that is not available yet: always locked. */
export const stillToCome: Entry = {
  draw: (rule) => rule.setLock(true),
  tap: () => tip(STILL_TO_COME),
};
