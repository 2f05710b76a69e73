/*
 * Fetches the operator's parameters as texts and merges them into `AppInfo.params`, using the
 * values already there as the pattern for the types. It then adjusts them to the state of the
 * build, which `AppInfo.ckState` holds, and starts listening for feed changes if they ask for it.
 * The announcements are fetched separately, on demand and at most once successfully. Code that
 * reads the parameters has to wait for `reqParams`, which does not return before the server has
 * answered.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { system } from '../../engine';
import { AppInfo, NoticeInfo } from '../../launcher/app/AppInfo';
import { defaultParams } from '../../launcher/app/params';
import { platform } from '../../launcher/host/platform';
import { RuntimeUtil } from '../../launcher/host/RuntimeUtil';
import { HttpLogic, type HttpReply } from '../../net/http/HttpLogic';
import { MainEx } from '../MainEx';

type Values = Record<string, unknown>;

const RETRY = 1000;
const IMAGE_LISTS = ['imgs', 'imgs2', 'imgs3', 'imgs4'] as const;
const NOTICES = ['noticeText', 'noticeText2', 'noticeText3', 'noticeText4'] as const;

/** Repeats the request until the server answers. */
async function ask(appOpen: boolean): Promise<HttpReply<'params'>> {
  // There is no limit on the attempts, so the start waits here as long as the server is silent.
  // The pause of one second keeps the loop from flooding it.
  for (;;) {
    const reply = await HttpLogic.getInst().ReqParams(Object.keys(defaultParams), appOpen);
    if (reply) return reply;
    await new Promise((done) => setTimeout(done, RETRY));
  }
}

const isGroup = (value: unknown): value is Values =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Returns a value with the structure of its default. Missing members of a group and lists of a wrong type are empty. */
function shaped(value: unknown, standard: unknown): unknown {
  // Items of a list are not checked against the default, but null items are dropped.
  if (Array.isArray(standard)) return Array.isArray(value) ? value.filter((item) => item !== null) : [];
  // Only the type of the default matters, not its value. With the default { a: 5, b: 'x' }, the
  // input { a: null } becomes { a: 0, b: '' }. A simple value that is present is kept even if its
  // type differs.
  if (!isGroup(standard)) return value ?? { number: 0, string: '', boolean: false }[typeof standard as 'number'];
  const given = isGroup(value) ? value : {};
  const members = Object.entries(standard).map(([name, member]) => [name, shaped(given[name], member)]);
  // Members that the default does not know are kept too.
  return { ...given, ...Object.fromEntries(members) };
}

/** Converts the received texts to the types of the existing values. Invalid texts are ignored. */
export function merge(into: Values, texts: Record<string, string> | undefined): void {
  for (const [name, text] of Object.entries(texts ?? {})) {
    // Looks at own members only, so a received name such as 'toString' does not find an inherited
    // function. For the same reason, new names are defined below instead of assigned, which would
    // trigger the setter of '__proto__'.
    const before = Object.hasOwn(into, name) ? into[name] : undefined;
    // Inside the loop, so that one text with invalid JSON does not stop the others.
    try {
      if (typeof before === 'number') {
        // '1.5' gives 1.5 and '12px' gives 12. 'abc' gives NaN, and the old value stays.
        const value = text.includes('.') ? Number.parseFloat(text) : Number.parseInt(text, 10);
        if (!Number.isNaN(value)) into[name] = value;
      } else if (typeof before === 'object' && before) {
        const value = JSON.parse(text);
        // A list replaces only a list, and a group only a group. An empty list is accepted.
        if (value && Array.isArray(value) === Array.isArray(before) && typeof value === 'object')
          into[name] = shaped(value, before);
      } else Object.defineProperty(into, name, { value: text, writable: true, enumerable: true, configurable: true });
    } catch (error) {
      console.error(name, error);
    }
  }
}

/** Fetches the operator's run-time parameters. Called once per page. */
export async function reqParams(appOpen = false): Promise<HttpReply<'params'>> {
  const { params } = AppInfo;
  const reply = await ask(appOpen);
  merge(params, reply.param);
  for (const list of IMAGE_LISTS)
    params.notice[list] = params.notice[list].filter((name) => String(name).startsWith(`${AppInfo.lang}/`));
  // A state that is already set is kept. With `ckv` 3, native version 3 gives true and version 2
  // gives false. With `ckv` 0 the result is false.
  AppInfo.ckState ??= params.ckv > 0 && (AppInfo.nativeVersion ?? 0) >= params.ckv;
  if (AppInfo.ckState) underReview();
  else released();
  if (AppInfo.LOCAL_DEBUG) params.spineVirtualRender = params.shaderMask = 1;
  // Copied before `fillCkvParams` changes more members, so the log shows the values from before
  // that step.
  const shown = { ...params };
  fillCkvParams();
  AppInfo.isTTFeedLogin = listenToFeed();
  console.log('AppInfo.params', shown);
  return reply;
}

function underReview(): void {
  const { params } = AppInfo;
  params.hideCode = 1;
  params.iosWXPhoneBind = 0;
  Object.assign(params.notice, { imgs: [], imgs2: [], imgs3: [], imgs4: [], showNewServerInfo: false });
}

function released(): void {
  const { params } = AppInfo;
  if (params.testPay) AppInfo.noInfull = false;
  if (params.ifLinkExtra.wxAppId || params.ifLinkExtra.zfbAppId) {
    AppInfo.InfullType = -1;
    AppInfo.noInfull = false;
  }
  // Has the last word on the payment type: if either QR link is given, the type becomes -1,
  // otherwise the QR way is switched off.
  if (AppInfo.useQRCodeInfull) {
    if (params.ifLinkQRExtra.wxAppId || params.ifLinkQRExtra.zfbAppId) AppInfo.InfullType = -1;
    else AppInfo.useQRCodeInfull = false;
  }
  // The value 2 applies only to builds under review.
  if (params.hideCode === 2) params.hideCode = 0;
  if (params.delAccount === 2) params.delAccount = 0;
  if (RuntimeUtil.isRuntime && AppInfo.OSName === 'iOS') void MainEx.Instance.updateEntry();
}

/** Adjusts the parameters for a build under review. */
export function fillCkvParams(): void {
  if (!AppInfo.ckState) return;
  const { params } = AppInfo;
  if (!['web', 'native'].includes(system.runtime)) {
    // Timing 1 is the one that `agreementAtStart` passes, so the dialog becomes due at the start.
    params.userAgreementTiming = 1;
    params.checkBoxShow = 0;
  }
  params.hideKefu = 1;
  params.commentGift = 0;
}

function listenToFeed(): boolean {
  if (!AppInfo.launchView.startsWith('ttfeed_') || AppInfo.params.TTFeedLogin !== 1) return false;
  return platform.registFeedStatusChange((status: string) => {
    HttpLogic.getInst().onFeedStatusChange(status);
    // Other statuses reach the server call above but raise no event in the game.
    const event = { feedEnter: 'TT_FEED_ENTER', feedExit: 'TT_FEED_EXIT' }[status];
    if (event) dispatch(event);
  });
}

/**
 * Fetches the announcements in the player's language when they are first needed. Returns false if the server does not answer. The request
 * is not repeated, so that the player can go on without them.
 */
export async function reqNoticeInfo(): Promise<boolean> {
  const main = MainEx.Instance;
  // The flag is set only after an answer, so a failed request is tried again at the next call.
  if (main.hasGetNoticeInfo) return true;
  const named = (notice: string): string => `${notice}_${AppInfo.lang}`;
  const reply = await HttpLogic.getInst().ReqParams(NOTICES.map(named));
  if (!reply) return false;
  // A notice that the server does not send becomes an empty text.
  for (const notice of NOTICES) NoticeInfo[notice] = reply.param?.[named(notice)] ?? '';
  // Shortens the texts for the log only: 12 characters become the first 10 and three dots.
  const short = Object.entries(NoticeInfo).map(([name, text]) => [
    name,
    text.length > 10 ? `${text.slice(0, 10)}...` : text,
  ]);
  console.log('NoticeInfo', Object.fromEntries(short));
  main.hasGetNoticeInfo = true;
  return true;
}
