/*
 * Runs the server's side of the daily guild hunt. Shared progress (damage, fights, cheers, log)
 * lives in the guild's hunt, while each player's own count, cheers and claimed thresholds live in
 * his record; a player's fight or cheer has to update both. Bots have no request of their own:
 * their deeds are made up for when a member enters or joins, and on world ticks. Both parts are
 * bound to a day, so a new day starts from empty ones without a reset here.
 */
import { FightType } from '../../src/battle/fight/fightTypes';
import { Attr } from '../../src/battle/record/types';
import { System } from '../../src/core/ids';
import { Right } from '../../src/guild/alliance/rules';
import {
  damageIn,
  dueThresholds,
  fightsLeft,
  isHunter,
  mostCheers,
  rewardsBetween,
  thresholdsOf,
} from '../../src/guild/hunting/rules';
import { addAttributes } from '../../src/ui/values/attributes';
import { momentOf } from '../alliance/days';
import { type Guild, type GuildMember, guildOf, guildsOf, listeners, residentsOf, withRight } from '../alliance/guilds';
import { remark } from '../alliance/people';
import { reached } from '../alliance/talk';
import type { Context, WorldContext } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { pick } from '../core/pick';
import { wearingPlan } from '../equip/plans';
import { fightBetween } from '../fights';
import { hitterSide, monsterSide, type Side } from '../fights/contenders';
import { give, type Stack } from '../items/counts';
import { changeHunt, huntOf, ownPart, payForgotten, stateOf, tellOthers } from './hunts';

/** Growth of the boss per guild level. */
const GROWTH = 0.3;
/**
 * Average maximum of the damage that counts for a fight of a bot, as a part of the last threshold. Otherwise bots alone would reach all
 * thresholds every day.
 */
const MOST_BY_BOT = 1 / 200;
/** Ids for `momentOf`: first cheer and first fight of a bot. */
const [FIRST_CHEER, FIRST_FIGHT] = [20, 21];

const ownGuild = (context: Context): Guild => withRight(context, Right.Leave);

/** The player with the bonus of his guild's cheers. */
function hunterOf(context: Context, guild: Guild): Side {
  const { contender, entity } = hitterSide(context);
  const { guildBossPlusAttrs } = context.tables.GuildBaseConfig ?? {};
  // The bonus depends on the number of cheers in the guild, not on who cheered, so a cheer helps
  // every later hunter of the day.
  const attrs = addAttributes({ ...contender.attrs }, guildBossPlusAttrs, huntOf(context, guild).assists.length);
  return { contender: { ...contender, attrs }, entity };
}

/** Runs a fight against the boss, who cannot be defeated. Only the damage counts. */
function attack(context: Context, guild: Guild) {
  const boss = monsterSide(context, context.tables.GuildBaseConfig?.guildBossId ?? 0);
  if (!boss) throw new Refusal('暂未开放');
  // Level 1 leaves the boss as configured; level 3 gives 1 + 0.3 * 2 = 1.6, so an attack of 1,000
  // becomes 1,600. Only attack and defence grow.
  const strength = 1 + GROWTH * (guild.level - 1);
  const { attrs } = boss.contender;
  boss.contender.attrs = {
    ...attrs,
    [Attr.Attack]: attrs[Attr.Attack] * strength,
    [Attr.Defence]: attrs[Attr.Defence] * strength,
  };
  const fightResult = fightBetween(context, FightType.GuildBoss, hunterOf(context, guild), boss);
  const { id, name, account } = context.player;
  const last = thresholdsOf(context.tables).at(-1);
  // For a last threshold of 5,000,000 the base is 25,000, and a random value from 0 to 1 spreads
  // it from 18,750 to 31,250. Without thresholds the limit is 0, and fights of bots add nothing.
  const most = Math.round(MOST_BY_BOT * (last?.damage ?? 0) * (0.75 + 0.5 * context.random()));
  // A record without an account is a bot. Damage of players is not limited.
  const damage = account ? damageIn(fightResult) : Math.min(damageIn(fightResult), most);
  // Records the fight for the guild only. The player's own count is left to the caller.
  changeHunt(context, guild, (hunt) => {
    hunt.damage += damage;
    hunt.fights[id] = (hunt.fights[id] ?? 0) + 1;
    hunt.log.push({ name: name || '无名修士', damage });
  });
  return fightResult;
}

/** Lets bots cheer and then fight at their hours. Returns whether anything changed. */
function hunt(context: WorldContext, guild: Guild): boolean {
  const { now } = context;
  const { guildBossCount = 0, guildBossId = 0 } = context.tables.GuildBaseConfig ?? {};
  // Without a boss, `attack` would throw a refusal in the middle of a world tick or a login.
  if (!context.tables.MonsterConfig?.[guildBossId]) return false;
  // Reserve cheers for players, so that latecomers can still cheer.
  const hasToCheer = ({ playerid }: GuildMember) =>
    context.server.players.get(playerid) && !huntOf(context, guild).assists.includes(playerid);
  // With 10 cheers allowed and 3 players who have not cheered yet, bots stop at 7. Players who are
  // offline keep their place too.
  const most = mostCheers(context.tables, guild.level) - guild.members.filter(hasToCheer).length;
  let isNews = false;
  for (const person of residentsOf(context, guild)) {
    // Read again for each bot, because `changeHunt` stores a changed copy and an object read
    // earlier would miss the latest cheers.
    const { assists, fights } = huntOf(context, guild);
    const { id } = person;
    const comes = (deed: number) => momentOf(now, id, deed) <= now;
    if (comes(FIRST_CHEER) && !assists.includes(id) && assists.length < most) {
      changeHunt(context, guild, (one) => one.assists.push(id));
      isNews = true;
    }
    // Counts the fights whose moment has passed. If two of two are due and one is recorded, the
    // loop below makes one more. Repeated calls therefore add nothing, and a late call catches up
    // on the day so far.
    const due = Array.from({ length: guildBossCount }, (_, i) => comes(FIRST_FIGHT + i)).filter(Boolean).length;
    for (let i = fights[id] ?? 0; i < due; i++) {
      attack(context.of(person), guild);
      isNews = true;
    }
  }
  return isNews;
}

/** Whether a player in the guild is online, or may still expect rewards for today's hunt. */
const isFollowed = (context: WorldContext, guild: Guild): boolean =>
  listeners(context, guild).length > 0 ||
  Object.keys(huntOf(context, guild).fights).some((id) => context.server.players.get(id));

/** Claims all available rewards, once. */
function takeDue(context: Context, guild: Guild): Stack[] {
  // The thresholds are marked as claimed here, but the goods are only returned. A caller that
  // drops them loses them for the player, since a second call finds nothing due.
  const due = dueThresholds(stateOf(context, guild), context.tables);
  const part = ownPart(context);
  context.player.hunting = { ...part, claimed: [...part.claimed, ...due.map(({ id }) => id)] };
  return due.flatMap(({ rewards }) => rewards);
}

function tell(context: Context, guild: Guild): void {
  // Must come before the push, so that the state includes what the bots have done up to now.
  hunt(context, guild);
  context.push('guildBoss', stateOf(context, guild));
}

/** Daily guild hunt: all members fight the same boss. */
export const hunting: Feature = {
  prepare(player) {
    player.hunting ??= { day: 0, guild: 0, count: 0, assists: 0, claimed: [] };
  },
  entered(context) {
    const guild = guildOf(context, context.player.id);
    if (guild) tell(context, guild);
  },
  joinedGuild: tell,
  leavesGuild: takeDue,
  newDay(context) {
    const guild = guildOf(context, context.player.id);
    if (guild) context.push('guildBoss', stateOf(context, guild));
    return undefined;
  },
  seasons: payForgotten,
  tickWorld(context) {
    // `hunt` runs only for followed guilds, and members are told only if a bot did something.
    for (const guild of guildsOf(context))
      if (isFollowed(context, guild) && hunt(context, guild)) tellOthers(context, guild);
  },
  fights: {
    [FightType.GuildBoss](context) {
      const guild = ownGuild(context);
      const part = ownPart(context);
      // The count comes from the player's part, whatever guild he fought for, so changing guilds
      // gives no new fights.
      if (!context.player.unlock.unlocked.includes(System.Guild) || !fightsLeft(part, context.tables))
        throw new Refusal('今日狩猎次数已用完');
      // Has to be read before the attack, which raises the total.
      const before = huntOf(context, guild).damage;
      const fightResult = wearingPlan(context, System.GuildHunt, () => attack(context, guild));
      // Written after the attack, so a refusal in there costs no fight. It must also precede
      // `stateOf` below, which reads the new count.
      context.player.hunting = { ...part, guild: guild.id, count: part.count + 1 };
      tellOthers(context, guild, context.player.id);
      const hunt = stateOf(context, guild);
      const name = context.player.name || '道友';
      // Announces the player only if his own fight took the total past a threshold with rewards,
      // say from 900 to 1,100 with one at 1,000. The name is inserted by a function because
      // `replace` would interpret `$` patterns in a plain string.
      if (rewardsBetween(thresholdsOf(context.tables), before, hunt.damage).length)
        remark(
          context,
          guild,
          pick(context.random, reached).replace('{0}', () => name),
        );
      context.push('guildBoss', hunt);
      return { fightResult };
    },
  },
  requests: {
    guildHuntingAssist(context) {
      const guild = ownGuild(context);
      const part = ownPart(context);
      const { guildBossPlusDailyCount = 0 } = context.tables.GuildBaseConfig ?? {};
      // The three checks run before anything is changed, so a refused cheer uses up neither the
      // player's allowance nor a place in the guild.
      if (!isHunter(stateOf(context, guild), context.tables)) throw new Refusal('今日已为别的仙盟狩猎');
      if (part.assists >= guildBossPlusDailyCount) throw new Refusal('今日助威次数已用完');
      if (huntOf(context, guild).assists.length >= mostCheers(context.tables, guild.level))
        throw new Refusal('仙盟助威已满');
      changeHunt(context, guild, ({ assists }) => assists.push(context.player.id));
      context.player.hunting = { ...part, assists: part.assists + 1 };
      // Leaves nobody out, unlike after a fight: the answer is empty, so the player who cheered
      // also gets the new list this way.
      tellOthers(context, guild);
      return {};
    },
    guildHuntingReward(context) {
      // If nothing is due, no threshold gets marked, so the refusal below leaves the claims as
      // they were.
      const goods = takeDue(context, ownGuild(context));
      if (!goods.length) throw new Refusal('还不能领取');
      context.push('guildBossChange', { claimed: context.player.hunting.claimed });
      return { rewardInfo: give(context, goods) };
    },
  },
};
