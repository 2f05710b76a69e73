const KINDS = [
  'web',
  'native',
  'wechat',
  'douyin',
  'alipay',
  'quick',
  'meituan',
  'jd',
  'huawei',
  'oppo',
  'vivo',
  'ry',
  'yw',
] as const;

/** The kind of program that runs the game. */
export type RuntimeKind = (typeof KINDS)[number];

/** Returns the kind that the host has set in the global variable `HOST_KIND` before the game's scripts run. */
function hostKind(): RuntimeKind {
  const { HOST_KIND: kind = 'web' } = globalThis as { HOST_KIND?: RuntimeKind };
  if (KINDS.includes(kind)) return kind;
  console.error(`Unknown HOST_KIND "${kind}". Known kinds: ${KINDS.join(', ')}`);
  return 'web';
}

/** Supplies the launch options of hosts without a page. On a page, they are in its address. */
export const launchSource: { read(): Record<string, unknown> | null | undefined } = { read: () => undefined };

function osName(): string {
  const { userAgent: agent = '', maxTouchPoints = 0 } = globalThis.navigator ?? {};
  if (/Android/i.test(agent)) return 'Android';
  // iPads identify themselves as Macs, but Macs have no touch screen.
  if (/iPhone|iPad|iPod/i.test(agent) || (/Macintosh/.test(agent) && maxTouchPoints > 1)) return 'iOS';
  return /Windows NT|Macintosh|X11|Linux/i.test(agent) ? 'Windows PC' : 'Unknown';
}

export const system = {
  os: osName(),
  runtime: hostKind(),
};

/** Returns an option from the page's address or from the host; an empty text if it is missing. */
export function launchOption(name: string): string {
  const query = globalThis.location?.search ?? '';
  return new URLSearchParams(query).get(name) ?? String(launchSource.read()?.[name] ?? '');
}
