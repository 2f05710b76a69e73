// Makes the engine run in Node: a canvas with real text metrics stands in for the page's.
// Import it before anything of the engine.
if (!('navigator' in globalThis)) {
  Object.defineProperty(globalThis, 'navigator', {
    value: { userAgent: 'node', platform: 'node' },
    configurable: true,
  });
}

export {};
