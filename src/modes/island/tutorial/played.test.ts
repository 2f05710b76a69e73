import { beforeAll, expect, test } from 'vitest';
import { live } from '../../../../sandbox/island/live';
import { type Playing, startPlaying } from '../../../../sandbox/playing';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { GuideViewTable, placeOf } from '../../../shop/guide/GuideViewTable';
import { closeWindow } from '../../../ui/entries/questions';
import { tap } from '../../../ui/testStage';
import { isOpen } from '../../../ui/windows';
import { StartGuideId } from '../constants';

let playing: Playing;
const guide = () => GameModules.GuideUtil;

beforeAll(async () => {
  playing = await startPlaying({ level: 45 });
  playing.server.step(playing.me.id, ({ player }) => void player.unlock.unlocked.push(System.IslandWar));
  playing.server.attemptEach(playing.me.id, 'entered');
  GameModules.UnlockSystem.isSystemUnlock = () => true;
  await playing.gm('island 2');
  playing.server.step(playing.me.id, (context) => {
    live(context)!.war.think = () => {};
  });
  await playing.pass(3);
  GameModules.ViewManager.closeAllPopUp();
  guide().Init();
});

/** Waits for the next step of the guide, and taps what the hand points at. */
async function follow(): Promise<void> {
  const { GuideId, RunningStep } = guide();
  const row = guide().getConfig(GuideId, RunningStep!)!;
  const found = GuideViewTable.GetTarget(row.panel, row.pos);
  tap(placeOf(found!.target!).target);
  await playing.pass(1);
}

test('whoever comes to the island first is led to the tutorial', async () => {
  GameModules.IslandSceneModel.openIslandMapView();
  await playing.pass(12);
  // What the bots have mined while the player was away.
  closeWindow('CostTipsView');
  await playing.pass(1);
  expect([guide().GuideId, guide().RunningStep]).toEqual([StartGuideId, 1]);
  await follow();
  expect([isOpen('SysHelpImageContentAndJump'), guide().RunningStep]).toEqual([true, 2]);
}, 60_000);
