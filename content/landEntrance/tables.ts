import { fromLevel, words } from '../kit';

export const tables = {
  SystemConfig: { 302: { id: 302, name: words('洞府'), icon: 'entry_land_png', conditions: fromLevel(12) } },
};
