export { valhallaBoards } from './feature';
export { ValhallaFormationCheckModel } from './ValhallaFormationCheckModel';
export { ValhallaFormationModel } from './ValhallaFormationModel';
