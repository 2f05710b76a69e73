/*
 * Connects the temple to the shared systems of the game: the icons of the temple and its shop, a
 * jump target, two kinds of fight and a red dot. The rules are evaluated through callbacks, which
 * read the config tables and models at the time of the call. The shop icon depends on the exchange
 * dates of the player's recharge area, compared with the server's time.
 */
import { ArenaBattleRaid, FightType, TempleGuessBattleRaid } from '../../battle/fight/fightKinds';
import { DAY } from '../../core/dates/days';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { type Any, classOf, closeWindow, seen, table } from '../../ui/entries/questions';
import { system } from '../../ui/entries/system';
import { TEMPLE_MAP } from './messages';

const MENU = 'MainPopupMenuView';

function openTemple(): void {
  // Nothing is preloaded and no cloud appears unless the check of the window passes.
  if (!classOf('TempleMainPanel')?.openCheck(true)) return;
  GameModules.CommonRaidModel.preloadGround(TEMPLE_MAP);
  GameModules.ViewManager.showCloud(() => {
    const temple: Any = GameModules.ViewManager.open(classOf('TempleMainPanel'));
    // If no window was created, the cloud has to be hidden here, and the menu stays open.
    if (!temple) return GameModules.ViewManager.hideCloud();
    temple.contentGr.alpha = 0;
    closeWindow(MENU);
  });
}

/** Number of unfinished temple tasks. */
const getTaskLeftCount = (): number => {
  const rows = table('TempleTaskConfig');
  const tasks: { id: number; count: number }[] = Object.values(classOf('TempleTaskPartData')?.getTaskInfos() ?? {});
  // Tasks without a config row are left out. With 3 required times, a count of 2 is unfinished and
  // a count of 3 is not.
  return tasks.filter(({ id, count }) => rows[id] && count < rows[id].times).length;
};

export const TempleIconRule = system(
  {
    system: System.Temple,
    window: 'TempleMainPanel',
    red: () => !seen('Temple'),
    tap: openTemple,
  },
  { getTaskLeftCount },
);

/** Maximum remaining time for which a countdown is shown. */
const COUNTED = 30 * DAY;

/** Dates of the exchange of items from the temple. */
const exchange = () => table('TempleOpenConfig')[GameModules.RechargeModel?.getRechargeArea()];

export const TempleShopIconRule = Type()(
  entry({
    window: 'TempleShopPanel',
    shown() {
      const days = GameModules.TempleModel?.checkIsInGame() && exchange();
      // The start belongs to the period, the end does not. Without a row for the area, the result
      // is falsy.
      return days && days.exchangeStartTime <= now() && now() < days.exchangeEndTime;
    },
    red: () => false,
    draw(rule) {
      const { exchangeEndTime = 0 } = exchange() ?? {};
      if (exchangeEndTime - now() < COUNTED) rule.countTo(exchangeEndTime);
    },
  }),
);

/**
 * The shop rule above uses this constant inside its callbacks, so they must not run before this
 * line has been reached.
 */
const now = (): number => GameModules.GameServer.serverTimeMilli;

export const temple = feature({
  jumps: { 409: ['TempleMainPanel'] },
  fights: {
    [FightType.TempleGuess]: TempleGuessBattleRaid,
    [FightType.TempleArena]: { ...ArenaBattleRaid, window: 'BattleOverWindows' },
  },
  red: {
    RAID_9: TempleIconRule.checkShowRedPoint,
  },
});
