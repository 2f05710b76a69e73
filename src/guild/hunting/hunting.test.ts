/*
 * Checks that rounding in the hunt panel never understates the damage still missing. The guild's
 * damage is mocked before the window opens, and the text is read back from its first sub-view.
 */
import { expect, test, vi } from 'vitest';
import { startPlaying } from '../../../sandbox/testing/playing';
import { GameModules } from '../../core/modules/GameModules';
import { openWindow } from '../../ui/windows';
import { AllianceHuntingMainWin } from './AllianceHuntingMainWin';
import type { AllianceHuntingPanel } from './AllianceHuntingPanel';

test('the displayed missing damage is enough for the next reward', async () => {
  const playing = await startPlaying({ level: 25 });
  await playing.gm('guild 云游');
  const [DAMAGE, NEXT] = [323_456, 600_000];
  vi.spyOn(GameModules.AllianceModel, 'getHuntingDamage').mockReturnValue(DAMAGE);
  openWindow('AllianceHuntingMainWin');
  await playing.pass(1);
  const panel = GameModules.ViewManager.getView(AllianceHuntingMainWin)!.getSubViewByIndex(0) as AllianceHuntingPanel;
  // 万 stands for 10,000. Here 276,544 is missing: 27.7万 gives 600,456 and passes, 27.6万 would give
  // 599,456 and fail.
  const [, missing, unit] = /再造成([\d.]+)(万?)伤害/.exec(panel.stillLab.text)!;
  expect(DAMAGE + Number(missing) * (unit ? 10_000 : 1)).toBeGreaterThanOrEqual(NEXT);
});
