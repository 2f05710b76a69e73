/*
 * Types the SlapPicConfig table, in which a row may lack conditions and jumpWay.
 */
import type { Rows } from '../../../core/config/rows';
import type { Condition } from '../../rows';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'ui/popups/posters': { SlapPicConfig: Rows<{ conditions?: Condition[]; jumpWay?: number }> };
  }
}
