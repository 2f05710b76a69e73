/*
 * Plays the guild hint through a running game: its text must show on screen, and a tap on it must
 * make it disappear.
 */
import { expect, test } from 'vitest';
import { openMainScreen } from '../../../sandbox/testing/mainScreen';
import { startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { Container, type DisplayObject, Label } from '../../engine';
import { tap } from '../../ui/testStage';

const labelsIn = (part: DisplayObject): Label[] =>
  part instanceof Label ? [part] : part instanceof Container ? part.children.flatMap(labelsIn) : [];

test('a tap on the number of requests above the guild helps all members', async () => {
  const playing = await startPlaying({ level: 30 });
  await openMainScreen(playing, 30);
  await playing.gm('guild 云游');
  await playing.pass(30);
  GameModules.ViewManager.closeAllPopUp();
  await playing.pass(1);
  // Searches the stage anew at each call, so the last line sees the state after the tap. A label
  // inside a hidden parent counts as missing.
  const requests = () => labelsIn(playing.stage).find((one) => one.visibleInHierarchy && one.text.startsWith('求助'));
  tap(requests()!);
  await playing.pass(2);
  expect(requests()).toBe(undefined);
});
