/** The program that the game runs in. */
export type RuntimeKind =
  'web' | 'native' | 'wechat' | 'douyin' | 'alipay' | 'quick' | 'meituan' | 'jd' | 'huawei' | 'vivo' | 'yw';

/** What the game's page is told in its address, other hosts put here. */
export const launchData: Record<string, string | undefined> = {};

function osName(): string {
  const { userAgent: agent = '', maxTouchPoints = 0 } = globalThis.navigator ?? {};
  if (/Android/i.test(agent)) return 'Android';
  // An iPad says that it is a Mac, which never has a touch screen.
  if (/iPhone|iPad|iPod/i.test(agent) || (/Macintosh/.test(agent) && maxTouchPoints > 1)) return 'iOS';
  return /Windows NT|Macintosh|X11|Linux/i.test(agent) ? 'Windows PC' : 'Unknown';
}

export const system = {
  os: osName(),
  runtime: 'web' as RuntimeKind,
};

/** A named option of the page's address or of the host's launch data; the empty text when it is not there. */
export function launchOption(name: string): string {
  const query = globalThis.location?.search ?? '';
  return new URLSearchParams(query).get(name) ?? launchData[name] ?? '';
}
