import { GameModules } from './core/modules/GameModules';
import { registry } from './core/modules/registry';
import { LayerManager } from './core/view/LayerManager';
import { launchOption, theme } from './engine';
import * as features from './features';
import { AppInfo } from './launcher/app/AppInfo';
import { Main } from './launcher/start/Main';
import { completePlatform } from './login/feed/hostFallbacks';
import { joinMain } from './login/MainEx';
import { soundButtons } from './ui/touch/clickSound';

// The game's script: the launcher brings it in, and goes on with what it adds.
registry.add(features);
joinMain(Main.Instance);
soundButtons(Main.Instance.stage!);
completePlatform();

// For the console of daily work, and for the tools that take pictures.
if (AppInfo.LOCAL_DEBUG || launchOption('debug'))
  Object.assign(globalThis, { GameModules, LayerManager, registry, theme });
