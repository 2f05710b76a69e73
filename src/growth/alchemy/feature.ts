/*
 * Connects alchemy to the rest of the game: its icons, red dots, login record, jump targets and
 * guide steps. Whether the farm is registered decides two things: the alchemy icon gets an entry
 * only without it, and the jumps to the regular alchemy windows open the farm first when it
 * exists. The two event icons lead to the posters, not directly to the event pages.
 */
import { System } from '../../core/ids';
import { type Feature, feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { system } from '../../ui/entries';
import { activity } from '../../ui/entries/activity';
import { holds } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';
import { AlchemyFormulaSelectPanel } from './AlchemyFormulaSelectPanel';
import { ActivityNewAlchemyData } from './events/data';
import type { AlchemyInfo } from './messages';

declare module '../../core/modules/feature' {
  // Merged into the shared record type, so that the handler under record below receives a typed
  // alchemyInfo.
  interface PlayerRecord {
    alchemyInfo: AlchemyInfo;
  }
}

const LAND = 'LandEntrancePanel';

/** Alchemy icon, used only if the farm has been removed, which normally leads there. */
export const AlchemyIconRule = system({
  system: System.Alchemy,
  window: 'AlchemyMainWin',
  draw(rule) {
    rule.setIcon('entry_alchemy_png');
    rule.tar.label = say('炼丹');
  },
});

/** Opens alchemy from the farm, so that closing it returns there. */
function fromLand(open: () => void): void {
  if (registry.has(LAND)) openWindow(LAND);
  open();
}

export const AlchemyActivityIconRule = activity({
  type: 34,
  window: 'AlchemyActivityShowPanel',
  // The poster opens only if the activity check passes.
  tap: (data) => data.checkActivityAvailable(true) && openWindow('AlchemyActivityShowPanel'),
});

const CLAIMABLE = 2;

export const AlchemyActivityNewIconRule = activity({
  type: 37,
  window: 'AlchemyActivityNewShowPanel',
  red(data) {
    // Only the first price counts, that of a single chest. The dot therefore shows when one chest
    // is affordable, or when some score reward is in the claimable state.
    const [cost] = data.getBaseConfig()?.costs ?? [];
    const boxes: { score: number }[] = data.getScoreShowDataList();
    return (
      (cost && holds(cost.id, cost.count)) || boxes.some(({ score }) => data.getRewardBoxState(score) === CLAIMABLE)
    );
  },
  tap: (data) => data.checkActivityAvailable(true) && openWindow('AlchemyActivityNewShowPanel'),
});

export const alchemy = feature({
  system: System.Alchemy,
  // A getter, so the registry is asked when the entries are read and not while this module loads.
  get entries(): Feature['entries'] {
    return registry.has(LAND) ? {} : { farmBtn: { rule: 'AlchemyIconRule' } };
  },
  red: {
    ActivityNewAlchemy: { icon: AlchemyActivityNewIconRule },
    ActivityNewAlchemyDrawTab: AlchemyActivityNewIconRule.checkShowRedPoint,

    // The same check sets the dot on the brewing button of the event page, so the two agree.
    ActivityNewAlchemyGenerateBtn: () => ActivityNewAlchemyData.checkShowRedPoint(),
  },
  record: { alchemyInfo: (info) => GameModules.AlchemyModel.initData(info) },
  jumps: {
    202: () => fromLand(() => openWindow('AlchemyMainPanel')),
    2021: () => fromLand(() => openWindow('AlchemyMainWin', AlchemyFormulaSelectPanel)),
    903701: () => openWindow('AlchemyActivityNewMainWin'),
  },
  guides: {
    202: ['AlchemyMainPanel'],
    2021: ['AlchemyMainWin', 'AlchemyFormulaSelectPanel'],
  },
});
