/*
 * Splits a line at single spaces, takes the first word as the command name and runs the matching
 * entry of a table built for this call. Entries act directly on the battle or use the callbacks of
 * the window. Unknown names are ignored, and upper and lower case matter.
 */
import { say } from '../../../core/text/say';
import type { Battle } from '../battle/step';
import { type Camp, LOST, WON } from '../constants';

/** Functions of the window that commands use. */
export interface ConsoleScreen {
  createHero?: (hero: number) => void;
  tip(words: string): void;
  finish(result: number): void;
  testSpines(bone: string): void;
}

/** Parses a number. Returns `fallback` if it is missing or invalid. */
const numberOr = (word: string | undefined, fallback: number): number => {
  const value = word ? Number(word) : Number.NaN;
  return Number.isNaN(value) ? fallback : value;
};

/** Runs a test command in the current battle. */
export function runCommand(line: string, battle: Battle, screen: ConsoleScreen): void {
  const [command, ...words] = line.split(' ');
  const { rewards, entities, data, tables } = battle;
  const commands: Record<string, () => void> = {
    addcoin: () => {
      if (words[0]) rewards.addMyCoin(numberOr(words[0], 0));
    },
    addEnemyCoin: () => {
      if (words[0]) rewards.addEnemyCoin(numberOr(words[0], 0));
    },
    removehero: () => {
      // Seat 0 and unreadable words count as seat 1.
      const id = data.getHeroIdBySit(numberOr(words[0], 1) || 1, 1);
      const hero = id > 0 ? entities.GetHeroEntityByHeroId(id, 1) : undefined;
      if (!hero || hero.IsDie) return;
      data.SellHeroByPos(hero.getHeroData().sit, 1);
      hero.Die(true);
    },
    addhero: () => {
      const id = numberOr(words[0], 0);
      if (!screen.createHero) return;
      if (tables.DoubleTowerHeroConfig?.[id]) screen.createHero(id);
      else screen.tip(say('不存在英雄id：') + id);
    },
    addbuff: () => {
      if (!words[0] || !words[1]) return;
      const camp: Camp = numberOr(words[2], 1) === 2 ? 2 : 1;
      // "addbuff 3 12 2" gives buff 12 to the hero in seat 3 of side 2. Seat 0 means the chariot.
      const seat = numberOr(words[0], 0);
      const target = seat
        ? entities.GetHeroEntityByHeroId(data.getHeroIdBySit(seat, camp), camp)
        : entities.GetChariotEntity(camp);
      target?.AcceptBuff(numberOr(words[1], 0), target.GetSnapshotData());
    },
    // Any argument turns the win into a defeat.
    endgame: () => screen.finish(words[0] ? LOST : WON),
    testspine: () => screen.testSpines(words[0] || 'center'),
  };
  // Checks own keys only, so a word like "toString" does not call an inherited method.
  if (Object.hasOwn(commands, command)) commands[command]();
}
