/*
 * Gathers figure names: the survive effects plus two further ones.
 */
import { surviveRigs } from './rigs';

export const figures = [...Object.keys(surviveRigs), 'scholar', 'sp_skill_gc_baodian_1006'];
