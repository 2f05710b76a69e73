import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils } from '../../../core/random/MathUtils';
import { EntityType } from '../../entity/BattleEntityData';
import { cast, death, hit, round } from '../../record/events';
import { Attr, type Changes, type EntityRecord, type EventRecord, type FightRecord } from '../../record/types';
import { FightType } from '../fightKinds';
import { skillOf } from '../SkillHelp';

/** A fighter in a locally generated fight. */
interface LocalFighter extends EntityRecord {
  /** Remaining health. */
  tempHp: number;
  /** Skills to choose from. */
  skillids: readonly number[];
}

interface LocalRound {
  battleData: EventRecord;
  isDie: boolean;
}

const { limitInteger, randomArray } = MathUtils;

const DUMMY = 900_001;
const ENDLESS = 999_999_999;
const SHOWN_ROUNDS = 50;
const [PLAIN, CRITICAL] = [999, 9999];
const TEST_HP = 1200;
const TEST_ROUNDS = 100;
/** Percentage of attacks that kill, and range of damage of the others in percent of the health. */
const KILLS = 10;
const DAMAGE = [10, 15] as const;

const DEMO_JOB = 4;
const DEMO_HP = 10_000;
/** The plain attack, which looks like that of the weapon, and its behaviour. */
const [PLAIN_SKILL, PLAIN_BLOW] = [1002, 10_020];
const demoLook = (first: number): Changes => ({
  0: 304,
  301: first + 1,
  302: first + 2,
  303: first + 3,
  309: first + 9,
});

const plainSkillOf = (kungfu: number): number[] => {
  const row = GameModules.Config.RoleKungFuConfig?.[kungfu];
  return row?.atkId ? [row.atkId] : [];
};

function fighter(record: EntityRecord, hp: number, skillids: readonly number[], more: Changes = {}): LocalFighter {
  return { ...record, maxHp: hp, tempHp: hp, vars: { [Attr.Hp]: hp, ...more }, skillids };
}

/** Creates an attack, followed by the opponent's death if his health reaches 0. */
function blow(from: LocalFighter, to: LocalFighter, skill: number, damage: number, isCrit: boolean): LocalRound {
  to.tempHp -= damage;
  const isDie = to.tempHp <= 0;
  const behaviour = skillOf(skill)?.actions?.[0] ?? 0;
  const landed = hit(from.pos, to.pos, isCrit ? 1 : 0, { [Attr.Hp]: -damage });
  const es = [[cast(skill, behaviour, from.pos, to.pos, [[landed]])], ...(isDie ? [[death(to.pos)]] : [])];
  return { battleData: round(1, es, from.pos), isDie };
}

/** Generates fight records without the server: for outfit previews, for trying out skills, and for the host's feed. */
export const LocalBattleHelp = {
  /** Default look of a player, given only his kung-fu and gender. */
  GetShowServerData: (kungfuId: number, subJob: number) => ({
    dbid: '',
    serverId: 0,
    serverName: '',
    name: '',
    level: 1,
    power: 0,
    kungfuId,
    subJob,
    fate: 1,
    petId: 0,
    petSoulId: -1,
    equipMap: {},
    fashionMap: {},
  }),

  /** Outfit preview: the player attacks an indestructible dummy. */
  getFashionBattleData(showInfo: object): FightRecord {
    const { kungfuId: id } = GameModules.RoleModel;
    const skills = [PLAIN_SKILL];
    const left = fighter({ pos: 1, id, type: EntityType.Actor, showInfo: { ...showInfo } }, ENDLESS, skills);
    const right = fighter({ pos: -1, id: DUMMY, type: EntityType.Monster }, ENDLESS, skills);
    const rounds = Array.from({ length: SHOWN_ROUNDS }, (_, i) =>
      LocalBattleHelp.getFashionOneRoundBattleData(left, right, i % 2 === 0),
    );
    const events = rounds.map(({ battleData }) => battleData);
    return { type: FightType.FashionShow, win: 1, entitys: [left, right], events };
  },

  getFashionOneRoundBattleData: (from: LocalFighter, to: LocalFighter, isCrit: boolean): LocalRound =>
    blow(from, to, randomArray(from.skillids) ?? 0, isCrit ? CRITICAL : PLAIN, isCrit),

  /** Creates a fight of the player against a character with the given skills, until one of them dies. */
  getEditorBattleDataByHero(id: number, type: EntityType, skills: readonly number[]): FightRecord {
    const { RoleModel, FashionModel } = GameModules;
    const { kungfuId } = RoleModel;
    const own = { pos: 1, id: kungfuId, type: EntityType.Actor, showInfo: { ...FashionModel.GetShowServerData() } };
    const showInfo = type === EntityType.Actor ? LocalBattleHelp.GetShowServerData(id, 0) : undefined;
    const left = fighter(own, TEST_HP, plainSkillOf(kungfuId), { [Attr.Energy]: 0 });
    const right = fighter({ pos: -1, id, type, showInfo }, TEST_HP, skills, { [Attr.Energy]: 0 });
    const events: EventRecord[] = [];
    for (let i = 0, isOver = false; i < TEST_ROUNDS && !isOver; i++) {
      const [from, to] = i % 2 ? [right, left] : [left, right];
      const { battleData, isDie } = LocalBattleHelp.getBattleData(from, to, KILLS, DAMAGE);
      events.push(battleData);
      isOver = isDie;
    }
    return { type: FightType.Chapter, win: left.tempHp > 0 ? 1 : 0, entitys: [left, right], events };
  },

  /** A random round: `KILLS` percent of the attacks kill, others deal damage within `DAMAGE`. */
  getBattleData(
    from: LocalFighter,
    to: LocalFighter,
    kills: number,
    [least, most]: readonly [number, number],
  ): LocalRound {
    const { tempHp, maxHp = 0 } = to;
    const isDeadly = limitInteger(0, 100) > 100 - kills;
    const share = (hundredths: number) => Math.floor((maxHp * hundredths) / 100);
    const damage = isDeadly ? tempHp : limitInteger(share(least), share(most));
    return blow(from, to, randomArray(from.skillids) ?? 0, damage, MathUtils.limit(0, 100) > 50);
  },

  /** The player's four attacks do not defeat the enemy; the enemy's first one defeats him. */
  getTTFeedNewFakeBattleData(): FightRecord {
    const [left, right] = [31_100, 29_150].map((look, i) => {
      const showInfo = { ...GameModules.FashionModel.CreateEmptyShowInfo(DEMO_JOB, 0), fashionMap: demoLook(look) };
      const pos = i ? -1 : 1;
      const record = { pos, id: DEMO_JOB, type: EntityType.Actor, showInfo };
      return fighter(record, DEMO_HP, plainSkillOf(DEMO_JOB), { [Attr.Energy]: 0 });
    });
    const strike = (from: number, damage: number, kind: number, isCrit = false, next?: EventRecord): EventRecord => {
      const landed = hit(from, -from, isCrit ? 1 : 0, { [Attr.Hp]: -damage });
      const event = cast(PLAIN_SKILL, PLAIN_BLOW, from, -from, [[landed]], kind);
      if (next) event.es?.push([next]);
      return event;
    };
    const follows = [1836, 2192, 1922].reduceRight<EventRecord | undefined>(
      (next, damage) => strike(1, damage, 2, false, next),
      undefined,
    );
    const events = [
      round(0),
      round(1, [[strike(1, 1825, 0, false, follows)], [strike(-1, 12_685, 0, true, death(1))]], 0),
    ];
    return { type: FightType.EditorTest, win: 0, entitys: [left, right], events };
  },
};
