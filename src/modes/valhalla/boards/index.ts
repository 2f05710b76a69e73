export { valhallaBoards } from './feature';
export { ValhallaFormationAutoWashPanel } from './ValhallaFormationAutoWashPanel';
export { ValhallaFormationCheckModel } from './ValhallaFormationCheckModel';
export { KnotLineItem, ValhallaFormationKnotPanel } from './ValhallaFormationKnotPanel';
export { ValhallaFormationModel } from './ValhallaFormationModel';
