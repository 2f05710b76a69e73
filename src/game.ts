import { GameModules } from './core/modules/GameModules';
import { registry } from './core/modules/registry';
import { LayerManager } from './core/view/LayerManager';
import { theme } from './engine';
import * as features from './features';
import { AppInfo } from './launcher/app/AppInfo';
import { Main } from './launcher/start/Main';
import { completePlatform } from './login/feed/hostFallbacks';
import { joinMain } from './login/MainEx';
import { soundButtons } from './ui/touch/clickSound';

// The script of the game. The launcher loads it and continues with the functions that it adds.
registry.add(features);
joinMain(Main.Instance);
soundButtons(Main.Instance.stage!);
completePlatform();

// For the console during development, and for tools that take pictures. The release tool decides when it builds the page: players' versions
// do not include it, only the ones for our end-to-end tests.
if ((globalThis as { OPEN_TO_TOOLS?: boolean }).OPEN_TO_TOOLS ?? AppInfo.LOCAL_DEBUG)
  Object.assign(globalThis, { GameModules, LayerManager, registry, theme });
