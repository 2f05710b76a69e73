/*
 * Connects the tournament to the rest of the game: its entrance icon, a jump, the red dots and the
 * raid class for both kinds of fight. The icon, its `TapExcute` and the jump share one way in,
 * which asks the main window's own check before opening it behind the clouds.
 */
import { FightType, TopArenaRaid } from '../../battle/fight/fightKinds';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { type ClassName, registry } from '../../core/modules/registry';
import { entry } from '../../ui/entries/entry';
import { openBehindClouds, opens } from '../../ui/entries/questions';
import { TopArenaMainView } from './TopArenaMainView';

const WINDOW = 'TopArenaMainView';
const enter = (): void => {
  if (TopArenaMainView.openCheck()) openBehindClouds(WINDOW);
};

/** Visible during a season. Posters and jumps use the same rule. */
export const TopArenaIconRule = entry(
  {
    window: WINDOW,
    shown: () => opens(WINDOW),
    // The entrance adds no red dot of its own.
    red: () => false,
    draw: (rule) => rule.countTo(GameModules.TopArenaModel.GetTopArenaEndTime()),
    tap: enter,
  },
  { TapExcute: enter },
);

/** Each window determines its own red dot. */
const asked = (window: ClassName) => () => registry.get(window)?.checkShowRedPoint();

/**
 * The red dot functions look up their window by name when they are called, not when this object is
 * built. A name that is not registered yields undefined, which counts as no dot.
 */
export const topArena = feature({
  system: System.TopArena,
  jumps: { 411: enter },
  red: {
    TopArena: { icon: TopArenaIconRule },
    TopArenaGuess: asked('TopArenaGuessPanel'),
    TopArenaGift: asked('TopArenaPackView'),
    TopArenaWorship: asked('TopArenaCelebrateShow'),
    TopArenaFund: asked('TopArenaFundView'),
    TopArenaShop: asked('TopArenaShopView'),
    TopArenaTask: asked('TopArenaTaskView'),
  },
  fights: { [FightType.TopArena]: TopArenaRaid, [FightType.TopArenaFinal]: TopArenaRaid },
});
