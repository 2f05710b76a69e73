/*
 * Keeps one figure inside a given container and dresses it anew on request. `show` turns
 * appearance data into figure data, picks a standing animation if none is given and hands both to
 * `dress`, which creates the figure on first use. After `close` the reference is empty, so another
 * `dress` would build a new figure.
 */
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import type { Container } from '../../engine';
import { RoleShowSpine, type ShowData } from '../../ui/spine';
import type { ShowInfo } from '../looks/showInfo';

/** Preview figure for fashion. Created once and kept until the page closes. */
export class AvatarStage {
  private role: RoleShowSpine | undefined;

  constructor(private readonly ground: Container) {}

  show(info: ShowInfo, action?: string): RoleShowSpine {
    const { FashionModel: looks } = GameModules;
    const isGoose = looks.getShowInfoSuit(info).suitId === GameConst.GOOSE_SP_SUIT_ID;
    return this.dress(looks.CreteShowDataByInfo(info), action ?? (isGoose ? 'm_stand_back_1' : 'm_stand_1'));
  }

  dress(look: ShowData, action = 'm_stand_1'): RoleShowSpine {
    if (!this.role) {
      this.role = new RoleShowSpine();
      this.ground.addChild(this.role);
    }
    const { role } = this;
    // Set before the data, so that the callback is in place even if loading ends within `setData`.
    role.setLoadCallBack(() => role.setAnimtion(0, action, true));
    role.setData(look);
    return role;
  }

  get figure(): RoleShowSpine | undefined {
    return this.role;
  }

  close(): void {
    this.role?.Dispose();
    this.role?.removeFromParent();
    this.role = undefined;
  }
}
