export { pets } from './feature';
export { PetModel } from './PetModel';
