import { masked } from '../../launcher/secrets';

export enum MessageKind {
  Request = 1,
  Push = 2,
  Reply = 3,
}

interface Line {
  id: number;
  kind: MessageKind;
  at: number;
  data: unknown;
}

/** So many messages are remembered. */
const MOST = 200;
const lines: Line[] = [];

/** Remembers the last messages for whoever looks for a fault. Secrets are covered. */
export function localNetMsgLog(id: number, data: unknown, kind: MessageKind): void {
  lines.push({ id, kind, at: Date.now(), data });
  if (lines.length > MOST) lines.shift();
}

export const lastMessages = (): readonly Line[] => lines.map((line) => ({ ...line, data: masked(line.data) }));
