/** The program that the game runs in. */
export type RuntimeKind =
  'web' | 'native' | 'wechat' | 'douyin' | 'alipay' | 'quick' | 'meituan' | 'jd' | 'huawei' | 'yw';

function osName(): string {
  const agent = globalThis.navigator?.userAgent ?? '';
  if (/Android/i.test(agent)) return 'Android';
  if (/iPhone|iPad|iPod/i.test(agent)) return 'iOS';
  return /Windows NT|Macintosh|X11|Linux/i.test(agent) ? 'Windows PC' : 'Unknown';
}

export const system = {
  os: osName(),
  runtime: 'web' as RuntimeKind,
};

/** A named option of the page's address or of the host's launch data; the empty text when it is not there. */
export function launchOption(name: string): string {
  const query = globalThis.location?.search ?? '';
  return new URLSearchParams(query).get(name) ?? '';
}
