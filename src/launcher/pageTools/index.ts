/*
 * Gathers the page tools into one object, with the sound manager and the root view one level
 * deeper, under `sound` and `ui`.
 */
import { ShowAllRootView } from '../screen/ShowAllRootView';
import { Broadcast } from './Broadcast';
import { Coroutine } from './Coroutine';
import { extension, isSameClass } from './extension';
import { PageSoundManager } from './PageSoundManager';
import { PageTimerManager } from './PageTimerManager';
import { Pool } from './Pool';
import * as ZadivaZU from './state';
import { UserDefault } from './UserDefault';

/** Tools for the launcher and for pages around the game. */
export const doder = {
  version: '1.1.1',
  Broadcast,
  Coroutine,
  Pool,
  TimerManager: PageTimerManager,
  UserDefault,
  extension,
  isSameClass,
  sound: { SoundManager: PageSoundManager },
  ui: { ShowAllRootView },
};

/**
 * The state classes are exported beside `doder`, not as a key of it.
 */
export { ZadivaZU };
