/*
 * Registers the entries of the box feature on the main screen, with their red dots, jumps and
 * guide targets. The rules decide when an entry is shown and what a tap does; the feature refers
 * to them by name, so renaming a rule means changing its string in the entries as well.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { entry, system, unlocked } from '../../ui/entries';
import { BoxLayerModel } from './BoxLayerModel';
import { BoxLevelPanel } from './growth/BoxLevelPanel';
import { BoxStagePanel } from './growth/BoxStagePanel';

export const AutoIconRule = system({
  system: System.BoxAutomation,
  window: 'AutoOpenBoxPanel',
  // A tap sends a message instead of opening the window named above, so the listener decides what
  // happens.
  tap: () => MessageCenter.ins().dispatchImmediate(MessageDef.ON_AUTO_BTN),
});

export const SummonBossIconRule = system({ system: System.SummonBoss, window: 'SummonMapBossPanel' });

export const NewbieFastOpenIconRule = entry({
  window: 'OpenBoxFastModelPanel',
  shown: () => BoxLayerModel.CanNewbieFastOpen(),
});

export const box = feature({
  entries: {
    autoBtn: { rule: 'AutoIconRule' },
    summonBossBtn: { rule: 'SummonBossIconRule', dot: 'SummonBoss' },
    newbieFastOpenGroup: { rule: 'NewbieFastOpenIconRule' },
  },
  red: {
    // The arrow looks the panel class up when the dot is checked, not while this module loads.
    BoxLevelCanUpgrade: () => BoxLevelPanel.checkShowRedPoint(),
    BoxLevelCanSkip: () => BoxLevelPanel.checkCanSkip(),
    BoxCanStageUp: () => BoxStagePanel.checkCanStagetUp(),
    // Boxes add no summons to a full store until the player uses one.
    SummonBoss: () => {
      const { mapBossMaxNum: most = 0 } = GameModules.Config.ConstConfig ?? {};
      return unlocked(System.SummonBoss) && GameModules.BoxLayerModel.getBoxInfo().summonCount >= most;
    },
  },
  jumps: { 16: () => SummonBossIconRule.tapExecute() },
  guides: { 2: ['BoxLevelUpView', 'BoxLevelPanel'], 3: ['AutoOpenBoxPanel'] },
});
