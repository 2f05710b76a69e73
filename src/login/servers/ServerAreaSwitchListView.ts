/*
 * Lets the player switch between the server regions by changing the country of the app. The region
 * itself is not stored: it is worked out from AppInfo.country, so the list marks the current
 * region from it and a choice writes a new country. After that the entry is updated through
 * MainEx. The opener can pass a global position and a callback, which runs when the view closes.
 */
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer, type Point } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { OpenBoxConst } from '../../launcher/app/OpenBoxConst';
import { MainEx } from '../MainEx';

const { NorthAmerica, AsiaPacific } = OpenBoxConst.ServerArea;
/**
 * Countries that count as North America. Other codes fall to AsiaPacific.
 */
const AMERICAN = ['us', 'ca', 'mx'];

/** Area → its name. */
export const ServerAreaSwitchLangId: Record<string, number> = { [AsiaPacific]: 2001011, [NorthAmerica]: 2001010 };

export interface ServerAreaSwitchLiustCell extends ServerAreaSwitchLiustCellSkin {}
export class ServerAreaSwitchLiustCell extends ItemRenderer<string> {
  protected override dataChanged(): void {
    this.langText.text = text(ServerAreaSwitchLangId[this.data]);
  }
}

export interface ServerAreaSwitchListView extends ServerAreaSwitchListViewSkin {}
/** Lets the player choose the region of the servers. */
export class ServerAreaSwitchListView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private closed: (() => void) | undefined;

  static getServerAreaBuyCountry = (): string => (AMERICAN.includes(AppInfo.country) ? NorthAmerica : AsiaPacific);

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
    this._AddItemClick(this.list, () => {
      const area = this.list.selectedItem as string;
      if (area !== ServerAreaSwitchListView.getServerAreaBuyCountry()) void this.changeServerArea(area);
    });
  }

  protected override OnOpen(place?: Point, closed?: () => void): void {
    this.closed = closed;
    this.updateLangSwitchList();
    // Without a position the group stays where it is. With one, it is centred on x: a local x of
    // 500 and a width of 200 put its left edge at 400.
    if (!place) return;
    const { x, y } = this.areaSwitchGr.parent!.globalToLocal(place.x, place.y);
    this.areaSwitchGr.x = x - this.areaSwitchGr.width / 2;
    this.areaSwitchGr.y = y;
  }

  updateLangSwitchList(): void {
    const areas = Object.values(OpenBoxConst.ServerArea);
    this.list.updateData(areas);
    this.list.selectedIndex = areas.indexOf(ServerAreaSwitchListView.getServerAreaBuyCountry());
  }

  /** The other region may have its own start page. */
  async changeServerArea(area: string): Promise<void> {
    // The country changes only if the region does, so 'ca' becomes 'tw' for AsiaPacific, while a
    // country already in the chosen region is kept.
    const american = AMERICAN.includes(AppInfo.country);
    if (american && area === AsiaPacific) AppInfo.country = 'tw';
    else if (!american && area === NorthAmerica) AppInfo.country = 'us';
    if (!(await MainEx.Instance.updateEntry())) this.CloseSelf();
  }

  protected override OnClose(): void {
    this.closed?.();
  }
}
