import { featureEntries } from '../../core/modules/feature';
import type { ClassName } from '../../core/modules/registry';
import { tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import type { Button, DisplayObject } from '../../engine';
import { openWindow } from '../../ui/windows';
import type { PlayerDetail } from './detail';

/** Display of another player's growth system: picture, and window or message for a tap. */
export interface OthersView {
  /** Picture of the equipped object. Undefined shows the default. */
  icon?(player: PlayerDetail): string | false | undefined;
  scale?: number;
  has(player: PlayerDetail): unknown;
  window?: ClassName;
  args?(player: PlayerDetail): unknown[];
  /** Text id of the message if the player has none. */
  missing(player: PlayerDetail): number;
}

/** Button → system, as registered by the features. */
const systems = (): Record<string, OthersView> => Object.fromEntries(featureEntries('others'));

const USUAL = new WeakMap<Button, [icon: Button['icon'], scale: number]>();

/** Shows on each button what the player has in this system. */
export function showSystems(buttons: Record<string, unknown>, player: PlayerDetail): void {
  for (const [name, { icon, scale = 1, has, missing }] of Object.entries(systems())) {
    const button = buttons[name] as Button & {
      iconDisplay?: { scaleX: number; scaleY: number };
      plate?: DisplayObject;
    };
    if (!USUAL.has(button)) USUAL.set(button, [button.icon, 1]);
    const picture = icon?.(player);
    button.icon = picture || USUAL.get(button)![0];
    // Ordinary icons need a background plate.
    UIUtils.SetVisible(button.plate, !!picture);
    const size = picture ? scale : 1;
    if (button.iconDisplay) Object.assign(button.iconDisplay, { scaleX: size, scaleY: size });
    // Pets are available even without a main pet.
    const isLocked = !has(player) && !(name === 'petBtn' && player.pet);
    UIUtils.setRoleButtonLock(button, isLocked);
    if (name === 'petSoulBtn') UIUtils.setIncludeInLayoutVisible(button, !missing(player) && !!has(player));
  }
}

export function openSystem(name: string, player: PlayerDetail): void {
  const system = systems()[name];
  if (!system) return;
  if (system.window && system.has(player)) openWindow(system.window, ...(system.args?.(player) ?? []));
  else if (system.missing(player)) tip(system.missing(player));
}

export const systemButtons = (): string[] => Object.keys(systems());
