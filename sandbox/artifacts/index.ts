/*
 * Keeps a player's artifacts on the server: hands them out, raises them, wears them, takes them
 * apart and brings the worn ones into fights. The player's list owns the artifact records, while
 * the equipment presets hold just their uids, so an artifact that a preset names must not leave
 * the list. Requests find a record by uid, check it, let `step` or `take` handle the price, then
 * change the record in place and answer with it. New artifacts go through `add`, which numbers
 * them and puts them into empty preset slots. The random source is a parameter of the drawing
 * functions, so bots can be built from a source of their own.
 */
import { artifactSkillRule, elementSkillRule } from '../../content/artifacts/skills';
import { FORGE_UP, festivalLuck } from '../../src/activity/forgeUp/rules';
import { Pos } from '../../src/battle/record/positions';
import { Share, System } from '../../src/core/ids';
import {
  canForge,
  canQuench,
  elementGroups,
  elementsOf,
  type ForgeLuck,
  forgeChances,
  forgeCost,
  isBreakthrough,
  levelMax,
  luckyExtras,
  quenchCost,
  returnsOf,
  upgradeCost,
  upgradeRow,
} from '../../src/growth/artifacts/growing';
import {
  type Artifact,
  type ArtifactInfo,
  type ArtifactTables,
  ArtifactType,
  attributesOf,
  byType,
  type Element,
  elementFits,
  elementSkill,
  fitGroupOf,
  mainValue,
  otherGroups,
  qualityOf,
  rowOf,
  skillIdOf,
  starsOf,
  TYPES,
  typeOf,
  type Worn,
} from '../../src/growth/artifacts/rules';
import { dropRecords, putRecord, recordOf } from '../../src/growth/base/records';
import type { Answer } from '../../src/net/protocol/messages';
import { type Attributes, addAttributes } from '../../src/ui/values/attributes';
import { isRunning } from '../activity/runs';
import type { Context } from '../core/Context';
import { type Feature, Refusal } from '../core/Feature';
import { fieldsOf, ids, whole } from '../core/fields';
import type { Player } from '../core/records';
import { step } from '../core/step';
import { choicesOf, openPresets } from '../equip';
import { pick } from '../equip/pieces';
import type { Ally } from '../fights/contenders';
import { improved } from '../fights/skills';
import { countOf, give, moveIn, take } from '../items/counts';
import { ownLookOf } from '../looks';

declare module '../core/records' {
  interface Player {
    /**
     * `newest` is the last uid handed out. `maxLevel` is the highest level reached so far and
     * stays when that artifact leaves the list.
     */
    artifacts: { artifacts: Artifact[]; newest: number; maxLevel: number };
  }
}

declare module '../equip' {
  interface Choices {
    /**
     * Maps an artifact type to the uid worn in this preset. Absent until something is put on.
     */
    artifact?: Worn;
  }
}

const ITEM_TYPE = 16;
const SECOND = 210;
const QUENCHING = 225;
/** Artifacts given when their system is unlocked. */
const FIRST: Record<ArtifactType, number> = { [ArtifactType.Main]: 16_411, [ArtifactType.Second]: 16_451 };
/**
 * Each type has its own unlock, so code that handles both types asks here instead of relying on
 * the default of `isOpen`.
 */
const SYSTEMS: Record<ArtifactType, number> = { [ArtifactType.Main]: System.Artifacts, [ArtifactType.Second]: SECOND };
/**
 * Upper limit for uids and item ids that come in with requests and commands.
 */
const MOST_ID = 2 ** 31;
const HOUR = 3_600_000;
/** The number of additional attributes of a new artifact. */
const EXTRAS = 2;
/** Maximum number of different extra attributes. Further ones increase existing values. */
const MOST_EXTRAS = 4;
/** Acts every third round. */
const EVERY = 3;

const isOpen = ({ player }: Context, system: number = System.Artifacts): boolean =>
  player.unlock.unlocked.includes(system);
/**
 * With `random` below 1 the index stays inside the list: 4 items and 0.74 give floor(2.96) = 2. An
 * empty list yields undefined in spite of the return type, and `addExtra` relies on that.
 */
const oneOf = <Item>(random: () => number, items: readonly Item[]): Item => items[Math.floor(random() * items.length)];
/**
 * 0 percent never succeeds and 100 always does, because `random` stays below 1.
 */
const happens = (random: () => number, percent: number): boolean => random() * 100 < percent;

/**
 * Read only: without worn artifacts this is a fresh object, so writing to it would store nothing.
 * Code that equips assigns `choices.artifact` instead.
 */
const wornOf = (player: Player): Worn => choicesOf(player).artifact ?? {};
/** Whether an artifact is equipped in the current or another preset. */
const isUsed = ({ equip }: Player, uid: number): boolean =>
  Object.values(equip.choices).some(({ artifact }) => Object.values(artifact ?? {}).includes(uid));

/**
 * Searches the list of the requesting player alone, so a uid taken from another player's artifact
 * finds nothing or one of his own.
 */
function artifactOf({ player }: Context, uid: unknown): Artifact {
  const artifact = recordOf(player.artifacts.artifacts, whole(uid, 1, MOST_ID));
  if (!artifact) throw new Refusal('法宝不存在');
  return artifact;
}

// ---- new artifacts

/** Adds an extra attribute, or increases an existing one. */
function addExtra(tables: ArtifactTables, artifact: Artifact, random: () => number): void {
  // The quality decides which attributes can appear and their base values. A quality without an
  // entry gives an empty pool.
  const pool = tables.ArtifactBaseConfig?.extraAttrs[qualityOf(tables, artifact)] ?? {};
  const known = artifact.extraAttrs.map(({ type }) => type);
  // Object keys are strings, so they become numbers before the comparison with the stored types.
  const others = Object.keys(pool)
    .map(Number)
    .filter((type) => !known.includes(type));
  // With 2 of 4 attributes taken, an unused type is drawn. With 4 taken, or with the pool used up,
  // one of the existing types grows instead.
  const isNew = others.length > 0 && known.length < MOST_EXTRAS;
  const type = oneOf(random, isNew ? others : known);
  // Nothing to draw from: the pool is empty and the artifact has no extra attribute yet.
  if (!type) return;
  // Varies the base value between 80 and 120 percent. A base of 50 and a draw of 0.25 give 50 *
  // 0.9 = 45.
  const value = Math.round(pool[type] * (0.8 + random() * 0.4));
  const own = artifact.extraAttrs.find((extra) => extra.type === type);
  if (own) own.value += value;
  else artifact.extraAttrs.push({ type, value });
}

/** Random initial stars of artifacts that come with a skill. */
function bornStars({ SpecialArtifactConfig }: ArtifactTables, id: number, random: () => number): number {
  // The keys are star counts and the values their weights. `pick` returns a position among the
  // values, and keys and values share the same order, so that position also finds the star count.
  // Artifacts without such a row start with 0 stars.
  const weights = SpecialArtifactConfig?.[id]?.skillStar;
  return weights ? Number(Object.keys(weights)[pick(Object.values(weights), random)]) : 0;
}

/** Creates an artifact without adding it to a player. */
export function makeArtifact(tables: ArtifactTables, id: number, random: () => number): Artifact {
  // The first initial attribute sets the type of the main attribute. Its value comes from
  // `mainValue` at level 1, as for later levels in `rise`.
  const { id: type = 0 } = rowOf(tables, { id })?.initAttrs[0] ?? {};
  const skillLv = bornStars(tables, id, random);
  const artifact: Artifact = {
    uid: 0,
    id,
    attr: { type, value: mainValue(tables, { id }, 1), level: 1 },
    extraAttrs: [],
    count: 0,
    forgeTime: 0,
    forgeName: '',
    skillGroup: 0,
    skillLv,
    lock: 0,
    quenchLv: 0,
    element: 0,
    eSkillGroup: 0,
    refreshCache: null,
    auctionLimit: 0,
  };
  // Needs the finished record, since the fitting skill group is looked up from the artifact
  // itself. Without stars the group stays 0 until the first forging.
  if (skillLv) artifact.skillGroup = fitGroupOf(tables, artifact);
  for (let i = 0; i < EXTRAS; i++) addExtra(tables, artifact, random);
  return artifact;
}

/** Equips an artifact in all unlocked presets that have none of its type. */
function fillPresets({ player, tables }: Context, artifact: Artifact): void {
  const type = typeOf(tables, artifact);
  // The existing choices are spread last and therefore win: a preset that already wears uid 7 of
  // this type keeps 7, and only an empty slot takes the new uid.
  for (const choices of openPresets(player)) choices.artifact = { [type]: artifact.uid, ...choices.artifact };
}

function add(context: Context, artifact: Artifact): Artifact {
  const { player } = context;
  // Uids count up per player and are not reused after an artifact is gone. An artifact taken over
  // from someone else gets a new one here, before `putRecord` and `fillPresets` use it.
  artifact.uid = ++player.artifacts.newest;
  putRecord(player.artifacts.artifacts, artifact);
  ownLookOf(context, artifact.id);
  // An artifact that arrives already upgraded also counts for the highest level.
  player.artifacts.maxLevel = Math.max(player.artifacts.maxLevel, artifact.attr.level);
  fillPresets(context, artifact);
  return artifact;
}

/**
 * Uses the random source of the context unless the caller brings its own, as `settle` does.
 */
const create = (context: Context, id: number, random = context.random): Artifact =>
  add(context, makeArtifact(context.tables, id, random));

/**
 * Can be negative when the list is longer than the capacity, so callers compare with less than 1
 * and not with 0.
 */
const roomOf = ({ player, tables }: Context): number =>
  (tables.ArtifactBaseConfig?.capacity ?? 0) - player.artifacts.artifacts.length;

/** Removes an artifact from its owner. Returns undefined if he does not own it or if a preset uses it. */
export function partWith({ player }: Context, uid: number): Artifact | undefined {
  // The presets are checked first, because a removed artifact would leave its uid behind in them.
  // An unknown uid removes nothing, and the first element of the result is then undefined.
  return isUsed(player, uid) ? undefined : dropRecords(player.artifacts.artifacts, [uid])[0];
}

/** Adds an existing artifact to a player. Returns false if his bag is full. */
export function takeOver(context: Context, artifact: Artifact): boolean {
  // Checked before anything changes, so after false the caller still holds the artifact and can
  // keep it waiting.
  if (roomOf(context) < 1) return false;
  // The copy receives the new uid, so the object of the caller keeps its old one.
  context.push('artifacts', { artifacts: [add(context, { ...artifact })] });
  return true;
}

/** Gives the first artifact of each type when its system is unlocked. */
function learn(context: Context): void {
  // Safe to repeat: `create` fills the empty slot, so the next call no longer finds that type
  // missing.
  const missing = TYPES.filter((type) => isOpen(context, SYSTEMS[type]) && !wornOf(context.player)[type]);
  if (missing.length) context.push('artifacts', { artifacts: missing.map((type) => create(context, FIRST[type])) });
}

/** Adds artifacts from rewards. Sends those for which there is no room by mail. */
function arrive(context: Context, id: number, count: number): { artifacts: Artifact[] } | undefined {
  // The room is measured once, before the first artifact is created.
  const artifacts = moveIn(context, { id, count }, roomOf(context), () => create(context, id), {
    title: '法宝已满',
    text: '以下法宝无处安放，请整理后领取。',
  });
  if (artifacts) context.push('artifacts', { artifacts });
  return artifacts && { artifacts };
}

const infoOf = (context: Context): ArtifactInfo => {
  const { artifacts } = context.player.artifacts;
  return { artifactMap: byType(context.tables, artifacts), equipMap: wornOf(context.player) };
};

// ---- artifacts grow

function rise(context: Context, artifact: Artifact, level: number, random = context.random): void {
  const tables = context.tables;
  // Goes up one level at a time so that no breakthrough is skipped: a jump from 1 to 50 draws an
  // extra attribute at each breakthrough level on the way.
  while (artifact.attr.level < level) {
    artifact.attr.level++;
    if (isBreakthrough(tables, artifact.attr.level)) addExtra(tables, artifact, random);
  }
  // Computed from `level` and not from the stored level, so callers must not pass a level below
  // the current one.
  artifact.attr.value = mainValue(tables, artifact, level);
  const { artifacts } = context.player;
  artifacts.maxLevel = Math.max(artifacts.maxLevel, level);
}

/** Draws a random skill, suitable or not. Stars are never lost. */
export function forge(tables: ArtifactTables, artifact: Artifact, random: () => number, luck: ForgeLuck = {}): void {
  // Chances, bonuses and star range are read before the first change, so the new skill group
  // cannot influence the roll for the star.
  const { star, fit } = forgeChances(tables, artifact);
  const more = luckyExtras(tables, artifact, luck);
  const [least, most] = starsOf(tables, qualityOf(tables, artifact));
  artifact.skillGroup = happens(random, fit + more.fit)
    ? fitGroupOf(tables, artifact)
    : oneOf(random, otherGroups(tables, typeOf(tables, artifact)));
  // The first forging gives the lowest star count without a roll. Later ones add at most one star
  // and stop at `most`. The caller raises `count`, which this function leaves alone.
  if (!artifact.skillLv) artifact.skillLv = least;
  else if (happens(random, star + more.star)) artifact.skillLv = Math.min(most, artifact.skillLv + 1);
}

/** Draws an element and a matching skill. A paid choice fixes the element. */
function drawElement(context: Context, artifact: Artifact, wanted: number): Element {
  const tables = context.tables;
  const { random } = context;
  const groups = elementGroups(tables, typeOf(tables, artifact), wanted);
  // The result has just the two fields that belong to the element, so it can be assigned onto an
  // artifact or kept aside in `refreshCache`. With `wanted` 0 the element is drawn at random.
  return { element: wanted || oneOf(random, elementsOf(tables)), eSkillGroup: oneOf(random, groups) };
}

/** Price of choosing an element. 0 means no choice and is free. */
function namingCost(context: Context, element: number) {
  if (!element) return [];
  const thing = context.tables.ArtifactBaseConfig?.quenchSelectQuality[element];
  // An element without a price cannot be chosen. Callers compute the price before they pay, so
  // this refusal costs the player nothing.
  if (!thing) throw new Refusal('参数错误');
  return [{ id: thing.id, count: 1 }];
}

const mayQuench = (context: Context): void => {
  if (!isOpen(context, QUENCHING)) throw new Refusal('尚未开启');
};

// ---- artifacts fight

/** Equipped artifacts attack with their forged skill. A matching element adds its own effect. */
function allies(context: Context): Ally[] {
  const tables = context.tables;
  const worn = wornOf(context.player);
  // An empty slot or an artifact without a skill adds no fighter. The index still counts it, so
  // the secondary artifact keeps its position when no main one is worn.
  return TYPES.flatMap((type, i) => {
    const artifact = recordOf(context.player.artifacts.artifacts, worn[type]);
    const id = artifact ? skillIdOf(tables, artifact) : 0;
    if (!artifact || !id) return [];
    // An element without effect leaves `element` undefined, and the forged skill then goes into
    // the fight without an element skill.
    const works = artifact.quenchLv > 0 && elementFits(tables, artifact, artifact.quenchLv);
    const element = works ? elementSkill(tables, artifact.eSkillGroup, artifact.quenchLv)?.skillId : undefined;
    const rule = improved(artifactSkillRule(id), elementSkillRule(element));
    // The rule is spread last, so its fields replace `id` and `actions` if it has the same ones.
    // The default action number is the skill number times ten, such as 1203 and 12030.
    const skill = { id, actions: [id * 10], ...rule };
    return [{ pos: Pos.artifact + i, id: artifact.id, skill, every: EVERY }];
  });
}

/** Gives a bot artifacts that fit its level. */
function settle(context: Context, chance: () => number): void {
  const tables = context.tables;
  const { level } = context.player;
  // The quality rises by one every 15 levels: level 40 gives 3 + 2 = 5, and from level 60 on it
  // stays at 7.
  const best = Math.min(7, 3 + Math.floor(level / 15));
  for (const type of TYPES) {
    if (!isOpen(context, SYSTEMS[type])) continue;
    // Leaves out artifacts with a row in `SpecialArtifactConfig`, so a bot does not get one that
    // is born with stars.
    const kinds = Object.values(tables.ArtifactConfig ?? {}).flatMap((row) =>
      row?.type === type && row.quality === best && !tables.SpecialArtifactConfig?.[row.id] ? [row.id] : [],
    );
    // Without a candidate `oneOf` would return undefined, and `create` would get no id.
    if (!kinds.length) continue;
    const artifact = create(context, oneOf(chance, kinds), chance);
    // Lands between 1 and the level of the bot: level 40 and a draw of 0.5 give 21, unless
    // `levelMax` is lower.
    rise(context, artifact, Math.min(levelMax(tables, artifact), 1 + Math.floor(level * chance())), chance);
    // Up to three forgings without cost. The loop does not set `forgeTime`, so it stays 0, and 0
    // is also passed as the current time.
    for (let i = 0; i < 3 && canForge(tables, artifact, 0); i++) {
      forge(tables, artifact, chance);
      artifact.count++;
    }
  }
}

/**
 * Also offers the grown artifact to presets whose slot for its type is still empty, such as
 * presets opened after it was created.
 */
function changed(context: Context, artifact: Artifact): { artifact: Artifact } {
  fillPresets(context, artifact);
  return { artifact };
}

/** Artifacts: the player equips a main one and a secondary one. */
export const artifacts: Feature = {
  prepare(player) {
    // Fills in players stored without artifacts and leaves existing data as it is.
    player.artifacts ??= { artifacts: [], newest: 0, maxLevel: 0 };
  },
  record: (context) => ({ artifactInfo: infoOf(context) }),
  entered: learn,
  // 0 stands for no main artifact.
  looks: (player) => ({
    artifactId: recordOf(player.artifacts.artifacts, wornOf(player)[ArtifactType.Main])?.id ?? 0,
  }),
  details(context) {
    const { player } = context;
    const worn = Object.entries(wornOf(player)).map(([type, uid]) => [type, recordOf(player.artifacts.artifacts, uid)]);
    return worn.length ? { artifact: Object.fromEntries(worn) } : {};
  },
  attributes({ player, tables }) {
    const worn = Object.values(wornOf(player)).map((uid) => recordOf(player.artifacts.artifacts, uid));
    return worn.reduce<Attributes>((sum, artifact) => addAttributes(sum, attributesOf(tables, artifact)), {});
  },
  measures: { 14: ({ player }) => player.artifacts.maxLevel },
  shares: {
    // The second part of the shared reference is the uid. The result is undefined once the
    // artifact has left its owner.
    [Share.Artifact]: ({ player }, [, uid]) => player.artifacts.artifacts.find((artifact) => artifact.uid === uid),
  },
  allies,
  settle,
  arrivals: { [ITEM_TYPE]: arrive },
  answered(context, name) {
    // A system can open in the middle of a session, when `entered` has already run.
    if (name === 'unlockSystem') learn(context);
  },
  gm: {
    /** GM command: gives and equips an upgraded artifact: `artifact 16711 50 4 1`. */
    artifact(context, id, level = '1', stars = '0', quenched = '0') {
      const tables = context.tables;
      const artifact = create(context, whole(Number(id), 1, MOST_ID));
      artifact.quenchLv = whole(Number(quenched), 0, 5);
      // The arguments arrive as text, hence the conversions. In the example above, level 50 is cut
      // to `levelMax` if that is lower.
      rise(context, artifact, Math.min(levelMax(tables, artifact), whole(Number(level), 1, 1000)));
      artifact.skillLv = whole(Number(stars), 0, 6);
      if (artifact.skillLv) artifact.skillGroup = fitGroupOf(tables, artifact);
      if (artifact.quenchLv) Object.assign(artifact, drawElement(context, artifact, 0));
      const choices = choicesOf(context.player);
      // Replaces what is worn of this type, unlike `fillPresets`, which fills only empty slots.
      choices.artifact = { ...choices.artifact, [typeOf(tables, artifact)]: artifact.uid };
      context.push('artifacts', { artifacts: [artifact], equipMap: choices.artifact });
    },
  },
  requests: {
    artifactUpgrade(context, fields) {
      const tables = context.tables;
      const artifact = artifactOf(context, fields.uid);
      // With the item no chance is passed on to `step`. Otherwise the rate of the table, a
      // fraction, becomes a percentage: 0.35 is 35. A missing row counts as 0.
      const isSure = whole(fields.useItem, 0, 1) === 1;
      return step<Answer<'artifactUpgrade'>>(context, {
        allowed: isOpen(context),
        costs: upgradeCost(tables, artifact, isSure),
        chance: isSure ? undefined : (upgradeRow(tables, artifact)?.rate ?? 0) * 100,
        change() {
          rise(context, artifact, artifact.attr.level + 1);
          return { result: 0, ...changed(context, artifact) };
        },
        // 1 tells the client that the attempt failed. The artifact is not changed and not sent.
        failed: () => ({ result: 1 }),
      });
    },
    artifactForge(context, fields) {
      const tables = context.tables;
      const artifact = artifactOf(context, fields.uid);
      const cost = forgeCost(tables, artifact);
      // Ignore the second request of a double tap.
      const isMeant = whole(fields.count, 0, 1000) === artifact.count;
      return step(context, {
        allowed: isOpen(context) && isMeant && canForge(tables, artifact, context.now),
        costs: cost && [cost],
        change() {
          // The extra luck applies only while the activity runs. An empty object means no bonus
          // source.
          const luck = isRunning(context, FORGE_UP) ? festivalLuck(tables) : {};
          forge(tables, artifact, context.random, luck);
          // Makes a repeated request outdated: both taps carry the count 4, the first raises it to
          // 5, and the second no longer matches.
          artifact.count++;
          // Set by the first forging only, so later ones do not move this time further away.
          artifact.forgeTime ||= context.now + (tables.ArtifactBaseConfig?.forgeHours ?? 0) * HOUR;
          // Keeps the name of the first forger, also after the artifact has moved to another
          // player.
          artifact.forgeName ||= context.player.name;
          return changed(context, artifact);
        },
      });
    },
    artifactWear(context, fields) {
      const { player } = context;
      const artifact = artifactOf(context, fields.uid);
      const type = typeOf(context.tables, artifact);
      if (!isOpen(context, SYSTEMS[type])) throw new Refusal('尚未开启');
      const choices = choicesOf(player);
      // Builds a new object that keeps the other type and replaces the uid of this one.
      choices.artifact = { ...choices.artifact, [type]: artifact.uid };
      return { equipMap: choices.artifact };
    },
    artifactDecompose(context, fields) {
      const tables = context.tables;
      const { player } = context;
      // The uids arrive in lists grouped by type, and the answer groups them the same way.
      const wanted = Object.values(fieldsOf(fields.uids)).flatMap((list) => ids(list));
      // A uid sent twice must count once. The lookup happens before the removal, so a duplicate
      // would be found again and pay its returns twice.
      const gone = [...new Set(wanted)].map((uid) => artifactOf(context, uid));
      // One locked or equipped artifact refuses the whole request, so nothing is removed in part.
      if (!gone.length || gone.some(({ uid, lock }) => lock || isUsed(player, uid))) throw new Refusal('无法分解');
      dropRecords(
        player.artifacts.artifacts,
        gone.map(({ uid }) => uid),
      );
      const uids = Object.entries(byType(tables, gone)).map(([type, list]) => [type, list.map(({ uid }) => uid)]);
      // `gone` still holds the removed records, so the returns can be worked out from their levels
      // after the removal.
      const returns = gone.flatMap((artifact) => returnsOf(tables, artifact));
      return { uids: Object.fromEntries(uids), rewardInfo: give(context, returns) };
    },
    artifactQuench(context, fields) {
      mayQuench(context);
      const tables = context.tables;
      const artifact = artifactOf(context, fields.uid);
      const wanted = whole(fields.element, 0, 9);
      const { costs, replaced } = quenchCost(tables, artifact, (id) => countOf(context, id));
      // `trans` must equal the number that the server finds from the current stock, or the request
      // is refused. An element can be chosen only while the artifact has none: wanting 3 with
      // element 2 already set is refused.
      const isMeant = whole(fields.trans, 0, MOST_ID) === replaced && !(wanted && artifact.element);
      return step(context, {
        allowed: isMeant && canQuench(tables, artifact),
        costs: [...costs, ...namingCost(context, wanted)],
        change() {
          artifact.quenchLv++;
          // Only the first quenching draws an element. Later ones raise the level and keep it.
          if (!artifact.element) Object.assign(artifact, drawElement(context, artifact, wanted));
          return changed(context, artifact);
        },
      });
    },
    artifactRefresh(context, fields) {
      mayQuench(context);
      const artifact = artifactOf(context, fields.uid);
      const wanted = whole(fields.element, 0, 9);
      if (!artifact.quenchLv) throw new Refusal('尚未淬炼');
      // Payment comes before the draw, so a refusal here leaves an earlier offer untouched.
      take(context, [...(context.tables.ArtifactBaseConfig?.resetConsume ?? []), ...namingCost(context, wanted)]);
      // Only an offer: the artifact keeps its current element until `artifactTakeElement`. Another
      // refresh replaces the offer.
      artifact.refreshCache = drawElement(context, artifact, wanted);
      fillPresets(context, artifact);
      return { refreshCache: artifact.refreshCache };
    },
    artifactTakeElement(context, fields) {
      const artifact = artifactOf(context, fields.uid);
      if (!artifact.refreshCache) throw new Refusal('没有待选的五行');
      // The null comes last and clears the offer, so a second request is refused instead of
      // applying it again.
      Object.assign(artifact, artifact.refreshCache, { refreshCache: null });
      return changed(context, artifact);
    },
    artifactLock(context, fields) {
      const artifact = artifactOf(context, fields.uid);
      artifact.lock = whole(fields.lock, 0, 1);
      return { uid: artifact.uid, lock: artifact.lock };
    },
  },
};
