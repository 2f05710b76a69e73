import { GameModules } from '../../core/modules/GameModules';
import type { SoundChannel } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import { ShowDataKey } from '../../ui/spine';
import type { MapEntity } from '../entity/MapEntity';

declare module '../../core/config/rows' {
  interface TableColumns {
    'battle/idle/shout': {
      RoleGenderConfig?: Record<number, Record<number, { critSoundEff?: string }>>;
      AppearanceConfig?: Record<number, { critAtkSound?: string; roleCritGender?: number }>;
    };
  }
}

/** Minimum time in seconds between two shouts on the map. */
const APART = 30;
let playing: SoundChannel | null = null;
let shoutedAt = 0;

/** Sound of a character's shout. Some outfits have their own. */
function shoutOf({ m_Info: { id, subJob = 0, roleShowData: look = {} } }: MapEntity): string {
  const { AppearanceConfig: clothes, RoleGenderConfig: voices } = GameModules.Config;
  const { critAtkSound, roleCritGender } = clothes?.[look[ShowDataKey.tui] ?? 0] ?? {};
  return critAtkSound || voices?.[id]?.[roleCritGender || subJob]?.critSoundEff || '';
}

/** Plays the attacker's shout for a critical hit on the map, at most once in 30 s. */
export function playRoleCritSoundEffect(attacker: MapEntity): void {
  if (GameServer.serverTime - shoutedAt > APART) shout(attacker);
}

/** Plays a fighter's shout, unless another one is still to be heard. */
export function shout(attacker: MapEntity): void {
  if (playing?.playing) return;
  shoutedAt = GameServer.serverTime;
  const name = shoutOf(attacker);
  playing = name ? (GameModules.SoundManager?.PlayEffect(name, 1) ?? null) : null;
}
