import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { openWindow } from '../windows';
import { type Entry, type EntryClass, entry } from './entry';
import { classOf, unlocked } from './questions';

interface SystemEntry extends Entry {
  /** Until one of these is unlocked, the icon shows a lock, and a tap says what is missing. */
  system: number | readonly number[];
}

/** A permanent part of the game. */
export function system<More extends object>(row: SystemEntry, more?: More): EntryClass<More> {
  const systems = [row.system].flat();
  const isOpen = () => systems.some(unlocked);
  return entry(
    {
      ...row,
      red: row.red && (() => isOpen() && row.red!()),
      draw(rule) {
        rule.setLock(!isOpen());
        row.draw?.(rule);
      },
      tap(rule) {
        if (!isOpen()) GameModules.UserTips.showTips(GameModules.UnlockSystem.getSystemUnlockTip(systems[0]));
        else if (row.tap) row.tap(rule);
        else openWindow(row.window!);
      },
    },
    more,
  );
}

/** The second row of buttons around the player's figure shows only while he has unfolded it. */
export const secondRow = {
  shown: (): boolean => !!classOf('MainPanelHelper')?.isShowRoleBtn?.(),
} satisfies Entry;

const STILL_TO_COME = 30032617;
/** What nobody can open yet. */
export const stillToCome: Entry = {
  draw: (rule) => rule.setLock(true),
  tap: () => tip(STILL_TO_COME),
};
