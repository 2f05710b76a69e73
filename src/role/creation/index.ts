export { RoleCreateCell, RoleCreateGenderTab, RoleCreateTypeCell } from './cells';
export { RoleCreateView } from './RoleCreateView';
