import type { Samples } from '../../core/view/samples';

export const samples: Samples = {
  IslandMapPanel: { after: 'IslandMapExQueue' },
};
