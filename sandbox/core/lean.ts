import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { isDeepStrictEqual } from 'node:util';
import { PushId, type PushName, RequestId, type RequestName } from '../../src/net/protocol/messages';
import type { Message } from '../../src/net/protocol/packet';
import { root } from '../../tools/files';
import { Connection } from './Connection';

type Members = Record<string, unknown>;

const isRecord = (value: unknown): value is Members => typeof value === 'object' && value !== null;
const isEmpty = (value: unknown): boolean =>
  value === 0 || value === '' || value === false || (isRecord(value) && !Object.keys(value).length);

/**
 * Members that stay: entries of maps, whose id has a meaning, lists of conditions, since a missing one is never fulfilled, and the number of a
 * tutorial fight.
 */
const HAS_MEANING = /^-?\d|[cC]onditions?\d?$|[cC]onds$|^tutorialFight$/;

/** Returns a copy without zeros, empty texts, lists and records. Entries of lists stay, too. */
export function withoutEmpties<Value>(value: Value): Value {
  if (!isRecord(value)) return value;
  if (Array.isArray(value)) return value.map(withoutEmpties) as Value;
  const left = Object.entries(value)
    .map(([name, member]) => [name, withoutEmpties(member)] as const)
    .filter(([name, member]) => HAS_MEANING.test(name) || !isEmpty(member));
  return Object.fromEntries(left) as Value;
}

/** Removes a member from a copy. "players[].power" and "cards{}.time" name a member of all entries. */
function remove(value: unknown, [name, ...path]: readonly string[]): void {
  if (!isRecord(value)) return;
  const [, member, isMany] = /^(\w+)(\[\]|\{\})?$/.exec(name)!;
  if (!path.length) delete value[member];
  else if (!isMany) remove(value[member], path);
  else if (isRecord(value[member])) for (const entry of Object.values(value[member])) remove(entry, path);
}

/** The members that `docs/operator.md` lists as those of this client, by message. */
function ownMembers(): Map<string, string[][]> {
  const [, list = ''] = readFileSync(join(root, 'docs/operator.md'), 'utf8').split('\n## Members of this client\n');
  const quoted = (cell: string): string[] => [...cell.matchAll(/`(.+?)`/g)].map(([, name]) => name);
  const all = new Map<string, string[][]>();
  for (const [, names, members] of list.split('\n## ')[0].matchAll(/^\| (`.*?) \| (.*?) \|/gm))
    for (const name of quoted(names))
      all.set(name, [...(all.get(name) ?? []), ...quoted(members).map((path) => path.split('.'))]);
  return all;
}

/** Read only when needed, because players of a release have no documentation. */
let own: Map<string, string[][]> | undefined;
const replies = new Map(Object.entries(RequestId).map(([name, id]) => [id as number, name as RequestName]));
const pushes = new Map(Object.entries(PushId).map(([name, id]) => [id as number, name as PushName]));
/** The code of a refusal that has no text. */
const SOME_CODE = 7;

/** More messages of one step, as after thousands of draws in a test, come in one packet. */
const MOST_PACKETS = 100;

/** Requests whose effect arrives as a push. They get a reply only if they are refused. */
const UNANSWERED = new Set<RequestName>([
  ...(['enterMap', 'leaveMap', 'mapMove', 'mapRoadPath', 'mapFly', 'mapEmoji', 'boxAskHelp', 'watchFight'] as const),
  ...(['guildLeave', 'guildSetIdentity', 'guildBless', 'guildExchangeCancel', 'auctionWithdraw'] as const),
  ...(['dungeonTransfer', 'dungeonRobBox', 'dungeonCancelBox', 'dungeonTaskRefresh', 'dungeonTaskReceive'] as const),
  ...(['dungeonReborn', 'dungeonStopHealing', 'dungeonFinishFight', 'dungeonDuel', 'dungeonAcceptDuel'] as const),
  ...(['dungeonEnterCatch', 'dungeonLeaveCatch', 'towerSkill', 'towerAuto', 'doubleTowerChoose'] as const),
  ...(['fishMapEnter', 'fishMapLeave', 'fishMapEmoji', 'homeAssist', 'homeEnter', 'homeLeave', 'homeMove'] as const),
  ...(['islandHaste', 'islandReborn', 'islandLeaveTeam', 'landDriveAway', 'landCheck', 'rivalFight'] as const),
  ...(['horseRacePrepare', 'horseRaceKick', 'horseRaceEmoji', 'horseRaceCheer', 'returnStay', 'snowmanDraw'] as const),
  ...(['changeFashion', 'changeSuit', 'purchaseEmojiGroup', 'kungfuSkillSequence', 'triggerPackage'] as const),
  ...(['subscriptions', 'subscribeSwitch', 'circleDeeds', 'auctionInfo', 'hubGameInfo', 'landAutoRecord'] as const),
  ...(['rivalMapLeave', 'rivalMove', 'rivalEntranceOpened', 'rivalEntranceClosed', 'rivalFightEnd'] as const),
  ...(['petSoulWood', 'teamFightInfo', 'doubleTowerInfo', 'islandLeave'] as const),
]);
/** Pushes that this server leaves out after a reply to the request, because the reply contains the same records. */
const REPEATED: { [name in PushName]?: RequestName } = { elfChange: 'elfSummon' };
/** Pushes of which the whole, or this member, contains only what has changed since the last one. */
const CHANGES: { [name in PushName]?: string } = {
  inviteInfo: '',
  horseRaceInfo: 'roomInfo',
  islandInfo: 'followInfo',
};
/** Members that are sent only if they have changed since the last push of this kind. */
const SENT_IF_NEW: { [name in PushName]?: readonly string[] } = {
  dungeonFightEnd: ['fightDailyReward', 'jailFreeTime'],
};
/** Pushes that change nothing if they have no payload, or no members. This server sends an empty one after each of them. */
const HARMLESS = {
  payload: ['doubleTower', 'giftBagResult'] satisfies PushName[] as string[],
  members: [
    ...(['arenaChange', 'crossArenaChange', 'climbingTowerChange', 'valhallaChange', 'orbChange'] satisfies PushName[]),
    ...(['dungeonFloorChange', 'rivalMapNews', 'guildBossChange', 'auctionChanges'] satisfies PushName[]),
    ...(['itemChange', 'itemTimes', 'inviteInfo'] satisfies PushName[]),
  ] as string[],
};

/** Pushes whose missing members are unchanged. So the others must stay, even if they are empty. */
const PARTIAL = new Set<string>([
  ...(['arenaChange', 'crossArenaChange', 'climbingTowerChange', 'guildBossChange'] satisfies PushName[]),
  ...(['mapPlayerUpdate', 'chatHistory'] satisfies PushName[]),
]);

/** The empty push that follows a message, if there is one of its kind. */
function emptyAfter({ tag, msgUid }: Message): Message[] {
  const name = (!msgUid && pushes.get(tag)) || '';
  if (HARMLESS.payload.includes(name)) return [{ tag, msgUid }];
  return HARMLESS.members.includes(name) ? [{ tag, msgUid, data: {} }] : [];
}

const nameOf = ({ tag, msgUid }: Message): string | undefined => (msgUid ? replies : pushes).get(tag);

/**
 * Simulates another server. It leaves out empty values and the members that only this client knows, refuses with a code instead of a text,
 * and sends each message in its own packet, a reply before the pushes of the same step. Pushes of different kinds come in reverse order.
 * Requests that need no reply get none, and some pushes contain only changes, or nothing.
 */
export class LeanConnection extends Connection {
  /** The last content of pushes with changes. */
  private readonly told = new Map<string, Members>();

  override packets(messages: readonly Message[]): Uint8Array<ArrayBuffer>[] {
    const kinds = [...new Set(messages.map(({ tag }) => tag))];
    const turnOf = ({ tag, msgUid }: Message): number => (msgUid ? kinds.length : kinds.indexOf(tag));
    const answered = messages.find(({ msgUid }) => msgUid);
    const isNeeded = (message: Message): boolean => {
      const name = nameOf(message) ?? '';
      if (!message.msgUid) return !answered || REPEATED[name as PushName] !== nameOf(answered);
      return message.err !== undefined || !!(message.data as Members).result || !UNANSWERED.has(name as RequestName);
    };
    const sent = messages.filter(isNeeded).sort((one, other) => turnOf(other) - turnOf(one));
    const lean = sent.flatMap((message) => [this.lean(message), ...emptyAfter(message)]);
    return lean.length > MOST_PACKETS ? super.packets(lean) : lean.flatMap((message) => super.packets([message]));
  }

  private lean(message: Message): Message {
    const { tag, msgUid, data, err } = message;
    if (err !== undefined) return { tag, msgUid, data: { result: SOME_CODE } };
    const name = nameOf(message) ?? '';
    const left =
      !msgUid && PARTIAL.has(name)
        ? Object.fromEntries(Object.entries(data as Members).map(([key, member]) => [key, withoutEmpties(member)]))
        : withoutEmpties(data);
    own ??= ownMembers();
    for (const path of own.get(name) ?? []) remove(left, path);
    if (msgUid) return { tag, msgUid, data: left };
    const unchanged = SENT_IF_NEW[name as PushName];
    if (unchanged) {
      const news = this.changes(name, data as Members);
      for (const key of unchanged) if (!(key in news)) delete (left as Members)[key];
    }
    const member = CHANGES[name as PushName];
    if (member === '') return { tag, msgUid, data: this.changes(name, data as Members) };
    if (member && (data as Members)[member])
      Object.assign(left as object, { [member]: this.changes(name, (data as Members)[member] as Members) });
    return { tag, msgUid, data: left };
  }

  private changes(name: string, data: Members): Members {
    const before = this.told.get(name) ?? {};
    this.told.set(name, structuredClone(data));
    return Object.fromEntries(Object.entries(data).filter(([key, value]) => !isDeepStrictEqual(value, before[key])));
  }
}
