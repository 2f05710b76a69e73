/*
 * Registers the realm feature: its entry button, the red dot check, and the windows behind jumps
 * and guides 11 and 12.
 */
import { feature } from '../../core/modules/feature';
import { entry } from '../../ui/entries';
import { RealmView } from './RealmView';

export const RealmRouteIconRule = entry({ window: 'RealmView' });

export const realm = feature({
  entries: { goThroughBtn: { rule: 'RealmRouteIconRule', dot: 'Realm' } },
  red: { RealmBtn: () => RealmView.checkRealmRedPoint() },
  jumps: { 11: ['RealmRouteView'], 12: ['RealmView'] },
  guides: { 11: ['RealmRouteView'], 12: ['RealmView'] },
});
