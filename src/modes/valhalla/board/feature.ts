import { MessageDef } from '../../../core/bus/MessageDef';
import { feature } from '../../../core/modules/feature';
import { openWindow } from '../../../ui/windows';
import { BOARDS } from '../boards/rules';
import { ValhallaFormationMainView } from './ValhallaFormationMainView';

const { VALHALLA_FORMATION_ELEMENT_UPDATE, VALHALLA_FORMATION_INFO_UPDATE, VALHALLA_FORMATION_NODE_UPDATE } =
  MessageDef;

export const valhallaBoard = feature({
  system: BOARDS,
  red: {
    ValhallaFormationConnectSet: {
      when: () => ValhallaFormationMainView.checkRedPoint(),
      after: () => [
        `${MessageDef.RED_POINT_UPDATE}ValhallaFormation`,
        VALHALLA_FORMATION_INFO_UPDATE,
        VALHALLA_FORMATION_NODE_UPDATE,
        VALHALLA_FORMATION_ELEMENT_UPDATE,
      ],
    },
  },
  jumps: {
    5116: () => openWindow('ValhallaIMainWin', ValhallaFormationMainView),
    51166: ['ValhallaFormationElementChangeView'],
  },
  guides: {
    5116: ['ValhallaIMainWin', 'ValhallaFormationMainView'],
    51166: ['ValhallaFormationElementChangeView'],
  },
});
