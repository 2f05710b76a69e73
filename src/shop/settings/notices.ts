import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import type { Condition } from '../../ui/rows';

declare module '../../core/config/rows' {
  interface TableColumns {
    'shop/settings/notices': {
      SubscribeConfig?: Record<number, NoticeRow>;
    };
  }
}

/** A notification of the host. */
export interface NoticeRow {
  id: number;
  /** The ids of the host's message templates, in the order of `HOSTS`. */
  templateId: string[];
  /** Conditions before it is offered. */
  pushCondition?: Condition[];
  /** 0 hides it in the settings. */
  pushOpen: number;
  /** The title of its group, and its name. */
  settleType: number;
  settleName: number;
}

const HOSTS = ['wechat', 'douyin', 'alipay', 'quick', 'huawei', 'vivo'];

const rows = (): Record<number, NoticeRow | undefined> => GameModules.Config.SubscribeConfig ?? {};

export const noticeRow = (kind: number): NoticeRow | undefined => rows()[kind];

const templateOf = (kind: number): string | undefined => rows()[kind]?.templateId[HOSTS.indexOf(system.runtime)];

/** Whether notifications are available for this player. */
export function isWxPushShow(): boolean {
  const { ServerInfo: server, RegDate: registered, UserID: user } = UserInfo;
  const { wxPushShow, wxPushShowAB, wxPushShowTimeAB } = AppInfo.params;
  if (!server || !wxPushShow) return false;
  const [from = 0, to = 0] = wxPushShowTimeAB as number[];
  const isWithin = (time: number) => time >= from && time <= to;
  return isWithin(server.openTime ?? 0) && isWithin(registered) && (!wxPushShowAB || user % 2 === 1);
}

/** Types supported by this host, by group. */
export function getNoticeTypes(): Record<number, number[]> {
  const groups: Record<number, number[]> = {};
  for (const row of Object.values(rows())) {
    if (!row?.pushOpen || !templateOf(row.id)) continue;
    groups[row.settleType] ??= [];
    groups[row.settleType].push(row.id);
  }
  return groups;
}

/** Asks the player for permission through the host. `accept` receives the permitted types. */
export function askConsent(kinds: readonly number[], accept: (kinds: number[]) => void): void {
  const kindOf = new Map<string, number>();
  for (const kind of kinds) {
    const template = templateOf(kind);
    if (template && GameModules.UnlockSystem.checkConditions(rows()[kind]?.pushCondition)) kindOf.set(template, kind);
  }
  if (!kindOf.size) return;
  if (AppInfo.LOCAL_DEBUG) {
    accept([...kinds]);
    return;
  }
  if (!platform.subscribe || !isWxPushShow()) return;
  const ask = (templates: string[]): void =>
    platform.subscribe!(templates, (accepted: readonly string[]) => {
      const wanted = [...kindOf].filter(([template]) => accepted.includes(template)).map(([, kind]) => kind);
      if (wanted.length) accept(wanted);
    });
  const templates = [...kindOf.keys()];
  // This host accepts only one request at a time.
  if (system.runtime === 'vivo') for (const template of templates) ask([template]);
  else ask(templates);
}
