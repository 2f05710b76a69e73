import type { Button } from '../../../engine';
import { type PopupList, PopupListDirection } from './PopupList';
import type { PopupEntry } from './PopupListItem';

interface Choice {
  list: PopupList;
  /** The window that contains the open list. */
  host: {
    addChild(list: PopupList): unknown;
    width: number;
    height: number;
    globalToLocal(x: number, y: number): { x: number; y: number };
  };
  entries: readonly PopupEntry[];
  selected: number;
  choose: (index: number) => void;
  /** Called when the list has closed, with or without a choice. */
  closed?: () => void;
  up?: boolean;
}

const EDGE = 24;

/** Opens a drop-down list at a button, upwards if there is no room below. The button looks pressed while the list is open. */
export function openDropDown(button: Button, choice: Choice): void {
  const { list, host, entries, selected, choose, closed, up = false } = choice;
  const [above, below] = [0, button.height].map((y) => {
    const corner = button.localToGlobal(0, y);
    return host.globalToLocal(corner.x, corner.y);
  });
  const most = host.height - EDGE;
  host.addChild(list);
  list.updateData(entries, PopupListDirection.down, selected);
  const upwards = up || (below.y + list.height > most && above.y - list.height > EDGE);
  list.initWithData(entries, upwards ? PopupListDirection.up : PopupListDirection.down, selected, choose);
  list.x = Math.min(above.x, host.width - list.width - EDGE);
  list.y = Math.max(EDGE, Math.min(upwards ? above.y - list.height : below.y, most - list.height));
  button.currentState = 'down';
  list.setEndCall(() => {
    button.currentState = '';
    closed?.();
  });
}
