/*
 * Shows the icon only if the event has data and its window passes the opens check, which is
 * skipped without data.
 */
import { entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { classOf, opens } from '../../ui/entries/questions';

export const ArtifactForgeUpIconRule = Type()(
  entry({
    window: 'ArtifactForgeUpMain',
    shown: () => classOf('ActivityArtifactForgeUpData')?.getActivityData() && opens('ArtifactForgeUpMain'),
  }),
);
