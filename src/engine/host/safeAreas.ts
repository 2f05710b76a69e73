export interface SafeAreas {
  top: number;
  bottom: number;
}

/** Sizes of the screen areas covered by the notch and the home bar, in page pixels. 0 if the browser does not report them. */
export function safeAreas(): SafeAreas {
  if (typeof document === 'undefined') return { top: 0, bottom: 0 };
  const probe = document.createElement('div');
  probe.style.cssText =
    'position: fixed; padding-top: env(safe-area-inset-top); padding-bottom: env(safe-area-inset-bottom)';
  document.body.append(probe);
  const { paddingTop, paddingBottom } = getComputedStyle(probe);
  probe.remove();
  return { top: Number.parseFloat(paddingTop) || 0, bottom: Number.parseFloat(paddingBottom) || 0 };
}
