import { System } from '../../core/ids';
import { feature, type RedCheck } from '../../core/modules/feature';
import { type ClassName, registry } from '../../core/modules/registry';

/** The window says itself when there is something to do in it. */
const asked = (window: ClassName): RedCheck => ({
  when: () => registry.get(window)?.checkShowRedPoint(),
  after: () => registry.get(window)?.redEventListFun() ?? [],
});

export const topArena = feature({
  system: System.TopArena,
  red: {
    TopArenaGuess: asked('TopArenaGuessPanel'),
    TopArenaGift: asked('TopArenaPackView'),
    TopArenaWorship: asked('TopArenaCelebrateShow'),
    TopArenaFund: asked('TopArenaFundView'),
    TopArenaShop: asked('TopArenaShopView'),
    TopArenaTask: asked('TopArenaTaskView'),
  },
});
