/*
 * Provides one system row, whose key must equal its `id`.
 */
import { fromDay, words } from '../kit';

export const tables = {
  SystemConfig: { 302: { id: 302, name: words('洞府'), conditions: fromDay(2, 12) } },
};
