import { rivalLand } from './ground';

export const maps = [rivalLand];
