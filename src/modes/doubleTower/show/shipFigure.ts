import { SkeletonFiles } from '../../../ui/spine/SkeletonFiles';

/** Skeleton of a chariot. There may be two views, from behind with `_b` and from the front with `_f` appended. */
export function shipFigure(res: string, isBehind: boolean): string {
  const view = `${res}_${isBehind ? 'b' : 'f'}`;
  return SkeletonFiles.getSpinePath(view)[0] ? view : res;
}
