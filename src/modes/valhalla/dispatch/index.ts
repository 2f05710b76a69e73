export { valhallaErrands } from './feature';
export {
  ValhallaFormationDispatchItem,
  ValhallaFormationDispatchType,
  ValhallaFormationDispatchView,
} from './ValhallaFormationDispatchView';
export { ValhallaFormationMakeItem } from './ValhallaFormationMakeItem';
export { ValhallaFormationMakeView } from './ValhallaFormationMakeView';
