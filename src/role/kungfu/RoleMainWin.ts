import { pagesByType, type SystemPage, SystemWindow } from '../../ui/window';

export enum RoleTabType {
  Info = 1,
}

const SCROLLS = 5;
const { Type, createDataByType, pages } = pagesByType('RoleTabType');

/** All about the player's character. Pages join it by themselves. */
export class RoleMainWin extends SystemWindow {
  static override NAME = '角色';
  static readonly Type = Type;
  static readonly createDataByType = createDataByType;

  protected override pages(): SystemPage[] {
    return pages([{ type: RoleTabType.Info, items: [SCROLLS] }]);
  }
}
