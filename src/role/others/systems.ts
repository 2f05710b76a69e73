import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { UIUtils } from '../../core/ui/UIUtils';
import type { Button, DisplayObject } from '../../engine';
import { openWindow } from '../../ui/neighbours';
import type { PlayerDetail } from './detail';

/** How a growth system of another player shows: its picture, and the window or the words that answer a tap. */
interface SystemView {
  button: string;
  /** The picture of what he uses; none is the usual one. */
  icon?(player: PlayerDetail): string | false | undefined;
  scale?: number;
  has(player: PlayerDetail): unknown;
  window: string;
  args?(player: PlayerDetail): unknown[];
  /** Said when he lacks it. */
  missing(player: PlayerDetail): number;
}

const NOT_YET = 30032617;
const itemIcon = (id: number | undefined): string | undefined => (id ? ResDataPath.GetImgByID(id) : undefined);

const SYSTEMS: readonly SystemView[] = [
  {
    button: 'formationBtn',
    icon: ({ formation }) => itemIcon(formation?.equippedId),
    scale: 0.75,
    has: ({ formation }) => (formation?.equippedId ?? 0) > 0,
    window: 'OtherPlayerFormationDetailPanel',
    args: ({ formation }) => [formation],
    missing: () => 30032113,
  },
  {
    button: 'mountBtn',
    icon: ({ sword }) => itemIcon(sword?.id),
    has: ({ sword }) => sword,
    window: 'OtherPlayerSwordDetailPanel',
    args: ({ sword }) => [sword],
    missing: () => 30030641,
  },
  {
    button: 'fateBtn',
    has: ({ gemAttr }) => gemAttr,
    window: 'OtherPlayerGemDetailPanel',
    args: ({ gemAttr }) => [{ ...gemAttr }],
    missing: () => 30035765,
  },
  {
    button: 'petBtn',
    icon: ({ pet }) => itemIcon(pet?.[0]?.id),
    scale: 0.85,
    has: ({ pet }) => pet?.[0],
    window: 'OtherPlayerPetDetailPanel',
    args: ({ pet }) => [pet],
    missing: ({ pet }) => (pet ? 30032327 : 30020312),
  },
  {
    button: 'petSoulBtn',
    has: ({ petSoul }) => petSoul,
    window: 'OtherPlayerPetSoulDetailPanel',
    args: ({ petSoul }) => [petSoul],
    missing: () => 0,
  },
  {
    button: 'spiritBtn',
    icon: ({ spirit }) => itemIcon(spirit?.id),
    scale: 0.75,
    has: ({ spirit }) => (spirit?.id ?? 0) > 0,
    window: 'OtherPlayerSpiritDetailPanel',
    args: ({ spirit }) => [spirit],
    missing: () => 30035502,
  },
  {
    button: 'fishBtn',
    has: ({ fish }) => fish,
    window: 'OtherPlayerFishDetailPanel',
    args: ({ fish }) => [fish],
    missing: () => 30035844,
  },
  {
    button: 'artifactBtn',
    icon: ({ artifact }) => artifact?.[1] && ResDataPath.GetArtifactMainPanelIconShow(artifact[1].id),
    has: ({ artifact }) => artifact?.[1],
    window: 'OtherPlayerArtifactDetailPanel',
    args: ({ artifact, orb = {} }) => [artifact, orb],
    missing: () => 30035031,
  },
  {
    button: 'valhallaBtn',
    has: ({ valhalla }) => valhalla,
    window: 'OtherPlayerValhallaDetailPanel',
    args: ({ valhalla, valhallaFormation }) => [valhalla, valhallaFormation],
    missing: () => 30036066,
  },
  {
    button: 'bloodlineBtn',
    icon: ({ bloodline }) => itemIcon(bloodline?.id),
    scale: 0.85,
    has: ({ bloodline }) => bloodline,
    window: 'OtherPlayerBloodlineDetailPanel',
    args: ({ bloodline }) => [bloodline],
    missing: () => 30036637,
  },
  {
    button: 'curIosBtn',
    has: ({ curiosAttr }) => curiosAttr,
    window: 'OtherPlayerCuriosDetailPanel',
    args: ({ curiosAttr }) => [{ ...curiosAttr }],
    missing: () => 30020313,
  },
  {
    button: 'elfBtn',
    has: ({ elf }) => elf,
    window: 'OtherPlayerElfDetailPanel',
    args: ({ elf }) => [elf],
    missing: () => 30095026,
  },
  { button: 'lockBtn1', has: () => false, window: '', missing: () => NOT_YET },
  { button: 'lockBtn2', has: () => false, window: '', missing: () => NOT_YET },
];

const USUAL = new WeakMap<Button, [icon: Button['icon'], scale: number]>();

/** Shows on each button what the player has there. */
export function showSystems(buttons: Record<string, unknown>, player: PlayerDetail): void {
  for (const { button: name, icon, scale = 1, has, missing } of SYSTEMS) {
    const button = buttons[name] as Button & {
      iconDisplay?: { scaleX: number; scaleY: number };
      plate?: DisplayObject;
    };
    if (!USUAL.has(button)) USUAL.set(button, [button.icon, 1]);
    const picture = icon?.(player);
    button.icon = picture || USUAL.get(button)![0];
    // The usual signs bring a plate of their own.
    UIUtils.SetVisible(button.plate, !!picture);
    const size = picture ? scale : 1;
    if (button.iconDisplay) Object.assign(button.iconDisplay, { scaleX: size, scaleY: size });
    // A player without a main pet has pets all the same.
    const isLocked = !has(player) && !(name === 'petBtn' && player.pet);
    UIUtils.setRoleButtonLock(button, isLocked);
    if (name === 'petSoulBtn') UIUtils.setIncludeInLayoutVisible(button, !missing(player) && !!has(player));
  }
}

export function openSystem(name: string, player: PlayerDetail): void {
  const system = SYSTEMS.find(({ button }) => button === name);
  if (!system) return;
  if (system.has(player)) openWindow(system.window, ...(system.args?.(player) ?? []));
  else if (system.missing(player)) GameModules.UserTips?.showTipsByLangId(system.missing(player));
}

export const systemButtons: readonly string[] = SYSTEMS.map(({ button }) => button);
