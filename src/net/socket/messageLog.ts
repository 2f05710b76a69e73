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

/** The number of stored messages. */
const MOST = 200;
const lines: Line[] = [];

/** Stores the last messages for debugging. Secrets are masked. */
export function localNetMsgLog(id: number, data: unknown, kind: MessageKind): void {
  lines.push({ id, kind, at: Date.now(), data });
  if (lines.length > MOST) lines.shift();
}

export const lastMessages = (): readonly Line[] => lines.map((line) => ({ ...line, data: masked(line.data) }));
