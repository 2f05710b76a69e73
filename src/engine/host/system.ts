/** The kind of program that runs the game. */
export type RuntimeKind =
  'web' | 'native' | 'wechat' | 'douyin' | 'alipay' | 'quick' | 'meituan' | 'jd' | 'huawei' | 'vivo' | 'yw';

/** Launch options of hosts without a page. On a page, they are in its address. */
export const launchData: Record<string, string | undefined> = {};

function osName(): string {
  const { userAgent: agent = '', maxTouchPoints = 0 } = globalThis.navigator ?? {};
  if (/Android/i.test(agent)) return 'Android';
  // iPads identify themselves as Macs, but Macs have no touch screen.
  if (/iPhone|iPad|iPod/i.test(agent) || (/Macintosh/.test(agent) && maxTouchPoints > 1)) return 'iOS';
  return /Windows NT|Macintosh|X11|Linux/i.test(agent) ? 'Windows PC' : 'Unknown';
}

export const system = {
  os: osName(),
  runtime: 'web' as RuntimeKind,
};

/** Returns an option from the page's address or the host's launch data; an empty text if it is missing. */
export function launchOption(name: string): string {
  const query = globalThis.location?.search ?? '';
  return new URLSearchParams(query).get(name) ?? launchData[name] ?? '';
}
