import { ShowAllRootView } from '../screen/ShowAllRootView';
import { Broadcast } from './Broadcast';
import { Coroutine } from './Coroutine';
import { extension, isSameClass } from './extension';
import { Pool } from './Pool';
import { SoundManager } from './SoundManager';
import * as ZadivaZU from './state';
import { TimerManager } from './TimerManager';
import { UserDefault } from './UserDefault';

/** Tools for the launcher and for pages around the game. */
export const doder = {
  version: '1.1.1',
  Broadcast,
  Coroutine,
  Pool,
  TimerManager,
  UserDefault,
  extension,
  isSameClass,
  sound: { SoundManager },
  ui: { ShowAllRootView },
};

export { ZadivaZU };
