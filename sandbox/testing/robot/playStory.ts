import { expect, test } from 'vitest';
import { readBuiltFiles } from '../builtFiles';
import { openGame } from '../mainScreen';
import { startPlaying } from '../playing';
import { logStep } from './playGroup';
import { StoryPlayer } from './StoryPlayer';

/** Jade and gold of a player who has just begun. */
const PURSE = ['give 1 300', 'give 2 40000'];

/** Tests that the tasks of the story lead to places where the player can do them, with the gifts of the tasks before. `STEPS=FILE` logs all taps. */
export function playStory(from: number, to: number, level: number): void {
  test(`tasks ${from} to ${to} of the story can be done by taps on what the screen shows`, async () => {
    await readBuiltFiles();
    const playing = await startPlaying();
    await openGame(playing, level);
    for (const line of PURSE) await playing.gm(line);
    expect(await new StoryPlayer(playing, logStep).follow(from, to)).toEqual([]);
  });
}
