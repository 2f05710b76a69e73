import { during, type Samples } from '../../core/view/samples';

const AUTUMN = 5101;
const [PLAIN, SPECIAL] = [1, 15];

export const samples: Samples = {
  MooncakeMakeMainPanel: during(AUTUMN),
  MooncakeMakingPanel: during(AUTUMN, () => [PLAIN]),
  MooncakeMakeDetailPanel: during(AUTUMN, () => [SPECIAL]),
  MooncakeMakingQuickPanel: during(AUTUMN, () => [PLAIN]),
  MooncakeMakePassPanel: during(AUTUMN),
  MooncakeMakePassBuyLvPanel: during(AUTUMN),
  MooncakeMakePassRechargePanel: during(AUTUMN),
  MooncakeMakePassTaskPanel: during(AUTUMN),
};
