/*
 * Provides the tabbed character window. Page classes register themselves through the static
 * `Type`, so the window need not import them.
 */
import { say } from '../../core/text/say';
import { pagesByType, type SystemPage, SystemWindow } from '../../ui/window';

export enum RoleTabType {
  Info = 1,
}

const SCROLLS = 5;
const { Type, createDataByType, pages } = pagesByType('RoleTabType');

/** Main window of the character. Features register their pages. */
export class RoleMainWin extends SystemWindow {
  static readonly Type = Type;
  static readonly createDataByType = createDataByType;

  static override get NAME() {
    return say('角色');
  }

  /**
   * Describes the one tab and the item shown with it.
   */
  protected override pages(): SystemPage[] {
    return pages([{ type: RoleTabType.Info, items: [SCROLLS] }]);
  }
}
