import { Container, type DisplayObject } from '../../src/engine';

/** The visible control with this name in the frontmost window, for example in a cell of a list. */
export function controlIn(within: DisplayObject, name: string): DisplayObject | undefined {
  if (!within.visible || !(within instanceof Container)) return undefined;
  const own = (within as unknown as Record<string, DisplayObject | undefined>)[name];
  if (own?.stage && own.visible) return own;
  return within.children.reduceRight<DisplayObject | undefined>(
    (found, one) => found ?? controlIn(one, name),
    undefined,
  );
}

/** Fights with the jump to their window, and the buttons that start them. */
export const waysToFights: Record<string, [jump: number, ...buttons: string[]]> = {
  'a chapter': [301, 'challengeBtn'],
  'the demon tower': [402, 'challengeBtn'],
  'the sword paradise': [403, 'challengeBtn'],
  'the climbing tower': [404, 'startBtn0'],
  'the arena': [401, 'battleBtn', 'challengeBtn'],
  'the cross arena': [408, 'battleBtn', 'challengeBtn'],
  'the ladder': [406, 'fightBtn'],
  'guild hunting': [101, 'challengeBtn', 'sureBtn'],
};
