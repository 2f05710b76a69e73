import { GameModules } from './core/modules/GameModules';
import { registry } from './core/modules/registry';
import { LayerManager } from './core/view/LayerManager';
import { theme } from './engine';
import { AppInfo } from './launcher/app/AppInfo';
import { Main } from './launcher/start/Main';
import { completePlatform } from './login/feed/hostFallbacks';
import { joinMain } from './login/MainEx';
import * as start from './start';
import { soundButtons } from './ui/touch/clickSound';

declare global {
  var OPEN_TO_TOOLS: boolean | undefined;
  /** Loads a script again whose request has failed. Hosts with subpackages lack this function. */
  var __ImportAgain: ((name: string) => Promise<Record<string, unknown>> | undefined) | undefined;
}

// The script of the game. The launcher loads it and continues with the functions that it adds. It contains only the login; the features are
// loaded while the player reads and types.
registry.add(start);
// Hosts send their events to this class.
Object.assign(globalThis, { Platform2GameUtil: start.Platform2GameUtil });
const features = (): Promise<Record<string, unknown>> =>
  import('./features').catch((error) => globalThis.__ImportAgain?.('features') ?? Promise.reject(error));
joinMain(Main.Instance, async () => registry.add(await features()));
soundButtons(Main.Instance.stage!);
completePlatform();

// For the console during development, and for tools that take pictures. The release tool decides when it builds the page: players' versions
// do not include it, only the ones for our end-to-end tests.
if (globalThis.OPEN_TO_TOOLS ?? AppInfo.LOCAL_DEBUG)
  Object.assign(globalThis, { GameModules, LayerManager, registry, theme });
