import type { Button } from '../../../engine';
import { type PopupList, PopupListDirection } from './PopupList';
import type { PopupEntry } from './PopupListItem';

interface Choice {
  list: PopupList;
  /** The window that the list is laid over. */
  host: {
    addChild(list: PopupList): unknown;
    height: number;
    globalToLocal(x: number, y: number): { x: number; y: number };
  };
  entries: readonly PopupEntry[];
  selected: number;
  choose: (index: number) => void;
  up?: boolean;
}

const EDGE = 24;

/** Opens a list of choices at its button, which looks pressed as long as it is open. */
export function openDropDown(button: Button, { list, host, entries, selected, choose, up = false }: Choice): void {
  host.addChild(list);
  list.initWithData(entries, up ? PopupListDirection.up : PopupListDirection.down, selected, choose);
  const corner = button.localToGlobal(0, up ? 0 : button.height);
  const place = host.globalToLocal(corner.x, corner.y);
  const top = up ? place.y - list.height : place.y;
  list.x = place.x;
  list.y = Math.max(EDGE, Math.min(top, host.height - list.height - EDGE));
  button.currentState = 'down';
  list.setEndCall(() => {
    button.currentState = '';
  });
}
